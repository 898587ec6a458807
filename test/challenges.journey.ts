// Challenges: joined with a tap, one task for each of their days, and a sum that says nothing of anybody.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, type Ground, journey, press, until } from './kit.ts';

interface Kept {
  tasks: { id: string; name: string; chWin?: string; status: string; spentMin?: number }[];
  log: { mins: number }[];
  coins: number;
}
/**
 * Reads what the page has stored on its device. Before anything is stored this is an empty object
 * without tasks, so windows can't be asked yet.
 */
const kept = (page: Page): Promise<Kept> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}'));
/**
 * The tasks with chWin are the ones the journeys count as put there by a challenge.
 */
const windows = async (page: Page) => (await kept(page)).tasks.filter((task) => task.chWin);

/**
 * No tasks of their own, so what turns up in the list later comes from a challenge.
 */
const CALM = { tasks: [], envMode: 'off', holdSec: 0, onboarded: true };

async function toChallenges(page: Page): Promise<void> {
  await page.locator('nav [data-tab="progress"]').click();
  await press(page, 'Challenges');
}
const publish = (ground: Ground, given: object) =>
  ground.ask<{ id: number }>('POST', '/test/challenges', given);

journey(
  'whoever joins finds one task for each day, from their own midnight on, on every device',
  { as: 'ana', at: '2026-07-06T23:50', state: CALM },
  async (ground) => {
    const { page: ana, another } = ground;
    const phone = await another({ as: 'ana', at: '2026-07-06T23:50' });
    await ana.goto('/app');
    // Title, blurb and names carry markup on purpose: the page has to show it as characters, and
    // the buttons below are found by exactly those characters.
    await publish(ground, {
      title: 'Ten <b>minutes</b> a day',
      blurb: '<img src=x onerror=alert(1)>',
      taskNames: ['One <i>thing</i>', 'Another thing', 'A third thing'],
      need: 2,
      sessionMin: 10,
    });
    await ground.later(1);
    await toChallenges(ana);
    assert.deepEqual(await barriers(ana), []);
    await ana.getByRole('button', { name: /^Ten <b>minutes/ }).click();
    await ana.getByText('Nobody here sees your name').waitFor();
    await press(ana, 'Join');
    await ana.getByRole('heading', { name: 'Starts tomorrow' }).waitFor();
    assert.deepEqual(await windows(ana), []);
    // Back leads from one to all of them, and only then to the screen before.
    await ana.goBack();
    await ana.getByRole('button', { name: /^Ten <b>minutes/ }).click();
    await press(ana, 'Challenges');
    await ana.getByRole('button', { name: /^Ten <b>minutes/ }).waitFor();
    await ana.goBack();
    await ana.locator('#main[data-screen="story"]').waitFor();
    await phone.goto('/app');
    // It is 23:51 by now, so a quarter of an hour leads over midnight to 00:06.
    await ground.later(15);
    for (const page of [ana, phone])
      await until('one task is there', async () => (await windows(page)).length === 1);
    await ana.locator('nav [data-tab="now"]').click();
    await ana.getByText('One <i>thing</i>').first().waitFor();
    await ground.later(2);
    // Two devices of one person have both seen midnight pass; the day must still have one task,
    // not one from each.
    for (const page of [ana, phone]) assert.equal((await windows(page)).length, 1);
  },
);

journey(
  'work that was begun before midnight completes its day, and a day that went by takes nothing',
  { as: 'ana', at: '2026-07-06T23:30', state: CALM },
  async (ground) => {
    const { page: ana } = ground;
    // This is midnight at the start of 6 July in Berlin, two hours ahead of UTC. At 23:30 the
    // first day thus has half an hour left.
    const start = '2026-07-05T22:00:00Z';
    await publish(ground, {
      title: 'Two days',
      taskNames: ['First day', 'Second day'],
      startsAt: start,
      sessionMin: 25,
    });
    await ana.goto('/app');
    await ground.later(1);
    await toChallenges(ana);
    await ana.getByRole('button', { name: /^Two days/ }).click();
    await press(ana, 'Join');
    await ana.getByText('In. One task added').waitFor();
    assert.deepEqual(await barriers(ana), []);
    await press(ana, 'Start: First day');
    await ana.locator('#timer').waitFor();
    // From 23:31 to 00:03: the 25 minutes are over before midnight, but the sitting is ended after
    // it.
    await ground.later(32);
    // Midnight came, and covered nothing.
    assert.equal(await ana.locator('#chmsheet').count(), 0);
    await ana
      .getByRole('button', { name: /^Finish|^End session|^Done/ })
      .first()
      .click();
    await until('the sitting is in the record', async () => (await kept(ana)).log.length === 1);
    await ground.later(1);
    await press(ana, 'Stop for now');
    await ground.later(1);
    assert.equal(await ana.locator('#chmsheet').count(), 0);
    await until('the second day is there', async () =>
      (await windows(ana)).some(({ name, status }) => name === 'Second day' && status === 'queued'),
    );
    const { coins } = await kept(ana);
    // Server and page have clocks of their own, so both are set on by a day. With one of them left
    // behind they would disagree about which day it is.
    await ground.ask('POST', '/test/clock', { add: 24 * 60 * 60_000 });
    await ana.clock.fastForward(24 * 60 * 60_000);
    await ground.later(2);
    await press(ana, 'Keep going');
    // The second day went by undone and its task went with it; the completed one stays.
    assert.deepEqual(
      (await windows(ana)).map(({ name }) => name),
      ['First day'],
    );
    // Compared with the coins from before the missed day, which may not cost any.
    assert.ok((await kept(ana)).coins >= coins);
  },
);

journey(
  'two strangers read what they have done together, and nothing of one another',
  { as: 'ana', at: '2026-07-06T10:00', state: CALM },
  async (ground) => {
    const { page: ana, another } = ground;
    const bo = await another({ as: 'bo_the_other', at: '2026-07-06T10:00', state: CALM });
    const { id } = await publish(ground, { title: 'Minutes', pace: 'target', quota: 60, reward: 30 });
    const heard: string[] = [];
    ana.on('response', async (answer) => {
      // An answer whose body can't be read counts as an empty text instead of failing the journey.
      if (answer.url().includes('/api/')) heard.push(await answer.text().catch(() => ''));
    });
    // Time passes for both on each turn, so ana, who begins first, has sat about a minute longer
    // in the end.
    for (const page of [ana, bo]) {
      await page.goto('/app');
      await ground.later(1);
      await toChallenges(page);
      await page.getByRole('button', { name: /^Minutes/ }).click();
      await press(page, 'Join');
      await page.getByText('You are in.').waitFor();
      await page.locator('nav [data-tab="now"]').click();
      await press(page, 'Sail now');
      await page.locator('#timer').waitFor();
    }
    await ground.later(25);
    for (const page of [ana, bo]) {
      await page
        .getByRole('button', { name: /^Finish|^End session|^Done/ })
        .first()
        .click();
      await until('the sitting is in the record', async () => (await kept(page)).log.length === 1);
      // The last argument is who asks, as myScore belongs to the one asking. A challenge that
      // isn't listed counts as 0, and the waiting goes on.
      await until('the server has the score', async () => {
        const { challenges } = await ground.ask<{ challenges: { id: number; myScore: number }[] }>(
          'GET',
          '/api/challenges',
          undefined,
          page === ana ? 'ana' : 'bo_the_other',
        );
        return (challenges.find((each) => each.id === id)?.myScore ?? 0) >= 25;
      });
    }
    await ground.later(1);
    for (const page of [ana, bo]) {
      await page.locator('nav [data-tab="progress"]').click();
      await press(page, 'All challenges');
      await page.getByRole('button', { name: /^Minutes/ }).click();
      // About 26 and 25 minutes make 51, or 0.85 hours, which may be shown as 0.8 or 0.9.
      await page.getByText(/^2 people, 0\.[89]h of focus between you\.$/).waitFor();
    }
    // More than five answers must have been heard, or an empty list would pass as silence.
    assert.ok(heard.length > 5 && !heard.some((text) => text.includes('bo_the_other')));
  },
);
