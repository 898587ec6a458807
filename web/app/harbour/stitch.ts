// The harbour under its own skin: a grey inlet, two ranges of hills, the lighthouse on its island and cottages on
// the sea wall. Drawn from the same state as the other picture, so both always say the same about the day.
import type { Sky } from '../../lib/globals.d.ts';
import { stitchEl as el, glitter, kept, packed, path, tone, wholeWithin } from './ink.ts';
import {
  discoveryToday,
  type HarbourDressRecord,
  harbourDress,
  harbourLayout,
  landmarkCount,
} from './own.ts';
import {
  STITCH_INK,
  STITCH_LIGHT,
  STITCH_SKY,
  shadedBy,
  stitchBank,
  stitchHills,
  stitchPaints,
  stitchWall,
  stitchWater,
  wallOf,
} from './stitch-land.ts';
import {
  STITCH_DRESS,
  stitchBoat,
  stitchBuoy,
  stitchCottage,
  stitchDiscovery,
  stitchJetty,
  stitchSpill,
  stitchTower,
  stitchWakes,
} from './stitch-things.ts';
import type { HarbourLayout } from './world.ts';

const STITCH_CROPS = { hero: '0 0 380 224', thumb: '0 74 380 150' } as const;

/** Cottages in the order homes are built: the eaves' left corner and the width. */
const STITCH_HOMES = [
  { id: 'h_room', x: 18, y: 128, w: 36 },
  { id: 'h_studio', x: 58, y: 120, w: 44 },
  { id: 'h_flat', x: 106, y: 134, w: 28 },
  { id: 'h_house', x: 136, y: 126, w: 30 },
  { id: 'h_manor', x: 0, y: 140, w: 18 },
] as const;

interface StitchState {
  sky: string;
  reach: number;
  momentum: number;
  built: number;
  lights: number;
}

interface StitchExtras {
  dress: HarbourDressRecord;
  lay: HarbourLayout;
  discovery: boolean;
  buoys: number;
  /** What was put away is drawn faint, so that it can be taken hold of. */
  arranging?: boolean;
}

export const stitchExtras = (): StitchExtras => ({
  dress: harbourDress(),
  lay: harbourLayout(),
  discovery: discoveryToday(),
  buoys: landmarkCount(),
});

/** The harbour's own look lies over the whole page. */
export const stitchSkinOn = (): boolean => document.documentElement.dataset['skin'] === 'harbour';

const BOLLARDS =
  'M135.8 172.5V168H135V166.5Q138.5 165 142 166.5V168H141.2V172.5ZM44.8 172.5V168.6H44V167.4Q47 166.2 50 167.4V168.6H49.2V172.5Z';

/** Somebody who sits on the quay and looks out to sea, whatever the day was like. */
const CAT =
  'M147.4 172.2C146.2 169.8 147.6 167.6 149.4 166.5 149.1 165.6 149.2 164.9 149.5 164.4L149.3 162.6 150.5 163.5Q151.2 163.3 151.9 163.5L153 162.6 152.9 164.5Q153.3 165.8 152.3 166.5C153 168.2 152.8 170.4 153 172.2ZM147.9 171.2C146 171.9 144.2 171.8 143.9 170.2 143.7 169.2 144.7 169 144.8 169.9 145 170.8 146.4 170.6 147.8 169.9Z';

const BOATS = { x: 232, y: 188, most: 120 };

/** What the lighthouse lays on the water. */
const lampLight = kept(() => packed(glitter(320, 163, 200, 4, 9, 4)));

const faint = (svg: string): string => el('g', { opacity: 0.3, 'data-hidden': 'true' }, svg);

/** A sideways move of the other picture's world, in this one's. */
const moved = (dx: unknown) => ((Number(dx) || 0) * 380) / 393;

export function stitchHarbourSVG(st: StitchState, crop: string, extras = stitchExtras()): string {
  const sky = (Object.hasOwn(STITCH_SKY, st.sky) ? st.sky : 'day') as Sky;
  const { dress, lay } = extras;
  const lamp = dress.lamp ? STITCH_DRESS.lamp[dress.lamp] : STITCH_INK.lamp;
  const paint = dress.paint ? STITCH_DRESS.roof[dress.paint] : null;

  let out =
    stitchPaints(sky, lamp, stitchWakes()) +
    stitchHills(sky) +
    stitchTower(sky, st.reach, lamp) +
    stitchWater(sky) +
    path(lampLight(), lamp, { 'fill-opacity': STITCH_LIGHT[sky].glow });

  for (let i = 0; i < wholeWithin(extras.buoys, 0, 8); i++) out += stitchBuoy(sky, i);
  if (extras.discovery) out += stitchDiscovery(sky, lamp);
  const boatAway = lay['boat']?.hidden;
  if (!boatAway || extras.arranging) {
    const { x: mooring, y, most } = BOATS;
    const x = mooring + Math.min(most, Math.max(-most, moved(lay['boat']?.dx)));
    const boat = el(
      'g',
      { transform: `translate(${x.toFixed(1)} ${y})`, 'data-boat': dress.boat ?? 'standard' },
      stitchBoat(dress.boat, st.momentum, lay['boat']?.flip, sky),
    );
    out += boatAway ? faint(boat) : boat;
  }

  out += stitchBank(sky);
  const built = wholeWithin(st.built, 1, 5);
  let lights = Math.max(0, Math.floor(Number(st.lights) || 0));
  const lit: number[] = [];
  for (const i of [1, 0, 3, 2, 4]) {
    const { id, x, y, w } = STITCH_HOMES[i]!;
    const place = lay[id];
    // A house put away takes none of the day's lights.
    if (i >= built || (place?.hidden && !extras.arranging)) continue;
    const cottage = stitchCottage(sky, {
      id,
      x: Math.round(Math.min(384 - w, Math.max(-4, x + moved(place?.dx)))),
      y,
      w,
      main: i === 1,
      flip: !!place?.flip,
      paint,
      lamp,
      lit: place?.hidden ? 0 : Math.min(2, lights),
    });
    if (place?.hidden) {
      out += faint(cottage.svg);
      continue;
    }
    lights = Math.max(0, lights - 2);
    out += cottage.svg;
    lit.push(...cottage.lit);
  }

  out += stitchWall(sky) + stitchSpill(sky, lit, lamp);
  for (const give of dress.jetty) out += stitchJetty(give, lamp, sky);
  out += path(BOLLARDS, tone(STITCH_INK.navy, wallOf(sky), 0.7));
  out += path(CAT, 'oklch(0.720 0.100 62)') + shadedBy(sky, CAT);

  const view = crop === 'thumb' ? 'thumb' : 'hero';
  return el(
    'svg',
    {
      class: 'harbour-svg',
      viewBox: STITCH_CROPS[view],
      width: '100%',
      height: '100%',
      preserveAspectRatio: 'xMidYMid slice',
      'aria-hidden': 'true',
      focusable: 'false',
      role: 'presentation',
    },
    out,
  );
}
