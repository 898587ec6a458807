// The guide: guide.qa and guide.demo, and 8 single texts.
export default {
  intro: 'Tolvek behaves differently from a normal to-do app on purpose. This explains where and why.',
  lowNumberHeadroom: 'A low number is headroom, never a verdict.',
  nothingHappened: 'nothing happened',
  onEveryPage: 'There, on every page. Nothing to remember from this walkthrough.',
  paidOnStarting: 'Paid on starting. Nothing is taken back if you stop.',
  spreadNotPiled: 'Spread, not piled onto today. Nothing turns red.',
  untilSessionEnds: 'Until the session ends, then back exactly as they were.',
} as const;
