// When: from one time to another, until and by a day, the day itself, the time of day and the clock time.

import { mondayOf } from '../days.ts';
import type { Cue } from '../types.ts';
import { type DayFound, dayAt } from './dates.ts';
import { closes, type Facts, type Finder, isWord, keep, tail, take } from './facts.ts';
import { phraseAt, phraseIn, phrases } from './phrases.ts';
import { namesAt } from './rhythm.ts';
import { type Time, timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt, numberAt, spanAt } from './values.ts';
import { ATTENDED, NUMBERED } from './vocabulary.en.ts';
import { DAYS, WORDLIKE } from './words.en.ts';

const clue = (time: Time) => ({ min: time.min, sure: time.sure, exact: time.exact });
const found = (t: readonly Token[], i: number): boolean => i >= 0 && t[i]!.taken;

// ---- from one clock time to another

function spanOfTimes(t: readonly Token[], i: number, f: Facts): { a: Time; b: Time; to: number } | null {
  const prefix = /^(?:from|between)$/.test(at(t, i)) ? 1 : 0;
  const start = i + prefix;
  const a = timeAt(t, start, true);
  if (!a) return null;
  let join = a.to;
  if (at(t, join) === '-' || /^(?:to|until|through|and|till)$/.test(at(t, join))) join++;
  else return null;
  if (at(t, join - 1) === 'and' && at(t, i) !== 'between') return null;
  const b = timeAt(t, join, true);
  if (!b) return null;
  const bare = a.bare && b.bare;
  if (a.min === b.min) return null; // a 1-1 meeting
  const next = at(t, b.to);
  if (lengthAt(t, join) || /^(?:%|km|x|times|days|weeks|months|years|people|pages?)$/.test(next)) return null;
  if (b.bare && !closes(t, b.to) && phraseAt(ATTENDED, tail(t, b.to), 0) === 0) return null;
  if (bare && !prefix) {
    const named =
      f.attended ||
      DAYS.has(at(t, i - 1)) ||
      /^(?:today|tomorrow)$/.test(at(t, i - 1)) ||
      f.said.some((w) => w === 'work' || w === 'busy' || w === 'free' || w === 'block');
    if (!named || (at(t, i - 1) === 'at' && at(t, join - 1) === 'to')) return null;
  }
  return { a, b, to: b.to };
}
const range: Finder = (t, i, f) => {
  if (f.at) return 0;
  const both = spanOfTimes(t, i, f);
  if (!both) return 0;
  if (at(t, i) === 'between' && !f.attended) {
    f.window = { from: clue(both.a), to: clue(both.b) };
    return take(t, i, both.to);
  }
  f.at = clue(both.a);
  f.end = clue(both.b);
  return take(t, /^(?:at|on|@|around)$/.test(at(t, i - 1)) ? i - 1 : i, both.to);
};

// ---- days

/** Whether a day found here is a day: names and short names may belong to the thing. */
function stands(t: readonly Token[], i: number, day: DayFound): boolean {
  if (day.form === 'plain') return !/'s$/i.test(t[day.to - 1]!.raw) || closes(t, day.to);
  let head = true;
  for (let k = i - 1; k >= 0 && head; k--) if (isWord(t, k)) head = false;
  if (head && day.form === 'name') return true;
  const next = t[day.to]?.kind;
  if (next === 'time' || (next === 'number' && closes(t, day.to + 1))) return true;
  return closes(t, day.to) || (day.form !== 'short' && phraseAt(ATTENDED, tail(t, day.to), 0) > 0 && head);
}

const MAKING =
  /^(?:finish|write|prepare|prep|pack|do|complete|print|make|read|study|revise|learn|practise|practice|ready|need|needs|needed|draft|due|memorise|memorize|bake)$/;
const BOOKING = /^(?:book|reserve|arrange|order|organise|organize|hire|rent)$/;

const BEFORE =
  /^(?:on|for|at|over|this|during|in|from|come|around|about|sometime|since|of|starting|beginning|start|as)$/;
const day: Finder = (t, i, f) => {
  const word = at(t, i);
  const hasPrefix =
    /^(?:on|for|at|over|during|in|around|come|within|starting|beginning|start|starts|from|@)$/.test(word);
  let start = hasPrefix ? i + 1 : i;
  if (
    hasPrefix &&
    /^(?:on|from|in|the)$/.test(at(t, start)) &&
    /^(?:start|starts|starting|beginning|over|around|sometime)$/.test(word)
  )
    start++;
  const within =
    word === 'within' ||
    (/^(?:in|over)$/.test(word) && at(t, start) === 'the' && at(t, start + 1) === 'next');
  if (within) {
    const skip = at(t, start) === 'the' ? start + 2 : start;
    const in_ = dayAt([{ ...t[i]!, w: 'in', taken: false }, ...t.slice(skip, skip + 6)], 0, f);
    if (in_ && !f.due) {
      f.due = { day: in_.from };
      return take(t, i, skip + in_.to - 1);
    }
  }
  const found = (word === 'in' ? dayAt(t, i, f) : null) ?? (start < t.length ? dayAt(t, start, f) : null);
  if (!found) return 0;
  const prefixed = hasPrefix || BEFORE.test(at(t, i - 1));
  if (found.form === 'month' && !/^(?:in|during|over|sometime|this|next|from)$/.test(word)) return 0;
  if (found.form === 'feast' && !hasPrefix && !closes(t, found.to)) return 0;
  if (found.form === 'feast' && word === 'for' && f.acts) {
    if (!f.due && !f.day) f.due = { day: found.from };
    return found.to;
  }
  if (word === 'in' && found.form !== 'month' && found.form !== 'plain') return 0;
  if (/^(?:1\/2|1\/4|3\/4|2\/3|1\/3|24\/7)$/.test(at(t, start)) && !/^(?:on|due|by)$/.test(word)) return 0;
  if (!(prefixed && found.form !== 'short' && found.form !== 'date') && !stands(t, i, found)) return 0;
  if (
    hasPrefix &&
    found.form === 'date' &&
    !closes(t, found.to) &&
    phraseAt(ATTENDED, tail(t, found.to), 0) === 0
  )
    return 0;
  if (hasPrefix && found.form === 'short' && !closes(t, found.to)) return 0;
  if (found.form === 'short' && !prefixed && !WORDLIKE.has(word) && !t[start]!.raw.match(/^\d/)) return 0;
  if (/^(?:the|in|a)$/.test(at(t, start - 1)) && WORDLIKE.has(at(t, start))) return 0;
  if (word === 'from' || /^(?:start|starts|starting|beginning)$/.test(word)) {
    // "from Monday to Wednesday"
    const join = /^(?:to|until|-|through)$/.test(at(t, found.to)) ? dayAt(t, found.to + 1, f) : null;
    if (join && join.from >= found.from && !f.day) {
      f.day = { ...found, until: join.until ?? join.from };
      return take(t, i, join.to);
    }
    if (word === 'from' && !f.rhythm && !f.per && !closes(t, found.to)) return 0;
    f.starts = found.from;
    return take(t, i, found.to);
  }
  const week = f.day?.until !== undefined && f.day.until - f.day.from < 8 ? f.day : null;
  if (week && (found.form === 'name' || found.form === 'short')) {
    // "next week, maybe on Wednesday"
    const within = found.from - 7 * Math.ceil((found.from - week.until!) / 7);
    if (within >= week.from) {
      f.day = { from: within, to: found.to, form: 'plain' };
      return take(t, i, found.to);
    }
  }
  if (f.day) {
    // Another day of the same thing, or words that must stay.
    if (f.rhythm || found.until !== undefined || f.day.until !== undefined || found.from === f.day.from)
      return 0;
    const straight = t[i - 1]?.taken === true && found.form !== 'plain';
    const joined = /^(?:and|,|&|\+|\/)$/.test(at(t, i - 1)) && i > 1 && t[i - 2]!.taken;
    if (!joined && !straight) return 0;
    f.moreDays.push(found);
    return take(t, straight ? i : i - 1, found.to);
  }
  const join = at(t, found.to) === '-' || at(t, found.to) === 'to' ? dayAt(t, found.to + 1, f) : null;
  if (
    join &&
    join.until === undefined &&
    join.from > found.from &&
    join.from - found.from < 60 &&
    found.until === undefined
  ) {
    f.day = { ...found, until: join.from };
    return take(t, i, join.to);
  }
  if (word === 'for' && found.form === 'short' && WORDLIKE.has(at(t, start))) f.dayWord = t[start]!.raw;
  if (word === 'for' && found.until === undefined && !f.dayWord && f.acts && !f.attended) {
    const verb = f.said.find((w) => MAKING.test(w) || BOOKING.test(w));
    if (verb && !f.due && !f.rhythm) {
      f.due = { day: found.from };
      return BOOKING.test(verb) ? found.to : take(t, i, found.to);
    }
  }
  if (f.acts && f.due === undefined && !f.rhythm && neededThere(t, i, f)) {
    f.due = { day: found.until ?? found.from };
    return take(t, i, found.to);
  }
  f.day = found;
  return take(t, i, found.to);
};

/** "buy wine for the party on Saturday": the day is the party's, and the wine is needed by then. */
function neededThere(t: readonly Token[], i: number, f: Facts): boolean {
  if (!f.attended) return false;
  for (let k = i - 1; k > 0 && k > i - 8; k--) {
    if (at(t, k) !== 'for') continue;
    return phraseIn(ATTENDED, tail(t, k + 1, i - k - 1)) !== null;
  }
  return false;
}

const HAND_IN = phrases(
  'due on|due by|due in|due at|due|by|before|deadline is on|deadline is|deadline on|deadline|deadline of|no later than|not later than|latest by|latest|to hand in on|to hand in by|to hand in|to be handed in on|' +
    'hand in by|due date is|due date|has to be done by|needs to be done by|must be done by|has to be in by|needs to be in by|is due on|is due|are due on|are due|due for|is due in|due this|needed by|needed for|it expires on|it expires|expires on|expires|expiring|it runs out on|it runs out|runs out on|runs out|it ends on|it ends|ends on|it closes on|it closes|closes on|closes|it is due on|it is due|valid until|which is due|cut off is|cutoff is|last day is',
);
const lastOf = (day: DayFound): number => day.until ?? day.from;

/** "due Friday", "by June", "before the exam on 15 December", "by 5 tomorrow". */
const due: Finder = (t, i, f) => {
  const length = phraseAt(HAND_IN, tail(t, i), 0);
  if (!length || f.due || f.cutoff) return 0;
  const word = at(t, i);
  let k = i + length;
  while (/^(?:[:,(]|about|around|like|latest|at|on|is|the latest)$/.test(at(t, k)) && k < i + length + 3) k++;
  const before = word === 'before';
  // "5 days before Christmas" is a day of its own.
  for (let back = Math.max(0, i - 4); before && back < i; back++) if (spanAt(t, back)?.to === i) return 0;
  const strict = word === 'by' || before;
  // A clock time, with or without its day.
  const time = timeAt(t, k);
  const date = dayAt(t, k, f);
  if (time && !(date && date.to > time.to) && (!time.bare || closes(t, time.to))) {
    const more = dayAt(t, /^(?:on|,)$/.test(at(t, time.to)) ? time.to + 1 : time.to, f);
    const of = more && more.until === undefined && stands(t, time.to, more) ? more : null;
    f.cutoff = { day: of ? of.from : (f.day?.from ?? null), clue: clue(time) };
    if (f.day && !of) f.day = undefined;
    return take(t, i, of ? of.to : time.to);
  }
  if (before && !date) {
    // "before the exam on 15 December": done the day before.
    const until = Math.min(t.length, i + 9);
    for (let m = i + 2; m < until; m++) {
      if (/^[,.;:]$/.test(at(t, m)) || at(t, m) === 'and') break;
      const on = at(t, m) === 'on' ? m + 1 : m;
      const that = dayAt(t, on, f);
      if (!that || that.form === 'month' || (that.form === 'short' && on === m)) continue;
      f.due = { day: Math.max(f.today, that.from - 1) };
      return take(t, i, that.to);
    }
    return 0;
  }
  if (!date) return partBy(t, i, k, f);
  if (strict && date.form === 'short' && !closes(t, date.to)) return 0;
  if (word === 'by' && date.form === 'name' && !closes(t, date.to) && !isWord(t, date.to)) return 0;
  // A month, a week or a weekend that something is to be done by is over before it begins.
  const begins =
    strict &&
    date.until !== undefined &&
    !/^(?:end|eow|eom|eod)$/.test(at(t, at(t, k) === 'the' ? k + 1 : k));
  const last = begins && date.from > f.today ? date.from - 1 : lastOf(date);
  let to = date.to;
  const day = before && !begins ? Math.max(f.today, last - 1) : last;
  const clock = timeAt(t, /^(?:at|@|,|by|before)$/.test(at(t, to)) ? to + 1 : to);
  if (clock && (!clock.bare || (/^(?:at|by|before)$/.test(at(t, to)) && closes(t, clock.to)))) {
    f.cutoff = { day: last, clue: clue(clock) };
    return take(t, i, clock.to);
  }
  f.due = { day, ...(date.said !== undefined ? { said: date.said } : {}) };
  if (!before && date.until !== undefined && !begins && date.from > f.today) f.due.from = date.from;
  const part = partOf(t, to);
  if (part) {
    to = part.to;
    if (part.cue === 'morning' || part.cue === 'midday') {
      f.cutoff = { day, clue: { min: 720, sure: true, exact: false } };
      f.due = undefined;
    }
  }
  return take(t, i, to);
};
/** "by tonight", "by lunchtime". */
function partBy(t: Token[], i: number, k: number, f: Facts): number {
  const word = at(t, k);
  const min = /^(?:lunch|lunchtime)$/.test(word)
    ? 720
    : /^(?:dinner|dinnertime|teatime)$/.test(word)
      ? 1080
      : 0;
  if (word === 'tonight' || word === 'bedtime') {
    f.due = { day: f.today };
    return take(t, i, k + 1);
  }
  if (!min || at(t, i) !== 'by' || !closes(t, k + 1)) return 0;
  f.cutoff = { day: f.day?.from ?? null, clue: { min, sure: true, exact: false } };
  return take(t, i, k + 1);
}
/** "Friday deadline", "essay deadline is Friday": the day that follows or went before is the last. */
const deadline: Finder = (t, i, f) => {
  const word = at(t, i);
  if (word !== 'deadline' && word !== 'due') return 0;
  if (!f.day || f.due || (word === 'due' && !(found(t, i - 1) || i === t.length - 1))) return 0;
  f.due = { day: lastOf(f.day) };
  f.day = undefined;
  let from = i;
  while (from > 0 && /^(?:the|is|its|it's)$/.test(at(t, from - 1))) from--;
  return take(t, from, /^(?:is|for)$/.test(at(t, i + 1)) ? i + 2 : i + 1);
};

/** "until June": the rhythm's last day. An hour something lasts until is no beginning: it stays in the title. */
const until: Finder = (t, i, f) => {
  if (/^(?:until|till)$/.test(at(t, i)) && !f.at) {
    const time = timeAt(t, i + 1);
    if (time && (!time.bare || closes(t, time.to)) && !dayAt(t, i + 1, f)) return keep(t, i, time.to);
  }
  if (!/^(?:until|through|till)$/.test(at(t, i)) || !(f.rhythm || f.per)) return 0;
  let day = dayAt(t, i + 1, f);
  // "until the exam on 15 December"
  for (let k = i + 2; !day && k < i + 8 && isWord(t, k); k++) if (at(t, k) === 'on') day = dayAt(t, k + 1, f);
  if (!day) return 0;
  const month = day.form === 'month' && at(t, i) === 'until';
  f.until = month ? day.from - 1 : lastOf(day);
  return take(t, i, day.to);
};

// ---- time of day

const PART_WORDS: [ReturnType<typeof phrases>, Cue][] = [
  [
    phrases(
      'first thing in the morning|first thing|in the early morning|in the morning|early morning|this morning|after breakfast|before work|before lunch|morning|early',
    ),
    'morning',
  ],
  [
    phrases(
      'at breakfast|before breakfast|with breakfast|over breakfast|before school|when i wake up|after waking up',
    ),
    'breakfast',
  ],
  [
    phrases(
      'at lunchtime|at lunch|during lunch|over lunch|in my lunch break|lunchtime|around lunch|in the lunch break',
    ),
    'midday',
  ],
  [
    phrases('in the afternoon|this afternoon|after lunch|afternoon|late afternoon|before dinner'),
    'afternoon',
  ],
  [phrases('at dinner|with dinner|over dinner|at dinnertime'), 'dinner'],
  [
    phrases(
      'in the evening|this evening|tonight|at night|after dinner|before bed|before bedtime|before i go to bed|before sleep|evening|night|late tonight|last thing|tonight after dinner',
    ),
    'evening',
  ],
];
const BARE = /^(?:morning|afternoon|evening|night|early|lunchtime)$/;
function partOf(t: readonly Token[], i: number): { cue: Cue; to: number; words: string } | null {
  const said = tail(t, i).map((w) =>
    /^(?:mornings|afternoons|evenings|nights)$/.test(w) ? w.slice(0, -1) : w,
  );
  for (const [table, cue] of PART_WORDS) {
    const length = phraseAt(table, said, 0);
    if (length) return { cue, to: i + length, words: said.slice(0, length).join(' ') };
  }
  return null;
}
const part: Finder = (t, i, f) => {
  const said = partOf(t, i);
  if (!said) return 0;
  const bare = BARE.test(said.words);
  if (f.part) return bare && found(t, i - 1) && f.rhythm ? take(t, i, said.to) : 0;
  // "morning" alone belongs to a day or a rhythm; elsewhere to the thing ("evening dress", "morning pages").
  if (bare && !found(t, i - 1)) return 0;
  if (!closes(t, said.to) && !found(t, said.to) && !/^(?:tonight|this|first|in)/.test(said.words)) return 0;
  if (/'s$/.test(t[said.to - 1]!.raw)) return 0;
  if (said.words === 'early' && !closes(t, said.to)) return 0;
  f.part = said.cue;
  if (/^this|tonight/.test(said.words)) f.partDay = 'today';
  else if (said.words === 'in the morning' && f.now !== null && f.now >= 720) f.partDay = 'next';
  return take(t, i, said.to);
};

/** "after 3", "not before 10": from then on. */
const later: Finder = (t, i, f) => {
  const not = at(t, i) === 'not' && at(t, i + 1) === 'before';
  if ((at(t, i) !== 'after' && !not) || f.window || f.at) return 0;
  const time = timeAt(t, not ? i + 2 : i + 1);
  if (!time || (time.bare && !closes(t, time.to)) || f.said[0] === 'no') return 0;
  f.window = { from: clue(time) };
  return take(t, i, time.to);
};

// ---- clock time

const clock: Finder = (t, i, f) => {
  if (f.at) return 0;
  const word = at(t, i);
  let k = i;
  let prefixed = false;
  if (/^(?:after|past|before|until)$/.test(at(t, i - 1))) return 0;
  while (
    /^(?:at|around|about|approx|roughly|~|from|by|ca|starting|starts|for|exactly)$/.test(at(t, k)) &&
    k < i + 3
  ) {
    if (/^(?:at|around|from|starting|starts)$/.test(at(t, k))) prefixed = true;
    k++;
  }
  const time = timeAt(t, k);
  if (!time) return 0;
  if (time.bare) {
    if (word === 'for' || word === 'by') return 0;
    const behindDay = found(t, i - 1) && (f.day || f.rhythm || f.partDay);
    const last = !isWord(t, time.to) || found(t, time.to) || closes(t, time.to);
    const whole = time.min % 60 === 0;
    const named =
      f.attended &&
      whole &&
      !isWord(t, time.to) &&
      t[k]!.kind === 'number' &&
      time.min <= 720 &&
      time.min > 0;
    const plain =
      named &&
      !f.acts &&
      i > 0 &&
      !behindDay &&
      phraseIn(NUMBERED, f.said) === null &&
      phraseAt(ATTENDED, [at(t, i - 1)], 0) > 0;
    if (!last) {
      if (!prefixed || phraseAt(ATTENDED, tail(t, time.to), 0) === 0) return 0;
    } else if (!prefixed && !(behindDay && (whole || time.exact) && t[k]!.kind === 'number') && !plain)
      return 0;
    if (!prefixed && /^(?:km|pages?|x|%)$/.test(at(t, time.to))) return 0;
  }
  if (/^(?:about|around|approx|roughly|~)$/.test(word) && time.bare && !prefixed) return 0;
  f.at = clue(time);
  let to = time.to;
  while (/^(?:and|,|&)$/.test(at(t, to)) && f.moreTimes.length < 6) {
    const next = at(t, to + 1) === 'at' ? to + 2 : to + 1;
    const more = timeAt(t, next);
    if (!more || !closes(t, more.to) || (more.bare && more.min % 60)) break;
    f.moreTimes.push(clue(more));
    to = more.to;
  }
  return take(t, i, to);
};

/** "in 20 minutes", "in an hour". */
const ahead: Finder = (t, i, f) => {
  if (f.at || f.now === null) return 0;
  const hence = lengthAt(t, i);
  if (hence && at(t, hence.to) === 'from' && at(t, hence.to + 1) === 'now') {
    f.ahead = hence.minutes;
    return take(t, /^(?:for|in)$/.test(at(t, i - 1)) ? i - 1 : i, hence.to + 2);
  }
  if (at(t, i) !== 'in' && at(t, i) !== 'after') return 0;
  const length = lengthAt(t, at(t, i + 1) === 'about' ? i + 2 : i + 1);
  if (
    !length ||
    length.minutes > 1440 ||
    !closes(t, length.to) ||
    /^(?:of|sittings?)$/.test(at(t, length.to))
  )
    return 0;
  f.ahead = length.minutes;
  return take(t, i, length.to);
};

/** "later", "now": today. */
const today: Finder = (t, i, f) => {
  const word = at(t, i);
  const now = word === 'now' || (word === 'right' && at(t, i + 1) === 'now');
  if ((!now && word !== 'later') || f.day || f.due) return 0;
  const to = word === 'right' ? i + 2 : i + 1;
  if (isWord(t, to) || i === 0 || /^(?:for|not|until|from)$/.test(at(t, i - 1))) return 0;
  f.day = { from: f.today, to, form: 'plain' };
  return take(t, i, to);
};

export const WHEN: readonly Finder[] = [range, until, due, day, deadline, part, ahead, later, clock, today];
export { DAYS, mondayOf, namesAt, numberAt };
