// The larger half of the calendar library, which only reads files: it comes with the second script.
import { parse } from './ics/parse.ts';
import { toTimetable } from './ics/timetable.ts';

Object.assign(globalThis.TOLVEK_ICS ?? {}, { parse, toTimetable });
