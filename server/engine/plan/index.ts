// From an intent to a plan, and everything that keeps a plan going.

import type { Ready } from '../context.ts';
import { dayNumber, dayText } from '../days.ts';
import type { TaskOut } from '../types.ts';
import { positive, record } from '../values.ts';
import { advise } from './advise.ts';
import {
  blockedBy,
  checkpointState,
  followFor,
  followGoal,
  followRule,
  followTask,
  travelFor,
} from './around.ts';
import { dealt, topUp } from './commitment.ts';
import { plan, planned, workingDays } from './planned.ts';
import { doneMinutes, progress, weeklyCostMin } from './progress.ts';
import { seriesDates, seriesThrough } from './rhythm.ts';

/** Sittings dealt over the working days of a stretch. */
function schedule(request: unknown, context: Ready): { day: string; minutes: number }[] {
  const r = record(request);
  const from = dayNumber(r?.from) ?? dayNumber(context.today)!;
  const to = Math.max(from, dayNumber(r?.to) ?? from);
  const minutes = Math.min(100_000, Math.round(positive(r?.minutes) ?? 0));
  const sitting = Math.max(5, Math.round(positive(r?.sitting) ?? context.sessionLen));
  const sittings = Math.ceil(minutes / sitting);
  const days = workingDays(context, from, to);
  const counts = dealt(sittings, Math.min(sittings, days.length));
  let left = minutes;
  return counts.map((n, i) => {
    const part = Math.min(left, n * sitting);
    left -= part;
    return { day: dayText(days[Math.floor((i * days.length) / counts.length)]!), minutes: part };
  });
}

export const planner = {
  planned,
  plan,
  schedule,
  topUp,
  progress,
  doneMinutes,
  weeklyCostMin,
  travelFor,
  followFor,
  followGoal,
  followRule,
  followTask: (
    id: unknown,
    day: unknown,
    _at: unknown,
    _end: unknown,
    rule: unknown,
    context: Ready,
  ): TaskOut | null => followTask(id, day, rule, context),
  seriesThrough,
  seriesDates,
  blockedBy,
  checkpointState,
  advise,
};
