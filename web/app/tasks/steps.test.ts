// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setToken } from '../core/device.ts';
import type { TaskStep } from '../core/records/task.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { nextStep, stepsLeft, stepsTurnOff, stepsTurnOn, stepToggle, taskSteps } from './steps.ts';
import { stepsSuggest } from './steps-suggest.ts';
import { runUndo } from './undo.ts';

/**
 * Tests the steps of a task through the functions that the sheet's controls call, on one essay
 * with two open steps in the shared state S. Ticking, removing and undoing run against that state
 * directly. Suggestions run with a stubbed fetch, so each test decides what the server answers and
 * can count the requests.
 */
const step = (id: string, done = false): TaskStep => ({ id, text: `Step ${id}`, done });
const essay = () => S.tasks[0] as TaskRecord;
const texts = () => taskSteps(essay()).map(({ text }) => text);

// State and page are fresh for each test, but the mark of a running suggestion lives in its module
// and isn't reset here. A test that left a request unanswered would block those after it.
beforeEach(() => {
  document.body.innerHTML = '<main id="main"></main><div id="toast"></div>';
  replaceState(clone(DEFAULTS));
  S.tasks = [{ id: 'e', name: 'Essay', status: 'queued', len: 50, steps: [step('a'), step('b')] }];
  setToken('t');
});
afterEach(() => {
  vi.unstubAllGlobals();
});

test('steps are ticked one by one; a blank one counts nowhere; taking them away can be undone', () => {
  // The blank step goes in behind the functions' back. The first tick writes back only what
  // taskSteps lets through, which is why two steps remain of three.
  essay().steps?.push({ id: 'c', text: ' ', done: false });
  stepToggle('e', 'a');
  expect([nextStep(essay())?.id, stepsLeft(essay()), essay().steps?.length]).toEqual(['b', 1, 2]);
  stepToggle('e', 'b');
  expect(nextStep(essay())).toBeNull();
  stepsTurnOff('e');
  expect(texts()).toEqual([]);
  runUndo();
  expect(texts()).toEqual(['Step a', 'Step b']);
  // Turning steps on again starts with an empty list. Only the undo brings the old ones back.
  stepsTurnOff('e');
  stepsTurnOn('e');
  expect(texts()).toEqual([]);
});

const answers = (answer: () => Response | Promise<Response>) => {
  const fetch = vi.fn(async () => answer());
  vi.stubGlobal('fetch', fetch);
  return fetch;
};
const steps = (n: number) => Array.from({ length: n }, (_, i) => ({ label: `New ${i}` }));

test('suggested steps follow one’s own, and there are never more than twenty', async () => {
  // Nineteen of one's own leave one place: of the five suggested only New 0 gets in, at index 19.
  essay().steps = Array.from({ length: 19 }, (_, i) => step(`s${i}`));
  const fetch = answers(() => Response.json({ steps: [...steps(5), { label: ' ' }, null], review: true }));
  // Not awaited on purpose: the call runs up to its request and marks itself busy, so the second
  // one returns null without a fetch.
  const first = stepsSuggest('e');
  // One at a time, whichever task it is for.
  expect(await stepsSuggest('e')).toBeNull();
  // The result names all five usable suggestions, also those that found no place. The blank label
  // and the null entry are dropped.
  expect(await first).toEqual({ steps: ['New 0', 'New 1', 'New 2', 'New 3', 'New 4'], check: true });
  expect(fetch).toHaveBeenCalledTimes(1);
  expect([texts().length, texts()[19], essay().steps?.[19]?.by, essay().stepsCheck]).toEqual([
    20,
    'New 0',
    'tolvek',
    true,
  ]);
});

test.each<[string, () => Response]>([
  ['a refusal', () => Response.json({ error: 'off' }, { status: 503 })],
  ['an answer without steps', () => Response.json({ steps: 'none' })],
])('%s leaves the steps as they were, and the next request is free to go', async (_, answer) => {
  answers(answer);
  expect(await stepsSuggest('e')).toBeNull();
  // Steps were turned on before the request went out, and stay on when it brings nothing.
  expect([texts(), essay().stepsOn]).toEqual([['Step a', 'Step b'], true]);
  answers(() => Response.json({ steps: steps(1) }));
  expect(await stepsSuggest('e')).toMatchObject({ steps: ['New 0'] });
});

test('an answer for a task that has gone changes nothing; a name that reads as danger is never sent', async () => {
  // The task goes while the answer is on its way, so the lookup after the wait finds none.
  const fetch = answers(() => {
    S.tasks = [];
    return Response.json({ steps: steps(2) });
  });
  expect(await stepsSuggest('e')).toBeNull();
  expect(S.tasks).toEqual([]);
  S.tasks = [{ id: 'x', name: 'i want to die', status: 'queued' }];
  expect(await stepsSuggest('x')).toEqual({ crisis: true });
  // The one request is the first task's. The second name was stopped before anything was sent.
  expect(fetch).toHaveBeenCalledTimes(1);
});
