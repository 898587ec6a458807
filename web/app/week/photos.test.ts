// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { type IcsCalendar, icsCalOf, takeIn } from './import.ts';
import { type PhotoReading, photoHash, photoIcs, photoTasks } from './photos.ts';

// A Wednesday.
beforeEach(() => {
  // The string has no zone, so it is nine in the morning local time, and the days counted below
  // are local ones too.
  vi.useFakeTimers({ now: new Date('2026-11-18T09:00') });
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

type Event = PhotoReading['events'][number];
const event = (name: string, more: Partial<Event>): Event => ({
  ...{ name, start: '09:00', end: '10:30', location: null, days: null, until: null, date: null },
  ...more,
});
/**
 * Goes the whole way of an import: the readings become calendar text, that text is parsed again,
 * and the result is taken into the timetable.
 */
const take = (...events: Event[]) => takeIn([icsCalOf(photoIcs(events), 'x') as IcsCalendar]);
const week = () =>
  S.timetable.map((e) => [e.name, e.date ?? e.from, e.start, e.end, e.until ?? '', e.location ?? '']);

test('classes begin on their next day, and what is over stays out', () => {
  take(
    event('Maths; part 1,\r\nBEGIN:VEVENT', { days: ['mon', null], location: 'Hall B' }),
    event('Physics', { days: ['wed'], until: '2026-12-02' }),
    event('Exam', { date: '2026-12-15', end: null }),
    event('Night shift', { date: '2026-11-20', start: '22:00', end: '02:00' }),
    event('Gone', { date: '2026-11-17' }),
    event('Never', {}),
  );
  // Maths starts on the Monday after Wednesday 18 November; with no end known it runs 16 weeks,
  // and 23 November plus 15 weeks is 8 March. The null among its days matches no weekday. Exam has
  // no end and gets an hour, and the night shift is cut at midnight. Gone was yesterday and Never
  // has neither days nor a date, so both stay out.
  expect(week()).toEqual([
    ['Maths; part 1, BEGIN:VEVENT', '2026-11-23', '09:00', '10:30', '2027-03-08', 'Hall B'],
    ['Physics', '2026-11-18', '09:00', '10:30', '2026-12-02', ''],
    ['Exam', '2026-12-15', '09:00', '10:00', '', ''],
    ['Night shift', '2026-11-20', '22:00', '24:00', '', ''],
  ]);
  // The hash is part of each uid, so another result for the same text would stop a new reading
  // from matching what is already imported.
  expect(photoHash('abc')).toBe('22ci');
});

test('a name that was read is one line of plain text', () => {
  const read = (name: string) => photoTasks([{ name, due: null, minutes: null }]).map((task) => task.name);
  // The control character turns into a space beside the one already there, hence two. A name with
  // nothing else in it ends up empty, and its task is dropped.
  expect([read('Buy\b a\ncoat '), read('\u0007')]).toEqual([['Buy  a coat'], []]);
});

test('the same photograph doubles nothing, a week later neither', () => {
  const read = [event('Maths', { days: ['mon', 'thu'] }), event('Exam', { date: '2026-12-15' })];
  take(...read);
  take(...read);
  expect(S.timetable).toHaveLength(3);
  // Now the next Monday and Thursday are 30 November and 3 December. The uids are built from
  // weekday and start, not from the first date, so the entries are still recognised.
  vi.setSystemTime(new Date('2026-11-27T09:00'));
  take(...read);
  expect(S.timetable).toHaveLength(3);
});
