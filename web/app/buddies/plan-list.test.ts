// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { buddyPlanFrom, type PlanRecord, setPlans } from '../core/plans.ts';
import { setState } from '../core/store.ts';
import { answerPlan, plansHTML } from './plan-list.ts';
import { openReschedule, sendReschedule } from './reschedule.ts';

// One test signs ana in through localStorage, and the plans are held by their module: both would
// reach the next test.
afterEach(() => {
  localStorage.clear();
  setPlans([]);
});

/** Without a catalogue a text is its key. */
const plan = (more: object) =>
  buddyPlanFrom({
    id: 1,
    title: 'Dinner',
    at: new Date(Date.now() + 3_600_000).toISOString(),
    mins: 60,
    owner: 'bo',
    people: [{ name: 'bo', answer: 'yes' }],
    ...more,
  }) as PlanRecord;
/**
 * Starts from an empty state with this one plan and gives the list as a string, so most cases need
 * no page.
 */
const drawn = (more: object): string => {
  setState({});
  setPlans([plan(more)]);
  return plansHTML();
};

// Each row gives what differs from the default plan, the end of the status key, and the actions in
// the order they are drawn. The first two differ only in time: an agreed plan ahead can be
// cancelled, one from 1 January 2026 only dismissed.
test.each<[object, string, string[]]>([
  [{ state: 'agreed' }, 'everyoneIn', ['openReschedule', 'askCancelPlan']],
  [{ state: 'agreed', at: '2026-01-01T10:00:00Z' }, 'everyoneIn', ['openReschedule', 'dismissPlan']],
  [{ state: 'declined', declinedBy: 'bo' }, 'cancelledBy', ['openReschedule', 'dismissPlan']],
  [{ state: 'cancelled' }, 'calledOffBy', ['openReschedule', 'dismissPlan']],
  [{ state: 'called_off', declinedBy: 'bo' }, 'calledOffBy', ['dismissPlan']],
  [
    { state: 'open', waitingOnMe: true, rescheduledBy: 'bo' },
    'movedIt',
    ['answerPlan', 'answerPlan', 'openReschedule'],
  ],
])('a plan %j says how it stands, and what can be done', (more, status, acts) => {
  const text = drawn(more);
  // The closing "<" pins the end of the key, so a longer key that begins the same doesn't pass.
  expect(text).toContain(`bo · v2.buddy.${status}<`);
  const offered = [...text.matchAll(/data-click="(\w+)"/g)].map(([, name]) => name);
  // Buttons for links and reports are left out, since this test is about the plan's own actions.
  expect(offered.filter((name) => !/Link|Report/.test(name ?? ''))).toEqual(acts);
});

test('who moved a plan is who can be reported for it', () => {
  // The report's arguments are JSON inside an attribute, so their quotes stand there as &quot;.
  // The name is bo, who moved it, not the owner.
  expect(drawn({ state: 'open', waitingOnMe: true, owner: 'me', rescheduledBy: 'bo' })).toContain(
    '["bo","plan"]'.replaceAll('"', '&quot;'),
  );
});

test('an answer that did not get there is said, and nothing of it is kept', async () => {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  drawn({ state: 'open', waitingOnMe: true });
  // A TypeError is what fetch rejects with when the network fails, as opposed to a refusal by the
  // server.
  const sent = vi.fn().mockRejectedValue(new TypeError('Failed to fetch'));
  vi.stubGlobal('fetch', sent);
  await answerPlan('1', true);
  expect(document.querySelector('#toast')?.textContent).toBe('errors.couldNotReachTolvek');
  // One call means it wasn't tried again. The pattern finds both "plan" and "Plan" in a storage
  // key, so an answer put by for later under such a name would show up.
  expect([sent.mock.calls.length, Object.keys(localStorage).filter((key) => /lan/.test(key))]).toEqual([
    1,
    [],
  ]);
  vi.unstubAllGlobals();
});

// A length of -5 goes out unchanged and the server is left to refuse it. An empty field falls back
// to the plan's own 60 minutes.
test.each([
  ['-5', -5],
  ['90', 90],
  ['', 60],
])('another length typed as "%s" is asked for as it is', async (typed, mins) => {
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  drawn({ state: 'agreed' });
  openReschedule('1');
  document.querySelector<HTMLInputElement>('#rsmins')!.value = typed;
  // Just the parts of a response this path needs. The error in its text is what the toast is
  // expected to show.
  const refused = { ok: false, status: 400, text: async () => '{"error":"No such length."}' };
  const sent = vi.fn().mockResolvedValue(refused);
  vi.stubGlobal('fetch', sent);
  await sendReschedule('1');
  expect(JSON.parse(sent.mock.calls[0]?.[1].body)).toMatchObject({ id: '1', mins });
  expect(document.querySelector('#toast')?.textContent).toBe('No such length.');
  vi.unstubAllGlobals();
});

test('who has said yes never reads that nobody answered', () => {
  setState({});
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 1, username: 'ana' }));
  // The plan was due a minute ago and is still open, so the list has to say who failed to answer.
  // Gives the matching key's last part, or undefined when there is none.
  const reads = (owner: string, ...people: [name: string, answer: string][]) => {
    const asked = people.map(([name, answer]) => ({ name, answer }));
    const at = new Date(Date.now() - 60_000).toISOString();
    setPlans([
      buddyPlanFrom({ id: 1, title: 'Cinema', state: 'open', at, owner, people: asked }) as PlanRecord,
    ]);
    return /v2\.buddy\.(\w+Answered)/.exec(plansHTML())?.[1];
  };
  expect(reads('ana', ['bo', 'pending'], ['cy', 'pending'])).toBe('nobodyAnswered');
  expect(reads('ana', ['bo', 'yes'], ['cy', 'pending'])).toBe('notAllAnswered');
  // This and the next differ only in cy. Beside the owner's yes, cy's pending answer makes it
  // notAllAnswered; with the owner alone it is nobodyAnswered.
  expect(reads('bo', ['bo', 'yes'], ['cy', 'pending'])).toBe('notAllAnswered');
  expect(reads('bo', ['bo', 'yes'])).toBe('nobodyAnswered');
});

test('a link can be added to a plan until it has ended or was called off', () => {
  setState({});
  const offered = (more: object) => {
    const at = new Date(Date.now() - 7_200_000).toISOString();
    const people = [{ name: 'bo', answer: 'yes' }];
    setPlans([
      buddyPlanFrom({ id: 1, title: 'Cinema', state: 'agreed', at, mins: 60, people, ...more }) as PlanRecord,
    ]);
    return plansHTML().includes('v2.meet.planAdd');
  };
  // The plan began two hours ago and lasts one, yet a link is still offered: planLinkHTML goes by
  // endedAt and the state, not by the clock.
  expect([offered({}), offered({ state: 'called_off' })]).toEqual([true, false]);
});

test('what was agreed for last Sunday is no plan for the next one', () => {
  setState({});
  // This t gives back the day it is handed, so the wording of the day ends up in the markup where
  // the test can look for it.
  vi.stubGlobal('I18N', {
    getLocale: () => 'en-US',
    t: (key: string, { day }: { day?: string } = {}) => day ?? key,
  });
  const said = (days: number) => {
    const at = new Date(Date.now() + days * 86_400_000);
    const people = [{ name: 'bo', answer: 'yes' }];
    const plan = { id: 1, title: 'Cinema', state: 'agreed', at: at.toISOString(), mins: 60, people };
    setPlans([buddyPlanFrom(plan) as PlanRecord]);
    // Looks for the date in figures, month first as in en-US; getMonth counts from 0. Three days
    // ahead it must be absent, three days back it must be there.
    return plansHTML().includes(`${at.getMonth() + 1}/${at.getDate()}`);
  };
  expect([said(3), said(-3)]).toEqual([false, true]);
  vi.unstubAllGlobals();
});
