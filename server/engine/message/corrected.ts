// "No wait, it's at 4.30": what was told last, told better. It becomes the change it means.

import { DAY } from '../intent/words.en.ts';
import type { Known } from '../types.ts';

const TIME = `(?:(?:on|at|from|to|till?|until|by|the|this|next|in|half|quarter|past|noon|midday|morning|afternoon|evening|night|due|${DAY}|\\d{1,2}(?:[.:]\\d\\d)? ?(?:am|pm)?|-)[\\s,]*)`;
const OPENS =
  "no+|nope|wait|oops|whoops|sorry|actually|hang on|hold on|(?:i )?meant?|correction|wrong (?:day|time)|(?:make|move|change) (?:it|that)|(?:it|that)(?:'?s| is| was)|should be|my bad|" +
  // What is left of these words in other languages, once days and hours are in English
  'not(?=,)|nee|non|nein|quatsch|perd[oó]n|pardon|scusa|przepraszam|i meinte|bedoelde|i voulais tell|i want to decir|volevo tell|chodziło mi about';
const BETTER = new RegExp(
  `^(?!(?:it|that)'?s? )(?:(?:${OPENS})[\\s,.!:]+|(?:but |and )?not (?:${TIME})(?:but |, ?|(?=${DAY}))|to )+(?:(?:it|that)'?s )?(${TIME}+)(?:instead|sorry|not ${TIME}+)?[.! ]*$`,
  'i',
);

/** "We need wipes, too", said after a list. */
const MORE = /^(?:oh |and |ah )*(?:we|i)(?:'ll)? (?:also |still )?(?:need|want) (?!to\b)([\w ',-]+?)[.! ]*$/i;
const ALSO = /,? ?\b(too|also|as well|still|some|more)\b/gi;

const HOUR = '(\\d{1,2}(?:[.:]\\d\\d)? ?(?:am|pm)?)';
/** "I start at 6 tomorrow, not at 4": what began at four is at six. */
const BEGINS = new RegExp(
  `^(?:no |actually )?(?=.*(?:start|begin|fange|zaczynam))(?:(?:i|we|it|they|starts?|begins?|fange|zaczynam|work|only|(${DAY})) )+at ${HOUR}(?: (${DAY}))?,? not (?:at )?${HOUR}$`,
  'i',
);
const minuteOf = (hour: string): number => {
  const [h = 0, m = 0] = (hour.match(/\d+/g) ?? []).map(Number);
  return (h % 12) * 60 + m;
};

/** The change as it would be told by itself, and the only thing it can be about. */
export function corrected(said: string, known: readonly Known[]): [text: string, about: Known] | undefined {
  const [begins, on = '', at = '', day = on, was = ''] = BEGINS.exec(said) ?? [];
  const then = begins ? known.filter((one) => one.at && minuteOf(one.at) === minuteOf(was)) : [];
  if (then[0] && !then[1]) return [`move ${then[0].name} to ${day} ${at}`, then[0]];
  const [last, other] = known.filter(({ lately }) => lately);
  if (!last || other) return undefined;
  const when = BETTER.exec(said)?.[1]?.trim();
  if (when)
    return [
      last.due && last.sort === 'task' ? `${last.name} is due ${when}` : `move ${last.name} to ${when}`,
      last,
    ];
  const more = last.items?.length && said.search(ALSO) > 0 && MORE.exec(said)?.[1];
  return more ? [`add ${more.replace(ALSO, '')} to ${last.name}`, last] : undefined;
}
