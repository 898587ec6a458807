// How other languages are read. The rules know English grammar, so what somebody says in German is first put into plain
// English, word by word and phrase by phrase; then it is read like everything else, and what comes out is given back in
// the words that were said. A language is a table (`de.ts`, `fr.ts`, ...), never a branch in the rules.
//
// - Each entry is "what is said: what it means". Several ways of saying it stand between commas. Accents and capitals
//   don't matter. "zahnarzt*" is every word that begins so, {n} a number, {h} one that can be an hour of the day.
//   {n}h and {h}h are the same as the French write them: "15h30"; the English has {n} for the time, and {n}h for so long.
// - Words that no entry knows stay as they are: they are names of things, and the rules leave those alone.
// - Where verbs stand last ("Milch kaufen, Mama anrufen"), they are put in front of what they are about.

import { distance } from '../intent/tokens.ts';

export interface Speech {
  /** Days, hours, lengths, rhythms. */
  when: string;
  /** What leads to a thing to do and says nothing of it: "I have to", "remind me to". */
  lead: string;
  verbs: string;
  /** Small words, and things that say what sort of work it is: "dentist", "exam", "invoice". */
  words: string;
  verbLast?: true;
  /** Names that the engine writes itself, by their English. */
  say: Record<string, string>;
}

type Part = 'when' | 'lead' | 'verbs' | 'words';
interface Entry {
  said: string[];
  means: string;
  part: Part;
}
/** A piece of what was said, and its English. */
interface Piece {
  from: number;
  to: number;
  means: string;
  part?: Part;
  /** Put there by the reader: it stands for nothing that was said. */
  added?: true;
  /** It stands right behind the piece before it. */
  tight?: boolean;
}

const fold = (word: string): string =>
  word
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/ł/g, 'l')
    .replace(/ß/g, 'ss')
    .replace(/œ/g, 'oe')
    .replace(/’/g, "'");

const PIECE =
  /https?:\/\/\S+|www\.\S+|[\w.+-]{1,64}@[\w-]{1,64}\.[\w.-]{1,64}|\d+h\d*(?!\p{L})|\d+(?:[.,:/-]\d+)*(?:\.(?=\s*$|\s+\p{Ll}))?|\{[nh]\}h?|[\p{L}\p{M}]+(?:'|’)?\*?|\n|[^\s]/giu;

interface Table {
  speech: Speech;
  whole: Map<string, Entry[]>;
  stems: Map<string, Entry[]>;
  /** Long names of days and the like: a slip of the pen can mean nothing else. */
  near: string[];
  /** What the table's English is made of. */
  english: Set<string>;
}

const made = new Map<Speech, Table>();
function tableOf(speech: Speech): Table {
  const known = made.get(speech);
  if (known) return known;
  const table: Table = { speech, whole: new Map(), stems: new Map(), near: [], english: new Set() };
  for (const part of ['when', 'lead', 'verbs', 'words'] as const)
    for (const line of speech[part].split('\n')) {
      const cut = line.lastIndexOf(': ');
      if (cut < 1) continue;
      const means = line.slice(cut + 2).trim();
      for (const word of means.toLowerCase().split(' ')) table.english.add(word);
      const ways = line.slice(0, cut).split(',');
      // "Week-end" is typed without its hyphen just as often.
      for (const way of new Set(ways.flatMap((one) => [one, one.replace(/(?<=\p{L})-(?=\p{L})/gu, ' ')]))) {
        const said = (way.match(PIECE) ?? []).map(fold);
        const first = said[0];
        if (!first) continue;
        const stem = first.endsWith('*');
        const [row, key] = stem ? [table.stems, first.slice(0, 3)] : [table.whole, first];
        const entry = { said, means: means === '-' ? '' : means, part };
        const others = row.get(key);
        if (others) others.push(entry);
        else row.set(key, [entry]);
        if (part === 'when' && said.length === 1 && first.length > 6 && !stem) table.near.push(first);
      }
    }
  for (const entries of [...table.whole.values(), ...table.stems.values()])
    entries.sort((a, b) => b.said.length - a.said.length || b.said[0]!.length - a.said[0]!.length);
  made.set(speech, table);
  return table;
}

const NUMBER = /^\d+(?:[.,]\d+)?$/;
const HOUR = /^(?:[7-9]|1\d|2[0-4])$/;
/** "15h30", "9h", "9:30" */
const CLOCK = /^(\d{1,2})[h:](\d\d)?$/;
const fits = (said: string | undefined, word: string): boolean => {
  if (said === undefined) return false;
  if (word === '{n}') return NUMBER.test(said);
  if (word === '{h}') return HOUR.test(said);
  if (word === '{n}h') return CLOCK.test(said);
  if (word === '{h}h') return HOUR.test(CLOCK.exec(said)?.[1] ?? '');
  return word.endsWith('*') ? said.startsWith(word.slice(0, -1)) : said === word;
};

/** The longest entry whose words stand at a place. */
function entryAt(table: Table, words: readonly string[], at: number): Entry | undefined {
  const first = words[at]!;
  const rows = [
    table.whole.get(first),
    NUMBER.test(first) ? table.whole.get('{h}') : undefined,
    NUMBER.test(first) ? table.whole.get('{n}') : undefined,
    CLOCK.test(first) ? table.whole.get('{h}h') : undefined,
    CLOCK.test(first) ? table.whole.get('{n}h') : undefined,
    table.stems.get(first.slice(0, 3)),
  ];
  let best: Entry | undefined;
  for (const row of rows)
    for (const entry of row ?? [])
      if (
        entry.said.length > (best?.said.length ?? 0) &&
        entry.said.every((word, i) => fits(words[at + i], word))
      ) {
        best = entry;
        break;
      }
  return best;
}

const slipOf = (table: Table, word: string): string | undefined =>
  word.length < 7
    ? undefined
    : table.near.find(
        (known) =>
          known[0] === word[0] && Math.abs(known.length - word.length) < 2 && distance(known, word) < 2,
      );

const ENDS = /^(?:[,;.!?:\n+&/–-]|and|or|then|but|and then)$/;
/** What goes on about the same thing behind its verb. */
const GOES_ON =
  /^(?:with|for|at|to|in|on|from|because|about|before|after|until|by|of|if|so|is|are|please|too|again)\b/;

/** What is done to several things at once: "Milch, Eier und Brot kaufen". */
const TO_ALL = /^(?:buy|order|pack|call|clean|wash|pay|take)$/;
/** Where the list begins that a verb ends. */
function listStart(out: readonly Piece[], start: number): number {
  if (out[start - 1]?.means !== 'and') return start;
  let first = start;
  for (let i = start - 1, words = 0; i >= 0; i--) {
    const { means, part } = out[i]!;
    if (i === start - 1 || means === ',') {
      if (words > 2 || (words === 0 && i < start - 1)) break;
      first = i + 1;
      words = 0;
    } else if (ENDS.test(means) || part === 'verbs' || part === 'when' || part === 'lead') break;
    else if (++words < 3 && i === 0) first = 0;
  }
  return first;
}

/** "Milch kaufen" becomes "buy milk", behind whatever says when. */
function verbsFirst(pieces: Piece[]): Piece[] {
  const out: Piece[] = [];
  let start = 0; // of the thought, in `out`
  let parted = false; // a verb ended the thought before, and nothing else did
  for (const piece of pieces) {
    const ends = ENDS.test(piece.means);
    if (ends) {
      out.push(piece);
      start = out.length;
      parted = false;
      continue;
    }
    if (piece.part !== 'verbs') {
      if (parted && piece.part !== 'when' && !GOES_ON.test(piece.means)) {
        out.push({ from: piece.from, to: piece.from, means: ',', added: true, tight: true });
        start = out.length;
        parted = false;
      }
      out.push(piece);
      continue;
    }
    if (out.at(-1)?.means === 'to' && out.length > start) out.pop(); // "die Blumen zu gießen"
    let at = TO_ALL.test(piece.means) ? listStart(out, start) : start;
    while (at < out.length && (out[at]!.part === 'when' || out[at]!.part === 'lead')) at++;
    if (at < out.length) parted = true;
    out.splice(at, 0, piece);
  }
  return out;
}

export interface Heard {
  /** What was said, in plain English. */
  text: string;
  /** English words as they were said; a name leaves out what the rules left out. */
  back(english: string, whole?: boolean): string;
}

/** Null where it is English already. */
export function hear(text: string, speech: Speech): Heard | null {
  const table = tableOf(speech);
  const found = [...text.matchAll(PIECE)];
  const words = found.map(([raw]) => fold(raw));
  let pieces: Piece[] = [];
  let theirs = 0;
  let english = 0;
  for (let i = 0; i < found.length; ) {
    const word = words[i]!;
    const entry = entryAt(table, words, i);
    const slip = entry ? undefined : slipOf(table, word);
    const known = entry ?? (slip ? table.whole.get(slip)?.find(({ said }) => said.length === 1) : undefined);
    const length = entry?.said.length ?? 1;
    const last = found[i + length - 1]!;
    const from = found[i]!.index;
    const to = last.index + last[0].length;
    const numbers = words.slice(i, i + length).filter((each) => NUMBER.test(each) || CLOCK.test(each));
    const means = known
      ? known.means.replace(/\{[nh]\}(h?)/g, (_, lasts) => {
          const number = (numbers.shift() ?? '').replace(',', '.');
          return lasts ? number : number.replace(CLOCK, (_, hour, minute = '00') => `${hour}:${minute}`);
        })
      : text.slice(from, to).replace(/^(\d+),(\d{1,2})$/, '$1.$2');
    if (known && /\p{L}/u.test(word)) theirs += length;
    else if (!known && table.english.has(word)) english++;
    pieces.push({
      from,
      to,
      means,
      ...(known && { part: known.part }),
      tight: from > 0 && found[i - 1] !== undefined && from === (pieces.at(-1)?.to ?? -1),
    });
    i += length;
  }
  if (!theirs || english > theirs) return null;
  if (speech.verbLast) pieces = verbsFirst(pieces);

  // The English text, and which piece each of its words came from.
  let said = '';
  const from: { word: string; piece: Piece }[] = [];
  for (const piece of pieces) {
    if (!piece.means) continue;
    const sign = /^[^\p{L}\d]$/u.test(piece.means);
    const close =
      piece.tight && (sign || /[^\p{L}\d]$/u.test(said) || (!piece.part && !from.at(-1)?.piece.part));
    said += `${said && !close && !said.endsWith('\n') && piece.means !== '\n' ? ' ' : ''}${piece.means}`;
    for (const [word] of piece.means.matchAll(PIECE)) from.push({ word: fold(word), piece });
  }

  const back = (english: string, whole = false): string => {
    const asked = [...english.matchAll(PIECE)].map(([word]) => fold(word));
    if (!asked.length) return english;
    // The place where its words stand closest together.
    let best: Piece[] = [];
    let span = Number.POSITIVE_INFINITY;
    for (let start = 0; start < from.length; start++) {
      if (from[start]!.word !== asked[0]) continue;
      const pieces = [from[start]!.piece];
      let at = start;
      for (const word of asked.slice(1)) {
        const next = from.findIndex((one, i) => i > at && one.word === word);
        if (next < 0) continue;
        at = next;
        pieces.push(from[next]!.piece);
      }
      if (pieces.length > best.length || (pieces.length === best.length && at - start < span)) {
        best = pieces;
        span = at - start;
      }
    }
    const stood = [...new Set(best)].filter((piece) => !piece.added).sort((a, b) => a.from - b.from);
    const [first, last] = [stood[0], stood.at(-1)];
    if (!first || !last || best.length * 2 < asked.length) return speech.say[english] ?? english;
    if (whole) return text.slice(first.from, last.to);
    if (stood.length > 1 && /^(?:the|a)$/.test(first.means)) stood.shift();
    let out = '';
    let end = stood[0]!.from;
    for (const piece of stood) {
      const between = text.slice(end, piece.from);
      out += `${/^\s*$/.test(between) ? between : ' '}${text.slice(piece.from, piece.to)}`;
      end = piece.to;
    }
    const name = out.trim();
    return /^\p{Lu}/u.test(english) ? name.slice(0, 1).toUpperCase() + name.slice(1) : name;
  };
  return { text: said, back };
}
