// A message divided into clauses, each about one thing. What follows a comma or an "and" begins a new clause only
// when it can stand by itself.

import { dayText } from '../days.ts';
import type { Day, Relation } from '../types.ts';
import { type DayFound, dayAt } from './dates.ts';
import { headOf } from './facts.ts';
import { facts, type Moment, momentOf, type Over } from './interpret.ts';
import { joints } from './joints.ts';
import { within7 } from './onday.ts';
import { relationOf } from './relation.ts';
import { gathered, headingOf } from './sentences.ts';
import { acts, begins, type Piece, says } from './thoughts.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { at } from './values.ts';

export interface Clause {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: Day;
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
    let week = inner?.week ?? null;
    for (const [i, piece] of pieces.entries()) {
      const f = piece.facts;
      const own = inWeek(f.day ?? null, week);
      // "three exams next week maths monday physics wednesday"
      if (own?.until !== undefined && own.until - own.from < 8 && pieces[i + 1]?.joint === '') week = own;
      week = f.week ?? week;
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
      const moved = !dated && inner?.week ? inner.week : own !== f.day ? own : null;
      const again: (Over | undefined)[] = days.length
        ? days.slice(0, 7).map((day) => ({ day }))
        : [
            moved
              ? { day: moved.from, ...(moved.until === undefined ? {} : { until: moved.until }) }
              : undefined,
          ];
      for (const over of again) all.push({ ...clause, ...(over ? { over } : {}) });
      for (const clue of f.moreTimes) all.push({ ...clause, over: { clue } });
    }
  }
  return all;
}

/** A weekday named under "this week" or "next week" lies in it. */
function inWeek(day: DayFound | null, week: DayFound | null): DayFound | null {
  if (!day || !week || day.until !== undefined || !/^(?:name|short)$/.test(day.form)) return day;
  const from = within7(day.from, week);
  return from === day.from ? day : { ...day, from };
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
  const head = headOf(t);
  const day = dayAt(t, /^(?:on|for)$/.test(at(t, head)) ? head + 1 : head, m);
  return day?.until === undefined ? (day?.from ?? null) : null;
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
    if (!/[\p{L}\p{N}\p{Extended_Pictographic}]/u.test(text)) return;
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
          ? acts(facts(text.slice(text.indexOf(':') + 1), m).title.words)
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
