/*
 * Feeds sentences to `stepsSaid` and compares the name it gives, or null where no steps are asked
 * for, then times it on text that repeats itself.
 */
import { expect, test } from 'vitest';
import { stepsSaid } from './steps-said.ts';

// The last row names a thing of 160 characters: the pattern still matches, and the limit of 120
// turns it away.
test.each<[string, string | null]>([
  ['Break the essay into steps', 'essay'],
  ['My essay, break it into steps.', 'essay'],
  ['I have to do my tax return, can you break it down into small steps for me?', 'tax return'],
  ['I need to clean the kitchen and then split it into tiny pieces', 'clean the kitchen'],
  ['Could you chunk "Lab report" up into a few parts', 'Lab report'],
  ['Give me some steps for my tax return', 'tax return'],
  ['please help me break down moving house', 'moving house'],
  ['break it into steps', null],
  ['take a break at four', null],
  ['essay tomorrow', null],
  [`break ${'very '.repeat(30)}long thing into steps`, null],
])('%s', (said, name) => {
  expect(stepsSaid(said)?.name ?? null).toBe(name);
});

test('a text of any length is read at once', () => {
  // Forty times `break x ` makes 327 characters, below the limit of 400, so the patterns run.
  const start = performance.now();
  for (const part of ['break it into small ', 'break x ', 'and then ', ' '])
    for (const times of [20, 40, 10_000]) stepsSaid(`break ${part.repeat(times)}x`);
  expect(performance.now() - start).toBeLessThan(5000);
});
