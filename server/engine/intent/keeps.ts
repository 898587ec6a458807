// Words that look like a date, a time or an amount and belong to the thing itself: names of films, quoted words,
// "room 14", "last Friday's notes", "about Monday". They stay in the title and no later finder sees them.

import { dayAt } from './dates.ts';
import { closes, type Finder, fact, isWord, keep, keeping, phraseOn } from './facts.ts';
import { phrases } from './phrases.ts';
import { timeAt } from './times.ts';
import { at } from './values.ts';
import { DAYS, MONTHS } from './words.en.ts';

/** After read, watch, play or see: two or more capitalised words are a name. */
const SHOWN = phrases(
  'read|reading|watch|watching|play|stream|listen to|see|finish reading|finish watching|rewatch|reread',
);
const SMALL = /^(?:the|of|and|an?|in|on|to|for|at|with|after|before|by|from)$/;
const title: Finder = (t, i) => {
  const from = i + phraseOn(SHOWN, t, i);
  let to = from;
  let capitals = 0;
  for (let k = from; from > i && isWord(t, k); k++) {
    if (/^\p{Lu}[\p{Ll}'.]/u.test(t[k]!.raw)) {
      // "Watch Dune Part Two on Saturday"
      if (/^(?:on|at|by|this|next|for|before)$/.test(t[k - 1]!.raw) && DAYS.has(t[k]!.w)) break;
      capitals++;
      to = k + 1;
    } else if (!SMALL.test(t[k]!.w) || !capitals) break;
  }
  // Somebody seen on Friday is no film called Friday.
  return capitals >= (t[i]!.w === 'see' ? 3 : 2) ? keep(t, from, to) : 0;
};

const quoted: Finder = (t, i) => {
  const mark = at(t, i);
  if (mark !== '"' && mark !== "'") return 0;
  const end = t.slice(i + 1, i + 16).findIndex((x) => x.w === mark);
  return end < 0 ? 0 : keep(t, i, i + end + 2);
};

const LABEL =
  'clinic|ward|terminal|court|screen|lec|chapter|chapters|set|sets|part|parts|room|level|version|number|unit|question|questions|act|season|episode|flat|route|gate|' +
  'platform|size|grade|year|form|top|ch|pset|phase|module|section|exercise|exercises|lectures|worksheet|step|floor|building|volume|vol|no|' +
  'ex|q|paper|round|stage|sheet|assignment|homework|hw|draft|scene|iphone|windows|ps|formula|category|type|option|plan|tier|apartment|' +
  'bus|line|highway|channel|studio|hall|war|covid|figure|table|appendix|page|pages|p|pp|week|day|milestone|sprint|ticket|issue|task|item|track|score|over|' +
  'under|turn|turning|aged|age|midterm|test|essay|project|problem|problems';
const GROUP = 'group|class|lecture|lab|tutorial|lesson|team|quiz|exam|block|session';
const yes = (): object => ({});
const EACH = 'a|per|every|each';
const WAS =
  'bought|got|had|was|were|did|met|saw|went|made|sent|ordered|borrowed|found|missed|wrote|promised|read';
const TELLING = 'ask|tell|text|message|email|check|see|find|know|remind|confirm|wonder|figure';
const words = keeping([
  // "chapter 3", "chapters 3, 4 and 5", "week 2 readings"; but "study group 4 to 6" is at four
  fact(`<${LABEL} #? {numbers}`, yes),
  fact(`<${GROUP} {numbers}`, (f, many) => (many && f.attended && !f.acts ? null : {})),
  // money, shares, sizes
  fact('<£|$|€|¥|#|+ {figure}', yes),
  fact(`<!most|than|max|maximum|under|only {figure} >{size} !(nights ${EACH})`, yes),
  fact('{ordinal} hand', yes),
  // a day that something is about, and everything that has been
  fact('<about|re|called|titled|regarding|since|than {named day}', yes),
  fact('<of {named day}', (f) => (EDGE.test(f.said.join(' ')) ? null : {})),
  fact('yesterday|(from this morning)|(from this week)|(from this afternoon)', yes),
  fact('<!every|each last|past|previous {named day} !of', yes),
  fact('last|past|previous week|weeks|month|months|year|years|night|nights|weekend|weekends', yes),
  fact(`{more} i|we|he|she|they ${WAS} ...? {named day}`, yes),
  // what explains, and what is said to somebody, holds its own days and times
  fact('{more} because|although|(even though)|(even tho) {all}', yes),
  fact("{more} so|since i|we|that|he|she|they|it|it's {all}", yes),
  fact(`${TELLING} out? {thing}? if|whether|what|where|how|why|who {all}`, yes),
  fact('<find|ask|check|out when {all}', yes),
  fact(`${TELLING} {thing} is|are|was|will|starts|can|has {all}`, (f, { said }) =>
    f.acts && !/^(?:it|this|that|which|what|deadline)$/.test(said.at(-1)!) ? {} : null,
  ),
  // "8-12 or 12-6, not sure": neither is settled; "check in 24h before the flight" has the flight's time
  fact('{clock} - {clock} or {clock} - {clock}', yes),
  fact('<!for {length} before {all}', (f) => (f.acts ? {} : null)),
]);
const EDGE =
  /\b(?:end|start|beginning|middle|rest|last|first|second|third|\w*day|\w+(?:th|st|nd|rd)|\d+) of\b/;

/** "the Monday meeting", "friday's class", "black friday", "Monday motivation": a name, not a date. */
const BEFORE_NAME =
  /^(?:an?|my|our|his|her|their|black|good|cyber|easter|shrove|ash|palm|super|casual|taco|holiday|that|freaky|fat|maundy|whit|white|clean)$/;
const LINKS = /^(?:\d.*|on|at|by|and|or|with|for|from|to|is|in|the|i)$/;
const named: Finder = (t, i, f) => {
  const token = t[i]!;
  const feast = i ? dayAt(t, i - 1, f) : null;
  if ((!DAYS.has(token.w) && !MONTHS.has(token.w)) || (feast?.form === 'feast' && feast.to > i)) return 0;
  const [before, next] = [at(t, i - 1), at(t, i + 1)];
  if (MONTHS.has(token.w) && /\d/.test(next + before)) return 0;
  const one = before === 'the' && DAYS.has(token.w) && !closes(t, i + 1);
  const owner =
    /'s$/i.test(token.raw) && !/^(?:before|by)$/.test(before) && isWord(t, i + 1) && !LINKS.test(next);
  const name =
    BEFORE_NAME.test(before) || owner || (one && !/\d|week|morning|afternoon|evening|night/.test(next));
  return name ? keep(t, i, i + 1) : 0;
};

/** What comes back every year on its day. */
const YEARLY = /^(?:birthday|anniversary|birthdays|yearly|annual|annually|every|year)$/;
const YEAR = /\b\d{4}\b|[-/.]\d{1,2}[-/.]\d{2}$/;
/** "meeting 14 Nov", said on the 17th: long past or a slip, and surely not next year's. Nothing is made of it. */
const gone: Finder = (t, i, f) => {
  const day = f.given || (i > 0 && MONTHS.has(at(t, i)) && /\d/.test(at(t, i - 1))) ? null : dayAt(t, i, f);
  if (day?.form !== 'date') return 0;
  const past = day.from < f.today && !/^(?:due|by|deadline|before)$/.test(at(t, i - 1));
  const year = t.slice(i, day.to).some((x) => YEAR.test(x.w)) || f.said.some((w) => YEARLY.test(w));
  const slipped = day.until === undefined && Math.abs(day.from - 348 - f.today) <= 17 && !year;
  if (!past && !slipped) return 0;
  // Its clock time would be taken for today's.
  for (let k = Math.max(0, i - 9); k < t.length && k < i + 15; k++) {
    const time = k < i || k >= day.to ? timeAt(t, k) : null;
    if (time && (!time.bare || /^(?:at|-|to|from)$/.test(at(t, k - 1)))) keep(t, k, time.to);
  }
  const from = /^(?:-|to)$/.test(at(t, i - 1)) ? i - 2 : DAYS.has(at(t, i - 1)) ? i - 1 : i;
  return keep(t, from, day.to);
};

export const KEEPS: readonly Finder[] = [gone, quoted, title, words, named];
