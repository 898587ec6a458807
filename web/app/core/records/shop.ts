// What coins buy, apart from the life scenes. Prices stand here because the balance is counted from them: coins are
// always what was ever earned less the price of everything owned.

import { texts } from './hold.ts';
import { lifeCost } from './life.ts';

/** The prefix of an id tells its kind: th_ theme, ti_ title, hb_ boat, hj_ jetty, hl_ lamp, hp_ paint, dc_ decor. */
export interface ShopItem {
  id: string;
  cost: number;
  /** What is put on. */
  give?: string;
  /** Which member of `equipped` a harbour piece goes into. */
  kind?: 'boat' | 'jetty' | 'lamp' | 'paint';
  /** Never rotates out of stock. */
  always?: boolean;
  /** The rank that must be reached first. */
  rank?: string;
  /** A theme that moves. */
  anim?: boolean;
  /** Granted only, never for sale. */
  hidden?: boolean;
  /** The home that a piece of decor belongs to. */
  home?: string;
}

export const SHOP = {
  themes: [
    { id: 'th_coral', give: 'coral', cost: 120, always: true },
    { id: 'th_violet', give: 'violet', cost: 120 },
    { id: 'th_lime', give: 'lime', cost: 150 },
    { id: 'th_rose', give: 'rose', cost: 150 },
    { id: 'th_aurora', give: 'aurora', cost: 400, always: true, anim: true },
    { id: 'th_tide', give: 'tide', cost: 450, always: true, anim: true },
  ],
  titles: [
    { id: 'ti_anchored', cost: 0, hidden: true },
    { id: 'ti_deep', cost: 100, always: true },
    { id: 'ti_early', cost: 120 },
    { id: 'ti_owl', cost: 120 },
    { id: 'ti_return', cost: 140, rank: 'r3' },
    { id: 'ti_mara', cost: 200, rank: 'r4' },
  ],
  decors: [
    { id: 'dc_lights', home: 'h_room', cost: 90 },
    { id: 'dc_guitar', home: 'h_room', cost: 160 },
    { id: 'dc_mug', home: 'h_room', cost: 60 },
    { id: 'dc_clock', home: 'h_room', cost: 110 },
    { id: 'dc_cushion', home: 'h_room', cost: 80 },
    { id: 'dc_rug', home: 'h_studio', cost: 130 },
    { id: 'dc_plant', home: 'h_studio', cost: 150 },
    { id: 'dc_shelf', home: 'h_studio', cost: 210 },
    { id: 'dc_lamp', home: 'h_studio', cost: 170 },
    { id: 'dc_desk2', home: 'h_flat', cost: 280 },
    { id: 'dc_art', home: 'h_flat', cost: 240 },
    { id: 'dc_chair', home: 'h_flat', cost: 330 },
    { id: 'dc_cat', home: 'h_flat', cost: 400 },
    { id: 'dc_piano', home: 'h_house', cost: 520 },
    { id: 'dc_fire', home: 'h_house', cost: 460 },
    { id: 'dc_garden', home: 'h_house', cost: 600 },
    { id: 'dc_library', home: 'h_manor', cost: 900 },
    { id: 'dc_studio', home: 'h_manor', cost: 1100 },
  ],
  harbours: [
    { id: 'hb_skiff', kind: 'boat', give: 'skiff', cost: 220, always: true },
    { id: 'hb_ketch', kind: 'boat', give: 'ketch', cost: 380, always: true },
    { id: 'hj_lanterns', kind: 'jetty', give: 'lanterns', cost: 140, always: true },
    { id: 'hj_flag', kind: 'jetty', give: 'flag', cost: 90, always: true },
    { id: 'hj_crates', kind: 'jetty', give: 'crates', cost: 80, always: true },
    { id: 'hl_rose', kind: 'lamp', give: 'rose', cost: 160, always: true },
    { id: 'hl_green', kind: 'lamp', give: 'green', cost: 160, always: true },
    { id: 'hp_red', kind: 'paint', give: 'red', cost: 180, always: true },
    { id: 'hp_ochre', kind: 'paint', give: 'ochre', cost: 180, always: true },
  ],
} as const satisfies Record<string, readonly ShopItem[]>;

export interface Home {
  id: string;
  cost: number;
  /** Whole focused hours needed to move in. */
  hours: number;
  /** Multiplies the price of the home's decor. */
  scale: number;
}

/** The ladder of places to live. */
export const HOMES: readonly Home[] = [
  { id: 'h_room', cost: 0, hours: 0, scale: 1 },
  { id: 'h_studio', cost: 900, hours: 25, scale: 1.6 },
  { id: 'h_flat', cost: 2600, hours: 60, scale: 2.4 },
  { id: 'h_house', cost: 7000, hours: 150, scale: 3.6 },
  { id: 'h_manor', cost: 18000, hours: 320, scale: 5.2 },
];

/** Decor costs more the grander its home. */
export function decorCost(item: { cost: number; home?: string }): number {
  const home = HOMES.find((h) => h.id === (item.home ?? 'h_room')) ?? (HOMES[0] as Home);
  return Math.round(item.cost * home.scale);
}

const PRICES: ReadonlyMap<string, number> = new Map([
  ...[...SHOP.harbours, ...SHOP.titles, ...SHOP.themes].map((i): [string, number] => [i.id, i.cost]),
  ...SHOP.decors.map((i): [string, number] => [i.id, decorCost(i)]),
  ...HOMES.map((h): [string, number] => [h.id, h.cost]),
]);

/** The price of any id that can be owned; what nothing knows costs nothing. */
export const shopCost = (id: string): number =>
  /^(?:lf|lx|tx)_/.test(id) ? lifeCost(id) : (PRICES.get(id) ?? 0);

export const spentTotal = (owned: unknown): number => texts(owned).reduce((sum, id) => sum + shopCost(id), 0);

/** What is left to spend. */
export const balance = (earned: number, owned: unknown): number => Math.max(0, earned - spentTotal(owned));
