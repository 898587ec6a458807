// What can be done today and in which order: the engine's, with the person's own laid over it.

import type { Moment, Queue, RankItem } from '../../../server/engine/types.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { oncePerNews, oncePerPaint } from '../base/once.ts';
import { plural, t } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import { checkpointsAll } from '../core/milestones.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { ANCHORS, bucketOf, standsAside, type TaskRecord } from '../core/task.ts';
import { wbOn } from '../core/wellbeing.ts';
import { anchorNow } from '../day/cues.ts';
import { energyHigh, energyLow, lowByNight } from '../day/energy.ts';
import { daysOf } from './days.ts';
import { edgeList, nextEdge } from './edges.ts';
import { errandOf } from './errands.ts';
import { howLong, isOpen, isTimed, timedMin } from './measures.ts';
import { applyMyOrder, cooling } from './my-order.ts';
import { inCount } from './piece-names.ts';
import { hasBeen, timedState } from './timed.ts';

/** What a task waits for. Most tasks wait for nothing, and say so without asking the engine. */
export function taskBlocked(t: TaskRecord): { code: string; person: string; label: string } | null {
  if (!isOpen(t) || !(t.blocked || t.kind === 'waiting' || t.dependsOn?.length)) return null;
  if (!intentOn()) return null;
  // Of the other tasks only those it waits for matter, and the question travels.
  const refs = new Set(t.dependsOn?.map((wait) => String(wait.ref)));
  const awaited = S.tasks.filter((x) => refs.has(String(x.id)));
  return globalThis.TOLVEK_PLANNER?.blockedBy(t, awaited, checkpointsAll()) ?? null;
}

/** What lists and plans show. */
const standing = oncePerPaint((): TaskRecord[] => S.tasks.filter((t) => isOpen(t) && !standsAside(t)));

const openWhere = (waits: boolean): TaskRecord[] => {
  const today = todayStr();
  return standing().filter((t) => (t.snoozeUntil ?? '') > today === waits);
};

/** Every open task whichever its bucket, but for those put on a later day, and for what only carries a session. */
export const allOpen = (): TaskRecord[] => openWhere(false);

/** How much was put on later days, where any was. A habit is one thing, however many days it comes round on. */
export function aheadLine(): string {
  const ahead = new Set(openWhere(true).map((x) => (x.occurrence && x.goalId) || x.id)).size;
  return ahead ? t('v2.ch.nothingDueAhead', { tasks: plural('v2.unit.tasks', ahead) }) : '';
}

/** What the planner places: later days included. */
export const planTasks = oncePerPaint((): TaskRecord[] =>
  standing().filter((t) => bucketOf(t) === 'now' && !hasBeen(t)),
);

/** Open work by the days it is done on. */
export const workByDay = oncePerPaint((): ReadonlyMap<Day, TaskRecord[]> => {
  const days = new Map<Day, TaskRecord[]>();
  for (const t of planTasks())
    for (const day of daysOf(t).keys()) {
      const there = days.get(day);
      if (there) there.push(t);
      else days.set(day, [t]);
    }
  return days;
});

/** What is open and stands for a day, today unless said. */
export const workOn = (day: Day = todayStr()): readonly TaskRecord[] => workByDay().get(day) ?? [];

/** Today's candidates, in the order of the task list. */
export const queued = oncePerPaint((): TaskRecord[] =>
  allOpen().filter((t) => bucketOf(t) === 'now' && !hasBeen(t) && !taskBlocked(t)),
);

/** Whether a task can't be done in part. */
export function needsOneSitting(t: TaskRecord | null | undefined): boolean {
  if (!t) return false;
  if (typeof t.whole === 'boolean') return t.whole;
  return t.kind === 'travel' || !!t.link || !!errandOf(t);
}

/**
 * A task as the engine's ranking reads it. The fields stand in alphabetical order, here and in the moment: a question
 * about 2,000 tasks is then known again at the speed of the platform's own JSON.
 */
export function rankItem(t: TaskRecord): RankItem {
  const at = timedMin(t);
  const whole = needsOneSitting(t);
  const { left, sitting, trip } = howLong(t);
  return {
    anchor: t.anchor ?? null,
    blockMin: t.blockMin ?? null,
    created: t.created || 0,
    deadline: t.deadline ?? null,
    deferAt: t.deferAt ?? null,
    deferMin: Number.isFinite(t.deferMin) ? (t.deferMin as number) : null,
    deferrals: t.deferrals || 0,
    dueAt: t.dueAt ?? null,
    dueNow: timedState(t) === 'due',
    id: String(t.id),
    len: sitting,
    name: t.name || '',
    priority: t.priority || 0,
    // What can't be parted has to fit with the way there and back.
    size: whole ? left + 2 * trip : left,
    status: t.status ?? 'queued',
    timed: at !== null,
    timedAt: at,
    todayMinRaw: t.todayMin || 0,
    whole,
  };
}

/** The instant the engine is told. Cut to the minute, so that a minute's questions share one answer. */
export const rankNow = (): number =>
  globalThis.TOLVEK_ENGINE?.local ? Date.now() : Math.floor(Date.now() / 60_000) * 60_000;

/** Work is compared by its length alone, and never with itself: two of each length stand for all. */
function lengthsOf(tasks: readonly TaskRecord[]): Moment['others'] {
  const seen = new Map<number, number>();
  return tasks.flatMap((t) => {
    const m = howLong(t).sitting;
    const n = seen.get(m) ?? 0;
    seen.set(m, n + 1);
    return n < 2 ? [{ id: String(t.id), m }] : [];
  });
}

export const rankCtx = oncePerPaint((): Moment => {
  const today = todayStr();
  return {
    anchorNow: anchorNow(),
    anchors: [...ANCHORS],
    edges: edgeList(),
    energy: energyLow() ? 'low' : energyHigh() ? 'high' : null,
    nowMs: rankNow(),
    others: lengthsOf(planTasks().filter((t) => !(t.snoozeUntil && t.snoozeUntil > today))),
    prefLen: S.prefLen || 50,
    today,
    wbOn: wbOn(),
  };
});

/** The moment without the day's other work, which only a reason is worked out from. */
const justNow = (): Moment => ({ ...rankCtx(), others: [] });

/** The queue is asked about everything at once, so it is told no more than its order turns on. */
const queueItem = (t: TaskRecord): RankItem => {
  const item = rankItem(t);
  if (!item.timed) item.name = '';
  return item;
};

const NOTHING: Queue = { ids: [], fits: [], blocking: null };

const queueAnswer = oncePerNews(
  (): Queue & { guessed?: boolean } => {
    const engine = globalThis.TOLVEK_ENGINE;
    const since = engine?.mark() ?? 0;
    const list = queued();
    if (!list.length) return NOTHING;
    const answer = globalThis.TOLVEK_RANK?.queue(list.map(queueItem), justNow()) ?? NOTHING;
    return engine?.missed(since) ? { ...answer, guessed: true } : answer;
  },
  (answer) => !answer.guessed,
);

/** Whether the order stands in for an answer that hasn't come: then nothing that follows from it may be stored. */
export const orderGuessed = (): boolean => !!queueAnswer().guessed;

/** Today's candidates in working order. */
export const rankedQueue = oncePerNews(
  (): TaskRecord[] => {
    const left = new Map(queued().map((t) => [String(t.id), t]));
    const out: TaskRecord[] = [];
    for (const id of queueAnswer().ids) {
      const t = left.get(String(id));
      if (t && left.delete(String(id))) out.push(t);
    }
    // Without an engine on the page the oldest comes first, as the engine's client would have it.
    const rest = [...left.values()];
    if (!out.length) rest.sort((a, b) => (a.created ?? 0) - (b.created ?? 0));
    const counted = inCount([...out, ...rest], (t) => isTimed(t) || cooling(t));
    return steppedBack(applyMyOrder(counted));
  },
  () => !orderGuessed(),
);

/**
 * What has had its share of today stands behind the day's other work, and so does at once what was just put off, where the
 * engine's next answer will have it too.
 */
function steppedBack(list: TaskRecord[]): TaskRecord[] {
  const today = todayStr();
  const place = (t: TaskRecord) =>
    timedState(t) === 'upcoming' ? 3 : cooling(t) ? 2 : isTimed(t) || daysOf(t).has(today) ? 0 : 1;
  const places = list.map(place);
  return places.some(Boolean) ? [0, 1, 2, 3].flatMap((p) => list.filter((_, i) => places[i] === p)) : list;
}

/** Whether a task can be done before the next fixed thing. */
function fitsNow(): (t: TaskRecord) => boolean {
  const fits = new Set(queueAnswer().fits.map(String));
  return (t) => !globalThis.TOLVEK_RANK || fits.has(String(t.id));
}

/** The first of a list that can be done before the next fixed thing. */
export function firstFitting(list: readonly TaskRecord[]): TaskRecord | null {
  return list.find(fitsNow()) ?? null;
}

/** The fixed thing that nothing fits before. */
export const blockingEdge = (list: readonly TaskRecord[]): Queue['blocking'] =>
  list.length ? queueAnswer().blocking : null;

/** The one thing to do now: the first in the order of work that can be done before the next fixed thing. */
export const nextTask = oncePerPaint((): TaskRecord | null => firstFitting(rankedQueue()));

const FITS = [
  'fitFixedShort',
  'fitEnergyShort',
  'fitFixed',
  'fitMeal',
  'fitBed',
  'fitEnergy',
  'fitEnergyHigh',
] as const;

/** Why a task suits this moment: it ends before what comes next, or it asks no more than somebody has in them. */
export function wbReason(task: TaskRecord): string {
  const why = timedMin(task) !== null ? null : globalThis.TOLVEK_RANK?.reason(rankItem(task), rankCtx());
  const fits = FITS.find((name) => why?.key === `v2.wb.${name}`);
  if (!why || !fits) return '';
  if (fits === 'fitEnergy' && lowByNight()) return t('v2.sleep2.fitShortNight');
  const { time = 0, mins = 0, name = '' } = why;
  return t(`v2.wb.${fits}`, { time: fmtHm(time), mins: fmtHm(mins), name: name || t('v2.fit.fixedThing') });
}

/** To get ready for what comes next. */
const READY_MIN = 5;
const SHORTEST_MIN = 10;

/**
 * How long the next sitting of a task may run: its length, ending before the next edge. Until the engine has said so,
 * and without a network, at least nothing runs on into an appointment that is known here.
 */
export function fitMinutes(t: TaskRecord, length = howLong(t).sitting): number {
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  const fit = globalThis.TOLVEK_RANK?.fit({ ...rankItem(t), len: length }, justNow());
  const minutes = typeof fit === 'number' && fit > 0 ? fit : length;
  if (!engine?.missed(since) || needsOneSitting(t)) return minutes;
  const edge = nextEdge(
    t,
    edgeList().filter(({ kind }) => kind === 'fixed'),
  );
  if (!edge) return minutes;
  const room = Math.floor((edge.mins - READY_MIN) / 5) * 5;
  return Math.min(minutes, Math.max(SHORTEST_MIN, room));
}
