// The week on Now: seven windows, lit or not lit yet, and how many there are in words.

import { weekdayOf } from '../base/days.ts';
import { daysWord, fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { numberText, plural, t, weekdayName } from '../base/words.ts';
import { weeklyOn } from '../core/flags.ts';
import { planOfToday } from '../tasks/day-plan.ts';
import { focusByDay } from './series.ts';
import { weekNow, weekWindows } from './week.ts';

/** Today's focus against what is planned for it. */
function todayLine(): string {
  // A span of one day has a single entry, and that is today.
  const done = focusByDay(1)[0] ?? 0;
  const blocks = planOfToday()?.blocks ?? [];
  // A block that ends before it starts counts as nothing, so it can't take minutes from the
  // others.
  const planned = blocks.reduce((sum, block) => sum + Math.max(0, block.to - block.from), 0);
  // With no planned minutes there is nothing to measure against: the focus stands alone, or the
  // line is left out when there is none.
  if (planned) return t('v2.now.doneToday', { done: fmtHm(done), planned: fmtHm(planned) });
  return done ? t('v2.now.doneTodayOnly', { done: fmtHm(done) }) : '';
}

/**
 * The count and notes say the week in words; the row of windows is hidden from screen readers, as
 * single letters would tell them little.
 */
export function nowWeekHTML(): Markup {
  if (!weeklyOn()) return NONE;
  const { days, target, met } = weekNow();
  const label = t('v2.week.label');
  const windows = weekWindows().map((w) => {
    const marks = [w.lit && 'is-lit', w.today && 'is-today'].filter(Boolean).join(' ');
    return html`<li${marks && html` class="${esc(marks)}"`}>${esc(weekdayName(weekdayOf(w.day), 'narrow'))}</li>`;
  });
  const notes = [met ? t('v2.week.met') : '', todayLine()].filter(Boolean);
  // Past the target "of" no longer fits: with a target of 3, three days read as 3 of 3, but four
  // are given as days alone.
  const count =
    days > target
      ? html`<b class="num">${esc(daysWord(days))}</b>`
      : html`<b class="num">${esc(numberText(days))}</b> ${esc(plural('v2.week.of', target))}`;
  return html`<section class="nowweek" aria-label="${esc(label)}"><p>${count}${notes.map(
    (note) => html`<small>${esc(note)}</small>`,
  )}</p><ul class="week" aria-hidden="true">${windows}</ul></section>`;
}
