// The front page and an article, as somebody on the way sees them: a slow line and a slow phone.
import { chromium, type Page } from 'playwright-core';
import { readSettings } from '../../server/base/settings.ts';
import { startServer } from '../../server/main.ts';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

const RUNS = 5;
/**
 * Throughput is in bytes a second: 200,000 are 1.6 megabits. The latency is in milliseconds.
 */
const LINE = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 };

interface Visit {
  kb: number;
  painted: number;
  /** How far things moved that had been painted, in thousandths of the window. */
  shifted: number;
}

async function visit(page: Page, address: string): Promise<Visit> {
  const devtools = await page.context().newCDPSession(page);
  // The event for a finished request has only its id and no address, so fonts are remembered by id
  // when they are asked for.
  const fonts = new Set<string>();
  let bytes = 0;
  // Counted on the line, so that what a frame in the page asks for belongs to it.
  devtools.on('Network.requestWillBeSent', ({ requestId, request }) => {
    if (request.url.includes('/fonts/')) fonts.add(requestId);
  });
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (!fonts.has(requestId)) bytes += encodedDataLength;
  });
  // The listeners above are in place before this, and the limits below before the page is opened,
  // so the very first request is counted and slowed as well.
  await devtools.send('Network.enable');
  await devtools.send('Network.emulateNetworkConditions', LINE);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.goto(address, { waitUntil: 'networkidle' });
  // Buffered entries are those recorded before the observer existed, which is what is wanted after
  // the page has loaded. An observer with nothing to tell never calls back, so after half a second
  // the answer is an empty list: NaN for the painting, 0 for the shifts.
  const seen = (type: string) =>
    page.evaluate(
      (type) =>
        new Promise<{ startTime: number; value: number }[]>((done) => {
          // Only layout shifts have a value of their own, which then replaces the 0.
          new PerformanceObserver((list) =>
            done(list.getEntries().map((entry) => ({ value: 0, ...entry.toJSON() }))),
          ).observe({ type, buffered: true });
          setTimeout(() => done([]), 500);
        }),
      type,
    );
  // The browser reports a new entry whenever something larger is painted, so the last one counts.
  const painted = (await seen('largest-contentful-paint')).at(-1)?.startTime ?? Number.NaN;
  const shifted = (await seen('layout-shift')).reduce((sum, { value }) => sum + value, 0);
  // Shifts that add up to 0.012 come out as 12.
  return { kb: bytes / 1024, painted, shifted: shifted * 1000 };
}

async function visits(path: string): Promise<Visit[]> {
  await build();
  const server = await startServer(readSettings(['--port=0', '--data=:memory:', '--test=on'], {}));
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  const all: Visit[] = [];
  for (let i = 0; i < RUNS; i++) {
    // A page made straight from the browser has a context of its own, so nothing is cached from
    // the visit before and each one fetches everything.
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    all.push(await visit(page, server.url + path));
    await page.close();
  }
  await browser.close();
  await server.stop();
  return all;
}

function benchesOf(name: string, path: string, kb: number): Bench[] {
  // The three benches of one address share its five visits. The first to run starts them, and the
  // others read another part of the same result.
  let seen: Promise<Visit[]> | undefined;
  const look = (part: keyof Visit) => async () => {
    seen ??= visits(path);
    return (await seen).map((visit) => visit[part]);
  };
  return [
    { name: `${name}, fonts apart`, unit: 'KB', under: kb, run: look('kb') },
    { name: `${name}: its largest part painted, on a slow phone`, under: 1500, run: look('painted') },
    { name: `${name}: what moved after it was painted`, unit: '‰', under: 0, run: look('shifted') },
  ];
}

export const benches: Bench[] = [
  ...benchesOf('the front page', '/', 120),
  ...benchesOf('an article', '/too-much-to-do', 40),
];
