/*
 * Runs the page's engine client against a stubbed network, clock and storage, and checks what it
 * sends and what screens are told meanwhile. Each test loads the client through page() and asks
 * through the engine or the TOLVEK_ globals; requests land in sent, and answer, status and gates
 * decide how and when they come back. Time is faked, so timers fire only when turn moves the
 * clock. Loading the page again empties the module's memory but not the stored entries, which is
 * how a reload is played.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createEngine } from '../../server/engine/index.ts';
import type { Moment, RankItem } from '../../server/engine/types.ts';
import type { EngineClient } from './globals.d.ts';

/**
 * One request as the network saw it. The calls name their day tables by key, so a table used by
 * several calls is sent once.
 */
interface Sent {
  url: string;
  headers: Record<string, string>;
  body: { zone: string; tables: Record<string, { from: string; v: unknown[] }>; calls: Call[] };
}
interface Call {
  fn: string;
  args: unknown[];
  wantArgs: boolean;
}

const KEEP_KEY = 'tolvek.engine.v1';
let sent: Sent[];
/**
 * Gives the result for one call, either with a value or with an error. Tests replace it to shape
 * the replies.
 */
let answer: (call: Call) => object;
/** Requests held back until somebody lets them go. */
let gates: (() => void)[] | undefined;
/**
 * The HTTP status of the whole response, as opposed to an error for a single call.
 */
let status: number;
/**
 * Stands behind localStorage. It is emptied before each test but outlives a second page() within
 * one.
 */
const store = new Map<string, string>();

beforeEach(() => {
  // The clock starts on the same day that the tests pass as today.
  vi.useFakeTimers({ now: Date.parse('2026-11-17T08:00:00Z') });
  sent = [];
  gates = undefined;
  status = 200;
  answer = ({ fn }) => ({ value: `${fn}!` });
  store.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
    removeItem: (key: string) => store.delete(key),
  });
  vi.stubGlobal('navigator', { onLine: true });
  vi.stubGlobal('location', { search: '' });
  vi.stubGlobal('TOLVEK_API', 'https://api.test');
  vi.stubGlobal('fetch', async (url: string, init: { headers: Record<string, string>; body: string }) => {
    const body: Sent['body'] = JSON.parse(init.body);
    // Recorded before the gate, so a request that is being held already counts as sent.
    sent.push({ url, headers: init.headers, body });
    // While gates is an array, each request waits here until its function is taken from the list
    // and called. Undefined lets everything through.
    if (gates) await new Promise<void>((go) => gates!.push(go));
    // One result for each call, in the order of the calls. They are worked out after the gate,
    // with whatever answer is set by then.
    return Response.json({ results: body.calls.map((call) => answer(call)) }, { status });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Loading the client sets these globals itself, and unstubbing restores only what was stubbed.
  // Left standing, they would reach into the next test.
  for (const name of ['INTENT', 'PLANNER', 'MESSAGE', 'PLACE', 'RANK', 'ENGINE', 'ENGINE_OPS']) {
    Reflect.deleteProperty(globalThis, `TOLVEK_${name}`);
  }
});

async function page(): Promise<EngineClient> {
  // Without the reset a second import would hand back the module already loaded, with all that it
  // remembers.
  vi.resetModules();
  await import('./engine-client.ts');
  return globalThis.TOLVEK_ENGINE!;
}
/** Lets everything run that is due now. */
const turn = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

const item = (id: string, created = 0): RankItem => ({ id, created }) as RankItem;
const moment = { nowMs: 1, today: '2026-11-17', prefLen: 25 } as Moment;

test('a request carries what was asked in one run, each day table once', async () => {
  store.set('tolvek.token', 'secret');
  const engine = await page();
  const context = {
    today: '2026-11-17',
    // Two halves on purpose: 2.5 arrives as 3 and -2.5 as -2, so halves are rounded upwards, as
    // Math.round does.
    dailyCapacityMin: (day: string) => (day === '2026-11-18' ? 2.5 : day === '2026-11-19' ? -2.5 : 100),
    busyMinutesOn(day: string) {
      // Throws for the first days and gives undefined for the rest. Both have to arrive as null,
      // so a day that cannot be worked out does not spoil the request.
      if (day < '2026-11-19') throw new Error('no such day');
      return undefined as unknown as number;
    },
    uid: () => 'x',
  };
  void engine.value('planner.planned', [{ title: 'a' }, context]);
  // Asked in the same run with the same context as the call above: one request goes out, with two
  // tables and not four.
  void engine.call('message.check', [{ v: 1 }, context], true);
  await turn();
  expect(sent).toHaveLength(1);
  const [{ url, headers, body }] = sent as [Sent];
  expect(url).toBe('https://api.test/api/engine');
  expect(headers).toEqual({ 'Content-Type': 'application/json', Authorization: 'Bearer secret' });
  expect(Object.keys(body)).toEqual(['zone', 'tables', 'calls']);
  const [capacity, busy] = Object.entries(body.tables);
  expect(Object.keys(body.tables)).toHaveLength(2);
  expect(capacity![0]).toMatch(/^d[0-9a-z]+$/);
  // The table starts with today: the 17th, 18th, 19th and 20th. It runs for 400 days in all.
  expect(capacity![1].v.slice(0, 4)).toEqual([100, 3, -2, 100]);
  expect(capacity![1].v).toHaveLength(400);
  expect(busy![1].v.every((n) => n === null)).toBe(true);
  // The context's functions cannot travel as JSON. The two day functions are replaced by
  // references to their tables, and uid is left out.
  const days = { dailyCapacityMin: { ref: capacity![0] }, busyMinutesOn: { ref: busy![0] } };
  expect(body.calls).toEqual([
    { fn: 'planner.planned', args: [{ title: 'a' }, { today: '2026-11-17', __days: days }], wantArgs: false },
    { fn: 'message.check', args: [{ v: 1 }, { today: '2026-11-17', __days: days }], wantArgs: true },
  ]);
});

// Only tour=1 makes a tour. With tour=2 the token counts as usual, so the request goes to the
// account's door.
test.each([
  ['signed out', {}, '', '/api/engine/demo'],
  ['on a tour in a signed-in browser', { 'tolvek.token': 'secret' }, '?tour=1', '/api/engine/demo'],
  ['signed in', { 'tolvek.token': 'secret' }, '?tour=2', '/api/engine'],
])('the door: %s', async (_who, kept, search, path) => {
  for (const [key, value] of Object.entries(kept)) store.set(key, value);
  vi.stubGlobal('location', { search });
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  const engine = await page();
  void engine.value('x');
  globalThis.TOLVEK_RANK!.queue([item('a')], moment);
  await turn();
  expect(sent[0]!.url).toBe(`https://api.test${path}`);
  // The demo door gets no token, even when the browser holds one.
  expect('Authorization' in sent[0]!.headers).toBe(path === '/api/engine');
  // The tour's tasks never become the account's last order.
  expect(store.has(KEEP_KEY)).toBe(search !== '?tour=1');
});

test('many calls go in turn, forty at a time', async () => {
  // An empty list switches the holding on.
  gates = [];
  const engine = await page();
  const all = Promise.all(Array.from({ length: 45 }, (_, i) => engine.value(`f${i}`)));
  await turn();
  // Of 45 calls 40 go out; the remaining 5 wait until the first request has been answered, not
  // just until there is time.
  expect(sent.map((s) => s.body.calls.length)).toEqual([40]);
  gates.shift()!();
  await turn();
  expect(sent.map((s) => s.body.calls.length)).toEqual([40, 5]);
  gates.shift()!();
  expect((await all).at(-1)).toBe('f44!');
});

test('a failed request refuses its calls, and no screen asks for half a minute; somebody who waits does', async () => {
  status = 429;
  const engine = await page();
  // One more than fits into a request: the last call is refused along with the others, without a
  // request of its own.
  const failed = Promise.allSettled(Array.from({ length: 41 }, () => engine.value('x')));
  await turn();
  const reasons = (await failed).map((r) => (r.status === 'rejected' ? r.reason.message : r.value));
  expect(new Set(reasons)).toEqual(new Set(['offline']));
  status = 200;
  // A screen's question. It gets its provisional order but causes no request during the pause.
  globalThis.TOLVEK_RANK!.queue([item('a')], moment);
  await turn(30_000);
  expect(sent).toHaveLength(1);
  // A caller that awaits its answer is let through in spite of the earlier failure.
  await expect(engine.value('x')).resolves.toBe('x!');
  vi.stubGlobal('navigator', { onLine: false });
  await expect(engine.value('x')).rejects.toThrow('offline');
});

test('an error fails its own call alone, and a missing entry too', async () => {
  answer = ({ fn }) => (fn === 'bad' ? { error: 'bad arguments for bad' } : { value: 1 });
  const engine = await page();
  // Both are asked in one run and so share a request, yet one rejects and the other resolves.
  const [bad, good] = [engine.value('bad'), engine.value('good')];
  await expect(bad).rejects.toThrow('bad arguments for bad');
  await expect(good).resolves.toBe(1);
});

test('a screen is answered at once, and drawn again with the true answer', async () => {
  answer = () => ({ value: { ids: ['b', 'a'], fits: ['b'], blocking: null } });
  const engine = await page();
  const rank = globalThis.TOLVEK_RANK!;
  engine.onUpdate = vi.fn();
  const items = [item('a', 2), item('b', 3), item('c', 1)];
  const mark = engine.mark();
  // Nothing is known yet, so the order comes from the created numbers: c has 1, a has 2 and b has
  // 3.
  expect(rank.queue(items, moment)).toEqual({ ids: ['c', 'a', 'b'], fits: ['c', 'a', 'b'], blocking: null });
  rank.queue(items, moment);
  // True because a question since the mark had no answer yet. Asking it twice still makes one
  // request, as the count further down shows.
  expect(engine.missed(mark)).toBe(true);
  // The redraw comes 30 ms after the answer, so at 29 ms nothing may have happened.
  await turn(29);
  expect(engine.onUpdate).not.toHaveBeenCalled();
  await turn(1);
  expect(engine.onUpdate).toHaveBeenCalledTimes(1);

  const now = engine.mark();
  const known = rank.queue(items, moment);
  expect(known.ids).toEqual(['b', 'a']);
  // Changes the returned list. The next call must still give b and a, so a caller receives a copy
  // and not the remembered list.
  known.ids.push('mine');
  // The same question with its fields in another order.
  const turned = Object.fromEntries(Object.entries(moment).reverse()) as unknown as Moment;
  expect(rank.queue(items, turned).ids).toEqual(['b', 'a']);
  expect(engine.missed(now)).toBe(false);
  expect(sent).toHaveLength(1);

  // A new page without a connection: the last order, the new task under it.
  vi.stubGlobal('navigator', { onLine: false });
  await page();
  const offline = globalThis.TOLVEK_RANK!.queue([item('new', 1), ...items], moment);
  // b and a keep the stored order. The two tasks that it does not contain follow; both were
  // created at 1 and stay in the order given.
  expect(offline.ids).toEqual(['b', 'a', 'new', 'c']);
  expect(sent).toHaveLength(1);
});

test('answers close together cause one redraw, and redraws keep their distance', async () => {
  const engine = await page();
  const drawn: number[] = [];
  const start = Date.now();
  engine.onUpdate = () => {
    drawn.push(Date.now() - start);
    // Thrown at every redraw: a screen that fails must not stop the next redraw from coming.
    throw new Error('a broken screen');
  };
  const { catFor } = globalThis.TOLVEK_INTENT!;
  catFor('a');
  await turn(50);
  catFor('b');
  await turn(100);
  catFor('c');
  await turn(1000);
  // The answer to a is drawn at 30. b would be due at 80 but has to wait 500 ms after the last
  // redraw, until 530, and c, asked at 150, is drawn with it.
  expect(drawn).toEqual([30, 530]);
});

test('a step runs again once its answers are in, and stops when all is known', async () => {
  const engine = await page();
  const seen: (string | null)[] = [];
  const step = () => {
    const mark = engine.mark();
    seen.push(globalThis.TOLVEK_INTENT!.catFor('a'));
    // A new question in the second run makes that run incomplete as well, so a third follows. The
    // third misses nothing, and the chain ends there.
    if (seen.length === 2) globalThis.TOLVEK_INTENT!.catFor('b');
    engine.again(mark, step);
  };
  step();
  await turn(2000);
  expect(seen).toEqual([null, 'intent.catFor!', 'intent.catFor!']);
});

test('a question answered by an error rests for half a minute and wakes no step', async () => {
  answer = () => ({ error: 'slow' });
  const engine = await page();
  let runs = 0;
  const step = () => {
    runs++;
    const mark = engine.mark();
    globalThis.TOLVEK_INTENT!.catFor('a');
    engine.again(mark, step);
  };
  step();
  await turn(1000);
  // Run by hand, a second after the error: the question is still resting, so the step runs but
  // nothing is sent.
  step();
  await turn(28_000);
  // 29 seconds have passed: two runs, both started by the test, and one request. At 31 seconds the
  // same question is sent again.
  expect([runs, sent.length]).toEqual([2, 1]);
  await turn(2000);
  step();
  await turn();
  expect(sent).toHaveLength(2);
});

test('settled resolves at once while nothing is open, and else when the last answer is in', async () => {
  gates = [];
  const engine = await page();
  const order: string[] = [];
  // The clock is not moved here, so this line would hang if settled waited for anything while no
  // question is open.
  await engine.settled();
  globalThis.TOLVEK_INTENT!.catFor('a');
  void engine.settled().then(() => order.push('first'));
  void engine.settled().then(() => order.push('second'));
  // The answer is held back, so time alone must not settle anything.
  await turn(100);
  expect(order).toEqual([]);
  gates.shift()!();
  await turn();
  expect(order).toEqual(['first', 'second']);
});

test('a screen with more questions than the memory holds does not ask for ever', async () => {
  const engine = await page();
  const { catFor } = globalThis.TOLVEK_INTENT!;
  const draw = () => {
    for (let i = 0; i < 900; i++) catFor(`task ${i}`);
  };
  // Every redraw puts all 900 questions again. If answers still in use were dropped, each redraw
  // would ask for them anew and cause the next one.
  engine.onUpdate = draw;
  draw();
  await turn(10_000);
  const asked = sent.reduce((sum, s) => sum + s.body.calls.length, 0);
  // Ten seconds of redraws, and each question was sent exactly once.
  expect(asked).toBe(900);

  // Another screen: what the former one asked may go, this one's stays.
  engine.onUpdate = () => catFor('other');
  catFor('other');
  await turn(1000);
  // These 700 come on top of the former screen's answers, which no redraw asks for now, and push
  // the first of them out.
  for (let i = 0; i < 700; i++) catFor(`later ${i}`);
  await turn(1000);
  // Marked after all the earlier questions, so a miss can only come from task 0.
  const before = engine.mark();
  catFor('task 0');
  expect(engine.missed(before)).toBe(true);
});

test('the oldest kept answer makes room for the newest', async () => {
  // The ages are shifted against the order of the list: t0 has 1005, t394 has 1399 and t395 has
  // 1000. So t395 is the oldest, although it stands near the end.
  const kept = Object.fromEntries(
    Array.from({ length: 400 }, (_, i) => [
      `planner.doneMinutes|t${i}`,
      { at: 1000 + ((i + 5) % 400), v: i },
    ]),
  );
  store.set(KEEP_KEY, JSON.stringify(kept));
  answer = () => ({ value: 42 });
  await page();
  const { doneMinutes } = globalThis.TOLVEK_PLANNER!;
  const context = { today: '2026-11-17' };
  // Answered from storage at once, before any request could have come back.
  expect(doneMinutes({ id: 't7' }, context)).toBe(7);
  await turn();
  doneMinutes({ id: 'new' }, context);
  await turn();
  const rows = JSON.parse(store.get(KEEP_KEY)!);
  expect(Object.keys(rows)).toHaveLength(400);
  // The number of entries stays at 400, and the one dropped is chosen by its age, not by its
  // place.
  expect(rows['planner.doneMinutes|t395']).toBeUndefined();
  expect(rows['planner.doneMinutes|new'].v).toBe(42);
});

test('saving works the days out anew, and another account finds nothing', async () => {
  gates = [];
  const engine = await page();
  let room = 100;
  const context = { today: '2026-11-17', dailyCapacityMin: () => room };
  // The first value of each table sent, which is today's capacity.
  const tables = () => sent.flatMap((s) => Object.values(s.body.tables).map((t) => t.v[0]));
  const ask = async (title: string) => {
    void engine.value('planner.planned', [{ title }, context]).catch(() => {});
    await turn();
    gates!.shift()?.();
    await turn();
  };
  await ask('a');
  // The capacity changes, but b is still sent with 100: the days worked out before are reused
  // until forgetDays is called, and c then carries 0.
  room = 0;
  await ask('b');
  engine.forgetDays();
  await ask('c');
  expect(tables()).toEqual([100, 100, 0]);

  answer = () => ({ value: ['x'] });
  globalThis.TOLVEK_RANK!.order([item('x')], moment);
  await turn();
  // Called while the request is still held. Its answer arrives afterwards and must not be stored,
  // or the next account would find it.
  engine.forget();
  gates.shift()!();
  await turn();
  expect(store.has(KEEP_KEY)).toBe(false);
  const mark = engine.mark();
  globalThis.TOLVEK_RANK!.order([item('x')], moment);
  // The same question counts as unanswered again, so the memory in the page was emptied too.
  expect(engine.missed(mark)).toBe(true);
});

test('what a screen is told before any answer', async () => {
  await page();
  const { TOLVEK_RANK: rank, TOLVEK_PLACE: place, TOLVEK_PLANNER: planner } = globalThis;
  const day = {
    window: { start: 0, end: 1 },
    busy: [],
    from: null,
    tasks: [{ id: 'a', minutes: 30, chunk: 50, travel: 0 }],
  };
  // Until an answer is there nothing is placed: the task is listed as unplaced with its full 30
  // minutes.
  expect(place!.placeDay(day)).toEqual({ blocks: [], unplaced: [{ id: 'a', minutes: 30 }] });
  const block = { id: 'a', from: 5, to: 9, part: 0 };
  expect(place!.renumber([block])).toEqual([block]);
  // The span runs from the earliest start to the latest end over all parts, here 5 to 30, gaps
  // included.
  expect(place!.spanOf([block, { ...block, from: 20, to: 30 }], 'a')).toEqual({ from: 5, to: 30 });
  expect(place!.spanOf([block], 'b')).toBeNull();
  // The moment's prefLen of 25 is used; where it is missing, as in the next check, 50 takes its
  // place.
  expect(rank!.fit(item('a'), moment)).toBe(25);
  expect(rank!.fit(item('a'), {} as Moment)).toBe(50);
  // By priority: 3 gives 25, 2 gives 120, 1 gives 240, and 0 is treated like 2.
  expect([3, 2, 1, 0].map((priority) => rank!.defer({ ...item('a'), priority }, moment))).toEqual([
    25, 120, 240, 120,
  ]);
  expect(planner!.checkpointState({ status: 'delivered', expectedDate: null }, '2026-11-17')).toBe(
    'delivered',
  );
  expect([planner!.HORIZON_DAYS, globalThis.TOLVEK_MESSAGE!.REPLAN_TEXT]).toEqual([
    14,
    'Plan the hours left',
  ]);
});

test('with an engine in the page every answer is true at once', async () => {
  // Has to stand before page() is called, so that the client finds the engine while it loads.
  vi.stubGlobal('TOLVEK_ENGINE_OPS', createEngine({ zone: 'UTC', uid: () => 'id' }));
  // The empty object has no spanOf, so the call further down works only if loading the client
  // supplies the functions.
  vi.stubGlobal('TOLVEK_PLACE', {});
  const engine = await page();
  expect(engine.local).toBe(true);
  const mark = engine.mark();
  // sync and now both give the true order directly, and nothing counts as missed.
  expect(engine.sync('rank.order', [[item('a')], moment])).toEqual(['a']);
  expect(engine.now('rank.order', [[item('a')], moment])).toEqual(['a']);
  // An unknown name rejects the promise here too, so callers handle it as they would an error from
  // the server.
  await expect(engine.value('rank.nothing')).rejects.toThrow('unknown function rank.nothing');
  expect(engine.missed(mark)).toBe(false);
  expect(globalThis.TOLVEK_PLACE!.spanOf([], 'a')).toBeNull();
  expect(sent).toEqual([]);
});
