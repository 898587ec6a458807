// The places on Progress, as far as they are open.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, t } from '../base/words.ts';
import { LIFE_ORDER, type LifePlace } from '../core/records/life.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { basesOf, lifeLevel, lifeOwnedAny, lifeShown } from './rules.ts';
import { lifeSceneSVG } from './scene.ts';
import { levelName } from './shop.ts';

/**
 * The count under the drawing is of this place alone: with five bases, two of them shown, n is 2
 * and of is 5.
 */
function placeHTML(place: LifePlace): Markup {
  const bases = basesOf(place);
  const have = t('v2.life.have', {
    n: numberText(bases.filter(lifeShown).length),
    of: numberText(bases.length),
  });
  return part(
    place,
    html`<figure>${lifeSceneSVG(place)}<figcaption><b>${esc(t(`v2.life.zone.${place}`))}</b><span class="fnote">${esc(`${levelName(place, lifeLevel(place))} · ${have}`)}</span></figcaption></figure>`,
  );
}

/** Under which tab of the shop a place stands. */
const TAB_OF: Partial<Record<LifePlace, string>> = { inside: 'home', marina: 'harbour' };

export function lifeHTML(): Markup {
  // Places still at level 0 are left out, and the rest keep the sequence of LIFE_ORDER.
  const places = LIFE_ORDER.filter((place) => lifeLevel(place) > 0);
  // Decides where the shop opens; the garden steps in when no place is open yet.
  const [first = 'garden'] = places;
  // Owning nothing hides the whole region, whatever the levels say.
  if (!lifeOwnedAny()) return NONE;
  // Only places whose tab has another name are in TAB_OF: "inside" opens "home", while "garden"
  // falls through and opens "garden".
  return region(
    t('v2.life.title'),
    html`<div class="life">${places.map(placeHTML)}</div><button type="button" class="btn btn--tertiary" ${press('openShop', TAB_OF[first] ?? first)}>${esc(t('v2.life.toShop'))}</button>`,
    { cls: 'liferegion' },
  );
}
