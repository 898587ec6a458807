// A plan that everybody agreed to stands in the day of each of them, as a fixed task. The plan decides and the task
// follows it.
import { zhm } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { type PlanRecord, plans, withNames } from '../core/plans.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isMirror } from '../tasks/agreed.ts';
import { clearTasks } from '../tasks/remove.ts';

const HOUR_MIN = 60;
const MIN_MINS = 15;
const MAX_MINS = 600;

/** When it is by this device's clock, and what it is. */
function told(plan: PlanRecord, at: number) {
  const time = new Date(at);
  const day = dayStr(at);
  const clock = zhm(time.getHours() * 60 + time.getMinutes());
  return {
    name: plan.title,
    planWith: withNames(plan),
    dueAt: `${day}T${clock}`,
    at: clock,
    day,
    // Until then it is none of today's.
    snoozeUntil: day > todayStr() ? day : null,
  };
}

/** Brings the tasks up to the plans. Says whether anything changed. */
export function syncPlansToTasks(): boolean {
  // Once its day has gone nobody owes anything for it, and it leaves their lists.
  const today = todayStr();
  const agreed = plans.filter(
    ({ state, sailNow, at }) => state === 'agreed' && !sailNow && (at === null || dayStr(at) >= today),
  );
  let changed = false;
  for (const plan of agreed) {
    if (plan.at === null) continue;
    const now = told(plan, plan.at);
    const task = S.tasks.find(({ planId }) => planId === plan.id);
    // The same on every device of the person, so that theirs are one task.
    const id = `plan-${plan.id}`;
    // Who took it off their list doesn't want it back. The plan stands all the same.
    if (!task && S.tasksGone.some((mark) => mark.id === id && mark.cleared === undefined)) continue;
    if (!task) {
      S.tasks.push({
        id,
        planId: plan.id,
        ...(plan.link && { link: plan.link }),
        ...now,
        cat: 'Life',
        priority: 3,
        status: 'queued',
        len: Math.min(MAX_MINS, Math.max(MIN_MINS, plan.mins || HOUR_MIN)),
        sessionsLeft: 1,
        pinned: true,
        fixed: true,
        created: Date.now(),
      });
    } else if (
      task.status !== 'done' &&
      (task.dueAt !== now.dueAt ||
        task.name !== now.name ||
        task.planWith !== now.planWith ||
        task.at !== now.at ||
        (task.link ?? '') !== plan.link ||
        (now.snoozeUntil && task.snoozeUntil !== now.snoozeUntil))
    ) {
      Object.assign(task, now, { pinned: true, fixed: true });
      if (plan.link) task.link = plan.link;
      else delete task.link;
    } else continue;
    changed = true;
  }
  const stand = new Set(agreed.map(({ id }) => id));
  const gone = clearTasks((task) => isMirror(task) && !stand.has(task.planId as string));
  if (!changed && !gone.length) return false;
  save();
  return true;
}
