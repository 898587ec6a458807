// Learns what the pieces of a message want from the messages in `en.txt` and its neighbours, and
// writes what `heard.ts` reads with. `npm run learn-heard de nl` learns these two languages, without names all of them.
//
// The file holds people one after another: what stands in somebody's plan behind "=", and then what they said, with what each
// piece wants before it: "{done}paid the rent, {new}ring the bank tomorrow". Behind "==" stands what has to be read right.
import { spawn } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import {
  AFTER,
  BEGINS,
  COLUMNS,
  MOODS,
  pack,
  partsAt,
  plainly,
  WISHES,
  wordsHeard,
  wordsSpoken,
} from '../../server/engine/heard/heard.ts';
import { momentOf } from '../../server/engine/intent/interpret.ts';
import { Line } from '../../server/engine/intent/line.ts';
import { tokens } from '../../server/engine/intent/tokens.ts';
import { singularDay } from '../../server/engine/message/clause.ts';
import { indexOf, namesIn } from '../../server/engine/message/known-names.ts';
import type { Known } from '../../server/engine/types.ts';

const folder = import.meta.dirname;
const wanted = process.argv.slice(2);
const languages = wanted.length ? wanted : ['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'];
const language = languages.length > 1 ? '' : languages[0]!;
if (!language) {
  // Each by itself: what one language learns is nothing to the others.
  const run = (each: string) =>
    new Promise<number>((done) => {
      const child = spawn(process.execPath, [...process.execArgv, import.meta.filename, each], {
        stdio: 'inherit',
      });
      child.on('close', (status) => done(status ?? 1));
    });
  process.exit(Math.max(...(await Promise.all(languages.map(run)))));
}
const ROW = COLUMNS;
const ROUNDS = 5;
/** How fast weights move, and how fast they fade that nothing confirms. */
const [RATE, FADE] = [0.05, 1e-3];
/** So many weights are kept: those that say most, and say it often. */
const KEPT = 250_000;
/** Less than this weighs nothing. */
const LEAST = 0.15;

interface Said {
  /** How each word sounds that is only told: -1 for plainly. */
  moods: number[];
  wishes: number[];
  begins: boolean[];
  /** The parts that speak for wishes, and for a piece that begins, at each word. */
  speaks: Int32Array[];
  cuts: Int32Array[];
}

const numbers = new Map<number, number>();
const places: number[] = [];
const often: number[] = [];
const numberOf = (place: number): number => {
  let number = numbers.get(place);
  if (number === undefined) {
    number = places.push(place) - 1;
    numbers.set(place, number);
    often.push(0);
  }
  often[number]!++;
  return number;
};

const all: Said[] = [];
let known: Known[] = [];
let times = 1;
let moment = momentOf({});
for (const line of readFileSync(`${folder}/${language}.txt`, 'utf8').split('\n')) {
  if (/^==? /.test(line)) {
    times = line.startsWith('==') ? 3 : 1;
    const [now, ...things] = line.replace(/^=+ /, '').split(' | ').filter(Boolean);
    moment = momentOf({ today: '2026-10-14', nowHhmm: now, dateOrder: 'dmy' });
    known = things.map((thing) => {
      const [, sort, name = '', items] = /^(\w+): (.*?)(?: \((.*)\))?$/.exec(thing) ?? [];
      return { key: name, name, sort: sort as Known['sort'], items: items?.split(', ') ?? [] };
    });
    continue;
  }
  const marks = [...line.matchAll(/\{(\w+)\}/g)];
  const text = line.replace(/\{\w+\}/g, '');
  const t = tokens(text).map(singularDay);
  if (!t.length) continue;
  let off = 0;
  const pieces = marks.map(({ 0: mark, 1: wish, index }) => {
    const at = index - off;
    off += mark.length;
    const mood = MOODS.indexOf(wish as never);
    return { at, mood, wish: WISHES.indexOf(mood < 0 ? (wish as never) : 'talk') };
  });
  const isEnglish = language === 'en';
  const words = t.map(({ w, raw }) => (isEnglish ? w.toLowerCase() : plainly(raw)));
  const said = isEnglish
    ? wordsHeard(new Line(t), namesIn(t, known, indexOf(known)), known, moment)
    : wordsSpoken(t, known);
  const which = t.map(({ from }) =>
    Math.max(
      0,
      pieces.findLastIndex(({ at }) => at <= from),
    ),
  );
  const parts = t.map((_, i) => partsAt(said, words, i));
  const one = {
    wishes: which.map((i) => pieces[i]!.wish),
    moods: which.map((i) => pieces[i]!.mood),
    begins: which.map((piece, i) => piece !== which[i - 1]),
    speaks: parts.map(([speaks]) => Int32Array.from(speaks, numberOf)),
    cuts: parts.map(([, cuts]) => Int32Array.from(cuts, numberOf)),
  };
  for (let i = 0; i < times; i++) all.push(one);
}
const after = AFTER.map(numberOf);

let seed = 7;
const random = (): number => (seed = (seed * 48271) % 2147483647) / 2147483647;
const sumOf = (values: ArrayLike<number>): number => {
  let most = values[0]!;
  for (let i = 1; i < values.length; i++) if (values[i]! > most) most = values[i]!;
  let sum = 0;
  for (let i = 0; i < values.length; i++) sum += Math.exp(values[i]! - most);
  return most + Math.log(sum);
};

/**
 * Moves the weights of a message's parts so that the way in which people divided it becomes likelier than all others. `may`
 * tells which weights there are. What they were in the later rounds, on average, reads new messages best.
 */
function learn(from: readonly Said[], may: (weight: number) => boolean): Float64Array {
  const size = places.length * ROW;
  const [weights, moved, average] = [
    new Float64Array(size),
    new Float64Array(size).fill(1e-2),
    new Float64Array(size),
  ];
  const move = (weight: number, by: number): void => {
    if (!may(weight)) return;
    moved[weight]! += by * by;
    weights[weight]! += (RATE * by) / Math.sqrt(moved[weight]!) - RATE * FADE * weights[weight]!;
  };
  const next = (a: number, b: number): number => weights[after[a]! * ROW + b]!;
  const follow = ({ wishes, begins, speaks, cuts }: Said): void => {
    const n = wishes.length;
    const fits = speaks.map((parts) => {
      const sum = new Float64Array(BEGINS);
      for (const part of parts) for (let a = 0; a < BEGINS; a++) sum[a]! += weights[part * ROW + a]!;
      return sum;
    });
    const cut = cuts.map((parts) => parts.reduce((sum, part) => sum + weights[part * ROW + BEGINS]!, 0));
    const before = [fits[0]!.map((fit, a) => fit + next(BEGINS, a))];
    for (let i = 1; i < n; i++)
      before.push(
        fits[i]!.map((fit, a) => {
          const others = sumOf(before[i - 1]!.map((sum, b) => sum + next(b, a))) + cut[i]!;
          return fit + sumOf([before[i - 1]![a]!, others]);
        }),
      );
    const behind = Array.from({ length: n }, () => new Float64Array(BEGINS));
    for (let i = n - 2; i >= 0; i--) {
      const ahead = behind[i + 1]!.map((sum, a) => sum + fits[i + 1]![a]!);
      for (let a = 0; a < BEGINS; a++)
        behind[i]![a] = sumOf([ahead[a]!, sumOf(ahead.map((sum, b) => sum + next(a, b))) + cut[i + 1]!]);
    }
    const whole = sumOf(before[n - 1]!);
    for (let i = 0; i < n; i++) {
      for (let a = 0; a < BEGINS; a++) {
        const off = Number(a === wishes[i]) - Math.exp(before[i]![a]! + behind[i]![a]! - whole);
        if (Math.abs(off) < 1e-3) continue;
        for (const part of speaks[i]!) move(part * ROW + a, off);
        if (!i) move(after[BEGINS]! * ROW + a, off);
      }
      if (!i) continue;
      let likely = 0;
      for (let b = 0; b < BEGINS; b++)
        for (let a = 0; a < BEGINS; a++) {
          const way = before[i - 1]![b]! + next(b, a) + cut[i]! + fits[i]![a]! + behind[i]![a]! - whole;
          const is = begins[i]! && b === wishes[i - 1] && a === wishes[i];
          likely += Math.exp(way);
          const off = Number(is) - Math.exp(way);
          if (Math.abs(off) > 1e-3) move(after[b]! * ROW + a, off);
        }
      const off = Number(begins[i]!) - likely;
      if (Math.abs(off) > 1e-3) for (const part of cuts[i]!) move(part * ROW + BEGINS, off);
    }
  };
  const row = [...from];
  for (let round = 0; round < ROUNDS; round++) {
    for (let i = row.length - 1; i > 0; i--) {
      const j = Math.floor(random() * (i + 1));
      [row[i], row[j]] = [row[j]!, row[i]!];
    }
    for (const said of row) follow(said);
    if (round) for (let i = 0; i < size; i++) average[i]! += weights[i]! / (ROUNDS - 1);
  }
  return average;
}

const first = learn(all, (weight) => often[Math.floor(weight / ROW)]! > 1);
const worth = first.map((weight, i) => Math.abs(weight) * Math.sqrt(often[Math.floor(i / ROW)]!));
const least = worth.slice().sort()[Math.max(0, worth.length - KEPT)]!;
const rows = new Set(after);
const kept = learn(all, (weight) => worth[weight]! > least || rows.has(Math.floor(weight / ROW)));
/** What is only told is weighed once more by how it sounds. */
function learnMoods(weights: Float64Array): void {
  const talk = WISHES.indexOf('talk');
  const moved = new Float64Array(weights.length).fill(1e-2);
  const told = all.flatMap(({ wishes, moods, begins, speaks }) =>
    wishes.flatMap((wish, i) => {
      if (wish !== talk || !begins[i]) return [];
      const next = begins.findIndex((begin, j) => j > i && begin);
      return [
        { mood: moods[i]!, parts: speaks.slice(i, next < 0 ? undefined : next).flatMap((one) => [...one]) },
      ];
    }),
  );
  for (let round = 0; round < ROUNDS; round++)
    for (const { mood, parts } of told)
      MOODS.forEach((_, i) => {
        const column = BEGINS + 1 + i;
        const sum = parts.reduce((all, part) => all + weights[part * ROW + column]!, 0);
        const off = Number(mood === i) - 1 / (1 + Math.exp(-sum));
        for (const part of parts) {
          const weight = part * ROW + column;
          moved[weight]! += off * off;
          weights[weight]! += (RATE * off) / Math.sqrt(moved[weight]!) - RATE * FADE * weights[weight]!;
        }
      });
  // What says next to nothing isn't kept, and neither are parts that were heard once.
  for (let weight = 0; weight < weights.length; weight++)
    if (weight % ROW > BEGINS && (often[Math.floor(weight / ROW)]! < 2 || Math.abs(weights[weight]!) < LEAST))
      weights[weight] = 0;
}
learnMoods(kept);
const packed = pack(new Map(places.map((place, i) => [place, kept.subarray(i * ROW, (i + 1) * ROW)])));
writeFileSync(
  `${folder}/weights.${language}.ts`,
  `// Written by \`npm run learn-heard\`: change the messages, not this.\nexport const HEARD =\n  '${packed}';\n`,
);
console.log(`${language}: learned from ${all.length} messages, ${Math.round(packed.length / 1024)} KB`);
