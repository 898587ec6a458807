// Notices: said once and in time, one after a sleep, none after a tap in Settings.
import assert from 'node:assert/strict';
import { barriers, journey, noticesOf, until } from './kit.ts';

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
    },
  },
  async ({ page, later }) => {
    const said = await noticesOf(page);
    const says = (what: string, ...lines: string[]) =>
      until(what, async () => (await said()).join('\n') === lines.join('\n'));

    await page.goto('/app');
    await page.getByRole('button', { name: 'Settings', exact: true }).click();
    await page.locator('[data-pane="reach"]').click();
    const pane = page.locator('#setsheet');
    await pane.getByText('Remind me before a routine').waitFor();
    assert.deepEqual(await barriers(page, '#setsheet'), []);

    await later(20);
    await says('the first comes in time', 'Dentist. At 09:30, in 15m.');
    // Four hours under a closed lid: no timer runs, then one does.
    await page.context().clock.fastForward('04:00:00');
    await later(2);
    await says(
      'one of three is said, as it is by now',
      'Dentist. At 09:30, in 15m.',
      'Call. It is time: 13:20.',
    );

    await pane.getByRole('button', { name: 'Off' }).first().click();
    await until('the rest has gone', async () => !(await pane.getByText('Remind me before').count()));
    await page.reload();
    await page.locator('.nowline').waitFor();
    await later(100);
    assert.deepEqual(await said(), []);
  },
);
