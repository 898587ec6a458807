// The frame by hand and by keyboard: tabs and sheets with Back, the person's own look, the help lines.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { barriers, holdBack, journey, press, task, until } from './kit.ts';

const tab = (page: Page) => page.locator('nav [aria-current=page]').innerText();
/**
 * A sheet on its way out is still in the document while it closes, but no longer counts.
 */
const sheets = (page: Page) => page.locator('#overlays > :not([data-closing])').count();
/**
 * Names what has the focus by the first of these that isn't empty: id, label, text, tag. So a
 * sheet answers with its id, and a button without id or label with its text.
 */
const focused = (page: Page) =>
  page.evaluate(() => {
    const at = document.activeElement;
    return at?.id || at?.getAttribute('aria-label') || at?.textContent?.trim() || at?.localName;
  });

/** Gives Settings a button that opens the help lines: a sheet over a sheet. */
const sheetOverSheet = (page: Page) =>
  page.evaluate(() => {
    // It has neither id nor label, so focused() calls it "over".
    const button = document.createElement('button');
    button.textContent = 'over';
    button.dataset['click'] = 'openSOS';
    document.getElementById('setsheet')?.append(button);
  });

journey('sheets open and close by keyboard alone, and the focus comes back', async ({ page }) => {
  await page.goto('/app');
  await page.getByRole('button', { name: 'Settings' }).focus();
  await page.keyboard.press('Enter');
  await until('the sheet has the focus', async () => (await focused(page)) === 'setsheet');
  assert.equal(await page.locator('#setsheet').getAttribute('aria-labelledby'), 'sett');
  // From the sheet itself, one step back lands on its last control, and one step on from there
  // lands on the first: the focus goes round inside and never reaches the page below.
  await page.keyboard.press('Shift+Tab');
  assert.equal(await focused(page), 'Impressum');
  await page.keyboard.press('Tab');
  assert.equal(await focused(page), 'Close');

  await page.locator('[data-pane="wellbeing"]').focus();
  await page.keyboard.press('Enter');
  // Opening a pane moves the focus to its heading, whose id is "sett". The control before it is
  // the way back, and before that the round closes at the pane's last button.
  await until('the pane says its name', async () => (await focused(page)) === 'sett');
  await page.keyboard.press('Shift+Tab');
  assert.equal(await focused(page), 'Settings', 'the way back');
  await page.keyboard.press('Shift+Tab');
  assert.equal(await focused(page), 'Off', 'the last of them');
  await page.keyboard.press('Tab');
  assert.equal(await focused(page), 'Settings');
  await page.keyboard.press('Enter');

  await sheetOverSheet(page);
  await page.getByText('over', { exact: true }).focus();
  await page.keyboard.press('Enter');
  await until('the upper sheet has the focus', async () => (await focused(page)) === 'sossheet');
  await page.keyboard.press('Escape');
  // Each Escape takes one sheet away and hands the focus to the button that opened it: first
  // "over" in Settings, then the gear on the page.
  await until('the focus is back in Settings', async () => (await focused(page)) === 'over');
  assert.equal(await sheets(page), 1);
  await page.keyboard.press('Escape');
  await until('the focus is back on the gear', async () => (await focused(page)) === 'Settings');
  assert.equal(await sheets(page), 0);

  await press(page, 'Plan');
  await page.locator('.daystrip button').first().focus();
  for (let i = 0; i < 8; i++) await page.keyboard.press('Tab');
  // The strip is wider than the window. After eight steps the focused day must end at or before
  // 390, the right edge, so focusing has to scroll the strip as well.
  const box = await page.locator('.daystrip button:focus').boundingBox();
  assert.ok(box && box.x + box.width <= 390, 'a day that was half in view is all in view with the focus');

  const more = page.locator('#planmore');
  await more.locator('summary').press('Enter');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  assert.equal(await more.getAttribute('open'), null);
  // The selector matches only a summary that has the focus, so this press also proves that Escape
  // brought the focus back there.
  await more.locator('summary:focus').press('Enter');
  await more.getByRole('button').last().focus();
  await page.keyboard.press('Tab');
  assert.equal(await more.getAttribute('open'), null, 'it would lie over what has the focus now');
});

journey('Back undoes one thing at a time', async ({ page }) => {
  // A page before the app, so that the last Back of this journey has somewhere to go, and a step
  // too many or too few would show.
  await page.goto('/api/where');
  await page.goto('/app');
  await page.getByRole('button', { name: 'Tasks' }).click();
  const open = () => page.getByRole('button', { name: 'Settings' }).click();
  // Waits until no sheet is left, because closing takes a moment and the next step would otherwise
  // meet the old sheet.
  const close = async () => {
    await page.locator('#setsheet').getByRole('button', { name: 'Close' }).click();
    await until('the sheet is closed', async () => (await sheets(page)) === 0);
  };
  await open();
  await page.goBack();
  await until('Back closes the sheet', async () => (await sheets(page)) === 0);
  assert.equal(await tab(page), 'Tasks');

  // Three rounds of opening and closing by button. Had each left a step in the history, the Backs
  // that follow would be spent on those instead of on the two sheets.
  for (let i = 0; i < 3; i++) {
    await open();
    await close();
  }
  await open();
  await sheetOverSheet(page);
  await page.getByText('over', { exact: true }).click();
  await page.goBack();
  await until('Back closes the upper sheet', async () => (await sheets(page)) === 1);
  await page.goBack();
  await until('and then the lower one', async () => (await sheets(page)) === 0);
  assert.equal(await tab(page), 'Tasks');

  // The way so far is Now, Tasks, Now, with a sheet opened and closed at each stop. Three Backs
  // must lead to Tasks, to Now and out of the app, with none used up by a closed sheet.
  await open();
  await close();
  await page.getByRole('button', { name: 'Now', exact: true }).click();
  await page.goBack();
  await until('back on Tasks', async () => (await tab(page)) === 'Tasks');
  await open();
  await close();
  await page.goBack();
  await until('back on Now', async () => (await tab(page)) === 'Now');
  await open();
  await close();
  await page.goBack();
  await page.waitForURL('**/api/where');
});

journey('a press that began in a sheet does not close it', async ({ page }) => {
  await page.goto('/app');
  await page.getByRole('button', { name: 'Settings' }).click();
  const box = await page.locator('#setsheet').boundingBox();
  assert.ok(box);
  // Gives the sheet time to come to rest before the mouse goes down on it.
  await page.waitForTimeout(500);
  await page.mouse.move(box.x + 60, box.y + 300);
  await page.mouse.down();
  // The button comes up over the backdrop. The browser then sends the click to the nearest element
  // that holds both places, so the click alone can't tell this from a tap outside.
  await page.mouse.move(20, 10);
  await page.mouse.up();
  assert.equal(await sheets(page), 1);
  // The same spot, pressed and let go there, does close it: so it was the beginning of the press
  // that made the difference above.
  await page.mouse.click(20, 10);
  await until('a tap on the backdrop does', async () => (await sheets(page)) === 0);
});

journey('the look changes at once, and the next start paints in it', async ({ page, complaints }) => {
  await page.goto('/app');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: /^Look/ }).click();
  const pick = (title: string, value: string) =>
    page.getByRole('group', { name: title }).getByRole('button', { name: value, exact: true }).click();
  await pick('Theme', 'Dark');
  await pick('Motion', 'Still');
  await pick('Text size', 'Larger');
  await pick('Contrast', 'More');
  // Reads the four marks on the root element and the font size that comes of them. The 20px shows
  // that the larger text has reached the styles and isn't just noted.
  const look = () =>
    page.evaluate(() => {
      const { theme, motion, text, contrast } = document.documentElement.dataset;
      return [theme, motion, text, contrast, getComputedStyle(document.documentElement).fontSize].join();
    });
  assert.equal(await look(), 'dark,still,larger,more,20px');
  assert.equal(await page.getByRole('button', { name: 'Larger' }).getAttribute('aria-pressed'), 'true');
  // The button pressed last still has the focus, although the whole look has changed around it.
  assert.equal(await focused(page), 'More');
  // Without the application's own script: what stands there is the first paint.
  await page.route('**/app.js*', (route) => route.abort());
  // Waits for the document alone, and what the blocked script does to the loading is let pass;
  // look() then has to find the same five values.
  await page.reload({ waitUntil: 'domcontentloaded' }).catch(() => undefined);
  assert.equal(await look(), 'dark,still,larger,more,20px');
  // The script was blocked on purpose, so what that stirred up doesn't count. The list is emptied
  // in place, because it is shared with the kit.
  complaints.length = 0;
});

journey(
  'in Austria the help sheet shows 112 and the way to the directory, and another country at once',
  { zone: 'Europe/Vienna' },
  async ({ page }) => {
    await page.goto('/app');
    await page.getByRole('button', { name: 'Need help now?' }).click();
    const sheet = page.locator('#sossheet');
    // The targets of the links in the order they stand, so comparing them checks the order too:
    // 112 comes first in either country.
    const numbers = () =>
      sheet
        .locator('a')
        .evaluateAll((all) => all.map((a) => a.getAttribute('href')?.replace('https://', '')));
    assert.deepEqual(await numbers(), ['tel:112', 'findahelpline.com/countries/at']);
    await sheet.getByLabel('Where you are').selectOption('Germany');
    // The list is read only after a German number has appeared, or it could still be the Austrian
    // one.
    await sheet.getByText('0800 111 0 111').waitFor();
    assert.equal(await sheet.locator('option:checked').innerText(), 'Germany');
    assert.deepEqual(await numbers(), ['tel:112', 'tel:08001110111', 'tel:08001110222', 'tel:116123']);
  },
);

journey('on a slow line the help lines stay on top of what was pressed before them', async ({ page }) => {
  // Keeps back the scripts that match until arrives() is called, so both presses below happen
  // before the rest of the program is there.
  const arrives = await holdBack(page, /\/rest[^/]*\.js/);
  await page.goto('/app', { waitUntil: 'domcontentloaded' });
  await press(page, 'Settings');
  await press(page, 'Need help now?');
  await page.locator('#sossheet').waitFor();
  arrives();
  // The script element goes away when the rest has been taken in. Only from then on could the
  // earlier press on Settings still be acted on.
  await page.locator('script[data-rest]').waitFor({ state: 'detached' });
  // That something doesn't appear can't be waited for, so it gets a fixed moment in which it
  // could.
  await page.waitForTimeout(300);
  assert.equal(await page.locator('#setsheet').count(), 0);
  assert.ok(await page.locator('#sossheet').isVisible());
});

journey(
  'at 400 % the little there is of a window belongs to the screen, and no button covers the clock',
  { window: { viewport: { width: 320, height: 256 } } },
  async ({ page }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    // Says whether the screen's own content is topmost at this height, in the middle of the 320
    // pixels. A header or dock lying over it makes this false.
    const seen = (y: number) =>
      page.evaluate((y) => !!document.elementFromPoint(160, y)?.closest('#main'), y);
    // The wheel scrolls what is under the pointer, so the pointer goes over the content first.
    await page.mouse.move(160, 100);
    await page.mouse.wheel(0, 200);
    await until('the header scrolls away', () => seen(4));
    // At 190 of 256 pixels the content must still show, which leaves the dock at most the lowest
    // 66.
    assert.ok(await seen(190), 'the dock is low');
    await press(page, 'Sail now');
    const clock = page.locator('#timer');
    await clock.waitFor();
    // Looks at what is topmost in the middle of the clock. A part of the clock counts as the
    // clock, anything else there covers it.
    await until('the clock can be read', () =>
      clock.evaluate((el) => {
        const { left, top, width, height } = el.getBoundingClientRect();
        const on = document.elementFromPoint(left + width / 2, top + height / 2);
        return on === el || el.contains(on);
      }),
    );
  },
);

journey(
  'on a computer the button that adds lies over nothing, however low the window',
  { window: { viewport: { width: 1280, height: 800 } } },
  async ({ page }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    // Width, height and size of text. The larger text matters as much as the low windows, since
    // whatever is measured in it grows and moves closer together.
    for (const [width, height, text] of [
      [1280, 800, '100%'],
      [880, 512, '125%'],
      [932, 360, '100%'],
    ] as const) {
      await page.setViewportSize({ width, height });
      await page.evaluate((size) => document.documentElement.style.setProperty('font-size', size), text);
      // Collects the names of what the button overlaps. Two boxes overlap when they do so both
      // across and down, and touching edges don't count: a box that ends at 1200 is clear of a
      // button that starts at 1200.
      const under = await page.evaluate(() => {
        const plus = document.getElementById('pfab')?.getBoundingClientRect() ?? new DOMRect();
        return [...document.querySelectorAll('#main, #app > nav > button, #app > header button')]
          .map((el) => ({ name: el.textContent, box: el.getBoundingClientRect() }))
          .filter(({ box }) => box.left < plus.right && plus.left < box.right)
          .filter(({ box }) => box.top < plus.bottom && plus.top < box.bottom)
          .map(({ name }) => name)
          .concat(plus.bottom > innerHeight ? 'the edge' : []);
      });
      assert.deepEqual(under, [], `${width} × ${height}`);
    }
  },
);

journey(
  'on a computer the layout for one thing at a time has its Start in the first screen',
  {
    as: 'ada',
    at: '2026-07-07T10:00',
    state: { tasks: [task('a', 'Call grandma')] },
    window: { viewport: { width: 1280, height: 720 } },
  },
  async ({ page }) => {
    await page.goto('/app');
    await page.getByRole('button', { name: 'Settings' }).click();
    await press(page, /^Your layout/);
    await press(page, /^One thing at a time/);
    await page.keyboard.press('Escape');
    await page.keyboard.press('Escape');
    const start = page.locator('.nowpick').getByRole('button', { name: 'Start', exact: true });
    // The box is measured from the top of the window, and nothing is scrolled here. While the
    // button isn't drawn there is no box, and the wait goes on.
    await until('Start is in sight', async () => {
      const box = await start.boundingBox();
      return box && box.y + box.height < 720;
    });
  },
);

/**
 * One task with a priority, one with a list of items and one that is done, so that the screens
 * have different kinds of rows to show.
 */
const CHORES = [
  { id: 'a', name: 'Write the methods section', cat: 'Study', status: 'queued', priority: 3 },
  { id: 'b', name: 'Groceries', cat: 'Other', status: 'queued', items: ['Milk', 'Bread'] },
  { id: 'c', name: 'Reply to the landlord', cat: 'Admin', status: 'done', doneAt: 1 },
];

// A phone and a small one: at 320 pixels, also what a page at 400 % has left.
for (const [theme, width] of [
  ['light', 320],
  ['dark', 390],
] as const)
  journey(
    `nothing stands in anybody's way, ${theme} and ${width} wide`,
    {
      as: 'ada',
      state: { tasks: CHORES },
      window: { colorScheme: theme, reducedMotion: 'reduce', viewport: { width, height: 700 } },
    },
    async ({ page }) => {
      await page.goto('/app');
      // Lists what is too small for a finger, under 44 pixels either way. The 43.9 forgives
      // fractions: a height of 43.95 passes, one of 43.5 is named with its size. The skip link is
      // left out.
      const small = () =>
        page.locator('button:visible, a:visible, select:visible, summary:visible').evaluateAll((all) =>
          all
            .filter((el) => !el.classList.contains('skiplink'))
            .map((el) => ({ name: el.textContent?.trim() || el.ariaLabel, box: el.getBoundingClientRect() }))
            .filter(({ box }) => box.width < 43.9 || box.height < 43.9)
            .map(({ name, box }) => `${name}: ${box.width} x ${box.height}`),
        );
      // Lists what is wider than its frame, the page and any open sheet. One pixel is allowed for
      // rounding: in a width of 320, content of 321 passes and 322 is named.
      const wide = () =>
        page.evaluate(() =>
          [document.documentElement, ...document.querySelectorAll('.sheet')]
            .filter((el) => el.scrollWidth > el.clientWidth + 1)
            .map((el) => `${el.id || el.localName} scrolls sideways`),
        );
      // The three lists are compared as one, so a failure names everything that is wrong on that
      // screen, and where it was.
      const look = async (where: string) => {
        assert.deepEqual([...(await barriers(page)), ...(await small()), ...(await wide())], [], where);
      };
      for (const name of ['Plan', 'Tasks', 'Progress', 'Now']) {
        await page.getByRole('button', { name, exact: true }).click();
        await look(name);
      }
      await page.getByRole('button', { name: 'Settings' }).click();
      await look('Settings');
      const panes = page.locator('[data-pane]');
      // The panes are looked up anew in each round, because opening one replaces the list. The
      // wait at the end of the round makes sure that it is back before the next is counted.
      for (let i = 0; i < (await panes.count()); i++) {
        await panes.nth(i).click();
        await look((await page.locator('#sett').textContent()) ?? '');
        const customise = page.getByRole('button', { name: 'Customise' });
        // count() doesn't wait, so a pane without this button simply goes on to the way back.
        if (await customise.count()) {
          await customise.click();
          await look('Customising');
        }
        await page.locator('.backbtn').click();
        await panes.first().waitFor();
      }
      await page.keyboard.press('Escape');
      await page.getByRole('button', { name: 'Need help now?' }).click();
      await look('the help sheet');
    },
  );

/** Fills in every field that can be seen, and says what then stands in them. Other times belong to another number of them. */
const fillAll = (sheet: Locator): Promise<string[]> =>
  sheet.locator('input, textarea, select').evaluateAll((fields) =>
    (fields as HTMLInputElement[])
      .filter((field) => field.checkVisibility() && !['file', 'checkbox', 'time'].includes(field.type))
      .map((field, i) => {
        // Date and number fields drop a value that isn't one, so they get their own. Other fields
        // get their position, as in "Typed 1" for the second, which keeps typed texts apart from
        // each other.
        const values: Record<string, string> = { date: '2026-07-01', number: '3' };
        if (field instanceof HTMLSelectElement) field.selectedIndex = field.options.length - 1;
        else field.value = values[field.type] ?? `Typed ${i}`;
        field.dataset['filled'] = field.value;
        // A value set by script sends no events. These are sent by hand, and they bubble so that a
        // listener further up hears them as it would hear typing.
        for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }));
        return field.value;
      }),
  );

journey(
  'a form that gains a row keeps all that was filled in',
  {
    as: 'yara',
    at: '2026-07-06T09:40',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      cycle: { on: true, consentAt: 1, starts: ['2026-06-20'] },
    },
  },
  async ({ page, ask, another }) => {
    // Signed in before the form is open, so that the request at the end can come from somebody
    // else than yara.
    await another({ as: 'stranger' });
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    // Fills the form, makes it gain a row and looks for every filled value again. Where a value
    // stands is not compared, since a new row can move the fields.
    const keeps = async (sheet: string, gain: () => Promise<unknown>) => {
      const form = page.locator(sheet);
      await form.waitFor();
      const filled = await fillAll(form);
      assert.ok(filled.length, `${sheet} has fields`);
      const rows = () => form.locator('input, button, .row, .fieldrow').count();
      // Counted after filling and before the gain: filling alone may change the form, and only
      // what comes later should count as the new row.
      const before = await rows();
      await gain();
      await until(`${sheet} gains a row`, async () => (await rows()) > before);
      // What the form has marked itself by drawing it anew is gone: the values are compared as they stand.
      const stand = await form
        .locator('input, textarea, select')
        .evaluateAll((fields) => (fields as HTMLInputElement[]).map((field) => field.value));
      for (const value of filled) assert.ok(stand.includes(value), `${sheet}: "${value}" in ${stand}`);
    };

    await press(page, 'Settings');
    await page.locator('[data-pane="wellbeing"]').click();
    await press(page, 'Add medication');
    await page.getByLabel('How many a day').fill('2');
    await keeps('#medsheet', () => press(page, 'Each at its own time'));
    await page.keyboard.press('Escape');
    // The sheet's backdrop lies over Settings until it is gone, and would catch the next press.
    await page.locator('#medscrim').waitFor({ state: 'detached' });
    await press(page, 'Open the calendar');
    await press(page, 'Note several at once');
    await keeps('#cycsetsheet', () => press(page, 'Add another one'));
    await page.keyboard.press('Escape');
    await page.locator('#cycsetscrim').waitFor({ state: 'detached' });
    await page.keyboard.press('Escape');
    await page.locator('#cyclescrim').waitFor({ state: 'detached' });

    await page.locator('.backbtn').click();
    // Here the row isn't asked for in the form: an invitation from the other account makes the
    // open sheet change by itself, and what was typed has to outlast that too.
    await page.locator('[data-pane="reach"]').click();
    // Somebody asks while a name is being typed.
    await keeps('#setsheet', () =>
      ask('POST', '/api/buddies/invite', { username: 'yara' }, 'stranger').then(() => undefined),
    );
  },
);
