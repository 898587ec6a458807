/*
 * Walks through the public pages in a browser and checks that they can be read, used and left for
 * the application. Each journey drives the page it is handed, opens further windows with another,
 * and uses ask to change what the server reports. The long rounds over many pages gather their
 * findings in a list and throw once at the end, so one run names every page concerned. The other
 * checks throw where they stand. The last journey also builds the site into a temporary folder and
 * serves some of its files in place of the server's answers.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { build } from '../script/build.ts';
import { publicPages } from '../script/pages.ts';
import { PAGES } from '../web/pages/list.ts';
import { barriers, journey, press, until } from './kit.ts';

/**
 * Options for the journeys in which nobody is signed in.
 */
const NOBODY = { as: null };
/**
 * Resolved from the folder of these tests, so it does not matter where the run is started.
 */
const web = resolve(import.meta.dirname, '../web');

journey(
  'Every public page is whole without scripts, on a small phone with text twice its size',
  { ...NOBODY, window: { javaScriptEnabled: false, viewport: { width: 320, height: 640 } } },
  async ({ page }) => {
    // Scripts of the page are off, yet evaluate still works, because the browser runs it from
    // outside the page.
    const wide: string[] = [];
    // Each in English, and in one other language.
    const languages = ['de', 'fr', 'es', 'it', 'nl', 'pl'];
    // Every page gives two paths, and the second takes its language in turn: the page at index 7
    // is read in French, as 7 % 6 is 1. The 6 has to follow the length of the list, or a language
    // added there is not used.
    for (const name of PAGES.flatMap(({ name }, i) => [name, `${languages[i % 6]}/${name}`])) {
      const answer = await page.goto(`/${name}`);
      if (answer?.status() !== 200) throw new Error(`/${name} answers ${answer?.status()}`);
      // The answer holds the width of the document first, then the beginning of each text that is
      // cut off. A page that fits answers with 320 and nothing more.
      const found = await page.evaluate(() => {
        document.documentElement.style.fontSize = '200%';
        // Both widths are rounded, so one pixel of difference is allowed. Inline and hidden
        // elements have a clientWidth of 0 and cannot be judged this way.
        const cut = [...document.querySelectorAll<HTMLElement>('h1, h2, h3, p, li, a, .btn')].filter(
          (el) => !el.closest('.wide, .sitenav') && el.scrollWidth > el.clientWidth + 1 && el.clientWidth > 0,
        );
        return [document.documentElement.scrollWidth, ...cut.map((el) => el.textContent?.slice(0, 40))];
      });
      if (found[0] !== 320 || found.length > 1) wide.push(`/${name}: ${found.join(' | ')}`);
    }
    if (wide.length) throw new Error(`Too wide:\n${wide.join('\n')}`);
    // A link to the footer stands in for the menu.
    await page.locator('#menubtn').click();
    await page.getByRole('link', { name: 'Terms', exact: true }).click();
    await page.getByRole('heading', { name: 'Terms', exact: true }).waitFor();
  },
);

journey(
  'Public pages stand in nobody’s way, light and dark, small and large',
  NOBODY,
  async ({ page, another }) => {
    const large = await another({
      ...NOBODY,
      window: { viewport: { width: 1280, height: 900 }, colorScheme: 'dark' },
    });
    // Eight pages in two windows make sixteen visits before anything is thrown.
    const found: string[] = [];
    for (const name of [
      'about',
      'articles',
      'docs',
      'setup',
      'status',
      'privacy',
      'impressum',
      'tolvek-vs-calendar',
    ])
      for (const window of [page, large]) {
        await window.goto(`/${name}`);
        found.push(...(await barriers(window)).map((barrier) => `/${name}: ${barrier}`));
      }
    if (found.length) throw new Error(found.join('\n'));

    // The open menu keeps the keyboard, and gives it back.
    await page.goto('/about');
    await press(page, 'Menu');
    for (let i = 0; i < 15; i++) await page.keyboard.press('Tab');
    // Where the focus is has to be read before Escape, which moves it. After fifteen steps it must
    // still be in the panel or on its button.
    const inside = await page.evaluate(() => !!document.activeElement?.closest('#menupanel, #menubtn'));
    await page.keyboard.press('Escape');
    const back = await page.evaluate(() => document.activeElement?.id);
    if (!inside || back !== 'menubtn') throw new Error(`The keyboard is at ${back}`);
  },
);

journey('A look chosen in the application holds on the site, and the other way round', async ({ page }) => {
  await page.goto('/app');
  // The application's own entries are kept and three are laid over them. The key mine stands for
  // whatever the site has no use for, and must still be there after the site has written the
  // theme.
  await page.evaluate(() => {
    const key = 'tolvek.device.v1';
    const device = JSON.parse(localStorage.getItem(key) ?? '{}');
    localStorage.setItem(key, JSON.stringify({ ...device, theme: 'dark', textSize: 'large', mine: 1 }));
  });
  // This returns as soon as the answer begins to arrive, so the theme is looked for while the page
  // is still loading. The text size is read after the load.
  await page.goto('/articles', { waitUntil: 'commit' });
  const root = page.locator('html');
  await until('dark before anything else', async () => (await root.getAttribute('data-theme')) === 'dark');
  await page.waitForLoadState();
  if ((await root.getAttribute('data-text')) !== 'large') throw new Error('The text is not large');
  // Whoever is signed in is let in at once.
  await page.setViewportSize({ width: 1280, height: 900 });
  const theme = page.locator('.siteacts .themebtn');
  const seen: unknown[] = [];
  // From dark, three clicks go once round the themes. The three labels must all differ and the
  // last must be dark again, which is also what has to be stored.
  for (let i = 0; i < 3; i++) {
    await theme.click();
    seen.push(await theme.getAttribute('aria-label'));
  }
  const device = await page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '{}'));
  if (device.theme !== 'dark' || device.mine !== 1) throw new Error(`Kept: ${JSON.stringify(device)}`);
  if (seen[2] !== 'Theme: Dark. Change it.' || new Set(seen).size < 3) throw new Error(seen.join(' | '));
  await page.getByRole('banner').getByRole('link', { name: 'Open Tolvek' }).click();
  await page.getByRole('button', { name: 'Sail now', exact: true }).waitFor();
});

journey(
  'The status page says what is true: working, closed, not answering, offline',
  NOBODY,
  async ({ page, ask }) => {
    const says = (text: string) => page.locator('#stnowtext', { hasText: text }).waitFor();
    // Makes the open page look again without loading it anew, which could not work once the device
    // is offline. If the page has no such function nothing happens, and the wait for the next text
    // fails.
    const again = () =>
      page.evaluate(() => (globalThis as { TolvekStatus?: { look(): Promise<void> } }).TolvekStatus?.look());
    // The kind of the incident is written as markup: put into the page as HTML it would become an
    // image, put in as text it stays words.
    await ask('POST', '/test/status', {
      history: true,
      uptime: 99.5,
      days: [{ day: '2026-07-01', pct: 97 }],
      incidents: [
        {
          kind: '<img src=x onerror=alert(1)>',
          from: '2026-07-01T10:00:00Z',
          to: '2026-07-01T12:30:00Z',
          minutes: 150,
        },
      ],
    });
    await page.goto('/status');
    await says('Tolvek is working.');
    // The 150 minutes of the incident are shown as 150 / 60 = 2.5 hours. This wait also has to
    // come before the two checks below, which look once and do not wait.
    await page.getByText('2.5 hours').waitFor();
    if (await page.locator('#stinc img').count()) throw new Error('An incident became markup');
    if (await page.locator('[data-c=photos]').isVisible())
      throw new Error('A part that is not set up is shown');
    await ask('POST', '/test/status', {});
    await ask('POST', '/test/maintenance', { on: true });
    await again();
    await says('Tolvek is being worked on.');
    if (await page.locator('#tolvek-maint').count()) throw new Error('The notice lies over the status page');
    await ask('POST', '/test/maintenance', { on: false });
    // Only the status call fails here. The page itself was delivered, so the site must still be
    // marked as working.
    await page.route('**/api/status', (route) => route.abort());
    await again();
    await says('Tolvek is not answering.');
    if ((await page.locator('[data-c=site] .stword').innerText()) !== 'Working')
      throw new Error('The site is up');
    // The status call still fails as before, but now the cause is the device, and no part may be
    // blamed for it.
    await page.context().setOffline(true);
    await again();
    await says('Your device is offline.');
    if (await page.getByText('Not answering').count()) throw new Error('Something is marked as down');
    await page.context().setOffline(false);
  },
);

journey(
  'A tablet that calls itself a Mac gets the steps for iPhone and iPad, and an address opens another device',
  NOBODY,
  async ({ page }) => {
    // These values are in place before the page's own scripts run, on every page opened from here
    // on. A Mac has no touch points, so the 5 is what gives the tablet away.
    await page.addInitScript(() => {
      Object.defineProperty(navigator, 'userAgent', {
        value: 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)',
      });
      Object.defineProperty(navigator, 'platform', { value: 'MacIntel' });
      Object.defineProperty(navigator, 'maxTouchPoints', { value: 5 });
    });
    // The first visible heading is passed over; the second one names the device.
    const shown = async () =>
      page
        .locator('main section:visible > h2')
        .allInnerTexts()
        .then(([, device]) => device);
    // The second address ends in half a character, on which decodeURIComponent throws, and the
    // page must fall back to the device it found. The last one names a chapter, not a device, and
    // must leave the choice alone.
    for (const [address, device] of [
      ['/setup', 'iPhone and iPad'],
      ['/setup#%E0%A4', 'iPhone and iPad'],
      ['/setup#windows-install', 'Windows'],
      ['/setup#guide-goals', 'iPhone and iPad'],
    ] as const) {
      // Going from one /setup address to another would only change the part after the #, without a
      // new load. The page in between makes each address a fresh start.
      await page.goto('/about');
      await page.goto(address);
      if ((await shown()) !== device) throw new Error(`${address} shows ${await shown()}`);
    }
    await press(page, 'Android');
    if ((await shown()) !== 'Android') throw new Error('Android was chosen');
  },
);

journey(
  'A link to a chapter opens with the film at its second, paused, and the time beside a step plays from there',
  NOBODY,
  async ({ page }) => {
    const film = page.locator('#v-guide');
    // Three answers: whether the film is paused, at which second, and whether its top lies within
    // 120 pixels of the window's top.
    const stands = () =>
      film.evaluate((video: HTMLVideoElement) => [
        video.paused,
        video.currentTime,
        Math.abs(video.getBoundingClientRect().top) < 120,
      ]);
    await page.goto('/setup#guide-goals');
    const start = Number(await page.locator('[href="#guide-goals"].chap').getAttribute('data-t'));
    // The three answers are compared as one text. If the chapter began at second 42, it would have
    // to read true,42,true.
    await until('it stands at its second', async () => `${await stands()}` === `true,${start},true`);
    if ((await page.locator('[aria-current=true].chap').getAttribute('href')) !== '#guide-goals')
      throw new Error('Another chapter is marked');
    await page.getByRole('link', { name: '0:00 One next step' }).click();
    // Playing is not enough: a time below the chapter's start shows that the film went back to
    // 0:00 first.
    await until('it plays from there', async () => {
      const [paused, at] = await stands();
      return !paused && Number(at) < start;
    });
  },
);

journey(
  'A page that exists in French is offered in French, and "no" is an answer',
  async ({ page, ask, another }) => {
    await page.close();
    // The test's own translation: each text of the page between signs of its own.
    const all: Record<string, string> = {};
    // Called for what it leaves behind, not for its result: each text that is looked up is written
    // into all. The build below needs that filled list, so the order matters.
    publicPages(web, {
      fr: new Proxy(all, {
        // Any key is reported as present, so a check for a missing translation finds none. It must
        // be called configurable, since a proxy may not report a fixed property that its target
        // lacks.
        getOwnPropertyDescriptor: (_, key) => ({ configurable: true, enumerable: true, value: key }),
        get: (_, key) => {
          all[String(key)] ??= `«${String(key)}»`;
          return all[String(key)];
        },
      }),
    });
    const folder = mkdtempSync(join(tmpdir(), 'tolvek-french-'));
    await build(folder, { fr: all });
    const worker = (at: string) => readFileSync(join(at, 'sw.js'), 'utf8');
    // The comparison needs the ordinary build to be there already.
    if (worker(folder) !== worker(join(web, '../build')))
      throw new Error('Other words on a public page made another service worker');
    await ask('POST', '/test/locales', { langs: ['en', 'fr'] });
    const reader = await another({ window: { locale: 'fr-FR' } });
    const loaded: string[] = [];
    reader.on('request', (request) => loaded.push(new URL(request.url()).pathname));
    // The pattern for about also fits /fr/about. Playwright asks the route added last first, so
    // the French page must come after the English one in this list.
    for (const path of ['about.html', 'fr/about.html', 'site/words-fr.js'])
      await reader.route(new RegExp(`/${path.replace('.html', '')}(?:[?#].*)?$`), (route) =>
        route.fulfill({
          body: readFileSync(join(folder, path)),
          contentType: path.endsWith('.js') ? 'text/javascript' : 'text/html',
        }),
      );
    await reader.goto('/about');
    const offer = reader.locator('.langoffer');
    await offer.getByText('«Read this page in English?»').waitFor();
    await offer.getByRole('link').click();
    await reader.waitForURL('**/fr/about');
    await reader.getByRole('heading', { name: '«How Tolvek works»' }).waitFor();
    if (await offer.count()) throw new Error('A French page offers French');
    // Who took it up once has chosen: the English address leads there.
    const before = loaded.filter((path) => path.startsWith('/locales/'));
    await reader.goto('/about');
    await reader.waitForURL('**/fr/about');
    // What was requested while French was chosen is struck from the list. Catalogues asked for
    // before that stay in it and still count at the end.
    loaded.splice(0, loaded.length, ...before);

    // A choice may be kept in the storage or in a cookie, so both are emptied and the reader is
    // new again.
    await reader.evaluate(() => localStorage.clear());
    await reader.context().clearCookies();
    await reader.goto('/about');
    await offer.getByRole('button').click();
    await reader.reload();
    // That something does not appear cannot be waited for, so the offer gets half a second in
    // which it could.
    await reader.waitForTimeout(500);
    if (await offer.count()) throw new Error('It was declined');
    if (loaded.some((path) => path.startsWith('/locales/'))) throw new Error('A catalogue was loaded');
    const chosen = await reader.evaluate(() => localStorage.getItem('tolvek.locale') ?? document.cookie);
    if (chosen) throw new Error(`A refusal chose a language: ${chosen}`);
    rmSync(folder, { recursive: true });
  },
);
