// Planning with sleep and meals: agreed to first, answered in one press, and taken back as easily.
import assert from 'node:assert/strict';
import { barriers, journey, until } from './kit.ts';

journey(
  'sleep is asked about once it was agreed to, and everything of it can be deleted again',
  { as: 'yara', at: '2026-07-06T07:40', state: {} },
  async ({ page, ask }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    const agreed = async () =>
      (await ask<{ account: { health: boolean } }>('GET', '/api/auth/export', undefined, 'yara')).account
        .health;
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.locator('[data-pane="wellbeing"]').click();
    await page.getByRole('button', { name: 'Balance' }).click();
    await page.locator('#healthsheet.show').waitFor();
    assert.deepEqual(await barriers(page, '#healthsheet'), []);
    await page.getByRole('button', { name: 'I agree' }).click();
    await page.getByLabel('Wake-up').fill('07:00');
    await page.getByText('Bed at 23:00, for 8 hours of sleep until 07:00.').waitFor();
    assert.deepEqual(await barriers(page, '#setsheet'), []);
    await until('the server knows', agreed);
    await page.keyboard.press('Escape');

    await page.getByLabel('Asleep at').fill('01:00');
    await page.getByText('6h of sleep').waitFor();
    assert.deepEqual(await barriers(page, '#main'), []);
    await page.getByRole('button', { name: 'Save' }).click();
    await page.getByText('Shorter work comes first this morning.').waitFor();

    await page.getByRole('button', { name: 'Settings' }).click();
    await page.locator('[data-pane="privacy"]').click();
    await page.getByRole('button', { name: 'Take it back' }).click();
    await page.getByRole('button', { name: 'Delete it' }).click();
    await page.getByText('None is kept.').waitFor();
    await until('the server knows that too', async () => !(await agreed()));
    const kept = await page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? ''));
    assert.deepEqual([kept.days, kept.wbAsk, kept.wellbeing.mode], [[], {}, 'standard']);
  },
);
