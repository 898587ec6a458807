// What is on today, the moments of the day it is tied to, and what the person chose to see of it.
import { dayStr, todayStr } from '../base/days.ts';
import { isRecord } from '../base/records.ts';
import { S } from '../core/state.ts';
import type { AnchorId, TaskRecord } from '../core/task.ts';
import { anchorLabel } from '../day/cues.ts';
import { taskCue } from '../tasks/measures.ts';
import { workOn } from '../tasks/queue.ts';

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

export function planToday(): TaskRecord[] {
  return [...workOn()];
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
