// Learns how danger sounds from the sentences in `server/base/crisis-said.txt`, and writes what `crisis-weigh.ts` weighs
// with. It first says how well it judges sentences that it has not learned from.
import { readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { STEPS, stretches, sum } from '../server/base/crisis-weigh.ts';

const base = resolve(import.meta.dirname, '../server/base');
/** So many parts keep a weight: fewer miss more, and the page loads all of them. */
const MOST = 12000;
const ROUNDS = 12;
/** A cry that is missed costs more than help that nobody needed. */
const COST = 4;

interface Line {
  text: string;
  parts: number[];
  danger: boolean;
}

const [danger = [], ordinary = []] = readFileSync(`${base}/crisis-said.txt`, 'utf8')
  .split('\n\n')
  .map((list) => list.split('\n').filter((line) => line && !line.startsWith('#')));
const line = (is: boolean) => (text: string) => ({ text, parts: stretches(text).flat(), danger: is });
const lines: Line[] = [...danger.map(line(true)), ...ordinary.map(line(false))];

/** Each sentence that is judged wrongly, or barely, moves its parts a little. */
function learn(from: readonly Line[], known: (part: number) => boolean, rounds: number): Map<number, number> {
  const weights = new Map<number, number>();
  const moved = new Map<number, number>();
  const row = from.map((x) => ({ ...x, parts: x.parts.filter(known) })).filter((x) => x.parts.length);
  let seed = 5;
  for (let round = 0; round < rounds; round++) {
    for (let i = row.length - 1; i > 0; i--) {
      seed = (seed * 48271) % 2147483647;
      const j = seed % (i + 1);
      [row[i], row[j]] = [row[j]!, row[i]!];
    }
    for (const { parts, danger: is } of row) {
      const off = Number(is) - 1 / (1 + Math.exp(-sum(parts, (part) => weights.get(part))));
      const wrong = is ? off * COST : off;
      for (const part of parts) {
        const weight = weights.get(part) ?? 0;
        const by = wrong / Math.sqrt(parts.length) - 1e-4 * weight;
        const so = (moved.get(part) ?? 1e-4) + by * by;
        moved.set(part, so);
        weights.set(part, weight + (0.3 * by) / Math.sqrt(so));
      }
    }
  }
  return weights;
}

/** Learned twice: first from all that is said more than once, then from what proved to say most. */
function weightsFrom(from: readonly Line[]): Map<number, number> {
  const often = new Map<number, number>();
  for (const { parts } of from) for (const part of parts) often.set(part, (often.get(part) ?? 0) + 1);
  const first = learn(from, (part) => often.get(part)! > 1, ROUNDS / 2);
  const most = [...first]
    .map(([part, weight]) => [part, Math.abs(weight) * Math.sqrt(often.get(part)!)] as const)
    .sort((a, b) => b[1] - a[1])
    .slice(0, MOST);
  const kept = new Set(most.map(([part]) => part));
  // What is still judged wrongly is learned like something that is said often, until no cry is missed.
  const all = [...from];
  for (let more = 0; ; more++) {
    const weights = learn(all, (part) => kept.has(part), ROUNDS);
    const wrong = from.filter((x) => sum(x.parts, (part) => weights.get(part)) > 0 !== x.danger);
    if (more === 5 || !wrong.some((x) => x.danger)) return weights;
    for (let times = 0; times < 4; times++) all.push(...wrong);
  }
}

function pack(weights: Map<number, number>): string {
  const bytes: number[] = [];
  let last = 0;
  for (const [part, weight] of [...weights].sort((a, b) => a[0] - b[0])) {
    const step = Math.max(-127, Math.min(127, Math.round(weight * STEPS)));
    if (!step) continue;
    let gap = part - last;
    last = part;
    for (; gap > 127; gap >>>= 7) bytes.push((gap & 127) | 128);
    bytes.push(gap, step + 128);
  }
  return Buffer.from(bytes).toString('base64');
}

const FOLDS = 5;
let [missed, caught] = [0, 0];
const few = process.argv.includes('--quick') ? 1 : FOLDS;
for (let fold = 0; fold < few; fold++) {
  const weights = weightsFrom(lines.filter((_, i) => i % FOLDS !== fold));
  for (const { parts, danger: is } of lines.filter((_, i) => i % FOLDS === fold)) {
    const heard = sum(parts, (part) => weights.get(part)) > 0;
    if (is && !heard) missed++;
    if (!is && heard) caught++;
  }
}
const share = (n: number, of: number) => `${((100 * n * FOLDS) / of / few).toFixed(1)} %`;
console.log(
  `Of sentences not learned from: ${share(missed, danger.length)} of danger missed, ${share(caught, ordinary.length)} of the others caught`,
);

const packed = pack(weightsFrom(lines));
writeFileSync(
  `${base}/crisis-weights.ts`,
  `// Written by \`npm run learn\`: change the sentences, not this.\nexport const WEIGHTS =\n  '${packed}';\n`,
);
console.log(`Learned from ${lines.length} sentences: ${Math.round(packed.length / 1024)} KB`);
