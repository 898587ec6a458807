// The coming two weeks, a day a line, and the way to other weeks.

import { addDayStr, dayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { grouped } from '../base/records.ts';
import { daysText, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classesOnDay } from '../day/timetable.ts';
import { part } from '../frame/paint.ts';
import { minutesOn } from '../tasks/days.ts';
import { workByDay } from '../tasks/queue.ts';
import { dayBusyMin } from './busy.ts';
import { dayCardHTML } from './day-card.ts';
import { PLAN_DAYS, planFrom } from './window.ts';

const planRangeLabel = (from: Day, to: Day): string => daysText(from, to, { year: 'numeric' });

function planWindowHTML(from: Day, to: Day, onToday: boolean): Markup {
  // Both arrows draw the same caret and differ only in the class that turns it; -1 or 1 is handed
  // to planWindowStep as the direction.
  const step = (by: -1 | 1, label: string) =>
    html`<button type="button" class="btn-icon" data-step="${by}" aria-label="${esc(label)}" ${press('planWindowStep', by)}>${icon('caret-down', { cls: by < 0 ? 'ic--left' : 'ic--right' })}</button>`;
  const back =
    !onToday &&
    html`<button type="button" class="btn btn--tertiary btn--small" ${press('planWindowGo')}>${esc(t('common.today'))}</button>`;
  return html`<div class="window">${step(-1, t('v2.plan.earlier'))}<span aria-live="polite">${esc(planRangeLabel(from, to))}</span>${step(1, t('v2.plan.later'))}</div><div class="window window--go"><label><span>${esc(t('v2.plan.goTo'))}</span><input class="input input--time" type="date" value="${esc(from)}" ${on('change', 'planWindowTyped', VALUE)}></label>${back}</div>`;
}

/** Finished work by the day it was finished on, for days that have gone. Today's stands on the list of today. */
function doneBefore(today: Day): Map<Day, TaskRecord[]> {
  // A done task without a doneAt above zero has no day to be grouped under, so it is left out
  // here.
  const done = S.tasks.filter((task) => task.status === 'done' && (task.doneAt ?? 0) > 0);
  const days = grouped(done, (task) => dayStr(task.doneAt));
  // Days compare as text, which works because they are written year first, as in 2026-11-17.
  // Deleting the key just visited is allowed while a Map is being walked.
  for (const day of days.keys()) if (day >= today) days.delete(day);
  return days;
}

/**
 * What planTimetableHTML hands back: the finished markup, along with the figures and the range
 * that it was made from.
 */
export interface Fortnight {
  /** Minutes of work on the days on view. */
  planned: number;
  /** None of them has work, or had. */
  empty: boolean;
  /** What there is to say of all of it. */
  note: string;
  from: Day;
  to: Day;
  onToday: boolean;
  nav: Markup;
  html: Markup;
}

export function planTimetableHTML(): Fortnight {
  const today = todayStr();
  const from = planFrom();
  // Both ends belong to the window, hence the minus one: 14 days from 17 November end on 30
  // November.
  const to = addDayStr(from, PLAN_DAYS - 1);
  const onToday = from === today;
  const work = workByDay();
  // Only a window that begins before today can hold days that have gone, so for the others the
  // walk through the tasks is spared.
  const finished = from < today ? doneBefore(today) : new Map<Day, TaskRecord[]>();
  const days = Array.from({ length: PLAN_DAYS }, (_, i) => {
    const day = addDayStr(from, i);
    const open = work.get(day) ?? [];
    // A day that has gone weighs nothing, even if open work or classes still stand on it, so it
    // cannot raise the peak below.
    const load = day < today ? 0 : dayBusyMin(day, open);
    return { day, open, done: finished.get(day) ?? [], fixed: classesOnDay(day), load };
  });
  // The fullest day is the measure that each card gets beside its own load. The 1 keeps it above
  // zero when no day has any load.
  const most = Math.max(1, ...days.map((d) => d.load));
  // Work is counted day by day, with the minutes that fall on that day. Finished work and classes
  // are not part of the sum.
  const planned = days.reduce(
    (all, d) => all + d.open.reduce((sum, task) => sum + minutesOn(task, d.day), 0),
    0,
  );
  // Classes do not count here: two weeks with nothing but classes are still empty, and get the
  // note for that.
  const empty = days.every((d) => !d.open.length && !d.done.length);
  const cards = days.map((d) => part(d.day, dayCardHTML({ ...d, most })));
  return {
    planned,
    empty,
    note: empty
      ? t(onToday ? 'v2.plan.fortnightEmpty' : 'v2.plan.windowEmpty')
      : t('v2.plan.fortnightNote', { time: fmtHm(planned) }),
    from,
    to,
    onToday,
    nav: planWindowHTML(from, to, onToday),
    html: html`<ul class="fort">${cards}</ul>`,
  };
}
