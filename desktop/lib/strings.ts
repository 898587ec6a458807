// The program's own words. It needs them while no page of the application is loaded, so the build writes them from the
// catalogues into a table that is carried along.
import { own } from './plain.ts';

/** How days and hours are written. English is British here, as in the application. */
export const localeOf = (lang: string | undefined): string => (lang && lang !== 'en' ? lang : 'en-GB');

/** By language, then by key. */
export type Table = Readonly<Record<string, Readonly<Record<string, string>>>>;

export interface Words {
  /** One of the table's languages, for any code that people or systems name. */
  pick(code: unknown): string;
  t(lang: string, key: string, values?: Readonly<Record<string, unknown>>): string;
  bundle(lang: string, keys: readonly string[]): Record<string, string>;
}

export function wordsOf(table: Table): Words {
  const pick = (code: unknown): string => {
    const lang = String(code ?? '').toLowerCase();
    return [lang, lang.split(/[-_]/)[0] as string].find((name) => own(table, name)) ?? 'en';
  };
  const t: Words['t'] = (lang, key, values = {}) =>
    (own(own(table, lang), key) ?? own(own(table, 'en'), key) ?? '').replace(
      /\{(\w+)\}/g,
      (whole, name: string) => String(own(values, name) ?? whole),
    );
  return { pick, t, bundle: (lang, keys) => Object.fromEntries(keys.map((key) => [key, t(lang, key)])) };
}
