// Where a new thought begins. A comma, an "and" or a new verb only says that it may: what follows has to stand by
// itself, and what went before has to be whole.

import type { Relation } from '../types.ts';
import { closes, type Facts, headOf, isDoing, isWord, phraseOn, tail } from './facts.ts';
import { leadAt } from './leads.ts';
import { phraseAt, phraseIn, phrases, verbAt } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at } from './values.ts';
import { ALSO_NOUNS, ATTENDED, BIG, BUYING, CHECKING, CHORES, DOING, FOOD } from './vocabulary.en.ts';
import { DAYS, MONTHS } from './words.en.ts';

/** A stretch of a sentence between two joints, with what it says. */
export interface Piece {
  from: number; // in the sentence
  to: number;
  start: number; // behind its joining words
  joint: string;
  strong: boolean; // "need to", "don't forget": nothing but a new thought
  title: string[];
  named: boolean; // it begins with a capital letter, as names do
  facts: Facts;
  rel: Relation | null;
  change: boolean; // to something there already
  list: 'names' | 'tasks' | null; // what follows a colon
  again: Partial<Facts>[]; // the same thing with another day and time
}

// ---- places where one may begin

export interface Joint {
  at: number; // the first joining word
  to: number; // the first word behind
  strong?: boolean;
}
const JOIN = /^(?:,|&|\+|\/|-|and|then|plus|also|but|oh|btw|n)$/;
const LEADS = phrases(
  "need|need to|gotta|i need|i need to|i have to|have to|don't forget|dont forget|don't forget to|dont forget to|" +
    "remember to|must|got to|i should|should|i must|don't plan|dont plan|don't book|dont book|don't schedule|dont schedule",
);
/** Words that hold on to what follows them: "to", "the", "help". */
const HOLDS =
  /^(?:to|and|or|not|how|the|an?|my|your|our|his|her|their|of|for|with|i|we|you|they|he|she|it|that|who|which|must|should|can|will|would|could|don't|dont|let|help|make|ask|tell|remind|see|watch|go|is|are|be|some|any|no|new|by|at|on|in|from|please|before|after|when|if|come|then|just|never|always|can't|cant|won't|get|via|re|also|too|now|maybe|about|than)$/;

export function joints(t: readonly Token[], found: readonly Token[]): Joint[] {
  const list: Joint[] = [];
  const head = headOf(t); // "ok so I need to" says nothing yet
  const dayFirst = DAYS.has(at(t, head)); // "mon gym tue rest wed gym"
  let since = 0; // words of title since the last joint
  let acts = false; // the thought began with a verb
  for (let i = 0; i < t.length && list.length < 60; i++) {
    const run = since || (found[i - 1]?.taken && JOIN.test(at(t, i))) ? 0 : leadAt(tail(t, i, 9), 0);
    const so = at(t, i) === 'so' && (isDoing(tail(t, i + 1)) || phraseOn(ATTENDED, t, i + 1) > 0);
    const sign = /^[-/+&]$/.test(at(t, i)) && (t[i]!.tight || t[i + 1]?.tight);
    const rate = at(t, i) === '/' && /^(?:day|week|wk|month)$/.test(at(t, i + 1));
    if (run) i += run - 1;
    else if ((JOIN.test(at(t, i)) || so) && !rate && !sign) {
      let to = so ? i + 1 : i;
      while (JOIN.test(at(t, to)) || /^there'?s$/.test(at(t, to))) to++;
      // "... and I also need to"
      const strong = /^(?:i|we)$/.test(at(t, to)) && leadAt(tail(t, to, 9), 0) > 1;
      if ((since || found[i - 1]?.taken) && to < t.length) list.push({ at: i, to, strong });
      since = 0;
      i = to - 1;
    } else if (isWord(t, i) && !found[i]!.taken && i >= head) {
      const strong =
        since && t[i]!.kind === 'word' ? opens(t, i, found[i - 1]!.taken, dayFirst, acts && since > 1) : 0;
      if (strong) {
        list.push({ at: i, to: i, strong: strong > 1 });
        since = 0;
      }
      if (!since++) acts = isDoing(tail(t, i + headOf(t.slice(i))));
    }
  }
  return list;
}

/** Whether a thought begins here without any joining word; 2 where nothing else could be meant. */
function opens(t: readonly Token[], i: number, behind: boolean, dayFirst: boolean, acts: boolean): number {
  const ahead = tail(t, i);
  if (HOLDS.test(at(t, i - 1))) return 0;
  const lead = verbAt(LEADS, ahead, 0) > 0 && headOf(t.slice(i)) < t.length - i;
  if (lead && (behind || !/^(?:need|must)$/.test(ahead[0]!))) return 2;
  const verb = verbAt(DOING, ahead, 0);
  const plain = verb > 0 && isWord(t, i + verb) && !phraseAt(ALSO_NOUNS, ahead, 0) && isDoing(ahead);
  const thing = phraseOn(ATTENDED, t, i);
  if (dayFirst) return DAYS.has(at(t, i)) && isWord(t, i + 1) && !closes(t, i + 1) ? 1 : 0;
  // "maths monday | physics wednesday", "dentist 3pm | gym 6pm", "clean room | take bins out"
  if ((behind || DAYS.has(at(t, i - 1))) && !closes(t, i)) {
    for (let k = i + 1; k < i + 5 && t[k - 1]?.kind === 'word' && !HOLDS.test(at(t, k - 1)); k++) {
      if (DAYS.has(at(t, k)) || MONTHS.has(at(t, k + 1)) || /^(?:today|tomorrow)$/.test(at(t, k))) return 1;
      if (closes(t, k) && !/^(?:by|on|due|next)$/.test(at(t, k))) break;
    }
  }
  for (let k = i + thing; behind && thing && k < i + thing + 4; k++) {
    const time = timeAt(t, k);
    if (time && (!time.bare || at(t, k - 1) === 'at')) return 1;
  }
  const object = !/^(?:on|at|by|for|in|with|from|to|and|is|are)$/.test(ahead[verb] ?? 'on');
  return plain && (behind || (acts && object && phraseAt(OPENS, ahead, 0))) ? 1 : 0;
}
/** Verbs that open a new task even without a comma: "clean room take bins out". */
const OPENS = phrases(
  'buy|clean|take|pay|send|write|wash|tidy|fix|bring|feed|pick up|vacuum|hoover|renew|empty|get|make|' +
    'do|cook|water|unload|submit|fill up|hang|return|finish',
);

// ---- whether one does

export const says = (f: Facts): boolean =>
  !!(f.day || f.due || f.cutoff || f.at || f.part || f.rhythm || f.per || f.partDay || f.afterFixed) ||
  f.ahead !== undefined;
const dated = (f: Facts): boolean => f.day !== undefined || f.due !== undefined;
/** A thing one can put on a list of things to do by its name alone. */
const isThing = (said: readonly string[]): boolean =>
  (!isDoing(said) || phraseAt(CHORES, said, 0) > 0) &&
  (phraseIn(ATTENDED, said) !== null ||
    phraseIn(CHORES, said) !== null ||
    BIG.some(([table]) => phraseIn(table, said) !== null));
/** Words that begin with a verb and name what is done. */
export const acts = (said: readonly string[]): boolean =>
  isDoing(said) && (said.length > 1 || phraseAt(ALSO_NOUNS, said, 0) === 0);

const GOING = phrases(
  'go|go to|pop|pop to|nip to|head to|drive to|walk to|come|run to|try|stop by|swing by|remember|log in|sit down|get up|wake up|wait',
);
/** Who or what can be called, written to, paid or asked, and so belongs to the list behind the verb. */
const CALLABLE = phrases(
  'dentist|doctor|gp|vet|hairdresser|barber|physio|therapist|bank|landlord|mum|mom|dad|school|gym|' +
    'rent|bill|insurance|pharmacy|library|optician|band|choir|club|church',
);
const SIZE = /^[\d.]+(?: (?:words?|pages?|slides?|people|km|miles?|sides?|lines?|kids|guests))?$/;
const WAY =
  /^(?:drive|walk|ride|journey|trip|by|bus|train|car|bike|cycle|foot|on|tube|tram|commute|away|takes?)$/;
const PLACE = /^(?:clinic|ward|room|gate|platform|floor|building|hall|terminal|studio|online|at|in|near)$/;
const REST = /^(?:until|except|instead|they|he|she|it|theyre|shes|hes|its|they're|she's|he's|it's)$/;
const ANYTHING = /^(?:(?:don't|dont) \S+ (?:anything|stuff|things)|work|effort|total|altogether)$/;
/** Verbs that need a thing: "buy" alone buys what was named before, and so does "send to Jo". */
const NEEDY = /^(?:buy|do|send|pay|get|book|finish|call|return|post)$/;
const HANDING = /^(?:send|hand|give|show|submit|share|post|return|deliver|forward|print|email)$/;

/** A size, a place, a way there, a remark, one more thing to buy: nothing to do by itself. */
function saysMore(l: Piece, r: Piece): boolean {
  const [first = '', second = 'to'] = r.title;
  const comma = /,/.test(r.joint);
  const when = says(r.facts);
  if (SIZE.test(r.title.join(' ')) || (REST.test(first) && !r.facts.at) || ANYTHING.test(r.title.join(' ')))
    return true;
  if (comma && /^(?:for|about)$/.test(r.facts.said[0] ?? '')) return true;
  if (l.facts.attended && r.facts.length && r.title.every((w) => WAY.test(w))) return true;
  if (!when && r.title.length < 4 && PLACE.test(first)) return true;
  const food = phraseAt(FOOD, r.title, 0) === r.title.length;
  if (food && (l.change || phraseAt(BUYING, l.title, 0) || phraseIn(FOOD, l.title))) return true;
  if (r.change || r.strong) return false;
  if (
    r.title.length === 1 &&
    (NEEDY.test(first) || (/.{2}est$/.test(first) && !isDoing(r.title) && !isThing(r.title)))
  )
    return true;
  if (HANDING.test(first) && /^(?:to|for|off|out|back)$/.test(second) && !r.facts.day) return true;
  // "headphones - research + buy", "a load of washing + hang out"
  const verbs = isDoing(r.title) && verbAt(DOING, r.title, 0) === r.title.length;
  return (
    !comma && !when && !isDoing(l.title) && verbs && (r.joint === '-' || !phraseAt(ALSO_NOUNS, r.title, 0))
  );
}

/** Whether a new clause begins with `r`, after all that `l` has gathered. `listing`: commas divided things before. */
export function begins(l: Piece, r: Piece, listing: boolean): boolean {
  if ((!r.title.length && !(r.facts.protect && says(r.facts))) || (!l.title.length && !l.facts.protect))
    return false;
  if (r.rel) return true;
  if (saysMore(l, r)) return false;
  const [verb, thing, lThing] = [acts(r.title), isThing(r.title), isThing(l.title)];
  const [when, lWhen] = [says(r.facts), says(l.facts)];
  const comma = /,/.test(r.joint);
  const apart = /[,\-/+]/.test(r.joint) || listing;
  // "Tom and I will have a meeting"
  if (r.strong && r.joint === 'and' && l.title.length === 1 && !lWhen && !isDoing(l.title) && !lThing)
    return false;
  if (r.change || r.strong) return true;
  const sized = r.facts.length !== undefined && (isDoing(r.title) || l.facts.length !== undefined);
  if (comma && (sized || r.facts.end || (dated(l.facts) && dated(r.facts)))) return true; // "draft 4 Dec, final 11 Dec"
  // "rent + deposit by 1 December"
  if (l.title.length === 1 && r.title.length === 1 && !lWhen && r.facts.due && !comma) return false;
  if (l.change && !verb && !(comma && r.facts.at)) return false;
  if (/\b(?:then|also|oh|btw)\b/.test(r.joint)) return true;
  if (l.list)
    return (verb && r.title.length > 1 && (l.list === 'tasks' || when)) || (!!l.facts.day && !!r.facts.day);
  if (verb) {
    // "go to the shop and buy milk" is one errand, "wash and fold the laundry" one piece of work.
    if (phraseAt(GOING, l.title, 0) && !lWhen && !comma && r.joint !== 'but') return false;
    return l.title.length > 1 || lWhen || listing || lThing || r.joint === 'but';
  }
  if (r.joint === 'but' || (!thing && !when && l.title.includes('with'))) return false; // "dinner with Anna, Ben"
  if (phraseAt(BUYING, l.title, 0) && l.title.length > 1) return thing && (when || apart);
  if (phraseAt(CHECKING, l.title, 0) && isDoing(l.title) && !lWhen) {
    // "invite Sam and Jo to dinner", "call mum and dentist tomorrow": names belong to the verb.
    if (r.named && !phraseAt(ATTENDED, r.title, 0) && !listing) return false;
    const called = phraseIn(CALLABLE, r.title) !== null;
    if (thing && ((when && !(called && !apart && !r.facts.at)) || (apart && !called))) return true;
    return listing && !r.named && comma;
  }
  if (lWhen && (when || thing))
    return when || apart || !/^(?:the|an?|my|his|her)$/.test(r.facts.said[0] ?? '');
  if (isDoing(l.title)) return apart && (thing || (comma && when)) && (when || listing || l.title.length > 1);
  if (when) return apart && r.joint !== '+' && (comma || lThing || thing);
  if (l.title.length > 4 || r.title.length > 4) return apart && thing && l.title.length < 9;
  return apart || (lThing && thing && l.title.length < 3 && r.title.length < 3);
}
