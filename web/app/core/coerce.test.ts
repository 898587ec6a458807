/*
 * Exercises `coerce` in three ways. Random damage to a full state checks that a repair doesn't
 * throw, that repairing its result changes nothing and that untouched parts come out as they went
 * in. Tables of fixed cases compare just the parts that each case names, first for the whole
 * state, then for a single task. The last tests follow errands into trips and check which finished
 * tasks leave a state that is too large.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { coerce } from './coerce.ts';
import { STATE_BYTES } from './records/task.ts';
import { clone, DEFAULTS, type State } from './state.ts';
import { damage, full } from './testing/damage.ts';
import { random } from './testing/random.ts';
import { yearsOfUse } from './testing/years.ts';

/**
 * Months count from 0, so this is 6 July 2026, 10:00 UTC.
 */
const NOW = Date.UTC(2026, 6, 6, 10);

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
    // Has to be in repaired shape already: an untouched part is compared as text with what comes
    // out, so even another order of members would fail.
    const good = full(NOW);
    const goodText = Object.fromEntries(Object.entries(good).map(([k, v]) => [k, JSON.stringify(v)]));
    // All rounds draw from one sequence. To replay a failure in round 12, use its seed and at
    // least 13 rounds, since it depends on what rounds 0 to 11 drew.
    const seed = Number(process.env.SEED ?? 7);
    const r = random(seed);
    for (let i = 0; i < Number(process.env.ROUNDS ?? 10_000); i++) {
      // `damage` writes into what it gets, so `good` has to stay whole for the next round.
      const broken = clone(good) as unknown as Record<string, unknown>;
      const touched = damage(broken, r);
      const where = `seed ${seed}, round ${i}, touched ${[...touched]}`;
      const once = coerce(broken);
      // `coerce` repairs records in place and shares them with its result. Without the clone, a
      // second change would show in `once` too and go unnoticed.
      const again = coerce(clone(once)) as unknown as Record<string, unknown>;
      for (const [part, value] of Object.entries(once)) {
        const text = JSON.stringify(value);
        if (JSON.stringify(again[part]) !== text)
          expect.fail(`A second repair changed ${part}: ${text?.slice(0, 300)}; ${where}`);
      }
      for (const part of Object.keys(DEFAULTS)) {
        // Damage to one part may rightly change another: a broken `usageGone` can alter which
        // readings stay in `usage`. The check above still covers such parts.
        if (touched.has(part) || LINKED[part]?.some((p) => touched.has(p))) continue;
        if (JSON.stringify(once[part as keyof State]) !== goodText[part])
          expect.fail(`${part} was good and is not there: ${where}`);
      }
    }
    expect(({} as { polluted?: 1 }).polluted).toBeUndefined();
  }, 3_600_000);

  type Copy = Record<string, unknown>;
  // Picks just the parts that `want` names, so a case need not spell out the defaults.
  const told = (state: State, want: Copy) =>
    Object.fromEntries(Object.keys(want).map((part) => [part, (state as unknown as Copy)[part]]));

  // Each row is a title, the copy handed in and the parts expected back. Of the banked minutes, -3
  // is dropped, 40,000 is held to 30,000 and 12.3456 is rounded to 12.35.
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
      'coins from before what was earned was kept',
      { coins: 300, owned: ['h_studio', 'h_flat'] },
      { coins: 300, earned: 3800 },
    ],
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

  // Here a row gives members of one task. In the list, `Milk` goes as a second `milk`, and `eggs`
  // goes because of its removal at 5.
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
    // `more` comes last, so a row can replace the name `A`, as the one with 300 letters does.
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
    // The id joins the task's id and its `doneAt`. The second task has removed items only, so it
    // yields no trip.
    expect(once.shopTrips).toEqual([
      { id: 'e@50', at: 50, name: 'Shop', items: [{ name: 'Milk', done: true }] },
    ]);
    // `shopped` takes the value of `doneAt`, even for the task without a trip, and the items have
    // left the task.
    expect(once.tasks.map((t) => [t.shopped, t.items])).toEqual([
      [50, undefined],
      [60, undefined],
    ]);
    expect(coerce(clone(once)).shopTrips).toHaveLength(1);
  });

  test('finished work stays, and only what no push could carry leaves, oldest first', () => {
    const three = coerce(yearsOfUse({ now: NOW, years: 3, finished: 700, sittingsADay: 3 }));
    expect(three.tasks.filter((t) => t.status === 'done')).toHaveLength(700);

    const years = yearsOfUse({ now: NOW, finished: 4000 });
    const done = (S: State) => S.tasks.filter((t) => t.status === 'done').map((t) => t.doneAt ?? 0);
    // By age, the oldest finished task would be the first to go. Tied to a goal it must stay, so
    // age alone does not decide.
    const ofGoal = years.tasks.find((t) => t.doneAt === Math.min(...done(years)))!;
    ofGoal.goalId = 'g';
    years.goals.push({ id: 'g', name: 'G', status: 'active', milestones: [] });
    // Taken before the repair, which works on `years` itself. `ofGoal` is the oldest and so stands
    // last, where leaving it out of `kept` does not disturb the comparison below.
    const before = done(years).sort((a, b) => b - a);
    expect(JSON.stringify(years).length).toBeGreaterThan(900_000);
    const S = coerce(years);
    expect(JSON.stringify(S).length).toBeLessThan(STATE_BYTES);
    expect(S.tasks.filter((t) => t.status !== 'done')).toHaveLength(80);
    // `toContain` compares by identity, so the repair must keep this very object and not a copy of
    // it.
    expect(S.tasks).toContain(ofGoal);
    const kept = S.tasks.filter((t) => t.status === 'done' && t !== ofGoal).map((t) => t.doneAt ?? 0);
    expect(kept.length).toBeGreaterThan(100);
    // What stays must be an unbroken run of the newest: if 300 are kept, they are the 300 latest.
    expect(kept.sort((a, b) => b - a)).toEqual(before.slice(0, kept.length));
    expect(coerce(clone(S)).tasks).toHaveLength(S.tasks.length);
  });
});
