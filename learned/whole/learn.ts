// Learns what whole messages amount to, each with its sense before it: "off|taking friday off". What people said about single
// things of their plans (`../heard`) is none of these. What has to be read right begins with "=".
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { LIKELY, wordsSpoken } from '../../server/engine/heard/heard.ts';
import {
  NAMES,
  partsOfWhole,
  type Sense,
  senseOf,
  turned,
  wordsOfWhole,
} from '../../server/engine/heard/whole.ts';
import { momentOf } from '../../server/engine/intent/interpret.ts';
import { Line } from '../../server/engine/intent/line.ts';
import { tokens } from '../../server/engine/intent/tokens.ts';
import { inAnyLanguage } from '../../server/engine/speech/index.ts';
import type { Known } from '../../server/engine/types.ts';
import type { Lesson } from '../lesson.ts';
import { Weights } from '../packing.ts';
import { Parts, packed, percent } from '../parts.ts';

const COLUMNS = NAMES.length;
/** What has to be read right is heard so many times, also where something stands in the plan that it names. */
const PROMISED = 12;
const NAMED = 3;
/** And so surely in the end. */
const HELD = 0.85;
const HOLD = 0.03;
/** So many messages about single things are heard beside those that are sorted. */
const OTHERS = 3000;
const SINGLE = /\{(?:new|done|some|put|notnow|gone|due|size|next|got|keep)\}/;
const WHOLE = /\{(?!new|done|some|put|notnow|gone|due|size|next|got|keep)\w+\}/;

interface Said {
  text: string;
  sense: number;
  /** As numbers of the lesson, and as the reader has them. */
  parts: Int32Array;
  places: number[];
  isPromised: boolean;
}

const inEnglish = (text: string, language: string): string => {
  let english = text;
  if (language !== 'en')
    inAnyLanguage((said: string, _: unknown) => {
      english = said;
    })(text, { locale: language });
  return english;
};

const parts = new Parts(COLUMNS);

function read(): Said[] {
  const m = momentOf({ today: '2026-10-14', nowHhmm: '10:15', dateOrder: 'dmy' });
  const all: Said[] = [];
  for (const language of ['de', 'en', 'es', 'fr', 'it', 'nl', 'pl']) {
    const linesOf = (folder: string): string[] =>
      readFileSync(join(import.meta.dirname, folder, `${language}.txt`), 'utf8')
        .split('\n')
        .filter(Boolean);
    /** What stands in people's plans, what they said of single things of theirs, and the same as a part of what was said. */
    const plans: Known[][] = [];
    const told: [text: string, plan: Known[]][] = [];
    const pieces: typeof told = [];
    for (const line of linesOf('../heard')) {
      if (/^==? /.test(line)) {
        plans.push(
          line.split(' | ').flatMap((thing) => {
            const [, sort, name = ''] = /^(\w+): (.*?)(?: \(.*\))?$/.exec(thing) ?? [];
            return sort ? [{ key: name, name, sort: sort as Known['sort'] }] : [];
          }),
        );
        continue;
      }
      if (SINGLE.test(line) && !WHOLE.test(line)) told.push([line.replace(/\{\w+\}/g, ''), plans.at(-1)!]);
      const each = line.split(/(?=\{)/);
      if (each.length > 1)
        for (const piece of each)
          if (SINGLE.test(piece)) pieces.push([piece.replace(/\{\w+\}|[\s,.;]+$/g, ''), plans.at(-1)!]);
    }
    const add = (sense: Sense, text: string, plan: readonly Known[], isPromised = false): void => {
      const words = wordsOfWhole(new Line(tokens(inEnglish(text, language))), m);
      const places = partsOfWhole(words, wordsSpoken(tokens(text), plan), language);
      all.push({
        text,
        sense: NAMES.indexOf(turned(sense, words, language)),
        parts: Int32Array.from(places, parts.numberOf),
        places,
        isPromised,
      });
    };
    // Whoever says it has a plan as well.
    for (const [i, line] of linesOf('.').entries()) {
      const cut = line.indexOf('|');
      const isPromised = line.startsWith('=');
      const sense = line.slice(Number(isPromised), cut) as Sense;
      if (!NAMES.includes(sense)) throw new Error(`${language}: no such sense: ${line}`);
      const text = line.slice(cut + 1);
      for (let times = isPromised ? PROMISED : 1; times--; )
        add(sense, text, plans[(i + times) % plans.length]!, isPromised);
      // "Shift until 8 today"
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
  parts.settle();
  for (const one of all) one.parts = parts.heard(one.parts);
  return all;
}

function likelyOf(weights: Float32Array, { parts }: Said): Float64Array {
  const sums = new Float64Array(COLUMNS);
  for (const part of parts) for (let a = 0; a < COLUMNS; a++) sums[a]! += weights[part * COLUMNS + a]!;
  const most = sums.reduce((a, b) => Math.max(a, b));
  const likely = sums.map((sum) => Math.exp(sum - most));
  const whole = likely.reduce((a, b) => a + b, 0);
  return likely.map((one) => one / whole);
}

/** What was promised is held: where other messages outweigh it, its own parts move until it is heard surely. */
function hold(weights: Float32Array, from: readonly Said[]): void {
  const promised = from.filter(({ isPromised }) => isPromised);
  let unsure = promised;
  for (let round = 0; unsure.length && round < 100; round++) {
    unsure = promised.filter((said) => {
      const likely = likelyOf(weights, said);
      if (likely[said.sense]! > HELD) return false;
      for (const part of said.parts)
        for (let a = 0; a < COLUMNS; a++)
          weights[part * COLUMNS + a]! += HOLD * (Number(a === said.sense) - likely[a]!);
      return true;
    });
  }
  for (const text of new Set(unsure.map(({ text }) => text))) console.log(`still unsure: ${text}`);
}

export const lesson: Lesson<Said> = {
  pace: { rounds: 6, settled: 1, rate: 0.1, fade: 1e-3, moved: 1e-2 },
  read: () => ({ all: read(), size: parts.size }),
  textOf: ({ text, isPromised }) => (isPromised ? undefined : text),
  follow(said, slate) {
    const likely = likelyOf(slate.weights, said);
    for (let a = 0; a < COLUMNS; a++) {
      const off = Number(a === said.sense) - likely[a]!;
      if (Math.abs(off) > 1e-3) for (const part of said.parts) slate.move(part * COLUMNS + a, off);
    }
  },
  kept: { most: 250_000, often: parts.often },
  pack(weights, from) {
    hold(weights, from);
    return packed(parts, weights);
  },
  judge(kept, aside) {
    const weights = new Weights(kept, COLUMNS);
    let [right, wrong, caught, all] = [0, 0, 0, 0];
    for (const { places, sense } of aside) {
      if (sense) all++;
      const [heard, sure] = senseOf(places, weights);
      if (heard === '-' || sure <= LIKELY) continue;
      if (NAMES[sense] === heard) right++;
      else if (sense) wrong++;
      else caught++;
    }
    return `${percent(right, all)} heard, ${percent(wrong, all)} as something else, ${percent(caught, aside.length - all)} of the others caught`;
  },
};
