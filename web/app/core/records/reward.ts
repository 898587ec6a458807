// What is worn, where the harbour's things stand, crossings and weekly targets.

import { validDay } from '../../base/days.ts';
import { isRecord } from '../../base/records.ts';
import type { Day } from '../plain.ts';
import { list, over, records, whole } from './hold.ts';
import { among } from './kinds.ts';

/**
 * After coerceEquipped, boat, lamp, paint and tex are there even if they were missing, as null
 * where nothing valid was stored; `jetty` is then a list and `life` a record, both possibly empty.
 */
export interface Equipped {
  theme: string | null;
  title: string | null;
  boat?: 'skiff' | 'ketch' | null;
  lamp?: 'rose' | 'green' | null;
  paint?: 'red' | 'ochre' | null;
  jetty?: string[];
  /** Base id to a finish id, or "-" for put away. */
  life?: Record<string, string>;
  /**
   * The bare name of a background. An id such as 'tx_grain' would not pass, because of its
   * underscore.
   */
  tex?: string | null;
}

/**
 * coerceHarbour makes `dx` a whole number from -80 to 80.
 */
export interface HarbourPlace {
  dx: number;
  flip: boolean;
  hidden: boolean;
}

export interface Crossing {
  from: Day;
  dest: number;
}

export interface CrossingMade {
  dest: number;
  at: Day;
}

export interface WeekTarget {
  from: Day;
  n: number;
}

/** What is shown of each thing owned in the life scenes. */
export function lifeEquipClean(value: unknown): Record<string, string> {
  const out: Record<string, string> = {};
  if (!isRecord(value)) return out;
  for (const [base, finish] of Object.entries(value)) {
    // Checks the form, not whether such a thing or finish exists: { bench: 'coral', shed: '-' }
    // stays whole, while 'Bench' or 'lf_bench' as a key goes. The "-" has to pass, or things put
    // away would come back.
    if (/^[a-z0-9]{1,16}$/.test(base) && typeof finish === 'string' && /^(?:[a-z]{1,10}|-)$/.test(finish))
      out[base] = finish;
  }
  return out;
}

/** These words are written into style names and shapes, so nothing else may pass. */
export function coerceEquipped(value: unknown, standard: Equipped): Equipped {
  const worn = over(value, standard);
  // Missing and unknown words both end as null.
  const one = <T extends string>(words: readonly T[], v: unknown) => (among(words, v) ? v : null);
  // Unknown words go here, doubles in the Set below, which keeps the first of each in its order:
  // ['flag', 'rope', 'flag'] ends as ['flag'].
  const jetty = list(worn.jetty).filter((x) => among(['lanterns', 'flag', 'crates'], x));
  return {
    ...worn,
    boat: one(['skiff', 'ketch'], worn.boat),
    lamp: one(['rose', 'green'], worn.lamp),
    paint: one(['red', 'ochre'], worn.paint),
    jetty: [...new Set(jetty)] as string[],
    life: lifeEquipClean(worn.life),
    tex: typeof worn.tex === 'string' && /^[a-z]{2,12}$/.test(worn.tex) ? worn.tex : null,
  };
}

/**
 * A number kept as text is refused here, unlike in `held`: '3' is no destination, 3 is.
 */
const isDest = (v: unknown): v is number => Number.isInteger(v) && (v as number) >= 0 && (v as number) <= 7;

/**
 * One bad member voids the whole crossing, as neither means anything alone. Members besides these
 * two are not carried over.
 */
export function coerceCrossing(v: unknown): Crossing | null {
  return isRecord(v) && validDay(v.from) && isDest(v.dest) ? { from: v.from, dest: v.dest } : null;
}

export function coerceCrossings(value: unknown): CrossingMade[] {
  const out: CrossingMade[] = [];
  for (const { dest, at } of records(value)) if (isDest(dest) && validDay(at)) out.push({ dest, at });
  // Keeps the end of the list, so new crossings must be appended for the oldest to fall out first.
  return out.slice(-50);
}

export function coerceTargets(value: unknown): WeekTarget[] {
  const out: WeekTarget[] = [];
  // The comparison is strict, so a target of '4' as text is dropped rather than converted.
  for (const { from, n } of records(value))
    if (validDay(from) && (n === 3 || n === 4 || n === 5)) out.push({ from, n });
  return out.slice(-40);
}

/**
 * Going through this list instead of the stored keys keeps unknown names out. A new movable thing
 * has to be added here, or its place is lost on reading.
 */
const PLACED = ['h_room', 'h_studio', 'h_flat', 'h_house', 'h_manor', 'boat'];

/** The offsets are drawn straight into coordinates. */
export function coerceHarbour(value: unknown): { layout: Record<string, HarbourPlace> } {
  const layout: Record<string, HarbourPlace> = {};
  const stored = isRecord(value) && isRecord(value.layout) ? value.layout : {};
  for (const thing of PLACED) {
    const at = stored[thing];
    // A thing without a stored record gets no entry at all. An offset of 95 is held to 80, and one
    // that can't be read becomes 0, so the thing keeps its flip and hidden.
    if (isRecord(at)) layout[thing] = { dx: whole(at.dx, -80, 80), flip: !!at.flip, hidden: !!at.hidden };
  }
  return { layout };
}
