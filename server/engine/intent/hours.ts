// Clock times of a clause: a part of the day, the time itself, from one time to another, "in 20 minutes", "after 3".

import type { Cue } from '../types.ts';
import {
  type Clue,
  closes,
  type Facts,
  type Finder,
  fact,
  heads,
  isWord,
  keep,
  noting,
  phraseOn,
  take,
} from './facts.ts';
import { phraseIn } from './phrases.ts';
import { type Time, timeAt } from './times.ts';
import { TAKEN, type Token } from './tokens.ts';
import { at, lengthAt } from './values.ts';
import { ATTENDED, BIG, NUMBERED } from './vocabulary.en.ts';
import { DAYS, MONTHS } from './words.en.ts';

type Said = Partial<Facts>;
/**
 * Copies just the three fields a fact keeps, so `to` and `bare`, which only matter while reading,
 * don't end up in `Facts`.
 */
export const clue = ({ min, sure, exact }: Clue): Clue => ({ min, sure, exact });
const found = (t: readonly Token[], i: number): boolean => t[i]?.taken === true;

// ---- a part of the day

const part =
  (cue: Cue, more?: Said) =>
  (f: Facts): Said | null =>
    f.part && f.part !== cue && !(f.part === 'morning' && cue === 'breakfast')
      ? null
      : { part: cue, ...more };
const today = { partDay: 'today' } as const;
/**
 * The first part of the day stands: `part` returns null for a different one, except that breakfast
 * may replace morning. "In the morning" said at 13:00 (780) also sets `partDay` to "next", since
 * 780 is past 720.
 */
const parts = noting([
  fact('first thing|(first thing in the morning)|(in the early morning)', part('morning')),
  fact('in the morning', (f) =>
    part('morning', f.now !== null && f.now >= 720 ? { partDay: 'next' } : {})(f),
  ),
  fact('this morning', part('morning', today)),
  fact('(early morning)|(after breakfast)|(before work)|(before lunch) {aside}', part('morning')),
  fact('at|before|with|over breakfast {aside}', part('breakfast')),
  fact('(before school)|(when i wake up)|(after waking up) {aside}', part('breakfast')),
  fact('at|during|over|around lunch|lunchtime {aside}', part('midday')),
  fact('in my|the lunch break {aside}', part('midday')),
  fact('in the afternoon', part('afternoon')),
  fact('this afternoon', part('afternoon', today)),
  fact('(after lunch)|(late afternoon)|(before dinner) {aside}', part('afternoon')),
  fact('at|with|over dinner|dinnertime {aside}', part('dinner')),
  fact('in the evening', part('evening')),
  fact('(this evening)|tonight|(late tonight)|(tonight after dinner)', part('evening', today)),
  fact('(at night)|(after dinner)|(last thing) {aside}', part('evening')),
  fact('before bed|bedtime|sleep|(i go to bed) {aside}', part('evening')),
  // "morning" alone belongs to a day or a rhythm, elsewhere to the thing: "evening dress".
  fact(`<${TAKEN} morning|mornings|early|am {end}`, part('morning')),
  fact(`<${TAKEN} lunchtime {end}`, part('midday')),
  fact(`<${TAKEN} afternoon|afternoons|pm {end}`, part('afternoon')),
  fact(`<${TAKEN} evening|evenings|night|nights|eve {end}`, part('evening')),
  // "2 pills a day, morning and evening"
  fact(`<${TAKEN} and morning|evening|night {end}`, (f) => (f.part ? {} : null)),
]);

// ---- from one time to another

const UNITS = /^(?:%|km|x|times|days|weeks|months|years|people|pages?)$/;
/** Doing these takes its time. */
const LASTING =
  /^(?:work|busy|free|block|sleep|nap|rest|study|revise|meet|help|babysit|cover|open|go|be|deep)$/;
const WHEN = /^(?:today|tomorrow|tonight|\d+(?:st|nd|rd|th)|.*[/.-].*)$/;
/**
 * Facts are written only at the very end, so a 0 from here leaves `f` untouched.
 */
const range: Finder = (t, i, f) => {
  const led = /^(?:from|between)$/.test(at(t, i));
  const from = led ? i + 1 : i;
  const start = f.at ? null : timeAt(t, from, true);
  const join = start && at(t, start.to);
  // "and" joins only behind "between". The two tests can't both hold, so equal results mean that
  // neither joiner is there.
  if (!start || !/^(?:-|to|until|through)$/.test(join!) === !(join === 'and' && at(t, i) === 'between'))
    return 0;
  const end = timeAt(t, start.to + 1, true);
  // An end that reads as a length, as in "5-10 minutes", makes this an amount and no range of
  // hours.
  if (!end || end.min === start.min || lengthAt(t, start.to + 1)) return 0;
  const [before, next] = [at(t, from - 1), at(t, end.to)];
  if (UNITS.test(next) || MONTHS.has(next) || t[end.to - 1]!.kind === 'ordinal') return 0;
  // Two bare numbers without "from" or "between" need support from the words around them; one sign
  // among those gathered here is enough.
  if (start.bare && end.bare && !led) {
    // "slides 5-9" and "Dec 14-18" are no hours, "lectures 8-10" and "10-12 maths" are.
    const when = found(t, i - 1) || DAYS.has(before) || MONTHS.has(before) || WHEN.test(before);
    // A plural behind takes this support away: "3-4 eggs" counts things.
    const leads = heads(t, i, f) && !next.endsWith('s');
    const thing = phraseOn(ATTENDED, t, i - 1) > 0 || (f.attended && !/^\p{L}{3,}s$/u.test(before));
    const big = BIG.some(([table]) => phraseOn(table, t, i - 1) === 1);
    const lasts = f.said.some((w) => LASTING.test(w)) && closes(t, end.to);
    // `when` accepts a month, so this has to come first: "Dec 14-18" has no digit before the month
    // and names days, while "14 Dec 9-11" already has its day and leaves 9-11 as hours.
    if (MONTHS.has(before) && !/^\d/.test(at(t, i - 2))) return 0;
    if (!when && !leads && !thing && !big && !lasts && !DAYS.has(next) && !f.rhythm) return 0;
    // "At 5 to 6" may mean 5:55, so it is no range.
    if (before === 'at' && join === 'to') return 0;
  } else if (end.bare && !closes(t, end.to) && !phraseOn(ATTENDED, t, end.to)) return 0;
  // "Between 2 and 4" is a window to do something in; if something attended is named, the same
  // words are its start and end.
  if (at(t, i) === 'between' && !f.attended) f.window = { from: clue(start), to: clue(end) };
  else [f.at, f.end] = [clue(start), clue(end)];
  // A small word before the range goes with it, or it would be left over in the title.
  return take(t, /^(?:at|on|around)$/.test(before) ? i - 1 : i, end.to);
};

// ---- one time

const LEADS = /^(?:at|around|from|starting|starts|doors|kickoff)$/;
const VAGUE = /^(?:about|approx|roughly|~|by|ca|for|exactly)$/;
/**
 * Beside these verbs a lone number is an amount: "lend Ana 10".
 */
const COSTS = /^(?:pay|give|transfer|send|spend|lend|owes?|buy|save|deposit|refund|costs?)$/;
/** Whether a number by itself is a time here, with nothing but the words around it to say so. */
function isHour(t: readonly Token[], i: number, time: Time, f: Facts): boolean {
  const { n, w, kind } = t[i]!;
  const behind = phraseOn(ATTENDED, t, time.to);
  const leads = heads(t, i, f);
  if (kind !== 'number' || n === 0 || f.said.some((word) => COSTS.test(word))) return false;
  // "meet Ana 1230"
  if (/^\d{4}$/.test(w)) return time.min % 15 === 0 && (f.attended || f.said.includes('meet'));
  // Four-digit times were settled above. Other numbers from 13 up are no hours by themselves,
  // unless written with a dot, like 14.30.
  if (n >= 13 && !/\./.test(w)) return false;
  if (found(t, i - 1) && (f.day || f.rhythm || f.partDay))
    return closes(t, time.to) || (!f.acts && !/s$/.test(at(t, time.to)));
  // 7.30 is minute 450 and passes; 2.37 is minute 157, no multiple of five, and reads as a plain
  // figure.
  if (/\./.test(w)) return time.min % 5 === 0 && (leads || f.acts || found(t, time.to));
  if (found(t, time.to) && !leads) return !f.acts; // "Nora 10 tomorrow"
  // `behind` counts the words of the attended thing, so the test for a plural looks at its last
  // word: "3 meetings" is a count.
  if (leads) return behind > 0 && !/s$/.test(at(t, time.to + behind - 1)) && closes(t, time.to + behind); // "9 standup"
  // "gym 6" and "dinner with mum 7", but not "lecture 3"
  const numbered = phraseIn(NUMBERED, f.said) !== null && !f.said.includes('with');
  return !isWord(t, time.to) && f.attended && !f.acts && !numbered;
}

/**
 * Handles one start per clause, and leaves a number behind "after" or "before" to other rules.
 */
const clock: Finder = (t, i, f) => {
  if (f.at || /^(?:after|past|before|until)$/.test(at(t, i - 1))) return 0;
  let k = i;
  while (LEADS.test(at(t, k)) || VAGUE.test(at(t, k))) k++;
  const led = t.slice(i, k).some((x) => LEADS.test(x.w));
  const time = timeAt(t, k);
  // A time that isn't bare passes. A bare number behind "at" or "from" must be closed off or head
  // the clause; behind only a vague word, as in "about 5", it is refused; with nothing before it,
  // `isHour` decides.
  if (
    !time ||
    (time.bare && (led ? !closes(t, time.to) && !heads(t, i, f) : k > i || !isHour(t, k, time, f)))
  )
    return 0;
  // The hour describes the thing here, so it is kept and `f.at` stays unset.
  if (f.acts && /^(?:a|an|the|my)$/.test(at(t, i - 1)) && phraseOn(ATTENDED, t, time.to))
    return keep(t, i, time.to); // for a 7am flight
  if (at(t, i) === 'for' && f.acts && !f.cutoff && !f.said.some((w) => KEPT_FOR.test(w))) {
    // "order pizza for 7pm": to be there by then.
    f.cutoff = { day: f.day?.from ?? null, clue: clue(time) };
    // The day is null if none has been noted yet.
    return keep(t, i, time.to);
  }
  const or = at(t, time.to) === 'or' ? timeAt(t, time.to + 1) : null;
  if (or && closes(t, or.to)) return keep(t, k, or.to); // "at 5 or 5.30": neither is settled
  f.at = clue(time);
  let { to } = time;
  for (;;) {
    // "at 8 and 20", "8am 2pm 10pm"
    const next = /^(?:and|,|&)$/.test(at(t, to)) ? to + 1 : to;
    // Steps over one joiner and then an optional "at", so "8 and at 20" reads on as well.
    const more = timeAt(t, at(t, next) === 'at' ? next + 1 : next);
    // A further bare number needs a joiner and a full hour: in "at 8 and 20" the 20 is minute 1200
    // and passes, in "8 20" it doesn't. The loop also stops once six extra times are held.
    if (
      !more ||
      !closes(t, more.to) ||
      (more.bare && (next === to || more.min % 60)) ||
      f.moreTimes.length > 5
    )
      break;
    f.moreTimes.push(clue(more));
    to = more.to;
  }
  return take(t, i, to);
};
/**
 * With these verbs the hour is the thing's own: "set alarm for 7am" gives `at` 420, where "order
 * pizza for 7pm" gives a cutoff of 1140.
 */
const KEPT_FOR = /^(?:set|schedule|plan|put|add|leave|meet|come|wake|ready|alarm|timer)$/;

/**
 * "In 20" counts as minutes and takes its number from the clause's last word, so that rule must
 * stay tied to the end. The "in" and "after" lengths stop at 1440 minutes, one day; "from now" has
 * no such limit.
 */
const others = noting([
  fact('for? {length} from now', (f, { minutes }) => (f.at ? null : { ahead: minutes })),
  fact('in|after about? {length} {end}', (f, { minutes }) =>
    f.at || minutes > 1440 ? null : { ahead: minutes },
  ),
  fact('in 5|10|15|20|25|30|40|45|50|60 {last}', (f) => (f.at ? null : { ahead: +f.said.at(-1)! })),
  // "after 3", "not before 10": from then on
  fact('after|(not before) {clock}', (f, from) =>
    f.at || f.window || f.said[0] === 'no' ? null : { window: { from } },
  ),
  fact('<!for|not|until|from later|now|(right now) {last}', (f) =>
    f.day || f.due ? null : { day: { from: f.today, to: 0, form: 'plain' } },
  ),
]);

/**
 * `range` gives up once `f.at` is set, and `clock` sets it, so these must run before `HOURS`, or
 * "9-11am" could lose its end.
 */
export const RANGES: readonly Finder[] = [range];
export const HOURS: readonly Finder[] = [parts, others, clock];
