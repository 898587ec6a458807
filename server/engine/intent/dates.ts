// Days, wherever they stand: "tomorrow", "Friday the 20th", "3/12", "in two weeks", "the end of next month".

import { addMonths, dayOf, dayParts, mondayOf, weekday } from '../days.ts';
import { type Finding, type Found, type Slot, sayings } from './patterns.ts';
import type { Token } from './tokens.ts';
import { numberAt, ordinalAt, spanAt } from './values.ts';
import { DAYS, FEASTS, MONTHS, WORDLIKE } from './words.en.ts';

export interface Calendar {
  today: number;
  monthFirst: boolean;
  given?: boolean; // written by a program, which means the days it names
}
/**
 * Days are whole numbers in a row, so adding 7 gives the same weekday a week later. Both ends of a
 * stretch count: next week runs from its Monday to `until`, the Friday four days on. Whether
 * `until` is there decides if a find fits the slot `{day}` or `{stretch}`.
 */
interface Day {
  from: number;
  until?: number; // the last day of a stretch
  /** How plainly it is a day: a name may belong to the thing ("Monday motivation"), a short one be a word. */
  form: 'plain' | 'name' | 'short' | 'date' | 'month' | 'feast';
  said?: number; // the weekday said with a date that falls on another
}
export type DayFound = Day & Found;

// ---- counting

const nextWeekday = (today: number, name: number): number => today + ((name - weekday(today) + 6) % 7) + 1;
/**
 * Sunday is 0 among the weekday numbers but closes the week here: Monday (1) lands 0 days after
 * `monday`, Sunday (0) lands 6 after it.
 */
const inWeek = (monday: number, name: number): number => monday + ((name + 6) % 7);
/**
 * Goes back to the first before it moves by months, so the length of the months does not matter:
 * from 31 January, one month on is 1 February.
 */
const firstOf = (day: number, months = 0): number => addMonths(day - dayParts(day).date + 1, months);
const lastOf = (day: number): number => firstOf(day, 1) - 1;

/** The next time a date comes; `year` when it was said. */
function dateOn(today: number, month: number, date: number, year?: number): number | null {
  // A year that was said is taken at its word, even if the date has gone by; callers that want
  // only coming days test for that themselves. Two digits mean this century: 27 is 2027.
  if (year !== undefined) return dayOf(year < 100 ? 2000 + year : year, month, date);
  const now = dayParts(today).year;
  // Eight years are needed for 29 February: after the one in 2096 the next is in 2104, since 2100
  // is no leap year.
  for (let y = now; y <= now + 8; y++) {
    const day = dayOf(y, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
}
/** The next day of the month with that number. */
function nextDate(today: number, date: number): number | null {
  // Three months are enough and sometimes needed. On 31 January "the 30th" has gone by, February
  // has none, and the third round finds 30 March.
  for (let ahead = 0; ahead < 3; ahead++) {
    const first = firstOf(today, ahead);
    if (first + date - 1 >= today && date <= dayParts(lastOf(first)).date) return first + date - 1;
  }
  return null;
}
/** The nth (or last: -1) of a weekday in the month that begins on `first`. */
function nthFrom(first: number, name: number, nth: number): number | null {
  if (nth < 0) return lastOf(first) - ((weekday(lastOf(first)) - name + 7) % 7);
  // Steps to the first such weekday, then on by whole weeks. In a month that begins on a Saturday
  // (6), the fourth Thursday (4) is 5 days on plus 21, the 27th. A fifth one that would fall in
  // the next month gives null.
  const day = first + ((name - weekday(first) + 7) % 7) + 7 * (nth - 1);
  return day <= lastOf(first) ? day : null;
}
/**
 * `unit` is a number of days, but 30 and 365 stand for calendar months and years: two months from
 * 5 March is 5 May, not 60 days later. A negative `n` counts back, as "before" needs.
 */
export const ahead = (base: number, { n, unit }: { n: number; unit: number }): number =>
  unit === 30 ? addMonths(base, n) : unit === 365 ? addMonths(base, n * 12) : base + n * unit;

/** Easter Sunday of a year. */
function easter(year: number): number {
  // The usual Gregorian reckoning, in whole numbers throughout. For 2024: `a` is 10, `shift` 6,
  // `moon` 4, `days` 5 and `n` 123; 123 / 31 gives month 3, and the remainder 30 plus 1 gives the
  // 31st of March.
  const a = year % 19;
  const century = Math.floor(year / 100);
  const b = year % 100;
  const shift = Math.floor((century - Math.floor((century + 8) / 25) + 1) / 3);
  const moon = (19 * a + century - Math.floor(century / 4) - shift + 15) % 30;
  const days = (32 + 2 * (century % 4) + 2 * Math.floor(b / 4) - moon - (b % 4)) % 7;
  const n = moon + days - 7 * Math.floor((a + 11 * moon + 22 * days) / 451) + 114;
  return dayOf(year, Math.floor(n / 31), (n % 31) + 1) ?? 0;
}
const thanksgiving = (year: number): number => nthFrom(dayOf(year, 11, 1) ?? 0, 4, 4) ?? 0;
/** Feasts that move from year to year. */
const MOVING = new Map<string, (year: number) => number>([
  ['easter', easter],
  ['easter sunday', easter],
  ['easter monday', (year) => easter(year) + 1],
  ['good friday', (year) => easter(year) - 2],
  ['pancake day', (year) => easter(year) - 47],
  ['thanksgiving', thanksgiving],
  ['black friday', (year) => thanksgiving(year) + 1],
]);

// ---- what a day is made of

const known =
  (table: Map<string, number>): Slot<number, Calendar> =>
  (t, i) => {
    const value = table.get(t[i]?.w ?? '');
    return value === undefined ? null : { value, to: i + 1 };
  };
const date: Slot<number, Calendar> = (t, i) => {
  const said = ordinalAt(t, i) ?? numberAt(t, i);
  // Only the range is checked, not the month: "31 April" passes here and is turned down once the
  // month is known. The remainder test keeps out 12.5.
  return said && said.n >= 1 && said.n <= 31 && said.n % 1 === 0 ? { value: said.n, to: said.to } : null;
};
/**
 * First words only, a quick way out for the many tokens that cannot begin a feast.
 */
const FEAST_WORDS = new Set([...FEASTS.keys(), ...MOVING.keys()].map((name) => name.split(' ')[0]));
const feast: Slot<(year: number) => number | null, Calendar> = (t, i) => {
  const plain = (k: number): string => (t[k]?.w ?? '').replace("'", '');
  if (!FEAST_WORDS.has(plain(i))) return null;
  // The longest name is tried first, or "easter monday" would be found as "easter" with a word
  // left over.
  for (let length = 4; length > 0; length--) {
    const name = Array.from({ length }, (_, k) => plain(i + k)).join(' ');
    const on = FEASTS.get(name);
    // A fixed feast is stored as month times 100 plus date, so 1225 is 25 December. The slot hands
    // back a function of the year, because the year is settled only in the rule.
    const value =
      on === undefined ? MOVING.get(name) : (year: number) => dayOf(year, Math.floor(on / 100), on % 100);
    if (value) return { value, to: i + length };
  }
  return null;
};
/** "3/12", "28.11.", "2026-11-25", and "28.11" where the words in front say it is a day. */
const figures: Slot<number, Calendar> = (t, i, c) => {
  const token = t[i];
  if (!token) return null;
  const led = i === 0 || /^(?:on|by|due|before|until)$/.test(t[i - 1]!.w);
  // A decimal is a day only at the start or behind one of the words above, and only with 24 to 31
  // or a single digit before the dot. "on 28.11" passes, "on 14.30" is left to be a time.
  const dotted = token.kind === 'number' && led && /^(?:2[4-9]|3[01]|\d)\.\d{1,2}$/.test(token.w);
  if (token.kind !== 'date' && !dotted) return null;
  const [a = 0, b = 0, year] = token.w.split(/[-/.]/).filter(Boolean).map(Number);
  // With a dot the day stands first. Otherwise the calendar decides where both readings are
  // possible: "3/12" is 3 December or 12 March, but "3/25" is 25 March for everyone and "25/3"
  // too.
  const monthFirst = !token.w.includes('.') && a <= 12 && (b > 12 || c.monthFirst);
  // More than 31 in front means the year leads, and then the third number, named `year`, is really
  // the date: "2026-11-25" gives 2026, 11, 25.
  const value =
    a > 31 ? dayOf(a, b, year ?? 0) : monthFirst ? dateOn(c.today, a, b, year) : dateOn(c.today, b, a, year);
  return value === null ? null : { value, to: i + 1 };
};

const BEHIND_TIME = /^(?:[ap]m|[:/%-]|h|hours?|mins?|minutes?)$/;
/**
 * The keys are the names that stand in braces in the rules below, and a rule's function gets their
 * values in the order of the braces. `to` is the place after the last token used. Some slots call
 * finders that are defined further down, which works because they run only when words are matched.
 */
const { rule, finder } = sayings<Calendar>()({
  weekday: known(DAYS),
  month: known(MONTHS),
  year: (t, i) => {
    const at = /^(?:,|in|of|-)$/.test(t[i]?.w ?? '') ? i + 1 : i;
    const said = t[at]?.kind === 'number' && /^(?:19|20|21)\d\d$/.test(t[at]!.w);
    return said ? { value: t[at]!.n, to: at + 1 } : null;
  },
  date,
  figures,
  // "last" becomes -1, which `nthFrom` counts from the end of the month. Rules that want a plain
  // date have to turn a negative number away.
  nth: (t, i) => {
    const said = t[i]?.w === 'last' ? { n: -1, to: i + 1 } : ordinalAt(t, i);
    return said && said.n <= 31 ? { value: said.n, to: said.to } : null;
  },
  '3rd': (t, i, c) => {
    const said = t[i]?.kind === 'ordinal' && t[i]!.n <= 31 ? t[i]! : null;
    // "January exams start 11th": a month named before says which.
    for (let k = i - 1; said && k >= 0 && k > i - 6; k--) {
      // Goes back over at most five tokens. Words under four letters and those already taken are
      // skipped.
      const month = t[k]!.taken || t[k]!.raw.length < 4 ? undefined : MONTHS.get(t[k]!.raw.toLowerCase());
      // March and May are left out, as both are ordinary words too.
      const day = month === undefined || month === 3 || month === 5 ? null : dateOn(c.today, month, said.n);
      // A date nearly a year off is one that has just gone by. On 20 January, "January exams start
      // 11th" does not mean next January, so the search goes on and may end at 11 February.
      if (day !== null && day < c.today + 330) return { value: day, to: i + 1 };
    }
    const value = said && nextDate(c.today, said.n);
    return value === null ? null : { value, to: i + 1 };
  },
  span: (t, i) => {
    const said = spanAt(t, i);
    return said && { value: said, to: said.to };
  },
  feast,
  /** Its first day: "December", "next month". */
  'a month': (t, i, c) => {
    const said = aMonth(t, i, c);
    return said && { value: said.first, to: said.to };
  },
  /** A date behind the name of a day: "Friday 20" where it is one. */
  dated: (t, i, c) => {
    const day = dateIn(t, i, c);
    if (day) return { value: day, to: day.to };
    const bare =
      t[i]?.kind === 'number' && !t[i]!.tight && !BEHIND_TIME.test(t[i + 1]?.w ?? '') ? t[i]!.n : 0;
    // Up to 12 the number is more likely an hour, so it is not tried as a date at all.
    const from = bare > 12 && bare <= 31 && bare % 1 === 0 ? nextDate(c.today, bare) : null;
    // From 24 on it cannot be an hour. From 13 to 23 it could be, so the weekday in front has to
    // agree: "Friday 20" is a date only if the next 20th is a Friday.
    const sure = from !== null && (bare > 23 || weekday(from) === DAYS.get(t[i - 1]?.w ?? ''));
    return sure ? { value: { from, form: 'date' }, to: i + 1 } : null;
  },
  day: (t, i, c) => {
    const day = namedIn(t, i, c);
    return day && day.until === undefined ? { value: day, to: day.to } : null;
  },
  stretch: (t, i, c) => {
    const day = namedIn(t, i, c);
    return day?.until === undefined ? null : { value: day, to: day.to };
  },
});

// ---- ways to say a day

const plain = (from: number, until?: number): Day => ({
  from,
  ...(until === undefined ? {} : { until }),
  form: 'plain',
});
/**
 * Passes null through, so that a rule can hand over the result of a lookup without a test of its
 * own.
 */
const dated = (from: number | null, until?: number): Day | null =>
  from === null ? null : { ...plain(from, until), form: 'date' };
const coming = (c: Calendar, day: number | null): Day | null =>
  day === null || day < c.today ? null : plain(day);
/**
 * Never before today: "this Monday" said on a Wednesday is the Monday to come. Said on a Friday,
 * "this Friday" is today, while a bare "Friday" goes through `nextWeekday` and is a week away.
 */
const inside = (monday: number, name: number, today: number): Day => {
  const day = inWeek(monday, name);
  return plain(day < today ? day + 7 : day);
};
const week = (c: Calendar, weeks = 0): number => mondayOf(c.today) + 7 * weeks;
/** The last working day of a week, or its Sunday once that has gone. */
const endOfWeek = (c: Calendar): number => (week(c) + 4 >= c.today ? week(c) + 4 : week(c) + 6);
/**
 * Without a year, a month before the current one belongs to next year. The current one starts from
 * today: on 10 March, "March" is the 10th to the 31st and "February" is next year's.
 */
const monthOf = (c: Calendar, month: number, year?: number): Day | null => {
  const now = dayParts(c.today);
  const first = dayOf(year ?? (month < now.month ? now.year + 1 : now.year), month, 1);
  return first === null || lastOf(first) < c.today
    ? null
    : { from: Math.max(first, c.today), until: lastOf(first), form: 'month' };
};
/**
 * Null only for a year that is over. The rules for this year and the next count on that when they
 * use the result without a test.
 */
const yearOf = (c: Calendar, year: number): Day | null => {
  const [first, last] = [dayOf(year, 1, 1), dayOf(year, 12, 31)];
  return first === null || last === null || last < c.today
    ? null
    : { from: Math.max(first, c.today), until: last, form: 'month' };
};
const thisYear = (c: Calendar): number => dayParts(c.today).year;

const aMonth: Finding<{ first: number }, Calendar> = finder([
  rule('{month} {year}?', (c, month, year) => {
    // `monthOf` may start at today, so `firstOf` goes back to the 1st; otherwise "the first Monday
    // of March", said on the 10th, would be counted from the 10th.
    const named = monthOf(c, month, year);
    return named && { first: firstOf(named.from) };
  }),
  rule('next month', (c) => ({ first: firstOf(c.today, 1) })),
  rule('the|this? month', (c) => ({ first: firstOf(c.today) })),
]);
const DATES = [
  rule('{figures}', (_, day) => dated(day)),
  rule('the? {date} day? -? of? {month} {year}?', (c, n, month, year) =>
    dated(dateOn(c.today, month, n, year)),
  ),
  rule('{month} .|,? the? {date} !am|pm|:|% {year}?', (c, month, n, year) =>
    dated(dateOn(c.today, month, n, year)),
  ),
  rule('{3rd} !of|day|hand', (_, from): Day => ({ from, form: 'short' })),
  rule('the {3rd} !of|hand', (_, day) => dated(day)),
  rule('the {nth} !of|hand', (c, n) => (n < 0 ? null : dated(nextDate(c.today, n)))),
  rule('the? {3rd} of the|this? month', (_, day) => dated(day)),
  rule('the? {nth} of next month', (c, n) => (n < 0 ? null : dated(firstOf(c.today, 1) + n - 1))),
  rule('{date} -|to|until|and {date} of? {month} {year}?', (c, a, b, month, year) => {
    // The end is looked up and the start counted back from it, which keeps both in one month. For
    // "3 to 5 March" that is two days back. Once the 3rd has gone by, nothing is found.
    const last = dateOn(c.today, month, b, year);
    return last === null || b <= a || last - b + a < c.today ? null : dated(last - b + a, last);
  }),
  rule('{month} {date} -|to {date}', (c, month, a, b) => {
    const first = dateOn(c.today, month, a);
    return first === null || b <= a ? null : dated(first, first + b - a);
  }),
];
/**
 * The finders build on each other: this one knows dates alone, `namedIn` adds names and stretches,
 * and `find` adds what is counted from them. A slot may use only a finder whose rules do not lead
 * back to that slot, or matching would never end.
 */
const dateIn: Finding<Day, Calendar> = finder(DATES);

const NAMED = [
  ...DATES,
  rule('today|eod|(later today)|(end of day)|(end of the day)|(the end of the day)|(end of today)', (c) =>
    plain(c.today),
  ),
  rule('tomorrow|(end of tomorrow)', (c) => plain(c.today + 1)),
  rule('tomorrow week', (c) => plain(c.today + 8)),
  rule('overmorrow|(day after tomorrow)|(the day after tomorrow)', (c) => plain(c.today + 2)),
  rule('{weekday}', (c, name): Day => ({ from: nextWeekday(c.today, name), form: 'name' })),
  rule('coming|upcoming|(this coming)|(next upcoming) {weekday}', (c, name) =>
    plain(nextWeekday(c.today, name)),
  ),
  rule('this {weekday}', (c, name) => inside(week(c), name, c.today)),
  rule('{weekday} of? this week', (c, name) => inside(week(c), name, c.today)),
  rule('next|following {weekday}', (c, name) => plain(inWeek(week(c, 1), name))),
  rule('{weekday} of? next week', (c, name) => plain(inWeek(week(c, 1), name))),
  rule('{weekday} week|(after next) !of', (c, name) => plain(nextWeekday(c.today, name) + 7)),
  rule('{weekday} in? {span} (from now)|(from today)?', (c, name, span) =>
    span.unit === 7 ? plain(inWeek(week(c, span.n), name)) : null,
  ),
  rule(
    '{weekday} ,? {dated}',
    (_, name, day): Day =>
      weekday(day.from) === name ? { ...day, form: 'date' } : { ...day, form: 'date', said: name },
  ),
  rule('the? {nth} {weekday} of|in {a month}', (c, nth, name, first) => {
    // A day that has gone by is dropped, not moved on: the month was named, so another month would
    // be wrong.
    const day = nthFrom(first, name, nth);
    return day === null || day < c.today ? null : dated(day);
  }),
  rule('{feast} {year}?', (c, on, year): Day | null => {
    const day = on(year ?? thisYear(c));
    // Without a year, a feast that is over moves to the next one: "easter" said in May is next
    // year's. With a year it stays put, and a past one gives null.
    const from = day !== null && day < c.today && year === undefined ? on(thisYear(c) + 1) : day;
    return from === null || from < c.today ? null : { from, form: 'feast' };
  }),
  // stretches
  rule('this|current week', (c) => plain(c.today, week(c) + 6)),
  rule('next|following|coming|(the following)|(the coming) week', (c) => plain(week(c, 1), week(c, 1) + 4)),
  rule('the? week after next', (c) => plain(week(c, 2), week(c, 2) + 4)),
  rule('the|this|(this coming) weekend !of', (c) => plain(Math.max(week(c) + 5, c.today), week(c) + 6)),
  rule(
    '<!the|this|next weekend !of',
    (c): Day => ({
      from: Math.max(week(c) + 5, c.today),
      until: week(c) + 6,
      form: 'name',
    }),
  ),
  rule('next|(the following) weekend', (c) => plain(week(c, 1) + 5, week(c, 1) + 6)),
  rule('the? weekend after next', (c) => plain(week(c, 2) + 5, week(c, 2) + 6)),
  rule('this|current month', (c) => plain(c.today, lastOf(c.today))),
  rule('next month', (c) => plain(firstOf(c.today, 1), lastOf(firstOf(c.today, 1)))),
  rule('this|current year', (c): Day => ({ ...yearOf(c, thisYear(c))!, form: 'plain' })),
  rule('next year', (c): Day => ({ ...yearOf(c, thisYear(c) + 1)!, form: 'plain' })),
  rule('{month} {year}?', (c, month, year) => monthOf(c, month, year)),
  // "this may take longer"
  rule('this|next {month}', (c, month) => (month === 3 || month === 5 ? null : monthOf(c, month))),
  rule('<in|during|by|before|until {year}', (c, year) => yearOf(c, year)),
  // the end of them
  rule('eow|(end of week)|(the end of the week)|(end of the week)|(end of this week)', (c) =>
    plain(endOfWeek(c)),
  ),
  rule('eom|(end of month)|(the end of month)', (c) => plain(lastOf(c.today))),
  rule('the? end|(last day) of {a month}', (_, first) => plain(lastOf(first))),
  rule('the? end of the? year', (c) => plain(yearOf(c, thisYear(c))!.until!)),
];
/**
 * What `{day}` and `{stretch}` can hold. Counted days are not among them, so "two days after"
 * takes a named day or a date, not another counted one.
 */
const namedIn: Finding<Day, Calendar> = finder(NAMED);

/** What is counted from another day, or a part of a longer time. */
const find = finder<Day>([
  ...NAMED,
  rule('in {span} time|(from now)|(from today)?', (c, span) => plain(ahead(c.today, span))),
  rule('{span} from now|today', (c, span) => plain(ahead(c.today, span))),
  rule('{span} from|after {day}', (c, span, day) => coming(c, ahead(day.from, span))),
  rule('{span} before {day}', (c, span, day) => coming(c, ahead(day.from, { ...span, n: -span.n }))),
  rule('{span} on {day}', (_, span, day) => (span.unit === 7 ? plain(day.from + 7 * span.n) : null)),
  rule('<!the|this|next|per|every|each week on? {day}', (_, day) =>
    day.form === 'date' ? null : plain(day.from + 7),
  ),
  rule('the weekend of {day}', (_, day) => plain(mondayOf(day.from) + 5, mondayOf(day.from) + 6)),
  rule('the? end|(last day) of the? {stretch}', (_, { from, until = from }) => plain(until)),
  rule('the? early|start|beginning -? in|of? {stretch}', (_, whole) =>
    plain(whole.from, whole.from + third(whole)),
  ),
  rule('the? mid|middle -? of? {stretch}', (_, whole) =>
    plain(whole.from + third(whole), whole.until! - third(whole)),
  ),
  rule('late -? in|of? {stretch}', (_, whole) => plain(whole.until! - third(whole), whole.until)),
  rule('later -? {stretch}', (_, whole) => plain(whole.from, whole.until)),
]);
/**
 * Rounded down, and the parts share their edge days. Next week, Monday to Friday, has a third of
 * 1: early is Monday and Tuesday, the middle Tuesday to Thursday, late Thursday and Friday.
 */
const third = ({ from, until = from }: Day): number => Math.floor((until - from) / 3);

/** The day at a place in the words, and where it ends. */
export function dayAt(t: readonly Token[], i: number, c: Calendar): DayFound | null {
  const day = t[i]?.taken ? null : find(t, i, c);
  // Only a bare name is weakened to `short`; with a word that settles it, such as "next", the form
  // is already `plain` and stays so.
  return day && (WORDLIKE.has(t[i]!.w) && day.form === 'name' ? { ...day, form: 'short' } : day);
}
