// What it costs to lay a day of 40 pieces around what is fixed, and to draw it in the order of time.
import { build } from 'esbuild';
import { chromium } from 'playwright-core';
import type { Bench } from '../timing.ts';

/** Runs in the page. Every painting finds the day laid by the one before it, as people do. */
const MEASURE = `
import '../lib/i18n.ts';
import '../locales/en/index.ts';
import { install } from '../../server/engine/install.fixture.ts';
import { painting } from './base/once.ts';
import { todayStr, weekdayOf } from './base/days.ts';
import { clone, DEFAULTS, replaceState, S } from './core/state.ts';
import { planTimelineHTML } from './plan/timeline.ts';

globalThis.measure = (afresh) => {
  globalThis.TOLVEK_FLAG = () => true;
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  globalThis.TOLVEK_ENGINE = { local: true, mark: () => 0, missed: () => false, again() {}, forgetDays() {} };
  replaceState(clone(DEFAULTS));
  const day = todayStr();
  const two = (n) => String(n).padStart(2, '0');
  S.window = 'free';
  S.tasks = Array.from({ length: 40 }, (_, i) => ({ id: 't' + i, name: 'Task ' + i, status: 'queued', created: i, len: 10 }));
  S.timetable = [1, 5, 9, 13, 17].map((h) => ({ id: 'c' + h, name: 'Class', day: weekdayOf(day), start: two(h) + ':00', end: two(h + 1) + ':00', kind: 'class' }));
  const all = [];
  for (let n = 0; n < 80; n++) {
    if (afresh) delete S.dayPlan;
    const from = performance.now();
    painting(() => planTimelineHTML(day));
    if (n >= 20) all.push(performance.now() - from);
  }
  return all;
};`;

/**
 * Bundles MEASURE, loads it into a new page and hands back the times in milliseconds that it took
 * there. With afresh set, S.dayPlan is deleted before each painting, so the pieces have to be laid
 * again; without it, a painting finds the plan that the one before left. Of 80 paintings the first
 * 20 are warm-up and not kept, which leaves 60 numbers.
 */
async function measured(afresh: boolean): Promise<number[]> {
  // The source comes from a string, so resolveDir decides where its relative imports start. As
  // write is false, the bundle stays in memory as outputFiles.
  const { outputFiles } = await build({
    stdin: { contents: MEASURE, resolveDir: 'web/app', loader: 'ts' },
    bundle: true,
    write: false,
    format: 'iife',
    loader: { '.svg': 'text' },
  });
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  try {
    const page = await browser.newPage();
    // Set before the script is added, so that code reading the date, at loading or in measure,
    // finds the same day and weekday at every run.
    await page.clock.setFixedTime(new Date('2026-07-06T07:00'));
    // Running the bundle puts measure on globalThis, where the evaluate below looks for it.
    await page.addScriptTag({ content: outputFiles[0]?.text ?? '' });
    return await page.evaluate(
      (a) => (globalThis as unknown as { measure(a: boolean): number[] }).measure(a),
      afresh,
    );
  } finally {
    await browser.close();
  }
}

export const benches: Bench[] = [
  { name: 'a day of 40 pieces laid and drawn', under: 5, run: () => measured(true) },
  { name: 'the same day drawn again', under: 5, run: () => measured(false) },
];
