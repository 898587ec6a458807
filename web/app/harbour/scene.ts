// The harbour's picture as screens ask for it. It is decoration: what it shows is said in words around it, from the
// same state.
import { esc, type Markup, NONE } from '../base/markup.ts';
import { ghostOn, harbourOn, momentumOn, placementOn } from '../core/flags.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { harbourLayers } from './layers.ts';
import { harbourState } from './state.ts';
import { stitchExtras, stitchHarbourSVG, stitchSkinOn } from './stitch.ts';
import { HARBOUR_CROPS } from './world.ts';

export interface HarbourSceneOptions {
  crop?: 'hero' | 'thumb';
  /** What the next plot needs, in the reader's language. */
  ghostLabel?: string;
  /** Even while the harbour is off or rewards are hidden. */
  force?: boolean;
  /** The clock's sky, without the weather of where somebody is. */
  plainSky?: boolean;
  /** With everything in its place to be moved, and what was put away drawn faint. */
  arrange?: boolean;
  at?: number | string | Date;
}

export function harbourScene(opts: HarbourSceneOptions = {}): Markup {
  if (!opts.force && (!harbourOn() || rewardsHidden())) return NONE;
  const st = harbourState(opts.at, opts.plainSky === true);
  const crop = opts.crop === 'thumb' ? 'thumb' : 'hero';
  const arranging = !!opts.arrange && placementOn();
  const stitched = stitchSkinOn();
  const attrs = [
    `class="harbour harbour--${crop}${stitched ? ' harbour--stitch' : ''}" data-surface="harbour"`,
    `data-sky="${st.sky}" data-weather="${st.weather}" data-season="${st.season}"`,
    `data-built="${st.built}" data-lights="${st.lights}" data-reach="${st.reach}"`,
    ...(momentumOn() && !stitched ? [`data-momentum="${st.momentum}"`] : []),
  ].join(' ');
  const label = ghostOn() && opts.ghostLabel ? esc(opts.ghostLabel) : '';
  const svg = stitched
    ? stitchHarbourSVG(st, crop, { ...stitchExtras(), arranging })
    : `<svg class="harbour-svg" viewBox="${HARBOUR_CROPS[crop]}" width="100%" height="100%" ` +
      'preserveAspectRatio="xMidYMid slice" aria-hidden="true" focusable="false">' +
      `${harbourLayers(st, label, arranging)}</svg>`;
  return `<div ${attrs} aria-hidden="true">${svg}</div>` as Markup;
}
