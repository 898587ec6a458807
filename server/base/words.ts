// The server's sentences, in the language of whoever reads them.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { lengthBy } from '../../web/app/base/length-form.ts';
import notifications from '../../web/locales/en/notifications.ts';
import advice from '../../web/locales/en/v2/advice.ts';
import length from '../../web/locales/en/v2/length.ts';
import notify from '../../web/locales/en/v2/notify.ts';
import nudge from '../../web/locales/en/v2/nudge.ts';
import push from '../../web/locales/en/v2/push.ts';
import server from '../../web/locales/en/v2/server.ts';
import { isRecord } from './fields.ts';

type Keys<T> = {
  [K in keyof T & string]: T[K] extends string ? K : `${K}.${Keys<T[K]>}`;
}[keyof T & string];
type Families = {
  notifications: typeof notifications;
  v2: {
    advice: typeof advice;
    length: typeof length;
    notify: typeof notify;
    nudge: typeof nudge;
    push: typeof push;
    server: typeof server;
  };
};
export type WordKey = Keys<Families>;
/** A text with a form for each kind of number. */
export type CountedKey = WordKey extends infer K ? (K extends `${infer Base}.other` ? Base : never) : never;

export const LANGUAGES = ['en', 'de', 'fr', 'es', 'it', 'nl', 'pl'] as const;
export type Language = (typeof LANGUAGES)[number];
export const isLanguage = (code: unknown): code is Language => LANGUAGES.includes(code as Language);

/** The platform fails on a tag that is none, and with it every notice that names a day or several things. */
export function isLocale(tag: string): boolean {
  try {
    return Intl.getCanonicalLocales(tag).length === 1;
  } catch {
    return false;
  }
}

const ENGLISH = { notifications, v2: { advice, length, notify, nudge, push, server } };

const at = (words: unknown, key: string): string | undefined => {
  let found = words;
  for (const name of key.split('.'))
    found = isRecord(found) && Object.hasOwn(found, name) ? found[name] : undefined;
  return typeof found === 'string' && found ? found : undefined;
};

export class Words {
  private readonly read = new Map<Language, unknown>([['en', ENGLISH]]);

  /** `folder` holds a file for each other published language. */
  constructor(private readonly folder: string | null) {}

  private catalogue(language: Language): unknown {
    let words = this.read.get(language);
    if (words === undefined) {
      try {
        words = JSON.parse(readFileSync(join(this.folder ?? '', `${language}.json`), 'utf8'));
      } catch {
        words = {};
      }
      this.read.set(language, words);
    }
    return words;
  }

  say(language: Language, key: WordKey, values: Record<string, string> = {}): string {
    const words = at(this.catalogue(language), key) ?? at(ENGLISH, key) ?? key;
    // A shortened month brings its own full stop, and a sentence ends with one.
    return words.replace(/\{(\w+)\}(\.(?!\.))?/g, (whole, name, stop = '') => {
      const value = values[name];
      return value === undefined ? whole : value.endsWith('.') ? value : value + stop;
    });
  }

  /** The same with a number in it. */
  count(language: Language, key: CountedKey, n: number, values: Record<string, string> = {}): string {
    const form = new Intl.PluralRules(language).select(n);
    return this.say(language, `${key}.${form}` as WordKey, { ...values, count: n.toLocaleString(language) });
  }

  /** How long something takes, as the page writes it. */
  length(language: Language, minutes: number): string {
    return lengthBy(minutes, (form, { h, m }) =>
      this.say(language, `v2.length.${form}`, { h: h.toLocaleString(language), m: String(m) }),
    );
  }
}

/** The first language of the header that there is. */
export function accepted(header: string | undefined): Language {
  const wanted = (header ?? '')
    .split(',')
    .map((part) => {
      const [tag = '', ...rest] = part.trim().toLowerCase().split(';');
      const q = rest.map((each) => /^\s*q=([\d.]+)/.exec(each)?.[1]).find(Boolean);
      return { code: tag.split('-')[0], q: q === undefined ? 1 : Number(q) };
    })
    .filter(({ q }) => q > 0)
    .sort((a, b) => b.q - a.q);
  return (wanted.find(({ code }) => isLanguage(code))?.code as Language | undefined) ?? 'en';
}
