// Something to reach and something to keep doing: said in a sentence, seen on the Plan tab, counted, put down, let go.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, until } from './kit.ts';

const goal = (page: Page, name: string) => page.locator('.goalsregion .goal', { hasText: name });

async function set(page: Page, text: string): Promise<void> {
  await page.locator('.goalsregion [data-click="openGoalSheet"]').click();
  await page.locator('#goalText').fill(text);
  await page.locator('#goalGo').click();
  // What came of it is read, and the sheet closes by itself.
  await page.locator('#goalsheet').waitFor({ state: 'detached' });
}

journey(
  'a goal is set in one sentence, rolls on as days pass, and can be counted, paused and removed',
  { as: 'greta', at: '2026-07-06T09:00', state: {} },
  async ({ page: monday, another }) => {
    let page = monday;
    await page.goto('/app');
    await page.locator('nav [data-tab="plan"]').click();
    await set(page, 'Read 12 books this year');
    await goal(page, 'Read 12 books').getByText('0 of 12 books').waitFor();
    await goal(page, 'Read 12 books').getByRole('button', { name: 'I finished one' }).click();
    await page.getByRole('button', { name: 'Yes, it is done' }).click();
    await goal(page, 'Read 12 books').getByText('1 of 12 books').waitFor();

    await set(page, 'Run three times a week');
    await goal(page, 'Run').getByText('0 of 3 this week').waitFor();
    assert.deepEqual(await barriers(page, '#main'), []);

    // Nobody ran on Monday: the days that come hold the run, and none is doubled.
    page = await another({ as: 'greta', at: '2026-07-07T09:00' });
    await page.goto('/app');
    await page.locator('nav [data-tab="plan"]').click();
    await goal(page, 'Run').getByText('0 of 3 this week').waitFor();
    const runs = page.locator('.pgroup .row-name', { hasText: 'Run' });
    await until('today holds at most one run', async () => (await runs.count()) <= 1);

    await set(page, 'Pass Engineering Mathematics by 12 December');
    const maths = goal(page, 'Pass Engineering Mathematics');
    // While the plan above is being laid, what stands below it moves.
    const resume = maths.getByRole('button', { name: 'Resume' });
    await until('the goal rests', async () => {
      if (!(await resume.count())) await maths.getByRole('button', { name: 'Pause' }).click();
      return resume.isVisible();
    });
    await resume.click();
    await maths.getByRole('button', { name: 'Remove goal' }).click();
    await until('the goal has gone', async () => !(await maths.count()));
    await page.getByRole('button', { name: 'Undo' }).click();
    await maths.getByRole('button', { name: 'Pause' }).waitFor();
  },
);
