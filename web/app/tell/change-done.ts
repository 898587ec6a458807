// Work that a message says is done: all of it, or so much.
import type { KnownOp } from '../../../server/engine/types.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { fixedCat, fixedLen, noteAttendance } from '../day/attended.ts';
import { attKey, classesOnDay } from '../day/timetable.ts';
import { bankMinutes } from '../progress/bank.ts';
import { findTask, placeMinutes, sittingMin } from '../tasks/measures.ts';
import { endRound } from '../tasks/rounds.ts';
import type { Thing } from './known.ts';
import type { PendingMessage } from './pending.ts';
import { minutesOfAll } from './pieces.ts';

/** Work counts once nobody takes it back any more. */
function finished(now: PendingMessage, { name, tasks }: Thing, minutes = 0): void {
  // `minutes` is spread over the pieces in their order. With 90 minutes on two pieces of 60, the
  // first is closed and 30 are left, so the second keeps 30 to do. At 0 the amount is unknown:
  // `left` isn't looked at, and the loop goes through all of `tasks`.
  let left = minutes;
  const ended = Date.now();
  const [first] = tasks;
  const entered = minutes || (first ? sittingMin(first) : 0);
  for (const task of tasks) {
    const size = placeMinutes(task);
    if (minutes && left < size) {
      if (left > 0) {
        task.spentMin = (task.spentMin ?? 0) + left;
        // With 100 minutes to do, 30 done and sittings of 45, 70 remain, which is two sittings, as
        // a begun one counts in full.
        task.remainMin = size - left;
        task.blockMin = null;
        task.sessionsLeft = Math.ceil((size - left) / sittingMin(task));
        // The last sitting is as long as it is set to.
        if (task.sessionsLeft < 2) task.len = size - left;
      }
      // Pieces behind this one are untouched. With `left` at exactly 0, so is this one.
      break;
    }
    left -= size;
    // Without a number one sitting is entered.
    const worked = minutes ? size : task === first ? entered : 0;
    if (worked) task.spentMin = (task.spentMin ?? 0) + worked;
    // A task whose round was ended here isn't marked done as well.
    if (endRound(task)) continue;
    Object.assign(task, { status: 'done', sessionsLeft: 0, doneAt: ended });
  }
  if (!first) return;
  // `ended` was taken before this is queued, so a later `reopenedAt` shows that the tick was
  // undone, and nothing is banked.
  now.settled.push(() => {
    // Its own check has taken it back meanwhile.
    if ((findTask(first.id)?.reopenedAt ?? 0) > ended) return null;
    return bankMinutes(name, first.cat ?? '', entered, null, first, undefined, ended);
  });
}

/**
 * The kinds are tried in this order, and the first that fits decides. Where nothing was ticked it
 * returns early, so that `changed` doesn't count it.
 */
export function tickOff(now: PendingMessage, thing: Thing, op: Extract<KnownOp, { action: 'done' }>): void {
  const { name, tasks, routine, goal, entry, day } = thing;
  const today = todayStr();
  if (routine && 'part' in op) {
    now.lines.push(t('v2.message.stays', { name }));
    return;
  }
  if (routine) {
    Object.assign(routine, { lastDone: today, count: (routine.count ?? 0) + 1 });
  } else if (entry && day) {
    // Looked up by name among today's classes, whatever `day` says, since attendance is noted for
    // today.
    const there = classesOnDay(today).find((one) => one.name === name);
    if (!there) {
      now.lines.push(t('v2.message.stays', { name }));
      return;
    }
    const mins = fixedLen(there);
    const { id: classId, start } = there;
    noteAttendance({ key: attKey(there, today), classId, name, start, status: 'attended', mins });
    now.settled.push(() => bankMinutes(name, fixedCat(there), mins, null, { len: mins }));
  } else if (goal) {
    // One of many: the goal goes on.
    const [first] = tasks;
    if (first) finished(now, { ...thing, tasks: [first] });
  } else {
    const whole = minutesOfAll(tasks);
    // A share is rounded to five minutes: a third of 100 gives 35. From `whole` upwards it isn't a
    // part any more, and everything is ticked below.
    const minutes = op.part ? Math.round((whole * op.part) / 5) * 5 : (op.minutes ?? 0);
    if (minutes && minutes < whole) {
      finished(now, thing, minutes);
      now.changed++;
      now.lines.push(t('v2.message.leftOver', { name, done: fmtHm(minutes), left: fmtHm(whole - minutes) }));
      return;
    }
    finished(now, thing);
  }
  now.changed++;
  now.lines.push(t('v2.message.ticked', { name }));
}
