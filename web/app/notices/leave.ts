// Whoever has to leave is told ten minutes before, so that there is time to find the keys.
import { fmtHm, hhmmToMin, isHhmm } from '../base/clock.ts';
import { dayAt, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { isOpen } from '../tasks/measures.ts';
import type { OwnReminder } from './lay.ts';

const BEFORE_MIN = 10;
const MIN = 60_000;

export function leaveReminders(): OwnReminder[] {
  const today = todayStr();
  return S.tasks.flatMap((task) => {
    const { id, name, at, dueAt, arriveBy } = task;
    const day = task.day || task.snoozeUntil || today;
    if (task.kind !== 'travel' || !isOpen(task) || dueAt || !isHhmm(at) || day < today) return [];
    const leave = dayAt(day, 0, hhmmToMin(at) as number).getTime();
    return {
      at: leave - BEFORE_MIN * MIN,
      // It is still worth saying while somebody can run.
      until: leave + BEFORE_MIN * MIN,
      title: name,
      body: arriveBy
        ? t('v2.travel.nudge', { time: arriveBy, at })
        : t('v2.remind.in', { time: at, wait: fmtHm(BEFORE_MIN) }),
      tag: `task|${id}|leave`,
      taskId: String(id),
    };
  });
}
