// Calling a plan off ends it for everybody on it, so that is asked first.
import { esc, html, press } from '../base/markup.ts';
import { namesWithin, t } from '../base/words.ts';
import { plans, withNames } from '../core/plans.ts';
import { api } from '../core/sync/api.ts';
import { shownName } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { askBefore } from './ask-before.ts';
import { showPlans } from './load.ts';

export function askCancelPlan(id: string): void {
  const plan = plans.find((each) => each.id === id);
  if (!plan || !guard()) return;
  const who = withNames(plan);
  askBefore(
    () => ({
      title: t('v2.buddy.callOffTitle', { title: shownName(plan.title) }),
      body: html`<p>${esc(who ? t('v2.buddy.callOffWho', { who: namesWithin(who) }) : t('v2.buddy.callOffAll'))}</p><p class="fnote">${esc(t('help.suggestRatherThanCancel'))}</p>`,
      label: t('buttons.callItOff'),
    }),
    press('cancelPlan', id),
  );
}

export async function cancelPlan(id: string): Promise<void> {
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
