// The service worker: it opens the application without a network, and shows notifications while no page is there.
// Pages come from the network first, so that a fix is there on the next load; files that never change under one
// address come from the store at once.

import { isReminder, tabOfNotice } from './lib/notice-tab.ts';

interface Lasting extends Event {
  waitUntil(work: Promise<unknown>): void;
}
interface Asked extends Lasting {
  request: Request;
  respondWith(answer: Promise<Response>): void;
}
interface Told extends Lasting {
  data: unknown;
}
interface Pushed extends Lasting {
  data: { json(): unknown } | null;
}
interface Tapped extends Lasting {
  notification: Notification;
}
interface Page {
  url: string;
  visibilityState: DocumentVisibilityState;
  focus?(): Promise<unknown>;
  postMessage?(message: unknown): void;
}
interface Worker {
  location: Location;
  registration: ServiceWorkerRegistration;
  clients: {
    matchAll(which: { type: 'window'; includeUncontrolled: boolean }): Promise<Page[]>;
    openWindow?(address: string): Promise<unknown>;
    claim(): Promise<void>;
  };
  skipWaiting(): Promise<void>;
  addEventListener<E extends Event>(name: string, heard: (event: E) => void): void;
}

const worker = globalThis as unknown as Worker;

/** The build's hash, set when the site is built: a new build is a new worker with new stores. */
const BUILD = '__BUILD__';
const SHELL = `tolvek-shell-${BUILD}`;
const ASSETS = `tolvek-assets-${BUILD}`;
const CORE = ['/app.html', '/login.html', '/index.html', '/manifest.json', '/icon.png', '/config.js'];
/** What is opened offline with all that it loads: each sends on to the other, so neither may stand in for it. */
const WHOLE = ['/app.html', '/login.html'];
const isSignIn = (pathname: string): boolean => /^\/login(\.html)?$/.test(pathname);
/** The page's settings must reach everybody on the next load after a change. */
const NEVER_IMMUTABLE = '/config.js';

const isApi = (url: URL): boolean => url.pathname.startsWith('/api/');
/** Too large to be kept, and asked for in pieces, which the browser joins better by itself. */
const isFilm = (url: URL): boolean => url.pathname.startsWith('/videos/');
const isAsset = (url: URL): boolean =>
  url.pathname !== NEVER_IMMUTABLE &&
  (/\.(css|js|png|webp|svg|woff2?)$/.test(url.pathname) || url.searchParams.has('v'));

/** An answer from the desktop program's own copy of the site, which may be older than what is kept here. */
const bundled = (answer: Response): boolean => answer.headers.has('x-tolvek-bundled');

/** Asked for anew, past the browser's own store. Nothing when it cannot be had. */
async function fresh(address: string): Promise<Response | undefined> {
  try {
    const answer = await fetch(address, { cache: 'reload' });
    return answer.ok && !bundled(answer) ? answer : undefined;
  } catch {
    return undefined;
  }
}

/** Keeping is a favour: a full disk, or a part of a file, takes nothing from the page. */
async function keep(store: string, request: RequestInfo, answer: Response): Promise<void> {
  try {
    await (await caches.open(store)).put(request, answer);
  } catch {
    // It is asked for again next time.
  }
}

/** The pages with everything they load, so that the application opens offline from the first visit on. */
async function precache(): Promise<void> {
  await Promise.all(
    CORE.map(async (address) => {
      const answer = await fresh(address);
      if (!answer) return;
      const page = WHOLE.includes(address) ? await answer.clone().text() : '';
      await keep(SHELL, address, answer);
      const files = new Set([...page.matchAll(/="(\/[^"]*\?v=[^"]*)"/g)].map(([, file]) => file));
      await Promise.all(
        [...files].map(async (file) => {
          const asset = file && (await fresh(file));
          if (asset) await keep(ASSETS, file, asset);
        }),
      );
    }),
  );
}

/** An older build's files go once this one can open offline: an install on a bad line may have fetched nothing. */
async function sweep(): Promise<void> {
  const shell = await caches.open(SHELL);
  if (!(await shell.match('/app.html'))) return;
  for (const name of await caches.keys()) if (name !== SHELL && name !== ASSETS) await caches.delete(name);
}

async function asset(event: Asked): Promise<Response> {
  const { request } = event;
  const kept = await caches.match(request);
  if (kept) return kept;
  try {
    const answer = await fetch(request);
    if (answer.ok && !bundled(answer)) event.waitUntil(keep(ASSETS, request, answer.clone()));
    return answer;
  } catch {
    return Response.error();
  }
}

/** A line that is there and carries nothing is no network: what is kept opens after so long. */
const PATIENCE_MS = 3000;
/** Until then nothing waits again: a page asks for its settings right after itself. */
let waitedUntil = 0;

/** What is kept, once the network has had its time. */
async function instead(pathname: string, answered: () => boolean): Promise<Response | undefined> {
  if (Date.now() > waitedUntil) await new Promise((done) => setTimeout(done, PATIENCE_MS));
  if (answered()) return undefined;
  waitedUntil = Date.now() + 2 * PATIENCE_MS;
  return caches.match(pathname);
}

async function page(event: Asked): Promise<Response> {
  const { request } = event;
  // Kept by its path alone: the rest of an address may be words that were shared into it, or open an account.
  const { pathname } = new URL(request.url);
  let answered = false;
  const fetched = fetch(request).then(async (answer) => {
    answered = true;
    if (bundled(answer)) return (await caches.match(pathname)) ?? answer;
    if (answer.ok) event.waitUntil(keep(SHELL, pathname, answer.clone()));
    return answer;
  });
  // An answer that comes late is kept for the next time.
  event.waitUntil(fetched.catch(() => undefined));
  try {
    const late = instead(pathname, () => answered).then((kept) => kept ?? fetched);
    return await Promise.race([fetched, late]);
  } catch {
    return (
      (await caches.match(pathname)) ??
      (request.mode === 'navigate'
        ? await caches.match(isSignIn(pathname) ? '/login.html' : '/app.html')
        : undefined) ??
      new Response('Tolvek is offline and this page was never opened online.', {
        status: 503,
        headers: { 'Content-Type': 'text/plain' },
      })
    );
  }
}

worker.addEventListener<Lasting>('install', (event) => {
  event.waitUntil(precache().then(() => worker.skipWaiting()));
});

worker.addEventListener<Lasting>('activate', (event) => {
  event.waitUntil(sweep().then(() => worker.clients.claim()));
});

worker.addEventListener<Asked>('fetch', (event) => {
  const { method, url } = event.request;
  const address = new URL(url);
  // Yesterday's tasks after a reload would look exactly like lost work.
  if (method !== 'GET' || address.origin !== worker.location.origin || isApi(address) || isFilm(address))
    return;
  event.respondWith(isAsset(address) ? asset(event) : page(event));
});

worker.addEventListener<Told>('message', (event) => {
  if (event.data !== 'tolvek.flush') return;
  event.waitUntil(caches.keys().then((names) => Promise.all(names.map((name) => caches.delete(name)))));
});

const openPages = async (): Promise<Page[]> =>
  (await worker.clients.matchAll({ type: 'window', includeUncontrolled: true })).filter(({ url }) =>
    url.includes('/app'),
  );

const text = (value: unknown, otherwise: string): string =>
  typeof value === 'string' && value ? value : otherwise;

/** What a session and a break say on their way: each line takes the place of the one before. */
const LINES = ['tolvek-session', 'tolvek-break'];
/** Page and server say the same thing within so long of each other. */
const SAME_MS = { line: 30_000, reminder: 10 * 60_000 };

/** The notice of a page that says the same: it stands already. */
async function standing(tag: string): Promise<Notification | undefined> {
  if (!LINES.includes(tag) && !isReminder(tag)) return undefined;
  const [stands] = await worker.registration.getNotifications({ tag });
  const { at = 0 } = Object(stands?.data);
  return Date.now() - at < SAME_MS[LINES.includes(tag) ? 'line' : 'reminder'] ? stands : undefined;
}

/** A push always ends in a notice: browsers end the subscription of who shows none. */
async function notify(event: Pushed): Promise<void> {
  let push: Record<string, unknown> = {};
  try {
    push = Object(event.data?.json());
  } catch {
    // It shows that there is something.
  }
  const tag = text(push['tag'], 'tolvek');
  const { registration } = worker;
  const [stands, pages] = await Promise.all([standing(tag), openPages()]);
  // Who looks at Tolvek reads the line there.
  const seen = LINES.includes(tag) && pages.some(({ visibilityState }) => visibilityState === 'visible');
  const silent = !!stands || seen || push['silent'] === true;
  const stays = push['stays'] === true;
  // One that stands keeps its words: they may name a medicine where the push may not.
  await registration.showNotification(text(stands?.title ?? push['title'], 'Tolvek'), {
    body: text(stands?.body ?? push['body'], ''),
    tag,
    icon: '/icon.png',
    badge: '/icon.png',
    data: { tab: tabOfNotice(tag), at: Date.now() },
    silent,
    renotify: !silent && push['again'] === true,
    requireInteraction: stays,
    // What is silent may not.
    ...(stays && !silent && { vibrate: [300, 150, 300] }),
  } as NotificationOptions);
  if (seen) for (const notice of await registration.getNotifications({ tag })) notice.close();
  // A page in the background looks at the clock once a minute, and would say anew what was put away meanwhile.
  for (const page of pages) page.postMessage?.({ told: tag });
}

worker.addEventListener<Pushed>('push', (event) => event.waitUntil(notify(event)));

worker.addEventListener<Tapped>('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(
    openPages().then((pages) => {
      const open = pages.find((each) => each.focus);
      const { tab = 'now' } = Object(event.notification.data);
      open?.postMessage?.({ tab });
      return open
        ? open.focus?.()
        : worker.clients.openWindow?.(tab === 'now' ? '/app.html' : `/app.html#${tab}`);
    }),
  );
});
