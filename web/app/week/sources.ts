// Imported calendar files. Each is a source, so that a whole term can be listed, renewed and taken out as one thing.
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { type CalSource, calSourceOf, type TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { guard } from '../frame/lock.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { offerUndo } from '../tasks/undo.ts';
import { fixedDone } from './remove.ts';
import { refreshWeek } from './week-sheet.ts';

const TEXT_MAX = 80;
const SESSIONS_MAX = 401;

/** The live list. */
export function calSources(): CalSource[] {
  if (!Array.isArray(S.calSources)) S.calSources = [];
  return S.calSources;
}

export const sourceEntries = (id: string): TimetableEntry[] =>
  S.timetable.filter((e) => e.source === 'ics' && calSourceOf(e).id === id);

const newId = () =>
  `ics${Date.now().toString(36)}${Math.floor(Math.random() * 36 ** 4)
    .toString(36)
    .padStart(4, '0')}`;

/** The source that holds most of a file's events already, else a new one. Names say nothing: two calendars can share one. */
export function sourceForImport(uids: ReadonlySet<string>): string {
  let best = { id: '', count: 0 };
  for (const { id } of calSources()) {
    const count = sourceEntries(id).filter((e) => e.uid && uids.has(e.uid)).length;
    if (count > best.count) best = { id, count };
  }
  return best.id || newId();
}

const label = (text: string | null): string | null => text?.trim().slice(0, TEXT_MAX).trim() || null;

/** Written at every import. The caller saves. */
export function noteSource(id: string, name: string | null, file: string | null): void {
  const sources = calSources();
  const row: CalSource = {
    id,
    kind: 'ics',
    name: label(name),
    file: label(file),
    importedAt: Date.now(),
    v: 2,
  };
  const at = sources.findIndex((s) => s.id === id);
  if (at < 0) sources.push(row);
  else sources[at] = row;
}

/** How many times an entry stands ahead, today included. */
export function sessionsIn(e: TimetableEntry): number {
  const today = todayStr();
  if (e.date) return e.date >= today ? 1 : 0;
  if (!e.from || !e.until) return 1;
  let count = 0;
  for (let on = e.from; on <= e.until && count < SESSIONS_MAX; on = addDayStr(on, 7))
    if (on >= today && !e.skip?.includes(on)) count++;
  return count;
}

export const sourceCount = (id: string): number =>
  sourceEntries(id).reduce((sum, e) => sum + sessionsIn(e), 0);

export const sourceName = (source: CalSource): string => source.name ?? t('v2.cal.importedUnnamed');

function rowHTML(source: CalSource): Markup {
  const date =
    source.importedAt &&
    new Date(source.importedAt).toLocaleDateString(uiLocale(), {
      day: 'numeric',
      month: 'short',
      year: 'numeric',
    });
  const facts = [
    date && t('v2.cal.importedOn', { date }),
    plural('v2.cal.sessions', sourceCount(source.id)),
  ].filter(Boolean);
  const old = source.v !== 2 && html`<span class="row-meta">${esc(t('v2.cal.reimportZone'))}</span>`;
  return html`<li class="row" data-id="${esc(source.id)}"><div class="row-main"><span class="row-name">${esc(sourceName(source))}</span><span class="row-meta">${esc(facts.join(' · '))}</span>${old}</div><button type="button" class="btn btn--tertiary btn--small" ${press('askDropSource', source.id)}>${esc(t('v2.cal.remove'))}</button></li>`;
}

export function importedSectionHTML(): Markup {
  const sources = calSources();
  if (!sources.length) return NONE;
  return html`<section class="region"><h3 class="section-h">${esc(t('v2.cal.imported'))}</h3><ul>${sources.map(rowHTML)}</ul></section>`;
}

const sourceOf = (id: string) => calSources().find((s) => s.id === id);

/** Asked once: it takes a whole term out of the week. */
export function askDropSource(id: string): void {
  const source = guard() ? sourceOf(id) : null;
  if (!source) return;
  mountSheet(
    'calrm',
    html`<section class="sheet" id="calrmsheet" aria-labelledby="calrmt"><span class="grab"></span><h2 id="calrmt">${esc(t('v2.cal.removeTitle', { name: sourceName(source) }))}</h2><p>${esc(plural('v2.cal.removeBody', sourceCount(id)))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('dropSource', id)}>${esc(t('v2.cal.remove'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'calrm')}>${esc(t('v2.cal.keep'))}</button></div></section>`,
  );
}

export function dropSource(id: string): void {
  const source = guard() ? sourceOf(id) : null;
  if (!source) return;
  const count = sourceCount(id);
  const gone = sourceEntries(id);
  S.timetable = S.timetable.filter((e) => !gone.includes(e));
  S.calSources = calSources().filter((s) => s !== source);
  closeOverlay('calrm');
  fixedDone();
  board.refreshCalSheet?.();
  offerUndo(plural('v2.cal.removed', count), () => {
    const there = new Set(S.timetable.map((e) => e.id));
    S.timetable.push(...gone.filter((e) => !there.has(e.id)));
    if (!sourceOf(id)) calSources().push(source);
    refreshWeek();
    board.refreshCalSheet?.();
    board.remindAll?.();
  });
}
