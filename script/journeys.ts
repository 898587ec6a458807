// Whole journeys in a real browser: each in test/*.journey.ts, against a server of its own, several at a time.
// Words after the command choose journeys by name or file.
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join, resolve } from 'node:path';
import { performance } from 'node:perf_hooks';
import { type Browser, type BrowserContext, chromium } from 'playwright-core';
import { startServer } from '../server/main.ts';
import { readSettings } from '../server/settings.ts';
import { type Journey, journeys, openWindow, type Server } from '../test/kit.ts';
import { build } from './build.ts';

const tests = resolve(import.meta.dirname, '../test');
const results = resolve(import.meta.dirname, '../test-results');
const LIMIT = 90_000;

function asking(url: string): Server['ask'] {
  return async <T>(method: string, path: string, body?: unknown, token?: string): Promise<T> => {
    const headers: Record<string, string> = { 'Content-Type': 'application/json' };
    if (token) headers['Authorization'] = `Bearer ${token}`;
    const answer = await fetch(url + path, {
      method,
      headers,
      body: body === undefined ? null : JSON.stringify(body),
    });
    const text = await answer.text();
    if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${text}`);
    return JSON.parse(text) as T;
  };
}

async function run(browser: Browser, { name, setting, go }: Journey): Promise<boolean> {
  const from = performance.now();
  const server = await startServer(
    readSettings(['--port=0', '--data=:memory:', '--test', '--limits=off', '--weather=off'], {}),
  );
  const windows: BrowserContext[] = [];
  const complaints: string[] = [];
  const open = async (how = setting) => {
    const { context, page } = await openWindow(browser, server.url, how, complaints);
    windows.push(context);
    return page;
  };
  let timer: NodeJS.Timeout | undefined;
  let fault: unknown;
  try {
    const page = await open();
    const late = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error(`Not finished after ${LIMIT / 1000} seconds`)), LIMIT);
    });
    const ground = {
      server: { url: server.url, ask: asking(server.url) },
      browser,
      page,
      another: open,
      complaints,
    };
    await Promise.race([go(ground), late]);
    if (complaints.length) throw new Error(`The page complained:\n${complaints.join('\n')}`);
  } catch (e) {
    fault = e;
  }
  clearTimeout(timer);
  const secs = ((performance.now() - from) / 1000).toFixed(1);
  console.log(`${fault ? 'FAIL' : 'ok  '} ${name} (${secs} s)`);
  if (fault) {
    console.log((fault as Error).stack ?? fault);
    if (complaints.length) console.log(complaints.join('\n'));
    const file = join(results, name.replace(/[^\w]+/g, '-').slice(0, 80));
    const pages = windows.flatMap((w) => w.pages());
    for (const [i, page] of pages.entries()) {
      const picture = `${file}${i ? `-${i + 1}` : ''}.png`;
      await page.screenshot({ path: picture, timeout: 5000 }).then(
        () => console.log(`Seen at ${page.url()}: ${picture}`),
        () => {},
      );
    }
    writeFileSync(`${file}.txt`, String((fault as Error).stack ?? fault));
  }
  await Promise.all(windows.map((w) => w.close().catch(() => {})));
  await server.stop();
  return !fault;
}

rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });
await build();
const words = process.argv.slice(2);
const files = readdirSync(tests).filter((f) => f.endsWith('.journey.ts'));
const chosen: Journey[] = [];
for (const file of files.sort()) {
  const before = journeys.length;
  await import(join(tests, file));
  const fits = (text: string) =>
    !words.length || words.some((w) => text.toLowerCase().includes(w.toLowerCase()));
  chosen.push(...journeys.slice(before).filter((j) => fits(file) || fits(j.name)));
}

const executablePath = process.env['CHROMIUM'] || '/usr/bin/chromium';
const browser = await chromium.launch({ executablePath });
let passed = 0;
let failed = 0;
const waiting = [...chosen];
const worker = async () => {
  for (let next = waiting.shift(); next; next = waiting.shift())
    if (await run(browser, next)) passed++;
    else failed++;
};
await Promise.all(Array.from({ length: Math.max(1, Math.min(6, availableParallelism() >> 1)) }, worker));
await browser.close();
console.log(`${passed} passed, ${failed} failed`);
process.exit(failed || !passed ? 1 : 0);
