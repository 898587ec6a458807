// Changes to the day itself and to the shopping list: "plan my day", "I have to stop at 6", "add milk to the list".

import { clockText, dayText } from '../days.ts';
import { phraseOn } from '../intent/facts.ts';
import type { Words } from '../intent/patterns.ts';
import type { Time } from '../intent/times.ts';
import { at } from '../intent/values.ts';
import { FOOD } from '../intent/vocabulary.en.ts';
import { type Change, type Clause, finder, minuteIn, rule, written } from './naming.ts';

/**
 * Null means that the words fit a rule but the change can't be made out of them.
 */
type Told = { changes: Change[] } | null;
/**
 * Takes nothing from the sentence, so all the wordings of a new plan lead to the same operation.
 */
const replan = (): Told => ({ changes: [{ op: { action: 'replan' }, title: 'Replan' }] });

/**
 * What is said of every day is a habit, and must not change the bounds of a single one.
 */
const often = (c: Clause): boolean => c.said.some((w) => /^(?:every|daily|usually|each)$/.test(w));
/** Said of oneself: "stop at 6" alone may be a task. */
const isMine = (c: Clause): boolean =>
  /\b(?:i|i'm|im|i'll|my|no|not|nothing|only|free|done|woke|got)\b/i.test(c.text);
/**
 * What the slots of a rule yield: an object is a time, a number is a day, and a slot left empty is
 * null or undefined.
 */
type Value = Time | number | null | undefined;
/** The time said, and the day said before or behind it. */
const hour = (c: Clause, said: Value[]): { time: Time; day: string } | null => {
  // `typeof null` is "object" as well, so an empty slot has to be ruled out by itself.
  const time = said.find((x): x is Time => typeof x === 'object' && x !== null);
  // Rules have room for a day on both sides of the time. If both are filled the later one counts,
  // and if neither is, today.
  const day = said.findLast((x) => typeof x === 'number') ?? c.m.today;
  return time && !often(c) && isMine(c) ? { time, day: dayText(day) } : null;
};
const ends = (c: Clause, ...said: Value[]): Told => {
  const { time, day } = hour(c, said) ?? {};
  if (!time || !day) return null;
  // The day ends in its second half, unless that was said otherwise.
  const late = !time.sure && time.min >= 60 && time.min < 720 ? time.min + 720 : time.min;
  return { changes: [{ op: { action: 'dayEnd', day, end: clockText(late) }, title: 'Day' }] };
};
const starts = (c: Clause, ...said: Value[]): Told => {
  const { time, day } = hour(c, said) ?? {};
  if (!time || !day) return null;
  // An unsure time from 4:00 up to noon is taken as said: "woke up at 7" stays 420, 07:00. Others,
  // such as a bare 2, are left to `minuteIn`, which gets the clause to go by.
  const early = time.sure || time.min < 240 || time.min >= 720 ? minuteIn(c, time, false) : time.min;
  return { changes: [{ op: { action: 'dayStart', day, start: clockText(early) }, title: 'Day' }] };
};

/**
 * Cuts the words at "and", commas and line breaks. "Milk, some eggs and bread" gives milk, eggs
 * and bread, each without its leading "some" or "the".
 */
const bought = (c: Clause, words: Words): Told => {
  const list: string[] = [];
  // Runs one step past the last word, so that the end closes the last item as a comma would.
  for (let i = words.from, start = i; i <= words.to; i++) {
    if (i < words.to && !/^(?:and|,|&|\+|\n)$/.test(at(c.t, i))) continue;
    while (/^(?:some|an?|the|more|also)$/.test(at(c.t, start)) && start < i) start++;
    // Two separators in a row, as in ", and", leave nothing between them and add no item. The
    // lengths here and below keep a long paste from filling the list.
    if (i > start) list.push(written(c.t.slice(start, i)).slice(0, 80));
    start = i + 1;
  }
  return list.length
    ? { changes: [{ op: { action: 'addItems', items: list.slice(0, 40) }, title: 'Shopping' }] }
    : null;
};
/**
 * Goes into the rules as it stands, so it is written in their pattern language and not as a
 * regular expression.
 */
const LIST = 'the|my|our? shopping|grocery|groceries|food? list';
/**
 * "We're out of time" is no errand. One such word is enough to refuse the whole sentence, whatever
 * else it names.
 */
const NO_SHOPPING = /^(?:time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock)$/;

/**
 * Brackets keep several words together as one choice; without them, each "|" would part only the
 * words beside it.
 */
const LEFT =
  "(the hours left)|(my day)|(the day)|(my whole day)|(the whole day)|(this day)|today|(what's left)|(what is left)|(my afternoon)|(my evening)|(my morning)";
/**
 * Each rule pairs a wording with the function that turns its slots into a change. The word before
 * the time decides between the bounds: "free until 5" goes to `ends`, "free from 5" to `starts`.
 * Where somebody is said to run out, any thing counts that isn't in `NO_SHOPPING`; a bare "out of"
 * must be followed by a known food, since nothing else marks it as shopping.
 */
export const dayforms = finder<{ changes: Change[] }>([
  rule(`plan out? ${LEFT} (of today)? {rest}`, replan),
  rule('plan out? the rest of the|my? day|today {rest}', replan),
  rule('replan|redo|rebuild|rearrange|reshuffle|reorganise|reorganize {thing}? {rest}', replan),
  rule('re - plan|do|build|arrange|shuffle|organise|organize {thing}? {rest}', replan),
  rule("my|the plan (no longer)|doesn't|(does not)|isn't|(is not) {thing} {rest}", replan),
  rule("i'm|im|(i am)? running? so|way|really? behind|late schedule|today|(with everything)? {rest}", replan),
  rule('fit (the rest)|everything in|into today {rest}', replan),
  // until when, and from when on
  rule(
    'on? {day}? {i can}? work|working|stay|study|here|free|available|time|(go on)|(keep going)|(do stuff) only? until|till|to {time} on? {day}? {rest}',
    ends,
  ),
  rule(
    'on? {day}? {i can}? stop|quit|finish|finishing|(log off)|(clock off)|done|off|(get off)|(getting off)|leave|leaving work|working? at|by|around {time} on? {day}? {rest}',
    ends,
  ),
  rule('on? {day}? my day ends at|by {time} on? {day}? {rest}', ends),
  rule(
    "on? {day}? no|not|nothing|can't|cannot|don't more|plan? (want to)? work|working|anything? after|past {time} on? {day}? {rest}",
    ends,
  ),
  rule(
    'on? {day}? {i can}? (wake up)|(woke up)|(waking up)|(get up)|(got up)|(getting up)|start|started|starting|begin|up only? work|working? at|by|before|around|from {time} on? {day}? {rest}',
    starts,
  ),
  rule('on? {day}? {i can}? free|available only? from|after {time} on? {day}? {rest}', starts),
  rule('my day starts|begins at|around {time} on? {day}? {rest}', starts),
  // the shopping list
  rule(`add|put {thing} to|on|onto ${LIST} {last}`, bought),
  rule(`add? to|on? ${LIST} : {thing} {last}`, bought),
  rule(
    "we're|were|we|i|i'm (have|are|am)? all|almost|nearly? run|ran|running? out|low of|on {thing} {last}",
    (c, x) => (x.said.some((w) => NO_SHOPPING.test(w)) ? null : bought(c, x)),
  ),
  rule('out|low|(running low)|(run out)|(ran out) of|on {thing} {last}', (c, x) =>
    phraseOn(FOOD, c.t, x.from) ? bought(c, x) : null,
  ),
]);
