// The one card that wellbeing has on Now, and the words its cards share.

import { weekdayOf } from '../base/days.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { nameList, t, weekdayName } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { TaskRecord } from '../core/task.ts';

/** A button of a card. `does`: as `press(…)` gives it. */
export const wbBtn = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${does}>${esc(label)}</button>`;

/**
 * `kind` says what sort of card it is, `id` what it asks about, where there can be several of a kind; `body` stands
 * between the title and the answers, `after` below them. The card is called by its title: whoever comes to an answer by
 * Tab hears what is asked.
 */
export const wbCard = (
  kind: string,
  title: string,
  body: Markup,
  answers: readonly Markup[],
  after?: Markup,
  id = kind,
): Markup =>
  html`<section class="notice" data-wb="${esc(kind)}" data-id="${esc(id)}" aria-label="${esc(title)}"><p><b>${esc(title)}</b></p>${body}<div class="acts">${answers}</div>${after}</section>`;

export const wbNote = (text: string): Markup => html`<p class="fnote">${esc(text)}</p>`;

/** What stands under a fold's title in Settings. */
export const wbBlock = (control: Markup, ...notes: string[]): Markup =>
  html`<div class="field">${control}${notes.map(wbNote)}</div>`;

/** The weekday of a date. */
export const wbDay = (day: Day): string => weekdayName(weekdayOf(day), 'long');

const NAMED = 4;

/** Up to four names as one phrase, and how many more there are. */
export function wbNames(tasks: readonly TaskRecord[]): string {
  const names = tasks.slice(0, NAMED).map((task) => task.name);
  const more = tasks.length - NAMED;
  return nameList(more > 0 ? [...names, t('v2.message.andMore', { count: more })] : names);
}
