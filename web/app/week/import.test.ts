// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/ics.ts';
import { coerce } from '../core/coerce.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { runUndo } from '../tasks/undo.ts';
import { type IcsCalendar, icsCalOf, takeIn } from './import.ts';
import { calSources, dropSource, sessionsIn, sourceCount } from './sources.ts';

// A Tuesday.
const TODAY = '2026-11-17';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:00`).getTime() });
  replaceState(clone(DEFAULTS));
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
});
afterEach(() => {
  vi.useRealTimers();
});

const event = (uid: string, name: string, when: string, more = '') =>
  `BEGIN:VEVENT\nUID:${uid}\nSUMMARY:${name}\nDTSTART:${when}\nDURATION:PT1H\n${more}\nEND:VEVENT`;
const file = (...events: string[]) => `BEGIN:VCALENDAR\n${events.join('\n')}\nEND:VCALENDAR`;
const read = (...events: string[]) => icsCalOf(file(...events), 'term') as IcsCalendar;

const lecture = event('lec', 'Lecture', '20261118T100000', 'RRULE:FREQ=WEEKLY;COUNT=6');
const seminars = [1, 2, 3].map((n) =>
  event(`sem${n}`, n === 3 ? 'SEMINAR' : 'Seminar', `2026120${n}T1${n}0000`),
);
const exam = event('exam', 'Exam', '20270210T090000', 'LOCATION:Hall B');

const names = () => S.timetable.map((e) => e.name).sort();

test('a file is proposed in a few lines', () => {
  const monthly = event('m', 'Board', '20261120T100000', 'RRULE:FREQ=MONTHLY;BYDAY=3FR');
  const holiday = 'BEGIN:VEVENT\nSUMMARY:Holiday\nDTSTART;VALUE=DATE:20261224\nEND:VEVENT';
  const { rows, events, name } = read(lecture, ...seminars, monthly, holiday);
  expect([name, events, rows.map((r) => [r.on, 'gs' in r ? r.gs.length : r.a.name])]).toEqual([
    'term',
    6,
    [
      [true, 1],
      [true, 3],
      [false, 1],
      [false, 'Holiday'],
    ],
  ]);
  expect(icsCalOf('%PDF', 'x')).toBe('bad');
  expect(icsCalOf(file(event('old', 'Old', '20200101T100000')), 'x')).toBe('none');
});

test('the same file again renews what it brought, and keeps names given here', () => {
  S.timetable = [{ id: 'own', name: 'Lecture', day: 3, start: '10:00', end: '11:00' }];
  expect(takeIn([read(lecture, exam, ...seminars)]).replaced).toBe(false);
  expect(S.timetable).toHaveLength(6);
  const renamed = S.timetable.find((e) => e.uid === 'lec')!;
  Object.assign(renamed, { name: 'Thermodynamics', renamed: true });

  const again = read(lecture, seminars[0]!);
  expect(takeIn([again]).replaced).toBe(true);
  expect([names(), calSources().length]).toEqual([['Lecture', 'Seminar', 'Thermodynamics'], 1]);

  // What was left unticked goes with the rest.
  again.rows[0]!.on = false;
  takeIn([again]);
  expect(names()).toEqual(['Lecture', 'Seminar']);
  // Nothing is left for the repair of a load to do.
  const kept = clone(S);
  expect(coerce(clone(S)).timetable).toEqual(kept.timetable);
});

test('two files of one import stay two calendars', () => {
  takeIn([read(lecture, exam)]);
  takeIn([read(lecture), read(exam)]);
  expect([calSources().length, names()]).toEqual([2, ['Exam', 'Lecture']]);
});

test('a calendar goes as a whole, and comes back after Undo', () => {
  S.timetable = [{ id: 'own', name: 'Mine', day: 3, start: '10:00', end: '11:00' }];
  takeIn([read(lecture, exam)]);
  const [source] = calSources();
  expect(sourceCount(source!.id)).toBe(7);
  dropSource(source!.id);
  expect([names(), calSources()]).toEqual([['Mine'], []]);
  runUndo();
  expect([names(), calSources()]).toEqual([['Exam', 'Lecture', 'Mine'], [source]]);
});

test('what an entry still holds', () => {
  const series = {
    id: 'a',
    name: 'A',
    day: 2,
    start: '10:00',
    end: '11:00',
    from: '2026-10-13',
    until: '2026-12-29',
  };
  expect([sessionsIn(series), sessionsIn({ ...series, skip: ['2026-11-24'] })]).toEqual([7, 6]);
  expect(['2026-11-16', TODAY].map((date) => sessionsIn({ ...series, date }))).toEqual([0, 1]);
});
