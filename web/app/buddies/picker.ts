// With whom: the sheet in which buddies are picked and asked.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { api } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { go } from '../frame/render.ts';
import { openSettings, setGo } from '../frame/settings.ts';
import { closeOverlay, mountSheet, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { showPlans } from './load.ts';
import { linkedBuddies, loadBuddies } from './people.ts';
import { SAIL_MIN, SAIL_TITLE } from './voyage.ts';

/** Ids of the buddies picked, in that order. */
let planWith: string[] = [];

const rowHTML = (id: string, name: string): Markup => {
  const on = planWith.includes(id);
  return html`<li><button type="button" class="togpick" aria-pressed="${esc(String(on))}" ${press('bpToggle', id)}><span class="row-name">${esc(name)}</span>${on && html`<span class="chip on">${icon('check', { size: 16 })}${esc(t('v2.buddy.included'))}</span>`}</button></li>`;
};

const whoHTML = (): Markup => html`<span class="grab"></span>
  <div class="sheet-head sheet-head--in"><h2 id="bpt">${esc(t('buttons.sailNowWithSomeone'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'bp')}>${icon('x')}</button></div>
  <p>${esc(t('v2.buddy.nowSub'))}</p>
  <div class="field"><span class="label" id="bpwith">${esc(t('forms.with'))}</span><ul aria-labelledby="bpwith">${linkedBuddies().map(({ id, name }) => rowHTML(id, name))}</ul></div>
  <div class="stack"><button type="button" class="btn btn--primary btn--full"${!planWith.length && (' disabled' as Markup)} ${press('bpSendSailNow')}>${icon('sailboat', { fill: true })}${esc(t('buddyPlan.askThemToSailNow'))}</button>
  <p class="fnote">${esc(t('help.sailNowFifteenMinutes'))}</p></div>`;

export function bpToggle(id: string): void {
  planWith = planWith.includes(id) ? planWith.filter((x) => x !== id) : [...planWith, id];
  repaintSheet('bp', whoHTML());
}

/** Asks others to begin now. Nothing runs until all of them have said yes. */
export async function sailNowWith(): Promise<void> {
  if (!guard()) return;
  // A page that has only just opened has not been told of anybody.
  if (!linkedBuddies().length) await loadBuddies();
  const linked = linkedBuddies();
  if (!linked.length) {
    // Where one can get somebody lies over it.
    go('plan');
    openSettings();
    setGo('reach');
    toast(t('errors.nobodyLinked'));
    return;
  }
  // With one buddy there is nothing to pick.
  planWith = linked.length === 1 ? linked.map(({ id }) => id) : [];
  mountSheet(
    'bp',
    html`<section class="sheet ask" id="bpsheet" aria-labelledby="bpt">${whoHTML()}</section>`,
  );
}

export async function bpSendSailNow(): Promise<void> {
  if (!planWith.length) {
    toast(t('errors.pickWhoWith'));
    return;
  }
  const body = { with: planWith, title: SAIL_TITLE, mins: SAIL_MIN, sailNow: true };
  try {
    await api('/api/plans', { method: 'POST', body });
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
