// The task of an agreed plan can't go by itself: the plan would bring it back. Who removes it is asked about the plan.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { api } from '../core/sync/api.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { isMirror } from './agreed.ts';
import { showPlans } from './load.ts';

/** Asks whether to call the plan off. False for a task that stands here for itself. */
export function askCallOff(task: TaskRecord): boolean {
  if (!isMirror(task)) return false;
  const who = task.planWith;
  mountSheet(
    'rmp',
    () => html`<section class="sheet ask" id="rmpsheet" aria-labelledby="rmpt"><span class="grab"></span><h2 id="rmpt">${esc(t('v2.buddy.callOffTitle', { title: task.name }))}</h2>
    <p>${esc(who ? t('v2.buddy.callOffWho', { who }) : t('v2.buddy.callOffAll'))}</p><p class="fnote">${esc(t('help.suggestRatherThanCancel'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'rmp')}>${esc(t('buttons.leaveItBe'))}</button>
    <button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('callOffPlan', String(task.planId))}>${esc(t('buttons.callItOff'))}</button></div></section>`,
  );
  return true;
}

export async function callOffPlan(id: string): Promise<void> {
  if (!guard()) return;
  closeOverlay('rmp');
  try {
    await api('/api/plans/cancel', { method: 'POST', body: { id } });
  } catch (error) {
    toast((error instanceof Error && error.message) || t('errors.couldNotReachTolvek'));
    return;
  }
  await showPlans();
  toast(t('success.planCancelledEveryone'));
}
