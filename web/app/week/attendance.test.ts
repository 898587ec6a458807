// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { courseIntel } from '../day/courses.ts';
import { askAttendance, classesToAsk, dropAttendance, recordAttendance } from './attendance.ts';

// A Tuesday.
const TODAY = '2026-11-17';
const DAY_MS = 86_400_000;
/**
 * Without a zone the string is read as local time, so the day and the clock come out the same
 * wherever the test runs.
 */
const at = (clock: string) => vi.setSystemTime(new Date(`${TODAY}T${clock}`));

beforeEach(() => {
  vi.useFakeTimers();
  at('12:00');
  replaceState(clone(DEFAULTS));
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * By default a class on Tuesdays, the weekday of TODAY, that is over by 10:00. What is passed in
 * more wins over these values.
 */
const entry = (id: string, name: string, more: Partial<TimetableEntry> = {}): TimetableEntry => ({
  id,
  name,
  day: 2,
  start: '09:00',
  end: '10:00',
  kind: 'class',
  ...more,
});

test('each class is asked about once, after it ended, and a missed one becomes work', () => {
  S.timetable = [
    entry('a', 'Optics'),
    entry('b', 'Algebra'),
    entry('k', 'Lunch', { kind: 'protected' }),
    entry('c', 'Call', { source: 'calendar' }),
  ];
  // The end is at minute 600. At 10:20 exactly 20 minutes have passed, which isn't more than
  // AFTER_MIN; at 10:21 it is 21.
  const asked = ['10:20', '10:21'].map((clock) => {
    at(clock);
    return classesToAsk().map((e) => e.id);
  });
  expect(asked).toEqual([[], ['a', 'b']]);

  askAttendance();
  recordAttendance('a', 'missed');
  // A double press must not add a second task or a second answer.
  recordAttendance('a', 'missed');
  expect(S.tasks.map((task) => [task.name, task.len, task.status])).toHaveLength(1);
  // The next question comes from a timer 400 ms after an answer, so the clock has to move before
  // Algebra can be on the sheet.
  vi.advanceTimersByTime(1000);
  expect(document.getElementById('attt')?.textContent).toBe('Algebra');
  // Only a missed class becomes a task; a cancelled one is just noted, and after it nothing is
  // left to ask.
  recordAttendance('b', 'cancelled');
  expect([classesToAsk(), S.attendance.map((a) => a.key)]).toEqual([[], [`${TODAY}|a`, `${TODAY}|b`]]);
});

test('left open over night, the answer is for the day that was asked about, and in the morning nobody is asked any more', () => {
  S.timetable = [entry('a', 'Optics'), entry('b', 'Algebra'), entry('c', 'Optics', { day: 3 })];
  const left = () => document.getElementById('attt')?.textContent;
  askAttendance();
  // The date has changed, but it isn't yet five in the morning, so dropAttendance leaves the sheet
  // open.
  vi.setSystemTime(new Date('2026-11-18T00:30'));
  dropAttendance();
  recordAttendance('a', 'attended');
  // The key carries the day on which the question was put, not the Wednesday on which it was
  // answered.
  expect(S.attendance.map((a) => a.key)).toEqual([`${TODAY}|a`]);
  // The follow-up looks at Wednesday, where Optics hasn't ended yet, so Algebra from the day
  // before isn't asked about.
  vi.advanceTimersByTime(1000);
  expect(left()).toBeUndefined();

  // Back on Tuesday, Optics has its answer and Algebra is next.
  at('12:00');
  askAttendance();
  expect(left()).toBe('Algebra');
  // Now the day differs and the hour is past five, and both are needed to close an unanswered
  // sheet.
  vi.setSystemTime(new Date('2026-11-18T07:00'));
  dropAttendance();
  vi.advanceTimersByTime(1000);
  expect(left()).toBeUndefined();
});

test('one that another device has answered meanwhile goes by itself, or with the first press', () => {
  S.timetable = [entry('a', 'Optics')];
  askAttendance();
  // Same day and no answer: the sheet has to stay.
  dropAttendance();
  expect(document.getElementById('attt')).not.toBeNull();
  S.attendance = [
    { key: `${TODAY}|a`, classId: 'a', name: 'Optics', start: '10:00', status: 'attended', at: 1 },
  ];
  dropAttendance();
  vi.advanceTimersByTime(1000);
  expect(document.getElementById('attt')).toBeNull();
  // With the answer gone the class can be asked about again, this time to be taken out of the
  // timetable while the sheet is open.
  S.attendance = [];

  askAttendance();
  S.timetable = [];
  // The id is no longer found among the day's classes, so the press only closes the sheet and
  // records nothing.
  recordAttendance('a', 'attended');
  vi.advanceTimersByTime(1000);
  expect([document.getElementById('attt'), S.attendance]).toEqual([null, []]);
});

test('everything that ended today is asked about, also on a day kept free', () => {
  // The job ended 30 minutes ago and is asked about; the seminar ended 15 minutes ago and isn't
  // yet.
  at('14:30');
  const free = { kind: 'protected', date: TODAY } as const;
  S.timetable = [
    entry('w', 'Job', { start: '09:00', end: '14:00' }),
    entry('x', 'Extra shift', { date: TODAY, start: '07:00', end: '08:00' }),
    entry('l', 'Lunch', { ...free, start: '12:00', end: '13:00' }),
    entry('off', 'Day off', { ...free, start: '00:00', end: '24:00' }),
    entry('c', 'Meeting', { source: 'calendar', start: '09:00', end: '10:00' }),
    entry('later', 'Seminar', { start: '14:00', end: '14:15' }),
    entry('n', 'Night shift', { day: 1, start: '21:00', end: '24:00', past: 420 }),
  ];
  // Monday's night shift is asked about on Tuesday, and the job comes last although it stands
  // first in the timetable. The day off hides none of them.
  expect(classesToAsk().map((e) => e.id)).toEqual(['n', 'x', 'w']);
});

test('what is known of a course', () => {
  const now = Date.now();
  // Only Thermodynamics II is expected back, twice a week: the lab has a single date, and the last
  // course ended the day before.
  S.timetable = [
    entry('a', 'Thermodynamics II'),
    entry('b', 'Thermodynamics II', { day: 4 }),
    entry('c', 'Lab', { date: '2026-12-01' }),
    entry('d', 'Over', { until: '2026-11-16' }),
  ];
  // Of the two feed entries only the one from eight days ago shares its time with a log entry, so
  // the last study day is 9 November and not today.
  S.log = [9, 8].map((days) => ({ at: now - days * DAY_MS, mins: 50 }));
  S.feed = [
    { nm: 'Read thermodynamics notes', mins: 50, at: now - 8 * DAY_MS },
    { nm: 'Thermodynamics, never logged', mins: 50, at: now },
  ];
  // The one with the highest time is the latest, so the last answer is attended, with two missed
  // before it.
  S.attendance = ['missed', 'missed', 'attended'].map((status, i) => ({
    at: i + 1,
    classId: 'a',
    name: 'Thermodynamics II',
    status,
  }));
  expect(courseIntel()).toEqual([
    {
      course: 'Thermodynamics II',
      perWeek: 2,
      ranToday: true,
      lastAttendance: 'attended',
      missedOfLast6: 2,
      lastStudied: '2026-11-09',
      daysSinceStudied: 8,
    },
  ]);
});
