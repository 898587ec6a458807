// A first visit by somebody with a weak signal and an older phone.
import { chromium } from 'playwright-core';
import { readSettings } from '../../server/base/settings.ts';
import { startServer } from '../../server/main.ts';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

const BYTES_A_SECOND = 1.6e6 / 8;

/** From opening the demonstration, with "Tasks" pressed as soon as it can be seen, until Tasks is there. */
async function firstPress(): Promise<number[]> {
  await build();
  const server = await startServer(
    readSettings(['--port=0', '--data=:memory:', '--test=on', '--limits=off', '--weather=off'], {}),
  );
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  const all: number[] = [];
  try {
    for (let i = 0; i < 6; i++) {
      // Nothing is kept from the visit before.
      const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
      const page = await context.newPage();
      const devtools = await context.newCDPSession(page);
      await devtools.send('Network.enable');
      await devtools.send('Network.emulateNetworkConditions', {
        offline: false,
        latency: 150,
        downloadThroughput: BYTES_A_SECOND,
        uploadThroughput: BYTES_A_SECOND,
      });
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
      await page.addInitScript(() => {
        let pressed = false;
        new MutationObserver((_, watch) => {
          const tab = document.querySelector<HTMLElement>('nav [data-tab="tasks"]');
          if (tab && !pressed) {
            pressed = true;
            requestAnimationFrame(() => tab.click());
          }
          if (!document.querySelector('#main [data-click="tasksToggleGroup"]')) return;
          watch.disconnect();
          requestAnimationFrame(() => console.log(`there ${performance.now()}`));
        }).observe(document, { childList: true, subtree: true });
      });
      const there = page.waitForEvent('console', (message) => message.text().startsWith('there'));
      await page.goto(`${server.url}/demo`, { waitUntil: 'commit' });
      const took = Number((await there).text().slice(6));
      // The server packs each file when it is first asked for.
      if (i) all.push(took);
      else await page.waitForTimeout(4000);
      await context.close();
    }
  } finally {
    await browser.close();
    await server.stop();
  }
  return all;
}

export const benches: Bench[] = [
  { name: 'A first visit on a slow line: Tasks, pressed at once, is there', under: 4700, run: firstPress },
];
