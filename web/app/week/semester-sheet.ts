// "This semester": the term, the exam period and a break. They scale how much a day is expected to carry.
import { validDay } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { offerUndo } from '../tasks/undo.ts';

/**
 * Each field gets the id of its range plus "-from" or "-until", and commitSemester looks them up
 * under exactly these ids. A date that isn't set arrives as undefined and gives an empty field.
 */
function rangeHTML(id: string, title: string, from = '', until = ''): Markup {
  const day = (end: 'from' | 'until', value: string) =>
    html`<label><span class="opt">${esc(t(`semester.${end}`))}</span><input class="input" type="date" id="${esc(`${id}-${end}`)}" value="${esc(value)}"></label>`;
  return html`<fieldset class="field"><legend>${esc(title)}</legend><div class="fieldrow">${day('from', from)}${day('until', until)}</div></fieldset>`;
}

export function openSemesterSheet(): void {
  if (!guard()) return;
  const s = S.semester;
  // The sheet has room for one break and shows the first; saving writes back a list of one or
  // none.
  const rest = s?.breaks?.[0];
  mountSheet(
    'sm',
    () => html`<section class="sheet sheet--framed" id="smsheet" aria-labelledby="smt"><span class="grab"></span>
    <div class="sheet-head"><h2 id="smt">${esc(t('semester.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p class="fnote">${esc(t('help.semesterNote'))}</p>
      ${rangeHTML('smterm', t('semester.term'), s?.start, s?.end)}
      ${rangeHTML('smexam', t('semester.examPeriod'), s?.examStart, s?.examEnd)}
      ${rangeHTML('smbreak', t('semester.aBreak'), rest?.from, rest?.to)}
    </div>
    <div class="sheet-foot"><p class="msg msg--error" id="smmsg" role="alert"></p><button type="button" class="btn btn--primary btn--full" ${press('commitSemester')}>${esc(t('buttons.save'))}</button>${s && html`<button type="button" class="btn btn--tertiary btn--full" ${press('clearSemester')}>${esc(t('buttons.clearIt'))}</button>`}</div></section>`,
  );
}

/**
 * Reads straight from the page, so it has to run while the sheet is still open. A missing field,
 * an empty one and an invalid date all come back as an empty string.
 */
function typed(id: string): Day | '' {
  const value = (document.getElementById(id) as HTMLInputElement | null)?.value;
  return validDay(value) ? value : '';
}

export function commitSemester(): void {
  if (!guard()) return;
  const [start, end] = [typed('smterm-from'), typed('smterm-until')];
  // Days are written year first, so comparing them as text compares them in time: "2026-10-12" is
  // less than "2027-02-05". A term of a single day passes, and so does one with an end left open.
  // On a refusal nothing has been stored yet, and the sheet stays open with what was typed.
  if (start && end && end < start) {
    const message = document.getElementById('smmsg');
    if (message) message.textContent = t('errors.termEndsBeforeStarts');
    document.getElementById('smterm-until')?.focus();
    return;
  }
  const [from, to] = [typed('smbreak-from'), typed('smbreak-until')];
  // A new object takes the place of the old one, which is left unchanged. A break counts only with
  // both of its days; with one of them missing the list is empty.
  S.semester = {
    start,
    end,
    examStart: typed('smexam-from'),
    examEnd: typed('smexam-until'),
    breaks: from && to ? [{ from, to }] : [],
  };
  save();
  closeOverlay('sm');
  toast(t('success.saved'));
  render();
}

export function clearSemester(): void {
  // Held on to before the state is cleared, because the undo puts this same object back. With no
  // semester set there is nothing to clear, and the guard isn't even asked.
  const was = S.semester;
  if (!was || !guard()) return;
  S.semester = null;
  save();
  closeOverlay('sm');
  render();
  offerUndo(t('semester.cleared'), () => {
    S.semester = was;
  });
}
