// A goal's sittings dealt over the days at the hours a week it was given, a step's due day being the last that its work
// may reach.
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { t } from '../base/words.ts';
import { isCommitment } from '../core/intent.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { howLong, isOpen, movesFreely, taskMin } from '../tasks/measures.ts';
import { partSitting } from '../tasks/resize.ts';
import { rollCommitments } from './roll.ts';
import { rollSeries } from './series.ts';
import { tasksOfGoal, tasksOfStep } from './worth.ts';

export const USUAL_HOURS = 2;
/** More sittings than this would make one goal a list that nobody opens. */
const SPLIT_MOST = 60;
const LEAST_A_DAY = 25;

const left = (task: TaskRecord): number => Math.max(1, task.sessionsLeft ?? 1);

/** One task of several sittings becomes one for each, told apart by their number: on every device the same. */
function split(task: TaskRecord): void {
  const n = left(task);
  if (n < 2) return;
  // What is left of it is divided, not what it was once.
  const each = Math.max(5, Math.round(howLong(task).left / n));
  const name = task.name.replace(/\s*\(\d+ sessions?\)\s*$/i, '');
  const named = (i: number) => t('v2.goals.piece', { name, n: i, total: n });
  task.name = named(1);
  for (let i = 2; i <= n; i++) {
    const piece = partSitting(task, each, `${task.id}-${i}`);
    Object.assign(piece, { name: named(i), snoozeUntil: null, made: Date.now() });
    piece.estOwn = task.estOwn;
  }
  Object.assign(task, { len: each, estMode: 'sessions', estMin: each, estSessions: 1, origMin: each });
  Object.assign(task, { sessionsLeft: 1, sessionsTotal: 1 });
  delete task.remainMin;
}

/** The caller saves. */
export function spreadGoalSessions(goal: GoalRecord): void {
  if (isCommitment(goal)) return;
  const perDay = Math.max(LEAST_A_DAY, Math.round(((goal.hoursPerWeek || USUAL_HOURS) * 60) / 7));
  const open = tasksOfGoal(goal).filter((task) => task.status !== 'done');
  if (open.reduce((sum, task) => sum + left(task), 0) <= SPLIT_MOST) for (const task of open) split(task);

  const today = todayStr();
  let day = 0;
  let used = 0;
  for (const step of miles(goal)) {
    if (isCommitment(step)) continue;
    const work = tasksOfStep(step).filter((task) => task.status !== 'done');
    if (!work.length) continue;
    const last = validDay(step.due) ? Math.max(0, dayDiffStr(today, step.due)) : day + work.length;
    for (const task of work) {
      if (!movesFreely(task)) continue;
      const need = taskMin(task);
      if (used > 0 && used + need > perDay && day < last) {
        day++;
        used = 0;
      }
      task.day = addDayStr(today, day);
      task.snoozeUntil = day > 0 ? task.day : null;
      // The day it sits on is the commitment; the date stays with the goal.
      task.deadline = null;
      used += need;
    }
    if (used >= perDay) {
      day++;
      used = 0;
    }
  }
}

/** Work that lies on a day gone by is laid out again from today. Says for how many goals. */
export function replanGoals(): number {
  quietly(rollCommitments);
  quietly(rollSeries);
  const today = todayStr();
  const behind = S.goals.filter(
    (goal) =>
      goal.status === 'active' &&
      !isCommitment(goal) &&
      tasksOfGoal(goal).some((task) => isOpen(task) && !!task.day && task.day < today),
  );
  for (const goal of behind) quietly(() => spreadGoalSessions(goal));
  if (behind.length) save({ edit: false });
  return behind.length;
}
