// The planning engine: one map of functions, and the ways to call it. It has no clock, no storage and no network:
// the moment comes with every call, the zone and new ids from the host.

import { CHECKPOINT_STATES, HORIZON_DAYS, REPLAN_TEXT } from './constants.ts';
import { type Host, readyContext } from './context.ts';
import { dayNumber, knownZone } from './days.ts';
import { intent } from './intent/index.ts';
import { message } from './message/index.ts';
import { place } from './place.ts';
import { planner } from './plan/index.ts';
import { rank } from './rank/index.ts';
import { finite, type Loose, list, record, text } from './values.ts';

export type { Host } from './context.ts';

export interface Call {
  fn: string;
  args: unknown[];
  wantArgs?: boolean;
}
export type Result = { value: unknown; args?: unknown[] } | { error: string };
export interface Engine {
  call(fn: string, args?: unknown[], wantArgs?: boolean): Result;
}

const MOST_CALLS = 40;
const MOST_TEXT = 4000;
const MOST_ROWS = 5000;
const MOST_DAYS = 400;

/** What a function takes, in order. A `context` is made whole first; the `zone` is the host's, not the caller's. */
export type Takes = 'text' | 'list' | 'record' | 'any' | 'context' | 'zone';

export const SIGNATURES: Readonly<Record<string, Record<string, readonly Takes[]>>> = {
  rank: {
    queue: ['list', 'record', 'zone'],
    order: ['list', 'record', 'zone'],
    fits: ['record', 'record', 'zone'],
    blocking: ['list', 'record', 'zone'],
    fit: ['record', 'record', 'zone'],
    reason: ['record', 'record', 'zone'],
    friction: ['record', 'record', 'zone'],
    defer: ['record', 'record', 'zone'],
    learned: ['record', 'any', 'any'],
    spread: ['record'],
  },
  place: { placeDay: ['record'], reflowDay: ['record'], renumber: ['list'] },
  intent: {
    split: ['text', 'context'],
    interpret: ['text', 'context'],
    read: ['text', 'context'],
    reconcile: ['any', 'text', 'context'],
    fromRow: ['record', 'context'],
    catFor: ['text'],
  },
  planner: {
    planned: ['record', 'context'],
    plan: ['list', 'context'],
    schedule: ['record', 'context'],
    topUp: ['record', 'list', 'context'],
    progress: ['record', 'record', 'context'],
    doneMinutes: ['record', 'context'],
    weeklyCostMin: ['record', 'context'],
    travelFor: ['list', 'any', 'any', 'context'],
    followFor: ['list', 'any', 'any', 'context'],
    followGoal: ['record', 'any', 'any', 'context'],
    followRule: ['record', 'record', 'any'],
    followTask: ['any', 'any', 'any', 'any', 'record', 'context'],
    seriesThrough: ['record', 'any'],
    seriesDates: ['record', 'any', 'any'],
    blockedBy: ['record', 'list', 'list'],
    checkpointState: ['record', 'any'],
    advise: ['text', 'record', 'context'],
  },
  message: {
    fromParse: ['text', 'context'],
    fromModel: ['any', 'text', 'context', 'record'],
    check: ['record', 'context'],
    decide: ['record', 'record'],
    answer: ['record', 'record', 'any'],
    operations: ['record', 'context', 'record'],
    summary: ['record'],
    matchTarget: ['record', 'list', 'context'],
  },
};

type Run = (...args: never[]) => unknown;
const built: Record<string, Record<string, Run>> = { rank, place, planner, intent, message };

const functions = new Map<string, { takes: readonly Takes[]; run: Run }>();
for (const [family, members] of Object.entries(SIGNATURES)) {
  for (const [name, takes] of Object.entries(members)) {
    const run = built[family]?.[name];
    if (run) functions.set(`${family}.${name}`, { takes, run });
  }
}

class BadArguments extends Error {}

/** One argument as the function wants it. Nothing given reads as empty; another kind of value is refused. */
function read(value: unknown, as: Takes, host: Host): unknown {
  if (as === 'zone') return host.zone;
  if (as === 'any') return value;
  const missing = value === undefined || value === null;
  if (as === 'text') {
    if (!missing && typeof value !== 'string') throw new BadArguments();
    return text(value, MOST_TEXT);
  }
  if (as === 'list') {
    if (!missing && !Array.isArray(value)) throw new BadArguments();
    const rows = list(value);
    return rows.length > MOST_ROWS ? rows.slice(0, MOST_ROWS) : rows;
  }
  if (!missing && !record(value)) throw new BadArguments();
  return as === 'context' ? readyContext(value, host) : (value ?? null);
}

/** An argument as it may travel back. */
function plain(value: unknown): unknown {
  const given = record(value);
  if (!given) return typeof value === 'function' ? null : value;
  return Object.fromEntries(
    Object.entries(given).filter(([key, each]) => key !== '__days' && typeof each !== 'function'),
  );
}

export function createEngine(given: Host): Engine {
  const host: Host = { zone: knownZone(given.zone), uid: () => given.uid() };
  return {
    call(fn, args = [], wantArgs = false) {
      const known = functions.get(fn);
      if (!known) return { error: `unknown function ${text(fn, 80)}` };
      try {
        const run = known.run as (...args: unknown[]) => unknown;
        const value = run(...known.takes.map((as, i) => read(args[i], as, host))) ?? null;
        return wantArgs ? { value, args: args.map(plain) } : { value };
      } catch {
        return { error: `bad arguments for ${fn}` };
      }
    },
  };
}

type DayFunction = (day: string) => number | null;

function dayFunction(table: unknown): DayFunction | null {
  const t = record(table);
  const from = dayNumber(t?.from);
  if (!t || from === null) return null;
  const values = list(t.v).slice(0, MOST_DAYS).map(finite);
  return (day) => values[(dayNumber(day) ?? Number.NaN) - from] ?? null;
}

/** Puts day functions back where an argument refers to day tables. */
function unpack(argument: unknown, tables: Map<string, DayFunction>): unknown {
  const given = record(argument);
  const days = record(given?.__days);
  if (!given || !days) return argument;
  const { __days, ...rest } = given;
  const whole: Loose = rest;
  for (const name of ['dailyCapacityMin', 'busyMinutesOn']) {
    const table = tables.get(text(record(days[name])?.ref, 80));
    if (table) whole[name] = table;
  }
  return whole;
}

/** The calls of a whole request {`zone`, `tables`, `calls`}, each to be run on its own. */
export function callsOf(body: unknown, uid: () => string): (() => Result)[] {
  const request = record(body) ?? {};
  const tables = new Map<string, DayFunction>();
  for (const [hash, table] of Object.entries(record(request.tables) ?? {}).slice(0, 2 * MOST_CALLS)) {
    const asked = dayFunction(table);
    if (asked) tables.set(hash, asked);
  }
  const engine = createEngine({ zone: knownZone(request.zone), uid });
  return list(request.calls)
    .slice(0, MOST_CALLS)
    .map((each) => () => {
      const call = record(each) ?? {};
      const args = list(call.args).map((argument) => unpack(argument, tables));
      return engine.call(text(call.fn, 80), args, call.wantArgs === true);
    });
}

/** The whole request in, the whole answer out: one result for each call, in their order. */
export function answer(body: unknown, uid: () => string): { results: Result[] } {
  return { results: callsOf(body, uid).map((run) => run()) };
}

/** Puts the engine into a page of its own, as tests do: the five globals and `TOLVEK_ENGINE_OPS`. */
export function install(target: object, host: Host): void {
  const engine = createEngine(host);
  const family = (name: string): Loose =>
    Object.fromEntries(
      Object.keys(SIGNATURES[name] ?? {}).map((fn) => [
        fn,
        (...args: unknown[]) => {
          const result = engine.call(`${name}.${fn}`, args);
          return 'error' in result ? null : result.value;
        },
      ]),
    );
  Object.assign(target, {
    TOLVEK_ENGINE_OPS: engine,
    TOLVEK_INTENT: { ...family('intent'), CHECKPOINT_STATES },
    TOLVEK_PLANNER: { ...family('planner'), HORIZON_DAYS },
    TOLVEK_MESSAGE: { ...family('message'), REPLAN_TEXT },
    TOLVEK_PLACE: family('place'),
    TOLVEK_RANK: family('rank'),
  });
}
