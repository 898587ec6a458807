// The one door through which calendars come into the week.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { guard } from '../frame/lock.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { feedsSectionHTML, loadFeeds } from './feeds.ts';
import { importedSectionHTML } from './imported.ts';

/**
 * Puts file import, the imported calendars, the calendar links and whatever section the board
 * offers into one sheet. Opening passes the lock first, draws at once from what is already held,
 * and only then asks for fresh data. A later change repaints the body alone, inside the frame that
 * was mounted.
 */
const calSheetBody = (): Markup => html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="calt">${esc(t('v2.plan.linkCalendar'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
  <div class="sheet-body"><button type="button" class="btn btn--secondary btn--full" ${press('openIcsImport')}>${esc(t('v2.ics.import'))}</button>${importedSectionHTML()}${feedsSectionHTML()}${board.calendarsSectionHTML?.()}</div>`;

export function openCalendarSheet(): void {
  if (!guard()) return;
  mountSheet(
    'cal',
    () =>
      html`<section class="sheet sheet--framed" id="calsheet" aria-labelledby="calt">${calSheetBody()}</section>`,
  );
  // Not awaited, because the sheet already stands. When the request fails, the links held before
  // stay on show.
  loadFeeds().catch(() => undefined);
  board.loadCalendars?.().catch(() => undefined);
}

/** Draws the open sheet anew. For whatever changes the calendars in it. */
export function refreshCalSheet(): void {
  if (openPanel('cal')) repaintSheet('cal', () => calSheetBody());
}
