// The Progress tab after two days with a session: what a person reads there.
import assert from 'node:assert/strict';
import { barriers, journey, until } from './kit.ts';

// The clock starts on a Tuesday at 23:00, so that the second session falls on another day than the
// first.
journey(
  'two days with a session stand in the week and its review',
  { at: '2026-06-16T23:00', state: {} },
  async ({ page, later }) => {
    await page.goto('/app');
    const main = page.locator('#main');
    const tab = (name: string) => page.locator('#app > nav').getByRole('button', { name }).click();
    await tab('Progress');
    await main.getByText('This page fills in as you go.').waitFor();
    assert.match(await main.locator('.pgweek').innerText(), /0h in all/);

    const sit = async (minutes: number) => {
      await tab('Now');
      await page.getByRole('button', { name: 'Sail now', exact: true }).click();
      await later(minutes);
      await page.locator('#finishbtn').click();
      await later(2);
    };
    // Runs 23:00 to 23:30. With the two minutes after it and the 40 below, the next one starts at
    // 00:12 on Wednesday.
    await sit(30);
    // Past midnight.
    await later(40);
    await sit(60);

    await tab('Progress');
    const week = main.locator('.pgweek');
    // 30 and 60 minutes make 1.5 hours.
    await until('the week holds both', async () => /1\.5h in all/.test(await week.innerText()));
    assert.deepEqual(await barriers(page, '#main'), []);

    await main.getByRole('button', { name: 'Insights' }).click();
    const review = main.locator('.review');
    await review.waitFor();
    const days = await review.getByRole('img').getAttribute('aria-label');
    // The label must end with Wednesday, so no later day may follow it.
    assert.match(days ?? '', /Tuesday 30m, Wednesday 1h$/);
    assert.match(await review.innerText(), /focused\s*1h 30m\s*days with focus\s*2\s*sittings finished\s*2/);
    assert.deepEqual(await barriers(page, '#main'), []);
  },
);
