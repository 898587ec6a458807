// Where today stands in the cycle, and planning with it.
export default {
  // Worked out, and noted by nobody.
  today: 'Day {day}, probably {phase}',
  phase: {
    period: 'period',
    follicular: 'before ovulation',
    ovulation: 'around ovulation',
    luteal: 'after ovulation',
  },
  phasesH: 'What may come',
  conf: '{pct}% sure.',
  confNote: 'Each start you note makes it surer.',
  plan: 'Lighter days during a period',
  planNote: 'These days then end earlier for everything that plans.',
  first: 'The first day of your last period is enough to begin with.',
  learning: 'Each earlier start makes the estimate better.',
  pastLabel: 'First day of an earlier period',
  pastAdd: 'Add it',
} as const;
