// An article of the public site, as somebody on the way sees it: a slow line and a slow phone.
import { chromium } from 'playwright-core';
import { readSettings } from '../../server/base/settings.ts';
import { startServer } from '../../server/main.ts';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

const ARTICLE = '/too-much-to-do';
const RUNS = 5;
const LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 };

interface Visit {
  kb: number;
  painted: number;
}

async function visits(): Promise<Visit[]> {
  await build();
  const server = await startServer(readSettings(['--port=0', '--data=:memory:', '--test=on'], {}));
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  const all: Visit[] = [];
  for (let i = 0; i < RUNS; i++) {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Network.enable');
    await devtools.send('Network.emulateNetworkConditions', LINE);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await page.goto(server.url + ARTICLE, { waitUntil: 'networkidle' });
    all.push(
      await page.evaluate(async () => {
        const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        const own = performance.getEntriesByType('navigation') as PerformanceResourceTiming[];
        const bytes = [...own, ...files]
          .filter(({ name }) => !name.includes('/fonts/'))
          .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0);
        const painted = await new Promise<number>((done) =>
          new PerformanceObserver((list) => done(list.getEntries().at(-1)?.startTime ?? 0)).observe({
            type: 'largest-contentful-paint',
            buffered: true,
          }),
        );
        return { kb: bytes / 1024, painted };
      }),
    );
    await page.close();
  }
  await browser.close();
  await server.stop();
  return all;
}

let seen: Promise<Visit[]> | undefined;
const look = () => {
  seen ??= visits();
  return seen;
};

export const benches: Bench[] = [
  {
    name: 'an article, fonts apart',
    unit: 'KB',
    under: 40,
    run: async () => (await look()).map(({ kb }) => kb),
  },
  {
    name: 'its largest part painted, on a slow phone',
    under: 1500,
    run: async () => (await look()).map(({ painted }) => painted),
  },
];
