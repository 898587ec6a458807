// A week of classes and evenings off: written down, known to Now, moved and taken out one day at a time.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { barriers, journey, until } from './kit.ts';

/**
 * Plays one Tuesday morning through the app in a single run, in which every step builds on what
 * the last one left. Two entries are typed for Tuesday, read back in the week sheet, the Plan tab
 * and Now, and one of them is moved to Thursday, removed and restored. A calendar file then adds
 * Wednesday, and the page is loaded again under another zone. `openWeek` opens the sheet that
 * `week` reads, and `week` turns it into one string a day, which the checks compare whole.
 */
const TUESDAY = '2026-11-17';
/**
 * The event has a length and no end, so its end must be worked out. London keeps UTC in November:
 * 08:00 there is 13:30 in Kolkata, and 15 minutes make it 13:45, the row expected at the end.
 */
const WORK = `BEGIN:VCALENDAR
BEGIN:VEVENT
UID:standup
SUMMARY:Stand-up
DTSTART;TZID=Europe/London:20261118T080000
DURATION:PT15M
RRULE:FREQ=WEEKLY;COUNT=20
END:VEVENT
END:VCALENDAR`;

async function openWeek(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await page.locator('[data-pane="you"]').click();
  await page.getByRole('button', { name: /^Classes and shifts/ }).click();
  await page.locator('#wksheet.show').waitFor();
}

/** The days that hold something, each with its rows. */
async function week(page: Page): Promise<string[]> {
  // `all()` doesn't wait for anything: it takes the days that stand there at that moment. After a
  // change the callers therefore ask again through `until`.
  const days = await page.locator('.wkday').all();
  const said = (day: Locator) => day.locator('h3, .row-main').allInnerTexts();
  return Promise.all(days.map(async (day) => (await said(day)).join('; ').replaceAll('\n', ' ')));
}

// The Friday seminar is there from the start as an event that a calendar wrote: `srcId` ties it to
// the entry in `calSources`, and its own zone is Berlin. The last check needs it.
journey(
  'a class is entered, holds its time, moves for one day and comes back after Undo',
  {
    as: 'mira',
    at: `${TUESDAY}T08:30`,
    state: {
      timetable: [
        {
          id: 'ics1',
          name: 'Seminar',
          day: 5,
          start: '14:00',
          end: '15:30',
          kind: 'class',
          zone: 'Europe/Berlin',
          source: 'ics',
          srcId: 's',
        },
      ],
      calSources: [{ id: 's', kind: 'ics', name: 'Term', file: null, importedAt: 1, v: 2 }],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    await openWeek(page);
    const days = page.locator('#wkDay');
    // Monday is pressed first and then Tuesday. The week expected below begins with Tuesday, so
    // the first press must leave nothing behind.
    await days.getByRole('button', { name: 'Mon' }).click();
    await days.getByRole('button', { name: 'Tue' }).click();
    await page.getByLabel('What', { exact: true }).fill('Control systems');
    await page.getByLabel('Starts').fill('10:00');
    await page.getByLabel('Ends').fill('12:00');
    await page.keyboard.press('Enter');
    await page.getByRole('button', { name: 'Kept free' }).click();
    // The name goes to whatever has the focus, so one Tab from "Kept free" must lead to the name
    // field. No day is picked again either: Tuesday has to outlast the first entry.
    await page.keyboard.press('Tab');
    await page.keyboard.insertText('Evening off');
    await page.getByLabel('Starts').fill('18:00');
    await page.getByLabel('Ends').fill('22:00');
    await page.getByRole('button', { name: 'Add to my week' }).click();
    const tuesday = 'Tuesday; Control systems 10:00 to 12:00; Evening off 18:00 to 22:00 · kept free';
    await until('both stand in the week', async () => (await week(page))[0] === tuesday);
    assert.deepEqual(await barriers(page, '#wksheet'), []);
    await page.keyboard.press('Escape');

    await page.locator('nav [data-tab="plan"]').click();
    const today = page.locator('.dayline');
    await today.getByRole('button', { name: 'Control systems' }).waitFor();
    assert.match(
      await today.innerText(),
      /10:00\s+12:00\s+Control systems\s+2h[\s\S]+18:00\s+22:00\s+Evening off/,
    );
    await page.locator('nav [data-tab="now"]').click();

    // From 08:30, 70 minutes lead to 09:40, shortly before the class at 10:00.
    await later(70);
    await page.getByText('Control systems starts at 10:00').click();
    await page.getByLabel('Day', { exact: true }).fill('2026-11-19');
    assert.deepEqual(await barriers(page, '#fxsheet'), []);
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await page.getByText('Moved to Thu 19 Nov at 10:00.').waitFor();
    await until('today no longer holds it', async () => !(await page.locator('.nowfixed').count()));

    await openWeek(page);
    const moved = 'Thursday; Control systems 10:00 to 12:00 · Thu 19 Nov';
    // Joined with a bar, the two strings prove that Tuesday still has both its rows and that
    // Thursday comes right after it.
    await until('the others stay', async () => (await week(page)).join('|').includes(`${tuesday}|${moved}`));
    const thursday = page.locator('.wkday', { hasText: 'Thursday' });
    await thursday.getByRole('button', { name: 'Remove Control systems' }).click();
    await page.getByRole('button', { name: 'Remove this one' }).click();
    // Tuesday and Friday are left of three days.
    await until('it is gone', async () => (await week(page)).length === 2);
    await page.getByRole('button', { name: 'Undo' }).click();
    await until('it is back', async () => (await week(page))[1] === moved);

    // A calendar file from the Plan tab.
    await page.keyboard.press('Escape');
    await page.locator('nav [data-tab="plan"]').click();
    await page.locator('#planmore > summary').click();
    await page.getByRole('button', { name: 'Bring in a calendar' }).click();
    // The wait is set up before the press and awaited after it: awaited here it would hang, and
    // begun later it could miss the event.
    const chosen = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Import a calendar file' }).click();
    await (await chosen).setFiles({ name: 'work.ics', mimeType: 'text/calendar', buffer: Buffer.from(WORK) });
    await page.getByLabel('Stand-up').waitFor();
    assert.deepEqual(await barriers(page, '#icssheet'), []);
    await page.getByRole('button', { name: 'Add one event' }).click();
    // The file gives its calendar no name, so the list shows that of `work.ics` without its
    // ending.
    await page.locator('#calsheet').getByText('work', { exact: true }).waitFor();
    await page.keyboard.press('Escape');
    await page.locator('nav [data-tab="now"]').click();

    // Elsewhere in the world: what was typed keeps its clock, what a calendar wrote keeps its instant.
    await page.evaluate(() =>
      localStorage.setItem('tolvek.zone', JSON.stringify({ mode: 'fixed', zone: 'Asia/Kolkata' })),
    );
    await page.reload();
    await openWeek(page);
    // Tuesday and the moved class keep the hours that were typed. The seminar's 14:00 in Berlin is
    // 13:00 UTC, and so 18:30 in Kolkata.
    assert.deepEqual(await week(page), [
      tuesday,
      'Wednesday; Stand-up 13:30 to 13:45',
      moved,
      'Friday; Seminar 18:30 to 20:00',
    ]);
  },
);
