// "No wait, it's at 4.30": what was told last, told better. It becomes the change it means.

import { DAY } from '../intent/words.en.ts';
import { MEANT } from '../speech/others.ts';
import { startsAnew } from '../speech/shifts.ts';
import type { Known } from '../types.ts';

const TIME = `((on|at|from|to|till?|until|by|the|this|next|in|half|quarter|past|noon|midday|morning|afternoon|evening|night|due|${DAY}|\\d{1,2}([.:]\\d\\d)? ?(am|pm)?|-)[\\s,]*)`;
const OPENS = `no+|nope|wait|oops|whoops|sorry|actually|hang on|hold on|(i )?meant?|correction|wrong (day|time)|(make|move|change) (it|that)|(it|that)('?s| is| was)|should be|my bad|not(?=,)|${MEANT}`;
const BETTER = new RegExp(
  `^(?!(it|that)'?s? )((${OPENS})[\\s,.!:]+|(but |and )?not (${TIME})(but |, ?|(?=${DAY}))|to )+((it|that)'?s )?(?<when>${TIME}+)(instead|sorry|not ${TIME}+)?[.! ]*$`,
  'i',
);

/** The change as it would be told by itself, and the only thing it can be about. */
export function corrected(said: string, known: readonly Known[]): [text: string, about: Known] | undefined {
  const [last, other] = known.filter(({ lately }) => lately);
  if (!last || other) return startsAnew(said, known);
  const when = BETTER.exec(said)?.groups?.['when']?.trim();
  const isDue = last.due && last.sort === 'task';
  if (when) return [isDue ? `${last.name} is due ${when}` : `move ${last.name} to ${when}`, last];
  // "We need wipes, too", said after a list
  const also = last.items?.length && /^(we|i) (also |still )?need (?!to\b)(.+)/i.exec(said)?.[3];
  return also ? [`add ${also.replace(/,? (too|as well)\b/gi, '')} to ${last.name}`, last] : undefined;
}
