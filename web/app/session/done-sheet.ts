// "Did you do this?": work that was done without a session is counted afterwards.
import { icon } from '../base/icons.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { bankMinutes } from '../progress/bank.ts';
import { findTask } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { offerUndo } from '../tasks/undo.ts';
import { finishConfirm } from './finish-ask.ts';
import { minutesTyped } from './minutes-typed.ts';
import { openAgain } from './not-done.ts';
import { askedInstead } from './start.ts';

/**
 * Stands in where a task carries no length, both in the field and when nothing usable was typed.
 */
const USUAL_MIN = 25;

export function askMarkDone(id: string): void {
  const task = findTask(id);
  // askedInstead comes last, so it is never consulted about a task that is gone or done.
  if (!task || task.status === 'done' || askedInstead(task)) return;
  if (sess?.taskId === task.id) {
    // Its session knows how long it took, and must not be counted beside it.
    finishConfirm(false, true);
    return;
  }
  // The size of the whole thing, not of one sitting.
  const size = Math.min(600, Math.max(5, task.blockMin || task.len || USUAL_MIN));
  // The field starts between 5 and 600: a blockMin of 3 shows 5, one of 700 shows 600, and a task
  // without any length shows 25.
  mountSheet(
    'md',
    () => html`<section class="sheet ask" id="mdsheet" aria-labelledby="mdt"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="mdt">${esc(t('forms.didYouDoThis'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'md')}>${icon('x')}</button></div>
    <p>${nameHTML(task.name)}</p>
    <form class="field" ${on('submit', 'doMarkDone', task.id)}><label for="mdmin">${esc(t('errors.howLongDidItTake'))}</label><input class="input" id="mdmin" type="number" inputmode="numeric" min="1" max="600" value="${size}"><p class="fnote">${esc(t('help.roughMinutesFine'))}</p></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('doMarkDone', task.id)}>${esc(t('buttons.yesItIsDone'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'md')}>${esc(t('buttons.notYet'))}</button></div></section>`,
  );
}

export function doMarkDone(id: string): void {
  // A second press finds the sheet on its way out.
  const sheet = openPanel('md');
  const typed = minutesTyped(sheet?.querySelector<HTMLInputElement>('#mdmin'));
  // Null stops here with the sheet still open and the task untouched; a 0 goes on and is replaced
  // by the task's length below.
  if (typed === null) return;
  // Looked up again by id, since the task may have gone or been finished while the sheet stood
  // open.
  const task = findTask(id);
  closeOverlay('md');
  if (!sheet || !task || task.status === 'done') return;
  // A deep copy, taken before bankMinutes gets the task itself; a mere reference would show the
  // later changes and leave undo nothing to go back to.
  const was = structuredClone(task);
  const mins = typed || task.len || USUAL_MIN;
  // The callback gets the text to show beside undo. Its inner function reads at only when undo is
  // taken, because at has no value until bankMinutes returns.
  const at = bankMinutes(task.name, task.cat ?? '', mins, task, null, (text) =>
    offerUndo(text, () => {
      // Found anew as well: if the task was removed meanwhile, undo does nothing.
      const now = findTask(id);
      if (now) openAgain(now, at, was);
    }),
  );
}
