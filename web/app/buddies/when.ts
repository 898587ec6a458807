// When something with others is: a day and a clock time, as one would say it, and which times there can be.
import { minuteOf, zhm } from '../base/clock.ts';
import { dayDiffStr, dayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { clockText, t, uiLocale } from '../base/words.ts';

function dayWord(at: number): string {
  const days = dayDiffStr(todayStr(), dayStr(at));
  if (days === 0) return t('common.today');
  if (days === 1) return t('common.tomorrow');
  return days < 7 ? new Date(at).toLocaleDateString(uiLocale(), { weekday: 'long' }) : dateWord(at);
}

const dateWord = (at: number): string =>
  new Date(at).toLocaleDateString(uiLocale(), { weekday: 'short', day: 'numeric', month: 'numeric' });

const clockOf = (at: number): string => clockText(zhm(minuteOf(at)));

export const prettyWhen = (at: number | null): string =>
  at === null
    ? ''
    : t('v2.buddy.dayAtTime', {
        day: dayWord(at),
        time: clockOf(at),
      });

/** Of what is over: last Sunday would read as the next one. */
export const whenWas = (at: number): string =>
  dayStr(at) === todayStr()
    ? prettyWhen(at)
    : t('v2.buddy.dayAtTime', { day: dateWord(at), time: clockOf(at) });

/** The same in the middle of a sentence. */
export const whenWithin = (at: number | null): string =>
  at !== null && dayStr(at) === todayStr() ? clockOf(at) : prettyWhen(at);

const YEAR_MS = 366 * 24 * 3_600_000;

/** What is wrong with a time for something that is yet to come; nothing when it can be proposed. */
export function timeFault(at: number): string {
  const now = Date.now();
  if (at < now) return t('v2.buddy.timePassed');
  return at > now + YEAR_MS ? t('v2.buddy.timeFar') : '';
}

/** As a field for a day and a time holds it. */
function fieldTime(at: number): string {
  const time = new Date(at);
  return `${dayStr(at)}T${zhm(time.getHours() * 60 + time.getMinutes())}`;
}

/** A field for a time from now on. */
export const timeField = (id: string, at?: number): Markup =>
  html`<input class="input" type="datetime-local" id="${esc(id)}" min="${esc(fieldTime(Date.now()))}" max="${esc(fieldTime(Date.now() + YEAR_MS))}"${at !== undefined && html` value="${esc(fieldTime(at))}"`}>`;
