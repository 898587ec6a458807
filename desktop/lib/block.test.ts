/*
 * Follows a window from a watcher's raw line to the commands that shut it. The text is parsed into
 * a window, the window is matched against the chosen programs and sites, and a hit is turned into
 * commands that depend on what was done before. That last step reads and changes a memo, so the
 * order and the times of its calls matter; the clock is passed in and nothing waits.
 */
import { expect, test } from 'vitest';
import {
  config,
  decide,
  type FrontWindow,
  holdable,
  hostOf,
  type Memo,
  parseLine,
  pathOf,
  respond,
  siteWord,
} from './block.ts';

const line = (...fields: (string | number)[]) => fields.join('\t');
/**
 * A browser by default, so that a case giving just a title or an address is judged as a site.
 */
const front = (more: Partial<FrontWindow>): FrontWindow => ({
  hwnd: '7',
  pid: 70,
  name: 'firefox',
  title: '',
  url: '',
  ...more,
});

test('a watcher’s line', () => {
  expect(parseLine(line('12', '34', 'Discord.exe', 'General', '\r\n'))).toEqual({
    hwnd: '12',
    pid: 34,
    name: 'discord',
    title: 'General',
    url: '',
  });
  // With more than four fields the last is taken for the address, and the tabs left between are
  // put back into the title.
  expect(parseLine(line(1, 2, 'x', 'a', 'b', 'example.com/ab'))).toMatchObject({
    title: 'a\tb',
    url: 'example.com/ab',
  });
  // With four fields there is no address, and an empty process number counts as 0.
  expect(parseLine(line(1, '', 'x', 'a'))).toMatchObject({ pid: 0, title: 'a', url: '' });
  for (const bad of [null, '', line(1, 2, 3), line('abc', 2, 'x', 'a', ''), line(1, 'x', 'x', 'a', '')])
    expect(parseLine(bad)).toBe(null);
  const url = (text: string) => parseLine(line(1, 2, 'chrome', '', text))?.url;
  // The last three are dropped: two have no dot, one has spaces.
  expect(
    ['example.com/watch?v=1', 'https://a.b', 'about://blank', 'localhost:80', 'what is example.com'].map(url),
  ).toEqual(['example.com/watch?v=1', 'https://a.b', '', '', '']);
  expect(url(`a.b/${'x'.repeat(450)}`)).toHaveLength(400);
});

test('what a site is called', () => {
  expect([
    hostOf('HTTPS://www.Example.com:80/a'),
    hostOf('bad host'),
    pathOf('https://Example.com/Shorts/?q'),
  ]).toEqual(['example.com', '', '/shorts']);
  // "co" before two letters moves the word one label back, unless nothing stands before it, as in
  // "co.uk".
  expect(
    ['example.com', 'music.example.com', 'shop.example.co.uk', 'co.uk', 'localhost'].map(siteWord),
  ).toEqual(['example', 'example', 'example', 'co', 'localhost']);
});

test('what is held shut', () => {
  // "explorer" and "Tolvek" are dropped here, so choosing them holds nothing.
  const hold = config(
    ['Discord.exe', 'explorer', 'Tolvek', 'chrome'],
    ['https://Example.com', 'video.example/Shorts/', 'abc.example.org', 'x.com', 'shop.test'],
  );
  const held = (more: Partial<FrontWindow>) => decide(front(more), hold)?.label ?? null;
  const cases: [Partial<FrontWindow>, string | null][] = [
    [{ name: 'discord' }, 'discord'],
    [{ name: 'explorer' }, null],
    [{ name: 'tolvek' }, null],
    [{ name: 'chrome', url: 'good.test' }, 'chrome'],
    [{ name: 'word', title: 'Example - Home' }, null],
    [{ title: 'Example - Home - Firefox' }, 'example.com'],
    [{ title: 'Examples of things' }, null],
    [{ title: 'my_example_page' }, 'example.com'],
    [{ title: 'Home / X' }, 'x.com'],
    [{ title: 'Find example', url: 'search.test/?q=example' }, null],
    [{ url: 'video.example/SHORTS/abc' }, 'video.example/shorts'],
    [{ url: 'video.example/shortsabc' }, null],
    [{ url: 'm.shop.test' }, 'shop.test'],
    [{ url: 'myshop.test' }, null],
  ];
  for (const [window, label] of cases) expect(held(window), JSON.stringify(window)).toBe(label);

  const sites = ['example.com', 'video.example/shorts', 'bbc.test', 'x.com', '<img>'];
  // "<img>" yields no host, so it can't be held even where addresses are seen.
  expect(holdable(sites, true)).toEqual(sites.slice(0, 4));
  expect(holdable(sites, false)).toEqual(['example.com', 'x.com']);
});

test('a program that comes straight back is ended, one that asks about its text is not', () => {
  const app = { kind: 'app', label: 'x' } as const;
  const story = (...steps: [ms: number, window: Partial<FrontWindow>, what: string][]) => {
    const memo: Memo = new Map();
    for (const [ms, window, what] of steps)
      expect(respond(app, front(window), memo, 1e12 + ms).join(' '), `${ms}`).toBe(what);
  };
  // After the kill the memo forgets the process, so 500 ms later it is asked afresh.
  story([0, {}, 'min close'], [1000, {}, ''], [1500, {}, 'kill'], [2000, {}, 'min close']);
  story([0, {}, 'min close'], [15_000, {}, 'min close']);
  // "Save changes?" stands, is cancelled, and the text is in front again.
  story(
    [0, {}, 'min close'],
    [500, { hwnd: '8' }, ''],
    [9000, { hwnd: '8' }, ''],
    [9500, {}, 'min close'],
    [10_000, { hwnd: '8' }, ''],
    [24_500, { hwnd: '8' }, 'min close'],
  );
  // Two windows that never gave their process.
  story([0, { pid: 0 }, 'min close'], [2000, { pid: 0, hwnd: '9' }, 'min close'], [2100, { pid: 0 }, 'kill']);

  const site = { kind: 'site', label: 'x' } as const;
  const memo: Memo = new Map();
  const tab = (ms: number, title: string) => respond(site, front({ title }), memo, 1e12 + ms).join();
  // Each title has its own wait. The silent call at 2400 doesn't restart it, so 2500 counts from
  // 0.
  expect([tab(0, 'a'), tab(500, 'b'), tab(2400, 'a'), tab(2500, 'a')]).toEqual(['tab', 'tab', '', 'tab']);
});
