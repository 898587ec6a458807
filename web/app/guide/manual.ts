// The guide: many questions, each answered in a sentence, with the rest behind a tap.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t, tHtml } from '../base/words.ts';
import { TAB_HELP } from '../frame/help-mark.ts';
import { leaveSettingsFor } from '../frame/settings.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { type AnyKey, type Entry, MANUAL } from './manual-table.ts';

/**
 * In characters. A longer sentence comes out at 143 at most, the ellipsis included.
 */
const GIST_MAX = 145;

/**
 * The look-behind leaves the mark with its sentence, and the whitespace it splits at is dropped.
 * 'About 1.5 hours.' stays whole, since no space follows the first point; 'e.g. tea' is split
 * after 'e.g.'.
 */
const sentences = (text: string): string[] => text.split(/(?<=[.!?])\s/);
/** Some of these texts carry markup, in one language or another, and none takes a value. */
export const marked = (key: AnyKey): Markup => tHtml(key as 'coach.defer.body');

/** The first sentence, without markup. */
export function manualGist(answer: string): string {
  // Tags go first, so that they don't count towards the limit and none is cut in half by it.
  const [first = ''] = sentences(answer.replace(/<[^>]*>/g, ''));
  return first.length > GIST_MAX ? `${first.slice(0, GIST_MAX - 3).trim()}…` : first;
}

/** What follows it, with its markup. */
export const manualRest = (answer: string): Markup => sentences(answer).slice(1).join(' ').trim() as Markup;

function entryHTML([, question, answer, example = [], there]: Entry, at: number): Markup {
  // The number is the place in the whole of MANUAL, so an entry that is left out still uses up its
  // own. The ids below and the lookup in showManDemo rely on that; filtering the table before the
  // map would open the wrong example.
  if (there && !there()) return NONE;
  const text = marked(answer);
  const rest = manualRest(text);
  const gist = manualGist(text) as Markup;
  const see =
    example.length > 0 &&
    html`<button type="button" class="btn btn--tertiary" aria-expanded="false" aria-describedby="manQ${at}" ${press('showManDemo', at, ELEMENT)}>${esc(t('buttons.seeIt'))}</button>`;
  // With a single sentence the rest is '' and there is no button. The number it passes is how
  // toggleMan finds the paragraph.
  const why =
    rest &&
    html`<button type="button" class="btn btn--tertiary" aria-expanded="false" aria-describedby="manQ${at}" ${press('toggleMan', at, ELEMENT)}>${esc(t('buttons.why'))}</button>`;
  return html`<li><h3 id="manQ${at}">${marked(question)}</h3><p>${gist}</p><p id="manMore${at}" hidden>${rest}</p><div class="acts">${see}${why}</div><ol class="example" id="manDemo${at}" hidden></ol></li>`;
}

const screenRow = (screen: (typeof TAB_HELP)[number]): Markup =>
  html`<li><button type="button" ${press('openHelp', screen)}><span><b>${esc(t(`nav.${screen}`))}</b><small>${esc(manualGist(t(`help.tab.${screen}`)))}</small></span>${icon('caret-down', { size: 16, cls: 'ic--right' })}</button></li>`;

/** One guide at a time: asked for again, it comes forward as it was left. */
export function openManual(): void {
  if (openPanel('man')) return;
  mountSheet(
    'man',
    () => html`<section class="sheet sheet--framed" id="mansheet" aria-labelledby="mant">
    <div class="sheet-head"><h2 id="mant">${esc(t('settings.howTolvekWorks'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(t('guide.intro'))}</p>
    <h3 class="section-h">${esc(t('v2.guide.screens'))}</h3><ul class="setmenu">${TAB_HELP.map(screenRow)}</ul>
    <ul class="manual">${MANUAL.map(entryHTML)}</ul>
    <div class="stack"><button type="button" class="btn btn--secondary btn--full" ${press('replayTour')}>${esc(t('buttons.replayTheIntro'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('redoQuestions')}>${esc(t('v2.settings.redoQuestions'))}</button></div></div></section>`,
  );
}

/** The rest of an answer, shown or put away again. */
export function toggleMan(at: number, button?: HTMLElement): void {
  const rest = document.getElementById(`manMore${at}`);
  if (!rest) return;
  // Flipped first: the label and ariaExpanded below are read off the new state, so an opened
  // answer gets 'buttons.less'.
  rest.hidden = !rest.hidden;
  if (!button) return;
  button.ariaExpanded = String(!rest.hidden);
  button.textContent = t(rest.hidden ? 'buttons.why' : 'buttons.less');
}

export function showManDemo(at: number, button?: HTMLElement): void {
  const place = document.getElementById(`manDemo${at}`);
  const example = MANUAL[at]?.[3];
  if (!place || !example) return;
  place.hidden = !place.hidden;
  // The lines are made on opening and taken out on closing, so the list is empty while hidden, and
  // opening it again asks t() afresh for each line.
  place.replaceChildren(
    ...(place.hidden ? [] : example).map((key) => {
      const line = document.createElement('li');
      line.textContent = t(key);
      return line;
    }),
  );
  if (button) button.ariaExpanded = String(!place.hidden);
}

/** The questions of the first run, again. */
export function redoQuestions(): void {
  // The guide is closed here by name, before leaveSettingsFor is given the name of what comes
  // next.
  closeOverlay('man');
  leaveSettingsFor('openObq');
}

/**
 * The button carries names, not functions: press gets 'leaveSettingsFor' and, as its argument,
 * 'openManual'.
 */
export const guideRowHTML = (): Markup =>
  html`<button type="button" class="btn btn--secondary btn--full" ${press('leaveSettingsFor', 'openManual')}>${icon('book-open')}${esc(t('settings.howTolvekWorks'))}</button>`;
