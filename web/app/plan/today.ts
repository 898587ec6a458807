// What is on today, the moments of the day it is tied to, and what the person chose to see of it.
import { dayStr, todayStr, validDay } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { isRecord } from '../base/records.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { AnchorId, TaskRecord } from '../core/task.ts';
import { anchorLabel } from '../day/cues.ts';
import { taskCue } from '../tasks/measures.ts';
import { planTasks } from '../tasks/queue.ts';

/** Six parts of the day under five chips: what follows lunch is one moment. */
export const PLAN_CUES: readonly { id: string; anchors: readonly AnchorId[] }[] = [
  { id: 'breakfast', anchors: ['breakfast'] },
  { id: 'morning', anchors: ['morning'] },
  { id: 'midday', anchors: ['midday', 'afternoon'] },
  { id: 'dinner', anchors: ['dinner'] },
  { id: 'evening', anchors: ['evening'] },
];

const cueById = (id: unknown) => PLAN_CUES.find((c) => c.id === id);

export function planCueOf(task: TaskRecord | null | undefined): string | null {
  const anchor = taskCue(task);
  return (anchor && PLAN_CUES.find((c) => c.anchors.includes(anchor))?.id) ?? null;
}

export const planCueLabel = (id: unknown): string => anchorLabel(cueById(id)?.anchors[0]);

/** Every task is asked for its day on every repaint. */
const thisDay = oncePerPaint(todayStr);

/** The day a task lands on: a later one it was put on, else the day of its cutoff, else today. */
export function taskDay(task: TaskRecord, today = thisDay()): Day {
  if (task.snoozeUntil && task.snoozeUntil > today) return task.snoozeUntil;
  const due = task.dueAt?.slice(0, 10);
  return validDay(due) ? due : today;
}

/** The day on which open work can be done: what an earlier day left behind is today's. */
export function workDayOf(task: TaskRecord): Day {
  const today = thisDay();
  const lands = taskDay(task, today);
  if (lands > today) return lands;
  return today;
}

export function planToday(): TaskRecord[] {
  const today = todayStr();
  return planTasks().filter((task) => workDayOf(task) === today);
}

export function planDoneToday(): TaskRecord[] {
  const today = todayStr();
  return S.tasks.filter(
    (task) => task.status === 'done' && (task.doneAt ?? 0) > 0 && dayStr(task.doneAt) === today,
  );
}

/** The chosen chip; null for all of them. */
export const planCue = (): string | null => cueById(S.flags.planCue)?.id ?? null;

export const shutGroups = (): Record<string, unknown> => (isRecord(S.flags.planShut) ? S.flags.planShut : {});

export const planShut = (cat: string): boolean => Object.hasOwn(shutGroups(), cat);
