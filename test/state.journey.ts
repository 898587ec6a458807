// The account state in a browser's own store.
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { journey, newTask, SET_UP } from './kit.ts';

async function add(page: Page, name: string): Promise<void> {
  await newTask(page);
  await page.getByRole('textbox', { name: 'Task name' }).fill(name);
  await page.keyboard.press('Enter');
  // The field goes away once the task is taken, so whoever calls this can go on at once.
  await page.getByRole('textbox', { name: 'Task name' }).waitFor({ state: 'detached' });
}

journey('two tabs of one browser show and keep each other’s work', { as: 'ada' }, async ({ page }) => {
  // A second page of the same context shares its storage, as two tabs do.
  const other = await page.context().newPage();
  // A new browser, opened twice in the same moment, is one device.
  const named = new Set<string>();
  // Listens on the context to hear both tabs, and before either is opened so that the first
  // request counts too. Requests without a device are passed over.
  page.context().on('request', (request) => {
    const [, id] = /"deviceId":"([^"]+)"/.exec(request.postData() ?? '') ?? [];
    if (id) named.add(id);
  });
  await Promise.all([page.goto('/app'), other.goto('/app')]);
  await add(page, 'Water the plants');
  // This tab is not reloaded: the task has to reach it by itself.
  await other.getByText('Water the plants').first().waitFor();
  await add(other, 'Call grandma');
  await page.reload();
  await page.getByRole('button', { name: 'Tasks' }).click();
  for (const name of ['Water the plants', 'Call grandma']) await page.getByText(name).first().waitFor();
  assert.equal(named.size, 1);
});

journey('a store that cannot be read leaves a page that works', { as: 'ada' }, async ({ page }) => {
  await page.goto('/app');
  await page.evaluate(() => {
    // Said last, so that the page's own farewell does not write over it.
    addEventListener('pagehide', () => localStorage.setItem('tolvek.v1', '{"tasks":[{"na'));
  });
  await page.reload();
  await add(page, 'Begin again');
  const kept = await page.evaluate(() =>
    ['tolvek.v1.aside', 'tolvek.v1'].map((key) => localStorage.getItem(key)),
  );
  // The broken text must be set aside unchanged, while the usual key holds a new state with the
  // new task.
  assert.equal(kept[0], '{"tasks":[{"na');
  assert.match(kept[1] ?? '', /Begin again/);
});

/** A browser of its own that keeps what it is told, and whose server does not answer. */
async function browserOn(profile: string, url: string): Promise<BrowserContext> {
  // The profile folder is what lasts from one launch to the next. Service workers are blocked
  // because requests made through them would not pass the route below.
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium',
    baseURL: url,
    locale: 'en-GB',
    serviceWorkers: 'block',
  });
  // Only calls to the API fail; the pages themselves still load.
  await context.route('**/api/**', (route) => route.abort());
  return context;
}

/**
 * Ends the browser with SIGKILL, which leaves it no moment to write anything down. The process
 * number comes from the browser itself and must be asked for while it lives. If none is found,
 * process.kill throws.
 */
async function kill(context: BrowserContext): Promise<void> {
  const devtools = await context.browser()?.newBrowserCDPSession();
  const { processInfo = [] } = (await devtools?.send('SystemInfo.getProcessInfo')) ?? {};
  // Waiting starts before the kill, so that the closing cannot be missed.
  const closed = context.waitForEvent('close');
  process.kill(processInfo.find(({ type }) => type === 'browser')?.id as number, 'SIGKILL');
  await closed;
}

journey(
  'what was added without a network outlives a browser that is killed a second later',
  { as: null },
  async ({ url, ask }) => {
    const profile = mkdtempSync(join(tmpdir(), 'tolvek-'));
    const kept = await ask('POST', '/test/account', { username: 'ada', state: SET_UP });
    let browser = await browserOn(profile, url);
    try {
      let [page] = browser.pages() as [Page];
      await page.goto('/login');
      await page.evaluate(({ token, user }) => {
        localStorage.setItem('tolvek.token', String(token));
        localStorage.setItem('tolvek.user', JSON.stringify(user));
      }, kept);
      // Closed in peace, it keeps everything.
      await browser.close();
      // Each round starts a browser on what the killed one left. The second therefore adds its
      // task to a store that has already been through one kill, and the launch after the loop must
      // find both.
      for (const name of ['Water the plants', 'Call grandma']) {
        browser = await browserOn(profile, url);
        [page] = browser.pages() as [Page];
        await page.goto('/app');
        await add(page, name);
        // This second is all the time the task has to reach the disk.
        await pause(1000);
        await kill(browser);
      }
      browser = await browserOn(profile, url);
      [page] = browser.pages() as [Page];
      await page.goto('/app');
      await page.getByRole('button', { name: 'Tasks' }).click();
      for (const name of ['Water the plants', 'Call grandma']) await page.getByText(name).first().waitFor();
    } finally {
      await browser.close();
      // The browser must be closed first. Files can still be busy for a moment after that, so the
      // removal is tried again.
      rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
    }
  },
);
