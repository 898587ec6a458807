// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { dev, setDev } from '../core/device.ts';
import { geoKeep, geoLookup, geoOf, geoQueries, leaveMinutes, mappable } from './geo.ts';

// The lookup queue lives in the module and is not reset here, so a test must let its lookups
// finish before the fake timers go.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  localStorage.clear();
});

// 'ab' is under three characters; 'B2.14' and '3-101' match as room numbers without any word for a
// room.
test.each([
  'Room 204',
  'Zoom',
  'online',
  'B2.14',
  '3-101',
  'https://x.example',
  'meet.google.com/abc',
  'ab',
  'Hörsaal 3',
])('nobody leaves for "%s"', (place) => expect(mappable(place)).toBe(false));

// Parts about the inside of a house drop out and repeats merge. "Stockholm" stays, since "stock"
// counts only as a whole word.
test.each([
  ['12 High Street, 3rd floor, York', ['12 High Street, York', '12 High Street']],
  ['York', ['York']],
  ['Town hall, 1 Market Square, Suite 5', ['Town hall, 1 Market Square', '1 Market Square', 'Town hall']],
  ['2 Stockholm Road', ['2 Stockholm Road']],
])('%s is looked for as it stands on a map', (place, texts) => expect(geoQueries(place)).toEqual(texts));

// Minutes drop from 1 to 1.2 km and from 30 to 31 km, so distance alone doesn't order them; 720 is
// the ceiling.
test.each([
  [1, 20],
  [1.2, 10],
  [10, 40],
  [30, 100],
  [31, 50],
  [100, 130],
  [1000, 720],
])('%d km take %d minutes', (km, minutes) => expect(leaveMinutes(km)).toBe(minutes));

test('new places are asked for one at a time, and what is odd is a place nobody knows', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('TOLVEK_MAP_NAMES', 'https://names.example');
  const asked: [at: number, text: string][] = [];
  const from = Date.now();
  vi.stubGlobal('fetch', async (url: string) => {
    const text = new URL(url).searchParams.get('q') ?? '';
    asked.push([Date.now() - from, text]);
    if (text === 'Leeds') return new Response('<html>');
    return new Response(JSON.stringify([{ lat: text === 'York' ? '53.9' : 'x', lon: '-1' }]));
  });
  // The second York is skipped because its key is still being asked for.
  for (const place of ['York', 'Leeds', 'York', 'Hull']) void geoLookup(place);
  // Three lookups with 1100 ms after each take 3300 ms, so 5000 empties the queue.
  await vi.advanceTimersByTimeAsync(5000);
  expect(asked).toEqual([
    [0, 'York'],
    [1100, 'Leeds'],
    [2200, 'Hull'],
  ]);
  expect([geoOf('york '), geoOf('Leeds'), geoOf('Hull')]).toEqual([
    expect.objectContaining({ lat: 53.9, lon: -1 }),
    'none',
    'none',
  ]);
});

test('a place is remembered for a month, a miss for a week, and sixty of them', () => {
  const day = 24 * 3_600_000;
  const ago = (days: number) => Date.now() - days * day;
  setDev({
    geo: {
      york: { at: ago(31), lat: 1, lon: 1 },
      leeds: { at: ago(6), none: true },
      hull: { at: ago(8), none: true },
    },
  });
  expect([geoOf('York'), geoOf('Leeds'), geoOf('Hull')]).toEqual([null, 'none', null]);
  // Three entries and 58 more make 61, one over the limit, so York, the oldest at 31 days, goes.
  for (let i = 0; i < 58; i++) geoKeep(`Place ${i}`, 'none');
  expect(Object.keys(dev().geo ?? {})).toHaveLength(60);
  expect(dev().geo).not.toHaveProperty('york');
});
