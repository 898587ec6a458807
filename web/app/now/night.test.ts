// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { sessionMinutes } from '../session/length.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { moveIt } from '../tasks/put-off.ts';
import { nextTask } from '../tasks/queue.ts';
import { taskSpan } from '../tasks/timed.ts';
import { whyThis } from '../tasks/when.ts';
import { isNight, nightHTML, showNight } from './night.ts';

// The clock is faked because isNight() reads the time and the date, and the state starts again
// from DEFAULTS so that no task or window is carried over from another test.
beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
});

test('at night nothing is on offer, but for those who are up by choice', () => {
  const tasks = [{ id: 'a', name: 'Essay', status: 'queued' }];
  // A `state` with its own `tasks` replaces the single Essay, since it is assigned last. In the
  // arrays below at() must stand before nightHTML(), which reads the clock and state it has set.
  const at = (time: string, state: object = {}) => {
    vi.setSystemTime(new Date(`2026-11-17T${time}`));
    replaceState(Object.assign(clone(DEFAULTS), { tasks }, state));
    return isNight();
  };
  // The small hours count from midnight, so 23:50 already fails the `now >= MORNING_MIN` check,
  // just as 05:10 does.
  expect(['23:50', '00:10', '04:50', '05:10'].map((time) => at(time))).toEqual([false, true, true, false]);
  const flight = { id: 'f', name: 'Flight', status: 'queued', kind: 'event', day: '2026-11-17', at: '02:30' };
  const up = [
    { window: 'free' },
    { hours: { start: '22:00', end: '06:00' } },
    { tasks: [flight] },
    { tasks: [] },
  ];
  // In turn: a free window, hours that start later than they end, a next task with an hour of its
  // own, and an empty list each keep the night away.
  expect(up.map((state) => at('02:00', state))).toEqual([false, false, false, false]);
  // 17 November 2026 is a Tuesday, so `workDays: [1]` makes it a day off, which is still a night.
  expect(at('02:00', { workDays: [1] })).toBe(true);
  // Home at seven from a night shift, the morning is the night, unless somebody has to be somewhere or is up.
  const shift = { id: 'n', name: 'Nights', day: 1, start: '21:00', end: '24:00', past: 420 };
  // The shift is Monday's, and `past: 420` carries it to 07:00 on Tuesday, the day on the clock.
  const home = (time: string, more: object[] = []) => at(time, { timetable: [shift, ...more] });
  expect([home('07:30'), String(nightHTML())]).toEqual([true, expect.stringContaining('before 15:00')]);
  const dentist = { id: 'd', name: 'Dentist', day: 2, start: '10:00', end: '11:00' };
  expect([home('15:10'), home('09:30', [dentist])]).toEqual([false, false]);
  expect([home('07:30', [dentist]), String(nightHTML())]).toEqual([
    true,
    expect.stringContaining('before 10:00'),
  ]);
  // Who has turned in is done for the day, and up again by the morning.
  const slept = (hour: string) => ({
    wellbeing: { irregular: true },
    day: { date: '2026-11-17', wokeAt: 1, sleptAt: new Date(`2026-11-17T${hour}`).getTime() },
  });
  // turnedIn() is asked before the hour and before `irregular`, so 22:50 can count as night
  // although both would say no.
  expect([at('22:50', slept('22:45')), String(nightHTML())]).toEqual([
    true,
    expect.stringContaining('Turned in for today.'),
  ]);
  expect([at('22:50'), at('06:10', slept('01:00'))]).toEqual([false, false]);
  at('02:00', { workDays: [1] });
  // This stays last: `upOn` outlives replaceState() and would make isNight() false for the rest of
  // this date. The next test uses other days.
  showNight();
  expect([isNight(), S.tasks.length]).toEqual([false, 1]);
});

test('a night shift that was told as an appointment goes on after midnight', () => {
  const shift = { kind: 'event', day: '2026-11-18', at: '21:00', len: 540, fixedEnd: true };
  const tasks = [
    { id: 'n', name: 'Nights', status: 'queued', ...shift },
    { id: 'r', name: 'Rent', status: 'queued', created: 1, deadline: '2026-11-20' },
  ];
  // With `irregular` set, the small hours alone never make a night here; true has to come from
  // sleepsUntil() or turnedIn().
  const at = (time: string, day = 19) => {
    vi.setSystemTime(new Date(`2026-11-${day}T${time}`));
    replaceState(Object.assign(clone(DEFAULTS), { tasks, wellbeing: { irregular: true } }));
    const task = nextTask();
    return [isNight(), task?.name, task && whyThis(task)[0]];
  };
  expect(at('22:30', 18)).toEqual([false, 'Nights', 'It is happening now.']);
  expect(at('00:20')).toEqual([false, 'Nights', 'It is happening now.']);
  // 540 minutes from 21:00 end at 06:00, and at 00:20 that leaves 5 h 40 min, or 340.
  expect(sessionMinutes(S.tasks[0] as TaskRecord)).toBe(340);
  moveIt();
  expect(nextTask()?.name).toBe('Rent');
  expect(at('06:10')[0]).toBe(true);
  expect(taskSpan(tasks[0] as TaskRecord)).toBe('21:00 to 06:00');
  // The task keeps its whole span, while the second day lists only the part after midnight.
  expect(commitmentsOn('2026-11-19').map((c) => c.span)).toEqual(['00:00 to 06:00']);
});
