// Versions of the programs around the page, as dotted groups of digits.

const DOTTED = /^\d+(?:\.\d+){0,3}$/;

export const isVersion = (value: unknown): value is string => typeof value === 'string' && DOTTED.test(value);

/** -1, 0 or 1. A missing group counts as 0. */
export function cmpVersion(a: string, b: string): number {
  const [x, y] = [a, b].map((version) => version.split('.').map(Number)) as [number[], number[]];
  for (let i = 0; i < Math.max(x.length, y.length); i++) {
    const by = Math.sign((x[i] ?? 0) - (y[i] ?? 0));
    if (by) return by;
  }
  return 0;
}
