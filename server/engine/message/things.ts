// The words of a change: the thing it is about, and where that goes.

import { clockText, dayText } from '../days.ts';
import { minuteOf } from '../intent/clock.ts';
import { factsOf, isDoing, thingAt, wordsFrom } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line, Place, pattern, piece } from '../intent/line.ts';
import { headIn, phraseIn, phrases } from '../intent/phrases.ts';
import { saidBy, type Token } from '../intent/tokens.ts';
import { type Day, dayAt, type Time, time } from '../intent/values.ts';
import { ATTENDED, BIG, NOT_THERE } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';

// What the patterns of changes share, written {move}, {drop}, ...
piece(
  'not',
  "(?:not|no longer|isn't|isnt|aren't|arent|won't|wont|wasn't|can't|cant|cannot|can not|don't|dont|didn't)",
);
piece('x', '.{1,80}?');
piece('be', '(?:(?:is|are|was|has|have|been|got|gets|just) )*');
piece('moved', 'moved|rescheduled|pushed|postponed|changed|put|brought|shifted|delayed');
piece(
  'move',
  'move|push(?: back)?|shift|swap|reschedule|postpone|delay|(?:bring|pull) forward|put (?:off|back)|(?:bring|pull|put|take)(?= .* (?:back|forward|off) )|change|switch|rebook|bump|defer|leave(?= .* until )|make(?= it )',
);
piece('who', '(?:(?:{some} )?\\S+(?: have| has| had| just)*(?: |$))');
piece('size', '(?=(?:{n}|an?|half|\\d+h\\d+) )');
piece(
  'drop',
  'forget(?: about)?|take(?= .* off (?:(?:my|the) (?:list|calendar|plan|schedule|diary)|{wd}|today|tomorrow) )|get rid of|cancel|drop|skip|delete|erase|remove|scrap|bin|ditch|bail(?: on)?|call off|clear',
);
piece('cant', "can't|cant|cannot|won't|wont");

export interface Change {
  op?: Op;
  title: string;
  /** It changes something, but the words do not say all of it: a language model may read it. */
  unclear?: 'edit' | 'reference';
}
export const EDIT: Change[] = [{ title: 'it', unclear: 'edit' }];
/** "it" is for whoever knows what was spoken of. */
export const POINTS: Change[] = [{ title: 'it', unclear: 'reference' }];

/** A clause as a change sees it: its words behind "please" and "can you". */
export interface Clause {
  t: Token[];
  line: Line;
  s: string; // its words, a blank between them
  m: Moment;
  text: string; // all of them
}
export const clauseOf = (t: Token[], m: Moment, text = ''): Clause => {
  const line = new Line(t);
  return { t, line, s: line.s.trim(), m, text };
};

/** A part of a clause that a pattern named: its first word, and the one behind its last. */
export type Part = [from: number, to: number];
export interface Form {
  said: Record<string, string | undefined>;
  parts: Record<string, Part | undefined>;
}
/** A clause against a way to say something, from its first word to its last. */
export function formOf(c: Clause, way: string): Form | null {
  const found = pattern(way, 'd').exec(c.line.s);
  if (!found) return null;
  const parts: Form['parts'] = {};
  for (const [name, at] of Object.entries(found.indices?.groups ?? {}))
    if (at) parts[name] = [c.line.word(at[0]), c.line.word(at[1] + 1)];
  return { said: found.groups ?? {}, parts };
}

/** Makes changes of a clause; null when its words leave another reading. */
export type Reader = (c: Clause) => Change[] | null;
/** A reader for whatever is said in this way. */
export const way =
  (said: string, read: (c: Clause, form: Form) => Change[] | null): Reader =>
  (c) => {
    const form = formOf(c, said);
    return form && read(c, form);
  };

/** The first place in a stretch where something can be read, with what was read there. */
export function firstIn<T extends object>(c: Clause, [from, to]: Part, read: (p: Place) => T | null) {
  for (let at = from; at < to; at++) {
    const found = read(new Place(c.line, at));
    if (found) return { at, ...found };
  }
  return null;
}

/** The parts of a stretch that commas and "and" join. */
export function joined(c: Clause, [from, to]: Part): Part[] {
  const parts: Part[] = [];
  for (let i = from, start = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+)$/.test(c.t[i]!.w)) continue;
    if (i > start) parts.push([start, i]);
    start = i + 1;
  }
  return parts;
}

export interface When {
  day?: number | undefined;
  last?: number | undefined; // of a stretch, its end
  named?: boolean; // a weekday, and no date
  time?: Time | undefined;
}
export interface Named extends When {
  name: string;
  all?: true | undefined;
}
/** The day at a place; tonight is one as well. */
export const dayIn = (p: Place, c: Clause): Day | null =>
  p.eat('tonight|this (?:morning|afternoon|evening)') ? { from: c.m.today, form: 'plain' } : dayAt(p, c.m);

const ROUND =
  "calendar|diary|schedule|about|called|named|{some}|all|every|each|tasks?|of|on|at|from|for|that|this|today|both|also|any|upcoming|whole|entire|with|to|until|is|are|back|forward|down|out|off|by|and|'s|[^\\w\\s\"'].*";
/** The words that name a thing, and the day and time said with it: "tomorrow's lecture", "all lectures on Friday". */
export function thingIn(c: Clause, [from, to]: Part): Named {
  const kept: Token[] = [];
  const found: Named = { name: '' };
  const p = new Place(c.line, from);
  while (p.i < to) {
    const at = p.i;
    if (p.sees('all|every|everything')) found.all = true;
    p.eat('(?:on|from|for|at|in) (?=\\w)');
    const day = found.day === undefined ? dayIn(p, c) : null;
    if (day && day.until === undefined && p.i <= to) {
      found.day = day.from;
      p.eat('morning|afternoon|evening|night');
      // "skip gym today knee hurts": behind the thing and its day comes why.
      const named = kept.some((x) => !new Place(new Line([x])).eat(ROUND));
      if (named && !p.sees(ROUND) && !time(new Place(c.line, p.i)) && !thingAt(p)) break;
      continue;
    }
    const led = p.i > at;
    const hour = time(p);
    if (hour && p.i <= to && (!hour.bare || (led && /^(?:at|from)$/.test(c.t[at]!.w)))) {
      found.time = hour;
      continue;
    }
    p.i = at + 1;
    kept.push(c.t[at]!);
  }
  const inner = new Place(new Line(kept));
  while (inner.i < kept.length && inner.eat(ROUND));
  let end = kept.length;
  while (end > inner.i && new Place(inner.line, end - 1).eat(ROUND)) end--;
  found.name = saidBy(kept.slice(inner.i, end)).replace(/'s$/, '');
  return found;
}

/** A day and a time and nothing else. "Next week" leaves the day open. */
export function whenIn(c: Clause, [from, to]: Part): When | null {
  const p = new Place(c.line, from);
  let [day, hour]: [Day | null, Time | null] = [null, null];
  for (let last = -1; last !== p.i && p.i < to; ) {
    last = p.i;
    p.eat('(?:at|on|,|around|to|an? (?:day|week) (?:earlier|later))(?: |$)');
    day ??= dayIn(p, c);
    hour ??= time(p);
  }
  p.eat('morning|afternoon|evening|night');
  if ((!day && !hour) || (p.i < to && /^\w/.test(p.rest))) return null;
  return {
    day: day?.until === undefined ? day?.from : undefined,
    last: day?.until ?? day?.from,
    named: /^(?:name|short)$/.test(day?.form ?? ''),
    time: hour ?? undefined,
  };
}

export const attends = (c: Clause, from = 0): boolean =>
  headIn(ATTENDED, NOT_THERE, wordsFrom(c.t, from, 40), true) !== null;
export const PLANNED = phrases(
  'call|study block|block|session|study session|revision|workout|laundry|cleaning|shopping|groceries|errand|reading|plan|plans|practice|run|walk|task|everything|event|all',
);
/** Work that stands in a plan: an essay, the laundry, a study block. */
export const isPlanned = (c: Clause, from = 0): boolean =>
  [PLANNED, ...BIG.map(([table]) => table)].some(
    (table) => phraseIn(table, wordsFrom(c.t, from, 40)) !== null,
  );
/** What is named can only stand in the plan already. */
export const isKnown = (c: Clause, from = 0): boolean => attends(c, from) || isPlanned(c, from);
/** It begins with a verb of doing. */
export const acts = (c: Clause): boolean => isDoing(wordsFrom(c.t, 0));
export const minute = (c: Clause, at: Time, today: boolean): number =>
  minuteOf(at, factsOf(c.line, c.m, c.m.now), today);

export const IT = /^(?:it|that|this|them|those|these|me|us|they(?:'ve)?|he|she|we|i|deadline|due date)$/;
type Fields = { [A in Op['action']]: Omit<Extract<Op, { action: A }>, 'action' | 'target'> };
/** A change to a thing that has a name. */
export function change<A extends 'move' | 'drop' | 'resize' | 'changeDuration' | 'changeDeadline'>(
  action: A,
  { name, day }: Named,
  fields: Fields[A],
): Change[] | null {
  if (!name) return null;
  const dated = day !== undefined && (action === 'move' || action === 'drop');
  const op = { action, target: name, ...(dated && { targetDate: dayText(day) }), ...fields } as Op;
  return IT.test(name) ? [{ op, title: 'it', unclear: 'reference' }] : [{ op, title: name }];
}
export function move(c: Clause, thing: Named, to: When): Change[] | null {
  const isToday = (to.day ?? thing.day) === c.m.today;
  return change('move', thing, {
    ...(to.day !== undefined && { date: dayText(to.day) }),
    ...(to.time && { start: clockText(minute(c, to.time, isToday)) }),
  });
}
