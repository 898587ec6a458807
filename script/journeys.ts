// Whole journeys in a real browser: each in test/*.journey.ts, against a server of its own, several at a time.
// Words after the command choose journeys by name or file.
import { execFileSync } from 'node:child_process';
import { mkdirSync, readdirSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join, resolve } from 'node:path';
import { performance } from 'node:perf_hooks';
import { type Browser, chromium } from 'playwright-core';
import { readSettings } from '../server/base/settings.ts';
import { startServer } from '../server/main.ts';
import { byDay, Ground, journeys } from '../test/kit.ts';
import { build } from './build.ts';

const tests = resolve(import.meta.dirname, '../test');
const results = resolve(import.meta.dirname, '../test-results');
const LIMIT = 180_000;
const SETTINGS = [
  '--port=0',
  '--data=:memory:',
  '--test=on',
  '--limits=off',
  '--weather=off',
  '--mailInDomain=in.example',
  '--mailInPort=0',
];

async function run(browser: Browser, { name, setting, go }: (typeof journeys)[number]): Promise<boolean> {
  const from = performance.now();
  const server = await startServer(readSettings(SETTINGS, {}));
  const ground = new Ground(server.url, browser, server.mailPort);
  const { complaints, windows } = ground;
  let timer: NodeJS.Timeout | undefined;
  let fault: Error | undefined;
  try {
    const late = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error(`Not finished after ${LIMIT / 1000} seconds`)), LIMIT);
    });
    ground.page = await ground.another(setting);
    await Promise.race([go(ground), late]);
    if (complaints.length) throw new Error('The page complained.');
  } catch (e) {
    fault = e instanceof Error ? e : new Error(String(e));
  }
  clearTimeout(timer);
  const secs = ((performance.now() - from) / 1000).toFixed(1);
  console.log(`${fault ? 'FAIL' : 'ok  '} ${name} (${secs} s)`);
  if (fault) {
    console.log([fault.stack, ...complaints].join('\n'));
    for (const [i, page] of windows.flatMap((w) => w.pages()).entries()) {
      const path = join(results, `${name.replace(/\W+/g, '-').slice(0, 80)}${i ? `-${i + 1}` : ''}.png`);
      const seen = await page.screenshot({ path, timeout: 5000 }).catch(() => undefined);
      if (seen) console.log(`At ${page.url()}: ${path}`);
    }
  }
  await Promise.all(windows.map((w) => w.close().catch(() => {})));
  await server.stop();
  return !fault;
}

// Windows that a journey opens without a zone of their own, the desktop program's among them, are where it is day as well.
process.env['TZ'] = byDay();

rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });
await build();

const words = process.argv.slice(2).map((word) => word.toLowerCase());
const chosen: typeof journeys = [];
for (const file of readdirSync(tests).sort()) {
  if (!file.endsWith('.journey.ts')) continue;
  const before = journeys.length;
  await import(join(tests, file));
  for (const journey of journeys.slice(before)) {
    const title = `${file} ${journey.name}`.toLowerCase();
    if (!words.length || words.some((word) => title.includes(word))) chosen.push(journey);
  }
}

const find = () => execFileSync(resolve(import.meta.dirname, 'browser'), { encoding: 'utf8' }).trim();
const open = () => chromium.launch({ executablePath: process.env['CHROMIUM'] || find() });
const browser = await open();
const counts = { passed: 0, failed: 0 };
// A request that a journey had taken over may end after the journey did. A promise that the server lost is a fault.
process.on('unhandledRejection', (e) => {
  const told = e instanceof Error ? (e.stack ?? e.message) : String(e);
  console.log(`Left behind: ${told}`);
  if (/\bserver\//.test(told)) counts.failed++;
});
const waiting = chosen.values();
const again: typeof journeys = [];
const worker = async () => {
  for (const journey of waiting) {
    if (await run(browser, journey)) counts.passed++;
    else again.push(journey);
  }
};
await Promise.all(Array.from({ length: Math.max(2, Math.min(6, availableParallelism() - 2)) }, worker));
await browser.close();
// A busy machine can be too slow for several at once. What is broken fails in a browser of its own, too.
if (again.length) console.log(`Once more, each alone: ${again.length}`);
for (const journey of again) {
  let passed = false;
  for (let tries = 0; tries < 2 && !passed; tries++) {
    const own = await open();
    passed = await run(own, journey);
    await own.close();
  }
  counts[passed ? 'passed' : 'failed']++;
}
console.log(`${counts.passed} passed, ${counts.failed} failed`);
process.exit(counts.failed || !counts.passed ? 1 : 0);
