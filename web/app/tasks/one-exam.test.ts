// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classesOnDay } from '../day/timetable.ts';
import { joinExams } from './one-exam.ts';

/**
 * A Thursday, to match `day: 4` in the entry, and ten days after the clock set below.
 */
const DAY = '2027-01-28';

beforeEach(() => {
  // The clock stands still before the state is filled, so the exam's day lies ahead whenever the
  // tests run.
  vi.useFakeTimers();
  vi.setSystemTime(new Date('2027-01-18T09:00'));
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
});

const entry = (name: string, start: string): TimetableEntry =>
  ({
    id: name,
    name,
    day: 4,
    start,
    end: '12:00',
    kind: 'class',
    date: DAY,
    location: 'Audimax',
  }) as TimetableEntry;

// After name and start come the names still in the timetable, then the task's length and place.
// Only the first row is an exam at the same hour: its entry goes, and 10:00 to 12:00 turns the
// told 60 minutes into 120. The second differs in hour, the third is no exam.
test.each([
  ['Klausur Statistik II', '10:00', [], 120, 'Audimax'],
  ['Klausur Makroökonomik', '11:00', ['Klausur Makroökonomik'], 60, undefined],
  ['Seminar', '10:00', ['Seminar'], 60, undefined],
])('an exam told for 10:00, and %s at %s in the timetable', (name, start, left, len, location) => {
  S.timetable = [entry(name, start)];
  S.tasks = [
    { id: 'x', name: 'Statistics II exam', kind: 'event', status: 'queued', day: DAY, at: '10:00', len: 60 },
  ] as TaskRecord[];
  joinExams();
  expect(classesOnDay(DAY).map((one) => one.name)).toEqual(left);
  // Where no place is expected the key is left out, so those rows don't check it.
  expect(S.tasks).toMatchObject([{ len, ...(location && { location }) }]);
});
