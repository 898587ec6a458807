/*
 * Fuzzes the engine with a second argument that changes with the clock.
 */
import { expect, test } from 'vitest';
import { fuzz } from '../../script/fuzz/engine.ts';

test('whatever comes in, the engine answers, soon, and twice the same', () => {
  expect(fuzz(3000, Date.now() % 2 ** 31)).toBeGreaterThan(0);
});
