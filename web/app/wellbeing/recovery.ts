// After a heavy week the next working day can be a lighter one.

import { board } from '../base/board.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { type Markup, NONE, press } from '../base/markup.ts';
import { sentence, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wbAnswer, wbAsk } from '../core/wellbeing.ts';
import { nextWorkDay } from '../day/day-window.ts';
import { lightDay } from '../day/light-days.ts';
import { tsMin, untilMin, usualBedMin } from '../day/sleep-plan.ts';
import { nightOf } from '../day/waking-day.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { wbBtn, wbCard, wbDay, wbNote } from './card.ts';

/** So many full days or late nights make a heavy week. */
export const HEAVY_DAYS = 3;
const HEAVY_KEPT = 14;
/** A session that ends this long after bedtime is still that night's. */
const LATE_MIN = 300;
const WEEK_MS = 7 * 86_400_000;

const heavyDays = (): Day[] => {
  const { heavy } = wbAsk();
  return Array.isArray(heavy) ? heavy.filter(validDay) : [];
};

/** Goes out with the next save: seeing a card is no edit. */
export function noteHeavyDay(day: Day): void {
  const days = heavyDays();
  if (days.includes(day)) return;
  const since = addDayStr(todayStr(), -HEAVY_KEPT);
  wbAnswer({ heavy: [...days, day].filter((d) => d >= since).slice(-HEAVY_KEPT) });
}

/** Nights of the last seven days on which a session ended after the usual bedtime. */
export function lateNights(): number {
  const bed = usualBedMin();
  if (bed === null) return 0;
  const nights = new Set<Day>();
  for (const { at } of S.log) {
    const late = untilMin(bed, tsMin(at));
    if (at > Date.now() - WEEK_MS && late > 0 && late <= LATE_MIN) nights.add(nightOf(at));
  }
  return nights.size;
}

export function heavyWeek(): boolean {
  const since = addDayStr(todayStr(), -7);
  const full = heavyDays().filter((day) => day >= since && day <= todayStr()).length;
  return full >= HEAVY_DAYS || lateNights() >= HEAVY_DAYS;
}

/** The day to offer, or nothing. An answer holds for a week. */
export function recoveryDue(): Day | null {
  const { recover } = wbAsk();
  if (demoOn() || (validDay(recover) && addDayStr(recover, 7) > todayStr()) || !heavyWeek()) return null;
  const day = nextWorkDay(todayStr());
  return lightDay(day) ? null : day;
}

export function recoveryBannerHTML(): Markup {
  const day = recoveryDue();
  return day
    ? wbCard('recover', t('v2.recover.title'), wbNote(sentence(t('v2.recover.body', { day: wbDay(day) }))), [
        wbBtn(t('v2.recover.yes'), press('recoveryYes')),
        wbBtn(t('buttons.notNow'), press('recoveryNo')),
      ])
    : NONE;
}

/** Marks a day, or takes its mark away. Days that have passed are forgotten. */
export function toggleLightDay(day: Day): void {
  if (!validDay(day)) return;
  const today = todayStr();
  const ahead = Object.keys(S.lightDays ?? {}).filter((d) => d >= today && d !== day && lightDay(d));
  if (!lightDay(day) && day >= today) ahead.push(day);
  S.lightDays = Object.fromEntries(ahead.map((d) => [d, true]));
  board.track?.('feature_used', { feature: 'light_day' });
  save();
  render();
}

export function recoveryYes(): void {
  if (!guard()) return;
  const day = recoveryDue() ?? nextWorkDay(todayStr());
  wbAnswer({ recover: todayStr() });
  if (lightDay(day)) {
    save();
    render();
  } else toggleLightDay(day);
  toast(sentence(t('v2.recover.done', { day: wbDay(day) })));
}

export function recoveryNo(): void {
  wbAnswer({ recover: todayStr() });
  save();
  render();
}
