import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { coerce } from './coerce.ts';
import { FINISHED_KEPT } from './records/task.ts';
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
  beforeEach(() => {
    vi.useFakeTimers({ now: NOW });
  });
  afterEach(() => {
    vi.useRealTimers();
  });

  test('survives anything, once, and keeps what was good', () => {
    const good = full();
    const goodText = Object.fromEntries(Object.entries(good).map(([k, v]) => [k, JSON.stringify(v)]));
    const seed = Number(process.env.SEED ?? 7);
    const r = random(seed);
    for (let i = 0; i < Number(process.env.ROUNDS ?? 10_000); i++) {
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
  }, 3_600_000);

  type Copy = Record<string, unknown>;
  const told = (state: State, want: Copy) =>
    Object.fromEntries(Object.keys(want).map((part) => [part, (state as unknown as Copy)[part]]));

  test.each<[string, Copy, Copy]>([
    ['lists that are none', { tasks: 'x', goals: 5 }, { tasks: [], goals: [] }],
    [
      'a goal’s steps that are none',
      { goals: [{ id: 'g', name: 'G', milestones: 'x' }] },
      { goals: [expect.objectContaining({ milestones: [] })] },
    ],
    [
      'banked totals',
      { goals: [-3, 40_000, 12.3456].map((doneMinutes, i) => ({ id: `${i}`, name: 'G', doneMinutes })) },
      {
        goals: [undefined, 30_000, 12.35].map((doneMinutes, i) => ({
          id: `${i}`,
          name: 'G',
          milestones: [],
          ...(doneMinutes && { doneMinutes }),
        })),
      },
    ],
    [
      'books',
      {
        books: [
          { id: 1, name: ' B ', pages: '0', pace: 0.4, revision: { after: 2 }, other: 1 },
          { id: 'c', name: 'C', pages: 9000, finishBy: '2026-02-30', at: 7, backAt: 8 },
        ],
      },
      {
        books: [
          { id: '1', name: 'B', pages: null, added: 0, planned: false, paused: false, finishBy: null },
          {
            id: 'c',
            name: 'C',
            pages: 5000,
            added: 0,
            planned: false,
            paused: false,
            finishBy: null,
            at: 7,
            backAt: 8,
          },
        ],
      },
    ],
    [
      'a reading of a removed limit, and one without a real day',
      {
        usageGone: [{ id: 'u', at: 5 }],
        usage: [
          { id: 'u', day: '2026-07-01', at: 4 },
          { id: 'u', day: '2026-07-02', at: 6, amount: '3' },
          { id: 'v', day: '2026-7-1', at: 6 },
        ],
      },
      { usage: [{ id: 'u', day: '2026-07-02', at: 6, amount: 3 }] },
    ],
    ['old words', { lockCard: 'sound', brkPing: 'off' }, { lockCard: 'auto', brkPing: 'off' }],
    ['a break without an end', { activeBreak: { mins: 10 } }, { activeBreak: null }],
    ['sound never chosen off', { cueSound: false }, { cueSound: true }],
    ['sound chosen off', { cueSound: false, cueSoundChosen: true }, { cueSound: false }],
    ['a volume', { envVol: 'loud' }, { envVol: 0.45 }],
    ['coins paid under the old mark', { emailRewarded: true }, { rewardsGot: ['email_verified'] }],
    [
      'what is worn',
      { equipped: { theme: 'tide', boat: 'yacht', jetty: ['flag', 'flag', 'x', 'crates'], tex: '"><' } },
      {
        equipped: {
          theme: 'tide',
          title: null,
          boat: null,
          lamp: null,
          paint: null,
          jetty: ['flag', 'crates'],
          life: {},
          tex: null,
        },
      },
    ],
    [
      'settings laid over their defaults',
      { hours: { start: '7:30' } },
      { hours: { start: '07:30', end: '22:00' } },
    ],
    [
      'entries of a source nobody knows',
      { timetable: [{ id: 'a', name: 'A', day: 1, start: '9:00', end: '10:00', source: 'ics', srcId: 'x' }] },
      { calSources: [{ id: 'ics-earlier', kind: 'ics', name: null, file: null, importedAt: null }] },
    ],
  ])('%s', (_, copy, want) => {
    expect(told(coerce(copy), want)).toEqual(want);
  });

  test.each<[string, Copy, Copy]>([
    [
      'a long name, note and place',
      { name: 'n'.repeat(300), note: 'o'.repeat(2000), location: 'p'.repeat(90) },
      { name: 'n'.repeat(200), note: 'o'.repeat(1000), location: 'p'.repeat(80) },
    ],
    [
      'a window without two digits',
      { win: { from: '9:00', to: '10:00' } },
      { win: { from: null, to: '10:00', hard: false } },
    ],
    ['numbers that are texts', { len: '25', estMin: 'x' }, { len: 25, estMin: undefined }],
    [
      'bare names on a list',
      { items: ['milk', 'Milk', 'bread', 'eggs'], itemsGone: { eggs: 5 } },
      {
        items: [
          { id: 'milk', name: 'milk', done: false, at: 0 },
          { id: 'bread', name: 'bread', done: false, at: 0 },
        ],
      },
    ],
  ])('of a task: %s', (_, more, want) => {
    const [task] = coerce({ tasks: [{ id: 'a', name: 'A', ...more }] }).tasks;
    expect(told(task as never, want)).toEqual(want);
  });

  test('an errand finished on another device becomes one trip, of the day it was finished', () => {
    const errand = {
      id: 'e',
      name: 'Shop',
      status: 'done',
      doneAt: 50,
      items: [{ name: 'Milk', done: true, at: 5 }],
    };
    const once = coerce({
      tasks: [errand, { id: 'f', name: 'Other', status: 'done', doneAt: 60, itemsGone: { x: 1 } }],
    });
    expect(once.shopTrips).toEqual([
      { id: 'e@50', at: 50, name: 'Shop', items: [{ name: 'Milk', done: true }] },
    ]);
    expect(once.tasks.map((t) => [t.shopped, t.items])).toEqual([
      [50, undefined],
      [60, undefined],
    ]);
    expect(coerce(clone(once)).shopTrips).toHaveLength(1);
  });

  test('five years of use stay small, and lose nothing that is still needed', () => {
    const years = yearsOfUse({ now: NOW });
    const ofGoal = years.tasks[3]!;
    ofGoal.goalId = 'g';
    years.goals.push({ id: 'g', name: 'G', status: 'active', milestones: [] });
    const S = coerce(years);
    expect(JSON.stringify(S).length).toBeLessThan(512 * 1024);
    expect(S.tasks.filter((t) => t.status !== 'done')).toHaveLength(80);
    expect(S.tasks).toContain(ofGoal);
    const kept = S.tasks.filter((t) => t.status === 'done' && t !== ofGoal).map((t) => t.doneAt ?? 0);
    expect(kept).toHaveLength(FINISHED_KEPT);
    expect(Math.min(...kept)).toBeGreaterThan(NOW - 300 * 86_400_000);
  });
});
