// How much in which time: "three times a week", "2 hours a day", "for 30 days", "at most 30 minutes a day".

import type { Period } from '../types.ts';
import { closes, type Finder, tail, take } from './facts.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt, numberAt, spanAt } from './values.ts';

export const PERIODS: Record<string, Period> = {
  day: 'day',
  night: 'day',
  week: 'week',
  wk: 'week',
  month: 'month',
  year: 'year',
};

const COUNTS: Record<string, number> = { once: 1, twice: 2, thrice: 3 };
/** "3 times a week", "3x", "twice a day", "4 days a week". */
const times: Finder = (t, i, f) => {
  const word = at(t, i);
  // "x3" is read here, from x2 to x19. Anything else gives 0 and goes on to the number path below.
  let n = Object.hasOwn(COUNTS, word) ? COUNTS[word]! : +(/^x([2-9]|1\d)$/.exec(word)?.[1] ?? 0);
  let to = i + 1;
  if (!n) {
    const amount = numberAt(t, i);
    if (!amount || !Number.isInteger(amount.n) || amount.n < 1 || amount.n > 50) return 0;
    to = amount.to;
    // Of "3-4 times" the first number counts and the second is only stepped over. If no number
    // follows the joining word, `to` stays on it and the unit test below fails.
    if (at(t, to) === '-' || at(t, to) === 'to' || at(t, to) === 'or') to = numberAt(t, to + 1)?.to ?? to;
    const unit = at(t, to);
    const days = /^(?:days|nights|mornings|evenings|afternoons|sessions)$/.test(unit);
    if (!/^(?:times?|x)$/.test(unit) && !days) return 0;
    const period = periodAt(t, to + 1);
    // "4 days" alone is a length of time; only with a period behind it, as in "4 days a week",
    // does it count how often.
    if (days && !period) return 0;
    n = amount.n;
    to++;
  }
  const period = periodAt(t, to);
  if (period) {
    f.times = n;
    f.per = period;
    return take(t, i, period.to);
  }
  // "3 times this week" asks for three copies, not a rhythm. Only the count is taken, so "this
  // week" is still there to be read as a day.
  if (/^(?:this|next)$/.test(at(t, to)) && at(t, to + 1) === 'week' && n > 1 && n < 15) {
    f.copies = n;
    return take(t, i, to);
  }
  // "gym 3x, weekly"
  if (n > 1 && closes(t, to) && f.said.some((w) => w === 'weekly' || w === 'daily' || w === 'week')) {
    f.times = n;
    return take(t, i, to);
  }
  return 0;
};

/** "a week", "per day", "/wk", "each month", "weekly". */
function periodAt(t: readonly Token[], i: number): { period: Period; every: number; to: number } | null {
  const word = at(t, i);
  if (word === 'pw' || word === 'weekly') return { period: 'week', every: 1, to: i + 1 };
  // A bare unit counts only right behind "x" or "times", as in "3x week"; elsewhere "week" is just
  // a word.
  if (/^(?:day|week|month)$/.test(word) && /^(?:x|times)$/.test(at(t, i - 1)))
    return { period: word as Period, every: 1, to: i + 1 };
  if (word === 'pd' || word === 'daily') return { period: 'day', every: 1, to: i + 1 };
  if (word === 'weeknights' || word === 'weekdays') return { period: 'day', every: 1, to: i + 1 };
  if (word === 'monthly') return { period: 'month', every: 1, to: i + 1 };
  if (!/^(?:a|an|per|every|each|\/|in a)$/.test(word)) return null;
  // "single" and "other" are stepped over to reach the unit. "every other week" gives every 2,
  // "every single day" gives 1.
  const every = at(t, i + 1) === 'single' || at(t, i + 1) === 'other' ? i + 2 : i + 1;
  const unit = at(t, every);
  // An own-key check, because a plain record also answers to inherited names such as
  // "constructor".
  const period = Object.hasOwn(PERIODS, unit)
    ? PERIODS[unit]
    : /^(?:weekday|workday)$/.test(unit)
      ? 'day'
      : undefined;
  return period ? { period, every: at(t, i + 1) === 'other' ? 2 : 1, to: every + 1 } : null;
}

/** "2 hours a day", "500 words a day": the period behind an amount. */
const per: Finder = (t, i, f) => {
  const word = at(t, i);
  if (!/^(?:a|per|every|each|\/|pw|pd)$/.test(word) || f.per) return 0;
  const period = periodAt(t, i);
  // In "a day off", "a day trip" or "a week ago" the same words are no rate.
  if (
    !period ||
    /^(?:off|out|trip|planner|ahead|or|at|ago|later|away|from|before|after)$/.test(at(t, period.to))
  )
    return 0;
  // "per", "pw" and "pd" speak for themselves, as does a length already found. Behind "a" or
  // "every" an amount must stand within the seven words before: "run 5 km a day". An article will
  // do, as in "a page a day".
  let amount = f.length !== undefined || word === 'per' || word === 'pw' || word === 'pd';
  for (let k = Math.max(0, i - 7); k < i && !amount; k++)
    amount = numberAt(t, k) !== null || lengthAt(t, k) !== null || /^(?:a|an|one)$/.test(at(t, k));
  if (!amount) return 0;
  // `periodAt` returns plain "day" for "per weekday", so the last word is looked at again to keep
  // the rhythm to weekdays.
  const weekdays = /^(?:weekday|workday)$/.test(at(t, period.to - 1));
  if (weekdays) f.rhythm = { ...f.rhythm, freq: 'weekdays' };
  f.per = { period: period.period, every: period.every, at: i };
  return take(t, i, period.to);
};

/** "for 30 days", "for the next 2 weeks" beside a rhythm: how long it runs. */
const run: Finder = (t, i, f) => {
  const without = f.said[0] === 'no' || f.said[0] === 'quit'; // "no sugar for 30 days"
  if (!f.rhythm && !f.per && !without) return 0;
  // "drops 4x a day 5 days"
  const plain = f.per && f.times && t[i]!.kind === 'number';
  if (at(t, i) !== 'for' && !plain) return 0;
  let k = plain ? i : i + 1;
  while (/^(?:the|next|a whole|whole)$/.test(at(t, k))) k++;
  const span = spanAt(t, k);
  if (!span || span.n * span.unit > 1100 || (plain && !closes(t, span.to))) return 0;
  if (without && span.n * span.unit < 5) return 0;
  // Giving something up is daily unless a rhythm was already read, which stays as it is.
  if (without) f.rhythm ??= { freq: 'daily' };
  f.run = span.n * span.unit;
  return take(t, plain && at(t, i - 1) === 'next' ? i - 1 : i, span.to);
};

const MOST =
  /^(?:at most|no more than|not more than|max|maximum|limit|only|under|up to|less than|tops|max of|cap)$/;
function mostAt(t: readonly Token[], i: number): number {
  const said = tail(t, i, 3);
  // Longest first, so "max of" wins over "max". The length check matters at the end of the text,
  // where a slice of one word would otherwise pass as three.
  for (let length = 3; length > 0; length--)
    if (said.length >= length && MOST.test(said.slice(0, length).join(' '))) return length;
  return 0;
}
/** "max 3 coffees a day", but also "coffee max 3 a day": what is counted stands behind the number or before it all. */
function unitFor(t: readonly Token[], i: number, start: number, end: number): string {
  // If the period does not follow the number at once, the word between is the unit: "coffees" in
  // "max 3 coffees a day". In "drink coffee max 3 a day" it is the word before the limit,
  // "coffee".
  if (periodAt(t, i)?.to !== end) return at(t, i);
  const before = at(t, start - 1);
  return start > 1 && /^\p{L}/u.test(before) && !/^(?:to|of|it|is|but|and)$/.test(before) ? before : 'times';
}

/** "at most 2 hours of games a day", "limit YouTube to 30 minutes a day": a ceiling, which needs a period. */
const ceiling: Finder = (t, i, f) => {
  const word = at(t, i);
  const verb = /^(?:limit|cap|cut|reduce|keep|restrict|stick)$/.test(word);
  let length = verb ? 1 : mostAt(t, i);
  if (!length) return 0;
  let k = i + length;
  if (verb) {
    // The amount stands behind "to", "at" or "under".
    let to = k;
    while (to < t.length && to < k + 8 && !/^(?:to|at|under|below)$/.test(at(t, to))) to++;
    if (!/^(?:to|at|under|below)$/.test(at(t, to))) return 0;
    k = to + 1;
    // A second limiting phrase may follow the preposition, as in "limit coffee to max 3 a day"; it
    // is stepped over to reach the amount.
    const more = mostAt(t, k);
    k += more;
  }
  const behind = /^(?:max|maximum|tops|at|limit)$/.test(word) && !verb;
  let minutes = lengthAt(t, k);
  let number = minutes ? null : numberAt(t, k);
  // "30 minutes max a day" has its amount before the limiting word. Up to eight words back are
  // tried from the farthest on, so the earliest amount wins, and `k` ends on it.
  if (!minutes && !number && behind) {
    for (let back = Math.max(0, i - 8); back < i && !minutes && !number; back++) {
      minutes = lengthAt(t, back);
      number = minutes ? null : numberAt(t, back);
      k = back;
    }
  }
  const amount = minutes ?? number;
  if (!amount) return 0;
  let period: ReturnType<typeof periodAt> = null;
  let from = amount.to;
  for (; from < t.length && from < amount.to + 9 && !period; from++) period = periodAt(t, from);
  // Up to here no fact is set and no word taken, so giving up leaves everything as it was.
  if (!period) return 0;
  f.per = period;
  const unit = number ? unitFor(t, amount.to, Math.min(i, k), period.to) : 'minutes';
  f.ceiling = { most: minutes ? minutes.minutes : number!.n, unit: unit || 'times' };
  // The loop steps once more after finding the period, so it began at `from - 1`. In "limit
  // youtube to 30 minutes a day" the amount ends at 5, the period is found there, and `from` is 6.
  take(t, from - 1, period.to);
  take(t, k, at(t, amount.to) === 'of' && minutes ? amount.to + 1 : amount.to);
  if (verb) {
    take(t, i, i + 1);
    if (number) take(t, amount.to, amount.to + 1);
    let to = k - 1;
    while (to > i && !/^(?:to|at|under|below)$/.test(at(t, to))) to--;
    take(t, to, k);
    // The result points just behind the verb, because the words between it and the preposition
    // were not taken: "youtube" remains as the thing itself.
    return i + 1;
  }
  if (length && at(t, i + length) === 'of') length++;
  return take(t, i, i + length);
};

export const TIMES: readonly Finder[] = [ceiling, times];
export const PER: readonly Finder[] = [per];
export const RUN: readonly Finder[] = [run];
