// Where today stands in the cycle, and planning with it.
export default {
  today: 'Day {day}, {phase}',
  // A phase other than the period: worked out, and noted by nobody.
  likely: 'Day {day}, probably {phase}',
  phase: {
    period: 'period',
    follicular: 'before ovulation',
    ovulation: 'around ovulation',
    luteal: 'after ovulation',
  },
  // Over the phases while none of them is today's: the period is late.
  phasesH: 'What may come',
  conf: '{pct}% sure.',
  confNote: 'Each start you note makes it surer.',
  plan: 'Lighter days during a period',
  planNote: 'These days then end earlier for everything that plans.',
  onNow: 'Shown on Now',
  onNowNote: 'Put away, it is still here: in Settings, under "{pane}".',
  first: 'The first day of your last period is enough to begin with.',
  learning: 'Each earlier start makes the estimate better.',
  pastLabel: 'First day of an earlier period',
  pastAdd: 'Add it',
} as const;
