// How long and how many: lengths, counted things, and time that is kept free.

import { closes, type Facts, type Finder, fact, find, noting, tail } from './facts.ts';
import { phraseIn, singular } from './phrases.ts';
import { TAKEN, type Token } from './tokens.ts';
import { at, numberAt, skip } from './values.ts';
import { BIG, COUNTED } from './vocabulary.en.ts';

type Said = Partial<Facts>;
const long =
  (more?: Said) =>
  (f: Facts, ...values: unknown[]): Said | null => {
    const { minutes } = values.find((x) => (x as { minutes?: number } | null)?.minutes) as {
      minutes: number;
    };
    return f.length === undefined || more?.each ? { length: minutes, ...more } : null;
  };
const LED = '{run-up}?';
/** "for an hour", "about 6 hours", "a 30 minute call", "45 minutes each". */
const length = noting([
  // "two hours, maybe three hours": the longer
  fact(`<${TAKEN}|,|- ${LED} {length}`, (f, _, { minutes }) =>
    f.length === undefined ? null : { length: Math.max(f.length, minutes) },
  ),
  fact(
    `${LED} {length} !before|late|early|ago|after|earlier|later|prior|notice|rule|sleep|break|ahead`,
    long(),
  ),
  fact(
    `${LED} {length} -? of|on|long|total|max|worth|tops|left|altogether|(in total) of? !work|effort`,
    long(),
  ),
  fact(`${LED} {length} of? work|effort {last}`, long()),
  fact(`${LED} {length} each|apiece`, long({ each: true })),
  fact(`${LED} {length} per !day|week|month {word}`, long({ each: true })),
  fact('for? a little|quick? bit {end}', () => ({ length: 15 })),
  fact('for a little? while {end}', () => ({ length: 25 })),
]);

const MONEY = /^(?:pounds|euros|dollars|quid|bucks|cents)$/;
const MORE = /^(?:more|new|of|the|different|whole|full|short|long)$/;
/** "12 lecture videos", "500 words": counted, and still part of the title. */
const counted: Finder = (t, i, f) => {
  const amount = f.counted ? null : numberAt(t, i);
  // "1 page a day, 40 pages": the pace is what stands before "a day".
  if (f.per?.at !== undefined && (i > f.per.at || f.per.at - i > 5)) return 0;
  if (!amount || amount.n < 2 || amount.n > 1e7) return 0;
  if (/^(?:19|20)\d\d$/.test(at(t, i)) && !/s$/.test(at(t, i + 1))) return 0; // "1984 essay"
  const from = skip(t, amount.to);
  const k = MORE.test(at(t, from)) ? from + 1 : from;
  // "essay, 2000 words": the size of one thing.
  const size = BIG.some(([table]) => phraseIn(table, tail(t, Math.max(0, i - 6), Math.min(6, i))));
  for (let words = 3; words > 0; words--) {
    const said = tail(t, k, words);
    const last = said.at(-1) ?? '';
    const one = [...said.slice(0, -1), singular(last)].join(' ');
    const kind = COUNTED.has(one) || COUNTED.has(said.join(' '));
    const other = words > 1 && singular(last) !== last && COUNTED.has(singular(last));
    if (said.length < words || !/^\p{L}/u.test(said[0]!) || (!kind && !(other && closes(t, k + words))))
      continue;
    if (size) return 0;
    f.counted = { n: amount.n, unit: said.join(' '), at: i };
    return amount.to;
  }
  // "pack 3 boxes a day": whatever has a pace is counted, but money.
  const unit = at(t, k);
  if (f.per?.at !== k + 1 || !/^\p{L}{2,}s$/u.test(unit) || MONEY.test(unit)) return 0;
  f.counted = { n: amount.n, unit, at: i };
  return amount.to;
};

const FREE = (): Said => ({ protect: true });
const PLANNING = 'plan|book|schedule|put|arrange|give';
const kept = noting([
  fact('{head} keep|leave|have|hold {thing}? free for?', FREE),
  fact('{head} block|reserve|protect|hold off|out|time|my|the|from|some calendar|diary|time?', FREE),
  fact(`{head} block|reserve|protect|hold >${TAKEN}`, FREE),
  fact(
    '{head} no work|working|meeting|meetings|plans|study|studying|uni|appointment|appointments|calls',
    FREE,
  ),
  fact(
    `{head} is|i'm|im|i|have|got|on? my|a|the? >(day off)|(days off) {thing} do? don't|dont|not ${PLANNING} anything|stuff|things`,
    FREE,
  ),
  fact(`do? (do not)|don't|dont|not ${PLANNING} anything|stuff|things|any|work|tasks|me`, FREE),
  // "Sunday off", "take Friday off", "tomorrow is my day off"
  fact("{head} i'm|im|i|am? take|taking|have|having|on? off {last}", (f) => (f.day ? FREE() : null)),
  fact("{head} is|i'm|im|i|have|got|on? my|a|the? >(day off)|(days off) {thing} {last}", FREE),
]);
/** "keep tomorrow evening free for family", "block off 12 to 1", "no work on Sundays": looked for when all else is known. */
export function protect(t: Token[], f: Facts): void {
  find(t, f, [kept]);
  if (!f.protect || !f.cutoff || f.at) return;
  // "don't book anything before 2"
  const { day, clue } = f.cutoff;
  const min = !clue.sure && clue.min < 420 ? clue.min + 720 : clue.min;
  f.at = { min: 0, sure: true, exact: false };
  f.end = { ...clue, min, sure: true };
  if (day !== null) f.day = { from: day, to: 0, form: 'plain' };
  f.cutoff = undefined;
}

export const AMOUNTS: readonly Finder[] = [length, counted];
