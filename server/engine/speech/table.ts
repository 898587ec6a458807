// A language's table, made ready to look words up in. What stands in one is said in `speech.ts`.

import { ATTENDED, DOING, FOOD } from '../intent/vocabulary.en.ts';
import type { Speech } from './speech.ts';

type Part = 'when' | 'lead' | 'verbs' | 'words';
export interface Entry {
  said: string[];
  /** It stands at the beginning of a thought only. */
  begins: boolean;
  means: string;
  part: Part;
}

export const fold = (word: string): string =>
  word
    .toLowerCase()
    .replace(/^è$/, "e'") // Italian's "is", which is no "and"
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ł/g, 'l')
    .replace(/ß/g, 'ss')
    .replace(/œ/g, 'oe')
    .replace(/’/g, "'")
    .replace(/^(\d+)u(?=\d\d$)/, '$1:'); // "14u30"

export const PIECE =
  /https?:\/\/\S+|www\.\S+|[\w.+-]{1,64}@[\w-]{1,64}\.[\w.-]{1,64}|\b0\d(?:[ .]\d\d){4}\b|\d+(?:h\d*|u\d\d|x\d+)(?!\p{L})|(?:[2-9]|\d\d)er(?!\p{L})|(?<![\p{L}\d])(?!h)\p{L}\d+(?!\p{L})|\d+(?:[.,:/-]\d+)*(?:\.(?=\s*(?:$|,)|\s+[\p{Ll}\d]))?|\{[nhotdrxmiwa]\}h?|[\p{L}\p{M}]+(?:['’]s(?!\p{L})|['’])?\*?|\n|[^\s]\uFE0F?/giu;

export interface Table {
  speech: Speech;
  fold: typeof fold;
  whole: Map<string, Entry[]>;
  stems: Map<string, Entry[]>;
  ends: Map<string, Entry[]>;
  /** Verbs in two parts, by the first. */
  halves: Map<string, Entry[]>;
  /** Words that say nothing, also in the middle of what does: "ist (schon) fertig". */
  idle: Set<string>;
  /** Long names of days and the like: a slip of the pen can mean nothing else. */
  near: string[];
  /** What the table's English is made of. */
  english: Set<string>;
}

/** A line for each of "lundi monday|mardi tuesday". */
export const lines = (of: string, line: (names: string[], at: number) => string): string =>
  of
    .split('|')
    .map((one, i) => line(one.split(' '), i))
    .join('\n');

/** A verb as people type it: what does it, does it to something named before ("send it"), and says that it is done. */
interface Forms {
  does: string[];
  its?: string[];
  did?: string[];
}
/** Entries for "schreiben=geschrieben: write=wrote", whose forms a language builds from the verb and what is done. */
export function verbs(table: string, forms: (verb: string, done?: string) => Forms): string {
  const out: string[] = [];
  const strong = new Map<string, string>(); // "ab|geben" has the form of "geben=gegeben"
  for (const line of table.trim().split('\n')) {
    const [said = '', means = ''] = line.split(': ');
    const [en = '', past = en.replace(/^(\w+?)(e?)(?= |$)/, '$1ed').replace(/([^aeou])yed/, '$1ied')] =
      means.split('=');
    const all = said.split(', ').map((one) => {
      const [verb = '', done] = one.split('=');
      const whole = verb.replace(/^.*\||[*+]/g, '');
      if (done) strong.set(whole, done);
      return forms(verb, strong.get(whole));
    });
    const add = (part: keyof Forms, english: string): void => {
      const ways = all.flatMap((one) => one[part] ?? []).join(', ');
      if (ways) out.push(`${ways}: ${english}`);
    };
    add('does', en);
    add('its', `${en} it`);
    add('did', past);
  }
  return out.join('\n');
}

/** What an entry with brackets stands for. "È" is typed without its accent. */
const spread = (way: string): string[] => {
  const [all, choice] = /\[(.*?)\]/.exec(way) ?? [];
  if (all && choice !== undefined)
    return choice.split('|').flatMap((one) => spread(way.replace(all, () => one)));
  return /(?<!\p{L})è/u.test(way) ? [way, way.replaceAll('è', 'e')] : [way];
};

export const BOUGHT = [...FOOD.values()]
  .flat()
  .filter(([word = '', more]) => !more && !word.endsWith('s') && !ATTENDED.has(word) && !DOING.has(word))
  .map(([word]) => word as string);
export const isBought = (word: string): boolean => BOUGHT.includes(word);
export const thing = (i: number): string => BOUGHT[i % BOUGHT.length]!;
const bought = (food: string): string =>
  food
    .split(', ')
    .map((ways, i) => `${ways}: ${thing(i)}`)
    .join('\n');

const made = new Map<Speech, Table>();
export function tableOf(speech: Speech): Table {
  const known = made.get(speech);
  if (known) return known;
  const { spelt, numbers = '' } = speech;
  const figures = new Map(
    numbers.split(' ').flatMap((ways, n) => ways.split('|').map((word) => [fold(word), `${n}`])),
  );
  figures.delete('-');
  for (const pair of speech.alike?.split('|') ?? []) figures.set(...(pair.split(' ') as [string, string]));
  const table: Table = {
    speech,
    fold: (word) => {
      const plain = spelt ? fold(word).replace(...spelt) : fold(word);
      const whole = speech.elided && !table.whole.has(plain) ? plain.replace(speech.elided, '') : plain;
      return figures.get(plain) ?? (table.whole.has(whole) ? whole : plain);
    },
    whole: new Map(),
    stems: new Map(),
    ends: new Map(),
    halves: new Map(),
    idle: new Set(),
    near: [],
    english: new Set(),
  };
  for (const part of ['when', 'lead', 'verbs', 'words'] as const)
    for (const line of `${speech[part]}\n${part === 'words' ? bought(speech.food ?? '') : ''}`.split('\n')) {
      const cut = line.lastIndexOf(': ');
      if (cut < 1) continue;
      const means = line.slice(cut + 2).trim();
      for (const word of means.toLowerCase().split(' ')) table.english.add(word);
      const ways = line.slice(0, cut).split(', ').flatMap(spread);
      // "Week-end" is typed without its hyphen just as often.
      for (const way of new Set(ways.flatMap((one) => [one, one.replace(/(?<=\p{L})-(?=\p{L})/gu, ' ')]))) {
        const begins = way.startsWith('^');
        const said = (way.replace(/^\^|~(?=\p{L})/gu, '').match(PIECE) ?? []).map(table.fold);
        const first = said[0];
        if (!first) continue;
        const stem = first.endsWith('*');
        const end = way.includes('~');
        if (end) said[0] = `~${first}`;
        const [row, key] = end
          ? [table.ends, first.slice(-3)]
          : stem
            ? [table.stems, first.slice(0, 3)]
            : [said[1] === '…' ? table.halves : table.whole, first];
        const entry = { said, begins, means: means === '-' ? '' : means, part };
        const others = row.get(key);
        if (others) others.push(entry);
        else row.set(key, [entry]);
        if (part === 'lead' && !entry.means && said.length === 1 && !begins) table.idle.add(first);
        if (
          part === 'when' &&
          said.length === 1 &&
          first.length > (/day$|^tomorrow$/.test(means) ? 5 : 6) &&
          !stem
        )
          table.near.push(first);
      }
    }
  for (const row of [table.whole, table.halves, table.stems, table.ends])
    for (const entries of row.values())
      entries.sort(
        (a, b) =>
          b.said.length - a.said.length || +b.begins - +a.begins || b.said[0]!.length - a.said[0]!.length,
      );
  made.set(speech, table);
  return table;
}
