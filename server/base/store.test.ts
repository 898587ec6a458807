import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { BadSetting } from './settings.ts';
import { Store } from './store.ts';

let folder: string;
let store: Store;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'tolvek-store-'));
  store = new Store(folder);
});
afterEach(() => {
  store.close();
  rmSync(folder, { recursive: true, force: true });
});

const keep = (name: string) =>
  store.run('insert into past_name (username, account, free_at) values (?, 1, 1)', name);
const names = () =>
  store.all<{ username: string }>('select username from past_name').map(({ username }) => username);

test('writes that share a turn stand or fall alone, and are answered in their order', async () => {
  const answered: string[] = [];
  const write = (name: string, fails = false) =>
    store
      .write(() => {
        keep(name);
        if (fails) throw new Error(name);
      })
      .then(
        () => answered.push(name),
        () => answered.push(`not ${name}`),
      );
  await Promise.all([write('a'), write('b', true), write('a'), write('c')]);
  expect(answered).toEqual(['a', 'not b', 'not a', 'c']);
  expect(names()).toEqual(['a', 'c']);
});

test('a full disk fails what no longer fits and harms nothing that was there', async () => {
  await store.write(() => keep('before'));
  const pages = store.one<{ page_count: number }>('pragma page_count')!.page_count;
  store.one(`pragma max_page_count = ${pages}`);
  const big = () => store.write(() => keep('x'.repeat(100_000)));
  await expect(Promise.all([big()])).rejects.toThrow(/full/);
  expect(names()).toEqual(['before']);
  store.one('pragma max_page_count = 100000');
  await big();
  expect(names()).toHaveLength(2);
});

test('what was deleted is in no file once the log was emptied', async () => {
  const secret = 'what nobody may read any more ';
  const isThere = () =>
    readdirSync(folder).some((file) => readFileSync(join(folder, file)).includes(secret.repeat(2)));
  await store.write(() => keep(secret.repeat(5000)));
  store.emptyLog();
  expect(isThere()).toBe(true);
  await store.write(() => store.run('update past_name set username = ?', 'x'));
  store.emptyLog();
  expect(isThere()).toBe(false);
});

test('a commit waits for the disk, and the files are their owner’s alone', () => {
  expect(store.one('pragma synchronous')).toEqual({ synchronous: 2 });
  for (const file of ['tolvek.db', 'tolvek.db-wal']) expect(statSync(join(folder, file)).mode & 0o77).toBe(0);
});

test('a folder in use, or written by a newer Tolvek, is left alone with one plain line', () => {
  expect(() => new Store(folder)).toThrow('Another Tolvek is using this data folder');
  store.one('pragma user_version = 99');
  store.close();
  expect(() => new Store(folder)).toThrow('written by a newer Tolvek');
  store = new Store(':memory:');
});

test('a file that is no database, or a folder that is none, is said in one plain line', () => {
  const other = join(folder, 'other');
  mkdirSync(other);
  writeFileSync(join(other, 'tolvek.db'), 'not a database, but long enough to look at');
  expect(() => new Store(other)).toThrow(BadSetting);
  expect(() => new Store(join(other, 'tolvek.db'))).toThrow('cannot write to the data folder');
});

test('a value that the driver cannot take is a fault like any other', () => {
  const ask = (value: unknown) => store.one('select ? as value', value as string)?.['value'];
  for (const value of [true, undefined, {}, [1], Number.NaN]) expect(() => ask(value)).toThrow(TypeError);
  expect(ask('ana\0x')).not.toBe('ana');
  expect(ask(Buffer.from('ab'))).toEqual(Buffer.from('ab'));
  expect(store.all('select ? as value', Buffer.from('ab'))).toEqual([{ value: Buffer.from('ab') }]);
});
