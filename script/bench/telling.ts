// From pressing the button to the answer, for a message that needs no language model.
import type { Bench } from '../timing.ts';
import { withPage } from './browser.ts';

/** Each is told once: said again, it would be a question. */
const THINGS = 'fence door shelf gate bench shed hall porch stairs bathroom'.split(' ');

/** `model`: one is there, and never answers. */
const told = (model: boolean): Promise<number[]> =>
  withPage(async (page, url) => {
    const says = {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: '{"delayMs":600000}',
    };
    if (model) await fetch(`${url}/test/model`, says);
    await page.goto(`${url}/app`);
    await page.getByRole('button', { name: 'Add something' }).click();
    await page.getByRole('button', { name: 'Tell Tolvek what is coming' }).click();
    const all: number[] = [];
    for (const thing of THINGS) {
      await page.locator('#planText').fill(`paint the ${thing} on friday`);
      all.push(
        await page.evaluate(async () => {
          const line = document.getElementById('planMsg') as HTMLElement;
          const from = performance.now();
          document.getElementById('planGo')?.click();
          while (!line.textContent?.startsWith('Added')) await new Promise(requestAnimationFrame);
          return performance.now() - from;
        }),
      );
    }
    return all;
  }, 200);

export const benches: Bench[] = [
  { name: 'a message is in the plan', under: 700, run: () => told(false) },
  { name: 'a message is in the plan beside a model that never answers', under: 700, run: () => told(true) },
];
