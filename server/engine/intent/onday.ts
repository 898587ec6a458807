// The day itself: "on Friday", "tomorrow", "next week", with every part a day can play.

import { ahead, type DayFound, dayAt } from './dates.ts';
import { closes, type Facts, type Finder, fact, heads, keep, noting, phraseOn, tail, take } from './facts.ts';
import { phraseIn } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { ATTENDED } from './vocabulary.en.ts';
import { MONTHS, WORDLIKE } from './words.en.ts';

const PREFIX =
  /^(?:on|for|at|over|during|in|around|come|within|from|between|after|sometime|start|starts|starting|beginning)$/;
const STARTING = /^(?:from|between|after|start|starts|starting|beginning)$/;
/** Doing these for a day means having them done by then, and for the second sort the day is the thing's own. */
const KEPT_FOR = /^(?:schedule|plan|put|set|add|save|leave|keep)$/;
const BOOKING =
  /^(?:book|reserve|arrange|order|organise|organize|hire|rent|look|find|search|research|check|compare)$/;
/** "tomorrow's slides" are wanted tomorrow; "Friday's slides" may be last Friday's. */
const READYING =
  /^(?:prepare|prep|finish|write|print|pack|practi[sc]e|rehearse|iron|make|charge|cook|study|revise|read|train|ready|save)$/;

/** Whether a day says when, rather than belonging to the name of the thing. */
function isWhen(
  t: readonly Token[],
  i: number,
  prefix: string,
  start: number,
  day: DayFound,
  f: Facts,
): boolean {
  const word = at(t, start);
  const before = at(t, i - 1);
  const thing = phraseOn(ATTENDED, t, day.to) > 0;
  const closed = closes(t, day.to);
  if (day.form === 'plain') return true;
  if (day.form === 'month') return /^(?:in|during|over|sometime|from|starting)$/.test(prefix);
  // A bare "christmas" is as often what the thing is about.
  if (day.form === 'feast')
    return prefix !== '' || ((day.to > start + 1 || word === 'nye') && (closed || thing));
  if (prefix === 'in' || (/^\d\/\d$|^24\/7$/.test(word) && prefix !== 'on')) return false;
  if (WORDLIKE.has(word) && /^(?:the|in|a)$/.test(prefix || before)) return false;
  if (prefix && day.form === 'name') return true;
  if (prefix && day.form === 'date') return closed || thing || t[day.to]?.kind === 'number';
  if (!prefix && day.form === 'short' && !WORDLIKE.has(word) && !/^\d/.test(word)) return false;
  const leads = heads(t, i, f);
  const written = day.form === 'date' && t.slice(i, day.to).some((x) => x.kind === 'date' || MONTHS.has(x.w));
  return (
    closed ||
    (leads && (day.form === 'name' || written || thing)) ||
    /^(?:tue|tues|thu|thur|thurs|fri|weds)$/i.test(t[start]!.raw) || // nothing else is called that
    /^(?:[ap]m|o'clock|noon)$/.test(before) ||
    t[i - 1]?.kind === 'time' ||
    phraseOn(ATTENDED, t, i - 1) === 1 || // "gig sat doors 7"
    t[day.to]?.kind === 'time' ||
    (t[day.to]?.kind === 'number' && closes(t, day.to + 1))
  );
}

/** The words behind the last "about" or "for" before a place. */
function wordsBehind(t: readonly Token[], i: number, join: RegExp): string[] | null {
  for (let k = i - 1; k > 0 && k > i - 9; k--) if (join.test(at(t, k))) return tail(t, k + 1, i - k - 1);
  return null;
}
/** "email HR about my leave in December", "about my meds running out on Friday": the day is what it is about. */
function isTopic(t: readonly Token[], i: number, prefix: string, day: DayFound): boolean {
  const topic = wordsBehind(t, i, /^(?:about|regarding|re|concerning)$/);
  const happens = topic?.some((w, n) => n > 0 && /^\p{L}{3,}ing$/u.test(w)) || day.until !== undefined;
  return topic !== null && ((prefix !== '' && happens) || phraseIn(ATTENDED, topic) !== null);
}
/** "buy wine for the party on Saturday": the day is the party's, and the wine is needed by then. */
function neededThere(t: readonly Token[], i: number, f: Facts): boolean {
  const there = wordsBehind(t, i, f.said.includes('invite') ? /^(?:for|to)$/ : /^for$/);
  const ready =
    f.said.some((w) => READYING.test(w)) && /^(?:the|my|our|her|his|their)$/.test(there?.[0] ?? '');
  return (
    there !== null &&
    !/^(?:register|apply)$/.test(f.said[0]!) &&
    (ready || phraseIn(ATTENDED, there) !== null)
  );
}

/** The same weekday within a week; where there is none, the day itself. */
export function within7(day: number, week: DayFound): number {
  const inside = day - 7 * Math.ceil((day - (week.until ?? week.from)) / 7);
  return inside >= week.from ? inside : day;
}
/** The day a stretch runs to; a weekday is the next one after its first day. */
function lastDay(t: readonly Token[], day: DayFound, f: Facts, prefix: string): DayFound | null {
  const joins = prefix === 'between' ? /^and$/ : /^(?:-|to|until|through)$/;
  const led = STARTING.test(prefix);
  const last = joins.test(at(t, day.to)) ? dayAt(t, day.to + 1, f) : null;
  const ahead = last && /^(?:name|short)$/.test(last.form) && last.from < day.from ? 7 : 0;
  return last && last.from + ahead > day.from && (led || last.from < day.from + 60)
    ? { ...last, from: last.from + ahead }
    : null;
}

const day: Finder = (t, i, f) => {
  const prefix = PREFIX.test(at(t, i)) ? at(t, i) : '';
  const more = STARTING.test(prefix) && /^(?:on|from|over|around|sometime)$/.test(at(t, i + 1)) ? 1 : 0;
  const start = prefix ? i + 1 + more : i;
  const found = (prefix === 'in' ? dayAt(t, i, f) : null) ?? dayAt(t, start, f);
  if (!found) return 0;
  const { to, form } = found;
  if (/'s$/i.test(t[to - 1]!.raw) && !closes(t, to)) {
    // "tomorrow's lecture at 2" is tomorrow.
    if (!f.acts && !f.day && phraseIn(ATTENDED, tail(t, to, 4))) f.day = found;
    else {
      if (f.acts && !f.due && form === 'plain' && f.said.some((w) => READYING.test(w)))
        f.due = { day: found.from };
      return keep(t, start, to);
    }
    return take(t, i, to);
  }
  if (!isWhen(t, i, prefix, start, found, f)) return 0;
  if (f.acts && isTopic(t, i, prefix, found)) return keep(t, i, to);
  const last = lastDay(t, found, f, prefix);
  if (STARTING.test(prefix) && !(last && !f.day)) {
    if (
      prefix === 'between' ||
      (/^(?:from|after)$/.test(prefix) && !f.rhythm && !f.per && i > 0 && !closes(t, to))
    )
      return 0;
    if (/^start/.test(prefix) && f.attended && !f.rhythm && !f.per && !f.day)
      f.day = found; // "the exam starts on the 11th"
    else f.starts = prefix === 'after' ? (found.until ?? found.from) + 1 : found.from;
    return take(t, i, to);
  }
  const named = form === 'name' || form === 'short';
  if (f.day?.until !== undefined && f.day.until - f.day.from < 8 && named) {
    // "next week, maybe on Wednesday"
    const inside = within7(found.from, f.day);
    if (inside >= f.day.from && inside <= f.day.until) {
      if (t[0]!.taken && i > 2) f.week = f.day;
      f.day = { from: inside, to, form: 'plain' };
      return take(t, i, to);
    }
  }
  if (f.week && named) found.from = within7(found.from, f.week);
  if (f.day) return another(t, i, found, f);
  if (last) {
    f.day = { ...found, until: last.until ?? last.from };
    return take(t, i, last.to);
  }
  const repeats = f.rhythm !== undefined || f.per !== undefined;
  if (f.acts && repeats && f.until === undefined && neededThere(t, i, f)) {
    f.until = found.until ?? found.from;
    return take(t, i, to);
  }
  if (f.acts && f.due && prefix === 'for' && f.said.some((w) => BOOKING.test(w))) return keep(t, i, to);
  // "slides for Thursday's 2pm presentation" are still slides for a presentation.
  const first = prefix === 'for' && !closes(t, timeAt(t, to)?.to ?? to) ? start : i;
  const free = !f.due && !repeats && (f.acts || !f.attended);
  if (free && f.acts && prefix === 'for' && WORDLIKE.has(at(t, start))) f.dayWord = t[start]!.raw;
  else if (free && f.acts && prefix === 'for' && !f.said.some((w) => KEPT_FOR.test(w))) {
    // Bought, written or booked for a day: by that day.
    f.due = { day: found.from > f.today ? found.from : (found.until ?? found.from) };
    return form === 'feast' || f.said.some((w) => BOOKING.test(w)) ? keep(t, i, to) : take(t, first, to);
  } else if (
    free &&
    (/^(?:end|eod|eow|eom)$/.test(at(t, start)) ||
      (f.acts ? neededThere(t, i, f) : prefix === 'for' && found.until === undefined))
  ) {
    f.due = { day: found.until ?? found.from };
    return take(t, first, to);
  }
  f.day = found;
  return take(t, first, to);
};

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

/** "within 3 days", "in the next two weeks": by then. */
const within = noting([
  fact('within {span}', (f, span) => (f.due ? null : { due: { day: ahead(f.today, span) } })),
  fact('in|over|within|during the next {span}', (f, span) =>
    f.due ? null : { due: { day: ahead(f.today, span) } },
  ),
]);

/** A clock time without a day is today's, so a day that was passed over gets its second chance. */
const passedOver: Finder = (t, i, f) => {
  if (!f.at || f.day || f.due || f.rhythm || f.per || f.cutoff || f.starts !== undefined) return 0;
  const found = dayAt(t, i, f);
  if (!found || found.until !== undefined || !/^(?:plain|date|name)$/.test(found.form)) return 0;
  if (f.acts && found.form === 'name' && !closes(t, found.to)) return 0; // "monday motivation post"
  f.day = found;
  return take(t, /^(?:on|the|from)$/.test(at(t, i - 1)) ? i - 1 : i, found.to);
};

export const ON_DAY: readonly Finder[] = [within, day];
export const PASSED_OVER: readonly Finder[] = [passedOver];
