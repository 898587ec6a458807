// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/ics.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { commitTask, openSheet, setEstHours, setEstMode, setTotal } from './add-sheet.ts';

// A second press within a moment adds nothing, so each test has a minute of its own.
let now = new Date('2026-11-17T09:00').getTime();

// The frozen clock stays on the morning of 17 November 2026, and the days written in these tests
// count as today or later because of that.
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
  // A fresh page also removes what an earlier sheet left: `openSheet` does nothing while an
  // element with the id `scrim` stands.
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  openSheet('', name, day);
  commitTask();
  vi.advanceTimersByTime(1000);
  return S.tasks.at(-1);
}

// Each row is what is typed, the name that is kept and the link. Only the first link is taken out,
// punctuation goes only where it led to that link at the end, and a name that is nothing but a
// link stays whole.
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
  // Today's own date is dropped by `openSheet`, so no day is stored.
  expect(added('Now', '2026-11-17')?.snoozeUntil).toBeUndefined();
});

// With sittings of 50 minutes, two sessions make 100 minutes, and 8 hours are 480 / 50 = 9.6,
// rounded up to 10. An empty field stores zero minutes but still one sitting.
test.each([
  ['sessions', '', { len: 50, estMin: 100, sessionsLeft: 2, estMode: 'sessions' }],
  // Half an hour of work is one sitting, of the usual length.
  ['hours', '0.5', { len: 50, estMin: 30, sessionsLeft: 1, estMode: 'hours' }],
  ['hours', '8', { len: 50, estMin: 480, sessionsLeft: 10, estMode: 'hours' }],
  ['hours', '', { len: 50, estMin: 0, sessionsLeft: 1, estMode: 'hours' }],
])('how much work it is, by %s %s', (mode, hours, stored) => {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  openSheet('', 'Take the bins out');
  // The total is set in the rows by hours too, to show that it has no say there.
  setTotal(2);
  setEstMode(mode);
  setEstHours(hours);
  commitTask();
  expect(S.tasks.at(-1)).toMatchObject(stored);
});

// The sheet is opened without a category, and that falls back to Study whatever `S.cats` holds. A
// time is stored only by the fixed way to estimate.
test('what is written down is stored as it was said: nothing is read in its name', () => {
  S.cats = ['Work'];
  expect(added('Dentist tomorrow 14:30')).toMatchObject({ name: 'Dentist tomorrow 14:30', cat: 'Study' });
  expect(S.tasks.at(-1)?.at).toBeUndefined();
});
