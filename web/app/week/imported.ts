// The imported calendars in the sheet of calendars, and taking one out.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import type { CalSource } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { fixedDone } from './remove.ts';
import { calSources, sourceCount, sourceEntries, sourceName } from './sources.ts';
import { refreshWeek } from './week-sheet.ts';

function rowHTML(source: CalSource): Markup {
  const date =
    source.importedAt &&
    new Date(source.importedAt).toLocaleDateString(uiLocale(), {
      day: 'numeric',
      month: 'short',
      year: 'numeric',
    });
  // Without a date of import the first fact is empty and filtered out, so the dot stands only
  // between two facts.
  const facts = [
    date && t('v2.cal.importedOn', { date }),
    plural('v2.cal.sessions', sourceCount(source.id)),
  ].filter(Boolean);
  // A source whose `v` is not 2 gets one more line, about importing it again.
  const old = source.v !== 2 && html`<span class="row-meta">${esc(t('v2.cal.reimportZone'))}</span>`;
  return html`<li class="row" data-id="${esc(source.id)}"><div class="row-main"><span class="row-name">${esc(sourceName(source))}</span><span class="row-meta">${esc(facts.join(' · '))}</span>${old}</div><button type="button" class="btn btn--tertiary btn--small" ${press('askDropSource', source.id)}>${esc(t('v2.cal.remove'))}</button></li>`;
}

/**
 * Without sources there is no section at all, so no heading stands over an empty list.
 */
export function importedSectionHTML(): Markup {
  const sources = calSources();
  if (!sources.length) return NONE;
  return html`<section class="region"><h3 class="section-h">${esc(t('v2.cal.imported'))}</h3><ul>${sources.map(rowHTML)}</ul></section>`;
}

const sourceOf = (id: string) => calSources().find((s) => s.id === id);

/** Asked once: it takes a whole term out of the week. */
export function askDropSource(id: string): void {
  // With the guard closed, or the calendar gone since the list was drawn, nothing opens.
  const source = guard() ? sourceOf(id) : null;
  if (!source) return;
  mountSheet(
    'calrm',
    () => html`<section class="sheet" id="calrmsheet" aria-labelledby="calrmt"><span class="grab"></span><h2 id="calrmt">${esc(t('v2.cal.removeTitle', { name: sourceName(source) }))}</h2><p>${esc(plural('v2.cal.removeBody', sourceCount(id)))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('dropSource', id)}>${esc(t('v2.cal.remove'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'calrm')}>${esc(t('v2.cal.keep'))}</button></div></section>`,
  );
}

/**
 * Takes out the entries and their source together, then redraws, then offers the way back. The
 * removed objects live on in the undo function.
 */
export function dropSource(id: string): void {
  const source = guard() ? sourceOf(id) : null;
  if (!source) return;
  // Counted before the entries leave the week, because the message below names the number after
  // they have gone.
  const count = sourceCount(id);
  const gone = sourceEntries(id);
  S.timetable = S.timetable.filter((e) => !gone.includes(e));
  S.calSources = calSources().filter((s) => s !== source);
  closeOverlay('calrm');
  fixedDone();
  board.refreshCalSheet?.();
  offerUndo(plural('v2.cal.removed', count), () => {
    // Undo adds to the week as it is by then, rather than putting the old list back, so what was
    // added meanwhile stays. Entries whose id is there again are passed over.
    const there = new Set(S.timetable.map((e) => e.id));
    S.timetable.push(...gone.filter((e) => !there.has(e.id)));
    // Put back only if no source has this id by now, or the calendar would be listed twice.
    if (!sourceOf(id)) calSources().push(source);
    refreshWeek();
    board.refreshCalSheet?.();
    board.remindAll?.();
  });
}
