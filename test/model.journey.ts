// A language model behind the rules: it is asked for what they leave over, and no word of somebody in danger.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { type Ground, journey, openTell, press, until } from './kit.ts';

type Asked = { door: string; said: { words: string }; whole: string };
/**
 * Keeps just the kind of each question, in the order in which they were asked.
 */
const askedOf = async ({ ask }: Ground) =>
  (await ask<{ asked: Asked[] }>('GET', '/test/model')).asked.map(({ door }) => door);

async function tell(page: Page, text: string): Promise<void> {
  // Opens the sheet only when its field is missing, so it can be called again while the sheet is
  // still open.
  if (!(await page.locator('#planText').count())) await openTell(page);
  await page.locator('#planText').fill(text);
  await press(page, 'Build my plan');
}
/**
 * Reads the stored tasks in their order, which lets the plan be compared as one joined string.
 */
const names = (page: Page) =>
  page.evaluate(() =>
    (JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}').tasks as { name: string }[]).map(
      ({ name }) => name,
    ),
  );

const GERMAN = 'Rechnung bezahlen und dann Mutter anrufen';

journey(
  'a model reads what the rules leave over, one press takes it back, and one switch ends it everywhere',
  { as: 'mona', at: '2027-01-04T09:00', state: {} },
  async (ground) => {
    const { page, ask, another } = ground;
    const quotes = ['Rechnung bezahlen', 'Mutter anrufen'];
    // Each quote is a literal piece of the German sentence, one for either side of "und dann".
    const message = { items: quotes.map((quote) => ({ quote, what: 'task' })) };
    await ask('POST', '/test/model', { answers: { message } });
    await page.goto('/app');
    await tell(page, GERMAN);
    // Joined, both the names and their order have to fit: "Rechnung bezahlen,Mutter anrufen".
    await until('both are in the plan', async () => (await names(page)).join() === quotes.join());
    await press(page, 'Undo');
    await until('both are out of it', async () => !(await names(page)).length);

    // Where it fails, what was said is still there, and one sentence says so.
    await ask('POST', '/test/model', { answers: { message: '{"items":[{"quo' } });
    await tell(page, 'add it to the list');
    await page.locator('#planMsg').getByText('Nothing was added').waitFor();
    assert.match(await page.locator('#planText').inputValue(), /^add it/);
    // Emptied before Escape, so the sheet closes with nothing left in it.
    await page.locator('#planText').fill('');
    await page.keyboard.press('Escape');

    // A goal is made once, however often it is asked for on a slow line.
    await ask('POST', '/test/model', { delayMs: 600 });
    await page.locator('nav [data-tab="plan"]').click();
    await page.locator('.goalsregion [data-click="openGoalSheet"]').click();
    await page.locator('#goalText').fill('Learn enough Spanish for a trip in May');
    await page.locator('#goalGo').dblclick();
    await page.locator('#goalsheet').waitFor({ state: 'detached' });
    const goals = page.locator('.goalsregion .goal');
    // The steps are awaited before the goals are counted, so the count is not taken too early.
    await until('its steps stand open', async () => (await goals.locator('li').count()) === 3);
    assert.equal(await goals.count(), 1);
    assert.match((await names(page)).join(), /Find out what it takes.*Finish it/);
    // The double click is to reach the model as one question; a second one would show as another
    // "steps".
    assert.deepEqual(await askedOf(ground), ['steps']);

    // Turned off on the phone, it is off on the computer.
    const phone = await another({ as: 'mona', at: '2027-01-04T09:10' });
    await phone.goto('/app');
    await press(phone, 'Settings');
    await phone.getByRole('button', { name: /^Privacy/ }).click();
    const model = phone.getByRole('group', { name: 'Language model' });
    await model.getByRole('button', { name: 'Turn off' }).click();
    await phone.getByText('No language model reads what you write now.').waitFor();
    // The computer's page is not reloaded, so the switch has to come to it from the account. While
    // the field is missing, the comparison is false and the wait goes on.
    await until('the computer knows', () =>
      page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}').aiOff === true),
    );
  },
);
