// Bringing the list of another application along: seen first, added when the person says so.

import { board } from '../base/board.ts';
import { validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { readText } from '../base/text-file.ts';
import { icsDateLabel, plural, t } from '../base/words.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { paint } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { bringAlong, notThere } from './brought.ts';
import { type ImportedTask, type ImportSource, importRead } from './csv.ts';
import { spreadNew } from './rebalance.ts';

/**
 * The preview draws at most this many rows, while the count above them and the import itself take
 * the whole draft. With 40 tasks found, six are listed, the message says 40 and all 40 are handed
 * on.
 */
const SHOWN = 6;

/**
 * What was read from the chosen file and not yet added. It is null until a file has been read,
 * when no source was recognised, when reading failed, and again once the import has begun.
 */
let importDraft: { source: ImportSource; tasks: ImportedTask[] } | null = null;

/**
 * Dropping the old draft first matters: the sheet is drawn with an empty preview, and nothing from
 * an earlier visit may be left behind it.
 */
export function openImportTasks(): void {
  if (!guard()) return;
  importDraft = null;
  mountSheet(
    'taskimport',
    () => html`<section class="sheet sheet--framed" id="taskimportsheet" aria-labelledby="tit"><span class="grab"></span>
    <div class="sheet-head"><h2 id="tit">${esc(t('v2.import.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(t('v2.import.how2'))}</p><div class="field"><label for="tifile">${esc(t('v2.import.file'))}</label><input class="input" id="tifile" type="file" accept=".csv,text/csv" ${on('change', 'importPick', ELEMENT)}></div><div id="tipreview" role="status"></div></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="tigo" disabled ${press('importCommit')}>${esc(t('v2.import.go'))}</button></div></section>`,
  );
}

/**
 * The button follows the draft, so whoever calls this has to set importDraft beforehand. A draft
 * with no tasks in it, as when notThere leaves none, keeps the button disabled just as a missing
 * one does.
 */
function show(markup: Markup): void {
  const region = document.getElementById('tipreview');
  if (region) paint(region, markup);
  const button = document.getElementById('tigo') as HTMLButtonElement | null;
  if (button) button.disabled = !importDraft?.tasks.length;
}

/**
 * Builds the draft and the preview from the raw text each time, so it can be run again on the same
 * text. The mark is taken before importRead, because the call to again() further down has to refer
 * to the state from before this reading.
 */
export function importShow(text: string): void {
  const engine = globalThis.TOLVEK_ENGINE;
  const mark = engine?.mark() ?? 0;
  const { source, tasks } = importRead(text);
  // Without a source the draft becomes null, which leads to the message about columns below.
  // Otherwise only what notThere lets through is counted, shown and added.
  importDraft = source && { source, tasks: notThere(tasks) };
  if (!importDraft) {
    show(html`<p class="msg">${esc(t('v2.import.noColumns2'))}</p>`);
    return;
  }
  const found = plural('v2.import.found', importDraft.tasks.length, {
    source: t(`v2.import.src.${importDraft.source}`),
  });
  const rows = importDraft.tasks
    .slice(0, SHOWN)
    .map(
      ({ name, deadline }) =>
        html`<li class="row"><div class="row-main"><span class="row-name">${esc(name)}</span>${validDay(deadline) && html`<span class="row-meta">${esc(icsDateLabel(deadline))}</span>`}</div></li>`,
    );
  show(html`<p class="msg">${esc(found)}</p><ul>${rows}</ul>`);
  // Dates in words are read by the engine, which may still be at it.
  engine?.again(mark, () => {
    // By then the sheet may be closed or the tasks added. Reading the text again would then fill
    // the draft a second time, so both are checked.
    if (document.getElementById('tipreview') && importDraft) importShow(text);
  });
}

export async function importPick(input: HTMLElement): Promise<void> {
  const file = (input as HTMLInputElement).files?.[0];
  if (!file) return;
  try {
    const text = await readText(file);
    // Reading takes a while, and the sheet may have been closed meanwhile. An error thrown while
    // the text is being interpreted ends in the same catch as a failed read.
    if (document.getElementById('tipreview')) importShow(text);
  } catch {
    // A file read earlier may have left its tasks here. They have to go before show() runs, or the
    // button would stay enabled under the error message.
    importDraft = null;
    show(html`<p class="msg">${esc(t('v2.import.unreadable'))}</p>`);
  }
}

export function importCommit(): void {
  if (!importDraft?.tasks.length || !guard()) return;
  const { source, tasks } = importDraft;
  // Emptied before anything is added, so that a second press finds no draft and returns at the
  // top.
  importDraft = null;
  const made = bringAlong(tasks, 'import');
  save();
  // Not awaited: the sheet closes and the toast appears without waiting for it.
  void spreadNew(made);
  // The count, here and in the toast, is of what bringAlong returned, not of what the draft held.
  board.track?.('tasks_imported', { source, count: made.length });
  closeOverlay('taskimport');
  toast(plural('v2.import.done', made.length));
  render();
}
