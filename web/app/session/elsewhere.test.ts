// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { dev } from '../core/device.ts';
import type { LogEntry } from '../core/records/history.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { tick } from './clock.ts';
import { letGo } from './close.ts';
import { endedElsewhere } from './elsewhere.ts';
import { completeSession } from './finish.ts';
import { startSession } from './start.ts';
import { addOn } from './went-on.ts';

const MIN = 60_000;
/**
 * Months count from 0, so this is nine on a July morning, local time. at(25) is then 9:25.
 */
const START = new Date(2026, 6, 6, 9).getTime();
const at = (minute: number) => START + minute * MIN;

afterEach(() => {
  // The running session is shared module state, so it has to go before the next case. Fake timers
  // are dropped after it, together with the delayed work that letGo sets up.
  letGo();
  vi.useRealTimers();
  localStorage.clear();
});

/**
 * One entry for other work: then(35, 45) begins at minute 35, ends at 45 and holds 10 minutes.
 */
const then = (from: number, to: number): LogEntry[] => [
  { at: at(to), start: at(from), mins: to - from, cat: 'Work' },
];

/** Minutes in which the device was awake, and the one in which it hears; then what else was done, what is booked, what is asked. */
it.each<[string, string, [number, number][], number, LogEntry[], number, number | undefined]>([
  ['is asked about where this device went on', 'essay', [[0, 45]], 45, [], 25, 45],
  ['is over where only the clocks differ', 'essay', [[0, 28]], 28, [], 25, undefined],
  ['is over where this device slept meanwhile', 'essay', [[0, 20]], 45, [], 25, undefined],
  [
    'is asked about where it only slept before',
    'essay',
    [
      [0, 5],
      [20, 45],
    ],
    45,
    [],
    25,
    45,
  ],
  ['is over where something else was done since', 'essay', [[0, 45]], 45, then(26, 45), 25, undefined],
  ['is asked about up to where something else began', 'essay', [[0, 45]], 45, then(35, 45), 25, 35],
  [
    'is asked about also where something else was done while it slept',
    'essay',
    [[0, 35]],
    50,
    then(40, 50),
    25,
    35,
  ],
  ['counts on by itself where others ended it', 'sail-7', [[0, 45]], 45, [], 45, undefined],
  ['is over where others ended it and this device slept', 'sail-7', [[0, 10]], 45, [], 25, undefined],
])('a session that was booked after 25 minutes %s', (_, id, awake, heard, since, mins, asked) => {
  // The clock stands at START when the session begins, so its startTs matches the start of the
  // entry below and the key under wentOn.
  vi.useFakeTimers({ now: START });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  setState({ tasks: [{ id, name: 'Essay', status: 'queued', openEnded: id !== 'essay' }], envMode: 'off' });
  startSession(S.tasks[0]!, 25);
  // One tick a minute, both ends included, is a device awake. A gap between ranges, as from 5 to
  // 20, is one long jump between ticks, which stands for sleep.
  for (const [from, to] of awake)
    for (let minute = from; minute <= to; minute++) {
      vi.setSystemTime(at(minute));
      tick();
    }
  vi.setSystemTime(at(heard));
  tick();
  // The record arrives only after the ticking, so the session ran on unaware of it. Awake to 45,
  // it has 20 minutes beyond the booked 25; with other work from 35, only 10, which makes 35.
  S.log = [{ at: at(25), start: START, mins: 25, cat: 'Study' }, ...since];
  S.memory.focusMin = 25;
  endedElsewhere();
  // A question leaves the booked 25 alone and notes the longer length under the session's start.
  // The voyage raises the entry and focusMin together to 45 and notes nothing. The session is gone
  // in each case.
  expect([S.log[0]?.mins, S.memory.focusMin, dev().wentOn?.[START]?.mins, sess]).toEqual([
    mins,
    mins,
    asked,
    null,
  ]);
});

it.each<[string, string, number, boolean, number]>([
  ['the same work counts on from there, as one sitting', 'essay', 5, true, 1],
  ['other work has the minutes that are left', 'other', 5, false, 1],
  ['most of it was still to come, so it is another sitting', 'essay', 20, false, 0],
])('of minutes that another device has recorded %s', (_, id, began, unfinished, left) => {
  // The session begins at minute 5 or 20, inside the 25 minutes that the other device recorded.
  vi.useFakeTimers({ now: at(began) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  const work = { status: 'queued', len: 25, sessionsLeft: 2, sessionsTotal: 3 };
  setState({
    tasks: [
      { ...work, id: 'essay', name: 'Essay', sessionsLeft: 1, worked: [{ at: START, mins: 25 }] },
      { ...work, id: 'other', name: 'Other' },
    ],
    envMode: 'off',
  });
  startSession(S.tasks.find((task) => task.id === id)!, 25);
  for (let minute = began; minute <= 40; minute++) {
    vi.setSystemTime(at(minute));
    tick();
  }
  // This entry starts at minute 0 and the session later, so completeSession doesn't take it for
  // the same session and books one of its own.
  S.log = [{ at: at(25), start: START, mins: 25, cat: 'Study' }];
  completeSession();
  const [, booked] = S.log;
  // Minutes up to 25 are already recorded, so each case books 40 - 25 = 15, whether it began at 5
  // or at 20.
  expect([booked?.mins, !!booked?.unfinished]).toEqual([15, unfinished]);
  // Counting on spends no further sitting, so the essay keeps its 1. Other work goes from 2 to 1,
  // and a new sitting on the essay from 1 to 0.
  expect(S.tasks.find((task) => task.id === id)?.sessionsLeft).toBe(left);
  // A continued sitting gets no payment of its own, as the first part has been paid.
  expect(S.pays?.some((pay) => pay.id.startsWith('end'))).toBe(!unfinished);
});

it.each([
  ['pays what they lack', 25, 40],
  ['pays nothing where the other device has paid for them', 40, 40],
])('a session that is said to have gone on for more minutes %s', (_, paid, earned) => {
  setState({
    log: [{ at: at(5), start: START, mins: 5, cat: 'Study' }],
    pays: [{ id: `end ${START}`, at: at(5), coins: paid, xp: 40 }],
    earned: paid,
  });
  // The entry grows from 5 to 25 minutes, for which 40 coins are due: 25 paid leaves 15 to add, 40
  // paid leaves none. The existing payment is raised along with the total.
  addOn(S.log[0]!, 25);
  expect([S.log[0]?.mins, S.earned, S.pays?.[0]?.coins]).toEqual([25, earned, earned]);
});
