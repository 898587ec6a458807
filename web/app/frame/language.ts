// The language of the application: its start, a change of it, and the sheet to choose one.
import type { Catalogue, I18nLibrary } from '../../lib/globals.d.ts';
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { langName, t, uiLocale } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { paintThemeBtn } from './appearance.ts';
import { quietly } from './quietly.ts';
import { closeOverlay, mountSheet, redrawSheets } from './sheets.ts';
import { toast } from './toast.ts';

/** While a choice is being applied the change is painted once, by whoever drives it. */
let changingLanguage = false;
/** Counts choices: of two that overlap the later one is followed. */
let choices = 0;

/** Whether there is a choice of languages. */
export const languagesOffered = (): boolean => globalThis.I18N?.switcherOn() === true;

export function paintLangBtn(): void {
  const button = document.getElementById('langbtn');
  if (button) button.hidden = !languagesOffered();
}

function relabel(): void {
  quietly(paintLangBtn);
  quietly(() => board.demoRelabel?.());
  quietly(paintThemeBtn);
}

/** What a change of language touches: text only. No session stops, no timer starts again, and no sheet closes. */
function repaintForLocale(): void {
  relabel();
  quietly(() => board.render?.());
  quietly(() => board.renderSession?.());
  quietly(() => board.paintBreak?.());
  quietly(redrawSheets);
}

const WORDS_KEY = 'tolvek.words';

/** The English words that the page has with it: so many does the first screen need. */
let needed: Promise<Catalogue | undefined> | undefined;

/** The first screen is drawn before another language has arrived: in the words kept of it, and not in English. */
function beginInOwn(library: I18nLibrary): void {
  needed = library.load('en');
  const kept: unknown = JSON.parse(localStorage.getItem(WORDS_KEY) ?? 'null');
  if (isRecord(kept) && typeof kept['locale'] === 'string' && isRecord(kept['words']))
    library.beginIn(kept['locale'], kept['words'] as Catalogue);
}

/** Texts with markup wait for the catalogue, which the build has checked. */
function wordsLike(needed: Catalogue, all: Catalogue): Catalogue {
  const words = Object.keys(needed).flatMap((name): [string, string | Catalogue][] => {
    const [like, text] = [needed[name], all[name]];
    if (typeof text === 'string') return text.includes('<') ? [] : [[name, text]];
    if (!text || typeof like !== 'object') return [];
    // A language may count in more forms than English.
    return [[name, 'other' in like ? text : wordsLike(like, text)]];
  });
  return Object.fromEntries(words);
}

async function keepWords(library: I18nLibrary): Promise<void> {
  const language = library.getLanguage();
  try {
    const [few, all] = await Promise.all([needed, library.load(language)]);
    if (library.getLanguage() !== language) return;
    if (language === 'en' || !few || !all) {
      localStorage.removeItem(WORDS_KEY);
      return;
    }
    const kept = JSON.stringify({ locale: uiLocale(), words: wordsLike(few, all) });
    if (localStorage.getItem(WORDS_KEY) !== kept) localStorage.setItem(WORDS_KEY, kept);
  } catch {
    // Without them the next start begins in English.
  }
}

export async function initI18n(): Promise<void> {
  const library = globalThis.I18N;
  if (!library) return;
  quietly(() => beginInOwn(library));
  // The first screen is drawn in this very task. It isn't drawn again for the language that it is in.
  const spoken = () => `${library.getLanguage()} ${uiLocale()}`;
  let drawn: string | undefined;
  queueMicrotask(() => {
    drawn = spoken();
  });
  try {
    // Before the start: an answer about the languages on offer may come later and take one away.
    library.onChange((language) => {
      if (!changingLanguage && drawn !== undefined) repaintForLocale();
      quietly(() => board.nativeLanguage?.(language));
      quietly(() => void keepWords(library));
    });
    const { locale } = await library.init({ accountLocale: S.locale });
    // Only a choice is the account's preference, never a guess.
    if (library.isManual() && S.locale !== locale) {
      S.locale = locale;
      save();
    }
    if (spoken() === drawn) relabel();
    else repaintForLocale();
  } catch (error) {
    console.warn('i18n did not start:', error);
  }
}

export async function setLanguage(lang: string): Promise<void> {
  const library = globalThis.I18N;
  if (!library) return;
  const choice = ++choices;
  changingLanguage = true;
  try {
    const { language, locale } = await library.choose(lang);
    if (choice !== choices) return;
    const had = language === lang;
    if (had && S.locale !== locale) {
      S.locale = locale;
      save();
    }
    closeOverlay('lang');
    repaintForLocale();
    if (had) quietly(() => board.gaTrack?.('language_changed', { language }));
    else toast(t('errors.languageNotHere2'));
  } catch (error) {
    console.warn('Language did not change:', error);
  } finally {
    if (choice === choices) changingLanguage = false;
  }
}

/** Names, no flags: a language is not a country. Each also in its own words, for somebody stranded in another. */
export function openLanguageSheet(): void {
  const library = globalThis.I18N;
  if (!library || !languagesOffered()) return;
  const rows = () =>
    library.getOfferedLanguages().map(({ code, name }) => {
      const on = code === library.getLanguage();
      const own = langName(code) !== name && html`<small lang="${esc(code)}">${esc(name)}</small>`;
      return html`<li><button type="button" class="langopt${on && (' on' as Markup)}" aria-pressed="${esc(String(on))}" ${press('setLanguage', code)}><span><b>${esc(langName(code))}</b>${own}</span>${on && icon('check')}</button></li>`;
    });
  mountSheet(
    'lang',
    () => html`<section class="sheet" id="langsheet" aria-labelledby="langtitle"><span class="grab"></span>
      <div class="sheet-head sheet-head--in"><h2 id="langtitle">${esc(t('settings.language'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'lang')}>${icon('x')}</button></div>
      <ul class="setmenu">${rows()}</ul></section>`,
  );
}
