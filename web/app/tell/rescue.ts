// A deadline is close and the plan no longer adds up: a door on Now to a box that is filled in already, so that one tap is
// enough for a new plan of the hours left.

import { hoursLeft } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, uiLocale, weekdayName } from '../base/words.ts';
import { rescueOn } from '../core/flags.ts';
import { offline } from '../core/sync/network.ts';
import { guard } from '../frame/lock.ts';
import { netNote } from '../frame/net.ts';
import { region } from '../frame/page.ts';
import { mountSheet } from '../frame/sheets.ts';
import { noteFeature } from '../progress/research.ts';
import { nearestDeadline, type Readiness } from '../tasks/readiness.ts';
import { leaveTelling } from './answers.ts';
import { planBox } from './box.ts';
import { boxHTML, footHTML, readerHTML } from './box-parts.ts';
import { note } from './read.ts';
import { SEED_NAME_MAX } from './rescue-seed.ts';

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

function rescueAmount(minutes: number): string {
  const hours = minutes >= 60;
  const n = hours ? minutes / 60 : Math.round(minutes);
  try {
    return new Intl.NumberFormat(uiLocale(), {
      style: 'unit',
      unit: hours ? 'hour' : 'minute',
      unitDisplay: 'narrow',
      maximumFractionDigits: minutes >= 600 ? 0 : 1,
    }).format(n);
  } catch {
    return String(Math.round(n));
  }
}

function rescueWhen({ name, daysLeft }: Rescue): string {
  if (daysLeft <= 0) return t('v2.rescue.dueToday', { name });
  if (daysLeft === 1) return t('v2.rescue.dueTomorrow', { name });
  const day = weekdayName(weekdayOf(addDayStr(todayStr(), daysLeft)), 'long');
  return t('v2.rescue.dueOn', { name, day });
}

function rescueLine(state: Rescue | null): string {
  if (!state?.due) return t('v2.rescue.line');
  const work = state.fits
    ? t('v2.rescue.left', { amount: rescueAmount(state.owed) })
    : t('v2.rescue.short', { amount: rescueAmount(state.shortMin) });
  return `${rescueWhen(state)} ${work}`;
}

/** Laying hours needs the server. Without one only a deadline that is near is worth saying. */
const blockHTML = (state: Rescue | null): Markup =>
  offline() && !state?.due
    ? NONE
    : html`<div class="rescue"${state?.due && (' data-due' as Markup)}><p>${esc(rescueLine(state))}</p>${!offline() && html`<button type="button" class="btn btn--tertiary btn--small" ${press('openRescue')}>${esc(t('v2.rescue.open'))}</button>`}</div>`;

/** Always beside the day. Where the banner has room the styles show that one instead. */
export const rescueRegionHTML = (): Markup =>
  rescueOn() ? region(t('v2.rescue.title'), blockHTML(rescueState()), { cls: 'rescueregion' }) : NONE;

/** Above the headline, while a deadline is near. */
export function rescueBannerHTML(): Markup {
  const state = rescueOn() ? rescueState() : null;
  return state?.due ? blockHTML(state) : NONE;
}

export function openRescue(): void {
  if (!rescueOn() || planBox()) return;
  if (offline()) {
    netNote(t('v2.rescue.subject'));
    return;
  }
  if (!guard()) return;
  noteFeature('rescue');
  const state = rescueState();
  const seed = state?.due
    ? t('v2.rescue.seedDue', { name: state.name.slice(0, SEED_NAME_MAX) })
    : t('v2.rescue.seed');
  // Nothing is focused: a phone's keyboard would rise over a sheet whose answer is one tap.
  mountSheet(
    'rescue',
    html`<section class="sheet sheet--framed" id="rescuesheet" aria-labelledby="rescuet"><span class="grab"></span>
    <div class="sheet-head"><h2 id="rescuet">${esc(t('v2.rescue.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(rescueLine(state))}</p>${boxHTML(seed)}${readerHTML()}</div>${footHTML()}</section>`,
    { unanswered: leaveTelling },
  );
  note('rescue_mode_entered', {
    due: !!state?.due,
    ...(state?.due && { hours: Math.max(0, Math.round(state.hoursAway)) }),
  });
}
