// Importing a calendar file: the preview and what was skipped.
import { counted } from '../../counted.ts';

export default {
  allDay: 'All day. Not a block of time, so it is not ticked.',
  assumed: 'No end time in the file, so it is planned as an hour.',
  dated: counted('{date}, {time}', '{count} times from {date}, {time}'),
  done: counted('One event is in your week now.', '{count} events are in your week now.'),
  import: 'Import a calendar file',
  importNote:
    'An .ics file from your university, your work calendar or anywhere else. You choose what comes in before anything does.',
  importN: counted('Add one event', 'Add {count} events'),
  none: 'Nothing in this file falls in the coming months.',
  notCalendar: 'That file is not a calendar Tolvek can read. Export it as an .ics file and try again.',
  previewMany: counted('One calendar, {events} events', '{count} calendars, {events} events'),
  previewTitle: counted('{name}, one event', '{name}, {count} events'),
  replaced: 'Anything from this file that was already in your week has been replaced, not doubled.',
  skipped: counted('One file was left out.', '{count} files were left out.'),
  unsupported: 'It repeats in a way Tolvek cannot follow, so only the first one comes in.',
  weekly: counted('Every {day}, {time}, once', 'Every {day}, {time}, {count} times'),
} as const;
