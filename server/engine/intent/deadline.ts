// By when: "due Friday", "before the exam on 15 December", "by 5 tomorrow", and the last day of a rhythm.

import { type DayFound, dayAt } from './dates.ts';
import { closes, type Facts, type Finder, isWord, keep, phraseOn, tail, take } from './facts.ts';
import { partOf } from './hours.ts';
import { stands } from './onday.ts';
import { phraseAt, phrases } from './phrases.ts';
import { clue } from './ranges.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at, spanAt } from './values.ts';
import { ATTENDED } from './vocabulary.en.ts';

const found = (t: readonly Token[], i: number): boolean => t[i]?.taken === true;

const HAND_IN = phrases(
  'due on|due by|due back on|due back|are due back on|is due back on|is due back|are due back|' +
    'hand in|handin|due at|due|by|before|deadline is on|deadline is|deadline on|deadline|deadline of|' +
    'no later than|not later than|latest by|latest|to hand in on|to hand in by|to hand in|' +
    'to be handed in on|hand in by|due date is|due date|has to be done by|needs to be done by|' +
    'must be done by|has to be in by|needs to be in by|is due on|is due|are due on|are due|due for|' +
    'due this|needed by|needed for|it expires on|it expires|expires on|expires|expiring|it runs out on|' +
    'it runs out|runs out on|runs out|it ends on|it ends|ends on|it closes on|it closes|closes on|' +
    'closes|it is due on|it is due|valid until|which is due|cut off is|cutoff is|last day is',
);
const lastOf = (day: DayFound): number => day.until ?? day.from;

/** "due Friday", "by June", "before the exam on 15 December", "by 5 tomorrow". */
const due: Finder = (t, i, f) => {
  const length = phraseAt(HAND_IN, tail(t, i), 0);
  if (!length || f.due || f.cutoff) return 0;
  const word = at(t, i);
  if (word === 'hand' && !t.slice(0, i).some((x) => x.kind === 'word')) return 0;
  let k = i + length;
  while (/^(?:[:,(]|about|around|like|latest|at|on|is|the latest)$/.test(at(t, k)) && k < i + length + 3) k++;
  const before = word === 'before';
  if (before && f.said[0] === 'no') return 0; // "no meetings before 10"
  // "5 days before Christmas" is a day of its own.
  for (let back = Math.max(0, i - 4); before && back < i; back++) if (spanAt(t, back)?.to === i) return 0;
  const strict = word === 'by' || before;
  // A clock time, with or without its day.
  const time = timeAt(t, k);
  const date = dayAt(t, k, f);
  if (time && !(date && date.to > time.to) && (!time.bare || closes(t, time.to) || i === 0)) {
    const more = dayAt(t, /^(?:on|,)$/.test(at(t, time.to)) ? time.to + 1 : time.to, f);
    const of = more && more.until === undefined && stands(t, time.to, more) ? more : null;
    f.cutoff = { day: of ? of.from : (f.day?.from ?? null), clue: clue(time) };
    if (f.day && !of) f.day = undefined;
    const to = of ? of.to : time.to;
    return take(t, i, at(t, to) === 'latest' ? to + 1 : to);
  }
  if (before && /^(?:breakfast|lunch|dinner|bed|bedtime|work|school|i|sleep)$/.test(at(t, k))) return 0;
  const named = word === 'by' && /^(?:the|my|her|his|our|their|your)$/.test(at(t, i + 1));
  if ((before || named) && !date) {
    // "before the exam on 15 December": done the day before.
    const until = Math.min(t.length, i + 9);
    for (let m = i + 2; m < until; m++) {
      if (/^[,.;:]$/.test(at(t, m)) || at(t, m) === 'and') break;
      // "tidy up before they come at 6"
      const hour = before && at(t, m) === 'at' ? timeAt(t, m + 1) : null;
      if (hour && closes(t, hour.to)) {
        f.cutoff = { day: f.day?.from ?? null, clue: clue(hour) };
        return take(t, i, hour.to);
      }
      const on = at(t, m) === 'on' ? m + 1 : m;
      const that = dayAt(t, on, f);
      // "gym before shift tomorrow" is tomorrow as well.
      if (that && before && on === m && /^(?:today|tomorrow|tonight)$/.test(at(t, m))) {
        const start = timeAt(t, at(t, that.to) === 'at' ? that.to + 1 : that.to);
        if (!start || !closes(t, start.to)) return 0;
        f.cutoff = { day: that.from, clue: clue(start) };
        return take(t, i, start.to);
      }
      if (!that || that.form === 'month' || (that.form === 'short' && on === m)) continue;
      f.due = { day: before ? Math.max(f.today, that.from - 1) : that.from };
      return take(t, i, that.to);
    }
    return 0;
  }
  if (!date) return partBy(t, i, k, f);
  if (/'s$/i.test(t[date.to - 1]!.raw)) {
    // "before Thursday's session"
    const thing = phraseOn(ATTENDED, t, date.to);
    if (!thing || date.until !== undefined) return 0;
    f.due = { day: before ? Math.max(f.today, date.from - 1) : date.from };
    return take(t, i, date.to + thing);
  }
  if (strict && date.form === 'short' && !closes(t, date.to)) return 0;
  if (word === 'by' && date.form === 'name' && !closes(t, date.to) && !isWord(t, date.to)) return 0;
  // A month, a week or a weekend that something is to be done by is over before it begins.
  const begins =
    strict &&
    date.until !== undefined &&
    !/^(?:end|eow|eom|eod)$/.test(at(t, at(t, k) === 'the' ? k + 1 : k));
  const last = begins && date.from > f.today ? date.from - 1 : lastOf(date);
  let to = date.to;
  if (/^(?:eod|cob|eob)$/.test(at(t, to))) to++;
  else if (/^(?:at|by)$/.test(at(t, to)) && /^(?:eod|cob)$/.test(at(t, to + 1))) to += 2;
  const whole = /^(?:end|last)$/.test(at(t, at(t, k) === 'the' ? k + 1 : k));
  const day = before && !begins && !whole ? Math.max(f.today, last - 1) : last;
  const clock = timeAt(t, /^(?:at|@|,|by|before)$/.test(at(t, to)) ? to + 1 : to);
  if (clock && (!clock.bare || (/^(?:at|by|before)$/.test(at(t, to)) && closes(t, clock.to)))) {
    f.cutoff = { day: last, clue: clue(clock) };
    return take(t, i, clock.to);
  }
  f.due = { day, ...(date.said !== undefined ? { said: date.said } : {}) };
  if (!before && date.until !== undefined && !begins && date.from > f.today) f.due.from = date.from;
  if (at(t, to) === 'at' && at(t, to + 2) === 'latest') to += 3;
  else if (at(t, to) === 'latest') to++;
  if (/^(?:lunch|lunchtime|noon|midday)$/.test(at(t, to)) && closes(t, to + 1)) {
    f.cutoff = { day: last, clue: { min: 720, sure: true, exact: false } };
    f.due = undefined;
    return take(t, i, to + 1);
  }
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
  const latest = word === 'latest' ? i : word === 'at' && at(t, i + 2) === 'latest' ? i + 2 : -1;
  if (latest >= 0 && f.day && !f.due) {
    f.due = { day: lastOf(f.day) };
    f.day = undefined;
    return take(t, i, latest + 1);
  }
  if (word === 'last' && at(t, i + 1) === 'day' && f.day && !f.due && found(t, i - 1)) {
    f.due = { day: lastOf(f.day) };
    f.day = undefined;
    return take(t, i, i + 2);
  }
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
  if (!/^(?:until|through|till)$/.test(at(t, i))) return 0;
  let day = dayAt(t, i + 1, f);
  // "until the exam on 15 December"
  for (let k = i + 2; !day && k < i + 8 && isWord(t, k); k++) {
    const that = dayAt(t, at(t, k) === 'on' ? k + 1 : k, f);
    if (that && (at(t, k) === 'on' || that.form === 'date')) day = that;
  }
  if (!day) return 0;
  const last = day.form === 'month' && at(t, i) === 'until' ? day.from - 1 : lastOf(day);
  if (f.rhythm || f.per) f.until = last;
  else if (at(t, i) === 'through' || f.due || (i > 0 ? !isWord(t, i - 1) : !isWord(t, day.to))) return 0;
  else f.due = { day: last };
  return take(t, i, day.to);
};

export const DUE: readonly Finder[] = [until, due];
export const DEADLINE: readonly Finder[] = [deadline];
