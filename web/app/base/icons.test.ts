/*
 * Checks the markup that icon names and looks turn into.
 */
import { expect, test } from 'vitest';
import { icon } from './icons.ts';

test('an icon is drawn in its weight and size, and an unknown one not at all', () => {
  const resting = icon('sun');
  const lit = icon('sun', { fill: true, size: 24, cls: 'nav-ic' });
  expect(resting).toMatch(/^<svg class="ic" .*width="20" height="20".*<path d="M116,36.*\/><\/svg>$/);
  expect(lit).toMatch(/^<svg class="ic nav-ic" .*width="24" height="24".*<path d="M120,40/);
  // Every plain object inherits a member of this name, so only an own-member lookup yields
  // nothing.
  expect(icon('constructor' as never)).toBe('');
});
