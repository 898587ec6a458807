// The shop's sections of the four places and of the backgrounds, and what a press in them does.

import { icon } from '../base/icons.ts';
import { hoursWord } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, t } from '../base/words.ts';
import {
  LIFE_BASES,
  LIFE_FINISHES,
  LIFE_TEX,
  LIFE_ZONES,
  type LifeBase,
  type LifePlace,
  lifeItemId,
  lifeLevelId,
  texId,
} from '../core/records/life.ts';
import { S } from '../core/state.ts';
import { guard } from '../frame/lock.ts';
import { part } from '../frame/paint.ts';
import { changed, priceButton, purchase, rowNote, small, wareHTML } from '../harbour/ware.ts';
import { owns } from '../rewards/stock.ts';
import { applyTex } from '../rewards/themes.ts';
import type { LifeId } from './art.ts';
import { type Finish, LIFE_FIN } from './kit.ts';
import { baseOf, basesOf, focusedHours, lifeFinish, lifeLevel, mayBuy } from './rules.ts';
import { lifeSceneSVG, lifeThumb } from './scene.ts';

type Tex = keyof typeof LIFE_TEX;
/**
 * The textures are listed in the order of the table's keys. The cast is needed because Object.keys
 * gives plain strings, and lifeBuy later searches this same list to tell a background from
 * anything else.
 */
const TEXTURES = Object.keys(LIFE_TEX) as Tex[];

/**
 * The cast to one known key only satisfies the type check of t; the key really looked up is place
 * and level joined, such as garden2. Levels count from 1 here.
 */
export const levelName = (place: LifePlace, level: number): string =>
  t(`v2.life.x.${`${place}${level}` as 'garden1'}`);

const baseName = (base: LifeBase): string => t(`v2.life.b.${base.id as LifeId}`);

/**
 * Offers the one level that comes next. The levels array counts from 0 and level ids from 1, so at
 * level 0 entry 0 is read and sold as level 1, and at level 2 entry 2 is sold as level 3. Past the
 * last entry there is nothing to sell, and a note says so.
 */
function growthHTML(place: LifePlace): Markup {
  const level = lifeLevel(place);
  const next = LIFE_ZONES[place].levels[level];
  if (!next) return html`<p class="fnote">${esc(t('v2.life.allOpen'))}</p>`;
  // Hours of focus still missing. With 20 asked and 12 done it is 8, and the line names them; at 0
  // or below the hours are no obstacle and the line invites to start or to enlarge.
  const short = next.hours - focusedHours();
  const [id, name] = [lifeLevelId(place, level + 1), levelName(place, level + 1)];
  const line =
    short > 0
      ? t('v2.life.afterHours', { hours: hoursWord(short) })
      : t(level ? 'v2.life.bigger' : 'v2.life.start');
  return wareHTML('next', NONE, name, priceButton(id, name, press('lifeBuy', id), short > 0), line);
}

/**
 * One button with two meanings: an owned finish is worn by the press, any other is bought by it.
 * When shown is null no swatch is marked as pressed.
 */
function swatchHTML(base: LifeBase, finish: Finish, shown: string | null): Markup {
  const id = lifeItemId(base.id, finish);
  const owned = owns(id);
  const item = t('v2.life.pair', { thing: baseName(base), finish: t(`v2.life.f.${finish}`) });
  const label = owned
    ? t('v2.life.wearAria', { item })
    : t('v2.life.buyAria', { item, coins: numberText(base.cost) });
  const act = owned ? press('lifeWear', base.id, finish) : press('lifeBuy', id);
  const { c, d } = LIFE_FIN[finish];
  // Only a finish that is not owned can be disabled for lack of coins; an owned one has to stay
  // pressable with an empty purse, because wearing costs nothing.
  return html`<button type="button" class="finish" aria-label="${esc(label)}" aria-pressed="${esc(String(finish === shown))}"${owned && (' data-owned' as Markup)}${!owned && S.coins < base.cost && (' disabled' as Markup)} style="--c: ${esc(c)}; --d: ${esc(d)}" ${act}></button>`;
}

/**
 * A base without f is bought once and then just noted as owned. One with f has no button in its
 * row: each finish is bought by its own swatch beneath, so the row tells the price of each.
 */
function baseHTML(base: LifeBase): Markup {
  const [name, shown] = [baseName(base), lifeFinish(base)];
  const picture = lifeThumb(base, shown);
  const id = lifeItemId(base.id);
  if (!base.f) {
    const end = owns(id) ? rowNote(t('v2.shop.owned')) : priceButton(id, name, press('lifeBuy', id));
    return wareHTML(id, picture, name, end);
  }
  // A press on a faded one buys, so the price is always said.
  const each = t('v2.life.each', { coins: numberText(base.cost) });
  const line = shown ? `${t(`v2.life.f.${shown as Finish}`)} · ${each}` : each;
  return html`${wareHTML(id, picture, name, NONE, line)}${part(
    `${id}_`,
    html`<div class="finishes" role="group" aria-label="${esc(name)}">${LIFE_FINISHES.map((finish) => swatchHTML(base, finish, shown))}</div>`,
  )}`;
}

/** What needs a larger place is folded away: a beginner sees what can be had. */
function laterHTML(place: LifePlace, later: readonly LifeBase[]): Markup {
  if (!later.length) return NONE;
  const rows = later.map((base) =>
    wareHTML(
      lifeItemId(base.id),
      NONE,
      baseName(base),
      rowNote(t('v2.life.needs', { place: levelName(place, base.lv) })),
    ),
  );
  return html`<details><summary class="fold-h"><span>${esc(t('v2.home.more'))}</span>${icon('caret-down', { size: 18 })}</summary>${rows}</details>`;
}

/**
 * Splits the bases by the level they need: at level 2 those with lv 1 and 2 are listed and those
 * with lv 3 go into the fold. At level 0 no scene is drawn.
 */
export function lifeZoneShopHTML(place: LifePlace): Markup {
  const level = lifeLevel(place);
  const bases = basesOf(place);
  return html`<section class="region lifeshop"><h3 class="section-h">${esc(t(`v2.life.zone.${place}`))}</h3>${
    level > 0 && part('scene', lifeSceneSVG(place))
  }${growthHTML(place)}<div>${bases.filter(({ lv }) => lv <= level).map(baseHTML)}</div>${laterHTML(
    place,
    bases.filter(({ lv }) => lv > level),
  )}</section>`;
}

export function texShopHTML(): Markup {
  const rows = TEXTURES.map((tex) => {
    const [id, name] = [texId(tex), t(`v2.shop.tex.${tex}`)];
    const used = S.equipped.tex === tex;
    const sample = html`<span class="thumb" data-tex="${esc(tex)}"></span>`;
    const use = small(press('texWear', tex), t(used ? 'v2.shop.inUse' : 'v2.shop.use'), used);
    return wareHTML(id, sample, name, owns(id) ? use : priceButton(id, name, press('lifeBuy', id)));
  });
  return html`<section class="region"><h3 class="section-h">${esc(t('v2.shop.tex.title'))}</h3><p class="fnote">${esc(t('v2.shop.tex.note'))}</p><div>${rows}</div></section>`;
}

/** Buys a level, a thing, one of its finishes or a background. What can't be bought is passed over in silence. */
export function lifeBuy(item: string): void {
  // Asked again at the press, whatever the button looked like when it was drawn.
  if (!guard() || !mayBuy(item)) return;
  const tex = TEXTURES.find((known) => texId(known) === item);
  const base = baseOf(item);
  // The callback puts on what was bought. It relies on the item being owned by then, since texWear
  // returns early for one that is not. For a finish, the slice drops the base's id and one
  // separator: after an id of 9 characters the finish starts at index 10.
  if (tex) purchase(item, () => texWear(tex));
  else if (base?.f) purchase(item, () => choose(base.id, item.slice(lifeItemId(base.id).length + 1)));
  else purchase(item);
}

/**
 * Replaces the entry of one base in a fresh object and keeps the others; a record that doesn't
 * exist yet is spread as empty.
 */
function choose(base: string, finish: string): void {
  S.equipped.life = { ...S.equipped.life, [base]: finish };
  changed();
}

/** Shows an owned finish; pressed again, the thing is put away. */
export function lifeWear(id: string, finish: string): void {
  const base = LIFE_BASES.find((known) => known.id === id);
  if (!base?.f || !owns(lifeItemId(id, finish))) return;
  // Both must agree before a press puts the thing away: the stored choice and what is really on
  // show. If they differ, the press stores the finish instead. Putting away stores '-' rather than
  // removing the entry.
  const on = S.equipped.life?.[id] === finish && lifeFinish(base) === finish;
  choose(id, on ? '-' : finish);
}

/** Puts an owned background on, or takes the worn one off. */
export function texWear(tex: Tex): void {
  if (!owns(texId(tex))) return;
  S.equipped.tex = S.equipped.tex === tex ? null : tex;
  // Applied after the state is set, and also with null, so that taking a background off reaches
  // the page too.
  applyTex(S.equipped.tex);
  changed();
}
