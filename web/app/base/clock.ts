// Clock times are "HH:MM" texts, times of day minutes since midnight.

/** Minutes since midnight, or null. "24:00" is the end of a day. Compare with null: midnight is 0. */
export function hhmmToMin(text: unknown): number | null {
  const m = typeof text === 'string' ? /^(\d{1,2}):(\d{2})$/.exec(text) : null;
  if (!m) return null;
  const min = +(m[1] as string) * 60 + +(m[2] as string);
  return min <= 1440 ? min : null;
}

const written = (min: number) =>
  `${String(Math.floor(min / 60)).padStart(2, '0')}:${String(min % 60).padStart(2, '0')}`;

/** Minutes as a clock time; 1440 is "24:00". */
export const zhm = (min: number): string => written(Math.round(min));

/** The same held within the day: 1450 is "23:59". */
export const zhmHeld = (min: number): string => written(Math.min(1439, Math.max(0, Math.round(min))));

/** "HH:MM" with a real hour and minute: the form that is stored. */
export const isHhmm = (text: unknown): text is string =>
  typeof text === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(text);

/** The minute of its day that an instant is in. */
export function minuteOf(at: number | Date): number {
  const time = new Date(at);
  return time.getHours() * 60 + time.getMinutes();
}

/** The present minute of the day. */
export const nowMin = (): number => minuteOf(new Date());

/** From then on somebody who is up has got up. Before it, the night belongs to yesterday for whoever is awake. */
export const MORNING_MIN = 300;

/** Hours until a wall-clock moment such as "2026-07-06T18:00"; negative once it has passed. */
export function hoursLeft(due: string | null | undefined): number | null {
  const at = due ? new Date(due.replace(' ', 'T')).getTime() : Number.NaN;
  return Number.isNaN(at) ? null : (at - Date.now()) / 3_600_000;
}

/** How far the clocks of a zone are ahead now, as "GMT+01:00"; nothing where the platform doesn't know it. */
export function zoneOffset(zone: string): string | undefined {
  try {
    return new Intl.DateTimeFormat('en-US', { timeZone: zone, timeZoneName: 'longOffset' })
      .formatToParts()
      .find(({ type }) => type === 'timeZoneName')?.value;
  } catch {
    return undefined;
  }
}
