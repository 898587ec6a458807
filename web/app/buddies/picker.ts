// With whom: picking buddies for something planned, or for a session that begins at once.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { api } from '../core/sync/api.ts';
import { SAIL_TITLE } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { go } from '../frame/render.ts';
import { openSettings, setGo } from '../frame/settings.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { bpPaint, type PlanDraft, pickBuddies, planDraft, planWith, setPlanDraft } from './draft.ts';
import { showPlans } from './load.ts';
import { linkedBuddies, loadBuddies } from './people.ts';
import { SAIL_MIN } from './voyage.ts';

const rowHTML = (id: string, name: string): Markup => {
  const on = planWith.includes(id);
  return html`<li><button type="button" class="togpick" aria-pressed="${esc(String(on))}" ${press('bpToggle', id)}><span class="row-name">${esc(name)}</span>${on && html`<span class="chip on">${icon('check', { size: 16 })}${esc(t('v2.buddy.included'))}</span>`}</button></li>`;
};

export function bpWho(open = false): void {
  const sail = planDraft?.sailNow;
  const none = !planWith.length && (' disabled' as Markup);
  const next = () =>
    sail
      ? html`<button type="button" class="btn btn--primary btn--full"${none} ${press('bpSendSailNow')}>${icon('sailboat', { fill: true })}${esc(t('buddyPlan.askThemToSailNow'))}</button><p class="fnote">${esc(t('help.sailNowFifteenMinutes'))}</p>`
      : html`<button type="button" class="btn btn--primary btn--full"${none} ${press('bpAskWhat')}>${esc(t('buddyPlan.sayWhatItIs'))}</button>`;
  bpPaint(
    () => t(sail ? 'buttons.sailNowWithSomeone' : 'v2.buddy.planTogether'),
    () => html`<p>${esc(t(sail ? 'v2.buddy.nowSub' : 'v2.buddy.laterSub'))}</p>
    <div class="field"><span class="label" id="bpwith">${esc(t('forms.with'))}</span><ul aria-labelledby="bpwith">${linkedBuddies().map(({ id, name }) => rowHTML(id, name))}</ul></div>
    <div class="stack">${next()}</div>`,
    open,
  );
}

export function bpToggle(id: string): void {
  pickBuddies(planWith.includes(id) ? planWith.filter((x) => x !== id) : [...planWith, id]);
  bpWho();
}

/** The place where one can get somebody. Its pane begins with other things, and whoever comes came to name them. */
export function nameSomebody(): void {
  openSettings();
  setGo('reach');
  document.getElementById('budname')?.focus();
}

/** Nobody is chosen at first. Says what is missing when nobody is linked. */
async function openWith(draft: PlanDraft | null, missing: string): Promise<void> {
  if (demoOn()) {
    toast(t('v2.demo.notHere'));
    return;
  }
  if (!guard()) return;
  // A page that has only just opened has not been told of anybody.
  if (!linkedBuddies().length) await loadBuddies();
  if (!linkedBuddies().length) {
    if (draft) go('plan');
    toast(missing);
    return;
  }
  setPlanDraft(draft);
  pickBuddies([]);
  bpWho(true);
}

export const openBuddyPlan = (): Promise<void> => openWith(null, t('errors.linkWithSomeoneFirst'));

/** Asks others to begin now. Nothing runs until all of them have said yes. */
export const sailNowWith = (): Promise<void> =>
  openWith({ title: SAIL_TITLE, mins: SAIL_MIN, at: null, sailNow: true }, t('errors.nobodyLinked'));

export async function bpSendSailNow(): Promise<void> {
  if (!planWith.length) {
    toast(t('errors.pickWhoWith'));
    return;
  }
  const { title = SAIL_TITLE, mins = SAIL_MIN } = planDraft ?? {};
  try {
    await api('/api/plans', { method: 'POST', body: { with: planWith, title, mins, sailNow: true } });
  } catch (error) {
    toast((error instanceof Error && error.message) || t('errors.couldNotReachTolvek'));
    return;
  }
  closeOverlay('bp');
  await showPlans();
  toast(t('success.sailNowProposed'));
}

export const sailWithLink = (): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--full" ${press('sailNowWith')}>${icon('users')}${esc(t('buttons.sailNowWithSomeone'))}</button>`;
