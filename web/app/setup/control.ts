// The control of one setting, the same in the walk through all of them and under a line of the summary.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { normSite } from '../core/sites.ts';
import { S } from '../core/state.ts';
import { setHours } from '../day/day-pane.ts';
import { seg } from '../frame/choice.ts';
import { toast } from '../frame/toast.ts';
import { answers, PULLING } from './questions.ts';
import { edited, rowOf, type SetupNumber, type SetupRow, setupAccepts } from './rows.ts';
import { answersHere } from './stage.ts';

const numberHTML = (id: string, { label, min, max, get }: SetupNumber): Markup =>
  html`<label class="field"><span class="label">${esc(label)}</span><input class="input" id="setupnum" type="number" inputmode="numeric" min="${min}" max="${max}" value="${get()}" ${on('input', 'setSetupNum', id, VALUE)} ${on('change', 'showSetupNum', id, ELEMENT)}></label>`;

function setupTimesHTML(): Markup {
  const time = (end: 'start' | 'end', label: string) =>
    html`<label><span>${esc(label)}</span><input class="input input--time" id="setup${esc(end)}" type="time" value="${esc(S.hours[end])}" ${on('change', 'setSetupTime', end, VALUE)}></label>`;
  return html`<div class="fieldrow">${time('start', t('v2.redesign.ob.starts'))}${time('end', t('v2.redesign.ob.ends'))}</div>`;
}

/** Offered to who said that they get pulled away. */
function suggestedSites(): string[] {
  const pulled = answers().struggle.includes('pulled') || S.pains?.includes('distract');
  return pulled ? PULLING.filter((site) => !S.blockSites.includes(site)) : [];
}

/** The walk asks, and has something to suggest. */
function sitesHTML(walk: boolean): Markup {
  const there = S.blockSites.map(
    (site) =>
      html`<button type="button" class="chip" aria-label="${esc(t('v2.redesign.ob.remove', { name: site }))}" ${press(walk ? 'msDropSite' : 'sumDropSite', site)}>${esc(site)}${icon('x', { size: 16 })}</button>`,
  );
  const more = (walk ? suggestedSites() : []).map(
    (site) =>
      html`<button type="button" class="chip" ${press('msAddSite', site)}>${icon('plus', { size: 16 })}${esc(site)}</button>`,
  );
  return html`${there.length ? html`<div class="answers">${there}</div>` : html`<p>${esc(t(walk ? 'common.nothingYet' : 'setup.nothingBlocked'))}</p>`}
    <form class="fieldrow" ${on('submit', walk ? 'msAddSite' : 'sumAddSite')}><input class="input" id="setupsite" autocomplete="off" autocapitalize="none" spellcheck="false" inputmode="url" aria-label="${esc(t('settings.sitesToBlock'))}" placeholder="${esc(PULLING[0])}"><button type="submit" class="btn btn--secondary">${esc(t('buttons.add'))}</button></form>
    ${more.length > 0 && html`<p class="fnote">${esc(t('setup.commonOnes'))}</p><div class="answers">${more}</div>`}`;
}

/** What was typed, or tapped among the suggestions, as its bare host. False when it is none. */
export function holdSite(tapped?: string): boolean {
  const field = document.getElementById('setupsite') as HTMLInputElement | null;
  const site = normSite(tapped ?? field?.value ?? '')?.split('/', 1)[0];
  if (!site) {
    if (field?.value.trim()) toast(t('errors.invalidSite'));
    return false;
  }
  if (!tapped && field) field.value = '';
  S.blockSites = [...new Set([...S.blockSites, site])];
  return true;
}

export function freeSite(site: string): void {
  S.blockSites = S.blockSites.filter((each) => each !== site);
}
/** Nothing for what is set on a sheet of its own. */
export function controlHTML(row: SetupRow, walk = false): Markup {
  const now = row.get?.() ?? '';
  const pick = (event: 'click' | 'input', value: string) =>
    walk ? on(event, 'msPick', value) : on(event, 'sumPick', row.id, value);
  if (row.slider)
    return html`<input class="envvol" id="setupvol" type="range" min="0" max="100" step="5" value="${esc(now)}" aria-label="${esc(t('forms.volume'))}" ${pick('input', VALUE)}>`;
  if (row.sites) return sitesHTML(walk);
  if (!row.opts) return NONE;
  return html`${seg(row.opts, now, (value) => pick('click', value), row.t)}${row.num && numberHTML(row.id, row.num)}${row.times && setupTimesHTML()}${row.extra}`;
}

/** A value tapped or a slider moved. What was never offered is never set. */
export function pickValue(row: SetupRow | undefined, value: string): boolean {
  if (!row || !setupAccepts(row, value)) return false;
  answersHere();
  row.set?.(value);
  edited(row.id);
  return true;
}

const heldTo = ({ min, max }: SetupNumber, typed: string): number | null => {
  const n = Number.parseInt(typed, 10);
  return Number.isNaN(n) ? null : Math.min(max, Math.max(min, n));
};

/** As it is typed, and never drawn again under the caret. */
export function setSetupNum(id: string, typed: string): void {
  const num = rowOf(id)?.num;
  const n = num ? heldTo(num, typed) : null;
  if (!num || n === null) return;
  num.set(n);
  edited(id);
}

/** Whoever is through with typing sees what was kept. */
export function showSetupNum(id: string, field: HTMLElement): void {
  const num = rowOf(id)?.num;
  if (num) (field as HTMLInputElement).value = String(num.get());
}

export function setSetupTime(end: 'start' | 'end', time: string): void {
  setHours(end, time);
  edited('window');
}
