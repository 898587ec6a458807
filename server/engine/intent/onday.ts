// The day itself: "on Friday", "tomorrow", "next week", with every other part a day can play.

import { type DayFound, dayAt } from './dates.ts';
import { closes, type Facts, type Finder, isWord, keep, phraseOn, tail, take } from './facts.ts';
import { phraseIn, words } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { ATTENDED } from './vocabulary.en.ts';
import { MONTHS, WORDLIKE } from './words.en.ts';

/** Whether a day found here is a day: names and short names may belong to the thing. */
export function stands(t: readonly Token[], i: number, day: DayFound): boolean {
  if (day.form === 'plain') return true;
  let head = true;
  for (let k = i - 1; k >= 0 && head; k--) if (isWord(t, k)) head = false;
  const month = t.slice(i, day.to).some((x) => MONTHS.has(x.w) && !/^(?:may|march)$/.test(x.w));
  if (head && (day.form === 'name' || t[i]!.kind === 'date' || (day.form === 'date' && month))) return true;
  // "2pm Tuesday"
  if (/^(?:[ap]m|o'clock|noon)$/.test(at(t, i - 1)) || t[i - 1]?.kind === 'time') return true;
  if (/^(?:tue|tues|thu|thur|thurs|fri|weds)$/i.test(t[i]!.raw)) return true; // nothing else is called that
  // "gig sat doors 7"
  if (i > 0 && phraseOn(ATTENDED, t, i - 1) === 1) return true;
  const next = t[day.to]?.kind;
  if (next === 'time' || (next === 'number' && closes(t, day.to + 1))) return true;
  return closes(t, day.to) || (phraseOn(ATTENDED, t, day.to) > 0 && head);
}

const PREFIX =
  /^(?:on|for|at|over|during|in|around|come|within|starting|beginning|start|starts|from|between|after|@|sometime)$/;
const STARTING = /^(?:from|between|after|start|starts|starting|beginning)$/;
/** Doing these for a day means having them done by then, and for the second sort the day is the thing's own. */
const KEPT_FOR = /^(?:schedule|plan|put|set|add|save|leave|keep)$/;
const BOOKING =
  /^(?:book|reserve|arrange|order|organise|organize|hire|rent|look|find|search|research|check|compare)$/;
/** "tomorrow's slides" are wanted tomorrow; "Friday's slides" may be last Friday's. */
const READYING = words(
  'prepare|prep|finish|write|print|pack|practise|practice|rehearse|iron|make|charge|cook|study|' +
    'revise|read',
);

interface Place {
  prefix: string;
  start: number; // where the day's own words begin
  day: DayFound;
}

function placeAt(t: readonly Token[], i: number, f: Facts): Place | null {
  const word = at(t, i);
  const prefix = PREFIX.test(word) ? word : '';
  let start = prefix ? i + 1 : i;
  if (STARTING.test(word) && word !== 'from' && /^(?:on|from|over|around|sometime)$/.test(at(t, start)))
    start++;
  const day = (word === 'in' ? dayAt(t, i, f) : null) ?? dayAt(t, start, f);
  return day && { prefix, start, day };
}

/** "within 3 days", "in the next two weeks": by then. */
const within: Finder = (t, i, f) => {
  const next =
    /^(?:in|over|within|during)$/.test(at(t, i)) && at(t, i + 1) === 'the' && at(t, i + 2) === 'next';
  if ((at(t, i) !== 'within' && !next) || f.due) return 0;
  const skip = next ? i + 3 : i + 1;
  const day = dayAt([{ ...t[i]!, w: 'in', taken: false }, ...t.slice(skip, skip + 5)], 0, f);
  if (!day) return 0;
  f.due = { day: day.from };
  return take(t, i, skip + day.to - 1);
};

/** Whether these words say when, rather than naming something that holds a day. */
function isWhen(t: readonly Token[], i: number, { prefix, start, day }: Place): boolean {
  const word = at(t, start);
  const before = at(t, i - 1);
  if (day.form === 'month') return /^(?:in|during|over|sometime|from|starting)$/.test(prefix);
  if (day.form === 'feast') {
    // A bare "christmas" is as often what the thing is about.
    const bare = day.to === start + 1 && word !== 'nye';
    return (
      prefix !== '' ||
      (!bare && (closes(t, day.to) || phraseOn(ATTENDED, t, day.to) > 0)) ||
      (word === 'nye' && phraseOn(ATTENDED, t, day.to) > 0)
    );
  }
  if (prefix === 'in' && day.form !== 'plain') return false;
  if (/^(?:1\/2|1\/4|3\/4|2\/3|1\/3|24\/7)$/.test(word) && prefix !== 'on') return false;
  if (WORDLIKE.has(word) && /^(?:the|in|a)$/.test(prefix || before)) return false;
  const behind = phraseOn(ATTENDED, t, day.to) > 0;
  if (prefix) {
    if (day.form === 'date') return closes(t, day.to) || behind || t[day.to]?.kind === 'number';
    return day.form !== 'short' || stands(t, i, day);
  }
  if (day.form === 'short' && !WORDLIKE.has(word) && !/^\d/.test(t[start]!.raw)) return false;
  return stands(t, i, day);
}

/** "email HR about my leave in December", "ask about the party on Friday": the day belongs to what is talked about. */
function isTopic(t: readonly Token[], i: number, { prefix, day }: Place, f: Facts): boolean {
  if (!f.acts) return false;
  for (let k = i - 1; k > 0 && k > i - 9; k--) {
    if (!/^(?:about|regarding|re|concerning)$/.test(at(t, k))) continue;
    const said = tail(t, k + 1, i - k - 1);
    // "about my meds running out on Friday"
    const happens = said.some((w, n) => n > 0 && /^\p{L}{3,}ing$/u.test(w));
    return (prefix !== '' && (day.until !== undefined || happens)) || phraseIn(ATTENDED, said) !== null;
  }
  return false;
}

/** "buy wine for the party on Saturday": the day is the party's, and the wine is needed by then. */
function neededThere(t: readonly Token[], i: number, f: Facts): boolean {
  const ready = f.said.some((w) => /^(?:prepare|prep|train|practise|practice|rehearse|ready|save)$/.test(w));
  if ((!f.attended && !ready) || /^(?:register|apply|enrol|enroll)$/.test(f.said[0] ?? '')) return false;
  for (let k = i - 1; k > 0 && k > i - 8; k--)
    if (at(t, k) === 'for' || (at(t, k) === 'to' && f.said[0] === 'invite'))
      return (
        (ready && /^(?:the|my|our|her|his|their)$/.test(at(t, k + 1))) ||
        phraseIn(ATTENDED, tail(t, k + 1, i - k - 1)) !== null
      );
  return false;
}

/** The same weekday within a week; where there is none, the day itself. */
export function within7(day: number, week: DayFound): number {
  const inside = day - 7 * Math.ceil((day - (week.until ?? week.from)) / 7);
  return inside >= week.from ? inside : day;
}

const day: Finder = (t, i, f) => {
  const place = placeAt(t, i, f);
  if (!place) return 0;
  const { prefix, start, day: found } = place;
  const owner = /'s$/i.test(t[found.to - 1]!.raw) && !closes(t, found.to);
  if (owner) {
    // "tomorrow's lecture at 2" is tomorrow.
    if (!f.acts && !f.day && phraseIn(ATTENDED, tail(t, found.to, 4))) f.day = found;
    else if (f.acts && !f.due && found.form === 'plain' && f.said.some((w) => READYING.has(w)))
      f.due = { day: found.from };
    else return keep(t, start, found.to);
    return f.due ? keep(t, start, found.to) : take(t, i, found.to);
  }
  if (!isWhen(t, i, place)) return 0;
  if (isTopic(t, i, place, f)) return keep(t, i, found.to);
  if (STARTING.test(prefix)) return starting(t, i, place, f);
  const week = f.day?.until !== undefined && f.day.until - f.day.from < 8 ? f.day : null;
  if (week && (found.form === 'name' || found.form === 'short')) {
    // "next week, maybe on Wednesday"
    const inside = within7(found.from, week);
    if (inside >= week.from && inside <= week.until!) {
      if (i > 2 && !t.slice(0, 2).some((_, k) => isWord(t, k))) f.week = week;
      f.day = { from: inside, to: found.to, form: 'plain' };
      return take(t, i, found.to);
    }
  }
  if (f.week && (found.form === 'name' || found.form === 'short')) found.from = within7(found.from, f.week);
  if (f.day) return another(t, i, found, f);
  const join = lastDay(t, found, f, '');
  if (
    join &&
    join.until === undefined &&
    found.until === undefined &&
    join.from > found.from &&
    join.from - found.from < 60
  ) {
    f.day = { ...found, until: join.from };
    return take(t, i, join.to);
  }
  if (f.acts && (f.rhythm || f.per) && f.until === undefined && neededThere(t, i, f)) {
    f.until = found.until ?? found.from;
    return take(t, i, found.to);
  }
  if (f.acts && f.due && prefix === 'for' && f.said.some((w) => BOOKING.test(w))) return keep(t, i, found.to);
  // "slides for Thursday's 2pm presentation" are still slides for a presentation.
  const behind = timeAt(t, found.to)?.to ?? found.to;
  const first = prefix === 'for' && isWord(t, behind) && !closes(t, behind) ? start : i;
  if ((f.acts || !f.attended) && !f.due && !f.rhythm && !f.per) {
    if (
      /^(?:end|eod|eow|eom)$/.test(at(t, at(t, start) === 'the' ? start + 1 : start)) &&
      found.until === undefined
    ) {
      f.due = { day: found.from };
      return take(t, i, found.to);
    }
    if (f.acts && prefix === 'for' && WORDLIKE.has(at(t, start))) f.dayWord = t[start]!.raw;
    else if (f.acts && prefix === 'for' && !f.said.some((w) => KEPT_FOR.test(w))) {
      // Bought, written or booked for a day: by that day.
      f.due = { day: found.from > f.today ? found.from : (found.until ?? found.from) };
      const own = found.form === 'feast' || f.said.some((w) => BOOKING.test(w));
      return own ? keep(t, i, found.to) : take(t, first, found.to);
    } else if (f.acts && neededThere(t, i, f)) {
      f.due = { day: found.until ?? found.from };
      return take(t, i, found.to);
    }
  }
  if (prefix === 'for' && !f.acts && !f.attended && !f.due && !f.rhythm && found.until === undefined)
    f.due = { day: found.from };
  else f.day = found;
  return take(t, first, found.to);
};

/** The day a stretch runs to; a weekday is the next one after its first day. */
function lastDay(t: readonly Token[], day: DayFound, f: Facts, word: string): DayFound | null {
  const join = at(t, day.to);
  if (word ? join !== word : !/^(?:-|to|until|through)$/.test(join)) return null;
  const last = dayAt(t, day.to + 1, f);
  return last && /^(?:name|short)$/.test(last.form) && last.from < day.from
    ? { ...last, from: last.from + 7 }
    : last;
}

/** "from Monday to Wednesday", "starting next week". */
function starting(t: Token[], i: number, { prefix, day }: Place, f: Facts): number {
  const join = lastDay(t, day, f, prefix === 'between' ? 'and' : '');
  if (prefix === 'between' && !join) return 0;
  if (join && join.from >= day.from && !f.day) {
    f.day = { ...day, until: join.until ?? join.from };
    return take(t, i, join.to);
  }
  if (/^(?:from|after)$/.test(prefix) && !f.rhythm && !f.per && i > 0 && !closes(t, day.to)) return 0;
  if (/^start/.test(prefix) && f.attended && !f.rhythm && !f.per && !f.day) {
    f.day = day; // "the exam starts on the 11th"
    return take(t, i, day.to);
  }
  f.starts = prefix === 'after' ? (day.until ?? day.from) + 1 : day.from;
  return take(t, i, day.to);
}

/** Another day of the same thing; words that mean something else must stay. */
function another(t: Token[], i: number, found: DayFound, f: Facts): number {
  if (f.rhythm || found.until !== undefined || f.day?.until !== undefined || found.from === f.day?.from)
    return 0;
  const straight = t[i - 1]?.taken === true && found.form !== 'plain';
  const joined = /^(?:and|,|&|\+|\/)$/.test(at(t, i - 1)) && i > 1 && t[i - 2]!.taken;
  if (!joined && !straight) return 0;
  f.moreDays.push(found);
  return take(t, straight ? i : i - 1, found.to);
}

/** A clock time without a day is today's, so a day that was passed over gets its second chance. */
const passedOver: Finder = (t, i, f) => {
  if (!f.at || f.day || f.due || f.rhythm || f.per || f.cutoff || f.starts !== undefined) return 0;
  const found = dayAt(t, i, f);
  if (!found || found.until !== undefined || !/^(?:plain|date|name)$/.test(found.form)) return 0;
  if (f.acts && found.form === 'name' && !closes(t, found.to)) return 0; // "monday motivation post"
  f.day = found;
  let from = i;
  while (/^(?:on|the|from)$/.test(at(t, from - 1))) from--;
  return take(t, from, found.to);
};

export const ON_DAY: readonly Finder[] = [within, day];
export const PASSED_OVER: readonly Finder[] = [passedOver];
