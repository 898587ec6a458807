// The day laid around what is fixed: seen on the Plan tab, changed there, and found again.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, until } from './kit.ts';

/**
 * `created` comes from the first letter of the id, 97 for 'a' and 98 for 'b', so tasks are created
 * in the order of their ids. `more` is spread last and wins over the defaults, as `sessionsLeft:
 * 10` does below.
 */
const task = (id: string, name: string, len: number, more: object = {}) => ({
  id,
  name,
  status: 'queued',
  created: id.charCodeAt(0),
  len,
  sessionsLeft: 1,
  ...more,
});

const tab = (page: Page) => page.locator('nav [data-tab="plan"]').click();
/** The day as it is read: "09:05 Essay". */
const day = (page: Page) =>
  page
    .locator('.dayline > li:not(.nowmark)')
    .evaluateAll((rows) =>
      rows.map(
        (r) =>
          `${r.querySelector('.when')?.firstChild?.textContent} ${r.querySelector('.row-name')?.textContent}`,
      ),
    );
/**
 * Compares the whole list at once, so a missing, extra or swapped row is no match.
 */
const laid = (page: Page, wanted: string[]) =>
  until(`the day is ${wanted}`, async () => (await day(page)).join() === wanted.join(), 15_000);

journey(
  'a day with two appointments and five tasks is laid around them, and follows what moves',
  {
    as: 'frida',
    at: '2026-07-06T09:00',
    state: {
      tasks: [
        task('a', 'Essay', 50),
        task('b', 'Tax form', 50),
        task('c', 'Call the bank', 15),
        task('d', 'Read chapter 4', 50),
        task('e', 'Tidy the desk', 25),
        task('f', 'Dentist', 60, { at: '11:00', kind: 'event' }),
      ],
      timetable: [
        { id: 'k', name: 'Seminar', day: 1, start: '14:00', end: '15:30', kind: 'class', editedAt: 1 },
      ],
    },
  },
  async ({ page, another }) => {
    await page.goto('/app');
    await tab(page);
    // Ten minutes stay free after 50 of work, five after the call and the dentist. The dentist
    // ends at 12:00, the call runs 12:05 to 12:20 and the chapter 12:25 to 13:15. The desk, 13:25
    // to 13:50, still fits before the seminar.
    const morning = ['09:00 Essay', '10:00 Tax form', '11:00 Dentist', '12:05 Call the bank'];
    await laid(page, [...morning, '12:25 Read chapter 4', '13:25 Tidy the desk', '14:00 Seminar']);
    assert.match(await page.locator('.anchor').innerText(), /Dentist at 11:00/);
    assert.deepEqual(await barriers(page, '#main'), []);

    // The dentist moves by a quarter of an hour: the morning stands, the rest makes room.
    await page.locator('#dayviewbtn').click();
    const dentist = page.locator('#dvfield [data-tid="f"]');
    await dentist.focus();
    await page.keyboard.press('ArrowDown');
    // The same element must keep the focus after its move, or the next arrow key would not reach
    // it.
    assert.equal(await dentist.evaluate((el) => el === document.activeElement), true);
    assert.deepEqual(await barriers(page, '#dvsheet'), []);
    await page.keyboard.press('Escape');
    // The dentist now ends at 12:15 and the chapter at 13:30. From 13:40 the desk would last until
    // 14:05, into the seminar, so it goes behind it, to 15:35.
    await laid(page, [
      '09:00 Essay',
      '10:00 Tax form',
      '11:15 Dentist',
      '12:20 Call the bank',
      '12:40 Read chapter 4',
      '14:00 Seminar',
      '15:35 Tidy the desk',
    ]);

    // Another device shows the same day.
    const phone = await another({ as: 'frida', at: '2026-07-06T09:10' });
    await phone.goto('/app');
    await tab(phone);
    // The wanted day is read once from the first page, so both must agree at 09:10 too.
    await laid(phone, await day(page));

    // Other case and other order than in the name: neither may matter to the search.
    await page.locator('#plansearch').fill('CHAPTER read');
    const found = page.locator('#planresults .row-name');
    await until('the task is found', async () => (await found.allInnerTexts()).join() === 'Read chapter 4');
    assert.equal(await page.locator('.dayline').isVisible(), false);
    await found.click();
    await page.locator('#tactsheet').waitFor();
  },
);

/** The hours that the cards of the next days name. */
const hours = (page: Page, wanted: string[]) =>
  until(`the next days have ${wanted}`, async () => {
    const cards = await page.locator('.fort .fold-h .row-end').allInnerTexts();
    // Only as many cards as are wanted count; later ones may say anything.
    return cards.slice(0, wanted.length).join() === wanted.join();
  });

journey(
  'an essay of eight hours has a part of each day until it is due, and the next morning of what is left',
  {
    as: 'nora',
    at: '2026-07-06T09:00',
    state: {
      // Stored before long work was dealt: its day was spread already.
      flags: { lastRebalance: '2026-07-06', lastOpenDay: '2026-07-06' },
      tasks: [
        task('a', 'Essay', 50, { deadline: '2026-07-10', estMode: 'hours', estMin: 480, sessionsLeft: 10 }),
      ],
    },
  },
  async ({ page, another }) => {
    await page.goto('/app');
    await tab(page);
    // Ten sittings make up the 480 minutes: three, three, two and two, the last of them cut to 30
    // (150 + 150 + 100 + 80). The day it is due stays clear.
    await hours(page, ['2h 30m', '2h 30m', '1h 40m', '1h 20m', 'clear']);
    await laid(page, ['09:00 Essay', '10:00 Essay', '11:00 Essay']);
    // Nothing was done of it, and all of it is still there.
    const next = await another({ as: 'nora', at: '2026-07-07T09:00' });
    await next.goto('/app');
    await tab(next);
    // The same 480 minutes over one day less: 200 + 150 + 130, so today takes four sittings.
    await hours(next, ['3h 20m', '2h 30m', '2h 10m', 'clear']);
    await laid(next, ['09:00 Essay', '10:00 Essay', '11:00 Essay', '12:00 Essay']);
    await next.locator('nav [data-tab="now"]').click();
    assert.match(await next.locator('#main').innerText(), /3h 20m planned/);
  },
);
