// From one clock time to another: "from 10 to 1", "14:00-15:30", "2 to 4pm", "between 8 and 12".

import { closes, type Facts, type Finder, phraseOn, take } from './facts.ts';
import { type Time, timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt } from './values.ts';
import { ATTENDED, BIG } from './vocabulary.en.ts';
import { DAYS, MONTHS } from './words.en.ts';

/**
 * Only the reading itself is passed on; where the time ended and whether it was bare matter only
 * while the words are being read.
 */
export const clue = (time: Time) => ({ min: time.min, sure: time.sure, exact: time.exact });

function spanOfTimes(t: readonly Token[], i: number, f: Facts): { a: Time; b: Time; to: number } | null {
  const prefix = /^(?:from|between)$/.test(at(t, i)) ? 1 : 0;
  const start = i + prefix;
  const a = timeAt(t, start, true);
  if (!a) return null;
  let join = a.to;
  if (at(t, join) === '-' || /^(?:to|until|through|and|till)$/.test(at(t, join))) join++;
  else return null;
  // "and" joins two times only behind "between"; "from 8 and 12" and "8 and 12" are left alone.
  if (at(t, join - 1) === 'and' && at(t, i) !== 'between') return null;
  const b = timeAt(t, join, true);
  if (!b) return null;
  const bare = a.bare && b.bare;
  if (bare && MONTHS.has(at(t, start - 1)) && !/^\d/.test(at(t, start - 2))) return null; // "Dec 14-18"
  // "slides 5-9", but "lectures 8-10"
  const many = /^\p{L}{3,}s$/u.test(at(t, start - 1)) && !DAYS.has(at(t, start - 1));
  if (
    bare &&
    many &&
    !phraseOn(ATTENDED, t, start - 1) &&
    !/^(?:hours|nights|lates|earlies)$/.test(at(t, start - 1))
  )
    return null;
  if (a.min === b.min) return null; // a 1-1 meeting
  const next = at(t, b.to);
  // A length or a counted unit at the second number makes both of them amounts: "2 to 3 hours",
  // "5-10 people".
  if (lengthAt(t, join) || /^(?:%|km|x|times|days|weeks|months|years|people|pages?)$/.test(next)) return null;
  if (MONTHS.has(next) || t[b.to - 1]?.kind === 'ordinal') return null; // "12-16 Feb"
  // True when every ordinary word before the range is already taken, so the range opens what is
  // left. A following word in -s speaks against it, as in "5-9 slides".
  const heads =
    bare && !prefix && !t.slice(0, i).some((x) => x.kind === 'word' && !x.taken) && !next.endsWith('s');
  if (b.bare && !closes(t, b.to) && phraseOn(ATTENDED, t, b.to) === 0 && !heads && !DAYS.has(at(t, i - 1)))
    return null;
  // Two bare numbers without "from" or "between" could be anything, so something nearby must speak
  // for hours: a thing one attends, a rhythm, a day or date beside them, or a verb like "sleep"
  // with nothing more behind the range.
  if (bare && !prefix) {
    const named =
      f.attended ||
      heads ||
      (/^(?:go|be|sleep|nap|rest|study|revise|meet|help|babysit|cover|open)$/.test(f.said[0] ?? '') &&
        closes(t, b.to)) ||
      f.rhythm !== undefined ||
      BIG.some(([table]) => phraseOn(table, t, i - 1) === 1) ||
      DAYS.has(at(t, i - 1)) ||
      MONTHS.has(at(t, i - 1)) ||
      /^(?:ordinal|date)$/.test(t[i - 1]?.kind ?? '') ||
      /^(?:today|tomorrow|tonight)$/.test(at(t, i - 1)) ||
      /^(?:today|tomorrow|tonight)$/.test(next) ||
      DAYS.has(next) ||
      f.said.some((w) => w === 'work' || w === 'busy' || w === 'free' || w === 'block');
    // "at 10 to 4" can be a single time, ten minutes before four.
    if (!named || (at(t, i - 1) === 'at' && at(t, join - 1) === 'to')) return null;
  }
  return { a, b, to: b.to };
}
export const range: Finder = (t, i, f) => {
  if (f.at) return 0;
  const both = spanOfTimes(t, i, f);
  if (!both) return 0;
  // With nothing to attend, "between 8 and 12" is a window to do it in, so start and end stay
  // unset.
  if (at(t, i) === 'between' && !f.attended) {
    f.window = { from: clue(both.a), to: clue(both.b) };
    return take(t, i, both.to);
  }
  f.at = clue(both.a);
  f.end = clue(both.b);
  // A preposition before the range is taken with it, or "at" would be left standing among the
  // words of the thing.
  return take(t, /^(?:at|on|@|around)$/.test(at(t, i - 1)) ? i - 1 : i, both.to);
};
