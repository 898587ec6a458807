// The last seven days, read from the record: nobody has to keep a journal for it.
import { addDayStr, dayAt, dayStr, todayStr, validDay } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { S } from '../core/state.ts';
import { owedMinutes, whatIs } from '../tasks/measures.ts';
import { planTasks, queued } from '../tasks/queue.ts';
import { focusByDay, lastDays } from './series.ts';

export interface WeekReview {
  /** Oldest first, and the focus on each. */
  days: string[];
  byDay: number[];
  mins: number;
  activeDays: number;
  /** The kinds of work that took most of it. */
  top: [cat: string, mins: number][];
  finished: number;
  comebacks: number;
  /** What was put off more than once. */
  slipped: string[];
  /** Tasks due in the coming week, and what they still need. */
  ahead: number;
  aheadMin: number;
  notes: string[];
}

export const weekReview = oncePerPaint((): WeekReview => {
  const days = lastDays(7);
  const byDay = focusByDay(7);
  const [from, today] = [days[0] as string, todayStr()];
  const since = dayAt(from).getTime();

  const cats = new Map<string, number>();
  for (const { at, mins, cat = 'Other' } of S.log)
    if (at >= since && days.includes(dayStr(at))) cats.set(cat, (cats.get(cat) ?? 0) + Math.max(0, mins));

  const open = queued();
  const until = addDayStr(today, 7);
  // Pieces that are laid on later days are due as well.
  const due = planTasks().filter(
    (x) => validDay(x.deadline) && x.deadline >= today && x.deadline <= until && whatIs(x) !== 'appointment',
  );
  return {
    days,
    byDay,
    mins: byDay.reduce((sum, n) => sum + n, 0),
    activeDays: byDay.filter((n) => n > 0).length,
    top: [...cats]
      .filter(([, mins]) => mins > 0)
      .sort(([, a], [, b]) => b - a)
      .slice(0, 3),
    // Seen through to their end, whatever became of the work.
    finished: S.feed.filter((row) => row.at >= since && !row.partial).length,
    // Whoever was asked and kept going never left.
    comebacks: S.pauses.filter((pause) => pause.at >= since && !pause.resumed).length,
    slipped: open
      .filter((x) => (x.deferrals ?? 0) >= 2)
      .slice(0, 3)
      .map((x) => x.name),
    ahead: due.length,
    aheadMin: due.reduce((sum, x) => sum + owedMinutes(x), 0),
    notes: S.reflections.flatMap((r) => (r.note && r.day >= from ? [r.note] : [])).slice(-3),
  };
});
