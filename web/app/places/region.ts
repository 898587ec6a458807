// The region that a position lies in: it fills in the person's place, and is all that our server hears of it.
import { dev, setDev, token } from '../core/device.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { type Point, round } from '../core/where.ts';
import { askMap, mapLanguage, recordOf } from './map.ts';

const NAME_MAX = 80;
const PARTS = ['state', 'region', 'province', 'county'] as const;

const nameIn = (value: unknown): string => (typeof value === 'string' ? value.trim().slice(0, NAME_MAX) : '');

/** `still` says whether the person still wants it: an answer may take its time. */
export async function nameRegion({ lat, lon }: Point, still: () => boolean): Promise<void> {
  const answer = await askMap(globalThis.TOLVEK_MAP_NAMES, '/reverse', {
    format: 'jsonv2',
    zoom: 8,
    lat: round(lat, 2),
    lon: round(lon, 2),
    'accept-language': mapLanguage(),
  });
  const { address } = recordOf(answer);
  if (!address || typeof address !== 'object' || !still()) return;
  const said = recordOf(address);
  const code = /^[a-z]{2}$/i.test(String(said['country_code']))
    ? String(said['country_code']).toLowerCase()
    : '';
  const region = PARTS.map((part) => nameIn(said[part])).find(Boolean) ?? '';
  const label = [region, nameIn(said['country'])].filter(Boolean).join(', ');
  // A save takes the account over, and a phone on a train must not take it from the laptop.
  const mine = dev().loc?.mode !== 'live' || !lockedBy();
  if (label && mine && (S.place !== label || S.placeCountry !== code)) {
    S.place = label;
    S.placeCountry = code;
    save();
  }
  setDev({ locCc: code });
  if (code) void sendRegion(code, region);
}

async function sendRegion(country: string, region: string): Promise<void> {
  const key = `${country}|${region}`;
  if (!token() || dev().regionSent === key) return;
  try {
    await api('/api/region', { method: 'POST', body: { country, region } });
    setDev({ regionSent: key });
  } catch {
    // It is told the next time it is named.
  }
}
