// What comes up by itself after days away: sittings that are still open, and what was finished and wants revising.
import assert from 'node:assert/strict';
import { barriers, journey, pressHere, task, until } from './kit.ts';

// The reading was finished on 3 May and the book is to be revised after 7, so 3 + 7 gives 10 May,
// the date on which both devices open. Move one of these dates and the revision no longer falls on
// the day that is checked.
journey(
  'two days away end in one question, and a finished book in one revision, though phone and laptop open together',
  {
    as: 'ada',
    at: '2026-05-08T09:00',
    state: {
      books: [{ id: 'b', name: 'Tides', pages: 40, added: 1, revision: { after: 7 } }],
      tasks: [
        task('read', 'Tides', {
          status: 'done',
          book: 'b',
          pages: 40,
          doneAt: Date.parse('2026-05-03T08:00Z'),
        }),
      ],
    },
  },
  async ({ page: friday, another, ask }) => {
    type Kept = { goals: { id: string }[]; tasks: { goalId?: string; day?: string }[] };
    const kept = async () => (await ask<{ data: Kept }>('GET', '/api/state', undefined, 'ada')).data;
    await friday.goto('/app');
    await friday.locator('nav [data-tab="plan"]').click();
    await friday.locator('.goalsregion [data-click="openGoalSheet"]').click();
    await friday.locator('#goalText').fill('Two hours of study every day');
    await friday.locator('#goalGo').click();
    // The first device is closed right after this, so the goal has to be on the server by then, or
    // the other two could not get it.
    await until('the server holds the goal', async () => (await kept()).goals.length, 20_000);
    await friday.context().close();

    const at = '2026-05-10T09:00';
    const [phone, laptop] = [await another({ as: 'ada', at }), await another({ as: 'ada', at })];
    await Promise.all([phone.goto('/app'), laptop.goto('/app')]);
    // Gives the first device that shows the question, phone before laptop, or null, which keeps
    // the wait below going.
    const asked = async () => {
      for (const page of [phone, laptop]) if (await page.locator('#carrysheet').isVisible()) return page;
      return null;
    };
    await until('somebody is asked', asked, 30_000);
    const page = (await asked()) ?? phone;
    assert.equal(await page.locator('#carrysheet li').count(), 2);
    assert.deepEqual(await barriers(page, '#carrysheet'), []);
    // The other device may have come to be in charge meanwhile.
    await pressHere(page, 'Do them today as well', page.getByText('They are on today now.'));

    // Nobody is asked a second time.
    for (const one of [phone, laptop]) await one.locator('#carrysheet').waitFor({ state: 'detached' });

    // The finished reading task carries no goalId, so it is not among those counted below.
    const ofToday = ({ tasks }: Kept) => tasks.filter(({ goalId, day }) => goalId && day === '2026-05-10');
    // Two that were taken over, today's own, and the revision.
    await until('all of it is on today', async () => ofToday(await kept()).length === 4, 20_000);
    // The whole list is compared, so a second revision made by the other device would fail here,
    // whatever followed the prefix in its id.
    const revisions = (await kept()).goals.filter(({ id }) => id.startsWith('rev-'));
    assert.deepEqual(
      revisions.map(({ id }) => id),
      ['rev-book-b-1'],
    );
  },
);
