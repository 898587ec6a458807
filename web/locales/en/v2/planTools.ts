export default {
  layout: 'Tools',
} as const;
