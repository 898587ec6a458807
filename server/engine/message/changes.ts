// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.

import { clockText, dayText } from '../days.ts';
import { minuteOf } from '../intent/clock.ts';
import { type DayFound, dayAt } from '../intent/dates.ts';
import { closes, factsOf, isDoing, isWord, phraseOn } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { phraseAt, phraseIn, phrases } from '../intent/phrases.ts';
import { type Time, timeAt } from '../intent/times.ts';
import { type Token, tokens } from '../intent/tokens.ts';
import { at, lengthAt } from '../intent/values.ts';
import { ATTENDED, BIG } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';

export interface Change {
  op?: Op;
  title: string;
  /** It changes something, but the words do not say all of it: a language model may read it. */
  unclear?: 'edit' | 'reference';
}

const LEAD = phrases(
  "please|can you|could you|would you|can we|could we|i need to|i have to|i want to|i'd like to|need to|have to|let's|lets|also|and|then|so|ok|okay|oh|actually|hey|hi|just|but|i should|i must|we need to|i think i should|i'll|i will",
);
const PRONOUN = /^(?:it|that|this|them|those|these)$/;

/** A clause as a change sees it: its words behind "please" and "can you". */
interface Clause {
  t: Token[];
  said: string[];
  m: Moment;
  text: string;
}

export function changesOf(text: string, m: Moment): Change[] | null {
  let t = tokens(text);
  while (t.length && !/[\p{L}\p{N}]/u.test(t[0]!.raw)) t = t.slice(1);
  for (let lead = 1; lead; ) {
    lead = phraseOn(LEAD, t, 0);
    if (lead >= t.length) return null;
    t = t.slice(lead);
    while (t.length && at(t, 0) === ',') t = t.slice(1);
  }
  // "cancel everything tomorrow, I'm ill": the reason is no part of the name.
  const why = t.findIndex((x, i) => i > 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  if (why > 0) t = t.slice(0, why);
  while (t.length && /^(?:[.!,?]|please|thanks)$/.test(t.at(-1)!.w)) t = t.slice(0, -1);
  if (!t.length) return null;
  const c: Clause = { t, said: t.map((x) => x.w), m, text };
  for (const read of READERS) {
    const found = read(c);
    if (found) return found;
  }
  return null;
}

// ---- naming the thing

const NOT_NAME =
  /^(?:about|called|named|the|my|our|a|an|all|every|each|task|of|on|at|from|for|that|this|today|both|any|upcoming|whole|entire|with)$/;
const tidy = (t: readonly Token[], from: number, to: number): string => {
  let [a, b] = [from, to];
  while (a < b && (NOT_NAME.test(at(t, a)) || !isWord(t, a))) a++;
  while (
    b > a &&
    (/^(?:task|tasks|on|at|to|from|for|the|until|is|back|forward|out|by|of|and)$/.test(at(t, b - 1)) ||
      !isWord(t, b - 1))
  )
    b--;
  let text = '';
  for (let i = a; i < b; i++) text += (i > a && !t[i]!.tight ? ' ' : '') + t[i]!.raw;
  return text.replace(/'s$/i, '');
};

interface Named {
  name: string;
  day?: number;
  time?: Time;
  all: boolean;
}
/** The words that name a thing, and the day and time said with it: "tomorrow's lecture", "all lectures on Friday". */
function namedIn(c: Clause, from: number, to: number): Named {
  const keep: Token[] = [];
  let day: number | undefined;
  let time: Time | undefined;
  let all = false;
  for (let i = from; i < to; i++) {
    if (/^(?:all|every|everything)$/.test(at(c.t, i))) all = true;
    const on = /^(?:on|from|for|at|in)$/.test(at(c.t, i)) ? i + 1 : i;
    const found = at(c.t, i) === 'tonight' ? { from: c.m.today, to: i + 1 } : dayAt(c.t, on, c.m);
    if (found && found.to <= to && (found as DayFound).until === undefined && day === undefined) {
      day = found.from;
      i = found.to - 1;
      while (/^(?:morning|afternoon|evening|night)$/.test(at(c.t, i + 1)) && i + 1 < to) i++;
      continue;
    }
    const clock = timeAt(c.t, on);
    if (clock && clock.to <= to && (!clock.bare || at(c.t, i) === 'at')) {
      time = clock;
      i = clock.to - 1;
      continue;
    }
    keep.push(c.t[i]!);
  }
  return {
    name: tidy(keep, 0, keep.length),
    all,
    ...(day !== undefined ? { day } : {}),
    ...(time ? { time } : {}),
  };
}

const GENERAL = /^(?:everything|all|plans|events?)?$/i;
/** One operation for each thing joined by "and" or a comma. */
function each(c: Clause, from: number, to: number, make: (thing: Named) => Op): Change[] {
  const whole = namedIn(c, from, to);
  const names: Named[] = [];
  let start = from;
  for (let i = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+)$/.test(at(c.t, i))) continue;
    const one = namedIn(c, start, i);
    if (one.name || (one.all && GENERAL.test(one.name))) names.push(one);
    start = i + 1;
  }
  return (names.length ? names : [whole]).slice(0, 8).map((one) => {
    const thing: Named = {
      ...one,
      ...(whole.day !== undefined && one.day === undefined ? { day: whole.day } : {}),
    };
    if (GENERAL.test(thing.name)) thing.name = 'events';
    return { op: make(thing), title: thing.name };
  });
}

/** Taking something away needs its name and nothing else: "all meetings after 3" would take too many. */
const VAGUE =
  /\b(?:after|before|for|until|during|except|but|that|which|i|we|you|rest|next|this|last|when|if|and|with me|me)\b/i;
const sound = (found: readonly Change[]): Change[] =>
  found.every(
    (x) =>
      /^["'].*["']$/.test(x.title) ||
      (!VAGUE.test(x.title) && x.title.split(' ').length < 7 && !plainVerb(x.title)),
  )
    ? [...found]
    : [{ title: found[0]?.title ?? '', unclear: 'edit' }];
const plainVerb = (name: string): boolean => {
  const said = tokens(name).map((x) => x.w);
  return said.length > 1 && isDoing(said) && phraseIn(ATTENDED, said) === null;
};

const when = (thing: Named): { targetDate?: string } =>
  thing.day !== undefined ? { targetDate: dayText(thing.day) } : {};

// ---- the forms

type Reader = (c: Clause) => Change[] | null;
const minute = (c: Clause, time: Time, isToday: boolean): number =>
  minuteOf(time, factsOf(c.t, c.m, c.m.now), isToday);

const REPLAN =
  /^(?:plan (?:the hours left|(?:out )?(?:the rest of )?(?:my|the|this|to) ?day|today|the rest of (?:today|the day)|my (?:afternoon|evening|morning)|what(?:'s| is) left(?: of today)?)|re ?-? ?plan(?: .{0,60})?|re ?-? ?(?:do|build|arrange|shuffle|organi[sz]e) (?:my|the|today's|today) ?(?:day|plan|schedule|rest of (?:my|the) day)?|(?:my|the) plan (?:no longer|doesn't|does not|isn't|is not) .{0,200}|(?:i'm|im|i am) (?:running )?(?:so |way |really )?(?:behind|late)(?: schedule| today| with everything)?|fit (?:the rest|everything) in(?:to)? today)$/;
const replan: Reader = (c) =>
  REPLAN.test(c.said.join(' ').replace(/ [.,!].*$/, ''))
    ? [{ op: { action: 'replan' }, title: 'Replan' }]
    : null;

const ENDS =
  /^(?:i )?(?:can |can only |could |will |only |am |'m |i'm |im |have |have to |need to |must |got |gotta |only have |want to |wanna )*(?:(?:work|working|stay|study|be here|free|available|time|go on|keep going|here|do (?:stuff|things|anything)) (?:only )?(?:until|till|to)|(?:stop|quit|leave work|finish work|stop work|stop working|be done|finish working|log off|finish|clock off|done)(?: work| working)? (?:at|by|around)|until|my day ends (?:at|by))$/;
const NO_MORE =
  /^(?:no|not|nothing|can't|cannot|don't)(?: more)?(?: plan| want to| work| working)*(?: anything| work)? (?:after|past)$/;
const STARTS =
  /^(?:i )?(?:'ll |will |only |can |can only |am |'m |i'm |im |don't |can't |cannot |won't |just )*(?:wake up|woke up|get up|got up|waking up|getting up|start|started|starting|start work|start working|begin|be up|up)(?: only| work)? (?:at|by|before|around|from)$|^my day (?:starts|begins) (?:at|around)$/;
/** "I have to stop at 6", "I start at 10 tomorrow". */
const window: Reader = (c) => {
  if (c.said.some((w) => w === 'every' || w === 'daily' || w === 'usually' || w === 'each')) return null;
  const lead = tokens(c.text).map((x) => x.w);
  const mine = lead.some((w) => /^(?:i|i'm|im|i'll|my|no|only)$/.test(w));
  for (let i = 1; i < Math.min(c.t.length, 12); i++) {
    const time = timeAt(c.t, i);
    if (!time || (time.bare && !closes(c.t, time.to))) continue;
    const said = c.said.slice(0, i).join(' ');
    const date = dayAt(c.t, /^(?:on|,)$/.test(at(c.t, time.to)) ? time.to + 1 : time.to, c.m);
    const before = namedIn(c, 0, i);
    const rest = date ? date.to : time.to;
    if (rest < c.t.length && isWord(c.t, rest)) return null;
    const plain =
      before.day === undefined
        ? said
        : said.replace(/\b(?:today|tomorrow|tonight|on \w+day|\w+day)\b ?/g, '').trim();
    const day = date?.from ?? before.day ?? c.m.today;
    if ((ENDS.test(plain) && mine) || NO_MORE.test(plain)) {
      // The day ends in its second half, unless that was said otherwise.
      const late = !time.sure && time.min >= 60 && time.min < 720 ? time.min + 720 : time.min;
      return [{ op: { action: 'dayEnd', day: dayText(day), end: clockText(late) }, title: 'Day' }];
    }
    if (STARTS.test(plain) && mine) {
      const early = time.sure || time.min < 240 || time.min >= 720 ? minute(c, time, false) : time.min;
      return [{ op: { action: 'dayStart', day: dayText(day), start: clockText(early) }, title: 'Day' }];
    }
    return null;
  }
  return null;
};

const thingsIn = (c: Clause, from: number, to: number): string[] => {
  const list: string[] = [];
  let start = from;
  for (let i = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+|\n)$/.test(at(c.t, i))) continue;
    let first = start;
    while (/^(?:some|a|an|the|more|also)$/.test(at(c.t, first)) && first < i) first++;
    const name = c.t.slice(first, i);
    const text = name.map((x, k) => (k && !x.tight ? ' ' : '') + x.raw).join('');
    if (text) list.push(text.slice(0, 80));
    start = i + 1;
  }
  return list.slice(0, 40);
};
const LIST = /^(?:(?:the |my |our )?(?:shopping|grocery|groceries|food) list|(?:the |my |our )?list)$/;
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
const items: Reader = (c) => {
  const made = (list: string[]): Change[] | null =>
    list.length ? [{ op: { action: 'addItems', items: list }, title: 'Shopping' }] : null;
  const first = c.said[0];
  if (first === 'add' || first === 'put') {
    for (let i = c.t.length - 1; i > 1; i--)
      if (/^(?:to|on|onto)$/.test(at(c.t, i)) && LIST.test(c.said.slice(i + 1).join(' ')))
        return made(thingsIn(c, 1, i));
  }
  const colon = c.said.indexOf(':');
  if (
    first === 'add' &&
    colon > 0 &&
    /^add (?:to|on) (?:the |my |our )?(?:shopping |grocery |food )?list$/.test(
      c.said.slice(0, colon).join(' '),
    )
  )
    return made(thingsIn(c, colon + 1, c.t.length));
  if (colon > 0 && LIST.test(c.said.slice(0, colon).join(' ')))
    return made(thingsIn(c, colon + 1, c.t.length));
  const out =
    /^(?:(?:we're|we are|were|we|i'm|i am|i)(?: have| are| am|'ve)? ?(?:all |almost |nearly )?)?(?:run |ran |running )?(?:out|low) (?:of|on) /.exec(
      c.said.join(' '),
    );
  if (!out || c.said.some((w) => /^(?:time|energy|money|ideas?|battery|spoons)$/.test(w))) return null;
  return made(thingsIn(c, out[0].trim().split(' ').length, c.t.length));
};

const NO_PLACE = /^(?:house|home|flat|apartment|out|in|abroad|country|money|furniture)$/;
interface Destination {
  at: number;
  day?: number;
  time?: Time;
}
/** The last "to", "for" or "until" with a day or a time behind it, up to the clause's end. */
function destination(c: Clause, from: number): Destination | null {
  for (let i = from; i < c.t.length; i++) {
    if (!/^(?:to|for|until|till|onto|on)$/.test(at(c.t, i))) continue;
    let k = i + 1;
    let open = false;
    let day: number | undefined;
    let time: Time | undefined;
    for (let turn = 0; turn < 3 && k < c.t.length; turn++) {
      if (/^(?:at|on|,|around|the)$/.test(at(c.t, k)) && !dayAt(c.t, k, c.m)) k++;
      const clock = time ? null : timeAt(c.t, k);
      const date = day === undefined ? dayAt(c.t, k, c.m) : null;
      if (date && (!clock || date.to >= clock.to)) {
        day = date.from;
        // "to next week" leaves the day open.
        open = date.until !== undefined;
        k = date.to;
      } else if (clock) {
        time = clock;
        k = clock.to;
      } else break;
    }
    if (k < c.t.length && /^(?:morning|afternoon|evening|night|instead|please|now)$/.test(at(c.t, k))) k++;
    if ((day !== undefined || time) && (k >= c.t.length || !isWord(c.t, k)))
      return { at: i, ...(day !== undefined && !open ? { day } : {}), ...(time ? { time } : {}) };
  }
  return null;
}

const MOVING = phrases(
  'move|push|push back|shift|reschedule|bring forward|postpone|delay|put off|put back|change|switch|rebook|bump|pull forward|defer',
);
const move: Reader = (c) => {
  const verb = phraseAt(MOVING, c.said, 0);
  if (!verb) return moved(c);
  const word = c.said[0]!;
  if (/^(?:deadline|due date)$/.test(c.said.find((w) => w === 'deadline') ?? '')) return null;
  const to = destination(c, verb + 1);
  const late = /^(?:postpone|delay|reschedule|put|defer)$/.test(word);
  if (to && at(c.t, to.at) === 'on' && !late) return null;
  if (PRONOUN.test(c.said[verb] ?? '') && (to || late || c.t.length < 7))
    return [{ ...(to ? moveOf(c, { name: 'it', all: false }, to) : {}), title: 'it', unclear: 'reference' }];
  if (!to) {
    const by =
      c.said.some((_, i) => i > verb && lengthAt(c.t, i) !== null) ||
      /\b(?:earlier|later|back|forward|up)$/.test(c.said.join(' '));
    const thing = namedIn(c, verb, c.t.length);
    const known =
      phraseIn(ATTENDED, c.said.slice(verb)) !== null ||
      BIG.some(([table]) => phraseIn(table, c.said.slice(verb)));
    if (by && known) return [{ title: thing.name || 'it', unclear: 'edit' }];
    if (!late || word === 'put' || !thing.name || (word !== 'postpone' && !known)) return null;
    return [{ op: { action: 'move', target: thing.name, ...when(thing) }, title: thing.name }];
  }
  const thing = namedIn(c, verb, to.at);
  if (!thing.name && thing.time && /^(?:my|the)$/.test(c.said[verb] ?? ''))
    return [{ title: 'it', unclear: 'edit' }];
  if (!thing.name || NO_PLACE.test(thing.name)) return null;
  if (word === 'change' && to.time === undefined && phraseIn(ATTENDED, c.said.slice(verb)) === null)
    return null;
  return [moveOf(c, thing, to)];
};
function moveOf(c: Clause, thing: Named, to: { day?: number; time?: Time }): Change {
  const op: Op = { action: 'move', target: thing.name, ...when(thing) };
  if (to.day !== undefined) op.date = dayText(to.day);
  if (to.time) op.start = clockText(minute(c, to.time, (to.day ?? thing.day) === c.m.today));
  return { op, title: thing.name };
}
/** "the dentist has been moved to Friday", "lecture is now at 3". */
function moved(c: Clause): Change[] | null {
  const found =
    /^(.{2,60}?) (?:has been |was |is |got |has |have been |are |been )?(?:now |been )?(?:moved|rescheduled|pushed|postponed|changed) (?=to|for|until|from)/.exec(
      c.said.join(' '),
    );
  const now = found
    ? -1
    : c.said.findIndex((w, i) => w === 'now' && /^(?:is|are)$/.test(c.said[i - 1] ?? ''));
  if (!found && now < 2) return null;
  const end = found ? found[1]!.split(' ').length : now - 1;
  if (!found && /^(?:due|the)$/.test(at(c.t, now + 1))) return null;
  const rest = found
    ? destination(c, end)
    : destination({ ...c, t: [...c.t.slice(0, now), { ...c.t[now]!, w: 'to' }, ...c.t.slice(now + 1)] }, now);
  const thing = namedIn(c, 0, end);
  if (!rest || !thing.name) return null;
  return PRONOUN.test(thing.name) ? [{ title: 'it', unclear: 'reference' }] : [moveOf(c, thing, rest)];
}

const DROPPING = /^(?:cancel|drop|skip|delete|remove|scrap|bin|ditch|bail|clear)$/;
const CONTRACT =
  /^(?:membership|subscription|account|contract|tickets?|trial|policy|order|card|insurance|plan|debit|booking|licence|license|pass|photos?|files?|app|emails?|link|reservation|direct|intro|package|delivery|phone|newsletter)$/;
const PLANNED = phrases(
  'study block|block|session|study session|revision|workout|laundry|cleaning|shopping|groceries|errand|reading|plan|plans|practice|run|walk|task|everything|event|all',
);
const drop: Reader = (c) => {
  const word = c.said[0]!;
  const cleared =
    /^clear (?:off )?(?:everything (?:off|from|on) )?(?:my|the) (?:whole |entire )?(?:schedule|calendar|plans|agenda|diary)\b/.exec(
      c.said.join(' '),
    );
  if (cleared) {
    const { day } = namedIn(c, cleared[0].split(' ').length, c.t.length);
    return day === undefined
      ? [{ title: 'events', unclear: 'edit' }]
      : [{ op: dropOf({ name: 'events', day, all: true }), title: 'events' }];
  }
  if (!DROPPING.test(word)) return dropped(c);
  let from = 1;
  if (/^(?:off|by|out|in|round|around|over|me)$/.test(at(c.t, from))) return null;
  if (word === 'bail' && at(c.t, from) === 'on') from++;
  if (PRONOUN.test(at(c.t, from)) && c.t.length <= 5) return [{ title: 'it', unclear: 'reference' }];
  const rest = c.said.slice(from);
  if (
    !rest.length ||
    rest.some((w) => CONTRACT.test(w)) ||
    /^(?:by|before|due)$/.test(rest.find((w) => /^(?:by|before|due)$/.test(w)) ?? '')
  )
    return null;
  if (
    rest.includes('from') &&
    !/^(?:calendar|plan|schedule|list|diary|day|today|tomorrow)$/.test(rest.at(-1)!)
  )
    return null;
  const thing = namedIn(c, from, c.t.length);
  const attended = phraseIn(ATTENDED, rest) !== null;
  const planned = phraseIn(PLANNED, rest) !== null;
  const big = BIG.some(([table]) => phraseIn(table, rest) !== null);
  const dated = thing.day !== undefined || thing.time !== undefined;
  const plain = word === 'skip' || word === 'drop' || word === 'ditch' || word === 'scrap';
  const known =
    /^["']$/.test(rest[0]!) ||
    attended ||
    rest.includes('task') ||
    (thing.all && dated) ||
    (planned && (dated || plain)) ||
    (big && plain) ||
    (plain && dated && word !== 'drop');
  if (!known) return null;
  const end = /^(?:calendar|plan|schedule|list|diary)$/.test(rest.at(-1)!)
    ? rest.lastIndexOf('from') + from
    : c.t.length;
  return sound(each(c, from, end > from ? end : c.t.length, dropOf));
};
const dropOf = (thing: Named): Op => ({
  action: 'drop',
  target: thing.name,
  ...when(thing),
  ...(thing.all ? { all: true as const } : {}),
});

/** "tomorrow's lecture is cancelled", "no lecture tomorrow", "I can't make the meeting on Thursday". */
function dropped(c: Clause): Change[] | null {
  const said = c.said.join(' ');
  const attended = phraseIn(ATTENDED, c.said) !== null;
  const off =
    /^(.{2,80}?) (?:is |are |was |got |has been |have been |been )*(?:cancelled|canceled|called off|not happening|(?<=\b(?:is|are|was) )off)(?: .{0,30})?$/.exec(
      said,
    );
  if (off && attended && !/^(?:i|we|day)\b/.test(said)) {
    const end = off[1]!.split(' ').length;
    const thing = namedIn(c, 0, end);
    const after = namedIn(c, end, c.t.length);
    if (thing.day === undefined && after.day !== undefined) thing.day = after.day;
    return thing.name ? [{ op: dropOf(thing), title: thing.name }] : null;
  }
  const lead =
    /^(?:i )?(?:can't|cant|cannot|can not|won't|wont|am not|i'm not|im not|not) (?:be able to )?(?:make it to|make|go to|going to|attend|do|come to|get to|going)(?= )/.exec(
      said,
    );
  const no = c.said[0] === 'no' && attended;
  if (!attended || (!lead && !no)) return null;
  const from = lead ? lead[0].split(' ').length : 1;
  const thing = namedIn(c, from, c.t.length);
  if (no && thing.day === undefined) return null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  return thing.name ? [{ op: dropOf({ ...thing, all: false }), title: thing.name }] : null;
}

const MEAL = /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/;
/** "shorten the study block to 30 minutes", "make the essay 2 hours". */
const duration: Reader = (c) => {
  const word = c.said[0]!;
  const is = c.said.findIndex((w, i) => w === 'should' && c.said[i + 1] === 'be');
  const set = is > 0 ? lengthAt(c.t, is + 2) : null;
  if (set) {
    const thing = namedIn(c, 0, is);
    return thing.name
      ? [{ op: { action: 'changeDuration', target: thing.name, duration: set.minutes }, title: thing.name }]
      : null;
  }
  if (!/^(?:shorten|extend|lengthen|cut|make|set|reduce|trim|change)$/.test(word)) return null;
  for (let i = 2; i < c.t.length; i++) {
    const length = lengthAt(c.t, i);
    if (!length || (length.to < c.t.length && !/^(?:long|instead|only|now|max)$/.test(at(c.t, length.to))))
      continue;
    const join = at(c.t, i - 1);
    if (join === 'for' || join === 'in') return null;
    const thing = namedIn(c, 1, i);
    if (!thing.name || MEAL.test(thing.name)) return null;
    const said = c.said.slice(1, i);
    const known =
      /^(?:the|my)$/.test(said[0]!) ||
      phraseIn(ATTENDED, said) !== null ||
      BIG.some(([table]) => phraseIn(table, said));
    if (!known && word !== 'shorten' && word !== 'extend') return null;
    if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
    if (join === 'by') return [{ title: thing.name, unclear: 'edit' }];
    return [
      { op: { action: 'changeDuration', target: thing.name, duration: length.minutes }, title: thing.name },
    ];
  }
  return null;
};

/** "the stats project is 5 hours in sittings of 50 minutes", "actually the report is 3 hours". */
const resize: Reader = (c) => {
  const is = c.said.findIndex((w) => /^(?:is|takes|needs|will)$/.test(w));
  if (is < 1) return null;
  let k = is + 1;
  while (/^(?:take|need|be|about|around|more|like|actually|now|really|probably)$/.test(at(c.t, k))) k++;
  const total = lengthAt(c.t, k);
  if (!total) return null;
  const sitting = c.said.findIndex(
    (w, i) => i >= total.to && /^(?:sittings?|sessions?|blocks?|chunks?)$/.test(w),
  );
  let length: number | undefined;
  for (let i = total.to; sitting > 0 && i < c.t.length && length === undefined; i++)
    length = lengthAt(c.t, i)?.minutes;
  const corrected =
    /\bactually\b/.test(c.text.toLowerCase()) || /\bnot \d|\bnow\b|\blonger\b/.test(c.said.join(' '));
  if (length === undefined && !corrected) return null;
  const thing = namedIn(c, 0, is);
  if (!thing.name) return null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  return [
    {
      op: {
        action: 'resize',
        target: thing.name,
        total: total.minutes,
        ...(length ? { sitting: length } : {}),
      },
      title: thing.name,
    },
  ];
};

/** "the essay is now due Monday", "change the deadline of the essay to next Friday". */
const deadline: Reader = (c) => {
  const due = c.said.findIndex((w, i) => w === 'due' && c.said.slice(Math.max(0, i - 3), i).includes('now'));
  const word = c.said.indexOf('deadline');
  let thing: Named | null = null;
  let day: DayFound | null = null;
  const dayFrom = (i: number): DayFound | null => {
    for (let k = i; k < c.t.length; k++) {
      const found = dayAt(c.t, k, c.m);
      if (found) return found;
    }
    return null;
  };
  if (due > 1) {
    const is = c.said.findIndex((w) => w === 'is' || w === 'are' || w === 'now');
    thing = namedIn(c, 0, is);
    day = dayFrom(due + 1);
  } else if (word >= 0) {
    const changing = /^(?:change|move|extend|push|set|shift|update|postpone)$/.test(c.said[0]!);
    const now = c.said.findIndex((w, i) => i > word && /^(?:now|moved|extended|changed|pushed)$/.test(w));
    if (!changing && now < 0) return null;
    const to = changing ? destination(c, 1) : null;
    const end = to?.at ?? now;
    const of = /^(?:of|for|on)$/.test(at(c.t, word + 1));
    thing = namedIn(c, of ? word + 2 : changing ? 1 : 0, of ? (end > word ? end : c.t.length) : word);
    if (of && !changing) thing.name = thing.name.replace(/ (?:is|has|was|got)(?: been)?$/, '');
    day = dayFrom(end + 1);
  }
  if (thing?.name && !day && word >= 0) return [{ title: thing.name, unclear: 'edit' }];
  if (!thing?.name || !day) return null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  return [
    {
      op: { action: 'changeDeadline', target: thing.name, deadline: dayText(day.until ?? day.from) },
      title: thing.name,
    },
  ];
};

const rename: Reader = (c) => {
  const from = c.said[0] === 'rename' ? 1 : /^change the name of /.test(c.said.join(' ')) ? 4 : 0;
  const to = c.said.indexOf('to', from + 1);
  if (!from || to < 0 || to === c.t.length - 1) return null;
  const name = c.t
    .slice(to + 1)
    .map((x, i) => (i && !x.tight ? ' ' : '') + x.raw)
    .join('')
    .replace(/^["']|["']$/g, '');
  const target = tidy(c.t, from, to);
  return target ? [{ op: { action: 'rename', target }, title: name.slice(0, 120) }] : null;
};

const links: Reader = (c) => {
  const at_ = c.t.findIndex((x) => x.kind === 'link');
  if (at_ < 0) {
    if (!/^(?:remove|delete|take|drop)$/.test(c.said[0]!)) return null;
    const word = c.said.findIndex((w) => w === 'link' || w === 'links');
    const from = c.said.findIndex((w, i) => i > word && /^(?:from|off|of|for)$/.test(w));
    if (word < 0 || word > 3) return null;
    const target = from > 0 ? tidy(c.t, from + 1, c.t.length) : '';
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const link = c.t[at_]!.raw;
  const before = c.said
    .slice(0, at_)
    .join(' ')
    .replace(/ ?[:,-]$/, '');
  const named =
    /^(?:here's |heres |here is |this is |add |and |the |a |zoom |teams |meet |meeting |video |joining )*(?:link|url)(?: (?:for|to|of) (.+?))?(?: is)?$/.exec(
      before,
    );
  const rest = c.t.slice(at_ + 1);
  const details = rest.map((x, i) => (i && !x.tight ? ' ' : '') + x.raw).join('');
  const onlyDetails =
    rest.length === 0 || /^[\s,(;]*(?:meeting id|id|passcode|password|pin|code)\b/i.test(details);
  const behind = /^(?:is the link |link )?for /.exec(rest.map((x) => x.w).join(' '));
  if (before && !named) return null;
  if (!onlyDetails && !behind) return null;
  let target = '';
  if (named?.[1])
    target = tidy(
      c.t,
      at_ -
        named[1].split(' ').length -
        (/^[:,-]$/.test(at(c.t, at_ - 1)) ? 1 : 0) -
        (at(c.t, at_ - 1) === 'is' ? 1 : 0),
      at_,
    );
  else if (behind) target = tidy(c.t, at_ + 1 + behind[0].trim().split(' ').length, c.t.length);
  const meeting = !behind && details ? details.replace(/^[\s,(;]+|[\s)]+$/g, '').slice(0, 200) : '';
  const url = link.startsWith('www') ? `https://${link}` : link;
  return [
    {
      op: { action: 'addLink', ...(target ? { target } : {}), link: url, ...(meeting ? { meeting } : {}) },
      title: target || 'Link',
    },
  ];
};

const FINISHED =
  /^(?:(?:i'm |im |i am |i'll |ill )?(?:going to |gonna )?be late (?:to|for) .+|(?:i )?(?:have |'ve |just |already |finally |i've |ive )*(?:finished|completed|done with|done)(?: with)? (?!by\b|before\b).+|(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|check) off .+|i (?:just |already |finally |have |have just )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote|read) .+|(?!get |have |need |must |want )(?:\S+ ){1,5}(?:is |are )?(?:done|finished|complete))$/;
const edits: Reader = (c) => {
  const said = c.said.join(' ');
  // "done" is no lead here, but what was left of "I" was cut off with "I have to".
  if (!FINISHED.test(said) || /\b(?:need|must|should|tomorrow|due)\b/.test(said)) return null;
  return [{ title: namedIn(c, 1, c.t.length).name || 'it', unclear: 'edit' }];
};

const READERS: readonly Reader[] = [
  replan,
  window,
  items,
  links,
  rename,
  deadline,
  resize,
  duration,
  move,
  drop,
  edits,
];
