// What somebody changed in the calendar that Tolvek writes. The server offers each change until it is told that it was made
// here, so a change that is made twice must come to the same as one made once.
import { board } from '../base/board.ts';
import { minuteOf, zhm } from '../base/clock.ts';
import { dayAt, dayDiffStr, dayStr, todayStr, validDay } from '../base/days.ts';
import { painting } from '../base/once.ts';
import type { Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import { lockedBy } from '../core/lease.ts';
import type { Day, Instant } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { cut, records } from '../core/records/hold.ts';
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
import { isMirror } from '../tasks/agreed.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { findTask, howLong, isOpen, isTimed, taskDay, whatIs } from '../tasks/measures.ts';
import { spreadNew } from '../tasks/rebalance.ts';
import { removeTasks } from '../tasks/remove.ts';
import { partSitting, resizeSitting } from '../tasks/resize.ts';
import { nextRound } from '../tasks/rounds.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { offerUndo } from '../tasks/undo.ts';
import { planUndo, snapshotPlan, undoPlan } from '../tell/snapshot.ts';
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
 * What became of a change: it changed something or took it out, there was nothing to change, or it waits for a task that
 * another device made and that isn't here yet.
 */
type Outcome = 'changed' | 'removed' | 'nothing' | 'waits';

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

const startOf = ({ day, from }: PlanPiece): Instant => dayAt(day, 0, from).getTime();
const lengthOf = (piece: PlanPiece | undefined, task: TaskRecord): number =>
  piece ? piece.to - piece.from : howLong(task).sitting;

const comesDaily = (task: TaskRecord): boolean => !!task.recur || (!isTimed(task) && !!task.blockMin);

/**
 * What was touched there, as a task of its own: the other sittings keep their places. Null when it was parted already: it is
 * named after where it stood and was put, so that a change that is offered twice is made once.
 */
function sittingOf(task: TaskRecord, piece: PlanPiece | undefined, change: Change): TaskRecord | null {
  if (isTimed(task) || comesDaily(task) || howLong(task).left <= lengthOf(piece, task)) return task;
  const places = [change.stood ?? (piece ? startOf(piece) : 0), change.times?.start ?? 0];
  const id = [calSafe(task.id), ...places.map((at) => Math.floor(at / 60_000).toString(36))].join('-');
  if (findTask(id) || S.tasksGone.some((gone) => gone.id === id)) return null;
  if (piece) return sittingAt(task, piece, id);
  return partSitting(task, lengthOf(piece, task), id, change.stood ? dayStr(change.stood) : undefined);
}

function changeTask(task: TaskRecord, change: Change, batch: Batch): Outcome {
  const { key, gone, times, title, stood } = change;
  const own = batch.plan.filter((piece) => piece.task.id === task.id);
  // The plan may have been laid anew since the calendar was written.
  const piece =
    own.find((x) => stood && startOf(x) === stood) ??
    own.find((x) => x.key === key) ??
    own.find((x) => !x.is);
  // What was done stays done, and what runs goes on: only its event goes, or has another name.
  const over = task.status === 'done' || !!piece?.is;
  const one = over ? task : sittingOf(task, piece, change);
  if (!one || !(gone || title || (times && !over))) return 'nothing';
  if (gone) {
    if (over) {
      task.calOff = true;
      return 'changed';
    }
    const on = stood ? dayStr(stood) : (piece?.day ?? todayStr());
    if (!comesDaily(one)) batch.gone.add(one.id);
    else if (taskDay(one) <= on) moveTaskTo(one, nextRound(one.recur, on));
    return 'removed';
  }
  if (title) one.name = title;
  if (over) return 'changed';
  if (times && whatIs(one) === 'appointment') calPin(one, times);
  else if (times) {
    const was = lengthOf(piece, one);
    putAt(one, dayStr(times.start), minuteOf(times.start));
    if (Math.round((times.end - times.start) / 60_000) !== was) resizeSitting(one, minutesOf(times));
  } else if (piece && one !== task) putAt(one, piece.day, piece.from);
  return 'changed';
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
  return gone ? 'removed' : name || day ? 'changed' : 'nothing';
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
    return 'removed';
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
  if (change.gone) askCalmly('callOff', () => board.askCancelPlan?.(String(task.planId)));
  return 'nothing';
}

/** Changes were left to the device in charge, or wait for the planning engine. */
export let changesOwed = false;

/** Makes the changes that an answer of the server holds. True when anything is different here. */
export function applyCalChanges(offered: unknown): boolean {
  const told = calAcks();
  const changes = records(offered)
    .map(changeOf)
    .filter(({ key }) => key && !told.includes(key));
  changesOwed = changes.length > 0 && !!lockedBy();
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
  const due = new Map(S.tasks.map(({ id, deadline }) => [id, deadline]));
  const makeAll = (all: readonly Change[]) =>
    all.map((change) => ({ key: change.key, outcome: make(change, batch) }));
  const made = makeAll(changes.filter(({ gone }) => !gone));
  // What was deleted comes last: it can be had back, and the rest stays as it is then.
  const before = snapshotPlan();
  made.push(...makeAll(changes.filter(({ gone }) => gone)));
  removeTasks(({ id }) => batch.gone.has(id));
  const removed = made.some(({ outcome }) => outcome === 'removed');
  const changed = removed || made.some(({ outcome }) => outcome === 'changed');
  if (changed) {
    followFixed();
    save();
  }
  // After the change itself: a page that ends in between makes it once more.
  for (const { key, outcome } of made) if (outcome !== 'waits') calAck(key);
  if (!changed) return false;
  const back = planUndo(before);
  render();
  void spreadNew(S.tasks.filter(({ id, deadline }) => due.has(id) && due.get(id) !== deadline));
  if (removed) offerUndo(t('v2.calsync.removed'), () => undoPlan(back));
  else toast(t('v2.calsync.updated'));
  return true;
}
