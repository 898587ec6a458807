// What a repaint costs a page that shows 200 tasks, in a real browser.
import { build } from 'esbuild';
import { chromium } from 'playwright-core';
import type { Bench } from '../timing.ts';

/** Runs in the page: a list as the Tasks screen draws it, painted again and again. */
const MEASURE = `
import { icon } from './base/icons.ts';
import { html, esc } from './base/markup.ts';
import { paint, part } from './frame/paint.ts';

const row = (i, name) => part(i, html\`<div class="row"><button class="handle" type="button" aria-label="Move">\${icon('dots-six-vertical')}</button><button class="tick" type="button" aria-label="Done"></button><button class="row-main" type="button" data-click="taskTap" data-click-args="[&quot;\${i}&quot;]"><span class="row-name">\${esc(name)}</span><span class="row-meta">Today</span></button><span class="row-end num">50m</span></div>\`);
const screen = (changed, name) => html\`<h1>Tasks</h1>\${part('list', html\`\${Array.from({ length: 200 }, (_, i) => row(i, i === changed ? name : 'Task ' + i))}\`)}\`;

globalThis.measure = (changes) => {
  const main = document.querySelector('main');
  paint(main, screen(-1, ''));
  const all = [];
  for (let n = 0; n < 80; n++) {
    const next = screen(changes ? n : -1, 'Changed ' + n);
    main.offsetHeight;
    const from = performance.now();
    paint(main, next);
    main.offsetHeight;
    if (n >= 20) all.push(performance.now() - from);
  }
  return all;
};`;

/**
 * Only paint and the layout after it are timed. The markup is built before the clock starts, and
 * the first offsetHeight settles any layout still open, while the second forces the new one to be
 * worked out within the time. With changes set, painting 30 names row 30 "Changed 30" and gives
 * row 29 its old name back. Without it, the index is -1, which no row has, so each painting gets
 * the same markup. The first 20 of 80 paintings aren't kept.
 */
async function measured(changes: boolean): Promise<number[]> {
  const { outputFiles } = await build({
    stdin: { contents: MEASURE, resolveDir: 'web/app', loader: 'ts' },
    bundle: true,
    write: false,
    format: 'iife',
    loader: { '.svg': 'text' },
  });
  // An empty CHROMIUM counts as not set, because || falls back on it too.
  const browser = await chromium.launch({ executablePath: process.env['CHROMIUM'] || '/usr/bin/chromium' });
  try {
    const page = await browser.newPage();
    // measure looks for this element and paints into it, so it has to stand before measure is
    // called.
    await page.setContent('<main></main>');
    await page.addScriptTag({ content: outputFiles[0]?.text ?? '' });
    return await page.evaluate(
      (c) => (globalThis as unknown as { measure(c: boolean): number[] }).measure(c),
      changes,
    );
  } finally {
    await browser.close();
  }
}

export const benches: Bench[] = [
  { name: 'repaint 200 rows, one of them changed', under: 2, run: () => measured(true) },
  { name: 'repaint 200 rows, nothing changed', under: 0.5, run: () => measured(false) },
];
