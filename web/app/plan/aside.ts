// What stands beside the day: deadlines that ask for more than there is, and what was done already.

import { dayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t, tHtml, uiLocale } from '../base/words.ts';
import { linkedBuddies } from '../buddies/people.ts';
import { plansHTML } from '../buddies/plan-list.ts';
import type { AttendanceEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { VOYAGE_NAME } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { openRisks } from '../tasks/risks.ts';
import { pdayDate } from './timeline.ts';

const DONE_SHOWN = 12;

/** To the half hour, in words. Polish bends the long form in ways that a number alone doesn't decide. */
function hoursText(minutes: number): string {
  const locale = uiLocale();
  const look = {
    style: 'unit',
    unit: 'hour',
    unitDisplay: locale.startsWith('pl') ? 'short' : 'long',
    maximumFractionDigits: 1,
  } as const;
  const hours = Math.max(0.5, Math.round(minutes / 30) / 2);
  return quietly(() => new Intl.NumberFormat(locale, look).format(hours)) ?? fmtHm(minutes);
}

/** A line for each deadline that asks for more than there is. */
export const planRisksHTML = (): Markup =>
  html`${openRisks().map(
    ({ names, shortfallMin, deadline }) =>
      html`<p>${tHtml('v2.plan.shortBefore', {
        name: names?.[0] || t('v2.plan.doesNotFit'),
        hours: hoursText(shortfallMin),
        date: pdayDate(deadline, { day: 'numeric', month: 'long' }),
      })}</p>`,
  )}`;

/** Today's finished work: what was counted, and classes that were attended without minutes of their own. */
export function doneTodayHTML(): Markup {
  const today = todayStr();
  const rows = S.feed
    .filter((f) => f.at && dayStr(f.at) === today)
    .map((f) => ({ name: f.nm, mins: f.mins }));
  const counted = new Set(rows.map((row) => row.name));
  for (const entry of S.attendance as (AttendanceEntry & { key?: string; mins?: number })[]) {
    if (entry.status !== 'attended' || !entry.key?.startsWith(`${today}|`) || counted.has(entry.name))
      continue;
    rows.push({ name: entry.name, mins: entry.mins ?? 0 });
  }
  return html`${rows
    .slice(0, DONE_SHOWN)
    .map(
      ({ name, mins }) =>
        html`<div class="row is-done"><span class="tick" role="img" aria-label="${esc(t('buttons.done'))}">${icon('check-circle', { fill: true, size: 24 })}</span><span class="row-main"><span class="row-name">${esc(name === VOYAGE_NAME ? t('buttons.sailNow') : name)}</span></span>${mins > 0 && html`<span class="row-end num">${esc(fmtHm(mins))}</span>`}</div>`,
    )}`;
}

/** What was planned with others, and the way to plan more once there is somebody. */
export const planTogetherHTML = (): Markup =>
  html`${plansHTML()}${
    linkedBuddies().length > 0 &&
    html`<button type="button" class="btn btn--secondary btn--full" ${press('openBuddyPlan')}>${icon('users')}${esc(t('v2.buddy.planTogether'))}</button>`
  }`;
