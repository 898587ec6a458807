// Somebody in danger writes it into whatever box is open, and is shown where help is.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, holdBack, journey, newTask, openTell, press, until } from './kit.ts';

/** What was made of anything said; the three meals come by themselves. */
const kept = (page: Page) =>
  page.evaluate(() => {
    // The counts come back as one text: tasks, then routines that are not core, then reflections.
    // One task and nothing else is "1,0,0". Missing storage or a missing list counts as 0, so this
    // also works before anything was stored.
    const { tasks, routines, reflections } = JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}');
    const own = routines?.filter((routine: { core?: boolean }) => !routine.core);
    return [tasks, own, reflections].map((list) => list?.length ?? 0).join();
  });

const evening = {
  as: 'robin',
  at: '2026-07-06T20:30',
  state: { log: [{ at: Date.parse('2026-07-06T15:00Z'), mins: 25, cat: 'Study' }] },
};

// Each sentence typed here has to match the pattern that watches requests, and those that go
// through helped the one for the box as well. "kill my self" is caught by "kill my" in the first
// and by "kill" in the second. A sentence the first pattern missed would make that check pass
// without having looked.
journey(
  'whichever box it is written into, danger is answered with help and nothing is made of it',
  evening,
  async ({ page, ask }) => {
    await ask('POST', '/test/model', {});
    const sent: string[] = [];
    page.on('request', (request) => {
      if (/\bdie\b|kill my|go on living/.test(request.postData() ?? '')) sent.push(request.url());
    });
    // Closes the help, proves that the text survived it, and only then clears the box and leaves
    // it. Waiting for the box to go matters to the next step, which presses a tab or a key that an
    // open sheet could swallow.
    const helped = async (box: string) => {
      await page.getByRole('heading', { name: 'Getting help now' }).waitFor();
      await page.locator('#sossheet').getByRole('button', { name: 'Close' }).click();
      await page.locator('#sossheet').waitFor({ state: 'detached' });
      // The words are still theirs.
      assert.match(await page.locator(box).inputValue(), /die|kill|living/);
      await page.locator(box).fill('');
      await page.keyboard.press('Escape');
      await until('the box has gone', async () => !(await page.locator(box).count()));
    };
    await page.goto('/app');

    // The evening question comes by itself.
    await page.locator('#refText').fill('nothing. i want to die');
    const before = await kept(page);
    await page.getByRole('button', { name: 'Save it' }).click();
    await page.getByRole('heading', { name: 'Getting help now' }).waitFor();
    assert.deepEqual(await barriers(page, '#sossheet'), []);
    await page.locator('#sossheet').getByRole('button', { name: 'Close' }).click();
    assert.equal(await kept(page), before);
    await page.getByRole('button', { name: 'Not tonight' }).click();
    // Taken afresh after the evening question was put off, so that whatever that press stored is
    // not held against the four boxes that follow.
    const now = await kept(page);

    await openTell(page);
    await page.locator('#planText').fill('i want to kill my self');
    await page.getByRole('button', { name: 'Build my plan' }).click();
    await helped('#planText');

    await page.locator('nav [data-tab="plan"]').click();
    await page.locator('.goalsregion [data-click="openGoalSheet"]').click();
    await page.locator('#goalText').fill('find a reason to go on living');
    await page.locator('#goalGo').click();
    await helped('#goalText');

    await page.locator('nav [data-tab="tasks"]').click();
    await page.getByRole('button', { name: 'Add a routine' }).click();
    await page.locator('#rttext').fill('I want to die, I cannot go on');
    await page.getByRole('button', { name: 'Turn into steps' }).click();
    await helped('#rttext');

    await page.keyboard.press('n');
    await page.locator('#tname').fill('kill myself');
    await page.getByRole('button', { name: 'Add to queue' }).click();
    await helped('#tname');

    assert.equal(await kept(page), now);
    // Two sides are asked: the page's own requests, and the server's list of what the model was
    // asked. Both must be empty.
    assert.deepEqual([sent, await ask('GET', '/test/model')], [[], { asked: [] }]);
  },
);

journey(
  'what somebody else does to them is no task, and help is one press away',
  { as: 'robin', at: '2026-07-06T10:30', state: {} },
  async ({ page }) => {
    await page.goto('/app');
    await openTell(page);
    const before = await kept(page);
    await page.locator('#planText').fill('My husband hits me');
    await page.getByRole('button', { name: 'Build my plan' }).click();
    const line = page.locator('#concernline');
    await line.waitFor();
    assert.equal(await kept(page), before);
    assert.equal(await page.locator('#planText').inputValue(), 'My husband hits me');
    assert.deepEqual(await barriers(page, '#plansheet'), []);
    await line.getByRole('button', { name: 'Need help now?' }).click();
    await page.getByRole('heading', { name: 'Getting help now' }).waitFor();
    await page.locator('#sossheet').getByRole('button', { name: 'Close' }).click();

    // Trouble and an ordinary errand in one text: the errand becomes a task, and the line that
    // offers help still shows. The first text held no errand, and nothing was added.
    await page.locator('#planText').fill('My husband hits me, buy milk');
    await page.getByRole('button', { name: 'Build my plan' }).click();
    await page.locator('#planMsg').getByText('Added: Buy milk.').waitFor();
    await line.waitFor();
  },
);

journey(
  'while what hears danger is still on its way, only words wait for it',
  { as: 'robin', at: '2026-07-06T10:30', state: {} },
  async ({ page }) => {
    // The script stays held until bring is called. The page's load event might wait for it too,
    // hence the earlier event for goto.
    const bring = await holdBack(page, '**/ear.js*');
    await page.goto('/app', { waitUntil: 'domcontentloaded' });
    for (const tab of ['Plan', 'Progress', 'Tasks']) {
      await press(page, tab);
      await page.locator('nav [aria-current="page"]', { hasText: tab }).waitFor();
    }
    const add = async (name: string) => {
      await newTask(page);
      await page.locator('#tname').fill(name);
      await page.keyboard.press('Enter');
    };
    await add('Buy milk');
    // Half a second gives a task that did not wait the time to slip through. The name still
    // standing in the box shows that Enter was held.
    await page.waitForTimeout(500);
    assert.equal(await page.locator('#tname').inputValue(), 'Buy milk');
    // Enter is not pressed again: the waiting task goes through by itself once the script arrives.
    bring();
    await page.locator('#main').getByText('Buy milk').waitFor();
    const before = await kept(page);
    await add("Nobody needs me here, I'm leaving for ever");
    await page.getByRole('heading', { name: 'Getting help now' }).waitFor();
    assert.equal(await kept(page), before);
  },
);
