// What is left of a clause once every fact is out: its title, in the person's own words.

import type { Cat } from '../types.ts';
import { max } from '../values.ts';
import { Line, Place, pattern } from './line.ts';
import { is, type Phrases, phraseAt, phraseIn, phrases } from './phrases.ts';
import { onlyTells } from './telling.ts';
import { clean, saidBy, type Token, tokens } from './tokens.ts';
import { CATEGORIES } from './vocabulary.en.ts';

export interface Title {
  text: string;
  words: string[]; // lower case, slips mended, signs left out
  whole: string; // before it was cut to fit
  note?: string;
  cut?: boolean; // to fit, so that a better one could be found
}

const letters = (token: Token): boolean => /[\p{L}\p{M}\d]/u.test(token.raw);
const isSign = (token: Token, signs: string): boolean =>
  !letters(token) && !is(token.raw, signs) && !/\p{Extended_Pictographic}/u.test(token.raw);
const FRONT =
  "{lead}|{some}|i(?= to )|(that|of|for|on|in|at|with|about|is|it'?s|have|having|got|need|i'?m|i am|or|reminder|by|from|until)(?! ($))";
const BACK =
  "on|at|by|for|with|in|from|to|until|and|then|or|but|please|thanks|thank you|the|a|an|is|are|of|also|around|about|every|each|next|so|too|ok|after|before|due|starting|it is|it'?s|which|which is|takes|i think|that'?s?|per|from now|(on|in|to|into) (my|the) (calendar|diary|planner|(to do |todo )?list|schedule)|cheers|need to|though?|tho|rn|atm|idk|sharp|tbc|same time|remind me|thats it|they'?re|isn'?t|like|and i|i|all|yet|instead";

/** The words that stay, without the small ones that hang in front and behind. */
function trimmed(t: readonly Token[]): Token[] {
  let list = t.filter((x) => !x.taken);
  const after = (token: Token): Token | undefined => t[t.indexOf(token) + 1];
  if (list.every((x) => is(x.w, "i|we|it|it'?s|it'll|this|that|they|and|,"))) return [];
  // "1." and "2)" number the lines of a list.
  if (list[0]?.kind === 'number' && list[1]?.tight && is(list[1].raw, '[.)]') && list.length > 2)
    list = list.slice(2);
  const p = new Place(new Line(list));
  while (p.i < list.length) {
    const token = list[p.i]!;
    // "in London", "at mum's": where one is, unless it led to a day.
    if (p.sees('in|at') && !after(token)?.taken) break;
    if (isSign(token, `["'#£$€(]`)) p.i++;
    else if (!p.eat(FRONT)) break;
  }
  list = list.slice(p.i);
  for (let last = -1; last !== list.length && list.length > 1; ) {
    last = list.length;
    const end = list.at(-1)!;
    if (isSign(end, `["'%+)£$€]`)) {
      list.pop();
      continue;
    }
    // "get it looked at", "find out when it is"
    if (
      !after(end) &&
      is(end.w, 'at|for|with|to|about|is|are|takes|like|all|yet') &&
      list.length > 3 &&
      list.length <= MOST_WORDS
    )
      break;
    // "put the roast in at 4" ends as it was said; a word that led to a day is left over.
    if (is(end.w, 'in|on|out|off|up|over|back|down')) break;
    const said = new Line(list).s;
    const hangs = pattern(BACK, 'b').exec(said.slice(-60));
    if (hangs && hangs[0].length < said.length) list = list.slice(0, -hangs[0].trim().split(' ').length);
  }
  // "the party's on Saturday", but "dinner at Marta's on Saturday"
  const be = list.at(-1);
  const at = list.some((x) => is(x.w, '{to}|near'));
  if (be && !at && /.{3}'s$/.test(be.raw) && after(be)?.taken)
    return [...list.slice(0, -1), { ...be, raw: be.raw.slice(0, -2) }];
  return list.length === 1 && list[0]!.w === 'yesterday' ? [] : list; // "I forgot yesterday"
}

/** The words as they stood, one blank where something was taken out between them. */
const written = (text: string, t: readonly Token[]): string => {
  let out = '';
  let end = -1;
  for (const token of t) {
    const between = end < 0 ? '' : text.slice(end, token.from);
    if (is(between, '\\s*')) out += between && ' ';
    else {
      // Signs that stood before what was taken have nothing left to divide.
      out = `${out.replace(/[\s,;:(-]+$/, '')}${is(token.raw, '[:,]') ? token.raw : ''} `;
      if (!letters(token) && !/["'(£$€#]/.test(token.raw)) {
        end = token.to;
        continue;
      }
    }
    out += token.raw;
    end = token.to;
  }
  return out.replace(/\s+/g, ' ').trim();
};

// "iPhone" and "eBay" know how they are written.
const CASED = /^\p{Ll}\p{Lu}/u;
export const upper = (text: string): string =>
  CASED.test(text) ? text : text.replace(/^./u, (first) => first.toUpperCase());

const CUT = / *([.!?;](?= )|[([]| - |,? (but|because|which|so|since) )/;
/** What explains the thing is no part of its name. */
const PRONOUN =
  "(it's|it is|it was|they'?re|s?he'?s|its ({held}|like|been|\\d\\S*)) \\S+|it (?!{to}|up|out|off|all|and|back|is\\b)\\w+|mine \\w+|nothing to (?!do )\\w+";
/** Where a remark begins: at "it's" and the like, or behind a comma or what was taken out. */
const remarkAt = (list: readonly Token[]): number => {
  const line = new Line(list);
  for (let i = 1; i < list.length - 1; i++) {
    const [last, next] = [list[i - 1]!, list[i]!];
    if (is(last.w, '{held}|because|why|though?|as|since|while|whatever|check|sure|know')) continue;
    const apart = last.w === ',' || next.from - last.to > 1;
    if (
      apart
        ? new Place(line, i).sees(PRONOUN) || onlyTells(saidBy(list.slice(i)))
        : i > 1 && !is(list[0]!.w, 'tell|let|ask|remind|say') && new Place(line, i).sees(PRONOUN)
    )
      return i;
  }
  return -1;
};
/** Words that begin another part of what is said. */
const PART =
  'at|in|on|from|for|with|about|to|and|by|near|because|after|before|is|are|if|when|i|we|so|or|but|that|today|tomorrow';
const MOST_WORDS = 8;
export const MOST_LETTERS = 60;
export const fits = (text: string): boolean =>
  text.length <= MOST_LETTERS && text.split(' ').length <= MOST_WORDS;

export const titleOf = (text: string, t: readonly Token[]): Title => {
  // More than a note holds need not be put together.
  const list = trimmed(t).slice(0, 250);
  // "present for dad (his birthday is": the rest of the bracket was a day.
  const said = written(text, list).replace(/ \([^)]*$/, '');
  const whole = upper(said);
  let short = whole;
  let note: string | undefined;
  const remark = remarkAt(list);
  if (remark > 0) {
    short = upper(written(text, list.slice(0, remark)).replace(/([\s,]|\b(or|and)\b)+$/, ''));
    note = whole.slice(0, 400);
  }
  const cut = !fits(short);
  if (cut) {
    note = whole.slice(0, 400);
    const at = short.search(CUT);
    if (at > 3) short = short.slice(0, at);
    const words = short.split(' ');
    let to = MOST_WORDS;
    while (to > 1 && !fits(words.slice(0, to).join(' '))) to--;
    // "call Sandra at the clinic about the blood ...": what is not said to its end is left out, unless little remains.
    const ends = (at: number): boolean =>
      !words[at] || is(words[at].toLowerCase(), PART) || words[at - 1]!.endsWith(',');
    let end = to;
    while (end > 4 && !ends(end)) end--;
    if (end > 4) to = end;
    // but "get the boiler looked at"
    const open = `(?!\\S+ed )\\S+ (${BACK}|my|if|when|because|we)`;
    while (is(words.slice(0, to).slice(-2).join(' ').toLowerCase(), open)) to--;
    short = words
      .slice(0, to)
      .join(' ')
      .slice(0, MOST_LETTERS)
      .replace(/[\ud800-\udbff]$|[\s,;:.(+&-]+$/, '');
  }
  return {
    text: short,
    whole: said,
    words: list.filter(letters).map((x: Token) => x.w),
    ...(note && { note }),
    ...(cut && { cut }),
  };
};

/** The first category with a word in the title, else in the whole clause. */
export const categoryOf = (title: readonly string[], clause: readonly string[] = []): Cat => {
  if (title[0] === 'book' && !is(title[1], OF_BOOKS)) return 'Admin';
  for (const said of [title, clause]) {
    const reads = said[0] === 'read' && phraseIn(STUDIED, said);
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
};
const OF_BOOKS = 'clubs?|group|report|review|chapters?|by|about|for|\\d.*';
const longestIn = (table: Phrases, said: readonly string[]): number =>
  said.reduce((most, _, i) => max(most, phraseAt(table, said, i)), 0);
/** Read for a course rather than for oneself. */
const STUDIED = phrases('chapter|paper|article for|lecture|textbook|note');

export const catFor = (text: unknown): Cat => {
  return categoryOf(
    tokens(clean(text))
      .filter(letters)
      .map((x) => x.w),
  );
};
