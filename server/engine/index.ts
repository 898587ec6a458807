// The planning engine: one map of functions, and the ways to call it. It has no clock, no storage and no network:
// the moment comes with every call, the zone and new ids from the host.

import { type Host, readyContext } from './context.ts';
import { dayNumber, knownZone } from './days.ts';
import { intent } from './intent/index.ts';
import { message } from './message/index.ts';
import * as place from './place.ts';
import * as planner from './plan/index.ts';
import * as rank from './rank/index.ts';
import { readItem, readItems, readMoment } from './rank/measures.ts';
import { inAnyLanguage, inPieces } from './speech/index.ts';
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
const MOST_DAYS = 400;

type Form = 'text' | 'list' | 'record';

/** How an argument is read, and the form it must have. Nothing given reads as empty; another form is refused. */
const READERS = {
  any: [null, (value: unknown) => value],
  text: ['text', (value: unknown) => text(value)],
  list: ['list', (value: unknown) => list(value)],
  record: ['record', (value: unknown) => record(value) ?? {}],
  context: ['record', readyContext],
  items: ['list', readItems],
  item: ['record', readItem],
  moment: ['record', (value: unknown, host: Host) => readMoment(value, host.zone)],
} as const satisfies Record<string, readonly [Form | null, (value: unknown, host: Host) => unknown]>;
export type Takes = keyof typeof READERS;

const FAMILIES = {
  rank,
  place,
  intent: {
    ...intent,
    split: inAnyLanguage(intent.split),
    interpret: inAnyLanguage(intent.interpret),
    read: inAnyLanguage(intent.read),
  },
  planner,
  message: { ...message, fromParse: inPieces(message.fromParse) },
};

/** Everything the engine can be asked, and what each function takes, in order. */
export const SIGNATURES: {
  readonly [F in keyof typeof FAMILIES]: Record<keyof (typeof FAMILIES)[F], string>;
} = {
  rank: {
    queue: 'items moment',
    order: 'items moment',
    fits: 'item moment',
    blocking: 'items moment',
    fit: 'item moment',
    reason: 'item moment',
    friction: 'item moment',
    defer: 'item moment',
    learned: 'record any any',
    spread: 'record',
  },
  place: { placeDay: 'record', reflowDay: 'record', renumber: 'list' },
  intent: {
    split: 'text context',
    interpret: 'text context',
    read: 'text context',
    reconcile: 'any text context',
    fromRow: 'record context',
    catFor: 'text',
  },
  planner: {
    planned: 'record context',
    plan: 'list context',
    schedule: 'record context',
    topUp: 'record list context',
    progress: 'record record context',
    doneMinutes: 'record context',
    weeklyCostMin: 'record context',
    travelFor: 'list any any context',
    followFor: 'list any any context',
    followGoal: 'record any any context',
    followRule: 'record record any',
    followTask: 'any any any any record context',
    seriesThrough: 'record any',
    seriesDates: 'record any any',
    blockedBy: 'record list list',
    checkpointState: 'record any',
  },
  message: {
    fromParse: 'text context',
    fromModel: 'any text context record',
    check: 'record context',
    decide: 'record record',
    answer: 'record record any',
    operations: 'record context record',
    summary: 'record',
    matchTarget: 'record list context',
  },
};

type Run = (...args: unknown[]) => unknown;
const functions = new Map<string, { takes: readonly Takes[]; run: Run }>();
for (const [family, members] of Object.entries(SIGNATURES)) {
  const built = FAMILIES[family as keyof typeof FAMILIES] as unknown as Record<string, Run>;
  for (const [name, takes] of Object.entries(members)) {
    functions.set(`${family}.${name}`, { takes: takes.split(' ') as Takes[], run: built[name]! });
  }
}

class BadArguments extends Error {}

const formOf = (value: unknown): Form | null =>
  typeof value === 'string' ? 'text' : Array.isArray(value) ? 'list' : record(value) && 'record';

const read = (value: unknown, as: Takes, host: Host): unknown => {
  const [form, reader] = READERS[as];
  if (form !== null && value !== undefined && value !== null && formOf(value) !== form)
    throw new BadArguments();
  return reader(value, host);
};

/** An argument as it may travel back. */
const plain = (value: unknown): unknown => {
  const given = record(value);
  if (!given) return typeof value === 'function' ? null : value;
  return Object.fromEntries(
    Object.entries(given).filter(([key, each]) => key !== '__days' && typeof each !== 'function'),
  );
};

export function createEngine(given: Host): Engine {
  const host: Host = { zone: knownZone(given.zone), uid: () => given.uid() };
  return {
    call(fn, args = [], wantArgs = false) {
      const known = functions.get(fn);
      if (!known) return { error: `unknown function ${text(fn, 80)}` };
      try {
        const value = known.run(...known.takes.map((as, i) => read(args[i], as, host))) ?? null;
        return wantArgs ? { value, args: args.map(plain) } : { value };
      } catch {
        return { error: `bad arguments for ${fn}` };
      }
    },
  };
}

type DayFunction = (day: string) => number | null;

/** A table of days as the function it was made of. Outside it, and without a first day, nothing is known. */
const dayFunction = (table: unknown): DayFunction => {
  const t = record(table);
  const from = dayNumber(t?.from) ?? Number.NaN;
  const values = list(t?.v, MOST_DAYS).map(finite);
  return (day) => values[(dayNumber(day) ?? Number.NaN) - from] ?? null;
};

/** Puts day functions back where an argument refers to day tables. */
const unpack = (argument: unknown, tables: Map<string, DayFunction>): unknown => {
  const days = record(record(argument)?.__days);
  if (!days) return argument;
  const { __days, ...whole } = argument as Loose;
  for (const name of ['dailyCapacityMin', 'busyMinutesOn']) {
    const table = tables.get(text(record(days[name])?.ref, 80));
    if (table) whole[name] = table;
  }
  return whole;
};

/** The calls of a whole request {`zone`, `tables`, `calls`}, each to be run on its own. */
export const callsOf = (body: unknown, uid: () => string): (() => Result)[] => {
  const request = record(body) ?? {};
  const given = Object.entries(record(request.tables) ?? {}).slice(0, 2 * MOST_CALLS);
  const tables = new Map(given.map(([hash, table]) => [hash, dayFunction(table)]));
  const engine = createEngine({ zone: knownZone(request.zone), uid });
  return list(request.calls, MOST_CALLS).map((each) => () => {
    const call = record(each) ?? {};
    const args = list(call.args).map((argument) => unpack(argument, tables));
    return engine.call(text(call.fn, 80), args, call.wantArgs === true);
  });
};

/** The whole request in, the whole answer out: one result for each call, in their order. */
export const answer = (body: unknown, uid: () => string): { results: Result[] } => {
  return { results: callsOf(body, uid).map((run) => run()) };
};
