// The theme choices.
export default {
  dark: 'Dark',
  light: 'Light',
  system: 'System',
} as const;
