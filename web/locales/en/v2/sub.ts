// The line of state under a screen's title.
export default {
  inNow: '{count} in Now',
  nothingNow: 'Nothing in Now',
  putAside: '{count} put aside',
  goals: '{goals} under way',
  noGoal: 'No goal yet',
  story: '{time} of focus in {sessions}',
  insights: 'What your sessions say about how you work',
  nothingYet: 'This fills up with your first session',
} as const;
