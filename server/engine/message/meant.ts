// What is to become of known work, once it was heard what is wanted: the day, hour and length are read from the words, and
// the things from what they name.

import { clockMinute, clockText, dayNumber, dayText } from '../days.ts';
import type { Wish } from '../heard/heard.ts';
import { minuteOf, rangeOf } from '../intent/clock.ts';
import { factsOf } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { type Line, Place } from '../intent/line.ts';
import { holds, is, singular } from '../intent/phrases.ts';
import { type Time, time } from '../intent/values.ts';
import type { Known, KnownOp } from '../types.ts';
import { askedOf, PARTS, partOf } from './asked.ts';
import type { Clause } from './clause.ts';

/** "Don't cancel the dentist": it stays. */
const DENIED =
  /\b(not|never|don'?t|won'?t|didn'?t|haven'?t) ((want|wanna|need|have|mean|going|gonna|to|ever|please|actually|let|me) )*(cancel|skip|drop|delete|remove|bin|scrap|ditch|clear|move|miss)/;
/** Which half of the day its name says. */
const HALVES: [part: RegExp, from: number][] = [
  [/morning|before lunch/, 0],
  [/evening|night|afternoon|after/, 720],
];
/** "Sunday instead, 11": an hour without any word that says so. */
function bareIn({ from, to }: Clause, line: Line): Time | undefined {
  for (let i = to - 1; i >= from; i--) {
    const p = new Place(line, i);
    const found = /^\d/.test(line.t[i]!.w) ? time(p) : null;
    const before = line.t[i - 1]?.w ?? '';
    const next = line.t[p.i]?.w ?? '';
    if (
      found &&
      found.min < 1440 &&
      !is(
        before,
        'not|room|no|number|ch|chapter|part|platform|gate|floor|group|year|page|question|the|for|of|about|only',
      ) &&
      (!/\p{L}/u.test(next) ||
        is(
          next,
          'now|instead|not|rather|still|or|on|if|pls|please|ok|then|so|and|at|this|next|from|with|w|tomorrow|today|{wd}',
        ))
    )
      return found;
  }
  return undefined;
}
/** "Another hour", "an hour more", but not "longer than I thought, make it two hours". */
const MORE = /\b(another|extra|add)\b|\b(hours?|minutes?|half) (more|extra|longer)\b/;
/** How a remark is answered. */
export const SOUNDS = { talk: 'noted', low: 'talk', glad: 'glad' } as const;
/** What is in the evening anyway stays at its hour. */
const within = (at: string | undefined, [from, to]: readonly [string, string]): boolean =>
  !!at && at >= from && at <= to;
const EVER = 'from now on|any ?more|for good|every week|now on|permanently';

/** The changes that a piece asks for. Null when it doesn't say enough, and its words stay with the person. */
export function meant(
  wish: Wish,
  c: Clause,
  things: readonly (readonly number[])[],
  known: readonly Known[],
  m: Moment,
  line: Line,
): KnownOp[] | null {
  const { s, when } = c;
  const hours = /\b(?:another|extra|one more) (half )?(?:an )?hour\b/.exec(s);
  const size = c.size ?? (hours ? (hours[1] ? 30 : 60) : undefined);
  const keysOf = (of: readonly number[]): string[] => of.map((i) => known[i]!.key);
  const first = known[things[0]?.[0] ?? -1];
  const attended = first?.sort === 'event' || first?.sort === 'week';
  const facts = factsOf(line, m, m.now);
  const stands = when.on ?? dayNumber(first?.day) ?? m.today;
  const day = when.day ?? (when.by ? stands + when.by : undefined);
  const last = when.last && when.last > (day ?? 0) ? when.last : day;
  const isToday = (day ?? stands) === m.today;
  const hour = when.time ?? (/put|next/.test(wish) ? bareIn(c, line) : undefined);
  const part = partOf(s);
  const [from, to] = !hour
    ? []
    : when.till
      ? rangeOf(hour, when.till, facts, isToday)
      : [minuteOf(hour, facts, isToday)];
  // Dinner at seven is moved to eight in the evening
  const stood = clockMinute(first?.at);
  const far = from !== undefined && stood !== null && Math.abs(from - stood) >= 600;
  const half = HALVES.find(([said]) => part && said.test(part))?.[1];
  const minute =
    from === undefined || hour!.sure || when.till
      ? from
      : half === undefined
        ? from + (far ? 720 : 0)
        : (from % 720) + half;
  const at = minute === undefined ? undefined : clockText(minute % 1440);
  const each = (op: object | ((thing: Known) => object)): KnownOp[] =>
    things.map(
      (of) => ({ ...(typeof op === 'function' ? op(known[of[0]!]!) : op), keys: keysOf(of) }) as KnownOp,
    );
  const on = day ? { day: dayText(day) } : {};
  const one: KnownOp = { action: 'stay', keys: [] };
  if (DENIED.test(s) && /gone|put|notnow/.test(wish) && things.length) return each({ action: 'stay' });
  switch (wish) {
    case 'done':
      // "Took all my pills" is ticked nowhere
      if (first?.sort === 'routine' && holds(s, 'all|many|whole|lots?|loads?|pack(et)?|bottle')) return null;
      // "Mum called": she did
      return things.length && !/ (called|rang|phoned|texted)$/.test(s) ? each({ action: 'done' }) : null;
    case 'some': {
      // "An hour on the essay", and nothing that says it was
      if (size && !c.odd.length && !c.says.size && !when.day) return each({ action: 'first' });
      const of = /(\d+)\D* (?:of|out of) (?:\w+ )?(\d+)\b/.exec(s);
      const part = of ? +of[1]! / +of[2]! : holds(s, 'half|halfway') ? 0.5 : 0;
      if (first?.sort !== 'task') return each({ action: 'stay' });
      if (size && !holds(s, 'left|to go|more')) return each({ action: 'done', minutes: size });
      return each(part > 0 && part < 1 ? { action: 'done', part } : { action: 'stay' });
    }
    case 'put': {
      if (!things.length || (c.sizes > 1 && !when.time)) return null; // "2 hours today, 3 tomorrow"
      // "Can't face it tomorrow morning"
      if (!attended && !at && part && (c.says.has('cant') || c.says.has('not')) && !when.on)
        return each({ action: 'away', ...on });
      const over =
        attended &&
        !when.till &&
        at &&
        holds(s, '(ends?|finish(es)?|over|until|till?)( at)? (\\d+|half|quarter|noon)');
      const start = !at ? {} : over ? { till: at } : { start: at, ...(to && { till: clockText(to % 1440) }) };
      const ever = c.weekly || holds(line.s, EVER);
      if (ever && /week|goal/.test(first!.sort) && day && when.named)
        return each({ action: 'put', days: [dayText(day)], ...start });
      const open = attended && last !== day;
      if (!day && !at && !part) return attended ? each({ action: 'put' }) : each({ action: 'away' });
      return each({
        action: 'put',
        ...(when.on && { on: dayText(when.on) }),
        ...(day && !open && { date: dayText(day) }),
        ...start,
        ...(!at && part && PARTS[part] && !within(first?.at, PARTS[part]) && { after: PARTS[part][0] }),
        ...(ever && { all: true }),
      });
    }
    case 'notnow':
      return things.length
        ? each(({ sort }) =>
            /task|goal/.test(sort)
              ? { action: 'away', ...(when.on && { day: dayText(when.on) }) }
              : { action: sort === 'event' ? 'put' : 'miss', ...(sort !== 'event' && on) },
          )
        : null;
    case 'gone':
      return things.length
        ? each(({ sort }) => ({
            action: /event|week|routine/.test(sort) ? 'miss' : 'remove',
            ...on,
            ...(last !== day && { last: dayText(last!) }),
          }))
        : null;
    case 'due':
      // "Kant on the 11th of February" may well be another thing
      if (last && last > stands + 30 && !c.says.has('due') && !holds(s, 'by|until|till?|before')) return null;
      return things.length && last && !attended ? each({ action: 'dueOn', deadline: dayText(last) }) : null;
    case 'size':
      return things.length && size
        ? each({
            action: 'size',
            total: size,
            ...(MORE.test(s) && { more: true }),
          })
        : null;
    case 'next':
      return things.length ? each(attended ? { action: 'stay' } : { action: 'first' }) : null;
    case 'got': {
      const said = (item: string): boolean =>
        item
          .toLowerCase()
          .split(' ')
          .some(
            (word) => word.length > 2 && s.split(' ').some((other) => singular(other) === singular(word)),
          );
      const list = known.find(({ items = [] }) => items.some(said));
      if (list && !holds(s, 'no|out of|forgot|need|sold'))
        return [{ action: 'got', keys: [list.key], items: list.items!.filter(said) }];
      return list ? [{ ...one, keys: [list.key] }] : null;
    }
    case 'away':
      if (when.till) return null;
      // "Working till 8", "leaving at one": a part of the day
      if (at) {
        const then = dayText(day ?? m.today);
        const early = holds(s, 'until|till?|before');
        const op = early
          ? { action: 'dayStart', day: then, start: at }
          : { action: 'dayEnd', day: then, end: at };
        return [op as unknown as KnownOp];
      }
      return [{ action: 'dayOff', keys: [], day: dayText(day ?? m.today), last: dayText(last ?? m.today) }];
    case 'less':
      if (/\bweek/.test(s) && !when.day) return null; // of several days none is meant
      return [{ action: 'lighten', keys: things.flatMap(keysOf), day: dayText(day ?? m.today) }];
    case 'idea':
      return [{ action: 'tell', about: 'now', keys: [], ...(size && { minutes: size }) }];
    case 'ask':
      return [
        askedOf({ ...c, end: '?' }, things.flatMap(keysOf), at, first) ??
          ({
            action: 'tell',
            about: things.length ? 'thing' : day || at ? 'day' : 'unknown',
            keys: things.flatMap(keysOf),
            ...on,
          } as KnownOp),
      ];
    case 'keep':
      return things.length ? each({ action: 'stay' }) : [{ action: 'tell', about: 'talk', keys: [] }];
    case 'talk':
    case 'low':
    case 'glad':
      return [{ action: 'tell', about: SOUNDS[wish], keys: [] }];
    default:
      return null;
  }
}
