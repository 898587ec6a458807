/*
 * Runs the service worker of `sw.ts` outside a browser, against small in-memory versions of the
 * globals it uses. `site` is what the network would answer, `stores` what is cached, `pages` which
 * windows are open, and `heard` holds the listeners that the worker registers on import. A test
 * sets these, fires an event through `tell` or `ask`, and looks at the answer, the stores or the
 * notices. The state is shared and not reset between tests, so their order matters: what one keeps
 * is still there for the next, until the flush empties it.
 */
import { expect, test, vi } from 'vitest';

/**
 * Only the script has the `?v=` by which `precache` picks the files to fetch along; the link to
 * `/about` must not be taken for one.
 */
const PAGE = '<script src="/app.js?v=1"></script><a href="/about">';
const stores = new Map<string, Map<string, Response>>();
/**
 * The worker keeps some things under a plain path and others under a whole request. Cutting off
 * the origin gives both one key, and the query stays part of it.
 */
const path = (request: RequestInfo) =>
  typeof request === 'string'
    ? request
    : new URL((request as Request).url).href.slice('https://t.example'.length);
const store = (name: string) => {
  const kept = stores.get(name) ?? new Map<string, Response>();
  stores.set(name, kept);
  return {
    // A body can be read only once, so a copy is handed out and the kept answer stays readable.
    match: async (request: RequestInfo) => kept.get(path(request))?.clone(),
    put: async (request: RequestInfo, answer: Response) => void kept.set(path(request), answer),
  };
};

let site: Record<string, Response | undefined> = {};
/** The line is there and carries nothing. */
let silent = false;
let pages: object[] = [];
const shown = vi.fn();
const heard: Record<string, (event: object) => void> = {};

vi.stubGlobal('fetch', async (request: RequestInfo) => {
  if (silent) return new Promise(() => undefined);
  const answer = site[path(request)];
  // A real `fetch` also rejects with a TypeError when there is no network; an error status would
  // take another way through the worker.
  if (!answer) throw new TypeError('offline');
  return answer.clone();
});
vi.stubGlobal('caches', {
  open: async (name: string) => store(name),
  keys: async () => [...stores.keys()],
  delete: async (name: string) => stores.delete(name),
  // Stores are searched in the order in which they were made, so an older build's page is found
  // first for as long as its store exists.
  match: async (request: RequestInfo) => {
    for (const name of stores.keys()) {
      const found = await store(name).match(request);
      if (found) return found;
    }
    return undefined;
  },
});
vi.stubGlobal('location', { origin: 'https://t.example' });
vi.stubGlobal('clients', { claim: async () => undefined, matchAll: async () => pages });
vi.stubGlobal('registration', { showNotification: shown });
vi.stubGlobal('skipWaiting', async () => undefined);
vi.stubGlobal('addEventListener', (name: string, listener: (event: object) => void) => {
  heard[name] = listener;
});
// Imported only here, since the worker adds its listeners as it loads: a static import would run
// before the globals are in place.
await import('./sw.ts');

/** Tells the worker something, and gives its answer once all of its work is done. */
async function tell(name: string, event: object = {}): Promise<Response | undefined> {
  const work: Promise<unknown>[] = [];
  let answer: Promise<Response> | undefined;
  const respondWith = (given: Promise<Response>) => {
    answer = given;
  };
  heard[name]?.({ ...event, respondWith, waitUntil: (more: Promise<unknown>) => work.push(more) });
  const given = await answer;
  // Work may be added while the answer is being made, so the answer is awaited first. The loop
  // also reaches what is pushed while it runs.
  for (const each of work) await each;
  return given;
}
const ask = async (address: string, method = 'GET') => {
  // The constructor refuses `navigate` as a mode, so it is set on the finished request.
  const request = new Request(new URL(address, 'https://t.example'), { method });
  // What has a name at its end is a file that a page loads.
  if (!/\.\w+$/.test(address)) Object.defineProperty(request, 'mode', { value: 'navigate' });
  const answer = await tell('fetch', { request });
  return answer && `${answer.status} ${await answer.text()}`;
};

test('the application opens offline from the first visit on, and never from an older build', async () => {
  // With no site the install fetches nothing. `sweep` then finds no `/app.html` in the new shell
  // and leaves this old store alone, which is why `/app` can still open from it.
  stores.set('tolvek-shell-old', new Map([['/app.html', new Response('old')]]));
  await tell('install');
  await tell('activate');
  expect(await ask('/app')).toBe('200 old'); // nothing newer could be fetched
  // It would send whoever has signed out back to the sign-in page.
  expect(await ask('/login')).toMatch(/^503/);
  // Not a navigation, so no page is given in its place.
  expect(await ask('/words.json')).toMatch(/^503/);

  site = {
    '/app.html': new Response(PAGE),
    '/app.js?v=1': new Response('app()'),
    '/login.html': new Response('<script src="/login.js?v=1"></script>'),
    '/login.js?v=1': new Response('login()'),
    '/app': new Response(PAGE),
  };
  await tell('install');
  await tell('activate');
  expect(stores.has('tolvek-shell-old')).toBe(false);
  site = {};
  expect(await ask('/app?tab=now')).toBe(`200 ${PAGE}`);
  expect(await ask('/app.js?v=1')).toBe('200 app()');
  expect(await ask('/login')).toMatch('login.js');
  expect(await ask('/login.js?v=1')).toBe('200 login()');
});

test('pages and settings are asked for first, files of a build are not asked for twice', async () => {
  site = { '/config.js?v=1': new Response('a'), '/b.css?v=1': new Response('a') };
  for (const address of ['/config.js?v=1', '/b.css?v=1']) expect(await ask(address)).toBe('200 a');
  site = { '/config.js?v=1': new Response('b'), '/b.css?v=1': new Response('b') };
  expect(await ask('/config.js?v=1')).toBe('200 b');
  expect(await ask('/b.css?v=1')).toBe('200 a');
  // An answer with this header gives way to the kept one and is not stored, so "b" comes back here
  // and again offline.
  site = { '/config.js?v=1': new Response('shell', { headers: { 'X-Tolvek-Bundled': '1' } }) };
  expect(await ask('/config.js?v=1')).toBe('200 b');
  site = {};
  expect(await ask('/config.js?v=1')).toBe('200 b');
});

test('on a line that carries nothing the page opens all the same, and its settings wait no second time', async () => {
  site = { '/app': new Response(PAGE), '/config.js?v=1': new Response('a') };
  for (const address of Object.keys(site)) await ask(address);
  vi.useFakeTimers();
  silent = true;
  const got: string[] = [];
  // `tell` would wait for ever on a line that never answers, so this only notes which addresses
  // were answered, and when.
  const load = (address: string) => {
    const respondWith = (answer: Promise<Response>) => answer.then(() => got.push(address));
    const request = new Request(`https://t.example${address}`);
    heard['fetch']?.({ request, respondWith, waitUntil: () => undefined });
  };
  load('/app');
  await vi.advanceTimersByTimeAsync(2990);
  expect(got).toEqual([]);
  await vi.advanceTimersByTimeAsync(10);
  // The page's wait ended at 3000 ms and spares others a wait for the next 6000, so the settings
  // come from the store at once. `/never-seen` has nothing kept and goes on hanging on the
  // network.
  load('/config.js?v=1');
  load('/never-seen');
  await vi.advanceTimersByTimeAsync(10);
  expect(got).toEqual(['/app', '/config.js?v=1']);
  silent = false;
  vi.useRealTimers();
});

test('what belongs to the account or to others, and films, are left alone', async () => {
  // No answer at all means that the browser handles the request itself. The film carries a `?v=`
  // and would pass for an asset if films were not ruled out earlier.
  for (const [address, method] of [
    ['/api/state', 'GET'],
    ['/videos/a.mp4?v=1', 'GET'],
    ['/app', 'POST'],
    ['https://elsewhere.example/a.js', 'GET'],
  ])
    expect(await ask(address as string, method)).toBeUndefined();
});

test('what an address says of a person is not kept with the page', async () => {
  site = { '/app?text=Ask+Dr+Petrescu': new Response(PAGE) };
  expect(await ask('/app?text=Ask+Dr+Petrescu')).toBe(`200 ${PAGE}`);
  // The page is kept under `/app` alone, so no key in any store holds the shared words.
  expect([...stores.values()].flatMap((kept) => [...kept.keys()]).join()).not.toMatch(/Petrescu/);
});

test('clearing the device leaves nothing, and says so offline', async () => {
  await tell('message', { data: 'tolvek.flush' });
  expect(stores.size).toBe(0);
  expect(await ask('/app')).toMatch(/^503 Tolvek is offline/);
});

test('every push ends in a notice, which leaves the words of a page as they stand', async () => {
  type Stands = { title: string; body: string; tag: string; data: unknown; close: () => void };
  let standing: Stands[] = [];
  vi.stubGlobal('registration', {
    getNotifications: async ({ tag }: { tag: string }) => standing.filter((each) => each.tag === tag),
    showNotification: async (title: string, how: Omit<Stands, 'title' | 'close'>) => {
      shown(title, how);
      const close = () => (standing = standing.filter(({ tag }) => tag !== how.tag));
      // A notice takes the place of one with the same tag, so the old one goes before the new one
      // is added.
      close();
      standing.push({ title, ...how, close });
    },
  });
  const push = (said?: object) => tell('push', { data: said ? { json: () => said } : null });
  const postMessage = vi.fn();
  const page = { url: 'https://t.example/app', visibilityState: 'hidden', postMessage };
  pages = [page];
  await push({ tag: 'tolvek-session', title: 'Half way', silent: true });
  expect(postMessage).toHaveBeenCalledWith({ told: 'tolvek-session' });
  standing = [
    { title: 'Time for Iron', body: '', tag: 'med|m|8', data: { at: Date.now() }, close: () => {} },
  ];
  // The standing notice is moments old, within the ten minutes for reminders, so its title is kept
  // and it makes no sound.
  await push({ tag: 'med|m|8', title: 'Medication reminder' });
  // Yesterday's, which nobody has put away.
  standing = [{ title: 'Walk', body: '', tag: 'rt|w|0|0', data: { at: Date.now() - 8e7 }, close: () => {} }];
  // 8e7 ms is over 22 hours, far past the ten minutes, so this one brings its own words and is not
  // silent.
  await push({ tag: 'rt|w|0|0', title: 'A walk' });
  // Who looks at Tolvek reads the line there.
  pages = [{ ...page, visibilityState: 'visible' }];
  // With a page in view the notice is still shown, but silently in spite of `again`, and then
  // closed. Only the walk is left standing.
  await push({ tag: 'tolvek-break', title: 'Time is up', again: true });
  expect(standing.map(({ tag }) => tag)).toEqual(['rt|w|0|0']);
  pages = [];
  // A push without data falls back to the name, the general tag and the first tab.
  await push();
  await push({ tag: 'tolvek-ch-1', title: 'First day' });
  expect(shown.mock.calls).toMatchObject([
    ['Half way', { silent: true }],
    ['Time for Iron', { tag: 'med|m|8', silent: true }],
    ['A walk', { silent: false }],
    ['Time is up', { silent: true, renotify: false }],
    ['Tolvek', { body: '', tag: 'tolvek', data: { tab: 'now' } }],
    ['First day', { data: { tab: 'challenges' } }],
  ]);
});

test('a notice that is pressed opens its screen, in the page that is there or in a new one', async () => {
  const [openWindow, postMessage, focus] = [vi.fn(), vi.fn(), vi.fn()];
  // The worker looks up `clients` on the global at each call, so replacing it after the import
  // still takes effect.
  vi.stubGlobal('clients', { matchAll: async () => pages, openWindow });
  const tap = (tab: string) => tell('notificationclick', { notification: { close: vi.fn(), data: { tab } } });
  pages = [];
  await tap('now');
  await tap('challenges');
  expect(openWindow.mock.calls).toEqual([['/app.html'], ['/app.html#challenges']]);
  pages = [{ url: 'https://t.example/app', postMessage, focus }];
  await tap('challenges');
  expect([postMessage.mock.calls, focus.mock.calls.length]).toEqual([[[{ tab: 'challenges' }]], 1]);
});
