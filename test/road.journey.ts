// The whole road as a stranger takes it: an account, a worry written down, the one next thing, the sitting, the rest, and
// the next morning on another device. The first day goes by keyboard alone.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, until } from './kit.ts';

/** What people paste, and what the server may send: none of it may become markup. */
const ESSAY = `Essay on "Romanticism" <b>& 'love'</b><img src=x onerror=alert(1)>`;
/**
 * Typed as the reason for a pause and later compared with the server's copy, so an escaped or
 * shortened version would be noticed.
 */
const REASON = `<i>"tired"</i> & hungry`;

/** Goes on by Tab until the control of that name has the focus. */
async function reach(page: Page, name: string | RegExp): Promise<void> {
  // Buttons go by their name and fields by their label, so one helper serves both. A string has to
  // match in full, a pattern as it stands.
  const wanted = page.getByRole('button', { name, exact: true }).or(page.getByLabel(name, { exact: true }));
  await wanted.first().waitFor();
  // Eighty steps at most, so a control that Tab can't reach ends in an error with its name and not
  // in an endless loop. The focus is checked before the key is pressed: a control that already has
  // it costs no step.
  for (let i = 0; i < 80; i++) {
    if (await wanted.and(page.locator(':focus')).count()) return;
    await page.keyboard.press('Tab');
  }
  throw new Error(`The keyboard does not reach "${name}".`);
}

/**
 * Enter on the focused control and no click, so a button that works by mouse alone fails the
 * journey.
 */
async function press(page: Page, name: string | RegExp): Promise<void> {
  await reach(page, name);
  await page.keyboard.press('Enter');
}

/**
 * Goes through `reach` as well, so a field outside the Tab order is found out before anything is
 * typed.
 */
async function type(page: Page, label: string | RegExp, text: string): Promise<void> {
  await reach(page, label);
  await page.keyboard.type(text);
}

// Begins without an account at 17:00 and ends at about nine the next morning, with the computer
// still open and a phone signed in beside it. The two share nothing but the server.
journey(
  'the whole road, from a new account to the next morning on another device',
  { as: null, at: '2026-07-06T17:00', window: { viewport: { width: 1280, height: 860 } } },
  async ({ page, another, ask, later }) => {
    // Asserts an empty list of barriers for what is on the screen now. `where` is the message that
    // says at which station it failed.
    const nobodyWaits = async (where: string) => assert.deepEqual(await barriers(page), [], where);
    await page.goto('/app');
    await press(page, /^New here/);
    await type(page, 'Username', 'mira');
    // Digits alone, as they are typed into a date field. Day and month are equal, so the order in
    // which the field takes them makes no difference.
    await type(page, 'Date of birth', '05051990');
    await type(page, 'Password', 'calm harbour');
    await reach(page, /^I accept the terms/);
    // Space ticks a checkbox, which Enter doesn't do.
    await page.keyboard.press('Space');
    await press(page, 'Create account');
    await press(page, /open Tolvek$/);

    // Four answers, none of them typed.
    await page.getByRole('dialog', { name: 'What should Tolvek call you?' }).waitFor();
    await nobodyWaits('the name');
    await press(page, 'Next');
    await nobodyWaits('the question');
    await press(page, 'Next');
    await nobodyWaits('the choice');
    await press(page, 'Use recommended settings');
    await nobodyWaits('the summary');
    await press(page, 'Keep these settings');
    await press(page, 'Later');

    // What is on their mind, and when it is due.
    await page.getByText('Nothing is waiting.').waitFor();
    await press(page, 'Add something');
    await press(page, /^A task/);
    await type(page, 'Task name', ESSAY);
    // The 7th of July 2026, one day after the journey's date, hence "It is due tomorrow." further
    // down.
    await type(page, /^Deadline/, '07072026');
    await nobodyWaits('adding');
    await press(page, 'Add to queue');
    // Compared with the visible text in full: had the tags been taken as markup, they would be
    // missing from it.
    await until(
      'it is the next thing',
      async () => (await page.locator('.nowpick .row-name').innerText()) === ESSAY,
    );
    await page.getByText('It is due tomorrow.').waitFor();

    // The sitting, with a pause in it.
    await press(page, 'Start');
    await page.getByRole('dialog', { name: ESSAY }).waitFor();
    await later(20);
    await nobodyWaits('the session');
    await page.locator('#pausebtn').focus();
    await page.keyboard.press('Enter');
    await type(page, 'Or say it in your own words', REASON);
    await reach(page, /^Hold to pause/);
    await page.keyboard.down('Space');
    // 0.3 minutes are 18 seconds. The session journeys show that 14 are too few for a pause and
    // 15.1 are enough.
    await later(0.3);
    await page.keyboard.up('Space');
    await press(page, 'Resume task');
    // 20 minutes before the pause and 31 after it bring the sitting past its planned end.
    await later(31);
    await page.getByText('Overtime, still counting').waitFor();
    await press(page, 'Finish task');

    // A light, and a rest that is offered and not ordered.
    await later(0.2);
    await nobodyWaits('the offer of a break');
    await press(page, /^Take \d+ min break$/);
    await page.getByText('Rest is part of the work.').waitFor();
    await nobodyWaits('the break');
    // Eleven minutes outlast the break that was taken, and its end has to be announced without a
    // touch.
    await later(11);
    await page.getByText('The break is over').first().waitFor();
    await press(page, 'Stop for now');
    await page.getByText('1 of 3 days').waitFor();
    await nobodyWaits('Now, afterwards');
    // The phone will know no more than what is here, so the log and the pause's note must have
    // arrived before it signs in.
    await until('the server has it all', async () => {
      const { data } = await ask<{ data: { pauses?: { note?: string }[]; log?: unknown[] } }>(
        'GET',
        '/test/state/mira',
      );
      return data.log?.length === 1 && data.pauses?.[0]?.note === REASON;
    });

    // The next morning, on the phone.
    await page.clock.fastForward('15:00:00');
    // Without an account given, so the phone has to sign in by password. `hasTouch` is needed for
    // the taps below.
    const phone = await another({ as: null, at: '2026-07-07T09:10', window: { hasTouch: true } });
    await phone.goto('/app');
    await phone.getByLabel('Username').fill('mira');
    await phone.getByLabel('Password', { exact: true }).fill('calm harbour');
    await phone.getByRole('button', { name: 'Sign in', exact: true }).tap();
    await phone.getByText('1 of 3 days').waitFor();
    await phone.getByRole('button', { name: 'Tasks' }).tap();
    await until('yesterday is there', async () =>
      (await phone.locator('.row.is-done').innerText()).includes(ESSAY),
    );
    await phone.getByRole('button', { name: 'Add something' }).tap();
    await phone.getByRole('button', { name: 'A task' }).tap();
    await phone.getByLabel('Task name').fill('Hand it in');
    await phone.getByRole('button', { name: 'Add to queue' }).tap();
    // The computer is neither touched nor loaded anew. Its timers run by the set clock, so each
    // try lets a second go by in which it can hear of the new task.
    await until('the computer offers it by itself', async () => {
      await page.clock.runFor(1000);
      return (await page.locator('.nowpick .row-name').allInnerTexts()).includes('Hand it in');
    });
    // On both devices, because the essay's name reached the phone by way of the server.
    for (const each of [page, phone]) assert.equal(await each.locator('img[src="x"]').count(), 0);
  },
);

/**
 * Closes an attribute in either kind of quotes, then opens a tag. The line break and the
 * ready-made entity would show text that is escaped twice, or not at all.
 */
const EVIL = `"'><img src=x onerror=alert(1)>\n<b>&amp;`;

// The text is put into names, notes, places, ids and a link of the stored state, then sent in
// again as the label of another device. After that the journey walks through the pages, the task
// sheets and the settings.
journey(
  'markup, quotes and line breaks stay text, whoever sent them',
  {
    as: 'eve',
    at: '2026-07-06T10:00',
    state: {
      rev: 1,
      name: EVIL,
      place: EVIL,
      onboarded: true,
      tasks: [
        { name: EVIL, note: EVIL, cat: EVIL, link: `javascript:alert("${EVIL}")`, location: EVIL, via: EVIL },
        {
          name: `2 ${EVIL}`,
          steps: [{ id: 's', name: EVIL, text: EVIL, t: EVIL }],
          stepsOn: true,
          course: EVIL,
        },
        {
          name: `3 ${EVIL}`,
          items: [{ id: 'i', name: EVIL, text: EVIL }],
          errand: true,
          deadline: '2026-07-07',
        },
        { name: `4 ${EVIL}`, bucket: 'later', remindOn: '2026-07-06', goalId: EVIL },
        { name: `5 ${EVIL}`, status: 'done', doneAt: Date.parse('2026-07-05T10:00'), cat: EVIL },
      ].map((task, i) => ({
        id: i ? `t${i}` : EVIL,
        status: 'queued',
        created: i,
        len: 50,
        sessionsLeft: 1,
        ...task,
      })),
      timetable: [{ id: 'k', name: EVIL, day: 1, start: '10:10', end: '11:00', kind: 'class', place: EVIL }],
      goals: [{ id: EVIL, name: EVIL }],
      feed: [{ id: 'f', nm: EVIL, mins: 50, at: Date.parse('2026-07-05T10:00') }],
    },
  },
  async ({ page, ask, complaints }) => {
    const device = { id: 'another', label: EVIL };
    const { data, rev } = await ask<{ data: object; rev: number }>('GET', '/api/state', undefined, 'eve');
    // Saved again as the next revision on top of the one just read, so that the account's last
    // change carries the other device's label.
    const put = { data, rev: rev + 1, base: rev, deviceId: device.id, deviceLabel: EVIL };
    await ask('PUT', '/api/state', put, 'eve');
    const startTs = Date.parse('2026-07-06T07:59Z');
    const session = { taskId: EVIL, taskName: EVIL, plannedSec: 3000, startTs, openEnded: false };
    // A session that runs on the other device brings up the lock sheet, where the task's name and
    // the label can be shown.
    await ask('POST', '/api/session', { action: 'start', device, session }, 'eve');

    // Nothing became an image or a script link, and `complaints` is still empty. `where` names the
    // place that failed.
    const sound = async (where: string) => {
      assert.equal(await page.locator('img[src="x"], a[href^="javascript"]').count(), 0, where);
      assert.deepEqual(complaints, [], where);
    };
    await page.goto('/app');
    // Waits until the text is painted: on a page that is still empty, the check after it would
    // pass for nothing.
    await page.locator('#main').getByText('<img').first().waitFor();
    await sound('Now');
    await page.getByRole('button', { name: 'Add something' }).click();
    await page.getByRole('button', { name: 'A task' }).click();
    await page.locator('#locksheet').getByText('<img').waitFor();
    await sound('the account in other hands');
    await page.locator('#locksheet .btn--primary').click();
    await page.locator('#locksheet').waitFor({ state: 'detached' });
    // The lock sheet came up in place of the form the first time. Now that it is gone, the same
    // way must lead to the form.
    await page.getByRole('button', { name: 'Add something' }).click();
    await page.getByRole('button', { name: 'A task' }).click();
    await page.getByRole('button', { name: 'Cancel', exact: true }).click();

    await page.getByRole('button', { name: 'Tasks', exact: true }).click();
    for (const group of await page.locator('.fold-h[aria-expanded="false"]').all()) await group.click();
    const rows = page.locator('#main button.row-main');
    // Keeps the loop below from passing because it found no rows.
    assert.ok((await rows.count()) >= 4);
    for (let i = 0; i < (await rows.count()); i++) {
      await rows.nth(i).click();
      await page.locator('.sheet.show').waitFor();
      await sound(`task ${i}`);
      await page.keyboard.press('Escape');
      // The next row can be clicked once the sheet has left the page and no longer lies over it.
      await page.locator('.sheet').waitFor({ state: 'detached' });
    }
    await page.getByRole('button', { name: 'Settings' }).click();
    const panes = page.locator('[data-pane]');
    for (let i = 0; i < (await panes.count()); i++) {
      await panes.nth(i).click();
      await sound(`pane ${i}`);
      await page.locator('.backbtn').click();
      // Back in the list before the next pane is looked for by its number.
      await panes.first().waitFor();
    }
  },
);
