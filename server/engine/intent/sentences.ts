// A text divided where nobody could doubt it: lines, semicolons, ends of sentences, bullets, and headings above them.

import { headOf, isDoing, says } from './facts.ts';
import { facts, type Moment } from './interpret.ts';
import { Line, Place } from './line.ts';
import { is, phraseAt } from './phrases.ts';
import { saidBy, type Token, tokens, wordsOf } from './tokens.ts';
import { FOOD } from './vocabulary.en.ts';
import { DAY, MONTHS, SHORT_MONTHS } from './words.en.ts';

export interface Sentence {
  text: string;
  line: boolean; // it begins a line
  bullet: boolean;
  under?: string; // what the heading above says of all that stands there: "tonight", "before the weekend"
  topic?: boolean; // "paper: outline, draft, final"
  listing?: boolean; // its heading said that things follow
}

/** What ends no sentence: the dot behind "Dr. Weber", "p. 4" or the number of what follows, */
const SHORT =
  '(^|[\\s(])(dr|mrs?|ms|prof|st|no|vs|etc|approx|ltd|eg|ie|e\\.g|i\\.e|pp|ch|\\p{L})\\.|(^|[\\n;]|[.!?]\\s)\\s*\\d\\d?\\.';
/** and the one in "Mon. 3pm", "9. Nov" and "23.10. at". */
const DATED = [
  `(?<=\\b(mon|tues?|wed|thurs?|fri|sat|sun|sept|${SHORT_MONTHS})\\.)\\s*(\\d|at|on|by)`,
  `(?<=\\b\\d\\d?\\.)\\s*(${SHORT_MONTHS}|\\d)`,
  '(?<=\\d\\.\\d\\d?\\.)\\s*at\\b',
].join('|');
const END = new RegExp(`[\\n;•·]|[.!?](?=[)"']*(\\s|$))(?<!${SHORT})(?!${DATED})`, 'giu');
const BULLET = /^([-*•·–+]|\[[ xX]?\]|\d{1,2}[.)]|[a-z]\)|☐|□)\s+/;

const NEXT_DAY = new RegExp(`[,.] (?=${DAY} ?[:-] )`, 'gi');

/** More is no list of things to do, and would take long. */
const MOST_SENTENCES = 80;
export const sentences = (whole: string): Sentence[] => {
  // "1. email prof 2. print notes" is a list that lost its lines.
  const numbered = /(^|[:\s])(1[.)]|a\)) /.test(whole) && / (2[.)]|b\)) /.test(whole);
  // "things for the trip - tent, stove, torch"
  const listed = numbered ? whole.replace(/ (?=(\d{1,2}[.)]|[b-z]\)) \S)/g, '\n') : whole;
  // "mon: dentist, tue: gym"
  const text = listed.replace(NEXT_DAY, '\n').replace(/^([a-z' ]{4,40}) - (?=[^,\n]+,[^,\n]+,)/i, '$1: ');
  const list: Sentence[] = [];
  let from = 0;
  let line = true;
  const cut = (to: number): void => {
    const said = text.slice(from, to).trim();
    const bullet = line && BULLET.test(said);
    if (said && list.length < MOST_SENTENCES)
      list.push({ text: bullet ? said.replace(BULLET, '') : said, line, bullet });
  };
  for (const { index, 0: sign } of text.matchAll(END)) {
    const ends = /[.!?]/.test(sign);
    cut(ends ? index + 1 : index);
    from = index + 1;
    line = !ends;
  }
  cut(text.length);
  return list;
};

/** "Dentist appointment. It's on Thursday at 3." */
const ITS = /^it('?s| is) (?=(on|at|from) )/i;
const GENERIC =
  "((top|next|first|long|little|small|quick|other|more|last) |{lead}|things?|'s|dos?|todos?|tasks?|list|stuff|chores?|errands?|jobs?|reminders?|plans?|{i}|priorit(y|ies)|for|{some}|notes?|brain|dump|on|agenda|urgent|important|get|done|online|what|of|due|dates|deadlines?|back|off|left|days?|weeks?|this|is|if|add|time|busy|go|before|forget|anyway|new|{n}|[,.])";
const isGeneric = (t: readonly Token[]): boolean => {
  const p = new Place(new Line(t));
  while (p.eat(GENERIC));
  return p.i >= t.length;
};

interface Heading {
  to: number; // where in the text what it heads begins
  generic: boolean; // it only says that things follow: "Tomorrow:", "3 things to do:"
  under: string; // what it says of them all
  event: boolean; // it has its own time: "guests at 7: clean the kitchen, set the table"
}
/** What stands before a colon, before a dash behind a day, or "two things," at the head of a sentence. */
const headingOf = (text: string, m: Moment): Heading | null => {
  const t = tokens(text);
  const at = (divides: (x: Token, i: number) => boolean): number =>
    t.findIndex((x, i) => i > 0 && divides(x, i));
  const colon = at((x) => x.w === ':');
  const end = colon > 0 ? colon : at((x) => x.w === ',');
  if (end < 1 || end > 12) return null;
  const sign = t[end]!.w;
  if (
    sign === ',' &&
    (t[end + 1]?.kind === 'number' ||
      !t.slice(0, end).some((x) => is(x.w, '(thing|task|job|errand|chore|reminder)s')))
  )
    return null;
  let head = text.slice(t[headOf(new Line(t.slice(0, end)))]!.from, t[end]!.from).replace(/'s\b/, '');
  // "December:" is in December, "afternoon:" in the afternoon.
  if (MONTHS.has(t[end - 1]!.w) && !/\d|of/.test(t[end - 2]?.w ?? ''))
    head = head.replace(/((in|for) )?(?=\S+$)/, 'in ');
  head = head.replace(/(^|(for )?the )(?=(morning|afternoon|evening)$)/i, 'in the ');
  const { facts: f, tokens: said } = facts(head, m);
  const rest = said.filter((x) => !x.taken);
  const generic = isGeneric(rest);
  const dated = says(f);
  // "notes from the call: chase the supplier, update the roadmap", but "clean the kitchen: wipe the table, mop"
  const after = words(text.slice(t[end]!.to));
  const acts = isDoing(after) && /[,\n]/.test(text.slice(t[end]!.to)) && !isDoing(words(head));
  if (sign !== ':' && !generic) return null;
  const under = dated || f.weight ? saidBy(said.filter((x) => x.taken)).replace(/^for /, '') : '';
  return {
    to: t[end]!.to,
    generic: generic || acts,
    event: acts && !generic && !!(f.at || f.due),
    under: under || (/\b(due|deadlines?)\b/i.test(head) ? 'due' : ''),
  };
};

const words = (text: string): string[] => wordsOf(text.slice(0, 80));
/** The name of something to eat, or of what is bought along with it, and nothing else. */
export const isFood = (text: string): boolean => {
  const said = words(text.replace(/^(\d+|an?) \w+ of | x ?\d+$/i, ''));
  const food = (from: number): boolean =>
    from < said.length && phraseAt(FOOD, said, from) === said.length - from;
  // "rye bread" is bread
  return (
    food(0) ||
    (said.length < 4 &&
      !is(said[0]!, 'no|less|\\w+ing') &&
      !said.some((word) => is(word, 'needs?|is|are|has')) &&
      !isDoing(said) &&
      (food(1) || food(2)))
  );
};
/** A few words without a verb: an entry of a list rather than a task. */
const isName = (text: string): boolean => words(text).length < 6 && !/\d\s*[ap]m\b|\d:\d\d/.test(text);

export const NOTHING = /\b(nothing|yesterday)\b/i;
/** Lines take what the heading above them says; bare names under a topic, and bare food, become one list. */
export const gathered = (text: string, m: Moment): Sentence[] => {
  const all = sentences(text);
  const list: Sentence[] = [];
  let under = '';
  const join = (a: string, b: string): string => `${a.replace(/[.?!]+$/, '')}, ${b}`;
  for (let i = 0; i < all.length; i++) {
    const one = all[i]!;
    const last = list.at(-1);
    const next = all[i + 1];
    if (last && ITS.test(one.text)) {
      last.text = join(last.text, one.text.replace(ITS, ''));
      continue;
    }
    const above = one.line && next?.line === true && !one.bullet;
    if (
      above &&
      isName(one.text) &&
      (next.bullet || /^(shopping|grocer(y|ies)|food)( list)?$/i.test(one.text))
    )
      one.text += ':';
    const heading = above && one.text.endsWith(':') ? headingOf(one.text, m) : null;
    let to = i + 1;
    if (heading || isFood(one.text)) while (all[to]?.line && (heading ? isName : isFood)(all[to]!.text)) to++;
    // Where one line under it is more than a name, all of them are things to do.
    if (heading?.generic) {
      under = heading.under;
      continue;
    }
    const alone = heading || all.length < 2;
    const read = alone ? null : facts(one.text.replace(/(?<!\d\.\d+)[.!]+$/, ''), m);
    const rest = read?.tokens.filter((x) => !x.taken) ?? [];
    if (read && !read.facts.protect && isGeneric(rest)) {
      const f = read.facts;
      // "Tomorrow", alone in its line, stands above the others; so do "Right. Three things." and "Long list today."
      if (next && (/\p{L}/u.test(saidBy(rest)) || ((f.day || f.partDay) && !last))) {
        if (says(f)) under = saidBy(read.tokens.filter((x) => x.taken));
      } else if (last)
        last.text = join(last.text, one.text); // "lab report!! tues"
      else if (next) next.text = join(one.text, next.text); // "urgent!!! reply to Jo"
      continue;
    }
    const group = all.slice(i + 1, to).map((x) => x.text);
    i = to - 1;
    list.push({
      ...one,
      text: heading ? `${one.text} ${group.join(', ')}` : [one.text, ...group].join(', '),
      under,
    });
  }
  let above = '';
  for (const one of list) {
    const heading = headingOf(one.text, m);
    // "today: laundry. gym. call sam"
    if (one.line) above = heading?.generic ? heading.under : '';
    else if (!heading && one.text.split(' ').length < 5) one.under ||= above;
    if (!heading) continue;
    if (!heading.generic) {
      one.topic = true;
      continue;
    }
    if (heading.event) {
      one.text = `${one.text.slice(0, heading.to - 1)}, ${one.text.slice(heading.to)}`;
      continue;
    }
    one.text = one.text.slice(heading.to).trim();
    one.listing = true;
    one.under = `${one.under ?? ''} ${heading.under}`.trim(); // "Next week:" above "Mon - interview"
  }
  return list;
};
