// @vitest-environment happy-dom
import { afterEach, expect, test } from 'vitest';
import { setDev } from './device.ts';
import { kmBetween, nearMinutes, tripMinutes } from './where.ts';

afterEach(() => localStorage.clear());

// 1.15 km is 1.495 km of road, still walked in 18.7 minutes; 1.2 km is 1.56 km, past the limit for
// walking, and takes 8.7. That is why the longer way is shorter here.
test.each([
  [0, 5],
  [1, 15],
  [1.15, 20],
  [1.2, 10],
  [3, 15],
  [10, 35],
  [20, 65],
  [40, 90],
  [5000, 90],
])('%d km take %d minutes', (km, minutes) => expect(tripMinutes(km)).toBe(minutes));

test('distances go around the globe', () => {
  expect(kmBetween({ lat: 52.52, lon: 13.405 }, { lat: 48.137, lon: 11.575 })).toBeCloseTo(504.5, 0);
  // Two tenths of a degree across the date line, not 359.8 the other way.
  expect(kmBetween({ lat: 0, lon: 179.9 }, { lat: 0, lon: -179.9 })).toBeCloseTo(22.2, 1);
});

test('what was found for one spot says nothing about another', () => {
  const near = { key: '53.959,-1.081', at: 1, mins: { pharmacy: 15, gym: null } };
  setDev({ loc: { lat: 53.9591, lon: -1.0815, at: 1, mode: 'once' }, near });
  // Every plain object inherits `constructor`, so only an own key may count.
  expect([nearMinutes('pharmacy'), nearMinutes('gym'), nearMinutes('constructor')]).toEqual([15, null, null]);
  setDev({ loc: { lat: 53.97, lon: -1.0815, at: 1, mode: 'once' } });
  expect(nearMinutes('pharmacy')).toBeNull();
});
