// The home in words: where one lives, how furnished it is, and what the next place asks for.
import { icon } from '../base/icons.ts';
import { hoursText } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { nameList, numberText, sentence, t, within } from '../base/words.ts';
import { HOMES, type ShopItem } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { reward } from '../rewards/reward.ts';
import {
  currentHome,
  decorFor,
  type HomeId,
  homeIndex,
  homeName,
  homeSub,
  type MoveNeed,
  moveStatus,
} from './homes.ts';
import { makeOwned } from './ware.ts';

/**
 * Shows the current home and what stands between the user and the next one, and carries out the
 * move. The views hold no state: each call asks for the home and the move status again and returns
 * markup. The button from the home card leads to moveHome, which checks the status once more,
 * changes the stored state and has the page drawn again a little later.
 */
const MOVE_XP = 120;
/** The new room and harbour come after the reward. */
const MOVED_MS = 900;

export function moveHome(): void {
  if (!guard()) return;
  const { can, next } = moveStatus();
  // The button may come from an older drawing, so the conditions are tested again here. A second
  // press after moving finds the next home's needs unmet and does nothing.
  if (!can || !next) return;
  // The price is that of owning it.
  makeOwned(next.id);
  save();
  // Uses the home read before the purchase. Asking for the status again at this point would give
  // the one after it.
  reward({
    xp: MOVE_XP,
    what: `home ${next.id}`,
    msg: t('v2.home.movedIn'),
    sub: t('v2.home.placeLine', { place: homeName(next), line: homeSub(next) }),
    surprise: true,
  });
  setTimeout(render, MOVED_MS);
}

/**
 * Expects a share from 0 to 100; it is rounded to a whole percent but not limited.
 */
const bar = (pct: number): Markup =>
  html`<div class="bar"><span style="inline-size: ${Math.round(pct)}%"></span></div>`;

/** "12 / 25h" */
const figure = ({ now, goal, unit }: MoveNeed): Markup =>
  html`<span class="num">${esc(numberText(now))} / ${esc(unit ? hoursText(goal) : numberText(goal))}</span>`;

export function homeHTML(): Markup {
  const home = currentHome();
  const status = moveStatus();
  const pieces = decorFor(home.id);
  // Only pieces of this home count, not all that is owned: 3 of 5 fill the bar to 60%. The check
  // for an empty list further down avoids 0 / 0, which would put NaN into the style.
  const owned = pieces.filter((piece) => S.owned.includes(piece.id)).length;
  const step = t('v2.home.step', { n: numberText(homeIndex() + 1), total: numberText(HOMES.length) });
  return html`<section class="card home"><h3 class="section-h">${esc(homeName(home))}</h3><p>${esc(homeSub(home))}</p><p class="fnote">${esc(step)}</p>${bar(pieces.length ? (owned / pieces.length) * 100 : 0)}${onward(status)}</section>`;
}

/** Three numbers at once read as a wall: the nearest shows, the rest is one tap away. */
function onward({ can, next, nearest, open }: ReturnType<typeof moveStatus>): Markup {
  // At the last home there is no next one, and the card ends here.
  if (!next) return NONE;
  const place = homeName(next);
  if (can || !nearest)
    return html`<p><b>${esc(t('v2.home.canMove', { place }))}</b></p><button type="button" class="btn btn--primary btn--full" ${press('moveHome')}>${esc(t('v2.home.moveTo', { place }))}</button>`;
  // Compares the objects themselves, so nearest has to be an entry of open, not a copy, or it
  // would be shown twice.
  const others = open.filter((need) => need !== nearest);
  return html`<p>${esc(t('v2.home.nextFor', { need: nearest.need, place }))}</p><p>${esc(nearest.label)} ${figure(nearest)}</p>${bar(nearest.pct)}${
    others.length > 0 &&
    html`<details><summary class="fold-h"><span>${esc(t('v2.home.more'))}</span>${icon('caret-down', { size: 18 })}</summary>${others.map((need) => html`<p>${esc(need.label)} ${figure(need)}</p>`)}</details>`
  }`;
}

/** The shop's section on the home. `row` draws one piece, as the shop draws all of them. */
export function homeShopHTML(row: (piece: ShopItem) => Markup): Markup {
  const home = currentHome();
  const { can, next, why } = moveStatus();
  const place = next ? homeName(next) : '';
  const need = sentence(why);
  // Skips the current home and the next, which has its own sentence. From the room, at index 0,
  // the list starts at 2: a flat, a house and a manor.
  const above = HOMES.slice(homeIndex() + 2).map((each) => within(homeName(each)));
  return html`<h3 class="section-h">${esc(t(`v2.home.${home.id as HomeId}.for`))}</h3>${decorFor(home.id).map(row)}${
    next &&
    html`<div class="notice"><p>${esc(can ? t('v2.home.ready', { place }) : t('v2.home.nextNeed', { place, why: need }))}</p>${
      above.length > 0 && html`<p class="fnote">${esc(t('v2.home.afterThat', { list: nameList(above) }))}</p>`
    }</div>`
  }`;
}
