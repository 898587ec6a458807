// Questions that the plan can answer, and wishes about a whole day.

import { clockMinute, clockText, dayText } from '../days.ts';
import type { Moment } from '../intent/interpret.ts';
import { holds } from '../intent/phrases.ts';
import type { Known, KnownOp } from '../types.ts';
import { min } from '../values.ts';
import { type Clause, isMoved } from './clause.ts';

/**
 * The kinds of answer are taken from the `tell` operation itself, so a kind that is unknown there
 * fails to compile here.
 */
type Asked = Extract<KnownOp, { action: 'tell' }>['about'];

/** "Can I still make it to the exam": not when it is, but whether there is time enough. */
const MANAGES = /^((and|so|ok|but|then|\W+) )*(can|could|will|do|am) i\b(?! have)/;
const NEXT =
  /\b(what|whats|what's|where)\b.*\b(now|next(?! (week|month|deadline))|first|start|begin)\b|\bmost (urgent|important)\b|\bwhat (can|could|should|do|was) i (still )?(do|doing)\b/;
const EVENING: [string, string] = ['17:00', '23:59'];
/**
 * Names are tried in this order and the ranges may overlap: 17:30 lies in the afternoon and in the
 * evening. `dayAtOnce` takes just the start of a range, `askedOf` the end as well.
 */
export const PARTS: Record<string, [string, string]> = {
  morning: ['08:00', '12:00'],
  afternoon: ['12:00', '18:59'],
  evening: EVENING,
  tonight: EVENING,
  night: EVENING,
  'at lunch': ['12:00', '14:00'],
  'before lunch': ['08:00', '12:00'],
  'after lunch': ['13:00', '18:59'],
  'after dinner': ['19:00', '23:59'],
  'after work': EVENING,
};
/**
 * Finds the name as a piece of the text, so "mornings" counts too. Where two parts are said, the
 * one earlier in `PARTS` wins, not the one said first.
 */
export const partOf = (s: string): string | undefined => Object.keys(PARTS).find((name) => s.includes(name));

export const tell = (about: Asked, keys: string[] = [], more: object = {}): KnownOp => ({
  action: 'tell',
  about,
  keys,
  ...more,
});

/** What the plan can answer of a question. */
export function askedOf(
  { s, when, size }: Clause,
  keys: string[],
  at: string | undefined,
  first?: Known,
): KnownOp {
  // `last` goes along only for a range; a single day has the same day in both fields and is told
  // as `day` alone.
  const day = when.day
    ? { day: dayText(when.day), ...(when.last !== when.day && { last: dayText(when.last!) }) }
    : {};
  // From here on the first reading that fits wins, so the order matters. Lists come before named
  // things, or "what's on Sean's list" could be answered as a question about Sean's thing.
  if (/\blist$|\b(get|buy|need(ed)?)\b.* (shops?|store|supermarket|anything)\b|^what.* buy\b/.test(s))
    return tell('lists', keys);
  if (
    (!keys.length && holds(s, '(did|have) i (\\w+ )*(do|done|finish(ed)?|manage)(?! to)')) ||
    holds(s, 'how (much|many hours) (did|have) i')
  )
    return tell('done', [], holds(s, 'today') ? day : {});
  // Whether to take one, or two, is not for a planner to say
  if (
    first?.sort === 'routine' &&
    /\b(can|may|should|shall|could|do) i (still |just )?take\b|\btake (two|double|another|both|extra)\b/.test(
      s,
    )
  )
    return tell('leaflet', keys);
  // Advice and reasons are not in the plan, even where a known thing is named. "How much", "how
  // long", "how many" and "how late" may be, and go on.
  if (/^(if|should|shall|why|how(?! (much|long|many|late)))\b|\b(bad|okay|ok|worth|fine) (if|to)\b/.test(s))
    return tell('unknown', keys);
  if (NEXT.test(s) && !at && !keys.length) return tell('now', [], size ? { minutes: size } : {});
  // A clock time stands for the half hour from it: 15:00 gives 15:00 to 15:30, and 23:45 is held
  // at 1439, the last minute of the day. It goes before a part of the day; with neither, both ends
  // stay undefined.
  const [from, to] = at ? [at, clockText(min(1439, clockMinute(at)! + 30))] : (PARTS[partOf(s) ?? ''] ?? []);
  if (size || holds(s, '(time|room) (for|to)|free \\w+'))
    return tell('free', [], { ...day, ...(from && { from }), minutes: size ?? 60 });
  if (keys.length)
    return tell(
      'thing',
      keys,
      holds(s, 'finish|ends?|over|until when|how long (?!until)')
        ? { ends: true }
        : MANAGES.test(s) && !when.time
          ? { fits: true }
          : {},
    );
  if (holds(s, 'due|urgent|deadlines?|(before|by) (the )?\\w+$')) return tell('due', [], day);
  // Any day, hour or part of a day is enough to show the plan; without these, one of the words
  // listed must say so.
  return when.day || from || holds(s, 'forgotten|left|the plan|my (day|schedule)|planned|coming up')
    ? tell('day', [], { ...day, ...(from && { from, to }) })
    : tell('unknown');
}

const ALL =
  'everything|all|rest|stuff|things|schedule|calendar|plans|events|appointments|meetings|(my|whole) day';
/**
 * With things named, these words must be there too: the things are then the exceptions, and not
 * what the order is about.
 */
const BUT_THESE = '(everything|all|anything|nothing)\\b.*\\b(except|but|apart)|everything else|the rest';
/** "Push everything to tomorrow", "make today easier", "nothing today except the landlord". */
export function dayAtOnce({ s, says, when, odd, size }: Clause, keys: string[], m: Moment): KnownOp | null {
  const isPut = isMoved(says);
  // "Cancel Thursday"
  const isDay =
    !keys.length && !odd.length && !isPut && when.day && !holds(s, 'it|that|them|this(?! \\w+(ing|noon))');
  // An hour or a length belongs to one thing, not to a whole day.
  if (when.time || size || !(isDay || holds(s, keys.length ? BUT_THESE : ALL))) return null;
  // Of several days, or a part of one, none is cleared
  if (!isPut && (!says.has('skip') || (!keys.length && holds(s, 'week|after|before')))) return null;
  // In "push everything from Friday to Monday" the target is Monday and `when.on` is Friday, the
  // day that is lightened. Without "to" or an exception, the day said is itself the one to
  // lighten, and no target is given.
  const to = isPut && (keys.length || / (to|till?|until) /.test(s)) ? when.day : undefined;
  const part = partOf(s);
  return {
    action: 'lighten',
    keys,
    day: dayText((to ? when.on : when.day) ?? m.today),
    ...(to && { date: dayText(to) }),
    ...(!isPut && {
      ...(part && { from: PARTS[part]![0] }),
      also: holds(s, '(appointment|meeting|event|plan)s') ? 'events' : 'all',
    }),
  };
}
