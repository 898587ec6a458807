// @vitest-environment happy-dom
import { screenLine } from '../session/said.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TOLD } from '../../lib/told.fixture.ts';
import { board } from '../base/board.ts';
import { dev, setDev, setUser } from '../core/device.ts';
import { HEALTH_V } from '../core/health.ts';
import { LOG_KEY } from '../core/keys.ts';
import { setLive } from '../core/live-session.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { toggleRoutineRemind } from '../routines/records.ts';
import { beat, startNotices } from './beat.ts';
import * as notices from './functions.ts';
import { breakMoments, focusMoments, nudgeEvery, pickNudge, taskKind } from './moments.ts';
import { inOneLine, notifState } from './show.ts';

/**
 * One array for the whole run, emptied by length in `beforeEach`, because `Shown` pushes into this
 * very object. The order of its lines is the order of speaking, and tests compare it as a whole,
 * so a notice too many fails them too.
 */
const said: string[] = [];
let permission = 'granted';
class Shown {
  /**
   * A getter, so that a test can change `permission` halfway and whoever reads
   * `Notification.permission` next gets the new answer.
   */
  static get permission() {
    return permission;
  }
  close() {}
  constructor(title: string, { body }: { body: string }) {
    // The hour comes from the faked clock in the zone set below. Title and body are joined even
    // when the body is empty, which is why some expected lines end in a full stop and a space, as
    // in "Medication reminder. ".
    said.push(`${new Date().toTimeString().slice(0, 5)} ${title}. ${body}`);
  }
}

/**
 * The name doubles as the id, and tags are built from the id. Two tasks of one name in a test
 * therefore need an id given in `more`, which is spread last and wins.
 */
const task = (name: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: name,
  name,
  status: 'queued',
  created: 1,
  ...more,
});
/**
 * With `at` null the minute comes from the anchor: the tests below expect a morning routine at
 * 10:00. A test that needs another hour passes `at`.
 */
const routine = (name: string, more: Partial<RoutineRecord> = {}): RoutineRecord => ({
  id: name,
  name,
  anchor: 'morning',
  order: 0,
  lastDone: null,
  count: 0,
  at: null,
  remind: true,
  ...more,
});
const lecture = (day: string, start: string): TimetableEntry =>
  ({ id: 'l', name: 'Lecture', date: day, day: 1, start, end: '23:30' }) as TimetableEntry;

/** Opens the page at a moment, with what the account holds. */
function open(at: string, holds: Partial<typeof S>): void {
  // The clock is set before the state and the start, since days and moments are worked out from
  // now. `holds` is laid over `S` and replaces nothing else: a second `open` in the same test
  // keeps the tasks, routines and settings that it doesn't name.
  vi.setSystemTime(new Date(at));
  Object.assign(S, holds);
  startNotices();
  // `remindAll` waits 600 ms before it lays, so a second is enough for the first laying. Every
  // test thus runs one second past the full minute: ten minutes after 09:50 it is 10:00:01, and
  // what was due at 10:00 has been reached.
  vi.advanceTimersByTime(1000);
}
const minutes = (n: number) => vi.advanceTimersByTime(n * 60_000);
/** The computer sleeps: no timer runs, and then the first one does. */
function sleep(hours: number): void {
  // Setting the time moves the date without firing a timer, as when a computer sleeps. The minute
  // after it lets the waiting timers run: `sleep(4)` after an opening at 09:00 wakes at 13:00:01
  // and returns at 13:01:01.
  vi.setSystemTime(Date.now() + hours * 3_600_000);
  minutes(1);
}

const zone = process.env.TZ;
beforeEach(() => {
  // Expected hours are local ones, so the zone is fixed whatever machine runs this. It has to be
  // one with summer time, for the night of 29 March below.
  process.env.TZ = 'Europe/Berlin';
  vi.useFakeTimers();
  vi.stubGlobal('Notification', Shown);
  // No sound here.
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  // The page counts as not looked at, unless a test turns this mock round.
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  document.body.innerHTML = '<main id="main"></main>';
  localStorage.clear();
  said.length = 0;
  permission = 'granted';
  setSess(null);
  // A fresh copy each time, because tests write straight into `S`. Both nudges are off, so that no
  // line of theirs turns up among the expected ones; the tests about them switch them on.
  replaceState({ ...clone(DEFAULTS), idleNudge: false, nudge: { on: false, hour: 14 } });
  // Puts the room's functions on the board, where other rooms and the tests call them, as in
  // `board.remindAll`.
  Object.assign(board, notices);
});
afterEach(() => {
  // While the clock is still faked: a timer left over from this test would otherwise be out of
  // reach of the next one.
  vi.clearAllTimers();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Assigning undefined to an environment variable would store the word "undefined" as the zone,
  // so it is deleted instead.
  if (zone === undefined) delete process.env.TZ;
  else process.env.TZ = zone;
});

// Each row holds a name, the opening time, the state, the minutes to run and all that may be said.
// Of the leads 0, 7, '30', 5 and 5 there remain 30, 5 and 0: 7 is no choice, the text counts as
// its number, and the double counts once. On 29 March the clock jumps from 02:00 to 03:00, so 60
// minutes after 01:30 it is 03:30 and the line at 03:15 comes after 45.
test.each<[string, string, Partial<typeof S>, number, string[]]>([
  [
    'a quarter of an hour before a task, unless said otherwise',
    '2026-07-06T14:00',
    { tasks: [task('Dentist', { at: '14:30' })] },
    60,
    ['14:15 Dentist. At 14:30, in 15m.'],
  ],
  [
    'at the moments chosen, the largest first, what is no choice left out',
    '2026-07-06T14:00',
    {
      tasks: [task('Dentist', { at: '14:30' })],
      remind: { timed: { leads: [0, 7, '30', 5, 5] as number[] } },
    },
    60,
    [
      '14:00 Dentist. At 14:30, in 30m.',
      '14:25 Dentist. At 14:30, in 5m.',
      '14:30 Dentist. It is time: 14:30.',
    ],
  ],
  [
    'never of what has none chosen',
    '2026-07-06T14:00',
    { tasks: [task('Dentist', { at: '14:30' })], remind: { timed: { leads: [] } } },
    60,
    [],
  ],
  [
    'not of work that is done or of yesterday',
    '2026-07-06T14:00',
    {
      tasks: [task('Done', { at: '14:30', status: 'done' }), task('Old', { at: '14:30', day: '2026-07-05' })],
    },
    60,
    [],
  ],
  [
    'whoever has to leave, ten minutes before, with no other reminders chosen',
    '2026-07-06T10:00',
    {
      tasks: [
        task('Dentist', { at: '11:00', kind: 'event' }),
        task('Leave for the dentist', { at: '10:30', kind: 'travel', arriveBy: '11:00' }),
        task('Gone already', { at: '10:30', kind: 'travel', status: 'done' }),
      ],
      remind: { timed: { leads: [] } },
    },
    70,
    ['10:20 Leave for the dentist. Leave at 10:30, to be there by 11:00.'],
  ],
  [
    'over midnight',
    '2026-07-06T23:40',
    { timetable: [lecture('2026-07-07', '00:05')] },
    60,
    ['23:50 Lecture. At 00:05, in 15m.'],
  ],
  [
    'on the night that clocks go forward, by the new clock',
    '2026-03-29T01:30',
    { tasks: [task('Train', { at: '03:30' })] },
    60,
    ['03:15 Train. At 03:30, in 15m.'],
  ],
  [
    'of routines at one time, each by itself, and of none that is done today',
    '2026-07-06T09:50',
    { routines: [routine('Tablets'), routine('Water'), routine('Walk', { lastDone: '2026-07-06' })] },
    30,
    ['10:00 Tablets. Time for it.', '10:00 Water. Time for it.'],
  ],
  [
    'in a page that stays open until the next day',
    '2026-07-06T11:00',
    { routines: [routine('Tablets', { at: '10:00' })] },
    24 * 60,
    ['10:00 Tablets. Time for it.'],
  ],
])('reminds %s', (_, at, holds, after, expected) => {
  open(at, holds);
  minutes(after);
  expect(said).toEqual(expected);
});

/**
 * The name is the id here too, so an entry in `medLog` is found under name, day and hour, as in
 * "Iron|2026-07-06|12:00".
 */
const med = (name: string, ...times: string[]) => ({ id: name, name, times, from: '2026-07-06' });
// The moment below is read as UTC, so the zone has to be UTC as well; otherwise the hours of day
// and night in the rule would be judged by another clock than the one the row is written in.
test.each(TOLD)('the rule: $what', ({ tag, at = '12:05', state, minor = false, told }) => {
  process.env.TZ = 'UTC';
  setUser({ isMinor: minor });
  const moment = Date.parse(`2026-07-06T${at}Z`);
  // Opened a minute before the moment, so that it still lies ahead when it is laid. The three
  // minutes that follow carry the clock two minutes past it.
  open(new Date(moment - 60_000).toISOString(), state as Partial<typeof S>);
  // Nothing but the one reminder.
  notices.remindDeliver('one', [{ at: moment, title: 'This one', body: '', tag }]);
  minutes(3);
  // The state of a row may bring reminders of its own, so the lines are sifted by title before
  // they are counted.
  expect(said.filter((line) => line.includes('This one'))).toHaveLength(told ? 1 : 0);
});

/** A kilometre from here, which takes twenty minutes. */
const HIGH_STREET = '12 High Street, 3rd floor, York';
/**
 * Both places are stamped with the current time, so this is called after the clock has been set;
 * before that the stamps would carry the date of the test run. The address is looked up in small
 * letters.
 */
const nearby = () =>
  setDev({
    loc: { lat: 53.95, lon: -1.08, at: Date.now(), mode: 'once' },
    geo: { [HIGH_STREET.toLowerCase()]: { at: Date.now(), lat: 53.959, lon: -1.08 } },
  });
const dentist = (at: string) => task('Dentist', { at, location: HIGH_STREET });
/**
 * The hours hang together: for a start at 14:00 one leaves at 13:35, which is the 20 minutes of
 * the way and five more, and is told at 13:25, ten minutes before leaving.
 */
const leaveBy = (told: string, leave: string, start: string) =>
  `${told} Leave for 12 High Street. Leave at ${leave} to be there by ${start}. It takes about 20m.`;
/**
 * Without leads `scheduleGroup` makes no moment for any timed item, so what is heard is the word
 * about leaving alone.
 */
const noLeads = { remind: { timed: { leads: [] } } };

test('who has an appointment elsewhere is told when to leave, once, and by its new hour when it moves', () => {
  vi.setSystemTime(new Date('2026-07-06T13:00'));
  nearby();
  open('2026-07-06T13:00', { tasks: [dentist('14:00')], ...noLeads });
  minutes(26);
  expect(said).toEqual([leaveBy('13:25', '13:35', '14:00')]);
  // Lays everything again with nothing changed. The line was said a minute ago and must not
  // return; after the appointment has moved to 15:00, the new one must come.
  board.remindAll?.();
  minutes(4);
  Object.assign(S.tasks[0] as TaskRecord, { at: '15:00' });
  board.remindAll?.();
  minutes(90);
  expect(said.slice(1)).toEqual([leaveBy('14:25', '14:35', '15:00')]);
});

test('what is written down when it is nearly time to leave is told of at once, and not when it is too late', () => {
  vi.setSystemTime(new Date('2026-07-06T13:29'));
  nearby();
  open('2026-07-06T13:29', noLeads);
  // At 13:29 the word for 14:00 is four minutes late, but 13:35 still lies ahead, so it is said.
  // For 13:50 one had to leave at 13:25, so nothing is. The second task gets its own id because
  // both would otherwise be called "Dentist" and share their tags.
  S.tasks = [dentist('14:00'), { ...dentist('13:50'), id: 'late', location: HIGH_STREET }];
  board.remindAll?.();
  minutes(2);
  board.remindAll?.();
  minutes(40);
  expect(said).toHaveLength(1);
  // Either minute will do: it depends on when the page next looks at its clock.
  expect(said[0]).toMatch(/^13:(29|30) Leave for 12 High Street\. Leave at 13:35/);
});

const busyDay = () => ({
  tasks: [task('Dentist', { at: '13:10' }), task('Call', { at: '11:00' }), task('Mail', { at: '12:00' })],
  routines: [routine('Tablets', { at: '09:00' }), routine('Walk', { at: '12:30' })],
});

test('of what a lid was closed over, the dose alone is said, and when to leave while one still can', () => {
  vi.setSystemTime(new Date('2026-07-06T09:00'));
  nearby();
  open('2026-07-06T09:00', {
    tasks: [task('Call', { at: '11:00' }), task('Bank', { at: '12:30' }), dentist('13:30')],
    routines: [routine('Walk', { at: '12:55' })],
    meds: [med('Iron', '12:00')],
  });
  // Wakes at 13:00. The reminders for 11:00, 12:30 and 12:55 are past and stay unsaid. The word
  // about leaving was due at 12:55, but 13:05 is still to come. The dentist's own reminder at
  // 13:15 lies beyond the end of the test.
  sleep(4);
  minutes(1);
  expect(said).toEqual(['13:00 Medication reminder. ', leaveBy('13:00', '13:05', '13:30')]);
});

test('what was done on another device meanwhile is not said', () => {
  open('2026-07-06T08:00', { ...busyDay(), meds: [med('Iron', '12:00')] });
  // Not `sleep`, which would run a whole minute and let the page speak before the changes are in.
  // Six seconds pass awake first, and nothing may be said in them either.
  vi.setSystemTime(Date.now() + 5 * 3_600_000);
  vi.advanceTimersByTime(6000);
  for (const each of S.tasks) each.status = 'done';
  for (const each of S.routines) each.lastDone = '2026-07-06';
  // Together with the two loops above this makes `stillDue` answer no for tasks, routines and the
  // dose alike.
  S.medLog = { 'Iron|2026-07-06|12:00': { s: 'taken', at: 1 } };
  minutes(10);
  expect(said).toEqual([]);
});

/**
 * Fifty minutes, beginning at the moment of the call, so the clock has to be set first.
 */
const running = (more: object = {}) => ({
  taskId: 'Essay',
  plannedSec: 3000,
  startTs: Date.now(),
  pausedMs: 0,
  paused: false,
  pauseStart: null,
  openEnded: false,
  cue: null,
  ...more,
});

// The second column holds functions, because the table is built before any clock is faked. They
// are called inside the test, where `Date.now()` is the hour that it has set. The spans of two
// hours and more outlast the 100 minutes that are run.
test.each<[string, () => void]>([
  ['nothing runs', () => undefined],
  ['a session runs', () => setSess(running({ openEnded: true }))],
  [
    'a session runs on another device',
    () => {
      setLive({
        startTs: Date.now(),
        taskId: 'a',
        taskName: 'Essay',
        plannedSec: 9000,
        devices: [{ id: 'b' }],
      });
    },
  ],
  ['somebody rests', () => (S.activeBreak = { startTs: Date.now(), endTs: Date.now() + 7.2e6 } as never)],
  ['it is too much right now', () => setDev({ ...dev(), calm: { until: Date.now() + 7.2e6 } as never })],
  [
    'somebody has said good night',
    () => {
      S.wellbeing = { irregular: true };
      S.day = { date: '2026-07-06', wokeAt: null, sleptAt: Date.now() - 3.6e6 };
    },
  ],
])('an appointment is told of at the same minutes while %s', (_, begins) => {
  // Lines of the session and the break themselves are off, so that what remains comes from the
  // appointment.
  S.sessPing = S.brkPing = 'off';
  S.transitionWarn = false;
  vi.setSystemTime(new Date('2026-07-06T10:00'));
  nearby();
  begins();
  open('2026-07-06T10:00', { tasks: [task('Essay'), dentist('11:30')] });
  minutes(100);
  // A session on another device is not part of `S`, and `beforeEach` doesn't reset it. It is
  // cleared before the check, so that a failing row doesn't hand it on to the next.
  setLive(null);
  // The end of a session or a rest may still be announced; such lines are taken out by their
  // words.
  expect(said.filter((line) => !/over|rest/i.test(line))).toEqual([
    leaveBy('10:55', '11:05', '11:30'),
    '11:15 Dentist. At 11:30, in 15m.',
  ]);
});

test('an alarm rings in a session', () => {
  open('2026-07-06T08:50', { tasks: [task('Essay'), task('Oven', { at: '09:20', alert: 'alarm' })] });
  document.body.innerHTML += '<div id="overlays"></div>';
  setSess(running());
  minutes(20);
  // The text of title, body and button runs together without spaces. The sheet opens at 09:05, a
  // quarter of an hour before the oven.
  expect(document.querySelector('#ringsheet')?.textContent).toBe('OvenAt 09:20, in 15m.Stop');
});

test('a session is told ten and five minutes before the next fixed thing, which reminds of itself as ever', () => {
  S.sessPing = 'off';
  S.transitionWarn = true;
  open('2026-07-06T09:00', { tasks: [task('Essay')], timetable: [lecture('2026-07-06', '09:30')] });
  document.body.innerHTML += '<div id="sessnudge"></div>';
  setSess(running());
  minutes(40);
  const stop = 'Find a good place to stop.';
  expect(said).toEqual([
    '09:15 Lecture. At 09:30, in 15m.',
    `09:20 Lecture in 10m. ${stop}`,
    `09:25 Lecture in 5m. ${stop}`,
  ]);
  // The line on the screen is replaced each time, so the last one is left, while `said` keeps all
  // of them.
  expect(document.getElementById('sessnudge')?.textContent).toBe(`Lecture in 5m. ${stop}`);
});

test('nothing is said twice: by a second page, after a reload, after a change', () => {
  open('2026-07-06T09:50', { routines: [routine('Tablets')] });
  minutes(10);
  notices.remindAll();
  // Stands in for a reload: the start sets `looked` back by half a minute or so, and 10:00:00
  // falls inside that again. What keeps the line from coming twice is the record of what was told.
  startNotices();
  minutes(5);
  expect(said).toEqual(['10:00 Tablets. Time for it.']);
});

test.each<[string, boolean, string[]]>([
  ['of age', false, ['21:59', '22:30', '06:59', '07:00']],
  ['a minor', true, ['21:59', '07:00']],
])('the night of somebody who is %s', (_, isMinor, expected) => {
  setUser({ isMinor });
  open('2026-07-06T21:00', {
    routines: ['21:59', '22:30', '06:59', '07:00'].map((at) => routine(at, { at })),
  });
  minutes(11 * 60);
  // Both ends matter: for a minor 21:59 and 07:00 are heard, while 22:30 and 06:59 are not, and
  // neither is made up for in the morning.
  expect(said.map((line) => line.slice(0, 5))).toEqual(expected);
});

const holdsMeds = (...meds: ReturnType<typeof med>[]) => ({ meds, wellbeing: { mode: 'balanced' as const } });

test('medication speaks at any hour, to somebody under age as well', () => {
  setUser({ isMinor: true });
  open('2026-07-06T06:30', holdsMeds(med('Iron', '06:45', '22:30')));
  minutes(17 * 60);
  expect(said).toEqual(['06:45 Medication reminder. ', '22:30 Medication reminder. ']);
});

// The hours slept lead to 08:20, 12:50 and 20:50. After half an hour the dose is spoken of as due,
// after five hours as one that there was, and after thirteen not at all. The hour that runs
// afterwards shows that none is repeated.
test.each<[string, number, string[]]>([
  ['by its name', 0.5, ['08:20 Time for Iron. ', '08:20 Time for Zinc. ']],
  [
    'too late to ask about',
    5,
    ['12:50 Iron. There was a dose at 08:00.', '12:50 Zinc. There was a dose at 08:15.'],
  ],
  ['and never a night later', 13, []],
])('doses that a computer slept through are said on waking: %s', (_, hours, expected) => {
  S.medShowName = true;
  open('2026-07-06T07:50', holdsMeds(med('Iron', '08:00'), med('Zinc', '08:15')));
  sleep(hours);
  minutes(60);
  expect(said).toEqual(expected);
});

test('for whom hours change, a dose comes at its own', () => {
  const day = { date: '2026-07-06', wokeAt: null, sleptAt: Date.parse('2026-07-06T22:00') };
  open('2026-07-06T22:05', { ...holdsMeds(med('Iron', '07:00', '23:00')), day });
  S.wellbeing = { irregular: true };
  minutes(10 * 60);
  expect(said).toEqual(['23:00 Medication reminder. ', '07:00 Medication reminder. ']);
});

test('while wellbeing comes first, a dose is told of once more, unless it was taken', () => {
  open('2026-07-06T07:50', { ...holdsMeds(med('Iron', '08:00', '12:00')), wellbeing: { mode: 'priority' } });
  minutes(60);
  expect(said).toEqual(['08:00 Medication reminder. ', '08:30 Medication reminder. ']);
  // From 08:50 to 12:10, so the dose of 12:00 has been said once. Marking it as taken now has to
  // stop the second word at 12:30.
  minutes(200);
  S.medLog = { 'Iron|2026-07-06|12:00': { s: 'taken', at: 1 } };
  minutes(60);
  expect(said.slice(2)).toEqual(['12:00 Medication reminder. ']);
});

test('a dose that was put off, and then slept through, is still said', () => {
  open('2026-07-06T08:05', {
    ...holdsMeds(med('Iron', '08:00')),
    medLog: {
      'Iron|2026-07-06|08:00': { s: 'snoozed', at: 1, until: new Date('2026-07-06T08:15').getTime() },
    },
  });
  // Wakes at 08:35, twenty minutes after the time it was put off to. The wait counts from 08:15
  // and not from the dose's own hour.
  sleep(0.5);
  expect(said).toEqual(['08:35 Medication reminder. ']);
});

test.each([
  ['the permission is missing', () => (permission = 'default')],
  ['the person turned notices off', () => (S.notifOn = false)],
])('silence while %s, and nothing is made up for', (_, off) => {
  open('2026-07-06T09:50', { routines: [routine('Tablets'), routine('Walk', { at: '10:30' })] });
  // After the opening, so the reminders are already laid when speaking is forbidden.
  // `sayReminders` moves `looked` on even when nothing may be said, so 10:00 stays behind it once
  // notices are back, and 10:30 still lies ahead.
  off();
  minutes(20);
  expect(said).toEqual([]);
  permission = 'granted';
  S.notifOn = true;
  notices.remindAll();
  minutes(30);
  expect(said).toEqual(['10:30 Walk. Time for it.']);
});

test.each<[string, Partial<typeof S>, boolean, string[]]>([
  [
    'what is left, what is due and the first step',
    { tasks: [task('Essay', { deadline: '2026-07-06' }), task('Walk')] },
    false,
    [
      '14:00 Your plan for the day. 2 things left, about 1h 40m. Due today: Essay. Worth starting with: Essay.',
    ],
  ],
  ['nothing when nothing is left', { tasks: [task('Essay', { status: 'done' })] }, false, []],
  [
    'also to somebody who looks at it',
    { tasks: [task('Essay')] },
    true,
    ['14:00 Your plan for the day. 1 thing left, about 50m. Worth starting with: Essay.'],
  ],
])('once a day, at the hour chosen: %s', (_, holds, looks, expected) => {
  // Turns round the mock from `beforeEach`: the plan for the day has to come to somebody who has
  // the page in front of them as well.
  vi.mocked(document.hasFocus).mockReturnValue(looks);
  open('2026-07-06T13:00', { nudge: { on: true, hour: 14 }, ...holds });
  minutes(120);
  expect(said).toEqual(expected);
});

test('a goal has a notice of its own at the chosen hour, on a day whose routines remind', () => {
  const goal = {
    id: 'g',
    name: 'Thesis',
    status: 'active',
    milestones: [{ id: 'm', name: 'Outline', due: '2026-07-06' }],
  } as never;
  const work = task('Sources', { milestoneId: 'm' } as never);
  const holds = { nudge: { on: false, hour: 14 }, goals: [goal], tasks: [work] };
  // `sayReminders` calls `scheduleGoalNudge` when the hour of a reminded routine passes. Here that
  // happens at 10:00 and at 12:00, and still one notice comes at 14:00. The first two lines are
  // those of the routines and are cut off below.
  open('2026-07-06T09:50', { ...holds, routines: [routine('Walk'), routine('Read', { at: '12:00' })] });
  minutes(300);
  expect(said.slice(2)).toEqual([
    expect.stringMatching(/^14:00 Thesis\. Outline is set for today\. 1 session, 50m/),
  ]);
  open('2026-07-07T09:50', {
    ...holds,
    goals: [{ ...(goal as object), milestones: [] } as never],
    routines: [],
  });
  minutes(300);
  expect(said).toHaveLength(3);
});

test('a day that drifts gets one nudge in three hours', () => {
  open('2026-07-06T10:00', {
    idleNudge: true,
    tasks: [task('Essay')],
    lastTaskDone: Date.parse('2026-07-06T09:30'),
  });
  minutes(100);
  expect(said).toEqual(['11:01 You have about 2h clear. Essay. Starting is the only hard part.']);
  // Runs to 13:50, less than three hours after 11:01. The twenty minutes after it cross 14:01, and
  // the second nudge comes.
  minutes(130);
  expect(said).toHaveLength(1);
  minutes(20);
  expect(said).toHaveLength(2);
});

test('what a day has clear ends at the next thing with a time, be it a routine that doesn’t remind', () => {
  const lunch = routine('Lunch', { at: '13:00', remind: false });
  open('2026-07-06T12:30', { idleNudge: true, tasks: [task('Essay')], routines: [lunch] });
  minutes(25);
  expect(said).toEqual([]);
  // The task and the switch remain from the first opening. Lunch has passed, so the time that is
  // clear now ends at 19:00: five hours and fifty minutes, said as about six.
  open('2026-07-06T13:10', { timetable: [{ id: 'e', name: 'Choir', day: 1, start: '19:00', end: '20:00' }] });
  minutes(2);
  expect(said).toEqual(['13:11 You have about 6h clear. Essay. Starting is the only hard part.']);
});

test('in the middle of a shift, and after good night, nobody is told that they have time', () => {
  const shift = { id: 's', name: 'Early shift', day: 1, start: '07:00', end: '15:30' };
  open('2026-07-06T08:00', { idleNudge: true, tasks: [task('Essay')], timetable: [shift] });
  // Ends at 15:20, ten minutes before the shift does. The next twenty minutes pass 15:30.
  minutes(440);
  expect(said).toEqual([]);
  minutes(20);
  expect(said).toEqual(['15:31 You have about 2h clear. Essay. Starting is the only hard part.']);
  const day = { date: '2026-07-06', wokeAt: null, sleptAt: Date.parse('2026-07-07T05:00') };
  open('2026-07-07T09:00', { timetable: [], day });
  minutes(420);
  expect(said).toHaveLength(1);
});

test('where nothing else can show it, a notice is one line that ends as a sentence', () => {
  expect(inOneLine('A glass of water?', '')).toBe('A glass of water?');
  expect(inOneLine('Dentist', 'It is time: 14:30.')).toBe('Dentist. It is time: 14:30.');
});

test('a routine that is to remind asks for no permission, and says that it can’t ring', () => {
  permission = 'default';
  S.routines = [routine('Tablets', { remind: false })];
  const requestPermission = vi.fn(async () => 'granted');
  // `Shown` is one class for the whole file and `beforeEach` doesn't take this method off again,
  // so a test that depends on the answer puts in its own.
  Object.assign(Shown, { requestPermission });
  toggleRoutineRemind('Tablets');
  expect(document.getElementById('toast')?.textContent).toMatch(/Notifications are off on this device/);
  expect(requestPermission).not.toHaveBeenCalled();
});

test.each<[NotificationPermission, boolean, string, string]>([
  ['granted', true, 'on', 'Notifications on.'],
  ['denied', false, 'blocked', 'Your browser is refusing notifications for Tolvek.'],
  ['default', false, 'unasked', 'Nothing changed. You can ask again whenever.'],
])('a button asks for the permission: %s', async (answer, on, state, line) => {
  permission = 'default';
  S.notifOn = false;
  // The assignment is also the value returned, so the answer given and the permission read
  // afterwards agree, as in a browser.
  Object.assign(Shown, { requestPermission: async () => (permission = answer) });
  await notices.askNotifications();
  expect(document.getElementById('toast')?.textContent).toBe(line);
  expect([S.notifOn, notifState()]).toEqual([on, state]);
  if (state !== 'blocked') return;
  // Nobody is told of a question that they have just answered.
  await notices.askNotifications();
  expect(document.getElementById('toast')?.textContent).toMatch('refused without asking');
});

/**
 * The moment when time is up carries no kind and is written as "end" here.
 */
const told = (list: ReturnType<typeof focusMoments>) =>
  list.map(({ m, kind = 'end' }) => `${m} ${kind}`).join(', ');

// In the first row `i` counts from 0 at minute 3. Minute 18 has `i` 5, and 5 % 3 is 2, hence
// drift; minute 9 would qualify too, but the first ten minutes settle. Half of 50 is 25, and 27 is
// the first moment past it. At 45 five minutes are left, so nearEnd begins. Without an end the
// plan stops before minute 240, so a pace of 60 gives three moments.
test.each([
  [
    'every three minutes',
    focusMoments(50, 3, 'start', null),
    '0 start, 3 settle, 6 settle, 9 settle, 12 steady, 15 steady, 18 drift, 21 steady, 24 steady, 27 halfway, 30 body, 33 steady, 36 drift, 39 steady, 42 steady, 45 nearEnd, 48 nearEnd, 50 end',
  ],
  [
    'every quarter of an hour',
    focusMoments(50, 15, 'start', null),
    '0 start, 15 steady, 30 halfway, 45 nearEnd, 50 end',
  ],
  ['five minutes', focusMoments(5, 3, 'start', null), '0 start, 3 nearEnd, 5 end'],
  ['with marks', focusMoments(50, 'marks', 'back', null), '0 back, 25 halfway, 50 end'],
  ['too short for marks', focusMoments(5, 'marks', null, null), '5 end'],
  ['without an end', focusMoments(null, 60, null, 'code'), '60 long, 120 long, 180 long'],
  ['off', focusMoments(50, 'off', 'start', null), ''],
  ['a break, only its end', breakMoments(10, 'end', true), '10 brkEnd'],
  ['a break with lines', breakMoments(10, 4, true), '0 brkStart, 4 brkMid, 8 brkMid, 10 brkEnd'],
])('a session says something at its moments: %s', (_, moments, expected) => {
  expect(told(moments)).toBe(expected);
});

test('a long session with a line each minute still ends with its end', () => {
  const moments = focusMoments(300, 1, null, null);
  // The loop stops at 59 moments, and the end is added outside it, which makes 60.
  expect([moments.length, moments.at(-1)]).toEqual([60, { m: 300 }]);
});

test('settings and names that make no sense read as something that does', () => {
  // 200 is cut to 120, and 2.6 is rounded to 3. Zero, a negative number and a word that is no
  // number all fail the test for at least 1 and fall back to 3.
  expect(['15', 200, 0, -4, 'soon', 2.6, 'marks'].map(nudgeEvery)).toEqual([15, 120, 3, 3, 3, 3, 'marks']);
  // The name goes before the category, so the first is study although it is filed under Admin.
  // "Examination" is not the whole word "exam", which has no asterisk in the list, so its category
  // decides. The third checks a letter outside ASCII.
  const kinds = [
    task('Exam, again', { cat: 'Admin' }),
    task('Examination', { cat: 'Fitness' }),
    task('prüfung'),
  ];
  expect(kinds.map(taskKind)).toEqual(['study', 'move', 'study']);
});

test('no line comes again before the other nine, nor twice in a row', () => {
  const lines = Array.from({ length: 20 }, () => pickNudge('steady'));
  expect(new Set(lines.slice(0, 10)).size).toBe(10);
  // With all ten said a new round begins, from which just the last line is left out. The eleventh
  // may therefore repeat any of the first nine.
  expect(lines[10]).not.toBe(lines[9]);
});

test('a session speaks on its screen, and at its end in a notice to who is elsewhere', () => {
  document.body.innerHTML = '<p id="sessnudge" hidden></p>';
  S.tasks = [task('Essay')];
  S.sessPing = 'marks';
  open('2026-07-06T09:00', {});
  const running = { taskId: 'Essay', plannedSec: 1200, startTs: Date.now(), pausedMs: 0, paused: false };
  setSess({ ...running, pauseStart: null, openEnded: false, cue: null });
  // Marks over 20 minutes give two moments, 10 and 20. Eleven minutes on, the halfway line is on
  // the screen and `said` is still empty; ten more pass the end, which comes as a notice because
  // the page has no focus.
  notices.armSessionPings(S.tasks[0] as TaskRecord, 20, 'start');
  minutes(11);
  const line = () => document.getElementById('sessnudge')?.textContent;
  expect([said, line()]).toEqual([[], expect.stringMatching(/half|middle/i)]);
  minutes(10);
  expect([said, line()]).toEqual([['09:20 Time is up. '], 'Time is up']);
  expect(screenLine('focus')?.ends).toBe(true);
  setSess(null);
  // The line stays until a beat finds that no session runs any more, so one is made by hand.
  beat();
  expect(screenLine('focus')).toBeNull();
});

test('that time is up is said when the clock shows it, not at the nearest whole minute', () => {
  S.tasks = [task('Essay')];
  open('2026-07-06T09:00', {});
  const running = {
    taskId: 'Essay',
    plannedSec: 1200,
    startTs: Date.now() - 20_000,
    pausedMs: 0,
    paused: false,
  };
  setSess({ ...running, pauseStart: null, openEnded: false, cue: null });
  // The session began 20 seconds ago but is armed with whole minutes. After 19 minutes and 30
  // seconds its clock stands at 19:50, so it has not ended; eleven seconds later it stands at
  // 20:01. Counting 20 minutes from the arming would be 20 seconds late.
  notices.armSessionPings(S.tasks[0] as TaskRecord, 20, 'back');
  minutes(19);
  vi.advanceTimersByTime(30_000);
  beat();
  expect(screenLine('focus')?.ends).toBe(false);
  vi.advanceTimersByTime(11_000);
  beat();
  expect(screenLine('focus')?.ends).toBe(true);
});

test('the diary of the day hears of every change', () => {
  open('2026-07-06T09:00', {
    healthConsent: { granted: true, v: HEALTH_V, at: 1, sent: true },
    meds: [{ id: 'm', name: 'Iron', times: ['08:00'] }],
  });
  setDev({ wbLog: 2 });
  S.medLog = { 'm|2026-07-06|08:00': { at: 3, s: 'taken' } };
  // The diary is written from `layNow`, which runs 600 ms after this call, so the minute that
  // follows is needed before the store is read.
  notices.remindAll();
  minutes(1);
  expect(JSON.parse(localStorage.getItem(LOG_KEY) ?? '{}')).toMatchObject({ '2026-07-06': { doses: 1 } });
});
