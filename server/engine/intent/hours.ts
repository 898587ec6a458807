// Clock times of a clause: a time of day, the time itself, "in 20 minutes", "after 3".

import type { Cue } from '../types.ts';
import { closes, type Facts, type Finder, isDoing, isWord, keep, phraseOn, tail, take } from './facts.ts';
import { phraseAt, phraseIn, phrases } from './phrases.ts';
import { clue } from './ranges.ts';
import { type Time, timeAt } from './times.ts';
import type { Token } from './tokens.ts';
import { at, lengthAt } from './values.ts';
import { ATTENDED, NUMBERED } from './vocabulary.en.ts';

const found = (t: readonly Token[], i: number): boolean => t[i]?.taken === true;

const first = (t: readonly Token[], i: number): boolean => {
  for (let k = i - 1; k >= 0; k--) if (isWord(t, k)) return false;
  return true;
};

// ---- time of day

const PART_WORDS: [ReturnType<typeof phrases>, Cue][] = [
  [
    phrases(
      'first thing in the morning|first thing|in the early morning|in the morning|early morning|' +
        'this morning|after breakfast|before work|before lunch|morning|early|am',
    ),
    'morning',
  ],
  [
    phrases(
      'at breakfast|before breakfast|with breakfast|over breakfast|before school|when i wake up|' +
        'after waking up',
    ),
    'breakfast',
  ],
  [
    phrases(
      'at lunchtime|at lunch|during lunch|over lunch|in my lunch break|lunchtime|around lunch|' +
        'in the lunch break',
    ),
    'midday',
  ],
  [
    phrases('in the afternoon|this afternoon|after lunch|afternoon|late afternoon|before dinner|pm'),
    'afternoon',
  ],
  [phrases('at dinner|with dinner|over dinner|at dinnertime'), 'dinner'],
  [
    phrases(
      'in the evening|this evening|tonight|at night|after dinner|before bed|before bedtime|' +
        'before i go to bed|before sleep|evening|eve|night|late tonight|last thing|tonight after dinner',
    ),
    'evening',
  ],
];
const BARE = /^(?:(?:morning|afternoon|evening|night)s?|am|pm|early|lunchtime|eve)$/;
export function partOf(t: readonly Token[], i: number): { cue: Cue; to: number; words: string } | null {
  for (const [table, cue] of PART_WORDS) {
    const length = phraseOn(table, t, i);
    if (length) return { cue, to: i + length, words: tail(t, i, length).join(' ') };
  }
  return null;
}
const part: Finder = (t, i, f) => {
  const said = partOf(t, i);
  if (!said) return 0;
  const bare = BARE.test(said.words);
  // "2 pills a day, morning and evening"
  if (f.part && bare && (f.rhythm || f.per) && at(t, i - 1) === 'and' && found(t, i - 2))
    return take(t, i - 1, said.to);
  if (f.part)
    return (bare && found(t, i - 1) && f.rhythm) ||
      (!bare && (said.cue === f.part || (said.cue === 'breakfast' && f.part === 'morning')))
      ? take(t, i, said.to)
      : 0;
  // "morning" alone belongs to a day or a rhythm; elsewhere to the thing ("evening dress", "morning pages").
  if (bare && !found(t, i - 1)) return 0;
  if (
    !closes(t, said.to) &&
    !found(t, said.to) &&
    !(!bare && first(t, i) && isDoing(tail(t, said.to))) &&
    !/^(?:tonight|this|first|in)/.test(said.words)
  )
    return 0;
  if (/'s$/.test(t[said.to - 1]!.raw)) return 0;
  if (said.words === 'early' && !closes(t, said.to)) return 0;
  f.part = said.cue;
  if (/^this|tonight/.test(said.words)) f.partDay = 'today';
  else if (said.words === 'in the morning' && f.now !== null && f.now >= 720) f.partDay = 'next';
  return take(t, i, said.to);
};

/** "after 3", "not before 10": from then on. */
const later: Finder = (t, i, f) => {
  const not = at(t, i) === 'not' && at(t, i + 1) === 'before';
  if ((at(t, i) !== 'after' && !not) || f.window || f.at) return 0;
  const time = timeAt(t, not ? i + 2 : i + 1);
  if (!time || (time.bare && !closes(t, time.to) && i > 0) || f.said[0] === 'no') return 0;
  f.window = { from: clue(time) };
  return take(t, i, time.to);
};

// ---- clock time

const COSTS =
  /^(?:pay|give|transfer|send|spend|lend|owes?|buy|save|deposit|refund|fine|bill|cost|costs|version|v)$/;
const TRAVELS = /^(?:pick|collect|bus|train|tram|leave|leaves|meet|catch|flight|ferry)$/;
/** Whether a number by itself is a time here, with nothing but the words around it to say so. */
function isTime(t: readonly Token[], i: number, k: number, time: Time, prefixed: boolean, f: Facts): boolean {
  const next = time.to;
  const word = at(t, next);
  if (/^(?:km|pages?|x|%)$/.test(word)) return false;
  const ends = !isWord(t, next) || closes(t, next);
  if (prefixed)
    return (
      ends ||
      (first(t, i) && t[next]!.kind === 'word') ||
      phraseOn(ATTENDED, t, next) > 0 ||
      isDoing(tail(t, next))
    );
  const whole = time.min % 60 === 0;
  // "meet Ana 1230"
  if (/^\d{4}$/.test(at(t, k))) return time.min % 15 === 0 && (f.attended || f.said.includes('meet'));
  if (/^1\d\.[0-5]\d$/.test(at(t, k)) && time.min >= 780) return found(t, next) || found(t, i - 1); // "16.30 today"
  if (t[k]!.kind !== 'number' || time.min >= 780 || time.min === 0 || !(whole || time.exact)) return false;
  const many = /s$/.test(word); // "tomorrow 10 emails"
  if (found(t, i - 1) && (f.day || f.rhythm || f.partDay)) return ends || (!f.acts && !many);
  if (found(t, next) && !f.acts && !first(t, k)) return (whole || time.exact) && t[k]!.n < 24; // "Nora 10 tomorrow"
  if (first(t, k) && /^\d+\.\d[05]$/.test(at(t, k)) && isWord(t, next) && !closes(t, next)) return true; // "5.15 ballet"
  // "take bus 1.20", "pick up from club 5.30 mon", but "pay Ben 5.50 friday"
  const dotted = /^\d{1,2}\.[0-5]\d$/.test(at(t, k)) && !f.said.some((w) => COSTS.test(w));
  if (
    dotted &&
    ((f.acts && time.min % 5 === 0 && !isWord(t, next)) ||
      found(t, next) ||
      found(t, i - 1) ||
      f.said.some((w) => TRAVELS.test(w)))
  )
    return true;
  const thing = phraseOn(ATTENDED, t, next);
  const another = t.some((x, j) => j > next && (x.kind === 'time' || /^[ap]m$/.test(x.w)));
  if (first(t, k) && thing) return !another && !/s$/.test(at(t, next + thing - 1)) && closes(t, next + thing); // "9 standup"
  // "dinner with mum 7"
  if (f.attended && !f.acts && whole && !isWord(t, next) && isWord(t, i - 1) && !phraseOn(ATTENDED, t, i - 1))
    return f.said.includes('with') || phraseIn(NUMBERED, f.said) === null;
  if (/^(?:wake|up|bed)$/.test(at(t, i - 1)) && !isWord(t, next)) return whole;
  // "gym 6", but not "lecture 3"
  return (
    !isWord(t, next) &&
    !f.acts &&
    (whole || time.exact) &&
    phraseIn(NUMBERED, f.said) === null &&
    phraseAt(ATTENDED, [at(t, i - 1)], 0) > 0
  );
}

const clock: Finder = (t, i, f) => {
  if (f.at) return 0;
  const word = at(t, i);
  let k = i;
  let prefixed = false;
  if (/^(?:after|past|before|until)$/.test(at(t, i - 1))) return 0;
  while (
    /^(?:at|around|about|approx|roughly|~|from|by|ca|starting|starts|for|exactly|doors|kickoff)$/.test(
      at(t, k),
    ) &&
    !(/^(?:doors|kickoff)$/.test(at(t, k)) && first(t, k)) &&
    k < i + 3
  ) {
    if (/^(?:at|around|from|starting|starts|doors|kickoff)$/.test(at(t, k))) prefixed = true;
    k++;
  }
  const time = timeAt(t, k);
  if (!time) return 0;
  if (/^(?:start|kickoff|finish)$/.test(at(t, time.to)) && !isWord(t, time.to + 1)) {
    f.at = clue(time);
    return take(t, i, time.to + 1);
  }
  if (
    f.acts &&
    !/^(?:catch|get|take|be|make)$/.test(f.said[0] ?? '') &&
    /^(?:a|an|the|my)$/.test(at(t, i - 1)) &&
    phraseOn(ATTENDED, t, time.to)
  )
    return keep(t, i, time.to); // for a 7am flight
  if (time.bare && (word === 'for' || word === 'by' || !isTime(t, i, k, time, prefixed, f))) return 0;
  if (/^(?:about|around|approx|roughly|~)$/.test(word) && time.bare && !prefixed) return 0;
  if (
    word === 'for' &&
    f.acts &&
    !f.cutoff &&
    !f.said.some((w) => w === 'alarm' || w === 'timer' || w === 'entry') &&
    !/^(?:set|schedule|plan|put|add|leave|meet|come|wake|ready)$/.test(f.said[0] ?? '')
  ) {
    // "order pizza for 7pm": to be there by then.
    f.cutoff = { day: f.day?.from ?? null, clue: clue(time) };
    return keep(t, i, time.to);
  }
  const or =
    at(t, time.to) === 'or' ? timeAt(t, at(t, time.to + 1) === 'at' ? time.to + 2 : time.to + 1) : null;
  if (or && closes(t, or.to)) return keep(t, k, or.to); // "at 5 or 5.30": neither is settled
  f.at = clue(time);
  let to = time.to;
  while (f.moreTimes.length < 6) {
    const joined = /^(?:and|,|&)$/.test(at(t, to));
    // "7am 12 and 6pm"
    const straight =
      !joined &&
      ((t[to]?.kind === 'number' && /^(?:and|,|&)$/.test(at(t, to + 1))) ||
        (f.rhythm !== undefined && timeAt(t, to)?.bare === false));
    if (!joined && !straight) break;
    const next = straight ? to : at(t, to + 1) === 'at' ? to + 2 : to + 1;
    const more = timeAt(t, next);
    if (!more || !closes(t, more.to) || (more.bare && !more.exact && more.min % 60)) break;
    f.moreTimes.push(clue(more));
    to = more.to;
  }
  return take(t, i, to);
};

/** "in 20 minutes", "in an hour". */
const ahead: Finder = (t, i, f) => {
  if (f.at || f.now === null) return 0;
  const hence = lengthAt(t, i);
  if (hence && at(t, hence.to) === 'from' && at(t, hence.to + 1) === 'now') {
    f.ahead = hence.minutes;
    return take(t, /^(?:for|in)$/.test(at(t, i - 1)) ? i - 1 : i, hence.to + 2);
  }
  if (at(t, i) !== 'in' && at(t, i) !== 'after') return 0;
  // "check the oven in 10"
  if (at(t, i) === 'in' && /^(?:5|10|15|20|25|30|40|45|50|60)$/.test(at(t, i + 1)) && !isWord(t, i + 2)) {
    f.ahead = t[i + 1]!.n;
    return take(t, i, i + 2);
  }
  const length = lengthAt(t, at(t, i + 1) === 'about' ? i + 2 : i + 1);
  if (
    !length ||
    length.minutes > 1440 ||
    !closes(t, length.to) ||
    /^(?:of|sittings?)$/.test(at(t, length.to))
  )
    return 0;
  f.ahead = length.minutes;
  return take(t, i, length.to);
};

/** "later", "now": today. */
const today: Finder = (t, i, f) => {
  const word = at(t, i);
  const now = word === 'now' || (word === 'right' && at(t, i + 1) === 'now');
  if ((!now && word !== 'later') || f.day || f.due) return 0;
  const to = word === 'right' ? i + 2 : i + 1;
  if (isWord(t, to) || i === 0 || /^(?:for|not|until|from)$/.test(at(t, i - 1))) return 0;
  f.day = { from: f.today, to, form: 'plain' };
  return take(t, i, to);
};

export const HOURS: readonly Finder[] = [part, ahead, later, clock, today];
