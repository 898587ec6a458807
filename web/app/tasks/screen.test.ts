// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { painting } from '../base/once.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { setTab } from '../frame/tab.ts';
import { grow } from './grow.ts';
import { reorderTasks } from './order.ts';
import { renderTasks, toggleHistory } from './screen.ts';
import { openTaskActions, setTaskDeadline, tactRename, tactWhen } from './task-sheet.ts';

const main = () => document.getElementById('main') as HTMLElement;
/**
 * Runs of whitespace become one space, so a pattern can reach across neighbouring elements.
 */
const draw = () => {
  painting(renderTasks);
  return main().textContent?.replace(/\s+/g, ' ') ?? '';
};
const names = () => [...main().querySelectorAll('.row-name')].map((el) => el.textContent);

// renderTasks writes into #main and the task sheet into #overlays, so both must exist first. With
// each flag on, navFourOn picks the grouped layout, not the classic one.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
  board.renderTasks = renderTasks;
  setTab('tasks');
});
afterEach(() => {
  globalThis.TOLVEK_FLAG = undefined;
  vi.useRealTimers();
});

/**
 * created rises with the index, so oldest first is T0, T1 and so on. `more` comes last and can
 * replace any field.
 */
const open = (n: number, more: object = {}) =>
  Array.from({ length: n }, (_, i) => ({
    id: `t${i}`,
    name: `T${i}`,
    status: 'queued' as const,
    created: i + 1,
    ...more,
  }));

// The ids are the names in lower case, which is how the drawn rows become the order handed over:
// t39, then t0 to t38. The 20 rows that weren't drawn are not in that call and must still follow
// as T40 to T59.
test('a long list is drawn as far as somebody looks, and ordered as a whole', () => {
  S.tasks = open(60);
  expect(draw()).toContain('20 more');
  expect(names()).toHaveLength(40);
  // The last row shown goes to the top; what isn't drawn stays behind all of them.
  reorderTasks([
    't39',
    ...names()
      .slice(0, 39)
      .map((name) => name?.toLowerCase() ?? ''),
  ]);
  grow('now');
  draw();
  expect([names()[0], names()[40], names()[59], names().length]).toEqual(['T39', 'T40', 'T59', 60]);
});

// Of 23 rows 8 are shown and 15 folded. toggleHistory flips a variable of the module that no test
// resets, so the fold stays open below, where no history is longer than eight.
test('finished work: eight rows, and the rest behind a fold', () => {
  S.tasks = open(23).map((task, i) => ({ ...task, status: 'done', doneAt: i, sessionsLeft: 0 }));
  expect(draw()).toMatch(/Nothing here yet.*Task history23 tasks.*15 more/);
  expect(names().slice(0, 2)).toEqual(['T22', 'T21']);
  expect(names()).toHaveLength(8);
  toggleHistory();
  draw();
  expect(names()).toHaveLength(23);
});

// 75 minutes read as 1h 15m. The call has no spentMin, so its row must end with the name.
test('finished work says what it took, not what is left of it', () => {
  const done = { status: 'done' as const, sessionsLeft: 0 };
  S.tasks = [
    { id: 'a', name: 'Essay', ...done, doneAt: 2, spentMin: 75 },
    { id: 'b', name: 'Phone call', ...done, doneAt: 1 },
  ];
  expect(draw()).toMatch(/Essay1h 15mPhone call$/);
});

// Two rows in Now are enough for handles. With only the trip of the 19th left, no group has rows
// and the line about what lies ahead takes their place.
test('what is open for now is one list, also an appointment whose day has gone', () => {
  const event = { status: 'queued' as const, kind: 'event', len: 50 };
  S.tasks = [
    { id: 'a', name: 'Dentist', ...event, at: '15:00', day: '2026-11-16' },
    { id: 'c', name: 'Essay', status: 'queued', len: 50 },
    { id: 'l', name: 'Trip', status: 'queued', snoozeUntil: '2026-11-19' },
  ];
  expect(draw()).toMatch(/Now2 tasks/);
  expect(names()).toEqual(['Essay', 'Dentist']);
  expect(main().querySelectorAll('.handle')).toHaveLength(2);
  S.tasks = S.tasks.slice(2);
  expect(draw()).toContain('Nothing for today, 1 task ahead');
});

// Turning navFour off leads to the classic layout: three of five rows, so 2 more.
test('beside five other tabs it folds all but three rows, and what is put aside', () => {
  globalThis.TOLVEK_FLAG = (name) => name !== 'navFour';
  S.tasks = [...open(5), { id: 'l', name: 'Juggle', status: 'queued', bucket: 'oneday', deferrals: 3 }];
  expect(draw()).toMatch(/5 in Now, 1 put aside.*2 more in Now.*Remind me later · 1.*Juggle.*moved 3 times/);
});

// Each button is pressed after the other field was changed too, and both values must be kept.
// Renaming must also leave a day that has passed as it is.
test('"Saved." beside the name or the hour holds for both', () => {
  const type = (id: string, value: string) => {
    (document.getElementById(id) as HTMLInputElement).value = value;
  };
  const kept = () => S.tasks.map(({ name, at, day }) => [name, at, day])[0];
  S.tasks = open(1, { at: '11:00', kind: 'event', day: '2026-11-17' });
  openTaskActions('t0');
  type('tactat', '15:15');
  tactRename('t0');
  expect(kept()).toEqual(['T0', '15:15', '2026-11-17']);
  openTaskActions('t0');
  type('tactname', 'Dentist');
  type('tactat', '16:00');
  tactWhen('t0');
  expect(kept()).toEqual(['Dentist', '16:00', '2026-11-17']);
  // What stayed on a day that has gone can still be named.
  Object.assign(S.tasks[0] as object, { day: '2026-11-16' });
  openTaskActions('t0');
  type('tactname', 'Doctor');
  tactRename('t0');
  expect(kept()).toEqual(['Doctor', '16:00', '2026-11-16']);
});

// The old dueAt at 16:00 has to go with the old deadline, or the open sheet would still say that
// its time has passed.
test('a new deadline is for all of its day, not for the hour of the old one', () => {
  S.tasks = open(1, { deadline: '2026-11-16', dueAt: '2026-11-16T16:00' });
  const sheet = () => document.getElementById('overlays')?.textContent;
  openTaskActions('t0');
  expect(sheet()).toContain('its time has passed');
  setTaskDeadline('t0', '2026-11-19');
  expect([sheet(), S.tasks[0]?.deadline]).toEqual([expect.not.stringContaining('its time'), '2026-11-19']);
});
