// What both halves of the shop are built of: a ware's row, its price, and the one way to buy it.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { numberText, t } from '../base/words.ts';
import { recountCoins } from '../core/coins.ts';
import { shopCost } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { haptic } from '../frame/haptic.ts';
import { part } from '../frame/paint.ts';
import { paintCoins, render } from '../frame/render.ts';
import { oneTapOnly, redrawSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';

export const small = (act: Markup, text: string, on = false): Markup =>
  html`<button type="button" class="btn btn--secondary btn--small" aria-pressed="${esc(String(on))}" ${act}>${esc(text)}</button>`;

/** `shut`: it can't be bought yet, whatever is saved. */
export function priceButton(id: string, name: string, act: Markup, shut = false): Markup {
  const coins = shopCost(id);
  const label = t('v2.life.buyAria', { item: name, coins: numberText(coins) });
  return html`<button type="button" class="btn btn--secondary btn--small" aria-label="${esc(label)}"${(shut || S.coins < coins) && (' disabled' as Markup)} ${act}>${icon('coin', { size: 16, fill: true })}<span class="num">${esc(numberText(coins))}</span></button>`;
}

export const wareHTML = (
  id: string,
  picture: Markup,
  name: string,
  end: Markup,
  line = '',
  worn = false,
): Markup =>
  part(
    id,
    html`<div class="row ware">${picture}<span class="row-main"><span class="row-name${worn && (' titlechip' as Markup)}">${esc(name)}</span>${line && html`<span class="row-meta">${esc(line)}</span>`}</span>${end}</div>`,
  );

export const rowNote = (text: string): Markup => html`<span class="row-end">${esc(text)}</span>`;

/** What is owned or worn has changed. */
export function changed(): void {
  save();
  redrawSheet('shop');
  render();
}

/**
 * It is theirs, and the balance is less by its price. That ends the press: where the price stood, the next thing's
 * price stands now, or the button that puts the new thing away.
 */
export function makeOwned(id: string): void {
  oneTapOnly(true);
  S.owned.push(id);
  recountCoins();
}

/** Buys what may be bought. `wear` puts it on at once. */
export function purchase(id: string, wear = changed): void {
  makeOwned(id);
  wear();
  paintCoins(true);
  haptic(12);
  toast(t('success.unlocked'));
}
