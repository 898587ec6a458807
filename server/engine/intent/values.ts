// Lengths, clock times and days, wherever they stand: each a table of ways to say it.

import { addMonths, dayOf, dayParts, mondayOf, weekday } from '../days.ts';
import { floor, max, min, round } from '../values.ts';
import { type Groups, numberOf, type Place } from './line.ts';
import { is, piece } from './phrases.ts';
import { DAYS, FEASTS, MONTHS } from './words.en.ts';

// ---- how long

piece('minutes', '(minutes?|m{not swim|sprint|run|race})');
piece('lasts', '{n}|an?|half|hour|quarter|\\d+h\\d+');
/** Minutes: "1h30", "an hour and a half", "2 to 3 hours" (the longer), "half an hour". */
export const length = (p: Place): number | null => {
  return p.try(() => {
    if (p.eat('(?<n>three quarters|(a )?quarter|(a )?half)( -)?( of)?( an?)? hour'))
      return { t: 45, q: 15, h: 30 }[p.groups['n']!.replace(/^a /, '')[0] as 't'];
    if (p.eat('(?<h>\\d{1,2})h(?<m>\\d\\d)')) return +p.groups['h']! * 60 + +p.groups['m']!;
    const found = p.eat(
      '(?<n>{n}|an?)( (-|to|or) (?<more>{n}))?(?<and> and a half)?( -)?( (more|full|solid|whole|extra))? ((?<h>hours?|h)((?<half>( and)?( a)? half)||( and)? (?<m>{n})( {minutes}|(?= $)))?|{minutes})',
    );
    if (!found) return null;
    const g = p.groups;
    const n = max(numberOf(g['n']!), g['more'] ? numberOf(g['more']) : 0);
    const minutes = g['h'] ? n * 60 + (g['half'] || g['and'] ? 30 : g['m'] ? numberOf(g['m']) : 0) : n;
    if (!(minutes >= 1 && minutes <= 60_000)) return null;
    p.eat('or so|ish');
    return round(minutes);
  });
};

/** "3 days", "two weeks", "a month". Months and years are no number of days. */
const UNITS: Record<string, number> = { day: 1, night: 1, week: 7, fortnight: 14, month: 30, year: 365 };
export interface Span {
  n: number;
  unit: number;
}
export const span = (p: Place): Span | null =>
  p.try(() => {
    if (
      !p.eat(
        '(?<n>{n}|an?)(( -)? (to|or|-) (?<more>{n}))?( -)? (?<unit>day|night|week|fortnight|month|year)s?',
      )
    )
      return null;
    const n = numberOf(p.groups['more'] ?? p.groups['n']!);
    return n > 0 && n < 2000 && Number.isInteger(n) ? { n, unit: UNITS[p.groups['unit']!]! } : null;
  });
/** The same, or "the week", "day". */
export const spanOrOne = (p: Place): Span | null => {
  const unit = p.eat('(the )?(?<unit>day|night|week|month)') && UNITS[p.groups['unit']!];
  return unit ? { n: 1, unit } : span(p);
};
const ahead = (day: number, { n, unit }: Span, way = 1): number =>
  unit === 30 ? addMonths(day, way * n) : unit === 365 ? addMonths(day, way * n * 12) : day + way * n * unit;

// ---- at what time

export interface Time {
  min: number; // a minute of the day
  sure: boolean; // the half of the day was said
  exact: boolean; // minutes were said: "7:42"
  bare: boolean; // a number alone, a time only where the words around it say so
}
/** "3pm", "8 in the morning" */
const HALF = '( (ish|sharp))?( (?<half>[ap] ?m|in the (morning|afternoon|evening)|at night))?';
const NOT_HOURS =
  '{not hours?|h|minutes?|m|days?|weeks?|months?|years?|times|x|km|pages?|people|of|and a half|[:/%]|\\d\\S*(?! ({month}|minutes?|hours?|m|h) )}(?! {month} (?!{ord} ))';
const TO_AN_HOUR = `(?<n>half( past)?|((a )?quarter|{n})( minutes?)? (past|after|to|before|(?<=quarter )(of|until))) (?<h>{hour})${HALF}`;
const CLOCKS: [pattern: string, read: (g: Groups) => Partial<Time> | null][] = [
  [
    `(?<h>\\d{1,2}):(?<m>[0-5]\\d)(?<s>:\\d\\d)?${HALF}`,
    (g) => ({ exact: true, sure: !!g['s'] || /^0|^1[3-9]|^2\d/.test(g['h']!) }),
  ],
  // "14h", "at 9h30"; "9h" alone is a length
  [
    '(?<h>1[3-9]|2[0-3]|1[0-2](?=h\\d)|(?<= (at|by|from|until) )\\d{1,2})( h|h(?<m>[0-5]\\d))',
    (g) => ({ sure: true, exact: true, bare: !g['m'] }),
  ],
  [
    '(12 )?(?<name>noon|noonish|midday|midnight)',
    (g) => ({ min: g['name'] === 'midnight' ? 1439 : 720, sure: true }),
  ],
  [
    TO_AN_HOUR,
    (g) => {
      const said = g['n']!;
      const n = /^half/.test(said) ? 30 : /quarter/.test(said) ? 15 : numberOf(said);
      if (!(n > 0 && n < 31) || (n % 5 && !/minute/.test(said))) return null;
      const h = numberOf(g['h']!);
      return h > 12 ? null : { min: h * 60 + (/(half|past|after)$/.test(said) ? n : -n) };
    },
  ],
  // "1530", "930"
  [
    '(?<h>[1-9](?=\\d[05] )|[01]\\d|2[0-3])(?<m>[0-5]\\d)',
    (g) => (/^(19|20)/.test(g['h']!) ? null : { sure: g['h']!.length > 1, exact: true, bare: true }),
  ],
  [`(?<h>\\d{1,2})\\.(?<m>[0-5]\\d)${HALF}`, (g) => ({ exact: true, bare: true, sure: +g['h']! > 12 })],
  [
    `(?<h>{hour}) (?<more>[0-5][05]|(- )?(ten|fifteen|{tens}(( -)? {ones})?))${HALF}${NOT_HOURS}`,
    (g) => {
      const m = numberOf(g['more']!);
      return { min: numberOf(g['h']!) * 60 + m, exact: true, bare: m % 15 > 0 || /^\d/.test(g['more']!) };
    },
  ],
  [
    `(?<h>{hour})( (o'?clock|o clock|uhr)|(?= (ish|sharp) )|(?<bare>)${NOT_HOURS})${HALF}`,
    (g) => ({ bare: g['bare'] === '', sure: +g['h']! > 12 }),
  ],
];
/** How a clock time may begin: nothing else is looked at more closely. */
piece('hours', '\\d[\\d:.h]*|{n}|half|a quarter|quarter|noon|noonish|midday|midnight');
/** A clock time. As the first of two, "10 to 1" is no ten to one. */
export const time = (p: Place, first = false): Time | null => {
  return p.line.once(first ? 'first' : 'time', p, () => timeAt(p, first));
};
const timeAt = (p: Place, first: boolean): Time | null => {
  if (!p.sees('{hours}')) return null;
  return p.try(() => {
    for (const [source, read] of CLOCKS) {
      if (
        first &&
        source === TO_AN_HOUR &&
        !p.sees(
          `half|(a )?quarter|[a-z]+( [a-z]+)? (past|to) \\d|(?<! (from|between) )(five|ten|twenty) to [a-z]+`,
        )
      )
        continue;
      const from = p.i;
      if (!p.eat(source)) continue;
      const g = p.groups;
      const more = read(g);
      const h = numberOf(g['h'] ?? '0');
      const min = more?.min ?? h * 60 + +(g['m'] ?? 0);
      if (!more || h > 24) {
        p.i = from;
        continue;
      }
      const t = { sure: false, exact: false, bare: false, ...more, min: ((min % 1440) + 1440) % 1440 };
      const half = g['half'];
      if (!half) return t;
      const late = /^p|after|even/.test(half) || (/night/.test(half) && h > 4 && h < 12);
      return { ...t, sure: true, bare: false, min: t.min < 780 ? (t.min % 720) + (late ? 720 : 0) : t.min };
    }
    return null;
  });
};

// ---- on which day

export interface Calendar {
  today: number;
  monthFirst: boolean;
  isNight?: boolean; // the day that is to come is today's, and has today's name
  given?: boolean; // written by another program, so also days that are long past count
}
export interface Day {
  from: number;
  until?: number; // the last day of a stretch
  form: 'plain' | 'date' | 'name' | 'short' | 'month' | 'feast' | 'edge';
  said?: number; // the weekday that was said with a date of another
}
/** "3-5 December" says when to be there, "next week" leaves it open. */
export const isSet = ({ until, form }: Day): boolean => until === undefined || is(form, 'date|name|short');
export const nextName = (today: number, name: number): number =>
  today + ((name - weekday(today) + 6) % 7) + 1;
const nameIn = (monday: number, name: number): number => monday + ((name + 6) % 7);
const monthStart = (day: number): number => day - dayParts(day).date + 1;
const monthEnd = (day: number): number => addMonths(monthStart(day), 1) - 1;

/** A date without a year is the next time it comes. */
const dateOn = (today: number, month: number, date: number, said?: string): number | null => {
  const { year } = dayParts(today);
  if (said) return dayOf(+said < 100 ? 2000 + +said : +said, month, date);
  for (let y = year; y < year + 9; y++) {
    const day = dayOf(y, month, date);
    if (day !== null && day >= today) return day;
  }
  return null;
};
/** The next 13th; "Friday the 13th" where one is near. */
const nextDate = (today: number, date: number, name?: number): number | null => {
  for (let ahead = 0; ahead < 3; ahead++) {
    const first = addMonths(monthStart(today), ahead);
    const day = first + date - 1;
    if (day <= monthEnd(first) && day >= today && (name ?? weekday(day)) === weekday(day)) return day;
  }
  return name === undefined ? null : nextDate(today, date);
};
export const nthOf = (first: number, name: number, nth: number): number | null => {
  const last = monthEnd(first);
  if (nth < 0) return last - ((weekday(last) - name + 7) % 7);
  const day = first + ((name - weekday(first) + 7) % 7) + 7 * (nth - 1);
  return day <= last ? day : null;
};

/** What is numbered like a date: "the 3rd floor". */
piece('counted', 'hand|class|aid|time|one|thing|year|floor|street|draft|place|half(?! \\d)');
piece('date', '({ord}|\\d{1,2})');
const YEAR = '(( ,)? (?<y>20[2-9]\\d))?';
const one = (from: number | null, form: Day['form'] = 'plain'): Day | null =>
  from === null ? null : { from, form };
const many = (from: number, until: number, form: Day['form'] = 'plain'): Day => ({ from, until, form });
const dateIn = (g: Groups): number => numberOf(g['d']!);
/** "14-16 May", "3 December" */
const dated = (g: Groups, c: Calendar): Day | null => {
  const day = dateOn(c.today, MONTHS.get(g['m']!)!, dateIn(g), g['y']);
  const until = day === null || !g['e'] ? 0 : monthStart(day) + numberOf(g['e']) - 1;
  return day !== null && until > day && until <= monthEnd(day) ? many(day, until, 'date') : one(day, 'date');
};
/** What is ahead of so many months. */
const months = (first: number, n: number, { today }: Calendar, form?: Day['form']): Day | null => {
  const last = addMonths(first, n) - 1;
  return last < today ? null : many(max(first, today), last, form);
};
/** This week, the next month, the weekend after next: so many units ahead. */
const stretch = (unit: string, ahead: number, c: Calendar): Day | null => {
  const monday = mondayOf(c.today) + 7 * ahead;
  if (unit === 'weekend') return many(max(monday + 5, c.today), monday + 6);
  if (unit === 'week') return ahead ? many(monday, monday + 4) : many(c.today, monday + 6);
  const { year, month } = dayParts(c.today);
  return unit === 'year'
    ? months(dayOf(year + ahead, 1, 1)!, 12, c)
    : months(addMonths(dayOf(year, month, 1)!, ahead), 1, c);
};

/** Right until 2048. */
const easter = (year: number): number => {
  const moon = (19 * (year % 19) + 24) % 30;
  const days = moon + ((2 * (year % 4) + 4 * (year % 7) + 6 * moon + 5) % 7);
  return (dayOf(year, 3, 22) ?? 0) + days;
};
const november = (year: number): number => nthOf(dayOf(year, 11, 1) ?? 0, 4, 4) ?? 0;
const MOVING: Record<string, (year: number) => number> = {
  'good friday': (y) => easter(y) - 2,
  'easter monday': (y) => easter(y) + 1,
  'easter sunday': easter,
  easter,
  thanksgiving: november,
  'black friday': (y) => november(y) + 1,
};
piece('feast', [...FEASTS.keys(), ...Object.keys(MOVING)].join('|'));

piece('eod', '(the )?(eod|(close|end) of (play|business|(the |my )?day))');
/** Parts of a month, a week, a year: "the end of next month". */
const edge = (side: string, { from, until = from }: Day): Day => {
  // A week ends on Friday, unless that has gone by.
  const friday = until - 2;
  const isWeek = weekday(until) === 0 && until - from < 7 && friday >= from;
  const third = floor((until - from) / 3);
  if (/end|last/.test(side)) return { from: isWeek ? friday : until, form: 'edge' };
  if (/^late/.test(side)) return many(until - third, until, 'edge');
  if (/^mid/.test(side)) return many(from + third, until - third, 'edge');
  return many(from, from + third, 'edge');
};
/** "the 3rd", "the last Friday", "the second week" of the month that begins on a day */
const nthIn = (first: number, nth: number, unit: string): Day | null => {
  const last = monthEnd(first);
  if (unit === 'week') {
    const from = nth < 0 ? last - 6 : first + 7 * (nth - 1);
    return many(from, min(from + 6, last), 'edge');
  }
  if (unit === 'day') return first + nth - 1 > last ? null : one(first + nth - 1, 'date');
  const day = nthOf(first, DAYS.get(unit) ?? 6, nth);
  return day !== null && unit === 'weekend' ? many(day, day + 1, 'edge') : one(day, 'date');
};

type Way = [pattern: string, read: (g: Groups, c: Calendar, p: Place) => Day | null];
const STRETCHES: Way[] = [
  // "next weekend", "all next week", "the week after next"
  [
    '(all )?((?<which>this|next|the|(the )?(coming|following)|((the|this) )?whole|(?<=all )) ?)?(?<unit>week|weekend|month|year)(?<after> after next)?{not of|trip|away}',
    (g, c) => {
      const ahead = g['after'] ? 2 : /next|following/.test(g['which'] ?? '') ? 1 : 0;
      const named = ahead || g['unit'] === 'weekend' || !is(g['which'] ?? 'the', 'the');
      return named ? stretch(g['unit']!, ahead, c) : null;
    },
  ],
  [
    `((this|next) )?(?<m>{month}|the new year)${YEAR}{not need|be|have|take|i|we}`,
    (g, c) => {
      const now = dayParts(c.today);
      const month = MONTHS.get(g['m']!) ?? 1;
      const year = g['y'] ? +g['y'] : month < now.month ? now.year + 1 : now.year;
      return months(dayOf(year, month, 1)!, 1, c, 'month');
    },
  ],
  [
    '(?<y>20[2-9]\\d)',
    (g, c, p) =>
      p.behind('(in|during|by|before|until) \\S+') ? months(dayOf(+g['y']!, 1, 1)!, 12, c, 'month') : null,
  ],
];
/** What something can be a part of: "the month", "next week", "May". */
const wholeAt = (p: Place, c: Calendar): Day | null =>
  p.eat('(the )?(?<unit>week|month|year)') ? stretch(p.groups['unit']!, 0, c) : dayBy(STRETCHES, p, c);
const WAYS: Way[] = [
  [
    '(later )?(?<which>today|tomorrow)(?<week> week(?! [\\d~]))?',
    (g, c) => one(c.today + (g['which'] === 'tomorrow' ? 1 : 0) + (g['week'] ? 7 : 0)),
  ],
  // "EOD Thursday"
  ['{eod}( on)?', (_, c, p) => dayAt(p, c) ?? one(c.today, 'edge')],
  ['(?<y>\\d{4})-(?<m>\\d\\d?)-(?<d>\\d\\d?)', (g) => one(dayOf(+g['y']!, +g['m']!, +g['d']!), 'date')],
  [
    '(?<a>\\d{1,2})(?<sign>[/.-])(?<b>\\d{1,2})([/.-](?<y>\\d{4}|\\d\\d)|(?<=/\\d+)|\\.)',
    (g, c) => {
      const [a, b] = [+g['a']!, +g['b']!];
      const first = g['sign'] !== '.' && (a > 12 ? false : b > 12 ? true : c.monthFirst);
      return one(first ? dateOn(c.today, a, b, g['y']) : dateOn(c.today, b, a, g['y']), 'date');
    },
  ],
  [
    '(?<d>\\d{1,2})\\.(?<m>\\d{1,2})',
    (g, c, p) =>
      // "21.10 8:45": a date and an hour
      p.behind('(on|by|due|before|until) \\S+') ||
      p.sees(`at \\d\\S*|\\d\\d?[:.]\\d\\d|\\d\\S* [ap]m${+g['d']! > 23 ? '|$' : ''}`)
        ? one(dateOn(c.today, +g['m']!, +g['d']!), 'date')
        : null,
  ],
  // "3 December", "3rd of Dec 2026", "14-16 May"
  [
    `(the )?(?<d>{date})( day| \\.)?( (-|to|until|and) (?<e>{date}))?( of)? (?<m>{month})${YEAR}(?! {ord} )`,
    dated,
  ],
  [
    `(?<m>{month})( \\.| ,(?= \\d+(st|nd|rd|th)))? (the )?(?<d>{date})( (-|to|until) (?<e>{date}))?{not [ap]m|h|hours?|m|minutes?|[:%]}${YEAR}`,
    dated,
  ],
  // "the 3rd of next month", "the last Friday of May", "the first week of December"
  [
    '(the )?(?<nth>{ord}|last)( (?<unit>week|weekend|{wd}))?( day)? (of|in) (?=\\S)',
    (g, c, p) => {
      const nth = g['nth'] === 'last' ? -1 : numberOf(g['nth']!);
      const whole = wholeAt(p, c);
      if (!whole?.until || (nth < 0 && !g['unit'])) return null;
      const month = monthStart(nth < 0 ? whole.until : whole.from);
      const on = (ahead: number) => nthIn(addMonths(month, ahead), nth, g['unit'] ?? 'day');
      const day = on(0);
      return day && (day.until ?? day.from) < c.today ? on(whole.form === 'month' ? 12 : 1) : day;
    },
  ],
  [
    `(?<f>{feast})${YEAR}`,
    (g, c) => {
      const [, date] = [...FEASTS].find(([name]) => is(g['f'], name)) ?? [];
      const { year } = dayParts(c.today);
      const on = MOVING[g['f']!];
      const day = date
        ? dateOn(c.today, floor(date / 100), date % 100, g['y'])
        : on!(+(g['y'] ?? (on!(year) < c.today ? year + 1 : year)));
      return one(day, 'feast');
    },
  ],
  // "next Friday", "Friday week", "Friday next week", "Friday the 4th", "the Sunday before Christmas"
  [
    '((?<which>this|next|following|(this )?coming) )?(?<wd>{wd})(?!(?<= sat) (on|in|down) )( \\.(?= \\d))?(?<more> week| after next)?',
    (g, c, p) => {
      const name = DAYS.get(g['wd']!)!;
      const week = /next|following/.test(g['which'] ?? '')
        ? c.today + 7
        : g['which'] === 'this'
          ? c.today
          : p.try(() => {
              p.eat('of');
              return p.sees('(this|next) week|in {n} weeks|{n} weeks from')
                ? (dayAt(p, c)?.from ?? null)
                : null;
            });
      if (week) {
        const day = nameIn(mondayOf(week), name);
        return one(day < c.today ? day + 7 : day);
      }
      // Nobody calls tomorrow "the coming Thursday"
      const isTomorrow = g['which'] === 'coming' && nextName(c.today, name) === c.today + 1;
      if (g['more'] || isTomorrow) return one(nextName(c.today, name) + 7);
      // "the Sunday before Thanksgiving"
      const by = p.try(() => {
        const side = p.eat('before|after');
        const base = side && dayAt(p, c);
        return base && one(nextName(base.from - (side === 'before' ? 8 : 0), name));
      });
      if (by) return by;
      // A date behind the name settles the day; the name is checked against it.
      const date = p.try(() => {
        p.eat('[,(]');
        const dated = p.eat(
          '(the )?(?<d>{date}){not [ap]m|h|hours?|m|minutes?|days?|times|x|[-:%]|\\d+(?! [ap]m )|of|{month}|{counted}}',
        );
        if (!dated) return dayBy(DATES, p, c);
        const n = dateIn(p.groups);
        const on = nextDate(c.today, n, name);
        const near = on && on < c.today + 40 && weekday(on) === name;
        const hour = /\d$/.test(dated) && (n < 13 || (n < 24 && !near));
        return hour ? null : one(on, 'date');
      });
      if (date) {
        p.eat('\\)');
        return weekday(date.from) === name
          ? { ...date, form: 'date' }
          : { ...date, form: 'date', said: name };
      }
      return one(
        // "Dentist on Thursday", said on Thursday at three in the morning
        nextName(c.isNight ? c.today - 1 : c.today, name),
        g['which'] ? 'plain' : is(g['wd']!, 'sun|sat|wed|mon') ? 'short' : 'name',
      );
    },
  ],
  // "in two weeks", "3 days before Christmas", "two weeks from Friday"
  [
    '(in |within )?(?=({n}|an?|(the )?(day|night|week) (before|after)|(?<! the )week (on|from)(?! now)) )',
    (_, c, p) => {
      const led = p.behind('(in|within)( about| around)?');
      const away = p.behind('for');
      const found = spanOrOne(p);
      if (!found) return null;
      // "two weeks on Saturday", but not "away for two weeks on Saturday"
      const way = p.eat('from(?! now)|after|before|on(?= {wd})');
      if (way === 'on' && (found.unit !== 7 || away)) return null;
      if (way || (found.unit === 7 && !away && p.sees('{wd}'))) {
        const base = dayAt(p, c) ?? (p.eat('(\\w+ ){1,4}?on(?= )') ? dayAt(p, c) : null);
        // Said on a Wednesday, a week on Wednesday is seven days away
        const from = way !== 'from' && base?.from === c.today + 7 ? c.today : base?.from;
        return from && !base?.until ? one(ahead(from, found, way === 'before' ? -1 : 1)) : null;
      }
      return led || p.eat('from now') ? one(ahead(c.today, found)) : null;
    },
  ],
  // "the end of next month", "early next week", "EOW"
  ['eo(?<unit>[wm])', (g, c) => edge('end', stretch(g['unit'] === 'w' ? 'week' : 'month', 0, c)!)],
  [
    '(the )?(?<side>end|last day|start|beginning|middle) of (?=\\S)|(?<part>mid|early|late|later)( -)? (in )?',
    (g, c, p) => {
      const side = (g['side'] ?? g['part'])!;
      const whole = wholeAt(p, c) ?? (side === 'end' ? dayAt(p, c) : null);
      return whole && edge(side, whole);
    },
  ],
  [
    '(the )?(?<unit>week|weekend) of (?=\\S)',
    (g, c, p) => {
      const day = dayAt(p, c);
      return day && stretch(g['unit']!, 0, { ...c, today: mondayOf(day.from) });
    },
  ],
  ...STRETCHES,
  [
    '(?<the>the )?(?<d>\\d{1,2}(st|nd|rd|th)|(?<=(on|by|until) the )\\d\\d?(?= ($|[,.;]|at|and))|(?<=the ){ord}(?= ($|[,.;:!?)]|_|and|at|to|for)))( day)?{not {month}|{counted}|of}',
    (g, c) => one(nextDate(c.today, dateIn(g)), g['the'] ? 'date' : 'short'),
  ],
];
const DATES = WAYS.filter(([source]) => /<d>|<a>/.test(source));
/** How a day may begin: the same. */
piece(
  'opens',
  '\\d+[/.-]\\S*|20[2-9]\\d|\\d{1,2}( (\\d\\w*|day|of|-|to|until|and|\\.)){0,5} {month}|' +
    '({n}|an?)( -)? (day|night|week|fortnight|month|year)s?|in|within|' +
    '(the )?({ord}|{wd}|{month}|{feast}|{eod}|eo[mw]|(day|night) (before|after)|weeks?|weekend|end|start|beginning|middle|last|coming|following|whole|new year)|' +
    'this|next|upcoming|all|mid|early|later?|today|tomorrow',
);

/** The day that is named at a place. */
export const dayAt = (p: Place, c: Calendar): Day | null => p.line.once('day', p, () => dayBy(WAYS, p, c));
const dayBy = (ways: readonly Way[], p: Place, c: Calendar): Day | null => {
  if (!p.sees('{opens}')) return null;
  return p.try(() => {
    for (const [source, read] of ways) {
      const from = p.i;
      const day = p.eat(source) === null ? null : read(p.groups, c, p);
      if (day && (c.given || (day.until ?? day.from) >= c.today)) return day;
      p.i = from;
    }
    return null;
  });
};

/** A weekday named under "this week" or "next week" lies in it. */
export const inWeek = (day?: Day | null, week?: Day | null): Day | undefined => {
  if (!day || !week?.until || day.until || !is(day.form, 'name|short')) return day ?? undefined;
  let { from } = day;
  while (from < week.from) from += 7;
  while (from - 7 >= week.from) from -= 7;
  return { ...day, from };
};

/** A day or a stretch: "3-5 December", "from Monday to Wednesday", "21 Dec to 4 Jan". */
export const days = (p: Place, c: Calendar): Day | null => {
  const day = dayAt(p, c);
  if (!day || (day.until && day.form !== 'month')) return day;
  const last = p.try(() => (p.eat('-|to|until|through') ? dayAt(p, c) : null));
  if (!last) return day;
  let end = last.until ?? last.from;
  // "from the 23rd to the 2nd" ends in the next month, "21 Dec to 4 Jan" in the next year.
  if (end < day.from) end = last.form === 'date' ? addMonths(end, day.from - end > 31 ? 12 : 1) : end + 7;
  return { ...day, until: max(end, day.from) };
};
