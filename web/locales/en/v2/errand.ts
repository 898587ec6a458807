// The way to an errand and back.
export default {
  getBack: 'The way back',
  getThere: 'The way there',
  minutesEach: 'minutes each way',
  usualLabel: 'How far errands usually are',
  usualNote: 'The plan leaves this much before and after shopping, the post office and the like.',
} as const;
