// Clock spans and places of fixed things, and imported calendars.
import { counted } from '../../counted.ts';

/**
 * Supplies the wording for imported calendars, from the question before removal to the count
 * afterwards, and for time spans. In timesFrom, {date} is the first day: one event reads "3 May",
 * four read "4 times from 3 May".
 */
export default {
  imported: 'Imported calendars',
  importedOn: 'Imported {date}',
  importedUnnamed: 'Imported calendar',
  keep: 'Keep it',
  reimportZone:
    'Its times follow the time zone of the day it came in. Import the file again to have them follow the calendar.',
  remove: 'Remove',
  removeBody: counted('One event leaves your week.', '{count} events leave your week.'),
  removeTitle: 'Remove {name}?',
  removed: counted('One event left your week', '{count} events left your week'),
  sessions: counted('one event ahead', '{count} events ahead'),
  span: '{from} to {to}',
  timesFrom: counted('{date}', '{count} times from {date}'),
  withPlace: '{name}, {place}',
} as const;
