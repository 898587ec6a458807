// The account state in a browser's own store.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { journey, newTask } from './kit.ts';

async function add(page: Page, name: string): Promise<void> {
  await newTask(page);
  await page.getByRole('textbox', { name: 'Task name' }).fill(name);
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Task name' }).waitFor({ state: 'detached' });
}

journey('two tabs of one browser show and keep each other’s work', { as: 'ada' }, async ({ page }) => {
  await page.goto('/app');
  const other = await page.context().newPage();
  await other.goto('/app');
  await add(page, 'Water the plants');
  await other.getByText('Water the plants').first().waitFor();
  await add(other, 'Call the bank');
  await page.reload();
  await page.getByRole('button', { name: 'Tasks' }).click();
  for (const name of ['Water the plants', 'Call the bank']) await page.getByText(name).first().waitFor();
});

journey('a store that cannot be read leaves a page that works', { as: 'ada' }, async ({ page }) => {
  await page.goto('/app');
  await page.evaluate(() => {
    // Said last, so that the page's own farewell does not write over it.
    addEventListener('pagehide', () => localStorage.setItem('tolvek.v1', '{"tasks":[{"na'));
  });
  await page.reload();
  await add(page, 'Begin again');
  const kept = await page.evaluate(() =>
    ['tolvek.v1.aside', 'tolvek.v1'].map((key) => localStorage.getItem(key)),
  );
  assert.equal(kept[0], '{"tasks":[{"na');
  assert.match(kept[1] ?? '', /Begin again/);
});
