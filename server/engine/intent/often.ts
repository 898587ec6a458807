// How often: "every other Tuesday", "three times a week", "2 hours a day", "daily", "Mondays", "for 30 days", and
// how much at most.

import type { Recurrence } from '../types.ts';
import { type Facts, type Finder, fact, noting, type Rate, rateAt, take } from './facts.ts';
import { numberAt } from './values.ts';

type Said = Partial<Facts>;
/**
 * Days count from Sunday as 0. All seven become daily and Monday to Friday becomes weekdays, so
 * that later checks on `freq` see one form for one rhythm. The weekdays test compares the joined
 * list, so the same five days in another order stay weekly.
 */
const weekly = (days: number[], interval = 1): Recurrence => {
  if (days.length === 7) return { freq: 'daily' };
  if (days.join() === '1,2,3,4,5') return { freq: 'weekdays' };
  return { freq: 'weekly', ...(interval > 1 ? { interval } : {}), days };
};
const every = (freq: Recurrence['freq'], interval = 1): Recurrence =>
  interval > 1 ? { freq, interval } : { freq };
/** Whatever was known of the rhythm stays, unless this says otherwise. */
const rhythm = (f: Facts, more: Recurrence): Said => ({ rhythm: { ...f.rhythm, ...more } });
/**
 * The merge keeps what the rhythm already held. A `monthDay` of -1 is the last day of the month,
 * and an `nth` of -1 the last such weekday.
 */
const monthly = (f: Facts, more: Partial<Recurrence>): Said => rhythm(f, { freq: 'monthly', ...more });
/**
 * Leaves `rhythm` alone: `rateOf` derives the recurrence from `per` when no rhythm is set. "twice
 * a week" thus ends as weekly with 2 occurrences per week.
 */
const often = (times: number, per: Rate): Said => ({ times, per });

/**
 * A range counts by its lower number: "3 to 4 times a week" is 3. A count with no period behind it
 * needs "week", "weekly" or "daily" elsewhere in the clause. Before "this week" or "next week" it
 * means separate copies, from 2 to 14, and no rhythm.
 */
const times = noting([
  fact('{n} times|time|x {rate}', (_, { n }, per) => often(n, per)),
  fact('{n} -|to|or {n} times|x {rate}', (_, { n }, _more, per) => often(n, per)),
  fact('{n} days|nights|mornings|evenings|afternoons|sessions {rate}', (_, { n }, per) => often(n, per)),
  fact('once {rate}', (_, per) => often(1, per)),
  fact('twice {rate}', (_, per) => often(2, per)),
  fact('thrice {rate}', (_, per) => often(3, per)),
  // "gym 3x, weekly"
  fact('{n} times|x {end}', (f, { n }) =>
    f.said.some((w) => /^(?:week|weekly|daily)$/.test(w)) ? { times: n } : null,
  ),
  fact('twice {end}', (f) => (f.said.some((w) => /^(?:week|weekly|daily)$/.test(w)) ? { times: 2 } : null)),
  fact('{n} times|x >(this week)|(next week)', (_, { n }) => (n > 1 && n < 15 ? { copies: n } : null)),
  fact('twice >(this week)|(next week)', () => ({ copies: 2 })),
]);

/**
 * Hours become a count per day: "every 8 hours" is 24 / 8 = 3 times a day, and "every 72 hours"
 * rounds to 0 and is raised to 1. The other gaps become an interval, which `rateOf` turns into a
 * rate: "every 10 days" is 30 / 10 = 3 a month.
 */
const named = noting([
  fact('on? every|each {weekdays}', (f, { days }) => rhythm(f, weekly(days))),
  fact('on? every other|second {weekdays}', (f, { days }) => rhythm(f, weekly(days, 2))),
  fact('on? every? the? {ordinal} {weekdays} of|in? every|each|a month', (f, { n }, { days }) =>
    monthly(f, { days, nth: n }),
  ),
  fact('on? every the? {ordinal} {weekdays} of the month', (f, { n }, { days }) =>
    monthly(f, { days, nth: n }),
  ),
  fact('on? every? the? last {weekdays} of|in? every|each|a month', (f, { days }) =>
    monthly(f, { days, nth: -1 }),
  ),
  fact('on? every the? last {weekdays} of the month', (f, { days }) => monthly(f, { days, nth: -1 })),
  fact('on? the? {ordinal} of? every|each|a month', (f, { n }) => monthly(f, { monthDay: n })),
  fact('every {ordinal} (of the month)? {end}', (f, { n }) => monthly(f, { monthDay: n })),
  fact('at|on? the? end|(last day) of every|each month', (f) => monthly(f, { monthDay: -1 })),
  fact('every|each {n} days|nights', (f, { n }) => rhythm(f, every('interval', n))),
  fact('every {n} weeks', (f, { n }) => rhythm(f, every('weekly', n))),
  fact('every {n} months', (f, { n }) => rhythm(f, every('monthly', n))),
  fact('every {n} hours', (_, { n }) => often(Math.max(1, Math.round(24 / n)), { period: 'day', every: 1 })),
  fact('every other day|night', (f) => rhythm(f, every('interval', 2))),
  fact('every other week|(second week)|fortnight', (f) => rhythm(f, every('weekly', 2))),
  fact('every other|second month', (f) => rhythm(f, every('monthly', 2))),
  fact('at? the? end of every day', (f) => ({ ...rhythm(f, every('daily')), part: f.part ?? 'evening' })),
  fact('every|each single|damn|bloody? day', (f) => rhythm(f, every('daily'))),
  fact('every|each single? >morning|afternoon|evening|lunchtime|night', (f) => rhythm(f, every('daily'))),
  fact('every|each weekday|workday|weeknight|(work day)|(school day)|(working day)|(school night)', (f) =>
    rhythm(f, every('weekdays')),
  ),
  fact('every|each weekend', (f) => rhythm(f, weekly([0, 6]))),
  fact('every|each week', (f) => rhythm(f, every('weekly'))),
  fact('every|each fortnight', (f) => rhythm(f, every('weekly', 2))),
  fact('every|each month', (f) => rhythm(f, every('monthly'))),
  fact('every|each year', (f) => rhythm(f, every('yearly'))),
]);

/** "2 hours a day", "500 words a day": the period behind an amount. */
const per: Finder = (t, i, f) => {
  // The first period found stays: once `ceiling` or `times` has set `f.per`, nothing more is read
  // here.
  const found = /^(?:a|per|every|each|\/|pw|pd)$/.test(t[i]!.w) && !f.per ? rateAt(t, i, null) : null;
  if (!found || NO_RATE.test(t[found.to]?.w ?? '')) return 0;
  // Looks back over at most seven words for a figure, an article or a number in words, so "500
  // words a day" has its amount.
  const amount = t
    .slice(Math.max(0, i - 7), i)
    .some((x, k, said) => x.kind === 'number' || /^(?:an?|one)$/.test(x.w) || numberAt(said, k) !== null);
  // With no amount nearby, a length already known will do, or an opener that can only mean a rate:
  // "per", "pw" or "pd". A bare "a week" is not enough.
  if (!amount && f.length === undefined && !/^p/.test(t[i]!.w)) return 0;
  f.per = { period: found.period, every: found.every, at: i };
  // `rateOf` prefers `rhythm` to `per`, so "2 hours a weekday" must set it here, or it would run
  // on all seven days.
  if (/^(?:weekday|workday)$/.test(t[found.to - 1]!.w)) f.rhythm = { ...f.rhythm, freq: 'weekdays' };
  return take(t, i, found.to);
};
/**
 * Behind a period these make it a span, a point in time or a name: "a week ago", "a day or two",
 * "a day trip".
 */
const NO_RATE = /^(?:off|out|trip|planner|ahead|or|at|ago|later|away|from|before|after)$/;

/**
 * Only an absent or weekly rhythm gives way; a daily or monthly one stays as it was. Days survive
 * the merge: Tuesdays with "biweekly" become every second Tuesday.
 */
const adverb =
  (freq: Recurrence): ((f: Facts) => Said | null) =>
  (f) =>
    f.rhythm && f.rhythm.freq !== 'weekly' ? null : rhythm(f, freq);
/**
 * The rhythms that "except" can take days from. "daily except Sundays" leaves 1 to 6 and becomes
 * weekly on those six days.
 */
const REST = /^(?:daily|weekdays)$/;
/**
 * A single weekday is a rhythm only where something else says so, such as a weekly rhythm that has
 * no days yet; otherwise "Tuesday" is left as a date. "mornings" adds a daily rhythm only if no
 * count or rhythm is known, so "3 times a week in the mornings" stays at three.
 */
const adverbs = noting([
  // "the weekly report" and "weekly report due Friday" are one report.
  fact('<!the|my|this|our|a|his|her daily|nightly|everyday', adverb(every('daily'))),
  fact('<!the|my|this|our|a|his|her on|at? weekly {end}', adverb(every('weekly'))),
  fact('<!the|my|this|our|a|his|her fortnightly|biweekly {end}', adverb(every('weekly', 2))),
  fact('<!the|my|this|our|a|his|her monthly {end}', adverb(every('monthly'))),
  fact('<!the|my|this|our|a|his|her yearly|annually {end}', adverb(every('yearly'))),
  fact('on|at? weekdays|weeknights', adverb(every('weekdays'))),
  fact('on|at? weekends', adverb(weekly([0, 6]))),
  fact('on|in? the? mornings {end}', (f) => ({
    part: 'morning',
    ...(f.times || f.rhythm ? {} : rhythm(f, every('daily'))),
  })),
  fact('on|in? the? afternoons {end}', (f) => ({
    part: 'afternoon',
    ...(f.times || f.rhythm ? {} : rhythm(f, every('daily'))),
  })),
  fact('on|in? the? evenings {end}', (f) => ({
    part: 'evening',
    ...(f.times || f.rhythm ? {} : rhythm(f, every('daily'))),
  })),
  fact('except on|for? {weekdays}', (f, { days }) =>
    f.rhythm && REST.test(f.rhythm.freq)
      ? {
          rhythm: weekly(
            (f.rhythm.freq === 'daily' ? [0, 1, 2, 3, 4, 5, 6] : [1, 2, 3, 4, 5]).filter(
              (d) => !days.includes(d),
            ),
          ),
        }
      : null,
  ),
  // "Mondays and Thursdays", "friday nights", "Mon-Fri 9-5", "every other week on Tuesday"
  fact('on? {weekdays} {end}', (f, { days, many }) =>
    many ? rhythm(f, weekly(days, f.rhythm?.interval)) : null,
  ),
  fact('on? {weekdays}', (f, { days }) =>
    f.rhythm?.freq === 'weekly' && !f.rhythm.days ? rhythm(f, weekly(days, f.rhythm.interval)) : null,
  ),
  fact('on? {weekdays} >mornings|afternoons|evenings|nights', (f, { days }) => rhythm(f, weekly(days))),
  fact('{weekdays} >{time}', (f, { days }) => (days.length === 5 ? rhythm(f, weekly(days)) : null)),
  fact('<am|pm {weekdays}', (f, { days }) => (days.length === 5 ? rhythm(f, weekly(days)) : null)),
  // how a timetable writes days
  fact('mwf|(m / w / f)', (f) => rhythm(f, weekly([1, 3, 5]))),
  fact('tth|tuth|(t / th)', (f) => rhythm(f, weekly([2, 4]))),
  // "monthly on the 15th"
  fact('on? the? {ordinal} {end}', (f, { n }) =>
    f.rhythm?.freq === 'monthly' && !f.rhythm.monthDay && !f.rhythm.nth ? monthly(f, { monthDay: n }) : null,
  ),
]);

/** "for 30 days", "for the next 2 weeks": how long a rhythm runs. */
const run = noting([
  fact('for the? next|whole? {span}', (f, { n, unit }) => {
    // A span alone is no rhythm, so this relies on `rhythm` or `per` having been set by the
    // finders that come earlier in `OFTEN`.
    if (f.rhythm || f.per) return { run: n * unit };
    // "no sugar for 30 days"
    return /^(?:no|quit)$/.test(f.said[0]!) && n * unit > 4
      ? { run: n * unit, rhythm: every('daily') }
      : null;
  }),
  fact('{span} {end}', (f, { n, unit }) => (f.per ? { run: n * unit } : null)),
]);

/**
 * "only" and "under" are common in other senses, which is why each rule using this list also
 * demands a rate.
 */
const MOST =
  '(at most)|(no more than)|(not more than)|max|(max of)|maximum|limit|only|under|(up to)|(less than)|cap';
const LIMITING = 'limit|cap|cut|reduce|keep|restrict|stick';
/**
 * Sets `per` together with the ceiling, as a limit means nothing without its period. "limit
 * YouTube to 30 minutes a day" gives 30 minutes per day, and `kindOf` then answers "limit" before
 * it looks at any rhythm.
 */
const minutes = (most: number, per: Rate): Said => ({ ceiling: { most, unit: 'minutes' }, per });
/** "at most 2 hours of games a day", "limit YouTube to 30 minutes a day": a ceiling, which needs a period. */
const ceiling = noting([
  fact(`${MOST} {length} of? {thing}? on? {rate}`, (_, { minutes: most }, _thing, per) => minutes(most, per)),
  fact(`{length} max|tops|maximum of? {thing}? {rate}`, (_, { minutes: most }, _thing, per) =>
    minutes(most, per),
  ),
  fact(`${LIMITING} {thing} to|at|under|below {length} {rate}`, (_, _thing, { minutes: most }, per) =>
    minutes(most, per),
  ),
  fact(`${MOST} {n} {thing} {rate}`, (_, { n }, thing, per) => ({
    ceiling: { most: n, unit: thing.said[0]! },
    per,
  })),
  fact(`${MOST} {n} {rate}`, (f, { n }, per) => ({ ceiling: { most: n, unit: unitIn(f) }, per })),
  fact(`${LIMITING} {thing} to|at|under|below {n} {rate}`, (_, thing, { n }, per) => ({
    ceiling: { most: n, unit: thing.said.at(-1)! },
    per,
  })),
]);
/** "coffee, max 3 a day": what is counted stands before it all. */
const unitIn = (f: Facts): string => {
  const at = f.said.findIndex((w) => /^(?:max|maximum|most|only)$/.test(w));
  // The word must begin with three letters, so the "at" of "at most" is not taken for a unit. If
  // no limiting word is found, or it comes first, the index falls below zero and the unit is
  // "times".
  return /^\p{L}{3}/u.test(f.said[at - 1] ?? '') ? f.said[at - 1]! : 'times';
};

/**
 * The order matters: `ceiling` goes before `per`, which would otherwise take "a day" from "max 30
 * minutes a day" and leave the ceiling without its rate. `run` goes last because it needs the
 * rhythm or period the others find.
 */
export const OFTEN: readonly Finder[] = [ceiling, times, named, per, adverbs, run];
