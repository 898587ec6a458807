// Questions that the plan can answer, and wishes about a whole day.

import { clockMinute, clockText, dayText, weekday } from '../days.ts';
import type { Moment } from '../intent/interpret.ts';
import { holds } from '../intent/phrases.ts';
import type { Known, KnownOp } from '../types.ts';
import { min } from '../values.ts';
import type { Clause } from './clause.ts';

type Asked = Extract<KnownOp, { action: 'tell' }>['about'];

const ASKS =
  /^((and|wait|so|ok|but|um|hey|oh|no|hi|hello|please|at(?= what)|(can|could|would|will) you) )*((tell|show) me (?=what(?! to)|when|where|about)|(what time|when) i have (?!time|energy|money|a |got|to )|remind me (?=what)|when (is|are|am|do|does|did|was|will|can|could|should)|whens|when's|what(?! to)|whats|what's|where|wheres|which|who'?s?|how'?s?|why|am i|did (i|you)|will i|can i fit|do i|do we|do you think|have i|should i|shall i|if i|(can|could) i still|next(?= (deadline|exam|shift|appointment|class|lecture|day off)\b)|anything(?= (on|for|urgent|due|planned)\b)|free(?= (on|at|this|next|\w+day|to\w+)\b)|any (?=free|time|room|space|gap)|(is|are) (?=(\w+day|tomorrow|(my|this|next) \w+) (\w+ )*(full|busy|free|packed|empty|clear)\b))\b/;
/** "Can I still make it to the exam": not when it is, but whether there is time enough. */
const MANAGES = /^((and|so|ok|but|then|\W+) )*(can|could|will|do|am) i\b(?! have)/;
const ASKS_OF = /^((and|wait|so|ok) )*(is|are|was|does|has|do|did)\b/;
const NEXT =
  /\b(what|whats|what's|where)\b.*\b(now|next(?! (week|month))|first|start|begin)\b|\bwhat i should do\b|\bwhat fits\b|\bmost (urgent|important)\b|\bwhat (can|could|should|do|was) i (still )?(do|doing)\b/;
export const PARTS: Record<string, [string, string]> = {
  morning: ['08:00', '12:00'],
  afternoon: ['12:00', '18:59'],
  evening: ['17:00', '23:59'],
  tonight: ['17:00', '23:59'],
  night: ['17:00', '23:59'],
  'at lunch': ['12:00', '14:00'],
  'before lunch': ['08:00', '12:00'],
  'after lunch': ['13:00', '18:59'],
  'after dinner': ['19:00', '23:59'],
  'after work': ['17:00', '23:59'],
};
export const partOf = (s: string): string | undefined => Object.keys(PARTS).find((name) => s.includes(name));

export const tell = (about: Asked, keys: string[] = [], more: object = {}): KnownOp => ({
  action: 'tell',
  about,
  keys,
  ...more,
});

export const askedOf = (
  { s, when, size, end }: Clause,
  keys: string[],
  at: string | undefined,
  first?: Known,
): KnownOp | null => {
  const day = !when.day
    ? {}
    : { day: dayText(when.day), ...(when.last && when.last !== when.day && { last: dayText(when.last) }) };
  if (end === ':') return null;
  if (!ASKS.test(s) && !(ASKS_OF.test(s) && (holds(s, 'is (there|it|any\\w+)') || end === '?'))) return null;
  if (/\blist$|\b(get|buy|need(?:ed)?)\b.* (shops?|store|supermarket|anything)\b|^what.* buy\b/.test(s))
    return tell('lists', keys);
  if (
    holds(s, '(did|have) i (?!say)(\\w+ )*(done|do|finish(ed)?|manage)') &&
    !keys.length &&
    !holds(s, 'to do')
  )
    return tell('done', [], holds(s, 'today') ? day : {});
  // Whether to take one, or two, is not for a planner to say
  if (
    first?.sort === 'routine' &&
    /\b(?:can|may|should|shall|could|do) i (?:still |just )?take\b|\btake (?:two|double|another|both|extra)\b/.test(
      s,
    )
  )
    return tell('leaflet', keys);
  if (/^(if|should|shall|why|how(?! (much|long|many|late)))\b|\b(bad|okay|ok|worth|fine) (if|to)\b/.test(s))
    return tell('unknown', keys);
  // "What's my next shift"
  const ofOne =
    /\bnext (?:deadline|\w+ due)\b/.test(s) || (keys.length > 0 && / next (?!thing|one|task|up)\w/.test(s));
  if (NEXT.test(s) && !at && !ofOne && !(keys.length && holds(s, 'what time')))
    return tell('now', [], { ...(size && { minutes: size }) });
  const [start, to] = at ? [at, clockText(min(1439, clockMinute(at)! + 30))] : (PARTS[partOf(s) ?? ''] ?? []);
  if (
    (size || holds(s, 'hour|gap|space|room|time|slot|minutes|free \\w+|fit')) &&
    (!keys.length || size || holds(s, '(time|room) (for|to)|when .*fit')) &&
    holds(s, 'is there|any|anywhere|when|have') &&
    !/what/.test(s)
  )
    return tell('free', [], { ...day, ...(start && { from: start }), minutes: size ?? 60 });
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
  if (
    !when.day &&
    !start &&
    !holds(
      s,
      'i forg[eo]t|forgotten|miss(ing|ed)?|left$|open$|have i got|the plan|my (day|schedule)|planned|coming up',
    )
  )
    return tell('unknown', []);
  return tell('day', [], { ...day, ...(start && to && { from: start, to }) });
};

const ALL =
  'everything|all|rest|stuff|things|schedule|calendar|plans|events|appointments|meetings|(my|whole) day';
/** "Push everything to tomorrow", "make today easier", "nothing today except the landlord". */
export function wholeDay({ s, says, when, odd, size }: Clause, keys: string[], m: Moment): KnownOp | null {
  const of = (day = m.today, date?: number, more = {}): KnownOp => ({
    action: 'lighten',
    keys,
    day: dayText(day),
    ...(date && { date: dayText(date) }),
    ...more,
  });
  const spares = holds(s, '(everything|all|anything|nothing)\\b.*\\b(except|but|apart)');
  if (keys.length && spares && (says.has('later') || says.has('move'))) return of(when.on, when.day);
  if (keys.length && spares && says.has('skip')) return of(when.day, undefined, { also: 'all' });
  // "Today only the essay, move everything else to tomorrow"
  if (keys.length && says.has('move') && when.day && (spares || holds(s, 'everything else|the rest')))
    return of(when.on, when.day);
  if (keys.length) return null;
  // "Move everything from tomorrow to next week"
  const monday = m.today + ((8 - weekday(m.today)) % 7 || 7);
  const on = holds(s, 'from tomorrow') ? m.today + 1 : when.on;
  if (on && says.has('move') && holds(s, ALL) && (when.day || holds(s, 'next week')))
    return of(on, when.day ?? monday);
  if (holds(s, 'week|after|before|until|except') || when.time || size) return null;
  if (
    says.has('skip') &&
    !odd.length &&
    (when.day || holds(s, 'everything|my day')) &&
    !holds(s, 'it|that|them|this(?! \\w+(ing|noon))')
  ) {
    const part = partOf(s);
    return of(when.day, undefined, {
      ...(part && { from: PARTS[part]![0] }),
      also: holds(s, '(appointment|meeting|event|plan)s') ? 'events' : 'all',
    });
  }
  if (!holds(s, ALL) || odd.length > 2) return null;
  if (when.day && says.has('move') && /\b(to|till?|until) /.test(s)) return of(when.on, when.day);
  return says.has('move') || says.has('later') || holds(s, 'other day') ? of(when.day) : null;
}
