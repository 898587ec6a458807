// The Story screen: the level, and the heading of the themes to wear.
export default {
  level: 'Level {n}',
  themes: 'Themes',
  xpOf: '{into} of {need}',
} as const;
