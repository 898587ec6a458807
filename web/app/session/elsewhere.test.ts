// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { LogEntry } from '../core/records/history.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { openPanel } from '../frame/sheets.ts';
import { tick } from './clock.ts';
import { letGo } from './close.ts';
import { endedElsewhere } from './elsewhere.ts';
import { startSession } from './start.ts';

const MIN = 60_000;
const START = new Date(2026, 6, 6, 9).getTime();
const at = (minute: number) => START + minute * MIN;

afterEach(() => {
  letGo();
  vi.useRealTimers();
  localStorage.clear();
});

const LATER: LogEntry = { at: at(40), start: at(28), mins: 12, cat: 'Work' };

it.each<[string, string, number, number, LogEntry[], number, boolean]>([
  ['is asked about where this device went on', 'essay', 45, 45, [], 25, true],
  ['is over where only the clocks differ', 'essay', 28, 28, [], 25, false],
  ['is over where this device slept meanwhile', 'essay', 20, 45, [], 25, false],
  ['is over where something else was done since', 'essay', 45, 45, [LATER], 25, false],
  ['counts on by itself where others ended it', 'sail-7', 45, 45, [], 45, false],
  ['is over where others ended it and this device slept', 'sail-7', 10, 45, [], 25, false],
])('a session that was booked after 25 minutes %s', (_, id, awake, heard, since, mins, asked) => {
  vi.useFakeTimers({ now: START });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  setState({ tasks: [{ id, name: 'Essay', status: 'queued', openEnded: id !== 'essay' }], envMode: 'off' });
  startSession(S.tasks[0]!, 25);
  for (let minute = 1; minute <= awake; minute++) {
    vi.setSystemTime(at(minute));
    tick();
  }
  vi.setSystemTime(at(heard));
  tick();
  S.log = [{ at: at(25), start: START, mins: 25, cat: 'Study' }, ...since];
  S.memory.focusMin = 25;
  endedElsewhere();
  expect([S.log[0]?.mins, S.memory.focusMin, !!openPanel('howlong'), !!sess]).toEqual([
    mins,
    mins,
    asked,
    asked,
  ]);
});
