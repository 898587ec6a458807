// Somebody who doesn't see the screen: what others see change is said, and the focus always has a place.
import assert from 'node:assert/strict';
import { button, journey, task, until } from './kit.ts';

journey(
  'who only listens to the page hears of a dose, of a place in the order and of the end of a session',
  {
    at: '2026-07-06T09:50',
    state: {
      tasks: [task('a', 'Essay'), task('b', 'Laundry'), task('c', 'Letters')],
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      meds: [{ id: 'm', name: 'Iron', times: ['10:00'], freq: 'daily', created: '2026-07-01' }],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    // Messages are replaced after a while, so a look at the region could come too late. Observers
    // note each text as it arrives. The list lives in the page and a reload would lose it, so this
    // has to follow `goto`, and nothing may load the page again.
    await page.evaluate(() => {
      const said: string[] = [];
      Object.assign(globalThis, { said });
      for (const id of ['aloud', 'toast']) {
        const region = document.getElementById(id) as HTMLElement;
        new MutationObserver(() => said.push(region.textContent)).observe(region, { childList: true });
      }
    });
    // Asks for a whole message, not a part of one, and searches all that was said since the start.
    // Words that were said before pass at once.
    const heard = (words: string) =>
      until(`"${words}" is said`, () =>
        page.evaluate((w) => (globalThis as unknown as { said: string[] }).said.includes(w), words),
      );
    const focused = () => page.evaluate(() => document.activeElement?.localName);
    // Enter on the button instead of a click, the way somebody without a pointer does it.
    const press = (name: string | RegExp) => button(page, name).first().press('Enter');

    // From 09:50 to 10:01, just past the dose at 10:00.
    await later(11);
    await heard('Iron is due');
    await page
      .getByRole('region', { name: 'Iron is due' })
      .getByRole('button', { name: 'Taken' })
      .press('Enter');

    await later(0.1);
    await press('Change the order');
    await page.locator('#ordersheet .handle').first().press('ArrowDown');
    await later(0.1);
    await heard('2 of 3');
    await page.keyboard.press('Escape');

    await press('Start');
    await press(/^Minimise/);
    await later(51);
    await heard('Time is up');
    await later(1);
    // An emptied region keeps a reader from coming upon an old message.
    assert.equal(await page.locator('#toast').textContent(), '', 'what was said long ago is gone');

    await page.locator('#sessmini').getByRole('button', { name: 'Finish task' }).press('Enter');
    await page.clock.runFor(10_000);
    await press(/^Take .* break$/);
    await later(20);
    await press('Stop for now');
    // The button that was pressed belongs to a view that has closed, so the focus needs a new
    // place: the heading.
    await until('the focus is back on the screen', async () => (await focused()) === 'h1');
  },
);

journey('a button that sends something keeps the focus', { address: 'unconfirmed' }, async ({ page }) => {
  await page.goto('/app');
  await button(page, 'Send it again').press('Enter');
  await page.locator('#toast.show').waitFor();
  // Compared by its text, so a button that was drawn anew passes as long as it has the focus.
  await until('the focus is back on it', () =>
    page.evaluate(() => document.activeElement?.textContent === 'Send it again'),
  );
});
