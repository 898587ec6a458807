// What people do to a day by hand, and what that leaves alone.
// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import { zhm } from '../base/clock.ts';
import { setDev } from '../core/device.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { easeTask } from '../tasks/buckets.ts';
import { moveIt } from '../tasks/put-off.ts';
import { nextTask } from '../tasks/queue.ts';
import { dvBlocks } from './day-blocks.ts';
import { dayUnpinHTML, dvKey, dvMoveTo, dvResize, followDayView, openDayView } from './day-view.ts';

/**
 * A Tuesday, which is why the classes below have day 2 in the timetable.
 */
const TODAY = '2026-11-17';
/**
 * The stamp of creation comes from the first letter of the id, 97 for "a" and 98 for "b", so tasks
 * named in the order of the alphabet are also in the order of their age. Whatever stands in more
 * wins over these values.
 */
const task = (id: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: id,
  status: 'queued',
  created: id.charCodeAt(0),
  len: 50,
  sessionsLeft: 1,
  ...more,
});
const find = (id: string) => S.tasks.find((t) => t.id === id) as TaskRecord;
/**
 * The blocks of a day as one line of text, in the order that dvBlocks gives them, so one
 * comparison checks names, times and order together.
 */
const drawn = (day = TODAY) =>
  dvBlocks(day)
    .map((b) => `${b.name} ${zhm(b.from)}-${zhm(b.to)}`)
    .join(', ');

// Each test starts at nine in the morning of TODAY with a fresh copy of the defaults. Without the
// clone, what one test writes into the state could reach the next through DEFAULTS.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:00`) });
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  const engine = { local: true, mark: () => 0, missed: () => false, again() {}, forgetDays() {} };
  vi.stubGlobal('TOLVEK_ENGINE', engine);
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  setDev({ dayPlan: { date: '2026-01-01', from: 0 } });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// The trip takes 30 minutes and has to end when the appointment begins, so a start at 14:00 puts
// it at 13:30. The next morning neither of them is drawn, though both are still queued.
test('an appointment moves on its day alone, with its trip and its deadline, and is never given back', () => {
  const own = { day: TODAY, deadline: TODAY };
  S.tasks = [
    task('dentist', { ...own, at: '11:00', kind: 'event' }),
    task('leave', { ...own, at: '10:30', kind: 'travel', travelFor: 'dentist', arriveBy: '11:00', len: 30 }),
  ];
  openDayView(TODAY);
  // Times are minutes from midnight: first the new start, then the start that the block has now.
  dvMoveTo('dentist', 14 * 60, 11 * 60);
  expect(drawn()).toBe('leave 13:30-14:00, dentist 14:00-14:50');
  expect([find('leave').arriveBy, String(dayUnpinHTML(find('dentist')))]).toEqual(['14:00', '']);
  vi.setSystemTime(new Date('2026-11-18T09:00'));
  expect(drawn('2026-11-18')).toBe('');
});

// The 100 minutes make two sittings of 50 under one id. The old start, 09:00, tells which of them
// is meant, and the one at 10:00 stays. The new place from 15:30 overlaps the dentist until 15:50
// and is kept all the same.
test('one of two sittings moves, the other stays, and one’s own appointment in the way is said', () => {
  S.tasks = [
    task('essay', { sessionsLeft: 2, estMode: 'hours', estMin: 100 }),
    task('dentist', { at: '15:00', kind: 'event', day: TODAY }),
  ];
  expect(drawn()).toBe('essay 09:00-09:50, essay 10:00-10:50, dentist 15:00-15:50');
  openDayView(TODAY);
  dvMoveTo('essay', 15 * 60 + 30, 9 * 60);
  expect(drawn()).toBe('essay 10:00-10:50, dentist 15:00-15:50, essay 15:30-16:20');
  expect(document.body.textContent).toContain('dentist');
});

// With 90 minutes a ends at 10:30, and the half hour before c is too short for the 50 of b, which
// goes behind c. Cutting a to 15 minutes afterwards leaves b and c where they are, though there
// would be room.
test('a longer block and a task cut to fifteen minutes hold at once', () => {
  S.tasks = [task('a', { estMode: 'hours', estMin: 50 }), task('b'), task('c')];
  expect(drawn()).toBe('a 09:00-09:50, b 10:00-10:50, c 11:00-11:50');
  openDayView(TODAY);
  dvResize('a', 90, 9 * 60);
  expect(drawn()).toBe('a 09:00-10:30, c 11:00-11:50, b 12:00-12:50');
  easeTask('a');
  expect(drawn()).toBe('a 09:00-09:15, c 11:00-11:50, b 12:00-12:50');
});

test('the arrows keep hold of the block that they began with, whatever slips into the gap', () => {
  S.tasks = [task('a'), task('b'), task('c', { len: 10 })];
  openDayView(TODAY);
  document.querySelector<HTMLElement>('[data-tid="a"]')?.focus();
  // The focused block is looked up anew for each press, because a move may draw the day again.
  // Three presses of 15 minutes take a from 09:00 to 09:45, and c with its 10 minutes fits into
  // the gap before it.
  const held = [1, 2, 3].map(() => {
    const block = document.activeElement as HTMLElement;
    const key = new KeyboardEvent('keydown', { key: 'ArrowDown' });
    block.dispatchEvent(key);
    dvKey(key, block.dataset['tid'] as string);
    return (document.activeElement as HTMLElement).dataset['tid'];
  });
  expect([held, drawn()]).toEqual([['a', 'a', 'a'], 'c 09:15-09:25, a 09:45-10:35, b 10:40-11:30']);
});

test('a day left open is the new one in the morning, unless another was looked at', () => {
  const days = [TODAY, '2026-11-20'].map((day) => {
    // Each round goes back to the evening and clears the overlays, so the second day is opened
    // afresh and not over the view that the first round left.
    vi.setSystemTime(new Date(`${TODAY}T21:00`));
    document.getElementById('overlays')?.replaceChildren();
    openDayView(day);
    vi.setSystemTime(new Date('2026-11-18T07:00'));
    followDayView();
    return document.getElementById('dvt')?.textContent;
  });
  expect(days).toEqual(['Wednesday 18 November', 'Friday 20 November']);
});

// Two hours from 09:00 is 11:00, just where a lands once b and c have moved up. Half an hour later
// the same layout must still hold, with b at its old start and not at the present time.
test('what was put off changes places with the work behind it, and stands where it is said to be back', () => {
  S.tasks = [task('a'), task('b'), task('c')];
  expect(drawn()).toBe('a 09:00-09:50, b 10:00-10:50, c 11:00-11:50');
  moveIt();
  expect(find('a').deferMin).toBe(120);
  const laid = 'b 09:00-09:50, c 10:00-10:50, a 11:00-11:50';
  expect(drawn()).toBe(laid);
  vi.setSystemTime(new Date(`${TODAY}T09:30`));
  expect(drawn()).toBe(laid);
});

test('all that is still to come moves up, around what is fixed', () => {
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '11:30', end: '12:30', kind: 'class' }];
  S.tasks = [task('a'), task('b', { len: 90 }), task('c', { len: 25 }), task('d'), task('e')];
  // These three stand behind the morning's work: b with 90 minutes from 10:00 would run right up
  // to the class at 11:30, so the shorter c and d go before it.
  const behind = 'Class 11:30-12:30, b 12:35-14:05, e 14:20-15:10';
  expect(drawn()).toBe(`a 09:00-09:50, c 10:00-10:25, d 10:30-11:20, ${behind}`);
  moveIt();
  // With a put off, b comes first and fits before the class. After c there is too little time left
  // for the 50 minutes of d, so d, e and then a follow the class.
  expect(drawn()).toBe(
    'b 09:00-10:30, c 10:45-11:10, Class 11:30-12:30, d 12:35-13:25, e 13:35-14:25, a 14:35-15:25',
  );
});

// The task put off is not squeezed in late: it is gone from the drawing of this day, and b takes
// over its start at 20:30.
test('work that is back only after the day has no hours left in it', () => {
  vi.setSystemTime(new Date(`${TODAY}T20:30`));
  S.tasks = [task('a'), task('b', { len: 15 })];
  expect(drawn()).toBe('a 20:30-21:20, b 21:30-21:45');
  moveIt();
  expect(drawn()).toBe('b 20:30-20:45');
});

// The gym takes 60 minutes and 15 each way, so from 09:00 it is over at 10:30. That is too late
// for a class at 10:10, but not for one at 10:40. Without the trips it would end at 10:00 and fit
// both.
test('what is offered before a class counts the way there and back', () => {
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:10', end: '11:00', kind: 'class' }];
  S.tasks = [task('gym', { name: 'Gym', len: 60, travelMin: 15 })];
  expect(nextTask()).toBeNull();
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:40', end: '11:00', kind: 'class' }];
  expect(nextTask()?.id).toBe('gym');
  // Done already: nothing has to end before it.
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:10', end: '11:00', kind: 'class' }];
  // The key joins the day and the id from the timetable. Once the class counts as attended, its
  // start at 10:10 no longer limits what is offered.
  S.attendance = [{ key: `${TODAY}|k`, name: 'Class', status: 'attended', at: 1 } as never];
  expect(nextTask()?.id).toBe('gym');
});
