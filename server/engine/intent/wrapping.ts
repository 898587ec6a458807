// What people say around a thing to have it written down: "add ... to my calendar", "set a reminder for ...",
// "schedule a call with Tom at 3". It is taken off before anything else is read.

import { isDoing, isWord, phraseOn, tail, take } from './facts.ts';
import { leadAt } from './leads.ts';
import { phraseIn, phrases } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { ATTENDED } from './vocabulary.en.ts';
import { DAYS } from './words.en.ts';

/**
 * Tried before ADDING and ARRANGING, so "add an event for" comes off as one phrase and not just
 * its "add".
 */
const REMINDER = phrases(
  'put down that|note that|write down that|a reminder that|a reminder about|a reminder to|set a reminder for|set a reminder to|' +
    'set a reminder about|set a reminder that|set a reminder|set reminder for|set reminder to|' +
    'set reminder|send me a reminder to|send me a reminder for|send me a reminder about|' +
    'give me a reminder to|create a reminder to|create a reminder for|create a reminder about|' +
    'create a reminder|add a reminder to|add a reminder for|add a reminder about|add reminder to|' +
    'add reminder for|make a reminder to|make a reminder for|i need a reminder to|' +
    'i need a reminder for|notify me to|alert me to|nudge me to|ping me to|reminder to|reminder for|' +
    'reminder that|reminder about|reminder|remind me|remind me to|remind me that|remind me about|' +
    'remind me of|add an event for|add an event|add event|create an event for|create an event|' +
    'create event|schedule an event for|schedule an event|make an event for|new event|' +
    'make a calendar entry for|create a calendar entry for|add a calendar entry for|add a task to|' +
    'add a task|add task|create a task to|create a task|new task|add to calendar|add to the calendar|' +
    'add to my calendar|put in my calendar|put in the calendar|put on my calendar|add to my to do list|' +
    'add to my list|add to do',
);
const ADDING = phrases(
  'add in|add|put down|put in|put|enter|log|pencil in|book in|stick|note down|mark down|mark',
);
/**
 * Weaker than ADDING: these verbs also begin real work ("make a cake"), so they come off only when
 * an ATTENDED or CALLS thing follows.
 */
const ARRANGING = phrases(
  'schedule in|schedule|set up|set me|set|create|make|arrange|organise|organize|book',
);
const WHERE = phrases(
  'to my calendar|on my calendar|in my calendar|into my calendar|to the calendar|on the calendar|' +
    'in the calendar|to calendar|on calendar|in my diary|in the diary|to my diary|to my schedule|' +
    'in my schedule|on my schedule|to my planner|in my planner|to my to do list|on my to do list|' +
    'to my todo list|to my todo|to my to do|to my tasks|to my task list|to my plan|to the plan',
);
const ASIDE = phrases(
  'remind me please|remind me|set a reminder for it|set a reminder|set reminder|create a reminder|' +
    "create reminder|remind me about it|remind me of it|remind me of this|don't let me forget|" +
    'dont let me forget|let me not forget',
);

const CALLS = phrases(
  'call|chat|session|run|walk|ride|hike|nap|break|block|trip|visit|event|appointment|reminder',
);

const timed = (t: readonly Token[]): boolean =>
  t.some((_, i) => {
    // A bare hour counts only after "at" or "@", or as the start of a range: "at 3" and "3-4"
    // pass, "call 3" does not.
    const time = timeAt(t, i);
    return (
      time !== null &&
      (!time.bare ||
        /^(?:at|@)$/.test(at(t, i - 1)) ||
        (at(t, time.to) === '-' && t[time.to + 1]?.kind === 'number'))
    );
  });

/**
 * Works on t itself and returns nothing. The place phrases must go before the verbs are judged,
 * because the last test needs to know whether one was found.
 */
export function unwrap(t: Token[]): void {
  let head = 0;
  for (let length = 1; length; head += length) {
    // "remind" is never stepped over as a lead, since REMINDER has to find it at head.
    length = /^remind/.test(at(t, head)) ? 0 : leadAt(tail(t, head), 0);
    if (!length && head < t.length && !isWord(t, head)) length = 1;
    // "on Friday please put ..."
    const on = at(t, head) === 'on' ? head + 1 : head;
    // The day is only stepped over, not taken, so it is still there to be read later. "on Friday"
    // gives length 2, "tomorrow" gives 1.
    if (!length && (DAYS.has(at(t, on)) || /^(?:today|tomorrow)$/.test(at(t, on)))) length = on + 1 - head;
  }
  let placed = false;
  for (let i = head + 1; i < t.length; i++) {
    const where = phraseOn(WHERE, t, i);
    if (!where) continue;
    placed = true;
    i = take(t, i, i + where) - 1;
  }
  // "... remind me" at the end says nothing more.
  for (let i = Math.max(head + 1, t.length - 6); i < t.length; i++) {
    const aside = phraseOn(ASIDE, t, i);
    // Only an aside with no word after it goes. In "remind me to call" the phrase still leads to
    // something and stays.
    if (aside && !isWord(t, i + aside)) {
      take(t, i, i + aside);
      break;
    }
  }
  const reminder = phraseOn(REMINDER, t, head);
  // Without a word left after it, the phrase is all that was said, so it is kept and the verbs
  // below are tried.
  if (reminder && t.slice(head + reminder).some((_, k) => isWord(t, head + reminder + k))) {
    take(t, head, head + reminder);
    if (/^(?:i|there)$/.test(at(t, head + reminder)) && /^(?:have|is|'s)$/.test(at(t, head + reminder + 1)))
      take(t, head + reminder, head + reminder + 2);
    return;
  }
  const adding = phraseOn(ADDING, t, head);
  const arranging = adding ? 0 : phraseOn(ARRANGING, t, head);
  if ((!adding && !arranging) || !isDoing(tail(t, head))) return;
  // The thing itself stands before the first word that says where, when or with whom.
  const from = head + (adding || arranging);
  let to = from;
  while (
    to < t.length &&
    isWord(t, to) &&
    !/^(?:with|for|at|on|to|in|from|between|by|and|of)$/.test(at(t, to))
  )
    to++;
  const said = tail(t, from, to - from);
  const thing = phraseIn(ATTENDED, said) ?? phraseIn(CALLS, said);
  // True when the thing ends the stretch: in "a call" it is 1 + 1 = 2 words, but in "call notes" 0
  // + 1 falls short of 2.
  const whole = thing !== null && thing.at + thing.length === to - from;
  // "book a flight" is work; "book it in my calendar" is not.
  if (at(t, head) === 'book' && !placed) return;
  // "add milk to my calendar" loses "add" through the place alone. "schedule a call with Tom at 3"
  // loses "schedule" because a call is named and an hour is given; without the hour it stays.
  if ((placed && (adding || thing)) || (thing && ((adding && whole) || timed(t)))) take(t, head, from);
}
