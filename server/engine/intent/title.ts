// What is left of a clause once every fact is out: its title, in the person's own words.

import type { Cat } from '../types.ts';
import { isDoing } from './facts.ts';
import { leadAt } from './leads.ts';
import { type Phrases, phraseAt, phraseIn, phrases } from './phrases.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { CATEGORIES } from './vocabulary.en.ts';

/** Small words that mean nothing in front of a name, and what wraps a reminder. */
const FRONT = phrases(
  "a|an|the|my|your|that your|fwd|fw|our|of|for|on|in|at|with|to|about|is|it's|its|have|having|got|" +
    "need|i'm|im|i am|or|reminder|gotta remember to|that",
);
/** A small word in front that belongs to the name. */
const WHOLE = phrases(
  'on the train|on the bus|on call|in person|at home|on holiday|off work|in bed|out of office|on leave|to do list|next steps|' +
    'about me',
);
const BACK = phrases(
  'on|at|by|for|with|in|from|to|until|and|then|or|but|please|thanks|thank you|the|a|an|is|are|of|' +
    'also|around|about|every|each|this|next|so|too|ok|after|before|due|starting|it is|its|which|' +
    "which is|it takes|takes|i think|that|per|from now|it's|on my calendar|in my calendar|" +
    'to my calendar|in my diary|to my list|to my to do list|to the calendar|to my todo list|' +
    'on the calendar|to my schedule|in the calendar|cheers|needs to be done|has to be done|need to|' +
    "prob|probs|tho|though|rn|atm|sharp|tbc|don't forget|dont forget|same time|dont be late|don't be late|dont miss it|don't miss it|about|thats it|that's it|they're|theyre|isnt|isn't",
);

export interface Title {
  text: string;
  words: string[]; // lower case, slips mended, signs left out
  capitals: string[]; // the words as they stand
  whole: string; // before it was cut to fit
  note?: string;
}

const letters = (token: Token): boolean => /[\p{L}\p{M}\d]/u.test(token.raw);
/** The mended word of a token that stays; those kept for the title were made unreadable to the finders. */
const wordOf = (token: Token): string => (token.w === '\u0001' ? token.raw.toLowerCase() : token.w);

/** A sign that may begin or end a name. */
const belongs = (token: Token, signs: RegExp): boolean =>
  letters(token) || signs.test(token.raw) || /\p{Extended_Pictographic}/u.test(token.raw);

/** The words that stay, without the small ones that hang in front and behind. */
function trimmed(t: readonly Token[]): Token[] {
  const list = t.filter((x) => !x.taken);
  const said = list.map(wordOf);
  // "one more thing" by itself announces something and names nothing.
  const plain = list.filter(letters).map(wordOf);
  if (
    (plain.length > 1 || plain.length < t.filter(letters).length) &&
    plain.length > 0 &&
    plain.length < 5 &&
    leadAt(plain, 0) === plain.length
  )
    return [];
  if (said.every((w) => /^(?:it|it's|its|it'll|this|that|and|,)$/.test(w))) return [];
  let from = 0;
  let to = list.length;
  for (let last = -1; last !== from && from < to; ) {
    last = from;
    while (from < to && !belongs(list[from]!, /^["'#£$€(]$/)) from++;
    const next = list[from + 1];
    // "1." and "2)" number the lines of a list.
    if (list[from]?.kind === 'number' && next?.tight && /^[.)]$/.test(next.raw) && to - from > 2) from += 2;
    // "in London", "at mum's": where one is, unless it led to a day.
    if (/^(?:in|at)$/.test(said[from] ?? '') && !t[t.indexOf(list[from]!) - 1]?.taken) break;
    if (phraseAt(WHOLE, said, from)) break;
    const behind = from + (leadAt(said, from) || phraseAt(FRONT, said, from));
    const sign = list[behind];
    const hangs = sign && (letters(sign) || !sign.tight || /^[,:]$/.test(sign.raw));
    let more = behind;
    while (more < to && !letters(list[more]!)) more++;
    if (hangs && more < to) from = behind;
    // "every day I learn 20 words"
    if (said[from] === 'i' && isDoing(said, from + 1)) from++;
  }
  for (let last = -1; last !== to && to - from > 1; ) {
    last = to;
    while (to - from > 1 && !belongs(list[to - 1]!, /^["'%+)£$€]$/)) to--;
    if (list[to - 1]!.raw === ')' && !said.slice(Math.max(from, to - 60), to).includes('(')) to--;
    // "bring the washing in" ends as it was said; a word that led to a day is left over.
    const next = t[t.indexOf(list[to - 1]!) + 1];
    const left = next?.taken && !/^(?:at|on|by|for|from|before|until|every|@)$/i.test(next.raw);
    // "let the cleaner in on Friday", "hand in Friday"
    if (said[to - 1] === 'in' && /^(?:let|hand|turn|bring|check|call|fill|log|sign)$/.test(said[from]!))
      break;
    if (!left && to - from > 2 && /^(?:in|on|out|by)$/.test(said[to - 1]!)) break;
    if (left && said[to - 1] === 'like') to--; // "like today"
    for (let length = 4; length > 0; length--) {
      if (to - from > length && phraseAt(BACK, said, to - length) === length) {
        to -= length;
        break;
      }
    }
  }
  return list.slice(from, to);
}

/** The words as they stood, one blank where something was taken out between them. */
function written(text: string, t: readonly Token[]): string {
  let out = '';
  let end = -1;
  for (const token of t) {
    const between = end < 0 ? '' : text.slice(end, token.from);
    if (/^\s*$/.test(between)) out += between === '' || end < 0 ? '' : ' ';
    else {
      // Signs that stood before what was taken have nothing left to divide.
      const comma = out !== '' && letters(token) && /,\s*$/.test(between);
      out = `${out.replace(/[\s,;:(-]+$/, '')}${comma ? ',' : ''} `;
      if (!letters(token) && !/["'(£$€#]/.test(token.raw)) {
        end = token.to;
        continue;
      }
    }
    out += token.raw;
    end = token.to;
  }
  return out.replace(/\s+/g, ' ').trim();
}

const upper = (text: string): string => {
  if (!text) return text;
  const first = String.fromCodePoint(text.codePointAt(0)!);
  // "iPhone" and "eBay" know how they are written.
  return /^\p{Ll}\p{Lu}/u.test(text) ? text : first.toUpperCase() + text.slice(first.length);
};

const CUT =
  / *(?:[.!?](?= )|[([]| - |, but | but | because | so that | so i | so we | since i |, which |, so |; )/;
const MOST_WORDS = 8;
const MOST_LETTERS = 60;
export const fits = (text: string): boolean =>
  text.length <= MOST_LETTERS && text.split(' ').length <= MOST_WORDS;

export function titleOf(text: string, t: readonly Token[]): Title {
  // More than a note holds need not be put together.
  const list = trimmed(t).slice(0, 250);
  // "present for dad (his birthday is": the rest of the bracket was a day.
  const said = written(text, list).replace(/ \([^)]*$/, '');
  const whole = upper(said);
  let short = whole;
  let note: string | undefined;
  if (!fits(whole)) {
    note = whole.slice(0, 400);
    const cut = whole.search(CUT);
    if (cut > 3) short = whole.slice(0, cut);
    let cutWords = short.split(' ').slice(0, MOST_WORDS);
    while (cutWords.length > 1 && cutWords.join(' ').length > MOST_LETTERS) cutWords = cutWords.slice(0, -1);
    short = cutWords
      .join(' ')
      .slice(0, MOST_LETTERS)
      .replace(/[\s,;:.(+&-]+$/, '');
    short = short
      .replace(/[\ud800-\udbff]$/, '')
      .replace(/(?: (?:the|a|an|to|of|and|with|my|for|in|on|at|is|are|i|or))+$/i, '');
  }
  return {
    text: short,
    whole: said,
    words: list.filter(letters).map(wordOf),
    capitals: list.filter(letters).map((x) => x.raw),
    ...(note ? { note } : {}),
  };
}

/** The first category with a word in the title, else in the whole clause. */
export function categoryOf(title: readonly string[], clause: readonly string[] = []): Cat {
  if (title[0] === 'book' && title.length > 1 && !OF_BOOKS.test(title[1]!)) return 'Admin';
  for (const said of [title, clause]) {
    const reads = said[0] === 'read' && phraseIn(phrases_study, said);
    // "post office" says more than "office"; of equals the first sort holds.
    let best: Cat | null = null;
    let most = 0;
    for (const [cat, table] of CATEGORIES) {
      const length = longestIn(table, said);
      if (length > most) [best, most] = [cat, length];
    }
    if (best) return best === 'Reading' && reads ? 'Study' : best;
  }
  return 'Other';
}
const OF_BOOKS = /^(?:clubs?|group|report|review|chapters?|list|shop|fair|by|about|for|\d.*)$/;
const longestIn = (table: Phrases, said: readonly string[]): number =>
  said.reduce((most, _, i) => Math.max(most, phraseAt(table, said, i)), 0);
const phrases_study = phrases('chapter|paper|article for|lecture|textbook|notes');

export function catFor(text: unknown): Cat {
  return categoryOf(
    tokens(clean(text))
      .filter(letters)
      .map((x) => x.w),
  );
}
