// Whether what stands beside something new is a thing of its own, or says more of it: "take the bins out, they stink", "ring
// the dentist, pick up Leo". Rules know the plain cases. Of all others it is learned from the messages in which people marked
// where a new thing begins (`learned/heard`, `npm run learn`).

import { WEIGHTS } from '../../../learned/apart/weights.ts';
import { placeOf, Weights } from '../../../learned/packing.ts';
import { isDoing } from '../intent/facts.ts';
import { phraseIn } from '../intent/phrases.ts';
import { isTold } from '../intent/telling.ts';
import { wordsOf } from '../intent/tokens.ts';
import { ATTENDED, CHORES, FOOD } from '../intent/vocabulary.en.ts';
import type { Item } from '../types.ts';
import { min } from '../values.ts';
import { workOf } from './records.ts';

/** "Sean's mum wants a list" */
export const tells = (title: string): boolean =>
  isTold(wordsOf(title.replace(/^do (?=\w+ing\b|the\b|my\b)/i, '')), false) ||
  /( (wants?|needs?|has|have|asked)|(^| )promised)\b/i.test(title);

/** What a thing holds, as letters. */
function sortOf(item: Item): string {
  const work = workOf(item);
  if (!work) return '-';
  const said = wordsOf(work.title);
  const holds: [string, unknown][] = [
    ['L', item.list],
    ['D', isDoing(said)],
    ['T', tells(work.title)],
    ['H', work.at],
    ['W', work.startDate || work.deadline],
    ['R', work.recurrence],
    ['A', phraseIn(ATTENDED, said)],
    ['C', phraseIn(CHORES, said)],
    ['F', phraseIn(FOOD, said)],
  ];
  return holds.flatMap(([letter, is]) => (is ? letter : [])).join('');
}

/** The signs by which two neighbours are told apart. */
export function signsOf(one: Item, next: Item): string[] {
  const [a, b] = [workOf(one), workOf(next)];
  const [said, more] = [wordsOf(a?.title ?? ''), wordsOf(b?.title ?? '')];
  const joint =
    /^\W*(and|also|plus|then|but|or|so|&)\b/.exec(next.evidence.text.toLowerCase())?.[1] ??
    (/[.!?;]\s*$/.test(one.evidence.text) ? '.' : ',');
  const [x, y] = [sortOf(one), sortOf(next)];
  const length = min(5, more.length);
  const same = (a?.startDate ?? a?.deadline) === (b?.startDate ?? b?.deadline);
  return [
    '*',
    `j${joint}`,
    `x${x}`,
    `y${y}`,
    `z${x} ${y}`,
    `k${joint} ${y}`,
    `K${joint} ${x} ${y}`,
    `f${more[0]}`,
    `g${more[0]} ${more[1]}`,
    `F${joint} ${more[0]}`,
    `l${length}`,
    `L${length} ${y}`,
    `a${said[0]}`,
    `A${said[0]} ${said[1]}`,
    `d${same} ${y}`,
    `m${b?.kind} ${a?.kind}`,
    ...more.slice(1, 8).map((word) => `b${word}`),
    ...said.slice(1, 8).map((word) => `c${word}`),
  ];
}

/** Less than this decides nothing. */
const PLAIN = 0.6;
/** What the signs say together: above zero for a thing of its own. */
export const sumOf = (signs: readonly string[], weights: Weights): number =>
  weights.of(signs.map(placeOf))[0]!;
let learned: Weights | undefined;

/** True for a thing of its own, false where it says more of the one before; nothing where that isn't plain. */
export function isApart(one: Item, next: Item): boolean | undefined {
  const sum = sumOf(signsOf(one, next), (learned ??= new Weights(WEIGHTS, 1)));
  return Math.abs(sum) > PLAIN ? sum > 0 : undefined;
}
