// The tab bar.
export default {
  challenges: 'Challenges',
  insights: 'Insights',
  now: 'Now',
  plan: 'Plan',
  story: 'Story',
  tasks: 'Tasks',
} as const;
