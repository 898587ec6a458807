// The planning engine: one map of functions, and the ways to call it. It has no clock, no storage and no network:
// the moment comes with every call, the zone and new ids from the host.

import { type Host, readyContext } from './context.ts';
import { dayNumber } from './days.ts';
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
import { type Loose, list, record, tableOf, text } from './values.ts';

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

export const MOST_CALLS = 40;
const MOST_DAYS = 400;

/** The form that an argument must have, and how it is read. Nothing given reads as empty. */
export interface Takes {
  is(value: unknown): unknown;
  read(value: unknown, host: Host): unknown;
}
const ANY: Takes = { is: () => true, read: (value) => value };
const TEXT: Takes = { is: (value) => typeof value === 'string', read: (value) => text(value) };
const LIST: Takes = { is: Array.isArray, read: (value) => list(value) };
const RECORD: Takes = { is: record, read: (value) => record(value) ?? {} };
export const CONTEXT: Takes = { is: record, read: readyContext };
const ITEMS: Takes = { is: Array.isArray, read: readItems };
const ITEM: Takes = { is: record, read: readItem };
const MOMENT: Takes = { is: record, read: (value, host) => readMoment(value, host.zone) };
type Asked = readonly [run: (...args: never[]) => unknown, ...takes: Takes[]];

/** Everything the engine can be asked, and what each function takes, in order. */
export const FUNCTIONS = {
  rank: {
    queue: [queue, ITEMS, MOMENT],
    order: [order, ITEMS, MOMENT],
    fits: [fits, ITEM, MOMENT],
    blocking: [blocking, ITEMS, MOMENT],
    fit: [fit, ITEM, MOMENT],
    reason: [reason, ITEM, MOMENT],
    friction: [friction, ITEM, MOMENT],
    defer: [defer, ITEM, MOMENT],
    learned: [learned, RECORD, ANY, ANY],
    spread: [spread, RECORD],
  },
  place: {
    placeDay: [placeDay, RECORD],
    reflowDay: [reflowDay, RECORD],
    renumber: [renumber, LIST],
  },
  intent: {
    split: [inAnyLanguage(intent.split), TEXT, CONTEXT],
    interpret: [inAnyLanguage(intent.interpret), TEXT, CONTEXT],
    read: [inAnyLanguage(intent.read), TEXT, CONTEXT],
    reconcile: [intent.reconcile, ANY, TEXT, CONTEXT],
    fromRow: [intent.fromRow, RECORD, CONTEXT],
    catFor: [intent.catFor, TEXT],
  },
  planner: {
    planned: [planned, RECORD, CONTEXT],
    plan: [plan, LIST, CONTEXT],
    schedule: [schedule, RECORD, CONTEXT],
    topUp: [topUp, RECORD, LIST, CONTEXT],
    progress: [progress, RECORD, RECORD, CONTEXT],
    doneMinutes: [doneMinutes, RECORD, CONTEXT],
    weeklyCostMin: [weeklyCostMin, RECORD, CONTEXT],
    travelFor: [travelFor, LIST, ANY, ANY, CONTEXT],
    followFor: [followFor, LIST, ANY, ANY, CONTEXT],
    followGoal: [followGoal, RECORD, ANY, ANY, CONTEXT],
    followRule: [followRule, RECORD, RECORD, ANY],
    followTask: [followTask, ANY, ANY, ANY, ANY, RECORD, CONTEXT],
    seriesThrough: [seriesThrough, RECORD, ANY],
    seriesDates: [seriesDates, RECORD, ANY, ANY],
    blockedBy: [blockedBy, RECORD, LIST, LIST],
    checkpointState: [checkpointState, RECORD, ANY],
  },
  message: {
    fromParse: [inPieces(message.fromParse), TEXT, CONTEXT],
    fromModel: [message.fromModel, ANY, TEXT, CONTEXT, RECORD],
    check: [message.check, RECORD, CONTEXT],
    decide: [message.decide, RECORD, RECORD],
    answer: [message.answer, RECORD, RECORD, ANY],
    operations: [message.operations, RECORD, CONTEXT, RECORD],
    summary: [message.summary, RECORD],
    matchTarget: [message.matchTarget, RECORD, LIST, CONTEXT],
  },
} as const satisfies Record<string, Record<string, Asked>>;

const named = new Map<string, Asked>(
  Object.entries(FUNCTIONS).flatMap(([family, members]) =>
    Object.entries(members).map(([name, asked]) => [`${family}.${name}`, asked]),
  ),
);

export function createEngine(host: Host): Engine {
  return {
    call(fn, args = [], wantArgs = false) {
      const asked = named.get(fn);
      if (!asked) return { error: `unknown function ${text(fn, 80)}` };
      const [run, ...takes] = asked;
      const refused = { error: `bad arguments for ${fn}` };
      if (takes.some(({ is }, i) => args[i] !== undefined && args[i] !== null && !is(args[i])))
        return refused;
      try {
        const value = run(...(takes.map(({ read }, i) => read(args[i], host)) as never[])) ?? null;
        return wantArgs ? { value, args } : { value };
      } catch {
        return refused;
      }
    },
  };
}

type DayFunction = (day: string) => unknown;

/** A table of days as the function it was made of. Outside it, and without a first day, nothing is known. */
const dayFunction = (table: unknown): DayFunction => {
  const { from, v } = record(table) ?? {};
  const first = dayNumber(from) ?? Number.NaN;
  const values = list(v, MOST_DAYS);
  return (day) => values[(dayNumber(day) ?? Number.NaN) - first];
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
  const given = [...tableOf(request.tables)].slice(0, 2 * MOST_CALLS);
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
