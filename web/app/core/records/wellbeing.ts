// Waking days, answers to wellbeing questions, medicines and the cycle calendar.

import { validDay } from '../../base/days.ts';
import { isRecord, type Plain } from '../../base/records.ts';
import type { ClockTime, Day, Instant } from '../plain.ts';
import { days, fieldsOf, holdFields, list, named, padClock, texts } from './hold.ts';

export interface WakingDay {
  date: Day;
  wokeAt: Instant | null;
  sleptAt: Instant | null;
}

export interface EnergyAnswer {
  at: Instant;
  level: 'high' | 'okay' | 'low';
}

export interface WellbeingSettings {
  mode?: 'standard' | 'balanced' | 'priority';
  bedtime?: ClockTime | null;
  wake?: ClockTime | null;
  sleepH?: number;
  irregular?: boolean;
  meals?: boolean;
  askWake?: boolean;
  askMeal?: boolean;
  askEnergy?: boolean;
  askBed?: boolean;
  mealWin?: Record<string, number>;
  mealLink?: Record<string, string>;
  move?: { on?: boolean; at?: ClockTime; mins?: number };
  water?: { on?: boolean; every?: number };
  notify?: boolean;
}

export interface MedRecord {
  id: string;
  name: string;
  dose?: string;
  times?: ClockTime[];
  freq?: 'daily' | 'days' | 'every';
  days?: number[];
  every?: number;
  from?: Day | '';
  until?: Day | '';
  note?: string;
  remind?: boolean;
  snooze?: number;
  created?: Day;
  count?: number | '';
  perDose?: number;
  refillAt?: number;
  editedAt?: Instant;
  backAt?: Instant;
}

export interface DoseAnswer {
  s: 'taken' | 'skipped' | 'snoozed';
  at: Instant;
  until?: Instant;
}

export interface CycleRecord {
  on: boolean;
  consentAt?: Instant;
  starts?: Day[];
  ends?: Record<Day, Day>;
  open?: Day;
  flow?: Record<Day, 1 | 2 | 3>;
  sym?: Record<Day, string[]>;
  notes?: Record<Day, string>;
  len?: number;
  dur?: number;
  remind?: boolean;
  plan?: boolean;
}

export interface HealthConsentRecord {
  granted: boolean;
  /** The wording that was answered. */
  v: string;
  at: Instant;
  sent: boolean;
  /** Of one given again: when it was withdrawn last. What is older is gone for good. */
  withdrawnAt?: Instant;
}

/**
 * `date` has no entry here because coerceWakingDay has already turned away a record without a
 * valid one.
 */
const DAY = fieldsOf<WakingDay>({ wokeAt: 'number?', sleptAt: 'number?' });

/**
 * Anything but a record with a valid `date` gives null, before a field is touched. What passes is
 * changed in place and handed back as the same object, so a caller who still needs the raw value
 * has to copy it first.
 */
export function coerceWakingDay(v: unknown): WakingDay | null {
  if (!isRecord(v) || !validDay(v.date)) return null;
  holdFields(v, DAY);
  return v as unknown as WakingDay;
}

/**
 * `starts`, `open` and the maps by day are not in this table: coerceCycle looks at those itself.
 */
const CYCLE = fieldsOf<CycleRecord>({
  on: 'yes',
  consentAt: 'number',
  len: 'number',
  dur: 'number',
  remind: 'yes',
  plan: 'yes',
});
const BY_DAY = ['ends', 'flow', 'sym', 'notes'] as const;

/**
 * Repairs and doesn't refuse: a part of the wrong shape is dropped and the rest of the calendar
 * stays, so there is no null to handle. `v` has to be a record already and is changed in place.
 */
export function coerceCycle(v: Plain): CycleRecord {
  holdFields(v, CYCLE);
  if (v.starts !== undefined) v.starts = days(v.starts);
  if (v.open !== undefined && !validDay(v.open)) delete v.open;
  // Looks at the outer shape only. With `flow: 3` the whole map goes; the days and values inside a
  // record are left as they are.
  for (const part of BY_DAY) if (v[part] !== undefined && !isRecord(v[part])) delete v[part];
  return v as unknown as CycleRecord;
}

/** An answer without its moment says nothing. */
export const coerceEnergy = (v: unknown): EnergyAnswer | null =>
  isRecord(v) && Number.isFinite(v.at) && typeof v.level === 'string' ? (v as never) : null;

/**
 * `times`, `days` and `count` are handled in coerceMeds: two are lists, and `count` may be an
 * empty text as well as a number.
 */
const MED = fieldsOf<MedRecord>({
  dose: 'text',
  freq: 'text',
  every: 'number',
  from: 'text',
  until: 'text',
  note: 'text',
  remind: 'yes',
  snooze: 'number',
  created: 'text',
  perDose: 'number',
  refillAt: 'number',
  editedAt: 'number',
  backAt: 'number',
});

export function coerceMeds(v: unknown): MedRecord[] {
  return named(v).map((med: Plain) => {
    holdFields(med, MED);
    if (med.times !== undefined) med.times = texts(med.times).map(padClock);
    // Nothing is converted: [1, 2.5, '3'] becomes [1].
    if (med.days !== undefined) med.days = list(med.days).filter(Number.isInteger);
    // A finite number, 0 included, and the empty text stay. A number written as text, such as
    // '12', is removed, since Number.isFinite doesn't convert.
    if (med.count !== undefined && med.count !== '' && !Number.isFinite(med.count)) delete med.count;
    return med as unknown as MedRecord;
  });
}
