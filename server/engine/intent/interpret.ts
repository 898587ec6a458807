// One clause read into one intent.

import { clockMinute, dayNumber, localNow } from '../days.ts';
import type { Context, Intent } from '../types.ts';
import { record } from '../values.ts';
import { AMOUNTS, keepFree } from './amounts.ts';
import { ASIDES, KEEPS } from './asides.ts';
import { type Clue, type Facts, factsOf, isDated, run } from './facts.ts';
import { comesToday, intentOf } from './intent.ts';
import { Line } from './line.ts';
import { RHYTHMS } from './rhythm.ts';
import { type Title, titleOf } from './title.ts';
import { clean, type Token, tokens } from './tokens.ts';
import type { Calendar } from './values.ts';
import { WHEN } from './when.ts';

/** What a context says about the moment; a context without a day reads nothing that needs one. */
export interface Moment extends Calendar {
  now: number | null;
  carry: number | null;
  far?: boolean; // of several days that are named, none is today
  foreign?: boolean; // in a language whose words are not known: nothing is read into it
  known: Map<string, Found>; // what this call has read already
}
export interface Found {
  facts: Facts;
  title: Title;
  tokens: Token[];
  line: Line;
}
/** Until then a day hasn't begun for whoever is still up. */
const DAWN = 5 * 60;
export const momentOf = (context: unknown): Moment => {
  const c: Partial<Context> = record(context) ?? {};
  const now = clockMinute(c.nowHhmm) ?? (c.timezone ? localNow(c.now, c.timezone)?.minute : null) ?? null;
  return {
    today: dayNumber(c.today) ?? 0,
    monthFirst: c.dateOrder === 'mdy',
    now,
    isNight: now !== null && now < DAWN,
    carry: dayNumber(c.carryDay),
    known: new Map(),
  };
};

export interface Reading {
  intent: Intent;
  facts: Facts;
  title: Title;
}

const BOOKED =
  /^(book|reserve|order) (an? |the )*(\S+ )?(table|taxi|cab|uber|room|hall|restaurant|flights?|trains?|hotel|seats?|slot)\b/;

/** With its end or without, a clause says the same. */
const END = /(?<=\p{L}{3})[,.!]+$/u;
/** A clause with its facts found; its title may be empty. */
export const facts = (said: string, m: Moment): Found => {
  const text = said.replace(END, '');
  const known = m.known.get(text);
  if (known) return known;
  const t = tokens(text).map((x) => ({ ...x })); // what is read is marked as taken
  const line = new Line(t);
  const f = factsOf(line, m, m.now);
  for (const rules of m.foreign ? [] : [KEEPS, ASIDES, RHYTHMS, WHEN, AMOUNTS]) run(rules, line, f);
  if (f.day || f.rhythm || f.at || f.part || f.cutoff) keepFree(line, f, (rules) => run(rules, line, f));
  let title: Title | undefined;
  const found = {
    facts: f,
    tokens: t,
    line,
    // Made when it is asked for: of many clauses only the facts are
    get title() {
      return (title ??= titleOf(text, t));
    },
  };
  if (!f.rhythm && (f.at || (f.day?.form === 'date' && !f.due)) && BOOKED.test(found.title.words.join(' '))) {
    // "book a table for Friday at 8": eight is the table's time; it is booked before.
    if (f.at) f.cutoff = { day: f.day?.from ?? null, clue: f.at };
    else f.due = { day: f.day!.from };
    f.at = undefined;
    f.end = undefined;
    f.day = undefined;
    title = titleOf(text, tokens(text));
  }
  if (!m.far && comesToday(f)) f.day = { ...f.day!, from: m.today };
  m.known.set(text, found);
  return found;
};

/** Another of the days or times a clause names. */
export interface Over {
  day?: number;
  until?: number | undefined;
  clue?: Clue;
}

/** `alone`: nothing else was said, so that the words themselves are the name. */
export const readClause = (text: string, m: Moment, over?: Over, alone = false): Reading | null => {
  const found = facts(text, m);
  const f = { ...found.facts };
  const title = { ...found.title };
  if (over?.day) f.day = { from: over.day, form: 'plain', ...(over.until && { until: over.until }) };
  if (over?.clue) f.at = over.clue;
  if (!title.text) {
    // "Tuesday 2-10", and no word of what: it is called as it was said.
    if (!f.protect && !(f.at && f.end) && !alone) return null;
    const said = text.split(' ').slice(0, 8).join(' ').slice(0, 60).trim();
    title.text = f.protect ? 'Kept free' : said.slice(0, 1).toUpperCase() + said.slice(1);
  }
  if (m.carry !== null && !isDated(f)) f.day = { from: m.carry, form: 'plain' };
  return { intent: intentOf(text, f, title), facts: f, title };
};

export const interpret = (text: unknown, context: unknown): Intent | null => {
  const m = momentOf(context);
  const said = clean(text);
  return said ? (readClause(said, m)?.intent ?? null) : null;
};
