// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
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

test('who has said yes never reads that nobody answered', () => {
  setState({});
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 1, username: 'ana' }));
  const reads = (owner: string, ...people: [name: string, answer: string][]) => {
    const asked = people.map(([name, answer]) => ({ name, answer }));
    const at = new Date(Date.now() - 60_000).toISOString();
    setPlans([planFrom({ id: 1, title: 'Cinema', state: 'open', at, owner, people: asked }) as PlanRecord]);
    return /v2\.buddy\.(\w+Answered)/.exec(plansHTML())?.[1];
  };
  expect(reads('ana', ['bo', 'pending'], ['cy', 'pending'])).toBe('nobodyAnswered');
  expect(reads('ana', ['bo', 'yes'], ['cy', 'pending'])).toBe('notAllAnswered');
  expect(reads('bo', ['bo', 'yes'], ['cy', 'pending'])).toBe('notAllAnswered');
  expect(reads('bo', ['bo', 'yes'])).toBe('nobodyAnswered');
});

test('a link can be added to a plan until it has ended or was called off', () => {
  setState({});
  const offered = (more: object) => {
    const at = new Date(Date.now() - 7_200_000).toISOString();
    const people = [{ name: 'bo', answer: 'yes' }];
    setPlans([
      planFrom({ id: 1, title: 'Cinema', state: 'agreed', at, mins: 60, people, ...more }) as PlanRecord,
    ]);
    return plansHTML().includes('v2.meet.planAdd');
  };
  expect([offered({}), offered({ state: 'called_off' })]).toEqual([true, false]);
});

test('what was agreed for last Sunday is no plan for the next one', () => {
  setState({});
  vi.stubGlobal('I18N', {
    getLocale: () => 'en-US',
    t: (key: string, { day }: { day?: string } = {}) => day ?? key,
  });
  const said = (days: number) => {
    const at = new Date(Date.now() + days * 86_400_000);
    const people = [{ name: 'bo', answer: 'yes' }];
    const plan = { id: 1, title: 'Cinema', state: 'agreed', at: at.toISOString(), mins: 60, people };
    setPlans([planFrom(plan) as PlanRecord]);
    return plansHTML().includes(`${at.getMonth() + 1}/${at.getDate()}`);
  };
  expect([said(3), said(-3)]).toEqual([false, true]);
  vi.unstubAllGlobals();
});
