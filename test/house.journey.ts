// The whole house at once: every screen, every pane of Settings and every sheet, with much in the account and with
// nothing, looked at by the checker in light and dark, on the narrowest phone and with text at twice its size.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { AT, MUCH, open, SHEETS, task } from './house.ts';
import { barriers, journey, until } from './kit.ts';

/** What cannot be hit by a thumb, runs out of its place or lies over something else. */
const misplaced = (page: Page, within: string) =>
  page.evaluate((within) => {
    const found: [what: string, el: Element][] = [];
    for (const el of document.querySelectorAll(`${within}, ${within} *`)) {
      const box = el.getBoundingClientRect();
      if (!box.width || !box.height || el.matches('.skiplink')) continue;
      if (!el.checkVisibility({ visibilityProperty: true, opacityProperty: true })) continue;
      const pressed = el.matches('button, a[href], select, summary');
      if (pressed && (box.width < 43.9 || box.height < 43.9))
        found.push([`only ${Math.round(box.width)} x ${Math.round(box.height)}`, el]);
      const typed = el.matches('textarea, select, input:not([type=time], [type=date], [type=range])');
      if (
        typed &&
        parseFloat(getComputedStyle(el).fontSize) < 16 &&
        !el.matches('[type=checkbox], [type=file]')
      )
        found.push(['a phone zooms in on its small text', el]);
      const wider = el.scrollWidth > el.clientWidth + 1 && el.clientWidth > 2;
      const { overflowX, textOverflow } = getComputedStyle(el);
      if (wider && el.matches('html, body, #main, .sheet, .sheet-body')) found.push(['scrolls sideways', el]);
      if (
        wider &&
        /hidden|clip/.test(overflowX) &&
        textOverflow !== 'ellipsis' &&
        !el.childElementCount &&
        el.textContent?.trim()
      )
        found.push(['cut off', el]);
      let free = box.right > innerWidth + 1 || box.left < -1;
      for (
        let at = el.parentElement;
        free && at && !at.matches('#main, .sheet, .sheet-body');
        at = at.parentElement
      )
        free = getComputedStyle(at).overflowX === 'visible' || at.matches('html, body, .scrim');
      if (free) found.push(['stands outside', el]);
    }
    return found.map(([what, el]) => {
      const text = (el.ariaLabel || el.textContent || '').trim().replace(/\s+/g, ' ').slice(0, 40);
      return `${what}: ${el.localName}.${el.className} "${text}"`;
    });
  }, within);

/** What a browser's own setting for the size of text does. */
async function text(page: Page, standard: number): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Page.setFontSizes', { fontSizes: { standard } });
  await tools.detach();
}

async function look(page: Page, where: string, within: string): Promise<string[]> {
  const found: string[] = [];
  const add = (how: string, all: string[]) => found.push(...all.map((one) => `${where}, ${how}: ${one}`));
  add('light', await barriers(page, within));
  add('320', await misplaced(page, within));
  await page.emulateMedia({ colorScheme: 'dark' });
  add('dark', await barriers(page, within));
  await page.emulateMedia({ colorScheme: 'light' });
  await text(page, 32);
  add('200 %', await misplaced(page, within));
  await text(page, 16);
  return found;
}

const WINDOW = {
  reducedMotion: 'reduce',
  colorScheme: 'light',
  viewport: { width: 320, height: 640 },
} as const;

for (const [account, state, contrast] of [
  ['much', MUCH, 'no-preference'],
  ['nothing', {}, 'more'],
] as const)
  journey(
    `every screen and pane, with ${account} in the account`,
    { as: 'mira', at: AT, state, window: { ...WINDOW, contrast } },
    async ({ page }) => {
      const found: string[] = [];
      await page.goto('/app');
      for (const tab of ['now', 'plan', 'tasks', 'progress']) {
        await page.locator(`nav [data-tab="${tab}"]`).click();
        found.push(...(await look(page, `${account} ${tab}`, 'body')));
        if (tab === 'progress') {
          await page.locator('.screen-head .seg button').nth(1).click();
          found.push(...(await look(page, `${account} insights`, 'body')));
        }
      }
      await page.getByRole('button', { name: 'Settings' }).click();
      const panes = page.locator('[data-pane]');
      for (let i = 0; i < (await panes.count()); i++) {
        await panes.nth(i).click();
        found.push(
          ...(await look(page, `${account} pane ${await page.locator('#sett').textContent()}`, '#setscrim')),
        );
        await page.locator('.backbtn').click();
        await panes.first().waitFor();
      }
      assert.deepEqual(found, []);
    },
  );

/** Opens a sheet, looks at it, and sees that the keyboard alone gets into it, out of it and back to where it was. */
async function through(page: Page, where: string, opened: () => Promise<unknown>): Promise<string[]> {
  const layers = page.locator('#overlays > :not([data-closing])');
  await opened();
  try {
    await until('it opens', () => layers.count());
  } catch {
    return [`${where}: does not open`];
  }
  await page.clock.runFor(600);
  const inside = await page.evaluate(() => {
    const panel = document.activeElement?.closest('#overlays [role]');
    return panel && (panel.ariaLabel || panel.ariaLabelledByElements?.[0]?.textContent?.trim());
  });
  const found = inside ? [] : [`${where}: the focus stays outside, or the sheet has no name`];
  found.push(...(await look(page, where, '#overlays')));
  await page.keyboard.press('Escape');
  await until(`${where} closes`, async () => !(await layers.count()));
  await page.clock.runFor(600);
  const back = await page.evaluate(() => document.activeElement?.id);
  return back === 'opener' ? found : [...found, `${where}: the focus goes to ${back}`];
}

for (const [which, calls] of Object.entries(SHEETS))
  journey(
    `every sheet ${which}`,
    { as: 'mira', at: AT, state: which === 'of an empty account' ? {} : MUCH, window: WINDOW },
    async ({ page, ask, another }) => {
      const found: string[] = [];
      await another({ as: 'ada' });
      await ask('POST', '/api/buddies/invite', { username: 'ada' }, 'mira');
      await ask('POST', '/api/buddies/invite', { username: 'mira' }, 'ada');
      await page.goto('/app');
      await page.locator('nav [data-tab="plan"]').click();
      for (const call of calls) found.push(...(await through(page, call.join(' '), () => open(page, call))));
      assert.deepEqual(found, []);
    },
  );

const FILE = `BEGIN:VCALENDAR
BEGIN:VEVENT
UID:a
DTSTART:20260707T090000
DTEND:20260707T100000
SUMMARY:A meeting with a rather long name, and everybody is in it
END:VEVENT
BEGIN:VEVENT
UID:b
DTSTART;VALUE=DATE:20260709
SUMMARY:Holiday
END:VEVENT
END:VCALENDAR`;

journey(
  'the sheets that come at their own moment',
  { as: 'mira', at: AT, state: MUCH, window: WINDOW },
  async ({ page, later }) => {
    const found: string[] = [];
    const see = async (where: string, opened: () => Promise<unknown>) =>
      found.push(...(await through(page, where, opened)));
    await page.context().grantPermissions(['notifications']);
    await page.goto('/app');
    // What is put off is what comes next, once the day is laid
    await page.locator('.dvfield .blk', { hasText: 'Essay' }).waitFor();
    await see('put off once more', async () => {
      await open(page, ['moveIt']);
      await page.clock.runFor(600);
    });
    await see('put aside', () => open(page, ['setBucket', 'shop', 'later']));
    await see('a calendar file', async () => {
      const chosen = page.waitForEvent('filechooser');
      await open(page, ['openIcsImport']);
      const buffer = Buffer.from(FILE.replaceAll('\n', '\r\n'));
      await (await chosen).setFiles({ name: 'work.ics', mimeType: 'text/calendar', buffer });
    });
    await later(15);
    await see('after a class', () => open(page, ['askAttendance']));
    await open(page, ['setTaskAlert', 'bank', 'alarm']);
    await page.clock.runFor(1000);
    await see('an alarm', () => later(65));
    assert.deepEqual(found, []);
  },
);

journey(
  'the sheets of an account that is open elsewhere, and of one that cannot send its work',
  { as: 'mira', at: AT, state: MUCH, window: WINDOW },
  async ({ page }) => {
    await page.route('**/api/state*', async (route) => {
      const answer = await route.fetch();
      const lease = { device: 'another', label: 'iPad' };
      await route.fulfill({ response: answer, json: { ...(await answer.json()), lease } });
    });
    await page.goto('/app');
    await open(page, ['go', 'tasks']);
    await page.locator('.mode-lock').waitFor();
    const found = await through(page, 'in charge elsewhere', () => open(page, ['openSheet']));
    await page.unrouteAll({ behavior: 'wait' });
    await page.context().setOffline(true);
    await open(page, ['setRewardsHidden', true]);
    found.push(...(await through(page, 'work not sent', () => open(page, ['signOut']))));
    assert.deepEqual(found, []);
  },
);

journey(
  'a session, its questions, the offer of a break and the break',
  { as: 'mira', at: AT, state: { tasks: [task('a', 'Essay')], envMode: 'off' }, window: WINDOW },
  async ({ page, later }) => {
    const found: string[] = [];
    const see = async (where: string) => {
      await page.clock.runFor(600);
      found.push(...(await look(page, where, '#overlays')));
    };
    const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).first().click();
    await page.goto('/app');
    await press('Start');
    await page.locator('#timer').waitFor();
    await see('the session');
    await page.locator('#pausebtn').click();
    await page.locator('#pausecard.show').waitFor();
    await see('pausing');
    await press('Keep going');
    await later(50);
    await page.locator('#finishbtn').click();
    await page.clock.runFor(10_000);
    await page.locator('#brkask').waitFor();
    await see('the offer of a break');
    await press(/^Take \d+ min break$/);
    await page.getByText('Rest is part of the work.').waitFor();
    await see('the break');
    assert.deepEqual(found, []);
  },
);

journey(
  'the first questions on a tablet with text at twice its size',
  { as: 'new', at: AT, fresh: true, window: { ...WINDOW, viewport: { width: 800, height: 1280 } } },
  async ({ page }) => {
    await page.goto('/app');
    await text(page, 32);
    for (const question of ['What should', 'What usually', 'How much']) {
      await page.getByRole('heading', { name: question }).waitFor();
      assert.deepEqual(await misplaced(page, '#overlays'), [], question);
      if (question !== 'How much') await page.getByRole('button', { name: 'Next', exact: true }).click();
    }
  },
);
