// A text as a list of words, each with its place, so that a title can be cut from the original. Slips of the pen
// are mended for finding facts only.

import { min } from '../values.ts';
import { is, KNOWN, singular, verbAt } from './phrases.ts';
import { DOING } from './vocabulary.en.ts';
import { NEAR, NOT_NEAR, SLIPS } from './words.en.ts';

export interface Token {
  w: string; // lower case, slips mended
  raw: string;
  from: number;
  to: number;
  kind: 'word' | 'number' | 'ordinal' | 'time' | 'date' | 'link' | 'sign' | 'line';
  tight: boolean; // no blank before it
  taken: boolean; // no longer part of the title
}
const MAX_TEXT = 4000;

/** Plain quotes, dashes and blanks; line breaks stay. Anything that is not text reads as none. */
export const clean = (text: unknown): string => {
  if (typeof text !== 'string') return '';
  return text
    .slice(0, MAX_TEXT)
    .normalize('NFC')
    .replace(/[\u2018\u2019\u201b\u02bc\u00b4`]/g, "'")
    .replace(/[\u201c\u201d\u201e\u00ab\u00bb]/g, '"')
    .replace(/[\u2010-\u2015\u2212]/g, '-')
    .replace(/\r\n?|[\u2028\u2029]/g, '\n')
    .replace(/[^\S\n]+/g, ' ')
    .replace(/[\u0000-\u0009\u000b-\u001f\u007f\u200b-\u200f\ufeff]+/g, '')
    .replace(/ ?\n ?/g, '\n')
    .slice(0, MAX_TEXT)
    .trim();
};

// Every piece is bounded or cannot be tried twice on the same letters, so no text takes more than linear time.
const PIECE = new RegExp(
  [
    '(?<link>(https?://|www\\.)[^\\s<>"]+)',
    '(?<mail>[\\w.+-]{1,64}@[\\w-]{1,64}\\.[\\w.-]{1,64})',
    '(?<date>\\d{4}-\\d{1,2}-\\d{1,2}(?![\\d-])|\\d{1,2}(?<sep>[/.-])\\d{1,2}\\k<sep>(\\d{4}|\\d{2})(?!\\d)|(?<!\\bat )\\d{1,2}\\.(0?[1-9]|1[0-2])\\.(?!\\d)|\\d{1,2}/\\d{1,2}(?![\\d/]))',
    // "1:1", "7-eleven", "3-bed flat"; but "30-minute" and "10-noon" are two words
    '(?<ratio>\\d:\\d(?!\\d)|1-(2|to)-1|\\d{1,4}-(?!min|h(ou)?r|day|night|week|month|year|noon|mid|late|close|finish|jan|feb|ma[ry]|apr|ju|aug|sep|oct|nov|dec)\\p{L}{3,20})',
    '(?<time>\\d{1,2}:\\d{2}(:\\d{2})?(?!\\d)|\\d{1,2}h\\d{2}(?![\\d\\p{L}]))',
    '(?<ordinal>\\d{1,2}(st|nd|rd|th)(?![\\d\\p{L}]))',
    '(?<number>\\d{1,3}(,\\d{3})+(?!\\d)|\\d+(\\.\\d{3})*,\\d\\d?(?= ?(€|£|eur|h))|\\d+(\\.\\d+)?)',
    // "<b>" is written as one, and stays whole
    "(?<word></?\\w{1,9}>|\\bre:|((re|de|un|pre)-(?=\\p{L}))?[\\p{L}\\p{M}][\\p{L}\\p{M}\\d]*(-(up|in|out|off)(?![\\p{L}-])|('[\\p{L}]+)*))",
    '(?<line>\\n)',
    '(?<sign>[^\\s])',
  ].join('|'),
  'iuy',
);
/** What most words are, found at less cost; an s at their end may be worth a closer look. */
const PLAIN = /[a-z]*[a-rt-z](?=[ ,;!?\n]|\.?( |$))/iy;
/** What may stand right behind a number and be a word of its own: "3pm", "90min", "3x", but not "3D", "60W". */
const UNIT =
  /^(?![DMW]$)([ap][mM]|[AP]M|ish|h|hr|hrs|hours?|m|min|mins|minutes?|d|days?|w|wk|wks|weeks?|x|km|k?g|pages|pg|oclock)$/;
const LETTERS = /[\p{L}\p{M}\d]+/uy;
const AM_PM = /[ap]\.? ?m\b\.?/iy;

const DAY_WORD =
  /^(\w+day|week|month|today|tomorrow|tonight|tmrw|mon|tues?|wed|thurs?|fri|sat|sun|christmas)$/i;

/** What is asked for again and again: each clause alone, and within its sentence. */
const cut = new Map<string, readonly Token[]>();

export const tokens = (text: string): readonly Token[] => {
  let known = cut.get(text);
  if (!known) {
    if (cut.size > 400) cut.clear();
    known = cutUp(text);
    cut.set(text, known);
  }
  return known;
};

function cutUp(text: string): Token[] {
  const list: Token[] = [];
  let at = 0;
  let end = -1;
  const match = (pattern: RegExp): RegExpExecArray | null => {
    pattern.lastIndex = at;
    return pattern.exec(text);
  };
  const add = (kind: Token['kind'], raw: string, said: string): void => {
    // Nothing longer means anything to a pattern, and they all run over it.
    const w = kind === 'link' ? said : said.slice(0, 40);
    list.push({ w, raw, from: at, to: at + raw.length, kind, tight: at === end, taken: false });
    at = end = at + raw.length;
  };
  while (at < text.length) {
    if (text[at] === ' ') {
      at++;
      continue;
    }
    const last = list.at(-1);
    const counted = last && (last.kind === 'number' || last.kind === 'time');
    if (counted) {
      const half = match(AM_PM);
      if (half) {
        add('word', half[0], half[0].charAt(0).toLowerCase() + 'm');
        continue;
      }
    }
    PLAIN.lastIndex = at;
    if (PLAIN.test(text)) {
      const word = text.slice(at, PLAIN.lastIndex);
      const w = mended(word.toLowerCase());
      // "ill ring the bank": nobody is ill
      const next = w === 'ill' ? (/^ (\w+)/.exec(text.slice(at + 3, at + 14))?.[1] ?? '') : '';
      add('word', word, verbAt(DOING, [next.toLowerCase()], 0) ? "i'll" : w);
      continue;
    }
    const found = match(PIECE);
    const g = found?.groups;
    if (!found || !g) {
      at++;
      continue;
    }
    const raw = found[0];
    if (g['link']) {
      const link = raw.replace(/[.,;:!?)\]'"]{1,9}$/, '');
      add('link', link, link);
    } else if (g['number']) {
      at += raw.length;
      const rest = match(LETTERS)?.[0] ?? '';
      at -= raw.length;
      if (!rest || UNIT.test(rest)) add('number', raw, raw);
      else add('word', raw + rest, mended((raw + rest).toLowerCase()));
    } else if (g['word']) {
      const [, name = '', own = ''] = /^(.{3,9}?)('?s)$/i.exec(raw) ?? [];
      // "before thursdays session"
      const owns =
        own.length > 1 ||
        (/(day|tomorrow)$/i.test(name) &&
          (/^to/i.test(name) || is(last?.w, 'before|by|for|from|of|about|after|with|to|until|this|next')) &&
          /^ +\p{L}/u.test(text.slice(at + raw.length, at + raw.length + 9)));
      // "tomorrow's lecture": the day and what is its own.
      if (owns && DAY_WORD.test(name)) {
        add('word', name, mended(name.toLowerCase()));
        add('word', own, "'s");
      } else add('word', raw, mended(raw.toLowerCase().replace('-', '')));
    } else if (g['sign']) add('sign', raw, raw === '@' ? 'at' : raw === '~' ? 'about' : raw);
    else {
      const kind = (['date', 'time', 'ordinal', 'line'] as const).find((one) => g[one]);
      add(kind ?? 'word', raw, raw.toLowerCase().replace(/^1-.+-1$/, '1:1'));
    }
  }
  return list;
}

/** The words of a text, slips mended. */
export const wordsOf = (text: string): string[] => tokens(text).map((x) => x.w);

/** Words as they were said, with the blanks between them. */
export const saidBy = (t: readonly Token[]): string =>
  t.map((x, i) => (i && !x.tight ? ' ' : '') + x.raw).join('');

/** Words and names come back again and again; what was made of them is remembered for a while. */
export const remembered = <T>(make: (word: string) => T): ((word: string) => T) => {
  const known = new Map<string, T>();
  return (word) => {
    const before = known.get(word);
    if (before !== undefined) return before;
    const made = make(word);
    if (known.size >= 4000) known.clear();
    if (word.length < 60) known.set(word, made);
    return made;
  };
};
/** Of a plan the same is asked for every piece of a message. */
export const lastMade = <Of, T>(make: (of: Of) => T): ((of: Of) => T) => {
  let last: [Of, T] | undefined;
  return (of) => (last?.[0] === of ? last : (last = [of, make(of)]))[1];
};
const mended = remembered((word) => mend(word));

const mend = (word: string): string => {
  const plain =
    word.length > 4 && word.endsWith("'s") && !is(word, "(let|what|that|there|here|who|when|where|how)'s")
      ? word.slice(0, -2)
      : word;
  if (/^(to?|2)m+[or][or]*(w+s?)?$|^tmw$/.test(plain)) return 'tomorrow';
  const slip = SLIPS.get(plain);
  if (slip) return slip;
  // "Finallyyy"
  if (/([a-z])\1\1$/.test(plain)) return mend(plain.replace(/(.)\1+$/, '$1'));
  if (plain.length < 5 || plain.length > 14 || NOT_NEAR.has(plain)) return plain;
  return swapped(plain) ?? near(plain);
};

/** "mvoe", "tiems": two letters in the wrong order. The s of a plural stands where it belongs. */
const swapped = (word: string): string | null => {
  const isWord = (said: string): boolean => KNOWN.has(said) || KNOWN.has(singular(said));
  if (isWord(word)) return null;
  const last = word.length - (word.endsWith('s') ? 2 : 1);
  for (let i = 1; i < last; i++) {
    const right = word.slice(0, i) + word[i + 1] + word[i] + word.slice(i + 2);
    if (isWord(right)) return right;
  }
  return null;
};

/** The nearest of the words a slip can only mean; the word itself when it is right as it stands. */
const near = (word: string): string => {
  if (NEAR.includes(word) || KNOWN.has(word)) return word;
  let best = word;
  let least = 3;
  for (const known of NEAR) {
    // Names of days are typed in every order, and long words bear two slips.
    const day = known.endsWith('day') && word.length > 5 && /^(?=.*d)(?=.*a).*y/.test(word);
    const slack = day || (known.length > 9 && word.length > 8) ? 2 : 1;
    if (known[0] !== word[0] || Math.abs(known.length - word.length) > slack || word === `${known}s`)
      continue;
    const off = distance(word, known);
    if (off <= slack && off < least) [best, least] = [known, off];
  }
  return best;
};

/** Letters wrong, missing, doubled or swapped between two short words. */
export const distance = (a: string, b: string): number => {
  let before: number[] = [];
  let last = Array.from({ length: b.length + 1 }, (_, i) => i);
  for (let i = 1; i <= a.length; i++) {
    const row = [i];
    for (let j = 1; j <= b.length; j++) {
      const cost = a[i - 1] === b[j - 1] ? 0 : 1;
      let least = min(last[j]! + 1, row[j - 1]! + 1, last[j - 1]! + cost);
      if (i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1])
        least = min(least, before[j - 2]! + 1);
      row.push(least);
    }
    before = last;
    last = row;
  }
  return last[b.length]!;
};

/** "Cafe" is the café. */
export const plain = (word: string): string =>
  /[^ -~]/.test(word) ? word.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '') : word.toLowerCase();
