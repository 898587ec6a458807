// How often: "every other Tuesday", "three times a week", "2 hours a day", "daily", "Mondays", "for 30 days", and
// how much at most.

import { dayText } from '../days.ts';
import type { Cue, Period, Recurrence } from '../types.ts';
import { max, min, round } from '../values.ts';
import { closes, type Facts, first, type Rule } from './facts.ts';
import { numberOf, type Place } from './line.ts';
import { is, piece } from './phrases.ts';
import { days, length, span } from './values.ts';
import { DAYS, LETTERS } from './words.en.ts';

piece('names', '({wds}|{wd})(( (,|and|&|\\+|/|plus|-|to|through|on|every))* ({wds}|{wd})){0,6}');
piece(
  'per',
  '(a|an|per|every|each|in a|in(?= (week|month) )|/)( (?<other>other|single))? (?<per>day|night|week|month|year|weekday|workday|weeknight|fortnight)|on (?<nights>weeknights|weekdays)',
);

/** What a word says of how often; the first that fits holds. */
const OFTEN: [said: RegExp, period: Period, rhythm: Recurrence][] = [
  [/weekend/, 'week', { freq: 'weekly', days: [0, 6] }],
  [/week(day|night)|work|school/, 'day', { freq: 'weekdays' }],
  [/fortnight|biweek/, 'week', { freq: 'weekly', interval: 2 }],
  [/week/, 'week', { freq: 'weekly' }],
  [/month/, 'month', { freq: 'monthly' }],
  [/year|annual/, 'year', { freq: 'yearly' }],
  [/./, 'day', { freq: 'daily' }],
];
const often = (word: string) => OFTEN.find(([said]) => said.test(word))!;
/** "a week", "per day", "each month", "weekly", right here. */
const perAt = (p: Place): Facts['per'] | null => {
  const at = p.i;
  if (!p.eat('{per}')) return null;
  const [, period, { interval = 1 }] = often((p.groups['per'] ?? p.groups['nights'])!);
  return { period, every: p.groups['other'] === 'other' ? 2 : interval, at };
};

const named = (text: string): number[] => {
  const days = (text.match(/\w+/g) ?? []).flatMap((w) => DAYS.get(w) ?? DAYS.get(w.replace(/s$/, '')) ?? []);
  if (days.length === 2 && /\b(to|through)\b|-/.test(text))
    return Array.from({ length: ((days[1]! - days[0]! + 7) % 7) + 1 }, (_, i) => (days[0]! + i) % 7).sort();
  return [...new Set(days)].sort();
};
const weekly = (days: number[], interval = 1): Recurrence =>
  days.length === 7
    ? { freq: 'daily' }
    : days.length === 5 && !days.includes(0) && !days.includes(6)
      ? { freq: 'weekdays' }
      : { freq: 'weekly', ...(interval > 1 && { interval }), days };
const every = (p: Place, f: Facts, rhythm: Recurrence): boolean => {
  f.rhythm = { ...f.rhythm, ...rhythm };
  return p.i > p.start;
};

/** "at most 2 hours of games a day", "limit YouTube to 30 minutes a day": a ceiling, which needs a period. */
const ceiling = (p: Place, f: Facts): boolean => {
  const from = p.i;
  const minutes = length(p);
  const n = minutes ?? (p.eat('{n}') ? numberOf(p.line.s.slice(p.line.at[from], p.line.at[p.i]! - 1)) : 0);
  if (!n) return false;
  const amount = p.i;
  p.eat('.*?(?={per} )');
  const per = perAt(p);
  if (!per) return false;
  // "max 3 coffees a day", but also "coffee max 3 a day": what is counted stands behind the number or before it all.
  const before = p.last;
  const unit = per.at > amount ? p.line.t[amount]!.w : /^\p{L}{3,}$/u.test(before) ? before : 'times';
  f.per = per;
  f.ceiling = { most: n, unit: minutes ? 'minutes' : unit };
  p.line.hide(per.at, p.i, true);
  p.i = amount;
  return true;
};

export const RHYTHMS: readonly Rule[] = [
  ['(at most|(no|not) more than|max(imum)?( of)?|only|under|up to|less than)( of)?', ceiling],
  [
    'limit|cap|cut|reduce|keep|restrict|stick',
    (p, f) => {
      const verb = p.start;
      p.eat('(\\S+ ){1,5}?(?=(to|at|under|below) )');
      p.start = p.i;
      p.eat('(to|at|under|below)');
      if (!ceiling(p, f)) return false;
      p.line.hide(verb, verb + 1, true);
      return true;
    },
  ],
  // "3 times a week", "3x", "twice a day", "4 days a week"
  [
    '(at least )?((?<count>once|twice|thrice)|(?<n>{n})( (-|to|or) {n})? (times?|x)|x ?(?<x>\\d{1,2})|(?<days>{n}) (days|nights|mornings|evenings|afternoons|sessions)(?= (a|per|every|each|/|this|next) ))',
    (p, f) => {
      const g = p.groups;
      const n =
        { once: 1, twice: 2, thrice: 3 }[g['count'] ?? ''] ?? numberOf(g['n'] ?? g['x'] ?? g['days'] ?? '0');
      const per =
        perAt(p) ??
        (p.eat('(?<per>day|week|month)')
          ? { period: p.groups['per'] as Period, every: 1, at: p.start }
          : null);
      // "3 x 10 min a day"
      // "physio 3x, 20 Oct, 27 Oct and 3 Nov"
      const dates = p.at();
      dates.eat('[,:]');
      if (!per && n > 1 && / and /.test(p.rest) && days(dates, f)) return true;
      if (per) f.per = per ?? undefined;
      else if (n > 1 && n < 15 && p.sees('(this|next) week')) {
        f.copies = n;
        return true;
      } else return false;
      f.times = n;
      return n > 0 && n < 51;
    },
  ],
  // "drops after every meal"
  [
    '(before|after|with) (every|each) meal',
    (p, f) => {
      f.per = { period: 'day', every: 1, at: p.start };
      f.times = 3;
      return 'keep';
    },
  ],
  // "pills morning and night"
  [
    '(?<! ({wd}|today|tomorrow) )((every|each|in the) )?(mornings?|evenings?) and ((at|every|each|in the) )?(night|evening|bedtime|morning)s?',
    (p, f) => {
      if (!closes(p)) return false;
      f.per = { period: 'day', every: 1, at: p.start };
      f.times = 2;
      return true;
    },
  ],
  // "on the 1st of every month", "every last Friday of the month"
  [
    '(on )?(every |the )*(?<nth>{ord}|last) (?<wd>{wd})( (?<of>of|(of |in )?(every|each|the|a)) month)?',
    (p, f) => {
      const repeats =
        /every/.test(p.said) ||
        // "garden club second Tuesday of the month"
        (!!p.groups['of'] && !f.acts);
      const nth = p.groups['nth'] === 'last' ? -1 : numberOf(p.groups['nth']!);
      const days = [DAYS.get(p.groups['wd']!)!];
      if (nth === 2 && !p.groups['of']) return repeats && every(p, f, weekly(days, 2)); // every other
      return repeats && nth < 5 && every(p, f, { freq: 'monthly', days, nth });
    },
  ],
  [
    '(on )?(the )?(end|last (working )?day|(?<a>{ord})( day)?) (of )?(every|each|a) month|every (?<c>{ord})(?! {wd})( of the month)?',
    (p, f) => {
      const { a, b, c } = p.groups;
      return every(p, f, { freq: 'monthly', monthDay: numberOf(a ?? b ?? c ?? '') || -1 });
    },
  ],
  [
    '(?<end>(at )?(the )?end of )?(on )?(every|each)( single)?( ((?<other>other)|(?<n>{n}|{ord})))?( ((?<part>morning|afternoon|evening|night|lunchtime|lunch break)|(?<unit>((work|school|working) )?(day|night)|week|fortnight|month|year|weekday|workday|weeknight|weekend|hour)s?|(?<names>{names})))(?! of)',
    (p, f) => {
      const g = p.groups;
      const n = g['other'] ? 2 : g['n'] ? numberOf(g['n']) : 1;
      if (g['unit'] === 'hour') {
        f.times = max(1, round(24 / n));
        f.apart = n * 60;
        f.per = { period: 'day', every: 1, at: p.start };
        return true;
      }
      if (g['end']) f.part ??= 'evening';
      if (g['names']) return every(p, f, weekly(named(g['names']), n));
      if (g['part']) {
        p.i -= g['part'].split(' ').length; // the time of day stays for its own rule
        return every(p, f, { freq: 'daily' });
      }
      const [, , unit] = often(g['unit']!);
      if (n < 2) return every(p, f, unit);
      return every(
        p,
        f,
        unit.freq === 'daily' ? { freq: 'interval', interval: n } : { freq: unit.freq, interval: n },
      );
    },
  ],
  // "every 6 hours, last one at 6": from then on
  ['(the )?last( (one|dose|time))?( (was|given|taken))?(?=( at)? \\d)', (_, f) => f.apart],
  // "2 hours a day", "500 words a day"
  [
    '(?=(a|per|every|each|/|pw|pd) )',
    (p, f) => {
      const per = f.per ? null : perAt(p);
      if (!per) return false;
      const counted = p.follows('({n}|an?|half)( \\S+){0,6}');
      if (!counted) return false;
      f.per = per;
      return true;
    },
  ],
  // "every Tuesday except next week", "daily but not on Friday the 4th"
  [
    '(except|but not)( (on|for))?',
    (p, f) => {
      const all = { daily: [0, 1, 2, 3, 4, 5, 6], weekdays: [1, 2, 3, 4, 5] }[f.rhythm?.freq as 'daily'];
      const not = all ? p.eat('{names}') : null;
      if (not) f.rhythm = weekly(all!.filter((d) => !named(not).includes(d)));
      const off = f.rhythm && !not ? days(p, f) : null;
      if (!f.rhythm || !off) return not;
      const week = (off.until ?? 0) - off.from === 4 ? 2 : 0; // with its weekend
      const last = min((off.until ?? off.from) + week, off.from + 30);
      const except = Array.from({ length: last - off.from + 1 }, (_, i) => dayText(off.from + i));
      f.rhythm = { ...f.rhythm, except };
      return true;
    },
  ],
  [
    '(on )?(the )?(?<part>morning|afternoon|evening)s',
    (p, f) => {
      if (f.rhythm || f.part || !closes(p) || p.behind('({wd}|{n}) \\w+')) return false;
      f.part = p.groups['part'] as 'morning';
      return f.times ? true : every(p, f, { freq: 'daily' }); // but "3 times a week in the mornings"
    },
  ],
  [
    '(on |at )?(?<adverb>(dai|night|week|fortnight|biweek|month|year|annual)ly|everyday|week(day|night|end)s)',
    (p, f) => {
      const word = p.groups['adverb']!;
      if (first(p) && / every |(mon|tues|wednes|thurs|fri|satur|sun)days /.test(p.rest)) return false; // "weekly shop on Saturdays"
      // "the weekly report" and "weekly report due Friday" are one report.
      if (!closes(p)) return false;
      return every(p, f, often(word)[2]);
    },
  ],
  // "Mondays and Thursdays", "friday nights"; "Mon-Fri 9-5"
  [
    '(on )?(?<names>{names})(?= (?<next>\\S+)?)',
    (p, f) => {
      if (p.follows('(?<! (at|by|from) ){n}')) return false; // "3 Saturdays"
      const days = named(p.groups['names']!);
      const many = /days\b/.test(p.groups['names']!);
      const nights = p.sees('(morning|afternoon|evening|night)s');
      const stretch = days.length === 5 && (f.per || p.sees('(at )?\\d.*'));
      // "Baby swim Wed 11:15 for 6 weeks"
      const weeks =
        (f.attended && !f.acts && p.sees('.*for (the next )?{n} weeks')) ||
        // "water the plants Monday and Thursday until Christmas"
        (days.length > 1 && p.sees('.*(for {n} weeks|until (?!\\d|half)|starting|while)'));
      if (!many && !nights && !stretch && !weeks) return false;
      if (p.eat('(?<part>morning|afternoon|evening|night)s'))
        f.part ??= p.groups['part'] === 'night' ? 'evening' : (p.groups['part'] as Cue);
      return every(p, f, { ...weekly(days, f.rhythm?.interval) });
    },
  ],
  [
    'mwf?|wf|tu?th|tr|m / w / f',
    (p, f) => {
      const days = (p.said.match(/th|[mtwrf]/g) ?? []).map((letter) => LETTERS[letter]!);
      return !f.rhythm && p.sees('\\d.*') && every(p, f, weekly(days));
    },
  ],
  // "weekly on Friday and Sunday", "every two weeks on Tuesday"
  [
    '(?<! (next|this|last|due|by|until|before) )(on )?(?<names>{names})',
    (p, f) => {
      if (f.rhythm?.freq !== 'weekly' || f.rhythm.days) return false;
      f.rhythm = { ...f.rhythm, days: named(p.groups['names']!) };
      return true;
    },
  ],
  // "for 30 days", "for the next 2 weeks"; "no sugar for 30 days"
  [
    'for( (the|next|whole|a whole))*',
    (p, f) => {
      const without = is(f.said[0], 'no|quit');
      const run = f.rhythm || f.per || without ? span(p) : null;
      const days = run ? run.n * run.unit : 0;
      if (!days) return false;
      if (without) f.rhythm ??= { freq: 'daily' };
      f.run = days;
      return true;
    },
  ],
];
