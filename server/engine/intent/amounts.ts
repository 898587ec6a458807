// How long and how many: lengths, counted things, and time that is kept free.

import { max, min } from '../values.ts';
import { type Facts, first, type Rule, wordsFrom } from './facts.ts';
import { type Line, numberOf } from './line.ts';
import { is, phraseAt, phraseIn, phrases } from './phrases.ts';
import { length } from './values.ts';
import { BIG, COUNTED, EXAMS, STUDYING } from './vocabulary.en.ts';

const LED =
  "((for it|for|spend|about|around|roughly|approx(imately)?|takes?|taking|allow|should|more than|will|would|might|could|be|it(?! ({n}|an?|half))|it'll|it's|its|needs?|at least|max|maximum|only|just|lasting|lasts|like|ca|say|even|total|another|_+) )*";

const THINGS = phrases([...COUNTED.keys()].join('|'));

export const AMOUNTS: readonly Rule[] = [
  // "for an hour", "about 6 hours", "a 30 minute call", "45 minutes each"
  [
    `${LED}(?={lasts} )`,
    (p, f) => {
      const bit = p.eat('a (little )?(?<bit>bit|while)(?= ($|[^\\w\\s]|_|on|at|in))')
        ? p.groups['bit']
        : null;
      const minutes = bit ? { bit: 15, while: 25 }[bit]! : length(p);
      if (!minutes || p.sees('late|early|ago|earlier|sleep|break|ahead|off')) return false;
      const each = p.eat('each|per (?!day|week|month)\\w+');
      // "300 hours, 2 hours a day": the pace stands before "a day".
      if (f.length && !each && f.per?.at !== p.i) return false;
      f.length = minutes;
      if (each) f.each = true;
      else {
        p.eat('(of|long|total|max|tops|left|in total)( of)?( work)?');
        // "exam on the 10th, 20 hours of learning", "maths test on Friday, revise 2h": for the exam
        if (!first(p) && p.last !== 'do') p.i += phraseAt(STUDYING, wordsFrom(p.line.t, p.i), 0);
        if (phraseAt(STUDYING, [p.last], 0) && phraseIn(EXAMS, wordsFrom(p.line.t, 0, p.start))) p.start--;
      }
      return true;
    },
  ],
  // "12 lecture videos", "500 words": counted, and still part of the title.
  [
    '(?<n>{n})( (more|new|of|the|different|whole|full|short|long))*',
    (p, f) => {
      const n = numberOf(p.groups['n']!);
      if (f.counted || n < 2) return false;
      const said = wordsFrom(p.line.t, p.i, 4);
      // "5 essays", "5 history essays"
      const words = phraseAt(THINGS, said, 0) || (phraseAt(THINGS, said, 1) === 1 ? 2 : 0);
      if (words) {
        // "essay, 2000 words": the size of one thing.
        const ahead = wordsFrom(p.line.t, max(0, p.start - 6), min(6, p.start));
        if (!BIG.some(([table]) => phraseIn(table, ahead)))
          f.counted = { n, unit: said.slice(0, words).join(' ') };
        return false;
      }
      // "pack 3 boxes a day": whatever has a pace is counted.
      if ((f.each || f.per?.at === p.i + 1 || p.follows('apply (to|for)')) && /^\p{L}{2,}s$/u.test(p.w))
        f.counted = { n, unit: p.w };
      return false;
    },
  ],
];

const FREE: readonly Rule[] = [
  [
    '(keep|leave|have(?! an? free)|hold)(?= ((\\S+ ){0,8}?free|(_+ )+clear) )',
    (p) => {
      p.line.hide(p.start, p.i, true);
      p.eat('(\\S+ ){0,8}?(?=(free|clear) )');
      p.start = p.i;
      return p.eat('(free|clear)( for)?');
    },
  ],
  [
    '(block|reserve|protect|hold)( (off|out|time|calendar|the))+|block(?= _)',
    (p) => p.opener !== 'block' || first(p), // but a "focus block"
  ],
  [
    'no (work|working|meetings|plans|study|studying|uni|appointments|calls)(?= (_|$|on|in))',
    (p) => p.start === 0,
  ],
  ["(do )?(not|don't|dont) (plan|book|schedule|put|give)( (anything|stuff|any|me))", () => true],
  ['((take|taking|book|{i}|on|having|_+) )*off(?= $)', (p) => p.start === 0],
];
/** "keep tomorrow evening free for family", "block off 12 to 1", "no work on Sundays". */
export const keepFree = (line: Line, f: Facts, run: (rules: readonly Rule[]) => void): void => {
  const before = line.s;
  run(FREE);
  f.protect = line.s !== before || is(line.s, ' ((is|my|a|{i}|the|_+) )*days? off( is)?( [_,]+)* ');
  if (!f.protect) return;
  if (f.cutoff && !f.at) {
    const { day, clue } = f.cutoff;
    f.at = { min: 0, sure: true, exact: false };
    f.end = { ...clue, min: !clue.sure && clue.min < 420 ? clue.min + 720 : clue.min, sure: true };
    if (day !== null) f.day = { from: day, form: 'plain' };
    f.cutoff = undefined;
  }
};
