// Sleep, said in one press: a card in the morning with both times, and one at night.

import { board } from '../base/board.ts';
import { hhmmToMin, nowMin, zhm, zhmHeld } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { clockText, t, uiLocale } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wb, wbAnswer, wbAsk, wbOn } from '../core/wellbeing.ts';
import {
  bedMin,
  type Night,
  planWakeMin,
  SHORT_BY_MIN,
  type SleepPlan,
  sleepPlan,
  spanFlip,
  tsMin,
  untilMin,
} from '../day/sleep-plan.ts';
import { atBefore, lastAt, nightOf, recordSleep, todayDay, writeWake } from '../day/waking-day.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';

const HOUR_MS = 3_600_000;
/** A wake-up older than this no longer opens today's waking day. */
const OPEN_DAY_H = 22;
/**
 * Minutes of quiet after the first "Not yet" of a night; the second ends the question instead.
 */
const SLEEP_LATER_MIN = 60;
/** "Not yet" said so often ends the question for the night. */
const SLEEP_SNOOZES = 2;

/**
 * Fractional hours, and negative for an instant still to come, so a caller that only tests an
 * upper limit would let a future time through.
 */
const ago = (at: Instant): number => (Date.now() - at) / HOUR_MS;

/**
 * Answers are stored under this key and compared with it: `sleep`, `upNow` and the count in
 * `sleepNo`. When the key changes, the old ones stop matching, so they need no clearing.
 */
export const sleepNightKey = (): string => nightOf(Date.now());

/** A minute of the day as the reader writes it. */
export const sleepClock = (minute: number): string =>
  clockText(zhm(((Math.round(minute) % 1440) + 1440) % 1440));

function sleepHours(hours: number): string {
  try {
    const form = { style: 'unit', unit: 'hour', unitDisplay: 'long' } as const;
    return new Intl.NumberFormat(uiLocale(), form).format(hours);
  } catch {
    // `Intl` throws on a locale tag or a unit that it doesn't accept; the card then still gets a
    // plain text, such as "8 h".
    return `${hours} h`;
  }
}

/* What is on record */

/** The waking day that somebody is in the middle of. */
function openDay(): Instant | null {
  const day = S.day;
  // Null stands for no wake-up, a day already closed by sleep, and a wake-up that is too old. For
  // irregular sleepers `wakeAskDue` takes null as a reason to ask, and `sleepAskDue` as a reason
  // not to.
  return day?.wokeAt && !day.sleptAt && ago(day.wokeAt) < OPEN_DAY_H ? day.wokeAt : null;
}

/**
 * The latest sleep among today and the last two stored days, 0 when there is none. Callers must
 * treat 0 as nothing on record and not as a time.
 */
const lastSleepAt = (): Instant =>
  Math.max(0, ...[...(S.days ?? []).slice(-2), S.day].map((d) => d?.sleptAt ?? 0));

const sleptWithin = (hours: number): boolean => {
  const at = lastSleepAt();
  // A sleep up to a minute ahead of the clock still counts. One further ahead doesn't, since its
  // negative age would pass under every limit.
  return at > 0 && at <= Date.now() + 60_000 && ago(at) < hours;
};

/**
 * With no wake-up on record the comparison is with 0, so any recorded sleep counts.
 */
const sleptSinceWake = (): boolean => lastSleepAt() > (S.day?.wokeAt ?? 0);

/** Last night's sleep as the morning says it: what was noted at night is put right. */
function setNightSleep(at: Instant): void {
  const last = lastSleepAt();
  const noted = [S.day, ...(S.days ?? [])].find((d) => d?.sleptAt === last);
  // Only a sleep under 18 hours old and later than the day's wake-up belongs to the night in
  // question and is corrected in place. Anything else is an earlier night, which must keep its
  // time, so a new sleep is recorded. Saving is left to `morningSettle`.
  if (noted && last && sleptWithin(18) && sleptSinceWake()) noted.sleptAt = at;
  else recordSleep(at);
}

/* When to ask */

const sleepAskOn = (): boolean => !demoOn() && wb().askWake && (wbOn() || S.window === 'awake');

/** From tonight's bedtime until an hour before waking. */
function inNight(): boolean {
  const goal = wb().sleepH * 60;
  const wake = planWakeMin();
  // Without a bedtime it is counted back from waking: 8 hours before 7:00 starts the night at
  // 23:00. With no waking time either, 23:00 is taken and the wake-up follows from the goal.
  const from = bedMin() ?? (wake === null ? 23 * 60 : untilMin(goal, wake));
  const to = untilMin(60, wake ?? (from + goal) % 1440);
  // Both sides are distances from the start, so midnight needs no special case. For 23:00 to 6:00
  // the night is 420 minutes long: 1:00 lies 120 minutes in and counts, 22:00 lies 1380 minutes in
  // and doesn't.
  return untilMin(from, nowMin()) < untilMin(from, to);
}

/**
 * Set by `sleepUpNow` and cleared by `morningSettle`. While it holds it brings the morning
 * question forward and keeps the night question away.
 */
const upSaid = (): boolean => wbAsk().upNow === sleepNightKey();

function wakeAskDue(): boolean {
  const today = todayStr();
  const { wake: woke, morning } = wbAsk();
  // A wake-up on record or an answer given today, a skip included, ends the matter before `upSaid`
  // is looked at.
  if (!sleepAskOn() || todayDay()?.wokeAt || woke === today || morning === today) return false;
  // This must precede the tests below: somebody who says they are up may have slept only minutes
  // ago, or say it in the middle of the planned night.
  if (upSaid()) return true;
  if (sleptWithin(2)) return false;
  if (wb().irregular) {
    const since = openDay();
    // Without regular times only the length of the day counts: ask when none is open or when it
    // has run for 20 hours. After a recorded sleep the check above holds the question back for two
    // hours.
    return since === null || ago(since) >= 20;
  }
  const now = nowMin();
  const bed = bedMin();
  // A sleep noted since the last wake-up lifts this bar, so an early riser can be asked before the
  // planned night is over.
  if (!sleptSinceWake() && inNight()) return false;
  // A wake-up typed as the evening must not ask for the morning then.
  if (bed !== null && untilMin(now, bed) < 240) return false;
  const wake = planWakeMin();
  // With no waking time to go by, the question stands from 4:00 to 12:00. Otherwise it runs from
  // two hours before waking to six hours after: 5:00 to 13:00 for a wake-up at 7:00.
  return wake === null ? now >= 240 && now <= 720 : untilMin(wake - 120, now) <= 480;
}

function sleepAskDue(): boolean {
  const { sleep, sleepSnooze = 0 } = wbAsk();
  if (!sleepAskOn() || sleep === sleepNightKey() || upSaid() || sleepSnooze > Date.now() || sleptWithin(10))
    return false;
  if (!wb().irregular) return inNight();
  const since = openDay();
  // `openDay` gives null from 22 hours on, so the question stands from the 16th hour of the day to
  // the 22nd.
  return since !== null && ago(since) >= 16;
}

/* The morning */

const timeIn = (id: string): string => (document.getElementById(id) as HTMLInputElement | null)?.value ?? '';

/** Between two times of day lie other hours than the clock shows when it was changed in that night. */
function nightBetween(slept: string, woke: string): Night | null {
  // The wake-up is placed first, because the time of falling asleep is then looked for backwards
  // from it.
  const wokeAt = hhmmToMin(woke) === null ? null : atBefore(woke);
  const sleptAt = wokeAt && lastAt(slept, wokeAt);
  if (!wokeAt || !sleptAt) return null;
  // Taken from the instants: 23:00 to 7:00 is 480 minutes, but 420 when the clock went forward in
  // between.
  return { sleptAt, wokeAt, mins: Math.round((wokeAt - sleptAt) / 60_000) };
}

const typedNight = (): Night | null => nightBetween(timeIn('wbSleptAt'), timeIn('wbWokeAt'));

const nightLine = (night: Night | null): string =>
  night ? t('v2.sleep2.dur', { dur: fmtHm(night.mins) }) : '';

/** The night's length follows the two times. */
export function morningDur(): void {
  const line = document.getElementById('wbnightdur');
  if (line) line.textContent = nightLine(typedNight());
}

export function sleepCardHTML(): Markup {
  if (!wakeAskDue()) return NONE;
  const now = nowMin();
  const noted = sleptWithin(18) && sleptSinceWake() ? tsMin(lastSleepAt()) : null;
  const usual = planWakeMin();
  // The usual time is offered for up to three hours after it. Later, or before it, the present is
  // rounded down to five minutes: 10:43 becomes 10:40.
  const woke = usual !== null && untilMin(usual, now) <= 180 ? usual : now - (now % 5);
  // What was noted goes before what is typical, then the set bedtime, then 23:00. The `??`
  // matters, for midnight is minute 0 and a valid time.
  const slept = noted ?? sleepPlan()?.typical ?? hhmmToMin(wb().bedtime) ?? 23 * 60;
  const [from, to] = [zhm(slept), zhm(woke)];
  const field = (id: string, label: string, time: string) =>
    html`<label><span>${esc(label)}</span><input class="input input--time" type="time" id="${esc(id)}" value="${esc(time)}" ${on('change', 'morningDur')}></label>`;
  return wbCard(
    'morning',
    t('v2.sleep2.morningAsk'),
    html`<div class="fieldrow">${field('wbSleptAt', t('v2.sleep2.slept'), from)}${field('wbWokeAt', t('v2.sleep2.woke'), to)}</div><p id="wbnightdur" role="status">${esc(nightLine(nightBetween(from, to)))}</p>`,
    [
      wbBtn(t('buttons.save'), press('morningSave')),
      wbBtn(t('v2.sleep2.wakeOnly'), press('morningWakeOnly')),
      wbBtn(t('buttons.skip'), press('wakeSkip')),
    ],
    wbNote(t('v2.sleep2.morningNote', { hours: sleepHours(wb().sleepH) })),
  );
}

/**
 * The common end of all three morning buttons. Times must be written before it is called, since it
 * saves and renders. Both marks are set even for a skip, so the card stays away for the rest of
 * the day.
 */
function morningSettle(answered: boolean): void {
  wbAnswer({ wake: todayStr(), morning: todayStr(), upNow: undefined });
  board.track?.('wellbeing_checkin', { kind: 'wake', answered });
  save();
  render();
}

export function morningWakeOnly(): void {
  const woke = atBefore(timeIn('wbWokeAt'));
  writeWake(woke);
  morningSettle(true);
  toast(t('messages.morningPlanningFrom', { time: zhm(tsMin(woke)) }));
}

export function morningSave(): void {
  if (hhmmToMin(timeIn('wbWokeAt')) === null) return;
  const night = typedNight();
  // The wake-up was readable, so it is the sleep time that is missing, and the wake-up is kept
  // alone.
  if (!night) {
    morningWakeOnly();
    return;
  }
  const { sleptAt, wokeAt, mins } = night;
  const dur = fmtHm(mins);
  // Returns before anything is written, so the times can be corrected and saved again. 7:00 to
  // 23:00 is 960 minutes and passes; 7:00 to 23:30 doesn't.
  if (mins < 60 || mins > 960) {
    toast(t('v2.sleep2.check', { dur }));
    return;
  }
  // Sleep goes before the wake-up: `setNightSleep` compares the noted sleep with the day's wake-up
  // and must see the one from before this night.
  setNightSleep(sleptAt);
  writeWake(wokeAt);
  board.track?.('wellbeing_checkin', { kind: 'sleep', answered: true });
  morningSettle(true);
  const short = wbOn() && mins < wb().sleepH * 60 - SHORT_BY_MIN;
  toast(t(short ? 'v2.sleep2.savedShort' : 'v2.sleep2.saved', { dur }));
}

export const wakeSkip = (): void => morningSettle(false);

/* The night */

export const sleepNightHTML = (): Markup =>
  sleepAskDue()
    ? wbCard(
        'sleep',
        t('v2.sleep.nightAsk'),
        html`<div class="fieldrow" id="wbsleeptime" hidden><input class="input input--time" type="time" id="wbSleepAt" aria-label="${esc(t('v2.sleep.earlier'))}" value="${esc(zhmHeld(nowMin() - 30))}"><button type="button" class="btn btn--secondary" ${press('sleepPick')}>${esc(t('buttons.useThat'))}</button></div>`,
        [
          wbBtn(t('v2.sleep.yesNow'), press('sleepNow')),
          wbBtn(t('v2.sleep.earlier'), press('sleepChoose', ELEMENT)),
          wbBtn(t('buttons.notYet'), press('sleepLater')),
          wbBtn(t('v2.sleep.upAlready'), press('sleepUpNow')),
        ],
        wbNote(t('v2.sleep2.nightNote')),
      )
    : NONE;

/**
 * The night is marked by the present moment and not by `at`, so an earlier time picked by hand
 * still ends tonight's question.
 */
function sleepAt(at: Instant): void {
  recordSleep(at);
  wbAnswer({ sleep: sleepNightKey(), sleepSnooze: undefined });
  board.track?.('wellbeing_checkin', { kind: 'sleep', answered: true });
  save();
  render();
  toast(t('v2.sleep.saved', { time: sleepClock(tsMin(at)) }));
}

export const sleepNow = (): void => sleepAt(Date.now());

/** Unfolds the time to say instead. */
export function sleepChoose(button: HTMLElement): void {
  const row = document.getElementById('wbsleeptime');
  if (!row) return;
  // A hidden input can't take the focus, so the row is shown first.
  row.hidden = false;
  button.hidden = true;
  row.querySelector('input')?.focus();
}

export function sleepPick(): void {
  const time = timeIn('wbSleepAt');
  if (hhmmToMin(time) !== null) sleepAt(atBefore(time));
}

export function sleepLater(): void {
  const night = sleepNightKey();
  const last = wbAsk().sleepNo;
  // A count left from another night starts again at 1.
  const n = (last?.night === night ? last.n : 0) + 1;
  // The first "Not yet" sets a snooze of an hour. The second clears the snooze and marks the night
  // as answered, which `sleepAskDue` respects until the key changes.
  const done = n >= SLEEP_SNOOZES;
  wbAnswer({
    sleepNo: { night, n },
    sleepSnooze: done ? undefined : Date.now() + SLEEP_LATER_MIN * 60_000,
    ...(done && { sleep: night }),
  });
  board.track?.('wellbeing_checkin', { kind: 'sleep', answered: false });
  save();
  render();
}

/** Slept and up again: the morning is asked for at once. */
export function sleepUpNow(): void {
  wbAnswer({ upNow: sleepNightKey(), sleep: sleepNightKey() });
  save();
  render();
}

/* Tonight, in words */

export function sleepPlanLine(plan: SleepPlan | null): string {
  if (!plan) return '';
  const time = sleepClock(plan.bed);
  if (plan.wake === null) return t('v2.sleep2.planNoWake', { time });
  // Negative is earlier, positive later. Zero or nothing falls through to the full line with both
  // times.
  if (plan.move) return t(plan.move < 0 ? 'v2.sleep2.planEarlier' : 'v2.sleep2.planLater', { time });
  return t('v2.sleep2.planLine', { time, wake: sleepClock(plan.wake), hours: sleepHours(wb().sleepH) });
}

export function sleepPlanPaneHTML(): Markup {
  const plan = sleepPlan();
  if (!plan) return NONE;
  // An average is shown from two nights on.
  const avg = plan.avg !== null && plan.nights > 1 && wbNote(t('v2.sleep2.avg', { dur: fmtHm(plan.avg) }));
  return html`<div class="field"><span class="label">${esc(t('v2.sleep2.planLabel'))}</span><p>${esc(sleepPlanLine(plan))}</p>${avg}</div>`;
}

/** How long the set times make a night, and the way out when one was typed for the wrong half of the day. */
export function sleepSpanHTML(): Markup {
  const set = wb();
  const [bed, wake] = [hhmmToMin(set.bedtime), hhmmToMin(set.wake)];
  if (bed === null || wake === null || set.irregular) return NONE;
  const dur = fmtHm(untilMin(bed, wake));
  const flip = spanFlip(bed, wake, set.sleepH * 60, 180);
  if (!flip) return wbNote(t('v2.sleep2.span', { dur }));
  const time = sleepClock(flip.val);
  const label = flip.key === 'wake' ? t('v2.sleep2.fixWake', { time }) : t('v2.sleep2.fixBed', { time });
  // The button passes the time in the form that `hhmmToMin` reads, while its label shows it as the
  // reader writes it.
  return html`${wbNote(t('v2.sleep2.spanOff', { dur }))}<button type="button" class="btn btn--secondary" ${press('wbSpanFix', flip.key, zhm(flip.val))}>${esc(label)}</button>`;
}
