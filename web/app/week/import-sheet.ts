// The preview of calendar files: nothing of them lands in the week that wasn't ticked here.

import type { ImportGroup } from '../../lib/ics/timetable.ts';
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { CHECKED, esc, html, type Markup, on, press } from '../base/markup.ts';
import { icsDateLabel, plural, t, weekdayName } from '../base/words.ts';
import { save } from '../core/store.ts';
import { fixedLabel } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { type IcsCalendar, type IcsRow, icsCalOf, takeIn } from './import.ts';
import { refreshWeek } from './week-sheet.ts';

const ICS_MAX_BYTES = 4 * 1024 * 1024;
const ICS_MAX_FILES = 12;
/** For what is longer than a few words. */
const READ_MS = 5000;

interface Draft {
  cals: IcsCalendar[];
  /** Of all of them, so that a tick is known by one number. */
  rows: IcsRow[];
}
let icsDraft: Draft | null = null;

/** The system asks for files; choosing none does nothing. */
export function openIcsImport(): void {
  quietly(() => board.noteFeature?.('calendarFile'));
  if (!guard()) return;
  const input = document.createElement('input');
  input.type = 'file';
  input.multiple = true;
  input.accept = '.ics,text/calendar';
  input.addEventListener('change', () => void icsFromFiles([...(input.files ?? [])]));
  input.click();
}

async function readFile(file: File): Promise<IcsCalendar | 'bad' | 'none'> {
  if (file.size > ICS_MAX_BYTES) return 'bad';
  try {
    return icsCalOf(await file.text(), file.name.replace(/\.ics$/i, ''));
  } catch {
    return 'bad';
  }
}

export async function icsFromFiles(files: readonly File[]): Promise<void> {
  const cals: IcsCalendar[] = [];
  const left: ('bad' | 'none')[] = [];
  for (const file of files.slice(0, ICS_MAX_FILES)) {
    const read = await readFile(file);
    if (typeof read === 'string') left.push(read);
    else cals.push(read);
  }
  if (!cals.length) {
    if (left.length) toast(t(left.includes('bad') ? 'v2.ics.notCalendar' : 'v2.ics.none'), READ_MS);
    return;
  }
  if (left.length) toast(plural('v2.ics.skipped', left.length));
  icsShow(cals);
}

const chosen = (): number =>
  icsDraft?.rows.reduce((sum, row) => sum + (row.on && 'gs' in row ? row.gs.length : 0), 0) ?? 0;

const goLabel = (): string => plural('v2.ics.importN', chosen());

/** When its events are, on one line. */
function whenOf(gs: readonly ImportGroup[]): string {
  const [first] = gs as [ImportGroup];
  const time = t('v2.cal.span', { from: first.start, to: first.end });
  if (first.weekly)
    return plural('v2.ics.weekly', first.count, { day: weekdayName(first.day, 'long'), time });
  const count = gs.reduce((sum, g) => sum + g.count, 0);
  const date = icsDateLabel(gs.map((g) => g.first).sort()[0] as string);
  const same = gs.every((g) => g.start === first.start && g.end === first.end);
  return same ? plural('v2.ics.dated', count, { date, time }) : plural('v2.cal.timesFrom', count, { date });
}

function rowHTML(row: IcsRow, index: number): Markup {
  const lines: string[] = [];
  let name: string;
  if ('gs' in row) {
    const [first] = row.gs as [ImportGroup];
    const entry = first.entries[0];
    name = entry?.name ? fixedLabel(entry) : t('v2.calendars.busy');
    lines.push(whenOf(row.gs));
    if (row.gs.some((g) => g.assumed)) lines.push(t('v2.ics.assumed'));
    if (first.unsupported) lines.push(t('v2.ics.unsupported'));
  } else {
    name = row.a.name || t('v2.calendars.busy');
    lines.push(icsDateLabel(row.a.dates[0] as string), t('v2.ics.allDay'));
  }
  const box =
    'gs' in row
      ? html`<input type="checkbox"${row.on && (' checked' as Markup)} ${on('change', 'icsTick', index, CHECKED)}>`
      : html`<input type="checkbox" disabled>`;
  return html`<li><label class="check">${box}<span><b>${esc(name)}</b>${lines.map((line) => html`<small>${esc(line)}</small>`)}</span></label></li>`;
}

function titleOf({ cals }: Draft): string {
  const [first] = cals as [IcsCalendar];
  if (cals.length === 1) return plural('v2.ics.previewTitle', first.events, { name: first.name });
  return plural('v2.ics.previewMany', cals.length, {
    events: cals.reduce((sum, cal) => sum + cal.events, 0),
  });
}

function icsShow(cals: IcsCalendar[]): void {
  for (const [i, cal] of cals.entries()) for (const row of cal.rows) row.cal = i;
  icsDraft = { cals, rows: cals.flatMap((cal) => cal.rows) };
  const { rows } = icsDraft;
  const lists = cals.map((cal, i) => {
    const list = html`<ul class="icsrows">${rows.map((row, at) => row.cal === i && rowHTML(row, at))}</ul>`;
    return cals.length > 1
      ? html`<section><h3 class="section-h">${esc(cal.name)}</h3>${list}</section>`
      : list;
  });
  closeOverlay('ics');
  mountSheet(
    'ics',
    html`<section class="sheet sheet--framed" id="icssheet" aria-labelledby="icst"><span class="grab"></span>
    <div class="sheet-head"><h2 id="icst">${esc(titleOf(icsDraft))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p class="fnote">${esc(t('v2.ics.importNote'))}</p>${lists}</div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="icsgo"${!chosen() && (' disabled' as Markup)} ${press('icsCommit')}>${esc(goLabel())}</button></div></section>`,
  );
}

export function icsTick(index: number, ticked: boolean): void {
  const row = icsDraft?.rows[index];
  const button = document.getElementById('icsgo') as HTMLButtonElement | null;
  if (!row || !button) return;
  row.on = ticked;
  button.disabled = !chosen();
  button.textContent = goLabel();
}

export function icsCommit(): void {
  if (!icsDraft || !guard()) return;
  // As many as the button said: a series is one, however many entries it takes.
  const count = chosen();
  const { replaced } = takeIn(icsDraft.cals);
  icsDraft = null;
  save();
  closeOverlay('ics');
  board.haptic?.(10);
  const said = plural('v2.ics.done', count);
  if (replaced) toast(`${said} ${t('v2.ics.replaced')}`, READ_MS);
  else toast(said);
  refreshWeek();
  board.refreshCalSheet?.();
  render();
  board.remindAll?.();
}
