// Settings asks every room what it has to set before it shows its menu.
import type { Bench } from '../timing.ts';
import { withPage } from './browser.ts';

/** The first opening on a new page: the later ones find everything worked out. */
const opened = (zone?: string) =>
  withPage(async (page, url) => {
    const choice = JSON.stringify({ mode: 'fixed', zone });
    if (zone) await page.addInitScript((kept) => localStorage.setItem('tolvek.zone', kept), choice);
    const all: number[] = [];
    for (let i = 0; i < 6; i++) {
      await page.goto(`${url}/app`);
      await page.locator('.nowpick').waitFor();
      await page.waitForTimeout(1000);
      const took = await page.evaluate(() => {
        const start = performance.now();
        document.querySelector<HTMLElement>('.gear')?.click();
        document.body.getBoundingClientRect();
        return document.querySelector('#setsheet') ? performance.now() - start : Number.POSITIVE_INFINITY;
      });
      all.push(took);
    }
    return all;
  }, 40);

export const benches: Bench[] = [
  { name: 'Settings: its menu is there', under: 100, run: () => opened() },
  { name: 'Settings: the same in a fixed zone', under: 100, run: () => opened('Pacific/Auckland') },
];
