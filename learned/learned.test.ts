/*
 * Checks that packed weights unpack and add up as they went in, and that changed texts are
 * noticed, against the real texts and weights of this folder and a copy of it.
 */
import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { staleIn } from './fresh.ts';
import { pack, unpack, Weights } from './packing.ts';

test('weights come back from their letters', () => {
  const steps = new Map(
    [0, 1, 39, 40, 7_000_000, 2 ** 29].map((place, i) => [place, [-45, 45, 1, -1, 3, -20][i]!]),
  );
  const kept = pack(steps, 45);
  expect(kept).not.toMatch(/['\\`$]/);
  const back = new Map<number, number>();
  unpack(kept, (place, steps) => back.set(place, steps));
  expect(back).toEqual(steps);
  const weights = new Weights(kept, 20);
  expect(weights.of([0]).slice(0, 2)).toEqual([-2.25, 2.25]);
  // With 20 columns, place 39 is the last column of part 1 and place 40 the first of part 2.
  expect(weights.of([1, 2]).flatMap((sum, column) => (sum ? [[column, sum]] : []))).toEqual([
    [0, -0.05],
    [19, 0.05],
  ]);
});

test('a changed word makes the weights stale that were learned from it', () => {
  expect(staleIn()).toEqual([]);
  const copy = mkdtempSync(join(tmpdir(), 'learned-'));
  try {
    cpSync(import.meta.dirname, copy, { recursive: true });
    const text = join(copy, 'heard/de.txt');
    writeFileSync(text, readFileSync(text, 'utf8').replace('}', '}doch '));
    // The German texts feed three readers, listed in the order of LEARNED.
    expect(staleIn(copy)).toEqual(['heard/de', 'whole', 'apart']);
  } finally {
    rmSync(copy, { recursive: true });
  }
});
