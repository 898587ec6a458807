// The Progress screen.
export default {
  amountWeek: '{amount} this week',
  deltaWeek: '{delta} on last week',
  harbour: 'Your harbour',
  weekTitle: 'This week',
  weekTotal: '{amount} in all',
} as const;
