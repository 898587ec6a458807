// How every reader learns: it reads its texts, keeps some of them aside, learns from the others in several orders, says how
// well it reads what it has not learned from, and then learns from all of them.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { hashOf, headOf, LEARNED } from './fresh.ts';
import { numberOf } from './packing.ts';

/** One order after another gives another reader. Their average reads a new sentence like the next such average would. */
const ORDERS = 4;
/** One text in so many is kept aside. */
const ASIDE = 8;

/** A die that always falls alike. */
export function dice(seed: number): () => number {
  let last = seed;
  return () => (last = (last * 48271) % 2147483647) / 2147483647;
}
export function shuffle<One>(row: One[], random: () => number): void {
  for (let i = row.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [row[i], row[j]] = [row[j]!, row[i]!];
  }
}

export interface Pace {
  rounds: number;
  /** From this round on weights count for the average. */
  settled: number;
  /** How fast they move, and how fast they fade that nothing confirms. */
  rate: number;
  fade: number;
  /** So far a weight counts as moved to begin with. Those that moved often move less. */
  moved: number;
}

export class Slate {
  readonly weights: Float32Array;
  private readonly moved: Float32Array;

  constructor(
    size: number,
    private readonly pace: Pace,
    private readonly may?: Uint8Array,
  ) {
    this.weights = new Float32Array(size);
    this.moved = new Float32Array(size).fill(pace.moved);
  }

  move(weight: number, by: number): void {
    if (this.may && !this.may[weight]) return;
    const { weights, moved, pace } = this;
    moved[weight]! += by * by;
    weights[weight]! += pace.rate * (by / Math.sqrt(moved[weight]!) - pace.fade * weights[weight]!);
  }
}

export interface Lesson<One> {
  pace: Pace;
  /** All there is to learn from, and how many weights that asks for. */
  read(): { all: One[]; size: number };
  /** What may be kept aside has a text. What has to be read right hasn't. */
  textOf(one: One): string | undefined;
  /** What is made up of the others, to be learned beside them. */
  madeUp?(from: readonly One[]): One[];
  /** Moves the weights so that it is read rightly. */
  follow(one: One, slate: Slate): void;
  /** So many weights are kept: those that say most, and say it often. */
  kept?: { most: number; often(weight: number): number };
  pack(weights: Float32Array, from: readonly One[]): string;
  /** How well packed weights read these, in words. */
  judge(kept: string, aside: readonly One[]): string;
}

function inSeveralOrders<One>(
  { pace, follow }: Lesson<One>,
  from: readonly One[],
  size: number,
  may?: Uint8Array,
): Float32Array {
  const average = new Float32Array(size);
  const share = 1 / ORDERS / (pace.rounds - pace.settled);
  for (let order = 1; order <= ORDERS; order++) {
    const slate = new Slate(size, pace, may);
    const random = dice(order * 7919);
    const row = [...from];
    for (let round = 0; round < pace.rounds; round++) {
      shuffle(row, random);
      for (const one of row) follow(one, slate);
      if (round >= pace.settled) for (let i = 0; i < size; i++) average[i]! += slate.weights[i]! * share;
    }
  }
  return average;
}

/** `onTrial`: only to see how well it reads, which what is hardly told apart doesn't change. */
function learned<One>(lesson: Lesson<One>, from: readonly One[], size: number, onTrial = false): string {
  const all = lesson.madeUp ? [...from, ...lesson.madeUp(from)] : from;
  const first = inSeveralOrders(lesson, all, size);
  const { kept } = lesson;
  if (!kept || onTrial) return lesson.pack(first, from);
  const worth = first.map((weight, i) => Math.abs(weight) * Math.sqrt(kept.often(i)));
  const least = worth.slice().sort()[Math.max(0, size - kept.most)]!;
  const may = Uint8Array.from(worth, (one) => Number(one > least));
  return lesson.pack(inSeveralOrders(lesson, all, size, may), from);
}

export function learn<One>(name: string, lesson: Lesson<One>): void {
  const of = LEARNED[name]!;
  const before = headOf(of).reads;
  const texts = hashOf(of);
  const { all, size } = lesson.read();
  const isAside = (one: One): boolean => {
    const text = lesson.textOf(one);
    return text !== undefined && numberOf(text) % ASIDE === 0;
  };
  const aside = all.filter(isAside);
  const rest = all.filter((one) => !isAside(one));
  const reads = lesson.judge(learned(lesson, rest, size, true), aside);
  console.log(
    `${name}, of ${aside.length} it has not learned from: ${reads}${before ? `\n  before: ${before}` : ''}`,
  );
  const kept = learned(lesson, all, size);
  const head = [
    'Written by `npm run learn`: change the texts, not this.',
    `texts: ${texts}`,
    `reads: ${reads}`,
  ];
  writeFileSync(
    join(import.meta.dirname, of.weights),
    `${head.map((line) => `// ${line}\n`).join('')}export const WEIGHTS =\n  '${kept}';\n`,
  );
}
