// What a told sentence put into the calendar.
import { counted } from '../../counted.ts';

/**
 * Reports what was added, then when it falls. In dated, {date} is the only day or the last of
 * several, as in "on 3 days, the last on 12 May"; the weekly texts take neither count nor date.
 */
export default {
  dated: counted('It is in your week, on {date}.', 'It is in your week on {count} days, the last on {date}.'),
  events: counted('{count} event was added.', '{count} events were added.'),
  followAfter: 'After each one: {name}.',
  followBefore: 'Before each one: {name}.',
  free: counted('That time is kept free.', 'That time is kept free on {count} days.'),
  freeWeekly: 'That time is kept free every week.',
  travel: 'Tolvek says when to leave, {time} before it starts.',
  weekly: 'It is in your week.',
} as const;
