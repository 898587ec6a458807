/*
 * Sends requests through the whole application and checks the status, headers and body that come
 * back. Each test builds a Trial of its own and asks it as a stranger through `trial.ask` or as a
 * signed-in person through `ana.ask`. Time is moved with `trial.pass` instead of waited for, and
 * the `/test/` paths switch states such as maintenance, country and languages. Stubs of `console`
 * and `fetch` are global and outlive a Trial, so they have to be put back.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { settle, Trial } from './testing.ts';

const JSON_TYPE = { 'Content-Type': 'application/json' };

test('refusals: one sentence, a code, the build, and nothing of what was sent', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  await ana.ask('POST', '/api/user/locale', { language: 'de', locale: 'de-DE' });
  // The host cases follow `ownHost`: port and brackets are cut off first, so `[::1]:8080` becomes
  // `::1`, which `isIP` accepts like any address in numbers, while `evil.example:8080` becomes a
  // foreign name and gets 421. Two bodies are whole JSON and still refused: a list where an object
  // is wanted, and one of 70,000 letters, which is stopped by its size with 413.
  const cases: [
    method: string,
    path: string,
    body: unknown,
    headers: Record<string, string>,
    answer: object,
  ][] = [
    ['GET', '/api/nothing', undefined, {}, { status: 404, body: { code: 'notFound' } }],
    ['GET', '/api/state', undefined, {}, { status: 401, body: { code: 'signedOut' } }],
    ['GET', '/api/state', undefined, { Authorization: 'Bearer ' }, { status: 401 }],
    ['GET', '/api/state', undefined, { Authorization: 'Bearer made-up' }, { status: 401 }],
    ['POST', '/api/auth/login', '{"username":', {}, { status: 400, body: { code: 'badInput' } }],
    [
      'POST',
      '/api/auth/login',
      `{"username":${'['.repeat(5000)}${']'.repeat(5000)}}`,
      {},
      { status: 400, body: { code: 'badInput' } },
    ],
    ['POST', '/api/auth/login', '["a"]', {}, { status: 400 }],
    ['POST', '/api/auth/login', 'username=a', { 'Content-Type': 'text/plain' }, { status: 415 }],
    [
      'POST',
      '/api/auth/login',
      { username: 'a'.repeat(70_000) },
      {},
      { status: 413, body: { code: 'tooBig' } },
    ],
    ['GET', '/api/where', undefined, { Host: 'evil.example:8080' }, { status: 421 }],
    ['GET', '/', undefined, { Host: 'evil.example' }, { status: 421 }],
    ['GET', '/api/where', undefined, { Host: '192.168.1.20:8080' }, { status: 200 }],
    ['GET', '/api/where', undefined, { Host: '[::1]:8080' }, { status: 200 }],
  ];
  for (const [method, path, body, headers, answer] of cases) {
    const reply = await trial.ask(method, path, body, headers);
    expect(reply, `${method} ${path}`).toMatchObject(answer);
    // Even the 421 has the build, because `carried` is registered ahead of `ownHost` and sets its
    // headers after `next()` has come back.
    expect(reply.headers.get('x-tolvek-build')).toBe('b0000001');
  }
});

test('a fault here is told to the log, not to the person', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Closed only after `person()` has signed up, since that needs the store; the next request that
  // reads it then throws inside the server.
  trial.services.store.close();
  const reply = await ana.ask('GET', '/api/state');
  expect(reply).toMatchObject({ status: 500, body: { code: 'failed' } });
  // `toMatchObject` lets additional fields pass, so the keys are compared exactly: a detail of the
  // fault added to the body would fail here.
  expect(Object.keys(reply.body).sort()).toEqual(['code', 'error']);
  expect(log).toHaveBeenCalled();
  log.mockRestore();
});

test('only the origins on the list may read answers, refusals included', async () => {
  const trial = new Trial({ origins: ['https://app.example.org'] });
  // The request has no token, so the GET answers are refusals, and their headers show that a
  // refusal can be read across origins too.
  const allow = async (origin: string, method = 'GET') =>
    (await trial.ask(method, '/api/state', undefined, { Origin: origin })).headers;
  const own = await allow('https://app.example.org');
  expect(own.get('access-control-allow-origin')).toBe('https://app.example.org');
  expect(own.get('access-control-expose-headers')).toContain('X-Tolvek-Build');
  // This origin is not in the list given above; `carried` also admits the site's own. The allowed
  // request headers are named for OPTIONS alone, hence the method.
  expect((await allow('http://localhost:8080', 'OPTIONS')).get('access-control-allow-headers')).toContain(
    'X-Tolvek-Pass',
  );
  expect((await allow('https://evil.example')).get('access-control-allow-origin')).toBeNull();
});

test('a made-up token buys no tries of its own', async () => {
  const trial = new Trial();
  trial.pass(0);
  const states = [];
  for (let i = 0; i < 245; i++)
    states.push((await trial.ask('GET', '/api/where', undefined, { Authorization: `Bearer x${i}` })).status);
  // 245 tokens, each different, and 5 refusals: 240 tries went through on one shared count. Were
  // the tries counted by token, each would be a first one and no 429 would come.
  expect(states.filter((status) => status === 429)).toHaveLength(5);
});

test('country and languages: as set, as a proxy says, or as tried', async () => {
  const trial = new Trial({ country: 'at', countryHeader: 'x-country' });
  const where = async (country: string) =>
    (await trial.ask('GET', '/api/where', undefined, { 'X-Country': country })).body['country'];
  // `DE` is taken from the header in small letters. `T1` is no country and an empty header says
  // nothing, so both fall back to the `at` of the settings.
  expect([await where('DE'), await where('T1'), await where('')]).toEqual(['de', 'at', 'at']);
  // A null that was set on trial is an answer of its own: it outranks both the header and the
  // setting.
  await trial.ask('POST', '/test/country', { country: null });
  expect(await where('DE')).toBeNull();

  const locales = async (query = '') => (await trial.ask('GET', `/api/locales${query}`)).body;
  expect(await locales()).toEqual({ enabled: true, langs: ['en'] });
  await trial.ask('POST', '/test/locales', { langs: ['de'], preview: { token: 'look', langs: ['pl'] } });
  expect(await locales('?preview=other')).toEqual({ enabled: true, langs: ['en', 'de'] });
  expect(await locales('?preview=look')).toEqual({ enabled: true, langs: ['en', 'de', 'pl'], preview: true });
});

describe('maintenance', () => {
  test('closes everything but what a waiting page asks, and opens for a pass', async () => {
    const trial = new Trial();
    const ana = await trial.person();
    // The live connection has to be open before maintenance starts, as the test is about it being
    // closed from the server's side.
    const { isOpen } = await trial.listen(ana.token);
    const { body } = await trial.ask('POST', '/test/maintenance', {
      on: true,
      note: 'Back at noon.',
      pass: true,
    });
    const pass = { 'X-Tolvek-Pass': body['pass'] as string };
    expect(body['pass']).toMatch(/^[a-z]{2}_[\w-]{43}$/);
    await settle();
    expect(isOpen()).toBe(false);
    expect(await ana.ask('GET', '/api/state')).toMatchObject({
      status: 503,
      body: { error: 'maintenance', note: 'Back at noon.' },
    });
    expect((await trial.ask('GET', '/api/where')).status).toBe(200);
    const asked = async (headers = {}) =>
      (await trial.ask('GET', '/api/maintenance', undefined, headers)).body;
    expect(await asked()).toEqual({ on: true, pass: false, note: 'Back at noon.', down: false });
    expect(await asked(pass)).toMatchObject({ on: true, pass: true });
    expect((await ana.ask('GET', '/api/state', undefined, pass)).status).toBe(200);
    // The pass opened the door a moment ago and no longer does after 13 hours, so it runs out by
    // itself while maintenance is still on.
    trial.pass(13 * 3_600_000);
    expect((await ana.ask('GET', '/api/state', undefined, pass)).status).toBe(503);
    await trial.ask('POST', '/test/maintenance', { on: false });
    expect((await ana.ask('GET', '/api/state')).status).toBe(200);
  });
});

describe('the sky', () => {
  // Runs after a failed test as well, so a stubbed `fetch` can't reach the next one.
  afterEach(() => vi.unstubAllGlobals());
  const serve = (answer: (url: URL) => unknown) => {
    const fetch = vi.fn(async (url: string) => Response.json(answer(new URL(url))));
    vi.stubGlobal('fetch', fetch);
    return fetch;
  };

  test('is asked for once in half an hour, to within some kilometres', async () => {
    const trial = new Trial({ weather: true });
    trial.pass(0);
    // Plays both services: a URL with `name` is a search for a place, the rest ask for the
    // weather. It knows `lisbon` in small letters alone, so `Nowhere` finds nothing and the time
    // zone has to supply the place.
    const fetch = serve((url) =>
      url.searchParams.has('name')
        ? {
            results:
              url.searchParams.get('name') === 'lisbon'
                ? [{ latitude: 38.71667, longitude: -9.13333 }]
                : undefined,
          }
        : { current: { weather_code: 81 }, daily: { sunrise: [1_767_166_800], sunset: [0] } },
    );
    const ask = async () => (await trial.ask('GET', '/api/weather?place=Nowhere&tz=Lisbon')).body;
    // Sunrise arrives in seconds and leaves in milliseconds, times 1000; a sunset of 0 means there
    // is none and becomes null.
    expect(await ask()).toEqual({ ok: true, kind: 'rain', rise: 1_767_166_800_000, set: null });
    expect(fetch.mock.calls.at(-1)![0]).toMatch(/latitude=38\.7&longitude=-9\.1&/);
    await ask();
    // Three calls for two questions: the search for `Nowhere`, the search for `lisbon` and the
    // weather. The second question costs none. After 31 minutes all three are made again, which
    // gives 6.
    expect(fetch).toHaveBeenCalledTimes(3);
    trial.pass(31 * 60_000);
    await ask();
    expect(fetch).toHaveBeenCalledTimes(6);
  });

  test('without a network says so and leaves it alone for five minutes', async () => {
    const trial = new Trial({ weather: true });
    trial.pass(0);
    const fetch = vi.fn(() => Promise.reject(new TypeError('fetch failed')));
    vi.stubGlobal('fetch', fetch);
    const ask = async () => (await trial.ask('GET', '/api/weather?place=&tz=Lisbon')).body;
    // The failure is remembered too: the second question gets the same answer without another
    // call, until six minutes have passed.
    expect([await ask(), await ask()]).toEqual([{ ok: false }, { ok: false }]);
    expect(fetch).toHaveBeenCalledTimes(1);
    trial.pass(6 * 60_000);
    await ask();
    expect(fetch).toHaveBeenCalledTimes(2);
  });
});

test('large answers travel compressed', async () => {
  const trial = new Trial();
  const state = { tasks: Array.from({ length: 500 }, (_, id) => ({ id, name: `Task ${id}` })) };
  const ana = await trial.person({ state });
  const headers = { Authorization: `Bearer ${ana.token}`, 'Accept-Encoding': 'gzip, br', ...JSON_TYPE };
  // Asked of the app directly to get the raw response. No network client unpacks it on the way, so
  // the test does that itself; the 500 tasks make some 14 KB of JSON.
  const response = await trial.app.request('/api/state', { headers });
  expect(response.headers.get('content-encoding')).toBe('gzip');
  const plain = response.body!.pipeThrough(new DecompressionStream('gzip'));
  expect(((await new Response(plain).json()) as { data: object }).data).toEqual(state);
});

test('a clock that is put back by a day makes nobody wait for one', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const save = async (deviceId: string, rev: number, base: number | null) =>
    (await ana.ask('PUT', '/api/state', { data: {}, rev, base, deviceId })).status;
  const signIn = async (password: string) =>
    (await trial.ask('POST', '/api/auth/login', { username: ana.username, password })).status;
  const { key } = (await ana.ask('POST', '/api/capture/key')).body;
  await trial.ask('POST', '/api/capture', { text: 'Milk' }, { Authorization: `Bearer ${key}` });
  const waiting = async () => ((await ana.ask('GET', '/api/inbox')).body['items'] as unknown[]).length;

  // A day ahead, three waits are started: the phone's save holds off the laptop (423), ten wrong
  // passwords hold off the right one (429), and reading the inbox hides its item from the next
  // reading.
  trial.pass(24 * 3_600_000);
  await save('phone', 5, null);
  for (let i = 0; i < 10; i++) await signIn('wrong');
  expect([await save('laptop', 6, 5), await signIn(ana.password)]).toEqual([423, 429]);
  expect([await waiting(), await waiting()]).toEqual([1, 0]);
  // Now all three marks lie a day in the future. Measured plainly against the clock they would
  // last that day as well; instead the save, the sign-in and the item come through at once.
  trial.pass(-24 * 3_600_000);
  expect([await save('laptop', 6, 5), await signIn(ana.password), await waiting()]).toEqual([200, 200, 1]);
});
