// One clause read into one intent.

import { clockMinute, dayNumber, localNow } from '../days.ts';
import type { Context, Intent } from '../types.ts';
import { AMOUNTS, protect } from './amounts.ts';
import { AFTER_FIXED, ASIDES } from './asides.ts';
import { corrected } from './corrected.ts';
import type { Calendar } from './dates.ts';
import { type Facts, factsOf, find } from './facts.ts';
import { intentOf } from './intent.ts';
import { KEEPS } from './keeps.ts';
import { OFTEN } from './often.ts';
import { type Title, titleOf } from './title.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { WHEN } from './when.ts';
import { unwrap } from './wrapping.ts';

const FINDERS = [...KEEPS, ...ASIDES, ...OFTEN, ...WHEN, ...AFTER_FIXED, ...AMOUNTS];

/** What a context says about the moment; a context without a day reads nothing that needs one. */
export interface Moment extends Calendar {
  now: number | null;
  carry: number | null;
  known: Map<string, Found>; // what this call has read already
}
interface Found {
  facts: Facts;
  title: Title;
  tokens: Token[];
}
export function momentOf(context: unknown): Moment {
  const c = (typeof context === 'object' && context !== null ? context : {}) as Partial<Context>;
  const now = clockMinute(c.nowHhmm);
  return {
    today: dayNumber(c.today) ?? 0,
    monthFirst: c.dateOrder === 'mdy',
    now:
      now ??
      (typeof c.timezone === 'string' && c.timezone ? (localNow(c.now, c.timezone)?.minute ?? null) : null),
    carry: dayNumber(c.carryDay),
    known: new Map(),
  };
}

export interface Reading {
  intent: Intent;
  facts: Facts;
  title: Title;
}

const BOOKED =
  /^(?:book|reserve|order|get) (?:an? |the |us |me |my )*(?:\S+ )?(?:table|taxi|cab|uber|room|court|restaurant|flights?|trains?|hotel|seats?|slot|lane|pitch)\b/;

/** A clause with its facts found; its title may be empty. */
export function facts(text: string, m: Moment): Found {
  const known = m.known.get(text);
  if (known) return known;
  const t = tokens(text);
  unwrap(t);
  const f = factsOf(t, m, m.now);
  find(t, f, FINDERS);
  if (f.day || f.rhythm || f.at || f.part || f.cutoff) protect(t, f);
  let title = titleOf(text, t);
  if (f.at && !f.end && !f.rhythm && BOOKED.test(title.words.join(' '))) {
    // "book a table for Friday at 8": eight is the table's time; it is booked before.
    f.cutoff = { day: f.day?.from ?? null, clue: f.at };
    f.at = undefined;
    f.day = undefined;
    title = titleOf(text, tokens(text));
  } else if (f.day?.form === 'date' && !f.rhythm && !f.due && BOOKED.test(title.words.join(' '))) {
    f.due = { day: f.day.from };
    f.day = undefined;
    title = titleOf(text, tokens(text));
  }
  // "I have a deadline tomorrow" names nothing else.
  if (/^(?:an?|the)?$/i.test(title.text) && f.said.includes('deadline'))
    title = { ...title, text: 'Deadline', whole: '', words: [] };
  const found = { facts: f, title, tokens: t };
  m.known.set(text, found);
  return found;
}

export function readClause(text: string, m: Moment, over?: Partial<Facts>): Reading | null {
  const found = facts(text, m);
  const f: Facts = { ...found.facts, ...over };
  const title = { ...found.title };
  if (!title.text) {
    if (f.protect) title.text = 'Kept free';
    else return null;
  }
  if (m.carry !== null && !f.day && !f.due && !f.rhythm && !f.per && f.cutoff?.day == null && !f.partDay)
    f.day = { from: m.carry, to: 0, form: 'plain' };
  return { intent: intentOf(text, f, title), facts: f, title };
}

export function interpret(text: unknown, context: unknown): Intent | null {
  const m = momentOf(context);
  const said = corrected(clean(text), m);
  return said ? (readClause(said, m)?.intent ?? null) : null;
}
