// What people do to a day by hand, and what that leaves alone.
// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import { zhm } from '../base/clock.ts';
import { hasNews } from '../base/once.ts';
import { setDev } from '../core/device.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { easeTask } from '../tasks/buckets.ts';
import { moveIt } from '../tasks/put-off.ts';
import { nextTask } from '../tasks/queue.ts';
import { dvBlocks } from './day-blocks.ts';
import { dayUnpinHTML, dvMoveTo, dvResize, followDayView, openDayView } from './day-view.ts';

const TODAY = '2026-11-17';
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
const drawn = (day = TODAY) =>
  dvBlocks(day)
    .map((b) => `${b.name} ${zhm(b.from)}-${zhm(b.to)}`)
    .join(', ');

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

test('an appointment moves on its day alone, with its trip and its deadline, and is never given back', () => {
  const own = { day: TODAY, deadline: TODAY };
  S.tasks = [
    task('dentist', { ...own, at: '11:00', kind: 'event' }),
    task('leave', { ...own, at: '10:30', kind: 'travel', travelFor: 'dentist', arriveBy: '11:00', len: 30 }),
  ];
  openDayView(TODAY);
  dvMoveTo('dentist', 14 * 60, 11 * 60);
  expect(drawn()).toBe('leave 13:30-14:00, dentist 14:00-14:50');
  expect([find('leave').arriveBy, String(dayUnpinHTML(find('dentist')))]).toEqual(['14:00', '']);
  vi.setSystemTime(new Date('2026-11-18T09:00'));
  expect(drawn('2026-11-18')).toBe('');
});

test('one of two sittings moves, the other stays, and one’s own appointment in the way is said', () => {
  S.tasks = [task('essay', { sessionsLeft: 2 }), task('dentist', { at: '15:00', kind: 'event', day: TODAY })];
  expect(drawn()).toBe('essay 09:00-09:50, essay 10:00-10:50, dentist 15:00-15:50');
  openDayView(TODAY);
  dvMoveTo('essay', 15 * 60 + 30, 9 * 60);
  expect(drawn()).toBe('essay 10:00-10:50, dentist 15:00-15:50, essay 15:30-16:20');
  expect(document.body.textContent).toContain('dentist');
});

test('a longer block and a task cut to fifteen minutes hold at once', () => {
  S.tasks = [task('a'), task('b'), task('c')];
  expect(drawn()).toBe('a 09:00-09:50, b 10:00-10:50, c 11:00-11:50');
  openDayView(TODAY);
  dvResize('a', 90, 9 * 60);
  expect(drawn()).toBe('a 09:00-10:30, c 11:00-11:50, b 12:00-12:50');
  easeTask('a');
  expect(drawn()).toBe('a 09:00-09:15, c 11:00-11:50, b 12:00-12:50');
});

test('a day left open is the new one in the morning, unless another was looked at', () => {
  const days = [TODAY, '2026-11-20'].map((day) => {
    vi.setSystemTime(new Date(`${TODAY}T21:00`));
    document.getElementById('overlays')?.replaceChildren();
    openDayView(day);
    vi.setSystemTime(new Date('2026-11-18T07:00'));
    followDayView();
    return document.getElementById('dvt')?.textContent;
  });
  expect(days).toEqual(['Wednesday 18 November', 'Friday 20 November']);
});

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

test('a party that is all there is waits for nobody, and work does', () => {
  const said = (more: Partial<TaskRecord>) => {
    S.tasks = [task('a', more)];
    hasNews();
    moveIt();
    return document.querySelector('#toast')?.textContent;
  };
  vi.setSystemTime(new Date(`${TODAY}T09:45`));
  const party: Partial<TaskRecord> = {
    at: '10:00',
    day: TODAY,
    dueAt: `${TODAY}T10:00`,
    planId: '1',
    len: 240,
  };
  expect(said(party)).toBe('It starts at 10:00.');
  vi.setSystemTime(new Date(`${TODAY}T11:00`));
  expect(said(party)).toBe('It is happening now.');
  expect(said({})).toContain('It will be here when you are ready.');
});

test('pieces of other lengths make room as well, around what is fixed, and those behind them stay', () => {
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '11:30', end: '12:30', kind: 'class' }];
  S.tasks = [task('a'), task('b', { len: 90 }), task('c', { len: 25 }), task('d'), task('e')];
  const behind = 'Class 11:30-12:30, b 12:35-14:05, e 14:20-15:10';
  expect(drawn()).toBe(`a 09:00-09:50, c 10:00-10:25, d 10:30-11:20, ${behind}`);
  moveIt();
  expect(drawn()).toBe(
    'c 09:00-09:25, d 09:30-10:20, Class 11:30-12:30, a 12:35-13:25, e 14:20-15:10, b 15:20-16:50',
  );
});

test('what is due today and put off keeps an hour before the night shift', () => {
  vi.setSystemTime(new Date(`${TODAY}T18:40`));
  S.timetable = [{ id: 'n', name: 'Ward', day: 2, start: '21:00', end: '24:00', past: 420 }];
  S.tasks = [task('tax', { deadline: TODAY }), task('mum', { len: 15 }), task('report')];
  expect(drawn()).toBe('tax 18:40-19:30, mum 19:40-19:55, report 20:00-20:50, Ward 21:00-24:00');
  moveIt();
  expect(drawn()).toBe('mum 18:40-18:55, report 19:00-19:50, tax 20:00-20:50, Ward 21:00-24:00');
});

test('work that is back only after the day has no hours left in it', () => {
  vi.setSystemTime(new Date(`${TODAY}T20:30`));
  S.tasks = [task('a'), task('b', { len: 15 })];
  expect(drawn()).toBe('a 20:30-21:20, b 21:30-21:45');
  moveIt();
  expect(drawn()).toBe('b 21:30-21:45');
});

test('what is offered before a class counts the way there and back', () => {
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:10', end: '11:00', kind: 'class' }];
  S.tasks = [task('gym', { name: 'Gym', len: 60, travelMin: 15 })];
  expect(nextTask()).toBeNull();
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:40', end: '11:00', kind: 'class' }];
  expect(nextTask()?.id).toBe('gym');
  // Done already: nothing has to end before it.
  S.timetable = [{ id: 'k', name: 'Class', day: 2, start: '10:10', end: '11:00', kind: 'class' }];
  S.attendance = [{ key: `${TODAY}|k`, name: 'Class', status: 'attended', at: 1 } as never];
  expect(nextTask()?.id).toBe('gym');
});
