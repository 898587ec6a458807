// The harbour by night and day, band by band: which things are drawn from its state, and at which depth.

import { momentumOn } from '../core/flags.ts';
import { kept } from './ink.ts';
import { HARBOUR_FIXTURES, harbourFixture } from './land.ts';
import {
  discoveryToday,
  type HarbourDressRecord,
  harbourDress,
  harbourLayout,
  landmarkCount,
} from './own.ts';
import { harbourPlate } from './plate.ts';
import {
  type Extra,
  harbourBuilding,
  harbourDiscovery,
  harbourGhostLabel,
  harbourGhostPlot,
  harbourGlitter,
  harbourHalo,
  harbourJettyExtra,
  harbourLamp,
  harbourLandmark,
  harbourReflection,
  harbourSail,
  harbourTower,
  harbourWakes,
  harbourWindow,
} from './settlement.ts';
import { harbourSkyOf } from './sky.ts';
import { harbourSun, harbourVeil, harbourWeatherFront, harbourWeatherSky } from './sky-marks.ts';
import type { HarbourStateRecord } from './state.ts';
import {
  BOAT_VARIANTS,
  boatTransform,
  HARBOUR_BANDS,
  HARBOUR_BEACON,
  HARBOUR_SLOTS,
  type HarbourShapeRecord,
  harbourShape,
  placedSlot,
} from './world.ts';

/**
 * The colour stays a page variable and only the opacity is fixed here, so both gradients follow
 * `--lamp` without being drawn again.
 */
const stop = (offset: number, opacity: number) =>
  `<stop offset="${offset}" stop-color="var(--lamp)" stop-opacity="${opacity}"/>`;
/**
 * Built on the first call and reused as the same text after that, so nothing that changes with the
 * harbour's state may go in here.
 */
const defs = kept(
  () =>
    `<defs><radialGradient id="hb-halo">${stop(0, 0.5)}${stop(0.4, 0.18)}${stop(1, 0)}</radialGradient>` +
    `<linearGradient id="hb-beam">${stop(0, 0)}${stop(0.5, 0.09)}${stop(1, 0.4)}</linearGradient>${harbourWakes()}</defs>`,
);

/** The moored boat, up to its mast; the sail comes later, over everything on the water. */
function moored(dress: HarbourDressRecord, aboard: Extra): HarbourShapeRecord[] {
  // With no boat bought this is null, and the hull and mast keep the path and fill of their
  // fixtures.
  const bought = dress.boat && BOAT_VARIANTS[dress.boat];
  return HARBOUR_FIXTURES()
    .filter((f) => f.id.startsWith('boat-'))
    .flatMap((f) => {
      if (!bought) return harbourFixture(f, aboard);
      const named = { ...aboard, 'data-variant': dress.boat };
      // The mast changes its shape only: no fill is passed, so the fixture's own stays.
      if (f.id !== 'boat-hull') return harbourFixture(f, { ...named, d: bought.mast });
      const stripe = { 'data-part': 'stripe', d: bought.stripe, fill: 'oklch(0.860 0.030 80)' };
      // The stripe follows the hull so that it is painted over it. Both carry `aboard`, or the
      // stripe would stay behind when the boat is moved or faded.
      return [
        harbourFixture(f, { ...named, d: bought.hull, fill: bought.hullFill }),
        harbourShape('boat', 'path', { ...stripe, ...aboard }),
      ];
    });
}

/** `label`, escaped, is printed over the next plot. Arranging, everything can be taken hold of. */
export function harbourLayers(st: HarbourStateRecord, label: string, arranging: boolean): string {
  // A Map keeps the order of its keys, so seeding it from `HARBOUR_BANDS` settles the depth once.
  // Shapes may then be filed in any order between bands; within one band, the later one is painted
  // on top.
  const bands = new Map<string, string>(HARBOUR_BANDS.map((band) => [band, '']));
  const file = (...shapes: HarbourShapeRecord[]) => {
    for (const { band, svg } of shapes) {
      const drawn = bands.get(band);
      // Tested against null because an empty string is a band with nothing in it yet. An unknown
      // band has no depth, so it stops the drawing.
      if (drawn == null) throw new Error(`harbour: shape in no band: ${band}`);
      bands.set(band, drawn + svg);
    }
  };
  const sky = harbourSkyOf(st.sky);
  const reading = { sky: st.sky, kind: st.weather, sun: st.sun };
  const [dress, layout] = [harbourDress(), harbourLayout()];
  // Outside arranging this is an empty object, and spreading it adds nothing. A hidden piece is
  // faded only while arranging.
  const hold = (id: string): Extra => ({
    ...(arranging && { 'data-move': id }),
    ...(arranging && layout[id]?.hidden && { opacity: 0.3, 'data-hidden': 'true' }),
  });

  file(...harbourPlate(st.sky, st.mix), ...harbourSun(reading), ...harbourWeatherSky(reading));
  const veil = harbourVeil(st.weather);
  // A sky without a sunset colour lends the glitter its fourth band instead.
  const low = sky.sunset ?? sky.bands[3];
  file(
    st.sun.up
      ? harbourGlitter(st.sun.x, low, 0.7 * veil)
      : harbourGlitter(st.sun.x, 'var(--signal)', 0.2 * veil),
  );

  file(
    ...HARBOUR_FIXTURES()
      .filter((f) => !f.id.startsWith('boat-'))
      .map((f) => harbourFixture(f)),
  );
  // Hull, mast, stripe and sail share this one object, which keeps them together wherever the boat
  // is put.
  const aboard = { transform: boatTransform(layout['boat']), ...hold('boat') };
  // A boat with no entry in the layout counts as shown. A hidden one is still drawn while
  // arranging, since it could not be taken hold of otherwise.
  const afloat = arranging || !layout['boat']?.hidden;
  if (afloat) file(...moored(dress, aboard));
  file(...dress.jetty.flatMap(harbourJettyExtra));
  if (afloat && momentumOn()) file(harbourSail(st.momentum, aboard));
  if (discoveryToday()) file(...harbourDiscovery());
  for (let i = 0; i < landmarkCount(); i++) file(...harbourLandmark(i));
  file(...harbourTower(), ...harbourLamp(st.reach, sky.glow));
  file(harbourReflection(HARBOUR_BEACON.cx, 11, 'lamp'));

  const lamp = dress.lamp && { fill: `var(--lamp-${dress.lamp})` };
  const paint = dress.paint && { fill: `var(--paint-${dress.paint})` };
  // Spent window by window in the order of the plots: with 3 lights and two windows in each house,
  // the first house is fully lit and the second has one lit pane.
  let lights = st.lights;
  for (const [i, plot] of HARBOUR_SLOTS.entries()) {
    if (i >= st.built) {
      const next = st.next?.slot === plot.id;
      file(harbourGhostPlot(plot, next));
      if (label && next) file(harbourGhostLabel(plot, label));
      continue;
    }
    // A house put away takes none of the day's lights.
    const away = layout[plot.id]?.hidden;
    // Skipped before any window is reached, so the lights pass on to the next house.
    if (away && !arranging) continue;
    const slot = placedSlot(plot, layout[plot.id]);
    const extra = hold(plot.id);
    file(harbourBuilding(slot, { ...paint, ...extra }));
    for (const pane of slot.windows) {
      const lit = !away && lights > 0;
      file(harbourWindow(slot, pane, lit, { ...(lit && lamp), ...extra }));
      if (!lit) continue;
      lights--;
      file(harbourHalo(slot, pane, sky.glow, extra));
      // Centred under the pane: a slot at 100 with a pane 10 in and 4 wide gives 112, and 7.2 as
      // the second number. Taken from the placed slot, so it moves with the house.
      file(harbourReflection(slot.x + pane[0] + pane[2] / 2, pane[2] * 1.8, slot.id));
    }
  }
  file(...harbourWeatherFront(reading));
  return defs() + [...bands.values()].join('');
}
