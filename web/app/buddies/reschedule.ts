// Another time for a plan. Everybody on it may move it, also who said no; all are asked again.
import { icon } from '../base/icons.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { namesWithin, t } from '../base/words.ts';
import { plans, withNames } from '../core/plans.ts';
import { api } from '../core/sync/api.ts';
import { shownName } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { showPlans } from './load.ts';
import { timeFault, timeField } from './when.ts';

/**
 * Minutes. Stands in for a length that is missing from the plan or left empty in the form.
 */
const HOUR_MIN = 60;
/** As long as a plan can be; a length that is missing is an hour. */
const lengthOf = (mins: number): number => Math.min(600, Math.max(15, Math.round(mins) || HOUR_MIN));

export function openReschedule(id: string): void {
  const plan = plans.find((p) => p.id === id);
  // The plan may have left the list since its button was drawn.
  if (!plan || !guard()) return;
  // A length of 0 becomes 60, 7 becomes 15 and 900 becomes 600, so the field starts within its own
  // limits.
  const mins = lengthOf(plan.mins);
  // The visible button lies outside the form; the hidden one inside it lets Enter submit. Both
  // call `sendReschedule`. A plan without a time starts from now.
  mountSheet(
    'rs',
    () => html`<section class="sheet ask" id="rssheet" aria-labelledby="rst"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="rst">${esc(t('v2.buddy.anotherTimeFor', { title: shownName(plan.title) }))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'rs')}>${icon('x')}</button></div>
    <p>${esc(t('v2.buddy.askedAgain', { names: namesWithin(withNames(plan)) }))}</p>
    <form class="fieldrow" ${on('submit', 'sendReschedule', id)}><label>${esc(t('forms.when'))}${timeField('rsat', plan.at ?? Date.now())}</label>
    <label>${esc(t('forms.howLong'))}<input class="input" type="number" inputmode="numeric" id="rsmins" min="15" max="600" step="15" value="${mins}"></label><button type="submit" hidden></button></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('sendReschedule', id)}>${esc(t('buttons.suggestIt'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'rs')}>${esc(t('buttons.leaveIt'))}</button></div></section>`,
  );
}

export async function sendReschedule(id: string): Promise<void> {
  // Gives an empty string when the sheet or the field is gone, so the checks below need no test
  // for null.
  const value = (name: string) =>
    openPanel('rs')?.querySelector<HTMLInputElement>(`#${name}`)?.value.trim() ?? '';
  // An empty field and one that can't be read as a time get different messages, so emptiness is
  // tested first.
  if (!value('rsat')) return toast(t('errors.pickTime'));
  const at = new Date(value('rsat'));
  if (Number.isNaN(at.getTime())) return toast(t('errors.notATime'));
  // Asked at the moment of sending, since a time that was fine when the sheet opened may have
  // passed.
  const fault = timeFault(at.getTime());
  if (fault) return toast(fault);
  // `toISOString` turns the local time into UTC. It throws on an invalid date, which the check
  // above has ruled out.
  const body = { id, at: at.toISOString(), mins: Number(value('rsmins') || HOUR_MIN) };
  try {
    await api('/api/plans/reschedule', { method: 'POST', body });
  } catch (error) {
    // Returns before the sheet is closed, so the chosen time and length are still there for
    // another try.
    return toast((error instanceof Error && error.message) || t('errors.couldNotMove'));
  }
  // The plans are loaded anew before the message, so the list already shows the new time when it
  // appears.
  closeOverlay('rs');
  await showPlans();
  toast(t('success.planRescheduled'));
}
