// Which things of the plan a piece is about, once it is heard that it is about some: those whose names, days and hours its words
// fit best.

import { clockMinute, dayNumber } from '../days.ts';
import { KNOWN, singular, verbAt } from '../intent/phrases.ts';
import { distance, type Token } from '../intent/tokens.ts';
import { DOING } from '../intent/vocabulary.en.ts';
import type { Known } from '../types.ts';
import { max, min } from '../values.ts';
import type { When } from './clause.ts';

const SMALL =
  /^(?:the|a|an|my|our|to|on|at|with|for|of|in|and|or|back|about|before|after|thank|you|is|it|i|me|we|not|no|so|do|but|up|off|out|by|from|one|this|that|them|her|his|him|she|he|they|now|just|all|am|pm|was|be|had|has|have|get|got|going|go|s)$/;
/** Too general to name a thing alone. */
const GENERAL =
  /^(?:\d+|k?m|set|part|work|problem|bed|plan|day|week|time|hour|minute|morning|afternoon|evening|night|month|year|new|first|next|last|big|weekly|monthly|daily|\w+day(?<!birthday|holiday)|finish|start|done|make|take|put|keep|need|want|home|thing|stuff|more|half|two|three)$/;
const PAST = new Map(
  'paid pay|bought buy|sent send|rang ring|wrote write|written write|did do|took take|taken take|made make|ran run|swam swim|met meet|told tell|spoke speak|found find|hung hang|swept sweep|fed feed|sold sell|built build|lent lend|drove drive|ate eat|drank drink|sewn sew|cut cut|chose choose|taught teach|caught catch|brought bring|given give|gave give|sorted sort|booked book'
    .split('|')
    .map((pair) => pair.split(' ') as [string, string]),
);
const ALIAS = new Map(
  'washing laundry|clothe laundry|footie football|footy football|med medication|pill medication|tablet medication|tab medication|shopping grocery|shop grocery|tesco grocery|lidl grocery|aldi grocery|shift work|phone call|ring call|call call|mom mum|mother mum|ch chapter|chap chapter|reply write|answer write|email write|text write|workout gym|ticket ticket|tix ticket|trash bin|rubbish bin|bday birthday|appt appointment|hoover vacuum|pic photo|exam test|maths math|bio biology|chem chemistry|stat statistics|psych psychology|pres presentation|prac practice|pool swim|jab vaccination|vaccine vaccination|barber haircut|hairdresser haircut|chemist prescription|pharmacy prescription|parcel order|lesson class|assignment essay|paper essay|dissertation thesi|diss thesi|doctor gp|doc gp|dr gp|veg vegetable|footbal football|side football|soccer football|sertraline medication|citalopram medication|fluoxetine medication|adderall medication|ritalin medication|concerta medication|elvanse medication|vyvanse medication|medikinet medication|statin medication|metformin medication|propranolol medication|card flashcard|boulder climb|landlady landlord|therapist therapy|therap therapy|physiotherap physio|interview interview|supermarket grocery'
    .split('|')
    .map((pair) => pair.split(' ') as [string, string]),
);
const plain = (word: string): string => word.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '');
const bare = (word: string): string =>
  word.replace(/(?<=[a-z]{3})[eyi]$/, '').replace(/([^aeious])\1$/, '$1');
export const stemOf = (word: string): string => {
  const one = singular(plain(word).replace(/'s?$/, ''));
  const now = PAST.get(one) ?? one.replace(/(?<=..[^aeiou])(?:ed|ing)$/, '');
  return bare(ALIAS.get(one) ?? ALIAS.get(bare(now)) ?? ALIAS.get(now) ?? now);
};
const wordsIn = (name: string): string[] =>
  (plain(name).match(/[\p{L}\p{N}']+/gu) ?? []).filter((word) => !SMALL.test(word));

/** How well one word fits another, up to 1. */
const fits = (said: string, word: string, isWord: boolean): number => {
  if (said === word) return 1;
  if (isWord || said.length < 3 || /\d/.test(said)) return 0;
  if (said.length > 3 && (word.startsWith(said) || (said.startsWith(word) && word.length > 3))) return 0.8;
  if (said.length === 3 && word.length > 5 && word.startsWith(said)) return 0.6;
  return said.length > 4 &&
    word.length > 4 &&
    Math.abs(said.length - word.length) < 2 &&
    distance(said, word) < 2
    ? 0.8
    : 0;
};

const PART = /^(?:morning|afternoon|evening|night)s?$/;
const DAYS = /^(?:today|tomorrow|yesterday|this|last|every|all|\w+day)$/;

/** What follows stands beside what it is about: "put off the slides until the essay is done". */
const BESIDE = /^(?:until|til|till|once|because|after|before|than|instead|unless|when|if)$/;

/** Less than this names nothing. */
const LEAST = 0.5;
const MORE = 0.75;

export function whichOf(t: readonly Token[], known: readonly Known[], when: When): number[][] {
  const names = known.map(({ name }) => {
    const all = wordsIn(name);
    const isGeneral = (word: string): boolean => GENERAL.test(singular(word));
    const least = all.every(isGeneral) ? 0.7 : 0.25;
    return all.map((word, i) => ({
      word: stemOf(word),
      weight: isGeneral(word) ? least : all.length > 1 && verbAt(DOING, all, i) > 0 ? 0.7 : 1,
    }));
  });
  const shared = new Map<string, number>();
  for (const name of names)
    for (const word of new Set(name.map((one) => one.word))) shared.set(word, (shared.get(word) ?? 0) + 1);
  // "Tomorrow night" names no night shift
  const said = t.map((x, i) =>
    SMALL.test(x.w) || (PART.test(x.w) && DAYS.test(t[i - 1]?.w ?? '')) ? '' : stemOf(x.w),
  );
  const scored = names.map((name, of) => {
    const at = new Set<number>();
    let score = 0;
    for (const { word, weight } of name) {
      let [best, where] = [0, -1];
      said.forEach((one, i) => {
        const fit = one
          ? fits(one, word, KNOWN.has(t[i]!.w)) * (GENERAL.test(singular(t[i]!.w)) && weight < 0.7 ? 0.5 : 1)
          : 0;
        if (fit > best) [best, where] = [fit, i];
      });
      if (where < 0) continue;
      at.add(where);
      score += (best * weight) / Math.sqrt(shared.get(word)!);
    }
    const whole = score / (name.reduce((sum, one) => sum + one.weight, 0) || 1);
    const { day, at: hour } = known[of]!;
    if (score > 0) score += 0.3 * whole;
    if (day && score > 0 && [when.on, when.day].includes(dayNumber(day)!)) score += 0.15;
    if (hour && when.time && when.time.min % 720 === clockMinute(hour)! % 720) score += 0.4;
    return { of, at, score };
  });
  const beside = t.findIndex((x, i) => i > 0 && BESIDE.test(x.w));
  const isMain = ({ at, score }: (typeof scored)[number]): boolean =>
    score >= LEAST && [...at].some((i) => i < beside);
  const main = beside > 0 && scored.some(isMain);
  const found: number[][] = [];
  const taken = new Set<number>();
  const best = max(...scored.map(({ score }) => score));
  for (const one of scored
    .filter((one) => (main ? isMain(one) : one.score >= LEAST))
    .sort((a, b) => b.score - a.score)) {
    if (![...one.at].some((i) => !taken.has(i)) && one.at.size) continue;
    // A second thing has to be named as plainly as the first
    if ([...one.at].some((i) => taken.has(i)) || one.score < min(MORE * best, 1.15)) continue;
    const equal = scored.filter(
      (other) =>
        other !== one && Math.abs(other.score - one.score) < 0.05 && [...other.at].some((i) => one.at.has(i)),
    );
    found.push([one.of, ...equal.map(({ of }) => of)]);
    for (const i of one.at) taken.add(i);
    if (!one.at.size) break;
  }
  return found.sort((a, b) => max(...a) - max(...b));
}
