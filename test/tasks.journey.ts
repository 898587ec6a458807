// Writing work down, being told the one thing that matters now, and a list that can be trusted.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, task, until } from './kit.ts';

/**
 * The text matches in part and in any case, so a piece of the name is enough to find its row.
 */
const row = (page: Page, name: string) => page.locator('.pgroup .row', { hasText: name });
const suggested = (page: Page) => page.locator('.nowpick .row-name').innerText();
const tab = (page: Page, name: string) => page.locator(`nav [data-tab="${name}"]`).click();
/**
 * The names come in the order of the page, which is what the checks on sorting rely on.
 */
const names = (page: Page) => page.locator('.pgroup .row-name').allInnerTexts();

/** N, the name, Enter: all that a task needs. */
async function add(page: Page, name: string): Promise<void> {
  await page.keyboard.press('n');
  // Inserted text goes to whatever has the focus. Without this wait the name could be lost while
  // the sheet is still opening.
  await until('the name field has the focus', () => page.locator('#tname:focus').count());
  await page.keyboard.insertText(name);
  await page.keyboard.press('Enter');
  // The next "n" may only be pressed once the sheet is gone, or it would be typed into it.
  await until('the sheet has gone', async () => !(await page.locator('#scrim').count()));
}

journey(
  'added by keyboard, moved to the top, and offered after a reload',
  { as: 'mira' },
  async ({ page }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    // The names are added in this order, so the last one stands third and needs two steps up to
    // become the first.
    for (const name of ['Answer the landlord', 'Buy milk', 'Study control systems']) await add(page, name);
    await tab(page, 'tasks');
    const handle = page.getByRole('button', { name: 'Move Study control systems' });
    await handle.focus();
    await page.keyboard.press('ArrowUp');
    await page.keyboard.press('ArrowUp');
    assert.deepEqual(await names(page), ['Study control systems', 'Answer the landlord', 'Buy milk']);
    // The locator finds the handle anew after the list has changed. It must still have the focus,
    // or the second and third press of the key would go nowhere.
    assert.equal(await handle.evaluate((el) => el === document.activeElement), true);
    // One press more at the top must leave the order alone and not send the task round to the end.
    await page.keyboard.press('ArrowUp');
    assert.deepEqual((await names(page))[0], 'Study control systems');
    assert.deepEqual(await barriers(page, '#main'), []);

    // The order was changed by hand, so it has to come back from storage and decide what is
    // offered.
    await page.reload();
    await until('Now offers it', async () => (await suggested(page)) === 'Study control systems');
    assert.equal(await page.locator('#nowreason').innerText(), 'It is next in your plan.');
  },
);

journey(
  'ten minutes before an appointment nothing that does not fit is offered',
  {
    as: 'jonas',
    at: '2026-07-06T13:50',
    state: {
      tasks: [task('a', 'Write the report', { whole: true }), task('b', 'Read chapter 4', { whole: true })],
      timetable: [
        { id: 'k', name: 'Lecture', day: 1, start: '14:00', end: '15:00', kind: 'class', editedAt: 1 },
      ],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    // It is 13:50 and the lecture begins at 14:00 on this Monday, day 1 in the timetable. Ten
    // minutes are left, and both tasks are marked as whole.
    await page.getByText('Nothing fits before Lecture, in 10m.').waitFor();
    assert.equal(await page.locator('.nowpick').count(), 0);
    // Seventy-five minutes after 13:50 it is 15:05, five minutes past the end of the lecture.
    await later(75);
    await until('afterwards work is offered again', () => page.locator('.nowpick').count());
  },
);

journey(
  'Start stands in the first screen of a phone, however small it is or large its text',
  {
    as: 'nina',
    at: '2026-07-06T09:00',
    state: {
      tasks: [
        task('a', 'Study control systems', { priority: 3, deadline: '2026-07-07' }),
        task('b', 'Laundry'),
      ],
    },
  },
  async ({ page, another }) => {
    await page.goto('/app');
    await page.locator('.nowpick').waitFor();
    // It measures the gap between the lower edge of Start and the upper edge of the tabs. If Start
    // ends at 480 and the tabs begin at 500, the room is 20; a negative number means that the tabs
    // cover part of the button.
    const room = (on: Page) =>
      on.evaluate(() => {
        const [start, tabs] = ['.nowpick .pair .btn', 'nav'].map((at) =>
          document.querySelector(at)?.getBoundingClientRect(),
        );
        return (tabs?.top ?? 0) - (start?.bottom ?? 0);
      });
    for (const [width, height, text] of [
      [320, 568, '100%'],
      [390, 844, '200%'],
    ] as const) {
      await page.setViewportSize({ width, height });
      // The size is set on the root element, so everything measured in rem grows with it, as it
      // does when a person chooses larger text.
      await page.evaluate((size) => document.documentElement.style.setProperty('font-size', size), text);
      await until(
        `Start can be pressed at ${width} × ${height}, text at ${text}`,
        async () => (await room(page)) >= 0,
      );
    }

    // Nor does a day that holds too much push it down.
    const large = { priority: 3, sessionsLeft: 4 };
    // Three tasks of four sessions each make twelve sessions from half past three on, which brings
    // up the card about a day that is too full. That card takes room above Start.
    const tasks = ['Essay', 'Tax return', 'Lab report'].map((name) => task(name, name, large));
    const full = await another({ as: 'ole', at: '2026-07-06T15:30', state: { tasks } });
    await full.goto('/app');
    await full.getByText('More is planned than today holds').waitFor();
    await until('Start can be pressed below the card', async () => (await room(full)) >= 0);
  },
);

journey('a hostile name is text, cut to its length, and no link', { as: 'eve' }, async ({ page }) => {
  // The name joins four troubles: a tag, a script address, a line break, and 250 letters that take
  // it well over the limit of 200.
  const name = `<img src=x onerror=alert(1)> javascript:alert(2)\nnext line ${'x'.repeat(250)}`;
  await page.goto(`/app?share_text=${encodeURIComponent(name)}`);
  await page.getByRole('button', { name: 'Add to queue' }).click();
  await until('it is offered', () => page.locator('.nowpick').count());
  const stored = await page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '').tasks[0]);
  assert.equal(stored.name.length <= 200, true);
  // The line break has become a space and the end is cut, but the tag is kept letter for letter.
  // It is therefore the display that has to treat it as text.
  assert.match(stored.name, /^<img src=x onerror=alert\(1\)> javascript:alert\(2\) next line x+$/);
  assert.equal(stored.link, undefined);
  // If the name had been read as HTML, an image with the source x would stand here. A link would
  // mean that the script address was taken for a real one.
  assert.equal(await page.locator('#main img[src="x"], #main a').count(), 0);
  await tab(page, 'tasks');
  await row(page, 'onerror').getByRole('button', { name: /^<img/ }).click();
  await page.locator('#tactsheet.show').waitFor();
  // The sheet is a second place that shows the name, and there too it must appear exactly as it is
  // stored.
  assert.equal(await page.locator('#tactt').innerText(), stored.name);
});

journey(
  'put off, put aside, brought back, removed and taken back',
  {
    as: 'lena',
    at: '2026-07-06T09:00',
    state: { tasks: [task('a', 'Essay'), task('b', 'Laundry', { created: 2 })] },
    window: { viewport: { width: 412, height: 780 } },
  },
  async ({ page }) => {
    await page.goto('/app');
    await until('the oldest comes first', async () => (await suggested(page)) === 'Essay');
    await page.getByRole('button', { name: 'Not now' }).click();
    await until('the other one is offered', async () => (await suggested(page)) === 'Laundry');
    await page.locator('.coachline').waitFor();
    // Both boxes are measured at the same time, while the message is still there. An element that
    // is not visible has no box, and the assertion below then fails.
    const [said, start] = await Promise.all(
      [page.locator('#toast'), page.getByRole('button', { name: 'Start' })].map((el) => el.boundingBox()),
    );
    assert.ok(said && start && said.y > start.y + start.height, 'the message leaves Start free');

    await tab(page, 'tasks');
    // The name has to match exactly because the row has other buttons that contain it, such as the
    // handle that moves the task.
    await row(page, 'Laundry').getByRole('button', { name: 'Laundry', exact: true }).click();
    await page.getByRole('button', { name: /Out of sight until its day comes/ }).click();
    await page.getByRole('button', { name: 'In 1 day' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    // Joining the names checks number and content in one step: a second task would make the text
    // longer.
    await until('only the essay is left in Now', async () => (await names(page)).join() === 'Essay');

    await row(page, 'Essay').getByRole('button', { name: 'Essay', exact: true }).click();
    await page.getByRole('button', { name: 'Remove', exact: true }).click();
    await until('it has gone', async () => !(await names(page)).length);
    // With a keyboard the way back is the next Tab, and the focus returns from there.
    await page.keyboard.press('Tab');
    // The selector asks for the focus as well, so this works only if the one Tab before it really
    // led to the undo button.
    await page.locator('#undobar button:focus').press('Enter');
    await until('it is back', async () => (await names(page)).join() === 'Essay');
    // When the focused element disappears, the browser falls back to the body, and a person at the
    // keyboard would have to begin again from the top.
    assert.notEqual(await page.evaluate(() => document.activeElement?.tagName), 'BODY');

    // A full day takes the clock from 6 to 7 July, the day that "In 1 day" stands for, so the
    // laundry has to report back.
    await page.clock.fastForward('24:00:00');
    await tab(page, 'now');
    await page.getByText('You asked to be reminded of this today.').waitFor();
    await page.getByRole('button', { name: 'Bring it into Now' }).click();
    await page.getByRole('button', { name: /no deadline|without/i }).click();
    await tab(page, 'tasks');
    await until('both are in Now', async () => (await names(page)).length === 2);
  },
);

journey(
  'a shopping list is ticked by keyboard in its session, and what was taken off can be had back',
  {
    at: '2026-07-06T09:00',
    state: {
      tasks: [task('shop', 'Shopping', { items: ['milk', 'bread'].map((id) => ({ id, name: id, at: 1 })) })],
    },
  },
  async ({ page }) => {
    await page.goto('/app');
    await page.getByRole('button', { name: 'Start', exact: true }).press('Enter');
    const list = page.locator('#sesslist');
    await list.getByRole('button', { name: 'milk', exact: true }).press('Enter');
    // The ticked entry must keep the focus. If the list were drawn anew without giving it back, no
    // element would match both conditions.
    await list.locator('[aria-pressed=true]:focus').waitFor();
    await list.getByRole('button', { name: 'Take bread off the list' }).press('Enter');
    // The first Tab leads from the removed entry to the undo button, and the next one leads back
    // into the list. So nobody has to use the way back in order to go on.
    await page.keyboard.press('Tab');
    await page.locator('#undobar button:focus').waitFor();
    await page.keyboard.press('Tab');
    await list.locator('button:focus').waitFor();
  },
);

journey('words shared from elsewhere wait in the add-task sheet', { as: 'omar' }, async ({ page }) => {
  await page.goto(
    '/app?share_title=Ferry%20times&share_text=Ferry%20times&share_url=https%3A%2F%2Fexample.org%2Fferry',
  );
  await until('the sheet holds them', async () => (await page.locator('#tname').count()) > 0);
  // The title and the text are the same words, so they appear once, followed by the address.
  assert.equal(await page.locator('#tname').inputValue(), 'Ferry times https://example.org/ferry');
  // The shared words must leave the address of the page, or a reload would bring them up a second
  // time.
  assert.equal(new URL(page.url()).search, '');
  await page.getByRole('button', { name: 'Add to queue' }).click();
  // In the field the address stands behind the words, but after adding, the name is the words
  // alone.
  await until('the words are its name', async () => (await suggested(page)) === 'Ferry times');
});
