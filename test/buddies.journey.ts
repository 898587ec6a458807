// Two people who begin, pause and end a session together, each on their own device.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, type Ground, journey, until } from './kit.ts';

/**
 * The parts of the stored state that these journeys compare. Further fields, such as a task's
 * dueAt or link, are reached by a cast or a check where they are needed.
 */
interface Kept {
  log: { mins: number; start?: number }[];
  feed: { nm: string; mins: number }[];
  memory: { focusMin: number; sessions: number };
  earned: number;
  tasks: { name: string; voyage?: boolean }[];
}
/**
 * Read from the page's own storage, so it tells what this one device holds. What the server holds
 * is asked for through ask.
 */
const kept = (page: Page): Promise<Kept> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}'));

/**
 * The first match is taken, since a name may fit several buttons. Where that could be the wrong
 * one, the journeys search inside a sheet or region instead.
 */
const press = (page: Page, name: string | RegExp) => button(page, name).first().click();
/**
 * Waits for the message and fails if it doesn't come. The text may be just a part of what is
 * shown.
 */
const toast = (page: Page, text: string) => page.locator('#toast.show', { hasText: text }).waitFor();
const clock = (page: Page) => page.locator('#timer').innerText();
/** The pages' own time goes on while a busy machine takes its own: a minute more is none too many. */
const near = (found: number | undefined, wanted: number) =>
  assert.ok(found === wanted || found === wanted + 1, `${found} minutes instead of ${wanted}`);
async function shows(wanted: number, ...pages: Page[]): Promise<void> {
  // Compares the minutes before the colon, for one page after the other. These clocks count up:
  // ten minutes after the start they show 10.
  for (const page of pages) near(Number((await clock(page)).split(':')[0]), wanted);
}

const AT = '2026-07-06T09:00';
/**
 * Every device in these journeys starts from this, so their clocks agree at first. The hold of 15
 * seconds belongs together with the time that pause lets go by.
 */
const START = { at: AT, state: { tasks: [], envMode: 'off', holdSec: 15 } };

/** Holds the pause button with the mouse until it takes. */
async function pause(page: Page): Promise<void> {
  await page.locator('#pausebtn').click();
  await page.locator('#holdbtn').hover();
  await page.mouse.down();
  // Half a second more than holdSec, so the hold is complete before the button is let go. A longer
  // holdSec would need a longer wait here.
  await page.clock.runFor(15_500);
  await page.mouse.up();
}

/** Both are there, and know each other. */
async function pair(ground: Ground): Promise<[ana: Page, bo: Page]> {
  const { page: ana, ask, another } = ground;
  const bo = await another({ as: 'bo_1', ...START });
  // Each asks for the other, so neither has to accept on the screen. This is done before the pages
  // open, and they start with the link in place.
  await ask('POST', '/api/buddies/invite', { username: 'bo_1' }, 'ana');
  await ask('POST', '/api/buddies/invite', { username: 'ana' }, 'bo_1');
  await Promise.all([ana.goto('/app'), bo.goto('/app')]);
  return [ana, bo];
}

/**
 * Needs a pair that is linked and has the application open. Ana proposes and bo_1 agrees; it
 * returns once both clocks are on the screen, so time moved on afterwards counts for both.
 */
async function sail(ana: Page, bo: Page): Promise<void> {
  await press(ana, 'Sail now with someone');
  await press(ana, 'bo_1');
  await press(ana, 'Ask them to sail now');
  await bo.getByRole('button', { name: /^ana suggested Sail now/ }).click();
  await press(bo, 'Yes');
  await Promise.all([ana, bo].map((page) => page.locator('#timer').waitFor()));
}

// Both begin as strangers here, without pair, because the way to a link is what is tried: a name
// that can't be one, a name without an account, then the right one, and at the end a report that
// cuts the link.
journey('somebody is found by their name, and says yes or no', { as: 'ana', ...START }, async (ground) => {
  const { page: ana, another } = ground;
  const bo = await another({ as: 'bo_1', ...START });
  await Promise.all([ana.goto('/app'), bo.goto('/app')]);
  await press(ana, 'Sail now with someone');
  await toast(ana, 'Nobody linked');
  await press(ana, 'Settings');
  await ana.locator('[data-pane="reach"]').click();
  const name = ana.getByLabel('Link with someone');
  // The first is refused for its form, the second has a proper form but no account. Each has an
  // answer of its own.
  for (const [typed, says] of [
    ['<b>bo</b>', 'Check the username.'],
    ['nobody_here', 'No account with that username.'],
  ] as const) {
    await name.fill(typed);
    await ana.keyboard.press('Enter');
    await ana.locator('#budsay', { hasText: says }).waitFor();
  }
  assert.deepEqual(await barriers(ana, '#overlays'), []);
  // Spaces around the name and capitals in it must still find bo_1.
  await name.fill(' BO_1 ');
  await press(ana, 'Ask');
  await ana.getByText('Asked, not answered').waitFor();
  await until('the field is empty', async () => !(await name.inputValue()));

  await bo.getByRole('button', { name: /^ana wants to link with you/ }).click();
  await press(bo, 'Accept');
  await toast(bo, 'Linked');
  // Ana's page has to learn of the yes by itself; nothing is pressed or loaded there.
  await ana.getByRole('button', { name: 'Unlink' }).waitFor();

  // One press, and they are out of each other's sight.
  await press(ana, 'Report bo_1');
  await ana.getByRole('radio', { name: 'Harassment or threats' }).click();
  assert.deepEqual(await barriers(ana, '#repsheet'), []);
  await press(ana, 'Report and block');
  await toast(ana, 'bo_1 was reported and is blocked.');
  await ana.getByRole('button', { name: 'Unblock' }).waitFor();
  // Asked of the server in bo_1's name. The block was made by ana alone, and it has to empty the
  // other's list too.
  await until('the other has nobody left', async () => {
    const { buddies } = await ground.ask<{ buddies: unknown[] }>('GET', '/api/buddies', undefined, 'bo_1');
    return !buddies.length;
  });
});

journey(
  'two people begin, pause and end together, and each is paid once',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    await sail(ana, bo);
    await toast(bo, 'Everyone is in. Sailing.');
    await ground.later(10);
    await shows(10, ana, bo);

    await press(ana, 'Name this voyage');
    // The name holds markup, and the heading on the other device must show those very characters.
    await ana.locator('#vnname').fill('Tax <i>return</i>');
    await ana.keyboard.press('Enter');
    await bo.getByRole('heading', { name: 'Tax <i>return</i>' }).waitFor();

    await pause(ana);
    await toast(bo, 'ana paused the voyage.');
    await bo.locator('#resumebtn').waitFor();
    // Five minutes pass while it is paused. Both clocks must still show 10 after them, although
    // the other person made the pause.
    await ground.later(5);
    await shows(10, ana, bo);
    // Either may resume, not just the one who paused, and the other's sitting has to run again
    // with it.
    await press(bo, 'Resume task');
    await ana.locator('#pausebtn').waitFor();
    await ground.later(20);
    // 10 minutes before the pause and 20 after it. The five in between would make 35 and fail.
    await shows(30, ana, bo);

    await press(bo, /^Finish|^End session/);
    await ana.locator('#sessroot').waitFor({ state: 'detached' });
    await toast(ana, 'bo_1 finished the voyage, so it ended for both of you.');
    // Only bo_1 pressed the button, yet both must have the session in their own record, once and
    // under the name that ana gave it.
    for (const page of [ana, bo]) {
      await until('it is in the record', async () => (await kept(page)).log.length === 1);
      const { log, feed, memory } = await kept(page);
      near(log[0]?.mins, 30);
      assert.deepEqual([feed.map(({ nm }) => nm), memory.sessions], [['Tax <i>return</i>'], 1]);
    }
    // Neither a later look nor a new page begins it again.
    const { earned } = await kept(ana);
    await ana.reload();
    await ground.later(3);
    assert.equal(await ana.locator('#sessroot').count(), 0);
    assert.deepEqual([(await kept(ana)).log.length, (await kept(ana)).earned], [1, earned]);
  },
);

// One person's page is closed after 10 minutes, and the voyage is ended at 25 by the other. The
// return two hours later has to bring the whole 25 minutes, neither the 10 that were seen nor the
// time away.
journey(
  'who closes the page on the way is credited with what was sailed',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    await sail(ana, bo);
    await ground.later(10);
    await bo.close();
    await ground.later(15);
    await shows(25, ana);
    await press(ana, /^Finish|^End session/);
    await ana.locator('#sessroot').waitFor({ state: 'detached' });
    await ground.later(120);
    // The second window is bo_1's. A new page in it has the same storage as the one that was
    // closed, like a person coming back on the same device.
    const again = (await ground.windows[1]?.newPage()) as Page;
    await again.goto('/app');
    await toast(again, 'ana finished the voyage, so it ended for both of you.');
    const { log, memory, tasks } = await kept(again);
    near(log[0]?.mins, 25);
    // One record, one session, and no task left behind by the voyage.
    assert.deepEqual([log.length, memory.sessions, tasks.length], [1, 1, 0]);
  },
);

// Three devices and two people: ana's phone and laptop must act as one member, and what is done on
// either has to reach the rest.
journey(
  'on two devices of one person a voyage is one session, paid once',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    const laptop = await ground.another({ as: 'ana', ...START });
    await laptop.goto('/app');
    await sail(ana, bo);
    // Nothing was pressed on the laptop. The voyage has to start there because the same person
    // joined it elsewhere.
    await laptop.locator('#timer').waitFor();
    await ground.later(10);
    // Paused on one of ana's devices and resumed on the other, so neither may be taken for the one
    // in charge.
    await pause(laptop);
    await toast(bo, 'ana paused the voyage.');
    await ana.locator('#resumebtn').waitFor();
    await press(ana, 'Resume task');
    for (const page of [laptop, bo]) await page.locator('#pausebtn').waitFor();
    await ground.later(15);
    await press(bo, /^Finish|^End session/);
    for (const page of [ana, laptop]) await page.locator('#sessroot').waitFor({ state: 'detached' });
    await ground.later(2);
    // Both devices write a record of the same session, and they have to settle on one with equal
    // earnings. That takes a way through the server, hence the longer limit.
    await until(
      'both hold the same record',
      async () => {
        const [x, y] = [await kept(ana), await kept(laptop)];
        return x.log.length === 1 && y.log.length === 1 && x.earned === y.earned;
      },
      15_000,
    );
    const { log, memory } = await kept(laptop);
    // 10 and 15 minutes make 25. Had both devices been counted, the focus minutes would be 50 and
    // the sessions 2.
    near(log[0]?.mins, 25);
    near(memory.focusMin, 25);
    assert.equal(memory.sessions, 1);
  },
);

journey(
  'a friend ends it while the phone sails on without a network: its minutes count on all devices, once',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    const laptop = await ground.another({ as: 'ana', ...START });
    // Its clock is three minutes slow.
    await laptop.clock.setSystemTime((await laptop.evaluate(() => Date.now())) - 180_000);
    await laptop.goto('/app');
    await sail(ana, bo);
    await laptop.locator('#timer').waitFor();
    await ground.later(2);
    await shows(2, ana, laptop);
    // Cut off before bo_1 ends it, so this device can't hear of the end and sails on.
    await ana.context().setOffline(true);
    await press(bo, /^Finish|^End session/);
    await laptop.locator('#sessroot').waitFor({ state: 'detached' });
    // The laptop heard of the end and first writes down the 2 minutes that had passed.
    near((await kept(laptop)).log[0]?.mins, 2);
    await ground.later(20);
    await shows(22, ana);
    // Only now does this device hear of the end. What it sailed alone comes along: 2 and 20
    // minutes, 22 in all.
    await ana.context().setOffline(false);
    await ana.locator('#sessroot').waitFor({ state: 'detached' });
    for (const page of [ana, laptop]) {
      // The 22 take the place of the laptop's 2 and aren't added to them: 24 focus minutes beside
      // a log entry of 22 would fail the comparison below.
      await until('all of it is in the record', async () => (await kept(page)).memory.focusMin >= 22);
      const { log, memory } = await kept(page);
      near(log[0]?.mins, 22);
      assert.deepEqual([log.length, memory.focusMin, memory.sessions], [1, log[0]?.mins, 1]);
    }
    assert.equal((await kept(ana)).earned, (await kept(laptop)).earned);
  },
);

// The proposal goes back and forth: ana names a time, bo_1 moves it twice, ana agrees, and bo_1
// calls it off. At each turn the other page has to show the news without a reload.
journey(
  'dinner is proposed for a time that suits both, and stands in both days',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    await ana.locator('nav [data-tab=plan]').click();
    await press(ana, 'Plan something together');
    // Without a person chosen there is nobody to plan with, so the next step stays shut.
    assert.ok(await button(ana, 'Say what it is').isDisabled());
    await press(ana, 'bo_1');
    await press(ana, 'Say what it is');
    // Pressed with nothing written yet: it has to say what is missing and stay where it is.
    await press(ana, 'Check it over');
    await toast(ana, 'Say what to do');
    // The day, the hour and the length are all read out of one line. The clock stands at Monday, 6
    // July 2026, so Thursday is the 9th.
    await ana.locator('#bptext').fill('pizza <b>thursday</b> at 7pm, an hour');
    await press(ana, 'Check it over');
    await ana.getByRole('heading', { name: 'Thursday at 19:00' }).waitFor();
    assert.deepEqual(await barriers(ana, '#overlays'), []);
    await press(ana, 'Propose it');
    await toast(ana, 'Suggested.');

    await bo.getByRole('button', { name: /^ana suggested/ }).click();
    await press(bo, 'Another time');
    await bo.locator('#rsat').fill('2026-07-10T20:00');
    await press(bo, 'Suggest it');
    await ana.getByText('bo_1 moved it').waitFor();
    assert.deepEqual(await barriers(ana, '.togregion'), []);
    // A yes that can't get there is said to be none, and doesn't go by itself later.
    await ana.context().setOffline(true);
    await press(ana, 'Yes');
    await toast(ana, 'Could not reach Tolvek');
    await ana.context().setOffline(false);
    // The yes that failed didn't count, so the time is still open, and bo_1 can move it once more.
    await press(bo, 'Move it');
    await bo.locator('#rsat').fill('2026-07-10T20:30');
    await press(bo, 'Suggest it');
    await toast(bo, 'Rescheduled');
    await ana.getByText('Friday at 20:30').first().waitFor();
    // Had the earlier yes gone out with the connection back, this one would have nothing left to
    // answer.
    await press(ana, 'Yes');
    await toast(ana, 'Agreed. It is in both calendars.');
    for (const page of [ana, bo]) {
      await until('it is in the day', async () => (await kept(page)).tasks.length === 1);
      const [task] = (await kept(page)).tasks as { dueAt?: string }[];
      // The task holds the last time that was agreed on, 20:30, not the 19:00 or 20:00 from
      // before.
      assert.equal(task?.dueAt, '2026-07-10T20:30');
    }
    await press(bo, 'Call it off');
    // The first press opens a sheet whose own button has the same name. It is looked up inside
    // that sheet, or the first match could be the one behind it.
    await bo.locator('#rmpsheet').getByRole('button', { name: 'Call it off' }).click();
    await ana.getByText('bo_1 called this off.').waitFor();
    await until('it is out of the day', async () => !(await kept(ana)).tasks.length);
  },
);

journey(
  'a time has to be one to come, one press proposes once, and a block ends all of it',
  { as: 'ana', ...START },
  async (ground) => {
    const [ana, bo] = await pair(ground);
    const { ask } = ground;
    // Asks the server what plans a person has, whatever their page shows at the moment.
    const plansOf = async (who: string) =>
      (await ask<{ plans: { id: number; title: string }[] }>('GET', '/api/plans', undefined, who)).plans;
    await ana.locator('nav [data-tab=plan]').click();
    await press(ana, 'Plan something together');
    await press(ana, 'bo_1');
    await press(ana, 'Say what it is');
    // A suggestion that is ready to press. It names no hour, so the next step has to ask when both
    // are free and offer times to pick.
    await press(ana, 'coffee sometime this week');
    await press(ana, 'Check it over');
    await ana.getByText('When are you all free?').waitFor();
    assert.ok(await ana.locator('#bpsheet .togpick').count());
    await press(ana, 'Change what it is');
    await ana.locator('#bptext').fill('coffee');
    await press(ana, 'Check it over');
    await press(ana, 'Choose a different time myself');
    // The clock stands at 09:00 on 6 July 2026: the first time is an hour before that, the second
    // well over a year after it.
    for (const [at, said] of [
      ['2026-07-06T08:00', 'That time has passed.'],
      ['2028-01-01T10:00', 'That is more than a year away.'],
    ] as const) {
      await ana.locator('#bpat').fill(at);
      await press(ana, 'Check that');
      await toast(ana, said);
    }
    await ana.locator('#bpat').fill('2026-07-06T18:00');
    await press(ana, 'Check that');
    // Both clicks happen in one go inside the page, before an answer from the server could come
    // between them. One plan must come of it, which the empty rest below proves.
    await button(ana, 'Propose it').evaluate((it: HTMLElement) => [it.click(), it.click()]);
    await toast(ana, 'Suggested.');
    const [plan, ...more] = await plansOf('bo_1');
    assert.deepEqual(more, []);

    await bo.getByRole('button', { name: /^ana suggested/ }).click();
    await press(bo, 'Yes');
    await until('it is in the day', async () => (await kept(ana)).tasks.length === 1);
    await ana.locator('nav [data-tab=plan]').click();
    await ana
      .getByRole('button', { name: /coffee/i })
      .first()
      .click();
    // The task leaves the day at once and comes back with Undo, while the plan behind it has been
    // agreed to by both.
    await press(ana, 'Remove');
    await until('it is off the list at once', async () => !(await kept(ana)).tasks.length);
    await press(ana, 'Undo');
    await until('it is back', async () => (await kept(ana)).tasks.length === 1);

    // An extension that helps with writing marks every box for text as soon as it is used.
    await bo.evaluate(() =>
      addEventListener('focusin', ({ target }) => (target as Element).setAttribute('data-helper', 'on')),
    );
    await press(bo, 'Settings');
    await bo.locator('[data-pane="reach"]').click();
    await press(bo, 'Report ana');
    await bo.locator('#repnote').fill('Again and again');
    await bo.getByRole('radio', { name: 'Something else' }).click();
    // Has the server answer the next report with an error. The form must then stay open with the
    // note still in it, and a later press goes through.
    await ask('POST', '/test/fail', { method: 'POST', path: '/api/report', status: 500, body: {} });
    await press(bo, 'Report and block');
    await bo.locator('#toast.show').waitFor();
    await button(bo, 'Report and block').isEnabled();
    assert.equal(await bo.locator('#repnote').inputValue(), 'Again and again');
    // Without a connection it says so, and keeps all of it.
    await bo.context().setOffline(true);
    await press(bo, 'Report and block');
    await toast(bo, 'Could not reach Tolvek');
    assert.equal(await bo.locator('#repnote').inputValue(), 'Again and again');
    await bo.context().setOffline(false);
    await press(bo, 'Report and block');
    await toast(bo, 'ana was reported and is blocked.');
    // Blocking also takes the agreed plan out of the day of the one who was blocked.
    await until('it is out of the day', async () => !(await kept(ana)).tasks.length);
    assert.deepEqual(await plansOf('ana'), []);
    // Begun by ana after the block, with the id of a plan that was hers as well. The server has to
    // answer as if there were none.
    const rename = ask('POST', '/api/plans/name', { id: plan?.id, title: 'Read this' }, 'ana');
    await assert.rejects(rename, /404/);
    // The one who reported keeps the plan, and under its old title: the attempt to rename it has
    // changed nothing.
    assert.deepEqual(
      (await plansOf('bo_1')).map(({ title }) => title),
      [plan?.title],
    );
  },
);

journey(
  'a plan’s link is there for both, in the list and on the task, until one takes it away',
  { as: 'ana', ...START },
  async (ground) => {
    const { ask } = ground;
    const [ana, bo] = await pair(ground);
    // The plan names its people by id, and those ids come from the list of ana's linked people.
    const { buddies } = await ask<{ buddies: { id: number }[] }>('GET', '/api/buddies', undefined, 'ana');
    const plan = { with: buddies.map(({ id }) => id), title: 'Call', mins: 60, at: '2026-07-06T10:00:00Z' };
    const { id } = await ask<{ id: number }>('POST', '/api/plans', plan, 'ana');
    // The plan is made and agreed to through the server, not on the screen. With the yes it
    // becomes a task on both sides, which the link can then stand on.
    await ask('POST', '/api/plans/answer', { id, answer: 'yes' }, 'bo_1');
    for (const page of [ana, bo]) await press(page, 'Plan');

    await press(ana, 'Add a link');
    const field = ana.getByRole('textbox', { name: 'Meeting link' });
    // An address of another kind is refused with a message, and the sheet stays open for the right
    // one.
    await field.fill('javascript:alert(1)');
    await press(ana, 'Save');
    await toast(ana, 'A link starts with https://');
    assert.deepEqual(await barriers(ana, '#plinksheet'), []);
    await field.fill('https://meet.example.org/abc');
    await press(ana, 'Save');
    for (const page of [ana, bo]) {
      const join = page.locator('.togregion').getByRole('link', { name: 'Join' });
      await join.waitFor();
      assert.equal(await join.getAttribute('href'), 'https://meet.example.org/abc');
    }
    // The stored type doesn't name a link, so its presence is checked first; a task without one
    // simply doesn't count.
    const onTask = async (page: Page) =>
      (await kept(page)).tasks.some((task) => 'link' in task && task.link === 'https://meet.example.org/abc');
    await until('the link on both tasks', async () => (await onTask(ana)) && (await onTask(bo)));

    // Ana set the link and bo_1 takes it away, so it belongs to both. It has to leave both tasks,
    // too.
    await ask('POST', '/api/plans/link', { id, link: '' }, 'bo_1');
    await until('it to go everywhere', async () => !(await onTask(ana)) && !(await onTask(bo)));

    // One that is made for them, with a question at Google on the way.
    await ana.locator('.togregion').getByRole('button', { name: 'Add a link' }).click();
    await press(ana, 'Make a Meet link');
    await press(ana, 'Allow');
    // Making the link leads away from the application to a question and back again, so the address
    // is waited for before anything else is looked at.
    await ana.waitForURL(/\/app/);
    // The address is made on the way and its end isn't known here, so just its beginning is
    // compared. Both conditions must fit the same element: a Join link that leads there, and on
    // the other person's page.
    await bo
      .locator('.togregion')
      .getByRole('link', { name: 'Join' })
      .and(bo.locator('[href^="https://meet.example.org/"]'))
      .waitFor();
  },
);
