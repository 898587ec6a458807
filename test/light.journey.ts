// The first screen comes alone and the rest of the application after it: whatever is pressed meanwhile happens.
import assert from 'node:assert/strict';
import { setTimeout as pause } from 'node:timers/promises';
import { button, holdBack, journey, press, task, until } from './kit.ts';

/**
 * The star at the end also matches an address with a query.
 */
const REST = '**/rest.js*';

journey('on a slow line what was pressed last opens once, when it is there', async ({ page }) => {
  const arrive = await holdBack(page, REST);
  // Waiting for the full load event could hang on the script that is being held back.
  await page.goto('/app', { waitUntil: 'domcontentloaded' });
  await press(page, 'Settings');
  await press(page, 'Add something');
  // Three presses, two different sheets: the last one counts, and its repetition adds nothing.
  await press(page, 'Add something');
  await page.getByText('Loading').waitFor();
  assert.equal(await page.locator('#overlays .sheet').count(), 0);
  arrive();
  await page.locator('#plussheet').waitFor();
  // A sheet that was queued wrongly would open a moment after the right one, so the count waits
  // for it.
  await pause(500);
  assert.equal(await page.locator('#overlays .sheet').count(), 1);
});

journey(
  'Tasks stands before the second script is there, and Back leads to Now',
  { state: { tasks: [task('essay', 'Write the essay')] } },
  async ({ page }) => {
    // The first visit runs with nothing held back, so the task is already on the device when the
    // slow reload comes.
    await page.goto('/app');
    await page.getByText('Write the essay').first().waitFor();
    const arrive = await holdBack(page, REST);
    const now = page.locator('nav [data-tab="now"][aria-current]');
    // Pressed while the page has no script at all yet.
    await page.addInitScript(() => {
      // Watches the document while it is being parsed and clicks the tab as soon as it exists.
      new MutationObserver((_, watch) => {
        const tab = document.querySelector<HTMLElement>('nav [data-tab="tasks"]');
        if (!tab) return;
        // Stops watching before the click, so the changes that follow can't cause another.
        watch.disconnect();
        tab.click();
      }).observe(document, { childList: true, subtree: true });
    });
    await page.reload({ waitUntil: 'domcontentloaded' });
    const essay = page.locator('#main .pgroup').getByText('Write the essay');
    await essay.waitFor();
    arrive();
    // The script element goes away once the rest has taken over. The task is then looked for
    // again, since the takeover must not lose the screen.
    await page.locator('script[data-rest]').waitFor({ state: 'detached' });
    await essay.waitFor();
    // The early press has to have left an entry in the history, or Back would not lead to Now.
    await page.goBack();
    await now.waitFor();
  },
);

journey(
  'without its second script Now stands, says so and tries again; help in a crisis opens all the same',
  { state: { tasks: [task('essay', 'Write the essay')] } },
  async ({ page, complaints }) => {
    await page.goto('/app');
    await page.getByText('Write the essay').first().waitFor();
    // Gathers the console's complaints about missing words, for the help sheet has to have its
    // text without the second script.
    const wordless: string[] = [];
    page.on('console', (said) => void (/no string for/.test(said.text()) && wordless.push(said.text())));
    await page.route(REST, (route) => route.abort());
    await page.reload({ waitUntil: 'domcontentloaded' });
    await page.getByText('Part of Tolvek has not loaded yet').waitFor();
    await page.getByText('Write the essay').waitFor();
    await press(page, 'Need help now?');
    await page.locator('#sossheet').waitFor();
    await press(page, 'Close');
    await page.locator('#sossheet').waitFor({ state: 'detached' });
    assert.deepEqual(wordless, []);
    // Pressed while the script still fails. Once the route is gone, a later try has to open Plan
    // without another press.
    await press(page, 'Plan');
    await page.unroute(REST);
    await page.locator('#main[data-screen="plan"]').waitFor();
    await page.getByText('Part of Tolvek has not loaded yet').waitFor({ state: 'detached' });
    // Empties the very array that was handed in; the aborted requests are expected here.
    complaints.length = 0;
  },
);

journey(
  'opened once, every screen is there without a network',
  { window: { serviceWorkers: 'allow' } },
  async ({ page, complaints }) => {
    await page.goto('/app');
    // Resolves once a service worker is active. Going offline before that would leave the reload
    // with nothing to answer it.
    await page.evaluate(() => navigator.serviceWorker.ready);
    await page.context().setOffline(true);
    await page.reload();
    for (const tab of ['Plan', 'Tasks', 'Progress', 'Now']) {
      await press(page, tab);
      await page.locator(`#main h1`).first().waitFor();
    }
    await press(page, 'Settings');
    await page.locator('#setsheet').waitFor();
    assert.equal(await button(page, 'Close').count(), 1);
    complaints.length = 0;
  },
);

journey('a second script of a newer build takes the page with it', async ({ page, complaints }) => {
  // Counts the altered answers that are left. The first request finds 1 and gets the changed build
  // name; from the second on the script passes through untouched.
  let other = 1;
  await page.route(REST, async (route) => {
    if (other-- < 1) return route.continue();
    const answer = await route.fetch();
    await route.fulfill({
      body: (await answer.text()).replace(/tolvek-\w{8}/, 'tolvek-newer'),
      response: answer,
    });
  });
  await page.goto('/app', { waitUntil: 'domcontentloaded' });
  // True when the page came from a reload and the script element is gone, which means that the
  // rest has arrived.
  const whole = () =>
    page.evaluate(() => {
      const [loaded] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
      return loaded?.type === 'reload' && !document.querySelector('script[data-rest]');
    });
  // The reload can destroy the page while it is being asked. That throws, and counts as not yet.
  await until('the page is loaded again', () => whole().catch(() => false), 30_000);
  await press(page, 'Settings');
  // Exactly one complaint is expected from the mismatch, and splice takes it out as it is counted.
  await page.locator('#setsheet').waitFor();
  // It found nothing to go on from.
  assert.equal(complaints.splice(0).length, 1);
});
