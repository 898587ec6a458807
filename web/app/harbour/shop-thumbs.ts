// The shop's small pictures.
import { type Markup, NONE } from '../base/markup.ts';
import { own } from '../base/records.ts';
import type { ShopItem } from '../core/records/shop.ts';
import { quietly } from '../frame/quietly.ts';
import { THEMES } from '../rewards/themes.ts';
import { DECOR_ART, type DecorId } from './decor.ts';
import { disc, stitchEl as el, path, rect, tenth } from './ink.ts';
import { STITCH_INK, STITCH_SKY } from './stitch-land.ts';
import { STITCH_DRESS, stitchBoat, stitchCottage, stitchJetty } from './stitch-things.ts';

const picture = (viewBox: string, draw: () => string): Markup =>
  `<svg class="thumb" viewBox="${viewBox}" aria-hidden="true" focusable="false">${quietly(draw) ?? ''}</svg>` as Markup;

const FRAME = { L: 0, R: 340, C: 170, w: 340, F: 176, ceil: 22 };
const WINDOW = { x: 100, y: 60, w: 140, h: 84 };

/** Where each piece is in the room: left, top and width of the part that is shown. */
const NEAR: Record<DecorId, readonly [x: number, y: number, w: number]> = {
  dc_lights: [20, 12, 104],
  dc_clock: [-2, 38, 56],
  dc_mug: [172, 120, 44],
  dc_cushion: [60, 162, 72],
  dc_guitar: [226, 92, 152],
  dc_rug: [50, 75, 240],
  dc_plant: [14, 122, 94],
  dc_shelf: [-36, 98, 124],
  dc_lamp: [156, 104, 100],
  dc_desk2: [246, 118, 102],
  dc_art: [-4, 66, 62],
  dc_chair: [104, 112, 104],
  dc_cat: [240, 144, 76],
  dc_piano: [-20, 110, 108],
  dc_fire: [248, 104, 120],
  dc_garden: [90, 54, 160],
  dc_library: [-88, 24, 240],
  dc_studio: [236, 106, 120],
};

const ON_DESK: readonly DecorId[] = ['dc_lamp', 'dc_mug'];

const isDecor = (id: string): id is DecorId => Object.hasOwn(NEAR, id);

/** A piece of decor as it will stand in the room, near enough to be seen. */
export function decorThumb(id: string): Markup {
  if (!isDecor(id)) return NONE;
  const [x, y, w] = NEAR[id];
  return picture(
    `${x} ${y} ${w} ${Math.round((w * 220) / 340)}`,
    () =>
      rect(-200, -60, 740, 236, 'var(--surface-2)') +
      rect(-200, 176, 740, 120, 'var(--line)') +
      (ON_DESK.includes(id) ? rect(108, 142, 132, 7, 'oklch(0.560 0.070 62)', { rx: 2 }) : '') +
      (id === 'dc_garden' ? rect(WINDOW.x, WINDOW.y, WINDOW.w, WINDOW.h, 'oklch(0.780 0.050 225)') : '') +
      DECOR_ART[id](FRAME, WINDOW),
  );
}

/** Sky and sea behind a piece of the harbour, from one edge of its picture to the other. */
const bay = (horizon: number): string =>
  rect(-60, -60, 120, 80, STITCH_SKY.day.sky) +
  path(
    `M-60 ${horizon - 9}Q-24 ${horizon - 16} -8 ${horizon - 9}T60 ${horizon - 12}V${horizon}H-60Z`,
    STITCH_SKY.day.far,
  ) +
  rect(-60, horizon, 120, 40, STITCH_SKY.day.water);
const quay = (): string =>
  rect(-60, -6, 120, 20, STITCH_INK.wall) + rect(-60, -6, 120, 2.5, STITCH_SKY.day.water);
const moved = (x: number, y: number, by: number, svg: string): string =>
  el('g', { transform: `translate(${tenth(x)} ${tenth(y)}) scale(${by})` }, svg);

/** Of each piece on the quay, the part that is shown: its middle, its foot and its size. */
const ON_QUAY: Record<string, readonly [x: number, foot: number, size: number]> = {
  lanterns: [56, 172, 1.9],
  flag: [176.4, 140, 1.2],
  crates: [95.5, 172, 1.7],
};

function cottage(more: { paint?: string; lamp?: string }): string {
  const house = { id: '', x: 0, y: 120, w: 44, main: true, flip: false, lit: more.lamp ? 2 : 0 };
  return stitchCottage('day', { ...house, paint: more.paint ?? null, lamp: more.lamp ?? STITCH_INK.lamp })
    .svg;
}

/** A piece as it will look in the harbour. */
export const harbourThumb = ({ kind, give = '' }: ShopItem): Markup =>
  picture('-31 -50 62 54', () => {
    if (kind === 'boat')
      return bay(-14) + moved(0, -9, 0.8, stitchBoat(give === 'ketch' ? 'ketch' : 'skiff', 14));
    if (kind === 'jetty') {
      const [x, foot, size] = own(ON_QUAY, give) ?? [0, 0, 1];
      const piece = moved(-x * size, -5 - foot * size, size, stitchJetty(give, STITCH_INK.lamp));
      return bay(-14) + (give === 'flag' ? piece : quay() + piece);
    }
    const look =
      kind === 'lamp'
        ? { lamp: own(STITCH_DRESS.lamp, give) ?? STITCH_DRESS.lamp.green }
        : { paint: own(STITCH_DRESS.roof, give) ?? STITCH_DRESS.roof.red };
    return (
      bay(-14) +
      quay() +
      el('svg', { x: -19, y: -47, width: 38, height: 46, viewBox: '0 120 44 53.3' }, cottage(look))
    );
  });

/** Without a theme: the colour the application ships with. */
export function swatch(theme?: string, moving = false): Markup {
  const { a, d } = (theme && own(THEMES, theme)) || { a: 'oklch(0.82 0.125 78)', d: '' };
  // A moving theme drifts here as it does behind the screens.
  return picture('0 0 20 20', () =>
    moving
      ? disc(10, 10, 9, d) + el('g', { class: 'drifts' }, disc(7, 7, 5, a) + disc(13.5, 12.5, 3.5, a))
      : disc(10, 10, 9, a),
  );
}
