// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { install } from '../../../server/engine/install.fixture.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { runUndo } from '../tasks/undo.ts';
import { runRequests } from './intent.ts';
import { askPlanner } from './planner.ts';

const server = vi.fn<(path: string, body: Record<string, unknown>) => object>();

// Each test starts from default state, an empty local storage and ids counted from e1 again. Only
// the date and setTimeout with its clear are faked, so promises settle as usual.
beforeEach(() => {
  // A Tuesday.
  vi.useFakeTimers({ now: new Date('2026-11-17T09:30'), toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  document.body.innerHTML =
    '<main id="main"></main><div id="overlays"></div><div id="plansheet"><textarea id="planText"></textarea><div id="planMsg"></div><button id="planGo"></button></div>';
  localStorage.clear();
  localStorage.setItem('tolvek.token', 'x');
  replaceState(clone(DEFAULTS));
  let ids = 0;
  install(globalThis, { zone: 'Europe/Berlin', uid: () => `e${++ids}` });
  const ops = globalThis.TOLVEK_ENGINE_OPS!;
  // Planner questions are answered in this process: `value` hands the name and arguments to the
  // installed operations, so the real planning code runs without a server.
  globalThis.TOLVEK_ENGINE = {
    local: true,
    forgetDays() {},
    mark: () => 0,
    missed: () => false,
    value: async (fn: string, args: unknown[]) => ops.call(fn, args).value,
  } as never;
  // Messages aren't read as a whole.
  vi.stubGlobal('TOLVEK_FLAG', (name: string) => name !== 'intentV2');
  server.mockReset().mockReturnValue({ reply: 'Read.' });
  vi.stubGlobal('fetch', async (path: string, { body }: { body: string }) =>
    Response.json(server(path, JSON.parse(body))),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  // This global was assigned directly and not stubbed, so unstubAllGlobals would leave it
  // standing.
  globalThis.TOLVEK_ENGINE = undefined;
});

const work = () => S.tasks.map(({ name, day }) => `${name} ${day}`);

// The sentence makes a weekly entry first, and the reading is then laid from a rule stored on that
// entry under `follow`.
test('work for the day before each one hangs off the week, and goes with one Undo', async () => {
  const said = 'Seminar every Thursday 14:00 to 16:00, and prepare the reading the day before each one';
  expect(await askPlanner(said)).toBe('owned');
  expect(S.timetable).toMatchObject([
    { name: 'Seminar', day: 4, follow: [{ side: 'before', days: 1, n: 0 }] },
  ]);
  // Follow-ups are laid 21 days ahead, here up to 8 December. The Thursdays in that stretch are 19
  // and 26 November and 3 December, and each reading falls one day earlier.
  expect(work()).toEqual([
    'Prepare the reading 2026-11-18',
    'Prepare the reading 2026-11-25',
    'Prepare the reading 2026-12-02',
  ]);
  expect(document.getElementById('planMsg')?.textContent).toContain('Before each one: Prepare the reading.');
  // A single undo has to empty both lists, since entry and readings came from one message.
  runUndo();
  expect([S.timetable, S.tasks]).toEqual([[], []]);
});

// Gym becomes a goal and Yoga a weekly entry, while the sentence between them comes back untouched
// in `rest`. `owned` is true although something is left over.
test('what the engine does not plan by itself is handed on in its own words, with what points at it', async () => {
  const run = await runRequests('Gym three times a week. Email Anna. Yoga every Friday at 18:00');
  expect(run).toMatchObject({ multi: true, owned: true, rest: 'Email Anna.' });
  expect([S.goals.map(({ name }) => name), S.timetable.map(({ name }) => name)]).toEqual([['Gym'], ['Yoga']]);
  // A crisis outranks everything else in the message: the result holds that flag alone, with no
  // word of the reading goal before it.
  expect(await runRequests('Read 12 books this year. I want to kill myself')).toEqual({ crisis: true });
});
