// What is left of a clause once every fact is out: its title, in the person's own words.

import type { Cat } from '../types.ts';
import { phraseAt, phraseIn, phrases } from './phrases.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { CATEGORIES } from './vocabulary.en.ts';

const FRONT = phrases(
  "please|can you|could you|would you|remind me to|remind me that i have|remind me that|remind me about|remind me of|remind me|remember to|remember|do not forget to|don't forget to|" +
    "dont forget to|don't forget about|don't forget|dont forget|make sure to|make sure i|i need to|i have to|i've got to|ive got to|i got to|i gotta|gotta|i must|i should|i probably should|" +
    "i should probably|should|must|need to|needs to|have to|has to|got to|i want to|want to|wanna|i wanna|i'd like to|id like to|i would like to|i'm going to|im going to|i am going to|gonna|i'm gonna|" +
    "i'll|ill|i will|we need to|we have to|we should|also|so|and|then|but|oh|ok|okay|hey|hi|hello|ugh|omg|um|uh|to do|todo|just|i really need to|i really have to|i really should|" +
    "really need to|really should|supposed to|i'm supposed to|im supposed to|try to|i have got|i have|i've got|ive got|i got|i had|there is|there's|theres|we have|we've got|a|an|the|my|our|of|for|on|in|at|with|to|about|" +
    "is|it's|its|have|having|got|need|i need|i'm|im|i am|plus|next|set a reminder to|set a reminder for|set a reminder|set reminder to|set reminder for|set reminder|set an alarm for|set an alarm|" +
    'set alarm for|reminder to|reminder for|reminder|add a task to|add task to|add a task|add task|new task|create a task to|create a task|create an event for|create an event|create event|add an event|add event|' +
    "i still need to|i still have to|still need to|still have to|still|gotta remember to|i keep forgetting to|keep forgetting to|i keep meaning to|keep meaning to|meant to|been meaning to|i've been meaning to|time to|" +
    'i forgot to|forgot to|i need|we need|note to self|quick reminder|one more thing|another thing|and also|or',
);
/** Words in front that carry the meaning when little else is left. */
const WEIGHTY = phrases(
  'have|got|need|i need|we need|to|in|at|on|with|for|about|of|is|remember|next|to do|still|reminder|i got|i had',
);
/** A small word in front that belongs to the name. */
const WHOLE = phrases(
  'on call|in person|at home|on holiday|off work|in bed|out of office|on leave|to do list|next steps|about me',
);
const BACK = phrases(
  'on|at|by|for|with|in|from|to|until|and|then|or|but|please|thanks|thank you|the|a|an|is|are|of|also|around|about|every|each|this|next|so|too|ok|after|before|due|starting|it is|its|which|which is|it takes|takes|i think|that|per|from now|' +
    "it's|" +
    'on my calendar|in my calendar|to my calendar|in my diary|to my list|to my to do list|to the calendar|to my todo list|on the calendar|to my schedule|in the calendar|cheers|needs to be done|has to be done|need to',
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

function trimmed(t: readonly Token[]): Token[] {
  let list = t.filter((x) => !x.taken);
  for (;;) {
    const before = list.length;
    while (
      list.length &&
      !letters(list[0]!) &&
      !/^["'#£$€(]$/.test(list[0]!.raw) &&
      !/\p{Extended_Pictographic}/u.test(list[0]!.raw)
    )
      list = list.slice(1);
    const [first, second] = list;
    // "1." and "2)" number the lines of a list.
    if (first?.kind === 'number' && second && /^[.)]$/.test(second.raw) && second.tight && list.length > 2)
      list = list.slice(2);
    const said = list.map(wordOf);
    const front = phraseAt(FRONT, said, 0);
    const nextIsSign =
      list[front] &&
      !letters(list[front]!) &&
      list[front]!.tight &&
      list[front]!.raw !== ',' &&
      list[front]!.raw !== ':';
    if (phraseAt(WHOLE, said, 0)) break;
    const heavy = phraseAt(WEIGHTY, said, 0) === front && list.length - front < 1;
    if (front && list.length > front && !heavy && !nextIsSign && list.slice(front).some(letters))
      list = list.slice(front);
    if (list.length === before) break;
  }
  for (;;) {
    const before = list.length;
    while (
      list.length > 1 &&
      !letters(list.at(-1)!) &&
      !/^["'?%+)£$€]$/.test(list.at(-1)!.raw) &&
      !/\p{Extended_Pictographic}/u.test(list.at(-1)!.raw)
    )
      list = list.slice(0, -1);
    if (list.at(-1)?.raw === ')' && !list.some((x) => x.raw === '(')) list = list.slice(0, -1);
    const said = list.map(wordOf);
    for (let length = 4; length > 0; length--) {
      if (said.length > length && phraseAt(BACK, said, said.length - length) === length) {
        list = list.slice(0, -length);
        break;
      }
    }
    if (list.length === before) break;
  }
  return list;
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
      out = `${out.replace(/[\s,;:(-]+$/, '')} `;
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

const CUT = / *(?:[.!?](?= )|[([]| - |, but | but | because | so that | since i |, which |, so |; )/;
const MOST_WORDS = 8;
const MOST_LETTERS = 60;
export const fits = (text: string): boolean =>
  text.length <= MOST_LETTERS && text.split(' ').length <= MOST_WORDS;

export function titleOf(text: string, t: readonly Token[]): Title {
  const list = trimmed(t);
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
      .replace(/[\s,;:.(-]+$/, '');
    short = short.replace(/[\ud800-\udbff]$/, '');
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
  for (const said of [title, clause]) {
    const reads = said[0] === 'read' && phraseIn(phrases_study, said);
    for (const [cat, table] of CATEGORIES)
      if (phraseIn(table, said)) return cat === 'Reading' && reads ? 'Study' : cat;
  }
  return 'Other';
}
const phrases_study = phrases('chapter|paper|article for|lecture|textbook|notes');

export function catFor(text: unknown): Cat {
  return categoryOf(tokens(clean(text)).map((x) => x.w));
}
