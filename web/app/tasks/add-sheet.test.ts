// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { commitTask, openSheet } from './add-sheet.ts';

// A second press within a moment adds nothing, so each test has a minute of its own.
let now = new Date('2026-11-17T09:00').getTime();

beforeEach(() => {
  now += 60_000;
  vi.useFakeTimers({ now });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
});

/** Writes a task down, and gives it. */
function added(name: string, day = '') {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  openSheet('', name, day);
  commitTask();
  vi.advanceTimersByTime(1000);
  return S.tasks.at(-1);
}

test.each([
  ['Watch https://a.example/x', 'Watch', 'https://a.example/x'],
  ['Lecture 3: https://a.example/x', 'Lecture 3', 'https://a.example/x'],
  ['Read this (https://a.example/x) before: Monday', 'Read this before: Monday', 'https://a.example/x'],
  [
    'Ask Ana - or Ben? https://a.example/x, then decide |',
    'Ask Ana - or Ben? , then decide |',
    'https://a.example/x',
  ],
  [
    'Compare https://a.example/x and https://b.example/y',
    'Compare and https://b.example/y',
    'https://a.example/x',
  ],
  ['https://a.example/x', 'https://a.example/x', 'https://a.example/x'],
])('%s', (typed, name, link) => {
  expect(added(typed)).toMatchObject({ name, link });
});

test('what is added under another day stands on that day', () => {
  expect(added('Pack', '2026-11-20')).toMatchObject({ name: 'Pack', snoozeUntil: '2026-11-20' });
  expect(added('Now', '2026-11-17')?.snoozeUntil).toBeUndefined();
});

/** The planning engine, in the page. */
function withEngine(): void {
  install(globalThis, { zone: 'Europe/Berlin', uid: () => 'e' });
  const value = async (fn: string, args: unknown[]) => globalThis.TOLVEK_ENGINE_OPS?.call(fn, args).value;
  vi.stubGlobal('TOLVEK_ENGINE', { local: true, mark: () => 0, missed: () => false, forgetDays() {}, value });
}

test.each([
  ['Thing', undefined, 'Other'],
  ['Thing', ['Study', 'Admin'], 'Other'],
  ['Thing', ['Body'], 'Fitness'],
  ['Buy ibuprofen', ['Body'], 'Admin'],
  ['Study control systems', undefined, 'Study'],
])('%s, by who has %s on, is %s', async (name, cats, cat) => {
  withEngine();
  if (cats) S.cats = cats;
  const task = added(name);
  await vi.advanceTimersByTimeAsync(10);
  expect(task?.cat).toBe(cat);
});

test.each([
  ['Call mum at 17:50', 'Call mum', '17:50', '2026-11-17'],
  ['Dentist tomorrow 14:30', 'Dentist', '14:30', '2026-11-18'],
  ['Yoga 18:00-19:00', 'Yoga', '18:00', '2026-11-17'],
  ['Read John 3:16', 'Read John 3:16', undefined, undefined],
  ['Chapter 3:16 notes', 'Chapter 3:16 notes', undefined, undefined],
  ['Pills at 12:00 and 20:00', 'Pills at 12:00 and 20:00', undefined, undefined],
  // It has passed.
  ['Call mum at 08:10', 'Call mum at 08:10', undefined, undefined],
])('an hour in a name is when it takes place: %s', async (typed, name, at, day) => {
  withEngine();
  const task = added(typed);
  await vi.advanceTimersByTimeAsync(10);
  expect([task?.name, task?.at, task?.day]).toEqual([name, at, day]);
  vi.unstubAllGlobals();
});
