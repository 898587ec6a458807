/*
 * Builds a small site in a temporary folder and asks the real `site` for its addresses, languages,
 * caching, policy and byte ranges. `built` writes the files together with the `site.json` that
 * lists them, and `app` notices a newer build by that file's time. One folder and one `app` serve
 * nearly all tests, so their order matters: the caching test needs build `0000000a` before it
 * writes the next one, and analytics stay off until the policy test turns them on.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { site } from './site.ts';

const folder = mkdtempSync(join(tmpdir(), 'tolvek-site-'));
// The folder holds folders and files, so it can only be removed recursively.
afterAll(() => rmSync(folder, { recursive: true }));

const files: Record<string, string> = {
  'app.html': '<p>app</p>',
  'demo.html': '<p>demo</p>',
  'help/sleep.html': '<p>sleep</p>',
  'login.html': '<p>sign in</p>',
  'de/login.html': '<p>anmelden</p>',
  'config.js': 'config()',
  'sky.js': 'sky()',
  'sea.mp3': '0123456789',
  'site.json': '',
};
// Writing a file doesn't make its folder, so these have to be there before the first build.
for (const name of ['help', 'de']) mkdirSync(join(folder, name));
const built = (build: string, more: object = {}) => {
  // The eight digits of the build come first, so they are the `v` of every file; the index after
  // them keeps the sums apart. `sky.js` is at 6 and gets `0000000a6` followed by zeros.
  const sums = Object.fromEntries(
    Object.keys(files).map((path, i) => [path, `${build}${i}`.padEnd(64, '0')]),
  );
  // The list doesn't name itself, which is why `/site.json` is a 404 although the file is there.
  delete sums['site.json'];
  files['site.json'] = JSON.stringify({ build, files: sums, inline: { 'app.html': ['sha256-x='] }, ...more });
  for (const [path, text] of Object.entries(files)) writeFileSync(join(folder, path), text);
};
built('0000000a');
const app = site(folder);

// `/` leads to `/app` because this build has no `index.html`. `/de/help/sleep` has no German copy
// and leads to the English page, while `/de/help` has neither. `/constructor` would be found on
// any plain object, so it shows that only own keys count. After `/en/` extra slashes are dropped,
// or the address would lead to another host, and `%5C` stays encoded.
test.each([
  ['/', 302, '/app'],
  ['/app', 200, '<p>app</p>'],
  ['/app.html', 200, '<p>app</p>'],
  ['/demo', 200, '<p>demo</p>'],
  ['/help/sleep', 200, '<p>sleep</p>'],
  ['/help', 404, 'Not found'],
  ['/de/help/sleep', 302, '/help/sleep'],
  ['/de/help', 404, 'Not found'],
  ['/de', 302, '/'],
  ['/de/login', 200, '<p>anmelden</p>'],
  ['/fr/login', 302, '/login'],
  ['/register', 302, '/login#register'],
  ['/constructor', 404, 'Not found'],
  ['/site.json', 404, 'Not found'],
  ['/..%2f..%2fetc%2fpasswd', 404, 'Not found'],
  ['/en/help/sleep?a=1', 301, '/help/sleep?a=1'],
  ['/en//elsewhere.example', 301, '/elsewhere.example'],
  ['/en/%5Celsewhere.example', 301, '/%5Celsewhere.example'],
])('%s is answered %i: %s', async (address, status, says) => {
  const answer = await app.request(`http://localhost${address}`);
  expect(answer.status).toBe(status);
  // A redirect is judged by where it leads, any other answer by its body.
  expect(answer.headers.get('Location') ?? (await answer.text())).toBe(says);
});

// The language chosen in the cookie goes before the browser's. `en` and `fr` have no sign-in page
// of their own here, so both end at `login.html`.
test.each([
  ['de-AT,en;q=0.5', '', 'anmelden'],
  ['en-GB,de;q=0.5', '', 'sign in'],
  ['en', 'a=1; tolvek_locale=de-DE', 'anmelden'],
  ['de', 'tolvek_locale=en-GB', 'sign in'],
  ['fr', '', 'sign in'],
])('a browser that asks for "%s" with "%s" signs in by "%s"', async (language, cookie, says) => {
  const answer = await app.request('/login', { headers: { 'Accept-Language': language, Cookie: cookie } });
  expect(await answer.text()).toContain(says);
});

test('what an address fixes is kept for ever, everything else is asked for again', async () => {
  const kept = async (path: string) => (await app.request(path)).headers.get('Cache-Control');
  expect(await kept('/sky.js?v=0000000a')).toContain('immutable');
  expect(await kept('/sky.js')).toBe('no-cache');
  expect(await kept('/sky.js?v=0000000b')).toBe('no-cache');
  // The page configuration and the pages themselves are never fixed, even with the right `v`.
  expect(await kept('/config.js?v=0000000a')).toBe('no-cache');
  expect(await kept('/app?v=0000000a')).toBe('no-cache');

  const tag = (await app.request('/app')).headers.get('ETag') as string;
  const again = () => app.request('/app', { headers: { 'If-None-Match': tag } });
  expect((await again()).status).toBe(304);
  // The new sum starts with `0000000b`, so the old tag no longer matches and the page is sent
  // again.
  built('0000000b');
  expect((await again()).status).toBe(200);
});

test('the page configuration ends with what this server has to say, and is new when that changes', async () => {
  let own = '';
  // `own` is read anew at each request, so changing the variable below is enough.
  const told = site(folder, '', () => own);
  const ask = async (tag = '') => {
    const answer = await told.request('/config.js?v=0000000a', { headers: { 'If-None-Match': tag } });
    return [answer.status, await answer.text(), answer.headers.get('ETag') ?? ''] as const;
  };
  const [, text, tag] = await ask();
  expect(text).toBe('config()');
  expect((await ask(tag))[0]).toBe(304);
  own = ';TOLVEK_MODEL=true';
  // The file's sum is the same as before. The tag differs because a hash of the added text goes in
  // front of it.
  expect((await ask(tag)).slice(0, 2)).toEqual([200, 'config();TOLVEK_MODEL=true']);
});

test('a page may reach Google only where the site has an id there', async () => {
  const policy = async (path: string) => (await app.request(path)).headers.get('Content-Security-Policy');
  expect(await policy('/app')).not.toContain('google');
  // The same files under a new build, now with analytics; only the application's pages get the
  // wider policy.
  built('0000000c', { analytics: true });
  expect(await policy('/app')).toMatch(/script-src 'self' 'sha256-x=' https:\/\/\*\.googletagmanager\.com;/);
  expect(await policy('/app')).toMatch(/connect-src 'self' https:\/\/\*\.google-analytics\.com/);
  expect(await policy('/help/sleep')).not.toContain('google');
});

// Each digit of the ten-byte file is its own offset, so the body shows which bytes were sent.
test('A part of a recording can be asked for', async () => {
  const ask = (range: string, more = {}) =>
    app.request('http://localhost/sea.mp3', { headers: { Range: range, ...more } });
  // An end beyond the file is cut to 9, and a start at 10 is past the last byte, hence 416.
  // Several ranges, or one that runs backwards, are ignored and bring the whole file.
  for (const [range, status, says, where] of [
    ['bytes=2-4', 206, '234', 'bytes 2-4/10'],
    ['bytes=7-', 206, '789', 'bytes 7-9/10'],
    ['bytes=-2', 206, '89', 'bytes 8-9/10'],
    ['bytes=8-99', 206, '89', 'bytes 8-9/10'],
    ['bytes=10-', 416, '', 'bytes */10'],
    ['bytes=0-1,4-5', 200, '0123456789', null],
    ['bytes=4-2', 200, '0123456789', null],
  ] as const) {
    const answer = await ask(range);
    expect([answer.status, await answer.text(), answer.headers.get('Content-Range')]).toEqual([
      status,
      says,
      where,
    ]);
  }
  // With any `If-Range` the whole file comes, as a weak tag doesn't vouch for single bytes.
  expect((await ask('bytes=2-4', { 'If-Range': 'W/"old"' })).status).toBe(200);
});
