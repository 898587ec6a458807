// Sleep: the morning and the night card, and tonight's plan.
export default {
  fitShortNight: 'It is a short one, after a short night.',
} as const;
