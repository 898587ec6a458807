// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mergeState } from '../core/merge.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { bankMinutes } from '../progress/bank.ts';
import { runUndo } from '../tasks/undo.ts';
import { planBox } from './box.ts';
import { planUndo, snapshotPlan } from './snapshot.ts';
import { keepBack, noteCounted, offerBack, takeBack } from './take-back.ts';

// The list of kept changes belongs to the module and isn't emptied here; a new change gets a later
// `at` than the last one, even with the clock set back.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-11-17T09:00') });
  localStorage.clear();
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

/**
 * The snapshot has to come before the push and `planUndo` after it, since the difference between
 * the two is what goes back. The name is the id as well, so no name may be used twice in a test.
 */
function add(name: string, joins?: number): number {
  const before = snapshotPlan();
  S.tasks.push({ id: name, name, status: 'queued', created: 1 });
  save();
  return keepBack(planUndo(before), joins, name);
}
const names = () => S.tasks.map((task) => task.name);

test('"undo" goes back step by step, and never forth again', () => {
  for (const name of ['dentist', 'essay']) add(name);
  // Both parts of one message.
  add('cake', add('party'));
  // The entries run from left to right, so each `names()` sees the plan right after the
  // `takeBack()` before it. Cake joined party, so both leave in one step, under the words of the
  // first.
  const steps = [takeBack(), names(), takeBack(), names(), takeBack(), names(), takeBack()];
  expect(steps).toEqual(['party', ['dentist', 'essay'], 'essay', ['dentist'], 'dentist', [], null]);
});

test('what was ticked off and has been counted goes back with its minutes and coins', () => {
  add('dentist');
  const before = snapshotPlan();
  S.tasks[0]!.status = 'done';
  save();
  const at = keepBack(planUndo(before));
  const counters = () =>
    clone([S.log, S.feed, S.memory.focusMin, S.memory.sessions, S.earned, S.xp, S.coins]);
  // A copy, so that the counting below can't change it, too.
  const was = counters();
  noteCounted(at, [bankMinutes('dentist', 'Life', 25)]);
  // Without a change here, the last comparison would hold even if nothing was uncounted.
  expect(counters()).not.toEqual(was);
  // Another device has it, too.
  replaceState(mergeState(clone(S), clone(S)));
  expect([takeBack(), S.tasks[0]?.status, counters()]).toEqual(['', 'queued', was]);
});

test('the answer that is still on the screen doesn’t say "Added" of what the bar took back', () => {
  document.body.innerHTML = '<textarea id="planText">and the</textarea><p id="planMsg">Added: dentist.</p>';
  offerBack(add('dentist'));
  runUndo();
  const said = document.getElementById('planMsg')?.textContent;
  expect([names(), said, planBox()?.value]).toEqual([[], 'v2.message.undone', 'and the']);
});
