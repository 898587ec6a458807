// The words of an order: the thing it is about, and what stands around it.

import { minuteOf } from '../intent/clock.ts';
import { factsOf } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line, type Place, pattern } from '../intent/line.ts';
import { piece } from '../intent/phrases.ts';
import { saidBy, type Token } from '../intent/tokens.ts';
import { type Day, dayAt, type Time } from '../intent/values.ts';
import type { Op } from '../types.ts';

// What the patterns of orders share, written {not} and {x}
piece('not', "(not|isn't|aren't|won't|wont|can't|cant|cannot|don't|didn't)");
piece('x', '.{1,80}?');

export interface Change {
  op?: Op;
  title: string;
}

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
export const formOf = (c: Clause, way: string): Form | null => {
  const found = pattern(way, 'd').exec(c.line.s);
  if (!found) return null;
  const parts: Form['parts'] = {};
  for (const [name, at] of Object.entries(found.indices?.groups ?? {}))
    if (at) parts[name] = [c.line.word(at[0]), c.line.word(at[1] + 1)];
  return { said: found.groups ?? {}, parts };
};

/** Makes changes of a clause; null when its words leave another reading. */
export type Reader = (c: Clause) => Change[] | null;
/** A reader for whatever is said in this way. */
export const way =
  (said: string, read: (c: Clause, form: Form) => Change[] | null): Reader =>
  (c) => {
    const form = formOf(c, said);
    return form && read(c, form);
  };

/** The day at a place; tonight is one as well. */
export const dayIn = (p: Place, c: Clause): Day | null =>
  p.eat('tonight|this (morning|afternoon|evening)') ? { from: c.m.today, form: 'plain' } : dayAt(p, c.m);

/** The words that name a thing, without what stands around it. */
export const thingIn = ({ t }: Clause, [from, to]: Part): string =>
  saidBy(t.slice(from, to)).replace(/^((the|my|our|an?|tasks?|for|of|to|from) )+|('s| task| is)$/gi, '');

export const minute = (c: Clause, at: Time, today: boolean): number =>
  minuteOf(at, factsOf(c.line, c.m, c.m.now), today);

export const IT = 'it|that|this|them|those|these';
