// "Call mum at 17:50", written down by hand: the hour is when it takes place, and no part of its name.

import type { Intent } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr, validDay } from '../base/days.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { intentCtx } from './planning.ts';

/** A clock as it is written in any of the languages. */
const CLOCK = /(?<![\d:.,])\d{1,2}(?:[:.h]\d{2}(?![\d:.])|\s?(?:[ap]\.?m\b|uhr\b|h\b))/giu;

export interface HourSaid {
  name: string;
  kind: Intent['kind'];
  day: Day;
  at: ClockTime;
  until: string;
  /** How long such a thing takes. */
  usual: number | undefined;
}

/** The name as it was typed, without the words that the reader took for the hour. Null when more than these would go. */
function without(name: string, title: string, minute: number): string | null {
  const [typed, left] = [name.split(' '), title.split(' ')];
  const same = (a = '', b = '') => a.toLowerCase() === b.toLowerCase();
  const first = typed.findIndex((word, i) => !same(word, left[i]));
  const after = typed.length - (left.length - first);
  if (first < 0 || after <= first || !typed.slice(after).every((word, i) => same(word, left[first + i])))
    return null;
  // "Dentist 14:30" has an hour, "Chapter 3:16 notes" and "Read John 3:16" have none.
  const bare = after === first + 1 && /^\d/.test(typed[first] as string);
  if (bare && (after < typed.length || hhmmToMin(typed[first]?.split(/[-–]/)[0]) !== minute)) return null;
  return [...typed.slice(0, first), ...typed.slice(after)].join(' ') || null;
}

/** Null where no hour was said for sure, or one that has passed: then the name stays as it was written. */
export async function hourSaid(name: string): Promise<HourSaid | null> {
  const clocks = name.match(CLOCK)?.length ?? 0;
  if (!clocks) return null;
  const read = await globalThis.TOLVEK_ENGINE?.value('intent.interpret', [name, intentCtx()]).catch(
    () => null,
  );
  const { kind, title, startDate: day, at, endAt = '', recurrence, estimateMin } = (read ?? {}) as Intent;
  const minute = hhmmToMin(at);
  if (minute === null || !validDay(day) || recurrence || (kind !== 'task' && kind !== 'event')) return null;
  if (clocks > (endAt ? 2 : 1) || day < todayStr() || (day === todayStr() && minute < nowMin())) return null;
  const rest = without(name, title, minute);
  return rest ? { name: rest, kind, day, at: at as ClockTime, until: endAt, usual: estimateMin } : null;
}
