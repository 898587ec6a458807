// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { addDayStr, dayAt } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { bestWeekday, completionStats, focusEffect } from './finished.ts';
import { bestWindow, hourProfile } from './hours.ts';
import { renderInsights } from './insights.ts';
import { weekReview } from './review.ts';
import { weekStats } from './series.ts';

// A Thursday.
const TODAY = '2026-06-18';
/**
 * Goes back whole calendar days on the date string and sets the hour afterwards, so no multiple of
 * 24 hours is subtracted. With TODAY a Thursday, at(1, 11) is Wednesday at 11:00.
 */
const at = (ago: number, hour = 12, minute = 0) => dayAt(addDayStr(TODAY, -ago), hour, minute).getTime();
/**
 * `at` is the moment a sitting ended, so `hour` is when it was over. `more` is spread last and may
 * replace the moment and the category.
 */
const sat = (ago: number, hour: number, mins: number, more = {}) =>
  S.log.push({ at: at(ago, hour), mins, cat: 'Study', ...more });
/**
 * The id comes from the current length, so tasks added in one test differ without naming one.
 */
const task = (more: Partial<TaskRecord>) =>
  S.tasks.push({ id: String(S.tasks.length), name: 'a', status: 'queued', bucket: 'now', ...more });
/**
 * One finished task for each argument: a number given twice means two tasks on that day.
 */
const done = (...ago: number[]) => {
  for (const day of ago) task({ status: 'done', doneAt: at(day, 11) });
};
/** What somebody reads on the screen. */
function screen(): string {
  // The body is rebuilt on each call, so a second reading in the same test holds nothing of the
  // first.
  document.body.innerHTML = '<main id="main"></main>';
  renderInsights();
  return document.body.textContent ?? '';
}

// The state is a clone because the tests push into its lists; without it those entries would land
// in DEFAULTS and reach the next test.
beforeEach(() => {
  vi.useFakeTimers({ now: dayAt(TODAY, 14) });
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
});

// Minutes are laid back from the end: 90 minutes that end at 10:00 began at 8:30, which gives 30
// to hour 8 and 60 to hour 9. The last row lies outside the 90 days asked for and leaves nothing.
test.each([
  ['across full hours', [['2026-06-10T10:00', 90]], { 8: 30, 9: 60 }],
  ['across midnight', [['2026-06-11T00:30', 60]], { 23: 30, 0: 30 }],
  // Started at 01:30; the clocks then go from 02:00 to 03:00.
  ['over a night without 02:00', [['2026-03-29T03:30', 60]], { 1: 30, 3: 30 }],
  ['long ago', [['2026-01-10T10:00', 90]], {}],
])('hours: %s', (_, rows, expected) => {
  // The row dates carry no offset and are read in the zone of the process, so it has to be set
  // before they are parsed.
  const zone = process.env.TZ;
  process.env.TZ = 'Europe/Berlin';
  S.log = rows.map(([end, mins]) => ({ at: new Date(end as string).getTime(), mins: mins as number }));
  const { mins } = hourProfile(90);
  expect(Object.fromEntries([...mins.entries()].filter(([, n]) => n))).toEqual(expected);
  process.env.TZ = zone;
});

test('the strongest hours may lie around midnight', () => {
  // Six sittings after midnight and six before it hold all the minutes, so the window runs from 23
  // to 1 with a share of 100. `from` is then greater than `to`.
  for (let day = 1; day <= 6; day++) sat(day, 0, 45, { at: at(day, 0, 45), start: at(day, 0) });
  for (let day = 1; day <= 6; day++) sat(day, 0, 45, { at: at(day, 23, 45), start: at(day, 23) });
  expect(bestWindow(hourProfile(90))).toMatchObject({ from: 23, to: 1, share: 100 });
  expect(screen()).toContain('between 23:00 and 01:00');
});

test('a weekday stands out only with enough behind it', () => {
  // Six tasks, all on Wednesdays, are still not enough. The four on other weekdays bring the total
  // to ten, and then Wednesday is named with its six.
  done(1, 1, 8, 8, 15, 15);
  expect(bestWeekday(completionStats())).toBeNull();
  done(2, 3, 4, 5);
  expect(bestWeekday(completionStats())).toEqual({ day: 3, n: 6 });
});

test('weeks are compared up to the same point', () => {
  // Monday and Friday of last week; it is Thursday.
  done(10, 6, 1);
  expect(completionStats()).toMatchObject({ thisWeek: 1, lastWeek: 2, lastWeekSoFar: 1, trendReady: true });
  // On the next Monday morning the task from Wednesday belongs to last week, and this week starts
  // at 0 with no trend yet.
  vi.setSystemTime(dayAt('2026-06-22', 9));
  expect(completionStats()).toMatchObject({ thisWeek: 0, lastWeek: 1, trendReady: false });
});

test('what sitting down does is told from both kinds of day', () => {
  // The oldest task is 12 days back, so 13 days count with today. Three days with a sitting hold 6
  // tasks, a rate of 2; the other ten hold 1, a rate of 0.1. Taking one sitting away leaves two
  // such days, too few to compare.
  done(1, 1, 3, 3, 5, 5, 12);
  for (const day of [1, 3, 5]) sat(day, 10, 25);
  expect(focusEffect()).toEqual({ days: 13, withRate: 2, withoutRate: 0.1 });
  S.log.pop();
  expect(focusEffect()).toBeNull();
});

test('the review holds seven calendar days, also when clocks change', () => {
  const zone = process.env.TZ;
  process.env.TZ = 'Europe/Berlin';
  vi.setSystemTime(new Date('2026-10-28T09:00'));
  // The review runs from Thursday to Wednesday: the first entry ends a minute before it begins,
  // the others fall on its days 0, 3 and 6. The calendar week starts on Monday, so three of the
  // four belong to last week.
  for (const end of ['2026-10-21T23:59', '2026-10-22T00:10', '2026-10-25T02:30', '2026-10-28T08:00'])
    S.log.push({ at: new Date(end).getTime(), mins: 10, cat: 'Study' });
  expect(weekReview().byDay).toEqual([10, 0, 0, 10, 0, 0, 10]);
  expect(weekStats(0)).toEqual({ min: 10, sessions: 1 });
  expect(weekStats(1)).toEqual({ min: 30, sessions: 3 });
  process.env.TZ = zone;
});

test('the review reads the week from the record', () => {
  sat(0, 10, 25, { cat: 'Work' });
  // A sitting that was left early still counts its minutes and its day: 25 and 25 make 50 over two
  // days.
  sat(1, 10, 25, { unfinished: true });
  sat(8, 10, 500, { cat: 'Admin' });
  S.feed = [
    { nm: 'a', mins: 25, at: at(0) },
    { nm: 'b', mins: 5, at: at(1), partial: true },
  ];
  S.pauses = [
    { at: at(1), reason: null, resumed: false },
    { at: at(1), reason: null, resumed: true },
  ];
  S.reflections = [7, 6, 1].map((ago) => ({ day: addDayStr(TODAY, -ago), note: `${ago}`, at: at(ago) }));
  // Seven days ahead is still inside the outlook and eight is not, so one task of 2 times 30
  // minutes remains. The angle brackets show that a name reaches the page as text.
  task({ name: 'Tax <letter>', deferrals: 2, deadline: addDayStr(TODAY, 7), sessionsLeft: 2, len: 30 });
  task({ deadline: addDayStr(TODAY, 8) });
  expect(weekReview()).toMatchObject({
    mins: 50,
    activeDays: 2,
    top: [
      ['Work', 25],
      ['Study', 25],
    ],
    finished: 1,
    comebacks: 1,
    slipped: ['Tax <letter>'],
    ahead: 1,
    aheadMin: 60,
    notes: ['6', '1'],
  });
  expect(screen()).toContain('Keeps sliding. Tax <letter>.');
});

test('an account that has never been used is told what will stand here', () => {
  const text = screen();
  // The pattern follows the order on the page, and its `s` flag lets the dots run over line
  // breaks.
  expect(text).toMatch(
    /focused0\.0h.*last week0\.0h.*Nothing finished yet.*No deadlines set.*still learning.*not seen/s,
  );
  expect(text).not.toMatch(/Your week/);
});

// A deadline that has passed reads as due today. One session a day is the measure: 2 in 2 days
// fit, 3 in 2 days make 1.5.
test.each([
  [-1, 2, '2 sessions, due today'],
  [2, 2, '2 sessions in 2 days: that fits'],
  [2, 3, '3 sessions in 2 days: about 1.5 a day'],
])('a deadline in %i days with %i sessions left', (days, sessionsLeft, line) => {
  task({ deadline: addDayStr(TODAY, days), sessionsLeft });
  expect(screen()).toContain(line);
});

test('pieces of one work are due each, also those that are laid on later days', () => {
  const piece = { deadline: addDayStr(TODAY, 4), len: 50, sessionsLeft: 1 };
  task({ ...piece, name: 'Essay (1 of 2)' });
  // Snoozed until tomorrow, the second piece still counts: 2 times 50 minutes, and a row of its
  // own.
  task({ ...piece, name: 'Essay (2 of 2)', snoozeUntil: addDayStr(TODAY, 1) });
  expect(weekReview()).toMatchObject({ ahead: 2, aheadMin: 100 });
  expect(screen().match(/1 session in 4 days: that fits/g)).toHaveLength(2);
});

test('an appointment on its day is no deadline and nothing that is owed', () => {
  // The event carries a deadline of today and would pass as due by that field alone; its kind
  // keeps it out of the count, the minutes and the page.
  task({ name: 'Lunch with gran', kind: 'event', at: '13:00', day: TODAY, deadline: TODAY, len: 60 });
  task({ name: 'Essay', deadline: addDayStr(TODAY, 2), len: 50, sessionsLeft: 1 });
  expect(weekReview()).toMatchObject({ ahead: 1, aheadMin: 50 });
  expect(screen()).toContain('Essay');
  expect(screen()).not.toContain('Lunch with gran');
});
