// Notices: said once and in time, whatever runs; after a sleep the dose alone, and none after a tap in Settings.
import assert from 'node:assert/strict';
import { barriers, journey, noticesOf, press, until } from './kit.ts';

/**
 * The name doubles as the id, so names within one state must differ. Left out, `at` stays
 * undefined and the task has no hour, as with Essay below.
 */
const task = (name: string, at?: string) => ({ id: name, name, status: 'queued', created: 1, len: 25, at });

journey(
  'somebody is reminded, closes the lid for a while, and turns it all off again',
  {
    as: 'noa',
    at: '2026-07-06T09:00',
    state: {
      tasks: [
        task('Dentist', '09:30'),
        task('Bank', '11:00'),
        task('Post', '12:00'),
        task('Call', '13:20'),
        task('Walk', '15:00'),
      ],
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      meds: [{ id: 'm', name: 'Iron', times: ['12:00'], freq: 'daily', from: '2026-07-06' }],
    },
  },
  async ({ page, later }) => {
    const said = await noticesOf(page);
    // Compares the whole list in order, so a notice too many, or one said twice, keeps this
    // waiting just as a missing one does.
    const says = (what: string, ...lines: string[]) =>
      until(what, async () => (await said()).join('\n') === lines.join('\n'));

    await page.goto('/app');
    await page.getByRole('button', { name: 'Settings', exact: true }).click();
    await page.locator('[data-pane="reach"]').click();
    const pane = page.locator('#setsheet');
    await pane.getByText('Remind me before a routine').waitFor();
    assert.deepEqual(await barriers(page, '#setsheet'), []);

    // `later` counts in minutes: 09:20 is past 09:15, a quarter of an hour before Dentist.
    await later(20);
    await says('the first comes in time', 'Dentist. At 09:30, in 15m.');
    // Four hours under a closed lid: no timer runs, then one does.
    await page.context().clock.fastForward('04:00:00');
    // It is now about 13:22. Bank, Post and Call have gone by with their reminders, and so has the
    // dose of 12:00, which is the one still worth saying.
    await later(2);
    await says(
      'of all that was missed the dose is said',
      'Dentist. At 09:30, in 15m.',
      'Medication reminder. ',
    );

    await pane.getByRole('button', { name: 'Off' }).first().click();
    await until('the rest has gone', async () => !(await pane.getByText('Remind me before').count()));
    // The list of notices begins anew with the page, which is why it can be compared with an empty
    // one below.
    await page.reload();
    await page.locator('.nowline').waitFor();
    // From about 13:22 to 15:02, past both the reminder for Walk at 14:45 and Walk itself.
    await later(100);
    assert.deepEqual(await said(), []);
  },
);

journey(
  'a session and a calm period keep no appointment away',
  {
    as: 'noa',
    at: '2026-07-06T10:00',
    state: {
      tasks: [task('Essay'), task('Dentist', '11:30')],
      remind: { timed: { leads: [60, 15] } },
      sessPing: 'off',
      transitionWarn: false,
    },
  },
  async ({ page, later }) => {
    const said = await noticesOf(page);
    await page.goto('/app');
    await press(page, 'Start');
    await page.locator('#timer').waitFor();
    // Leads of 60 and 15 minutes before 11:30 fall at 10:30 and 11:15. The steps reach 10:31 and
    // 11:16, a minute after each.
    await later(31);
    await until('the first', async () => (await said()).includes('Dentist. At 11:30, in 1h.'));
    await later(45);
    await until('the second', async () => (await said()).includes('Dentist. At 11:30, in 15m.'));
  },
);
