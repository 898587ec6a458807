// Bedtime, energy and late nights: three questions, and what their answers change.

import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wb, wbAnswer, wbAsk, wbOn, wbPriority } from '../core/wellbeing.ts';
import { nextWorkDay, windowFor } from '../day/day-window.ts';
import { bedMin, sleepPlan, untilMin } from '../day/sleep-plan.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { wbBtn, wbCard, wbDay, wbNote } from './card.ts';
import { healthAsk } from './consent.ts';
import { wbLogNote } from './log.ts';
import { flexibleToday, moveTo } from './overload.ts';
import { HEAVY_DAYS, lateNights } from './recovery.ts';
import { sleepClock, sleepNightKey, sleepPlanLine } from './sleep.ts';

/**
 * Decides when to ask about bedtime, energy and late nights, draws the card for each, and carries
 * out the answers. Each question has a check that its card relies on, and the checks read what
 * earlier answers left in wbAsk() or S. A handler therefore writes its answer first and only then
 * saves and renders, or the card just answered would be drawn again. Bedtime goes by the night,
 * energy by hours and the date, late nights by the week.
 */
const HOUR_MS = 3_600_000;

/**
 * Call it last, once the answer is in the state: it saves and draws what it finds there. Handlers
 * that save and render by themselves leave no check-in event.
 */
function answered(event: Record<string, unknown>): void {
  board.track?.('wellbeing_checkin', event);
  save();
  render();
}

/* Winding down */

const BEFORE_MIN = 45;
/** Afterwards only while work is still open. */
const AFTER_MIN = 180;
const MORE_MIN = 30;

export function bedDue(): boolean {
  const bed = wbOn() && wb().askBed ? bedMin() : null;
  const { bed: settled, bedSnooze = 0 } = wbAsk();
  if (bed === null || settled === sleepNightKey() || bedSnooze > Date.now()) return false;
  // Minutes from bedtime on to now, round the clock. With bed at 23:00, 22:20 gives 1400, which is
  // at least 1395 and so within the 45 minutes before. 01:00 gives 120, and then the card needs
  // work that is still open.
  const since = untilMin(bed, nowMin());
  if (since >= 1440 - BEFORE_MIN) return true;
  return since > 0 && since <= AFTER_MIN && flexibleToday().length > 0;
}

export function bedHTML(): Markup {
  const bed = bedMin();
  if (bed === null || !bedDue()) return NONE;
  const time = sleepClock(bed);
  // The circle is cut in half: less than twelve hours since bedtime means it has passed, more
  // means it is still to come.
  const past = untilMin(bed, nowMin()) < 720;
  const open = flexibleToday().length > 0;
  const answers = open
    ? [
        wbBtn(t('v2.wb.wrapUp'), press('bedWrap')),
        wbAsk().bedFollow === sleepNightKey() ? NONE : wbBtn(t('v2.wb.more30'), press('bedMore')),
        wbBtn(t('v2.wb.keepWorking'), press('bedLeave')),
      ]
    : [wbBtn(t('v2.sleep2.ok'), press('bedLeave'))];
  return wbCard(
    'bed',
    past ? t('v2.sleep2.pastTitle', { time }) : t('v2.sleep2.windTitle', { time }),
    html`${wbNote(sleepPlanLine(sleepPlan()))}${open && wbNote(t('v2.wb.bedBody'))}`,
    answers,
  );
}

/** The day ends here: what can wait moves to the next working day. After midnight that is the one that has just begun. */
export function bedWrap(): void {
  const day = nextWorkDay(sleepNightKey());
  const moved = moveTo(flexibleToday(), day);
  // Settles the night by its key and not by the date, so the card stays away after midnight too.
  wbAnswer({ bed: sleepNightKey() });
  answered({ kind: 'bed', answered: true });
  toast(moved ? t('v2.wb.wrapped', { day: wbDay(day) }) : t('v2.wb.wrappedNone'));
}

/**
 * The snooze hides the card for half an hour. bedFollow remembers the night, so that when the card
 * returns this button is gone and it can be put off only once a night.
 */
export function bedMore(): void {
  wbAnswer({ bedSnooze: Date.now() + MORE_MIN * 60_000, bedFollow: sleepNightKey() });
  save();
  render();
}

/**
 * Also the only answer when no work is open. Nothing moves, but the night is settled just as it is
 * by bedWrap.
 */
export function bedLeave(): void {
  wbAnswer({ bed: sleepNightKey() });
  answered({ kind: 'bed', answered: false });
}

/* Energy */

const ASK_AGAIN_H = 4;

function energyDue(): boolean {
  if (!wbOn() || !wb().askEnergy || wbAsk().energySkip === todayStr()) return false;
  // Without an earlier answer the time counts as 0, long ago, so the question may come at once.
  if (Date.now() - (S.energy?.at ?? 0) < ASK_AGAIN_H * HOUR_MS) return false;
  const { start, end } = windowFor(todayStr());
  const now = nowMin();
  // An end of 0 is midnight and has to be read as 1440, or no minute of the day would lie before
  // it.
  return now >= start && now < (end || 1440);
}

export const energyHTML = (): Markup =>
  energyDue()
    ? wbCard('energy', t('v2.wb.energyAsk'), NONE, [
        wbBtn(t('v2.wb.energyHigh'), press('energyAnswer', 'high')),
        wbBtn(t('v2.wb.energyOkay'), press('energyAnswer', 'okay')),
        wbBtn(t('v2.wb.energyLow'), press('energyAnswer', 'low')),
        wbBtn(t('buttons.skip'), press('energySkip')),
      ])
    : NONE;

export function energyAnswer(level: 'high' | 'okay' | 'low'): void {
  // S.energy holds only the latest answer; the diary, if it is on, collects several a day.
  S.energy = { at: Date.now(), level };
  wbLogNote({ energy: level });
  answered({ kind: 'energy', answered: true });
  if (level === 'low') toast(t('v2.wb.energyLowNote'));
}

export function energySkip(): void {
  wbAnswer({ energySkip: todayStr() });
  answered({ kind: 'energy', answered: false });
}

/* Late nights */

function lateDue(): number {
  const { late } = wbAsk();
  // Under Priority with the bedtime question on, a yes would change nothing, so it isn't asked.
  if (!wbOn() || wb().irregular || (wbPriority() && wb().askBed)) return 0;
  // Answered on the 6th, it stays quiet through the 12th and may come back on the 13th. A missing
  // or malformed day doesn't hold it back.
  if (validDay(late) && addDayStr(late, 7) > todayStr()) return 0;
  const nights = lateNights();
  return nights >= HEAVY_DAYS ? nights : 0;
}

export function lateHTML(): Markup {
  const nights = lateDue();
  return nights
    ? wbCard('late', plural('v2.wb.lateTitle', nights), wbNote(t('v2.wb.lateBody')), [
        wbBtn(t('v2.wb.lateYes'), press('lateYes')),
        wbBtn(t('buttons.notNow'), press('lateNo')),
      ])
    : NONE;
}

export function lateYes(): void {
  // Until health data is agreed to nothing changes here; the function hands itself over to be run
  // again.
  if (!healthAsk(lateYes)) return;
  S.wellbeing = { ...S.wellbeing, mode: 'priority', askBed: true };
  wbAnswer({ late: todayStr() });
  board.track?.('wellbeing_mode', { mode: 'priority' });
  save();
  render();
}

/**
 * Sets the same mark as a yes, so either answer gives a week of quiet.
 */
export function lateNo(): void {
  wbAnswer({ late: todayStr() });
  save();
  render();
}
