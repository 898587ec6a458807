// The parts that sentences were learned from, numbered as they come, and how often each was heard.
import { MOST, pack, STEP } from './packing.ts';

export class Parts {
  private readonly numbers = new Map<number, number>();
  private times: number[] = [];
  private places: number[] = [];
  /** The number that a part has once all were heard, and -1 for those heard only once: they say nothing. */
  private settled: number[] = [];

  constructor(readonly columns: number) {}

  readonly numberOf = (place: number): number => {
    let number = this.numbers.get(place);
    if (number === undefined) {
      number = this.places.push(place) - 1;
      this.numbers.set(place, number);
      this.times.push(0);
    }
    this.times[number]!++;
    return number;
  };
  settle(): void {
    const { places, times } = this;
    let size = 0;
    this.settled = times.map((often) => (often > 1 ? size++ : -1));
    const isHeard = (_: number, i: number): boolean => this.settled[i]! >= 0;
    [this.places, this.times] = [places.filter(isHeard), times.filter(isHeard)];
  }
  readonly heard = (parts: Int32Array): Int32Array =>
    parts.map((part) => this.settled[part]!).filter((part) => part >= 0);

  get size(): number {
    return this.places.length * this.columns;
  }
  /** How often the part of a weight was heard. */
  readonly often = (weight: number): number => this.times[Math.floor(weight / this.columns)]!;
  /** Where a weight is found again. */
  readonly placeOf = (weight: number): number =>
    this.places[Math.floor(weight / this.columns)]! * this.columns + (weight % this.columns);
}

export function packed(parts: Parts, weights: Float32Array): string {
  const steps = new Map<number, number>();
  weights.forEach((weight, i) => {
    const long = Math.round(weight / STEP);
    if (long) steps.set(parts.placeOf(i), long);
  });
  return pack(steps, MOST);
}

export const percent = (n: number, of: number): string => `${((100 * n) / of).toFixed(1)} %`;
