// Only what can be done becomes work: something to do, or the name of a thing. What tells, asks or feels is none.

import { isDoing } from '../intent/facts.ts';
import { is } from '../intent/phrases.ts';
import { isPast, isSmall, isTold, wordsIn } from '../intent/telling.ts';
import { PAST, WEAK, WHO } from '../intent/words.en.ts';
import type { Intent } from '../types.ts';
import { isDated } from './records.ts';

/** What explains, or goes on already. */
const NO_THING =
  'used|nah|now|in|since|until|because|from|if|not|nothing|never|needs|doing|giving|getting|having|being|feeling';

/** `said`: the words its title was read from. */
export function isDoable(said: string, work: Intent): boolean {
  const { title, kind, deadline } = work;
  const words = wordsIn(title);
  const [first = ''] = words;
  const dated = isDated(work);
  const told = isTold(words, dated);
  // "Wiped the hob", "haven't rung them", "laundry done": news
  if ((isPast(first) || (/ done$/i.test(title) && !isDoing(words))) && !dated) return false;
  // "My phone screen cracked": behind its owner it is no verb
  if (isDoing(words) && !/^(my|the|our|his|her|their) /i.test(said))
    return !WEAK.has(first) || dated || !words.slice(1).every(isSmall) || /^make .*bed$/i.test(title);
  if (is(first, NO_THING) || (first === 'no' && !deadline && !/\d/.test(said))) return false;
  if (words.every(isSmall)) return dated && words.length > 1;
  // "Leo is ill on Friday, he stays home" tells; "the car has its MOT" is on that day.
  if (kind === 'event' && dated && !words.some((word) => WHO.has(word)))
    return !words.some((word, i) => PAST.has(word) || (i > 0 && isPast(word)));
  // "The library wants its books back by Friday"
  const owed = dated && / (has|have|needs?) to /.test(words.join(' '));
  if (told && !owed && !(dated && words.some((word) => is(word, '(want|need)s?|coming|visiting|arriving'))))
    return false;
  // "Got an essay due Friday": what is owed is no news
  const [did = ''] = wordsIn(said);
  return !isPast(did) || (did === 'got' && !!deadline);
}
