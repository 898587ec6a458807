/*
 * Posts `kinds` as a signed-in person: a list of strings passes, a bare string or a number in it
 * doesn't.
 */
import { expect, test } from 'vitest';
import { Trial } from '../testing.ts';

test('what is opened is a short list of names', async () => {
  const { ask } = await new Trial().person();
  const seen = async (kinds: unknown) => (await ask('POST', '/api/platforms/seen', { kinds })).status;
  expect([await seen(['desktop_web', 'extension']), await seen('desktop_web'), await seen([1])]).toEqual([
    200, 400, 400,
  ]);
});
