/*
 * Checks the planning engine from two sides: through its HTTP doors on a trial server, and
 * directly through `Thread` and `Threads` running the worker script. The HTTP tests cover results,
 * refusals, the remembered time zone and the open door's limit. The direct ones cover time limits
 * and the order in which requests finish, and need no server. `QUEUE` is the small, quick call
 * that most of them share.
 */
import { expect, test } from 'vitest';
import { Thread, Threads } from '../base/thread.ts';
import { Trial } from '../testing.ts';
import { ENGINE } from './engine-routes.ts';

/**
 * The later item stands first, so an answer of a, b shows that the engine has sorted them.
 */
const QUEUE = {
  fn: 'rank.queue',
  args: [
    [
      { id: 'b', created: 2 },
      { id: 'a', created: 1 },
    ],
    { nowMs: 0, today: '2026-11-17' },
  ],
};

test('an account asks the engine, and its clock is remembered', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const zoneOf = () => trial.services.store.one('select zone from account where id = ?', ana.id)?.['zone'];
  // `d1` gives the 17th 0 minutes and the 18th 90, so the 50 minutes land on the 18th. The unknown
  // function in the middle fails alone, and the result after it keeps its place.
  const body = {
    zone: 'Asia/Kolkata',
    tables: { d1: { from: '2026-11-17', v: [0, 90] } },
    calls: [
      QUEUE,
      { fn: 'rank.nothing', args: [] },
      {
        fn: 'planner.schedule',
        args: [
          { minutes: 50, from: '2026-11-17', to: '2026-11-18' },
          { today: '2026-11-17', __days: { dailyCapacityMin: { ref: 'd1' } } },
        ],
        wantArgs: true,
      },
    ],
  };
  const { status, body: said } = await ana.ask('POST', '/api/engine', body);
  expect(status).toBe(200);
  expect(said['results']).toEqual([
    { value: { ids: ['a', 'b'], fits: ['a', 'b'], blocking: null } },
    { error: 'unknown function rank.nothing' },
    {
      value: [{ day: '2026-11-18', minutes: 50 }],
      args: [{ minutes: 50, from: '2026-11-17', to: '2026-11-18' }, { today: '2026-11-17' }],
    },
  ]);
  expect(zoneOf()).toBe('Asia/Kolkata');
  // An unknown zone is no error: the request goes through and the stored zone stays.
  await ana.ask('POST', '/api/engine', { zone: 'Mars/Olympus', calls: [] });
  expect(zoneOf()).toBe('Asia/Kolkata');
  // No list at all, and one call more than the 40 allowed.
  for (const calls of [undefined, Array(41).fill(QUEUE)])
    expect((await ana.ask('POST', '/api/engine', { calls })).status).toBe(400);
  expect((await trial.ask('POST', '/api/engine', body)).status).toBe(401);
});

test('the open door needs no token and has a limit of its own', async () => {
  const trial = new Trial({ limits: true });
  trial.pass(0); // the clock stands: nothing refills
  const ask = () => trial.ask('POST', '/api/engine/demo', { calls: [QUEUE] });
  expect((await ask()).body).toMatchObject({ results: [{ value: { ids: ['a', 'b'] } }] });
  // With the request above these make 300, the whole allowance of this address, so the next one is
  // refused.
  for (let i = 0; i < 299; i++) trial.services.limits.take('engine', '127.0.0.1');
  const { status, body } = await ask();
  expect([status, body['code']]).toEqual([429, 'rateLimited']);
});

test('a call that takes too long fails alone, and the next request is answered', async () => {
  const [, now] = QUEUE.args;
  const many = Array.from({ length: 60_000 }, (_, created) => ({ id: `${created}`, created }));
  const long = { fn: 'rank.queue', args: [many, now] };
  // One millisecond is too little for sorting 60,000 items. Each call gets its own 'slow', so
  // there is still one result for each call.
  const hurried = new Thread(ENGINE, 1);
  expect(JSON.parse(await hurried.answer({ calls: [long, long] }))).toEqual({
    results: [{ error: 'slow' }, { error: 'slow' }],
  });
  const engine = new Thread(ENGINE);
  const answers = await Promise.all([1, 2].map(() => engine.answer({ calls: [QUEUE] })));
  expect(answers.map((a) => JSON.parse(a).results[0].value.ids)).toEqual([
    ['a', 'b'],
    ['a', 'b'],
  ]);
});

test('whoever asks for much keeps nobody else waiting', async () => {
  const engine = new Threads([], ENGINE);
  const done: string[] = [];
  const [, now] = QUEUE.args;
  const many = Array.from({ length: 20_000 }, (_, created) => ({ id: `${created}`, created }));
  // Twenty long calls in one request, so that the thread serving them is busy long enough for the
  // order of finishing to show.
  const much = { calls: Array(20).fill({ fn: 'rank.queue', args: [many, now] }) };
  // Both threads have begun.
  await Promise.all([1, 2].map((who) => engine.answer(who, { calls: [QUEUE] })));
  await Promise.all([
    engine.answer(1, much).then(() => done.push('much')),
    engine.answer(1, { calls: [QUEUE] }).then(() => done.push('after it')),
    engine.answer(2, { calls: [QUEUE] }).then(() => done.push('somebody else')),
  ]);
  // The second asker overtakes although it came last, while the first asker's small request waits
  // behind its own large one.
  expect(done).toEqual(['somebody else', 'much', 'after it']);
});
