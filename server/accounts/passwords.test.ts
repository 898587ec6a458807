/*
 * Checks that stored hashes have the expected form, open only for their own password, and are
 * marked for renewal when made at a lower cost.
 */
import { expect, test } from 'vitest';
import { checkPassword, hashCheaply, hashPassword, isOld } from './passwords.ts';

test('a hash opens for its password alone, and one made cheaply is to be renewed', async () => {
  const dear = await hashPassword('pässword 🌊');
  // In base64, 16 bytes of salt make 24 characters and a 32-byte key makes 44.
  expect(dear).toMatch(/^32768 8 3 \S{24} \S{44}$/);
  expect(await checkPassword('pässword 🌊', dear)).toBe(true);
  expect(await checkPassword('pässword', dear)).toBe(false);
  expect(isOld(dear)).toBe(false);
  // Halving N halves the product that isOld compares.
  expect(isOld(dear.replace('32768', '16384'))).toBe(true);
  hashCheaply();
  expect(await checkPassword('', undefined)).toBe(false);
});
