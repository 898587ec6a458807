// A deadline is close and the plan no longer adds up: a door on Now to a new plan of the hours left.
import { hoursLeft } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { rescueOn } from '../core/flags.ts';
import { region } from '../frame/page.ts';
import { nextTask } from '../tasks/queue.ts';
import { nearestDeadline, type Readiness } from '../tasks/readiness.ts';

interface Rescue extends Readiness {
  /** To the first minute of the deadline's day; negative on the day itself. */
  hoursAway: number;
  /** Less than two days away, with work still owed. */
  due: boolean;
}

const NEAR_HOURS = 48;

/** Nothing without a deadline, and for one that can give. */
export function rescueState(): Rescue | null {
  const nearest = nearestDeadline();
  if (!nearest?.total || nearest.group.every((task) => task.deadlineSoft === true)) return null;
  const hoursAway = hoursLeft(`${addDayStr(todayStr(), nearest.daysLeft)}T00:00`) ?? 72;
  return { ...nearest, hoursAway, due: hoursAway <= NEAR_HOURS && nearest.owed > 0 };
}

function rescueWhen({ name, daysLeft }: Rescue): string {
  if (daysLeft <= 0) return t('v2.rescue.dueToday', { name });
  if (daysLeft === 1) return t('v2.rescue.dueTomorrow', { name });
  const day = weekdayName(weekdayOf(addDayStr(todayStr(), daysLeft)), 'long');
  return t('v2.rescue.dueOn', { name, day });
}

export function rescueLine(state: Rescue | null): string {
  if (!state?.due) return t('v2.rescue.line');
  const work = state.fits
    ? t('v2.rescue.left', { amount: fmtHm(state.owed) })
    : t('v2.rescue.short', { amount: fmtHm(state.shortMin) });
  return `${rescueWhen(state)} ${work}`;
}

/** What comes next is what is due: its card says when. */
const cardSays = ({ group }: Rescue): boolean => {
  const next = nextTask();
  return !!next && group.includes(next);
};

const rescueBlockHTML = (state: Rescue | null): Markup =>
  html`<div class="rescue"${state?.due && (' data-due' as Markup)}${state?.due && cardSays(state) && (' data-said' as Markup)}><p>${esc(rescueLine(state))}</p><button type="button" class="btn btn--tertiary btn--small" ${press('openRescue')}>${esc(t('v2.rescue.open'))}</button></div>`;

/** Always beside the day. Where the banner has room the styles show that one instead. */
export const rescueRegionHTML = (): Markup =>
  rescueOn() ? region(t('v2.rescue.title'), rescueBlockHTML(rescueState()), { cls: 'rescueregion' }) : NONE;

/** Above the headline, while a deadline is near. */
export function rescueBannerHTML(): Markup {
  const state = rescueOn() ? rescueState() : null;
  return state?.due ? rescueBlockHTML(state) : NONE;
}
