// The Story screen: the level, and the heading of the themes to wear.
export default {
  level: 'Level {n}',
  noWork: 'Was it no work after all? Then say 0.',
  themes: 'Themes',
  xpOf: '{into} of {need}',
} as const;
