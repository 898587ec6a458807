// The week on Now: seven windows, lit or not lit yet, and how many there are in words.

import { weekdayOf } from '../base/days.ts';
import { daysWord, fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { numberText, plural, t, weekdayName } from '../base/words.ts';
import { weeklyOn } from '../core/flags.ts';
import { planOfToday } from '../tasks/day-plan.ts';
import { plannedToday } from '../tasks/load.ts';
import { focusByDay } from './series.ts';
import { weekNow, weekWindows } from './week.ts';

/** Apart by no more than rounding. */
const SAME_MIN = 5;

/**
 * Today's focus against what was planned for it. Further down the day says what is left, by the tasks themselves: a
 * plan that has been overtaken would give another total, and is left out.
 */
function todayLine(): string {
  const done = focusByDay(1)[0] ?? 0;
  const blocks = planOfToday()?.blocks ?? [];
  const planned = blocks.reduce((sum, block) => sum + Math.max(0, block.to - block.from), 0);
  const total = done + plannedToday();
  if (total - done > SAME_MIN && planned > 0 && Math.abs(total - planned) <= SAME_MIN)
    return t('v2.now.doneToday', { done: fmtHm(done), planned: fmtHm(total) });
  return done > 0 ? t('v2.now.doneTodayOnly', { done: fmtHm(done) }) : '';
}

export function nowWeekHTML(): Markup {
  if (!weeklyOn()) return NONE;
  const { days, target, met } = weekNow();
  const label = t('v2.week.label');
  const today = todayLine();
  const windows = weekWindows().map((w) => {
    const marks = [w.lit && 'is-lit', w.today && 'is-today'].filter(Boolean).join(' ');
    return html`<li${marks && html` class="${esc(marks)}"`}>${esc(weekdayName(weekdayOf(w.day), 'narrow'))}</li>`;
  });
  // A light is lit by a start, a day is done with a session's end: while one runs, both are true side by side.
  const notes = [met && t('v2.week.met'), today || (!met && t('v2.week.doneThisWeek'))].filter(
    Boolean,
  ) as string[];
  const count =
    days > target
      ? html`<b class="num">${esc(daysWord(days))}</b>`
      : html`<b class="num">${esc(numberText(days))}</b> ${esc(plural('v2.week.of', target))}`;
  return html`<section class="nowweek" aria-label="${esc(label)}"><p>${count}${notes.map(
    (note) => html`<small>${esc(note)}</small>`,
  )}</p><ul class="week" aria-hidden="true">${windows}</ul></section>`;
}
