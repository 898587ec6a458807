// Steps of work that is done in pieces: what is left of them when one is finished goes on with the next.
import { STEPS_MAX } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isOpen, taskDay } from './measures.ts';
import { numberOf, PIECE, wholeName } from './piece-names.ts';
import { taskSteps } from './steps.ts';

/** The next open piece of the same work. */
function nextOf(task: TaskRecord): TaskRecord | undefined {
  if (!PIECE.test(task.name)) return undefined;
  const whole = wholeName(task.name);
  const isNext = (x: TaskRecord) =>
    x !== task && isOpen(x) && PIECE.test(x.name) && wholeName(x.name) === whole && x.goalId === task.goalId;
  const inOrder = (a: TaskRecord, b: TaskRecord) =>
    taskDay(a).localeCompare(taskDay(b)) || numberOf(a) - numberOf(b);
  return S.tasks.filter(isNext).sort(inOrder)[0];
}

/** What was done stays with the finished piece, ticked. The caller saves. */
export function stepsGoOn(task: TaskRecord): void {
  const steps = taskSteps(task);
  const left = steps.filter((step) => !step.done);
  const next = left.length ? nextOf(task) : undefined;
  if (!next) return;
  const own = taskSteps(next);
  const known = new Set(own.map(({ text }) => text));
  next.steps = [...left.filter(({ text }) => !known.has(text)), ...own].slice(0, STEPS_MAX);
  next.stepsOn = true;
  task.steps = steps.filter((step) => step.done);
}
