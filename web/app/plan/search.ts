// The search of the Plan screen. While something is typed its answers take the screen's place.
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { EVENT, esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { clockText, plural, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { type FoundRow, planSearch, searchWords } from './find.ts';
import { pdayDate } from './timeline.ts';

/**
 * Keeps what is typed into the Plan screen's search field and draws the rows that match it. The
 * text lives in planQuery rather than in the field, so a redraw can fill the field again and build
 * the answers from the same words. Typing stores the text and puts off the redraw, while clearing
 * redraws at once. paintPlanSearch tells the main element by an attribute whether there is
 * anything to search for, so that has to be set again after the text changes.
 */
const QUERY_MAX = 80;
/** Quiet time after the last key before the answers are drawn again. */
const SEARCH_WAIT_MS = 180;

/** For the life of the page. */
let planQuery = '';
/**
 * The redraw that is still waiting, if there is one. Typing replaces it and clearing drops it.
 */
let planSearchTimer: ReturnType<typeof setTimeout> | undefined;

export function searchDayLabel(day: Day | ''): string {
  if (!day) return t('v2.search.noDate');
  if (day === todayStr()) return t('common.today');
  return pdayDate(day, { weekday: 'short', day: 'numeric', month: 'short' });
}

const KIND = {
  task: 'v2.search.kindTask',
  done: 'v2.search.kindDone',
  fixed: 'v2.search.kindFixed',
} as const;

function rowHTML({ kind, done, id, name, place, day, at, end }: FoundRow): Markup {
  // A span needs both ends. With a start alone the start is shown, and with neither the clock is
  // left out of the row.
  const clock = at && end ? t('v2.cal.span', { from: at, to: end }) : at;
  const inner = html`<span class="found-when">${esc(searchDayLabel(day))}${clock && html`<small class="num">${esc(clockText(clock))}</small>`}</span><span class="row-main"><span class="row-name">${esc(name)}</span>${place && html`<span class="row-meta">${esc(place)}</span>`}</span><span class="row-end">${esc(t(KIND[done ? 'done' : kind]))}</span>`;
  const over = kind === 'done' || done;
  // The kind alone decides what opens: a fixed row that is done reads as done but still opens as a
  // fixed thing of its day.
  const act = kind === 'fixed' ? press('openFixed', id, day) : press('openTaskActions', id);
  return html`<li><button type="button" class="row found${over && (' is-done' as Markup)}" aria-haspopup="dialog" ${act}>${inner}</button></li>`;
}

function planSearchResultsHTML(): Markup {
  // Text that yields no words gets no answers, and no "nothing found" line either.
  if (!searchWords(planQuery).length) return NONE;
  const rows = planSearch(planQuery);
  if (!rows.length) return html`<p class="empty">${esc(t('v2.search.none', { q: planQuery.trim() }))}</p>`;
  return html`<p class="fnote">${esc(plural('v2.search.count', rows.length))}</p><ul>${rows.map(rowHTML)}</ul>`;
}

export const planSearchHTML = (): Markup =>
  html`<div class="plansearch" role="search"><input class="input" id="plansearch" type="text" inputmode="search" enterkeyhint="search" autocomplete="off" maxlength="${QUERY_MAX}" placeholder="${esc(t('v2.search.placeholder'))}" aria-label="${esc(t('v2.search.label'))}" value="${esc(planQuery)}" ${on('input', 'planSearchInput', VALUE)} ${on('keydown', 'planSearchKey', EVENT)}><button type="button" class="btn-icon" aria-label="${esc(t('v2.search.clear'))}"${!planQuery && (' hidden' as Markup)} ${press('planSearchClear')}>${icon('x', { size: 16 })}</button></div><div id="planresults" aria-live="polite">${part('results', planSearchResultsHTML())}</div>`;

/** While answers stand, the rest of the screen steps aside. */
export function paintPlanSearch(): void {
  // The same test as for the answers. If the two differed, the screen could step aside with
  // nothing to take its place.
  const searching = searchWords(planQuery).length > 0;
  document.getElementById('main')?.toggleAttribute('data-searching', searching);
}

export function planSearchInput(typed: string): void {
  planQuery = typed.slice(0, QUERY_MAX);
  clearTimeout(planSearchTimer);
  // Keys at 0, 100 and 200 ms lead to one redraw, at 380 ms.
  planSearchTimer = setTimeout(render, SEARCH_WAIT_MS);
}

/** Escape leaves the answers, and the plan is back. */
export function planSearchKey(event: Event): void {
  // With nothing typed, Escape is left alone for whatever else listens to it.
  if (!planQuery || (event as KeyboardEvent).key !== 'Escape') return;
  event.preventDefault();
  planSearchClear();
}

export function planSearchClear(): void {
  planQuery = '';
  clearTimeout(planSearchTimer);
  const box = document.getElementById('plansearch') as HTMLInputElement | null;
  // Focus goes back to the field because the clear button is hidden once the text is empty.
  if (box) {
    box.value = '';
    box.focus();
  }
  render();
}
