// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sky as clock } from '../../lib/sky.ts';
import { harbourAmbience, harbourPlate } from './plate.ts';
import {
  harbourMixColour,
  harbourPlateColours,
  harbourSkyFrom,
  harbourSkyId,
  harbourSkyNow,
  harbourSunAt,
  harbourSunTimes,
} from './sky.ts';
import { harbourSun, harbourWeatherFront, harbourWeatherSky, harbourWindowMarks } from './sky-marks.ts';
import { type WeatherKind, WX_KEY } from './weather.ts';

/**
 * Checks the harbour's sky from the reading to the drawn marks: which sky an hour gives, where sun
 * and moon stand, how colours blend, what stored settings change and what each weather draws. Each
 * test starts at local noon on 15 April 2026 with empty storage and the scenery clock in place,
 * and changes only what it needs. Moments are built in local time, with month 3 meaning April, so
 * the expected hours do not depend on the machine's zone.
 */
const at = (h: number, m = 0, day = 15) => new Date(2026, 3, day, h, m).getTime();

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: at(12) });
  // Set again each time because the first test removes the clock.
  globalThis.TOLVEK_SKY = clock;
});
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
  // The last test sets this attribute, and it would otherwise hold later drawings still.
  document.documentElement.removeAttribute('data-motion');
});

// The hours come in pairs on either side of each change, a minute apart.
test('without the scenery clock the sky goes by the hour, or by the weather’s sun', () => {
  const hours = [
    [4, 59],
    [5, 0],
    [7, 59],
    [8, 0],
    [16, 59],
    [17, 0],
    [20, 59],
    [21, 0],
  ] as const;
  expect(hours.map(([h, m]) => harbourSkyId(at(h, m)))).toEqual([
    'night',
    'dawn',
    'dawn',
    'day',
    'day',
    'dusk',
    'dusk',
    'night',
  ]);
  // An unreadable moment has no hour, so 20 is used, which falls in dusk.
  expect(harbourSkyId('nonsense')).toBe('dusk');
  // With sunrise at 7:00 and sunset at 17:00, dawn runs from 6:20 up to 8:00 and dusk from just
  // after 15:45 through 17:45. The limits are strict, so 15:45 itself is still day.
  const sun = { rise: at(7), set: at(17) };
  const moments = [
    [6, 19],
    [6, 20],
    [8, 0],
    [15, 45],
    [15, 46],
    [17, 45],
    [17, 46],
  ] as const;
  expect(moments.map(([h, m]) => harbourSkyFrom(at(h, m), sun))).toEqual([
    'night',
    'dawn',
    'day',
    'day',
    'dusk',
    'dusk',
    'night',
  ]);
  globalThis.TOLVEK_SKY = undefined;
  // The notional day rises at 6:30, so the sun is at the very start of its path.
  expect(harbourSkyNow(at(6, 30))).toMatchObject({ sky: 'dawn', sun: { up: true, x: 372, y: 250 } });
});

test('the sun rises on the right, peaks under the header and sets in the sea; the moon takes the night', () => {
  const sun = { rise: at(6), set: at(19) };
  const stands = (h: number, m = 0, day = 15) => {
    const { up, x, y } = harbourSunAt(at(h, m, day), sun);
    return [up, x, y];
  };
  expect(stands(6)).toEqual([true, 372, 250]);
  // Six of thirteen hours gives f of about 0.46: x is 372 - 162 = 210, and y is 250 - 103 = 147.
  expect(stands(12)).toEqual([true, 210, 147]);
  expect(stands(12, 30)).toEqual([true, 197, 146]);
  expect(stands(19)).toEqual([true, 21, 250]);
  // Before sunrise the night is counted from the evening before: five of the eleven hours since
  // 19:00 have passed.
  expect(stands(0)).toEqual([false, 212, 147]);
  const [rise, set] = [at(7), at(17)];
  expect(harbourSunTimes(at(23), { rise, set })).toEqual({ rise, set });
  // 2:00 is 14 hours past the middle of the stored day, which rounds to one day on; 23:00 above is
  // only 11 hours past and stays.
  expect(harbourSunTimes(at(2, 0, 16), { rise, set })).toEqual({ rise: at(7, 0, 16), set: at(17, 0, 16) });
  // A sunset before its sunrise is refused, and the notional day is used.
  expect(harbourSunTimes(at(12), { rise: set, set: rise })).toEqual({ rise: at(6, 30), set: at(19) });
});

test('colours blend; what is no plain colour changes at half way', () => {
  const [day, dusk] = ['oklch(0.520 0.058 240)', 'oklch(0.360 0.070 288)'];
  expect(harbourMixColour(day, dusk, 0.5)).toBe('oklch(0.440 0.064 264.0)');
  // At either end the colour comes back as it was written, without the added decimal a blend gives
  // its hue.
  expect([0, 1].map((f) => harbourMixColour(day, dusk, f))).toEqual([day, dusk]);
  expect([0.49, 0.5].map((f) => harbourMixColour('var(--depth)', day, f))).toEqual(['var(--depth)', day]);
  const glow = (a: 'day' | 'dusk' | 'night', b: 'day' | 'dusk' | 'night') =>
    harbourPlateColours(a, { a, b, f: 0.25 }).glow;
  // Of these three skies only dusk has a sunset band. At a quarter of the way it has come in by
  // 0.25 or has 0.75 left; between two dusks it stays full, and without one it is 0.
  expect([glow('day', 'dusk'), glow('dusk', 'night'), glow('dusk', 'dusk'), glow('day', 'day')]).toEqual([
    0.25, 0.75, 1, 0,
  ]);
  expect(harbourPlateColours('hail').bands).toEqual(harbourPlateColours('dusk').bands);
  // Both skies share the same top band, so even at 0.9 there is nothing to blend.
  expect(harbourPlateColours('day', { a: 'day', b: 'dusk', f: 0.9 }).bands[0]).toBe('var(--depth)');
});

test('a held sky, a fresh reading and a card that must not tell where somebody is', () => {
  localStorage.setItem(
    WX_KEY,
    JSON.stringify({ kind: 'rain', rise: at(8), set: at(16), at: at(11), key: '|' }),
  );
  expect(harbourSkyNow()).toMatchObject({ kind: 'rain', live: true });
  localStorage.setItem('tolvek.device.v1', JSON.stringify({ sceneryStill: true, sceneAt: at(23) }));
  // The held 23:00 replaces the noon of the test clock, as no moment was passed in.
  expect(harbourSkyNow()).toMatchObject({ sky: 'night', sun: { up: false } });
  // The plain reading passes over both stored entries: it is noon again, with no rain.
  expect(harbourSkyNow(null, true)).toMatchObject({ sky: 'day', kind: 'clear', live: false });
});

test('the minute moves the plate in place and asks for a drawing only when the sky has turned', () => {
  const scene = (h: number, m: number) => clock.scene(at(h, m));
  const now = scene(16, 30);
  const shapes = harbourPlate(now.sky, now.mix).map((s) => s.svg);
  document.body.innerHTML = `<div class="harbour" data-sky="day"><svg>${shapes.join('')}</svg></div>`;
  const part = (name: string) => document.querySelector(`[data-part="${name}"]`);
  // The elements are taken before the change, so the later comparison shows that the same node was
  // recoloured and not drawn anew.
  const [band, sunset] = [part('sky-3'), part('sunset')];
  const before = band?.getAttribute('fill');
  const later = scene(17, 0);
  harbourAmbience(later);
  expect(part('sky-3')).toBe(band);
  expect(band?.getAttribute('fill')).not.toBe(before);
  expect(band?.getAttribute('fill')).toBe(harbourPlateColours(later.sky, later.mix).bands[3]);
  expect(sunset?.getAttribute('opacity')).toBe(later.mix.f.toFixed(3));
  harbourAmbience(scene(23, 0));
  expect(sunset?.getAttribute('opacity')).toBe('0');
});

/**
 * Draws all three layers from one reading and lists their part names. Unless told otherwise the
 * sun is up only by day, so a dusk reading shows the moon.
 */
const marks = (sky: 'night' | 'day' | 'dusk', kind: WeatherKind, up = sky === 'day', y = 146) => {
  const reading = { sky, kind, sun: { up, f: 0.5, x: 197, y } };
  const shapes = [harbourSun(reading), harbourWeatherSky(reading), harbourWeatherFront(reading)].flat();
  const parts = shapes.map((s) => /data-part="([^"]+)"/.exec(s.svg)?.[1]);
  return { shapes, parts, count: (part: string) => parts.filter((p) => p === part).length };
};

test('each weather shows what it is, and stillness moves nothing', () => {
  expect(marks('night', 'clear').count('star')).toBe(14);
  const cloudy = marks('night', 'cloudy');
  expect([cloudy.count('star'), cloudy.count('moon'), cloudy.count('sun')]).toEqual([0, 1, 0]);
  // The quotes around the name keep moon-shade from matching.
  expect(cloudy.shapes.find((s) => s.svg.includes('"moon"'))?.svg).toContain('opacity="0.450"');
  const shade = (y: number) =>
    marks('night', 'clear', false, y).shapes.find((s) => s.svg.includes('moon-shade'));
  // At 146 the moon stands in the second band, which ends at 176, and at 250 in the last; the
  // shade takes that band's colour.
  expect([shade(146)?.svg, shade(250)?.svg]).toEqual([
    expect.stringContaining('oklch(0.195 0.040 262)'),
    expect.stringContaining('oklch(0.215 0.040 252)'),
  ]);
  const storm = marks('dusk', 'storm');
  // The distant rain has its own part name, so only the near layer is counted.
  expect([storm.count('rain'), storm.count('flash'), storm.count('bolt')]).toEqual([1, 1, 1]);
  expect(marks('day', 'fog').count('fog')).toBe(3);
  document.documentElement.dataset['motion'] = 'still';
  const still = marks('dusk', 'storm');
  expect([still.count('rain'), still.count('flash'), still.count('bolt')]).toEqual([1, 0, 0]);
  // The opening text matches both kinds of animation element the marks use.
  expect(still.shapes.some((s) => s.svg.includes('<animate'))).toBe(false);
  const box = { x: 100, y: 40, w: 88, h: 56 };
  expect(
    harbourWindowMarks(box, { sky: 'day', kind: 'clear', sun: { up: true, f: 0.5, x: 0, y: 0 } }),
  ).toContain('cx="144" cy="54"');
});
