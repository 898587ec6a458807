// What somebody waits for, in a real browser against a real server.
import { chromium, type Page } from 'playwright-core';
import { readSettings } from '../../server/base/settings.ts';
import { startServer } from '../../server/main.ts';
import { SET_UP } from '../../test/kit.ts';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

/** An account that nobody has answered a question in. */
const NEW = Object.fromEntries(Object.keys(SET_UP).map((key) => [key, undefined]));

const SETTINGS = ['--port=0', '--data=:memory:', '--test=on', '--limits=off', '--weather=off'];

/** An account of three years: most of it open, a tenth finished, some for later. */
function tasks(count = 2000): object[] {
  const now = Date.now();
  return Array.from({ length: count }, (_, i) => ({
    id: `t${i}`,
    name: `${['Buy milk', 'Essay, part', 'Call Anna about', 'Read chapter'][i % 4]} ${i}`,
    cat: ['Study', 'Work', 'Admin'][i % 3],
    priority: 1 + (i % 3),
    status: i % 10 === 9 ? 'done' : 'queued',
    bucket: i % 5 === 4 ? 'later' : 'now',
    remindOn: '2099-01-01',
    created: now - i * 60_000,
    len: 50,
    sessionsLeft: 1 + (i % 2),
    deferrals: i % 7,
  }));
}

export async function withPage(
  use: (page: Page, url: string) => Promise<number[]>,
  count?: number,
  more: object = {},
): Promise<number[]> {
  await build();
  const server = await startServer(readSettings(SETTINGS, {}));
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    const made = await fetch(`${server.url}/test/account`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ username: 'busy', state: { ...SET_UP, tasks: tasks(count), ...more } }),
    });
    const { token, user } = (await made.json()) as { token: string; user: unknown };
    await page.addInitScript(
      (kept) => {
        for (const [key, value] of kept) localStorage.setItem(key as string, value as string);
      },
      [
        ['tolvek.token', token],
        ['tolvek.user', JSON.stringify(user)],
      ],
    );
    return await use(page, server.url);
  } finally {
    await browser.close();
    await server.stop();
  }
}

export const tab = (name: string) => `nav [data-tab="${name}"]`;

/** How long a press takes until the page is laid out again. `before`: what is pressed in between, untimed. */
export const pressed = (before: string, timed: string, on = 'tasks', more?: object) =>
  withPage(
    async (page, url) => {
      await page.goto(`${url}/app`);
      await page.waitForTimeout(1500);
      await page.locator(tab(on)).click();
      return page.evaluate(
        async (presses) => {
          const all: number[] = [];
          for (let i = 0; i < 100; i++) {
            const start = performance.now();
            document.querySelector<HTMLElement>(presses[i % 2] as string)?.click();
            document.body.getBoundingClientRect();
            if (i > 20 && i % 2) all.push(performance.now() - start);
            await new Promise((resolve) => setTimeout(resolve, 30));
          }
          return all;
        },
        [before, timed],
      );
    },
    more && 40,
    more,
  );

/**
 * From opening the page to the next thing on it, on a processor slowed down four times and without any answer. A visitor
 * of the demonstration is signed in nowhere, and was never there.
 */
const coldStart = (at: '/app' | '/demo' = '/app') =>
  withPage(async (page, url) => {
    if (at === '/demo') await page.addInitScript(() => localStorage.clear());
    await page.goto(url + at);
    await page.locator('.nowpick').waitFor();
    await page.waitForTimeout(2000);
    await page.addInitScript(() => {
      new MutationObserver(() => {
        if (!document.querySelector('.nowpick') || performance.getEntriesByName('there').length) return;
        requestAnimationFrame(() => {
          performance.mark('there');
          console.log('there');
        });
      }).observe(document, { childList: true, subtree: true });
    });
    // The server never answers. Not by a route of the driver's: that would turn the browser's cache off.
    await page.addInitScript(() => {
      const real = globalThis.fetch;
      globalThis.fetch = (...ask) =>
        String(ask[0]).includes('/api/') ? new Promise<Response>(() => undefined) : real(...ask);
    });
    const devtools = await page.context().newCDPSession(page);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    const all: number[] = [];
    for (let i = 0; i < 12; i++) {
      // Told, not asked for: a question puts the driver's own large script into the page that is starting.
      const there = page.waitForEvent('console', (message) => message.text() === 'there');
      await page.goto(url + at, { waitUntil: 'commit' });
      await there;
      // What follows the first screen would take its time from the next start.
      await page.waitForTimeout(500);
      const took = await page.evaluate(() => performance.getEntriesByName('there')[0]?.startTime ?? 0);
      if (i > 1) all.push(took);
    }
    return all;
  }, 40);

/** From opening a new account to its first question, on a processor slowed down four times. */
const firstQuestion = () =>
  withPage(
    async (page, url) => {
      const devtools = await page.context().newCDPSession(page);
      await page.addInitScript(() => {
        for (const key of Object.keys(localStorage))
          if (!/tolvek\.(?:token|user)/.test(key)) localStorage.removeItem(key);
        new MutationObserver((_, watch) => {
          if (!document.querySelector('#acctsheet')) return;
          watch.disconnect();
          requestAnimationFrame(() => performance.mark('asked'));
        }).observe(document, { childList: true, subtree: true });
      });
      const all: number[] = [];
      for (let i = 0; i < 8; i++) {
        await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
        await page.goto(`${url}/app`);
        await page.locator('#acctsheet').waitFor();
        await page.waitForTimeout(300);
        const at = await page.evaluate(() => performance.getEntriesByName('asked')[0]?.startTime ?? 0);
        await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
        if (i) all.push(at);
      }
      return all;
    },
    0,
    NEW,
  );

/** From pressing Start to the session's screen. */
const started = () =>
  withPage(async (page, url) => {
    const all: number[] = [];
    for (let i = 0; i < 6; i++) {
      await page.goto(`${url}/app`);
      await page.locator('.nowpick').waitFor();
      await page.waitForTimeout(500);
      const took = await page.evaluate(async () => {
        const start = performance.now();
        document.querySelector<HTMLElement>('.nowacts button, .nowpick [data-click="beginNow"]')?.click();
        while (!document.querySelector('#sessroot #timer')) await new Promise(requestAnimationFrame);
        return performance.now() - start;
      });
      all.push(took);
      await page.evaluate(() => {
        const kept = JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}');
        localStorage.setItem('tolvek.v1', JSON.stringify({ ...kept, activeSess: null }));
      });
    }
    return all;
  }, 40);

const later = '[data-click="tasksToggleGroup"][data-click-args*="later"]';

export const benches: Bench[] = [
  { name: 'Now from a cold start, the processor slowed down four times', under: 350, run: () => coldStart() },
  { name: 'The demonstration from a cold start, the same', under: 350, run: () => coldStart('/demo') },
  { name: 'A new account: its first question', under: 1000, run: firstQuestion },
  { name: 'Start: the session is there', under: 100, run: started },
  { name: '2,000 tasks: the Tasks screen opens', under: 50, run: () => pressed(tab('plan'), tab('tasks')) },
  { name: '2,000 tasks: Now opens', under: 50, run: () => pressed(tab('plan'), tab('now')) },
  { name: '2,000 tasks: Tasks painted again', under: 10, run: () => pressed(tab('tasks'), tab('tasks')) },
  { name: '2,000 tasks: Now painted again', under: 10, run: () => pressed(tab('now'), tab('now'), 'now') },
  { name: '2,000 tasks: a change, saved and drawn', run: () => pressed(later, later) },
];
