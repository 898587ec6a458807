// How long and how many: lengths, counted things, and time that is kept free.

import { closes, type Facts, type Finder, isWord, tail, take } from './facts.ts';
import { phraseIn, singular } from './phrases.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt, numberAt, skip } from './values.ts';
import { BIG, COUNTED } from './vocabulary.en.ts';

const BEFORE_LENGTH =
  /^(?:for|about|around|roughly|approx|approximately|~|takes?|taking|should|will|would|might|could|be|it|it'll|it's|its|needs?|at|least|max|maximum|only|just|lasting|lasts|like|circa|ca|of|a|an|another|say|even|only|probably|prob|total|estimate|estimated|est)$/;

/** "for an hour", "about 6 hours", "a 30 minute call", "45 minutes each". */
const length: Finder = (t, i, f) => {
  const word = at(t, i);
  let found = lengthAt(t, i);
  if (
    !found &&
    (word === 'bit' || word === 'while') &&
    /^(?:a|little|quick)$/.test(at(t, i - 1)) &&
    closes(t, i + 1)
  ) {
    const forIt = at(t, i - 2) === 'for' || at(t, i - 3) === 'for';
    if (word === 'while' && !forIt) return 0;
    found = { minutes: word === 'bit' ? 15 : 25, to: i + 1 };
  }
  if (
    !found ||
    /^(?:before|late|early|ago|after|earlier|later|prior|notice|rule|sleep|break|ahead)$/.test(
      at(t, found.to),
    )
  )
    return 0;
  let to = found.to;
  let from = i;
  const each =
    /^(?:each|apiece)$/.test(at(t, to)) ||
    (at(t, to) === 'per' && !/^(?:day|week|month)$/.test(at(t, to + 1)));
  if (found.minutes === 1440 && t[i]!.kind === 'number' && isWord(t, to) && !closes(t, to)) return 0; // "24h shop"
  if (f.length !== undefined && !each) {
    // "two hours, maybe three hours": the longer; anything else stays said.
    if (t[i - 1]?.taken !== true && isWord(t, i - 1)) return 0;
    if (found.minutes > f.length) f.length = found.minutes;
    return take(t, from, to);
  }
  while (
    from > 0 &&
    (BEFORE_LENGTH.test(at(t, from - 1)) || (t[from - 1]!.taken && BEFORE_LENGTH.test(at(t, from - 2))))
  )
    from--;
  // "takes" belongs to the length, the "a" of a thing in front of it does not.
  while (from < i && /^(?:of|its|it's|like|at|another)$/.test(at(t, from)) && at(t, from + 1) !== 'least')
    from++;
  f.length = found.minutes;
  if (each) {
    f.each = true;
    to = at(t, to) === 'per' ? to + 2 : to + 1;
  } else if (/^(?:of|on|long|total|max|worth|tops|left|altogether|in total)$/.test(at(t, skip(t, to)))) {
    to = skip(t, to) + 1;
    if (at(t, to) === 'of') to++;
    if (/^(?:work|effort)$/.test(at(t, to)) && !isWord(t, to + 1) && from > 0) to++;
  }
  return take(t, from, to);
};

const MONEY = /^(?:pounds|euros|dollars|quid|bucks|cents)$/;
/** "12 lecture videos", "500 words": counted, and still part of the title. */
const counted: Finder = (t, i, f) => {
  if (f.counted) return 0;
  const amount = numberAt(t, i);
  // "1 page a day, 40 pages": the pace is what stands before "a day".
  if (f.per?.at !== undefined && (i > f.per.at || f.per.at - i > 5)) return 0;
  if (!amount || amount.n < 2 || amount.n > 1e7) return 0;
  if (/^(?:19|20)\d\d$/.test(at(t, i)) && !/s$/.test(at(t, i + 1))) return 0; // "1984 essay"
  let k = skip(t, amount.to);
  if (/^(?:more|new|of|the|different|whole|full|short|long)$/.test(at(t, k))) k++;
  for (let words = 3; words > 0; words--) {
    const said = tail(t, k, words);
    if (said.length < words || said.some((w) => !/^\p{L}/u.test(w))) continue;
    const last = said[words - 1]!;
    const one = [...said.slice(0, -1), last.length < 4 ? last.replace(/s$/, '') : singular(last)].join(' ');
    const known =
      COUNTED.has(one) ||
      COUNTED.has(said.join(' ')) ||
      (words > 1 && COUNTED.has(singular(last)) && singular(last) !== last);
    if (!known) continue;
    // "essay, 2000 words": the size of one thing.
    if (BIG.some(([table]) => phraseIn(table, tail(t, Math.max(0, i - 6), Math.min(6, i))) !== null))
      return 0;
    if (words > 1 && !COUNTED.has(one) && !closes(t, k + words) && at(t, k + words) !== 'of') continue;
    f.counted = { n: amount.n, unit: said.join(' '), at: i };
    return amount.to;
  }
  // "pack 3 boxes a day": whatever has a pace is counted, but money.
  const unit = at(t, k);
  if (f.per?.at !== k + 1 || !/^\p{L}{2,}s$/u.test(unit) || MONEY.test(unit)) return 0;
  f.counted = { n: amount.n, unit, at: i };
  return amount.to;
};

/** "keep tomorrow evening free for family", "block off 12 to 1", "no work on Sundays". */
export function protectedAt(t: Token[], f: Facts): boolean {
  const said = t.map((x) => x.w);
  const head = said.findIndex(
    (w) => /^\p{L}/u.test(w) && !/^(?:please|can|you|i|want|need|to|and|also|must|should)$/.test(w),
  );
  const first = said[head] ?? '';
  const free = said.indexOf('free', head + 1);
  if (/^(?:keep|leave|have|hold)$/.test(first) && free > 0) {
    take(t, head, head + 1);
    take(t, free, /^(?:for)$/.test(said[free + 1] ?? '') ? free + 2 : free + 1);
    f.protect = true;
  } else if (
    /^(?:block|reserve|protect|hold)$/.test(first) &&
    /^(?:off|out|time|my|the|\d.*|from|some|\u0000)$/.test(said[head + 1] ?? '')
  ) {
    let to = head + 1;
    while (/^(?:off|out|time|some|in|my|calendar|diary|the)$/.test(said[to] ?? '')) to++;
    take(t, head, to);
    f.protect = true;
  } else if (
    first === 'no' &&
    /^(?:work|working|meetings?|plans|study|studying|uni|appointments?|calls)$/.test(said[head + 1] ?? '')
  ) {
    take(t, head, head + 2);
    f.protect = true;
  }
  // "don't plan anything", "tomorrow is my day off"
  const not = said.findIndex((w, i) => /^(?:don't|dont|not)$/.test(w) && PLANNING.test(said[i + 1] ?? ''));
  if (not >= 0 && /^(?:anything|stuff|things|any|work|tasks|me)$/.test(said[not + 2] ?? '')) {
    take(t, at(t, not - 1) === 'do' ? not - 1 : not, not + 3);
    f.protect = true;
  }
  const off = said.indexOf('off');
  // "Sunday off", "take Friday off"
  const alone = said.findIndex(
    (w) => /^\p{L}/u.test(w) && !/^(?:take|taking|i'm|im|i|on|have|having|am)$/.test(w),
  );
  if (off > 0 && alone === off && !isWord(t, off + 1) && f.day) {
    take(t, 0, off + 1);
    f.protect = true;
  }
  if (/^days?$/.test(said[off - 1] ?? '') && said.slice(0, off - 1).every((w) => MINE.test(w)))
    f.protect = true;
  if (f.protect && f.cutoff && !f.at) {
    const { day, clue } = f.cutoff;
    const min = !clue.sure && clue.min < 420 ? clue.min + 720 : clue.min;
    f.at = { min: 0, sure: true, exact: false };
    f.end = { ...clue, min, sure: true };
    if (day !== null) f.day = { from: day, to: 0, form: 'plain' };
    f.cutoff = undefined;
  }
  return f.protect === true;
}
const PLANNING = /^(?:plan|book|schedule|put|arrange|give)$/;
const MINE = /^(?:is|my|a|i|i'm|im|have|having|got|on|the|it's|its|whole|,|\u0000)$/;

export const AMOUNTS: readonly Finder[] = [length, counted];
