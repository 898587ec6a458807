// The control that says when the day began and when it ends. Its sheet comes with the press.
import { zhmHeld } from '../base/clock.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { isAwake } from './day-window.ts';
import { todayDay } from './waking-day.ts';

export const clock = (at: Instant): ClockTime => {
  const d = new Date(at);
  return zhmHeld(d.getHours() * 60 + d.getMinutes());
};

/** The one control of the waking day. */
export function dayButton(compact = false): Markup {
  if (S.window !== 'awake') return NONE;
  const day = todayDay();
  if (day?.sleptAt) return compact ? NONE : html`<p class="fnote">${esc(t('messages.turnedInForToday'))}</p>`;
  const awake = isAwake();
  const since =
    awake && day?.wokeAt && html`<br><small>${esc(`${t('common.since')} ${clock(day.wokeAt)}`)}</small>`;
  return html`<button type="button" class="btn btn--secondary daybtn${awake && (' up' as Markup)}" ${press('openDaySheet', awake ? 'sleep' : 'wake')}>${icon(awake ? 'moon' : 'sun')}<span>${esc(t(awake ? 'buttons.goingToSleep' : 'buttons.imUp'))}${since}</span></button>`;
}
