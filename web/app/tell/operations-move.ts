// "Move the dentist to Thursday": one task, or one day of a fixed session, to another day, another time or both.
import type { Op } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { bucketOf } from '../core/task.ts';
import { moveFixed } from '../day/fixed.ts';
import { classesOnDay } from '../day/timetable.ts';
import { findTask } from '../tasks/measures.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { type Candidate, findCandidate, moveCandidates, notFound } from './candidates.ts';
import { type OpItem, type OpResult, pending } from './pending.ts';
import { dayWords, whenWords } from './when-words.ts';

export type MoveOp = Extract<Op, { action: 'move' }>;

interface When {
  day: Day;
  at: ClockTime | null;
}

/** What was said, and for the rest what the thing has. */
export const moveDest = ({ date, start }: MoveOp, from: Candidate): When => ({
  day: date ?? from.date,
  at: start ?? from.at,
});

/**
 * A day before today has passed whatever the time. On today the clock counts only when a time was
 * said: at 9:30 a move to 8:00 compares 480 with 570 and is refused, while a move to today that
 * just keeps an earlier time is not. A time that can't be read counts as 1440, the end of the day.
 */
function hasPassed({ day, at }: When, { start }: MoveOp): boolean {
  const today = todayStr();
  return day < today || (day === today && !!start && (hhmmToMin(at) ?? 1440) < nowMin());
}

/**
 * Hands on only what was said, so a part left out arrives as undefined. False when the task can't
 * be found.
 */
function moveTask(id: string, { date, start }: MoveOp): boolean {
  const task = findTask(id);
  if (!task) return false;
  moveTaskTo(task, date, start);
  // Out of sight until its day: that day is the one just said.
  if (date && bucketOf(task) === 'later') task.remindOn = date;
  return true;
}

export async function applyMove(item: OpItem, op: MoveOp): Promise<OpResult> {
  if (!pending) return undefined;
  const { lines } = pending;
  const found = await findCandidate(item, moveCandidates(op));
  if (!found) {
    const { target: name, targetDate } = op;
    lines.push(targetDate ? t('v2.message.moveNoneOn', { name, day: dayWords(targetDate) }) : notFound(op));
    return undefined;
  }
  // The search has a question of its own. Nothing has been changed yet, so it can be passed on as
  // it is.
  if ('ask' in found) return found;

  const { is: from, unsure } = found;
  const { name } = from;
  const to = moveDest(op, from);
  const words = { name, from: whenWords(from.date, from.at), to: whenWords(to.day, to.at) };
  if (hasPassed(to, op)) {
    lines.push(t('v2.message.movePast', { day: op.start ? words.to : dayWords(to.day) }));
    return undefined;
  }
  if (to.day === from.date && to.at === from.at) {
    lines.push(t('v2.message.moveSame', { name }));
    return undefined;
  }
  // Compared with undefined, because a confidence of 0 is unsure too. The key goes along so that
  // the answer can name this candidate in targets. What keep holds is the part that stays: the
  // time when only a day was said, the day when only a time was.
  if (unsure !== undefined) {
    const keep = op.date && !op.start ? 'time' : op.start && !op.date ? 'day' : '';
    return {
      ask: {
        code: 'moveConfirm',
        ref: item.ref,
        field: 'target',
        severity: 'ask',
        key: from.key,
        confidence: unsure,
        ...words,
        keep,
      },
    };
  }
  // A task takes the words as said. A session takes the day and time that moveDest filled in, and
  // is looked up on the day it leaves.
  const moved =
    from.kind === 'task'
      ? moveTask(from.id, op)
      : moveFixed(
          classesOnDay(from.date).find((entry) => entry.id === from.id),
          from.date,
          to.day,
          to.at,
        );
  if (!moved) return undefined;
  pending.changed++;
  lines.push(t('v2.message.movedTo', words));
  return undefined;
}
