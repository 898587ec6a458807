// How long things take, one at a time and in a week.

import type { Ready } from '../context.ts';
import { dayNumber } from '../days.ts';
import { singular } from '../intent/phrases.ts';
import { COUNTED } from '../intent/vocabulary.en.ts';
import type { Intent, Requirement } from '../types.ts';
import { max, min, positive, round } from '../values.ts';
import { readIntent } from './intent.ts';
import { weekdaysOf } from './rhythm.ts';
import { startOf } from './task.ts';

const WEEKS_A_YEAR = 52;
const SMALL_ACT_MIN = 10;

/** Minutes for one counted thing: what finished work has shown, else the usual length; null when neither is known. */
const minutesOfOne = (unit: string, context: Ready): number | null => {
  const said = unit.trim().toLowerCase();
  const shown = positive(context.unitTable.get(said));
  if (shown) return shown;
  // "Past papers" are known better than "papers", and "long chapters" as chapters.
  const words = said.split(/\s+/);
  words.push(singular(words.pop()!));
  return (
    words.map((_, from) => COUNTED.get(words.slice(from).join(' '))).find((n) => n !== undefined) ?? null
  );
};

/** Minutes of one occasion, or of one counted thing; null when nobody can know. */
export const minutesEach = (intent: Intent, r: Requirement, context: Ready): number | null => {
  const said = r.minutesPerOccurrence ?? intent.estimateMin;
  if (said !== undefined) return said;
  if (r.unit) {
    const one = minutesOfOne(r.unit, context);
    // "Mark 60 papers": somebody else wrote them
    return one && /\b(mark|grad)(e|ing)?\b/i.test(intent.title) ? min(one, SMALL_ACT_MIN) : one;
  }
  // What is done several times a day is as small as a habit.
  const small = intent.kind === 'habit' || (r.period === 'day' && (r.occurrencesPerPeriod ?? 1) > 1);
  return small ? SMALL_ACT_MIN : context.sessionLen;
};

/** How many of its periods a week holds. */
const periodsAWeek = ({ recurrence }: Intent, { period }: Requirement): number => {
  if (period === 'week') return 1;
  if (period === 'month') return 12 / WEEKS_A_YEAR;
  if (period === 'year') return 1 / WEEKS_A_YEAR;
  const days = recurrence && weekdaysOf(recurrence, 0)?.length;
  return (days ?? 7) / (recurrence?.interval ?? 1);
};

/** Minutes a week; null when it cannot be worked out. */
export const weeklyCost = (intent: Intent, context: Ready): number | null => {
  const r = intent.requirement;
  if (intent.kind === 'limit' || r?.shape === 'limit') return 0;
  const end = dayNumber(intent.endDate) ?? dayNumber(intent.deadline);
  const weeks = end === null ? WEEKS_A_YEAR : max(1, (end - startOf(intent, context) + 1) / 7);
  if (r?.totalMinutes) return round(r.totalMinutes / weeks);
  if (r && r.shape !== 'sessions') {
    const one = minutesEach(intent, r, context);
    const times =
      r.shape === 'quantity'
        ? (r.quantity ?? 1) / weeks
        : (r.occurrencesPerPeriod ?? 1) * periodsAWeek(intent, r);
    return one === null ? null : round(times * one);
  }
  if (intent.kind === 'learning' && end === null) return 3 * context.sessionLen;
  if (intent.kind === 'learning' || intent.kind === 'outcome') return 3 * 60;
  return round((intent.estimateMin ?? context.sessionLen) / (end === null ? 1 : weeks));
};

export const weeklyCostMin = (value: unknown, context: Ready): number | null => {
  const intent = readIntent(value);
  return intent && weeklyCost(intent, context);
};
