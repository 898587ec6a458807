/*
 * Scans the non-test TypeScript under `web` for literal `tolvek` storage keys, and fails with the
 * list of those that have no entry in `STORED_KEYS`.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { expect, test } from 'vitest';
import { STORED_KEYS } from './keys.ts';

test('whatever a page stores has its line that says what removes it', () => {
  const web = resolve(import.meta.dirname, '../..');
  const used = new Set<string>();
  // `etItem` covers both get and set. A key lands in the first group from a call, in the second
  // from a `KEY` constant.
  const stored =
    /(?:etItem|removeItem|(?:read|write|remove)Store)\((?:'\w+', )?'(tolvek[\w.]+)'|_?KEY = '(tolvek[\w.]+)'/g;
  for (const file of readdirSync(web, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts') || file.endsWith('.test.ts')) continue;
    for (const [, key, constant] of readFileSync(join(web, file), 'utf8').matchAll(stored))
      used.add((key ?? constant) as string);
  }
  // A pattern that matched nothing would otherwise pass the next check with an empty list.
  expect(used.size).toBeGreaterThan(15);
  expect([...used].filter((key) => !Object.hasOwn(STORED_KEYS, key))).toEqual([]);
});
