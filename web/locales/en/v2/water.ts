// Water through the day.
export default {
  label: 'Water',
  every: 'every {time}',
  now: 'A glass of water?',
} as const;
