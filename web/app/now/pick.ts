// The one thing to do now: the task that comes first among those that fit, why it is that one, and its two answers.
import { fmtHm } from '../base/clock.ts';
import { dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { catLabel, type TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { taskLink } from '../tasks/links.ts';
import { listArrowHTML, listUnderHTML } from '../tasks/lists.ts';
import { planDay } from '../tasks/measures.ts';
import { fitMinutes, queued } from '../tasks/queue.ts';
import { tickHTML } from '../tasks/row.ts';
import { taskSpan } from '../tasks/timed.ts';
import { fmtWindow, whyThis } from '../tasks/when.ts';

/** Whether the further reasons are unfolded. For the page only. */
let whyOpen = false;

/** Which day a task is for. */
function nowDayWord(task: TaskRecord): string {
  const day = planDay(task);
  const n = dayDiffStr(todayStr(), day);
  if (n <= 0) return t('common.today');
  if (n === 1) return t('common.tomorrow');
  return weekdayName(weekdayOf(day), 'long');
}

function metaHTML(task: TaskRecord): Markup {
  const cutoff = fmtWindow(task)?.txt;
  const said = [nowDayWord(task), catLabel(task.cat), taskSpan(task), cutoff].filter((x): x is string => !!x);
  return html`<span class="row-meta">${esc(said.join(' · '))}</span>`;
}

function rowHTML(task: TaskRecord): Markup {
  const linked = taskLink(task) && (' has-link' as Markup);
  return html`<div class="row">${tickHTML(task)}<button type="button" class="row-main${linked}" aria-haspopup="dialog" ${press('taskTap', task.id)}><span class="row-name">${esc(task.name)}</span>${metaHTML(task)}</button><span class="row-end num">${esc(fmtHm(fitMinutes(task)))}</span>${listArrowHTML(task)}</div>${listUnderHTML(task)}`;
}

function whyHTML(task: TaskRecord): Markup {
  const [first = '', ...more] = whyThis(task);
  const ask =
    more.length > 0 &&
    html`<button type="button" class="btn btn--tertiary btn--small" aria-expanded="${esc(String(whyOpen))}" aria-controls="nowwhy" ${press('toggleWhy')}>${esc(t('v2.redesign.why.title'))}</button>`;
  const list =
    more.length > 0 &&
    html`<ul class="whys" id="nowwhy"${!whyOpen && (' hidden' as Markup)}>${more.map((line) => html`<li>${esc(line)}</li>`)}</ul>`;
  return html`<p class="why" id="nowreason">${icon('lightbulb', { size: 18 })}<span>${esc(first)}</span>${ask}</p>${list}`;
}

export function toggleWhy(): void {
  whyOpen = !whyOpen;
  const list = document.getElementById('nowwhy');
  if (list) list.hidden = !whyOpen;
  document.querySelector('[aria-controls="nowwhy"]')?.setAttribute('aria-expanded', String(whyOpen));
}

/** Start and Not now are a pair: neither is the wrong answer. */
export function nowPickHTML(task: TaskRecord): Markup {
  const order =
    queued().length > 1 &&
    html`<button type="button" class="btn btn--tertiary btn--small" ${press('openOrderSheet')}>${esc(t('v2.order.open'))}</button>`;
  return html`<section class="region card nowpick nowsug"><h2 class="section-h">${esc(t('v2.now.suggested'))}</h2>
    ${part('row', rowHTML(task))}${part('why', whyHTML(task))}
    <div class="pair"><button type="button" class="btn btn--secondary" ${press('beginNow')}>${icon('play', { fill: true })}${esc(t('buttons.start'))}</button><button type="button" class="btn btn--secondary" ${press('moveIt')}>${icon('clock-clockwise')}${esc(t('buttons.notNow'))}</button></div>${order}</section>`;
}

/** Nothing can be finished before what comes next: said plainly, and nothing is offered to start. */
export function nothingFitsHTML(edge: { name: string; mins: number }): Markup {
  const name = edge.name || t('v2.fit.fixedThing');
  const say = t('v2.fit.nothingFits', { name, time: fmtHm(Math.max(1, edge.mins)) });
  return html`<section class="notice notice--line nowsug"><p>${esc(say)}</p></section>`;
}

export const nothingQueuedHTML = (open: boolean): Markup =>
  open ? NONE : html`<p class="empty nowsug">${esc(t('v2.now.emptyPlus'))}</p>`;
