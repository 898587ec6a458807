// A message divided into clauses, each about one thing. What follows a comma or an "and" begins a new clause only
// when it can stand by itself.

import { dayText } from '../days.ts';
import type { Day, Relation } from '../types.ts';
import { isRemark } from './asides.ts';
import { dayAt } from './dates.ts';
import { type Facts, headOf, isDoing, isWord, tail } from './facts.ts';
import { facts, type Moment, momentOf } from './interpret.ts';
import { phraseAt, phraseIn, phrases } from './phrases.ts';
import { relationOf } from './relation.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { at, timeAt } from './values.ts';
import { ALSO_NOUNS, ATTENDED, BIG, BUYING, CHECKING, DOING, FOOD } from './vocabulary.en.ts';

export interface Clause {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: Day;
}

const ABBREVIATION =
  /(?:^|[\s(])(?:dr|mr|mrs|ms|prof|st|no|vs|etc|approx|dept|ext|inc|ltd|jr|sr|eg|ie|e\.g|i\.e|ca|tel|nr|p|pp|ch|vol|mon|tues?|wed|thurs?|fri|sat|sun|jan|feb|mar|apr|jun|jul|aug|sept?|oct|nov|dec)$/i;

/** Pieces that a line break, a semicolon or the end of a sentence divides. */
export function sentences(text: string): { text: string; line: boolean }[] {
  const list: { text: string; line: boolean }[] = [];
  let from = 0;
  const cut = (to: number, next: number, line: boolean): void => {
    const said = text.slice(from, to).trim();
    if (said) list.push({ text: said, line });
    from = next;
  };
  let line = true;
  for (let i = 0; i < text.length; i++) {
    const c = text[i]!;
    if (c === '\n') {
      cut(i, i + 1, line);
      line = true;
    } else if (c === ';' || c === '•' || c === '·') {
      cut(i, i + 1, line);
      line = c !== ';';
    } else if ((c === '.' || c === '!' || c === '?') && /[\s)"']/.test(text[i + 1] ?? ' ')) {
      const before = text.slice(Math.max(from, i - 10), i);
      if (
        c === '.' &&
        (ABBREVIATION.test(before) || /(?:^|\s)\d{1,2}$/.test(before) || /(?:^|\s)\p{L}$/u.test(before))
      )
        continue;
      cut(i + 1, i + 1, line);
      line = false;
    }
  }
  cut(text.length, text.length, line);
  return list.slice(0, 80);
}

const CHORES = phrases(
  'laundry|dishes|dish|groceries|grocery|shopping|food shop|bin|homework|hoovering|vacuuming|cleaning|cooking|ironing|taxes|rent|bill|email|admin|reading|revision|' +
    'run|walk|dog walk|prescription|med|medication|shower|bath|nap|invoice|passport|visa|insurance|packing|recycling|meal prep|car wash|mot|flashcard|' +
    'past paper|worksheet|post office|library|pharmacy|bank|dry cleaning|workout|piano practice|guitar practice|journaling|meditation|food|tidying|washing|washing up',
);
/** Who or what can be called, written to, paid or asked, and so belongs to the list behind the verb. */
const CALLABLE = phrases(
  'dentist|doctor|gp|vet|hairdresser|barber|physio|therapist|bank|landlord|mum|mom|dad|school|gym|rent|bill|insurance|pharmacy|library|optician|band|choir|club|church',
);
const GOING = phrases(
  'go|go to|pop|pop to|nip to|head to|drive to|walk to|come|run to|try|stop by|swing by|remember|log in|sit down|get up|wake up|wait',
);

interface Piece {
  from: number; // in the sentence
  to: number;
  start: number; // behind its joining words
  joint: string;
  title: string[];
  facts: Facts;
  when: boolean;
  rel: Relation | null;
  change: boolean; // to something there already
}

const says = (f: Facts): boolean =>
  !!(
    f.day ||
    f.due ||
    f.cutoff ||
    f.at ||
    f.part ||
    f.rhythm ||
    f.per ||
    f.partDay ||
    f.ahead !== undefined ||
    f.afterFixed
  );
const named = (said: readonly string[]): boolean => {
  if (isDoing(said) && !phraseAt(CHORES, said, 0)) return false;
  return (
    phraseIn(ATTENDED, said) !== null ||
    phraseIn(CHORES, said) !== null ||
    BIG.some(([table]) => phraseIn(table, said) !== null)
  );
};
const plainVerb = (said: readonly string[]): boolean => {
  if (!isDoing(said)) return false;
  return said.length > 1 || phraseAt(ALSO_NOUNS, said, 0) === 0;
};

/** Whether a new clause begins with `r`, after all that `l` has gathered. */
function begins(l: Piece, r: Piece, listing: boolean): boolean {
  if (!r.title.length) return false;
  if (!l.title.length && !l.facts.protect) return false;
  if (r.rel) return true;
  if (isRemark(r.facts.said)) return false;
  if (r.change) return true;
  if (l.change && !plainVerb(r.title) && !(/,/.test(r.joint) && r.facts.at)) return false;
  if (/\b(?:then|also|oh|btw)\b/.test(r.joint)) return true;
  const buying = phraseAt(BUYING, l.title, 0) > 0 && l.title.length > 1;
  const food = phraseAt(FOOD, r.title, 0) === r.title.length;
  const thing = named(r.title);
  const comma = /[,\-/+]/.test(r.joint) || listing;
  if (food && (buying || phraseIn(FOOD, l.title))) return false;
  if (plainVerb(r.title)) {
    if (phraseAt(GOING, l.title, 0) && !l.when && !/[,;]/.test(r.joint)) return false;
    return l.title.length > 1 || l.when || named(l.title);
  }
  if (/\bbut\b/.test(r.joint)) return false;
  if (buying) return thing && !food && (r.when || comma);
  if (phraseAt(CHECKING, l.title, 0) && isDoing(l.title) && !l.when)
    return thing && (r.when || (comma && !phraseIn(CALLABLE, r.title)));
  if (l.when && (r.when || thing))
    return !/^(?:the|a|an|my|his|her)$/.test(r.facts.said[0] ?? '') || r.when || comma;
  if (isDoing(l.title)) return thing && comma && (r.when || l.title.length > 1);
  if (r.when && !l.when) return comma && (named(l.title) || thing);
  if (l.title.some((w) => w === ':') || l.title.length > 4 || r.title.length > 4)
    return comma && thing && l.title.length < 9;
  return comma ? true : named(l.title) && thing && l.title.length < 3 && r.title.length < 3;
}

const JOINT = /^(?:,|&|\+|\/|-|and|then|plus|also|but|oh|btw|n)$/;

/** Places where a new thought may begin: joining words, and a verb or a thing right behind a finished time. */
function joints(t: readonly Token[], found: readonly Token[]): { at: number; to: number }[] {
  const list: { at: number; to: number }[] = [];
  let titled = false;
  for (let i = 0; i < t.length && list.length < 60; i++) {
    if (JOINT.test(at(t, i)) && !((t[i]!.tight || t[i + 1]?.tight) && /^[-/+&]$/.test(at(t, i)))) {
      let to = i;
      while (
        JOINT.test(at(t, to)) ||
        (to > i && /^(?:after|i|so)$/.test(at(t, to)) && /^(?:that|also)$/.test(at(t, to + 1)) && false)
      )
        to++;
      if (titled && to < t.length) list.push({ at: i, to });
      i = to - 1;
      continue;
    }
    const behind = i > 0 && found[i - 1]!.taken && !found[i]!.taken;
    if (titled && behind && t[i]!.kind === 'word' && i > 1) {
      const ahead = tail(t, i);
      const verb =
        phraseAt(DOING, ahead, 0) &&
        !phraseAt(ALSO_NOUNS, ahead, 0) &&
        isDoing(ahead) &&
        !/^(?:to|and)$/.test(at(t, i - 1));
      const thing = phraseAt(ATTENDED, ahead, 0);
      let timed = false;
      for (let k = i + thing; thing && k < i + thing + 4 && !timed; k++) {
        const time = timeAt(t, k);
        timed = time !== null && (!time.bare || at(t, k - 1) === 'at');
      }
      if (
        verb ||
        timed ||
        (/^(?:need|gotta|i)$/.test(at(t, i)) &&
          headOf(t.slice(i)) > 0 &&
          isDoing(tail(t, i + headOf(t.slice(i)))))
      )
        list.push({ at: i, to: i });
    }
    if (isWord(t, i) && !found[i]!.taken) titled = true;
  }
  return list;
}

export interface Divided extends Clause {
  from: number; // the sentence it stands in
}

export function divide(text: string, m: Moment, change: (text: string) => boolean): Divided[] {
  const all: Divided[] = [];
  let header: number | null = null;
  let last: number | null = null;
  const list = sentences(text);
  for (const [at_, { text: sentence, line }] of list.entries()) {
    const t = tokens(sentence);
    const head = headDay(t, m);
    if (line && header !== null && head?.alone) header = null;
    if (head?.alone) {
      header = head.day;
      continue;
    }
    const pieces = piecesOf(sentence, t, m, change);
    for (const piece of pieces) {
      const f = piece.facts;
      const own = f.day ?? null;
      const clause: Divided = { text: sentence.slice(piece.from, piece.to).trim(), clean: '', from: at_ };
      clause.clean = sentence.slice(piece.start, piece.to).trim();
      const back = piece.rel ? relationOf(tokens(clause.clean)) : null;
      if (back && piece.rel) {
        const words = tokens(clause.clean);
        const cut =
          clause.clean.slice(0, words[back.from]?.from ?? 0) +
          clause.clean.slice(words[back.to - 1]?.to ?? 0);
        clause.rel = piece.rel;
        clause.clean = cut.replace(/\s+/g, ' ').replace(/^[\s,]+|[\s,]+$/g, '') || clause.clean;
      }
      const dated = own || f.due || f.rhythm || f.per || f.partDay || (f.cutoff && f.cutoff.day !== null);
      if (!dated && !clause.rel) {
        const timed = f.at !== undefined || f.cutoff !== undefined;
        const carry =
          head?.covers && piece !== pieces[0] ? head.day : header !== null ? header : timed ? last : null;
        if (carry !== null && !f.someday) clause.carryDay = dayText(carry);
      }
      if (own && own.until === undefined) last = own.from;
      else if (f.partDay === 'today') last = m.today;
      // "gym Monday and Wednesday": the same thing on each of the days.
      all.push(clause);
      for (const more of f.moreDays.slice(0, 6))
        all.push({ ...clause, carryDay: dayText(more.from), clean: clause.clean, from: -1 - at_ });
    }
  }
  return all;
}

/** A day at the head of a sentence, and whether it is a heading ("Tomorrow:") or covers the rest. */
function headDay(t: readonly Token[], m: Moment): { day: number; covers: boolean; alone: boolean } | null {
  const start = /^(?:on|for)$/.test(at(t, 0)) ? 1 : 0;
  const day = dayAt(t, start, m);
  if (!day || day.until !== undefined) return null;
  const next = at(t, day.to);
  const alone = day.to >= t.length - 1 && (next === ':' || next === '-') && t.length > 0;
  const covers = /^[:,-]$/.test(next) || /^(?:i|i've|we|there's|there|got|have|need)$/.test(next);
  return { day: day.from, covers, alone };
}

function piecesOf(
  sentence: string,
  t: readonly Token[],
  m: Moment,
  change: (text: string) => boolean,
): Piece[] {
  const { facts: whole, tokens: found } = facts(sentence, m);
  void whole;
  const places = joints(t, found);
  const pieces: Piece[] = [];
  let from = 0;
  let start = 0;
  let joint = '';
  let listing = false;
  const close = (to: number): void => {
    const text = sentence.slice(start, to);
    if (!/[\p{L}\p{N}]/u.test(text)) return;
    const rel = relationOf(tokens(text))?.rel ?? null;
    const read = facts(text, m);
    const piece: Piece = {
      from,
      to,
      start,
      joint,
      title: read.title.words,
      facts: read.facts,
      when: says(read.facts),
      rel: pieces.length || rel?.each === false ? rel : null,
      change: change(text),
    };
    const last = pieces.at(-1);
    if (last && !begins(last, piece, listing)) {
      last.to = to;
      last.title = [...last.title, ...piece.title].slice(0, 60);
      last.when ||= piece.when;
      last.facts = { ...piece.facts, ...last.facts };
    } else {
      if (last && /,/.test(joint)) listing = true;
      pieces.push(piece);
    }
  };
  for (const place of places) {
    const cut = t[place.at]!.from;
    if (cut > start) close(cut);
    from = cut;
    start = t[place.to]?.from ?? sentence.length;
    joint = t
      .slice(place.at, place.to)
      .map((x) => x.w)
      .join(' ');
  }
  close(sentence.length);
  // What was gathered from several pieces is read again as one.
  return pieces.map((piece) => ({ ...piece, facts: facts(sentence.slice(piece.start, piece.to), m).facts }));
}

export function split(
  text: unknown,
  context: unknown,
  change: (text: string) => boolean = () => false,
): Clause[] {
  return divide(clean(text), momentOf(context), change).map(({ from: _, ...clause }) => clause);
}
