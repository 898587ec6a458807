// Small pieces of Tolvek with invented work in them, for the cards of the intro.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { t, weekdayName } from '../base/words.ts';
import { catLabel } from '../core/task.ts';
import { startPay } from '../rewards/pay.ts';

/**
 * An empty `cls` makes the condition yield an empty string, so the row then carries no class
 * attribute at all.
 */
const row = (name: string, end: string, cls = ''): Markup =>
  html`<li${cls && html` class="${esc(cls)}"`}><span>${esc(name)}</span><b class="num">${esc(end)}</b></li>`;
const list = (rows: Markup[], note: string): Markup =>
  html`<ul>${rows}</ul><p class="fnote">${esc(note)}</p>`;
/**
 * Short weekday names come from the same word source as the rest, so the samples follow the
 * reader's language.
 */
const day = (weekday: number): string => weekdayName(weekday, 'short');

/**
 * The value is used twice, as the printed figure and as the width of the bar in percent, so it has
 * to lie between 0 and 100: 62 prints "62" over a bar filled to 62%.
 */
const score = (name: string, value: number): Markup =>
  html`<li><span>${esc(name)}</span><b class="num">${value}</b><span class="bar"><span style="inline-size: ${value}%"></span></span></li>`;

/**
 * Each entry is a function and not finished markup, so its words are looked up when a card is
 * drawn. `satisfies` checks the shape but keeps the literal keys, which `SampleKind` is built
 * from.
 */
const SAMPLES = {
  now: () =>
    html`<p class="fnote">${esc(catLabel('Study'))}</p><p class="row-name">${esc(t('demo.taskName'))}</p><p>${esc(t('demo.taskWhy'))}</p><span class="btn btn--secondary">${icon('play', { fill: true })}${esc(t('demo.startButton'))}</span>`,
  // The amounts come from `startPay` itself, so the card moves along when the pay rules change.
  // Both are rounded because the card shows whole numbers.
  start: () => {
    const { coins, xp } = startPay(25, null, false);
    return html`<p class="row-name">${esc(t('demo.taskName'))}</p><p class="pays"><b>${icon('coin', { fill: true })}+${Math.round(coins)}</b> <b>${esc(t('demo.xp', { n: Math.round(xp) }))}</b></p><p class="fnote">${esc(t('guide.paidOnStarting'))}</p>`;
  },
  block: () =>
    list(
      ['Instagram', 'YouTube', 'Reddit'].map((name) => row(name, t('v2.tour.shut'))),
      t('guide.untilSessionEnds'),
    ),
  // `i` counts from 0 while the weekdays count from 1: index 1 is weekday 2 and gets the text of
  // its own, and weekdays 1 and 3 share the other.
  plan: () =>
    html`<p>“${esc(t('v2.tour.planSaid'))}”</p>${icon('caret-down')}<ul>${[1, 2, 3].map((weekday, i) => row(day(weekday), t(i === 1 ? 'v2.tour.planTue' : 'v2.tour.planMon')))}</ul>`,
  // The missed day stands faded above the arrow. Below it the two days after it each grow from 3h
  // to 3h 40, so the missed time is seen shared out.
  miss: () =>
    html`<ul>${row(day(3), t('guide.nothingHappened'), 'faded')}</ul>${icon('caret-down')}${list([row(day(4), '3h → 3h 40'), row(day(5), '3h → 3h 40')], t('guide.spreadNotPiled'))}`,
  grow: () =>
    list(
      [
        row(t('demo.hours'), '41h 20'),
        row(t('demo.subject'), t('demo.level')),
        row(t('demo.comebacks'), '12', 'gold'),
      ],
      t('guide.comingBackHardest'),
    ),
  scores: () =>
    html`<ul>${score(t('demo.momentum'), 62)}${score(t('demo.recovery'), 78)}${score(t('demo.depth'), 55)}</ul><p class="fnote">${esc(t('guide.lowNumberHeadroom'))}</p>`,
  help: () =>
    html`<p class="titled row-name">${esc(weekdayName(3, 'long'))} ${icon('question')}</p><p class="fnote">${esc(t('guide.onEveryPage'))}</p>`,
} as const satisfies Record<string, () => Markup>;

export type SampleKind = keyof typeof SAMPLES;

/**
 * `kind` is a key of `SAMPLES`, so the lookup always finds a function, and a new sample needs
 * nothing changed here.
 */
export const tourDemo = (kind: SampleKind): Markup =>
  html`<div class="card sample" data-kind="${esc(kind)}">${SAMPLES[kind]()}</div>`;

export const beforeAfterHTML = (before: string, after: string): Markup =>
  html`<div class="card sample"><p class="fnote">${esc(t('nav.now'))}</p><p>${esc(before)}</p>${icon('caret-down')}<p class="fnote">${esc(t('onboarding.withTolvek'))}</p><p><b>${esc(after)}</b></p></div>`;
