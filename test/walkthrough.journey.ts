// Tolvek plays itself in a frame, on somebody's own device, and leaves nothing behind.
import { ok as assert, deepEqual as equal } from 'node:assert/strict';
import type { Frame, Page } from 'playwright-core';
import { barriers, journey, press, until } from './kit.ts';

const state = { acctSetup: true, obqDone: true, onboarded: true };

/**
 * Opens the list of chapters from the settings. The page's clock is moved on by hand here, so
 * timers that have to fire before the next click get their 600 milliseconds.
 */
async function offered(page: Page): Promise<void> {
  await press(page, 'Settings');
  await press(page, 'Watch the walkthrough');
  await page.locator('#tosheet').waitFor();
  await page.clock.runFor(600);
}

/**
 * Gives the frame in which the walkthrough runs, once its bar is there. The frame is looked up
 * again after the wait, since the wait only tells that there is one. Both callers work inside it
 * through this result, because a locator of the page does not reach into a frame.
 */
async function playing(page: Page): Promise<Frame> {
  const frame = () => page.frames().find((f) => f.url().includes('tour=1'));
  await until('the frame is there', frame);
  const walk = frame() as Frame;
  await walk.locator('script[data-rest]').waitFor({ state: 'detached' });
  await page.clock.runFor(700);
  await walk.locator('#tourbar').waitFor();
  return walk;
}

/**
 * Takes the raw text under each key, with null for a key that is missing, so that even a small
 * rewrite shows up when two readings are compared. Of the device's own notes only "coached" is
 * compared, and the rest may change.
 */
const kept = (page: Page) =>
  page.evaluate(() => {
    const keys = ['tolvek.v1', 'tolvek.token', 'tolvek.demo.v1', 'tolvek.demo.on'];
    const { coached } = JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '{}');
    return [...keys.map((key) => localStorage.getItem(key)), coached];
  });

journey(
  'Every step of the walkthrough finds what it speaks of, and the account stays as it is',
  { at: '2026-07-06T10:20', state },
  async ({ page }) => {
    await page.goto('/app');
    await page.clock.runFor(5000);
    await page.evaluate(() => {
      // The button is put into the document so that its click can bubble up to a listener above
      // it, and it is gone again before this call ends.
      const button = document.createElement('button');
      button.dataset['click'] = 'startTour';
      document.body.append(button);
      button.click();
      button.remove();
    });
    const walk = await playing(page);
    // That it was watched is all that the account notes.
    const before = await kept(page);
    // Moving about inside a frame can add entries to the history of the whole tab. An equal number
    // at the end means that the way back is no longer than before.
    const steps = await page.evaluate(() => history.length);
    const count = walk.locator('#tourbar .num');
    const total = Number((await count.innerText()).split(' ').pop());
    // Guards the loop below. If the text held no number, the total would be NaN, the loop would
    // run zero times, and without this line the journey would pass with nothing looked at.
    assert(total > 35);
    for (let n = 1; n <= total; n++) {
      // The next click waits for the number to change, so no step is skipped or clicked twice.
      await until(`step ${n}`, async () => (await count.innerText()) === `${n} of ${total}`);
      await page.clock.fastForward(900);
      const at = await walk.locator('#tourbar').getAttribute('data-at');
      // A step may name a selector for what it speaks of, and one that names none is passed over.
      // The selector can also match hidden elements, so the first visible one is taken.
      if (at) await walk.locator(at).filter({ visible: true }).first().waitFor({ timeout: 5000 });
      if (n === 9) equal(await barriers(page, '#toursheet'), []);
      await walk.locator('#tourbar .btn--primary').click();
    }
    await until('nothing is left of it', async () => {
      // The clock is moved on inside the condition, because timers on it may have to fire before
      // the sheet is taken away.
      await page.clock.runFor(500);
      return !(await page.locator('#overlays > *').count());
    });
    equal(await kept(page), before);
    equal(await page.evaluate(() => history.length), steps);
  },
);

journey(
  'From the demonstration a chapter is watched, and the visitor’s week is there as they left it',
  { as: null, at: '2026-07-06T10:20', window: { viewport: { width: 1280, height: 800 } } },
  async ({ page }) => {
    await page.goto('/demo');
    await page.locator('#app > nav').getByRole('button', { name: 'Tasks' }).click();
    await page.getByText('Read the article').first().click();
    await page.locator('#tactname').fill('My own article');
    await page.locator('#tactname').press('Enter');
    await page.keyboard.press('Escape');
    await page.clock.runFor(600);
    await offered(page);
    await page.getByRole('button', { name: /^Your day and wellbeing/ }).click();
    const day = await playing(page);
    // With a keyboard it can be held at once.
    await page.keyboard.press('Shift+Tab');
    await page.keyboard.press('Enter');
    // A button called Play shows that the Enter before this has paused the walkthrough. The second
    // Enter lets it go on.
    await day.locator('#tourbar').getByRole('button', { name: 'Play' }).press('Enter');
    for (let n = 1; n < 5; n++) {
      await day.locator('#tourbar .btn--primary').click();
      await page.clock.runFor(900);
    }
    const strip = await day.locator('#sessmini').boundingBox();
    const caption = await day.locator('#tourbar').boundingBox();
    // An element that is not visible has no box, so this also asks that both are on the screen.
    // The strip has to end where the caption begins or above it: one at 600 with a height of 50
    // needs a caption at 650 or lower.
    assert(strip && caption && strip.y + strip.height <= caption.y, 'the caption covers nothing');
    // Left in the middle of its session, it leaves none behind.
    await page.keyboard.press('Escape');
    await page.locator('#tosheet').waitFor();
    await until('its frame has gone', async () => {
      await page.clock.runFor(100);
      // The page counts as a frame itself, so one means that no other is left.
      return page.frames().length === 1;
    });
    equal(await page.locator('#sessroot, #sessmini').count(), 0);
    await page.getByRole('button', { name: /^Planning your week/ }).click();
    await playing(page);
    // Neither of these is the frame's own word.
    await page.evaluate(() => {
      // This comes from the right origin, but its sender is the page's own window. The next one
      // carries the finishing word, but has a foreign origin and no sender. Neither may close the
      // sheet.
      postMessage('tolvek-tour-done:BASICS', location.origin);
      dispatchEvent(new MessageEvent('message', { data: 'tolvek-tour-done', origin: 'https://example.org' }));
    });
    await page.clock.runFor(1000);
    equal(await page.locator('#toursheet').count(), 1);
    // Left alone, it plays to its end.
    await until(
      'the offer is back',
      async () => {
        // Each try lets 7.1 seconds pass on the page's clock, so the chapter moves on by itself
        // with no click.
        await page.clock.runFor(7100);
        return page.locator('#tosheet').isVisible();
      },
      30_000,
    );
    // The button's name now ends in "Watched", which it gets from a chapter that was played to its
    // end.
    await page.getByRole('button', { name: /^Planning your week\s*Watched/ }).waitFor();
    await press(page, 'Look around myself');
    await page.clock.runFor(600);
    // The article was renamed before the first chapter, so finding that name shows that neither
    // chapter has put other data in place of the visitor's.
    await page.getByText('My own article').first().waitFor();
  },
);
