// Learns how danger sounds from the sentences in `said.txt`, and writes what `crisis-weigh.ts` weighs
// with. It first says how well it judges sentences that it has not learned from.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { crisisKind } from '../../server/base/crisis.ts';
import {
  clauses,
  DOUBT,
  HEARD,
  pack,
  stepOf,
  stretches,
  sum,
  unpack,
  WEIGHED,
} from '../../server/base/crisis-weigh.ts';

const here = import.meta.dirname;
const ROUNDS = 6;
const [NUDGE, PATIENCE] = [0.3, 20];
/** So many steps a weight can be kept in. One that went further would be slow to come back. */
const KEPT = 3.4;
/** A cry that is missed costs more than help that nobody needed. */
const COST = 2;
/** Tolvek's own words teach less than what people said. */
const OWN = 0.1;
/**
 * People say several things at once. So that a long story doesn't sound like danger for its length, and a cry is heard in
 * the middle of one, so many pairs of sentences are learned as well: two ordinary ones, and a dangerous one beside another.
 * Of ordinary ones the clauses are learned, too: each of them has to be harmless by itself.
 */
const [PAIRS, CRIES] = [60_000, 40_000];
/** Who is in danger types in a hurry. Each cry is learned with slips as well, and so many ordinary sentences. */
const SLIPS = 50_000;
/** How fast weights move, and how fast they fade that nothing confirms. */
const [RATE, FADE] = [0.2, 1e-3];

interface Line {
  text: string;
  parts: Int32Array;
  danger: boolean;
  /** Tolvek's own words. They teach, but nothing is bent to fit them. */
  own?: boolean;
}

const [danger = [], ordinary = []] = readFileSync(`${here}/said.txt`, 'utf8')
  .split('\n\n')
  .map((list) => list.split('\n').filter((line) => line && !line.startsWith('#')));

/**
 * What Tolvek says itself sounds like what people write into it, and is no danger, but for what it says about danger. What
 * it offers to be sent or done (`offered`) comes back word for word.
 */
const OF_DANGER = /crisis|sos|concern|safe|report/i;
const OFFERED = /seed|routineTpl|challenge|convo|example|\.ex\.|talkAlone/;
const QUOTED = /[„“«"]([^„“”«»"]{6,})[”“»"]/g;
const SHORT = 80;

const offered = new Set<string>();
const told = new Set<string>();
function listen(words: unknown, key = ''): void {
  if (typeof words !== 'string') {
    for (const [name, inner] of Object.entries(words as object)) listen(inner, `${key}.${name}`);
    return;
  }
  if (OF_DANGER.test(key)) return;
  const texts = [...words.matchAll(QUOTED)].map((found) => found[1] as string);
  if (words.length <= SHORT || OFFERED.test(key)) texts.push(words);
  for (const text of texts) if (!text.includes('{')) (OFFERED.test(key) ? offered : told).add(text);
}
const locales = resolve(import.meta.dirname, '../../web/locales');
for (const name of readdirSync(locales))
  if (/^[a-z]{2}\.json$/.test(name)) listen(JSON.parse(readFileSync(`${locales}/${name}`, 'utf8')));

/** What people tell their plan is ordinary, but for what sounds like danger as it is. */
const everyday = new Set<string>();
for (const reader of ['heard', 'whole'])
  for (const name of readdirSync(resolve(here, '..', reader))) {
    if (!name.endsWith('.txt')) continue;
    for (const row of readFileSync(resolve(here, '..', reader, name), 'utf8').split('\n')) {
      if (/^==? /.test(row)) continue;
      const said = row.replace(/^=?[\w-]+\||\{\w+\}/g, '');
      if (said && !crisisKind(said)) everyday.add(said);
    }
  }

const line = (is: boolean) => (text: string) => ({
  text,
  parts: Int32Array.from(new Set(stretches(text).flat())),
  danger: is,
});
const lines: Line[] = [
  ...danger.map(line(true)),
  ...[...ordinary, ...offered, ...everyday].map(line(false)),
  ...[...told].map((text) => ({ ...line(false)(text), own: true })),
];

let seed = 5;
function random(): number {
  seed = (seed * 48271) % 2147483647;
  return seed / 2147483647;
}

function shuffle<T>(row: T[]): void {
  for (let i = row.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [row[i], row[j]] = [row[j]!, row[i]!];
  }
}

/**
 * Each sentence that is judged wrongly, or barely, moves the weights of its parts a little, and those that moved often move
 * less. What they were in the later rounds, on average, judges new sentences best.
 */
function learn(from: readonly Line[]): Float64Array {
  const weights = new Float64Array(WEIGHED);
  const moved = new Float64Array(WEIGHED).fill(1e-4);
  const average = new Float64Array(WEIGHED);
  const row = [...from];
  for (let round = 0; round < ROUNDS; round++) {
    shuffle(row);
    for (const { parts, danger: is, own } of row) {
      const off = Number(is) - 1 / (1 + Math.exp(-sum(parts, weights)));
      const by = (is ? off * COST : own ? off * OWN : off) / Math.sqrt(parts.length);
      for (const part of parts) {
        const step = by - FADE * weights[part]!;
        moved[part]! += step * step;
        weights[part]! += (RATE * step) / Math.sqrt(moved[part]!);
      }
    }
    if (round >= ROUNDS / 2) for (let i = 0; i < WEIGHED; i++) average[i]! += weights[i]!;
  }
  return average;
}

/** Two letters change places, or one is left out or typed twice. */
function slipped(text: string): string {
  const words = text.split(' ');
  for (let times = random() < 0.5 ? 1 : 2; times; times--) {
    const at = Math.floor(random() * words.length);
    const word = words[at]!;
    if (word.length < 3) continue;
    const i = Math.floor(random() * (word.length - 1));
    const how = random();
    const [before, letter, next, after] = [word.slice(0, i), word[i]!, word[i + 1]!, word.slice(i + 2)];
    if (how < 0.5) words[at] = before + next + letter + after;
    else words[at] = before + letter + (how < 0.8 ? after : letter + next + after);
  }
  return words.join(' ');
}

function mixed(from: readonly Line[]): Line[] {
  const said = from.filter(({ own }) => !own);
  const [cries, others] = [said.filter((x) => x.danger), said.filter((x) => !x.danger)];
  const one = (row: readonly Line[]) => row[Math.floor(random() * row.length)]!.text;
  const two = (first: string, second: string) => `${first}${random() < 0.5 ? ',' : '.'} ${second}`;
  const beside = () => (random() < 0.5 ? two(one(cries), one(others)) : two(one(others), one(cries)));
  return [
    ...others.flatMap(({ text }) => clauses(text).filter((clause) => clause !== text)).map(line(false)),
    ...Array.from({ length: PAIRS }, () => line(false)(two(one(others), one(others)))),
    ...Array.from({ length: CRIES }, () => line(true)(beside())),
    ...cries.map(({ text }) => line(true)(slipped(text))),
    ...Array.from({ length: SLIPS }, () => line(false)(slipped(one(others)))),
  ];
}

function learnAll(from: readonly Line[]): string {
  const weights = learn([...from, ...mixed(from)]);
  // What is known should be judged rightly: for the last few a little more or less weight on their own parts is enough.
  // The step stays as it is meanwhile: with another one, thousands of weights would be rounded the other way.
  const step = stepOf(weights);
  const often = new Float64Array(WEIGHED);
  for (const { parts } of from) for (const part of parts) often[part]!++;
  for (let times = 0; ; times++) {
    const packed = pack(weights, step);
    const kept = unpack(packed);
    const wrong = from.filter(({ parts, danger: is, own }) => {
      const sounds = sum(parts, kept);
      return !own && (is ? sounds <= HEARD : sounds > HEARD - DOUBT);
    });
    const done = times > PATIENCE && !wrong.some((x) => x.danger);
    if (!wrong.length || done || times > 5 * PATIENCE) return packed;
    for (const { parts, danger: is } of wrong)
      for (const part of parts) {
        const moved = weights[part]! + (is ? NUDGE : -NUDGE / 2) / Math.sqrt(often[part]!);
        weights[part] = Math.max(-KEPT * step, Math.min(KEPT * step, moved));
      }
  }
}

const FOLDS = 5;
let [missed, caught] = [0, 0];
const few = process.argv.includes('--quick') ? 0 : FOLDS;
for (let fold = 0; fold < few; fold++) {
  const weights = unpack(learnAll(lines.filter((_, i) => i % FOLDS !== fold)));
  for (const { parts, danger: is } of lines.filter((x, i) => !x.own && i % FOLDS === fold)) {
    const heard = sum(parts, weights) > HEARD - DOUBT;
    if (is && !heard) missed++;
    if (!is && heard) caught++;
  }
}
const share = (n: number, of: number) => `${((100 * n) / of).toFixed(1)} %`;
if (few)
  console.log(
    `Of sentences not learned from: ${share(missed, danger.length)} of danger missed, ${share(caught, ordinary.length)} of the others caught`,
  );

const packed = learnAll(lines);
writeFileSync(
  `${here}/weights.ts`,
  `// Written by \`npm run learn\`: change the sentences, not this.\nexport const WEIGHTS =\n  '${packed}';\n`,
);
console.log(`Learned from ${lines.length} sentences: ${Math.round(packed.length / 1024)} KB`);
