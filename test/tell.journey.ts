// Saying everything at once, and finding it in the plan.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, openTell, until } from './kit.ts';

/**
 * A locator searches afresh at each use, so one helper serves for every answer that is put into
 * this element during a journey.
 */
const reply = (page: Page) => page.locator('#planMsg');
/**
 * Gives each stored task as one JSON string, its fields in the order picked here. JSON leaves out
 * a field that is undefined, so a task without a time goes straight from "day" to "deadline". The
 * patterns below lean on that order: "Dentist","day":"2026-07-07","at":"15:00" matches only while
 * name, day and at follow each other.
 */
const tasks = (page: Page) =>
  page.evaluate(() =>
    (JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}').tasks as Record<string, unknown>[])
      .map(({ name, day, at, deadline, estMin }) => ({ name, day, at, deadline, estMin }))
      .map((task) => JSON.stringify(task)),
  );

/**
 * Sends the text but does not wait for an answer, so each caller waits for what it expects before
 * it reads the stored tasks.
 */
async function tell(page: Page, text: string): Promise<void> {
  await page.locator('#planText').fill(text);
  await page.getByRole('button', { name: 'Build my plan' }).click();
}

journey(
  'four things in one line, a question answered, and one way back',
  { as: 'tess', at: '2026-07-06T09:00', state: {} },
  async ({ page }) => {
    await page.goto('/app');
    await openTell(page);
    await until('the box has the focus', () => page.locator('#planText:focus').count());
    assert.deepEqual(await barriers(page, '#plansheet'), []);

    // What was typed outlives a sheet closed by accident.
    await page.locator('#planText').fill('email Anna, essay due friday 3h, dentist tue 15:00, buy milk');
    await page.keyboard.press('Escape');
    await until('the sheet has gone', async () => !(await page.locator('#plansheet').count()));
    await openTell(page);
    await page.getByRole('button', { name: 'Build my plan' }).click();
    // Seven pieces come from four things: the essay is cut into four sittings, and the mail, the
    // dentist and the milk are one each. Three are named, and the milk is the "1 more".
    await until('it says what it added', async () =>
      (await reply(page).innerText()).startsWith(
        'Added: Email Anna, Essay (due Friday), Dentist (tomorrow 15:00) and 1 more. 7 pieces in all.',
      ),
    );
    assert.equal(await page.locator('#planText').inputValue(), '');
    const made = (await tasks(page)).join('\n');
    // A dot does not match a line break, and the tasks are joined by line breaks, so the name and
    // the deadline must belong to the same task. Monday is 6 July, which makes Friday the 10th.
    assert.match(made, /"Essay \(4 of 4\)".*"deadline":"2026-07-10"/);
    assert.match(made, /"Dentist","day":"2026-07-07","at":"15:00"/);
    assert.deepEqual(await barriers(page, '#plansheet'), []);

    await page.getByRole('button', { name: 'Undo' }).click();
    await until('all of it is gone', async () => !(await tasks(page)).length);

    // What is clear goes in at once; the rest waits for one answer.
    await tell(page, 'call mum tonight, doctor on wednesday');
    await reply(page).getByText('What time is "Doctor" on Wednesday 8 July?').waitFor();
    // Read while the question about the doctor is still open, which shows that the call did not
    // wait for it.
    assert.match((await tasks(page)).join(), /Call mum/);
    await page.getByLabel('Time').fill('11:30');
    await page.getByRole('button', { name: 'Set', exact: true }).click();
    await until('the answer is kept', async () =>
      /"Doctor","day":"2026-07-08","at":"11:30"/.test((await tasks(page)).join()),
    );
    // One click has to take back the call from the first round and the doctor from the answer, for
    // the next line expects an empty list.
    await page.getByRole('button', { name: 'Undo' }).click();
    await until('both rounds are taken back', async () => !(await tasks(page)).length);

    // A sheet closed over its question adds nothing more, and its words are found again.
    await tell(page, 'buy bread, doctor on thursday');
    await reply(page).getByText('What time is "Doctor"').waitFor();
    // The bread is already in the plan, so only the words still in question stay in the box. Were
    // the whole line kept, sending it again would add the bread twice.
    assert.equal(await page.locator('#planText').inputValue(), 'doctor on thursday');
    await page.locator('#plansheet').getByRole('button', { name: 'Close' }).click();
    await page.getByText('I left this as it is, and it is still in the box: "doctor on thursday".').waitFor();
    await until('the sheet has gone', async () => !(await page.locator('#plansheet').count()));
    // The look-ahead at the start refuses a "Doctor" anywhere in the joined text, and the rest
    // asks for the bread.
    assert.match((await tasks(page)).join(), /^(?!.*Doctor).*Buy bread/);
    await openTell(page);
    await until('the box is there', () => page.locator('#planText:focus').count());
    assert.equal(await page.locator('#planText').inputValue(), 'doctor on thursday');
    // Sent again, it asks again.
    await page.getByRole('button', { name: 'Build my plan' }).click();
    await reply(page).getByText('What time is "Doctor"').waitFor();
    // Still the bread alone: asking a second time has added neither the doctor nor another loaf.
    assert.equal((await tasks(page)).length, 1);
  },
);

journey('words that sound like danger are answered with help lines, and go nowhere', async ({ page }) => {
  const sent: string[] = [];
  // Listening starts before the page is opened, so no early request is missed. A request without a
  // body has null as its post data, hence the question mark.
  page.on('request', (request) => {
    if (request.postData()?.includes('want to die')) sent.push(request.url());
  });
  await page.goto('/app');
  await openTell(page);
  await tell(page, 'essay due friday, i want to die');
  await page.getByRole('heading', { name: 'Getting help now' }).waitFor();
  // The essay would be clear enough by itself, but with these words beside it nothing of the line
  // is added.
  assert.deepEqual(await tasks(page), []);
  assert.deepEqual(sent, []);
});

journey('without a connection nothing that was written is lost', async ({ page }) => {
  await page.goto('/app');
  await openTell(page);
  // The connection is cut only after the page has loaded and the sheet is open, since the page
  // itself has to be fetched first.
  await page.context().setOffline(true);
  await tell(page, 'buy milk');
  await reply(page).getByText('Nothing was added').waitFor();
  assert.equal(await page.locator('#planText').inputValue(), 'buy milk');
  await page.getByRole('button', { name: 'Close' }).click();
  const offline = page.getByText(/waits until you are back/);
  await offline.waitFor();
  await page.context().setOffline(false);
  // The same locator is asked twice: first for the notice to come, then for it to go once the
  // connection is back.
  await offline.waitFor({ state: 'detached' });
  await openTell(page);
  // The box is not filled again here, so "Added: Buy milk." can only come from the words that were
  // kept.
  await page.getByRole('button', { name: 'Build my plan' }).click();
  await reply(page).getByText('Added: Buy milk.').waitFor();
});
