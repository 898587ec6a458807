// "Not now" in today's plan: the work behind what was put off comes forward, and that stands where it is back.
import type { Span } from '../../../server/engine/types.ts';
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import type { PlacedBlock } from '../core/records/dayplan.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { windowFor } from '../day/day-window.ts';
import { inOrder, keepDayPlan, meets, planOfToday, whole } from './day-plan.ts';
import { commitmentsOn } from './edges.ts';
import { dueHour, findTask, howLong } from './measures.ts';
import { backMin, cooling } from './my-order.ts';
import { openHours } from './open-hours.ts';

/** So late a piece has hardly begun, and another takes its place as it was. */
const JUST_BEGUN = 15;
const STEP = 5;

/** The break after a sitting, as the plan lays it. */
const pause = (b: PlacedBlock): number => (b.to - b.from <= 30 ? 5 : b.to - b.from <= 60 ? 10 : 15);
const withRest = (b: PlacedBlock): Span => ({ from: whole(b).from, to: whole(b).to + pause(b) });

/** The first room for a piece from a minute on. */
function fitted(
  piece: PlacedBlock,
  from: number,
  end: number,
  fixed: readonly Span[],
  work: readonly PlacedBlock[],
): PlacedBlock | null {
  let start = from;
  for (;;) {
    const by = Math.ceil(start / STEP) * STEP - whole(piece).from;
    const there = { ...piece, from: piece.from + by, to: piece.to + by };
    if (whole(there).to > end) return null;
    const over = [
      ...fixed.filter((span) => meets(span, whole(there))),
      ...work.map(withRest).filter((span) => meets(span, withRest(there))),
    ];
    if (!over.length) return there;
    start = Math.max(...over.map((span) => span.to));
  }
}

/**
 * Where the plan has no other work, or no room that late, its hours are free, and the plan looks for others. False, and
 * nothing changed, where it isn't to go without any.
 */
export function stepBack(task: TaskRecord, until: number, orNone = true): boolean {
  const plan = planOfToday();
  const all = inOrder(plan?.blocks ?? []);
  const early = all.filter((b) => b.id === String(task.id) && !b.is && b.from < until);
  const [first] = early;
  if (!plan || !first) return true;
  const others = all.filter((b) => !early.includes(b));
  const late = nowMin() - first.from;
  const from = late < JUST_BEGUN ? whole(first).from : nowMin();
  // What is meant for an hour stays at it.
  const hasHour = (x: TaskRecord) => x === task || !!x.anchor || !!x.win;
  const stays = new Set(S.tasks.filter(hasHour).map((x) => String(x.id)));
  const movable = others.filter((b) => !b.is && b.from > first.from && !stays.has(b.id));
  const away = new Map(S.tasks.flatMap((x) => (cooling(x) ? [[String(x.id), backMin(x) ?? 0]] : [])));
  const fixed = commitmentsOn(todayStr())
    .filter((c) => !c.over)
    .map((c) => ({ from: c.from - STEP, to: c.to + STEP }));
  const { end } = windowFor(todayStr());
  const opens = (id: string): number => {
    const of = findTask(id);
    return (of && openHours(of)?.from) ?? 0;
  };
  const lastMin = (id: string): number => {
    const of = findTask(id);
    const due = dueHour(of);
    const open = of && openHours(of);
    return Math.min(end, due?.day === todayStr() ? due.min : end, open ? open.to + howLong(of).left : end);
  };

  // As few pieces as can make room: those behind them keep their places.
  const least = movable.findIndex((b) => b.from >= until);
  for (let n = least < 0 ? movable.length : least + 1; n <= movable.length; n++) {
    const moving = movable.slice(0, n);
    const work = others.filter((b) => !moving.includes(b));
    const lay = (piece: PlacedBlock, after: number, before = end): boolean => {
      // Others were put off before it.
      const back = Math.max(away.get(piece.id) ?? 0, opens(piece.id));
      const there = fitted(piece, Math.max(after, back), end, fixed, work);
      if (there && there.to > lastMin(piece.id)) return false;
      return !!there && there.from < before && !!work.push(there);
    };
    // What can begin before it is back comes first.
    const rest = moving.filter((piece) => !lay(piece, from, until));
    const laid = early.every((piece) => lay(piece, Math.max(from, until))) && rest.every((x) => lay(x, from));
    if (!laid) continue;
    keepDayPlan({ ...plan, blocks: inOrder(work) });
    return true;
  }
  if (orNone) keepDayPlan({ ...plan, blocks: others });
  return orNone;
}
