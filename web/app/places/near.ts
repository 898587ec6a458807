// How far the nearest shop, pharmacy or bank is, for the errands that are open. One question for all of them, once for
// each spot.
import { isRecord } from '../base/records.ts';
import { dev, setDev } from '../core/device.ts';
import { isPoint, kmBetween, locHere, nearKey, round, tripMinutes } from '../core/where.ts';
import { requestRender } from '../frame/render.ts';
import { type ErrandKind, errandKindsOpen } from '../tasks/errands.ts';
import { askMap, recordOf } from './map.ts';

const NEAR_RADIUS_M = 4000;
const NEAR_KEEP_MS = 7 * 24 * 3_600_000;
const AGAIN_MS = 60_000;

let nearAsking = false;
let nearLast = 0;
/** A new position came while the old one was asked about. */
let owed = false;

type Near = NonNullable<ReturnType<typeof dev>['near']>;

/** The minutes known for this spot. Null for a kind means that there is none. */
function known(key: string): Near['mins'] {
  const { near } = dev();
  const fresh = near?.key === key && Date.now() - near.at < NEAR_KEEP_MS;
  return fresh && isRecord(near.mins) ? near.mins : {};
}

async function ask(kinds: readonly ErrandKind[], lat: number, lon: number): Promise<Near['mins'] | null> {
  const around = `(around:${NEAR_RADIUS_M},${lat},${lon});`;
  const wanted = kinds.flatMap(({ osm }) => osm.map((tag) => `nwr["${tag.replace('=', '"="')}"]${around}`));
  const { elements } = recordOf(
    await askMap(globalThis.TOLVEK_MAP_NEAR, '/api/interpreter', {
      data: `[out:json][timeout:15];(${wanted.join('')});out center 300;`,
    }),
  );
  if (!Array.isArray(elements)) return null;
  const nearest = new Map<string, number>();
  for (const element of elements.map(recordOf)) {
    const at = isRecord(element['center']) ? element['center'] : element;
    const tags = recordOf(element['tags']);
    if (!isPoint(at)) continue;
    const km = kmBetween({ lat, lon }, at);
    for (const { kind, osm } of kinds)
      if (
        osm.some((tag) => {
          const [name = '', value] = tag.split('=');
          return Object.hasOwn(tags, name) && tags[name] === value;
        })
      )
        nearest.set(kind, Math.min(km, nearest.get(kind) ?? km));
  }
  return Object.fromEntries(
    kinds.map(({ kind }) => {
      const km = nearest.get(kind);
      return [kind, km === undefined ? null : tripMinutes(km)];
    }),
  );
}

/** Asks what isn't known yet. Unless a new position wants it, at most once a minute. */
export async function ensureNear(force = false): Promise<void> {
  const here = locHere();
  if (nearAsking) owed ||= force;
  if (!here || nearAsking) return;
  const key = nearKey(here);
  const kinds = errandKindsOpen().filter(({ kind }) => !Object.hasOwn(known(key), kind));
  if (!kinds.length || (!force && Date.now() - nearLast < AGAIN_MS)) return;
  nearAsking = true;
  nearLast = Date.now();
  const found = await ask(kinds, round(here.lat, 3), round(here.lon, 3));
  nearAsking = false;
  // Somebody may have switched it off meanwhile, or gone on.
  const now = locHere();
  if (found && now && nearKey(now) === key) {
    setDev({ near: { key, at: Date.now(), mins: { ...known(key), ...found } } });
    requestRender();
  }
  if (owed) {
    owed = false;
    void ensureNear(true);
  }
}
