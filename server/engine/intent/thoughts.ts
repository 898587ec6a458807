// Whether what follows a comma or an "and" is a thought of its own or only says more about the one before.

import type { Relation } from '../types.ts';
import { type Facts, isDoing } from './facts.ts';
import { phraseAt, phraseIn, phrases, verbAt } from './phrases.ts';
import { ALSO_NOUNS, ATTENDED, BIG, BUYING, CHECKING, DOING, FOOD } from './vocabulary.en.ts';

/** A stretch of a sentence between two joints, with what it says. */
export interface Piece {
  from: number; // in the sentence
  to: number;
  start: number; // behind its joining words
  joint: string;
  title: string[];
  facts: Facts;
  when: boolean;
  rel: Relation | null;
  change: boolean; // to something there already
  named: boolean; // it begins with a capital letter, as names do
  list: 'names' | 'tasks' | null; // what follows a colon
  strong: boolean;
}

const CHORES = phrases(
  'laundry|dishes|dish|groceries|grocery|shopping|food shop|bin|homework|hoovering|vacuuming|' +
    'cleaning|cooking|ironing|taxes|rent|bill|email|admin|reading|revision|run|walk|dog walk|' +
    'prescription|med|medication|shower|bath|nap|invoice|passport|visa|insurance|packing|recycling|' +
    'meal prep|car wash|mot|flashcard|past paper|worksheet|post office|library|pharmacy|bank|' +
    'dry cleaning|workout|piano practice|guitar practice|journaling|meditation|food|tidying|washing|' +
    'washing up',
);
/** Who or what can be called, written to, paid or asked, and so belongs to the list behind the verb. */
const CALLABLE = phrases(
  'dentist|doctor|gp|vet|hairdresser|barber|physio|therapist|bank|landlord|mum|mom|dad|school|gym|' +
    'rent|bill|insurance|pharmacy|library|optician|band|choir|club|church',
);
const GOING = phrases(
  'go|go to|pop|pop to|nip to|head to|drive to|walk to|come|run to|try|stop by|swing by|remember|' +
    'log in|sit down|get up|wake up|wait',
);

export const says = (f: Facts): boolean =>
  !!(
    f.day ||
    f.due ||
    f.cutoff ||
    f.at ||
    f.part ||
    f.rhythm ||
    f.per ||
    f.partDay ||
    f.ahead !== undefined ||
    f.afterFixed
  );
/** A thing one can put on a list of things to do by its name alone. */
const named = (said: readonly string[]): boolean => {
  if (isDoing(said) && !phraseAt(CHORES, said, 0)) return false;
  return (
    phraseIn(ATTENDED, said) !== null ||
    phraseIn(CHORES, said) !== null ||
    BIG.some(([table]) => phraseIn(table, said) !== null)
  );
};
/** Words that begin with a verb and name what is done. */
export const acts = (said: readonly string[]): boolean =>
  isDoing(said) && (said.length > 1 || phraseAt(ALSO_NOUNS, said, 0) === 0);

const SIZE = /^\d+(?: (?:words?|pages?|slides?|people|km|miles?|sides?|lines?|kids|guests))?$/;
const WAY =
  /^(?:drive|walk|ride|journey|trip|by|bus|train|car|bike|cycle|foot|on|tube|tram|commute|away|takes?)$/;
const PLACE = /^(?:clinic|ward|room|gate|platform|floor|building|hall|terminal|studio|online|at|in|near)$/;
/** Verbs that need a thing: "buy" alone buys what was named before, and so does "send to Jo". */
const NEEDY = /^(?:buy|do|send|pay|get|book|finish|call|return|post)$/;
const HANDING = /^(?:send|hand|give|show|submit|share|post|return|deliver|forward|print|email)$/;
const TOWARDS = /^(?:to|for|off|out|back)$/;

/** A size, a place, a way there, a remark, one more thing to buy: nothing to do by itself. */
function saysMore(l: Piece, r: Piece): boolean {
  const [first = '', second = 'to'] = r.title;
  if (SIZE.test(r.title.join(' '))) return true;
  if (/^(?:until|till|til|except|instead)$/.test(first)) return true;
  if (/,/.test(r.joint) && /^(?:for|about)$/.test(r.facts.said[0] ?? '')) return true;
  if (r.title.every((w) => /^\d+(?:\.\d+)?$/.test(w))) return true;
  if (r.facts.length && /^(?:work|effort|total|altogether)$/.test(r.title.join(' '))) return true;
  if (l.facts.attended && r.facts.length && r.title.every((w) => WAY.test(w))) return true;
  if (!r.when && r.title.length < 4 && PLACE.test(first)) return true;
  if (
    phraseAt(FOOD, r.title, 0) === r.title.length &&
    (l.change || phraseAt(BUYING, l.title, 0) || phraseIn(FOOD, l.title))
  )
    return true;
  if (!r.when && /^(?:don't|dont) \S+ (?:anything|stuff|things)$/.test(r.title.join(' '))) return true;
  // "they want it before lunch", but "she has ballet at 5"
  if (/^(?:they|he|she|it)$/.test(first) && !r.facts.at) return true;
  if (r.change || r.strong) return false;
  if (r.title.length === 1 && /.{2}est$/.test(first) && !isDoing(r.title) && !named(r.title)) return true; // "cheapest"
  if (r.title.length === 1 && NEEDY.test(first)) return true;
  if (HANDING.test(first) && TOWARDS.test(second) && !r.facts.day) return true;
  // "headphones - research + buy", "a load of washing + hang out"
  const verbs = isDoing(r.title) && verbAt(DOING, r.title, 0) === r.title.length;
  return (
    !/,/.test(r.joint) &&
    !r.when &&
    !isDoing(l.title) &&
    verbs &&
    (r.joint === '-' || !phraseAt(ALSO_NOUNS, r.title, 0))
  );
}

/** Whether a new clause begins with `r`, after all that `l` has gathered. `listing`: commas divided things before. */
export function begins(l: Piece, r: Piece, listing: boolean): boolean {
  if ((!r.title.length && !(r.facts.protect && r.when)) || (!l.title.length && !l.facts.protect))
    return false;
  if (r.rel) return true;
  if (saysMore(l, r)) return false;
  // "Tom and I will have a meeting"
  if (
    r.strong &&
    r.joint === 'and' &&
    l.title.length === 1 &&
    !l.when &&
    !isDoing(l.title) &&
    !named(l.title)
  )
    return false;
  if (r.change || r.strong) return true;
  const dated = (f: Facts): boolean => f.day !== undefined || f.due !== undefined;
  if (/,/.test(r.joint) && r.facts.length !== undefined && isDoing(r.title)) return true;
  const sized = l.facts.length !== undefined && r.facts.length !== undefined; // "outline 30 min, draft 3 hours"
  if (/,/.test(r.joint) && (sized || r.facts.end || (dated(l.facts) && dated(r.facts)))) return true; // "draft 4 Dec, final 11 Dec"
  // "rent + deposit by 1 December"
  const pair = l.title.length === 1 && r.title.length === 1 && /^(?:\+|&|and)$/.test(r.joint);
  if (pair && !l.when && r.facts.due) return false;
  const verb = acts(r.title);
  if (l.change && !verb && !(/,/.test(r.joint) && r.facts.at)) return false;
  if (/\b(?:then|also|oh|btw)\b/.test(r.joint)) return true;
  if (l.list)
    return (verb && r.title.length > 1 && (l.list === 'tasks' || r.when)) || (!!l.facts.day && !!r.facts.day);
  if (verb) {
    if (/\bbut\b/.test(r.joint)) return true;
    // "go to the shop and buy milk" is one errand, "wash and fold the laundry" one piece of work.
    if (phraseAt(GOING, l.title, 0) && !l.when && !/,/.test(r.joint)) return false;
    return l.title.length > 1 || l.when || listing || named(l.title);
  }
  if (/\bbut\b/.test(r.joint)) return false;
  const thing = named(r.title);
  if (!thing && !r.when && l.title.includes('with')) return false; // "dinner with Anna, Ben"
  const comma = /[,\-/+]/.test(r.joint) || listing;
  if (phraseAt(BUYING, l.title, 0) && l.title.length > 1) return thing && (r.when || comma);
  if (phraseAt(CHECKING, l.title, 0) && isDoing(l.title) && !l.when) {
    // "invite Sam and Jo to dinner": names belong to the verb.
    if (r.named && !phraseAt(ATTENDED, r.title, 0) && !listing) return false;
    // "call mum and dentist tomorrow" calls both.
    const called = phraseIn(CALLABLE, r.title) !== null && !comma && !r.facts.at;
    if (thing && ((r.when && !called) || (comma && !phraseIn(CALLABLE, r.title)))) return true;
    return listing && !r.named && /,/.test(r.joint);
  }
  if (l.when && (r.when || thing))
    return !/^(?:the|a|an|my|his|her)$/.test(r.facts.said[0] ?? '') || r.when || comma;
  if (isDoing(l.title)) return thing && comma && (r.when || listing || l.title.length > 1);
  if (r.when) return comma && !/\+/.test(r.joint) && (named(l.title) || thing);
  if (l.title.length > 4 || r.title.length > 4) return comma && thing && l.title.length < 9;
  return comma || (named(l.title) && thing && l.title.length < 3 && r.title.length < 3);
}
