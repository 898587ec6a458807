// Saying when the day began and when it ends, for those whose working hours are "while awake".
import { board } from '../base/board.ts';
import { nowMin, zhmHeld } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { clock } from './day-button.ts';
import { asleepAt, atBefore, nightOf, recordSleep, writeWake } from './waking-day.ts';

/**
 * The shared end of both answers. The day must be written before this is called, since saving
 * comes first and the screen is then drawn from the new state.
 */
function done(message: string): void {
  save();
  closeOverlay('day');
  render();
  board.refreshSettings?.();
  toast(message);
}

export function markWoke(hhmm?: string): void {
  // The "just now" button passes no time and the field passes the typed one; atBefore makes a
  // moment of either. The message names that moment, not the text typed.
  const wokeAt = atBefore(hhmm);
  writeWake(wokeAt);
  done(t('messages.morningPlanningFrom', { time: clock(wokeAt) }));
}

export function markSlept(hhmm?: string): void {
  const at = asleepAt(hhmm);
  // The sleep is recorded before the message is chosen, so the night is judged by the same moment
  // that was stored.
  recordSleep(at);
  // After a night at work, or past midnight, today's plan is still ahead.
  const over = nightOf(at) === todayStr();
  // Today's remaining plan is said to be empty when the night counts as today's; otherwise the
  // message just confirms the time.
  done(over ? t('messages.nightNothingScheduled') : t('v2.sleep.saved', { time: clock(at) }));
}

export function useDayTime(kind: 'wake' | 'sleep'): void {
  // Read at the press, so the field needs no handler of its own. If the sheet has gone, the time
  // is undefined, as with the "just now" button.
  const time = (document.getElementById('daytime') as HTMLInputElement | null)?.value;
  if (kind === 'wake') markWoke(time);
  else markSlept(time);
}

export function openDaySheet(kind: 'wake' | 'sleep'): void {
  // When the guard refuses, no sheet is mounted and nothing changes.
  if (!guard()) return;
  const wake = kind === 'wake';
  // Worked out before the sheet is mounted, so building its markup again suggests the same time.
  // Opened at 09:10, it offers 08:10.
  const hourAgo = zhmHeld(nowMin() - 60);
  mountSheet(
    'day',
    () => html`<section class="sheet" id="daysheet" aria-labelledby="dayt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="dayt">${esc(t(wake ? 'onboarding.youAreUp' : 'onboarding.turningIn'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <p>${esc(t(wake ? 'onboarding.youAreUpDesc' : 'onboarding.turningInDesc'))}</p>
    <button type="button" class="btn btn--primary btn--full" ${wake ? press('markWoke') : press('markSlept')}>${esc(t(wake ? 'buttons.justNow' : 'buttons.rightNow'))}</button>
    <div class="field"><label for="daytime">${esc(t('forms.orItWasEarlier'))}</label><div class="fieldrow"><input class="input input--time" type="time" id="daytime" value="${esc(hourAgo)}"><button type="button" class="btn btn--secondary" ${press('useDayTime', kind)}>${esc(t('buttons.useThat'))}</button></div></div></section>`,
  );
}
