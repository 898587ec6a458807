// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setState } from '../core/store.ts';
import { syncPlansToTasks } from './mirror.ts';
import { sayOff, sayUnsaid } from './off.ts';
import { type PlanRecord, planFrom, plans, setPlans } from './plans.ts';

/** Without a catalogue a text is its key. */
const OFF = 'v2.push.offB';
/**
 * With a name the toast reads "title. body", as say joins them; without one it is the body alone,
 * which is OFF.
 */
const BY = `v2.push.offT. ${OFF}`;
const ENDED = 'v2.push.endedT. v2.push.endedB';

/**
 * Reads the toast only while it carries the class show, so once its time has run out this gives an
 * empty string.
 */
const said = () => document.querySelector('#toast.show')?.textContent ?? '';
/**
 * By default it is for 9 July at 19:00 for an hour, three days ahead of the faked clock, so the
 * plan isn't over unless a case moves it.
 */
const plan = (more: object) =>
  planFrom({
    id: 1,
    title: 'Dinner',
    at: new Date(2026, 6, 9, 19).toISOString(),
    mins: 60,
    people: [{ name: 'bo' }, { name: 'cy' }],
    ...more,
  }) as PlanRecord;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 9) });
  document.body.innerHTML = '';
  localStorage.setItem('tolvek.user', JSON.stringify({ id: 1, username: 'ana' }));
  setState({});
});
// Turns still waiting have to run out here: inTurn outlives a test, and a key left in it would
// make sayUnsaid pass over the same news in the next one.
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
  localStorage.clear();
  setPlans([]);
});

// Each row gives the plan as the page knew it, as it stands now, and the toast. What is over shows
// the time rule: 5 July 19:00 plus 60 minutes is before 6 July 09:00, so sayOff leaves it out.
test.each<[string, object, object, string]>([
  ['a yes that one other did not share', { state: 'open' }, { state: 'declined', declinedBy: 'cy' }, BY],
  ['what all had agreed on, and nobody says why', { state: 'agreed' }, { state: 'cancelled' }, OFF],
  [
    'one that was never answered here',
    { state: 'open', waitingOnMe: true },
    { state: 'declined', declinedBy: 'cy' },
    '',
  ],
  ['what somebody called off for all', { state: 'agreed' }, { state: 'called_off', declinedBy: 'cy' }, ENDED],
  ['what the person called off', { state: 'agreed' }, { state: 'called_off', declinedBy: 'ana' }, ''],
  ['what nobody else is on any more', { state: 'agreed' }, { state: 'cancelled', people: [] }, ''],
  [
    'what is over',
    { state: 'agreed' },
    { state: 'cancelled', at: new Date(2026, 6, 5, 19).toISOString() },
    '',
  ],
  ['what was off before', { state: 'cancelled' }, { state: 'cancelled' }, ''],
])('somebody hears once that a plan is off: %s', (_, was, is, says) => {
  const before = [plan(was)];
  setPlans([plan(is)]);
  sayOff(before);
  expect(said()).toBe(says);
});

test('a page that has only just opened knows it by what stands in the day', () => {
  setPlans([plan({ state: 'agreed' })]);
  syncPlansToTasks();
  setPlans([plan({ state: 'called_off', declinedBy: 'bo' })]);
  sayOff([]);
  expect(said()).toBe(ENDED);
  vi.runAllTimers();
  // The plan no longer stands, so its task goes. After that sayOff knows the plan as called_off
  // already, which isn't something to count on.
  syncPlansToTasks();
  sayOff(plans);
  expect(said()).toBe('');
});

test('what could not be read yet is said the next time, unless it was suggested anew', () => {
  const off = { state: 'cancelled' };
  // While the page is hidden sayOff still notes the news, but sayUnsaid returns before anything
  // gets its turn.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  setPlans([plan(off), plan({ ...off, id: 2 })]);
  sayOff([plan({ state: 'agreed' }), plan({ state: 'agreed', id: 2 })]);
  expect(said()).toBe('');
  hidden.mockRestore();
  // Loaded anew, the page knows nothing of what was agreed.
  setPlans([plan({ state: 'open' }), plan({ ...off, id: 2 })]);
  sayOff(plans);
  // One second lets both turns come and is less than the 6 seconds a toast stays. Plan 1 is open
  // again, so its note is dropped unsaid; plan 2 is the one that is read.
  vi.advanceTimersByTime(1000);
  expect(said()).toBe(OFF);
  vi.runAllTimers();
  expect(said()).toBe('');
  sayOff(plans);
  expect(said()).toBe('');
});

test('who asked others to sail now hears once that nobody answered', () => {
  const approveBy = new Date(2026, 6, 6, 9, 15).toISOString();
  const asked = { state: 'open', sailNow: true, approveBy, at: new Date(2026, 6, 6, 9).toISOString() };
  const people = [{ name: 'bo', answer: 'pending' }];
  setPlans([plan({ ...asked, owner: 'ana', people }), plan({ ...asked, id: 2, owner: 'bo', people })]);
  sayUnsaid();
  expect(said()).toBe('');
  // One minute past approveBy, well within the ten minutes in which this still counts as news.
  vi.setSystemTime(new Date(2026, 6, 6, 9, 16));
  sayUnsaid();
  expect(said()).toBe('v2.buddy.nobodyAnswered');
  vi.runAllTimers();
  sayUnsaid();
  expect(said()).toBe('');
});

test('whoever was taken off a plan hears that it is off', () => {
  setPlans([plan({ state: 'agreed' })]);
  syncPlansToTasks();
  setPlans([]);
  sayOff([]);
  expect(said()).toBe(OFF);
});

test('who drops out is named once, and the plan stays', () => {
  const look = (...names: string[]) => {
    // sayOff must come before the sync: it compares with the names in the task, which the sync
    // then overwrites.
    setPlans([plan({ state: 'agreed', people: names.map((name) => ({ name })) })]);
    sayOff([]);
    syncPlansToTasks();
    const line = said();
    vi.runAllTimers();
    return line;
  };
  expect(look('bo', 'cy')).toBe('');
  // Another name is no leaving.
  expect(look('bo', 'cyril')).toBe('');
  expect(look('bo')).toBe('v2.push.leftT. v2.push.leftB');
  expect(look('bo')).toBe('');
  // Also before all have said yes.
  setPlans([...plans, plan({ state: 'open', id: 2, people: [{ name: 'bo' }] })]);
  // An open plan has no task, so the names come from `before`: bo and cy there, bo alone now, and
  // cy has left.
  sayOff([plan({ state: 'open', id: 2 })]);
  expect(said()).toBe('v2.push.leftT. v2.push.leftB');
});
