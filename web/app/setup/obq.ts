// All five questions about somebody, one a screen, for whoever wants to answer them again. What is said in own words is
// kept when its question is left, and never when it asks for help.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { cut } from '../core/records/hold.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { helpInstead } from '../frame/help.ts';
import { closeOverlay, openPanel } from '../frame/sheets.ts';
import { answersHTML } from './answers.ts';
import { openSetupChoice } from './choice.ts';
import { applyProfile } from './profile.ts';
import { answers, chosenOf, obqAnswers, QUESTION_IDS, type QuestionId, questionOf } from './questions.ts';
import { showScreen } from './screen.ts';
import { fetchVoiceSoon } from './voice.ts';

/**
 * One index says which question is on screen, and painting, going on and going back all work from
 * it. The next, back and skip buttons pass noteLeft first, which stores the free text, or empties
 * the field and cancels the move when helpInstead takes the words. The last question and the skip
 * both end in finishObq, which dates the answers, has them turned into settings and opens the next
 * choice.
 */
const NOTE_MAX = 240;

let obqStep = 0;
const asked = (): QuestionId => QUESTION_IDS[obqStep] ?? 'struggle';

export function paintObq(): void {
  const id = asked();
  const note = answers().notes[id] ?? '';
  const last = obqStep === QUESTION_IDS.length - 1;
  // Decides whether the button speaks of going on or of skipping. It looks at the stored note, so
  // text still being typed counts only after the next paint.
  const said = last || chosenOf(id).length || note.trim();
  const back =
    obqStep > 0 &&
    html`<button type="button" class="btn btn--tertiary" ${press('obqBack')}>${esc(t('buttons.back'))}</button>`;
  showScreen('obq', paintObq, {
    step: id,
    head: html`<span>${esc(t('setup.stepOf', { n: obqStep + 1, total: QUESTION_IDS.length }))}</span><button type="button" class="btn btn--tertiary btn--small" ${press('obqSkipAll')}>${esc(t('buttons.skipAllOfThis'))}</button>`,
    title: t(questionOf(id).t),
    line: t(questionOf(id).b),
    body: html`${answersHTML(id)}<div class="field"><label for="obqnote">${esc(t('forms.inYourOwnWords'))}</label><textarea class="input" id="obqnote" name="note-${esc(id)}" rows="2" maxlength="${NOTE_MAX}" placeholder="${esc(t('placeholders.anythingLeftOut'))}">${esc(note)}</textarea></div>`,
    foot: html`${back}<button type="button" class="btn btn--primary" ${press('obqNext')}>${esc(t(said ? 'onboarding.sailOn' : 'onboarding.skipThisOne'))}</button>`,
  });
}

export function openObq(): void {
  // An open panel keeps its place; without this, a second call would throw somebody back to the
  // first question.
  if (openPanel('obq')) return;
  obqStep = 0;
  paintObq();
}

function obqNote(id: QuestionId, text: string): void {
  const { notes } = obqAnswers();
  const note = cut(text.trim(), NOTE_MAX);
  // An untouched or still empty field ends here, without a write or a save.
  if ((notes[id] ?? '') === note) return;
  obqAnswers().notes = { ...notes, [id]: note };
  save();
}

/** False when the words ask for help: they are gone then, and nobody has to explain them to get on. */
function noteLeft(): boolean {
  const field = document.getElementById('obqnote') as HTMLTextAreaElement | null;
  if (!field) return true;
  if (helpInstead(field)) {
    field.value = '';
    return false;
  }
  obqNote(asked(), field.value);
  return true;
}

function finishObq(): void {
  // obqAnswers makes a profile where there is none, and applyProfile returns at once without one,
  // so this has to come first.
  obqAnswers().at = present();
  applyProfile();
  S.obqDone = true;
  save();
  closeOverlay('obq');
  fetchVoiceSoon();
  openSetupChoice();
}

export function obqNext(): void {
  if (!noteLeft()) return;
  if (obqStep === QUESTION_IDS.length - 1) {
    finishObq();
    return;
  }
  // Stays within the list, as step 4, the last of five, has returned above.
  obqStep += 1;
  paintObq();
}

export function obqBack(): void {
  if (!noteLeft()) return;
  obqStep = Math.max(0, obqStep - 1);
  paintObq();
}

/** What was answered stays. */
export function obqSkipAll(): void {
  if (!noteLeft()) return;
  obqAnswers().skipped = true;
  finishObq();
}
