// Importing a calendar file: the preview and what was skipped.
import { counted } from '../../counted.ts';

/**
 * The two forms of a pair can need different values. movedHere names {when} and removedHere {day}
 * for one event, but both give only {count} for several, and dated adds {count} to its date and
 * time. In leftOut, {most} is the room there is and {count} what lies beyond it: with room for 200
 * and 203 events, “The last 3 stay out.” previewMany chooses its form by calendars and takes
 * {events} beside that, so 2 and 30 read “2 calendars, 30 events”. Under unread, {names} is one
 * name in the first form and a joined list in the second. skipped counts files, not events.
 */
export default {
  adrift: 'Its time zone isn’t known here, so it stands at the hour the file names.',
  allDay: 'All day. Not a block of time, so it is not ticked.',
  assumed: 'No end time in the file, so it is planned as an hour.',
  dated: counted('{date}, {time}', '{count} times from {date}, {time}'),
  done: counted('One event is in your week now.', '{count} events are in your week now.'),
  import: 'Import a calendar file',
  importNote:
    'An .ics file from your university, your work calendar or anywhere else. You choose what comes in before anything does.',
  importN: counted('Add one event', 'Add {count} events'),
  leftOut: counted(
    'Your week has room for {most} imported events. The last one stays out.',
    'Your week has room for {most} imported events. The last {count} stay out.',
  ),
  more: counted('one more', '{count} more'),
  movedHere: counted(
    'You moved this to {when}. It goes back to the time in the file.',
    'You moved {count} of these. They go back to the times in the file.',
  ),
  none: 'Nothing in this file falls in the coming months.',
  notCalendar: 'That file is not a calendar Tolvek can read. Export it as an .ics file and try again.',
  previewMany: counted('One calendar, {events} events', '{count} calendars, {events} events'),
  previewTitle: counted('{name}, one event', '{name}, {count} events'),
  removedHere: counted(
    'You took this out on {day}. It comes back.',
    'You took {count} of these out. They come back.',
  ),
  replaced: 'Anything from this file that was already in your week has been replaced, not doubled.',
  skipped: counted('One file was left out.', '{count} files were left out.'),
  unread: {
    rule: counted(
      '{names} stays out: it began before today and repeats in a way Tolvek cannot follow.',
      '{count} events stay out: {names}. They began before today and repeat in a way Tolvek cannot follow.',
    ),
    start: counted(
      '{names} stays out: the file does not say when it is.',
      '{count} events stay out: {names}. The file does not say when they are.',
    ),
  },
  unsupported: 'It repeats in a way Tolvek cannot follow, so only the first one comes in.',
  weekly: counted('Every {day}, {time}, once', 'Every {day}, {time}, {count} times'),
} as const;
