/*
 * Runs `valid` over a table of manifests, then takes one temporary folder through a chain of
 * updates and demotions. Each `take` builds a manifest from its texts and serves them from memory,
 * so no network is needed. The steps of the second test depend on their order: each finds on disk
 * what the ones before it left.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdtempSync, readdirSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { current, demote, update, valid } from './webcache.ts';

const sum = (text: string) => createHash('sha256').update(text).digest('hex');
/**
 * The size is `text.length`, which equals the byte count only while the texts are plain ASCII.
 */
const manifest = (seq: number, files: Record<string, string>, more = {}) => ({
  format: 1,
  seq,
  files: Object.entries(files).map(([path, text]) => [path, sum(text), text.length]),
  ...more,
});

test('what a program takes of what the site offers', () => {
  const good = manifest(3, { 'app.html': 'a' });
  const [entry] = good.files;
  // Each row pairs a manifest with the exact reason expected, empty for one that is accepted.
  const cases: [unknown, string][] = [
    [good, ''],
    [{ ...good, seq: '3' }, 'shape'],
    [null, 'shape'],
    [{ ...good, files: [] }, 'count'],
    [{ ...good, files: [entry, null] }, 'entry'],
    [{ ...good, files: [entry, ['a/../../b', ...entry!.slice(1)]] }, 'path'],
    [{ ...good, files: [entry, entry] }, 'path'],
    [{ ...good, files: [['a', 'X', 1]] }, 'hash'],
    [{ ...good, files: [['a', sum('a'), 1.5]] }, 'size'],
    [{ ...good, files: [['app.html', sum('a'), 81 * 1024 * 1024]] }, 'bytes'],
    [manifest(3, { 'b.html': 'a' }), 'noapp'],
    [{ ...good, needs: { desktop: '1.1' } }, 'shell'],
  ];
  for (const [given, why] of cases) expect(valid(given, '1.0.6')).toBe(why);
});

test('a newer copy is taken whole or not at all, and a bad one never again', async () => {
  const base = mkdtempSync(join(tmpdir(), 'tolvek-copies-'));
  let fetched: string[] = [];
  // `served` differs from `files` only where a download should not match its manifest.
  const take = (seq: number, files: Record<string, string>, served = files, floor = 1) => {
    fetched = [];
    const bytes = async (address: string) => {
      const path = decodeURIComponent(new URL(address).pathname.slice(1));
      fetched.push(path);
      return new TextEncoder().encode(served[path]);
    };
    const text = async () => JSON.stringify(manifest(seq, files));
    return update(base, 'https://tolvek.example/', '1.0.6', { text, bytes }, floor);
  };
  expect(await take(1, { 'app.html': 'one' })).toEqual({ took: false, why: 'older' });
  expect(await take(2, { 'app.html': 'two', 'js/a.js': 'a' })).toMatchObject({ took: true, fetched: 2 });
  expect(await take(2, { 'app.html': 'x' })).toEqual({ took: false, why: 'same' });

  // 'thrEE' is as long as 'three', so the size agrees and only the hash can refuse it. Copy 2
  // stays current and no `3.part` is left.
  const wrong = await take(3, { 'app.html': 'three', 'js/a.js': 'a' }, { 'app.html': 'thrEE' });
  expect(wrong).toEqual({ took: false, why: 'hash app.html' });
  expect([current(base)?.seq, readdirSync(base).sort()]).toEqual([2, ['2', 'current.json']]);

  // `js/a.js` has the same hash as in copy 2, so it is read from there and only `app.html` is
  // fetched.
  expect(await take(4, { 'app.html': 'four', 'js/a.js': 'a' })).toMatchObject({ took: true, fetched: 1 });
  expect(fetched).toEqual(['app.html']);
  expect(await take(5, { 'app.html': 'five' })).toMatchObject({ took: true });
  expect([existsSync(join(base, '2')), current(base)]).toMatchObject([false, { seq: 5, previous: 4 }]);

  // The first demotion leaves no previous copy, so the second has nowhere to go.
  expect([demote(base), demote(base), current(base)?.seq]).toEqual([true, false, 4]);
  expect(await take(5, { 'app.html': 'five' })).toEqual({ took: false, why: 'bad' });
  expect(await take(6, { 'app.html': 'six' })).toMatchObject({ took: true });
  expect(readFileSync(join(current(base)!.folder, 'app.html'), 'utf8')).toBe('six');
});
