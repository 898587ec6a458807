// Calendars from elsewhere, on a device in New York: each event stands at its own hour wherever it is read, and nothing
// that comes in takes anything else along.
import assert from 'node:assert/strict';
import type { Locator, Page } from 'playwright-core';
import { journey, press, until } from './kit.ts';

/**
 * Brings calendar files into an empty week in New York and checks that every event lands on its
 * local day and hour. The texts are built here: `file` wraps events with the line ends that
 * calendars use, and `exam` gives one event at different times. `bring` opens a file and returns
 * the words of its preview, while adding it is left to the journey. The steps depend on their
 * order: the exam is imported, replaced by a second file, moved by hand, set back by the first
 * file and moved again by Undo.
 */
const file = (...events: string[]) =>
  ['BEGIN:VCALENDAR', ...events.flatMap((e) => ['BEGIN:VEVENT', e, 'END:VEVENT']), 'END:VCALENDAR'].join(
    '\r\n',
  );

// Tuesdays from 19:00 to 21:30, as programs export them that know only one clock.
const CHOIR = file(
  'UID:choir\r\nSUMMARY:Choir\r\nDTSTART:20261118T000000Z\r\nDTEND:20261118T023000Z\r\nRRULE:FREQ=WEEKLY;COUNT=4',
);
/**
 * The id stays the same whatever the times, which lets a later file change the exam instead of
 * adding a second one.
 */
const exam = (from: string, to: string) =>
  `UID:exam\r\nSUMMARY:Exam\r\nDTSTART;TZID=America/New_York:${from}\r\nDTEND;TZID=America/New_York:${to}`;
/** The lab's clocks were set by hand: no list of zones knows their name. */
const CLOCKS =
  'BEGIN:VTIMEZONE\r\nTZID:Customized Time Zone\r\nBEGIN:STANDARD\r\nDTSTART:16010101T000000\r\nTZOFFSETFROM:+0100\r\nTZOFFSETTO:+0100\r\nEND:STANDARD\r\nEND:VTIMEZONE';
/**
 * One event of each kind. The lecture's last date counts: 18 and 25 November, 2, 9 and 16 December
 * make five. The lab's 20:00 is one hour ahead of UTC, so 19:00 UTC and 14:00 in New York.
 * `replace` with a string changes the first match alone, so the clocks stand once, before the
 * events.
 */
const TERM = file(
  'UID:lec\r\nSUMMARY:Lecture\r\nLOCATION:H\xf6rsaal 3\r\nDTSTART;TZID=America/New_York:20261118T100000\r\nDURATION:PT90M\r\nRRULE:FREQ=WEEKLY;UNTIL=20261216',
  'UID:lab\r\nSUMMARY:Lab\r\nDTSTART;TZID=Customized Time Zone:20261119T200000\r\nDURATION:PT2H\r\nRRULE:FREQ=WEEKLY;COUNT=5',
  exam('20261120T090000', '20261120T110000'),
  'UID:old\r\nSUMMARY:Council\r\nDTSTART:20260907T100000\r\nRRULE:FREQ=MONTHLY;BYDAY=1MO',
).replace('BEGIN:VEVENT', `${CLOCKS}\r\nBEGIN:VEVENT`);

async function openWeek(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Settings', exact: true }).click();
  await page.locator('[data-pane="you"]').click();
  await page.getByRole('button', { name: /^Classes and shifts/ }).click();
  await page.locator('#wksheet.show').waitFor();
}

/**
 * Gives what is there at the moment, without waiting; `until` repeats it after a change.
 */
async function week(page: Page): Promise<string[]> {
  const days = await page.locator('.wkday').all();
  const said = (day: Locator) => day.locator('h3, .row-main').allInnerTexts();
  return Promise.all(days.map(async (day) => (await said(day)).join('; ').replaceAll('\n', ' ')));
}

/** Chooses a file, and gives what its preview says. */
async function bring(page: Page, name: string, text: string): Promise<string> {
  const chosen = page.waitForEvent('filechooser');
  await press(page, 'Import a calendar file');
  // In Latin-1 the ö is a single byte, which isn't valid UTF-8. The preview must still say
  // Hörsaal.
  await (await chosen).setFiles({ name, mimeType: 'text/calendar', buffer: Buffer.from(text, 'latin1') });
  await page.locator('#icssheet.show').waitFor();
  // Line breaks and runs of spaces become one space, so the expressions can read the preview as
  // one sentence.
  return (await page.locator('#icssheet .sheet-body').innerText()).replaceAll(/\s+/g, ' ');
}

journey(
  'a choir in UTC, a term and a changed exam stand at their own hours in New York',
  { as: 'noor', at: '2026-11-17T08:30', zone: 'America/New_York', state: { tasks: [] } },
  async ({ page }) => {
    await page.goto('/app');
    await page.locator('nav [data-tab="plan"]').click();
    await page.locator('#planmore > summary').click();
    await press(page, 'Bring in a calendar');

    // Midnight UTC on Wednesday the 18th is 19:00 on Tuesday in New York, so the weekday has to
    // move along with the hour.
    assert.match(await bring(page, 'choir.ics', CHOIR), /Choir Every Tuesday, 19:00 to 21:30, 4 times/);
    await press(page, 'Add one event');
    const term = await bring(page, 'term.ics', TERM);
    assert.match(term, /Lecture, Hörsaal 3 Every Wednesday, 10:00 to 11:30, 5 times/);
    assert.match(term, /Exam Fri 20 Nov, 09:00 to 11:00/);
    assert.match(term, /Council stays out: it began before today and repeats in a way/);
    // Three of four: the council stays out.
    await press(page, 'Add 3 events');
    const changed = file(exam('20261120T130000', '20261120T150000'));
    assert.match(await bring(page, 'exam.ics', changed), /Exam Fri 20 Nov, 13:00 to 15:00/);
    await press(page, 'Add one event');
    await page.keyboard.press('Escape');

    const choir = 'Tuesday; Choir 19:00 to 21:30';
    const rest = ['Wednesday; Lecture, Hörsaal 3 10:00 to 11:30', 'Thursday; Lab 14:00 to 16:00'];
    await openWeek(page);
    // Four days, Tuesday to Friday, with one thing on each: a second exam would show in Friday's
    // string.
    await until('only the exam has changed', async () => (await week(page)).length === 4);
    assert.deepEqual(await week(page), [choir, ...rest, 'Friday; Exam 13:00 to 15:00 · Fri 20 Nov']);

    // The sheet says what its row says, and a new time for the choir keeps its day, every week.
    const row = (name: string) => page.locator('#wksheet .row-main', { hasText: name });
    const times = async () =>
      Promise.all(['Starts', 'Ends'].map((label) => page.locator('#fxsheet').getByLabel(label).inputValue()));
    await row('Choir').click();
    assert.deepEqual(await times(), ['19:00', '21:30']);
    // 18:30 in New York is 23:30 UTC on the 17th, while the file's start was on the 18th. The
    // choir must stay on Tuesday all the same.
    await page.locator('#fxsheet').getByLabel('Starts').fill('18:30');
    await page.locator('#fxsheet').getByLabel('Ends').fill('21:00');
    await press(page, 'Save');
    await until(
      'the choir is earlier',
      async () => (await week(page))[0] === 'Tuesday; Choir 18:30 to 21:00',
    );
    await row('Exam').click();
    assert.deepEqual(await times(), ['13:00', '15:00']);
    await page.locator('#fxsheet').getByLabel('Starts').fill('14:00');
    await page.locator('#fxsheet').getByLabel('Ends').fill('16:00');
    await press(page, 'Save');
    const now = ['Tuesday; Choir 18:30 to 21:00', ...rest];
    const moved = 'Friday; Exam 14:00 to 16:00 · Fri 20 Nov';
    await until('the exam is later', async () => (await week(page)).at(-1) === moved);
    assert.deepEqual(await week(page), [...now, moved]);
    await page.keyboard.press('Escape');
    await page.keyboard.press('Escape');

    // Plan says the same of today.
    await page.locator('nav [data-tab="plan"]').click();
    await until('the day shows it', async () =>
      /18:30\s+21:00\s+Choir/.test(await page.locator('.dayline').innerText()),
    );

    // The term again: it says what it would undo, and has the last word on that alone.
    await page.locator('#planmore > summary').click();
    await press(page, 'Bring in a calendar');
    const again = await bring(page, 'term.ics', TERM);
    // The preview gives the file's own time, 09:00, and beside it the 14:00 that was set by hand
    // and would be lost.
    assert.match(again, /Exam Fri 20 Nov, 09:00 to 11:00 You moved this to Fri 20 Nov at 14:00\./);
    await press(page, 'Add 3 events');
    await page.keyboard.press('Escape');
    await openWeek(page);
    await until('the exam is back', async () => (await week(page)).at(-1)?.includes('09:00'));
    // The choir keeps its 18:30: it came from another file, and this one changes nothing of it.
    assert.deepEqual(await week(page), [...now, 'Friday; Exam 09:00 to 11:00 · Fri 20 Nov']);
    await press(page, 'Undo');
    await until('and forth', async () => (await week(page)).at(-1) === moved);
    // Undo takes back the whole import: the exam is at 14:00 again, and the lecture and the lab,
    // which the file brought too, are still there once.
    assert.deepEqual(await week(page), [...now, moved]);
  },
);
