// A message divided into clauses, each about one thing. What follows a comma or an "and" begins a new clause only
// when it can stand by itself.

import { dayText } from '../days.ts';
import type { Day, Relation } from '../types.ts';
import { isRemark } from './asides.ts';
import { dayAt } from './dates.ts';
import { type Facts, isDoing } from './facts.ts';
import { facts, type Moment, momentOf, type Over } from './interpret.ts';
import { joints } from './joints.ts';
import { phraseAt, phraseIn, phrases, verbAt } from './phrases.ts';
import { relationOf } from './relation.ts';
import { gathered, headingOf } from './sentences.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { at } from './values.ts';
import { ALSO_NOUNS, ATTENDED, BIG, BUYING, CHECKING, DOING, FOOD } from './vocabulary.en.ts';

export interface Clause {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: Day;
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
  named: boolean; // it begins with a capital letter, as names do
  list: 'names' | 'tasks' | null; // what follows a colon
  strong: boolean;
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
  const food = phraseAt(FOOD, r.title, 0) === r.title.length;
  if (food && (l.change || phraseIn(FOOD, l.title))) return false;
  if (isRemark(r.facts.said)) return false;
  if (/^\d+ (?:words?|pages?|slides?|people|km|miles?|sides?|lines?|kids|guests)$/.test(r.title.join(' ')))
    return false;
  if (r.title.every((w) => /^\d+$/.test(w))) return false;
  // How far it is: "15 minute drive", "an hour by train".
  if (
    l.facts.attended &&
    r.facts.length &&
    r.title.every((w) =>
      /^(?:drive|walk|ride|journey|trip|by|bus|train|car|bike|cycle|foot|on|tube|tram|commute|away|takes?)$/.test(
        w,
      ),
    )
  )
    return false;
  // Where it is: "clinic 3", "room B12", "online".
  if (
    !r.when &&
    r.title.length < 4 &&
    /^(?:clinic|ward|room|gate|platform|floor|building|hall|terminal|studio|online|at|in|near)$/.test(
      r.title[0]!,
    )
  )
    return false;
  if (r.change || r.strong) return true;
  if (l.change && !plainVerb(r.title) && !(/,/.test(r.joint) && r.facts.at)) return false;
  if (/\b(?:then|also|oh|btw)\b/.test(r.joint)) return true;
  const buying = phraseAt(BUYING, l.title, 0) > 0 && l.title.length > 1;
  if (l.list) return plainVerb(r.title) && r.title.length > 1 && (l.list === 'tasks' || r.when);
  const thing = named(r.title);
  const comma = /[,\-/+]/.test(r.joint) || listing;
  if (food && (buying || phraseIn(FOOD, l.title))) return false;
  // "finish the CV and send to Jo": what is sent was named before.
  if (
    /^(?:send|hand|give|show|submit|share|post|return|deliver|forward|print|email)$/.test(r.title[0]!) &&
    /^(?:to|for|off|out|back)$/.test(r.title[1] ?? 'to')
  )
    return false;
  if (r.joint === '-' && isDoing(r.title) && r.title.every((_, i) => verbAt(DOING, r.title, i))) return false;
  if (r.title.length === 1 && /^(?:buy|do|send|pay|get|book|finish|call|return|post)$/.test(r.title[0]!))
    return false;
  if (plainVerb(r.title)) {
    if (phraseAt(GOING, l.title, 0) && !l.when && !/[,;]/.test(r.joint)) return false;
    return l.title.length > 1 || l.when || listing || named(l.title);
  }
  if (/\bbut\b/.test(r.joint)) return false;
  if (buying) return thing && !food && (r.when || comma);
  // "invite Sam and Jo to dinner on Friday"
  if (r.named && phraseAt(CHECKING, l.title, 0) && !l.when && !phraseAt(ATTENDED, r.title, 0) && !listing)
    return false;
  if (phraseAt(CHECKING, l.title, 0) && isDoing(l.title) && !l.when)
    return (
      (thing && (r.when || (comma && !phraseIn(CALLABLE, r.title)))) ||
      (listing && !r.named && /,/.test(r.joint))
    );
  if (l.when && (r.when || thing))
    return !/^(?:the|a|an|my|his|her)$/.test(r.facts.said[0] ?? '') || r.when || comma;
  if (isDoing(l.title)) return thing && comma && (r.when || l.title.length > 1);
  if (r.when && !l.when) return comma && (named(l.title) || thing);
  if (l.title.length > 4 || r.title.length > 4) return comma && thing && l.title.length < 9;
  return comma ? true : named(l.title) && thing && l.title.length < 3 && r.title.length < 3;
}

export interface Divided extends Clause {
  over?: Over; // the same words again, for another day or time they name
}

export function divide(text: string, m: Moment, change: (text: string) => boolean): Divided[] {
  const all: Divided[] = [];
  let last: number | null = null;
  for (const { text: whole, day: above } of gathered(text, m)) {
    let sentence = whole;
    let t = tokens(sentence);
    const heading = headingOf(t, m);
    const inner = heading?.generic && heading.to < t.length ? heading : null;
    if (inner) {
      // "Tomorrow: ...", "3 things today: ..." only say when.
      const weight = /\b(?:urgent|important)\b/i.exec(sentence.slice(0, t[inner.to]!.from));
      if (!weight) {
        sentence = sentence.slice(t[inner.to]!.from);
        t = tokens(sentence);
      }
    }
    const pieces = piecesOf(sentence, t, m, change, heading !== null && !heading.generic);
    const head = inner?.day ?? above ?? null;
    const covers = coveringDay(t, m);
    for (const piece of pieces) {
      const f = piece.facts;
      const own = f.day ?? null;
      const clause: Divided = { text: sentence.slice(piece.from, piece.to).trim(), clean: '' };
      clause.clean = sentence.slice(piece.start, piece.to).trim();
      if (inner?.rhythm && !f.rhythm && !f.per) clause.clean += ` ${inner.rhythm}`;
      pointsBack(clause, piece.rel);
      const dated = own || f.due || f.rhythm || f.per || f.partDay || (f.cutoff && f.cutoff.day !== null);
      if (!dated && !clause.rel && !f.someday && !inner?.rhythm) {
        const timed = f.at !== undefined || f.cutoff !== undefined;
        const carry = (piece !== pieces[0] ? covers : null) ?? head ?? (timed ? last : null);
        if (carry !== null) clause.carryDay = dayText(carry);
      }
      if (own && own.until === undefined) last = own.from;
      else if (f.partDay === 'today') last = m.today;
      // "gym Monday and Wednesday at 7 and 18": the same thing on each day, at each time.
      const days =
        own && f.moreDays.length ? [own, ...f.moreDays].map((x) => x.from).sort((a, b) => a - b) : [];
      const again: (Over | undefined)[] = days.length
        ? days.slice(0, 7).map((day) => ({ day }))
        : [undefined];
      for (const over of again) all.push({ ...clause, ...(over ? { over } : {}) });
      for (const clue of f.moreTimes) all.push({ ...clause, over: { clue } });
    }
  }
  return all;
}

function pointsBack(clause: Clause, rel: Relation | null): void {
  const t = rel ? tokens(clause.clean) : [];
  const back = rel ? relationOf(t) : null;
  if (!back || !rel) return;
  const rest = clause.clean.slice(0, t[back.from]?.from ?? 0) + clause.clean.slice(t[back.to - 1]?.to ?? 0);
  clause.rel = rel;
  clause.clean = rest.replace(/\s+/g, ' ').replace(/^[\s,]+|[\s,]+$/g, '') || clause.clean;
}

/** "Tomorrow I have ...", "on Friday, ...": a day at the head covers everything the sentence goes on to name. */
function coveringDay(t: readonly Token[], m: Moment): number | null {
  const day = dayAt(t, /^(?:on|for)$/.test(at(t, 0)) ? 1 : 0, m);
  if (!day || day.until !== undefined) return null;
  return /^(?:,|i|i've|we|there's|there|got|have|need)$/.test(at(t, day.to)) ? day.from : null;
}

function piecesOf(
  sentence: string,
  t: readonly Token[],
  m: Moment,
  change: (text: string) => boolean,
  topic: boolean,
): Piece[] {
  const { tokens: found } = facts(sentence, m);
  const places = joints(t, found);
  const pieces: Piece[] = [];
  let from = 0;
  let start = 0;
  let joint = '';
  let strong = false;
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
      list:
        topic && !pieces.length
          ? plainVerb(facts(text.slice(text.indexOf(':') + 1), m).title.words)
            ? 'tasks'
            : 'names'
          : null,
      strong,
      named: /^\p{Lu}/u.test(read.title.capitals[0] ?? ''),
    };
    // "there's this thing where I need to ..." only leads up to it.
    if (strong && /^(?:where|that|which|when|thing)$/.test(pieces.at(-1)?.title.at(-1) ?? ''))
      piece.from = pieces.pop()!.from;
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
    strong = place.strong === true;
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
  return divide(clean(text), momentOf(context), change).flatMap(({ over, ...clause }) =>
    over ? [] : [clause],
  );
}
