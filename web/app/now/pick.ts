// The one thing to do now: the task that comes first among those that fit, why it is that one, and its two answers.

import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { part } from '../frame/paint.ts';
import { queued } from '../tasks/queue.ts';
import { stepLineHTML } from '../tasks/steps.ts';
import { whyThis } from '../tasks/when.ts';
import { fiveHTML } from '../wellbeing/five.ts';
import { nowRowsHTML } from './rows.ts';

/** Whether the further reasons are unfolded. For the page only. */
let whyOpen = false;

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

/** The way to an own order, where there is something to order. */
const orderHTML = (): Markup =>
  queued().length > 1
    ? html`<button type="button" class="btn btn--tertiary btn--small" ${press('openOrderSheet')}>${esc(t('v2.order.open'))}</button>`
    : NONE;

/** Below what it is about: the last word in the card. */
const orderLineHTML = (): Markup => {
  const order = orderHTML();
  return order && html`<div class="pickmore">${order}</div>`;
};

const notNowHTML = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${press('moveIt')}>${esc(t('buttons.notNowMoveIt'))}</button>`;

/** The older suggestion: the row itself starts. */
export const nowFirstHTML = (task: TaskRecord): Markup =>
  html`<section class="region nowq nowq--now nowsug" data-id="${esc(task.id)}"><h2 class="section-h">${esc(t('v2.now.suggested'))}</h2>${nowRowsHTML([task], { starts: true, fitted: true })}<div class="acts">${notNowHTML()}${orderHTML()}</div></section>`;

/** Start and Not now are a pair: neither is the wrong answer. */
export const nowPickHTML = (task: TaskRecord): Markup =>
  html`<section class="region card nowpick nowsug" data-id="${esc(task.id)}"><h2 class="section-h">${esc(t('v2.now.suggested'))}</h2>
    ${nowRowsHTML([task], { fitted: true })}${part('why', whyHTML(task))}
    <div class="pair"><button type="button" class="btn btn--secondary" ${press('beginNow')}>${icon('play', { fill: true })}${esc(t('buttons.start'))}</button><button type="button" class="btn btn--secondary" ${press('moveIt')}>${icon('clock-clockwise')}${esc(t('buttons.notNow'))}</button></div>${stepLineHTML(task)}${fiveHTML(task)}${orderLineHTML()}</section>`;

type Edge = { name: string; mins: number };

/** Nothing can be finished before what comes next. */
export const nothingFits = ({ name, mins }: Edge): string =>
  t('v2.fit.nothingFits', { name: name || t('v2.fit.fixedThing'), time: fmtHm(Math.max(1, mins)) });

/** Said plainly, and nothing is offered to start. */
export const nothingFitsHTML = (edge: Edge): Markup =>
  html`<section class="notice notice--line nowsug"><p>${esc(nothingFits(edge))}</p></section>`;
