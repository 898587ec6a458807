// Looks texts up by key, fills them and counts what is missing.
import type {
  BrandLibrary,
  Catalogue,
  Language,
  LanguageCode,
  Resolution,
  TextValues,
} from '../globals.d.ts';

/** In the order every list of languages is drawn in. */
export const LANGUAGES: readonly Readonly<Language>[] = [
  { code: 'en', locale: 'en-GB', name: 'English' },
  { code: 'de', locale: 'de-DE', name: 'Deutsch' },
  { code: 'fr', locale: 'fr-FR', name: 'Français' },
  { code: 'es', locale: 'es-ES', name: 'Español' },
  { code: 'it', locale: 'it-IT', name: 'Italiano' },
  { code: 'nl', locale: 'nl-NL', name: 'Nederlands' },
  { code: 'pl', locale: 'pl-PL', name: 'Polski' },
];

export const ENGLISH: Readonly<Resolution> = { language: 'en', locale: 'en-GB' };

export const isLanguage = (code: unknown): code is LanguageCode => LANGUAGES.some((l) => l.code === code);

/** A text without placeholders, or its pieces: text, name, text, name … text. */
type Ready = string | readonly string[];

const catalogues = new Map<string, Catalogue>();
/** Texts as they were last worked out, for each language. */
const ready = new Map<string, Map<string, Ready>>();
const warned = new Set<string>();
const current: Resolution = { ...ENGLISH };

let here = textsOf('en');
let brandSeen: BrandLibrary | undefined;
let revisionSeen = -1;
let brandValues: Readonly<Record<string, string>> = {};

function textsOf(lang: string): Map<string, Ready> {
  let texts = ready.get(lang);
  if (!texts) ready.set(lang, (texts = new Map()));
  return texts;
}

export const now = (): Resolution => ({ ...current });

export function read(language: LanguageCode, locale: string): void {
  current.language = language;
  current.locale = locale;
  here = textsOf(language);
}

export function register(lang: string, catalogue: Catalogue | undefined): void {
  if (!lang || !catalogue) return;
  catalogues.set(lang, catalogue);
  // English stands in for every language.
  for (const texts of ready.values()) texts.clear();
}

/** Some words of languages whose catalogue is still to come. */
const lent = new Map<string, Catalogue>();

export function lend(lang: string, words: Catalogue): void {
  lent.set(lang, words);
  ready.get(lang)?.clear();
}

export const has = (lang: string): boolean => catalogues.has(lang);
export const catalogue = (lang: string): Catalogue | undefined => catalogues.get(lang);

/** The text itself, as the catalogue of a language has it. */
export function written(lang: string, key: string): string | undefined {
  let at: string | Catalogue | undefined = catalogues.get(lang) ?? lent.get(lang);
  for (const name of key.split('.')) {
    if (typeof at !== 'object' || at === null || !Object.hasOwn(at, name)) return undefined;
    at = at[name];
  }
  return typeof at === 'string' ? at : undefined;
}

/** The last resort: "settings.deviceSetup.runSetup" reads "Run setup". */
export function humanise(key: string): string {
  const words = key
    .slice(key.lastIndexOf('.') + 1)
    .replace(/([a-z\d])(?=[A-Z])/g, '$1 ')
    .replace(/[_-]+/g, ' ')
    .trim()
    .toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** A changed brand record changes every text. */
function followBrand(): void {
  const brand = globalThis.TOLVEK_BRAND;
  if (brand === brandSeen && (!brand || brand.revision === revisionSeen)) return;
  brandSeen = brand;
  revisionSeen = brand ? brand.revision : -1;
  brandValues = brand ? brand.params() : {};
  for (const texts of ready.values()) texts.clear();
}

/** The brand goes in before the placeholders: what people wrote themselves is never rewritten. */
function prepare(key: string, text: string): Ready {
  const brand = globalThis.TOLVEK_BRAND;
  const branded = brand ? (brand.isLegalKey(key) ? brand.legal(text) : brand.text(text)) : text;
  const pieces = branded.split(/\{([A-Za-z0-9_]+)\}/);
  return pieces.length > 1 ? pieces : branded;
}

/** A shortened month brings its own full stop, and a sentence ends with one. */
const joined = (said: string, rest: string): string =>
  said + (said.endsWith('.') && /^\.(?!\.)/.test(rest) ? rest.slice(1) : rest);

function fill(
  pieces: readonly string[],
  values: TextValues | undefined,
  safe?: (s: string) => string,
): string {
  let out = pieces[0] as string;
  for (let i = 1; i < pieces.length; i += 2) {
    const name = pieces[i] as string;
    const value = values && Object.hasOwn(values, name) ? values[name] : brandValues[name];
    if (value === undefined) out += `{${name}}`;
    else out += safe ? safe(String(value)) : value;
    out = joined(out, pieces[i + 1] as string);
  }
  return out;
}

function find(lang: string, texts: Map<string, Ready>, key: string, warn: boolean): Ready {
  const kept = texts.get(key);
  if (kept !== undefined) return kept;
  if (typeof key !== 'string' || !key) return '';
  const text = written(lang, key) ?? written('en', key);
  if (text === undefined) {
    if (warn && !warned.has(key)) {
      warned.add(key);
      console.warn(`i18n: no string for "${key}"`);
    }
    return prepare(key, humanise(key));
  }
  const made = prepare(key, text);
  texts.set(key, made);
  return made;
}

export function t(key: string, values?: TextValues): string {
  followBrand();
  const text = find(current.language, here, key, true);
  return typeof text === 'string' ? text : fill(text, values);
}

export function tIn(lang: string, key: string, values?: TextValues): string {
  followBrand();
  const text = find(lang, textsOf(lang), key, false);
  return typeof text === 'string' ? text : fill(text, values);
}

const ESC_MAP: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '`': '&#96;',
};
const safe = (s: string) => s.replace(/[&<>"'`]/g, (c) => ESC_MAP[c] as string);

export function tHtml(key: string, values?: TextValues): string {
  followBrand();
  const text = find(current.language, here, key, true);
  return typeof text === 'string' ? text : fill(text, values, safe);
}
