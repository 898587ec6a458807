// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dev, setDev } from '../core/device.ts';
import { setLockedBy } from '../core/lease.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { ensureNear } from './near.ts';
import { moved } from './position.ts';
import { nameRegion } from './region.ts';

const HERE = { lat: 53.9591, lon: -1.0815 };
const asked: string[] = [];
/**
 * Read anew at each request, and not reset between tests: a test that sets none works with what
 * the one before left behind.
 */
let answer: unknown;

beforeEach(() => {
  replaceState(clone(DEFAULTS));
  asked.length = 0;
  vi.stubGlobal('TOLVEK_MAP_NAMES', 'https://names.example');
  vi.stubGlobal('TOLVEK_MAP_NEAR', 'https://near.example');
  vi.stubGlobal('fetch', async (url: string) => {
    // The query writes spaces as plus signs, which decodeURIComponent leaves alone, so they are
    // turned back first and the expectations can be written in plain text.
    asked.push(decodeURIComponent(url.replaceAll('+', ' ')));
    return new Response(JSON.stringify(answer));
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

const errand = (id: string, name: string) => ({ id, name, status: 'queued' }) as TaskRecord;
const at = (mode: 'once' | 'live') => setDev({ loc: { ...HERE, at: Date.now(), mode } });

test('each kind of errand is asked about once for a spot', async () => {
  at('once');
  await ensureNear(true);
  expect(asked).toEqual([]);

  S.tasks = [errand('a', 'Pick up prescription')];
  // An empty list is still an answer. It is stored as null for the pharmacy, which counts as
  // known, so the next question leaves that kind out.
  answer = { elements: [] };
  await ensureNear(true);
  expect(asked[0]).toContain('(nwr["amenity"="pharmacy"](around:4000,53.959,-1.081););out center 300;');
  S.tasks.push(errand('b', 'Gym'));
  answer = { elements: [{ center: HERE, tags: { leisure: 'fitness_centre' } }] };
  await ensureNear(true);
  expect(asked[1]).not.toContain('pharmacy');
  // The gym lies at the very spot, 0 km away, and still costs 5 minutes. The pharmacy's null
  // survives because new minutes are merged into the known ones.
  expect(dev().near?.mins).toEqual({ pharmacy: null, gym: 5 });
  await ensureNear(true);
  expect(asked).toHaveLength(2);
});

test('on the way only real moves count, and a far one names the region anew', () => {
  // Kilometres due north of HERE, not of the last position: a degree of latitude is about 111.2
  // km, so 25 becomes roughly 0.225 degrees.
  const to = (km: number) =>
    moved({ latitude: HERE.lat + km / 111.2, longitude: HERE.lon } as GeolocationCoordinates);
  at('live');
  to(0.2);
  expect(dev().loc?.lat).toBe(HERE.lat);
  // Still measured from HERE, as the 0.2 km before were dropped without being stored. 0.3 passes
  // the 0.25 km limit but not the 20 km one, so no region is asked for.
  to(0.3);
  expect(dev().loc?.lat).not.toBe(HERE.lat);
  expect(asked).toEqual([]);
  to(25);
  // No await is needed: moved() runs as far as the fetch before it returns.
  expect(asked).toHaveLength(1);
  // Switched off in another tab, whose page told nobody.
  setDev({ loc: null });
  to(50);
  expect(dev().loc).toBeNull();
});

test('a phone that is only followed takes the account from nobody', async () => {
  answer = { address: { county: 'Kent', country: 'United Kingdom', country_code: 'GB' } };
  at('live');
  setLockedBy('computer');
  await nameRegion(HERE, () => true);
  // Under somebody else's lock the place stays empty, while the country code is kept on the
  // device, in small letters.
  expect([S.place, dev().locCc]).toEqual(['', 'gb']);
  setLockedBy(null);
  await nameRegion(HERE, () => true);
  expect([S.place, S.placeCountry]).toEqual(['Kent, United Kingdom', 'gb']);
});
