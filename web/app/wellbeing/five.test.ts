// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sess, setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { firstStep, fiveHTML } from './five.ts';
import { fiveNoteHTML, startFive } from './five-start.ts';

/**
 * Checks when five minutes are offered, which first step is suggested, and what a session begun
 * that way shows once they are over. The helper replaces the whole task list with one task of 50
 * minutes, which counts as large unless a test overrides it. Several checks look for English
 * wording in the markup, so they depend on the English texts imported above.
 */
const task = (more: object = {}) => {
  S.tasks = [{ id: 'a', name: 'Tidy up', status: 'queued', created: 1, len: 50, ...more }];
  return S.tasks[0]!;
};

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 10) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => false;
  vi.stubGlobal('fetch', () => Promise.reject(new Error('offline')));
});
afterEach(() => {
  // The running session lives in its module and not in S, so replaceState alone would let it reach
  // the next test.
  setSess(null);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('offered for what is large or keeps being put off, never for an appointment', () => {
  const offered = (more: object) => fiveHTML(task(more)) !== '';
  expect([
    offered({}),
    offered({ len: 30 }),
    offered({ len: 30, deferrals: 1 }),
    offered({ len: 30, deferrals: 2 }),
    offered({ at: '14:00' }),
  ]).toEqual([true, false, false, true, false]);
});

test('breaking it into steps is offered until it has some', () => {
  const offered = (more: object) => fiveHTML(task(more)).includes('Break it into steps');
  const steps = [{ id: 's', text: 'Open it', done: false }];
  // At 30 minutes the task isn't hard, so the whole offer is missing, not just this button.
  expect([offered({}), offered({ steps }), offered({ len: 30 })]).toEqual([true, false, false]);
});

test.each([
  [{ name: 'Essay on tides', cat: 'Study' }, 'one rough sentence'],
  [{ name: 'Essays', cat: 'Study' }, 'where you stopped'],
  [{ name: 'Call the bank' }, 'the letter'],
  [{ name: 'Essay', steps: [{ id: 's', text: 'Find the folder', done: false }] }, 'Find the folder'],
])('it begins with something small: %j', (more, step) => {
  // "Essay on tides" matches the writing words before its category is looked at. "Essays" isn't a
  // whole word of that list, so Study decides.
  expect(firstStep(task(more))).toContain(step);
});

test('after five minutes the way out is offered, unless somebody pauses', () => {
  task();
  startFive();
  // The session is planned at the task's full 50 minutes, 3000 seconds; five is only a moment
  // within it, and is saved along.
  expect([sess?.taskId, sess?.plannedSec, fiveNoteHTML(), S.activeSess?.five]).toEqual([
    'a',
    3000,
    '',
    sess?.five,
  ]);
  // This moves the clock without firing timers, so the note is asked for directly.
  vi.setSystemTime(Date.now() + 5 * 60_000);
  expect(fiveNoteHTML()).toContain('Five minutes are done');
  if (sess) sess.paused = true;
  expect(fiveNoteHTML()).toBe('');
  const begun = sess;
  startFive();
  // A second start must leave the running session as it is, down to the same object.
  expect(sess).toBe(begun);
});
