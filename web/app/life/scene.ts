// The four places as pictures: the ground of each, as far as it is open, and what stands on it.
import type { Markup } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { LIFE_ZONES, type LifeBase, type LifePlace } from '../core/records/life.ts';
import { quietly } from '../frame/quietly.ts';
import { disc, stitchEl as el, path, rect, stroke } from '../harbour/ink.ts';
import { lifeArt } from './art.ts';
import { LK } from './kit.ts';
import { basesOf, lifeFinish, lifeLevel, lifeShown } from './rules.ts';

/**
 * Counts from 0, and gives an empty string when n is 0.
 */
const each = (n: number, draw: (i: number) => string): string =>
  Array.from({ length: n }, (_, i) => draw(i)).join('');

/**
 * Each level has a stretch of fence with a post near either end, strong once the level is open and
 * faint before. With a stretch of 48, the second has its posts at 51 and 91.
 */
const garden = (levels: number, level: number, stretch: number): string =>
  rect(0, 0, 480, 124, 'oklch(0.90 0.04 225)') +
  disc(420, 40, 16, 'oklch(0.92 0.08 90)') +
  path('M0 118q40-9 86-3t92-5 88 5 96-6 118 6V140H0Z', 'oklch(0.74 0.08 150)') +
  rect(0, 124, 480, 76, 'oklch(0.72 0.11 140)') +
  stroke('M0 160H480', LK.leaf, 1.2, { 'stroke-dasharray': '3 9', opacity: 0.5 }) +
  each(levels, (i) =>
    rect(stretch * i + 3, 114, 2, 10, LK.wood, { opacity: i < level ? 0.9 : 0.25 }).concat(
      rect(stretch * (i + 1) - 5, 114, 2, 10, LK.wood, { opacity: i < level ? 0.9 : 0.25 }),
    ),
  );

/**
 * The road's dashes need butt ends: round ones would add 0.8 to both ends of each dash and narrow
 * the gaps.
 */
const drive = (): string =>
  rect(0, 0, 480, 100, 'oklch(0.90 0.03 230)') +
  rect(0, 96, 480, 80, 'oklch(0.80 0.01 250)') +
  stroke(
    each(12, (i) => `M${40 * i + 20} 100v70`),
    LK.white,
    1.4,
    { opacity: 0.6 },
  ) +
  rect(0, 176, 480, 24, 'oklch(0.42 0.01 250)') +
  stroke('M0 188H480', LK.white, 1.6, { 'stroke-dasharray': '14 10', 'stroke-linecap': 'butt' });

/**
 * One repeat is 40 wide, so 13 run from -20 to 500 and no end shows in a picture 480 wide.
 */
const waves = (y: number, opacity: number): string =>
  stroke(`M-20 ${y}${'q10-3 20 0t20 0'.repeat(13)}`, LK.white, 1.4, { opacity });

function marina(_: number, __: number, ___: number, opened: number): string {
  // At level 0 opened is 0, yet a stub of pier remains: 30 long, with one post and three plank
  // lines. At 240 there are six posts and 24 lines.
  const deck = Math.max(30, opened);
  return (
    rect(0, 0, 480, 100, 'oklch(0.88 0.04 225)') +
    path('M0 96V84q44-20 92-5 40-16 88 9 30 7 60 8Z', 'oklch(0.72 0.05 200)') +
    rect(0, 96, 480, 104, 'oklch(0.62 0.08 228)') +
    waves(110, 0.25) +
    waves(140, 0.2) +
    waves(172, 0.15) +
    each(Math.max(1, Math.round(opened / 40)), (i) => rect(40 * i + 8, 120, 4, 16, LK.dark)) +
    rect(0, 112, deck, 8, LK.wood) +
    rect(0, 112, deck, 1.6, LK.white, { opacity: 0.25 }) +
    stroke(
      each(Math.floor(deck / 10), (i) => `M${10 * i + 10} 113.600v6`),
      LK.dark,
      0.5,
      { opacity: 0.5 },
    )
  );
}

/** Which level opens a room, its cell, and its wall. */
const ROOMS = [
  [1, 0, 130, 160, 'oklch(0.95 0.03 80)'],
  [2, 160, 130, 160, 'oklch(0.93 0.03 200)'],
  [4, 320, 130, 160, 'oklch(0.94 0.02 180)'],
  [3, 0, 20, 240, 'oklch(0.93 0.03 300)'],
  [5, 240, 20, 240, 'oklch(0.92 0.03 60)'],
] as const;

/**
 * Rooms open by the level in ROOMS, not from left to right, so the stretch of ground that is open
 * has no use here.
 */
const inside = (_: number, level: number): string =>
  rect(0, 0, 480, 240, 'oklch(0.90 0.03 230)') +
  path('M-4 22L240-40L484 22Z', 'oklch(0.48 0.06 30)', { opacity: 0.85 }) +
  ROOMS.map(([needs, x, y, w, colour]) => {
    const [open, edge] = [level >= needs, { stroke: LK.ink, 'stroke-width': 2 }];
    // The inset of 2 on every side keeps the outlines of neighbouring rooms apart.
    const cell = (fill: string, more: Record<string, string | number>) =>
      rect(x + 2, y + 2, w - 4, 106, fill, { ...edge, ...more });
    return open
      ? cell(colour, { 'stroke-opacity': 0.5 }) + rect(x + 3, y + 101, w - 6, 6, LK.wood, { opacity: 0.7 })
      : cell('oklch(0.97 0.005 250)', { 'stroke-opacity': 0.3, 'stroke-dasharray': '5 5' });
  }).join('');

/** A plot marked out for later. */
const veil = (from: number, w: number, h: number): string =>
  rect(from, 0, w - from, h, 'oklch(0.96 0.01 250)', { opacity: 0.5 }) +
  rect(from + 3, 104, w - from - 6, 92, 'none', {
    rx: 6,
    stroke: LK.ink,
    'stroke-opacity': 0.35,
    'stroke-dasharray': '5 5',
  });

/**
 * One signature for all four lets lifeBackdrop call whichever the place names; a ground that needs
 * less leaves the rest out.
 */
const GROUNDS: Record<LifePlace, (levels: number, level: number, stretch: number, opened: number) => string> =
  { garden, drive, marina, inside };

export function lifeBackdrop(place: LifePlace, level: number): string {
  const { w, h, levels } = LIFE_ZONES[place];
  const stretch = w / levels.length;
  // For a width of 480 and four levels, level 1 opens 120, and the veil covers the other 360.
  const opened = stretch * level;
  const ground = GROUNDS[place](levels.length, level, stretch, opened);
  // The house marks its closed rooms itself. With every level open there is nothing to veil, and
  // the inner frame's width would fall below 0.
  return place === 'inside' || level >= levels.length ? ground : ground + veil(opened, w, h);
}

/** Steps aside for a neighbour, or for the edge of the picture. */
const ASIDE: Readonly<Record<string, number>> = {
  bench: -5,
  sapling: 1,
  vegpatch: -3,
  pond: 3,
  swing: -1,
  hammock: -13,
  shed: -12,
  treehouse: -3,
  trampoline: -4,
  gazebo: 2,
  pool: -12,
  orchard: -4,
  deckchairs: -9,
  scooter: 4,
  charger: -4,
  suv: -2.5,
  pickup: -4,
  camper: -6,
  sports: -2,
  posts: -6,
  boathouse: -3,
  yacht: 6,
  ferry: -8,
  cafe: 9,
  mirror: -2,
  towels: -3,
};

/** What the picture of a place holds, the farthest first. */
const standing = (bases: readonly LifeBase[]): string =>
  [...bases]
    .sort((a, b) => a.at[1] - b.at[1])
    .map((base) => {
      const [x, y] = base.at;
      // When quietly hands back nothing for a drawing, its group stays empty and the rest of the
      // scene is still put together.
      const art = quietly(() => lifeArt(base, lifeFinish(base))) ?? '';
      // The step aside changes x alone, so the order by y that decides what covers what still
      // holds.
      return el('g', { transform: `translate(${x + (own(ASIDE, base.id) ?? 0)} ${y})` }, art);
    })
    .join('');

export function lifeSceneSVG(place: LifePlace): Markup {
  const { w, h } = LIFE_ZONES[place];
  // Filtering by lifeShown first means that standing() never meets a thing whose finish is null.
  const drawn = lifeBackdrop(place, lifeLevel(place)) + standing(basesOf(place).filter(lifeShown));
  return `<svg class="lf-scene" viewBox="0 0 ${w} ${h}" aria-hidden="true" focusable="false">${drawn}</svg>` as Markup;
}

/** One thing alone, for its row in the shop. */
export const lifeThumb = (base: LifeBase, finish?: string | null): Markup =>
  `<svg class="lf-thumb" viewBox="-31 -50 62 54" aria-hidden="true" focusable="false">${quietly(() => lifeArt(base, finish)) ?? ''}</svg>` as Markup;
