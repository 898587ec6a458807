// The words on screen, in the reader's language. Keys are those of the English catalogue (web/locales/en), so a
// missing key or a forgotten value doesn't compile.
import type { TextValues } from '../../lib/globals.d.ts';
import type { CountedKey, CountedValuesOf, HtmlKey, TextKey, ValuesOf } from '../../locales/keys.ts';
import { dayAt, dayDiffStr, dayStr, todayStr, WD_SHORT, WEEKDAYS } from './days.ts';
import type { Markup } from './markup.ts';

export type { CountedKey, HtmlKey, TextKey } from '../../locales/keys.ts';

let told = false;

/** A page that lost its library shows the keys: readable, and plainly wrong. */
function lost(key: string): string {
  if (!told) console.error('The language library did not load.');
  told = true;
  return key;
}

/** A text, as text: it goes into markup through `esc`. */
export function t<K extends TextKey>(key: K, ...values: ValuesOf<K>): string {
  const library = globalThis.I18N;
  return library ? library.t(key, withClocks(values[0] as TextValues | undefined)) : lost(key);
}

/** One of the few texts that carry markup. Its values are escaped. */
export function tHtml<K extends HtmlKey>(key: K, ...values: ValuesOf<K>): Markup {
  const library = globalThis.I18N;
  return (
    library ? library.tHtml(key, withClocks(values[0] as TextValues | undefined)) : lost(key)
  ) as Markup;
}

/** The locale that dates, times and numbers on screen are written in. */
export function uiLocale(): string {
  try {
    return globalThis.I18N?.getLocale() || 'en-GB';
  } catch {
    return 'en-GB';
  }
}

/** What stands at the beginning of a line. Most languages write a weekday small, and some texts begin with one. */
export const sentence = (text: string): string =>
  text.slice(0, 1).toLocaleUpperCase(uiLocale()) + text.slice(1);

/** The same in the middle of one. */
export const within = (text: string): string =>
  text.slice(0, 1).toLocaleLowerCase(uiLocale()) + text.slice(1);

type Width = 'long' | 'short' | 'narrow';

interface Counting {
  locale: string;
  rules?: Intl.PluralRules;
  numbers?: Intl.NumberFormat;
  weekdays?: Partial<Record<Width, string[]>>;
  days?: Map<string, Intl.DateTimeFormat>;
  /** Only where the clock has twelve hours. */
  clock?: Intl.DateTimeFormat;
}
let counting: Counting = { locale: '' };

/** Made once for each locale: they are asked for on every repaint. */
function inLocale(): Counting {
  const locale = uiLocale();
  if (counting.locale === locale) return counting;
  counting = { locale };
  try {
    counting.numbers = new Intl.NumberFormat(locale);
    counting.rules = new Intl.PluralRules(locale);
    const clock = new Intl.DateTimeFormat(locale, { hour: 'numeric', minute: '2-digit', timeZone: 'UTC' });
    if (clock.resolvedOptions().hour12) counting.clock = clock;
  } catch {
    // A platform without them writes plain digits and counts as English does.
  }
  return counting;
}

/** A number as the reader writes it. */
export const numberText = (n: number): string => inLocale().numbers?.format(n) ?? String(n);

const CLOCK = /^([01]\d|2[0-4]):([0-5]\d)$/;
/**
 * A clock time, which is kept as "17:40", as people write it where the reader is: "5:40 PM" in the United States, and the
 * same in most places. Any other text stays as it is. Values of texts are written so by themselves.
 */
export function clockText(time: string): string {
  const { clock } = inLocale();
  const [, hour, minute] = (clock && CLOCK.exec(time)) || [];
  return hour ? clock!.format(Date.UTC(2026, 0, 5, +hour, Number(minute))) : time;
}
const withClocks = (values: TextValues | undefined): TextValues | undefined =>
  values && inLocale().clock
    ? Object.fromEntries(
        Object.entries(values).map(([name, value]) => [
          name,
          typeof value === 'string' ? clockText(value) : value,
        ]),
      )
    : values;

/** A weekday by its number, 0 being Sunday: "Monday", "Mon" or "M". */
export function weekdayName(weekday: number, width: Width = 'short'): string {
  const known = inLocale();
  known.weekdays ??= {};
  known.weekdays[width] ??= Array.from({ length: 7 }, (_, i) => {
    try {
      // 4 January 2026 was a Sunday.
      const day = new Date(Date.UTC(2026, 0, 4 + i, 12));
      return new Intl.DateTimeFormat(known.locale, { weekday: width, timeZone: 'UTC' }).format(day);
    } catch {
      return (width === 'long' ? WEEKDAYS : WD_SHORT)[i] as string;
    }
  });
  return known.weekdays[width][weekday] ?? '';
}

/** A short "when" for a moment that has passed, by the calendar and not by hours. */
export function relTime(at: number): string {
  const days = dayDiffStr(dayStr(at), todayStr());
  if (days < 1) return t('v2.when.today');
  if (days === 1) return t('v2.when.yesterday');
  return new Date(at).toLocaleDateString(uiLocale(), { month: 'short', day: 'numeric' });
}

/** A day of the calendar as the reader writes it, with these parts. */
export function dayText(day: string, look: Intl.DateTimeFormatOptions): string {
  const known = inLocale();
  const parts = JSON.stringify(look);
  known.days ??= new Map();
  try {
    let format = known.days.get(parts);
    if (!format) {
      format = new Intl.DateTimeFormat(known.locale, { ...look, timeZone: 'UTC' });
      known.days.set(parts, format);
    }
    return format.format(Date.parse(`${day}T12:00Z`));
  } catch {
    return day;
  }
}

/** "Tue 4 Mar" */
export const icsDateLabel = (day: string): string =>
  dayText(day, { weekday: 'short', day: 'numeric', month: 'short' });

/** A counted text. {count} is filled by itself. */
export function plural<K extends CountedKey>(base: K, n: number, ...values: CountedValuesOf<K>): string {
  const category = inLocale().rules?.select(n) ?? (n === 1 ? 'one' : 'other');
  const key = `${base}.${category}`;
  const library = globalThis.I18N;
  if (!library) return lost(key);
  return library.t(key, { ...(values[0] as TextValues | undefined), count: numberText(n) });
}

/** Names as the reader's language lists them, each once: "a, b and c". */
export function nameList(all: readonly string[]): string {
  const names = [...new Set(all)];
  try {
    return new Intl.ListFormat(uiLocale(), { type: 'conjunction' }).format(names);
  } catch {
    return names.join(', ');
  }
}

/** "Done: Essay". French keeps a blank before the colon. */
export const labelled = (label: string, text: string): string =>
  `${label}${uiLocale().startsWith('fr') ? '\u00a0' : ''}: ${text}`;

/** What is kept as one text, "ana, bo", as a sentence has it. */
export const namesWithin = (names: string): string => nameList(names.split(', '));

/** A text as it is compared: without accents and capitals. */
export const foldText = (value: unknown): string =>
  String(value ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();

/** The name of a language in the reader's own. */
export const langName = (code: 'en' | 'de' | 'fr' | 'es' | 'it' | 'nl' | 'pl'): string =>
  t(`settings.languages.${code}`);

/** A stretch of days. It is written with a hyphen, which every font has. */
export function daysText(from: string, to: string, more: Intl.DateTimeFormatOptions = {}): string {
  let text = `${from} - ${to}`;
  try {
    const form = new Intl.DateTimeFormat(uiLocale(), { day: 'numeric', month: 'short', ...more });
    const [a, b] = [dayAt(from, 12), dayAt(to, 12)];
    text = form.formatRange ? form.formatRange(a, b) : `${form.format(a)} - ${form.format(b)}`;
  } catch {
    // The days as they are kept.
  }
  return text.replace(/[\u2013\u2014]/g, '-');
}
