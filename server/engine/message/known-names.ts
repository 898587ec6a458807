// Which things of the plan a text names, also cut short, by another word, or with a slip of the pen.

import { is, KNOWN, phraseAt, singular, verbAt } from '../intent/phrases.ts';
import { isDid } from '../intent/telling.ts';
import { lastMade, remembered, type Token } from '../intent/tokens.ts';
import { ATTENDED, DOING, EXAMS, NOT_THERE } from '../intent/vocabulary.en.ts';
import { DAY, TELLING } from '../intent/words.en.ts';
import type { Known } from '../types.ts';
import { max } from '../values.ts';
import { IDLE, SENSES } from './clause.ts';
import { aliasOf, GENERAL, isNear, SMALL, wordsOfName } from './which.ts';

/** Behind the name, these belong to it. */
const THING = 'up|things?|stuff|task|appointment|session|bit|reminder';
/** "The washing machine", "it runs out": behind a name, these make something else of it. */
const OTHER = 'machine|basket|powder|office|man|hw|homework|out|into|low|late|club|partner|kit';
/** What a name may be called without becoming another's. */
const CALLED = '\\w+ing|food|stupid|damn|bloody|fucking|big|long|new|usual|weekly|online|:';

interface Word {
  of: number;
  weak: boolean;
  /** It is what one does with the thing. */
  verb: boolean;
}
type Index = Map<string, Word[]>;

/** The words of a name, and which of them are too weak to stand for it; all of them where nothing is said. */
const namedBy = remembered((name): { key: string; verb: boolean; general: boolean; weak?: boolean }[] => {
  const said = wordsOfName(name);
  const verb = said.length > 1 ? verbAt(DOING, said, 0) : 0;
  const isPlain = (word: string, i: number): boolean => i < verb || GENERAL.test(word);
  const isVerb = (word: string, i: number): boolean =>
    isPlain(word, i) || (i > 0 && verbAt(DOING, [word], 0) > 0);
  // "Pay rent" has a name all the same, and "Run 10 km" nothing but its verb.
  const isWeak = said.length < 2 ? () => false : [isVerb, isPlain].find((weak) => !said.every(weak));
  return said.map((word, i) => ({
    key: aliasOf(word),
    verb: i < verb,
    general: GENERAL.test(word),
    weak: isWeak?.(word, i),
  }));
});

const indexOf = lastMade((known: readonly Known[]): Index => {
  const index: Index = new Map();
  known.forEach(({ name, sort }, of) => {
    for (const { key, verb, general, weak = sort !== 'goal' || general } of namedBy(name)) {
      const word = { of, verb, weak };
      const those = index.get(key);
      if (those) those.push(word);
      else index.set(key, [word]);
    }
  });
  return index;
});

const wordsLike = (word: string, index: Index): readonly Word[] => {
  const key = aliasOf(word);
  const exact = index.get(key);
  if (exact || key.length < 3 || /\d/.test(key) || IDLE.has(word)) return exact ?? [];
  const isWord = KNOWN.has(word) || KNOWN.has(key);
  const found: Word[] = [];
  index.forEach((words, other) => {
    if (
      // "stats"
      (other.length > key.length + 2 && other.startsWith(key)) ||
      (!isWord && other[0] === key[0] && isNear(key, other))
    )
      found.push(...words);
  });
  return found;
};

export interface Named {
  from: number;
  to: number;
  of: number[];
  /** By more than a word of its name. */
  whole?: boolean;
  /** It takes place every week. */
  week?: boolean;
}

/** As people write it. */
const ONE = new RegExp(`^${DAY}s?$`);
export const isDay = (word: string): boolean => ONE.test(word);

/** "The lecture": whatever takes place every week. */
const ANY = 'lecture|class|classe|seminar|lesson|tutorial|lab|uni|shift|working';

export const namesIn = (t: readonly Token[], known: readonly Known[]): Named[] => {
  const index = indexOf(known);
  const found: Named[] = [];
  const like = t.map(({ w }) => wordsLike(w, index));
  for (let i = 0; i < t.length; i++) {
    // "Shift Friday's gym to Sunday"
    if (t[i]!.w === 'shift' && (is(t[i + 1]?.w, 'the|my') || isDay(t[i + 1]?.w ?? ''))) continue;
    const said = new Map<number, number>();
    const strong = new Set<number>();
    let to = i;
    for (let j = i; j < t.length && j < to + 3; j++) {
      const next = like[j]!.filter(({ of }) => j === i || said.has(of));
      if (next.length) {
        const left = new Set(next.map(({ of }) => of));
        for (const of of said.keys()) if (!left.has(of)) said.delete(of);
        for (const { of, weak, verb } of next) {
          // "the trains" can be no verb
          if (!weak || (!verb && /[^s]s$/.test(t[j]!.w) && !GENERAL.test(t[j]!.w.slice(0, -1))))
            strong.add(of);
          said.set(of, (said.get(of) ?? 0) + 1);
        }
        to = j + 1;
      } else if (j === i) break;
      else if (!SMALL.test(t[j]!.w)) break;
    }
    const all = [...said.keys()];
    const whole = all.filter((of) => said.get(of)! >= wordsOfName(known[of]!.name).length);
    // "the call" is one that takes place
    const before = t[i - 1];
    const led = is(before?.w, "the|my|our|all|every|'s") || isDay(before?.w ?? '');
    const dated = isDay(t[to + +is(t[to]?.w, 'on|this|next')]?.w ?? '');
    const told = is(t[to]?.w, 'is|starts|ends|wants|needs');
    const event = all.filter(
      (of) => (led && known[of]!.sort === 'event') || ((led || dated || told) && known[of]!.sort === 'week'),
    );
    const any =
      !all.length &&
      (led || (t[i]!.w === 'working' && t.slice(max(0, i - 3), i + 3).some((x) => isDay(x.w)))) &&
      is(singular(t[i]!.w), ANY)
        ? known.flatMap((one, k) => (one.sort === 'week' ? [k] : []))
        : [];
    if (any.length) to = i + 1;
    const meant = [whole, all.filter((one) => strong.has(one)), event, any].find((some) => some.length) ?? [];
    // "The exam" is not "Exam: problem sets"
    const wholes = new Set(meant.map((one) => `${known[one]!.name}:`));
    const of = meant.filter((one) => !wholes.has(known[one]!.name.replace(/:.*/, ':')));
    const first = known[of[0]!];
    if (!first) continue;
    // "Essay for statistics" is neither the other essay nor the lecture, and "notes for the seminar" are notes
    const on = i - 1 - +is(before?.w, 'the|my|our');
    if (is(t[on]?.w, 'for|about')) {
      const last = found.at(-1);
      const part = last?.to === on && !last.whole;
      if (part) found.pop();
      if (part || phraseAt(NOT_THERE, [t[on - 1]?.w ?? ''], 0)) continue;
    }
    // "Council tax", "the history essay, "gym membership" are other things than those whose words they hold.
    // "Chapters 5 to 8" are not chapter 4
    const [number, its] = [t[to]?.w ?? '', first.name].map((text) => /^\d+$|\d+$/.exec(text)?.[0]);
    if (number && its && number !== its) continue;
    const behind = t.slice(to, to + 5).map((x) => x.w);
    const own =
      before?.kind !== 'word' ||
      is(before.w, '[ap]m|min|hours?') ||
      IDLE.has(before.w) ||
      SENSES.has(before.w) ||
      TELLING.has(before.w) ||
      is(before.w, CALLED) ||
      found.at(-1)?.to === i ||
      verbAt(DOING, [before.w], 0) > 0 ||
      isDid(before.w) ||
      isDay(before.w);
    // "Spanish class" is neither the homework nor the wish to learn it
    const held = !/task|goal/.test(first.sort);
    const other =
      is(behind[0], OTHER) ||
      phraseAt(EXAMS, behind, 0) > 0 ||
      (phraseAt(NOT_THERE, behind, 0) > 0 && !is(behind[0]!, THING)) ||
      (phraseAt(NOT_THERE, behind, 1) > 0 && !IDLE.has(behind[0]!)) ||
      (!held && phraseAt(ATTENDED, behind, 0) > 0);
    // "Mum's pottery" is no call to her; "rent's paid" is about the rent
    const next = /'s$/.test(t[to - 1]!.raw) ? behind[0] : undefined;
    const owns = next && !IDLE.has(next) && !SENSES.has(next) && !/(ed|ing|en)$/.test(next);
    // "Dinner with my parents" is not the one with Ana
    const company = behind.indexOf('with') + 1;
    const who = company + +is(behind[company], 'the|my|our');
    const withOther =
      company &&
      / with /.test(first.name) &&
      !IDLE.has(behind[who]!) &&
      !like[to + who]?.some((one) => one.of === of[0]);
    if (!whole.length && (!own || other || owns || withOther)) continue;
    if (whole.length && other && (to - i < 2 || first.sort === 'week')) continue;
    // "The statistics lecture" may be called Statistics
    while (is(t[to]?.w, THING) || (held && phraseAt(ATTENDED, [t[to]?.w ?? ''], 0))) to++;
    let from = i;
    while (is(t[from - 1]?.w, 'thank|you|food')) from--;
    found.push({ from, to, of, whole: whole.length > 0, week: first.sort === 'week' });
    i = to - 1;
  }
  return found;
};
