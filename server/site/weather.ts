// The sky over a place, for the harbour. Without network, or when it is switched off, the answer says so and the
// harbour follows the clock.

import type { Clock } from '../base/clock.ts';
import { type Fields, isRecord } from '../base/fields.ts';

const MIN = 60_000;
/**
 * An answer is kept for this long, a failed one only for FAILED_MS, so that a short outage is soon
 * forgotten.
 */
const GOOD_MS = 30 * MIN;
const FAILED_MS = 5 * MIN;
const WAIT_MS = 4000;
const MAX_PLACES = 500;

type Kind = 'clear' | 'cloudy' | 'fog' | 'rain' | 'storm' | 'snow';
export type Sky = { ok: true; kind: Kind; rise: number | null; set: number | null } | { ok: false };

const NONE: Sky = { ok: false };

/**
 * The codes are those of the WMO, and the first test that fits decides: 0 and 1 are clear, 3 is
 * cloudy, 65 rain, 75 snow. A code in none of the ranges, such as 10, counts as cloudy.
 */
export function kindOf(code: number): Kind {
  if (code >= 95) return 'storm';
  if ((code >= 71 && code <= 77) || code === 85 || code === 86) return 'snow';
  if ((code >= 51 && code <= 67) || (code >= 80 && code <= 82)) return 'rain';
  if (code === 45 || code === 48) return 'fog';
  return code >= 2 ? 'cloudy' : 'clear';
}

/**
 * Throws on a refusal, on what isn't JSON and when the signal fires; the class below turns each of
 * these into NONE.
 */
async function ask(address: string, query: Record<string, string>, signal: AbortSignal): Promise<Fields> {
  const response = await fetch(`${address}?${new URLSearchParams(query)}`, { signal });
  const answer: unknown = await response.json();
  if (!response.ok || !isRecord(answer)) throw new Error(`The weather service answered ${response.status}`);
  return answer;
}

const first = (value: unknown): unknown => (Array.isArray(value) ? value[0] : undefined);

async function lookUp(place: string): Promise<Sky> {
  // One signal for both requests, so together they get four seconds, not four each.
  const signal = AbortSignal.timeout(WAIT_MS);
  const found = first(
    (await ask('https://geocoding-api.open-meteo.com/v1/search', { name: place, count: '1' }, signal))[
      'results'
    ],
  );
  if (!isRecord(found)) return NONE;
  // Nobody needs to be told where somebody lives to within a street.
  const rounded = (value: unknown) => Number(value).toFixed(1);
  const answer = await ask(
    'https://api.open-meteo.com/v1/forecast',
    {
      latitude: rounded(found['latitude']),
      longitude: rounded(found['longitude']),
      current: 'weather_code',
      daily: 'sunrise,sunset',
      timezone: 'auto',
      timeformat: 'unixtime',
      forecast_days: '1',
    },
    signal,
  );
  const { current, daily } = answer;
  const code = isRecord(current) ? current['weather_code'] : null;
  if (typeof code !== 'number') return NONE;
  // Seconds become milliseconds; zero, or none given, becomes null.
  const instant = (name: string) => {
    const sec = isRecord(daily) ? first(daily[name]) : null;
    return typeof sec === 'number' && sec > 0 ? sec * 1000 : null;
  };
  return { ok: true, kind: kindOf(code), rise: instant('sunrise'), set: instant('sunset') };
}

export class Skies {
  /**
   * Holds the promise, not its result, so whoever asks while a lookup is under way waits for the
   * same one.
   */
  private readonly kept = new Map<string, { until: number; sky: Promise<Sky> }>();

  constructor(
    private readonly clock: Clock,
    private readonly on: boolean,
  ) {}

  /** The place first, else the zone's city. */
  async over(place: string, city: string): Promise<Sky> {
    if (!this.on) return NONE;
    for (const name of [place, city]) {
      // " Berlin" and "berlin" share an entry, and an empty name is not looked up.
      const key = name.trim().slice(0, 80).toLowerCase();
      const sky = key ? await this.ask(key) : NONE;
      if (sky.ok) return sky;
    }
    return NONE;
  }

  private ask(name: string): Promise<Sky> {
    const known = this.kept.get(name);
    if (known && this.clock.isAhead(known.until, GOOD_MS)) return known.sky;
    const entry = { until: this.clock.now() + GOOD_MS, sky: lookUp(name).catch(() => NONE) };
    // A Map leaves a key where it first stood. Deleting it before setting moves it to the end, so
    // the first key is the one looked up longest ago, and that one goes when there are too many.
    this.kept.delete(name);
    this.kept.set(name, entry);
    if (this.kept.size > MAX_PLACES) this.kept.delete(this.kept.keys().next().value!);
    // The entry has its full time while the lookup runs, and is cut to five minutes only if it
    // fails. After the catch above this promise can't reject.
    entry.sky.then(({ ok }) => {
      if (!ok) entry.until = this.clock.now() + FAILED_MS;
    });
    return entry.sky;
  }
}
