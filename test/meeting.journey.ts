// A call gets its link while it is written down: with a question at Google on the way, the first time.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, newTask, openTell, press, until } from './kit.ts';

interface Kept {
  name: string;
  link?: string;
}
/**
 * Evaluated inside the page, from what the application has stored, so it shows what was kept and
 * not what is drawn.
 */
const tasks = (page: Page) =>
  page.evaluate<Kept[]>(
    "JSON.parse(localStorage.getItem('tolvek.v1')).tasks.map(({ name, link }) => ({ name, link }))",
  );
const LINK = /^https:\/\/meet\.example\.org\/[a-z]{10}$/;

journey(
  'a call gets its meeting link while it is written down',
  { at: '2026-07-06T09:00' },
  async (ground) => {
    const { page, later } = ground;
    // Fills in the name and sends nothing, so a caller can still tick something first.
    const add = async (name: string) => {
      await newTask(page);
      await page.getByLabel('Task name').fill(name);
    };
    // Undefined stands both for a task without a link and for no such task, so a missing link
    // means something only where the task is known to be there.
    const linkOf = async (name: string) => (await tasks(page)).find((task) => task.name === name)?.link;
    await page.goto('/app');

    // No is no: the task is there without one.
    await add('Call grandma, add a Meet link');
    await press(page, 'Add to queue');
    await page.getByText('It also asks to make meeting links for you.').waitFor();
    await press(page, 'Do not allow');
    await page.waitForURL(/\/app/);
    await page.getByText('The meeting link couldn’t be made.').waitFor();
    // The count proves that the task was kept, under a name from which the request for a link has
    // been cut.
    assert.deepEqual([(await tasks(page)).length, await linkOf('Call grandma')], [1, undefined]);

    await openTell(page);
    await page.locator('#planText').fill('Call Ana at 3, add a Meet link');
    await press(page, 'Build my plan');
    await press(page, 'Allow');
    // Allowing leads away from the application and back, and what was asked for has to survive the
    // trip.
    await page.waitForURL(/\/app/);
    await later(0.1);
    await until('the link', async () => LINK.test((await linkOf('Call Ana')) ?? ''));

    // From now on nobody is asked.
    await add('Talk with Sam');
    // The other way to ask: a box on the sheet, with no word of it in the name.
    await page.getByLabel('Make a meeting link').check();
    await page.getByText('The link is made as soon as this is added.').waitFor();
    assert.deepEqual(await barriers(page, '#sheet'), []);
    await press(page, 'Add to queue');
    // No consent page is answered this time, so the permission given for Ana's call has to hold.
    await until('the next link', async () => LINK.test((await linkOf('Talk with Sam')) ?? ''));
    // These words speak of a meeting link without asking for one, so they have to stay in the
    // name.
    await add('Remember to send the meeting link');
    await press(page, 'Add to queue');
    // Grandma, Ana, Sam and this one make four.
    await until('its words', async () => (await tasks(page)).length === 4);
    assert.equal((await tasks(page)).at(-1)?.name, 'Remember to send the meeting link');
    assert.equal(await linkOf('Remember to send the meeting link'), undefined);
  },
);
