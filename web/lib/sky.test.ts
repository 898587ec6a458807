// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sky } from './sky.ts';

const HOUR = 3_600_000;
/**
 * Month 3 is April, and the fields are read in the machine's own zone, the same one in which
 * `times` sets its fixed hours.
 */
const at = (h: number, m = 0, day = 15) => new Date(2026, 3, day, h, m).getTime();
const device = (record: object) => localStorage.setItem('tolvek.device.v1', JSON.stringify(record));
const weather = (record: object) => localStorage.setItem('tolvek.weather.v1', JSON.stringify(record));

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ now: at(12) });
});
afterEach(() => vi.useRealTimers());

// The fixed hours put sunrise at 6:00 and sunset at 19:00. At 17:15 the blend is halfway from day
// (16:00) to dusk (18:30), so daylight is 1 - 0.6 × 0.5 = 0.7. The sky's name changes at half a
// blend, the phase at its own limits, which is why 20:15 is already night but still in the dusk
// phase.
test.each([
  [4, 59, 'night', 'midnight', 0],
  [5, 30, 'dawn', 'dawn', 0.275],
  [7, 30, 'day', 'morning', 0.775],
  [12, 0, 'day', 'day', 1],
  [17, 15, 'dusk', 'golden', 0.7],
  [18, 30, 'dusk', 'dusk', 0.4],
  [20, 15, 'night', 'dusk', 0.2],
  [21, 0, 'night', 'midnight', 0],
  [0, 0, 'night', 'midnight', 0],
])('by the fixed hours %i:%i is %s, %s', (h, m, named, phase, daylight) => {
  expect(sky.scene(at(h, m))).toMatchObject({ sky: named, phase, daylight, live: false });
});

test('colours blend the short way round the hues', () => {
  // Halfway from night's hue 275 to dawn's 45 the short way passes 360: 275 + 65 = 340. The long
  // way round would give 160.
  expect(sky.scene(at(5, 30)).skyColour).toBe('oklch(0.550 0.075 340.0)');
  const noon = sky.scene(at(12));
  expect([noon.skyColour, noon.glowColour]).toEqual(['oklch(0.860 0.070 230.0)', 'oklch(1.000 0.000 90.0)']);
});

test("a morning's reading places tonight, and nonsense gives the fixed hours", () => {
  const [rise, set] = [at(7), at(17)];
  // 2:00 on the 16th is 14 hours past the reading's middle at 12:00, which rounds to one whole
  // day. 23:00 on the 15th is only 11 hours past it and rounds to none.
  expect(sky.times(at(2, 0, 16), rise, set)).toEqual({ rise: at(7, 0, 16), set: at(17, 0, 16), live: true });
  expect(sky.times(at(23), rise, set).rise).toBe(rise);
  for (const [r, s] of [
    [set, rise],
    [rise, rise + 24 * HOUR],
    [0, set],
    [null, null],
  ])
    expect(sky.times(at(12), r, s)).toEqual({ rise: at(6), set: at(19), live: false });
});

test('a two-hour day squeezes the skies and keeps their order', () => {
  const short = { rise: at(10), set: at(12) };
  expect(sky.keyframes(short).map(([t, s]) => `${new Date(t).toTimeString().slice(0, 5)} ${s}`)).toEqual([
    '09:00 night',
    '10:00 dawn',
    '11:00 dawn',
    '12:00 day',
    '12:00 day',
    '12:00 dusk',
    '12:30 dusk',
    '14:00 night',
  ]);
  // At 12:00 three frames coincide, and the spans without length between them are passed over, so
  // the dusk that starts there wins.
  expect(sky.scene(at(12), short.rise, short.set).sky).toBe('dusk');
  for (const end of [at(9), at(14)]) expect(sky.mixAt(end, short)).toEqual({ a: 'night', b: 'night', f: 0 });
});

test('the device decides: a held moment, a fresh reading, weather off, a damaged record', () => {
  const reading = { rise: at(8), set: at(16) };
  weather({ ...reading, at: at(12) - 6 * HOUR + 1 });
  expect(sky.current()).toMatchObject({ rise: at(8), live: true });
  // The age must be below six hours: one millisecond less still counts, exactly six hours doesn't.
  weather({ ...reading, at: at(12) - 6 * HOUR });
  expect(sky.current().live).toBe(false);
  weather({ ...reading, at: at(12) });
  device({ weatherOff: true, sceneryStill: true, sceneAt: at(23) });
  expect([sky.current().live, sky.current().sky, sky.heldAt()]).toEqual([false, 'night', at(23)]);
  device({ sceneryStill: false, sceneAt: at(23) });
  expect([sky.current().sky, sky.heldAt()]).toEqual(['day', null]);
  localStorage.setItem('tolvek.device.v1', '{');
  // An array passes as a record, but it has no `at`, so the fixed hours apply.
  weather([null]);
  expect(sky.current().sky).toBe('day');
});
