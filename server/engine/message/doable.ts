// Only what can be done becomes work: something to do, or the name of a thing. What tells, asks or feels is none.

import { isDoing } from '../intent/facts.ts';
import { is } from '../intent/phrases.ts';
import { isPast, isSmall, isTold, wordsIn } from '../intent/telling.ts';
import { PAST, WEAK, WHO } from '../intent/words.en.ts';
import type { Intent } from '../types.ts';

/** What explains, or goes on already. */
const NO_THING =
  'used|nah|now|in|since|until|because|from|if|not|nothing|never|needs|doing|giving|getting|having|being|feeling';

/** `said`: the words its title was read from. */
export function isDoable(said: string, { title, kind, startDate, deadline, at, endDate }: Intent): boolean {
  const words = wordsIn(title);
  const [first = ''] = words;
  const dated = !!(startDate || deadline || at);
  const told = isTold(words, dated);
  // "asdf": nothing was said
  const typed = title.toLowerCase().replace(/^(.{3,})\1+$/, '$1');
  if (typed.length > 2 && 'qwertyuiop asdfghjkl zxcvbnm'.includes(typed)) return false;
  if (!words.length || WHO.has(first.replace("'s", 's'))) return false;
  if (is(first, 's?hell') && isDoing(words, 1)) return false; // "she'll call back tomorrow"
  if (is(first, '(do|did|does|have|has|is|was)nt') && is(words[1], '{i}|think|know|feel')) return false;
  if (words.at(-1) === 'again' && !dated && !isDoing(words)) return false; // "power cut again"
  if (is(words.at(-1)!, 'done|finished') && (words.length < 4 || !isDoing(words))) return false;
  // "Wiped the hob", "haven't rung them": news. "Sort of grey", "stop making me feel bad": no work either
  if ((isPast(first) && words[1] !== 'to' && !dated) || is(first, '(have|has|is|was|did|does)nt'))
    return false;
  if (is(first, 'be|stop|let|think|wish') && told && !dated) return false;
  if (is(first, 'dont|stop|let|tell|show|give|keep|make') && words.includes('me')) return false;
  if (/^\d/.test(first) && words.some((word) => is(word, 'before|after'))) return false; // "remind me an hour before"
  // "Move my", "nag me": half a thought
  if (is(said.toLowerCase(), '(call|ring|text|email) then')) return false;
  if (words.length === 2 && first !== 'wake' && is(words[1]!, 'my|the|an?|your|our|to|for|with|me'))
    return false;
  // "My phone screen cracked": behind its owner it is no verb
  if (isDoing(words) && !/^(my|the|our|his|her|their) /i.test(said))
    return (
      !WEAK.has(first) || dated || !words.slice(1).every(isSmall) || is(said.toLowerCase(), 'make .*bed')
    );
  if (is(first, NO_THING) || (first === 'no' && !deadline && !/\d/.test(said))) return false;
  if (words.every(isSmall)) return dated && words.length > 1;
  // "Leo is ill on Friday, he stays home" tells; "the car has its MOT" is on that day.
  if (kind === 'event' && dated && !words.some((word, i) => WHO.has(word) && !is(words[i - 1], 'has|needs')))
    return !words.some((word, i) => PAST.has(word) || (i > 0 && isPast(word)));
  // "The library wants its books back by Friday"
  const owed = dated && / (has|have|needs?) to /.test(words.join(' '));
  if (told && !owed && !(dated && words.some((word) => is(word, '(want|need)s?|coming|visiting|arriving'))))
    return false;
  const whole = wordsIn(
    said.replace(/^((and|but|so|ok|oh|well|also|just|already|finally|i|we|ive|i've|have) )+/i, ''),
  );
  // "Got an essay due Friday": what is owed is no news
  if (whole[0] === 'got' && (deadline || endDate)) return true;
  return !isPast(whole[0]!) || whole[1] === 'to';
}
