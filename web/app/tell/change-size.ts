// How long work is, and by when it is due, once a message says so.
import type { KnownOp } from '../../../server/engine/types.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { preparing } from '../core/exams.ts';
import type { Day } from '../core/plain.ts';
import { isOpen, isTimed } from '../tasks/measures.ts';
import { changeDuration, resizeSitting, resizeTask } from '../tasks/resize.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { dayWord } from '../tasks/when.ts';
import { isOn, type Thing } from './known.ts';
import type { PendingMessage } from './pending.ts';
import { changeDue, changeGoalDue, dueWith, layAnew, minutesOfAll, shareWork } from './pieces.ts';

/**
 * The date is set by one of three routes, then loose work standing after it is pulled back onto
 * the deadline day itself. Timed tasks keep their day even when that is later. Nothing is saved
 * here.
 */
export async function dueOn(now: PendingMessage, thing: Thing, deadline: Day): Promise<void> {
  const { tasks } = thing;
  const goal = tasks[0] && dueWith(tasks[0]);
  const name = goal?.name ?? thing.name;
  // A goal found through the first task takes the date itself. Otherwise several tasks are laid
  // anew first, and changeDue steps in for a single task or when layAnew gives nothing truthy.
  if (goal) changeGoalDue(goal, deadline);
  else if (!(tasks.length > 1 && (await layAnew(tasks, { deadline })))) changeDue(tasks, deadline);
  // What stood on a later day comes before it.
  for (const task of tasks) if (task.day && task.day > deadline && !isTimed(task)) moveTaskTo(task, deadline);
  now.changed++;
  now.lines.push(
    t('v2.message.changed', { name: `${name} (${t('v2.message.due', { day: dayWord(deadline) })})` }),
  );
}

/** Whoever says more of an exam means the learning for it. */
const LONGEST_EXAM = 360;

export async function size(
  now: PendingMessage,
  { name, tasks }: Thing,
  { total, more, sitting }: Extract<KnownOp, { action: 'size' }>,
): Promise<void> {
  const [first] = tasks;
  if (!first) return;
  // With no total, a sitting resizes one task only: the one on today, or else the first.
  if (!total && sitting) {
    // So much of it today, and the rest later.
    const here = tasks.find((task) => isOn(task, todayStr())) ?? first;
    resizeSitting(here, sitting);
    now.changed++;
    now.lines.push(t('v2.dayview.resized', { name, time: fmtHm(sitting) }));
    return;
  }
  // With `more`, 30 on top of tasks that hold 90 gives 120; without it, 30 replaces the 90. The
  // result never falls below 5.
  const minutes = Math.max(5, total + (more ? minutesOfAll(tasks) : 0));
  // Exactly 360 still counts as the length of the exam. From 361 on the minutes go to its open
  // learning, and if there is none the ordinary branches below apply.
  const learning = minutes > LONGEST_EXAM ? preparing(first).filter(isOpen) : [];
  // Order matters: a timed first task changes its duration even when more tasks follow. layAnew is
  // given the total alone, so a sitting skips it and goes straight to shareWork.
  if (learning.length) shareWork(learning, minutes);
  else if (isTimed(first)) changeDuration(first, minutes);
  else if (tasks.length < 2) resizeTask(first, minutes, sitting);
  else if (sitting || !(await layAnew(tasks, { minutes }))) shareWork(tasks, minutes, sitting);
  now.changed++;
  const said = { name, total: fmtHm(minutes) };
  now.lines.push(
    sitting ? t('v2.message.resizedIn', { ...said, sitting: fmtHm(sitting) }) : t('v2.message.resized', said),
  );
}
