// How many tablets, and when.
export default {
  perDay: 'How many a day',
  when: 'When',
  together: 'All at once',
  apart: 'Each at its own time',
  time: 'Time',
  have: 'How many you have, if you want to be told when they run low',
  note: 'A note, such as "with food"',
} as const;
