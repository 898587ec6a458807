// Remarks around the thing: how much it matters, that it can wait, what it waits for, how far it is.

import { closes, type Facts, type Finder, isDoing, isWord, phraseOn, saying, tail, take } from './facts.ts';
import { phraseIn, phrases, opening as starting, verbAt, words } from './phrases.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt } from './values.ts';
import { DOING } from './vocabulary.en.ts';

const starts = (t: readonly Token[], i: number): boolean => {
  for (let k = i - 1; k >= 0; k--) if (isWord(t, k)) return false;
  return true;
};
const nothing = (): void => {};

const FILLER = phrases(
  'soon|any time|anytime|sometime|some time|maybe|probably|ideally|hopefully|if possible|if i can|' +
    'if i get the chance|i think|i guess|i suppose|or so|or something|is crazy|is insane|is hectic|is packed|even if its just|even if its only|tbh|lol|basically|kinda|' +
    'if i have the energy|perhaps|honestly|somehow|btw|fyi|or whatever|etc|on the dot|' +
    'needs to be finished|needs to be done|needs to be ready|needs to be in|needs to be sent|' +
    'needs to be paid|needs to be submitted|has to be finished|has to be done|has to be ready|' +
    'has to be in|must be done|must be in|should be done|should be in|must be finished|needs doing|' +
    "needs finishing|if i have time|if there's time|if theres time|if i get time|time permitting|" +
    "if i can be bothered|if i feel up to it|if i feel like it|if i manage|if i'm up for it|oops|yay|" +
    "woo|they want it|they need it|she wants it|she needs it|he wants it|he needs it|she said|he said|they said|apparently|i'm dreading it|dreading it|ugh|argh|lmao|haha|omg|um|uh|uhm|even if it's just|even if it's only|" +
    'as well',
);
const OPENING = phrases(
  'actually|finally|right|like|literally|wait|anyway|yeah|yes|well|hmm|damn|shit|fuck|crap',
);
const filler = saying(FILLER, nothing);
const opening = saying(
  OPENING,
  nothing,
  (t, i) => starts(t, i) && isWord(t, i + 1) && !/^(?:for|on|until|in)$/.test(at(t, i + 1)),
);
const closing = saying(phrases('too|lol'), nothing, (t, i, to) => !starts(t, i) && !isWord(t, to));

const NOT_STARTED = starting(
  // "it's been weeks", but not "it's so important"
  "(?:and |but )?(?:it's|its|it has|it is|that's|thats|which is) (?:been|so|too|really|very|such|kinda|super|gonna|a nightmare|a mess)" +
    '\\b(?!.*\\b(?:important|urgent|critical|due|far)\\b)',
  "(?:(?:and|but|though|i|i'm|im|i've|ive|still) )*" +
    "(?:have not|haven't|havent|hav not|did not|didn't|didnt|not|have barely|barely|have only|keep|need not|am|so)" +
    '(?: even| really| yet| not| just)* ' +
    '(?:(?:started|begun|done|prepared|prepped|revised|studied|written|packed|eaten|slept|showered|bought|booked|touched|looked|opened)\\b|' +
    'forgetting it|forgetting$|putting it off|avoiding it|behind\\b|late\\b)',
);
/** "and I have not started": said to oneself, no part of the task. */
const remark: Finder = (t, i) => {
  const first = at(t, i);
  if (!/^(?:and|but|though|it's|its|it|i|i've|ive|haven't|havent|not|still|keep|i'm|im)$/.test(first))
    return 0;
  if (starts(t, i) || !NOT_STARTED.test(tail(t, i, 8).join(' '))) return 0;
  let to = i;
  while (to < t.length && !/^[,.;:!?\n]$/.test(at(t, to)) && !(to > i + 2 && at(t, to) === 'and')) to++;
  return take(t, i, to);
};

const HIGH = phrases(
  'urgent|urgently|asap|as soon as possible|very important|really important|so important|' +
    'super important|top priority|high priority|highest priority|important|critical|crucial|' +
    'very urgent|super urgent|really urgent|immediately|priority one|prio 1|p1|must not forget|' +
    "cannot forget|can't forget|really need to do this",
);
const LOW = phrases(
  'no rush|no hurry|not urgent|not important|low priority|lowest priority|not that important|' +
    'not very important|whenever|no pressure|not a priority|low prio|nice to have|not super important|' +
    'not so important',
);
/** A weight stands alone; beside a word it may describe the thing ("important emails"). */
const alone = (t: Token[], i: number, to: number): boolean => {
  if (!isWord(t, to) || at(t, to) === 'and' || at(t, to) === 'but')
    return !/^(?:the|a|an|most|more|how)$/.test(at(t, i - 1));
  return starts(t, i) && closes(t, to);
};
const lead = (t: Token[], i: number): void => {
  let from = i;
  while (
    from > 0 &&
    /^(?:it|it's|its|is|this|that's|that|very|really|so|super|quite|are|they're)$/.test(at(t, from - 1))
  )
    from--;
  if (from < i) take(t, from, i);
};
const low: Finder = (t, i, f) => {
  const length = phraseOn(LOW, t, i);
  if (!length || !alone(t, i, i + length)) return 0;
  f.weight = 1;
  lead(t, i);
  return take(t, i, i + length);
};
const high: Finder = (t, i, f) => {
  const length = phraseOn(HIGH, t, i);
  if (!length) return 0;
  const adverb = /^(?:asap|urgently|immediately|as)$/.test(at(t, i));
  if (adverb || alone(t, i, i + length)) {
    f.weight = 3;
    lead(t, i);
    return take(t, i, i + length);
  }
  if (at(t, i) === 'urgent') f.weight = 3;
  return 0;
};
const marks: Finder = (t, i, f) => {
  if (at(t, i) !== '!' || at(t, i + 1) !== '!') return 0;
  f.weight = 3;
  let to = i;
  while (at(t, to) === '!') to++;
  return take(t, i, to);
};

const SOMEDAY = phrases(
  'someday|some day|when you get a chance|when you have time|at some point|eventually|' +
    'when i have time|when i get time|when i get a chance|when i get round to it|' +
    'when i get around to it|one of these days|one day|in the future|when i find the time|' +
    'when things calm down|whenever i have time|when i have a minute|when i have the energy',
);
const someday = saying(
  SOMEDAY,
  (f) => {
    f.someday = true;
  },
  (t, i, to) =>
    at(t, i) !== 'one' ||
    (!/^(?:a|per|off|at|trip|this|next|of)$/.test(at(t, to)) &&
      !/^(?:for|in|only|take|within|by|per|a|just)$/.test(at(t, i - 1))),
);

const TRAVEL = /^(?:away|drive|journey|commute|trip|ride|travel)$/;
/** "20 minutes away", "a 30 minute drive", "it takes an hour to get there". */
const journey: Finder = (t, i, f) => {
  const length = lengthAt(t, i);
  if (!length || length.minutes > 1000) return 0;
  let to = length.to;
  const by = /^(?:bus|train|car|bike|tube|tram|taxi|subway|metro)$/.test(at(t, to)) ? to + 1 : to;
  const there =
    at(t, to) === 'to' &&
    /^(?:get|go|drive|walk|cycle|travel)$/.test(at(t, to + 1)) &&
    /^(?:there|to)$/.test(at(t, to + 2));
  if (there) to += 3;
  else if (at(t, to) === 'each' && at(t, to + 1) === 'way') to += 2;
  else if (at(t, to) === 'there') to++;
  else if (TRAVEL.test(at(t, by)) && f.attended)
    to = at(t, by) === 'travel' && at(t, by + 1) === 'time' ? by + 2 : by + 1;
  else if (at(t, to) === 'away') to++;
  else if (
    f.attended &&
    !starts(t, i) &&
    at(t, to) === 'by' &&
    /^(?:bus|train|car|bike|tube|tram|taxi)$/.test(at(t, to + 1))
  )
    to += 2;
  else if (
    f.attended &&
    !starts(t, i) &&
    /^(?:walk|cycle)$/.test(at(t, to)) &&
    !isWord(t, to + 1) &&
    at(t, i - 1) === ','
  )
    to++;
  else if (at(t, to) === 'walk' && /^(?:away|from|there)$/.test(at(t, to + 1))) to += 2;
  else return 0;
  let from = i;
  while (
    from > 0 &&
    /^(?:it|it's|its|takes?|about|around|roughly|is|a|an|which|that's|with|will|me|and|by|bus|car|train)$/.test(
      at(t, from - 1),
    )
  )
    from--;
  f.journey = Math.round(length.minutes);
  if (
    /^(?:by|from|on)$/.test(at(t, to)) &&
    /^(?:bus|train|car|bike|tube|tram|taxi|foot|here|home)$/.test(at(t, to + 1))
  )
    to += 2;
  return take(t, from, to);
};

const WHO = /^(?:i|i've|we|he|she|they|it|the|my|our|you|his|her|their|a|an)$/;
const HERE = words(
  'see|meet|visit|go|am|work|school|home|back|up|in|there|here|bored|hungry|tired|time|a|chance|off|' + 'out',
);
const DONE =
  /^(?:has|have|is|are|was|gets?|got|arrives?|arrived|confirms?|confirmed|replies|replied|sends?|sent|answers?|answered|comes?|came|says?|said|finishes|finished|done|'s|receive|hear|know|paid|approves?|approved|signs?|signed|gives?|gave|ready)$/;
/** "once Sam has confirmed the hours": what the work waits for, in words. */
const waits: Finder = (t, i, f) => {
  const word = at(t, i);
  const soon = word === 'as' && at(t, i + 1) === 'soon' && at(t, i + 2) === 'as';
  const from = soon ? i + 3 : i + 1;
  if (!soon && word !== 'once' && word !== 'when' && word !== 'after' && word !== 'if' && word !== 'unless')
    return 0;
  if (word === 'once' && /^(?:a|per|every|each|this|in|daily|weekly|or)$/.test(at(t, from))) return 0;
  if (at(t, i - 1) === 'even') return 0;
  const head = starts(t, i);
  let to = from;
  while (to < t.length && !/^[,;:\n]$/.test(at(t, to)) && !(at(t, to) === '-' && !t[to]!.tight)) to++;
  if (head && to >= t.length) {
    // "once Jo sends the file do the deck"
    to = from + 2;
    while (
      to < t.length &&
      !(
        verbAt(DOING, tail(t, to), 0) &&
        !/^(?:to|and|or|i|we|not|can|will|the|a|an|my|his|her|our|their)$/.test(at(t, to - 1)) &&
        isWord(t, to + 1) &&
        isDoing(tail(t, to))
      )
    )
      to++;
  }
  if (head && (to >= t.length || to - from < 2)) return 0;
  const said = tail(t, from, to - from);
  if (word === 'if' || word === 'unless') {
    if (!head && !said.some((w) => DONE.test(w) || /^(?:it's|its|there's|i|not|he|she|they|it)$/.test(w)))
      return 0;
  } else {
    if (
      said.length < 2 ||
      !(WHO.test(said[0]!) || /^\p{Lu}/u.test(t[from]!.raw) || soon || DONE.test(said[1] ?? ''))
    )
      return 0;
    if (!said.slice(1, 5).some((w) => DONE.test(w)) && !/^(?:i|i've|we|they|he|she)$/.test(said[0]!))
      return 0;
    if (
      word === 'after' &&
      !/^(?:i|i've|we|he|she|they)$/.test(said[0]!) &&
      !said.slice(1, 5).some((w) => /^(?:has|have|is|are|arrives?|confirms?|replies)$/.test(w))
    )
      return 0;
    // "when I get home" names an hour nobody said.
    if (/^(?:i|we)$/.test(said[0]!) && said.slice(1, 5).some((w) => HERE.has(w)) && !said.includes('paid'))
      return 0;
  }
  const label = labelOf(t, from, to);
  if (word === 'if' || word === 'unless') f.condition = word === 'if' ? label : `unless ${label}`;
  else f.waits = label;
  return take(t, i, head && at(t, to) === ',' ? to + 1 : to);
};
function labelOf(t: readonly Token[], from: number, to: number): string {
  let text = '';
  for (let k = from; k < to; k++) text += (k > from && !t[k]!.tight ? ' ' : '') + t[k]!.raw;
  return text.slice(0, 90);
}

const FIXED = words(
  'class|classes|lecture|lectures|lesson|lessons|seminar|tutorial|lab|school|uni|work|shift|my shift|' +
    'practice|training',
);
/** "after class": behind the next fixed session of that name. */
const afterFixed: Finder = (t, i, f) => {
  if (at(t, i) !== 'after') return 0;
  const noun = /^(?:the|my)$/.test(at(t, i + 1)) ? i + 2 : i + 1;
  if (!FIXED.has(at(t, noun)) || !closes(t, noun + 1) || at(t, noun + 1) === 'with') return 0;
  if (f.afterFixed || f.at) return 0;
  const day = f.day?.from ?? f.today;
  if (day !== f.today || f.rhythm || !(f.acts || isDoing(tail(t, noun + 1)))) {
    // The next session may be on another day; work is over by the evening.
    if (!/^(?:work|shift|school)$/.test(at(t, noun)) || f.part) return 0;
    f.part = 'evening';
    return take(t, i, noun + 1);
  }
  f.afterFixed = at(t, noun).replace(/(?<=ss)es$|(?<=[^s])s$/, '');
  return take(t, i, noun + 1);
};

const link: Finder = (t, i, f) => {
  if (t[i]!.kind !== 'link' || f.link) return 0;
  f.link = t[i]!.raw.startsWith('www') ? `https://${t[i]!.raw}` : t[i]!.raw;
  let from = i;
  while (
    from > 0 &&
    /^(?:link|here|:|at|via|on|is|the|join|url|here's|heres)$/.test(at(t, from - 1)) &&
    from > i - 5
  )
    from--;
  let to = i + 1;
  // What is needed to get in comes along with it.
  const rest = tail(t, to, 6).join(' ');
  if (/^(?:[,(;] )*(?:meeting id|id|passcode|password|pin|code)\b/.test(rest)) {
    f.meeting = labelOf(t, to, t.length)
      .replace(/^[\s,(;]+|[\s)]+$/g, '')
      .slice(0, 200);
    to = t.length;
  }
  return take(t, from, to);
};

export const ASIDES: readonly Finder[] = [
  link,
  remark,
  waits,
  filler,
  opening,
  closing,
  low,
  high,
  marks,
  someday,
  journey,
];
export const AFTER_FIXED: readonly Finder[] = [afterFixed];

/** The words of a fragment that says nothing new: "it's urgent", "maybe two hours". */
export const isRemark = (said: readonly string[]): boolean =>
  NOT_STARTED.test(said.slice(0, 8).join(' ')) ||
  (phraseIn(HIGH, said.slice(0, 5)) !== null && said.length <= 5) ||
  (phraseIn(LOW, said.slice(0, 5)) !== null && said.length <= 6);
export type { Facts };
