// What the order of work is decided by: how long a task can still wait, and how much room there is before
// the next thing of the day. Tasks and the moment are read here once, so that the rules see sound values only.

import { clockMinute, dayNumber, localNow } from '../days.ts';
import type { Cue } from '../types.ts';
import { finite, idText, list, oneOf, positive, record, records, text } from '../values.ts';

export const CUES: readonly Cue[] = ['breakfast', 'morning', 'midday', 'afternoon', 'dinner', 'evening'];

const DAY_MIN = 1440;
const MOST_A_DAY = 240; // nobody does more of one thing in a day
const LAST_END = 22 * 60; // the hour at which a deadline's day ends
const READY_MIN = 5; // to get ready for a fixed thing
const SPEAKS_FOR_ITSELF = 15; // a meal or bedtime nearer than this has its own notice

export interface Item {
  id: string;
  name: string;
  open: boolean;
  priority: 1 | 2 | 3;
  typedPriority: number | null;
  created: number;
  deferAt: number | null;
  deferMin: number;
  deferrals: number;
  deadline: number | null;
  cutoff: number | null; // minutes since 1970, local
  anchor: Cue | null;
  len: number | null;
  size: number | null;
  blockLeft: number | null;
  timed: boolean;
  timedAt: number | null;
  dueNow: boolean;
  whole: boolean;
}

export interface ReadEdge {
  at: number | null;
  mins: number;
  kind: 'fixed' | 'meal' | 'bed';
  name: string;
  room: number;
}

export interface ReadMoment {
  nowMs: number;
  now: number; // minutes since 1970, local
  today: number;
  prefLen: number;
  anchorNow: number; // place in the day's cues, -1 for none
  cues: string[];
  edges: ReadEdge[];
  energy: 'low' | 'high' | null;
  wellbeing: boolean;
  others: { id: string; mins: number }[];
}

export function readItem(value: unknown): Item | null {
  const t = record(value);
  if (!t || idText(t.id) === '') return null;
  const typed = finite(t.priority);
  const due = /^(\d{4}-\d\d-\d\d)[T ](\d\d:\d\d)/.exec(text(t.dueAt));
  const dueDay = dayNumber(due?.[1]);
  const dueMinute = clockMinute(due?.[2]);
  return {
    id: idText(t.id),
    name: text(t.name),
    open: t.status !== 'done' && t.status !== 'paused',
    priority: typed === 1 || typed === 3 ? typed : 2,
    typedPriority: typed,
    created: finite(t.created) ?? 0,
    deferAt: positive(t.deferAt),
    deferMin: finite(t.deferMin) ?? 120,
    deferrals: Math.max(0, finite(t.deferrals) ?? 0),
    deadline: dayNumber(t.deadline),
    cutoff: dueDay === null || dueMinute === null ? null : dueDay * DAY_MIN + dueMinute,
    anchor: oneOf(t.anchor, CUES),
    len: positive(t.len),
    size: positive(t.size),
    blockLeft: finite(t.blockLeft),
    timed: t.timed === true,
    timedAt: finite(t.timedAt),
    dueNow: t.dueNow === true,
    whole: t.whole === true,
  };
}

export function readItems(value: unknown): Item[] {
  const items = new Map<string, Item>();
  for (const each of records(value)) {
    const item = readItem(each);
    if (item && !items.has(item.id)) items.set(item.id, item);
  }
  return [...items.values()];
}

export function readMoment(value: unknown, zone: string): ReadMoment {
  const m = record(value) ?? {};
  const nowMs = finite(m.nowMs) ?? 0;
  const local = localNow(nowMs, zone) ?? { day: 0, minute: 0 };
  const anchors = list(m.anchors).map((c) => text(c, 40));
  const cues = anchors.length > 0 ? anchors : [...CUES];
  const edges: ReadEdge[] = [];
  for (const e of records(m.edges)) {
    const mins = finite(e.mins);
    const kind = oneOf(e.kind, ['fixed', 'meal', 'bed']);
    if (mins === null || !kind) continue;
    const room = mins - (finite(e.buffer) ?? (kind === 'fixed' ? READY_MIN : 0));
    edges.push({ at: finite(e.at), mins, kind, name: text(e.name), room });
  }
  return {
    nowMs,
    now: local.day * DAY_MIN + local.minute,
    today: dayNumber(m.today) ?? local.day,
    prefLen: positive(m.prefLen) ?? 50,
    anchorNow: cues.indexOf(text(m.anchorNow)),
    cues,
    edges,
    energy: oneOf(m.energy, ['low', 'high']),
    wellbeing: m.wbOn === true,
    others: records(m.others).flatMap((o) => {
      const mins = positive(o.m);
      return mins === null ? [] : [{ id: idText(o.id), mins }];
    }),
  };
}

export const lengthOf = (item: Item, moment: ReadMoment): number => item.len ?? moment.prefLen;

/**
 * Minutes until the last start that still gets the work done, null without an end ahead. An end that has passed
 * sets nothing: there is nothing left to miss.
 */
export function slack(item: Item, moment: ReadMoment): number | null {
  let end = item.cutoff !== null && item.cutoff > moment.now ? item.cutoff : null;
  if (item.deadline !== null) {
    const last = item.deadline * DAY_MIN + LAST_END;
    if (last > moment.now && (end === null || last < end)) end = last;
  }
  if (end === null) return null;
  const work = Math.max(0, item.blockLeft ?? item.size ?? lengthOf(item, moment));
  const daysBefore = Math.max(0, Math.ceil(work / MOST_A_DAY) - 1);
  return end - daysBefore * DAY_MIN - (work - daysBefore * MOST_A_DAY) - moment.now;
}

/** Some end has gone by, and none lies ahead. */
export function endPassed(item: Item, moment: ReadMoment): boolean {
  return (item.deadline !== null || item.cutoff !== null) && slack(item, moment) === null;
}

const isItself = (edge: ReadEdge, item: Item): boolean =>
  item.timed && edge.at !== null && edge.at === item.timedAt && edge.name === item.name;

/** The fixed thing that leaves the task least room. */
export function nearestFixed(item: Item, moment: ReadMoment): ReadEdge | null {
  return least(moment.edges.filter((e) => e.kind === 'fixed' && !isItself(e, item)));
}

/** What leaves the task least room: a fixed thing, or, while wellbeing is on, a meal or bedtime. */
export function nearestEdge(item: Item, moment: ReadMoment): ReadEdge | null {
  return least(
    moment.edges.filter((e) =>
      e.kind === 'fixed' ? !isItself(e, item) : moment.wellbeing && e.room >= SPEAKS_FOR_ITSELF,
    ),
  );
}

const least = (edges: ReadEdge[]): ReadEdge | null =>
  edges.reduce<ReadEdge | null>((best, e) => (best === null || e.room < best.room ? e : best), null);
