// The sign-in page as each language has it from its first byte on, and the words that its scripts draw.
import { flat, wordsFor } from './catalogue.ts';
import { escaped } from './page-text.ts';

/** Where the words of its scripts stand. */
export const signInWords = (lang: string): string => `site/login-${lang}.js`;

/** `has`: the public pages that there are in this language, the front page among them as "index". */
export function signInPage(
  page: string,
  lang: string,
  words: unknown,
  has: (name: string) => boolean,
): string {
  const texts = flat(words);
  const say = (key: string, otherwise: string): string => {
    const text = texts.get(key);
    return typeof text === 'string' ? escaped(text) : otherwise;
  };
  return page
    .replace('<html lang="en"', `<html lang="${lang}"`)
    .replace(
      /(<(\w+)\b[^>]* data-i18n="([\w.]+)"[^>]*>)([^<]*)(?=<\/\2>)/g,
      (_, start: string, _name, key: string, english: string) => start + say(key, english),
    )
    .replace(
      /(aria-label|content)="([^"]*)" data-i18n-attr="\1:([\w.]+)"/g,
      (whole, _name: string, english: string, key: string) =>
        whole.replace(`"${english}"`, `"${say(key, english)}"`),
    )
    .replace(/href="\/([a-z]*)"/g, (own, name: string) =>
      has(name || 'index') ? `href="/${lang}/${name}"` : own,
    )
    .replace(
      '<script src="/site/login.js"',
      (script) => `<script src="/${signInWords(lang)}"></script>\n${script}`,
    );
}

/** `scripts`: the page and all that it runs. */
export const signInScript = (scripts: string, lang: string, words: unknown): string =>
  `globalThis.I18N?.register('${lang}',${JSON.stringify(wordsFor(scripts, words))});\n`;
