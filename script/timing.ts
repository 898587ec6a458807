// What a file in bench/ offers: `export const benches: Bench[]`.

export interface Bench {
  name: string;
  /** Budget for the median; without one the row only tells. */
  under?: number;
  /** For which part of the runs the budget holds, where that is not the median. */
  at?: number;
  /** What is measured; ms unless said. */
  unit?: 'µs' | 'KB' | '‰';
  /** Does it a number of times and gives how long each took. */
  run(): number[] | Promise<number[]>;
}

/** The times of `count` runs, after a few that only warm up. */
export async function times(count: number, work: (i: number) => unknown): Promise<number[]> {
  const all: number[] = [];
  for (let i = -3; i < count; i++) {
    const from = performance.now();
    await work(i);
    if (i >= 0) all.push(performance.now() - from);
  }
  return all;
}
