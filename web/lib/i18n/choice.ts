// Decides which language a page is read in, and keeps a person's choice on this device and with their account.
// A guess is applied and never written down: only what somebody chose is.
import type { Catalogue, I18nLibrary, LanguageCode, Resolution } from '../globals.d.ts';
import { askCountry, gateFromTab, gateOn, isOffered, loadGate } from './gate.ts';
import { applyTranslations, copyHref, goToCopy, hasCopies, pathLanguage } from './page.ts';
import { readCookie, readStore, writeCookie, writeStore } from './stores.ts';
import { catalogue, ENGLISH, has, isLanguage, LANGUAGES, lend, now, read, register } from './texts.ts';

const HALF_YEAR_S = 15_724_800;
const PENDING = 'pending';

type ApplyOptions = NonNullable<Parameters<I18nLibrary['apply']>[2]>;

const loading = new Map<string, Promise<Catalogue | undefined>>();
const listeners: ((language: LanguageCode, locale: string) => void)[] = [];
let manual = false;
/** The page is in the language that was last asked for, not in English in its place. */
let asAsked = true;
/** The last choice: of two that overlap the later one stands. */
let latest = 0;
let choosing: Promise<Resolution> | undefined;

export const isManual = (): boolean => manual && asAsked;

const languageOf = (tag: unknown): LanguageCode | undefined => {
  const code = typeof tag === 'string' ? tag.split('-')[0]?.toLowerCase() : undefined;
  return isLanguage(code) ? code : undefined;
};

const rowLocale = (lang: string): string => LANGUAGES.find((l) => l.code === lang)?.locale ?? ENGLISH.locale;
const rowOf = (language: LanguageCode): Resolution => ({ language, locale: rowLocale(language) });

/** A tag as written when dates and numbers can be formatted by it, else its language's own locale. */
export function normalise(tag: unknown): Resolution | undefined {
  const language = languageOf(tag);
  if (!language) return undefined;
  if (typeof tag === 'string' && /^[a-z]{2,3}-[A-Za-z0-9]{2,8}$/.test(tag)) {
    try {
      if (Intl.getCanonicalLocales(tag).length) return { language, locale: tag };
    } catch {
      // No locale of any platform.
    }
  }
  return rowOf(language);
}

/** What a person chose on this device. */
function stored(): Resolution | undefined {
  const old = languageOf(readStore('localStorage', 'tolvek.lang'));
  return (
    normalise(readCookie('tolvek_locale')) ??
    normalise(readStore('localStorage', 'tolvek.locale')) ??
    (old && rowOf(old))
  );
}

/** Only the browser's first language that is one of ours counts. */
function fromBrowser(): Resolution | undefined {
  const tags = navigator.languages?.length ? navigator.languages : [navigator.language];
  const pair = normalise(tags.find(languageOf));
  return pair && isOffered(pair.language) ? pair : undefined;
}

export function load(lang: string): Promise<Catalogue | undefined> {
  if (has(lang)) return Promise.resolve(catalogue(lang));
  const under = loading.get(lang);
  if (under) return under;
  if (!isLanguage(lang)) return Promise.resolve(undefined);
  const load = fetchCatalogue(lang).finally(() => loading.delete(lang));
  loading.set(lang, load);
  return load;
}

async function fetchCatalogue(lang: string): Promise<Catalogue | undefined> {
  try {
    const answer = await fetch(`/locales/${lang}.json`);
    if (!answer.ok) throw new Error(`status ${answer.status}`);
    const body: unknown = await answer.json();
    if (typeof body !== 'object' || body === null || Array.isArray(body)) throw new Error('no catalogue');
    register(lang, body as Catalogue);
    return body as Catalogue;
  } catch (e) {
    console.warn(`i18n: could not load ${lang} (${(e as Error)?.message ?? e}), the page stays as it is`);
    return undefined;
  }
}

/** Begins in the language that was read here last, with the few words that are at hand, until it is there as a whole. */
export function beginIn(locale: string, words: Catalogue): void {
  const pair = normalise(locale);
  if (!pair || has(pair.language) || pathLanguage()) return;
  lend(pair.language, words);
  read(pair.language, pair.locale);
  applyTranslations();
}

export function onChange(fn: (language: LanguageCode, locale: string) => void): void {
  if (typeof fn === 'function') listeners.push(fn);
}

function announce(): void {
  const { language, locale } = now();
  for (const fn of listeners) {
    try {
      fn(language, locale);
    } catch (e) {
      console.warn('i18n listener failed:', e);
    }
  }
}

export function apply(lang: string, locale?: string, opts: ApplyOptions = {}): Promise<Resolution> {
  // What the page decides by itself never overtakes a person's choice that is still loading.
  if (!opts.manual && choosing) return choosing;
  const ticket = ++latest;
  const done = applyNow(ticket, lang, locale, opts);
  if (opts.manual) {
    choosing = done;
    const over = () => {
      if (choosing === done) choosing = undefined;
    };
    done.then(over, over);
  }
  return done;
}

async function applyNow(ticket: number, lang: string, locale: string | undefined, opts: ApplyOptions) {
  const pair = normalise(locale ?? rowLocale(lang)) ?? { ...ENGLISH };
  const asked = isLanguage(lang) ? lang : pair.language;
  const gated = asked !== 'en' && !isOffered(asked) && !opts.fromPath;
  const target = gated ? 'en' : asked;
  if (target !== 'en') {
    await load(target);
    if (ticket !== latest) return choosing ?? now();
  }
  // One that can't be had leaves the page as it is. At the first start there is nothing yet but English.
  if (!has(target) && now().language !== 'en' && has(now().language)) return now();
  const language = has(target) ? target : 'en';
  asAsked = language === asked;
  read(language, asAsked ? pair.locale : ENGLISH.locale);
  if (opts.manual) {
    manual = true;
    // A language that could not be had leaves the choice as it was, for the next time.
    if (asAsked && opts.persist !== false) record(now().locale);
  }
  if (readStore('localStorage', 'tolvek.token'))
    writeStore('localStorage', 'tolvek.locale.showing', now().locale);
  applyTranslations();
  announce();
  return now();
}

function record(locale: string): void {
  writeCookie('tolvek_locale', locale, HALF_YEAR_S);
  writeStore('localStorage', 'tolvek.locale', locale);
  writeStore('localStorage', 'tolvek.locale.manual', '1');
}

export async function choose(lang: string): Promise<Resolution> {
  const wanted = isLanguage(lang) ? lang : 'en';
  const result = await apply(wanted, rowLocale(wanted), { manual: true });
  if (result.language === wanted) void pushToAccount(result);
  if (isOffered(wanted)) goToCopy(wanted);
  return result;
}

let pushes = 0;

async function pushToAccount({ language, locale }: Resolution): Promise<void> {
  const push = ++pushes;
  // First, and also when signed out: the choice then wins over the account's at the next sign-in.
  writeStore('localStorage', 'tolvek.locale.at', PENDING);
  const token = readStore('localStorage', 'tolvek.token');
  if (!token) return;
  try {
    const answer = await fetch(`${globalThis.TOLVEK_API ?? ''}/api/user/locale`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: JSON.stringify({ language, locale }),
    });
    const at: unknown = answer.ok ? (await answer.json())?.at : undefined;
    // A later choice made meanwhile is still to be pushed.
    if (at && push === pushes) writeStore('localStorage', 'tolvek.locale.at', String(at));
  } catch {
    // Still pending: pushed again at the next meeting with the account.
  }
}

export const pendingChoice = (): boolean => readStore('localStorage', 'tolvek.locale.at') === PENDING;

export async function reconcileAccount(
  chosen: { locale?: unknown; at?: unknown } | null | undefined,
): Promise<'pushed' | 'adopted' | undefined> {
  try {
    if (pendingChoice()) {
      void pushToAccount(stored() ?? now());
      return 'pushed';
    }
    if (!chosen?.locale || !chosen.at) return undefined;
    const stamp = String(chosen.at);
    if (stamp === readStore('localStorage', 'tolvek.locale.at')) return undefined;
    const agree = () => writeStore('localStorage', 'tolvek.locale.at', stamp);
    const pair = normalise(chosen.locale);
    if (!pair || !isOffered(pair.language) || (pair.locale === now().locale && has(pair.language))) {
      agree();
      return undefined;
    }
    const result = await apply(pair.language, pair.locale, { manual: true });
    // One that failed to load is tried again at the next meeting.
    if (result.language !== pair.language) return undefined;
    agree();
    return 'adopted';
  } catch {
    return undefined;
  }
}

export async function useAccountLocale(locale: string | null | undefined): Promise<Resolution> {
  const pair = normalise(locale);
  if (!pair) return now();
  if (pair.locale === now().locale && has(pair.language)) return pair;
  return apply(pair.language, pair.locale, { manual: true });
}

export async function init(opts: { accountLocale?: string | null } = {}): Promise<Resolution> {
  manual = readStore('localStorage', 'tolvek.locale.manual') === '1';
  let fresh: Promise<unknown> | undefined;
  if (gateOn()) {
    // The language that an address names holds whatever the server offers.
    if (gateFromTab() || pathLanguage()) fresh = loadGate();
    else await loadGate();
  }
  const result = await decide(opts.accountLocale);
  // Its page still draws the choice of languages, which the answer may have changed.
  void fresh?.then(pathLanguage() ? announce : followGate);
  return result;
}

async function decide(accountLocale: string | null | undefined): Promise<Resolution> {
  const named = pathLanguage();
  if (named) return apply(named, rowLocale(named), { persist: false, fromPath: true });
  const kept = stored();
  if (hasCopies()) {
    // A public page's English address is English for everybody; a choice leads to the copy in that language.
    if (kept && kept.language !== 'en' && isOffered(kept.language) && copyHref(kept.language)) {
      goToCopy(kept.language);
      return apply(kept.language, kept.locale, { persist: false });
    }
    return apply('en', ENGLISH.locale);
  }
  const account = normalise(accountLocale);
  if (account && !(pendingChoice() && kept)) return apply(account.language, account.locale, { manual: true });
  if (kept) return apply(kept.language, kept.locale, { manual });
  const browser = fromBrowser();
  if (browser) return apply(browser.language, browser.locale);
  const country = await askCountry();
  if (country && isOffered(country)) return apply(country, rowLocale(country));
  return apply('en', ENGLISH.locale);
}

/** After a fresh answer: a language that was withdrawn goes, and a choice that is offered again comes back. */
async function followGate(): Promise<void> {
  if (!gateOn()) return;
  if (!isOffered(now().language)) await apply('en', ENGLISH.locale, { persist: false });
  const kept = stored();
  if (now().language !== 'en' || !kept || kept.language === 'en' || !isOffered(kept.language)) return;
  if (hasCopies()) goToCopy(kept.language);
  else await apply(kept.language, kept.locale, { manual });
}
