// The shop's small pictures.
import { type Markup, NONE } from '../base/markup.ts';
import { own } from '../base/records.ts';
import type { ShopItem } from '../core/records/shop.ts';
import { quietly } from '../frame/quietly.ts';
import { THEMES } from '../rewards/themes.ts';
import { DECOR_ART, type DecorId } from './decor.ts';
import { disc, line, path, rect } from './ink.ts';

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
  dc_chair: [118, 138, 82],
  dc_cat: [240, 144, 76],
  dc_piano: [-20, 110, 108],
  dc_fire: [248, 104, 120],
  dc_garden: [90, 54, 160],
  dc_library: [-88, 24, 240],
  dc_studio: [236, 106, 120],
};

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
      (id === 'dc_garden' ? rect(WINDOW.x, WINDOW.y, WINDOW.w, WINDOW.h, 'oklch(0.780 0.050 225)') : '') +
      DECOR_ART[id](FRAME, WINDOW),
  );
}

const HULL = 'oklch(0.380 0.050 248)';
const HULL_DARK = 'oklch(0.280 0.045 250)';
const WOOD = 'oklch(0.560 0.060 65)';
const IRON = 'oklch(0.360 0.020 245)';
const SAIL = 'oklch(0.970 0.010 85)';
const WARM = 'oklch(0.830 0.120 79)';

function hull(long: number, high: number): string {
  const half = long / 2;
  return (
    path(`M${-half} ${-high}H${half}L${0.38 * long} 0H${-0.38 * long}Z`, HULL) +
    rect(-half, -high, long, 2.5, HULL_DARK)
  );
}

function boat(ketch: boolean): string {
  const wide = ketch ? 18 : 13;
  const mizzen = ketch ? line('M-13 -8V-32', IRON, 1.4) + path('M-14.500 -30V-10H-26.500Z', SAIL) : '';
  return (
    line('M0 -8V-38', IRON, 1.6) +
    path(`M1.500 -37V-11H${wide + 1.5}Z`, SAIL) +
    mizzen +
    hull(ketch ? 46 : 32, 8)
  );
}

const deck = (): string => rect(-26, -6, 52, 6, WOOD);

const JETTY: Record<string, () => string> = {
  lanterns: () =>
    [-14, 0, 14].map((x) => rect(x - 1, -26, 2, 20, IRON) + disc(x, -26, 3.5, WARM)).join('') + deck(),
  flag: () =>
    rect(-1, -36, 2, 30, IRON) + path('M1 -36H17L13 -31L17 -26H1Z', 'oklch(0.600 0.150 28)') + deck(),
  crates: () =>
    [-12, 4]
      .map((x) => rect(x, -18, 14, 12, 'oklch(0.660 0.070 70)', { stroke: WOOD, 'stroke-width': 1.5 }))
      .join('') + deck(),
};

function lampPost(rose: boolean): string {
  const light = rose ? 'oklch(0.78 0.12 355)' : 'oklch(0.74 0.14 150)';
  return rect(-5, -34, 10, 34, SAIL) + disc(0, -34, 13, light, { opacity: 0.25 }) + disc(0, -34, 6, light);
}

const house = (ochre: boolean): string =>
  rect(-16, -22, 32, 22, ochre ? 'oklch(0.74 0.13 78)' : 'oklch(0.58 0.16 28)') +
  path('M-19 -22L0 -34L19 -22Z', HULL_DARK) +
  rect(-4, -12, 8, 12, HULL_DARK);

export const harbourThumb = ({ kind, give = '' }: ShopItem): Markup =>
  picture('-31 -50 62 54', () => {
    if (kind === 'boat') return boat(give === 'ketch');
    if (kind === 'jetty') return (own(JETTY, give) ?? deck)();
    return kind === 'lamp' ? lampPost(give === 'rose') : house(give === 'ochre');
  });

/** Without a theme: the colour the application ships with. */
export const swatch = (theme?: string): Markup =>
  picture('0 0 20 20', () => disc(10, 10, 9, (theme && own(THEMES, theme)?.a) || 'oklch(0.82 0.125 78)'));
