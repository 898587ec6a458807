// What somebody changed in the calendar that Tolvek writes. The server offers each change until it is told that it was made
// here, so a change that is made twice must come to the same as one made once.
import { board } from '../base/board.ts';
import { minuteOf, zhm } from '../base/clock.ts';
import { addDayStr, dayAt, dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { painting } from '../base/once.ts';
import type { Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import { isMirror } from '../buddies/agreed.ts';
import { lockedBy } from '../core/lease.ts';
import type { Day, Instant } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { cut, records } from '../core/records/hold.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { moveFixed, removeFixedDay, renameFixed } from '../day/fixed.ts';
import { classOnDate, type ShownEntry, shownFrom } from '../day/shown.ts';
import { askCalmly } from '../frame/calmly.ts';
import { helpInstead } from '../frame/help.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { putAt, sittingAt } from '../plan/put-at.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { goalRestore, goalSnapshot } from '../tasks/goal-links.ts';
import { findTask, howLong, isOpen, isTimed, taskDay, whatIs } from '../tasks/measures.ts';
import { removeTasks, restoreTasks } from '../tasks/remove.ts';
import { resizeSitting } from '../tasks/resize.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { offerUndo } from '../tasks/undo.ts';
import { calAck, calAcks } from './acks.ts';
import { calPlan, calSafe, type PlanPiece, sameDue } from './outgoing.ts';

const TITLE_MAX = 120;
const FIXED_NAME_MAX = 60;
const LENGTH = { least: 5, most: 720 };

interface Times {
  start: Instant;
  end: Instant;
}

interface Change {
  key: string;
  gone: boolean;
  title: string;
  /** Its new time. */
  times: Times | null;
  /** The new day of what has no time. */
  day: Day | null;
  /** The time that it had, as far as the server knows. */
  stood: Instant | null;
}

const momentOf = (v: unknown): Instant => (typeof v === 'string' ? Date.parse(v) : Number.NaN);

function changeOf(x: Plain): Change {
  const [start, end] = [momentOf(x.start), momentOf(x.end)];
  return {
    key: typeof x.key === 'string' ? x.key : '',
    gone: x.gone === true,
    title: typeof x.title === 'string' ? cut(x.title.trim(), TITLE_MAX) : '',
    times: end > start ? { start, end } : null,
    day: validDay(x.day) ? x.day : null,
    stood: momentOf(x.stood) || null,
  };
}

const minutesOf = ({ start, end }: Times): number =>
  Math.min(LENGTH.most, Math.max(LENGTH.least, Math.round((end - start) / 60_000)));

/**
 * What became of a change: it changed something, there was nothing to change, or it waits for a task that another device
 * made and that isn't here yet.
 */
type Outcome = 'changed' | 'nothing' | 'waits';

/** The changes that came with one answer. */
interface Batch {
  plan: PlanPiece[];
  /** Tasks to take out, once all changes are read. */
  gone: Set<string>;
}

/** An appointment takes place when its event does. */
function calPin(task: TaskRecord, times: Times): void {
  putAt(task, dayStr(times.start), minuteOf(times.start));
  task.len = minutesOf(times);
  task.fixedEnd = true;
}

/** A piece of the plan moves as it does by hand: that sitting alone, which the plan can have back. */
function movePiece(task: TaskRecord, piece: PlanPiece | undefined, times: Times): TaskRecord | null {
  // Named after where it was put: made twice, it is one.
  const id = `${calSafe(task.id)}-${Math.floor(times.start / 60_000).toString(36)}`;
  if (findTask(id) || S.tasksGone.some((gone) => gone.id === id)) return null;
  const one = piece ? sittingAt(task, piece, id) : task;
  const was = piece ? piece.to - piece.from : howLong(one).left;
  putAt(one, dayStr(times.start), minuteOf(times.start));
  if (Math.round((times.end - times.start) / 60_000) !== was) resizeSitting(one, minutesOf(times));
  return one;
}

function moveTask(task: TaskRecord, piece: PlanPiece | undefined, times: Times): TaskRecord | null {
  if (whatIs(task) !== 'appointment') return movePiece(task, piece, times);
  calPin(task, times);
  return task;
}

/** An event was deleted. Work that has more to it than that piece is only put off. */
function takeOut(task: TaskRecord, piece: PlanPiece | undefined, { stood }: Change, batch: Batch): void {
  const comesAgain = !!task.recur || (!isTimed(task) && !!task.blockMin);
  const rest = !isTimed(task) && howLong(task).left > (piece ? piece.to - piece.from : howLong(task).sitting);
  const on = stood ? dayStr(stood) : (piece?.day ?? todayStr());
  if (task.status === 'done' || piece?.is) task.calOff = true;
  else if (!comesAgain && !rest) batch.gone.add(task.id);
  else if (taskDay(task) <= on) moveTaskTo(task, addDayStr(on, 1));
}

function changeTask(task: TaskRecord, change: Change, batch: Batch): Outcome {
  const { key, gone, times, title, stood } = change;
  const own = batch.plan.filter((piece) => piece.task.id === task.id);
  // The plan may have been laid anew since the calendar was written.
  const piece =
    own.find((x) => stood && dayAt(x.day, 0, x.from).getTime() === stood) ??
    own.find((x) => x.key === key) ??
    own.find((x) => !x.is);
  if (gone) {
    takeOut(task, piece, change, batch);
    return 'changed';
  }
  const open = times && task.status !== 'done' && !piece?.is;
  const moved = open ? moveTask(task, piece, times) : null;
  const named = [task, moved].filter((x) => x && title && x.name !== title) as TaskRecord[];
  for (const x of named) x.name = title;
  return moved || named.length ? 'changed' : 'nothing';
}

/** "Due: Final essay" is the essay's new name without what was put before it. */
function nameInDue(title: string): string {
  const [before = '', after = ''] = t('v2.calsync.due', { name: '\n' }).split('\n');
  const framed = title.startsWith(before) && title.endsWith(after);
  return (framed ? title.slice(before.length, title.length - after.length) : title).trim();
}

function changeDeadline(task: TaskRecord, { gone, title, day }: Change, batch: Batch): Outcome {
  const due = sameDue(task);
  const all = S.tasks.filter((x) => x === task || (isOpen(x) && sameDue(x) === due));
  const name = nameInDue(title);
  for (const x of all) {
    if (gone) batch.gone.add(x.id);
    if (name) x.name = name;
    if (!day) continue;
    x.deadline = day;
    if (x.dueAt) x.dueAt = day + x.dueAt.slice(10);
  }
  // The work is spread over the days before it anew.
  if (day) S.flags.lastRebalance = null;
  return gone || name || day ? 'changed' : 'nothing';
}

/** One day of something fixed as an entry of its own, which its event is known by from then on. */
function calOneOff(e: ShownEntry, key: string, times: Times | null): TimetableEntry | null {
  const day = times ? dayStr(times.start) : e.on;
  const end = times ? dayDiffStr(day, dayStr(times.end)) * 1440 + minuteOf(times.end) : undefined;
  const one = moveFixed(e, e.on, day, times && zhm(minuteOf(times.start)), end);
  if (one) one.calKey = key;
  return one;
}

function changeFixed({ key, gone, times, title }: Change, id: string, digits = ''): Outcome {
  const day = digits.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');
  const own =
    S.timetable.find((e) => e.calKey === key) ?? S.timetable.find((e) => !e.source && calSafe(e.id) === id);
  const on = own?.date ?? day;
  if (!own || !validDay(on) || !classOnDate(own, on)) return 'nothing';
  const e = shownFrom(own, on);
  if (gone) {
    removeFixedDay(e, e.on);
    return 'changed';
  }
  const one = times || title ? calOneOff(e, key, times) : null;
  if (!one) return 'nothing';
  if (title) renameFixed(one, cut(title, FIXED_NAME_MAX));
  return 'changed';
}

function make(change: Change, batch: Batch): Outcome {
  const [kind, id = '', rest] = change.key.split('.');
  if (kind !== 't' && kind !== 'd' && kind !== 'c') return 'waits';
  if (change.title && helpInstead(null, change.title)) return 'nothing';
  if (kind === 'c') return changeFixed(change, id, rest);
  const task = S.tasks.find((x) => calSafe(x.id) === id);
  if (!task) return S.tasksGone.some((gone) => calSafe(gone.id) === id) ? 'nothing' : 'waits';
  if (!isMirror(task)) return (kind === 't' ? changeTask : changeDeadline)(task, change, batch);
  // What was agreed with others isn't changed by one of them alone.
  if (change.gone) askCalmly('callOff', () => board.askCallOff?.(task));
  return 'nothing';
}

/**
 * Changes were left to the device in charge, or wait: for the planning engine, or for the end of a session, in which nobody
 * would see what went.
 */
export let changesOwed = false;

/** Makes the changes that an answer of the server holds. True when anything is different here. */
export function applyCalChanges(offered: unknown): boolean {
  const told = calAcks();
  const changes = records(offered)
    .map(changeOf)
    .filter(({ key }) => key && !told.includes(key));
  changesOwed = changes.length > 0 && !!(lockedBy() || sess);
  if (!changes.length || changesOwed) return false;
  const engine = globalThis.TOLVEK_ENGINE;
  const since = engine?.mark() ?? 0;
  // The keys of pieces are those of the plan as it stands before anything is moved in it.
  const { pieces, guessed } = painting(calPlan);
  changesOwed = guessed;
  if (guessed) {
    engine?.again(since, () => applyCalChanges(offered));
    return false;
  }
  const batch: Batch = { plan: pieces, gone: new Set() };
  const made = changes.map((change) => ({ key: change.key, outcome: make(change, batch) }));

  const goals = [...batch.gone].map((id) => goalSnapshot(findTask(id)?.goalId));
  const gone = removeTasks(({ id }) => batch.gone.has(id));
  const changed = made.some(({ outcome }) => outcome === 'changed');
  if (changed) {
    followFixed();
    save();
  }
  // After the change itself: a page that ends in between makes it once more.
  for (const { key, outcome } of made) if (outcome !== 'waits') calAck(key);
  if (!changed) return false;
  render();
  board.rebalanceIfNeeded?.();
  if (gone.length)
    offerUndo(t('v2.calsync.removed'), () => {
      restoreTasks(gone);
      for (const goal of goals) goalRestore(goal);
    });
  else toast(t('v2.calsync.updated'));
  return true;
}
