// Time to move.
export default {
  label: 'Movement',
  note: 'A walk counts, and so does the kitchen floor.',
  at: 'When',
  name: 'Movement',
  now: 'Time to move, for {time}',
  done: 'I have moved',
} as const;
