// The link of a plan, which everybody on it has: to join by, and to add.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { isMinor } from '../core/device.ts';
import { type PlanRecord, plans } from '../core/plans.ts';
import { api } from '../core/sync/api.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { typedLink } from '../tasks/links.ts';
import { linkShareHTML } from '../tasks/meet.ts';
import { loadPlans } from './load.ts';

const LINK_MAX = 400;
/**
 * These states end the offer to add a link. A usable link that is already there is still shown.
 */
const OVER = ['cancelled', 'called_off', 'declined', 'expired'];

/** Checked again: it is what somebody else wrote. */
const linkOf = (plan: PlanRecord): string | null =>
  typedLink(plan.link) && (globalThis.TOLVEK_ICS?.safeLink(plan.link) ?? null);

export function planLinkHTML(plan: PlanRecord): Markup {
  // Falsy when either check refuses the link, and also when TOLVEK_ICS isn't loaded. The plan is
  // then drawn as one without a link.
  const link = linkOf(plan);
  if (link)
    return html`<a class="btn btn--secondary" href="${esc(link)}" target="_blank" rel="noopener noreferrer">${esc(t('v2.fixed.join'))}</a>${linkShareHTML(link, plan.title, '')}`;
  // Somebody young is sent nowhere by a stranger, and sends nobody.
  if (plan.endedAt || OVER.includes(plan.state) || isMinor()) return NONE;
  return html`<button type="button" class="btn btn--tertiary btn--small planlink" ${press('openPlanLink', plan.id)}>${esc(t('v2.meet.planAdd'))}</button>`;
}

/**
 * The button may have been drawn before the plan went from the list; then nothing opens.
 */
export function openPlanLink(id: string): void {
  if (!plans.some((plan) => plan.id === id)) return;
  // The name 'plink' is what the close button and planLinkSave close the sheet by, so the three
  // have to agree.
  mountSheet(
    'plink',
    () => html`<section class="sheet ask" id="plinksheet" aria-labelledby="plinkt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="plinkt">${esc(t('v2.meet.planAdd'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'plink')}>${icon('x')}</button></div>
    <p>${esc(t('v2.meet.planNote'))}</p><div class="field"><label for="plinkin">${esc(t('v2.meet.linkLabel'))}</label><input class="input" id="plinkin" type="url" maxlength="${LINK_MAX}" autocomplete="off" autocapitalize="off" spellcheck="false" placeholder="https://"></div>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('planLinkSave', id)}>${esc(t('buttons.save'))}</button>${board.planMakeHTML?.(id)}</div></section>`,
  );
}

/** An empty link takes the plan's away. False, and said so, when the others don't have it. */
export async function planLinkSend(id: string, link: string): Promise<boolean> {
  // Only the request is guarded. Whatever the reason it failed, the person reads the same words
  // and the caller gets false.
  try {
    await api('/api/plans/link', { method: 'POST', body: { id, link } });
  } catch {
    toast(t('v2.meet.planOnly'));
    return false;
  }
  // The plans are fetched anew before the caller hears true, so that what it renders next can have
  // the link in it.
  await loadPlans();
  return true;
}

/**
 * Checks what was typed, sends it, and closes the sheet only once the server has taken it.
 */
export async function planLinkSave(id: string): Promise<void> {
  const typed = (document.getElementById('plinkin') as HTMLInputElement | null)?.value.trim();
  // An empty field, or one of blanks, does nothing here. Taking a link away needs planLinkSend
  // with an empty string.
  if (!typed) return;
  // What typedLink gives back is sent, not the raw text.
  const link = typedLink(typed);
  if (!link) {
    toast(t('v2.meet.notLink'));
    return;
  }
  // planLinkSend has already said what went wrong. The sheet stays open with the typed text, to
  // try again.
  if (!(await planLinkSend(id, link))) return;
  closeOverlay('plink');
  toast(t('v2.meet.planShared'));
  render();
}
