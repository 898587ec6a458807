// The harbour's things: lighthouse, houses, boat, jetty and every light with what it lays on the water.
import { glitter, packed, path, tenth, wholeWithin } from './ink.ts';
import {
  HARBOUR_BEACON,
  HARBOUR_LANDMARKS,
  HARBOUR_SAIL,
  type HarbourPane,
  type HarbourShapeRecord,
  type HarbourSlotRecord,
  harbourGable,
  harbourShape,
  JETTY_LANTERNS,
} from './world.ts';

export type Extra = Record<string, string | number | null | undefined>;

const IRON = 'oklch(0.300 0.015 250)';
const ROOF = 'oklch(0.300 0.030 250)';
const RED = 'oklch(0.600 0.150 28)';
/** Light that thins out. The picture defines it once. */
const HALO = 'url(#hb-halo)';

/** The sail climbs its mast with momentum; at none it lies furled on the boom. */
export function harbourSail(days: number, extra?: Extra): HarbourShapeRecord {
  const { mast, boom, peak, reach, span } = HARBOUR_SAIL;
  const n = wholeWithin(days, 0, span);
  const named = { 'data-part': 'sail', 'data-momentum': n };
  if (!n)
    return harbourShape('boat', 'rect', {
      x: mast,
      y: boom - 3,
      width: reach,
      height: 3,
      rx: 1.5,
      fill: 'oklch(0.560 0.014 250)',
      ...named,
      ...extra,
    });
  const rise = ((boom - peak) * n) / span;
  const head = (boom - rise).toFixed(1);
  // Hollow towards its foot, where the nearest house begins. The yard carries it above a mast that is too short.
  const main = `M${mast} ${head}Q${mast + 10} ${tenth(boom - rise * 0.38)} ${mast + reach} ${boom}H${mast}Z`;
  const yard = `M${mast - 1.6} ${tenth(boom - rise - 3)}h1L${mast} ${boom}h-2Z`;
  const jib = `M155 ${tenth(boom - rise * 0.88)}Q147 ${tenth(boom - rise * 0.42)} 128 ${boom + 3}Q144 ${boom - 1} 155 ${boom}Z`;
  return {
    band: 'boat',
    svg:
      harbourShape('boat', 'path', { d: yard, fill: 'oklch(0.280 0.018 250)', ...extra }).svg +
      harbourShape('boat', 'path', { d: jib, fill: 'oklch(0.520 0.016 250)', ...extra }).svg +
      harbourShape('boat', 'path', { d: main, fill: 'oklch(0.640 0.016 250)', ...named, ...extra }).svg,
  };
}

/** The light of one lamp on the water around x 0, 10 wide: three, so that neighbours differ. */
export const harbourWakes = () =>
  [5, 23, 40]
    .map(
      (seed, i) =>
        `<g id="hb-wake-${i}"><path d="${packed(glitter(0, 269, 287, 5, 6, seed))}" opacity=".5"/>` +
        `<path d="${packed(glitter(0, 288, 320, 6, 7, seed + 3))}" opacity=".2"/></g>`,
    )
    .join('');

/** `width` is that of the lamp as it shows on the water. */
export const harbourReflection = (cx: number, width: number, of: string): HarbourShapeRecord =>
  harbourShape('reflect', 'use', {
    'data-of': of,
    href: `#hb-wake-${Math.round(cx) % 3}`,
    transform: `translate(${tenth(cx)} 0) scale(${tenth(width) / 10} 1)`,
    fill: 'var(--lamp)',
  });

/** The path that the sun or the moon lays on open water. */
export const harbourGlitter = (x: number, fill: string, opacity: number): HarbourShapeRecord =>
  harbourShape('reflect', 'path', {
    'data-part': 'glitter',
    d: packed(glitter(x, 269, 372, 9, 40, 9)),
    fill,
    opacity: opacity.toFixed(2),
  });

export function harbourJettyExtra(give: string): HarbourShapeRecord[] {
  const shape = (band: 'jetty' | 'lit', tag: string, attrs: Extra) =>
    harbourShape(band, tag, { 'data-extra': give, ...attrs });
  const box = (x: number, y: number, width: number, height: number, fill: string) =>
    shape('jetty', 'rect', { x, y, width, height, fill });
  if (give === 'lanterns')
    return JETTY_LANTERNS.flatMap((x) => [
      box(tenth(x - 0.8), 259, 1.6, 5, IRON),
      shape('lit', 'circle', { cx: x, cy: 256.5, r: 5, fill: 'var(--lamp-wash)' }),
      shape('lit', 'rect', { x: x - 2.5, y: 253.5, width: 5, height: 6, rx: 1, fill: 'var(--lamp)' }),
      harbourReflection(x, 4, 'lanterns'),
    ]);
  if (give === 'flag')
    return [
      box(318, 232, 2, 32, IRON),
      shape('jetty', 'path', { d: 'M320 232L338 237L320 243Z', fill: RED }),
    ];
  if (give === 'crates')
    return [
      box(174, 253, 11, 11, 'oklch(0.480 0.060 60)'),
      box(186, 256, 9, 8, 'oklch(0.420 0.055 60)'),
      box(177, 244, 9, 9, 'oklch(0.440 0.058 60)'),
      shape('jetty', 'path', {
        d: 'M174 258.5L185 258.5M186 260L195 260M177 248.5L186 248.5',
        stroke: 'oklch(0.320 0.040 58)',
        'stroke-width': 0.8,
        fill: 'none',
      }),
    ];
  return [];
}

/** The lantern that floats here on a day of discovery. */
export const harbourDiscovery = (): HarbourShapeRecord[] => [
  harbourShape('reflect', 'path', {
    d: packed(glitter(82, 307, 324, 5, 4, 3)),
    fill: 'var(--lamp)',
    opacity: 0.4,
    'data-part': 'discovery-wash',
  }),
  harbourShape('boat', 'circle', { cx: 82, cy: 302, r: 12, fill: HALO }),
  harbourShape('boat', 'rect', {
    x: 79.6,
    y: 298.6,
    width: 4.8,
    height: 6.4,
    rx: 2,
    fill: 'var(--lamp)',
    'data-part': 'discovery',
  }),
];

/** The buoy of one crossing. */
export function harbourLandmark(i: number): HarbourShapeRecord[] {
  const x = HARBOUR_LANDMARKS[i];
  if (x == null) return [];
  const y = 297;
  return [
    harbourShape('boat', 'path', {
      d: `M${x - 2.2} ${y}H${x + 2.2}L${x + 3.4} ${y + 5}Q${x} ${y + 7} ${x - 3.4} ${y + 5}Z`,
      fill: 'oklch(0.560 0.120 28)',
      'data-part': 'landmark',
      'data-crossing': i + 1,
    }),
    harbourShape('boat', 'path', {
      d: `M${x - 0.4} ${y}V${y - 5}H${x + 0.4}V${y}ZM${x - 1.3} ${y - 5.4}L${x} ${y - 7.4}L${x + 1.3} ${y - 5.4}Z`,
      fill: 'var(--signal)',
      opacity: 0.8,
      'data-part': 'landmark-top',
    }),
  ];
}

export function harbourTower(): HarbourShapeRecord[] {
  const { cx, base, top, half } = HARBOUR_BEACON;
  const shape = (part: string, d: string, fill: string, opacity?: number) =>
    harbourShape('beacon', 'path', { 'data-part': part, d, fill, opacity });
  return [
    shape(
      'tower',
      `M${cx - half} ${base}L${cx - 6} ${top + 12}H${cx + 6}L${cx + half} ${base}Z`,
      'oklch(0.620 0.012 250)',
    ),
    shape(
      'stripes',
      `M${cx - 6.6} 173H${cx + 6.6}L${cx + 7.3} 184H${cx - 7.3}ZM${cx - 8} 196H${cx + 8}L${cx + 8.6} 206H${cx - 8.6}Z`,
      IRON,
    ),
    shape('lee', `M${cx + 1.5} ${top + 12}H${cx + 6}L${cx + half} ${base}H${cx + 2}Z`, 'var(--hull)', 0.35),
    shape(
      'gallery',
      `M${cx - half} ${top + 8}h${2 * half}v2.4h-3.2v1.6H${cx - 5.8}v-1.6h-3.2ZM${cx - half} ${top + 4.6}h${2 * half}v.7h-${2 * half}ZM${cx - 8.6} ${top + 4.6}h.7v4h-.7ZM${cx + 7.9} ${top + 4.6}h.7v4h-.7Z`,
      IRON,
    ),
    shape(
      'cap',
      `M${cx - 6} ${top}L${cx} ${top - 6}L${cx + 6} ${top}ZM${cx - 4.6} ${top}h1v8h-1ZM${cx + 3.6} ${top}h1v8h-1ZM${cx - 0.4} ${top - 9}h.8v4h-.8Z`,
      IRON,
    ),
  ];
}

/** The lamp stays; its light reaches further with each rank, up to the sixth. */
export function harbourLamp(reach: number, glow: number): HarbourShapeRecord[] {
  const { cx, top } = HARBOUR_BEACON;
  const cy = top + 4;
  const r = 8 + 3 * wholeWithin(reach, 0, 5);
  const shape = (part: string, tag: string, attrs: Extra) =>
    harbourShape('lit', tag, { 'data-part': part, ...attrs });
  const opacity = glow.toFixed(2);
  const beam = `M${cx} ${cy}L${cx - 5 * r - 30} ${cy - r - 4}V${cy + r + 10}Z`;
  return [
    shape('beam', 'path', { d: beam, fill: 'url(#hb-beam)', opacity }),
    shape('lamp-far', 'circle', { cx, cy, r: 2 * r, fill: HALO, opacity }),
    shape('lamp-wash', 'circle', { cx, cy, r, fill: HALO, opacity }),
    shape('lamp', 'circle', { cx, cy, r: 3, fill: 'var(--lamp)' }),
  ];
}

/** A boarded house in its plot. `extra.fill` is the paint of its walls. */
export function harbourBuilding(s: HarbourSlotRecord, extra?: Extra): HarbourShapeRecord {
  const { x, y, w, h } = s;
  const { fill = 'var(--hull)', ...named } = extra ?? {};
  const [mid, foot, eave] = [tenth(x + w / 2), y + h, tenth(y + 0.42 * h)];
  const gable = harbourGable(s);
  // The roof stands out two units over the walls, on the gable's own slope.
  const hang = tenth(eave + (4 * 0.42 * h) / w);
  const roof = `M${x - 2} ${hang}L${mid} ${y - 1}L${x + w + 2} ${hang}v2.6L${mid} ${tenth(y + 2.6)}L${x - 2} ${tenth(hang + 2.6)}Z`;
  const flue = tenth(Math.max(3, w * 0.09));
  const chimney = `M${tenth(x + w * 0.7)} ${y - 1}h${flue}v${tenth(h * 0.35)}h${-flue}Z`;
  const door = `M${tenth(mid - 2.4)} ${foot}v${-tenth(Math.min(9, h * 0.24))}h4.8V${foot}Z`;
  let boards = '';
  for (let bx = x + 4.5; bx < x + w - 1; bx += 4.5) boards += `M${bx} ${eave}h.5V${foot}h-.5Z`;
  // The shore is dark: a plinth says where the house stands.
  const plinth = `M${x + 0.5} ${foot}h${w - 1}v2.5h${1 - w}Z`;
  const walls =
    path(plinth, 'oklch(0.235 0.016 250)') +
    path(chimney, IRON) +
    path(gable, String(fill)) +
    path(gable, 'var(--signal)', { opacity: 0.09 }) +
    path(boards, 'var(--hull)', { opacity: 0.3 }) +
    path(door, 'var(--hull)', { opacity: 0.8 }) +
    path(roof, ROOF);
  return harbourShape('built', 'g', { 'data-slot': s.id, 'data-state': 'built', ...named }, walls);
}

/** A plot to come; the next one stands out. */
export const harbourGhostPlot = (s: HarbourSlotRecord, next = false): HarbourShapeRecord =>
  harbourShape('ghost', 'path', {
    d: harbourGable(s),
    'data-slot': s.id,
    'data-state': 'ghost',
    fill: 'none',
    stroke: 'var(--signal)',
    'stroke-width': 1,
    opacity: next ? 0.8 : 0.28,
    'stroke-dasharray': next ? '3 3' : '1 3',
    'stroke-linejoin': 'round',
  });

/** What the next plot needs: the only words in the picture. `text` comes escaped. */
export const harbourGhostLabel = (s: HarbourSlotRecord, text: string): HarbourShapeRecord =>
  harbourShape(
    'ghost',
    'text',
    {
      'data-slot': s.id,
      'data-part': 'requirement',
      x: (s.x + s.w / 2).toFixed(1),
      y: s.y - 6,
      'text-anchor': 'middle',
      'font-size': 10,
      fill: 'var(--signal)',
      // Legible before the lighthouse, too.
      stroke: 'var(--hull)',
      'stroke-width': 3,
      'stroke-linejoin': 'round',
      'paint-order': 'stroke',
      opacity: 0.9,
    },
    text,
  );

export const harbourWindow = (
  s: HarbourSlotRecord,
  [dx, dy, width, height]: HarbourPane,
  on: boolean,
  extra?: Extra,
): HarbourShapeRecord =>
  harbourShape('lit', 'rect', {
    x: s.x + dx,
    y: s.y + dy,
    width,
    height,
    'data-slot': s.id,
    'data-state': on ? 'lit' : 'dark',
    fill: on ? 'var(--lamp)' : 'oklch(0.220 0.025 250)',
    ...extra,
  });

/** A lit window's glow on the wall around it. */
export const harbourHalo = (
  s: HarbourSlotRecord,
  [dx, dy, w, h]: HarbourPane,
  glow: number,
  extra?: Extra,
): HarbourShapeRecord =>
  harbourShape('lit', 'circle', {
    cx: s.x + dx + w / 2,
    cy: s.y + dy + h / 2,
    r: 2.6 * w,
    fill: HALO,
    opacity: glow,
    'data-slot': s.id,
    ...extra,
  });
