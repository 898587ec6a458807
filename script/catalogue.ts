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

function* textsIn(words: unknown, key: string): Generator<[string, string]> {
  if (typeof words === 'string') yield [key, words];
  else if (words && typeof words === 'object')
    for (const [name, part] of Object.entries(words)) yield* textsIn(part, key ? `${key}.${name}` : name);
}

/** Every text of every catalogue with markup that may not stand there. `english` is the catalogue's own script. */
export function catalogueFaults(english: string, others: Map<string, unknown>): string[] {
  const all = new Map(others);
  if (english) {
    const I18N = { register: (lang: string, words: unknown) => all.set(lang, words) };
    const page: Record<string, unknown> = { I18N };
    page['window'] = page['self'] = page;
    runInNewContext(english, page);
  }
  const faults: string[] = [];
  for (const [lang, words] of all)
    for (const [key, text] of textsIn(words, '')) {
      const fault = textFault(text);
      if (fault) faults.push(`${lang}: ${key} holds ${fault}`);
    }
  return faults;
}
