// The places that coins fill: bought on one device, there on the other, and the tide that comes in on both, once.
import assert from 'node:assert/strict';
import { barriers, journey, until } from './kit.ts';

const DAYS = Array.from({ length: 14 }, (_, i) =>
  new Date(Date.UTC(2026, 5, 16 - i)).toISOString().slice(0, 10),
);

journey(
  'a lawn with a navy bench stands on both devices',
  { at: '2026-06-16T10:00', state: { earned: 420, coins: 420 } },
  async ({ page, another }) => {
    await page.goto('/app');
    await page.locator('#hdrcoins').click();
    const shop = page.locator('#shopsheet');
    await shop.getByRole('button', { name: 'Garden', exact: true }).click();
    await shop.getByRole('button', { name: 'Buy A patch of lawn for 300 coins' }).click();
    await shop.getByRole('button', { name: 'Buy Garden bench, Navy for 120 coins' }).click();
    const navy = shop.getByRole('button', { name: 'Show Garden bench, Navy' });
    await until('it stands', async () => (await navy.getAttribute('aria-pressed')) === 'true');
    assert.equal(await shop.locator('.wallet').innerText(), '0');
    assert.equal(await shop.getByRole('button', { name: /^Buy/, disabled: false }).count(), 0);
    assert.deepEqual(await barriers(page, '#shopsheet'), []);
    await navy.click();
    await until('it is away', async () => (await navy.getAttribute('aria-pressed')) === 'false');
    await navy.click();
    await shop.getByRole('button', { name: 'Close' }).click();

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
  'the tide comes in once, a day after the last session',
  {
    at: '2026-06-16T10:10',
    state: { earned: 100, coins: 100, startDays: DAYS, lastSessionEnd: Date.UTC(2026, 5, 16, 8) },
  },
  async ({ page, another }) => {
    const coins = (on: typeof page) => on.locator('#hdrcoinsn').innerText();
    await page.goto('/app');
    await until('the balance is there', async () => (await coins(page)) === '100');
    await page.context().close();

    const phone = await another({ at: '2026-06-17T10:00' });
    const came = phone.getByText('The tide came in').waitFor();
    await phone.goto('/app');
    await came;
    await until('five coins', async () => (await coins(phone)) === '105');
    await phone.context().close();

    const laptop = await another({
      at: '2026-06-17T10:03',
      window: { viewport: { width: 1280, height: 800 } },
    });
    await laptop.goto('/app');
    await until('the same on the other device', async () => (await coins(laptop)) === '105');
    assert.equal(await laptop.getByText('The tide came in').count(), 0);
  },
);
