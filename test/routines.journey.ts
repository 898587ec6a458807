// Routines: written down in one line, done step by step, ticked, taken out and brought back.
import assert from 'node:assert/strict';
import { barriers, journey, until } from './kit.ts';

// The routine is written in Tasks, run from its chip in Now in two goes, and then removed and
// brought back in Tasks.
journey(
  'a morning is written down, run from Now step by step, and done today',
  { as: 'ida', at: '2026-07-06T08:30', state: {} },
  async ({ page, later }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    const tab = (name: string) => page.locator(`nav [data-tab="${name}"]`).click();
    const chip = page.locator('.nowroutines .chip', { hasText: 'Morning' });
    // Read anew at each call, since the heading changes with the step.
    const step = () => page.locator('#rosheet h2').innerText();

    await tab('tasks');
    await page.getByRole('button', { name: 'Add a routine' }).click();
    await page.locator('#rtsheet.show').waitFor();
    // The name stands before the colon and the steps after it, parted by commas: two of them here.
    await page.getByLabel('Write your own').fill('Morning: open the window, coffee');
    await page.getByRole('button', { name: 'Turn into steps' }).click();
    await page.getByText('2 steps, worth 5 coins. Edit them any time.').waitFor();
    assert.deepEqual(await barriers(page, '#rtsheet'), []);
    await page.keyboard.press('Escape');

    await tab('now');
    await chip.click();
    await page.locator('#rosheet.show').waitFor();
    assert.equal(await step(), 'Open the window');
    // From the keyboard it goes on at once.
    await page.waitForTimeout(600);
    await page.keyboard.press('Enter');
    await until('the next step shows', async () => (await step()) === 'Coffee');
    assert.deepEqual(await barriers(page, '#rosheet'), []);
    // Closed in the middle on purpose: when it is opened again it has to go on at Coffee and not
    // at the window.
    await page.keyboard.press('Escape');
    await until('it has closed', async () => !(await page.locator('#rosheet').count()));

    await later(1);
    await chip.click();
    assert.equal(await step(), 'Coffee');
    await page.getByRole('button', { name: 'Next' }).click();
    // This step was not written down and not counted in the "2 steps" above, yet it comes before
    // the routine is done.
    await until('the closing step shows', async () => (await step()) === 'Put it away');
    await later(1);
    await page.locator('#rosheet').getByRole('button', { name: 'Done' }).click();
    // Zero chips count as not yet, so this waits until the chip is marked.
    await until('it is done today', () => page.locator('.nowroutines .chip.on').count());

    await tab('tasks');
    const row = page.locator('.rt-row', { hasText: 'Morning' });
    assert.match(await row.innerText(), /done 1 time/);
    await row.getByRole('button', { name: 'Remove Morning' }).click();
    await until('it is gone', async () => !(await row.count()));
    await page.getByRole('button', { name: 'Undo' }).click();
    await row.waitFor();
    assert.deepEqual(await barriers(page, '#main'), []);
    // What Undo brought back must also be in storage, not just on the screen.
    await page.reload();
    await tab('tasks');
    await row.waitFor();
  },
);
