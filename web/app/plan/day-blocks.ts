// A day as blocks of time: what is fixed, what happened at its true time, and the person's own work where it was placed.
import { minuteOf } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isVoyage, shownName } from '../core/task.ts';
import { fixedIsDone } from '../day/attended.ts';
import { fixedFind } from '../day/fixed.ts';
import { meets } from '../tasks/day-plan.ts';
import { type Commitment, commitmentsOn } from '../tasks/edges.ts';
import { findTask, placeMinutes, timedMin } from '../tasks/measures.ts';
import { withoutCount } from '../tasks/piece-names.ts';
import { taskSpan } from '../tasks/timed.ts';
import { liveBlock } from './busy.ts';
import { planFor } from './placed.ts';

export interface DayBlock extends Omit<Commitment, 'kind'> {
  /** `live`: it runs. */
  kind: Commitment['kind'] | 'planned' | 'live';
  /** The person's own work, which can be put elsewhere. */
  move?: boolean;
  done?: boolean;
}

/** Work at an hour of its own that was ticked off today, where it stood. */
const tickedOff = (day: Day): DayBlock[] =>
  S.tasks.flatMap((task) => {
    const from = task.status === 'done' && dayStr(task.doneAt) === day ? timedMin(task) : null;
    if (from === null || (task.day && task.day !== day)) return [];
    const to = from + placeMinutes(task);
    return [
      { from, to, name: task.name, kind: 'commitment', span: taskSpan(task), taskId: task.id, done: true },
    ];
  });

/** What was worked on a day that has gone, at its true time. Today's stands in its plan. */
const workedOn = (day: Day): DayBlock[] =>
  S.feed.flatMap(({ nm, mins, at, start, late }) => {
    // Nobody said when it was.
    if (late && !start) return [];
    const long = mins * 60_000;
    // Where a night lay between, what was worked of it came last.
    const began = start && dayStr(start) === dayStr(at) ? start : at - long;
    if (dayStr(began) > day || dayStr(at) < day) return [];
    const from = dayStr(began) < day ? 0 : minuteOf(began);
    const to = dayStr(at) > day ? 1440 : Math.max(from + 1, minuteOf(at));
    return [{ from, to, name: shownName(nm), kind: 'planned', done: true }];
  });

/** How long a piece is: of a sitting that is over its work, not the break that was taken within it. */
export function blockMin({ from, to, done }: Pick<DayBlock, 'from' | 'to' | 'done'>, day: Day): number {
  const began = ({ start }: { start?: number }) =>
    !!start && dayStr(start) === day && minuteOf(start) === from;
  const stands = Math.max(1, to - from);
  return done ? Math.min(stands, S.log.find(began)?.mins || stands) : stands;
}

/** The session that runs, when the plan knows nothing of it: one that nobody named, or on something fixed. */
function unplannedSession(): DayBlock[] {
  const live = liveBlock();
  const task = findTask(sess?.taskId);
  const name = (!isVoyage(task) && task?.name) || t('buttons.sailNow');
  return live ? [{ ...live, name, kind: 'live' }] : [];
}

const known = oncePerPaint(() => new Map<Day, DayBlock[]>());

export function dvBlocks(day: Day): DayBlock[] {
  const kept = known().get(day);
  if (kept) return kept;
  const placed = scheduleOn() ? planFor(day).blocks : [];
  const again = new Set(
    placed.flatMap((b, i) => (placed.some((x, k) => k < i && x.id === b.id) ? [b.id] : [])),
  );
  const work = placed.flatMap(({ id, name: said, from, to, is }): DayBlock[] => {
    const task = findTask(id);
    if (!task) return [];
    const name = again.has(id) ? withoutCount(said) : said;
    const done = is ? is === 'done' : task.status === 'done';
    const kind = is === 'runs' ? 'live' : 'planned';
    return [{ from, to, name, kind, taskId: String(id), move: !is && !done, done }];
  });
  // What runs or is done stands at its true time, not at the one it had.
  const runs = new Set(work.flatMap((b) => (b.kind === 'live' ? [b.taskId] : [])));
  const happened = new Set(work.flatMap((b) => (b.done ? [b.taskId] : [])));
  const fixed = commitmentsOn(day).map((c): DayBlock => {
    const entry = c.fid ? fixedFind(c.fid, day) : null;
    return { ...c, move: !!c.taskId && !c.rest, done: !!entry && fixedIsDone(entry, day) };
  });
  const worked = day < todayStr() ? workedOn(day) : [];
  const isWorked = (b: DayBlock) => worked.some((w) => w.name === b.name && meets(w, b));
  const blocks = [
    ...fixed.filter((b) => !b.taskId || !runs.has(b.taskId)),
    ...worked.filter((w) => !fixed.some((b) => b.name === w.name && meets(w, b))),
    ...tickedOff(day).filter((b) => !happened.has(b.taskId) && !isWorked(b)),
    ...work,
    ...(day === todayStr() && !runs.size ? unplannedSession() : []),
  ].sort((a, b) => a.from - b.from);
  known().set(day, blocks);
  return blocks;
}
