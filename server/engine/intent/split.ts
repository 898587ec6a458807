// A message divided into clauses, each about one thing. What follows a comma or an "and" begins a new clause only
// when it can stand by itself.

import { dayText } from '../days.ts';
import type { Day, Relation } from '../types.ts';
import { type DayFound, dayAt } from './dates.ts';
import { type Facts, headOf } from './facts.ts';
import { facts, type Moment, momentOf } from './interpret.ts';
import { within7 } from './onday.ts';
import { relationOf } from './relation.ts';
import { gathered, headingOf } from './sentences.ts';
import { acts, begins, joints, type Piece } from './thoughts.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { at } from './values.ts';

export interface Clause {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: Day;
}
export interface Divided extends Clause {
  over?: Partial<Facts>; // the same words again, with another day, time or length
}
const on = (from: number, until?: number): Partial<Facts> => ({
  day: { from, to: 0, form: 'plain', ...(until === undefined ? {} : { until }) },
});

export function divide(text: string, m: Moment, change: (text: string) => boolean): Divided[] {
  const all: Divided[] = [];
  let last: number | null = null; // the day named last
  for (const { text: whole, day: above } of gathered(text, m)) {
    let sentence = whole;
    let t = tokens(sentence);
    const heading = headingOf(t, m);
    const inner = heading?.generic && heading.to < t.length ? heading : null;
    // "Tomorrow: ...", "3 things today: ..." only say when; "urgent: ..." says more.
    if (inner && !/\b(?:urgent|important)\b/i.test(sentence.slice(0, t[inner.to]!.from))) {
      sentence = sentence.slice(t[inner.to]!.from);
      t = tokens(sentence);
    }
    const pieces = piecesOf(sentence, t, m, change, heading !== null && !heading.generic);
    const covers = coveringDay(t, m);
    let week = inner?.week ?? null;
    for (const [i, piece] of pieces.entries()) {
      const f = piece.facts;
      const own = inWeek(f.day ?? null, week);
      // "three exams next week maths monday physics wednesday"
      if (own?.until !== undefined && own.until - own.from < 8 && pieces[i + 1]?.joint === '') week = own;
      week = f.week ?? week;
      const said = sentence.slice(piece.start, piece.to).trim();
      const clause: Divided = { text: sentence.slice(piece.from, piece.to).trim(), clean: said };
      if (inner?.rhythm && !f.rhythm && !f.per) clause.clean += ` ${inner.rhythm}`;
      if (piece.rel) pointBack(clause, piece.rel);
      const dated = own || f.due || f.rhythm || f.per || f.partDay || (f.cutoff && f.cutoff.day !== null);
      if (!dated && !clause.rel && !f.someday && !inner?.rhythm) {
        const timed = f.at !== undefined || f.cutoff !== undefined;
        const carry = (i ? covers : null) ?? inner?.day ?? above ?? (timed ? last : null);
        if (carry !== null) clause.carryDay = dayText(carry);
      }
      if (own && own.until === undefined) last = own.from;
      else if (f.partDay === 'today') last = m.today;
      // "gym Monday and Wednesday at 7 and 18": the same thing on each day, at each time.
      const days =
        own && f.moreDays.length ? [own, ...f.moreDays].map((x) => x.from).sort((a, b) => a - b) : [];
      const moved = !dated && inner?.week ? inner.week : own !== f.day ? own : null;
      const first = moved ? on(moved.from, moved.until) : null;
      for (const over of days.length ? days.slice(0, 7).map((day) => on(day)) : [first])
        all.push({ ...clause, ...(over ? { over } : {}) });
      for (const clue of f.moreTimes) all.push({ ...clause, over: { at: clue } });
      for (const over of piece.again) all.push({ ...clause, over });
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

function pointBack(clause: Clause, rel: Relation): void {
  const t = tokens(clause.clean);
  const back = relationOf(t);
  if (!back) return;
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

/** "2 hours today and 1 hour tomorrow", "Friday 5 to 6 and Saturday 10 to 11": the same thing with another size or time. */
function againOf(l: Piece, r: Piece): Partial<Facts> | null {
  const { day, at: clue, end, length } = r.facts;
  if (r.title.length || !l.facts.day || !day || l.facts.day.from === day.from) return null;
  if (length !== undefined && l.facts.length !== undefined) return { day, length };
  return clue && l.facts.at ? { day, at: clue, end } : null;
}

function piecesOf(
  sentence: string,
  t: readonly Token[],
  m: Moment,
  change: (text: string) => boolean,
  topic: boolean,
): Piece[] {
  const pieces: Piece[] = [];
  const places = joints(t, facts(sentence, m).tokens);
  let listing = false;
  const read = (from: number, start: number, to: number, joint: string, strong: boolean): void => {
    const text = sentence.slice(start, to);
    if (!/[\p{L}\p{N}\p{Extended_Pictographic}]/u.test(text)) return;
    const { facts: f, title } = facts(text, m);
    const rel = relationOf(tokens(text))?.rel ?? null;
    const tasks = acts(facts(text.slice(text.indexOf(':') + 1), m).title.words);
    const piece: Piece = {
      ...{ from, to, start, joint, strong, title: title.words, facts: f, change: change(text), again: [] },
      rel: pieces.length || rel?.each === false ? rel : null,
      list: topic && !pieces.length ? (tasks ? 'tasks' : 'names') : null,
      named: /^\p{Lu}/u.test(title.capitals[0] ?? ''),
    };
    // "there's this thing where I need to ..." only leads up to it.
    if (strong && /^(?:where|that|which|when|thing)$/.test(pieces.at(-1)?.title.at(-1) ?? ''))
      piece.from = pieces.pop()!.from;
    const last = pieces.at(-1);
    const again = last && againOf(last, piece);
    if (again) last.again.push(again);
    else if (last && !begins(last, piece, listing)) {
      last.to = to;
      last.title = [...last.title, ...piece.title].slice(0, 60);
      last.facts = { ...piece.facts, ...last.facts };
    } else {
      if (last && /,/.test(joint)) listing = true;
      pieces.push(piece);
    }
  };
  let before = { at: 0, to: 0, strong: false, joint: '' };
  for (const place of [...places, { at: t.length, to: t.length, strong: false }]) {
    const cut = t[place.at]?.from ?? sentence.length;
    const start = t[before.to]?.from ?? sentence.length;
    const from = before.at ? t[before.at]!.from : 0;
    if (cut > start) read(from, before.at ? start : 0, cut, before.joint, before.strong);
    const joint = t
      .slice(place.at, place.to)
      .map((x) => x.w)
      .join(' ');
    before = { at: place.at, to: place.to, strong: place.strong === true, joint };
  }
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
