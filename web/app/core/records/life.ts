// The places of "Your life" with what stands in them, and the backgrounds: what there is and what it costs.

export type LifePlace = 'garden' | 'drive' | 'marina' | 'inside';

/** The order of the places on Progress. */
export const LIFE_ORDER: readonly LifePlace[] = ['garden', 'drive', 'marina', 'inside'];

interface LifeZone {
  /** The scene's frame, in drawing units. */
  w: number;
  /**
   * Measured downwards, as the y in a thing's `at` counts from the top.
   */
  h: number;
  /** Opened one after the other, with coins and once there are enough focused hours. */
  levels: readonly { cost: number; hours: number }[];
}

/**
 * Turns the short pairs of the table below into named members: [1400, 15] becomes { cost: 1400,
 * hours: 15 }.
 */
const zone = (w: number, h: number, ...levels: [cost: number, hours: number][]): LifeZone => ({
  w,
  h,
  levels: levels.map(([cost, hours]) => ({ cost, hours })),
});

/**
 * The position of a pair is its level less one, and LIFE_COST builds the level's id from that
 * position. A pair put in the middle would therefore give new prices to the ids behind it; add
 * further levels at the end. A first level may ask for hours too, as the marina's does with 5.
 */
export const LIFE_ZONES: Readonly<Record<LifePlace, LifeZone>> = {
  garden: zone(480, 200, [300, 0], [1400, 15], [4000, 40], [9000, 90]),
  drive: zone(480, 200, [250, 0], [1800, 20], [6000, 60]),
  marina: zone(480, 200, [400, 5], [2200, 25], [6000, 60], [14000, 120]),
  inside: zone(480, 240, [500, 0], [1600, 10], [3200, 30], [6000, 60], [10000, 100]),
};

/** The order of the swatches and of the default choice. */
export const LIFE_FINISHES = ['coral', 'navy', 'teal', 'sage', 'ochre', 'violet', 'rose', 'slate'] as const;

/** Something that stands in a place. */
export interface LifeBase {
  /**
   * Part of the ids in LIFE_COST, so it has to be unique across all places: of two equal ids the
   * later price would replace the earlier. lifeEquipClean in reward.ts keeps only bases of 1 to 16
   * small letters or digits, so a new id must keep to that as well.
   */
  id: string;
  /**
   * Set by `level`, together with `lv`, for a whole group at once.
   */
  z: LifePlace;
  /** The level of its place that it needs. */
  lv: number;
  /** For one that comes in the eight finishes, of each. */
  cost: number;
  /**
   * True if it is sold in finishes. It then has one id and one full price for each of
   * LIFE_FINISHES, and none without a finish; otherwise it has a single bare id.
   */
  f: boolean;
  /** Its foot in the scene, from the top left. */
  at: readonly [x: number, y: number];
}

/**
 * The columns of the table below: a price, then the foot's place from the left and from the top.
 * All three are plain numbers, so the compiler won't notice if two of them are swapped.
 */
type Row = [id: string, cost: number, x: number, y: number];
/**
 * For things that come in one look. `as const` keeps `at` a pair; without it the type would widen
 * to number[], which LifeBase doesn't take.
 */
const plain = (...[id, cost, x, y]: Row) => ({ id, cost, f: false, at: [x, y] as const });
/**
 * The same for things with finishes. `cost` is the price of one finish: a bench in coral and a
 * bench in navy cost 120 each.
 */
const fin = (...[id, cost, x, y]: Row) => ({ id, cost, f: true, at: [x, y] as const });
/**
 * Gives every row of a group its place and level. `lv` counts from 1, so level 1 belongs to the
 * first pair in LIFE_ZONES, and a group should not name a level beyond the pairs its place has
 * there.
 */
const level = (z: LifePlace, lv: number, ...bases: Omit<LifeBase, 'z' | 'lv'>[]): LifeBase[] =>
  bases.map((base) => ({ z, lv, ...base }));

/** In the order of the shop rows. */
export const LIFE_BASES: readonly LifeBase[] = [
  ...level(
    'garden',
    1,
    fin('flowers', 70, 18, 186),
    plain('shrub', 60, 40, 138),
    plain('birdbath', 90, 64, 186),
    fin('bench', 120, 90, 142),
    plain('sapling', 110, 108, 138),
    fin('lantern', 80, 112, 188),
  ),
  ...level(
    'garden',
    2,
    plain('appletree', 240, 142, 138),
    plain('hedge', 200, 184, 140),
    plain('vegpatch', 260, 166, 192),
    plain('pond', 320, 214, 192),
    fin('swing', 280, 226, 142),
    fin('hammock', 300, 200, 158),
    fin('birdhouse', 160, 130, 188),
    plain('path', 180, 190, 198),
  ),
  ...level(
    'garden',
    3,
    plain('greenhouse', 780, 272, 142),
    fin('shed', 640, 330, 142),
    plain('fountain', 860, 300, 192),
    plain('beehive', 520, 250, 192),
    plain('treehouse', 1100, 356, 138),
    fin('trampoline', 700, 344, 194),
  ),
  ...level(
    'garden',
    4,
    fin('gazebo', 2200, 402, 142),
    plain('pool', 3200, 430, 194),
    plain('orchard', 2600, 456, 138),
    plain('statue', 1800, 376, 192),
    fin('deckchairs', 1400, 470, 196),
  ),
  ...level(
    'drive',
    1,
    fin('bicycle', 110, 24, 172),
    fin('scooter', 150, 54, 172),
    fin('smallcar', 420, 110, 174),
    fin('mailbox', 80, 150, 172),
  ),
  ...level(
    'drive',
    2,
    fin('hatchback', 780, 202, 174),
    fin('estate', 900, 268, 174),
    fin('motorbike', 640, 176, 126),
    plain('charger', 380, 308, 170),
    plain('carport', 700, 240, 128),
    plain('hoop', 300, 302, 126),
  ),
  ...level(
    'drive',
    3,
    fin('garage', 2400, 448, 124),
    fin('suv', 1600, 346, 174),
    fin('pickup', 1500, 404, 174),
    fin('camper', 2100, 460, 174),
    fin('vintage', 2600, 342, 124),
    fin('sports', 3400, 396, 124),
  ),
  ...level(
    'marina',
    1,
    fin('rowboat', 160, 40, 154),
    fin('canoe', 140, 90, 190),
    fin('buoy', 70, 104, 146),
    plain('bollards', 90, 62, 118),
  ),
  ...level(
    'marina',
    2,
    fin('dinghy', 380, 158, 154),
    fin('fishingboat', 620, 214, 154),
    plain('gulls', 120, 184, 62),
    plain('posts', 260, 200, 118),
    plain('lifering', 150, 140, 116),
  ),
  ...level(
    'marina',
    3,
    fin('yacht', 1500, 274, 154),
    fin('catamaran', 1800, 336, 154),
    fin('houseboat', 1300, 302, 192),
    fin('boathouse', 1200, 262, 118),
    plain('crane', 900, 352, 118),
  ),
  ...level(
    'marina',
    4,
    plain('tallship', 4200, 402, 156),
    fin('speedboat', 2400, 380, 192),
    plain('ferry', 3800, 456, 192),
    fin('cafe', 2800, 440, 118),
  ),
  ...level(
    'inside',
    1,
    plain('stove', 180, 26, 236),
    fin('fridge', 260, 58, 236),
    fin('table', 220, 108, 236),
    plain('kettle', 90, 28, 206),
    plain('sill', 120, 134, 186),
    plain('fruitbowl', 70, 108, 212),
  ),
  ...level(
    'inside',
    2,
    fin('sofa', 520, 216, 236),
    plain('bookcase', 380, 176, 236),
    fin('armchair', 420, 264, 236),
    plain('tv', 600, 282, 186),
    fin('rug', 300, 240, 240),
    fin('floorlamp', 280, 306, 236),
  ),
  ...level(
    'inside',
    3,
    fin('bed', 700, 72, 126),
    fin('wardrobe', 560, 20, 126),
    plain('nightlamp', 200, 118, 126),
    fin('poster', 240, 160, 84),
    plain('plant', 180, 220, 126),
  ),
  ...level(
    'inside',
    4,
    fin('bath', 1200, 372, 236),
    plain('mirror', 500, 438, 182),
    fin('towels', 240, 466, 200),
    plain('bathplant', 260, 334, 236),
  ),
  ...level(
    'inside',
    5,
    plain('telescope', 1600, 456, 126),
    fin('records', 900, 300, 126),
    plain('easel', 1100, 352, 126),
    plain('workbench', 1300, 404, 126),
    fin('beanbag', 700, 262, 126),
  ),
];

/** Backgrounds, in the order of the shop. */
export const LIFE_TEX = {
  grain: 150,
  linen: 180,
  dots: 200,
  grid: 220,
  waves: 260,
  contour: 320,
  stars: 340,
  rain: 300,
  terrazzo: 380,
  chevron: 280,
  pinstripe: 240,
  hex: 360,
  plaid: 420,
  confetti: 400,
  blueprint: 460,
  sand: 500,
} as const satisfies Record<string, number>;

/**
 * The name itself has no prefix: 'grain' is sold as 'tx_grain' for 150.
 */
export const texId = (tex: string): string => `tx_${tex}`;
/**
 * Without a finish, or with an empty one, the id is the bare one: 'lf_shrub', but
 * 'lf_bench_coral'. The caller decides which form is right, as nothing here looks at `f`.
 */
export const lifeItemId = (base: string, finish?: string | null): string =>
  finish ? `lf_${base}_${finish}` : `lf_${base}`;
/**
 * `level` counts from 1, not from the position in LIFE_ZONES: ('garden', 2) gives 'lx_garden2',
 * which costs 1400.
 */
export const lifeLevelId = (place: string, level: number): string => `lx_${place}${level}`;

/** What every id of this family costs. A price in it is all the bookkeeping that buying needs. */
export const LIFE_COST: ReadonlyMap<string, number> = new Map([
  ...LIFE_ORDER.flatMap((place) =>
    LIFE_ZONES[place].levels.map(({ cost }, i): [string, number] => [lifeLevelId(place, i + 1), cost]),
  ),
  ...Object.entries(LIFE_TEX).map(([tex, cost]): [string, number] => [texId(tex), cost]),
  ...LIFE_BASES.flatMap(({ id, cost, f }) =>
    f
      ? LIFE_FINISHES.map((finish): [string, number] => [lifeItemId(id, finish), cost])
      : [[lifeItemId(id), cost] as [string, number]],
  ),
]);

/**
 * Every price in the tables is above 0, so 0 means that the id isn't one of this family, not that
 * the thing is free. 'lf_bench' gives 0 as well, because a bench is listed only with its finishes.
 */
export const lifeCost = (id: string): number => LIFE_COST.get(id) ?? 0;
