/*
 * Runs the engine by its three ways in: `answer` with a whole request, `createEngine` with single
 * calls, and `install` with globals on a page. Zone, ids and moment come from the test, so results
 * don't hang on the machine's clock; only the test of long lists measures time.
 */
import { expect, test } from 'vitest';
import { answer, createEngine } from './index.ts';
import { install } from './install.fixture.ts';

const moment = { nowMs: Date.parse('2026-11-17T08:00:00Z'), today: '2026-11-17' };

test('a request is answered call by call, and a failing call fails alone', () => {
  // Functions are looked up in a Map by their full names, so what objects inherit, such as
  // `constructor`, is not found. An object in place of a list fails the check of its form before
  // `queue` runs, and the call after it still gets its value.
  const { results } = answer(
    {
      zone: 'Nowhere/Land',
      calls: [
        { fn: 'rank.queue', args: [[{ id: 'a' }], moment] },
        { fn: 'rank.constructor', args: [] },
        { fn: 'toString' },
        { fn: 'rank.queue', args: [{}, moment] },
        { fn: 'place.renumber', args: [[{ id: 'a', from: 5, to: 9 }]], wantArgs: true },
      ],
    },
    () => 'id',
  );
  // `wantArgs` hands the arguments back after the run; that they have no `part` shows the given
  // block was left as it was.
  expect(results).toEqual([
    { value: { ids: ['a'], fits: ['a'], blocking: null } },
    { error: 'unknown function rank.constructor' },
    { error: 'unknown function toString' },
    { error: 'bad arguments for rank.queue' },
    { value: [{ id: 'a', from: 5, to: 9, part: 0 }], args: [[{ id: 'a', from: 5, to: 9 }]] },
  ]);
  for (const body of [null, [], 'text', { calls: 5 }, { calls: null }]) {
    expect(answer(body, () => 'id')).toEqual({ results: [] });
  }
  // 60 calls are cut to `MOST_CALLS`, and each of the 40 left has a result, though it is an error.
  expect(answer({ calls: new Array(60).fill({ fn: 'x' }) }, () => 'id').results).toHaveLength(40);
});

test('lists without end are read up to their limit', () => {
  const engine = createEngine({ zone: 'UTC', uid: () => 'id' });
  const many = Array.from({ length: 100_000 }, (_, i) => ({
    id: `t${i}`,
    from: i % 1440,
    to: 1440,
    minutes: 5,
  }));
  const day = { window: { start: 0, end: 1440 }, blocks: many, tasks: many, busy: many, locked: ['t1'] };
  const from = process.cpuUsage();
  for (const fn of ['place.placeDay', 'place.reflowDay'])
    expect(engine.call(fn, [day])).toHaveProperty('value');
  expect(engine.call('rank.order', [many, moment])).toMatchObject({ value: { length: 5000 } });
  // `cpuUsage` counts microseconds, so this allows 5 seconds of computing by this process, however
  // busy the machine is.
  expect(process.cpuUsage(from).user / 1000).toBeLessThan(5000);
});

test('the moment is read in the zone of the request', () => {
  const due = { id: 'a', priority: 1, len: 50, deadline: '2026-11-17' };
  // In November 19:00 UTC is 20:00 in Berlin and 19:00 in London. Berlin has an hour less until
  // the deadline, and the two answers lie 60 apart.
  const late = { ...moment, nowMs: Date.parse('2026-11-17T19:00:00Z') };
  const ask = (zone: string) => createEngine({ zone, uid: () => 'id' }).call('rank.defer', [due, late]);
  expect(ask('Europe/Berlin')).toEqual({ value: 70 });
  expect(ask('Europe/London')).toEqual({ value: 130 });
});

test('a test page gets the globals the application calls', () => {
  const page: Record<string, Record<string, unknown>> = {};
  install(page, { zone: 'UTC', uid: () => 'id' });
  expect(page.TOLVEK_PLANNER!.HORIZON_DAYS).toBe(14);
  const order = page.TOLVEK_RANK!.order as (...args: unknown[]) => unknown;
  expect(order([{ id: 'a' }], moment)).toEqual(['a']);
  // A text is no list, so the engine refuses it; on the page that comes out as null, not as an
  // `error`.
  expect(order('nonsense', moment)).toBeNull();
});

test('a day at the head holds for all below it, also when they are read one by one', () => {
  const engine = createEngine({ zone: 'UTC', uid: () => 'id' });
  const read = (fn: string, text: string, more: object = {}) =>
    (engine.call(fn, [text, { ...moment, ...more }]) as { value: unknown }).value;
  const clauses = read('intent.split', 'Tomorrow: call Anna, dentist at 2pm') as {
    clean: string;
    carryDay?: string;
  }[];
  // What `split` gives beside `clean`, such as `carryDay`, goes into the context of the next call.
  // Without it "dentist at 2pm" would know nothing of "Tomorrow".
  const days = clauses.map(({ clean, ...day }) => read('intent.interpret', clean, day));
  expect(days).toMatchObject([{ startDate: '2026-11-18' }, { startDate: '2026-11-18', at: '14:00' }]);
});
