/*
 * Runs the site's middleware against a made-up API and a clock set by hand, and at the end against
 * a whole trial server. The tests put answers into `said`, send requests, and read from `asked`
 * what the middleware wanted to know. These variables are shared, so a test that checks `asked`
 * depends on when it was last emptied.
 */
import { expect, test } from 'vitest';
import { Trial } from '../testing.ts';
import { type Api, siteMiddleware } from './middleware.ts';

const HOME = 'https://tolvek.example';
/**
 * In milliseconds. The first test moves it on and nothing sets it back, so the expected cookie is
 * worked out from it.
 */
let clock = 1_800_000_000_000;
/** What the API says, or that it can't be reached. */
let said: Record<string, object | undefined> = {};
let asked: string[] = [];
/**
 * Notes the address with its query but answers by the path alone. A path that `said` lacks throws,
 * as a failed connection would.
 */
const api: Api = async (path) => {
  asked.push(path);
  const body = said[path.split('?')[0] as string];
  if (!body) throw new Error('away');
  return Response.json(body);
};
const open = { down: false, note: '' };
/**
 * A new middleware holds no state yet, so its first request asks for the maintenance state
 * whatever the clock says.
 */
const fresh = () =>
  siteMiddleware(
    () => new Set(['about', 'de', 'icon']),
    () => clock,
  );

test('a closed site answers with one page, but for what that page needs', async () => {
  const middleware = fresh();
  said = { '/api/maintenance': { down: true, note: '<b>Back at "six"</b>' } };
  const get = (path: string) => middleware(new Request(HOME + path), api);
  const all = await Promise.all(['/', '/about', '/icon.png', '/app.js', '/poster'].map(get));
  expect(all.map((answer) => answer?.status)).toEqual([503, 503, 503, 503, 503]);
  // Five requests at once share one reading, and `/poster` is never looked up while the site is
  // closed.
  expect(asked).toEqual(['/api/maintenance']);
  expect(await all[0]?.text()).toContain('&lt;b&gt;Back at &quot;six&quot;&lt;/b&gt;');
  expect(all[4]?.headers.has('set-cookie')).toBe(false);
  expect(await get('/fonts/text.woff2')).toBeUndefined();

  // Out of reach is not open again.
  said = {};
  // At exactly 8000 ms the held state is too old. The new reading fails, which keeps `down` and
  // starts another 8000 ms.
  clock += 8000;
  expect((await get('/'))?.status).toBe(503);
  said = { '/api/maintenance': open };
  // The API says open by now, but the state is 7999 ms old and still holds; one more millisecond
  // brings a new reading.
  clock += 7999;
  expect((await get('/'))?.status).toBe(503);
  clock += 1;
  expect(await get('/')).toBeUndefined();
});

// The failed reading is held like a good one, and a site not known to be closed stays open.
test('an API that is away keeps nobody waiting twice', async () => {
  const middleware = fresh();
  said = {};
  asked = [];
  for (const path of ['/', '/about', '/de/about'])
    expect(await middleware(new Request(HOME + path), api)).toBeUndefined();
  expect(asked).toEqual(['/api/maintenance']);
});

// The backslash passes the pattern and is caught by comparing origins, as the URL parser reads it
// as a second slash. The tab is refused by the pattern, since the parser would drop it and leave
// `//other.example`.
test.each([
  ['/de/about?a=1', `${HOME}/de/about?a=1`],
  ['/\\other.example', `${HOME}/`],
  ['//other.example', `${HOME}/`],
  ['/\t/other.example', `${HOME}/`],
  ['https://other.example/', `${HOME}/`],
  [undefined, `${HOME}/`],
])('a link to %j leads to %s', async (target, to) => {
  said = { '/api/maintenance': open, '/api/go/poster': { ok: true, target } };
  const answer = await fresh()(new Request(`${HOME}/Poster/`), api);
  expect([answer?.status, answer?.headers.get('location')]).toEqual([302, to]);
});

test('people are counted and remembered by their first link, previews are led on', async () => {
  said = { '/api/maintenance': open, '/api/go/poster': { ok: true, target: '/about' } };
  const middleware = fresh();
  const visit = async (headers: Record<string, string>) => {
    asked = [];
    const answer = await middleware(new Request(`${HOME}/poster`, { headers }), api);
    // The last address is the link's, whether or not the maintenance state was asked for before
    // it.
    return [asked.at(-1), answer?.headers.get('set-cookie')?.split(';')[0]];
  };
  const person = { 'user-agent': 'Mozilla/5.0' };
  expect(await visit(person)).toEqual([
    '/api/go/poster?count=1&first=1',
    `tolvek_via=poster.${Math.floor(clock / 1000)}`,
  ]);
  // Whatever link the cookie names, it stays: the visit counts, but not as a first one.
  expect(await visit({ ...person, cookie: 'a=1; tolvek_via=old.1800000000' })).toEqual([
    '/api/go/poster?count=1&first=0',
    undefined,
  ]);
  expect(await visit({ 'user-agent': 'WhatsApp/2' })).toEqual(['/api/go/poster?count=0&first=0', undefined]);

  asked = [];
  // None of these can be a short link: some are the site's own names, in any case of letters, and
  // the rest are empty, too short, dotted, nested or, at 41 characters, too long. The maintenance
  // state is still held, so nothing at all is asked.
  for (const path of ['/', '/about', '/De/', '/icon', '/a', '/x.html', '/a/b', `/${'a'.repeat(41)}`])
    await middleware(new Request(HOME + path), api);
  expect(asked).toEqual([]);
});

test('a link counts who came by it, also into an account', async () => {
  const trial = new Trial();
  await trial.ask('POST', '/test/links', { name: 'Poster', target: '/about' });
  const visit = await trial.app.request('/poster', { headers: { 'user-agent': 'Mozilla/5.0' } });
  expect(visit.headers.get('location')).toBe('http://localhost/about');
  const { links } = (await trial.ask('GET', '/test/links')).body;
  expect(links).toEqual([{ name: 'poster', target: '/about', visits: 1, firsts: 1 }]);
  // The cookie's value, a name and seconds, is handed to registration as it stands; the account
  // keeps only the name.
  const via = /tolvek_via=([^;]+)/.exec(visit.headers.get('set-cookie') ?? '')?.[1];
  const sent = {
    username: 'ada',
    password: 'calm harbour',
    dob: '1990-05-05',
    terms: true,
    marketing: false,
  };
  // The second name belongs to no link of this trial, and its account is left with null.
  for (const [username, by] of [
    ['ada_one', via],
    ['ada_two', 'lost.1800000000'],
  ])
    await trial.ask('POST', '/api/auth/register', { ...sent, username, via: by });
  expect(trial.services.store.all('select via from account order by id')).toEqual([
    { via: 'poster' },
    { via: null },
  ]);
});
