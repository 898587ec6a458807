// Words that look like a date, a time or an amount and belong to the thing itself: names of films, quoted words,
// "room 14", "last Friday's notes", "about Monday". They stay in the title and no later finder sees them.

import { dayAt } from './dates.ts';
import { closes, type Finder, headOf, isWord, keep, phraseOn, tail } from './facts.ts';
import { phrases, words } from './phrases.ts';
import { timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt, ordinalAt } from './values.ts';
import { DAYS, MONTHS } from './words.en.ts';

const SMALL = words('the|of|and|a|an|in|on|to|for|at|with|after|before|by|from');
const capital = (t: readonly Token[], i: number): boolean => /^\p{Lu}[\p{Ll}'.]/u.test(t[i]?.raw ?? '');

/** After read, watch, play or see: two or more capitalised words are a name. */
const SHOWN = phrases(
  'read|reading|watch|watching|play|stream|listen to|see|finish reading|finish watching|rewatch|' + 'reread',
);
const title: Finder = (t, i) => {
  const verb = phraseOn(SHOWN, t, i);
  if (!verb) return 0;
  const from = i + verb;
  let to = from;
  let capitals = 0;
  for (let k = from; isWord(t, k); k++) {
    if (capital(t, k)) {
      // "Watch Dune Part Two on Saturday"
      if (/^(?:on|at|by|this|next|for|before)$/.test(t[k - 1]!.raw) && DAYS.has(t[k]!.w)) break;
      capitals++;
      to = k + 1;
    } else if (!SMALL.has(t[k]!.w) || !capitals) break;
  }
  const met = t[i]!.w === 'see';
  // Somebody seen on Friday is no film called Friday.
  if (met && (!/^the$/.test(at(t, from)) || capitals < 3)) return 0;
  return capitals >= 2 ? keep(t, from, to) : 0;
};

const quoted: Finder = (t, i) => {
  const mark = at(t, i);
  if (mark !== '"' && mark !== "'") return 0;
  for (let k = i + 1; k < t.length && k < i + 16; k++) if (at(t, k) === mark) return keep(t, i, k + 1);
  return 0;
};

const LABEL = phrases(
  'clinic|ward|terminal|court|screen|lec|chapter|problem set|part|room|level|version|number|unit|' +
    'question|act|season|episode|flat|route|gate|platform|size|grade|year|form|top|ch|pset|phase|' +
    'module|section|exercise|lecture|lab|tutorial|worksheet|step|floor|building|block|volume|vol|no|ex|' +
    'q|paper|round|stage|sheet|assignment|homework|hw|draft|scene|iphone|windows|ps|formula|category|' +
    'type|class|group|team|lesson|option|plan|tier|apartment|apt|bus|line|highway|channel|studio|hall|' +
    'world war|covid|figure|table|appendix|page|p|pp|week|day|quiz|exam|milestone|sprint|ticket|issue|' +
    'task|item|track|score|over|under|turn|turning|aged|age|midterm|test|essay|project|problem',
);
const GROUP = /^(?:group|class|lecture|lab|tutorial|lesson|team|quiz|exam|block|session)$/;
/** "chapter 3", "chapters 3, 4 and 5", "week 2 readings". */
const numbered: Finder = (t, i, f) => {
  const label = phraseOn(LABEL, t, i);
  let k = i + label;
  if (at(t, k) === '#') k++;
  if (
    !label ||
    t[k]?.kind !== 'number' ||
    MONTHS.has(at(t, k + 1)) ||
    /^(?:[ap]m|:|h|hrs?|hours?|min|mins|minutes?|days?|weeks?|times|x)$/.test(at(t, k + 1))
  )
    return 0;
  if (
    /^(?:over|under|day|week|year)$/.test(t[i]!.w) &&
    i > 0 &&
    /^(?:a|per|every|each|this|next)$/.test(at(t, i - 1))
  )
    return 0;
  // "study group 4 to 6" is at four; "lectures 5-9" are five lectures.
  const ranged = /^(?:-|to)$/.test(at(t, k + 1)) && t[k + 2]?.kind === 'number';
  if (ranged && !f.acts && f.attended && GROUP.test(t[k - 1]!.w)) return 0;
  let to = k + 1;
  while (
    /^(?:,|and|to|-|&|or|\+)$/.test(at(t, to)) &&
    t[to + 1]?.kind === 'number' &&
    !/^[ap]m$/.test(at(t, to + 2))
  )
    to += 2;
  return keep(t, k, to);
};

/** Money, shares, sizes: "£40", "20%", "#3". */
const amount: Finder = (t, i) => {
  if (t[i]!.kind === 'ordinal' && at(t, i + 1) === 'hand') return keep(t, i, i + 2);
  if (t[i]!.kind !== 'number' || /^(?:most|than|max|maximum|under|only)$/.test(at(t, i - 1))) return 0;
  const before = i > 0 && t[i]!.tight ? t[i - 1]!.raw : '';
  const unit = at(t, i + 1);
  if (/^(?:a|per|each|every)$/.test(at(t, i + 2))) return 0; // "4 nights a week"
  return /^[£$€¥#+]$/.test(before) ||
    /^(?:%|£|€|\$|percent|quid|pounds?|euros?|dollars?|bucks|degrees|kg|grams?|°|people|persons?|ppl|kids|guests|nights?)$/.test(
      unit,
    )
    ? keep(t, i, i + 1)
    : 0;
};

const PAST = words(
  'bought|got|had|was|were|did|met|saw|went|made|sent|ordered|borrowed|found|missed|wrote|promised|' + 'read',
);
/** A day behind "about" or "of", and everything that has been: "last Friday's notes", "yesterday". */
const mentioned: Finder = (t, i) => {
  const word = at(t, i);
  const before = at(t, i - 1);
  const next = at(t, i + 1);
  const day =
    DAYS.has(next) || MONTHS.has(next) || next === 'tomorrow' || next === 'today' || next === 'tonight';
  if (/^(?:about|of|re|called|titled|regarding|since|than)$/.test(word) && day && before !== 'later') {
    if (
      word === 'of' &&
      (ordinalAt(t, i - 1) ||
        DAYS.has(at(t, i - 1)) ||
        /^(?:\d+|end|start|beginning|middle|rest|day)$/.test(at(t, i - 1)))
    )
      return 0;
    return keep(t, i + 1, i + 2);
  }
  if (word === 'yesterday') return keep(t, i, i + 1);
  if (word === 'from' && next === 'this' && /^(?:morning|week|afternoon)$/.test(at(t, i + 2)) && i > 1)
    return keep(t, i, i + 3);
  // "the tablet I bought today"
  if (/^(?:i|we|he|she|they)$/.test(word) && i > 1 && PAST.has(next)) {
    for (let k = i + 2; k < i + 6; k++)
      if (/^(?:today|tonight)$/.test(at(t, k)) || DAYS.has(at(t, k))) return keep(t, i, k + 1);
  }
  if (word !== 'last' && word !== 'past' && word !== 'previous') return 0;
  if (
    /^(?:every|each)$/.test(at(t, i - 1)) ||
    (at(t, i + 2) === 'of' && /^(?:every|each)$/.test(at(t, i + 3)))
  )
    return 0;
  return day || /^(?:week|month|year|night|weekend)s?$/.test(next) ? keep(t, i, i + 2) : 0;
};

/** "the Monday meeting", "friday's class", "black friday", "Monday motivation": a name, not a date. */
const BEFORE_NAME = words(
  'the|a|an|my|our|his|her|their|black|good|cyber|easter|shrove|ash|palm|super|casual|taco|holiday|' +
    'that|freaky|fat|maundy|whit|white|clean',
);
const LINKS = /^(?:\d.*|on|at|by|and|or|with|for|from|to|is|in|the|i)$/;
const named: Finder = (t, i, f) => {
  const token = t[i]!;
  const feast = i ? dayAt(t, i - 1, f) : null;
  if (feast?.form === 'feast' && feast.to > i) return 0;
  if (!DAYS.has(token.w) && !MONTHS.has(token.w)) return 0;
  const before = at(t, i - 1);
  const owned = /'s$/i.test(token.raw);
  const next = at(t, i + 1);
  if (MONTHS.has(token.w) && (/\d/.test(next) || /\d/.test(before))) return 0;
  if (BEFORE_NAME.has(before) && before !== 'the') return keep(t, i, i + 1);
  if (
    before === 'the' &&
    DAYS.has(token.w) &&
    !closes(t, i + 1) &&
    !/\d|week|morning|afternoon|evening|night/.test(next)
  )
    return keep(t, i, i + 1);
  if (owned && /^(?:before|by)$/.test(before)) return 0;
  return owned && isWord(t, i + 1) && !LINKS.test(next) ? keep(t, i, i + 1) : 0;
};

/** What follows "because" explains; its days and times are not the task's. */
const reason: Finder = (t, i) => {
  const word = at(t, i);
  const why =
    word === 'because' ||
    word === 'although' ||
    (word === 'even' && /^tho(?:ugh)?$/.test(at(t, i + 1))) ||
    (word === 'so' && /^(?:i|we|that|he|she|they|it)$/.test(at(t, i + 1))) ||
    (word === 'since' && /^(?:i|we|it|it's)$/.test(at(t, i + 1)));
  return why && i > headOf(t) ? keep(t, i, t.length) : 0;
};

/** "ask Priya if she can come on Saturday", "tell Tom dinner is at 8": what is said holds its own times. */
const saying: Finder = (t, i, f) => {
  if (!f.acts || i === 0) return 0;
  const word = at(t, i);
  const asks = /^(?:if|whether|when|what|where|how|why|who)$/.test(word);
  if (!asks && !/^(?:is|are|was|will|starts|can|has|'s)$/.test(word)) return 0;
  if (!tail(t, 0, Math.min(i, 6)).some((w) => TELLING.test(w))) return 0;
  const before = at(t, i - 1);
  if (asks) return word !== 'when' || /^(?:find|ask|check|out)$/.test(before) ? keep(t, i, t.length) : 0;
  return i > 2 && !/^(?:it|this|that|which|what|deadline)$/.test(before) ? keep(t, i, t.length) : 0;
};
const TELLING = /^(?:ask|tell|text|message|email|check|see|find|know|remind|confirm|wonder|figure)$/;

/** "8-12 or 12-6, not sure": neither is settled. */
const either: Finder = (t, i) => {
  const stretch = (k: number): number => {
    const start = timeAt(t, k, true);
    const end = start && at(t, start.to) === '-' ? timeAt(t, start.to + 1, true) : null;
    return end?.to ?? 0;
  };
  const first = stretch(i);
  const second = first && at(t, first) === 'or' ? stretch(first + 1) : 0;
  return second ? keep(t, i, second) : 0;
};

/** "check in 24h before the flight, Sat 6am": the time is the flight's. */
const ahead: Finder = (t, i, f) => {
  const length = f.acts && i > 0 ? lengthAt(t, i) : null;
  return length && at(t, length.to) === 'before' && isWord(t, length.to + 1) && at(t, i - 1) !== 'for'
    ? keep(t, i, t.length)
    : 0;
};

/** What comes back every year on its day. */
const YEARLY = /^(?:birthday|anniversary|birthdays|yearly|annual|annually|every|year)$/;
const YEAR = /\b\d{4}\b|[-/.]\d{1,2}[-/.]\d{2}$/;
/** "meeting 14 Nov", said on the 17th: long past or a slip, and surely not next year's. Nothing is made of it. */
const gone: Finder = (t, i, f) => {
  if (f.given || (i > 0 && MONTHS.has(at(t, i)) && /\d/.test(at(t, i - 1)))) return 0; // "25 Nov | 11"
  const day = dayAt(t, i, f);
  if (day?.form !== 'date') return 0;
  const named = day.from < f.today && !/^(?:due|by|deadline|before)$/.test(at(t, i - 1));
  const year = t.slice(i, day.to).some((x) => YEAR.test(x.w)) || f.said.some((w) => YEARLY.test(w));
  const slipped = day.until === undefined && Math.abs(day.from - 348 - f.today) <= 17 && !year;
  if (!named && !slipped) return 0;
  // Its clock time would be taken for today's.
  for (let k = Math.max(0, i - 9); k < t.length && k < i + 15; k++) {
    const time = timeAt(t, k);
    if (time && (k < i || k >= day.to) && (!time.bare || /^(?:at|-|to|from)$/.test(at(t, k - 1))))
      keep(t, k, time.to);
  }
  const from = /^(?:-|to)$/.test(at(t, i - 1)) ? i - 2 : DAYS.has(at(t, i - 1)) ? i - 1 : i;
  return keep(t, from, day.to);
};

export const KEEPS: readonly Finder[] = [
  gone,
  either,
  ahead,
  reason,
  saying,
  quoted,
  title,
  numbered,
  amount,
  mentioned,
  named,
];
