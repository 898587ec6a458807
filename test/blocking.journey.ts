// What a session holds shut, as people choose it: in the desktop program, on a phone, with an iPhone's shortcuts.
import { strict as assert } from 'node:assert';
import type { Page } from 'playwright-core';
import { barriers, journey, press, task, until } from './kit.ts';

/**
 * The panes are inside the settings, so those are opened first. The id is the value of the entry's
 * data-pane attribute.
 */
async function pane(page: Page, id: string): Promise<void> {
  await press(page, 'Settings');
  await page.locator(`[data-pane="${id}"]`).click();
}

journey(
  'a site is typed in the desktop program and stands on the phone',
  {
    state: { blockSites: ['<img src=x onerror=alert(1)>'] },
    window: { viewport: { width: 1200, height: 800 } },
  },
  async ({ page, another }) => {
    await page.goto('/app?host=desktop');
    await pane(page, 'blocking');
    const field = page.getByRole('textbox', { name: /Sites to hold shut/ });
    const sites = page.locator('.sites > li');
    // The stored entry must come back as the very characters that were kept. Had it been read as
    // markup, there would be an image in the list and no text.
    assert.deepEqual(await sites.allTextContents(), ['<img src=x onerror=alert(1)>']);
    // A refused entry stays in the field, so that it can be corrected and need not be typed again.
    for (const bad of ['localhost', 'javascript:alert(1)']) {
      await field.fill(bad);
      await field.press('Enter');
      await page.getByText('That does not look like a site address').waitFor();
      assert.equal(await field.inputValue(), bad);
    }
    await field.fill(' HTTPS://www.YouTube.com/shorts/?x=1 ');
    await field.press('Enter');
    await until('the site', async () => (await sites.allTextContents())[1] === 'youtube.com/shorts');
    assert.equal(await field.inputValue(), '');
    assert.deepEqual(await barriers(page, '#setsheet'), []);

    const phone = await another();
    await phone.goto('/app?host=android');
    await pane(phone, 'blocking');
    await phone.locator('.sites > li', { hasText: 'youtube.com/shorts' }).waitFor();
    await press(page, 'Remove youtube.com/shorts');
    // The removal is pressed on the desktop and awaited on the phone, so it has to travel first
    // and gets fifteen seconds. The one entry left is that of the starting state.
    await until('it to go', async () => (await phone.locator('.sites > li').count()) === 1, 15_000);
  },
);

/**
 * Handed over as the window's user agent, which is how this journey passes for an iPhone.
 */
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Mobile/15E148 Safari/604.1';

/**
 * Stands in for the phone's Shortcuts app, and tells what the page had it run. Without one the browser asks what should
 * open such an address, and takes no key or press meanwhile.
 */
async function shortcutsRun(page: Page): Promise<() => Promise<string>> {
  // An init script runs before the page's own scripts in every new document, so this has to be
  // called before the first goto, and the list begins empty again after a reload.
  await page.addInitScript(`
    const run = (globalThis.shortcutsRun = []);
    navigation.addEventListener('navigate', (event) => {
      const { protocol, searchParams } = new URL(event.destination.url);
      if (protocol !== 'shortcuts:') return;
      event.preventDefault();
      run.push([searchParams.get('name'), searchParams.get('text')].filter(Boolean).join(': '));
    });`);
  // Runs are joined in order, with the text after a colon where there is one: "Tolvek Focus: 25,
  // Tolvek Unfocus".
  return () => page.evaluate<string>('shortcutsRun.join(", ")');
}

journey(
  'an iPhone goes quiet at the start and speaks again at the pause and the end, once both shortcuts were added',
  {
    at: '2026-07-06T08:00',
    window: { userAgent: IPHONE },
    state: {
      tasks: [task('a', 'Write the letter', { len: 25 })],
      shortcutLinks: {
        focus: 'https://www.icloud.com/shortcuts/one',
        unfocus: 'https://www.icloud.com/shortcuts/two',
      },
    },
  },
  async ({ page, later }) => {
    const run = await shortcutsRun(page);
    // Set on the context and not on the page, because the links open in a window of their own.
    await page
      .context()
      .route('https://www.icloud.com/**', (route) => route.fulfill({ body: 'Add Shortcut' }));
    await page.goto('/app');
    await pane(page, 'devices');
    for (const name of ['Tolvek Focus', 'Tolvek Unfocus']) {
      // The wait begins before the click; a popup that opened at once would otherwise be missed.
      const opened = page.waitForEvent('popup');
      await page.getByRole('link', { name: `Add the ${name} shortcut` }).click();
      await (await opened).close();
      await page.getByRole('link', { name: `${name} shortcut added` }).waitFor();
    }
    assert.deepEqual(await barriers(page, '#setsheet'), []);
    await page.keyboard.press('Escape');
    await press(page, 'Start');
    await later(0.1);
    // The text given to the shortcut is the sitting's length, the task's 25 minutes.
    await until('the first shortcut', async () => (await run()) === 'Tolvek Focus: 25');

    await page.locator('#pausebtn').click();
    // The pause has to be held. The key stays down while 0.3 minutes, 18 seconds, go by, and is
    // let go after that.
    await page.locator('#holdbtn').focus();
    await page.keyboard.down('Space');
    await later(0.3);
    await page.keyboard.up('Space');
    await page.locator('#resumebtn').waitFor();
    assert.equal(await run(), 'Tolvek Focus: 25, Tolvek Unfocus');
    await page.locator('#resumebtn').click();
    await page.locator('#pausebtn').waitFor();
    await press(page, 'Finish task');
    await press(page, 'Yes, it is done');
    await later(0.1);
    // The pattern is tied to the end of the list and begins with the pause's Unfocus. The sitting
    // that was resumed hands over what is left of its 25 minutes, so 24 is as good as 25.
    await until('the end', async () => /Unfocus, Tolvek Focus: 2[45], Tolvek Unfocus$/.test(await run()));
  },
);
