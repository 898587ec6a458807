// An account with something of everything in it, and ways to break it.

import { coerce } from '../coerce.ts';
import { clone, type State } from '../state.ts';
import type { Random } from './random.ts';
import { yearsOfUse } from './years.ts';

/** Something of everything, all of it good. */
export function full(now: number): State {
  const S = yearsOfUse({ now, years: 0.1, finished: 12, open: 6, sittingsADay: 1 });
  // Each list keeps its first four entries. survivors repairs a whole copy for each place and each
  // piece of junk, so size here is paid for many times over.
  for (const list of Object.values(S)) if (Array.isArray(list)) list.splice(4);
  S.tasksGone = [{ id: 'gone1', at: now }];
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
  // The key joins the id, day and time of a dose, and so points at the entry in S.meds above.
  S.medLog = { 'm|2026-07-01|08:00': { s: 'taken', at: 7 } };
  S.wellbeing = {
    mode: 'priority',
    bedtime: '22:30',
    wake: '07:00',
    sleepH: 8,
    askEnergy: true,
    mealWin: { Lunch: 45 },
    mealLink: {},
    move: { on: true, at: '17:00', mins: 20 },
    water: { on: true, every: 2 },
  };
  // Has to follow the assignment to S.routines, which would drop it. S.wbAsk and S.wbMeals below
  // refer to its id.
  S.routines.push({ id: 'lunch', name: 'Lunch', core: true, anchor: 'midday', at: '13:00', count: 2 });
  S.healthConsent = { granted: true, v: '2026-11-02', at: 5, sent: true };
  S.cycle = {
    on: true,
    consentAt: 5,
    starts: ['2026-05-10', '2026-06-08'],
    ends: { '2026-05-10': '2026-05-14' },
    flow: { '2026-06-08': 2 },
    sym: { '2026-06-08': ['cramps'] },
    notes: { '2026-06-08': 'Slow day' },
    plan: true,
  };
  // The dates are written out while the times count back from now, so the two agree only for a now
  // on 2026-07-06. At 08:00 that day, wokeAt is 05:00.
  S.day = { date: '2026-07-06', wokeAt: now - 3 * 3_600_000, sleptAt: null };
  S.days = [{ date: '2026-07-05', wokeAt: now - 27 * 3_600_000, sleptAt: now - 11 * 3_600_000 }];
  S.energy = { at: now - 60_000, level: 'low' };
  S.wbAsk = { meals: { day: '2026-07-06', ids: ['lunch'] }, bed: '2026-07-05', heavy: ['2026-07-04'] };
  S.wbMeals = { '2026-07-06': { lunch: '13:30' } };
  S.medRefillSeen = { m: '2026-07-01' };
  S.lightDays = { '2026-07-07': true };
  S.moveDone = { '2026-07-05': true };
  S.workDays = [1, 2, 3, 4, 5, 6, 0];
  S.dayStarts = { '2026-07-06': '08:30' };
  S.dayEnds = { '2026-07-06': '21:00' };
  S.weekPlan = { on: true, day: 1 };
  S.weekFocus = { week: '2026-07-06', ids: ['g1'] };
  S.layout = { preset: 'own', order: { now: ['harbour'] }, hidden: { now: [] } };
  S.remind = { timed: { leads: [10, 0], style: 'note' } };
  S.fixedAlert = { 'typed:null:Lecture': 'both' };
  S.fixedEdits = [{ key: 'feed:1:Lecture', at: 5, name: 'Seminar' }];
  S.dayPlan = {
    date: '2026-07-06',
    from: 600,
    fixed: [],
    blocks: [{ id: 'shop', from: 600, to: 650, part: 1 }],
  };
  S.aiInsights = { at: 5, summary: 'Well', scores: [{ label: 'Start', score: 50, note: 'n' }], boosts: [] };
  S.weekTargets = [{ from: '2026-06-29', n: 4 }];
  S.crossing = { from: '2026-07-06', dest: 2 };
  S.startDays = ['2026-07-05', '2026-07-04'];
  S.onboarded = true;
  S.semester = {
    start: '2026-04-06',
    end: '2026-07-17',
    examStart: '2026-07-06',
    examEnd: '2026-07-17',
    breaks: [{ from: '2026-05-25', to: '2026-05-31' }],
  };
  S.milestones = [{ id: 'first', at: '2026-07-01', t: 'The first session', ic: 'sailboat' }];
  S.streak = { count: 3, last: '2026-07-05' };
  S.dayCount = { date: '2026-07-06', n: 2 };
  S.owned = ['h_studio'];
  S.harbour = { layout: { h_studio: { dx: 10, flip: true, hidden: false } } };
  S.crossings = [{ dest: 1, at: '2026-06-28' }];
  S.risks = [{ deadline: '2026-07-10', shortfallMin: 90, days: 3, names: ['Thesis'] }];
  S.shopTrips = [
    { id: 't1', at: now - 86_400_000, name: 'Groceries', items: [{ name: 'Milk', done: true }] },
  ];
  S.profile = {
    struggle: ['start'],
    peak: ['morning'],
    domain: [],
    want: [],
    span: null,
    notes: { want: 'company' },
  };
  S.envStats = { rain: { kept: 2, picks: 1, skips: 0, n: 3 } };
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

/**
 * Picks a maker and then calls it, so the huge values are built only when chosen, and no two
 * places share one object.
 */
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
      // Wraps from the inside out, mostly 60 levels deep. One time in fifty it is 20,000, which
      // can exhaust the stack of code that walks it by recursion.
      for (let i = r.chance(0.02) ? 20_000 : 60; i > 0; i--) deep = r.chance(0.5) ? [deep] : { deep };
      return deep;
    },
  ])();

/** Breaks some members, at any depth. Says which parts were touched. */
export function damage(S: Record<string, unknown>, r: Random): Set<string> {
  const touched = new Set<string>();
  for (let n = 1 + r.below(6); n > 0; n--) {
    // The keys are read anew in each pass, since an earlier one may have deleted or added a part.
    // The two extra names stand for members that an account doesn't normally have of its own.
    const part = r.pick([...Object.keys(S), '__proto__', 'nothing']);
    touched.add(part);
    let at: Record<string, unknown> = S;
    let key = part;
    // Goes one level down with a chance of 0.7, and stops at a plain value or an empty container.
    // The inherited __proto__ has no keys to list, so the walk stays on S and never writes into
    // Object.prototype.
    while (r.chance(0.7) && typeof at[key] === 'object' && at[key] !== null) {
      const inside = at[key] as Record<string, unknown>;
      const keys = Object.keys(inside);
      if (!keys.length) break;
      at = inside;
      key = r.pick(keys);
    }
    // Deleting from an array leaves a hole and keeps its length. The other branch defines the
    // member, because assigning to __proto__ would change the prototype instead of adding a key.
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

/** Nothing takes the member out. */
const JUNK = [undefined, null, 'text', -1, {}, [null, 'x', {}]];

/** Every place in a value, outermost first. */
function* places(value: unknown, at: string[] = []): Generator<string[]> {
  if (typeof value !== 'object' || value === null) return;
  for (const [key, inside] of Object.entries(value)) {
    // For one goal this gives goals, then goals 0, then goals 0 id. Array positions come as
    // strings.
    yield [...at, key];
    yield* places(inside, [...at, key]);
  }
}

/**
 * The path must exist down to the holder of its last key, or the walk throws. Objects are cloned
 * on the way in, so that a repair of one copy can't alter the junk for the next.
 */
function put(S: State, at: readonly string[], junk: unknown): void {
  const holder = at.slice(0, -1).reduce<unknown>((x, key) => (x as Record<string, unknown>)[key], S);
  const key = at.at(-1) as string;
  if (junk === undefined) delete (holder as Record<string, unknown>)[key];
  else (holder as Record<string, unknown>)[key] = clone(junk);
}
/**
 * A repair may have removed what held the place; that reads as undefined instead of throwing.
 */
const found = (S: State, at: readonly string[]): unknown =>
  at.reduce<unknown>((x, key) => (x as Record<string, unknown> | null | undefined)?.[key], S);

/**
 * Repaired copies of an account with the junk that its repair lets through: in each copy one piece in every record, so
 * that all places are tried in a few hundred screens.
 */
export function* survivors(good: State): Generator<{ where: string; state: State }> {
  for (const junk of JUNK) {
    // For undefined this is undefined too, not a string, so it matches a place that is still empty
    // after the repair.
    const text = JSON.stringify(junk);
    const records = new Map<string, string[][]>();
    for (const at of places(good)) {
      // Each place is tried alone in a fresh copy, so that whether its junk stays doesn't depend
      // on other damage.
      const copy = clone(good);
      put(copy, at, junk);
      if (JSON.stringify(found(coerce(copy), at)) !== text) continue;
      // A whole part on its own, or nothing inside it would be tried beside it.
      const record =
        at.length === 1
          ? 'parts'
          : Array.isArray(good[at[0] as keyof State])
            ? at.slice(0, 2).join('.')
            : at[0]!;
      // Under goals 0 name the record is goals.0, under semester start it is semester, and goals
      // itself falls under parts.
      records.set(record, [...(records.get(record) ?? []), at]);
    }
    const parts = records.get('parts') ?? [];
    records.delete('parts');
    // The 0 covers the case that no record kept any junk: Math.max of nothing is -Infinity, and
    // the loop would skip even the round for the parts.
    const longest = Math.max(0, ...[...records.values()].map((all) => all.length));
    // Round -1 breaks all the surviving parts together, and round n the n-th place of each record.
    // Records with 3 and 5 places make six copies, and the shorter one stays whole in the last
    // two.
    for (let n = -1; n < longest; n++) {
      // Past the end of a record the slice is empty, where an index would give undefined as a
      // path.
      const now = n < 0 ? parts : [...records.values()].flatMap((all) => all.slice(n, n + 1));
      const copy = clone(good);
      // No two of these places lie inside each other, since a record gives one at a time and parts
      // have a round of their own. So put never has to walk through junk it has just placed.
      for (const at of now) put(copy, at, junk);
      yield { where: `${text} at ${now.map((at) => at.join('.')).join(', ')}`, state: coerce(copy) };
    }
  }
}
