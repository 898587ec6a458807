// The first thing there is: the page opens, in the person's own look, and nothing complains.
import assert from 'node:assert/strict';
import { barriers, holdBack, journey, until } from './kit.ts';

journey('the page opens', async ({ page, complaints }) => {
  const answer = await page.goto('/app');
  // A missing header becomes an empty string, which fails the match instead of throwing on
  // undefined.
  assert.match(answer?.headers()['content-security-policy'] ?? '', /require-trusted-types-for 'script'/);
  await page.getByRole('button', { name: 'Tasks' }).waitFor();
  assert.equal(await page.title(), 'Tolvek');
  // Markup that somebody smuggled in can't even be written.
  await assert.rejects(
    page.evaluate(() => document.body.insertAdjacentHTML('beforeend', '<i>…</i>')),
    /Trusted/,
  );
  // The refused insertion is itself the one complaint. `splice(0)` takes it out while counting, so
  // the list is empty again and a second complaint would show in the number.
  assert.equal(complaints.splice(0).length, 1);
});

journey('the first paint is already dark for who chose dark', async ({ page }) => {
  // Storage belongs to an origin, so the page has to be opened once before the look can be
  // written. The reload is the opening that is tested.
  await page.goto('/app.html');
  await page.evaluate(() => localStorage.setItem('tolvek.device.v1', '{"theme":"dark","textSize":"larger"}'));
  // Returns as soon as the answer begins to arrive, and the next line asks for `#main` to be
  // attached, not visible. The look is so checked early, before the page has had time to settle.
  await page.reload({ waitUntil: 'commit' });
  await page.locator('#main').waitFor({ state: 'attached' });
  const root = page.locator('html');
  assert.equal(await root.getAttribute('data-theme'), 'dark');
  assert.equal(await root.getAttribute('data-text'), 'larger');
  assert.deepEqual(await barriers(page), []);
});

journey(
  'once opened, it opens without a network too',
  { window: { serviceWorkers: 'allow' } },
  async ({ page, complaints }) => {
    await page.goto('/app');
    // `ready` means that a worker is active, not that it already controls this page, hence the
    // reload that follows.
    await page.evaluate(() => navigator.serviceWorker.ready);
    // The worker keeps what it sees, and it sees what is asked for after it has taken over.
    await page.reload();
    // Seen once with the network, so that what the page needs has been asked for through the
    // worker before the network goes.
    await page.getByRole('button', { name: 'Sail now', exact: true }).waitFor();
    await page.context().setOffline(true);
    await page.reload();
    await page.getByRole('button', { name: 'Sail now', exact: true }).waitFor();
    await page.context().setOffline(false);
    // Requests that fail without a network are expected here, so what they left in the list is
    // dropped.
    complaints.length = 0;
  },
);

journey(
  'opened once in Polish, it is Polish without a network too',
  { window: { serviceWorkers: 'allow', locale: 'pl-PL' } },
  async ({ page, complaints }) => {
    // Looks through the caches of the origin by address. A miss gives undefined, which `!!` turns
    // into false.
    const words = () => page.evaluate(async () => !!(await caches.match('/locales/pl.json')));
    await page.goto('/app');
    // Going offline earlier would race with the storing of the words, and the reload could then
    // find none.
    await until('its words are kept', words);
    await page.context().setOffline(true);
    await page.reload({ waitUntil: 'load' });
    await until('it speaks Polish', () =>
      page.evaluate(() => document.documentElement.lang.startsWith('pl')),
    );
    await page.context().setOffline(false);
    complaints.length = 0;
  },
);

journey(
  'a closed Tolvek says so and comes back by itself',
  { at: '2026-07-06T09:00' },
  async ({ page, ask, later }) => {
    await ask('POST', '/test/maintenance', { on: true, note: 'Back at noon.' });
    await page.goto('/app');
    await page.getByText('Back at noon.').waitFor();
    await ask('POST', '/test/maintenance', { on: false });
    // The page isn't reloaded: a minute on its clock has to be enough for it to notice that the
    // closure is over.
    await later(1);
    await page.getByText('Back at noon.').waitFor({ state: 'detached' });
  },
);

journey(
  'two devices of one person, each signed in by itself',
  { as: 'ada' },
  async ({ page, another, ask }) => {
    // Runs in whichever window it is given, so the two calls below read two separate stores.
    const token = (who: typeof page) => who.evaluate(() => localStorage.getItem('tolvek.token'));
    const phone = await another({ as: 'ada' });
    await Promise.all([page.goto('/app'), phone.goto('/app')]);
    // Both windows belong to ada, yet their tokens must differ: signing in on the phone makes a
    // session of its own.
    assert.notEqual(await token(page), await token(phone));
    const { user } = await ask<{ user: { username: string } }>('GET', '/api/auth/me', undefined, 'ada');
    assert.equal(user.username, 'ada');
  },
);

journey('what is pressed before any script has come happens once it has', async ({ page }) => {
  // Keeps the main script from arriving until `bring` is called. The trailing star lets the
  // pattern match an address with a query too.
  const bring = await holdBack(page, '**/app.js*');
  await page.goto('/demo', { waitUntil: 'commit' });
  // With the script held back the page doesn't finish loading, so neither the opening nor the two
  // presses may wait for more than they need.
  await page.getByRole('button', { name: 'Plan', exact: true }).click({ noWaitAfter: true });
  await page.getByRole('button', { name: 'Settings' }).click({ noWaitAfter: true });
  bring();
  await page.getByRole('dialog', { name: 'Settings' }).waitFor();
  // Two buttons were pressed, and the last one counts: there is one Settings dialog, and the
  // earlier press on Plan hasn't changed the tab.
  assert.equal(await page.getByRole('dialog').count(), 1);
  assert.equal(await page.locator('nav [data-tab="plan"].on').count(), 0);
});
