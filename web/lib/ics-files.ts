// The larger half of the calendar library, which only reads files: it comes with the second script.
import { durationMin, parseLine, unfold } from './ics/lines.ts';
import { parse } from './ics/parse.ts';
import { MAX_OCCURRENCES, readRule } from './ics/rules.ts';
import { DEFAULT_MIN, toTimetable } from './ics/timetable.ts';
import { ianaOf } from './ics/when.ts';

export const files = {
  parse,
  unfold,
  parseLine,
  readRule,
  durationMin,
  ianaOf,
  MAX_OCCURRENCES,
  toTimetable,
  DEFAULT_MIN,
};

Object.assign(globalThis.TOLVEK_ICS ?? {}, files);
