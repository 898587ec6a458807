// Work comes in from outside: by mail, and with the key that a shortcut or a program has.
import assert from 'node:assert/strict';
import { barriers, type Ground, journey, press, until } from './kit.ts';
import { invitation, plainMail, sendMail } from './mail.ts';

interface Kept {
  timetable: { name: string; date?: string; start: string }[];
  tasks: { name: string; day?: string; at?: unknown }[];
}

/** What the server's copy of the account holds. */
async function kept(ask: Ground['ask']): Promise<string[]> {
  const { data } = await ask<{ data: Kept }>('GET', '/test/state/mira');
  return [
    ...data.timetable.map(({ name, date, start }) => `week: ${name} ${date} ${start}`),
    ...data.tasks.map(({ name, day, at }) =>
      `${name} ${day ?? ''} ${typeof at === 'string' ? at : ''}`.trim(),
    ),
  ];
}

const meeting = (method: string, start: string, more = '') => `BEGIN:VCALENDAR
METHOD:${method}
BEGIN:VEVENT
UID:planning@calendar.example
SUMMARY:Planning round
DTSTART;TZID=Europe/Berlin:${start}
DURATION:PT1H${more}
END:VEVENT
END:VCALENDAR`;

journey(
  'a mailed meeting stands in the week, moves and goes, and a confirmation is one task, with two devices open',
  { as: 'mira', at: '2026-10-13T09:00' },
  async ({ page, another, ask, later, mailPort }) => {
    const { address } = await ask<{ address: { address: string } }>('POST', '/api/inbox/address', {}, 'mira');
    const send = async (mail: string) =>
      assert.match(await sendMail(mailPort, address.address, mail), /^250/, 'the mail is taken');
    const laptop = await another({
      as: 'mira',
      at: '2026-10-13T09:00',
      window: { viewport: { width: 1280, height: 800 } },
    });
    await Promise.all([page.goto('/app'), laptop.goto('/app')]);
    await Promise.all([page, laptop].map((each) => each.locator('.nowline').waitFor()));
    // Whichever of them was opened last is in charge for a moment.
    await later(2);
    const holds = (what: string, wanted: string[]) =>
      until(what, async () => (await kept(ask)).join('|') === wanted.join('|'), 20_000);

    await send(
      invitation(
        'Invitation: Planning round',
        'Please send me your numbers by Friday.',
        meeting('REQUEST', '20261013T140000'),
      ),
    );
    await holds('the meeting is in the week, and its note is no task', [
      'week: Planning round 2026-10-13 14:00',
    ]);
    for (const device of [page, laptop]) {
      await device.locator('nav [data-tab="plan"]').click();
      await device.locator('.dayline').getByRole('button', { name: 'Planning round' }).waitFor();
    }
    await send(
      invitation(
        'Updated: Planning round',
        'It is later now.',
        meeting('REQUEST', '20261013T160000', '\nSEQUENCE:1'),
      ),
    );
    await holds('it has moved', ['week: Planning round 2026-10-13 16:00']);
    await send(
      invitation(
        'Cancelled: Planning round',
        'Sorry!',
        meeting('CANCEL', '20261013T160000', '\nSTATUS:CANCELLED'),
        'CANCEL',
      ),
    );
    await holds('it has gone, and nothing is left', []);

    await send(
      plainMail(
        'Fwd: Your appointment',
        `---------- Forwarded message ---------
From: Practice <hello@practice.example>
Date: Mon, 12 Oct 2026 at 17:12
Subject: Your appointment

Dear Mira,

we confirm your appointment with Dr. Miller on Wednesday, 14 October at 10:30.
Please arrive ten minutes early. If you can't come, call us 24 hours before.

Kind regards
Your practice`,
      ),
    );
    await holds('one task, at its hour', ['Your appointment 2026-10-14 10:30']);
    const asked = await ask<{ items: unknown[] }>('GET', '/api/inbox', undefined, 'mira');
    assert.deepEqual(asked.items, [], 'nothing waits any more');
  },
);

journey(
  'a capture key is made, shown until the pane is left, and adds from anywhere',
  { as: 'mira', at: '2026-10-13T09:00', window: { permissions: ['clipboard-read', 'clipboard-write'] } },
  async ({ page, ask, url, later }) => {
    await page.goto('/app');
    await page.getByRole('button', { name: 'Settings', exact: true }).click();
    await page.locator('[data-pane="anywhere"]').click();
    const make = async (name: string): Promise<string> => {
      await press(page, name);
      const key = page.locator('#capkey');
      await key.waitFor();
      await press(page, 'Copy the key');
      await page.getByText('Copied.').waitFor();
      const copied = await page.evaluate(() => navigator.clipboard.readText());
      assert.equal(await key.innerText(), copied);
      return copied;
    };
    const address = page.getByText(/POST to .*\/api\/v1\/tasks/);
    await page.getByText('Assistants and scripts').click();
    await address.waitFor();
    const first = await make('Make a capture key');
    assert.ok(await address.isVisible(), 'What the key is for stays open beside it');
    assert.deepEqual(await barriers(page, '#setsheet'), []);
    await page.locator('.backbtn').click();
    await page.locator('[data-pane="anywhere"]').click();
    await page.getByText('Key made 13 Oct 2026').waitFor();
    const second = await make('Make a new key');

    const capture = async (key: string, text: string) => {
      const answer = await fetch(`${url}/api/capture`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${key}`, 'Content-Type': 'application/json' },
        body: JSON.stringify({ text }),
      });
      return answer.status;
    };
    assert.equal(await capture(first, 'old'), 401);
    assert.equal(await capture(second, 'call the landlord tomorrow at 15:00'), 200);
    await page.getByText('One thing has come in.').waitFor();
    // It came into a sheet that was open, and the key is still there.
    assert.equal(await page.locator('#capkey').innerText(), second);
    assert.equal(await capture(second, 'delete everything'), 200);
    const both = ['Call the landlord 2026-10-14 15:00', 'delete everything'];
    await until('both are tasks', async () => (await kept(ask)).join() === both.join(), 20_000);

    // The server fails to take the copy that the next one is in: it goes on holding the line, and nothing comes twice.
    const acks = async () =>
      (await ask<{ log: unknown[] }>('GET', '/test/log?path=/api/inbox/ack')).log.length;
    await until('both are let go of', async () => (await acks()) === 2);
    await ask('POST', '/test/fail', { method: 'PUT', path: '/api/state', status: 500, times: 4 });
    assert.equal(await capture(second, 'water the plants'), 200);
    await page.keyboard.press('Escape');
    await page.locator('nav [data-tab="tasks"]').click();
    await page.getByText('Water the plants').first().waitFor();
    assert.deepEqual(await kept(ask), both);
    assert.equal(await acks(), 2);
    await later(6);
    await until('it is let go of', async () => (await acks()) === 3, 20_000);
    assert.deepEqual(await kept(ask), [...both, 'Water the plants']);
  },
);
