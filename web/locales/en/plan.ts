// The Plan screen's headings.
export default {
  goals: 'Goals',
  yourWeek: 'Your week',
} as const;
