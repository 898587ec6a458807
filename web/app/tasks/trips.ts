// Shopping that was done: what was on each list, and what wasn't found.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { nameList, t, uiLocale } from '../base/words.ts';
import type { ShopTrip } from '../core/records/trip.ts';
import { S } from '../core/state.ts';

const SHOWN = 8;

function tripHTML({ name, at, items }: ShopTrip): Markup {
  const day = new Date(at).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short' });
  // The note appears only when part of the list was ticked. With 2 of 5 items open it names those
  // 2; with all 5 open, or none, it is left out.
  const left = items.filter((item) => !item.done).map((item) => item.name);
  const missing = left.length > 0 && left.length < items.length;
  return html`<li><p class="today"><b>${esc(name)}</b><span class="region-aside">${esc(day)}</span></p><p>${esc(nameList(items.map((item) => item.name)))}</p>${
    missing && html`<p class="fnote">${esc(t('v2.list.notTicked', { names: nameList(left) }))}</p>`
  }</li>`;
}

/**
 * Takes the first eight trips in stored order, without sorting; an absent or empty list gives no
 * markup.
 */
export const shopTripsHTML = (): Markup =>
  S.shopTrips?.length ? html`<ul class="said">${S.shopTrips.slice(0, SHOWN).map(tripHTML)}</ul>` : NONE;
