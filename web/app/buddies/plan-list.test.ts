// @vitest-environment happy-dom
import { afterEach, expect, test } from 'vitest';
import { setState } from '../core/store.ts';
import { plansHTML } from './plan-list.ts';
import { type PlanRecord, planFrom, setPlans } from './plans.ts';

afterEach(() => {
  localStorage.clear();
  setPlans([]);
});

/** Without a catalogue a text is its key. */
test.each([
  ['called off', { state: 'called_off', declinedBy: 'ana' }, 'youCalledOff', 'calledThisOff'],
  ['refused', { state: 'declined', declinedBy: 'ana' }, 'youSaidNo', 'cancelledBy'],
  ['moved', { state: 'open', rescheduledBy: 'ana' }, 'youMovedIt', 'movedIt'],
])('nobody reads their own name over a plan they have %s', (_, how, mine, theirs) => {
  setState({});
  setPlans([planFrom({ id: 1, title: 'Dinner', people: [{ name: 'bo' }], ...how }) as PlanRecord]);
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 1, username: 'ana' }));
  expect(plansHTML()).toContain(`v2.buddy.${mine}`);
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 2, username: 'cy' }));
  expect(plansHTML()).toContain(`v2.buddy.${theirs}`);
});
