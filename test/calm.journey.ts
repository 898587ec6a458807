// Too much right now: one thing on this device, for two hours or until the person wants everything back.
import assert from 'node:assert/strict';
import { barriers, journey, task, until } from './kit.ts';

journey(
  'when it is too much, Now is one thing, until the time is up or everything is asked for',
  {
    as: 'noor',
    at: '2026-07-06T21:30',
    state: { tasks: [task('a', 'Essay'), task('b', 'Laundry')] },
  },
  async ({ page, another, later }) => {
    await page.goto('/app');
    const start = page.getByRole('button', { name: 'Too much right now' });
    const marks = () => page.evaluate(() => ({ ...document.documentElement.dataset }));
    const whole = () => page.locator('.harbour--hero').count();
    await start.click();
    // The clock stands at 21:30, and two hours are added.
    await page.getByText('One thing at a time until 23:30.').waitFor();
    assert.equal(await whole(), 0);
    // The list is compared whole and in order, so one more visible button in the main part would
    // fail it.
    assert.deepEqual(await page.locator('#main .btn:visible').allInnerTexts(), [
      'Show everything again',
      'Start',
      'Not now',
      'Just five minutes',
      'Break it into steps',
      'Need help now?',
    ]);
    assert.equal((await marks())['motion'], 'still');
    assert.deepEqual(await barriers(page), []);

    const phone = await another({ as: 'noor', at: '2026-07-06T21:30' });
    await phone.goto('/app');
    await phone.locator('.harbour--hero').waitFor();

    await page.getByRole('button', { name: 'Not now' }).click();
    await page.locator('#toast', { hasText: 'Next up: Laundry' }).waitFor();
    // The coaching line is looked for after a minute has passed, not just right after the press.
    await later(1);
    assert.equal(await page.locator('.coachline').count(), 0);

    // The calm has to outlive a reload: without it the button pressed next wouldn't be there.
    await page.reload();
    await page.getByRole('button', { name: 'Show everything again' }).press('Enter');
    await until('everything is back', whole);
    // The button that was pressed goes away with the calm view, so the focus has to be put
    // somewhere else.
    assert.equal(await page.evaluate(() => document.activeElement?.localName), 'h1', 'the focus has a place');
    assert.equal((await marks())['motion'], undefined);

    await start.click();
    await until('it is calm again', async () => !(await whole()));
    // Two hours are 120 minutes; with one more the end surely lies behind.
    await later(121);
    await until('it ended by itself', whole);
    assert.equal((await marks())['calm'], undefined);
  },
);
