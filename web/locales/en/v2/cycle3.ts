// A period as it goes, from Now.
import { counted } from '../../counted.ts';

/**
 * idkB quotes “Period started” word for word, which is the started label in cycle.ts, so the two
 * have to change together. A first day is the one thing asked for: needStart speaks when no row
 * has it, while a last day may be missing.
 */
export default {
  setT: 'Earlier periods',
  setB: 'What you remember helps to expect the next one. The first day is enough.',
  rowN: 'Period {n}',
  start: 'First day',
  end: 'Last day',
  remove: 'Remove it',
  addAnother: 'Add another one',
  save: 'Save',
  idk: 'None that I remember',
  needStart: 'At least one needs its first day.',
  saved: counted('{count} period is noted.', '{count} periods are noted.'),
  idkT: 'That is fine',
  idkB: 'When the next one comes, press “Period started” on Now. The calendar begins with it.',
  pastMore: 'Note several at once',
  dayN: 'Day {day} of your period',
  howBtn: 'How is today?',
  howT: 'How is today?',
  howNote: 'All of it can be left out.',
  logged: 'Noted. The calendar knows a little more now.',
  firstLogged: 'Noted. From the next one on, the calendar learns your own length.',
  lateT: 'Your period may start any day now',
} as const;
