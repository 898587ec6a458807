// What is already spoken for today, and what the next sitting must end before.

import type { Edge } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { oncePerPaint } from '../base/once.ts';
import { isRecord } from '../base/records.ts';
import { t as text } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { standsAside, type TaskRecord } from '../core/task.ts';
import { wbPriority } from '../core/wellbeing.ts';
import { fixedIsOver } from '../day/attended.ts';
import { mealSpans } from '../day/meals.ts';
import { bedMin } from '../day/sleep-plan.ts';
import { classesOnDay, fixedLabel, fixedSpan, keptFree, type Span } from '../day/timetable.ts';
import { agreedPlansOn } from './agreed.ts';
import { isOpen, placeMinutes, whenIs } from './measures.ts';
import { taskSpan } from './timed.ts';

export interface Commitment extends Span {
  name: string;
  kind: 'commitment' | 'kept' | 'meal';
  label?: string;
  span?: string;
  fid?: string | null;
  taskId?: string;
  /** That day of it was done or missed, or won't take place: nothing has to make way for it any more. */
  over?: boolean;
  /** It began the day before, and this is the rest of it. */
  rest?: true;
  /** Where it ends, when that is past midnight. */
  ends?: number;
}

/** Edges further ahead than this decide nothing. */
const AHEAD_MIN = 240;

const DAY_MIN = 1440;
/** What has its own time takes at least so long. */
export const SHORTEST_MIN = 15;

const blockOf = (t: TaskRecord, from: number): Commitment => ({
  from,
  to: from + Math.max(SHORTEST_MIN, placeMinutes(t)),
  name: t.name,
  kind: 'commitment',
  span: taskSpan(t),
  taskId: String(t.id),
});

/** Tasks that go on past midnight: there is seldom one, and every day asks. */
const late = oncePerPaint(() =>
  S.tasks.flatMap((t) => {
    const { day, at } = isOpen(t) && !standsAside(t) ? whenIs(t) : { day: '', at: null };
    const block = at === null ? null : blockOf(t, at);
    return block && block.to > DAY_MIN ? [{ ...block, day }] : [];
  }),
);

/** What began the day before and goes on into this one, with the minutes that it has here. */
export function restOn(day: Day): Commitment[] {
  const before = addDayStr(day, -1);
  const plans = agreedPlansOn(before).map((plan) => ({
    ...plan,
    kind: 'commitment' as const,
  }));
  return [...late().filter((c) => c.day === before), ...plans]
    .filter((c) => c.to > DAY_MIN)
    .map((c) => {
      const to = c.to - DAY_MIN;
      return { ...c, from: 0, to, span: text('v2.cal.span', { from: zhm(0), to: zhm(to) }), rest: true };
    });
}

/** Everything on a day that has its own time, in minutes from the day's midnight. */
export const commitmentsOn = (day: Day = todayStr()): Commitment[] =>
  day === todayStr() ? [...todays()] : allOn(day);

/** A screen asks for today's again and again. */
const todays = oncePerPaint(() => allOn(todayStr()));

/** What has its own time and goes on now. */
export const goingOn = (minute = nowMin()): Commitment[] =>
  todays().filter(({ from, to, over }) => !over && from <= minute && minute < to);

function allOn(day: Day): Commitment[] {
  const out: Commitment[] = [];
  for (const e of classesOnDay(day)) {
    const from = hhmmToMin(e.start);
    const to = hhmmToMin(e.end);
    if (from === null || to === null || to <= from) continue;
    const kept = keptFree(e);
    // What is kept free every week is changed there. A day off is taken back where it stands.
    const fid = kept && !e.kept.date ? null : String(e.id);
    const kind = kept ? 'kept' : 'commitment';
    const over = !kept && fixedIsOver(e, day);
    out.push({
      from,
      to,
      name: e.name,
      kind,
      label: fixedLabel(e),
      span: fixedSpan(e),
      fid,
      ...(over && { over }),
      ...(e.to > to && e.to - from < DAY_MIN && { ends: e.to }),
    });
  }
  for (const t of S.tasks) {
    if (!isOpen(t) || standsAside(t)) continue;
    const { day: on, at } = whenIs(t);
    if (at !== null && on === day) out.push(blockOf(t, at));
  }
  for (const plan of agreedPlansOn(day)) out.push({ ...plan, kind: 'commitment' });
  out.push(...restOn(day));
  for (const meal of mealSpans(day)) out.push({ ...meal, kind: 'meal' });
  return out;
}

/** To get one's things together. */
const READY_MIN = 5;

/** What has to stay free before something that is elsewhere. Where a reminder to leave stands, that is said by it. */
function travelBuffer({ fid }: Commitment): { buffer?: number } {
  const today = todayStr();
  const entry = fid && classesOnDay(today).find(({ id }) => String(id) === fid);
  const { minutes, buffer } = entry && isRecord(entry.travel) ? entry.travel : {};
  const leaves = (task: TaskRecord) =>
    task.kind === 'travel' && !task.back && String(task.travelFor) === fid && isOpen(task);
  if (!(Number(minutes) > 0) || S.tasks.some((task) => leaves(task) && whenIs(task).day === today)) return {};
  return { buffer: READY_MIN + Math.round(Number(minutes)) + (Math.round(Number(buffer)) || 0) };
}

/** The edges of today that still lie ahead. */
export const edgeList = oncePerPaint((): Edge[] => {
  const now = nowMin();
  const bed = wbPriority() ? bedMin() : null;
  const all: Omit<Edge, 'mins'>[] = commitmentsOn()
    .filter((c) => !c.over)
    .map((c) => ({
      at: c.from,
      kind: c.kind === 'meal' ? 'meal' : 'fixed',
      name: c.name,
      ...travelBuffer(c),
    }));
  if (bed !== null) all.push({ at: bed, kind: 'bed', name: '' });
  return all.filter((e) => e.at > now && e.at - now <= AHEAD_MIN).map((e) => ({ ...e, mins: e.at - now }));
});

/** The nearest edge that is not the task itself, nor what a session was started on early. */
export function nextEdge(task: TaskRecord | null, edges: readonly Edge[] = edgeList()): Edge | null {
  const own = task && (whenIs(task).at ?? hhmmToMin(task.fixedStart));
  let next: Edge | null = null;
  for (const e of edges) {
    if (own !== null && e.at === own && e.name === task?.name) continue;
    if (!next || e.mins < next.mins) next = e;
  }
  return next;
}

export function untilText({ kind, mins, name }: Edge): string {
  const time = fmtHm(Math.max(1, mins));
  return kind === 'bed'
    ? text('v2.timevis.untilBed', { time })
    : text('v2.timevis.until', { time, name: name || text('v2.fit.fixedThing') });
}
