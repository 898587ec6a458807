// Opening the shop with everything on sale: four open places, and none of their 85 things bought yet.
import { LIFE_COST } from '../../web/app/core/records/life.ts';
import type { Bench } from '../timing.ts';
import { withPage } from './browser.ts';

const opened = () =>
  withPage(
    async (page, url) => {
      await page.goto(`${url}/app`);
      await page.waitForTimeout(1500);
      const all: number[] = [];
      for (let i = 0; i < 12; i++) {
        // The click, its handlers and the layout that getBoundingClientRect forces all run in one
        // go, so the time covers the whole opening. If 80 pictures or fewer are there afterwards,
        // the result is NaN rather than a flattering number.
        const took = await page.evaluate(() => {
          const start = performance.now();
          document.querySelector<HTMLElement>('#hdrcoins')?.click();
          document.body.getBoundingClientRect();
          return document.querySelectorAll('#shopsheet .lf-thumb').length > 80
            ? performance.now() - start
            : Number.NaN;
        });
        // The first two openings are warm-up; ten are kept. The pauses and the Escape that closes
        // the shop for the next round lie outside the time.
        if (i > 1) all.push(took);
        await page.waitForTimeout(600);
        await page.keyboard.press('Escape');
        await page.waitForTimeout(600);
      }
      return all;
    },
    40,
    { owned: [...LIFE_COST.keys()].filter((id) => id.startsWith('lx_')), earned: 1e6, coins: 9e5 },
  );

export const benches: Bench[] = [{ name: 'the shop opens, with all of it on sale', under: 80, run: opened }];
