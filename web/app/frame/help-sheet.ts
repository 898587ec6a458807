// The help sheet: for somebody who is not reading carefully, the numbers are the largest thing on it. Nothing
// about it is measured or sent; the only thing kept is a country the person picks.
import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t, uiLocale } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { type NoteKey, SOS, sosCountry, sosCountryName, sosFor } from './help-lines.ts';
import { mountSheet, repaintSheet } from './sheets.ts';

/** A public directory with a page for each country. */
const DIRECTORY = { name: 'findahelpline.com', url: 'https://findahelpline.com' };

/**
 * The link drops all whitespace while the text shown retains it: "12 34" is displayed as written
 * and dialled as tel:1234. `cls` is joined straight to "call", so a caller brings its own leading
 * space, as ' call--alarm' does.
 */
const dial = (number: string, under: Markup, cls = ''): Markup =>
  html`<a class="call${esc(cls)}" href="tel:${esc(number.replace(/\s/g, ''))}"><b class="num">${esc(number)}</b><span>${under}</span></a>`;

/**
 * The name is marked translate="no", so that a browser's translation leaves it as it is; the note
 * under it comes from the catalogue.
 */
const line = ({ name, number, note }: { name: string; number: string; note: NoteKey }): Markup =>
  dial(number, html`<b translate="no">${esc(name)}</b> ${esc(t(note))}`);

/**
 * Takes the place of the lines when sosFor has none for the country. Only two small letters other
 * than "xx" lead to a country's own page: "de" gives /countries/de, while "xx" and an empty code
 * give the front page.
 */
function directory(code: string): Markup {
  const named = /^[a-z]{2}$/.test(code) && code !== 'xx';
  const url = named ? `${DIRECTORY.url}/countries/${code}` : DIRECTORY.url;
  const label = named ? t('v2.crisis.findCountry') : t('v2.crisis.findAll');
  return html`<p>${esc(t('crisis.noCheckedNumber'))}</p>
    <a class="call call--link" href="${esc(url)}" target="_blank" rel="noopener noreferrer"><b translate="no">${esc(DIRECTORY.name)}</b><span>${esc(label)}</span></a>`;
}

/**
 * The current choice is the first option and has an empty value. No option is marked as selected,
 * so the browser shows that one. The current country is filtered out of the others, or it would be
 * listed twice.
 */
function chooser(code: string): Markup {
  const listed = Object.hasOwn(SOS, code);
  const others = Object.keys(SOS)
    .filter((c) => c !== code)
    .map((c) => ({ code: c, name: sosCountryName(c) }))
    .sort((a, b) => a.name.localeCompare(b.name, uiLocale()));
  return html`<div class="field"><label for="soswhere">${esc(t('crisis.whereYouAre'))}</label>
    <select class="input" id="soswhere" aria-describedby="sosnote" ${on('change', 'setSOSCountry', VALUE)}>
      <option value="">${esc(listed ? sosCountryName(code) : t('crisis.somewhereElse'))}</option>
      ${others.map((c) => html`<option value="${esc(c.code)}">${esc(c.name)}</option>`)}
      <option value="xx">${esc(t('crisis.somewhereElse'))}</option>
    </select>
    <p class="fnote" id="sosnote">${esc(t('crisis.howLocationWorks'))}</p></div>`;
}

/** `said`: it opened because of what somebody wrote, and begins with that. */
interface Why {
  youth?: boolean;
  said?: boolean;
}
/**
 * Kept outside the sheet because a repaint calls sosBodyHTML without arguments: after a change of
 * country the sheet still knows why it was opened.
 */
let why: Why = {};

/**
 * Asks for the country again on every paint, which is how a new choice brings other numbers. The
 * lines for young people need both: words that called for them, and a country that has some.
 */
function sosBodyHTML(): Markup {
  const code = sosCountry();
  const { emergency, lines, youth: young } = sosFor(code);
  return html`<span class="grab"></span>
    <div class="sosbody">
      <h2 id="sostitle">${esc(t('crisis.gettingHelpNow'))}</h2>
      ${why.said && html`<p id="soswhy">${esc(t('crisis.detectedMessage'))}</p>`}<p>${esc(t('crisis.immediateDanger'))}</p>
      ${emergency && dial(emergency.number, esc(t('v2.sos.emergency')), ' call--alarm')}
      ${why.youth && young && html`<h3 class="section-h">${esc(t('v2.sos.youthH'))}</h3>${young.map(line)}`}
      <h3 class="section-h">${esc(t('crisis.thoughtsOfSuicide'))}</h3>
      ${lines.length ? lines.map(line) : directory(code)}
      ${chooser(code)}
      <p class="fnote">${esc(t('crisis.notACrisisService'))}</p>
      <button class="btn btn--tertiary btn--full" type="button" ${press('closeOverlay', 'sos')}>${esc(t('buttons.close'))}</button>
    </div>`;
}

export function openSOS(opened: Why = {}): void {
  // Set before mounting, since the builder reads it. Opening without a reason clears the one from
  // last time.
  why = opened;
  mountSheet(
    'sos',
    () =>
      html`<section class="sheet" id="sossheet" aria-labelledby="sostitle"${why.said && html` aria-describedby="soswhy"`}>${sosBodyHTML()}</section>`,
  );
}

export function setSOSCountry(value: string): void {
  // An empty value clears the stored choice, while "xx" is stored like a country.
  S.sosCountry = value || undefined;
  save();
  repaintSheet('sos', sosBodyHTML);
}
