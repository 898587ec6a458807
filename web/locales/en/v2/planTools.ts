export default {
  fixed: 'Classes and shifts',
  layout: 'Tools',
  term: 'Term',
  termSet: 'Term (set)',
} as const;
