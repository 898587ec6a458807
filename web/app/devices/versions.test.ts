/*
 * Checks that versions are compared group by group as numbers, and which values pass as a version.
 */
import { expect, test } from 'vitest';
import { cmpVersion, isVersion } from './versions.ts';

// As text '0.10.0' would sort before '0.9.0'.
test.each([
  ['0.10.0', '0.9.0', 1],
  ['1.0', '1.0.0', 0],
  ['0.3.0', '0.3.0.1', -1],
])('%s beside %s', (a, b, order) => expect(cmpVersion(a, b)).toBe(order));

test('a version is digits and points, at most four groups', () =>
  expect(['3', '1.2.3.4', '', 'v1.0', '1.x', '1.2.3.4.5', 4].map(isVersion)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
    false,
  ]));
