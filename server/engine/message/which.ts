// Which things of the plan a piece is about, once it is heard that it is about some: those whose names, days and hours its words
// fit best.

import { clockMinute, dayNumber } from '../days.ts';
import type { Wish } from '../heard/heard.ts';
import { is, KNOWN, phraseIn, singular, standFor, verbAt } from '../intent/phrases.ts';
import { distance, lastMade, plain, remembered, type Token } from '../intent/tokens.ts';
import { ATTENDED, DOING, MEDICINES } from '../intent/vocabulary.en.ts';
import type { Known } from '../types.ts';
import { max, min } from '../values.ts';
import type { When } from './clause.ts';

export const SMALL =
  /^(will|the|a|an|my|our|to|on|at|with|for|of|in|and|or|back|about|before|after|thank|you|is|it|i|me|we|not|no|so|do|but|up|off|out|by|from|one|this|that|them|her|his|him|she|he|they|now|just|all|am|pm|was|be|had|has|have|get|got|going|go|s)$/;
/** Too general to name a thing alone. */
export const GENERAL =
  /^(\d+|k?m|set|part|problem|bed|day|week|time|hour|minute|morning|afternoon|evening|night|month|year|new|first|next|last|big|weekly|monthly|daily|\w+day(?<!birthday|holiday)|finish|start|done|make|take|put|keep|need|want|home|thing|stuff|more|half|two|three|phone)$/;
const PAST = standFor(
  'pay: paid|buy: bought|send: sent|write: wrote written|do: did|take: took taken|make: made|run: ran|swim: swam|meet: met|tell: told|speak: spoke|find: found|hang: hung|sweep: swept|feed: fed|sell: sold|build: built|lend: lent|drive: drove|eat: ate|drink: drank|sew: sewn|choose: chose|teach: taught|catch: caught|bring: brought|give: given gave|sort: sorted|practice: practised practising practise|book: booked',
);
const ALIAS = standFor(
  `laundry: washing clothe|football: footie footy footbal side soccer|medication: ${MEDICINES}|grocery: shopping shop tesco lidl aldi supermarket|work: shift|call: phone ring rang called phoned|read: reading|mum: mom mother|chapter: ch chap|write: reply answer email text|gym: workout|ticket: tix|bin: trash|birthday: bday|appointment: appt|vacuum: hoover|photo: pic|test: exam|math: maths|biology: bio|chemistry: chem|statistics: stat|psychology: psych|presentation: pres slide|practice: prac|swim: pool|vaccination: jab vaccine|haircut: barber hairdresser|prescription: chemist pharmacy|order: parcel|class: lesson|essay: assignment coursework|thesi: dissertation diss|gp: doctor doc dr|vegetable: veg|flashcard: card|climb: boulder|landlord: landlady|therapy: therapist therap|physio: physiotherap|bathroom: loo|jog: run|drive: driving|register: registration|apply: application|meditate: meditation|clothe: cloth|grandma: grandmother granny nan nana|rota: timetable`,
);
const rootOf = (one: string): string =>
  PAST.get(one) ??
  one
    .replace(/(?<=..[^aeiou])(ed|ing)$/, '')
    .replace(/(?<=[a-z]{3})(e|y|i)$/, '')
    .replace(/([^aeious])\1$/, '$1');
const bareOf = (word: string): string => singular(plain(word).replace(/'s?$/, ''));
/** The word that names it in most plans. */
export const aliasOf = remembered((word) => ALIAS.get(bareOf(word)) ?? bareOf(word));
const stemOf = remembered((word) => {
  const one = bareOf(word);
  const root = rootOf(one);
  return rootOf(ALIAS.get(one) ?? ALIAS.get(root) ?? root);
});

/** The same word with a slip of the pen. */
export const isNear = (said: string, word: string): boolean =>
  said.length > 4 && word.length > 4 && Math.abs(said.length - word.length) < 2 && distance(said, word) < 2;
/** How well one word fits another, up to 1. */
const fits = (said: string, word: string): number => {
  if (said === word) return 1;
  if (said.length > 3 && (word.startsWith(said) || (said.startsWith(word) && word.length > 3))) return 0.8;
  if (said.length === 3 && word.length > 5 && word.startsWith(said)) return 0.6;
  return isNear(said, word) ? 0.8 : 0;
};

/** What follows stands beside what it is about: "put off the slides until the essay is done". */
const BESIDE =
  /^(until|til|till|once|because|bc|cos|cus|after|before|than|instead|unless|when|if|while|since)$/;
/** What follows in a name says of whom or where it is: "dinner with Ana", "train to Leeds". */
const OF = /^(with|for|from|at|by|in|on|of|about|to)$/;
/** "Do it after training", "on Monday in the library": when and where. */
const WHEN = /^(after|before)$/;
/** Between two things that are told together. */
const AND = /^(and|n|&|,|\+|or|then|also|the|my|both|to|do|just|a|some|no|done|first|today|tomorrow|\.|;|!)$/;

const CANT = /^(not|can'?t|cannot|won'?t|couldn'?t)$/;
/** Less than this names nothing. */
const LEAST = 0.5;
const MORE = 0.6;

const lettersIn = (name: string): string[] => plain(name).match(/[\p{L}\p{N}']+/gu) ?? [];
export const wordsOfName = remembered((name) => lettersIn(name).filter((word) => !SMALL.test(word)));
/** The words of a name, and how much each of them names it. */
const namedBy = remembered((name): { word: string; weight: number }[] => {
  const said = lettersIn(name);
  const words = wordsOfName(name);
  const does = words.length > 1 && verbAt(DOING, words, 0) > 0;
  const isGeneral = (word: string): boolean => GENERAL.test(singular(word));
  const side = does ? -1 : said.findIndex((word, i) => i > 0 && OF.test(word));
  return words.map((word, i) => ({
    word: stemOf(word),
    weight: isGeneral(word)
      ? 0.25
      : does && !i
        ? 0.6
        : /'s$/.test(word) || (side > 0 && said.indexOf(word) > side)
          ? 0.65
          : 1,
  }));
});

/** The names of a plan, and how many share each word: asked for every piece of a message. */
const namesOf = lastMade((known: readonly Known[]) => {
  const names = known.map(({ name }) => namedBy(name));
  const shared = new Map<string, number>();
  // Sittings of one thing are called the same.
  for (const name of new Set(known.map(({ name }) => name)))
    for (const word of new Set(namedBy(name).map((one) => one.word)))
      shared.set(word, (shared.get(word) ?? 0) + 1);
  return { names, shared };
});

export function whichOf(
  t: readonly Token[],
  known: readonly Known[],
  when: When,
  wish?: Wish,
  /** By more than a verb, or somebody's name. */
  plainly = false,
): number[][] {
  const { names, shared } = namesOf(known);
  const isAside = (i: number): boolean =>
    WHEN.test(t[i - 1]?.w ?? '') || (SMALL.test(t[i - 1]?.w ?? '') && WHEN.test(t[i - 2]?.w ?? ''));
  // "Work on the essay" and "do you work offline" name no work, but "work on Friday" does
  const isDoing = (i: number): boolean =>
    /^work(ing|ed)?$/.test(t[i]!.w) &&
    ((t[i + 1]?.w === 'on' && !/day$/.test(t[i + 2]?.w ?? 'day')) || is(t[i - 1]?.w ?? '', 'you|this|app'));
  const said = t.map((x, i) => (SMALL.test(x.w) || isAside(i) || isDoing(i) ? '' : stemOf(x.w)));
  const first = said.findIndex(Boolean);
  /** For the words of names, where they are said and how well. */
  const heard = new Map<string, { i: number; fit: number; general: boolean }[]>();
  const words = [...shared.keys()];
  const near = said.map((one, i) => {
    const { w } = t[i]!;
    // "Passed" is no passport, and "make it" no macroeconomics
    const isWord = one.length < 3 || /\d/.test(one) || KNOWN.has(w) || GENERAL.test(w) || /(ed|ing)$/.test(w);
    let isNamed = false;
    for (const word of isWord ? [one] : words) {
      // What is spoken of comes soon
      const fit = one && shared.has(word) && fits(one, word) * (i - first > 3 ? 0.8 : 1);
      if (!fit) continue;
      const all = heard.get(word) ?? [];
      all.push({ i, fit, general: GENERAL.test(singular(w)) });
      heard.set(word, all);
      isNamed = true;
    }
    return isNamed;
  });
  const scored = names.flatMap((name, of) => {
    const at: number[] = [];
    let score = 0;
    let plain = false;
    let head = false;
    for (const { word, weight } of name) {
      const said = heard.get(word);
      if (!said) continue;
      let best = 0;
      let where = 0;
      for (const { i, fit, general } of said) {
        const its = general && weight < 0.7 ? fit / 2 : fit;
        if (its <= best) continue;
        best = its;
        where = i;
      }
      // One word said speaks for one of a name first of all: "Wäsche" isn't "Wäsche waschen" twice
      if (at.includes(where)) best /= 2;
      else at.push(where);
      head ||= word === name.findLast((one) => one.weight === 1)?.word;
      plain ||= weight === 1;
      score += (best * weight) / Math.sqrt(shared.get(word)!);
    }
    if (!score) return [];
    score += (0.3 * score) / name.reduce((sum, one) => sum + one.weight, 0);
    const { day, at: hour, sort, due } = known[of]!;
    const attended = sort === 'event' || sort === 'week';
    if (day && [when.on, when.day].includes(dayNumber(day)!)) score += 0.15;
    // "The stats exam takes 20 hours" is about all that prepares for it
    if (attended && /due|size|next|some/.test(wish ?? ''))
      score += known.some((part) => part.name.startsWith(`${known[of]!.name}:`)) ? 0.1 : -0.2;
    if ((due && wish === 'due') || (attended && /ask|put/.test(wish ?? ''))) score += 0.1;
    // "The problem set" is the physics problem set
    if (at.length > 1 && !plain) score += 0.3;
    // "The form" is the benefit form
    if (head && wish !== 'gone') score += 0.1;
    if (hour && when.time && when.time.min % 720 === clockMinute(hour)! % 720) score += 0.4;
    return { of, at, score, plain };
  });
  const beside = t.findIndex((x, i) => i > 0 && BESIDE.test(x.w));
  // "Phone call with Tom" is another call than the one to grandma
  const other = t.some(
    (x, i) => i > first && is(t[i - 1]?.w ?? '', 'with') && !near[i] && !!said[i] && !KNOWN.has(x.w),
  );
  const isMain = ({ at, score }: (typeof scored)[number]): boolean =>
    score >= LEAST && at.some((i) => i < beside);
  const main = beside > 0 && scored.some(isMain);
  const found: number[][] = [];
  const taken: number[] = [];
  const best = max(...scored.map(({ score }) => score));
  for (const one of scored
    .filter((one) => (main ? isMain(one) : one.score >= LEAST) && (one.plain || !(plainly || other)))
    .sort((a, b) => b.score - a.score)) {
    if (one.at.some((i) => taken.includes(i))) continue;
    if (taken.length) {
      // A second thing has to be named as plainly as the first, and beside it
      const [from, to] = [min(...one.at), max(...one.at)];
      const near = taken.some((i) =>
        (i < from ? t.slice(i + 1, from) : t.slice(to + 1, i)).every(({ w }) => AND.test(w)),
      );
      // "The stats exam", and there are a statistics lecture and another exam: it is asked about
      const side = taken.some((i) => i === from - 1 || i === to + 1);
      if (!one.plain || one.score < MORE * best || !near) continue;
      if (side && names[one.of]!.length > one.at.length) {
        found.at(-1)!.push(one.of);
        continue;
      }
    }
    const equal = scored.filter(
      (other) =>
        other !== one && Math.abs(other.score - one.score) < 0.05 && other.at.some((i) => one.at.includes(i)),
    );
    found.push([one.of, ...equal.map(({ of }) => of)]);
    taken.push(...one.at);
  }
  // "Can't play Thursday", "they want me in at 3 tomorrow, not 4", "cancel the 4 pm": the only thing there is then
  const on = when.on ?? when.day;
  const cant = t.some(({ w }) => CANT.test(w));
  if (
    !found.length &&
    !plainly &&
    /gone|put/.test(wish ?? '') &&
    (when.time || (on && cant)) &&
    !phraseIn(
      ATTENDED,
      t.map((x) => x.w),
    )
  ) {
    const then = known.flatMap(({ sort, day, at }, i) =>
      /event|week/.test(sort) &&
      (wish === 'gone' && when.time
        ? at && clockMinute(at)! % 720 === when.time.min % 720
        : dayNumber(day) === on)
        ? [i]
        : [],
    );
    if (then.length === 1) return [then];
  }
  // As they were said
  const placeOf = ([of]: number[]): number => min(...scored.find((one) => one.of === of)!.at);
  return found.sort((a, b) => placeOf(a) - placeOf(b));
}
