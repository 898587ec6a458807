// Learns what whole messages amount to from those in `en.txt` and its neighbours, each with its
// sense before it: "off|taking friday off". What people said about single things of their plans (`../heard`) is none of
// these. It first says how well it sorts messages that it has not learned from.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { pack, wordsSpoken } from '../../server/engine/heard/heard.ts';
import {
  NAMES,
  partsOfWhole,
  type Sense,
  SURE,
  turned,
  wordsOfWhole,
} from '../../server/engine/heard/whole.ts';
import { momentOf } from '../../server/engine/intent/interpret.ts';
import { Line } from '../../server/engine/intent/line.ts';
import { tokens } from '../../server/engine/intent/tokens.ts';
import { inAnyLanguage } from '../../server/engine/speech/index.ts';
import type { Known } from '../../server/engine/types.ts';

const folder = import.meta.dirname;
const ROUNDS = 6;
/** How fast weights move, and how fast they fade that nothing confirms. */
const [RATE, FADE] = [0.1, 1e-3];
/** So many are kept: those that say most, and say it often. */
const KEPT = 250_000;
/** One in so many is asked before it is learned from. */
const ASKED = 8;
/** What has to be read right ("=off|...") is heard so many times. */
const PROMISED = 12;
const NAMED = 3;
/** And heard so surely in the end. */
const HELD = 0.85;
const HOLD = 0.03;
/** So many messages about single things are heard beside one that is sorted. */
const OTHERS = 3000;
const SINGLE = /\{(?:new|done|some|put|notnow|gone|due|size|next|got|keep)\}/;
const WHOLE = /\{(?!new|done|some|put|notnow|gone|due|size|next|got|keep)\w+\}/;

interface Said {
  text: string;
  language: string;
  sense: number;
  parts: Int32Array;
  isPromised: boolean;
}
const m = momentOf({ today: '2026-10-14', nowHhmm: '10:15', dateOrder: 'dmy' });
const numbers = new Map<number, number>();
const often: number[] = [];
const numberOf = (place: number): number => {
  let number = numbers.get(place);
  if (number === undefined) {
    number = numbers.size;
    numbers.set(place, number);
    often.push(0);
  }
  often[number]!++;
  return number;
};
const inEnglish = (text: string, language: string): string => {
  let english = text;
  if (language !== 'en')
    inAnyLanguage((said: string, _: unknown) => {
      english = said;
    })(text, { locale: language });
  return english;
};

const all: Said[] = [];
for (const name of readdirSync(folder)) {
  const language = /^(\w\w)\.txt$/.exec(name)?.[1];
  if (!language) continue;
  const sorted = readFileSync(`${folder}/${name}`, 'utf8').split('\n').filter(Boolean);
  /** What stands in people's plans, and what they said of single things of theirs. */
  const plans: Known[][] = [];
  const told: [text: string, plan: Known[]][] = [];
  /** The same as a part of what was said. */
  const pieces: typeof told = [];
  for (const line of readFileSync(resolve(folder, `../heard/${language}.txt`), 'utf8').split('\n'))
    if (/^==? /.test(line))
      plans.push(
        line.split(' | ').flatMap((thing) => {
          const [, sort, name = ''] = /^(\w+): (.*?)(?: \(.*\))?$/.exec(thing) ?? [];
          return sort ? [{ key: name, name, sort: sort as Known['sort'] }] : [];
        }),
      );
    else {
      if (SINGLE.test(line) && !WHOLE.test(line)) told.push([line.replace(/\{\w+\}/g, ''), plans.at(-1)!]);
      const all = line.split(/(?=\{)/);
      if (all.length > 1)
        for (const piece of all)
          if (SINGLE.test(piece)) pieces.push([piece.replace(/\{\w+\}|[\s,.;]+$/g, ''), plans.at(-1)!]);
    }
  const add = (sense: Sense, text: string, plan: readonly Known[], isPromised = false): void => {
    const words = wordsOfWhole(new Line(tokens(inEnglish(text, language))), m);
    const parts = partsOfWhole(words, wordsSpoken(tokens(text), plan), language);
    all.push({
      text,
      language,
      sense: NAMES.indexOf(turned(sense, words, language)),
      parts: Int32Array.from(parts, numberOf),
      isPromised,
    });
  };
  // Whoever says it has a plan as well.
  for (const [i, line] of sorted.entries()) {
    const cut = line.indexOf('|');
    const isPromised = line.startsWith('=');
    const sense = line.slice(Number(isPromised), cut) as Sense;
    if (!NAMES.includes(sense)) throw new Error(`${name}: no such sense: ${line}`);
    const text = line.slice(cut + 1);
    for (let times = isPromised ? PROMISED : 1; times--; )
      add(sense, text, plans[(i + times) % plans.length]!, isPromised);
    // Also where something stands in the plan that it names: "shift until 8 today"
    if (isPromised && sense !== '-')
      for (const plan of plans
        .filter((plan) => wordsSpoken(tokens(text), plan).some((word) => word.startsWith('<')))
        .slice(0, NAMED))
        add(sense, text, plan, true);
  }
  for (const of of [told, pieces]) {
    const step = Math.max(1, Math.floor(of.length / OTHERS));
    for (const [i, one] of of.entries()) if (i % step === 0) add('-', ...one);
  }
}

let seed = 7;
const random = (): number => (seed = (seed * 48271) % 2147483647) / 2147483647;
const COLUMNS = NAMES.length;
const sumsOf = (weights: Float64Array, { parts }: Said): Float64Array => {
  const sums = new Float64Array(COLUMNS);
  for (const part of parts) for (let a = 0; a < COLUMNS; a++) sums[a]! += weights[part * COLUMNS + a]!;
  const most = sums.reduce((a, b) => Math.max(a, b));
  const likely = sums.map((sum) => Math.exp(sum - most));
  const whole = likely.reduce((a, b) => a + b, 0);
  return likely.map((one) => one / whole);
};

function learn(from: readonly Said[], may: (weight: number) => boolean): Float64Array {
  const size = numbers.size * COLUMNS;
  const [weights, moved, average] = [
    new Float64Array(size),
    new Float64Array(size).fill(1e-2),
    new Float64Array(size),
  ];
  const row = [...from];
  for (let round = 0; round < ROUNDS; round++) {
    for (let i = row.length - 1; i > 0; i--) {
      const j = Math.floor(random() * (i + 1));
      [row[i], row[j]] = [row[j]!, row[i]!];
    }
    for (const said of row) {
      const likely = sumsOf(weights, said);
      for (let a = 0; a < COLUMNS; a++) {
        const off = Number(a === said.sense) - likely[a]!;
        if (Math.abs(off) < 1e-3) continue;
        for (const part of said.parts) {
          const weight = part * COLUMNS + a;
          if (!may(weight)) continue;
          moved[weight]! += off * off;
          weights[weight]! += (RATE * off) / Math.sqrt(moved[weight]!) - RATE * FADE * weights[weight]!;
        }
      }
    }
    if (round) for (let i = 0; i < size; i++) average[i]! += weights[i]! / (ROUNDS - 1);
  }
  return average;
}
const isHeard = (weight: number): boolean => often[Math.floor(weight / COLUMNS)]! > 1;

const asked = all.filter((_, i) => i % ASKED === 0);
const first = learn(
  all.filter((_, i) => i % ASKED),
  isHeard,
);
const judged = asked.map((said) => {
  const likely = sumsOf(first, said);
  const sure = likely.reduce((a, b) => Math.max(a, b));
  return { ...said, sure, heard: likely.indexOf(sure) };
});
for (const language of new Set(judged.map((said) => said.language))) {
  const own = judged.filter((said) => said.language === language);
  const is = own.filter(({ sense }) => sense);
  const said = [0.8, SURE, 0.5].map((least) => {
    const taken = own.filter(({ sure, heard }) => heard && sure > least);
    const right = taken.filter(({ sense, heard }) => sense === heard).length;
    const caught = taken.filter(({ sense }) => !sense).length;
    return `${least}: ${right} right, ${taken.length - right - caught} wrong, ${caught} of ${own.length - is.length} others`;
  });
  console.log(`${language}, of ${is.length}: ${said.join('; ')}`);
}
if (process.argv.includes('--show'))
  for (const { language, text, sense, heard, sure } of judged)
    if (sense !== heard)
      console.log(`${language} ${NAMES[sense]} -> ${NAMES[heard]} ${sure.toFixed(2)}: ${text}`);

const whole = learn(all, isHeard);
const worth = whole.map((weight, i) => Math.abs(weight) * Math.sqrt(often[Math.floor(i / COLUMNS)]!));
const least = worth.slice().sort()[Math.max(0, worth.length - KEPT)]!;
const kept = learn(all, (weight) => isHeard(weight) && worth[weight]! > least);
/** What was promised is held: where other messages outweigh it, its own parts move until it is heard surely. */
const promised = all.filter(({ isPromised }) => isPromised);
let unsure = promised;
for (let round = 0; unsure.length && round < 100; round++) {
  unsure = promised.filter((said) => {
    const likely = sumsOf(kept, said);
    if (likely[said.sense]! > HELD) return false;
    for (const part of said.parts)
      for (let a = 0; a < COLUMNS; a++)
        kept[part * COLUMNS + a]! += HOLD * (Number(a === said.sense) - likely[a]!);
    return true;
  });
}
for (const text of new Set(unsure.map(({ text }) => text))) console.log(`still unsure: ${text}`);
const packed = pack(
  new Map([...numbers].map(([place, i]) => [place, kept.subarray(i * COLUMNS, (i + 1) * COLUMNS)])),
);
writeFileSync(
  `${folder}/weights.ts`,
  `// Written by \`npm run learn-whole\`: change the messages, not this.\nexport const WHOLE =\n  '${packed}';\n`,
);
console.log(`learned from ${all.length} messages, ${Math.round(packed.length / 1024)} KB`);
