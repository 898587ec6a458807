// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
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

test('new work is of the kind that somebody said they have on', () => {
  const kinds = [undefined, ['Making', 'Body', 'Work']].map((cats) => {
    if (cats) S.cats = cats;
    return added('Call back')?.cat;
  });
  expect(kinds).toEqual(['Study', 'Fitness']);
});
