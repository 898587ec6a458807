import { describe, expect, test } from 'vitest';
import { coerce } from './coerce.ts';
import { clone, DEFAULTS, type State } from './state.ts';
import { type Random, random } from './testing/random.ts';
import { yearsOfUse } from './testing/years.ts';

const NOW = Date.UTC(2026, 6, 6, 10);

/** Something of everything, all of it good. */
function full(): State {
  const S = yearsOfUse({ now: NOW, years: 0.1, finished: 12, open: 6, sittingsADay: 1 });
  for (const list of Object.values(S)) if (Array.isArray(list)) list.splice(4);
  S.tasksGone = [{ id: 'gone1', at: NOW }];
  S.tasks.push({
    id: 'shop',
    name: 'Groceries',
    status: 'queued',
    at: '18:00',
    items: [{ id: 'milk', name: 'Milk', done: false, at: 5 }],
    itemsGone: { bread: 9 },
    win: { from: '09:00', to: null, hard: true },
    dependsOn: [{ ref: 'a', label: 'b', kind: 'task' }],
    intent: { kind: 'task' },
    kind: 'task',
  });
  S.goals = [
    {
      id: 'g1',
      name: 'Thesis',
      at: 5,
      status: 'active',
      doneMinutes: 12.35,
      milestones: [{ id: 'm1', name: 'Draft', status: 'open', due: '2026-08-01' }],
    },
  ];
  S.books = [
    { id: 'b1', name: 'A book', pages: 300, added: 1, planned: false, paused: true, finishBy: null, at: 8 },
  ];
  S.routines = [{ id: 'r1', name: 'Desk', at: '08:00', lastDone: '2026-07-01', count: 4 }];
  S.usage = [{ id: 'u1', day: '2026-07-01', amount: 4, at: 6 }];
  S.meds = [{ id: 'm', name: 'Vitamin', times: ['08:00'] }];
  S.medLog = { 'm|2026-07-01|08:00': { s: 'taken', at: 7 } };
  S.learn.byHour = { 7: { n: 1, min: 50, done: 1 } };
  S.pendingBreak = {
    mins: 10,
    origin: 'during_active_task',
    taskId: 'shop',
    long: false,
    earned: 1,
    focusMin: 50,
    at: 4,
  };
  return coerce(S);
}

const junk = (r: Random): unknown =>
  r.pick<() => unknown>([
    () => null,
    () => undefined,
    () => 0,
    () => -1e308,
    () => Number.NaN,
    () => 'text',
    () => '',
    () => true,
    () => [],
    () => [null, 3, 'x', [], {}],
    () => ({}),
    () => ({ id: 'x' }),
    () => ({ id: {}, name: [], at: 'never' }),
    () => JSON.parse('{"__proto__":{"polluted":1},"id":"p","name":"p"}'),
    () => ({ constructor: 1, toString: null, length: -1 }),
    () => 'y'.repeat(r.chance(0.01) ? 5_000_000 : 3000),
    () => {
      let deep: unknown = 'bottom';
      for (let i = r.chance(0.02) ? 20_000 : 60; i > 0; i--) deep = r.chance(0.5) ? [deep] : { deep };
      return deep;
    },
  ])();

/** Breaks some members, at any depth. Says which parts were touched. */
function damage(S: Record<string, unknown>, r: Random): Set<string> {
  const touched = new Set<string>();
  for (let n = 1 + r.below(6); n > 0; n--) {
    const part = r.pick([...Object.keys(S), '__proto__', 'nothing']);
    touched.add(part);
    let at: Record<string, unknown> = S;
    let key = part;
    while (r.chance(0.7) && typeof at[key] === 'object' && at[key] !== null) {
      const inside = at[key] as Record<string, unknown>;
      const keys = Object.keys(inside);
      if (!keys.length) break;
      at = inside;
      key = r.pick(keys);
    }
    if (r.chance(0.2)) delete at[key];
    else
      Object.defineProperty(at, key, {
        value: junk(r),
        enumerable: true,
        writable: true,
        configurable: true,
      });
  }
  return touched;
}

/** Parts that a repair works out from others as well. */
const LINKED: Record<string, string[]> = {
  tasks: ['shopTrips', 'goals', 'books'],
  usage: ['usageGone'],
  shopTrips: ['tasks'],
  calSources: ['timetable'],
  timetable: ['calSources'],
  cueSound: ['cueSoundChosen'],
  rewardsGot: ['emailRewarded'],
};

describe('repair', () => {
  test('survives anything, once, and keeps what was good', () => {
    const good = full();
    const goodText = Object.fromEntries(Object.entries(good).map(([k, v]) => [k, JSON.stringify(v)]));
    const seed = Number(process.env.SEED ?? 7);
    const r = random(seed);
    for (let i = 0; i < Number(process.env.ROUNDS ?? 3000); i++) {
      const broken = clone(good) as unknown as Record<string, unknown>;
      const touched = damage(broken, r);
      const where = `seed ${seed}, round ${i}, touched ${[...touched]}`;
      const once = coerce(broken);
      const again = coerce(clone(once)) as unknown as Record<string, unknown>;
      for (const [part, value] of Object.entries(once)) {
        const text = JSON.stringify(value);
        if (JSON.stringify(again[part]) !== text)
          expect.fail(`A second repair changed ${part}: ${text?.slice(0, 300)}; ${where}`);
      }
      for (const part of Object.keys(DEFAULTS)) {
        if (touched.has(part) || LINKED[part]?.some((p) => touched.has(p))) continue;
        if (JSON.stringify(once[part as keyof State]) !== goodText[part])
          expect.fail(`${part} was good and is not there: ${where}`);
      }
    }
    expect(({} as { polluted?: 1 }).polluted).toBeUndefined();
  }, 120_000);
});
