// Tolvek without an account: the invented week is whole at any hour, what is done in it stays, and no server is told.
import { ok as assert, deepEqual as equal } from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { journey, press, until } from './kit.ts';

/**
 * The order of the waits matters, since the checks need a finished page: first a task on offer,
 * then a settled engine, then 15 seconds of the page's clock, in which a sheet that opens by
 * itself would have shown up among the overlays.
 */
const wholeWeek = async (page: Page): Promise<void> => {
  await page.locator('.nowpick .row-name').waitFor();
  // The order of the day is the engine's, and comes a moment later.
  await page.evaluate(() => globalThis.TOLVEK_ENGINE?.settled());
  // What would come by itself comes within seconds.
  await page.clock.runFor(15_000);
  equal(await page.locator('#overlays > *').count(), 0);
  equal(await page.locator('.harbour--hero').count(), 1);
  const sail = await page.locator('.nowacts .btn--primary').boundingBox();
  const dock = await page.locator('#app > nav').boundingBox();
  // Below a width of 600 the button need only be there. In wider windows its lower edge counts: y
  // 820 and height 60 give 880, within 900, the height of the wide window opened further down.
  const phone = (page.viewportSize()?.width ?? 0) < 600;
  assert(
    sail && dock && (phone || sail.y + sail.height <= 900),
    'Sail now is on the first screen of a computer',
  );
};

for (const [when, at] of [
  ['on a Monday morning', '2026-07-06T08:00'],
  ['on a Saturday night', '2026-07-11T22:30'],
  ['after midnight', '2026-07-08T00:10'],
] as const)
  journey(`The demonstration is whole ${when}`, { as: null, at }, async ({ page, another }) => {
    await page.goto('/demo');
    await wholeWeek(page);
    const future = await page.evaluate(() => {
      const { log, feed, tasks } = JSON.parse(localStorage.getItem('tolvek.demo.v1') ?? '{}');
      // A doneAt wins over at. An at that is no number, such as "15:00" or none, gives NaN and so
      // 0, which counts as past. What remains to be counted are real moments later than the page's
      // clock.
      const times = [...log, ...feed, ...tasks].map(({ at, doneAt }) => doneAt ?? (Number(at) || 0));
      return times.filter((time) => time > Date.now()).length;
    });
    equal(future, 0);
    for (const tab of ['Plan', 'Tasks', 'Progress']) {
      await page.locator('#app > nav').getByRole('button', { name: tab }).click();
      await page.locator('.demobar').waitFor();
      equal(await page.locator('#main .notice:not(.demobar, .coachline)').allInnerTexts(), []);
    }
    const wide = await another({
      as: null,
      at,
      window: { viewport: { width: 1280, height: 900 }, colorScheme: 'dark' },
    });
    await wide.goto('/demo');
    await wholeWeek(wide);
  });

/** What may be asked of the server. */
const ASKED = /^\/api\/(?:maintenance|locales|where|engine\/demo|demo\/events)$/;

type Week = { log: unknown[]; tasks: { id: string; name: string }[]; feed: { nm: string }[] };
const week = (page: Page): Promise<Week> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.demo.v1') ?? '{}'));

journey(
  'What a visitor does in the demonstration is kept, in their language, and their account begins empty',
  { as: null, at: '2026-07-06T09:00' },
  async ({ page }) => {
    const others: string[] = [];
    const events: string[] = [];
    page.on('request', (request) => {
      const { pathname } = new URL(request.url());
      if (pathname.startsWith('/api/') && !ASKED.test(pathname)) others.push(pathname);
      if (pathname === '/api/demo/events')
        events.push((request.postDataJSON() as { events: [{ name: string }] }).events[0].name);
    });
    // Both answers have to be in place before the page is opened. The German file holds just three
    // names, so only these can be looked for later.
    await page.route('**/api/locales*', (route) =>
      route.fulfill({ json: { enabled: true, langs: ['en', 'de'] } }),
    );
    const demo = { t1: 'Den Laborbericht schreiben', t2: 'Den Artikel lesen', t5: 'Meine Stunden senden' };
    await page.route('**/locales/de.json', (route) => route.fulfill({ json: { v2: { demo } } }));

    await page.goto('/demo');
    await press(page, 'Sail now');
    await page.locator('#timer').waitFor();
    // The page's clock is moved on by 11 minutes, so the session gets a length without the test
    // waiting for it.
    await page.clock.runFor(11 * 60_000);
    await page.locator('#finishbtn').click();
    await until('the session is in the log', async () => (await week(page)).log.length === 7);
    await page.reload();
    equal((await week(page)).log.length, 7);

    await page.locator('#app > nav').getByRole('button', { name: 'Tasks' }).click();
    await page.getByText('Read the article').first().click();
    await page.locator('#tactname').fill('Read <b>my</b> article');
    await page.locator('#tactname').press('Enter');
    await page.reload();
    await page.getByRole('button', { name: 'Language' }).click();
    await page.getByRole('button', { name: 'German' }).click();
    const names = async () => (await week(page)).tasks.slice(0, 2).map(({ name }) => name);
    await until('the names follow', async () => (await names())[0] === demo.t1);
    // The visitor's own name for the second task stays, though the German file has one for it,
    // while the untouched first task is translated. The tags in the name must come through
    // unchanged.
    equal((await names())[1], 'Read <b>my</b> article');
    assert((await week(page)).feed.some(({ nm }) => nm === demo.t5));
    equal(others, []);
    equal(events.slice(0, 2), ['demo_opened', 'demo_session_started']);

    await page.locator('.demobar').getByRole('link').click();
    await page.waitForURL('**/login.html#register');
    await until('following the link is counted', () => events.includes('demo_to_signup'));
  },
);

journey(
  'An account is untouched by the demonstration, and half a week gives a fresh one',
  // No lecture of the invented week runs then, so that Now offers work.
  { at: '2026-07-06T09:00' },
  async ({ page }) => {
    await page.goto('/app?demo=1');
    equal(await page.locator('.demobar').count(), 0);
    equal(await page.evaluate(() => localStorage.getItem('tolvek.demo.on')), null);
    // The token is taken away so that the browser can pass for a visitor's, while the person's own
    // state stays in storage to be compared after the demonstration.
    const mine = await page.evaluate(() => {
      const kept = localStorage.getItem('tolvek.v1');
      localStorage.removeItem('tolvek.token');
      return kept;
    });
    await page.goto('/demo');
    await page.evaluate(() => {
      const text = localStorage.getItem('tolvek.demo.v1') ?? '';
      // An object's text cut in half is no longer JSON, and an odd length does no harm: slice
      // takes 500 for 500.5. A fresh week of 7 tasks has to take its place, or reading it back
      // would throw.
      localStorage.setItem('tolvek.demo.v1', text.slice(0, text.length / 2));
    });
    await page.reload();
    equal((await week(page)).tasks.length, 7);
    equal(await page.evaluate(() => localStorage.getItem('tolvek.v1')), mine);

    // A stranger on a slow line sees it as soon as somebody their own: what most rooms are made of is still to come.
    await page.route('**/rest.js*', () => undefined);
    // The request for rest.js is held without an answer, so the load event may not come either.
    // The reload therefore waits for no more than the response to begin arriving.
    await page.evaluate(() => localStorage.clear());
    await page.reload({ waitUntil: 'commit' });
    await page.locator('.demobar').waitFor();
    await page.locator('.nowpick .row-name').waitFor();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
);
