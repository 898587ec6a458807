// Whether words tell of somebody or something instead of naming work: read from what sort of words they are.

import { isDoing } from './facts.ts';
import { is, phraseAt, verbAt } from './phrases.ts';
import { DOING, FOOD } from './vocabulary.en.ts';
import { PAST, SMALL, STATES, TELLING, WHO, wordSet } from './words.en.ts';

export const wordsIn = (text: string): string[] =>
  text
    .toLowerCase()
    .replaceAll('’', "'")
    .replace(/'(?!s\b)/g, '')
    .match(/[\p{L}\p{N}][\p{L}\p{N}'.:-]*/gu) ?? [];
/** "watered", "booked": something that one does, and did. */
export const isDid = (word: string): boolean => {
  const stem = /^(.{2,})ed$/.exec(word)?.[1];
  return (
    !!stem &&
    [stem, `${stem}e`, stem.slice(0, -1), stem.replace(/i$/, 'y')].some((x) => verbAt(DOING, [x], 0) > 0)
  );
};
const HAPPENED = /^(?!hundred|sacred|vinted)\w{3,}[^e]ed$/;
/** The same of whatever happens and nobody plans: "spilled", "shouted". */
export const isPast = (word: string): boolean => PAST.has(word) || isDid(word) || HAPPENED.test(word);
export const isSmall = (word: string): boolean =>
  SMALL.has(word) || STATES.has(word) || WHO.has(word) || !/\p{L}{2}/u.test(word);

/** Whether it tells of somebody or something: "the kita is closed", "Mila's thrown up", "knee a bit weird". */
export const isTold = (said: readonly string[], dated: boolean): boolean =>
  said.some(
    (word, i) =>
      WHO.has(word.replace("'s", '')) ||
      TELLING.has(word) ||
      (i > 0 &&
        (is(word, 'yes|no|not|nope|nah|ignore') ||
          PAST.has(word) ||
          // but "chopped tomatoes"
          (isPast(word) && !(dated && i === said.length - 1) && !phraseAt(FOOD, said, i + 1)))) ||
      (word.endsWith("'s") &&
        /(ing|ed|wn|en)$|^(in|on|at|off|out|not|so|here|back)$/.test(said[i + 1] ?? '')),
  ) ||
  (said.length > 1 && (STATES.has(said.at(-1)!) || said.at(-1) === 'off'));

/** "Pitch is flooded", "my knee hurts": it only says why, and asks for nothing. */
export const onlyTells = (said: string): boolean => {
  // "This week pick up the prescription" names work
  const words = wordsIn(said.replace(/^(this|next) (week|weekend|month|morning|afternoon|evening),? /i, ''));
  return (
    isTold(words, false) &&
    !isDoing(words) &&
    !/[?\d]|\b(needs?|must|should|have to|want|please|can|could|would|remind|instead|if|(haven'?t|not)( \w+)? started|putting|hours?|minutes?|half|\w+day(?<!birthday)|tomorrow)\b/i.test(
      said,
    )
  );
};

/** Beside how somebody is, these say no more than that. */
const FELT = wordSet(
  'feeling burnt overwhelming panicking drowning struggling energy motivation spoons focus clue slept overslept woke idk dunno brain',
);
const OWN = new Set([...WHO, ...TELLING, ...STATES, ...SMALL, ...FELT, 'start', 'got', 'have', 'being']);
/** "I'm so tired today", "no energy", "too tired for gym": nothing in it that could be done. */
export const isState = (said: string): boolean => {
  const all = said.replace(/'/g, '').split(' ');
  const state = (word: string | undefined): boolean =>
    !!word && (STATES.has(word) || FELT.has(word)) && !is(word, 'half|more|less|long|home');
  return (
    (all.every((word) => OWN.has(word)) && all.some(state)) ||
    state(/^(\w+ )?(so|too|very|completely|totally|super) (\w+)/.exec(said)?.[3]) ||
    is(said, '\\w{4,}ed')
  );
};
