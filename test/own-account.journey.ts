// An account that is one's own: its address is paid for once, its consents can be taken back, and there is a way out.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, journey, newTask, press, SET_UP, until } from './kit.ts';

/**
 * The caller names the shape of the answer through `T`, and nothing checks it at run time. `as`
 * says on whose behalf the request is made, and may be left out.
 */
type Ask = <T = Record<string, unknown>>(
  method: string,
  path: string,
  body?: unknown,
  as?: string,
) => Promise<T>;

/**
 * A heading inside `#main` is taken as the sign that the application itself is drawn, not the
 * sign-in page or an empty shell.
 */
const inApp = (page: Page) => page.locator('#main h1').waitFor();
/**
 * Somebody past the introduction with 40 coins. The journeys about coins rest on that number: 40
 * and the 150 for a confirmed address make 190.
 */
const done = { memory: { sessions: 1, focusMin: 25, starts: 1 }, earned: 40, onboarded: true };

/**
 * Takes a pattern because callers match the beginning of a button's name, as in `/^Account/`, and
 * leave open what follows it.
 */
async function settings(page: Page, pane: RegExp): Promise<void> {
  await press(page, 'Settings');
  await page.getByRole('button', { name: pane }).click();
}

/** The newest link that was mailed to an address, opened as by another browser. */
async function openLink(ask: Ask, url: string, to: string): Promise<void> {
  // The last mail in the list is the newest, so a link sent again wins over the one before it.
  const { mails } = await ask<{ mails: { links: string[] }[] }>('GET', `/test/mails?to=${to}`);
  // Without a mail the address is empty and `new URL` throws, which ends the journey here. Just
  // the path and the query are used below, on the address of the test server, whatever host the
  // mail names.
  const link = new URL(mails.at(-1)?.links[0] ?? '');
  assert.equal((await fetch(url + link.pathname + link.search)).status, 200);
}

/** As the header shows them. */
const hasCoins = async (page: Page, n: number) =>
  (await page.locator('#hdrcoinsn').innerText()) === String(n);

/**
 * Asks the server what it holds, unlike `hasCoins`, which reads the page. Comparing both tells
 * coins that were saved from coins that are merely shown.
 */
const coins = async (ask: Ask, name: string) =>
  (await ask<{ data: { earned?: number } }>('GET', `/test/state/${name}`)).data.earned;

journey(
  'an address that isn’t confirmed is named on every tab until its bar is closed',
  {
    address: 'unconfirmed',
    at: '2026-07-06T10:05',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      wellbeing: { mode: 'priority', meals: false, bedtime: '23:00', wake: '07:00' },
      meds: [{ id: 'q', name: 'Quietol', times: ['10:00'], freq: 'daily', from: '2026-07-06' }],
    },
  },
  async ({ page }) => {
    await page.goto('/app');
    await page.getByText('Quietol').first().waitFor();
    // Now comes last, so the bar is closed there and then looked for on Plan. That shows it gone
    // from the application and not from one tab alone.
    for (const name of ['Plan', 'Tasks', 'Progress', 'Now']) {
      await page.getByRole('button', { name, exact: true }).click();
      await page.locator('.emailnag').waitFor();
    }
    await press(page, 'Hide until Tolvek is opened again');
    await page.getByRole('button', { name: 'Plan', exact: true }).click();
    assert.equal(await page.locator('.emailnag').count(), 0);
  },
);

journey(
  'a confirmed address is paid once, with three tabs and a phone open',
  { as: null },
  async ({ another, ask, url }) => {
    // The journey opens no window by itself (`as: null`), so this one can be made with an address
    // still to be confirmed.
    const page = await another({
      as: 'ada',
      state: done,
      address: 'unconfirmed',
      window: { viewport: { width: 1280, height: 900 } },
    });
    await page.goto('/app');
    await page.getByRole('heading', { name: 'Verify your email' }).waitFor();
    assert.deepEqual(await barriers(page), []);
    const tabs = [await page.context().newPage(), await page.context().newPage()];
    // The tabs share the storage of the first window, while the phone below has its own. Paying
    // twice could thus come from within one browser or from two devices.
    for (const tab of tabs) await tab.goto('/app');
    const phone = await another({ as: 'ada' });
    await phone.goto('/app');
    await inApp(phone);
    await page.bringToFront();
    await press(page, 'Send the link again');
    await page.getByText('Sent again to ada@example.org.').waitFor();
    await openLink(ask, url, 'ada@example.org');
    const all = [page, ...tabs, phone];
    // Which window hears of it first isn't settled, so they are all watched. `Promise.any` gives
    // the first one that shows the text and fails only when none does in time.
    const first = (name: string, timeout: number) =>
      Promise.any(
        all.map((each) =>
          each
            .getByText(name)
            .first()
            .waitFor({ timeout })
            .then(() => each),
        ),
      );
    await first('150 coins added.', 2500);
    // What is left to offer takes the place of what was done.
    const offer = page.locator('#emsheet');
    await offer.getByRole('heading', { name: 'Subscribe to updates' }).waitFor();
    await offer.getByRole('button', { name: 'Not now' }).click();
    // The window that told it is kept, because the button that goes with it has to be pressed
    // there.
    const told = await first('Anchored', 30_000);
    await press(told, 'Wear it');
    // 40 from before and 150 for the address, on the first window and on the phone alike.
    for (const each of [page, phone]) await until('the coins', () => hasCoins(each, 190), 20_000);
    // The server's clock moves on by 61 seconds and the windows get two more to act. A second
    // payment by one of them would make 340 instead of 190.
    await ask('POST', '/test/clock', { add: 61_000 });
    await page.waitForTimeout(2000);
    assert.equal(await coins(ask, 'ada'), 190);
  },
);

journey(
  'a browser that is killed as the coins arrive costs none and doubles none',
  { as: null },
  async (ground) => {
    const { another, ask, url, windows, complaints } = ground;
    const page = await another({ as: 'ada', state: done, address: 'unconfirmed' });
    await page.goto('/app');
    await press(page, 'Send the link again');
    await page.getByText('Sent again to').waitFor();
    // Nothing gets out any more: the coins are on this device alone.
    await page
      .context()
      .route('**/api/state', (route) =>
        route.request().method() === 'PUT' ? route.abort() : route.continue(),
      );
    await openLink(ask, url, 'ada@example.org');
    await page.getByText('150 coins added.').waitFor();
    // Has to be read before the context is closed. It carries the cookies and localStorage to the
    // window opened later as the same browser.
    const storageState = await page.context().storageState();
    await page.context().close();
    // The context has just been closed by hand, so its window leaves the list, and the complaints
    // from the aborted requests go with it.
    windows.length = 0;
    complaints.length = 0;
    // Proof of the starting point: the page has shown the 150, but with its PUT requests aborted
    // the server still holds 40.
    assert.equal(await coins(ask, 'ada'), 40);
    await ask('POST', '/test/clock', { add: 61_000 });
    const phone = await another({ as: 'ada' });
    await phone.goto('/app');
    // The phone starts from the server's 40 and has to bring it to 190 without help from the
    // killed browser.
    await until('the phone has them', async () => (await coins(ask, 'ada')) === 190, 20_000);
    // The killed browser returns with what it had stored, the 150 coins among it. Had it added
    // them to the phone's 190, the server would show 340.
    const back = await another({ as: null, window: { storageState } });
    await back.goto('/app');
    await inApp(back);
    await back.waitForTimeout(3000);
    assert.equal(await coins(ask, 'ada'), 190);
    for (const each of [phone, back]) await until('the coins', () => hasCoins(each, 190), 20_000);
  },
);

journey(
  'a password like a code, and one that begins with a blank, are changed',
  { as: null },
  async (ground) => {
    const { another, ask } = ground;
    // The first password is eight digits and could be taken for a recovery code, which the same
    // field accepts. The second would no longer match if its leading blank were trimmed.
    for (const [name, password] of [
      ['ada', '12345678'],
      ['ben', ' calm harbour'],
    ] as const) {
      // The account is made directly, and its token and user are laid into localStorage for the
      // test origin. The window so opens signed in without passing through the form.
      const { token, user } = await ask<{ token: string; user: unknown }>('POST', '/test/account', {
        username: name,
        password,
        state: SET_UP,
      });
      const window = {
        storageState: {
          cookies: [],
          origins: [
            {
              origin: ground.url,
              localStorage: [
                { name: 'tolvek.token', value: token },
                { name: 'tolvek.user', value: JSON.stringify(user) },
              ],
            },
          ],
        },
      };
      // A second sign-in to the same account, there for its token alone: it plays the other device
      // that the change of password must sign out.
      const other = await ask<{ token: string }>('POST', '/api/auth/login', {
        username: name,
        password,
        state: SET_UP,
        turnstile: '',
      });
      const page = await another({ as: null, window });
      await page.goto('/app');
      await settings(page, /^Account/);
      await page.getByLabel('current password, or recovery code').fill(password);
      await page.getByLabel('new password, 8 or more').fill('a new harbour');
      await press(page, 'Change password');
      await page.getByText('Password changed. Other devices are signed out.').waitFor();
      // Asks from outside the browser with nothing but the token, so the status speaks for that
      // token and not for a cookie.
      const as = (sent: string) =>
        fetch(`${ground.url}/api/auth/me`, { headers: { Authorization: `Bearer ${sent}` } }).then(
          (a) => a.status,
        );
      assert.equal(await as(other.token), 401);
      // Read again from the page, not taken from `token` above, since what counts is the one the
      // page holds after the change.
      assert.equal(await as(await page.evaluate(() => localStorage.getItem('tolvek.token') ?? '')), 200);
    }
  },
);

journey(
  'whoever asks to see the account waits for a calm moment, and is stopped from any device',
  { as: 'ada', state: done },
  async ({ page, another, ask }) => {
    await page.goto('/app');
    await inApp(page);
    const phone = await another({ as: 'ada' });
    await phone.goto('/app');
    await inApp(phone);
    // Leaves a sheet open, which is the moment that isn't calm. The question has to hold back
    // until Escape closes it.
    await newTask(page);
    // Markup on purpose: `getByText` finds it further down only if it is shown letter for letter.
    // Read as markup it would leave an image and no such text.
    const reason = '<img src=x onerror=alert(1)>';
    await ask('POST', '/test/access', { username: 'ada', admin_email: 'help@example.org', reason });
    // Time enough for the request to reach the page, so that a count of zero means held back and
    // not merely late.
    await page.waitForTimeout(2500);
    const question = page.getByRole('heading', { name: 'Someone at Tolvek is asking to see your account' });
    assert.equal(await question.count(), 0);
    await page.keyboard.press('Escape');
    await question.waitFor();
    await page.getByText(reason).waitFor();
    assert.deepEqual(await barriers(page), []);
    await press(page, 'Yes, for 24 hours');
    await page.getByText('They can see your account for 24 hours.').waitFor();
    // The answer was given on the other window, and the question must go away here without being
    // answered again.
    await phone.locator('#accesssheet').waitFor({ state: 'detached' });
    for (const each of [phone, page]) {
      await settings(each, /^Privacy/);
      await each.getByText('help@example.org').waitFor();
    }
    // Permission was given on one device and is taken back on the other; both then have to drop
    // the address.
    await press(phone, 'Stop');
    for (const each of [phone, page]) await each.getByText('help@example.org').waitFor({ state: 'detached' });
  },
);

journey(
  'events that wait are gone once their record is turned off',
  { as: 'ada', state: done },
  async ({ page, ask }) => {
    await page.goto('/app');
    await inApp(page);
    // Lets the events from opening the application go out first. Otherwise they would raise the
    // count later and be mistaken for those of the tasks.
    await page.waitForTimeout(9000);
    const sent = async () => (await ask<{ log: unknown[] }>('GET', '/test/log?path=/api/events')).log.length;
    const before = await sent();
    await settings(page, /^Privacy/);
    await page.waitForTimeout(500);
    assert.deepEqual(await barriers(page), []);
    await page.keyboard.press('Escape');
    // Two tasks give the application something to record, and the record is turned off before
    // those events have gone out.
    for (const name of ['Call Anna', 'Buy milk']) {
      await newTask(page);
      await page.getByLabel('Name').or(page.locator('#sheet input[type="text"]')).first().fill(name);
      await page.keyboard.press('Enter');
      await page.locator('#sheet').waitFor({ state: 'detached' });
    }
    await settings(page, /^Privacy/);
    const field = page.getByRole('group', { name: 'How the app is used' });
    await field.getByRole('button', { name: 'Turn off' }).click();
    // Allowing it again opens the way for sending. If the events had merely been held while it was
    // off, they would now go out and the count would rise above `before`.
    await field.getByRole('button', { name: 'Allow' }).click();
    await page.waitForTimeout(9000);
    assert.equal(await sent(), before);
  },
);

journey(
  'somebody of 17 is protected, and hears once that it has ended',
  { as: null },
  async ({ another, ask, url }) => {
    const now = new Date();
    // Eighteen years ago and three days later, so the birthday is three days off. `Date.UTC`
    // carries days over the end of a month: the 33rd of June becomes the 3rd of July.
    const dob = new Date(Date.UTC(now.getUTCFullYear() - 18, now.getUTCMonth(), now.getUTCDate() + 3));
    const { token, user } = await ask<{ token: string; user: unknown }>('POST', '/test/account', {
      username: 'teen',
      dob: dob.toISOString().slice(0, 10),
      email: 'teen@example.org',
      state: done,
    });
    const kept = [
      { name: 'tolvek.token', value: token },
      { name: 'tolvek.user', value: JSON.stringify(user) },
    ];
    const window = { storageState: { cookies: [], origins: [{ origin: url, localStorage: kept }] } };
    const page = await another({ as: null, window });
    await page.goto('/app');
    await page.getByRole('heading', { name: 'Verify your email' }).waitFor();
    // Reads the visible text of the whole page, so it has to be called anew on each screen where
    // the offer might stand.
    const noUpdates = async () => assert.doesNotMatch(await page.locator('body').innerText(), /updates|250/i);
    await noUpdates();
    await page.getByRole('dialog').getByRole('button', { name: 'Not now' }).click();
    await settings(page, /^Account/);
    await page.getByText('teen@example.org is not confirmed yet.').waitFor();
    await noUpdates();
    await page.locator('.backbtn').click();
    await page.getByRole('button', { name: /^Privacy/ }).click();
    await page.getByText('It is on for everybody under 18.').waitFor();
    await page.getByText('It ends by itself on').waitFor();
    assert.equal(await button(page, 'Turn it off').count(), 0);
    // Five days pass the birthday that was three days away. The page stays open, so it has to
    // learn of the change while running.
    await ask('POST', '/test/clock', { add: 5 * 86_400_000 });
    const news = page.getByText('You are 18 now, so extra protection has ended.');
    await news.waitFor();
    await button(page, 'Turn it on').waitFor();
    await page.reload();
    await inApp(page);
    // Gives the news time to come a second time after the reload. Checked at once, its absence
    // would prove nothing.
    await page.waitForTimeout(2500);
    assert.equal(await news.isVisible(), false);
  },
);

/** All that the browser keeps for the site. */
const stores = (page: Page) =>
  page.evaluate(async () => {
    // Opening creates the database where there is none. The upgrade handler then makes the store,
    // without which the transaction in `onsuccess` would throw.
    const open = indexedDB.open('tolvek', 1);
    const kept = await new Promise<unknown[]>((tell) => {
      open.onsuccess = () => {
        const asked = open.result.transaction('last write').objectStore('last write').getAll();
        asked.onsuccess = () => tell(asked.result);
      };
      // A database that can't be opened counts as empty, so the promise still settles and the
      // other stores are read.
      open.onerror = () => tell([]);
      open.onupgradeneeded = () => open.result.createObjectStore('last write');
    });
    // One string of everything, so that a single pattern can look for a name or a word wherever it
    // is kept.
    return JSON.stringify([kept, { ...localStorage }, { ...sessionStorage }, document.cookie]);
  });

journey(
  'this device is cleared without a word to the server',
  { as: 'ada', state: done },
  async ({ page, ask }) => {
    await page.goto('/app');
    await inApp(page);
    await page.waitForTimeout(1500);
    // From here on saving the state fails, so the errand stays on this device and the warning
    // about losing it has a reason to appear.
    await ask('POST', '/test/fail', { method: 'PUT', path: '/api/state', status: 500, times: 1000 });
    await newTask(page);
    await page
      .getByLabel('Name')
      .or(page.locator('#sheet input[type="text"]'))
      .first()
      .fill('A secret errand');
    await page.keyboard.press('Enter');
    await page.locator('#sheet').waitFor({ state: 'detached' });
    await page.waitForTimeout(1500);
    await press(page, 'Settings');
    await press(page, 'Logout & Clear data');
    await page.getByText('Clearing it loses them.').waitFor();
    assert.deepEqual(await barriers(page), []);
    // Taken from the server's clock right before the last press. The log is read from this moment,
    // which leaves out the failed saves before it.
    const { now } = await ask<{ now: number }>('GET', '/test/clock');
    await press(page, 'Log out');
    await page.getByRole('heading', { name: 'Welcome back' }).waitFor();
    await page.waitForTimeout(500);
    const { log } = await ask<{ log: { method: string; path: string }[] }>('GET', `/test/log?since=${now}`);
    // Reading is allowed, and so is the live connection. What must be empty is the list of other
    // requests, the ones that could tell the server something.
    assert.deepEqual(
      log.filter(({ method, path }) => method !== 'GET' && !path.startsWith('/api/live')),
      [],
    );
    assert.doesNotMatch(await stores(page), /ada|secret/i);
  },
);

journey(
  'an account is deleted with its password alone, and leaves its name',
  { as: 'ada', state: done },
  async (ground) => {
    const { page, ask } = ground;
    await page.goto('/app');
    await inApp(page);
    await settings(page, /^Privacy/);
    // The wait begins before the press, since a download that starts at once would otherwise be
    // missed.
    const file = page.waitForEvent('download');
    await press(page, 'Download everything');
    assert.match((await file).suggestedFilename(), /^tolvek-everything-\d{4}-\d\d-\d\d\.json$/);
    await press(page, 'Delete my account');
    // Pressed with the field still empty, to see that the password is asked for.
    await press(page, 'Delete permanently');
    await page.getByText('Enter your password.').waitFor();
    assert.deepEqual(await barriers(page), []);
    await page.locator('#delpw').fill('not the one');
    // The same wrong password is sent without a network and then with one. The two failures must
    // read differently, and neither may clear the device, as the check on `stores` confirms.
    await page.context().setOffline(true);
    await press(page, 'Delete permanently');
    await page.getByText('Could not delete').waitFor();
    await page.context().setOffline(false);
    await press(page, 'Delete permanently');
    await page.getByText('That is not your password.').waitFor();
    assert.match(await stores(page), /ada/);
    await page.locator('#delpw').fill('calm harbour');
    await press(page, 'Delete permanently');
    await page.getByRole('heading', { name: 'Your account is deleted' }).waitFor();
    assert.doesNotMatch(await stores(page), /ada/);
    // The name stays taken after the account is gone, so nobody else can sign up as ada.
    assert.deepEqual(await ask('GET', '/api/auth/available?u=ada').then((a) => a['available']), false);
  },
);

journey(
  'whoever signs out without a network sees the sign-in page, once',
  { as: 'ada', state: done, window: { serviceWorkers: 'allow' } },
  async ({ page, complaints }) => {
    await page.goto('/app');
    await inApp(page);
    // Two conditions: the page must be in a cache, and the worker must control this window. With
    // just the first, signing out offline would still go to the network.
    await until('the sign-in page is kept', () =>
      page.evaluate(
        async () => !!(await caches.match('/login.html')) && !!navigator.serviceWorker.controller,
      ),
    );
    await page.waitForTimeout(1500);
    await page.context().setOffline(true);
    const opened: string[] = [];
    // Set before signing out, so that a loop between the two pages would show as further entries.
    // Opening `/app` is left out below, and `/login.html` must appear exactly once.
    page.on('framenavigated', (frame) => opened.push(new URL(frame.url()).pathname));
    await press(page, 'Settings');
    await press(page, 'Change');
    await press(page, 'Sign out');
    await page.getByRole('heading', { name: 'Welcome back' }).waitFor();
    await page.waitForTimeout(1000);
    assert.deepEqual(
      opened.filter((path) => path !== '/app'),
      ['/login.html'],
    );
    // Its own scripts are there: the form turns to the other one.
    await press(page, /New here/);
    await page.getByRole('heading', { name: 'Create your account' }).waitFor();
    await page.context().setOffline(false);
    complaints.length = 0;
  },
);
