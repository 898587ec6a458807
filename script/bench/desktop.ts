// What the desktop program adds to somebody's wait.
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { performance } from 'node:perf_hooks';
import { config, decide, type Memo, parseLine, respond } from '../../desktop/lib/block.ts';
import { bundledFile, headersFor } from '../../desktop/lib/offline.ts';
import { until } from '../../test/kit.ts';
import { desk } from '../../test/program.ts';
import type { Bench } from '../timing.ts';
import { withPage } from './browser.ts';

const COPY = resolve(import.meta.dirname, '../../build');

/**
 * The first visit still goes to the server and isn't timed. Only then is the route set, and from
 * there on each request is answered from a file under build or fails as it would offline. The
 * seven timed openings all come after that.
 */
const fromTheCopy = () =>
  withPage(async (page, url) => {
    const painted = page.locator('#main[data-painted]');
    await page.goto(`${url}/app`);
    await painted.waitFor();
    await page.route('**', async (route) => {
      const file = bundledFile(COPY, route.request().url(), url);
      if (!file) return route.abort('internetdisconnected');
      const body = readFileSync(file);
      return route.fulfill({ body, headers: headersFor(file, body) });
    });
    const all: number[] = [];
    for (let i = 0; i < 7; i++) {
      const from = performance.now();
      // With 'commit' the call returns once the new document has taken over. The wait below then
      // can't be met by the page painted in the round before, and it decides when the time ends.
      await page.goto(`${url}/app`, { waitUntil: 'commit' });
      await painted.waitFor();
      all.push(performance.now() - from);
    }
    return all;
  }, 200);

async function judging(): Promise<number[]> {
  // Built once, outside the timed part: the number is for judging alone, not for setting up the
  // lists.
  const hold = config(
    Array.from({ length: 200 }, (_, i) => `program${i}`),
    Array.from({ length: 100 }, (_, i) => `site${i}.example`),
  );
  // Neither the program nor the title is among the names made above, so this is a window that
  // nothing in the lists names.
  const line = ['12', '34', 'firefox', 'A page about nothing in particular - Firefox', ''].join('\t');
  const memo: Memo = new Map();
  const ROUNDS = 2000;
  return Array.from({ length: 9 }, () => {
    const from = performance.now();
    for (let i = 0; i < ROUNDS; i++) {
      const window = parseLine(line);
      respond(decide(window, hold), window, memo, i);
    }
    // The time of one judgement: a block of 2,000 that takes 100 ms gives 0.05, against a budget
    // of 0.1.
    return (performance.now() - from) / ROUNDS;
  });
}

/** The person's own browser, in which a blocked page comes to the front. */
const tabGone = () =>
  withPage(async (_, url) => {
    const computer = await desk({ url });
    try {
      const { front, program } = await computer.start();
      computer.browse('Tea', 'Notes');
      // The browser has to be in front before the focus starts. It is raised inside the condition,
      // so each look asks for it again.
      await until('the browser', async () => {
        computer.raise('Chromium');
        return (await front()).endsWith('Chromium');
      });
      program.startFocus({ minutes: 60, sites: ['example.com'] });
      const blocked = async () => (await front()).startsWith('Example');
      const all: number[] = [];
      for (let i = 0; i < 12; i++) {
        // The number gives each page a title of its own, while blocked looks only at how the title
        // in front begins.
        computer.browse(`Example ${i}`);
        // One that was gone before anybody could see it isn't counted.
        const seen = await until('the blocked page', blocked, 5000).then(
          () => true,
          () => false,
        );
        // The clock starts when the page has been seen in front, so the time it took to appear
        // isn't counted. If it wasn't seen within 5 seconds, the round is left out, and fewer than
        // 12 numbers may come back.
        const from = performance.now();
        if (!seen) continue;
        await until('it to be gone', async () => !(await blocked()));
        all.push(performance.now() - from);
      }
      return all;
    } finally {
      await computer.end();
    }
  }, 0);

export const benches: Bench[] = [
  { name: 'Now from the copy, without a network', under: 1000, run: fromTheCopy },
  { name: 'a blocked page comes to the front: its tab is gone', under: 1000, run: tabGone },
  { name: 'judging a window against 200 programs and 100 sites', under: 0.1, run: judging },
];
