// Whether the work for the nearest deadline fits into the days before it.
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { fitLine, nearestDeadline } from '../tasks/readiness.ts';

/**
 * Only the list is cut: of eleven tasks eight are named, while the sums and the bar stay as
 * `nearestDeadline` gave them.
 */
const TASKS_SHOWN = 8;

/**
 * `Intl` wants a fraction, so 45 goes in as 0.45. Where `quietly` yields nothing, the bare number
 * with its sign is taken.
 */
const percent = (pct: number): string =>
  quietly(() => new Intl.NumberFormat(uiLocale(), { style: 'percent' }).format(pct / 100)) ?? `${pct}%`;

const open = (task: TaskRecord, text: string): Markup =>
  html`<button type="button" class="ready-task" aria-haspopup="dialog" ${press('openTaskActions', task.id)}>${esc(text)}</button>`;

export function readinessHTML(): Markup {
  const ready = nearestDeadline();
  if (!ready || ready.total <= 0) return NONE;
  const { group, name, daysLeft, done, total, pct } = ready;
  const title = name || t('v2.ready.thisDeadline');
  // One task alone makes the heading its button, and no list follows; with several the heading is
  // plain text and the buttons are in the list.
  const only = group.length === 1 && group[0];
  const when = daysLeft
    ? t('v2.ready.inDays', { days: plural('v2.insights.daysN', daysLeft) })
    : t('v2.ready.dueToday');
  const of = t('v2.ready.doneOf', { done: fmtHm(done), total: fmtHm(total) });
  const tasks =
    group.length > 1 &&
    html`<ul>${group.slice(0, TASKS_SHOWN).map((task) => html`<li>${open(task, task.name)}</li>`)}</ul>`;
  // The width stops at 100, the label does not: 130 fills the bar and is read out as 130%.
  return html`<div class="ready"><h3 class="row-name">${only ? open(only, title) : esc(title)}</h3><p class="fnote">${esc(`${when} · ${of}`)}</p><span class="bar" role="img" aria-label="${esc(percent(pct))}"><span style="inline-size: ${Math.min(100, pct)}%"></span></span><p>${esc(fitLine(ready))}</p>${tasks}</div>`;
}
