// What coins buy stands in the harbour and the room at once, and the picture that is shared shows it.
import assert from 'node:assert/strict';
import { barriers, journey, until } from './kit.ts';

/**
 * The shared picture's label must begin with the 12 sessions set here.
 */
const MEMORY = {
  sessions: 12,
  focusMin: 700,
  done: 4,
  starts: 12,
  lapses: 0,
  returns: 1,
  byCat: { Study: 700 },
};

journey(
  'string lights and a red house are bought, moved and shared',
  { at: '2026-06-16T18:30', state: { earned: 400, coins: 400, memory: MEMORY, startDays: ['2026-06-15'] } },
  async ({ page, later }) => {
    await page.goto('/app');
    await page.locator('#app > nav').getByRole('button', { name: 'Progress' }).click();
    const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
    const bulbs = page.locator('.room circle[r="2.6"]');
    // With no bulbs counted before the purchase, the nine found later can only come from it.
    assert.equal(await bulbs.count(), 0);

    await page.locator('#coins').click();
    const shop = page.locator('#shopsheet');
    await press('Buy String lights for 90 coins');
    await press('Buy The houses painted red for 180 coins');
    await shop.getByText('Owned').waitFor();
    assert.deepEqual(await barriers(page, '#shopsheet'), []);
    await shop.getByRole('button', { name: 'Close' }).click();
    // The room is redrawn in its own time, so the count is asked again until it is nine.
    await until('the lights hang', async () => (await bulbs.count()) === 9);
    // The two prices leave 400 - 90 - 180 = 130 of the coins given at the start.
    assert.equal(await page.locator('#coinval').innerText(), '130');

    await press('Arrange the harbour');
    const arrange = page.locator('#arrangesheet');
    await arrange.getByRole('button', { name: 'Put away: The boat' }).click();
    // The button changes its name once the boat is put away, and waiting for the new name shows
    // that the press was taken up.
    await arrange.getByRole('button', { name: 'Bring back: The boat' }).waitFor();
    assert.deepEqual(await barriers(page, '#arrangesheet'), []);
    await arrange.getByRole('button', { name: 'Close' }).click();
    await until('the boat is away', async () => (await page.locator('.harbour [data-boat]').count()) === 0);

    await press('Share your harbour');
    const share = page.locator('#shcsheet');
    await share.getByRole('img', { name: /^12 sessions/ }).waitFor();
    // What was just unticked stands in the picture until there is a new one.
    const send = share.getByRole('button', { name: 'Share', exact: true });
    // The click and the look at the button happen in one call inside the page. Two calls would
    // leave time for the new picture to be finished, and the button could be enabled again.
    const rests = await share.getByRole('checkbox', { name: 'Your name' }).evaluate((box) => {
      (box as HTMLInputElement).click();
      return document.querySelector<HTMLButtonElement>('#shcsheet .sheet-foot button')?.disabled;
    });
    assert.equal(rests, true);
    await until('the new picture is there', () => send.isEnabled());
    assert.deepEqual(await barriers(page, '#shcsheet'), []);
    // The wait begins before the click, or a quick download could pass unnoticed.
    const saved = page.waitForEvent('download');
    await send.click();
    // The day in the file name is that of the time given to the journey above.
    assert.equal((await saved).suggestedFilename(), 'tolvek-harbour-2026-06-16.png');
    await later(1);
  },
);
