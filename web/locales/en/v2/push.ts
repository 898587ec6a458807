// What a session says at its end.
export default {
  timeUp: 'Time is up',
} as const;
