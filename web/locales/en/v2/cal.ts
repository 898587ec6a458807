// Clock spans and places of fixed things, and imported calendars.
import { counted } from '../../counted.ts';

export default {
  imported: 'Imported calendars',
  importedOn: 'Imported {date}',
  importedUnnamed: 'Imported calendar',
  keep: 'Keep it',
  offBody: 'Should these days stay free of work?',
  offDone: '{days}: no work is planned.',
  offNo: 'Work as usual',
  offTitle: '{name}, {days}',
  offYes: 'Keep them free',
  reimportZone:
    'Its times follow the time zone of the day it came in. Import the file again to have them follow the calendar.',
  remove: 'Remove',
  removeBody: counted('One event leaves your week.', '{count} events leave your week.'),
  removeTitle: 'Remove {name}?',
  removed: counted('One event left your week', '{count} events left your week'),
  sessions: counted('one event ahead', '{count} events ahead'),
  span: '{from} to {to}',
  timesFrom: counted('{date}', '{count} times from {date}'),
  wholeDay: 'All day: {names}',
  withPlace: '{name}, {place}',
} as const;
