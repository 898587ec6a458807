// The task of an agreed plan can't go by itself: the plan would bring it back. Who removes it is asked about the plan.
import { esc, html, type Markup, press } from '../base/markup.ts';
import { namesWithin, t } from '../base/words.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { removeTasks } from '../tasks/remove.ts';
import { isMirror } from './agreed.ts';
import { askBefore } from './ask-before.ts';
import { showPlans } from './load.ts';
import { plans, withNames } from './plans.ts';

const withoutMe = (id: string): Markup =>
  html`<button type="button" class="btn btn--secondary btn--full" ${press('leavePlan', id)}>${esc(t('v2.buddy.withoutMe'))}</button>`;

/** `who`: the others on it, as `withNames` gives them. With several the rest can go on. */
function askAboutPlan(id: string, name: string, who: string): void {
  askBefore(
    () => ({
      instead: who.includes(', ') && withoutMe(id),
      title: t('v2.buddy.callOffTitle', { title: name }),
      body: html`<p>${esc(who ? t('v2.buddy.callOffWho', { who: namesWithin(who) }) : t('v2.buddy.callOffAll'))}</p><p class="fnote">${esc(t('help.suggestRatherThanCancel'))}</p>`,
      label: t('buttons.callItOff'),
    }),
    press('callOffPlan', id),
  );
}

/** Asks whether to call the plan off. False for a task that stands here for itself. */
export function askCallOff(task: TaskRecord): boolean {
  if (!isMirror(task)) return false;
  askAboutPlan(String(task.planId), task.name, task.planWith ?? '');
  return true;
}

export function askCancelPlan(id: string): void {
  const plan = plans.find((each) => each.id === id);
  if (plan && guard()) askAboutPlan(id, shownName(plan.title), withNames(plan));
}

/** Of several who are asked one can't come: that need not be the end of it. */
export function askNo(id: string): void {
  const plan = plans.find((each) => each.id === id);
  if (!plan || !guard()) return;
  askBefore(
    () => ({
      instead: withoutMe(id),
      title: t('v2.buddy.callOffTitle', { title: shownName(plan.title) }),
      body: html`<p>${esc(t('v2.buddy.noEndsIt'))}</p>`,
      label: t('buttons.callItOff'),
    }),
    press('answerPlan', id, false),
  );
}

async function end(id: string, how: 'cancel' | 'leave', said: () => string): Promise<void> {
  if (!guard()) return;
  closeOverlay('rmp');
  closeOverlay('bp');
  try {
    await api(`/api/plans/${how}`, { method: 'POST', body: { id } });
  } catch (error) {
    toast((error instanceof Error && error.message) || t('errors.couldNotReachTolvek'));
    return;
  }
  // Who leaves knows that it is off for them.
  if (how === 'leave' && removeTasks((task) => isMirror(task) && task.planId === id).length) save();
  await showPlans();
  toast(said());
}

export const callOffPlan = (id: string): Promise<void> =>
  end(id, 'cancel', () => t('success.planCancelledEveryone'));

/** Only this person can't come. */
export const leavePlan = (id: string): Promise<void> => end(id, 'leave', () => t('v2.buddy.leftPlan'));
