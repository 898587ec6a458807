// What wellbeing says as notices: meals, bedtime, moving, water, doses, and tablets that run low. Whoever stands beside
// can read them: a medicine's name is the person's to show.

import { doseUntil } from '../../lib/told.ts';
import { board } from '../base/board.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import type { Day, Instant } from '../core/plain.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { careNotifyOn, moveCfg, waterCfg, wb, wbPriority } from '../core/wellbeing.ts';
import { hasMoved, mealHad, mealRoutines, routineLabel } from '../day/meals.ts';
import { bedMin, planWakeMin } from '../day/sleep-plan.ts';
import { type Dose, doseAmount, doseAsks, medDoses, medKey, medLow } from './doses.ts';
import { mealRemindAt } from './meals.ts';

const BED_SOON_MIN = 30;

interface CareItem {
  at: Instant;
  title: string;
  body: string;
  tag: string;
}

const at = (day: Day, minute: number): Instant => dayAt(day, Math.floor(minute / 60), minute % 60).getTime();

export function careItems(day: Day): CareItem[] {
  const today = day === todayStr();
  const out: CareItem[] = [];
  const add = (key: string, minute: number, title: string, body = '') =>
    out.push({ at: at(day, minute), title, body, tag: `care|${key}|${day}` });
  const bed = bedMin();
  if (wb().meals)
    for (const r of mealRoutines()) {
      // One with a reminder of its own is told of by that.
      if (r.remind || (today && mealHad(r))) continue;
      const meal = routineLabel(r);
      add(`meal|${r.id}`, mealRemindAt(r, day), t('v2.care.mealNudge', { meal }), t('v2.care.mealNudgeBody'));
    }
  if (bed !== null && wb().askBed && bed >= BED_SOON_MIN)
    add('bed', bed - BED_SOON_MIN, t('v2.care.bedSoon'), t('v2.care.bedSoonBody'));
  const move = moveCfg();
  if (move.on && !(today && hasMoved())) add('move', move.at, t('v2.move.now', { time: fmtHm(move.mins) }));
  const water = waterCfg();
  const every = water.every * 60;
  const until = bed !== null && bed > 720 ? bed : 22 * 60;
  for (let m = (planWakeMin() ?? 480) + every; water.on && m < until; m += every)
    add(`water|${m}`, m, t('v2.water.now'));
  return out;
}

/** How much a dose is, and its note, where notices may tell of the medicine. */
const medBody = (m: MedRecord): string =>
  S.medShowName === true ? [doseAmount(m), m.note].filter(Boolean).join(' · ') : '';

const REFILL_AT = 10 * 60;

/** Tablets that run low are told of once, on the next morning. */
export function refillItem(): CareItem[] {
  const m = medLow();
  if (!m) return [];
  const today = at(todayStr(), REFILL_AT);
  return [
    {
      at: today > Date.now() - 60_000 ? today : at(addDayStr(todayStr(), 1), REFILL_AT),
      title: t('v2.refill.lowNote'),
      body: medBody(m),
      tag: `care|refill|${m.id}`,
    },
  ];
}

export function scheduleCare(): void {
  const days = [todayStr(), addDayStr(todayStr(), 1)];
  board.remindDeliver?.('care', careNotifyOn() ? [...days.flatMap(careItems), ...refillItem()] : []);
}

/* Doses */

const MED_FOLLOW_MS = 30 * 60_000;
/** A dose that nobody could be told of is named for so long: later, its hour would be taken for the next day's. */
const NAMED_MS = 12 * 3_600_000;

function wordsFor({ m, time }: Dose, missed: boolean): { title: string; body: string } {
  const named = S.medShowName === true;
  // Whether to take it now is for a leaflet or a doctor to say.
  if (missed) return { title: named ? m.name : t('v2.med.reminder'), body: t('v2.med.wasAt', { time }) };
  return {
    title: named ? t('v2.med.takeNamed', { name: m.name }) : t('v2.med.reminder'),
    body: medBody(m),
  };
}

/** While wellbeing comes first, an unanswered dose is told of once more. */
export function scheduleMeds(): void {
  const now = Date.now();
  // One of late last evening may have been put off past midnight, or slept through.
  const list = medDoses(addDayStr(todayStr(), -1), 4).flatMap((dose) => {
    if (dose.m.remind === false) return [];
    const at = doseAsks(dose);
    const again = at + MED_FOLLOW_MS;
    const until = doseUntil(dose.at, at);
    const missed = now >= until;
    const words = wordsFor(dose, missed);
    const tag = `med|${medKey(dose)}`;
    return [
      { ...words, at, tag, until: missed ? dose.at + NAMED_MS : until },
      ...(wbPriority() && again > now
        ? [{ ...words, at: again, tag: `${tag}|f`, until: doseUntil(dose.at, again) }]
        : []),
    ];
  });
  board.remindDeliver?.('med', list);
}
