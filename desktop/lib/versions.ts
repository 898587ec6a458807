// Versions of the program: three numbers, whatever else stands there.

const numbers = (version: unknown): number[] =>
  [0, 1, 2].map((i) => Number.parseInt(String(version).split('.')[i] ?? '', 10) || 0);

export function cmpVer(a: unknown, b: unknown): -1 | 0 | 1 {
  const [left, right] = [numbers(a), numbers(b)];
  const at = left.findIndex((n, i) => n !== right[i]);
  return at < 0 ? 0 : (left[at] as number) < (right[at] as number) ? -1 : 1;
}

export const newer = (version: unknown, than: unknown): boolean => cmpVer(version, than) > 0;
