// Never lost: a screen explains itself once, again when asked, and the guide has the rest.
import { ok as assert, deepEqual as equal } from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, press } from './kit.ts';

/**
 * Neither journey meets the intro by itself with this state; the second has to ask for it through
 * Settings.
 */
const state = { acctSetup: true, obqDone: true, onboarded: true };
const to = (page: Page, tab: string) =>
  page.locator('#app > nav').getByRole('button', { name: tab, exact: true }).click();

journey(
  'A new screen says once what it is, and the question mark leads on to the guide',
  { at: '2026-07-06T09:00', state },
  async ({ page }) => {
    const line = page.locator('#coachline');
    await page.goto('/app');
    // Passing by is no visit.
    await page.evaluate(() => {
      // Both clicks happen within one call, so the page's clock has no time to run while Plan is
      // open.
      for (const tab of ['plan', 'now'])
        document.querySelector<HTMLElement>(`nav [data-tab=${tab}]`)?.click();
    });
    // Far longer than the 600 ms that are enough for the line after a real visit, so its absence
    // isn't just a matter of looking too early.
    await page.clock.runFor(2000);
    equal(await line.count(), 0);
    await to(page, 'Plan');
    await page.clock.runFor(600);
    await line.getByText('Your next two weeks').waitFor();
    await press(page, 'Got it');
    // That the line was read has to outlast a reload, not just live in the page's memory.
    await page.reload();
    await to(page, 'Plan');
    await page.clock.runFor(2000);
    equal(await line.count(), 0);

    await press(page, 'What this screen is for');
    await press(page, 'The rest of the guide');
    // Lets the sheet that was left finish closing. `count` doesn't wait, and a sheet on its way
    // out would make two.
    await page.clock.runFor(1000);
    equal(await page.locator('#overlays > *').count(), 1);
    const first = page.locator('.manual > li').first();
    await first.getByRole('button', { name: 'Why' }).click();
    await first.getByRole('button', { name: 'See it' }).click();
    assert(await first.getByText('Switch the network off.').isVisible());
    equal(await barriers(page, '#mansheet'), []);
    // A screen's help lies over the guide, and leads back to it.
    await page
      .locator('#mansheet')
      .getByRole('button', { name: /^Tasks/ })
      .click();
    await press(page, 'The rest of the guide');
    await page.clock.runFor(1000);
    await page.locator('#mansheet').getByRole('button', { name: 'Close' }).click();
    await page.clock.runFor(1000);
    // One Close has to be enough: going from the guide to a screen's help and back must not stack
    // sheets.
    equal(await page.locator('#overlays > *').count(), 0);
  },
);

journey(
  'The intro answers what is hardest, and ends where one can begin',
  { at: '2026-07-06T09:00', state },
  async ({ page }) => {
    await page.goto('/app');
    await press(page, 'Settings');
    await press(page, 'How Tolvek works');
    await page.clock.runFor(1000);
    await press(page, 'Replay the intro');
    await page.clock.runFor(1000);
    await press(page, 'Something else is harder');
    // With nothing ticked, the button itself says what is missing and can't be pressed.
    assert(await page.getByRole('button', { name: 'Pick at least one' }).isDisabled());
    await page.getByRole('checkbox', { name: /^I cannot plan a week/ }).click();
    await page.getByRole('checkbox', { name: /^Starting is the hard part/ }).click();
    await press(page, 'Next');
    await page.getByRole('heading', { name: 'Say what is coming in plain words.' }).waitFor();
    equal(await barriers(page, '#obsheet'), []);
    const card = page.locator('#obsheet');
    // The number of cards isn't fixed here, so it presses on until the sheet is gone. The limit of
    // 12 makes an intro without an end fail at the wait below instead of looping forever. The
    // second on the clock lets each change finish before `isVisible` looks, for that doesn't wait
    // either.
    for (let i = 0; i < 12 && (await card.isVisible()); i++) {
      await press(page, 'Next');
      await page.clock.runFor(1000);
    }
    await page.locator('#sheet').waitFor();
  },
);
