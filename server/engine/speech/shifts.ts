// An early shift isn't the night shift of every week at another time: each kind is a thing of its own.
import { DAY } from '../intent/words.en.ts';
import type { Known } from '../types.ts';

const KIND =
  /(?<!\p{L})(?:(?:early|late|day|night|morning|afternoon|evening|middle|split) shift|(?:früh|spät|nacht|tag|mittel|zwischen)(?:schicht|dienst)|(?:vroege |late |nacht|dag|avond)dienst|turno d[ei] \p{L}+|(?:ranna|popołudniowa|dzienna|nocna) zmiana)/giu;
/** In English: a shift, and when it is. */
const AND_WHEN = new RegExp(
  `^(?:an? )?(?:\\p{L}+ )?shift(?:,? (?:on|every|each|this|next|week|at|from|to|till?|until|and|[ap]m|-|–|${DAY}|\\d[\\d:.]*(?:[ap]m)?(?:[-–]\\d[\\d:.]*(?:[ap]m)?)?))+[.!]*$`,
  'iu',
);
const kindsIn = (text: string): string[] => text.toLowerCase().match(KIND) ?? [];

/** What stands in the plan, without shifts of another kind than the one that is spoken of. */
export function withoutOthers(said: string, known: readonly Known[]): readonly Known[] {
  const kinds = kindsIn(said);
  return kinds.length
    ? known.filter(({ name }) => kindsIn(name).every((kind) => kinds.includes(kind)))
    : known;
}

/** "Early shift on Thursday from 7:00 to 15:00", where none is called so. */
export const isNewShift = (said: string, english: string, known: readonly Known[]): boolean =>
  kindsIn(said).length === 1 && AND_WHEN.test(english) && !known.some(({ name }) => kindsIn(name)[0]);
