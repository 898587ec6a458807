// The level on the Story screen.
export default {
  level: 'Level {n}',
  xpOf: '{into} of {need}',
} as const;
