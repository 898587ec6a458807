// What is to become of known work, once it was heard what is wanted: the day, hour and length are read from the words, and
// the things from what they name.

import { clockMinute, clockText, dayNumber, dayText, endText, mondayOf, weekday } from '../days.ts';
import type { Wish } from '../heard/heard.ts';
import { minuteOf, rangeOf } from '../intent/clock.ts';
import { factsOf } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { type Line, Place } from '../intent/line.ts';
import { holds, is, singular } from '../intent/phrases.ts';
import { saidBy } from '../intent/tokens.ts';
import { type Time, time } from '../intent/values.ts';
import { TAKEN } from '../intent/vocabulary.en.ts';
import { DAYS } from '../intent/words.en.ts';
import type { Known, KnownOp, Op } from '../types.ts';
import { max, min } from '../values.ts';
import { askedOf, dayAtOnce, PARTS, partOf, tell } from './asked.ts';
import { type Clause, IDLE } from './clause.ts';
import { isDay } from './known-names.ts';

const NO = "not|cannot|\\w+n't|(ca|do|wo|is|did|have)nt";
/** "Don't cancel the dentist" */
const DENIED =
  /\b(not|never|don'?t|won'?t|didn'?t|haven'?t) ((want|wanna|need|have|mean|going|gonna|to|ever|please|actually|let|me) )*(cancel|skip|drop|delete|remove|bin|scrap|ditch|clear|move|miss|forget)/;
/** "Sunday instead, 11": an hour without any word that says so. */
function bareIn({ from, to, when }: Clause, line: Line): Time | undefined {
  for (let i = to - 1; i >= from; i--) {
    const p = new Place(line, i);
    const found = /^\d/.test(line.t[i]!.w) ? time(p) : null;
    const before = line.t[i - 1]?.w ?? '';
    const next = line.t[p.i]?.w ?? '';
    if (
      found &&
      // "The rent is 740"
      !is(line.t[i]!.w, '\\d{3}') &&
      // "Friday 22" is a date
      !(DAYS.has(before) && when.day && +dayText(when.day).slice(8) * 60 === found.min) &&
      !is(before, 'not|room|no|number|ch|chapter|the|for|of|about|only') &&
      (!/\p{L}/u.test(next) || IDLE.has(next) || isDay(next))
    )
      return found;
  }
  return undefined;
}
/** What says how long it was, or is in all. */
const SPENT =
  /\b(takes?|taking|took|lasts?|needs?|longer|shorter|more|less|extra|did|done|spent|worked|wrote|written|read|was|were|had|have|left|to go|already|long|so far|managed)\b/;
const MORE =
  /\b(another|extra|add|on top)\b|\b(hours?|minutes?|half) (more|extra|longer)\b(?! like)|\bmore (hours?|minutes?)\b/;
/** How a remark is answered. */
export const SOUNDS = { talk: 'noted', low: 'talk', glad: 'glad' } as const;
/** "Can't do it tomorrow morning", but not "report Friday morning, I can't today" or "not ready till Friday afternoon". */
const UNABLE = new RegExp(`^(\\S+ ){0,4}(${NO})\\b(?!.*([,.]|\\buntil\\b))`);
/** What is said of a thing that stays as it is all the same. */
const STAYS: [wishes: RegExp, said: RegExp][] = [
  [/gone|put|notnow/, DENIED],
  // "I might skip the gym", "not feeling it but I'll go anyway": not yet
  [
    /notnow|gone/,
    /\b(might|maybe|perhaps|probably|could be|not sure|thinking (of|about)|anyway|nearly|almost)\b|yesterday( either)?$/,
  ],
  // "The dentist went fine last time", "the lecture was cancelled last Monday"
  [/done|notnow|gone/, /\blast (time|week|month|year|\w+day)\b/],
  // "Gran's line was engaged, I'll try again"
  [/done/, /\b(engaged|try again)\b|^i forgot the\b/],
  // "Havent taken my meds"
  [/done/, UNABLE],
];

/** What is in the evening anyway stays at its hour. */
const within = (at: string | undefined, [from, to]: readonly [string, string]): boolean =>
  !!at && at >= from && at <= to;
const NOT = `${NO}|no|nah|never|skip\\w*|off|later|wait|leave|postpone|forget|miss\\w*|tired|too|back|push|another`;
/** Asks for something to be done about a day, beside the verbs that say what. */
const ASKED =
  'light\\w*|eas\\w+|less|fewer|reduce|\\w*plan\\w*|just|only|can|could|please|need|want|help (me|with)|free|space|room|calm\\w*|no';
/** For good, and not only the next time. */
const EVER =
  'from now on|any ?more|for good|never again|\\d\\S* now|quit|every week|altogether|completely|rest of (the )?(term|semester|year)';

/** "Got milk and eggs, they had no bread": what of a list was bought. */
const boughtOf = (s: string, items: readonly string[]): string[] => {
  const words = s.split(' ').map(singular);
  return items.filter((item) => {
    const at = words.findIndex((word) =>
      item
        .toLowerCase()
        .split(' ')
        .some((one) => one.length > 2 && singular(one) === word),
    );
    if (at < 0) return false;
    const before = words.slice(0, at).join(' ');
    const lacked = / (no|not|any|forgot|except|without|but|from|need|needed|out of)( (the|any|more))?$/;
    return !lacked.test(` ${before}`) || /\bdon'?t need$/.test(before);
  });
};

/** "It's chapter 5, not 4": the name as it is now. */
export const renamedIn = (said: string, { name }: Known): string | undefined => {
  const [, now, was] = /(\d+) not (\d+)/.exec(said) ?? [];
  return now && name.split(' ').includes(was!) ? name.replace(was!, now) : undefined;
};

/** "Essay outline done", "slides done apart from the last two" */
const EXCEPT = 'except|apart from|but not|all but|without|bar|almost|nearly|not quite|up to|some of|part of';
const PART =
  /^(outline|draft|intro|introduction|conclusion|chapter|section|summary|part|page|question|exercise|paragraph|abstract|half)s?$/;
const isPart = ({ s }: Clause, { name }: Known): boolean =>
  s.split(' ').some((word) => PART.test(word) && !name.toLowerCase().includes(word.replace(/s$/, '')));

/** The changes that a piece asks for. Null when it doesn't say enough, and its words stay with the person. */
export function meant(
  wish: Wish,
  c: Clause,
  /** What it is about, each with all that it could be. */
  things: readonly (readonly Known[])[],
  known: readonly Known[],
  m: Moment,
  line: Line,
  /** What stands behind "after" or "before". */
  anchor?: Known,
): Op[] | null {
  const { s, when } = c;
  const keysOf = (of: readonly Known[]): string[] => of.map(({ key }) => key);
  const keys = things.flatMap(keysOf);
  const [first] = things[0] ?? [];
  const isTask = first?.sort === 'task';
  const attended = first?.sort === 'event' || first?.sort === 'week';
  const facts = factsOf(line, m, m.now);
  const stands = when.on ?? dayNumber(first?.day) ?? m.today;
  const size = c.size ?? (holds(s, '(another|extra|one more) hour') ? 60 : undefined);
  // "Monday's interview to Wednesday": the one nearest to it
  if (when.named && when.on && when.day! - when.on < (wish === 'away' ? 0 : -3) && !holds(s, 'missed'))
    when.ends = when.last = when.day! += 7;
  const day =
    when.day ?? (when.by ? ((wish === 'due' && dayNumber(first?.due)) || stands) + when.by : undefined);
  const last = max(when.last ?? 0, day ?? 0) || undefined;
  const isToday = (day ?? stands) === m.today;
  const stood = clockMinute(first?.at);
  const isOld = (time: Time | undefined): boolean => time?.min === (stood ?? 0) % 720 || time?.min === stood;
  // "I always miss it at 8, can we make it 9"
  const other = /put|next/.test(wish) && (!when.time || (isOld(when.time) && !when.till)) && bareIn(c, line);
  const hour =
    other && !isOld(other)
      ? other
      : (when.time ?? (other || (wish === 'away' && !when.till ? when.from : undefined)));
  // "In the evening, because in the morning she is out"
  const part = partOf(s.replace(/(?<=\S) because\b.*/, ''));
  const { till } = when;
  const [starts = 0, ends] = !hour
    ? []
    : till
      ? rangeOf(hour, till, facts, isToday)
      : [minuteOf(hour, facts, isToday)];
  const hours = PARTS[part ?? ''];
  // "Six in the evening"; and dinner at seven is moved to eight in the evening, "4 to 12" begins at 16:00 as before
  const isOtherHalf =
    !hour?.sure &&
    (hours && !till
      ? hours[0] < '12:00' !== starts < 720
      : stood !== null && Math.abs(starts - stood) >= 600);
  const minute = (starts + (isOtherHalf ? 720 : 0)) % 1440;
  const at = hour && clockText(minute);
  const to = ends && ends + minute - starts;
  const each = (
    action: KnownOp['action'] | ((thing: Known) => KnownOp['action']),
    more: object = {},
  ): Op[] | null =>
    things.length
      ? things.map(
          (of) =>
            ({
              action: typeof action === 'string' ? action : action(of[0]!),
              keys: keysOf(of),
              ...more,
            }) as KnownOp,
        )
      : null;
  const onDay = day ?? when.on;
  const on = onDay ? { day: dayText(onDay) } : {};
  const ever = c.weekly || holds(line.s, EVER);
  const all = holds(s, 'all|every|each|both') ? { all: true } : {};
  if (first && STAYS.some(([wishes, said]) => wishes.test(wish) && said.test(s))) return each('stay');

  if (/done|got/.test(wish)) {
    const has = ({ items = [] }: Known): boolean => boughtOf(s, items).length > 0;
    // A part, an exception or one item never ticks the rest
    if (holds(s, EXCEPT) || (first && isPart(c, first))) return each('stay') ?? [tell('left')];
    const list = wish === 'got' || !first ? known.find(has) : undefined;
    if (list) {
      // "Oat milk, not milk. And coffee"
      const [, wanted, old, more = ''] =
        /^(.+) (?:not|instead of|rather than) (?:normal |regular |the )?(\w+)\b(.*)$/i.exec(
          saidBy(line.t.slice(c.from, c.to)),
        ) ?? [];
      if (wanted && list.items!.some((item) => item.toLowerCase() === old?.toLowerCase()))
        return [
          {
            action: 'got',
            keys: [list.key],
            items: [old!],
            add: [wanted, ...more.split(/[.,]|\band\b/)]
              .map((one) => one.trim().replace(/^(that|some|the|also) /i, ''))
              .filter(Boolean),
          },
        ];
      return [{ action: 'got', keys: [list.key], items: boughtOf(s, list.items!) }];
    }
  }
  // "Swap gym and football"
  if (things.length === 2 && holds(s, 'swap|switch') && !holds(s, 'to|with|on')) return null;
  // "The lecture on essays is cancelled": the essay isn't
  if (wish === 'gone' && isTask && is(s.replace(/^(the|my) /, ''), '(lecture|class|lesson|seminar) .*'))
    return null;
  // "Push everything but the essay to Friday"
  if (/gone|notnow|put/.test(wish)) {
    const whole = dayAtOnce(c, keys, m);
    if (whole) return [whole];
  }
  // "Not doing the slides till the weekend", "rent I'll do tonight", "can't do the kitchen today, Saturday",
  // "drop the bike off Friday, not Saturday": that is when
  const isThen =
    (day! > m.today && holds(s, 'until|by')) ||
    (when.on ? when.on !== day : wish === 'notnow' && !holds(s, NOT));
  // And of "an hour of the essay tomorrow" nothing is done
  if (isTask && day && (wish === 'some' ? day > m.today : /notnow|gone/.test(wish) && isThen))
    return each('put', { date: dayText(day) });
  // "Only half an hour of taxes today": so much of it today, and the rest later
  const sittingToday =
    size &&
    isTask &&
    holds(s, 'today|tonight') &&
    !SPENT.test(s.replace(/\b(not|no|can'?t|\w+n't)\b.*\bmore\b|\bmore not\b/, ''));
  if (sittingToday && /some|size/.test(wish)) return each('size', { total: 0, sitting: size });
  // "No gym on Friday and Monday"
  if (wish === 'put' && /^no \w+ on/.test(s)) wish = 'gone';
  switch (wish) {
    case 'done':
      // "Grandma passed away"
      if (/\b(died|passed away)\b/.test(s)) return [tell('talk')];
      // Whether a medicine was taken is answered where it is kept, and never in passing
      if (first?.sort === 'routine' && holds(first.name.toLowerCase(), `(${TAKEN})s?`))
        return [tell('thing', keys)];
      // "Mum called": she did
      if (/(?<! (the|is|was)) (called|rang|phoned|texted)( me( back)?)?$/.test(s)) return null;
      // "Just got in, work done": what begins tonight isn't over yet
      if (first?.sort === 'event' && stands === m.today && stood! > (m.now ?? 1440) + 360)
        return [tell('glad')];
      // "Dropped the bike off, it's ready Tuesday", but "paid the rent on Monday" is over
      return day! > m.today && !attended && first && /,|\bit'?s\b/.test(s)
        ? [...each('done')!, tell('left')]
        : each('done');
    case 'some': {
      // "An hour on the essay", and nothing that says it was
      if (size && !c.odd.length && !c.says.size && !when.day && !/yesterday/.test(s)) return each('first');
      const of = /(\d+)\D* (out )?of (\w+ )?(\d+)/.exec(s);
      const part = of ? +of[1]! / +of[4]! : /\bhalf(way)?\b(?!.*\bmissing)/.test(s) ? 0.5 : 0;
      if (!isTask) return each('stay');
      if (size && !holds(s, 'left|to go|more')) return each('done', { minutes: size });
      return part > 0 && part < 1 ? each('done', { part }) : each('stay');
    }
    case 'put': {
      if (c.sizes > 1 && !when.time) return null; // "2 hours today, 3 tomorrow"
      // "Move it to Friday", and nothing was spoken of
      if (!first)
        return day && holds(s, 'it|that|this|meant')
          ? [{ action: 'put', keys: [], date: dayText(day), ...(at && { start: at }) }]
          : null;
      // "Ana can't do Friday", "the dentist is closed tomorrow": when else is asked
      if (day === dayNumber(first.day) && !at && holds(s, "can'?t|cannot|not|closed|shut|full|swap"))
        return each('put');
      if (anchor?.at && anchor.day && !at) {
        const after = clockText(min(1380, clockMinute(anchor.at)! + 60));
        return each('put', {
          date: dayText(day ?? dayNumber(anchor.day)!),
          ...(holds(s, 'after') && { after }),
        });
      }
      if (size && holds(s, 'later?|behind|back|earlier|forward|delayed|postpone|beforehand'))
        return each('put', {
          ...(day && { date: dayText(day) }),
          by: holds(s, 'earlier|forward|beforehand') ? -size : size,
        });
      const over =
        attended &&
        !when.till &&
        at &&
        holds(
          s,
          '(ends?|finish(es)?( (in |with )?(the |my )?\\w+)?|over|early|until)( at)? (\\d\\S*|half|quarter|noon|midnight)',
        );
      // A shift from four until eleven ends at night
      const night = over && !hour!.sure && minute <= stood! ? 720 : 0;
      // "Work on the essay until 11 tonight": it doesn't begin then
      const open =
        !attended &&
        !when.till &&
        !c.says.has('not') &&
        holds(s, '(until|before|by) (\\d\\S*|noon|midnight)');
      const start =
        !at || open
          ? {}
          : over
            ? { till: endText((minute + night) % 1440) }
            : { start: at, ...(to && { till: endText(to % 1440) }) };
      // "Gym only Monday and Friday now", "yoga is on Wednesdays now"; but not "Thursdays instead of every Wednesday"
      const weekdays = s
        .replace(/\b(instead of|not)( on| every)* \w+/g, '')
        .split(' ')
        .flatMap((word) => DAYS.get(word) ?? []);
      const both = weekdays.length > 2 || holds(s, '{wd} (and|&|,) (every )?{wd}');
      const isNext = holds(line.s, 'from next week');
      if (/week|goal/.test(first.sort) && weekdays.length && day && (ever || both || isNext)) {
        const days = weekdays.map((one) => dayText(m.today + ((one - weekday(m.today) + 7) % 7)));
        return each('put', { days, ...(isNext && { from: dayText(mondayOf(m.today) + 7) }), ...start });
      }
      if (!day && !at && !hours) {
        if (attended) return each('put');
        // "Papers first, then food": what stands there today stays
        return each(holds(s, NOT) ? 'away' : ({ day }) => (day === dayText(m.today) ? 'stay' : 'first'));
      }
      const again = holds(s, 'missed') && when.on;
      const change = {
        ...(attended && holds(s, 'this (week|time)') && first.day && { on: first.day }),
        ...(when.on && { on: dayText(when.on) }),
        ...(day && !(attended && last !== day) && { date: dayText(day) }),
        ...start,
        ...(!at && hours && !within(first.at, hours) && { after: hours[0] }),
        ...(ever && { all: true }),
        ...(again && { again: true }),
      };
      // "Gym in the evening", "kitchen before noon", and that is where it stands
      return each(day || Object.keys(change).length ? 'put' : attended ? 'stay' : 'first', change);
    }
    case 'notnow':
      // "Kitchen not yet", "try again later": it stands today all the same
      if (
        !when.day &&
        !attended &&
        (holds(s, 'yet') || (isToday && holds(s, 'later'))) &&
        !holds(s, 'not today')
      )
        return each('stay');
      // Another day is asked for, but "they'll call back" when there is one
      if (first?.sort === 'event' && !/'?ll (call|ring|phone|text|e?mail|let)\b/.test(s)) return each('put');
      return each(({ sort }) => (/task|goal/.test(sort) ? 'away' : 'miss'), on);
    case 'gone': {
      // "Football is cancelled until November"
      const back = attended && day! > m.today && holds(s, 'until|by');
      // "No gym for two weeks"
      const run = attended && when.by && holds(s, 'for') ? when.by : 0;
      const days = run
        ? { day: dayText(m.today), last: dayText(m.today + run - 1) }
        : back
          ? { day: dayText(m.today), last: dayText(day! - 1) }
          : { ...on, ...(last !== day && { last: dayText(last!) }) };
      return each(
        ({ sort }) =>
          /event|week|routine/.test(sort) && !((ever || c.says.has('bin')) && !onDay && sort !== 'event')
            ? 'miss'
            : sort === 'task' && onDay
              ? 'away'
              : 'remove',
        { ...days, ...all },
      );
    }
    case 'due':
      // "Kant on the 11th of February" may well be another thing
      if (last && last > stands + 30 && !c.says.has('due') && !holds(s, 'by|until|before')) return null;
      return last && !attended ? each('dueOn', { deadline: dayText(last) }) : null;
    case 'size': {
      if (c.sizes > 1) return null; // "10 minutes now, so 2 hours should do"
      const off = c.says.has('off') || holds(s, 'less|shorter');
      // "Only 2 more hours" are all that is left
      const more = off || (MORE.test(s) && !holds(s, 'only|just'));
      return size
        ? each('size', {
            total: off ? -size : size,
            ...(more && { more: true }),
            ...(c.sitting && { sitting: c.sitting }),
          })
        : // "It takes way longer than I thought", and nobody knows by how much
          isTask && holds(s, 'longer|more')
          ? [tell('longer', keysOf(things[0]!))]
          : null;
    }
    case 'next':
      return each(attended ? 'stay' : 'first');
    case 'away': {
      // "Off after the dentist", "half a day off" and "between 12 and 2 I can't" leave some of it
      if (
        when.till ||
        (!at &&
          /^(and )?then\b(?!.*\buntil\b)|\bafter\b|\bbetween \d|\bhalf (an? |the |of the )?day\b/.test(s))
      )
        return null;
      const then = dayText(onDay ?? m.today);
      const starting = (start: string): Op[] => [{ action: 'dayStart', day: then, start }];
      const ending = (end: string): Op[] => [{ action: 'dayEnd', day: then, end }];
      // "Back at 2", "leaving at one": a part of the day
      if (at) return holds(s, 'before|back|home|starts?|up|until') ? starting(at) : ending(at);
      // "Not around tomorrow morning": the rest of that day stays
      if (hours && !when.by && !when.on && last === day && !/\b(sick|ill|poorly|fever|since|all)\b/.test(s))
        return part === 'morning' ? starting(hours[1]) : ending(hours[0]);
      // "Home Friday to Monday", "in bed till Saturday", "two weeks from Saturday"
      const days = [holds(s, 'instead') ? day : when.on, day, last, when.ends].filter(
        (one) => one !== undefined,
      );
      const ends = max(m.today, ...days);
      const starts = days.length && (min(...days) < ends || !holds(s, 'until|by')) ? min(...days) : m.today;
      // "I'm calling in sick": the shift goes as well. Of what is weekly only the next day is known here
      const shifts = known.filter(
        ({ name, sort, day }) =>
          (sort === 'week' || (sort === 'event' && dayNumber(day) === starts)) &&
          /\b(work|job|shift|nights?)\b/i.test(name),
      );
      return [
        {
          action: 'dayOff',
          keys: [],
          day: dayText(starts),
          last: dayText(when.by ? starts + when.by - 1 : ends),
        },
        // "Off till Friday, no lectures either"
        ...(/\b(no|without|skip|drop|cancel)\b/.test(s) && attended
          ? each('miss', { day: dayText(starts) })!
          : []),
        ...(/\b(sick|ill|poorly)\b/.test(s) ? shifts : []).map(
          ({ key }): KnownOp => ({ action: 'miss', keys: [key], day: dayText(starts) }),
        ),
      ];
    }
    case 'less': {
      // "Everything is too much today": how it is, and nothing is asked for
      if (!c.says.size && !holds(s, ASKED)) return [tell('talk')];
      if (/\bweek/.test(s) && !when.day) return null; // of several days none is meant
      const whole = dayAtOnce(c, keys, m);
      if (whole) return [whole];
      return [{ action: 'lighten', keys: keys, day: dayText(day ?? m.today) }];
    }
    case 'idea':
      return [tell('now', [], size ? { minutes: size } : {})];
    case 'ask':
      return [askedOf(c, keys, at, first)];
    case 'keep':
      return each('stay') ?? [tell('talk')];
    case 'talk':
    case 'low':
    case 'glad':
      return [tell(SOUNDS[wish])];
    case 'other':
      return holds(s, 'undo|wrong (one|button)') ? [{ action: 'undo', keys: [] }] : null;
    default:
      return null;
  }
}
