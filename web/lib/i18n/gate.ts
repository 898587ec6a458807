// Which languages are offered: the server says, and until it has answered all of them are.
import type { Language, LanguageCode, LocaleGate } from '../globals.d.ts';
import { readCookie, readStore, removeStore, writeCookie, writeStore } from './stores.ts';
import { isLanguage, LANGUAGES } from './texts.ts';

const HOUR = 3_600_000;
const DAY_S = 86_400;
const ASK_GATE_MS = 2000;
const ASK_COUNTRY_MS = 1500;

const codes = (): LanguageCode[] => LANGUAGES.map((l) => l.code);

/**
 * Replaced as a whole by gateFromTab and fetchGate. Until then every language in LANGUAGES counts
 * as offered, so a failed first request hides none.
 */
let gate: LocaleGate = { known: false, enabled: true, langs: codes(), preview: false };
let gateLoad: Promise<LocaleGate> | undefined;

/**
 * Strictly true: a missing TOLVEK_FLAG gives undefined, which leaves the gate off and every
 * language offered, whatever the gate variable holds.
 */
export const gateOn = (): boolean => globalThis.TOLVEK_FLAG?.('localeGate') === true;
export const getGate = (): LocaleGate => ({ ...gate, langs: [...gate.langs] });

const offered = (): LanguageCode[] => (gateOn() ? gate.langs : codes());
export const isOffered = (lang: string): boolean => offered().some((code) => code === lang);
/**
 * With the gate on, a choice needs two languages: a list of English alone turns the switcher off
 * even when the server says enabled.
 */
export const switcherOn = (): boolean => !gateOn() || (gate.enabled && offered().length > 1);
export const getOfferedLanguages = (): Language[] =>
  LANGUAGES.filter((l) => isOffered(l.code)).map((l) => ({ ...l }));

/** A server's answer as a record; whatever fails or takes too long gives nothing. */
async function ask(path: string, ms: number): Promise<Record<string, unknown> | undefined> {
  const stop = new AbortController();
  // The time limit covers reading the body as well as the headers, since the timer is cleared
  // after both. An abort rejects the await and ends in the catch.
  const timer = setTimeout(() => stop.abort(), ms);
  try {
    const answer = await fetch(`${globalThis.TOLVEK_API ?? ''}${path}`, {
      credentials: 'omit',
      signal: stop.signal,
    });
    const body: unknown = answer.ok ? await answer.json() : undefined;
    return typeof body === 'object' && body !== null ? (body as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Keeps the server's order, drops unknown and repeated codes, and puts English in front if it is
 * missing, because callers fall back to it: ['de', 'xx', 'de'] becomes ['en', 'de'].
 */
const known = (langs: unknown): LanguageCode[] => {
  const kept = Array.isArray(langs) ? [...new Set(langs.filter(isLanguage))] : [];
  return kept.includes('en') ? kept : ['en', ...kept];
};

/** The answer that this tab got within the last hour. */
export function gateFromTab(): boolean {
  try {
    const kept = JSON.parse(readStore('sessionStorage', 'tolvek.locales') ?? 'null');
    const age = Date.now() - kept?.at;
    // Written as a negation so that a missing time is refused too: the age is then NaN, and NaN <=
    // HOUR is false.
    if (!Array.isArray(kept?.langs) || !(age <= HOUR)) return false;
    gate = { known: true, enabled: kept.enabled !== false, langs: known(kept.langs), preview: false };
    return true;
  } catch {
    return false;
  }
}

/** A token that shows its holder languages not yet offered to everybody. It leaves the address at once. */
function takePreviewToken(): string | null {
  try {
    const url = new URL(location.href);
    const token = url.searchParams.get('locale_preview')?.slice(0, 120);
    if (token) {
      // Kept for a day because the parameter is about to go: later loads find the token in the
      // cookie.
      writeCookie('tolvek_locale_preview', token, DAY_S);
      url.searchParams.delete('locale_preview');
      // Swaps the current history entry without a reload, and passes its state on so that nothing
      // stored there is lost.
      history.replaceState(history.state, '', url);
      return token;
    }
  } catch {
    // A page without an address of its own.
  }
  return readCookie('tolvek_locale_preview');
}

async function fetchGate(): Promise<LocaleGate> {
  const token = takePreviewToken();
  const query = token ? `?preview=${encodeURIComponent(token)}` : '';
  const answer = await ask(`/api/locales${query}`, ASK_GATE_MS);
  const langs = answer?.['langs'];
  // An empty list counts as no answer. The gate then stays as it was, from this tab or from the
  // start.
  if (answer && Array.isArray(langs) && langs.length) {
    gate = {
      known: true,
      enabled: answer['enabled'] !== false,
      langs: known(langs),
      preview: Boolean(answer['preview']),
    };
    // A preview answer stays out of the tab's store: gateFromTab would bring its languages back
    // marked as no preview.
    if (!gate.preview) {
      const { enabled, langs } = gate;
      writeStore('sessionStorage', 'tolvek.locales', JSON.stringify({ at: Date.now(), enabled, langs }));
      removeStore('localStorage', 'tolvek.locales');
    }
  }
  return getGate();
}

export function loadGate(): Promise<LocaleGate> {
  // Callers that overlap share one request. Clearing it afterwards lets a later call ask again.
  gateLoad ??= fetchGate().finally(() => {
    gateLoad = undefined;
  });
  return gateLoad;
}

const COUNTRY_LANG: Readonly<Record<LanguageCode, string>> = {
  en: 'gb ie us ca au nz mt',
  de: 'de at ch li',
  fr: 'fr be lu mc',
  es: 'es mx ar cl co pe',
  it: 'it sm va',
  nl: 'nl',
  pl: 'pl',
};

export function countryToLanguage(country: string): LanguageCode | undefined {
  const code = String(country).toLowerCase();
  // Split first, so that whole codes are compared and not pieces of the row: 'AT' is lowered to
  // 'at' and found under 'de'.
  return codes().find((lang) => COUNTRY_LANG[lang].split(' ').includes(code));
}

export async function askCountry(): Promise<LanguageCode | undefined> {
  const answer = await ask('/api/where', ASK_COUNTRY_MS);
  return answer?.['country'] ? countryToLanguage(String(answer['country'])) : undefined;
}

/** The language to offer for the request's country. Asked once for each tab. */
export async function countryLang(): Promise<LanguageCode | undefined> {
  const kept = readStore('sessionStorage', 'tolvek.country.lang');
  // Whatever is kept counts as answered, even when it names no language, so the tab does not ask
  // again.
  if (kept !== null) return isLanguage(kept) ? kept : undefined;
  const lang = await askCountry();
  const shown = lang && isOffered(lang) ? lang : undefined;
  writeStore('sessionStorage', 'tolvek.country.lang', shown ?? '');
  return shown;
}

/** The alternate links of one page, for search engines. */
export function localeAlternates(origin: string, path = '/'): { lang: string; href: string }[] {
  const host = String(origin ?? '').replace(/\/+$/, '');
  if (!host || !switcherOn()) return [];
  // Takes off a language prefix but not the start of a longer word: '/de/about' gives '/about',
  // '/de' gives '/', and '/design' stays.
  let page = path.replace(/^\/[a-z]{2}(?=\/|$)/, '') || '/';
  if (!page.startsWith('/')) page = `/${page}`;
  return [
    ...offered().map((lang) => ({ lang, href: `${host}${lang === 'en' ? '' : `/${lang}`}${page}` })),
    { lang: 'x-default', href: host + page },
  ];
}
