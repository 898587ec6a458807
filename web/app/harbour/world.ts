// The harbour's world: what stands where and at which depth. Everything that draws or measures the picture reads
// these tables. West is on the left: open sea there, the headland with the settlement on the right.
import { type Attributes, tenth } from './ink.ts';

/** Windows onto one world, 393 wide and 384 tall. A box of another shape crops further. */
export const HARBOUR_CROPS = { hero: '0 0 393 384', thumb: '0 144 393 155' } as const;
export const HARBOUR_WIDE = 393;
export const HARBOUR_TALL = 384;
export const HARBOUR_WATERLINE = 267;

/**
 * Back to front. Reflections lie before the shore, so that rocks cover them; windows before nothing but the ghosts,
 * so that no building hides a light.
 */
export const HARBOUR_BANDS = [
  'sky',
  'far',
  'ridge',
  'beacon',
  'water',
  'reflect',
  'shore',
  'jetty',
  'boat',
  'built',
  'lit',
  'ghost',
] as const;
export type HarbourBand = (typeof HARBOUR_BANDS)[number];

/** An element, or several of one band. */
export interface HarbourShapeRecord {
  band: HarbourBand;
  svg: string;
}

/** One element at its depth. `text` comes escaped. */
export function harbourShape(
  band: HarbourBand,
  tag: string,
  attrs: Attributes,
  text?: string,
): HarbourShapeRecord {
  let svg = `<${tag} data-band="${band}"`;
  for (const name in attrs) if (attrs[name] != null) svg += ` ${name}="${attrs[name]}"`;
  return { band, svg: text == null ? `${svg}/>` : `${svg}>${text}</${tag}>` };
}

/** From a plot's corner: x, y, width, height. */
export type HarbourPane = readonly [dx: number, dy: number, width: number, height: number];

export interface HarbourSlotRecord {
  /** A home's id: a home bought stands here. */
  id: string;
  x: number;
  y: number;
  w: number;
  h: number;
  windows: readonly HarbourPane[];
}

export const HARBOUR_SLOTS: readonly HarbourSlotRecord[] = [
  {
    id: 'h_room',
    x: 212,
    y: 228,
    w: 36,
    h: 30,
    windows: [
      [8, 16, 5, 6],
      [22, 16, 5, 6],
    ],
  },
  {
    id: 'h_studio',
    x: 246,
    y: 224,
    w: 34,
    h: 33,
    windows: [
      [7, 19, 5, 6],
      [21, 19, 5, 6],
    ],
  },
  {
    id: 'h_flat',
    x: 278,
    y: 218,
    w: 50,
    h: 42,
    windows: [
      [9, 17, 6, 7],
      [27, 17, 6, 7],
      [9, 29, 6, 7],
      [27, 29, 6, 7],
    ],
  },
  {
    id: 'h_house',
    x: 175,
    y: 223,
    w: 42,
    h: 30,
    windows: [
      [10, 15, 5, 6],
      [26, 15, 5, 6],
    ],
  },
  {
    id: 'h_manor',
    x: 328,
    y: 203,
    w: 51,
    h: 52,
    windows: [
      [10, 26, 6, 7],
      [26, 26, 6, 7],
      [10, 38, 6, 7],
    ],
  },
];

/** The k-th plot opens after this many days with a sitting. */
export const HARBOUR_PLOT_DAYS = [0, 3, 7, 14, 30] as const;

/** A gabled house in its plot's box; filled it is a building, dashed a plot to come. */
export function harbourGable({ x, y, w, h }: Pick<HarbourSlotRecord, 'x' | 'y' | 'w' | 'h'>): string {
  const eave = (y + 0.42 * h).toFixed(1);
  return `M${x} ${y + h}L${x} ${eave}L${(x + w / 2).toFixed(1)} ${y}L${x + w} ${eave}L${x + w} ${y + h}Z`;
}

export const HARBOUR_SAIL = { mast: 157, boom: 271, peak: 160, reach: 30, span: 14 } as const;

export const HARBOUR_DRESS = {
  boat: ['skiff', 'ketch'],
  jetty: ['lanterns', 'flag', 'crates'],
  lamp: ['rose', 'green'],
  paint: ['red', 'ochre'],
} as const;

interface BoatVariant {
  hull: string;
  mast: string;
  hullFill: string;
  stripe: string;
}

/** The hulls the shop sells share the standard boat's mooring and mast. */
export const BOAT_VARIANTS: Record<(typeof HARBOUR_DRESS.boat)[number], BoatVariant> = {
  skiff: {
    hull: 'M131 276.5Q156 281.5 185 274.5Q182 284 176 289.5Q156 292 139 289.5Q133 284 131 276.5Z',
    mast: 'M155 190 L157 190 L157 279 L155 279Z',
    hullFill: 'oklch(0.520 0.100 55)',
    stripe: 'M132 279.5Q156 284 184 277.5L183.2 279.5Q156 286 132.8 281.5Z',
  },
  ketch: {
    hull: 'M115 274Q156 281 203 271.5Q198 285 188 292.5Q158 296 129 292.5Q119 285 115 274Z',
    mast: 'M155 152 L157 152 L157 277 L155 277Z M175 196 L176.5 196 L176.5 277 L175 277Z',
    hullFill: 'oklch(0.420 0.110 25)',
    stripe: 'M117 277.5Q156 284.5 201.5 275L200.5 277.5Q156 287 118 280Z',
  },
};

export const JETTY_LANTERNS = [170, 206, 242, 278, 314] as const;
/** The buoys of the first four crossings. */
export const HARBOUR_LANDMARKS = [40, 68, 96, 364] as const;
export const HARBOUR_BEACON = { cx: 268, base: 212, top: 150, half: 9 } as const;

/** How far a thing may be moved sideways. */
export const ARRANGE_MAX = 80;

interface HarbourLayoutEntry {
  dx?: number;
  flip?: boolean;
  hidden?: boolean;
}
export type HarbourLayout = Record<string, HarbourLayoutEntry>;

const shift = (place: HarbourLayoutEntry) =>
  Math.min(ARRANGE_MAX, Math.max(-ARRANGE_MAX, Number(place.dx) || 0));

/** A plot as the person arranged it, held inside the picture. */
export function placedSlot(slot: HarbourSlotRecord, place?: HarbourLayoutEntry): HarbourSlotRecord {
  if (!place) return slot;
  const x = Math.min(HARBOUR_WIDE - slot.w, Math.max(0, slot.x + shift(place)));
  const windows = place.flip
    ? slot.windows.map(([dx, dy, w, h]): HarbourPane => [slot.w - dx - w, dy, w, h])
    : slot.windows;
  return { ...slot, x, windows };
}

/** Moves all of the boat's shapes; turned round, it turns on its own mast. */
export function boatTransform(place?: HarbourLayoutEntry): string | null {
  if (!place) return null;
  const dx = tenth(shift(place));
  if (place.flip) return `translate(${dx + 314} 0) scale(-1 1)`;
  return dx ? `translate(${dx} 0)` : null;
}
