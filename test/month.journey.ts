// A month with Tolvek: work on most days, five days missed, clocks that go back, a phone that is lost and a new one in
// another zone. In the end every figure is the same everywhere, and nothing that was done is missing.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { button, journey, press, task, until } from './kit.ts';

const DAY = 1440;
const LENGTH = 25;
/** Days after the fifth of October on which nothing is done. The clocks go back on the twentieth. */
const OFF = [5, 6, 12, 13, 14, 15, 16, 19, 26];
const [LOST, HOME] = [21, 30];

interface Kept {
  log: { mins: number }[];
  memory: { focusMin: number; sessions: number };
  coins: number;
  startDays: string[];
  tasks: { id: string; sessionsLeft: number }[];
}

/** What a device knows, in the figures that people see. */
const figures = ({ log, memory, coins, startDays, tasks }: Kept) => ({
  minutes: log.reduce((sum, { mins }) => sum + mins, 0),
  ofAllTime: memory.focusMin,
  sittings: [log.length, memory.sessions],
  coins,
  days: new Set(startDays).size,
  left: tasks.find(({ id }) => id === 'thesis')?.sessionsLeft,
});

journey(
  'a month on a phone, a laptop and a new phone abroad ends with one set of figures',
  {
    as: 'lia',
    at: '2026-10-05T09:00',
    state: {
      tasks: [task('thesis', 'Thesis', { len: LENGTH, sessionsLeft: 40, sessionsTotal: 40, bucket: 'now' })],
      prefLen: LENGTH,
      envMode: 'off',
    },
  },
  async ({ page, another, ask, windows }) => {
    const account = async () => (await ask<{ data: Kept }>('GET', '/test/state/lia')).data;
    const laptop = await another({ as: 'lia', at: '2026-10-05T09:00' });
    let phone = page;
    /** Everybody sleeps, the devices too. */
    const sleep = async (minutes: number): Promise<void> => {
      await ask('POST', '/test/clock', { add: minutes * 60_000 });
      await Promise.all(windows.map(({ clock }) => clock.fastForward(minutes * 60_000)));
    };
    let sittings = 0;
    const sit = async (device: Page, day: number): Promise<void> => {
      await device.goto('/app');
      const start = button(device, 'Start');
      const back = button(device, 'Show me everything');
      // Welcomed back after days without a start, unless the other device knows of one.
      await until('work is offered', async () => {
        if (await back.isVisible()) await back.click({ timeout: 1000 }).catch(() => undefined);
        return start.isVisible();
      });
      await start.click();
      await device.locator('#timer').waitFor();
      await sleep(LENGTH);
      await press(device, 'Finish session');
      sittings += 1;
      await until(
        `the account has the sitting of day ${day}`,
        async () => (await account()).log.length === sittings,
        30_000,
      );
      await device.goto('about:blank');
    };
    for (let day = 0; day < HOME; day++) {
      if (day === LOST) {
        await phone.context().close();
        windows.splice(0, 1);
        phone = await another({ as: 'lia', at: '2026-10-26T04:00', zone: 'America/New_York' });
      }
      if (!OFF.includes(day)) await sit(day % 3 ? phone : laptop, day);
      await sleep(DAY - (OFF.includes(day) ? 0 : LENGTH));
    }

    const seen: string[] = [];
    for (const device of [phone, laptop, phone]) {
      await device.goto('/app');
      await device.locator('nav [data-tab="progress"]').click();
      // The tide may have brought some coins to whoever looked first.
      await until('device and account know the same', async () => {
        const here: Kept = await device.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}'));
        return JSON.stringify(figures(here)) === JSON.stringify(figures(await account()));
      });
      seen.push((await device.locator('#main').innerText()).replace(/^[\s\S]*?(?=Focus time)/, ''));
    }
    assert.equal(seen[1], seen[2]);
    const { coins, ...work } = figures(await account());
    const minutes = sittings * LENGTH;
    assert.deepEqual(work, {
      minutes,
      ofAllTime: minutes,
      sittings: [sittings, sittings],
      days: sittings,
      left: 40 - sittings,
    });
    assert.ok(coins > minutes);
  },
);
