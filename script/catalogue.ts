// What a catalogue text may hold. Texts go into the page as markup, also those of other languages.
import { runInNewContext } from 'node:vm';

const TAGS = new Set(['b', 'strong', 'em', 'i', 'a', 'span', 'br', 'code']);
/** Site paths, https and mail. Blanks and backslashes are left out because browsers read past them. */
const LINK = /^(?:\/(?!\/)|https:\/\/|mailto:)[^\s\\]*$/;

/** What is wrong with the markup of one text, or nothing. */
export function textFault(text: string): string | undefined {
  for (const [whole, name, rest] of text.matchAll(/<\s*\/?\s*([a-z!?][\w-]*)([^>]*)>?/gi)) {
    if (!name || !TAGS.has(name.toLowerCase())) return `the tag ${whole}`;
    for (const [, attribute, value] of (rest ?? '').matchAll(
      /([^\s=/"']+)(?:\s*=\s*("[^"]*"|'[^']*'|[^\s"'>]+))?/g,
    )) {
      const bare = value?.replace(/^["']|["']$/g, '') ?? '';
      if (attribute === 'class' || attribute === 'translate' || attribute === 'lang') continue;
      if (name === 'a' && attribute === 'href' && LINK.test(bare)) continue;
      if (name === 'a' && (attribute === 'target' || attribute === 'rel')) continue;
      return `${attribute} in ${whole}`;
    }
  }
  return undefined;
}

export function* textsIn(words: unknown, key: string): Generator<[string, string]> {
  if (typeof words === 'string') yield [key, words];
  else if (words && typeof words === 'object')
    for (const [name, part] of Object.entries(words)) yield* textsIn(part, key ? `${key}.${name}` : name);
}

/** What the English catalogue's own script hands to the lookup. */
export function englishWords(script: string): unknown {
  let words: unknown;
  const I18N = { register: (_: string, given: unknown) => (words = given) };
  const page: Record<string, unknown> = { I18N };
  page['window'] = page['self'] = page;
  runInNewContext(script, page);
  return words;
}

/**
 * The words that some code can ask for: their keys stand in it whole, as the beginning of a template, or as what a
 * counted text begins with.
 */
export function wordsFor(code: string, words: unknown): Record<string, unknown> {
  const begun = [...new Set([...code.matchAll(/`(\w+\.[\w.]*)\$\{/g)].map(([, start]) => start as string))];
  const named = new Set([...code.matchAll(/\w+(?:\.\w+)+/g)].map(([name]) => name));
  const asked = (key: string) =>
    named.has(key) ||
    named.has(key.slice(0, key.lastIndexOf('.'))) ||
    begun.some((start) => key.startsWith(start));
  const chosen: Record<string, unknown> = {};
  const put = (key: string, text: string) => {
    const names = key.split('.');
    const last = names.pop() as string;
    let at = chosen;
    for (const name of names) at = (at[name] ??= {}) as Record<string, unknown>;
    at[last] = text;
  };
  for (const [key, text] of textsIn(words, '')) if (asked(key)) put(key, text);
  return chosen;
}

/** The guide's answers show their first sentence alone, so the end of a longer one would be read by nobody. */
const ANSWER = /^(?:guide\.qa\.\w+\.a|v2\.guide\.\w+A\d?)$/;
const SENTENCE_MAX = 145;

/** A caption of the walkthrough stays for seven seconds. */
const CAPTION = /^v2\.tour\.s\d/;
const CAPTION_WORDS = 20;

function lengthFault(key: string, text: string): string | undefined {
  if (CAPTION.test(key) && text.split(/\s+/).length > CAPTION_WORDS)
    return `a caption of more than ${CAPTION_WORDS} words`;
  const [first = ''] = text.replace(/<[^>]*>/g, '').split(/(?<=[.!?])\s/);
  return ANSWER.test(key) && first.length > SENTENCE_MAX
    ? `a first sentence of more than ${SENTENCE_MAX} characters`
    : undefined;
}

/** A text as somebody translates it: for a counted one each form that the language has. */
export type Text = string | Record<string, string>;

const isCounted = (words: unknown): words is Record<string, string> =>
  typeof words === 'object' && words !== null && 'other' in words && 'one' in words;

/** All texts of a catalogue by their keys, in their order; a counted one is one text. */
export function flat(words: unknown, key = '', all = new Map<string, Text>()): Map<string, Text> {
  if (typeof words === 'string' || isCounted(words)) all.set(key, words);
  else if (words && typeof words === 'object')
    for (const [name, part] of Object.entries(words)) flat(part, key ? `${key}.${name}` : name, all);
  return all;
}

/** The forms in which a language counts: Polish has four. */
export const formsOf = (lang: string): string[] =>
  new Intl.PluralRules(lang).resolvedOptions().pluralCategories;

const wholes = (text: string): string =>
  [...text.matchAll(/\{\w+\}|<\/?\w+/g)]
    .map(([part]) => part)
    .sort()
    .join(' ');

/** What another language's text has to have in common with the English one, and lacks. */
export function unlike(lang: string, english: Text, text: Text): string | undefined {
  if (typeof english === 'string' || typeof text === 'string') {
    if (typeof english !== typeof text) return 'another form than in English';
    const [theirs, ours] = [wholes(english as string), wholes(text as string)];
    return theirs === ours ? undefined : `"${ours}" where English has "${theirs}"`;
  }
  const lacks = formsOf(lang).filter((form) => !text[form]);
  if (lacks.length) return `no form for ${lacks.join(' and ')}`;
  // "One day left" needs no figure.
  const may = new Set(wholes(`${english['one']} ${english['other']}`).split(' '));
  const odd = Object.values(text).flatMap((form) =>
    wholes(form)
      .split(' ')
      .filter((part) => part && !may.has(part)),
  );
  return odd.length ? `"${odd.join(' ')}", which English lacks` : undefined;
}

/** Every text of every catalogue that may not stand there. `english` is the catalogue's own script. */
export function catalogueFaults(english: string, others: Map<string, unknown>): string[] {
  const all = new Map(others);
  if (english) all.set('en', englishWords(english));
  const faults: string[] = [];
  for (const [lang, words] of all)
    for (const [key, text] of textsIn(words, '')) {
      const fault = textFault(text) ?? lengthFault(key, text);
      if (fault) faults.push(`${lang}: ${key} holds ${fault}`);
    }
  const source = flat(english ? englishWords(english) : {});
  for (const [file, words] of others) {
    if (!words || typeof words !== 'object' || Array.isArray(words))
      faults.push(`${file} holds no catalogue`);
    for (const [key, text] of flat(words)) {
      const fault = source.has(key) && unlike(file.slice(0, 2), source.get(key) as Text, text);
      if (fault) faults.push(`${file}: ${key} has ${fault}`);
    }
  }
  return faults;
}
