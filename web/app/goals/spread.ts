// A goal's sittings dealt over the days at the hours a week it was given, a step's due day being the last that its work
// may reach.
import { USUAL_HOURS } from '../../lib/goal-news.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { grouped } from '../base/records.ts';
import { t } from '../base/words.ts';
import { isCommitment } from '../core/intent.ts';
import { miles } from '../core/milestones.ts';
import type { Day } from '../core/plain.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { nextWorkDay, workDay } from '../day/day-window.ts';
import { quietly } from '../frame/quietly.ts';
import { howLong, isOpen, movesFreely, placeMinutes } from '../tasks/measures.ts';
import { wholeName } from '../tasks/piece-names.ts';
import { partSitting } from '../tasks/resize.ts';
import { rollCommitments } from './roll.ts';
import { rollSeries } from './series.ts';
import { tasksOfGoal, tasksOfStep } from './worth.ts';

/** More sittings than this would make one goal a list that nobody opens. */
const SPLIT_MOST = 60;
const LEAST_A_DAY = 25;
const NEVER = '9999-12-31';

const left = (task: TaskRecord): number => Math.max(1, task.sessionsLeft ?? 1);

/** Also of a piece that the engine has numbered. */
const bareName = ({ name }: TaskRecord): string => wholeName(name).replace(/\s*\(\d+ sessions?\)\s*$/i, '');

/** Tasks of several sittings become one for each, told apart by their number: on every device the same. */
function splitAll(open: readonly TaskRecord[]): void {
  // Work that was laid on several days under one name is one thing, and counted as one.
  for (const [name, tasks] of grouped(open, bareName)) {
    const total = tasks.reduce((sum, task) => sum + left(task), 0);
    if (total === tasks.length) continue;
    let before = 0;
    for (const task of tasks) {
      const n = left(task);
      const first = before;
      const named = (i: number) => t('v2.goals.piece', { name, n: first + i, total });
      if (n > 1) split(task, n, named);
      else task.name = named(1);
      before += n;
    }
  }
}

function split(task: TaskRecord, n: number, named: (i: number) => string): void {
  const each = Math.max(5, Math.round(howLong(task).left / n));
  // What is done of it already still counts for its step's coins.
  const origMin = task.origMin ? Math.max(1, Math.round(task.origMin / n)) : each;
  task.name = named(1);
  const pieces: TaskRecord[] = [];
  for (let i = 2; i <= n; i++) {
    const piece = partSitting(task, each, `${task.id}-${i}`);
    pieces.push(piece);
    Object.assign(piece, { name: named(i), origMin, snoozeUntil: null, made: Date.now() });
    piece.estOwn = task.estOwn;
  }
  Object.assign(task, { len: each, estMode: 'sessions', estMin: each, estSessions: 1, origMin });
  Object.assign(task, { sessionsLeft: 1, sessionsTotal: 1 });
  delete task.remainMin;
  // They are done after it, and before what was to follow.
  S.tasks = S.tasks.filter((other) => !pieces.includes(other));
  S.tasks.splice(S.tasks.indexOf(task) + 1, 0, ...pieces);
}

/**
 * The first day for it, and the last one before its exam while that is ahead. Days off stay free, as long as there are
 * others.
 */
function daysOf(goal: GoalRecord): { first: Day; eve: Day | null } {
  const today = todayStr();
  const { kind, targetDate } = goal;
  const isAhead = kind === 'event_prep' && validDay(targetDate) && targetDate >= today;
  const eve = isAhead ? later(today, addDayStr(targetDate, -1)) : null;
  const next = workDay(today) ? today : nextWorkDay(today);
  return { first: eve && next > eve ? today : next, eve };
}

const later = (a: Day, b: Day): Day => (a > b ? a : b);

/** Before an exam the days that are left share what is left. */
function pace(goal: GoalRecord, first: Day, eve: Day | null): number {
  const agreed = Math.max(LEAST_A_DAY, Math.round(((goal.hoursPerWeek || USUAL_HOURS) * 60) / 7));
  if (!eve) return agreed;
  let days = 1;
  for (let day = nextWorkDay(first); day <= eve; day = nextWorkDay(day)) days++;
  const work = tasksOfGoal(goal).filter((task) => task.status !== 'done');
  return Math.max(agreed, Math.ceil(work.reduce((sum, task) => sum + placeMinutes(task), 0) / days));
}

/** The caller saves. */
export function spreadGoalSessions(goal: GoalRecord): void {
  if (isCommitment(goal)) return;
  const open = tasksOfGoal(goal).filter((task) => task.status !== 'done');
  if (open.reduce((sum, task) => sum + left(task), 0) <= SPLIT_MOST) splitAll(open);

  const today = todayStr();
  const { first, eve } = daysOf(goal);
  const perDay = pace(goal, first, eve);
  let day = first;
  let used = 0;
  const goOn = (last: Day): void => {
    const next = nextWorkDay(day);
    if (next > last) return;
    day = next;
    used = 0;
  };
  for (const step of miles(goal)) {
    if (isCommitment(step)) continue;
    const work = tasksOfStep(step).filter((task) => task.status !== 'done');
    if (!work.length) continue;
    const last = eve ?? (validDay(step.due) ? later(today, step.due) : addDayStr(day, work.length));
    for (const task of work) {
      if (!movesFreely(task)) continue;
      const need = placeMinutes(task);
      if (used > 0 && used + need > perDay) goOn(last);
      task.day = day;
      task.snoozeUntil = day > today ? day : null;
      // The day it sits on is the commitment; the date stays with the goal. An exam waits for nobody.
      task.deadline = eve ? (goal.targetDate as Day) : null;
      used += need;
    }
    if (used >= perDay) goOn(eve ?? NEVER);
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
