// Periods from before the calendar, as far as somebody remembers them: the estimate is better from the first day on.

import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { own } from '../base/records.ts';
import { plural, t } from '../base/words.ts';
import { CYC_OPEN_MAX, cyc, cycleOn, startsOf } from '../core/cycle.ts';
import type { Day } from '../core/plain.ts';
import type { CycleRecord } from '../core/records/wellbeing.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { type Flow, flowHTML, type Symptom, setCycle, symptomsHTML, toggled } from './cycle.ts';
import { cycleRedraw, openCycle } from './cycle-sheet.ts';

/**
 * Gathers remembered periods as rows of a form and puts them into the cycle record in one go.
 * Opening the sheet sets cycRows to one blank row; the handlers then replace rows in it by their
 * index, and apart from the date handler they draw the sheet again from it. Saving gives the rows
 * to cycleRowsApply, which works out a new record without touching state, and passes that to
 * setCycle. Until then the record stays as it was, so leaving the sheet earlier writes nothing.
 */
export interface PastPeriod {
  start: Day | '';
  end: Day | '';
  flow: Flow;
  sym: readonly string[];
}

interface Row extends PastPeriod {
  /** Its fields are known by it: a row that goes takes only its own along. */
  key: number;
}

let cycRows: readonly Row[] = [];
let rowsMade = 0;

/**
 * The counter only goes up, so the key of a dropped row does not come back and field ids such as
 * cycstart3 stay unique. Empty strings and flow 0 stand for nothing given.
 */
function blankRow(): Row {
  rowsMade++;
  return { key: rowsMade, start: '', end: '', flow: 0, sym: [] };
}

/** Puts the periods into the record. One without a first day that has been is none, and a last day must fit its first. */
export function cycleRowsApply(
  rows: readonly PastPeriod[],
  record: CycleRecord,
  today: Day,
): { record: CycleRecord; count: number } {
  // Copies are filled from here on, so the record passed in is not changed. The set keeps a first
  // day that is already noted from being there twice.
  const starts = new Set(startsOf(record));
  const ends = { ...record.ends };
  const flow = { ...record.flow };
  const sym = { ...record.sym };
  // Days are written year first, so comparing them as text compares the dates. Today itself counts
  // as a day that has been.
  const been = (day: Day | ''): day is Day => validDay(day) && day <= today;
  const usable = rows.filter((row) => been(row.start));
  for (const { start, end, ...row } of usable) {
    starts.add(start);
    // Both the first and the last day count: 2026-02-01 to 2026-02-14 differ by 13 and make 14
    // days. An end that is empty, yet to come or before its start gives 0, and the row goes on as
    // a first day alone.
    const days = been(end) && end >= start ? dayDiffStr(start, end) + 1 : 0;
    const fits = days > 0 && days <= CYC_OPEN_MAX;
    if (fits) ends[start] = end;
    // With a fitting end the flow goes on every day of the period, otherwise on the first day
    // alone. Flow 0 ends the loop at once, so levels noted earlier stay.
    for (let i = 0; row.flow && i < (fits ? days : 1); i++) flow[addDayStr(start, i)] = row.flow;
    // Symptoms are remembered for the period as a whole and go on its first day, joined with those
    // already there.
    if (row.sym.length) sym[start] = [...new Set([...(own(sym, start) ?? []), ...row.sym])];
  }
  // The count is of usable rows, not of new starts: two rows with the same first day count as 2.
  return { record: { ...record, starts: [...starts].sort(), ends, flow, sym }, count: usable.length };
}

/**
 * Handlers get the row's place, ids get its key. A place changes when an earlier row goes, so the
 * rows must be drawn again after a drop.
 */
function cycleRowHTML(row: Row, i: number): Markup {
  const date = (what: 'start' | 'end', label: string) =>
    html`<label><span>${esc(label)}</span><input class="input" type="date" id="cyc${esc(what)}${row.key}" max="${esc(todayStr())}" value="${esc(row[what])}" ${on('change', 'cycleRowSet', i, what, VALUE)}></label>`;
  const title = t('v2.cycle3.rowN', { n: i + 1 });
  // A single row has no button to remove it, so the form keeps at least one.
  const remove =
    cycRows.length > 1 &&
    html`<button type="button" class="btn btn--tertiary btn--small" ${press('cycleRowDrop', i)}>${esc(t('v2.cycle3.remove'))}</button>`;
  return html`<fieldset class="cycrow" data-id="${row.key}"><legend class="section-h">${esc(title)}</legend><div class="fieldrow">${date('start', t('v2.cycle3.start'))}${date('end', t('v2.cycle3.end'))}</div>
    ${flowHTML(row.flow, (level) => press('cycleRowFlow', i, level))}${symptomsHTML(row.sym, (id) => press('cycleRowSym', i, id))}${remove}</fieldset>`;
}

const sheetHTML = (title: string, said: string, body: Markup, foot: Markup): Markup =>
  html`<span class="grab"></span><div class="sheet-head"><h2 id="cycsett">${esc(title)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'cycset')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(said)}</p>${body}</div><div class="sheet-foot">${foot}</div>`;

const fullBtn = (kind: string, label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--${esc(kind)} btn--full" ${does}>${esc(label)}</button>`;

/**
 * Other redraws pass no fault, so the message of a failed save goes away with the next of them.
 */
const cycleSetupHTML = (fault = ''): Markup =>
  sheetHTML(
    t('v2.cycle3.setT'),
    t('v2.cycle3.setB'),
    html`<div class="setlist">${cycRows.map(cycleRowHTML)}</div>${fullBtn('secondary', t('v2.cycle3.addAnother'), press('cycleRowAdd'))}<p class="msg msg--error" role="alert">${esc(fault)}</p>`,
    html`${fullBtn('primary', t('v2.cycle3.save'), press('cycleRowsSave'))}${fullBtn('tertiary', t('v2.cycle3.idk'), press('cycleIdk'))}`,
  );

/**
 * Rows typed in an earlier opening and not saved are gone, as the list starts over.
 */
export function openCycleSetup(): void {
  if (!cycleOn()) return;
  cycRows = [blankRow()];
  mountSheet(
    'cycset',
    () =>
      html`<section class="sheet sheet--framed" id="cycsetsheet" aria-labelledby="cycsett">${cycleSetupHTML()}</section>`,
  );
}

/**
 * Without a row the selector matches nothing, and the focus stays where it is.
 */
const focusStart = (row: Row | undefined): void =>
  openPanel('cycset')?.querySelector<HTMLElement>(`#cycstart${row?.key}`)?.focus();

/**
 * The callback gets the row as it is now, which toggling a symptom needs. An index without a row
 * changes nothing.
 */
function change(i: number, said: (row: Row) => Partial<PastPeriod>): void {
  cycRows = cycRows.map((row, at) => (at === i ? { ...row, ...said(row) } : row));
}

/** Kept as it is typed, and never drawn again under the fingers. */
export const cycleRowSet = (i: number, what: 'start' | 'end', day: string): void =>
  change(i, () => ({ [what]: day }));

export function cycleRowFlow(i: number, flow: Flow): void {
  change(i, () => ({ flow }));
  repaintSheet('cycset', () => cycleSetupHTML());
}

export function cycleRowSym(i: number, id: Symptom): void {
  change(i, ({ sym }) => ({ sym: toggled(sym, id) }));
  repaintSheet('cycset', () => cycleSetupHTML());
}

export function cycleRowAdd(): void {
  cycRows = [...cycRows, blankRow()];
  repaintSheet('cycset', () => cycleSetupHTML());
  // The new field exists only after the redraw, so the focus comes last.
  focusStart(cycRows.at(-1));
}

export function cycleRowDrop(i: number): void {
  const left = cycRows.filter((_, at) => at !== i);
  cycRows = left.length ? left : [blankRow()];
  repaintSheet('cycset', () => cycleSetupHTML());
}

export function cycleRowsSave(): void {
  const { record, count } = cycleRowsApply(cycRows, cyc(), todayStr());
  // With no usable first day nothing is written: the rows stay as typed, the message appears and
  // the focus goes to the first row.
  if (!count) {
    repaintSheet('cycset', () => cycleSetupHTML(t('v2.cycle3.needStart')));
    focusStart(cycRows[0]);
    return;
  }
  // The record must be set before the calendar is drawn below, since that reads it.
  setCycle(record);
  closeOverlay('cycset');
  toast(plural('v2.cycle3.saved', count));
  render();
  // With what was noted in it.
  if (openPanel('cycle')) cycleRedraw();
  else openCycle();
}

/** Nothing is remembered: the next period, begun from Now, is the first. */
export function cycleIdk(): void {
  // The form gives way to a text with one button; the record is not touched.
  repaintSheet('cycset', () =>
    sheetHTML(
      t('v2.cycle3.idkT'),
      t('v2.cycle3.idkB'),
      html``,
      fullBtn('primary', t('buttons.gotIt'), press('closeOverlay', 'cycset')),
    ),
  );
  render();
}
