// A text divided where nobody could doubt it: lines, semicolons, ends of sentences, bullets, and headings above them.

import { isDoing, says } from './facts.ts';
import { facts, type Moment } from './interpret.ts';
import { Line, Place } from './line.ts';
import { phraseAt } from './phrases.ts';
import { tokens } from './tokens.ts';
import { type Day, dayAt, inWeek } from './values.ts';
import { FOOD } from './vocabulary.en.ts';

export interface Sentence {
  text: string;
  line: boolean; // it begins a line
  bullet: boolean;
  day?: Day | null; // of the heading it stands under
  along?: string | undefined; // "Daily: ...", "Before the weekend: ...": read with each thing under it
  topic?: boolean; // "paper: outline, draft, final"
}

/** No end of a sentence: "Dr. Weber", "p. 4", "Mon. 3pm", "gym 7." only where nothing it numbers follows. */
const SHORT =
  /(?:^|[\s(])(?:dr|mr|mrs|ms|prof|st|no|vs|etc|approx|dept|ext|inc|ltd|jr|sr|eg|ie|e\.g|i\.e|ca|tel|nr|pp?|ch|vol|\p{L})$/iu;
const DATED =
  /(?:^|\s)(?:(?:mon|tues?|wed|thurs?|fri|sat|sun|jan|feb|mar|apr|jun|jul|aug|sept?|oct|nov|dec)\.\s*(?:\d|at|on|by|from|noon|half)|\d{1,2}\.\s*(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec|\d))/i;
const BULLET = /^(?:[-*•·–+]|\[[ xX]?\]|\d{1,2}[.)]|[a-z]\)|☐|□)\s+/;

export function sentences(whole: string): Sentence[] {
  // "1. email prof 2. print notes" is a list that lost its lines.
  const numbered = /(?:^|[:\s])(?:1[.)]|a\)) /.test(whole) && / (?:2[.)]|b\)) /.test(whole);
  // "things for the trip - tent, stove, torch"
  const listed = numbered ? whole.replace(/ (?=(?:\d{1,2}[.)]|[b-z]\)) \S)/g, '\n') : whole;
  // "mon: dentist, tue: gym"
  const text = listed
    .replace(/[,.] (?=(?:mon|tue|wed|thu|fri|sat|sun|today|tomorrow|tonight)[a-z]{0,6} ?[:-] )/gi, '\n')
    .replace(/^([a-z' ]{4,40}) - (?=[^,\n]+,[^,\n]+,)/i, '$1: ');
  const list: Sentence[] = [];
  let from = 0;
  let line = true;
  const cut = (to: number): void => {
    const said = text.slice(from, to).trim();
    const bullet = line && BULLET.test(said);
    if (said && list.length < 80) list.push({ text: bullet ? said.replace(BULLET, '') : said, line, bullet });
  };
  for (const m of text.matchAll(/[\n;•·]|[.!?](?=[\s)"']|$)/g)) {
    const at = m.index;
    if (m[0] === '.' && at < text.length - 1) {
      const before = text.slice(Math.max(from, at - 10), at);
      if (
        SHORT.test(before) ||
        DATED.test(text.slice(Math.max(from, at - 6), at + 6)) ||
        /^\s*\d{1,2}$/.test(text.slice(from, at))
      )
        continue;
    }
    const ends = /[.!?]/.test(m[0]);
    cut(ends ? at + 1 : at);
    from = at + 1;
    line = !ends && m[0] !== ';';
  }
  cut(text.length);
  return list;
}

/** A sentence that only says more about the one before it. */
const MORE =
  /^(?:no,? (?:wait,? )?(?:\d|\w+day\b)|it(?:'s| is|s)? (?:due|on|at|by|only|about|around|an? |in |should|will|takes|needs|starts|ends|for)|it'?ll |takes |should take |due |(?:probably|about|around|maybe) \d|(?:at )?\d{1,2}(?:[:.]\d\d)? ?(?:ish|am|pm)?[.!]*$|(?:buy|do|send|pay|get|book|finish|call|return)(?: (?:it|them|this))?(?: (?:today|tomorrow|tonight|asap|now|(?:by|on|before) .{1,30}))?[.!]*$)/i;
const GENERIC =
  '(?:things?|to|dos?|todos?|tasks?|list|stuff|chores?|errands?|reminders?|plans?|need|must|priorit(?:y|ies)|and|for|my|the|a|notes?|also|quick|brain|dump|misc|on|i|have|agenda|schedule|now|later|urgent|important|get|done|remember|ok|so|what|of|due|dates|deadlines|upcoming|back|off|only|days?|this|is|could|can|want|maybe|if|add|time|optional|busy|going|go|be|before|forget|right|new|{n}|,)';

interface Heading extends Pick<Sentence, 'along'> {
  to: number; // where in the text what it heads begins
  generic: boolean; // it only says that things follow: "Tomorrow:", "3 things to do:"
  day: Day | null;
}
/** What stands before a colon, or before a dash behind a day, at the head of a sentence. */
export function headingOf(text: string, m: Moment): Heading | null {
  const t = tokens(text);
  const colon = t.findIndex(
    (x, i) => i > 0 && (x.w === ':' || (x.w === '-' && !x.tight && !t[i + 1]?.tight)),
  );
  if (colon < 1 || colon > 9) return null;
  const to = t[colon]!.to;
  const p = new Place(new Line(t.slice(0, colon)));
  const along = text.slice(0, t[colon]!.from).trim();
  const { facts: f, title } = facts(along, m);
  if (!title.whole && !f.at && says(f) && (!f.day || f.part)) return { to, generic: true, day: null, along };
  let day: Day | null = null;
  while (p.i < colon) {
    const found: Day | null = day ? null : dayAt(p, m);
    if (found) day = found;
    else if (!p.eat(GENERIC)) break;
  }
  const generic = p.i >= colon;
  if (t[colon]!.w === '-' && !(day && generic)) return null;
  return { to, generic, day, ...(generic && /\b(?:due|deadlines?)\b/i.test(along) && { along: 'due' }) };
}

/** "Things to do today", "right. three things." */
function onlyAnnounces(text: string): boolean {
  const t = tokens(text.replace(/[.!]+$/, ''));
  const p = new Place(new Line(t));
  while (p.eat(GENERIC));
  return p.i >= t.length && !/urgent|important|today|now/i.test(text);
}

const words = (text: string): string[] => tokens(text.slice(0, 80)).map((x) => x.w);
/** The name of something to eat, or of what is bought along with it, and nothing else. */
export const isFood = (text: string): boolean => {
  const said = words(text);
  return said.length > 0 && phraseAt(FOOD, said, 0) === said.length;
};
/** A few words without a verb: an entry of a list rather than a task. */
const isName = (text: string): boolean => {
  const said = words(text);
  return (
    said.length < 6 &&
    !text.endsWith(':') &&
    !(said.length > 1 && isDoing(said)) &&
    !/\d\s*[ap]m\b|\d:\d\d/.test(text)
  );
};

export const NOTHING = /\bnothing\b/i;
/** Lines under a heading take its day; bare names under a topic, and bare food, become one list. */
export function gathered(text: string, m: Moment): Sentence[] {
  const all = sentences(text);
  const list: Sentence[] = [];
  let over: Pick<Sentence, 'day' | 'along'> = {};
  const join = (a: string, b: string): string => `${a.replace(/[.?]+$|(?<!!)!$/, '')}, ${b}`;
  for (let i = 0; i < all.length; i++) {
    const one = all[i]!;
    const last = list.at(-1);
    const next = all[i + 1];
    if (last && !one.line && MORE.test(one.text)) {
      last.text = join(last.text, one.text); // "The tax return. It's due on the 31st."
      continue;
    }
    const above = one.line && next?.line === true && !one.bullet;
    if (next && !next.bullet && onlyAnnounces(one.text)) continue;
    if (
      above &&
      isName(one.text) &&
      (next.bullet || /^(?:shopping|grocery|groceries|food)(?: list)?$/i.test(one.text))
    )
      one.text += ':';
    const heading = above && one.text.endsWith(':') ? headingOf(one.text, m) : null;
    if (heading?.generic) {
      over = { day: heading.day, along: heading.along };
      continue;
    }
    const found = heading || one.bullet || all.length < 2 ? null : facts(one.text, m);
    if (found && !found.title.whole && !found.facts.protect && one.text.length < 100) {
      if (NOTHING.test(one.text)) continue; // "Wednesday: nothing!"
      // "Tomorrow", alone in its line, stands above the others; "lab report!! tues", "urgent!!! reply to Jo" are one.
      const all = next && (above || !last) ? headingOf(`${one.text}:`, m) : null;
      if (all?.day || all?.along) over = { day: all.day, along: all.along };
      else if (last && !(one.line && next)) last.text = join(last.text, one.text);
      else if (next) next.text = join(one.text, next.text);
      continue;
    }
    const group = [one.text];
    const belongs = heading ? isName : isFood;
    const dated = (said: string): boolean => {
      const f = facts(said, m).facts;
      return f.day !== undefined || f.due !== undefined;
    };
    if (heading || isFood(one.text))
      while (all[i + 1]?.line && belongs(all[i + 1]!.text) && !dated(all[i + 1]!.text))
        group.push(all[++i]!.text);
    list.push({
      ...one,
      text: (heading ? `${group[0]} ${group.slice(1).join(', ')}` : group.join(', ')).trim(),
      ...over,
    });
  }
  let above: Day | null = null;
  for (const one of list) {
    const heading = headingOf(one.text, m);
    // "today: laundry. gym. call sam"
    if (one.line) above = heading?.generic ? heading.day : null;
    else if (!heading && one.text.split(' ').length < 5) one.day ??= above;
    if (!heading) continue;
    if (!heading.generic || /\S/.test(one.text.slice(heading.to)) === false) {
      one.topic = true;
      continue;
    }
    const weight = /\b(?:urgent|important)\b/i.test(one.text.slice(0, heading.to)) ? 'urgent: ' : '';
    one.text = weight + one.text.slice(heading.to).trim();
    one.day = inWeek(heading.day, one.day) ?? one.day ?? null;
    one.along = heading.along ?? one.along;
  }
  return list;
}
