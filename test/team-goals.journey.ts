// A goal that hangs on several people: one's own part is planned, and the others' is asked about on its day.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, press, pressHere, until } from './kit.ts';

/**
 * Only the fields that this journey reads are described. The marks with a question mark may be
 * missing in the stored data, and the code below allows for that.
 */
interface Kept {
  goals: { name: string; milestones: { name: string; done?: boolean; status?: string }[] }[];
  tasks: { name: string; day?: string; len?: number; checkin?: boolean; status: string }[];
  coins: number;
}
/**
 * With nothing stored this gives an empty object in spite of its type, so a reader that may come
 * too early has to allow for missing lists.
 */
const kept = (page: Page): Promise<Kept> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}'));
/** A device that is new to the account holds nothing before it has come. */
const check = async (page: Page) => (await kept(page)).tasks?.find((task) => task.checkin);

journey(
  'a goal with others plans one part and asks about the rest',
  { as: 'ana', at: '2026-07-06T09:00', state: { tasks: [], envMode: 'off', onboarded: true } },
  async (ground) => {
    const { page: ana, another } = ground;
    await ana.goto('/app');
    // Each answer of the engine is held back for 700 ms. That leaves time for the second press of
    // the double click to fall while the first is still being worked on.
    await ana.route('**/api/engine', async (route) => {
      await new Promise((done) => setTimeout(done, 700));
      await route.continue();
    });
    await press(ana, 'Add something');
    await ana.getByRole('button', { name: /^One thing, several people/ }).click();
    await ground.later(1);
    const sheet = ana.locator('#tgsheet');
    await sheet.waitFor();
    await press(ana, 'Create it');
    await ana.getByText('Say what the team is trying to do first.').waitFor();
    // The goal and the other person's name contain markup on purpose. Further down the name is
    // looked for with its tags as plain text.
    await ana.getByLabel('What is the team trying to do?').fill('Launch <b>it</b>');
    await press(ana, 'Create it');
    await ana.getByText('Say at least one thing').waitFor();
    await ana.getByLabel('Their name').fill('Bo <i>B</i>');
    await ana.getByLabel('What they will deliver').fill('Design');
    await ana.getByLabel('What you will deliver').fill('API draft');
    await ana.getByLabel('By', { exact: true }).first().fill('2026-07-10');
    await press(ana, '6h');
    await press(ana, 'Create it');
    await ana.getByText('Each of them needs a date.').waitFor();
    await ana.getByLabel('By', { exact: true }).last().fill('2026-07-09');
    // A refused attempt must not cost what was already written in the form.
    assert.equal(await ana.getByLabel('What you will deliver').inputValue(), 'API draft');
    assert.deepEqual(await barriers(ana, '#overlays'), []);
    // Two quick presses must still make one goal, which the count of goals checks below.
    await ana.locator('#tggo').dblclick();
    await until('the goal is there', async () => (await kept(ana)).goals.length > 0, 15_000);
    await ground.later(1);
    const { goals, tasks } = await kept(ana);
    assert.equal(goals.length, 1);
    const own = tasks.filter((task) => !task.checkin);
    // The task that asks about the other person is left out, since only one's own work adds up to
    // 400. A task without a length counts as nothing.
    assert.equal(
      own.reduce((sum, { len = 0 }) => sum + len, 0),
      400,
    );
    // The last two characters of the date are the day. The eight pieces begin today, on the 6th,
    // and none lies after the 9th, the date given for one's own part.
    const days = own.map(({ day }) => day?.slice(-2)).sort();
    assert.deepEqual(days, ['06', '07', '08', '09', '09', '09', '09', '09']);
    await ana.locator('nav [data-tab="plan"]').click();
    await ana.getByText('Bo <i>B</i>: Design').waitFor();

    // The server and the page each have their own clock, so both are moved by four days. That
    // makes it 10 July, the date of the other person's part.
    await ground.ask('POST', '/test/clock', { add: 4 * 24 * 60 * 60_000 });
    await ana.clock.fastForward(4 * 24 * 60 * 60_000);
    // The delay is no longer needed, and a request that is still being held must not end the
    // journey with an error.
    await ana.unrouteAll({ behavior: 'ignoreErrors' });
    await ana.goto('/app');
    await ground.later(1);
    await ana.locator('nav [data-tab="plan"]').click();
    // Ticked like any work, it asks instead.
    await ana
      .getByRole('button', {
        name: /^Mark .*Check whether Bo <i>B<.i> has finished design|^Check whether.*done/,
      })
      .first()
      .click();
    await ana.getByRole('heading', { name: 'Has it arrived?' }).waitFor();
    await press(ana, 'Not yet');
    // "Not yet" on 10 July moves the question two days on, to the 12th.
    await until('it comes back on Sunday', async () => (await check(ana))?.day === '2026-07-12');
    await ground.later(1);
    const phone = await another({ as: 'ana', at: '2026-07-10T09:05' });
    await phone.goto('/app');
    await until('the phone knows', async () => (await check(phone))?.day === '2026-07-12');
    // The coins are noted before the answer, because saying that somebody else's part has arrived
    // must not pay anything.
    const { coins } = await kept(phone);
    await phone.locator('nav [data-tab="plan"]').click();
    const yes = phone.getByRole('button', { name: 'Yes, it is here' });
    await pressHere(phone, 'Ask Bo <i>B</i> about Design', yes);
    await yes.click();
    await until('that part is in', async () =>
      (await kept(phone)).goals[0]?.milestones.some(({ name, done }) => name === 'Design' && done),
    );
    assert.equal((await kept(phone)).coins, coins);
  },
);
