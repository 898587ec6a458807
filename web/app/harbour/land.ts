// The land that stands whatever the person has done.
import { heights, kept, packed, points, randomFrom, ridge, spruce, streak, under, wood } from './ink.ts';
import type { Extra } from './settlement.ts';
import { type HarbourBand, type HarbourShapeRecord, harbourShape } from './world.ts';

interface HarbourFixtureRecord {
  /** Those that begin with "boat-" are part of the boat. */
  id: string;
  band: HarbourBand;
  d: string;
  fill: string;
}

function mountains(): string {
  const line = points('-6 244 12 236 34 226 46 238 60 247 72 236 88 221 101 236 118 254 136 262 156 267');
  return packed(under(ridge(line, 0.5, 6), 268));
}

function headland(): string {
  const line = points(
    '146 268 160 257 178 240 196 224 222 209 248 199 266 201 300 207 322 199 348 190 372 196 400 205',
  );
  const crest = ridge(line, 0.12, 17);
  const next = randomFrom(41);
  const height = heights(crest);
  // A few trees stand out from the wood, away from the lighthouse.
  const lone = points(
    '188 11 196 15 204 12 232 13 240 9 296 12 304 17 311 12 338 13 346 18 353 14 382 12 389 16',
  )
    .map(([x, h]) => spruce(x, height(x) + 3, h, next))
    .join('');
  return packed(wood(crest, 268, 7, 23) + lone);
}

/** The water's own lines, close together towards the horizon. */
function ripples(): string {
  const next = randomFrom(19);
  let d = '';
  for (let y = 269; y < 380; y += 0.9 + (y - 267) * 0.06) {
    const [x, long] = [Math.round(next() * 400 - 14), Math.round(14 + next() * (y - 240) * 0.7)];
    d += streak(x, y, long, 0.6 + (y - 267) * 0.008);
  }
  return packed(d);
}

/** Everything is darker than any sky, and the further the lighter. */
export const HARBOUR_FIXTURES = kept((): readonly HarbourFixtureRecord[] => [
  {
    id: 'mountains',
    band: 'far',
    d: mountains(),
    fill: 'oklch(0.180 0.026 260)',
  },
  {
    id: 'headland',
    band: 'ridge',
    d: headland(),
    fill: 'oklch(0.155 0.024 255)',
  },
  {
    id: 'bank',
    band: 'shore',
    d: 'M138 268Q146 262 158 259T190 254Q204 251 214 254T244 257Q256 258 268 256T296 254Q310 251 320 254T338 262V268Z',
    fill: 'oklch(0.150 0.022 250)',
  },
  {
    id: 'rocks',
    band: 'shore',
    d: 'M308 268L315 260 321 258 327 250 334 247 341 249 349 247 357 252 366 250 373 245 381 244 387 249 393 251V300L384 297 377 299 368 294 357 297 349 292 338 296 330 291 322 293 316 285 311 283 313 276Z',
    fill: 'oklch(0.140 0.020 252)',
  },
  {
    id: 'ripples',
    band: 'reflect',
    d: ripples(),
    fill: 'oklch(0.300 0.030 250)',
  },
  {
    id: 'jetty',
    band: 'jetty',
    d: 'M158 264H322V267.5H158ZM160 268.5H320V269.5H160Z',
    fill: 'oklch(0.190 0.024 258)',
  },
  {
    id: 'pilings',
    band: 'jetty',
    d: 'M166 267H171L170.5 292H166.5ZM206 267H211L210.5 294H206.5ZM250 267H255L254.5 293H250.5ZM294 267H299L298.5 292H294.5ZM2 272H7L6.5 290H2.5ZM41 271H46L45.5 291H41.5ZM24 277H28L27.5 290H24.5Z',
    fill: 'oklch(0.160 0.020 255)',
  },
  {
    id: 'boat-hull',
    band: 'boat',
    d: 'M121 274.5Q156 281 196 272Q192 284 182 291Q158 294.5 136 291Q126 285 121 274.5Z',
    fill: 'oklch(0.300 0.020 250)',
  },
  { id: 'boat-mast', band: 'boat', d: 'M155.4 152H156.6L157 278H155Z', fill: 'oklch(0.280 0.018 250)' },
]);

/** `extra` comes last, so that it may replace the path and the fill. */
export const harbourFixture = (f: HarbourFixtureRecord, extra?: Extra): HarbourShapeRecord =>
  harbourShape(f.band, 'path', { 'data-fixture': f.id, d: f.d, fill: f.fill, ...extra });
