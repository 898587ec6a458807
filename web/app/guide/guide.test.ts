// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { expect, test } from 'vitest';
import { manualGist, manualRest, marked } from './manual.ts';
import { MANUAL } from './manual-table.ts';

// The newline after "Or not?" counts as whitespace to split at, and the pieces are joined again
// with a plain space.
test('an answer is its first sentence, and the rest keeps its markup', () => {
  const answer = 'Press <b>Start</b>. Then <b>work</b>! Or not?\nBoth are fine.';
  expect(manualGist(answer)).toBe('Press Start.');
  expect(manualRest(answer)).toBe('Then <b>work</b>! Or not? Both are fine.');
  expect(manualRest('One sentence…')).toBe('');
  expect(manualGist('x'.repeat(145))).toHaveLength(145);
  // The 151 characters are over the limit of 145, so the first 142 are kept: 141 x and the space,
  // which is trimmed off before the ellipsis.
  expect(manualGist(`${'x'.repeat(141)} ${'y'.repeat(9)}`)).toBe(`${'x'.repeat(141)}…`);
});

test('every question has an answer with a reason, and a third of them an example', () => {
  expect(MANUAL).toHaveLength(85);
  expect(new Set(MANUAL.map(([id]) => id)).size).toBe(85);
  expect(MANUAL.filter(([, , , example]) => example?.length)).toHaveLength(34);
  // The id is the message of the assertion, so a failure names the entry whose answer stops after
  // one sentence.
  for (const [id, , answer] of MANUAL) expect(manualRest(marked(answer)), id).not.toBe('');
});
