// The sheet that puts a task aside until its day.
import { icon } from '../base/icons.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { NOTE_MAX } from '../core/records/task.ts';
import { helpInstead } from '../frame/help.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { setRemindIn } from './later.ts';
import { LATER_DEFAULT, laterDaysRowHTML } from './later-card.ts';
import { findTask } from './measures.ts';

/**
 * The task that the sheet was last opened for. The save press and the form's submit pass no id, so
 * laterSave takes it from here.
 */
let sheetFor = '';

export function openRemindLater(id: string): void {
  const task = findTask(id);
  if (!task) return;
  sheetFor = id;
  // The number field and the lit chip both start at LATER_DEFAULT, so they agree from the
  // beginning. Enter in the number field submits its form and saves just like the button.
  mountSheet(
    'rlater',
    () => html`<section class="sheet sheet--framed" id="rlatersheet" aria-labelledby="rlatert"><span class="grab"></span>
    <div class="sheet-head"><h2 id="rlatert">${esc(t('v2.remindLater.when'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'rlater')}>${icon('x')}</button></div>
    <div class="sheet-body"><p class="row-name">${esc(task.name)}</p>
      <div class="field">${laterDaysRowHTML((n) => press('laterPick', n), LATER_DEFAULT)}</div>
      <form class="field" ${on('submit', 'laterSave')}><label for="rldays">${esc(t('v2.remindLater.custom'))}</label><input class="input" id="rldays" type="number" inputmode="numeric" min="1" max="365" value="${LATER_DEFAULT}"></form>
      <div class="field"><label for="rlnote">${esc(t('v2.remindLater.about'))}</label><textarea class="input" id="rlnote" rows="3" maxlength="${NOTE_MAX}">${esc(task.note ?? '')}</textarea></div></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" ${press('laterSave')}>${esc(t('buttons.save'))}</button></div></section>`,
  );
}

const field = <E extends HTMLElement>(id: string) => document.getElementById(id) as E | null;

/**
 * The number field is the one place that laterSave reads, so a chip only writes its days there.
 * The chips are changed in place, not redrawn, and a note being typed stays untouched.
 */
export function laterPick(days: number): void {
  const custom = field<HTMLInputElement>('rldays');
  if (custom) custom.value = String(days);
  for (const b of document.querySelectorAll<HTMLElement>('#rlatersheet [data-days]')) {
    const on = b.dataset['days'] === String(days);
    b.classList.toggle('on', on);
    b.ariaPressed = String(on);
  }
}

export function laterSave(): void {
  const task = findTask(sheetFor);
  const box = field<HTMLTextAreaElement>('rlnote');
  // When helpInstead takes over, nothing is stored and the sheet is left open.
  if (helpInstead(box)) return;
  const note = box?.value.trim().slice(0, NOTE_MAX);
  // Empty, zero or unreadable input falls back to 7. So does 0.4, which rounds to 0.
  const days = Math.round(Number(field<HTMLInputElement>('rldays')?.value)) || LATER_DEFAULT;
  // The fields are read above this line because they belong to the sheet that is being closed.
  closeOverlay('rlater');
  if (!task) return;
  // An emptied box removes the note altogether, so no empty string is stored.
  if (note) task.note = note;
  else delete task.note;
  // The range is enforced here because setRemindIn silently ignores anything outside it: 400
  // becomes 365, and -3 becomes 1. Its save also stores the note set just above.
  setRemindIn(sheetFor, Math.min(365, Math.max(1, days)));
}
