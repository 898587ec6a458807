// What the order of work is decided by: how long a task can still wait, and how much room there is before
// the next thing of the day. Tasks and the moment are read here once, so that the rules see sound values only.

import { CUES } from '../constants.ts';
import { cutoffMinute, DAY_MIN, dayNumber, localNow } from '../days.ts';
import { ceil, finite, idText, list, max, min, oneOf, positive, record, records, text } from '../values.ts';

const MOST_A_DAY = 240; // nobody does more of one thing in a day
const LAST_END = 22 * 60; // the hour at which a deadline's day ends
const READY_MIN = 5; // to get ready for a fixed thing
const SPEAKS_FOR_ITSELF = 15; // a meal or bedtime nearer than this has its own notice

export type Item = ReturnType<typeof readItem>;
export const readItem = (value: unknown) => {
  const t = record(value) ?? {};
  const lastDay = dayNumber(t.deadline);
  const deferAt = positive(t.deferAt) ?? 0;
  const deferrals = max(0, finite(t.deferrals) ?? 0);
  return {
    id: idText(t.id),
    name: text(t.name),
    open: t.status !== 'done' && t.status !== 'paused',
    priority: (t.priority === 1 || t.priority === 3 ? t.priority : 2) as 1 | 2 | 3,
    created: finite(t.created) ?? 0,
    deferAt,
    deferrals,
    /** When it may be offered again. A count of 0 means that the task was made easier since. */
    backAt: deferrals > 0 && deferAt > 0 ? deferAt + (finite(t.deferMin) ?? 120) * 60_000 : 0,
    /** The minutes since 1970 at which its hour and its last day are over, local. */
    ends: [cutoffMinute(t.dueAt), lastDay === null ? null : lastDay * DAY_MIN + LAST_END].flatMap(
      (end) => end ?? [],
    ),
    cue: CUES.indexOf(t.anchor as never), // -1: at any time of day
    len: positive(t.len),
    size: positive(t.size),
    blockLeft: finite(t.blockLeft),
    /** The minute of the day that an appointment has. */
    at: t.timed === true ? finite(t.timedAt) : null,
    dueNow: t.dueNow === true,
    whole: t.whole === true,
  };
};

/** One without an id could not be named in the answer. */
export const readItems = (value: unknown): Item[] =>
  list(value)
    .map(readItem)
    .filter(({ id }) => id !== '');

export type Edge = ReturnType<typeof readEdge>[number];
const readEdge = (value: unknown) => {
  const e = record(value) ?? {};
  const mins = finite(e.mins);
  const kind = oneOf(e.kind, ['fixed', 'meal', 'bed']);
  if (mins === null || kind === null) return [];
  const room = mins - (finite(e.buffer) ?? (kind === 'fixed' ? READY_MIN : 0));
  return [{ at: finite(e.at), mins, kind, name: text(e.name), room }];
};

export type Now = ReturnType<typeof readMoment>;
export const readMoment = (value: unknown, zone: string) => {
  const m = record(value) ?? {};
  const nowMs = finite(m.nowMs) ?? 0;
  const { day, minute } = localNow(nowMs, zone) ?? { day: 0, minute: 0 };
  return {
    nowMs,
    minute,
    now: day * DAY_MIN + minute, // minutes since 1970, local
    prefLen: positive(m.prefLen) ?? 50,
    cue: CUES.indexOf(m.anchorNow as never),
    // What leaves least room first; meals and bedtime only while wellbeing is on.
    edges: records(m.edges)
      .flatMap(readEdge)
      .filter((e) => e.kind === 'fixed' || (m.wbOn === true && e.room >= SPEAKS_FOR_ITSELF))
      .sort((a, b) => a.room - b.room),
    energy: oneOf(m.energy, ['low', 'high']),
    others: records(m.others).map((o) => ({ id: idText(o.id), mins: positive(o.m) ?? 0 })),
  };
};

export const lengthOf = (item: Item, moment: Now): number => item.len ?? moment.prefLen;
export const sizeOf = (item: Item, moment: Now): number => item.size ?? lengthOf(item, moment);

/**
 * Minutes until the last start that still gets the work done, without end where there is none ahead. An end that has
 * passed sets nothing: there is nothing left to miss.
 */
export const slack = (item: Item, moment: Now): number => {
  const end = min(...item.ends.filter((end) => end > moment.now));
  const work = max(0, item.blockLeft ?? sizeOf(item, moment));
  const daysBefore = max(0, ceil(work / MOST_A_DAY) - 1);
  return end - daysBefore * DAY_MIN - (work - daysBefore * MOST_A_DAY) - moment.now;
};

/** What leaves the task least room; it is not in its own way. */
export const nearestEdge = (item: Item, { edges }: Now, onlyFixed = false): Edge | undefined =>
  edges.find((e) =>
    e.kind === 'fixed' ? item.at === null || e.at !== item.at || e.name !== item.name : !onlyFixed,
  );
