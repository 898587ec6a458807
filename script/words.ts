// What each language still lacks, and the way in for new translations.
//   npm run words                 how far each language is
//   npm run words de              what is missing, left over or unlike the English
//   npm run words de missing      the missing texts with their English, as JSON to be translated
//   npm run words de add FILE     takes in such a file, translated
// The public pages' texts, whose key is their English, go the same way: `npm run words de pages ...`.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { EN } from '../web/locales/en/catalogue.ts';
import { flat, formsOf, type Text, textFault, unlike } from './catalogue.ts';
import { pageTexts } from './pages.ts';

const web = resolve(import.meta.dirname, '../web');
const LANGUAGES = ['de', 'fr', 'es', 'it', 'nl', 'pl'];
const asks = process.argv.slice(2);
const pages = asks.includes('pages');
const [lang, task, file] = asks.filter((word) => word !== 'pages');

/** Words that a language uses as English writes them. */
const SAME = resolve(web, 'locales/same-words.json');
const same = JSON.parse(existsSync(SAME) ? readFileSync(SAME, 'utf8') : '{}') as Record<string, string[]>;

const english = new Map<string, Text>(pages ? [...pageTexts(web)].map((text) => [text, text]) : flat(EN));
const pathOf = (language: string) => resolve(web, pages ? 'pages' : 'locales', `${language}.json`);
const readAll = (language: string): Map<string, Text> => {
  if (!existsSync(pathOf(language))) return new Map();
  const words = JSON.parse(readFileSync(pathOf(language), 'utf8')) as Record<string, Text>;
  return pages ? new Map(Object.entries(words)) : flat(words);
};

interface State {
  missing: string[];
  over: string[];
  odd: string[];
}
function stateOf(language: string): State {
  const theirs = readAll(language);
  const asIs = (key: string, text: Text) =>
    !pages &&
    typeof text === 'string' &&
    text === english.get(key) &&
    /[a-z]{3}/i.test(text.replace(/\{\w+\}|<[^>]*>/g, '')) &&
    !same[language]?.includes(key);
  return {
    missing: [...english.keys()].filter((key) => !theirs.has(key)),
    over: [...theirs.keys()].filter((key) => !english.has(key)),
    odd: [...theirs].flatMap(([key, text]) => {
      const source = english.get(key);
      const fault =
        source !== undefined &&
        (unlike(language, source, text) ?? noZero(source, text) ?? (asIs(key, text) && 'English words'));
      return fault ? [`${key}: ${fault}`] : [];
    }),
  };
}

/** As many forms as the language has, each with the English that comes nearest, and `zero` where English has it. */
const asked = (language: string, text: Text): Text =>
  typeof text === 'string'
    ? text
    : Object.fromEntries(
        [...new Set([...(text['zero'] ? ['zero'] : []), ...formsOf(language)])].map((form) => [
          form,
          text[form] ?? text['other'] ?? '',
        ]),
      );

const noZero = (source: Text, text: Text): string | undefined =>
  typeof source === 'object' && source['zero'] && typeof text === 'object' && !text['zero']
    ? 'no form for zero'
    : undefined;

function write(language: string, all: Map<string, Text>): void {
  const whole: Record<string, unknown> = {};
  for (const key of english.keys()) {
    const text = all.get(key);
    if (text === undefined) continue;
    const names = pages ? [key] : key.split('.');
    const last = names.pop() as string;
    let at = whole;
    for (const name of names) at = (at[name] ??= {}) as Record<string, unknown>;
    at[last] = text;
  }
  writeFileSync(pathOf(language), `${JSON.stringify(whole, null, 2)}\n`);
}

if (!lang) {
  for (const language of LANGUAGES) {
    const { missing, over, odd } = stateOf(language);
    console.log(
      `${language}  ${english.size - missing.length} of ${english.size} texts` +
        `${over.length ? `, ${over.length} left over` : ''}${odd.length ? `, ${odd.length} to look at` : ''}`,
    );
  }
} else if (task === 'missing') {
  const { missing } = stateOf(lang);
  const texts = missing.map((key) => [key, asked(lang, english.get(key) as Text)] as const);
  console.log(JSON.stringify(Object.fromEntries(texts), null, 1));
} else if (task === 'add' && file) {
  const all = readAll(lang);
  const refused: string[] = [];
  for (const [key, text] of Object.entries(JSON.parse(readFileSync(file, 'utf8')) as Record<string, Text>)) {
    const source = english.get(key);
    const fault =
      source === undefined
        ? 'no such text'
        : (unlike(lang, source, text) ??
          (pages ? undefined : Object.values({ text }).flatMap((one) => textFault(String(one)) ?? [])[0]));
    if (fault) refused.push(`${key}: ${fault}`);
    else all.set(key, text);
  }
  write(lang, all);
  console.log([...refused, `${all.size} of ${english.size} texts`].join('\n'));
  if (refused.length) process.exitCode = 1;
} else {
  const { missing, over, odd } = stateOf(lang);
  for (const [what, keys] of [
    ['missing', missing],
    ['left over', over],
    ['to look at', odd],
  ] as const)
    for (const key of keys) console.log(`${what}: ${key}`);
}
