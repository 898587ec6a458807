// The picture's back: four flat bands of sky, the sunset over the horizon, and the water. Its colours follow the
// scenery clock each minute in place; the rest waits for the next drawing.
import type { SkyMix, SkyScene } from '../../lib/globals.d.ts';
import { HARBOUR_BAND_EDGES, harbourPlateColours } from './sky.ts';
import { repaintSky } from './weather.ts';
import {
  HARBOUR_TALL,
  HARBOUR_WATERLINE,
  HARBOUR_WIDE,
  type HarbourShapeRecord,
  harbourShape,
} from './world.ts';

const SUNSET = 'M-4 240H0Q30 234 64 237T120 233Q160 230 206 236T300 232Q350 231 393 236H397V268H-4Z';

export function harbourPlate(sky: string, mix?: SkyMix | null): HarbourShapeRecord[] {
  const { bands, sunset, glow } = harbourPlateColours(sky, mix);
  const shapes = bands.map((fill, i) =>
    harbourShape('sky', 'path', { 'data-part': `sky-${i}`, d: `${HARBOUR_BAND_EDGES[i]}H-4Z`, fill }),
  );
  if (sunset && glow > 0)
    shapes.push(
      harbourShape('sky', 'path', {
        'data-part': 'sunset',
        d: SUNSET,
        fill: sunset,
        opacity: glow < 1 ? glow.toFixed(3) : undefined,
      }),
    );
  shapes.push(
    harbourShape('water', 'rect', {
      'data-part': 'water',
      x: -4,
      y: HARBOUR_WATERLINE,
      width: HARBOUR_WIDE + 8,
      height: HARBOUR_TALL - HARBOUR_WATERLINE + 4,
      fill: 'var(--water)',
    }),
  );
  return shapes;
}

/** The minute's colours, laid into every harbour on the page. */
export function harbourAmbience(sc?: SkyScene | null): void {
  if (!sc?.mix || typeof document === 'undefined') return;
  const { bands, sunset, glow } = harbourPlateColours(sc.sky, sc.mix);
  let turned = false;
  for (const harbour of document.querySelectorAll('.harbour[data-sky]')) {
    bands.forEach((fill, i) => {
      harbour.querySelector(`[data-part="sky-${i}"]`)?.setAttribute('fill', fill);
    });
    const band = harbour.querySelector('[data-part="sunset"]');
    if (sunset) band?.setAttribute('fill', sunset);
    band?.setAttribute('opacity', sunset ? glow.toFixed(3) : '0');
    turned ||= harbour.getAttribute('data-sky') !== sc.sky;
  }
  if (!turned) return;
  try {
    // Stars, sun and clouds change with the sky's name. Refused while it would interrupt; the next minute asks again.
    repaintSky();
  } catch {
    // The plate has moved on already.
  }
}
