// Changing what is in the plan by saying so, and breaking work into steps.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, openTell, task, until } from './kit.ts';

/**
 * Reads what is stored and not what is drawn, so a change counts only once it has been saved. The
 * type lists just the fields that these journeys look at.
 */
const kept = (page: Page) =>
  page.evaluate(() => {
    const { tasks, timetable, log } = JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}');
    return { tasks, timetable, log } as {
      log: unknown[];
      tasks: { name: string; status: string; snoozeUntil?: string; len: number }[];
      timetable: { skip?: string[] }[];
    };
  });
const names = async (page: Page) => (await kept(page)).tasks.map((one) => one.name);

/**
 * Waits until the answer contains the given words, so a part of a sentence is enough. The stored
 * state is read after that, when the change has been answered.
 */
async function tell(page: Page, said: string, answer: string): Promise<void> {
  await page.locator('#planText').fill(said);
  await page.getByRole('button', { name: 'Build my plan' }).click();
  await page.locator('#planMsg').getByText(answer).waitFor();
}

/**
 * The bar is looked for only while it has the class "show", so the click waits for an undo that is
 * on offer.
 */
const undo = (page: Page) => page.locator('#undobar.show').getByRole('button', { name: 'Undo' }).click();

journey(
  'work is moved, resized, renamed and dropped by words, and each change can be taken back',
  {
    as: 'tess',
    at: '2026-07-06T09:00',
    state: {
      tasks: [
        task('d', 'Dentist', { at: '15:00', kind: 'event', deadline: '2026-07-06' }),
        task('g', 'Gym'),
        task('m', 'Buy milk'),
      ],
      timetable: [
        { id: 'l', name: 'Statistics', day: 2, start: '10:00', end: '11:00', kind: 'class', editedAt: 1 },
      ],
    },
  },
  async ({ page }) => {
    await page.goto('/app');
    await openTell(page);
    const before = await kept(page);
    // Takes back one change and waits until names, lengths and sleeping dates are those from the
    // start. Each sentence below therefore begins with the same three tasks in the same order, and
    // the places 0, 1 and 2 used in the checks stay right. A missing list of skipped days and an
    // empty one both count as none.
    const back = async () => {
      await undo(page);
      await until('all is as it was', async () => {
        const now = await kept(page);
        return (
          now.tasks.map((one) => [one.name, one.len, one.snoozeUntil ?? null].join()).join() ===
            before.tasks.map((one) => [one.name, one.len, one.snoozeUntil ?? null].join()).join() &&
          !now.timetable[0]?.skip?.length
        );
      });
    };

    // Nobody has looked at today's plan yet.
    await tell(page, 'make today easier', 'Gym and Buy milk');
    await back();
    await tell(page, 'move the dentist to thursday', 'to Thursday 9 July at 15:00');
    // The move is kept as the day until which the task sleeps: from Monday 6 July, Thursday is the
    // 9th. The answer above says that the hour stays at 15:00.
    assert.equal((await kept(page)).tasks[0]?.snoozeUntil, '2026-07-09');
    await back();
    await tell(page, 'make gym 30 min and rename buy milk to Buy oat milk', 'Buy oat milk is changed.');
    // Two changes in one sentence: the gym at place 1 gets its new length and the milk at place 2
    // its new name. The single undo after this has to take back both.
    assert.deepEqual([(await kept(page)).tasks[1]?.len, (await names(page))[2]], [30, 'Buy oat milk']);
    await back();
    // Neither thing is called by its full name: "the milk thing" has to find Buy milk, and
    // "lecture" the class on Tuesday, which is tomorrow.
    await tell(page, "drop the milk thing, cancel tomorrow's lecture", 'Tuesday 7 July: Statistics');
    assert.deepEqual(await names(page), ['Dentist', 'Gym']);
    // The weekly class itself stays in the timetable. Only the one date is noted as skipped, so
    // the Tuesdays after it are untouched.
    assert.deepEqual((await kept(page)).timetable[0]?.skip, ['2026-07-07']);
    await back();
  },
);

journey(
  'a name that fits two is asked about, and what is finished is counted, and taken back',
  {
    as: 'tess',
    at: '2026-07-06T09:00',
    state: {
      tasks: [task('s', 'Stats essay'), task('h', 'History essay')],
      timetable: [
        { id: 'l', name: 'Statistics', day: 2, start: '10:00', end: '11:00', kind: 'class', editedAt: 1 },
      ],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    await openTell(page);
    await tell(page, 'move the essay to friday', 'Which one do you mean?');
    await page.locator('#planMsg').getByRole('button', { name: 'History essay' }).click();
    await page.locator('#planMsg').getByText('History essay is on Friday 10 July now.').waitFor();
    // Only the essay that was chosen has a date. The other one has no such field at all, which
    // reads as undefined.
    assert.deepEqual(
      (await kept(page)).tasks.map((one) => one.snoozeUntil),
      [undefined, '2026-07-10'],
    );
    // One answer is enough for what it is about, also when the next question stays open.
    await tell(page, 'rename the essay to Report, move statistics to noon', 'Which one do you mean?');
    // The choice now names a day as well, because the essay was moved to Friday just before.
    await page.getByRole('button', { name: 'History essay (Friday 10 July)' }).click();
    await page.locator('#planMsg').getByText('The day stays.').waitFor();
    // The new name is stored although the other half of the sentence, about the class, has changed
    // nothing yet.
    assert.deepEqual(await names(page), ['Stats essay', 'Report']);

    await tell(page, 'done with the stats essay', 'Stats essay is done.');
    assert.equal((await kept(page)).tasks[0]?.status, 'done');
    await later(1);
    // The undo is asked for only when the log has its entry. Otherwise the empty log further down
    // could just mean that nothing had been counted so far.
    await until('it is counted', async () => (await kept(page)).log.length === 1);
    await tell(page, 'undo', 'The last change is taken back. “done with the stats essay”');
    const { tasks, log } = await kept(page);
    // Taking back "done" has to do two things: the task is open again, and its entry has left the
    // log.
    assert.deepEqual([tasks[0]?.status, log], ['queued', []]);
    // A second undo goes one change further back, past the finished essay to the renaming, so
    // Report is called History essay again.
    await tell(page, 'undo', 'The last change is taken back.');
    assert.deepEqual(await names(page), ['Stats essay', 'History essay']);
  },
);

journey(
  'a task is broken into steps, and a session shows the one that is next',
  { as: 'tess', at: '2026-07-06T09:00', state: { tasks: [task('g', 'Gym')] } },
  async ({ page }) => {
    await page.goto('/app');
    await openTell(page);
    await tell(page, 'break the gym into steps', 'Steps are on for Gym');
    await page.keyboard.press('Escape');
    await page.locator('.row-main', { hasText: 'Gym' }).click();
    const field = page.getByLabel('A new step');
    await field.fill('Pack the bag');
    await page.keyboard.press('Enter');
    // The next one is typed right away.
    await page.keyboard.type('Put shoes on');
    await page.keyboard.press('Enter');
    // Clicking the name ticks the step off, which is why the other step is the next one later. The
    // match is exact because the name of a remove button would contain these words too.
    await page.getByRole('button', { name: 'Pack the bag', exact: true }).click();
    assert.deepEqual(await barriers(page, '#tactsheet'), []);
    await page.getByRole('button', { name: 'Remove the step Put shoes on' }).click();
    // The removed step has to return, for the session below shows it as the one that is next.
    await undo(page);
    await page.keyboard.press('Escape');

    await page.locator('nav [data-tab="now"]').click();
    await page.getByText('Next step: Put shoes on').waitFor();
    await page.locator('.nowpick').getByRole('button', { name: 'Start', exact: true }).click();
    await page.locator('#sessstep').getByText('Put shoes on').waitFor();
    await page.locator('#sessstep').getByRole('button', { name: 'Done' }).click();
    // Asking whether it is visible gives an answer at once and does not wait, so the question is
    // repeated until the last step has gone.
    await until('no step is left', async () => !(await page.locator('#sessstep').isVisible()));
  },
);
