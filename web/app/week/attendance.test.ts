// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { courseIntel } from '../day/courses.ts';
import { classesOnDay } from '../day/timetable.ts';
import { askAttendance, classesToAsk, dropAttendance, recordAttendance } from './attendance.ts';

// A Tuesday.
const TODAY = '2026-11-17';
const DAY_MS = 86_400_000;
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
    entry('f', 'Flight', { source: 'ics', date: TODAY }),
    entry('t', 'Therapy', { cat: 'Admin' }),
  ];
  const asked = ['10:20', '10:21'].map((clock) => {
    at(clock);
    return classesToAsk().map((e) => e.id);
  });
  expect(asked).toEqual([[], ['a', 'b']]);

  askAttendance();
  recordAttendance('a', 'missed');
  recordAttendance('a', 'missed');
  expect(S.tasks.map((task) => [task.name, task.len, task.status])).toHaveLength(1);
  vi.advanceTimersByTime(1000);
  expect(document.getElementById('attt')?.textContent).toBe('Algebra');
  recordAttendance('b', 'cancelled');
  expect([classesToAsk(), S.attendance.map((a) => a.key)]).toEqual([[], [`${TODAY}|a`, `${TODAY}|b`]]);
});

test('left open over night, the answer is for the day that was asked about, and in the morning nobody is asked any more', () => {
  S.timetable = [entry('a', 'Optics'), entry('b', 'Algebra'), entry('c', 'Optics', { day: 3 })];
  const left = () => document.getElementById('attt')?.textContent;
  askAttendance();
  vi.setSystemTime(new Date('2026-11-18T00:30'));
  dropAttendance();
  recordAttendance('a', 'attended');
  expect(S.attendance.map((a) => a.key)).toEqual([`${TODAY}|a`]);
  vi.advanceTimersByTime(1000);
  expect(left()).toBeUndefined();

  at('12:00');
  askAttendance();
  expect(left()).toBe('Algebra');
  vi.setSystemTime(new Date('2026-11-18T07:00'));
  dropAttendance();
  vi.advanceTimersByTime(1000);
  expect(left()).toBeUndefined();
});

test('one that another device has answered meanwhile goes by itself, or with the first press', () => {
  S.timetable = [entry('a', 'Optics')];
  askAttendance();
  dropAttendance();
  expect(document.getElementById('attt')).not.toBeNull();
  S.attendance = [
    { key: `${TODAY}|a`, classId: 'a', name: 'Optics', start: '10:00', status: 'attended', at: 1 },
  ];
  dropAttendance();
  vi.advanceTimersByTime(1000);
  expect(document.getElementById('attt')).toBeNull();
  S.attendance = [];

  askAttendance();
  S.timetable = [];
  recordAttendance('a', 'attended');
  vi.advanceTimersByTime(1000);
  expect([document.getElementById('attt'), S.attendance]).toEqual([null, []]);
});

test('nobody is asked about a shift, nor on a day off, which is without the shifts and lectures of every week', () => {
  at('20:30');
  const shift = entry('w', 'Work', { end: '17:00' });
  S.timetable = [
    shift,
    entry('l', 'Vorlesung Mechanik'),
    entry('t', 'Therapy', { start: '15:00', end: '16:00' }),
  ];
  expect(classesToAsk().map((e) => e.id)).toEqual(['l', 't']);
  const off = { start: '00:00', end: '24:00', kind: 'protected', date: TODAY } as const;
  S.timetable.push(entry('off', 'Day off', off), entry('x', 'Extra shift', { date: TODAY, end: '18:00' }));
  expect(classesToAsk()).toEqual([]);
  expect(classesOnDay(TODAY).map((e) => e.id)).toEqual(['off', 'x', 't']);
  expect(classesOnDay('2026-11-24')).toHaveLength(3);
});

test('what is known of a course', () => {
  const now = Date.now();
  S.timetable = [
    entry('a', 'Thermodynamics II'),
    entry('b', 'Thermodynamics II', { day: 4 }),
    entry('c', 'Lab', { date: '2026-12-01' }),
    entry('d', 'Over', { until: '2026-11-16' }),
  ];
  S.log = [9, 8].map((days) => ({ at: now - days * DAY_MS, mins: 50 }));
  S.feed = [
    { nm: 'Read thermodynamics notes', mins: 50, at: now - 8 * DAY_MS },
    { nm: 'Thermodynamics, never logged', mins: 50, at: now },
  ];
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
