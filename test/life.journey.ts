// The places that coins fill: bought on one device, there on the other, and the tide that comes in on both, once.
import assert from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import { barriers, journey, task, until } from './kit.ts';

/**
 * Fourteen dates counted back from 16 June 2026, as month 5 is June: the first is 2026-06-16, the
 * last, with i = 13, is 2026-06-03. Reckoning in UTC keeps the zone of the machine from shifting a
 * date.
 */
const DAYS = Array.from({ length: 14 }, (_, i) =>
  new Date(Date.UTC(2026, 5, 16 - i)).toISOString().slice(0, 10),
);

journey(
  'a lawn with a navy bench stands on both devices',
  { at: '2026-06-16T10:00', state: { earned: 420, coins: 420 } },
  async ({ page, another }) => {
    // The 420 coins are exactly the price of both things, 300 for the lawn and 120 for the bench,
    // so a wrong price or a second charge shows in the wallet.
    await page.goto('/app');
    await page.locator('#hdrcoins').click();
    const shop = page.locator('#shopsheet');
    await shop.getByRole('button', { name: 'Garden', exact: true }).click();
    await shop.getByRole('button', { name: 'Buy A patch of lawn for 300 coins' }).click();
    await shop.getByRole('button', { name: 'Buy Garden bench, Navy for 120 coins' }).click();
    const navy = shop.getByRole('button', { name: 'Show Garden bench, Navy' });
    // Nobody has pressed Show yet: what is bought is put up at once.
    await until('it stands', async () => (await navy.getAttribute('aria-pressed')) === 'true');
    assert.equal(await shop.locator('.wallet').innerText(), '0');
    // With an empty wallet whatever is still for sale has to be disabled.
    assert.equal(await shop.getByRole('button', { name: /^Buy/, disabled: false }).count(), 0);
    assert.deepEqual(await barriers(page, '#shopsheet'), []);
    await navy.click();
    await until('it is away', async () => (await navy.getAttribute('aria-pressed')) === 'false');
    // Pressed a second time, so the bench is on show again before the sheet closes.
    await navy.click();
    await shop.getByRole('button', { name: 'Close' }).click();

    // Takes the page as an argument, so both devices are held to the same sentence: one patch of
    // 25.
    const look = async (on: typeof page) => {
      await on.locator('#app > nav').getByRole('button', { name: 'Progress' }).click();
      await on.getByText('A patch of lawn · 1 of 25').waitFor();
    };
    await look(page);
    const laptop = await another({
      at: '2026-06-16T10:05',
      window: { viewport: { width: 1280, height: 800 } },
    });
    await laptop.goto('/app');
    await look(laptop);
  },
);

journey(
  'the tide comes in once, a day after the last session, whichever device it was on',
  {
    as: 'ana',
    at: '2026-06-14T10:00',
    state: { earned: 100, coins: 100, startDays: DAYS, lastSessionEnd: Date.UTC(2026, 5, 14, 7, 50) },
    window: { viewport: { width: 1280, height: 800 } },
  },
  async ({ page: laptop, another, ask }) => {
    // Both helpers take the device, because three of them are compared in turn.
    const coins = (on: typeof laptop) => on.locator('#hdrcoinsn').innerText();
    const tide = (on: typeof laptop) => on.getByText('The tide came in');
    await laptop.goto('/app');
    await until('the balance is there', async () => (await coins(laptop)) === '100');
    // Leaving the application unloads it, so the laptop learns nothing of what happens next until
    // it is opened again.
    await laptop.goto('about:blank');

    // Two days later somebody works on the phone, and opens the laptop ten minutes after.
    const { data, rev } = await ask<{ data: object; rev: number }>('GET', '/api/state', undefined, 'ana');
    // The phone's sitting brings 55 coins, 100 to 155, and moves the end of the last session to 16
    // June, 08:00 UTC.
    const worked = { ...data, earned: 155, coins: 155, lastSessionEnd: Date.UTC(2026, 5, 16, 8) };
    // The write names the revision it was built on as its base and claims the one after it, so a
    // base of 7 would go with a rev of 8.
    const put = { data: worked, rev: rev + 1, base: rev, deviceId: 'phone', deviceLabel: 'Phone' };
    await ask('PUT', '/api/state', put, 'ana');
    // Two days and ten minutes take the laptop from 14 June, 10:00 to 16 June, 10:10. By its own
    // old state the last session is more than a day ago; by the account's it is not.
    await laptop.clock.fastForward(48 * 60 * 60_000 + 10 * 60_000);
    await laptop.goto('/app');
    // The new balance comes first: that no tide is shown means something only once the phone's
    // state has arrived.
    await until("the phone's balance", async () => (await coins(laptop)) === '155');
    assert.equal(await tide(laptop).count(), 0);
    // Closed for good, so that the laptop can't take part in what the next two devices see.
    await laptop.context().close();

    const phone = await another({ as: 'ana', at: '2026-06-17T10:00' });
    // The wait starts before the page is opened, so a message that shows briefly is not missed.
    const came = tide(phone).waitFor();
    await phone.goto('/app');
    await came;
    // The tide adds five coins to the 155.
    await until('five coins', async () => (await coins(phone)) === '160');
    await phone.context().close();

    const tablet = await another({ as: 'ana', at: '2026-06-17T10:03' });
    await tablet.goto('/app');
    // A second tide would make it 165. The balance is awaited before the message is counted, for
    // the same reason as on the laptop.
    await until('the same on the other device', async () => (await coins(tablet)) === '160');
    assert.equal(await tide(tablet).count(), 0);
  },
);

journey(
  'a friend hears that one has started, with the name or without',
  {
    at: '2026-06-16T10:00',
    state: { tasks: [task('e', 'Essay')] },
    window: { permissions: ['clipboard-write'] },
  },
  async ({ page }) => {
    await page.addInitScript(() => {
      const told: string[] = [];
      Object.assign(globalThis, { told });
      // It keeps the text and resolves with nothing, as a share that went through does.
      navigator.share = async ({ text } = {}) => void told.push(text ?? '');
    });
    await page.goto('/app');
    const told = () => page.evaluate(() => (globalThis as unknown as { told: string[] }).told);
    const tell = page.getByRole('button', { name: 'Tell someone you are starting' });
    await page.locator('.nowpick').getByRole('button', { name: 'Start', exact: true }).click();
    await tell.click();
    // A length of 0 counts as not yet, so this waits until the first text is there.
    await until('it was handed over', async () => (await told()).length);
    assert.deepEqual(await told(), ['I am starting on Essay now, for 50 min.']);
    // A browser that hands nothing over copies it.
    await page.evaluate(() => Object.assign(navigator, { share: undefined }));
    await tell.click();
    await page.getByText('Copied.').waitFor();
  },
);

journey(
  'a double click, a double tap and a held key each buy one thing, and it is worn',
  {
    at: '2026-06-16T10:00',
    state: {
      earned: 9000,
      coins: 9000,
      memory: { sessions: 40, focusMin: 1800, done: 4, starts: 40, lapses: 0, returns: 1, byCat: {} },
    },
    window: { hasTouch: true },
  },
  async ({ page }) => {
    // Touch has to be switched on for this window, or the taps below are refused.
    await page.goto('/app');
    await page.locator('#hdrcoins').click();
    const shop = page.locator('#shopsheet');
    const tab = (name: string) => shop.getByRole('button', { name, exact: true }).click();
    // Everything but digits is dropped, so "9,000" is read as 9000.
    const balance = async () => Number((await shop.locator('.wallet').innerText()).replace(/\D/g, ''));
    // Each way presses more than once: two clicks, two taps, or a key that is held down.
    const means = [
      (price: Locator) => price.dblclick(),
      async (price: Locator) => {
        const box = (await price.boundingBox()) as { x: number; y: number };
        // The taps go to a point and not to an element, so the second lands on whatever is there
        // after the first, even if the shop was redrawn in between.
        for (const _ of [1, 2]) await page.touchscreen.tap(box.x + 8, box.y + 8);
      },
      async (price: Locator) => {
        await price.focus();
        // Further downs without an up between them are repeats, as from a key that is held.
        for (const _ of [1, 2, 3, 4]) await page.keyboard.down('Enter');
        await page.keyboard.up('Enter');
      },
    ];
    for (const name of ['Garden', 'Home', 'Harbour', 'Garage', 'Look']) {
      await tab(name);
      for (const buy of means) {
        // The locator is looked up anew at each use. After a purchase it means the next thing that
        // can be bought, so cost and balance are read before buying.
        const price = shop.getByRole('button', { name: /^Buy .* coins$/, disabled: false }).first();
        // The taps use window coordinates, so the button has to be in view first.
        await price.scrollIntoViewIfNeeded();
        // The price comes from the label: "for 1,200 coins" gives 1200.
        const cost = Number(
          (await price.getAttribute('aria-label'))?.match(/([\d,]+) coins/)?.[1]?.replace(',', ''),
        );
        const before = await balance();
        await buy(price);
        // Gives a second purchase time to reach the wallet before it is read.
        await page.waitForTimeout(600);
        // One thing for 300 takes 9000 to 8700. If the second press bought as well, the difference
        // would be larger than the cost.
        assert.equal(before - (await balance()), cost, `${name}: one thing for ${cost}`);
      }
    }
    await tab('Garden');
    const navy = shop.getByRole('button', { name: /^Buy .*, Navy for/, disabled: false }).first();
    // Cuts the name out of the label, so "Buy Garden bench, Navy for 120 coins" leaves "Garden
    // bench, Navy", which is then looked for behind Show.
    const item = (await navy.getAttribute('aria-label'))?.match(/^Buy (.*) for/)?.[1] ?? '';
    await navy.dblclick();
    await page.waitForTimeout(600);
    const worn = shop.getByRole('button', { name: `Show ${item}` });
    // The second click of the pair must not land on Show and put the new thing away again.
    assert.equal(await worn.getAttribute('aria-pressed'), 'true');
  },
);
