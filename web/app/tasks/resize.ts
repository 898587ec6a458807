// How big a task is, said anew. What was done already counts towards it.
import { uid } from '../core/ids.ts';
import type { Day } from '../core/plain.ts';
import { dealtBy } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { howLong, isTimed, sittingMin } from './measures.ts';

const SITTING = { least: 5, most: 240 };
const WHOLE_MOST = 30_000;
const BLOCK_MOST = 720;

/** The whole amount of work, and how long one sitting is. The caller saves. */
export function resizeTask(
  task: TaskRecord,
  minutes: number,
  inSittings?: number | null,
): { total: number; sitting: number } {
  // Less than one sitting is one shorter sitting.
  const wanted = Math.round(inSittings || Math.min(minutes, task.len || S.prefLen || 50));
  const sitting = Math.min(SITTING.most, Math.max(SITTING.least, wanted));
  const total = Math.max(sitting, Math.round(minutes));
  const done = Math.max(0, task.spentMin || (task.sessionsDone ?? 0) * (task.len || sitting));
  const left = Math.max(sitting, total - done);
  const sittings = Math.ceil(total / sitting);
  const sittingsLeft = Math.ceil(left / sitting);
  Object.assign(task, {
    len: sitting,
    blockMin: null,
    estMode: 'hours',
    estMin: total,
    estSessions: sittings,
    estAt: Date.now(),
    estOwn: true,
    remainMin: left,
    sessionsLeft: sittingsLeft,
    sessionsTotal: Math.max(sittings, (task.sessionsDone ?? 0) + sittingsLeft),
  } satisfies Partial<TaskRecord>);
  return { total, sitting };
}

/** How long a sitting is, by the person's own word. Where there are several, the work stays as much as it is. */
export function resizeSitting(task: TaskRecord, minutes: number): void {
  const rest = (task.sessionsLeft ?? 1) > 1 ? Math.max(minutes, howLong(task).left) : minutes;
  task.len = minutes;
  if (isTimed(task)) return;
  const sittings = Math.ceil(rest / minutes);
  Object.assign(task, {
    blockMin: null,
    estAt: Date.now(),
    estOwn: true,
    sessionsLeft: sittings,
    sessionsTotal: (task.sessionsDone ?? 0) + sittings,
    // Else the hours that were said of it once would count again.
    remainMin: rest,
  } satisfies Partial<TaskRecord>);
}

/** How long work is dealt with so much less of it on one day. The day it begins on has what the others leave. */
function dealtLess({ dealt }: TaskRecord, minutes: number, day: Day | undefined): Record<Day, number> {
  const [first, ...ahead] = Object.entries(dealt?.days ?? {}).sort(([a], [b]) => (a < b ? -1 : 1));
  const left = ahead.map(([on, has]): [Day, number] => [on, on === day ? has - minutes : has]);
  return Object.fromEntries([...(first ? [first] : []), ...left.filter(([, has]) => has > 0)]);
}

/**
 * Takes one sitting off a task: from then on it is a task of its own, and the other keeps the rest, on the days that it had.
 * `day`: the sitting's.
 */
export function partSitting(task: TaskRecord, minutes: number, id = uid(), day?: Day): TaskRecord {
  const {
    dealt,
    spentMin: _,
    spentSec: __,
    startedOn: ___,
    remainMin: ____,
    items: _____,
    ...same
  } = structuredClone(task);
  const one: TaskRecord = {
    ...same,
    id,
    len: minutes,
    estMode: 'sessions',
    estMin: minutes,
    estSessions: 1,
    estOwn: true,
    origMin: minutes,
    sessionsLeft: 1,
    sessionsTotal: 1,
    sessionsDone: 0,
  };
  const isDealt = dealt?.of === dealtBy(task);
  const rest = Math.max(SITTING.least, howLong(task).left - minutes);
  task.sessionsLeft = Math.ceil(rest / sittingMin(task));
  task.sessionsTotal = (task.sessionsDone ?? 0) + task.sessionsLeft;
  task.remainMin = rest;
  if (task.sessionsLeft === 1) task.len = rest;
  task.estAt = Date.now();
  if (dealt && isDealt) task.dealt = { ...dealt, of: dealtBy(task), days: dealtLess(task, minutes, day) };
  S.tasks.push(one);
  return one;
}

/** "Make it 30 minutes": an appointment takes that long, other work is that much in all. The caller saves. */
export function changeDuration(task: TaskRecord, minutes: number): void {
  if (!isTimed(task) && !task.fixed) {
    resizeTask(task, Math.min(WHOLE_MOST, minutes));
    return;
  }
  task.blockMin = Math.min(BLOCK_MOST, Math.round(minutes));
  task.len = task.blockMin;
  task.sessionsLeft = 1;
  task.sessionsTotal = 1;
}
