// What is written out before a text is divided: second thoughts, "the same day", the month of a date, a day told by its hours.

import { closes, isDoing, thingAt, wordsFrom } from './facts.ts';
import { Line, Place } from './line.ts';
import { is, phraseIn } from './phrases.ts';
import { isTold } from './telling.ts';
import { tokens } from './tokens.ts';
import { type Calendar, dayAt, length, time } from './values.ts';
import { ATTENDED, CHORES, NOT_THERE } from './vocabulary.en.ts';
import { MONTHS } from './words.en.ts';

const SORRY = "no|wait|actually|sorry|i mean|oops|rather|scratch that|(let'?s )?make (that|it)";
const CORRECTS = new RegExp(`\\b(${SORRY})\\b`, 'i');
const SECOND = `(([,.-]|or|oh|um|uh) )*(${SORRY})( (,|-|or|oh|to|${SORRY}))*`;
const LED = 'on|at|for|by|in|until';
/** "Friday, no wait, Thursday", "2 hours actually 1", "call the bank - no, email the bank": the second one holds. */
const corrected = (text: string, m: Calendar): string => {
  if (!CORRECTS.test(text)) return text;
  const t = tokens(text);
  const line = new Line(t);
  const without = (from: number, to: number): string =>
    corrected(text.slice(0, t[from]!.from) + text.slice(t[to]!.from), m);
  let clause = 0;
  for (let i = 0; i < t.length; i++) {
    const p = new Place(line, i);
    if (i > clause && p.eat('([,-] )?(no (wait|actually|,)|wait no|scratch that)( ,)?')) {
      if (isDoing(wordsFrom(t, p.i))) return without(clause, p.i);
    }
    if (is(p.w, '[,.;\\n]|and')) clause = i + 1;
    p.eat(LED);
    const from = p.i;
    for (const read of [() => dayAt(p, m) ?? p.eat('tonight'), () => time(p), () => length(p)]) {
      p.i = from;
      if (read() === null || !p.eat(SECOND)) continue;
      const to = p.i;
      p.eat(LED);
      if (read() !== null && closes(p)) return without(from, to);
    }
  }
  return text;
};

/**
 * "order by 10 dec, collect 23rd", "January exams start 11th": a date behind a month lies in it. "A test on Tuesday and
 * an essay due the same day" says Tuesday again.
 */
const againOn = (text: string, m: Calendar): string => {
  const t = tokens(text);
  const p = new Place(new Line(t));
  let told = '';
  let end = 0; // of what is told
  let day = '';
  let month = '';
  let alone = false; // a month without a date says no more behind a comma
  while (p.i < t.length) {
    const from = p.i;
    if (day && p.eat('(the )?same day')) {
      told += text.slice(end, t[from]!.from) + day;
      end = t[p.i - 1]!.to;
      continue;
    }
    if (!dayAt(p, m)) {
      if (alone && !/\p{L}/u.test(p.w)) month = '';
      p.i++;
      continue;
    }
    const last = t[p.i - 1]!;
    day = text.slice(t[from]!.from, last.to);
    const named = t.slice(from, p.i).find((x) => MONTHS.has(x.w));
    if (named) {
      alone = p.i - from === 1 && p.w !== ':'; // "December:" stands above all that follow
      month = alone && named.w.length < 4 ? '' : named.raw; // "may need"
    } else if (month && last.kind === 'ordinal' && closes(p)) {
      const dated = `${last.raw} ${month}`;
      const on = dayAt(new Place(new Line(tokens(dated))), m);
      if (!on || on.from > m.today + 330) continue; // 31 June, or gone by
      told += text.slice(end, last.from) + dated;
      end = last.to;
    }
  }
  return told + text.slice(end);
};

/**
 * "10 standup 11 client 1 lunch 2-4 workshop": a day told by its hours. Each hour begins a thing of its own, which is
 * written out so that the clauses can be read like any others.
 */
const timetable = (text: string, m: Calendar): string => {
  if ((text.match(/\d+/g)?.length ?? 0) < 3) return text;
  const t = tokens(text);
  const line = new Line(t);
  const start = new Place(line);
  start.eat('[^:]{1,40} :');
  while (start.eat('{lead}') || dayAt(start, m));
  const hours: { from: number; thing: boolean }[] = [];
  for (let i = start.i; i < t.length; i++) {
    const p = new Place(line, i);
    p.eat('at');
    const one = time(p, true);
    if (one && p.eat('-')) time(p, true);
    if (!one || t[p.i]?.kind !== 'word' || closes(p)) continue;
    hours.push({ from: i, thing: thingAt(p) > 0 });
    i = p.i;
  }
  // It begins with an hour, and something in it is plainly attended: "6 eggs 2 milks" is no timetable.
  if (hours.length < 3 || hours[0]!.from !== start.i || !hours.some((x) => x.thing)) return text;
  const told = hours.map(({ from }, i) => {
    const end = hours[i + 1] ? t[hours[i + 1]!.from]!.from : text.length;
    return `at ${text.slice(t[from]!.from, end).replace(/^at |[\s,]+$/gi, '')}`;
  });
  return text.slice(0, t[start.i]!.from) + told.join(', ');
};

const LISTED = '(?<many>exam|final|midterm|test|essay|assignment|presentation)s|(?<one>exam)';
/** "Three exams in the next four weeks": each has its own day. */
const WEEKS = 'in|the|(within|next) {n} weeks';
/** "Exams maths 4 nov, physics 9.11. and chem on the 12th": what they all are was said once. */
export const eachNamed = (text: string, m: Calendar): string => {
  const t = tokens(text);
  const p = new Line(t).find(
    `(({n}|my|${WEEKS}( ,)?) )*(${LISTED})( (${WEEKS}|for|are|coming up|soon|[:,.-]))*`,
  );
  if (!p) return text;
  const { many, one } = p.groups;
  const week = p.eat('next week') ? ' next week' : '';
  let told = '';
  let end = t[p.i]?.from ?? text.length; // of what is told
  while (p.i < t.length) {
    const from = p.i;
    const first = dayAt(p, m) ? p.i : from; // "5 feb stats 10am"
    const behind = first > from ? '\\d\\S*|at|and|[,.;]|$' : '((is|are|due|on|by) )*{opens}';
    const said = p.eat(`[a-z]+( [a-z]+){0,2}?(?= (${behind}) )`)?.split(' ');
    const to = p.i;
    p.eat('((is|are|due|on|by)( |$))+');
    if (
      !said ||
      is(said[0], '{to}|and|week|season|period') ||
      is(said.at(-1), '{to}') ||
      isDoing(said) ||
      isTold(said, true) ||
      [ATTENDED, CHORES, NOT_THERE].some((table) => phraseIn(table, said)) ||
      (first === from && !dayAt(p, m))
    )
      break;
    const date =
      first > from
        ? ` ${text.slice(t[from]!.from, t[first - 1]!.to)}${p.sees('\\d\\S*') ? ' at' : ''}`
        : text.slice(t[to - 1]!.to, t[p.i - 1]!.to);
    told += `${text.slice(end, t[from]!.from)}${said.join(' ')} ${many ?? one}${date}${week}`;
    end = t[p.i - 1]!.to;
    if (one) break;
    // The next one begins behind a comma, or right here
    if (!p.sees('[a-z]+( [a-z]+){0,2}? {wd}')) p.eat('[^,;.]*?(?=([,;.]|and) )');
    p.eat('(([,;.]|and)( |$))+');
  }
  return text.slice(0, told ? t[p.start]!.from : end) + told + eachNamed(text.slice(end), m);
};

const FACES = /(?<!\S)[:;]-?[()DPp/](?!\S)/g;
/** "the rent's due", "her birthday's tomorrow" */
const IS = /'s (?=due\b)|(?<=day)'s (?=an? )|(?<=\b(his|her|their) \w+)'s (?=(on|tomorrow|\w+day)\b)/gi;
const SHIFT = /\b(\d[\d:]*[ap])( ?(?:-|to) ?)(\d[\d:]*[ap])\b/gi; // "7a to 7p"
export const writtenOut = (text: string, m: Calendar): string =>
  timetable(
    againOn(corrected(text.replace(FACES, '').replace(IS, ' is ').replace(SHIFT, '$1m$2$3m'), m), m),
    m,
  );
