// The evening before an exam, and its morning: what is left to learn may be far more than there is time for. Then only
// what can still be had stands anywhere, and the last parts (old papers, going over it all) are never left out.
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { grouped } from '../base/records.ts';
import { examDay, examMinute, learningIsOver } from '../core/exams.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { windowFor } from '../day/day-window.ts';
import { commitmentsOn } from './edges.ts';
import { isForExamNext } from './last-chance.ts';
import { isOpen, placeMinutes } from './measures.ts';

/** Nobody learns well later than this. */
const LATEST = 22 * 60;
const BREAK = 10;

/** Minutes until the exam's day, or on that day until it begins. */
function roomFor(exam: TaskRecord): number {
  const now = nowMin();
  const end = examDay(exam) === todayStr() ? examMinute(exam) : Math.max(LATEST, windowFor(todayStr()).end);
  const taken = commitmentsOn()
    .filter((c) => c.kind === 'commitment' && !c.over)
    .reduce((sum, c) => sum + Math.max(0, Math.min(c.to, end) - Math.max(c.from, now)), 0);
  return end - now - taken;
}

/** Learning that no longer fits before its exam. */
export const pastLearning = oncePerPaint((): ReadonlySet<TaskRecord> => {
  const today = todayStr();
  const next = S.tasks.filter((x) => isOpen(x) && isForExamNext(x, today) && !learningIsOver(x));
  const out = new Set<TaskRecord>();
  for (const work of grouped(next, (x) => x.goalId || x.name).values()) {
    const last = work.at(-1) as TaskRecord;
    let room = roomFor(last);
    for (const task of [...work].reverse()) {
      room -= placeMinutes(task) + BREAK;
      // On the eve there is always something to go over.
      if (room < -BREAK && (task !== last || examDay(task) === today)) out.add(task);
    }
  }
  return out;
});
