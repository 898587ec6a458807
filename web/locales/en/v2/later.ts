// Stepping out of a paused session and coming back to the work another time.
export default {
  btn: 'Continue later',
  note: 'What you did counts. The rest goes back into your plan.',
  paid: 'Counted',
  rest: '{time} left, back in your plan.',
} as const;
