// Too much right now, and the setting that puts coins and rewards out of sight with Now's first line while they are.
import { counted } from '../../counted.ts';

export default {
  start: 'Too much right now',
  on: 'One thing at a time until {time}.',
  end: 'Show everything again',
  headline: {
    zero: '{day}. Nothing has to happen at once.',
    ...counted('{day}. {count} session so far.', '{day}. {count} sessions so far.'),
  },
  label: 'Rewards',
  shown: 'Shown',
  hidden: 'Hidden',
  note: 'Coins are still counted while they are hidden.',
} as const;
