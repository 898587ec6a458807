// The shop: what coins are for. Everything bought is owned for good, and nothing that helps with work is sold.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, plural, t } from '../base/words.ts';
import { harbourOn } from '../core/flags.ts';
import type { LifePlace } from '../core/records/life.ts';
import { SHOP, type ShopItem, shopCost } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { guard } from '../frame/lock.ts';
import { part } from '../frame/paint.ts';
import { mountSheet, openPanel, redrawSheet } from '../frame/sheets.ts';
import { seasonNow } from '../rewards/season.ts';
import { equippedTitle, owns, rotationEndsIn, shopName, shopState } from '../rewards/stock.ts';
import { applyTheme } from '../rewards/themes.ts';
import { homeShopHTML } from './home-card.ts';
import { decorThumb, harbourThumb, swatch } from './shop-thumbs.ts';
import { changed, priceButton, purchase, rowNote, small, wareHTML } from './ware.ts';

/**
 * Draws the shop sheet and carries out its presses. openShop and shopShow set shopTab, the tab the
 * page remembers, and shopBody reads it on each draw to choose the sections. Rows put only an
 * item's id and kind into their buttons, so buy and equip look the item up again here and check it
 * before changing anything. Purchases go through purchase, while equip writes to S.equipped, which
 * the next draw reads to mark what is worn.
 */
const LISTS = { theme: SHOP.themes, title: SHOP.titles, decor: SHOP.decors, harbour: SHOP.harbours } as const;
type Kind = keyof typeof LISTS;
type Item = ShopItem & { id: Parameters<typeof shopName>[0]['id'] };

/**
 * Gives undefined for null and for an id from another kind's list; equip relies on the first to
 * take things off.
 */
const find = (id: string | null, kind: Kind): Item | undefined =>
  (LISTS[kind] as readonly Item[]).find((item) => item.id === id);

/**
 * The order here is the order of the chips. The list also decides which names openShop accepts.
 */
const TABS = ['all', 'look', 'home', 'harbour', 'garden', 'drive'] as const;
type Tab = (typeof TABS)[number];

/** Kept while the page lives. */
let shopTab: Tab = 'all';

const buyButton = (item: Item, kind: Kind): Markup =>
  priceButton(item.id, shopName(item), press('buy', item.id, kind));

/** What waits for a rank is shown: something still ahead is a reason to go on. */
function itemRow(item: Item, kind: 'theme' | 'title' | 'decor'): Markup {
  const { owned, stocked, locked, needName } = shopState(item, LISTS[kind]);
  const picture =
    kind === 'theme' ? swatch(item.give, item.anim) : kind === 'decor' ? decorThumb(item.id) : NONE;
  // A title looks as it does when it is worn.
  const row = (end: Markup) => wareHTML(item.id, picture, shopName(item), end, '', kind === 'title');
  // Tested before stock and hidden, so a locked item keeps its row even when either of those would
  // drop it.
  if (locked) return row(rowNote(t('v2.shop.atRank', { rank: needName ?? '' })));
  // Being hidden only withholds what is not owned; an owned hidden item that is stocked can still
  // be worn from here.
  if (!stocked || (item.hidden && !owned)) return NONE;
  if (!owned) return row(buyButton(item, kind));
  if (kind === 'decor') return row(rowNote(t('v2.shop.owned')));
  // A theme is remembered by its give value and a title by its id, the same way equip stores them.
  // Comparing the wrong one would never show the item as worn.
  const worn = kind === 'theme' ? S.equipped.theme === item.give : S.equipped.title === item.id;
  return row(worn ? rowNote(t('v2.shop.active')) : small(press('equip', item.id, kind), t('v2.shop.wear')));
}

function lookHTML(): Markup {
  const { theme } = S.equipped;
  // No stored theme and 'amber' both count as the usual look. Its button sends null, which equip
  // stores as no theme.
  const plain = !theme || theme === 'amber';
  const title = equippedTitle();
  const usual = wareHTML(
    'plain',
    swatch(),
    t('common.tolvek'),
    plain ? rowNote(t('v2.shop.active')) : small(press('equip', null, 'theme'), t('v2.shop.wear')),
  );
  return html`<section class="region"><p class="fnote">${esc(t('v2.shop.stockNote'))}</p><p class="fnote">${esc(plural('v2.shop.rotation', rotationEndsIn()))}</p>
    <h3 class="section-h">${esc(t('v2.story.themes'))}</h3><div>${usual}${SHOP.themes.map((item) => itemRow(item, 'theme'))}</div><p class="fnote">${esc(t('v2.shop.movingNote'))}</p></section>
    <section class="region"><h3 class="section-h">${esc(t('v2.shop.titles'))}</h3>${
      title &&
      html`<p>${esc(t('v2.shop.wearing'))} <b>${esc(title)}</b> · <button type="button" class="btn btn--tertiary btn--small" ${press('equip', null, 'title')}>${esc(t('v2.shop.takeOff'))}</button></p>`
    }<div>${SHOP.titles.map((item) => itemRow(item, 'title'))}</div></section>`;
}

/**
 * The jetty holds a list, so several pieces can be in use at once; each other kind holds a single
 * value. An item without a kind is never in use.
 */
const inUse = ({ kind, give = '' }: ShopItem): boolean =>
  kind === 'jetty' ? !!S.equipped.jetty?.includes(give) : !!kind && S.equipped[kind] === give;

function harbourShopHTML(): Markup {
  if (!harbourOn()) return NONE;
  const rows = SHOP.harbours.map((item) => {
    const used = inUse(item);
    // The button sends the same press whether or not the piece is in use, because equip works as a
    // switch for harbour pieces.
    const use = small(press('equip', item.id, 'harbour'), t(used ? 'v2.shop.inUse' : 'v2.shop.use'), used);
    return wareHTML(
      item.id,
      harbourThumb(item),
      shopName(item),
      owns(item.id) ? use : buyButton(item, 'harbour'),
    );
  });
  return html`<section class="region"><h3 class="section-h">${esc(t('v2.shop.forHarbour'))}</h3><p class="fnote">${esc(t('v2.shop.forHarbourNote'))}</p><div>${rows}</div></section>`;
}

function shopBody(): Markup {
  const { id } = seasonNow();
  const chips = TABS.map(
    (tab) =>
      html`<button type="button" class="chip" aria-pressed="${esc(String(tab === shopTab))}" ${press('shopShow', tab)}>${esc(t(`v2.shop.tab.${tab}`))}</button>`,
  );
  // The draw function runs only for a section that shows. The others still get their part, filled
  // with NONE, so the sections keep their order whatever the tab.
  const section = (tab: Tab, draw: () => Markup) =>
    part(tab, shopTab === 'all' || shopTab === tab ? draw() : NONE);
  const place = (id: LifePlace) => html`${board.lifeZoneShopHTML?.(id)}`;
  const home = () =>
    html`<section class="region">${homeShopHTML((piece) => itemRow(piece as Item, 'decor'))}</section>${place('inside')}`;
  return html`<span class="grab"></span><p class="fnote season"><b>${esc(t(`v2.season.${id}.name`))}</b> ${esc(t(`v2.season.${id}.note`))}</p><div class="sheet-head"><h2 id="shopt">${esc(t('v2.shop.title'))}</h2><span class="wallet">${icon('coin', { fill: true })}<b class="num">${esc(numberText(S.coins))}</b></span><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><div class="chips" role="group" aria-label="${esc(t('v2.shop.tabs'))}">${chips}</div>${section('look', () => html`${lookHTML()}${board.texShopHTML?.()}`)}${section('home', home)}${section('harbour', () => html`${harbourShopHTML()}${place('marina')}`)}${section('garden', () => place('garden'))}${section('drive', () => place('drive'))}</div>`;
}

/** The tab that was opened can stand beyond the edge of a phone. */
function showTab(): void {
  const chip = openPanel('shop')?.querySelector('.chips > [aria-pressed="true"]');
  const row = chip?.parentElement;
  // Lines up the chip's right edge 24 pixels inside the row's. A chip ending at 430 in a row
  // ending at 375 scrolls it by 79; for a chip well to the left the sum is negative and the
  // browser stops at 0.
  if (chip && row)
    row.scrollLeft += chip.getBoundingClientRect().right - row.getBoundingClientRect().right + 24;
}

export function openShop(tab?: string): void {
  // An unknown or missing name keeps the tab last shown. This comes before mounting because the
  // sheet's draw function reads shopTab.
  shopTab = TABS.find((known) => known === tab) ?? shopTab;
  mountSheet(
    'shop',
    () =>
      html`<section class="sheet sheet--framed" id="shopsheet" aria-labelledby="shopt">${shopBody()}</section>`,
  );
  // Has to follow the mounting, since it measures chips that must already be in the panel.
  showTab();
}

export function shopShow(tab: Tab): void {
  shopTab = tab;
  redrawSheet('shop');
  // The scroll position belonged to the previous tab, so the new one starts from its top.
  openPanel('shop')?.querySelector('.sheet-body')?.scrollTo(0, 0);
}

export function buy(id: string, kind: Kind): void {
  if (!guard()) return;
  const item = find(id, kind);
  // Having exactly the price is enough: 50 coins buy an item costing 50, 49 do not. An owned id
  // stops here, so pressing again cannot pay twice.
  if (!item || item.hidden || owns(id) || S.coins < shopCost(id)) return;
  if (shopState(item, LISTS[kind]).locked) return;
  // Themes and harbour pieces are put on as part of buying. equip refuses what is not owned, so
  // the callback works only once the purchase is recorded. Titles and decor are bought without
  // being put on.
  if (kind === 'theme' || kind === 'harbour') purchase(id, () => equip(id, kind));
  else purchase(id);
}

/** Puts on what is owned; null takes it off. */
export function equip(id: string | null, kind: 'theme' | 'title' | 'harbour'): void {
  const item = find(id, kind);
  // Only a real id has to be known and owned; null passes, because taking something off needs no
  // ownership.
  if (id !== null && (!item || !owns(id))) return;
  const worn = S.equipped;
  if (kind === 'theme') {
    worn.theme = item?.give ?? null;
    applyTheme(worn.theme);
  } else if (kind === 'title') worn.title = id;
  else if (item?.kind === 'jetty') {
    const [jetty, give] = [worn.jetty ?? [], item.give as string];
    // Pressing toggles one piece and leaves the rest: with a and b out, pressing b leaves a, and
    // pressing c gives a, b and c. A new list is built each time.
    worn.jetty = jetty.includes(give) ? jetty.filter((x) => x !== give) : [...jetty, give];
  } else if (item?.kind) Object.assign(worn, { [item.kind]: inUse(item) ? null : item.give });
  // Reached only when the request was accepted; a refused id returns earlier and reports no
  // change.
  changed();
}
