// The focus room's caption and the overtime line.
export default {
  overtimeStillCounting: 'Overtime, still counting',
  yourFocusRoom: 'Your focus room',
} as const;
