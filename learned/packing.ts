// What was learned, as letters in a file and as weights to add up. Every reader keeps it alike: for each weight, how far it
// stands behind the last one and how many steps it is long, as one number.

/** Letters that stand in a text as they are: by the first of them a number goes on, the others end one. */
const LETTERS = Array.from({ length: 95 }, (_, i) => String.fromCharCode(32 + i))
  .filter((letter) => !/['\\`$]/.test(letter))
  .join('');
const MORE = 45;
const LAST = LETTERS.length - MORE;

/** `steps`: how long each weight is, by its place. The first letter says how long the longest may be. */
export function pack(steps: ReadonlyMap<number, number>, most: number): string {
  const kept = [LETTERS[most]!];
  let before = -1;
  for (const [place, long] of [...steps].sort(([a], [b]) => a - b)) {
    if (!long) continue;
    const step = Math.max(-most, Math.min(most, long));
    let number = (place - before - 1) * 2 * most + step + most - Number(step > 0);
    before = place;
    let letters = LETTERS[MORE + (number % LAST)]!;
    for (number = Math.floor(number / LAST); number; number = Math.floor((number - 1) / MORE))
      letters = LETTERS[(number - 1) % MORE] + letters;
    kept.push(letters);
  }
  return kept.join('');
}

/** Hands over each weight's place and its steps, in the order of their places. */
export function unpack(kept: string, each: (place: number, steps: number) => void): void {
  const values = new Uint8Array(128);
  for (let i = 0; i < LETTERS.length; i++) values[LETTERS.charCodeAt(i)] = i;
  const most = values[kept.charCodeAt(0)]!;
  let [place, number] = [-1, 0];
  for (let i = 1; i < kept.length; i++) {
    const value = values[kept.charCodeAt(i)]!;
    if (value < MORE) {
      number = number * MORE + value + 1;
      continue;
    }
    number = number * LAST + value - MORE;
    const step = number % (2 * most);
    place += 1 + (number - step) / (2 * most);
    each(place, step < most ? step - most : step - most + 1);
    number = 0;
  }
}

/** A part of what was said as a number, made from its letters. */
export function numberOf(part: string): number {
  let number = 2166136261;
  for (let i = 0; i < part.length; i++) number = Math.imul(number ^ part.charCodeAt(i), 16777619);
  return (number ^ (number >>> 15)) >>> 0;
}
/** There are so many parts that two of them hardly ever meet. */
export const placeOf = (part: string): number => numberOf(part) >>> 8;
const PARTS = 2 ** 24;
/** What one step is, where parts have several weights each. */
export const STEP = 0.05;
/** The longest that is kept of these. */
export const MOST = 45;

/** Hundreds of thousands of weights, side by side in the order of their parts, of which each has one for every column. */
export class Weights {
  private readonly places: Int32Array;
  private readonly steps: Int8Array;
  /** Where those parts begin whose numbers begin alike. */
  private readonly near = new Int32Array(PARTS / 256 + 1);

  constructor(
    kept: string,
    private readonly columns: number,
  ) {
    // Each weight has a letter at least. Lists that grow would make the first message wait.
    const places = new Int32Array(kept.length);
    const steps = new Int8Array(kept.length);
    const { near } = this;
    let count = 0;
    unpack(kept, (place, step) => {
      places[count] = place;
      steps[count++] = step;
      near[Math.floor(place / columns / 256) + 1]!++;
    });
    for (let i = 1; i < near.length; i++) near[i]! += near[i - 1]!;
    this.places = places.subarray(0, count);
    this.steps = steps.subarray(0, count);
  }

  /** What some parts say together for each column. */
  of(parts: readonly number[]): number[] {
    const { places, steps, near, columns } = this;
    const sums = Array<number>(columns).fill(0);
    for (const part of parts) {
      const first = part * columns;
      const end = near[(part >> 8) + 1]!;
      let i = near[part >> 8]!;
      while (i < end && places[i]! < first) i++;
      for (; i < end && places[i]! < first + columns; i++) sums[places[i]! - first]! += steps[i]! * STEP;
    }
    return sums;
  }
}
