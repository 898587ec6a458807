// A book is read in pieces: planned into the days, read in a session, and laid out again from the page reached.
import assert from 'node:assert/strict';
import { barriers, journey } from './kit.ts';

// The plan for 100 pages begins with pages 1 to 20. One sitting is done, the page reached is asked
// for, and the list is opened again to see what it made of the answer.
journey(
  'a book is planned, read for a while and planned on from there',
  { at: '2026-06-16T09:00', state: { prefLen: 25, envMode: 'off' } },
  async ({ page, later }) => {
    await page.goto('/app');
    // Strings must match the whole name, so "Start" doesn't find a longer label that contains it.
    const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();
    await press('Add something');
    await page.getByRole('button', { name: 'Reading list' }).click();
    const sheet = page.locator('#bookssheet');
    await sheet.getByLabel('Book', { exact: true }).fill('The Tidal Year');
    await sheet.getByLabel('Pages, if you know them').fill('100');
    await sheet.getByLabel('Pages, if you know them').press('Enter');
    await sheet.getByRole('button', { name: 'Read now' }).click();
    await sheet.getByText('In your plan').waitFor();
    assert.deepEqual(await barriers(page, '#bookssheet'), []);
    await sheet.getByRole('button', { name: 'Close' }).click();

    await page.getByText('The Tidal Year: pages 1 to 20').first().waitFor();
    await press('Start');
    await later(41);
    await page.locator('#finishbtn').click();
    await later(1);
    const asked = page.locator('#pgssheet');
    // The label names page 1, where this piece began. 12 falls short of the planned 20, so the "12
    // of 100" at the end can come from this answer alone and not from the plan.
    await asked.getByLabel(/from page 1\. What page are you on/).fill('12');
    await asked.getByRole('button', { name: 'That is right' }).click();
    // The break is offered once the page is known.
    await later(1);
    await press('Stop for now');
    await later(1);

    await press('Add something');
    await page.getByRole('button', { name: 'Reading list' }).click();
    await sheet.getByText('12 of 100 pages read').waitFor();
  },
);
