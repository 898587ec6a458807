// A text divided where nobody could doubt it: lines, semicolons, ends of sentences, bullets, and headings above them.

import { type DayFound, dayAt } from './dates.ts';
import { isDoing } from './facts.ts';
import { facts, type Moment } from './interpret.ts';
import { opening, phraseAt, words } from './phrases.ts';
import { type Token, tokens } from './tokens.ts';
import { at } from './values.ts';
import { FOOD } from './vocabulary.en.ts';

export interface Sentence {
  text: string;
  line: boolean; // it begins a line
  bullet?: boolean;
  day?: number | null; // the day of the heading it stands under
}

const ABBREVIATION =
  /(?:^|[\s(])(?:dr|mr|mrs|ms|prof|st|no|vs|etc|approx|dept|ext|inc|ltd|jr|sr|eg|ie|e\.g|i\.e|ca|tel|nr|p|pp|ch|vol)$/i;
const SHORT_DAY =
  /(?:^|\s)(?:mon|tues?|wed|thurs?|fri|sat|sun|jan|feb|mar|apr|jun|jul|aug|sept?|oct|nov|dec)$/i;
const DATED = /^\s*(?:\d|jan|feb|m[aä]r|apr|ma[iy]|jun|jul|aug|sep|o[ck]t|nov|de[cz])/i;
const AFTER_DAY = /^\s*(?:\d|(?:at|on|by|from|um|noon|half)\b)/i;
const BULLET = /^(?:[-*•·–+]|\[[ xX]?\]|\d{1,2}[.)]|☐|□)\s+/;

/** "1. email prof 2. print notes" is a list that lost its lines. */
function lined(text: string): string {
  if (!/^1[.)] /.test(text)) return text;
  let said = text;
  for (let n = 2; n < 20; n++) {
    const next = Math.max(said.indexOf(` ${n}. `), said.indexOf(` ${n}) `));
    if (next < 0) break;
    said = `${said.slice(0, next)}\n${said.slice(next + 1)}`;
  }
  return said;
}

/** Pieces that a line break, a semicolon or the end of a sentence divides. */
export function sentences(whole: string): Sentence[] {
  const text = lined(whole);
  const list: Sentence[] = [];
  let from = 0;
  let line = true;
  const cut = (to: number, next: number): void => {
    const said = text.slice(from, to).trim();
    const bullet = line && BULLET.test(said);
    if (said)
      list.push({ text: bullet ? said.replace(BULLET, '') : said, line, ...(bullet ? { bullet } : {}) });
    from = next;
  };
  for (let i = 0; i < text.length && list.length < 80; i++) {
    const c = text[i]!;
    if (c === '\n' || c === ';' || c === '•' || c === '·') {
      cut(i, i + 1);
      line = c !== ';';
    } else if ((c === '.' || c === '!' || c === '?') && /[\s)"']/.test(text[i + 1] ?? ' ')) {
      const before = text.slice(Math.max(from, i - 10), i);
      // "gym 7. work 9 to 5": a number ends a sentence too, unless it numbers a line or a day.
      const number = /(?:^|\s)\d{1,2}(?:\.\d{1,2})?$/.test(before);
      const counts =
        number &&
        (/\.\d+$/.test(before) ||
          /^\s*\S+$/.test(text.slice(from, i)) ||
          DATED.test(text.slice(i + 1, i + 6)));
      const day = SHORT_DAY.test(before) && AFTER_DAY.test(text.slice(i + 1, i + 8));
      const short = ABBREVIATION.test(before) || day || counts || /(?:^|\s)\p{L}$/u.test(before);
      if (c === '.' && short && i < text.length - 1) continue;
      cut(i + 1, i + 1);
      line = false;
    }
  }
  cut(text.length, text.length);
  return list;
}

const GENERIC = words(
  'things|thing|to|do|dos|todo|todos|task|tasks|list|stuff|chore|chores|errand|errands|reminder|' +
    'reminders|plan|plans|need|must|priority|priorities|and|for|my|the|a|note|notes|also|quick|brain|' +
    'dump|misc|on|i|have|agenda|schedule|now|later|urgent|important|get|done|remember|ok|so|what|of|' +
    'due|dates|deadlines|upcoming|back|off|only|day|this|is|could|can|want|maybe|if|time|optional',
);

const SHOPPING = /^(?:shopping|grocery|groceries|food)(?: list)?$/i;

/** A sentence that only says more about the one before it. */
const IT = new RegExp(
  `${
    opening(
      "it(?:'s| is|s)? (?:due|on|at|by|only|about|around|a |in |should|will|takes|needs|starts|ends|for)|it'?ll |takes |should take |due ",
      '(?:probably|about|around|maybe) \\d|(?:at )?\\d{1,2}(?:[:.]\\d\\d)? ?(?:ish|am|pm)?[.!]*$',
      // "Forgot mum's present. Buy today!"
      '(?:buy|do|send|pay|get|book|finish|call|return)(?: (?:it|them|this))?(?: (?:today|tomorrow|tonight|asap|now|(?:by|on|before) .{1,30}))?[.!]*$',
    ).source
  }`,
  'i',
);

export interface Heading {
  day: number | null;
  generic: boolean; // it only says that things follow: "Tomorrow:", "3 things to do:"
  to: number; // the word behind the colon
  rhythm?: string; // "Daily:", "Every morning:"
  week?: DayFound; // "This week:", "Weekend:"
}
/** What stands before a colon at the head of a sentence. */
export function headingOf(t: readonly Token[], m: Moment): Heading | null {
  const colon = t.findIndex(
    (x, i) => i > 0 && (x.w === ':' || (x.w === '-' && !x.tight && !t[i + 1]?.tight)),
  );
  if (colon < 1 || colon > 7) return null;
  const said = t
    .slice(0, colon)
    .map((x) => x.w)
    .join(' ');
  if (
    /^(?:daily|weekly|monthly|(?:every|each) (?:day|week|month|morning|evening|night|weekday|\w+day))$/.test(
      said,
    ) &&
    t[colon]!.w === ':'
  )
    return { day: null, generic: true, to: colon + 1, rhythm: said };
  let day: number | null = null;
  let week: DayFound | undefined;
  let generic = true;
  for (let i = 0; i < colon; i++) {
    const found: DayFound | null = day === null ? dayAt(t, i, m) : null;
    if (found && found.to <= colon) {
      if (found.until === undefined) day = found.from;
      else week = found;
      i = found.to - 1;
    } else if (!GENERIC.has(at(t, i)) && t[i]!.kind !== 'number') generic = false;
  }
  if (t[colon]!.w === '-' && ((day === null && !week) || !generic)) return null;
  return { day, generic, to: colon + 1, ...(week ? { week } : {}) };
}

/** Lines under a heading take its day; bare names under a topic, and bare food, become one list. */
export function gathered(text: string, m: Moment): Sentence[] {
  const all = sentences(text);
  const list: Sentence[] = [];
  let day: number | null = null;
  for (let i = 0; i < all.length; i++) {
    const one = all[i]!;
    const last = list.at(-1);
    if (last && !one.line && IT.test(one.text)) {
      // "The tax return. It's due on the 31st."
      last.text = `${last.text.replace(/[.!?]+$/, '')}, ${one.text}`;
      continue;
    }
    const next = all[i + 1];
    const lists = one.line && next?.line && !next.bullet;
    if (lists && !one.text.endsWith(':') && tokens(one.text).every((x) => GENERIC.has(x.w))) continue;
    const above =
      !one.bullet && isName(one.text) && (next?.bullet === true || (lists && SHOPPING.test(one.text)));
    if (above && !one.text.endsWith(':')) one.text += ':';
    const heading = one.line && next && /:$/.test(one.text) ? headingOf(tokens(one.text), m) : null;
    if (heading?.generic) {
      day = heading.day;
      continue;
    }
    const found = heading || one.bullet ? null : facts(one.text, m);
    if (found && !found.title.whole && !found.facts.protect && all.length > 1 && one.text.length < 100) {
      // "Tomorrow", alone in its line, stands above the others; "lab report!! tues", "urgent!!! reply to Jo" are one.
      const said = one.text.replace(/[.?]+$/, '');
      const above = next && ((one.line && next.line) || !last) ? found.facts.day : undefined;
      if (above && above.until === undefined) day = above.from;
      else if (last && !(one.line && next)) last.text = `${last.text.replace(/[.?]+$/, '')}, ${said}`;
      else if (next) next.text = `${said}, ${next.text}`;
      continue;
    }
    const group = [one.text];
    const belongs = heading ? isName : isFood;
    if (heading || isFood(one.text)) {
      const dated = (text: string): boolean => {
        const f = facts(text, m).facts;
        return f.day !== undefined || f.due !== undefined;
      };
      while (all[i + 1]?.line && belongs(all[i + 1]!.text) && !dated(all[i + 1]!.text) && group.length < 40)
        group.push(all[++i]!.text);
    }
    const joined = heading ? `${group[0]} ${group.slice(1).join(', ')}` : group.join(', ');
    list.push({ ...one, text: joined.trim(), day });
  }
  return list;
}
const isFood = (text: string): boolean => {
  const said = tokens(text.slice(0, 60)).map((x) => x.w);
  return said.length > 0 && phraseAt(FOOD, said, 0) === said.length;
};
/** A few words without a verb: an entry of a list rather than a task. */
const isName = (text: string): boolean => {
  const said = tokens(text.slice(0, 80)).map((x) => x.w);
  return (
    said.length < 6 &&
    !text.endsWith(':') &&
    !(said.length > 1 && isDoing(said)) &&
    !/\d\s*[ap]m\b|\d:\d\d/.test(text)
  );
};
