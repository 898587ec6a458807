// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { fixedFind, moveFixed, removeFixedDay } from '../day/fixed.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { delTask } from '../tasks/remove.ts';
import { rollCommitments } from './roll.ts';
import { rollSeries } from './series.ts';

/**
 * Checks what rollCommitments and rollSeries lay down, by filling S.goals or S.timetable, rolling,
 * and reading S.tasks or the timetable back. Several tests roll again at once and expect 0, which
 * shows that a roll settles and doesn't lay the same work twice. Others delete a row, move the
 * clock or change an entry between rolls, to see what is let go and what stays. State is replaced
 * before each test, while this counter runs on through all of them.
 */
let made = 0;

beforeEach(() => {
  // The expected dates hang on this day, a Tuesday: day 2 is today, day 3 is the 21st and day 4
  // the 22nd.
  vi.useFakeTimers({ now: new Date('2026-10-20T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  // Has to come before a roll: rollSeries returns 0 at once when there is no planner on the global
  // object.
  install(globalThis, { zone: 'UTC', uid: () => `made${made++}` });
  // Rows in S.tasksGone would otherwise reach the next test and keep the same ids from being laid
  // there.
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Days come in the order of S.tasks, where a roll adds new rows at the end, so sort them before
 * comparing the earliest.
 */
const days = (name: string) => S.tasks.filter((t) => t.name.startsWith(name)).map((t) => t.day);

test('a class some way off has its reminders to leave: one that was removed stays away, and all go with the class', () => {
  const travel = { minutes: 20, buffer: 5 };
  const entry = { id: 'k', name: 'Choir', day: 2, start: '18:00', end: '19:00', kind: 'class' as const };
  S.timetable = [{ ...entry, travel } as typeof entry];
  expect(rollSeries()).toBeGreaterThan(0);
  const all = S.tasks.length;
  expect([rollSeries(), S.tasks.every((t) => t.kind === 'travel')]).toEqual([0, true]);
  // The id is then known from S.tasksGone, so missing() passes it over: the next roll adds nothing
  // and the count stays one short.
  delTask(S.tasks[0]!.id);
  expect([rollSeries(), S.tasks.length]).toEqual([0, all - 1]);
  // Trips without their class are stale, and dropStale takes them at the end of the roll.
  S.timetable = [];
  rollSeries();
  expect(S.tasks).toEqual([]);
});

test('a rhythm of dated entries is written on before it runs out', () => {
  // Every second Tuesday from 25 August gives 6 and 20 October, then 3 November. The rows are
  // written up to today, so the gap to the wanted day is over EXTEND_BY.
  const rule = { freq: 'weekly', interval: 2, days: [2], from: '2026-08-25' };
  S.timetable = ['2026-10-06', '2026-10-20'].map((date) => ({
    id: `s-${date}`,
    name: 'Lab',
    day: 2,
    date,
    start: '10:00',
    end: '12:00',
    series: 's',
    rule,
    thru: '2026-10-20',
  }));
  rollSeries();
  expect(S.timetable.slice(2, 5).map((e) => e.date)).toEqual(['2026-11-03', '2026-11-17', '2026-12-01']);
  // The first roll moved thru on all rows of the series, so the gap is now too short to extend
  // again.
  expect(rollSeries()).toBe(0);
});

test('a commitment lays out its days; a missed one is let go, a removed one is not laid again', () => {
  const requirement = { shape: 'frequency', period: 'day', occurrencesPerPeriod: 1 } as const;
  const goal = { id: 'g', name: 'Piano', kind: 'habit', status: 'active', requirement, milestones: [] };
  S.goals = [{ ...goal, intent: { kind: 'habit', title: 'Piano', requirement } } as unknown as GoalRecord];
  rollCommitments();
  expect(days('Piano').slice(0, 2)).toEqual(['2026-10-20', '2026-10-21']);
  delTask(S.tasks.find((t) => t.day === '2026-10-22')!.id);
  vi.setSystemTime(new Date('2026-10-21T09:00'));
  rollCommitments();
  // The 20th went because it was missed, the 22nd because it was deleted, which leaves the 21st
  // and the 23rd in front.
  expect(days('Piano').sort().slice(0, 2)).toEqual(['2026-10-21', '2026-10-23']);
  expect(new Set(days('Piano')).size).toBe(days('Piano').length);
});

test.each([
  ['words', { shape: 'quantity', quantity: 1200, unit: 'words' }],
  ['time', { shape: 'quantity', totalMinutes: 600 }],
] as const)('days missed on the way to a deadline take none of the %s off what is owed', (_, requirement) => {
  const goal = {
    id: 'g',
    name: 'Essay',
    kind: 'total_quantity',
    status: 'active',
    requirement,
    milestones: [],
  };
  const intent = { kind: 'total_quantity', title: 'Essay', requirement, endDate: '2026-10-27' };
  S.goals = [{ ...goal, endDate: '2026-10-27', intent } as unknown as GoalRecord];
  rollCommitments();
  // Counted afresh at each call, in units for the words and in estimated minutes for the time.
  const owed = () =>
    S.tasks.reduce(
      (sum, task) => sum + ('quantity' in requirement ? (task.units ?? 0) : (task.estMin ?? 0)),
      0,
    );
  const all = owed();
  // One row a day from the 20th to the 27th, both ends included.
  expect(S.tasks).toHaveLength(8);
  for (const day of ['21', '22', '23', '24', '25', '26']) {
    vi.setSystemTime(new Date(`2026-10-${day}T09:00`));
    rollCommitments();
    // No work is done here, so the sum must stay whole while its rows leave the days gone by. On
    // the 26th, two days carry all of it.
    expect([owed(), days('Essay').every((on) => `${on}` >= `2026-10-${day}`)]).toEqual([all, true]);
    expect(rollCommitments()).toBe(0);
  }
  // In whole sittings, not in crumbs.
  expect(S.tasks.length).toBeLessThan(9);
});

/**
 * Each text begins with its day and hour, so sorting puts the trips in order of time, however the
 * rows stand in S.tasks.
 */
const trips = () =>
  S.tasks.map(({ day, at, arriveBy, back }) => `${day} ${at}${back ? ' back' : ` for ${arriveBy}`}`).sort();

// Leaving is 20 minutes of travel plus 5 of buffer before the start, so 17:35 for 18:00; the way
// back begins at the end, 19:00. Trips reach 14 days ahead, to 3 November, which takes in the
// Thursdays 22 and 29 October.
test('nobody is sent off to a day that was called off, and who begins at another hour or day leaves then', () => {
  const travel = { minutes: 20, buffer: 5 };
  S.timetable = [
    { id: 'k', name: 'Choir', day: 4, start: '18:00', end: '19:00', kind: 'class', travel },
    {
      id: 'o',
      name: 'Orchestra',
      day: 3,
      date: '2026-10-21',
      start: '18:00',
      end: '19:00',
      kind: 'class',
      travel,
    },
  ];
  rollSeries();
  const choir = [
    '2026-10-22 17:35 for 18:00',
    '2026-10-22 19:00 back',
    '2026-10-29 17:35 for 18:00',
    '2026-10-29 19:00 back',
  ];
  expect(trips()).toEqual(['2026-10-21 17:35 for 18:00', '2026-10-21 19:00 back', ...choir]);

  moveFixed(fixedFind('o', '2026-10-21'), '2026-10-21', '2026-10-23', '20:00');
  removeFixedDay(fixedFind('k', '2026-10-22'), '2026-10-22');
  // Four rows go: there and back for the orchestra's old day, and for the choir on the 22nd. The
  // roll after it lays the orchestra's new pair, at 19:35 for 20:00.
  const gone = followFixed();
  rollSeries();
  expect([gone.length, ...trips()]).toEqual([
    4,
    '2026-10-23 19:35 for 20:00',
    '2026-10-23 21:00 back',
    ...choir.slice(2),
  ]);

  // What somebody put at an hour of their own stays until the hour of the choir changes.
  const [way] = S.tasks.filter((task) => task.day === '2026-10-29');
  // Only at changes. retime compares the hour kept in intent, which still matches the planner's,
  // so it leaves the row alone.
  way!.at = '17:00';
  expect([rollSeries(), way!.at]).toEqual([0, '17:00']);
  // Now the hour in intent differs, and the 17:00 is overwritten: 19:00 less 25 minutes is 18:35.
  Object.assign(S.timetable.find(({ id }) => id === 'k')!, { start: '19:00', end: '20:30' });
  rollSeries();
  expect(trips().slice(2)).toEqual(['2026-10-29 18:35 for 19:00', '2026-10-29 20:30 back']);
  expect(rollSeries()).toBe(0);
});

test('when to leave for something fixed is said on a day kept free, too, and not on one that it was taken out of', () => {
  const travel = { minutes: 20, buffer: 5 };
  S.timetable = [{ id: 'w', name: 'Work', day: 4, start: '09:00', end: '17:00', kind: 'class', travel }];
  rollSeries();
  const before = trips();
  const day = '2026-10-22';
  const off = { id: 'off', name: 'Day off', day: 4, date: day, start: '00:00', end: '24:00' };
  // It covers the whole Thursday, yet the trips to work on that day must not count as stale.
  S.timetable.push({ ...off, kind: 'protected' });
  followFixed();
  rollSeries();
  expect(trips()).toEqual(before);
  removeFixedDay(fixedFind('w', day), day);
  followFixed();
  save();
  rollSeries();
  // The other Thursday keeps its trips.
  expect(trips()).toEqual(before.filter((trip) => !trip.startsWith(day)));
});

test('a series goes on as most of its days are, also after its last one was moved', () => {
  const rule = { freq: 'weekly', interval: 2, days: [2], from: '2026-08-25' };
  const day = (date: string) => ({
    id: `s-${date}`,
    name: 'Lab',
    day: 2,
    date,
    start: '10:00',
    end: '12:00',
  });
  S.timetable = ['2026-09-22', '2026-10-06', '2026-10-20'].map((date) => ({
    ...day(date),
    series: 's',
    rule,
    thru: '2026-10-20',
  }));
  // Two rows still share 10:00 to 12:00 against this one, so patternOf takes its hours from them,
  // although this row is the last.
  Object.assign(S.timetable[2]!, { date: '2026-10-21', day: 3, start: '15:00', end: '17:00', calKey: 'c.s' });
  rollSeries();
  // The date comes from the rule and thru, not from the moved row: the first Tuesday due after 20
  // October is 3 November.
  expect(S.timetable[3]).toMatchObject({ date: '2026-11-03', start: '10:00', end: '12:00' });
  expect(S.timetable.filter(({ calKey }) => calKey)).toHaveLength(1);
});
