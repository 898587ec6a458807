// Tasks as Now shows them: a name, one quiet line on when and what, and how long the next sitting runs.

import { dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { catLabel, type TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { sessionMinutes } from '../session/length.ts';
import { taskLink } from '../tasks/links.ts';
import { listArrowHTML, listUnderHTML } from '../tasks/lists.ts';
import { placeMinutes, taskDay } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { tickHTML } from '../tasks/row.ts';
import { taskSpan } from '../tasks/timed.ts';
import { fmtWindow } from '../tasks/when.ts';

/** Which day a task is for. */
function nowDayWord(task: TaskRecord): string {
  const day = taskDay(task);
  const n = dayDiffStr(todayStr(), day);
  if (n <= 0) return t('common.today');
  return n === 1 ? t('common.tomorrow') : weekdayName(weekdayOf(day), 'long');
}

/** A cutoff that draws near glows; nothing here is ever red. */
export function cutoffHTML(task: TaskRecord): Markup | null {
  const cutoff = fmtWindow(task);
  if (!cutoff) return null;
  return cutoff.urgent ? html`<b class="cutoff">${esc(cutoff.txt)}</b>` : esc(cutoff.txt);
}

/** Facts on one line, those that there are. */
export const facts = (list: (Markup | string | null | undefined | false)[]): Markup =>
  list.filter(Boolean).join(' · ') as Markup;

function metaHTML(task: TaskRecord): Markup {
  const awaited =
    task.checkin && task.planWith && esc(t('v2.blocked.waiting', { what: String(task.planWith) }));
  return html`<span class="row-meta">${facts([esc(nowDayWord(task)), esc(catLabel(task.cat)), esc(taskSpan(task)), awaited, cutoffHTML(task)])}</span>`;
}

interface RowLook {
  /** The first row starts a session. */
  starts?: boolean;
  /** The time is what the next sitting would really run, not what the task is set to. */
  fitted?: boolean;
}

export const nowRowsHTML = (list: readonly TaskRecord[], { starts, fitted }: RowLook): Markup =>
  html`${list.map((task, i) => {
    const minutes = fitted ? sessionMinutes(task) : placeMinutes(task);
    const text = html`<span class="row-name">${nameHTML(task.name)}</span>${metaHTML(task)}`;
    const linked = taskLink(task) && (' has-link' as Markup);
    const go = starts && i === 0;
    const end =
      !task.checkin &&
      html`<span class="row-end num">${esc(fmtHm(minutes))}${go && icon('play', { size: 16, fill: true })}</span>`;
    const main = go
      ? html`<button type="button" class="row-go" ${press('beginNow')}><span class="row-main">${text}</span>${end}</button>`
      : html`<button type="button" class="row-main${linked}" aria-haspopup="dialog" ${press('taskTap', task.id)}>${text}</button>${end}`;
    return part(
      `n${task.id}`,
      html`<div class="row">${tickHTML(task)}${main}${listArrowHTML(task)}</div>${listUnderHTML(task)}`,
    );
  })}`;
