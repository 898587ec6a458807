// Whether what somebody else owes has arrived. Nothing else ever completes it: no tick, and no date that went past.
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { plural, t, tHtml } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { present } from '../core/state.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { goalById } from './remove.ts';
import { syncMilestones } from './sync.ts';
import { tgDay, tgOwner } from './team.ts';
import { tasksOfStep } from './worth.ts';

/** After "not yet" it is asked again. The date that was given stays. */
const TG_RECHECK_DAYS = 2;

/**
 * A step is owed only if it has an `owner`. One's own steps, like unknown ids, give null, and
 * callers stop there.
 */
function owedStep(goalId: string, stepId: string): { goal: GoalRecord; step: MilestoneRecord } | null {
  const goal = goalById(goalId);
  const step = miles(goal).find(({ id }) => id === stepId);
  return goal && step?.owner ? { goal, step } : null;
}

export function askDelivered(goalId: string, stepId: string): void {
  const owed = owedStep(goalId, stepId);
  if (!owed || !guard()) return;
  const { goal, step } = owed;
  const values = { name: tgOwner(goal, step), what: step.name ?? '' };
  // Worked out at each drawing. Without a day that can be shown, the sentence that names no date
  // is used.
  const line = () => {
    const date = tgDay(step.due);
    return date ? tHtml('v2.teamGoal.readyBy', { ...values, date }) : tHtml('v2.teamGoal.ready', values);
  };
  mountSheet(
    'td',
    () => html`<section class="sheet ask" id="tdsheet" aria-labelledby="tdt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="tdt">${esc(t('team.hasItArrived'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'td')}>${icon('x')}</button></div>
    <p>${line()}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('setDelivered', goalId, stepId, true)}>${esc(t('buttons.yesItIsHere'))}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('setDelivered', goalId, stepId, false)}>${esc(t('buttons.notYet'))}</button>
    ${intentOn() && html`<button type="button" class="btn btn--tertiary btn--full" ${press('notNeeded', goalId, stepId)}>${esc(t('v2.checkpoint.markNotNeeded'))}</button>`}</div>
    <p class="fnote">${esc(t('help.notYetIsAnAnswer'))}</p></section>`,
  );
}

/**
 * "not_needed" ends the question as "delivered" does, but without saying that anything arrived.
 */
type Answer = 'delivered' | 'pending' | 'not_needed';

/** Writes an answer down, and with it the day's question: it is over, or comes back. */
function setCheckpointState(
  goalId: string,
  stepId: string,
  status: Answer,
): { goal: GoalRecord; step: MilestoneRecord } | null {
  // The sheet closes before anything is checked, so it goes even when the answer can't be written.
  closeOverlay('td');
  // Goal and step are looked up again by id, as they may have changed or gone while the sheet
  // stood open.
  const owed = guard() ? owedStep(goalId, stepId) : null;
  if (!owed) return null;
  const { goal, step } = owed;
  const now = present();
  // `delivered` is false for both other answers; only `status` tells "not yet" from "not needed".
  // The goal gets the same time as the step.
  Object.assign(step, { status, kind: 'checkpoint', delivered: status === 'delivered', checkedAt: now });
  goal.at = now;
  // Only the tasks that ask the question are touched. Other work on the step stays as it is.
  for (const task of tasksOfStep(step).filter(({ checkin }) => checkin)) {
    if (status !== 'pending') {
      Object.assign(task, { status: 'done', sessionsLeft: 0, doneAt: Date.now() });
      continue;
    }
    // Counted from the day of the answer, not from the due date: "not yet" on the 20th asks again
    // on the 22nd.
    const day = addDayStr(todayStr(), TG_RECHECK_DAYS);
    // The reopening must be later than the tick it takes back, even if that tick was stamped ahead
    // of this clock: with `doneAt` 5000 and now 4000 it becomes 5001. `doneAt` is read here, so it
    // may only be deleted afterwards.
    if (task.status === 'done') task.reopenedAt = Math.max(Date.now(), (task.doneAt ?? 0) + 1);
    delete task.doneAt;
    Object.assign(task, {
      status: 'queued',
      sessionsLeft: Math.max(1, task.sessionsLeft ?? 1),
      day,
      snoozeUntil: day,
    });
  }
  // Runs before the save, so that what it changes on the goal is stored with the answer.
  quietly(() => syncMilestones(goal.id));
  save();
  render();
  quietly(() => board.track?.('team_dep_checked', { delivered: status === 'delivered', state: status }));
  // Handed back so that the caller can name the owner in its message; null means that nothing was
  // written.
  return owed;
}

export function setDelivered(goalId: string, stepId: string, yes: boolean): void {
  const owed = setCheckpointState(goalId, stepId, yes ? 'delivered' : 'pending');
  if (!owed) return;
  toast(
    yes
      ? t('v2.team.partIn', { name: tgOwner(owed.goal, owed.step) })
      : t('v2.team.askAgain', { days: plural('v2.insights.daysN', TG_RECHECK_DAYS) }),
  );
}

/** What neither yes nor no can say. */
export function notNeeded(goalId: string, stepId: string): void {
  // The message appears only if the answer was written down.
  if (setCheckpointState(goalId, stepId, 'not_needed')) toast(t('v2.checkpoint.notNeeded'));
}
