// The planning engine: one map of functions, and the ways to call it. It has no clock, no storage and no network:
// the moment comes with every call, the zone and new ids from the host.

import { type Host, readyContext } from './context.ts';
import { dayNumber, knownZone } from './days.ts';
import { intent } from './intent/index.ts';
import { message } from './message/index.ts';
import { placeDay, reflowDay, renumber } from './place.ts';
import {
  blockedBy,
  checkpointState,
  followFor,
  followGoal,
  followRule,
  followTask,
  travelFor,
} from './plan/around.ts';
import { topUp } from './plan/commitment.ts';
import { weeklyCostMin } from './plan/cost.ts';
import { schedule } from './plan/deal.ts';
import { plan, planned } from './plan/planned.ts';
import { doneMinutes, progress } from './plan/progress.ts';
import { seriesDates, seriesThrough } from './plan/rhythm.ts';
import { defer, fit, friction, learned, reason } from './rank/fit.ts';
import { readItem, readItems, readMoment } from './rank/measures.ts';
import { blocking, fits, order, queue } from './rank/queue.ts';
import { spread } from './rank/spread.ts';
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
type Asked = readonly [run: (...args: never[]) => unknown, ...takes: Takes[]];

/** Everything the engine can be asked, and what each function takes, in order. */
export const FUNCTIONS = {
  rank: {
    queue: [queue, 'items', 'moment'],
    order: [order, 'items', 'moment'],
    fits: [fits, 'item', 'moment'],
    blocking: [blocking, 'items', 'moment'],
    fit: [fit, 'item', 'moment'],
    reason: [reason, 'item', 'moment'],
    friction: [friction, 'item', 'moment'],
    defer: [defer, 'item', 'moment'],
    learned: [learned, 'record', 'any', 'any'],
    spread: [spread, 'record'],
  },
  place: {
    placeDay: [placeDay, 'record'],
    reflowDay: [reflowDay, 'record'],
    renumber: [renumber, 'list'],
  },
  intent: {
    split: [inAnyLanguage(intent.split), 'text', 'context'],
    interpret: [inAnyLanguage(intent.interpret), 'text', 'context'],
    read: [inAnyLanguage(intent.read), 'text', 'context'],
    reconcile: [intent.reconcile, 'any', 'text', 'context'],
    fromRow: [intent.fromRow, 'record', 'context'],
    catFor: [intent.catFor, 'text'],
  },
  planner: {
    planned: [planned, 'record', 'context'],
    plan: [plan, 'list', 'context'],
    schedule: [schedule, 'record', 'context'],
    topUp: [topUp, 'record', 'list', 'context'],
    progress: [progress, 'record', 'record', 'context'],
    doneMinutes: [doneMinutes, 'record', 'context'],
    weeklyCostMin: [weeklyCostMin, 'record', 'context'],
    travelFor: [travelFor, 'list', 'any', 'any', 'context'],
    followFor: [followFor, 'list', 'any', 'any', 'context'],
    followGoal: [followGoal, 'record', 'any', 'any', 'context'],
    followRule: [followRule, 'record', 'record', 'any'],
    followTask: [followTask, 'any', 'any', 'any', 'any', 'record', 'context'],
    seriesThrough: [seriesThrough, 'record', 'any'],
    seriesDates: [seriesDates, 'record', 'any', 'any'],
    blockedBy: [blockedBy, 'record', 'list', 'list'],
    checkpointState: [checkpointState, 'record', 'any'],
  },
  message: {
    fromParse: [inPieces(message.fromParse), 'text', 'context'],
    fromModel: [message.fromModel, 'any', 'text', 'context', 'record'],
    check: [message.check, 'record', 'context'],
    decide: [message.decide, 'record', 'record'],
    answer: [message.answer, 'record', 'record', 'any'],
    operations: [message.operations, 'record', 'context', 'record'],
    summary: [message.summary, 'record'],
    matchTarget: [message.matchTarget, 'record', 'list', 'context'],
  },
} as const satisfies Record<string, Record<string, Asked>>;

const named = new Map<string, Asked>(
  Object.entries(FUNCTIONS).flatMap(([family, members]) =>
    Object.entries(members).map(([name, asked]) => [`${family}.${name}`, asked]),
  ),
);

class BadArguments extends Error {}

const formOf = (value: unknown): Form | null =>
  typeof value === 'string' ? 'text' : Array.isArray(value) ? 'list' : record(value) && 'record';

const read = (value: unknown, as: Takes, host: Host): unknown => {
  const [form, reader] = READERS[as];
  if (form !== null && value !== undefined && value !== null && formOf(value) !== form)
    throw new BadArguments();
  return reader(value, host);
};

export function createEngine(given: Host): Engine {
  const host: Host = { zone: knownZone(given.zone), uid: given.uid };
  return {
    call(fn, args = [], wantArgs = false) {
      const asked = named.get(fn);
      if (!asked) return { error: `unknown function ${text(fn, 80)}` };
      const [run, ...takes] = asked;
      try {
        const value = run(...(takes.map((as, i) => read(args[i], as, host)) as never[])) ?? null;
        return wantArgs ? { value, args } : { value };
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

/** Puts the function of a day back where an argument refers to its table. */
const unpack = (argument: unknown, tables: Map<string, DayFunction>): unknown => {
  const days = record(record(argument)?.__days);
  if (!days) return argument;
  const { __days, ...whole } = argument as Loose;
  return { ...whole, dailyCapacityMin: tables.get(text(record(days.dailyCapacityMin)?.ref, 80)) };
};

/** The calls of a whole request {`zone`, `tables`, `calls`}, each to be run on its own. */
export const callsOf = (body: unknown, uid: () => string): (() => Result)[] => {
  const request = record(body) ?? {};
  const given = Object.entries(record(request.tables) ?? {}).slice(0, 2 * MOST_CALLS);
  const tables = new Map(given.map(([hash, table]) => [hash, dayFunction(table)]));
  const engine = createEngine({ zone: text(request.zone), uid });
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
