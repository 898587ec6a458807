// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/ics.ts';
import { coerce } from '../core/coerce.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { fixedFind, moveFixed, removeFixedDay } from '../day/fixed.ts';
import { runUndo } from '../tasks/undo.ts';
import { changedHere, holdImport, type IcsCalendar, icsCalOf, takeIn } from './import.ts';
import { icsCommit, icsShow, icsTick } from './import-sheet.ts';
import { dropSource } from './imported.ts';
import { calSources, sessionsIn, sourceCount } from './sources.ts';

// A Tuesday.
const TODAY = '2026-11-17';

// Reading a file, dropping what is over and counting sessions all start from today, so the clock
// stands still at nine that morning. The state is a clone because the tests write into it, and
// DEFAULTS has to stay as it was for the next one.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:00`).getTime() });
  replaceState(clone(DEFAULTS));
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * One event of an hour. A time without a final Z is on the local clock, one with it is UTC; `more`
 * takes further property lines, such as a rule or a place.
 */
const event = (uid: string, name: string, when: string, more = '') =>
  `BEGIN:VEVENT\nUID:${uid}\nSUMMARY:${name}\nDTSTART:${when}\nDURATION:PT1H\n${more}\nEND:VEVENT`;
const file = (...events: string[]) => `BEGIN:VCALENDAR\n${events.join('\n')}\nEND:VCALENDAR`;
/**
 * The cast holds only for events from today on: for "bad" or "none" it would hide a plain string.
 * The file name "term" becomes the calendar's name, since the text has none of its own.
 */
const read = (...events: string[]) => icsCalOf(file(...events), 'term') as IcsCalendar;

/**
 * Six Wednesdays, from 18 November to 23 December, which come in as one weekly entry.
 */
const lecture = event('lec', 'Lecture', '20261118T100000', 'RRULE:FREQ=WEEKLY;COUNT=6');
/**
 * Three events with their own uids, on 1, 2 and 3 December at 11:00, 12:00 and 13:00. The capitals
 * of the third show that events are put into one line whatever the case of their names.
 */
const seminars = [1, 2, 3].map((n) =>
  event(`sem${n}`, n === 3 ? 'SEMINAR' : 'Seminar', `2026120${n}T1${n}0000`),
);
const exam = event('exam', 'Exam', '20270210T090000', 'LOCATION:Hall B');

const names = () => S.timetable.map((e) => e.name).sort();

test('a file is proposed in a few lines', () => {
  const monthly = event('m', 'Board', '20261120T100000', 'RRULE:FREQ=MONTHLY;BYDAY=3FR');
  const holiday = 'BEGIN:VEVENT\nSUMMARY:Holiday\nDTSTART;VALUE=DATE:20261224\nEND:VEVENT';
  // Six events make four lines: the lecture, the three seminars together, the monthly rule, which
  // is unsupported and so starts unticked, and the holiday. A line without hours has no `gs`, so
  // its name is compared instead.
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
  // It has no hours to come in with, ticked or not.
  const off = read(holiday);
  for (const row of off.rows) row.on = true;
  expect(takeIn([off])).toMatchObject({ added: 0, replaced: false });
  // Without BEGIN:VCALENDAR a text is "bad"; a calendar whose one event was in 2020 lies before
  // the window and is "none".
  expect(icsCalOf('%PDF', 'x')).toBe('bad');
  expect(icsCalOf(file(event('old', 'Old', '20200101T100000')), 'x')).toBe('none');
});

test('what was replaced is said only where something came in', () => {
  // Commits the sheet and reads the message at once. The ten seconds on the fake clock then let
  // timers run out, so that one message does not reach into the next reading.
  const said = () => {
    icsCommit();
    const text = document.getElementById('toast')?.textContent ?? '';
    vi.advanceTimersByTime(10_000);
    return text;
  };
  icsShow([read(lecture)]);
  expect(said()).toBe('');
  icsShow([read(lecture)]);
  expect(said()).toBe('v2.ics.replaced');
  icsShow([read(lecture)], [{ name: 'Read chapter 3', due: null, minutes: null }]);
  // With its line unticked the lecture still leaves the week, because the file is the earlier one
  // again. Nothing of a calendar came in, so nothing is said of replacing, while the task is
  // written.
  icsTick(0, false);
  expect(said()).toBe('');
  expect([S.timetable.length, S.tasks.length]).toEqual([0, 1]);
});

test('the same file again renews what it brought, and keeps names given here', () => {
  S.timetable = [{ id: 'own', name: 'Lecture', day: 3, start: '10:00', end: '11:00' }];
  expect(takeIn([read(lecture, exam, ...seminars)]).replaced).toBe(false);
  // The entry made here, the lecture as one series, the exam and three seminars. The entry made
  // here has no imported source, so it stays through each import although it shares a name with
  // the lecture.
  expect(S.timetable).toHaveLength(6);
  const renamed = S.timetable.find((e) => e.uid === 'lec')!;
  Object.assign(renamed, { name: 'Thermodynamics', renamed: true });

  // The exam and the third seminar are missing from this reading. It still finds its earlier
  // source, so both go, and the new name is carried over by the event's key.
  const again = read(lecture, seminars[0]!, seminars[1]!);
  expect(takeIn([again]).replaced).toBe(true);
  expect([names(), calSources().length]).toEqual([['Lecture', 'Seminar', 'Seminar', 'Thermodynamics'], 1]);

  // What was left unticked goes with the rest.
  again.rows[0]!.on = false;
  takeIn([again]);
  expect(names()).toEqual(['Lecture', 'Seminar', 'Seminar']);
  // Nothing is left for the repair of a load to do.
  const kept = clone(S);
  expect(coerce(clone(S)).timetable).toEqual(kept.timetable);
});

test('a small file renews what it holds and takes nothing else along, and all of it comes back', () => {
  takeIn([read(lecture, exam, ...seminars)]);
  const before = structuredClone(S.timetable);
  const moved = event('exam', 'Exam', '20270211T140000');
  // One event of five does not make it the earlier file again: it gets a source of its own, and
  // the exam alone is exchanged, so the count stays at five.
  const { back } = takeIn([read(moved)]);
  const at = (uid: string) => S.timetable.filter((e) => e.uid === uid).map((e) => `${e.date} ${e.start}`);
  expect([S.timetable.length, calSources().length, at('exam')]).toEqual([5, 2, ['2027-02-11 14:00']]);
  back();
  // Compared as sets, because undoing appends what had gone at the end and the order may differ.
  expect([new Set(S.timetable), calSources().length]).toEqual([new Set(before), 1]);

  // One lecture of twelve has another hour: an update holds that one day and nothing else of its series.
  const one = (to: string) => event('lec', 'Lecture', to, 'RECURRENCE-ID:20261125T100000');
  // Both updates name 25 November as the day they stand for, so the second takes the place of the
  // first. The series leaves that day out once, and two entries remain.
  for (const to of ['20261125T160000', '20261126T080000']) takeIn([read(one(to))]);
  const series = S.timetable.find((e) => e.uid === 'lec' && !e.date);
  expect([series?.skip, at('lec').length, at('lec').at(-1)]).toEqual([['2026-11-25'], 2, '2026-11-26 08:00']);
  // The whole file again has the last word.
  takeIn([read(lecture, exam, ...seminars)]);
  // A series has no date, hence the "undefined" in the text. The single day has gone, as the whole
  // file renews each uid it holds.
  expect([at('lec'), S.timetable.length]).toEqual([['undefined 10:00'], 5]);
});

test('what was changed by hand is named before it comes back', () => {
  takeIn([read(lecture, exam, ...seminars)]);
  const on = (id: string, day: string) => fixedFind(S.timetable.find((e) => e.uid === id)!.id, day)!;
  moveFixed(on('exam', '2027-02-10'), '2027-02-10', '2027-02-12', '13:00');
  moveFixed(on('lec', '2026-11-18'), '2026-11-18', '2026-11-19');
  removeFixedDay(on('lec', '2026-12-02'), '2026-12-02');
  removeFixedDay(on('sem1', '2026-12-01'), '2026-12-01');
  const term = read(lecture, exam, ...seminars);
  // Has to be asked before takeIn, which overwrites the very changes it compares.
  const byHand = changedHere();
  const said = term.rows
    .flatMap((row) => ('gs' in row ? row.gs : []))
    .map((group) => {
      const { moved, removed } = byHand(group);
      return [moved, removed].map((all) => all.map((e) => e.on.slice(5)).join());
    });
  // In the order of the groups: lecture, exam, three seminars. The lecture moved from the 18th is
  // listed as moved and not also as removed.
  expect(said).toEqual([
    ['11-19', '12-02'],
    ['02-12', ''],
    ['', '12-01'],
    ['', ''],
    ['', ''],
  ]);
  takeIn([term]);
  // Coming in again brings back the file's own times and days, so a second comparison finds
  // nothing changed.
  const none = read(lecture, exam, ...seminars).rows.flatMap((row) =>
    'gs' in row ? row.gs.map(changedHere()) : [],
  );
  expect(none.flatMap((x) => [...x.moved, ...x.removed])).toEqual([]);
});

test('an import has a bound, and the latest of it stays out', () => {
  const daily = Array.from({ length: 20 }, (_, i) =>
    event(`d${i}`, `Daily ${i}`, '20261118T100000', 'RRULE:FREQ=DAILY;COUNT=100'),
  );
  const cal = read(...daily);
  // Twenty events on a hundred days are 2000 entries, of which 1000 find room. That is fifty days
  // of twenty, so the last is 6 January. The calendar is shortened in place, and takeIn sets no
  // bound itself.
  expect(holdImport([cal])).toBe(1000);
  takeIn([cal]);
  expect([
    S.timetable.length,
    S.timetable
      .map((e) => e.date)
      .sort()
      .at(-1),
  ]).toEqual([1000, '2027-01-06']);
  // Its place is its own when it comes again; another file finds the week full.
  expect([holdImport([read(...daily)]), holdImport([read(exam)])]).toEqual([1000, 1]);
});

test('today’s appointments stay when another file comes in, wherever the device is', () => {
  for (const [zone, now] of [
    ['America/Los_Angeles', '2026-11-18T02:00:00Z'],
    ['Pacific/Auckland', '2026-11-16T20:00:00Z'],
  ] as const) {
    // Both moments fall on 17 November locally: 18:00 in Los Angeles, 09:00 in Auckland. Which of
    // the three events are still to come differs between them, so the names are compared with
    // those before and not with a fixed list.
    vi.stubEnv('TZ', zone);
    vi.setSystemTime(new Date(now));
    S.timetable = [];
    takeIn([
      read(
        event('a', 'Rehearsal', '20261117T030000Z'),
        event('b', 'Early', '20261116T210000Z'),
        event('c', 'Tonight', '20261118T040000Z'),
      ),
    ]);
    const before = names();
    takeIn([read(exam)]);
    expect(names()).toEqual(['Exam', ...before].sort());
  }
  // The zone is given back here because afterEach resets the clock alone.
  vi.unstubAllEnvs();
});

test('two files of one import stay two calendars', () => {
  takeIn([read(lecture, exam)]);
  // Each file alone would find the source of the first import. The second therefore gets a new
  // one, and neither event stands twice.
  takeIn([read(lecture), read(exam)]);
  expect([calSources().length, names()]).toEqual([2, ['Exam', 'Lecture']]);
});

test('a calendar goes as a whole, and comes back after Undo', () => {
  S.timetable = [{ id: 'own', name: 'Mine', day: 3, start: '10:00', end: '11:00' }];
  takeIn([read(lecture, exam)]);
  const [source] = calSources();
  // Sessions are counted, not entries: six lectures and one exam, from two entries.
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
  // From today to 29 December there are seven Tuesdays; those since October are over and do not
  // count. A skipped day takes one off.
  expect([sessionsIn(series), sessionsIn({ ...series, skip: ['2026-11-24'] })]).toEqual([7, 6]);
  expect(['2026-11-16', TODAY].map((date) => sessionsIn({ ...series, date }))).toEqual([0, 1]);
});
