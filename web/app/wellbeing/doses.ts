// Medication: on which days and when there is a dose, what became of it, and how long the tablets last.

import { DOSE_MS } from '../../lib/told.ts';
import { hhmmToMin, isHhmm } from '../base/clock.ts';
import { addDayStr, dayAt, dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day, Instant } from '../core/plain.ts';
import type { DoseAnswer, MedRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';

const LOG_DAYS = 92;
const MED_SNOOZE = [5, 10, 15, 30];

export interface Dose {
  m: MedRecord;
  day: Day;
  time: ClockTime;
  at: Instant;
}

type DoseStatus = 'taken' | 'skipped' | 'snoozed' | 'missed' | 'due' | 'later';

export const medList = (): MedRecord[] => (S.meds ?? []).filter((m) => m.id && m.name);

export const findMed = (id: string): MedRecord | undefined => medList().find((m) => String(m.id) === id);

export const medTimes = (m: MedRecord): ClockTime[] => (m.times ?? []).filter(isHhmm).sort();

export const medEvery = (m: Pick<MedRecord, 'every'>): number =>
  Math.min(30, Math.max(2, Math.round(Number(m.every)) || 2));

export function medOnDay(m: MedRecord, day: Day): boolean {
  if ((m.from && day < m.from) || (m.until && day > m.until)) return false;
  if (m.freq === 'days') return (m.days ?? []).map(Number).includes(weekdayOf(day));
  if (m.freq !== 'every') return true;
  const since = dayDiffStr(m.from || m.created || day, day);
  return since >= 0 && since % medEvery(m) === 0;
}

/** Every dose of some days, in the order of time. */
export function medDoses(from: Day, days: number): Dose[] {
  const out: Dose[] = [];
  for (let i = 0; i < days; i++) {
    const day = addDayStr(from, i);
    for (const m of medList()) {
      if (!medOnDay(m, day)) continue;
      for (const time of medTimes(m)) {
        const min = hhmmToMin(time) as number;
        out.push({ m, day, time, at: dayAt(day, Math.floor(min / 60), min % 60).getTime() });
      }
    }
  }
  return out.sort((a, b) => a.at - b.at);
}

export const medKey = ({ m, day, time }: Pick<Dose, 'm' | 'day' | 'time'>): string =>
  `${m.id}|${day}|${time}`;

/** When it is to be asked about: at its time, or when it was put off to. */
export function doseAsks(dose: Dose): Instant {
  const said = own(S.medLog, medKey(dose));
  return (said?.s === 'snoozed' && said.until) || dose.at;
}

export function medStatus(dose: Dose): DoseStatus {
  const said = own(S.medLog, medKey(dose));
  const now = Date.now();
  if (said?.s === 'taken' || said?.s === 'skipped') return said.s;
  if (said?.s === 'snoozed' && doseAsks(dose) > now) return 'snoozed';
  if (now >= dose.at + DOSE_MS) return 'missed';
  return now >= dose.at ? 'due' : 'later';
}

/** On its first day a medication has doses from before it was noted. */
export const wasBefore = ({ m, day, at }: Dose): boolean => day === m.created && (m.editedAt ?? 0) >= at;

/** The dose to answer now. One of late in the evening is still asked about after midnight. */
export const medDue = (): Dose | null =>
  medDoses(addDayStr(todayStr(), -1), 2).find((dose) => medStatus(dose) === 'due') ?? null;

export const medSnoozeMin = (m: MedRecord): number => MED_SNOOZE.find((min) => min === m.snooze) ?? 10;

/** Notes an answer; a removed or long past one goes. */
export function medLogSet(key: string, said: Omit<DoseAnswer, 'at'>): void {
  const since = addDayStr(todayStr(), -LOG_DAYS);
  const log = Object.entries({ ...S.medLog, [key]: { at: Date.now(), ...said } });
  S.medLog = Object.fromEntries(log.filter(([k]) => (k.split('|')[1] ?? '') >= since));
}

/* Tablets */

export const countsTablets = (m: MedRecord): m is MedRecord & { count: number } => Number.isFinite(m.count);

export const medPerDose = (m: MedRecord): number => {
  const tablets = Number(m.perDose);
  return tablets > 0 && tablets <= 20 ? tablets : 1;
};

/** How much a dose is, where that was said: whoever takes two must not read of one. */
export function doseAmount(m: MedRecord): string {
  const tablets = medPerDose(m);
  return m.dose || (tablets > 1 ? t('v2.med.atOnce', { count: tablets }) : '');
}

/** Notes a dose as taken, and counts its tablets off once. Gives how many. */
export function takeDose(dose: Omit<Dose, 'at'>): number {
  const { m } = dose;
  const key = medKey(dose);
  const off = own(S.medLog, key)?.s !== 'taken' && countsTablets(m) ? Math.min(m.count, medPerDose(m)) : 0;
  if (countsTablets(m)) m.count -= off;
  medLogSet(key, { s: 'taken' });
  return off;
}

/** Tablets a day, on the average of its days. */
function medPerDay(m: MedRecord): number {
  const share = m.freq === 'days' ? new Set(m.days).size / 7 : m.freq === 'every' ? 1 / medEvery(m) : 1;
  return medTimes(m).length * medPerDose(m) * share;
}

/** Whole days that the tablets last; null when nobody counts them. */
export function medDaysLeft(m: MedRecord): number | null {
  const perDay = medPerDay(m);
  return countsTablets(m) && perDay > 0 ? Math.floor(m.count / perDay + 1e-9) : null;
}

export const medRefillAt = (m: MedRecord): number => {
  const days = Number(m.refillAt);
  return days >= 1 && days <= 60 ? days : 7;
};

/** The first that runs low and was not put off today. */
export const medLow = (): MedRecord | null =>
  medList().find((m) => {
    const left = medDaysLeft(m);
    return left !== null && left <= medRefillAt(m) && own(S.medRefillSeen, m.id) !== todayStr();
  }) ?? null;
