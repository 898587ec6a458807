// The focus session: started in one tap, paused by holding, kept through a lost page, ended kindly and paid once.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, type Ground, journey, press, pressHere, until } from './kit.ts';

/**
 * A task as it is stored: two sittings of 25 minutes, ready to start. `more` is spread last, so it
 * wins over these values.
 */
const task = (id: string, name: string, more = {}) => ({
  id,
  name,
  cat: 'Study',
  priority: 2,
  status: 'queued',
  len: 25,
  sessionsLeft: 2,
  bucket: 'now',
  created: 1,
  ...more,
});

/**
 * The part of the stored state these journeys look at. The account's copy on the server is read in
 * the same shape. `activeSess` is null once no session runs.
 */
interface Kept {
  log: { mins: number; start: number; cat: string; partial?: boolean }[];
  feed: { nm: string; mins: number }[];
  memory: { focusMin: number; sessions: number };
  tasks: { id: string; sessionsLeft: number; remainMin?: number; spentMin?: number; status: string }[];
  pauses: { reason: string | null; resumed: boolean; note?: string }[];
  activeSess: unknown;
  pendingBreak: { mins: number } | null;
  earned: number;
}
/**
 * Reads what is in storage at this moment, so callers that expect a change wrap it in `until`. The
 * page has to be on the app's origin. With nothing stored it gives an empty object, whatever the
 * type says.
 */
const kept = (page: Page): Promise<Kept> =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}'));

const clock = (page: Page) => page.locator('#timer').innerText();
/**
 * Drops the plus of overtime, so "24:50" gives 1490 and "+15:30" gives 930: the caller has to know
 * on which side of the end it is.
 */
const seconds = async (page: Page) => {
  const [min, sec] = (await clock(page)).replace('+', '').split(':').map(Number);
  return (min as number) * 60 + (sec as number);
};

/** The pages' own time goes on while a busy machine takes its own. */
const near = (found = 0, wanted = 0) => found >= wanted && found <= wanted + 2;

const READING = { tasks: [task('a', 'Read chapter four')], prefLen: 25, envMode: 'off' };
/** Somebody who has a chapter to read, on a Monday morning. */
const READER = { as: 'reader', state: READING, at: '2026-07-06T09:00' };

// The page is closed at the start and opened 40 minutes later. The session of 25 must then stand
// 15 minutes over, be booked with all 40 and be paid once.
journey('a page that was lost finds its session again, and all of it counts', READER, async (ground) => {
  const { later } = ground;
  const { page } = ground;
  await page.goto('/app');
  await press(page, 'Start');
  await page.getByRole('dialog', { name: 'Read chapter four' }).waitFor();
  assert.match(await clock(page), /^2[45]:\d\d$/);
  await page.close();
  await later(40);

  // A new page in the same window, because storage is shared there: that is where the session has
  // been kept.
  const again = await ground.windows[0]?.newPage();
  assert.ok(again);
  await again.goto('/app');
  await until('the clock shows the time over', async () => /^\+15:\d\d$/.test(await clock(again)));
  // Past the planned time there is nothing left to pause.
  assert.equal(await again.getByRole('button', { name: 'Pause' }).count(), 0);
  assert.equal((await kept(again)).pendingBreak?.mins, 5);
  const { earned } = await kept(again);
  // The light with the minutes of the whole sitting, then what it paid.
  await stopTime(again);
  await press(again, 'Finish session');
  // With the clock stopped, the display is moved by exact steps, so the number is read at a known
  // point of its course.
  await again.clock.runFor(1500);
  assert.equal(await again.locator('#juice .juice-num').innerText(), '40 min');
  await again.clock.runFor(600);
  await again.getByText('40 min banked').waitFor();
  // Otherwise the page's time would stand still for the rest of the journey.
  await again.clock.resume();
  const after = await kept(again);
  assert.deepEqual(
    after.log.map(({ mins, cat }) => [mins, cat]),
    [[40, 'Study']],
  );
  assert.deepEqual(
    after.feed.map(({ nm, mins }) => [nm, mins]),
    [['Read chapter four', 40]],
  );
  assert.deepEqual([after.memory.focusMin, after.memory.sessions], [40, 1]);
  // 40 minutes in one go are still one sitting: two were left, now it is one.
  assert.equal(after.tasks[0]?.sessionsLeft, 1);
  assert.equal(after.activeSess, null);
  // Paid before it is shown: a page closed in this moment has lost nothing.
  assert.ok(after.earned >= earned + 40);
  // Opening the page again must not book the same session a second time.
  await again.reload();
  assert.equal((await kept(again)).log.length, 1);
});

// Kept in the page at first, with the account knowing nothing of it, then sent when the network is
// back. Both sides must end with one entry of 40 minutes and the same pay.
journey('a session ended without a network is paid here, and once on the account', READER, async (ground) => {
  const { page, later, ask } = ground;
  // The fields are optional here, since the account may not have them yet.
  const onAccount = async () => (await ask<{ data: Partial<Kept> }>('GET', '/test/state/reader')).data;
  await page.goto('/app');
  await press(page, 'Start');
  await page.getByRole('dialog', { name: 'Read chapter four' }).waitFor();
  await page.context().setOffline(true);
  await later(40);
  await until('the clock shows the time over', async () => /^\+15:\d\d$/.test(await clock(page)));
  await press(page, 'Finish session');
  await until('it is kept here', async () => (await kept(page)).log.length === 1);
  const { earned } = await kept(page);
  // Shows that the network was really gone: had the entry got through already, the wait below
  // would prove nothing.
  assert.equal((await onAccount()).log?.length ?? 0, 0);

  await page.context().setOffline(false);
  await until('the account has it', async () => (await onAccount()).log?.length === 1);
  // A reload gives the page another chance to send the entry, which must not add to the account.
  await page.reload();
  const after = await onAccount();
  // `earned` is the sum the page showed while offline, so pay added again on arrival would show
  // here.
  assert.deepEqual([after.log?.length, after.log?.[0]?.mins, after.earned], [1, 40, earned]);
  assert.equal((await kept(page)).log.length, 1);
});

/** From here on time passes only when it is told to. */
const stopTime = async (page: Page) => page.clock.pauseAt(await page.evaluate(() => Date.now() + 500));

/** Holds the button with the mouse for so many seconds. */
async function hold(page: Page, secs: number): Promise<void> {
  // Once it stands still: the card slides in.
  await page.locator('#holdbtn').hover();
  // Stopped before the button goes down, so that the hold lasts as long as `runFor` says and not
  // as long as the machine takes.
  await stopTime(page);
  await page.mouse.down();
  await page.clock.runFor(secs * 1000);
  await page.mouse.up();
  // Set going again after the release, or whatever follows the hold in the page would wait for
  // ever.
  await page.clock.resume();
}

// Goes through the ways to hold: mouse, key, and single presses. Holding takes fifteen seconds, so
// 14 must leave no trace and 15.1 must pause.
journey('a pause takes a held button; letting go early changes nothing', READER, async (ground) => {
  const { page } = ground;
  await page.goto('/app');
  await press(page, 'Start');
  await page.locator('#pausebtn').click();
  const card = page.getByRole('dialog', { name: 'Before you pause' });
  await card.waitFor();
  await page.keyboard.press('Escape');
  // Escape doesn't get round the question: the card is still there.
  assert.equal(await card.count(), 1);
  await hold(page, 14);
  // Five more seconds would carry a hold that was still counting past its fifteen, so this shows
  // that letting go ended it.
  await page.clock.runFor(5000);
  assert.equal((await kept(page)).pauses.length, 0);
  assert.equal(await page.locator('#resumebtn').count(), 0);

  await press(page, 'Need a real break');
  await hold(page, 15.1);
  await page.locator('#resumebtn').waitFor();
  const stopped = await seconds(page);
  assert.deepEqual(
    (await kept(page)).pauses.map(({ reason, resumed }) => [reason, resumed]),
    [['Need a real break', false]],
  );
  // An hour passes and the page is loaded anew, yet the clock must stand where it stood: paused
  // time is not worked time.
  await ground.later(60);
  await page.reload();
  await page.locator('#resumebtn').waitFor();
  assert.equal(await seconds(page), stopped);
  await press(page, 'Resume task');
  await page.clock.runFor(10_000);
  // The clock counts down, so ten seconds later it shows ten less, with two allowed for a slow
  // machine.
  assert.ok(Math.abs(stopped - (await seconds(page)) - 10) <= 2);

  // A key held down is a hold as well, and whatever is painted meanwhile doesn't end it.
  await page.locator('#pausebtn').click();
  await page.locator('#holdbtn').focus();
  await page.keyboard.down('Space');
  await page.clock.runFor(7000);
  // Sent in the middle of the hold: 7 and 9 seconds make 16. Had this event begun the count again,
  // the nine after it would not be enough.
  await page.locator('#pausenote').evaluate((el) => el.dispatchEvent(new Event('input', { bubbles: true })));
  await page.clock.runFor(9000);
  await page.locator('#resumebtn').waitFor();
  await page.keyboard.up('Space');

  // Who can't hold, as with a screen reader, presses once, and the wait runs by itself. The focus is never lost.
  await press(page, 'Resume task');
  await page.locator('#pausebtn').click();
  // A click with no pressing or releasing around it, unlike that of a mouse.
  const unheld = () => page.locator('#holdbtn').evaluate((el) => (el as HTMLElement).click());
  await unheld();
  await page.getByText('Press again to keep going').waitFor();
  // The second press takes back the first, so after 16 seconds the hold button is still there and
  // nothing is paused. The third press begins again and is left to run out.
  await unheld();
  await page.clock.runFor(16_000);
  assert.ok(await page.locator('#holdbtn').isVisible());
  await unheld();
  await page.clock.runFor(16_000);
  await page.locator('#resumebtn').waitFor();
  // The browser falls back to the body when the focused element is removed, so this would mean
  // that the focus was lost.
  assert.notEqual(await page.evaluate(() => document.activeElement?.localName), 'body');
});

journey(
  'on a small phone nothing covers the name, or an answer',
  { ...READER, window: { viewport: { width: 320, height: 568 } } },
  async ({ page }) => {
    await page.goto('/app');
    await press(page, 'Start');
    await page.locator('.reward').waitFor({ state: 'detached' });
    /** Whether it is there in its full height, with no message over it. */
    const free = (id: string) =>
      page.evaluate((one) => {
        // Positions of the element asked about and of the message shown now, if there is one.
        const [box, said] = [`#${one}`, '.toast.show'].map((el) =>
          document.querySelector(el)?.getBoundingClientRect(),
        );
        // Higher than 20 pixels and not overlapped from top to bottom by the message. The sides
        // are not compared. Where no message stands, being there is enough.
        return !!box && box.height > 20 && !(said && said.bottom > box.top && said.top < box.bottom);
      }, id);
    await page.locator('#pausebtn').click();
    await press(page, 'Keep going');
    // The message has to be on the screen before anything is measured, or there would be nothing
    // that could cover the buttons.
    await page.getByText('Good call. Still running.').waitFor();
    assert.deepEqual([await free('pausebtn'), await free('finishbtn')], [true, true]);
    await page.locator('#pausebtn').click();
    await hold(page, 15.1);
    await page.locator('#laterbtn').waitFor();
    assert.ok(await free('sessname'));
  },
);

journey('a stored session that cannot go on is let go of, and nothing else', READER, async ({ page }) => {
  await page.goto('/app');
  await page.getByText('Read chapter four').first().waitFor();
  const reopen = async (activeSess: unknown) => {
    // Storage is changed from another address of the same origin, so that the app isn't open and
    // can't write its own state over it.
    await page.goto('/api/where');
    await page.evaluate((running) => {
      const state = JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}');
      localStorage.setItem('tolvek.v1', JSON.stringify({ ...state, activeSess: running }));
    }, activeSess);
    await page.goto('/app');
  };
  // Once something that is no session at all, once a session whose fields have the wrong types.
  for (const activeSess of ['garbage', { taskId: 7, startTs: 'yesterday' }]) {
    await reopen(activeSess);
    await page.getByText('Read chapter four').first().waitFor();
    assert.equal(await page.locator('#sessroot').count(), 0);
    // The broken session is dropped, and the task beside it is kept.
    assert.equal((await kept(page)).tasks.length, 1);
  }
  // One whose task was removed on another device was worked on all the same.
  const now = await page.evaluate(() => Date.now());
  // Begun 26 minutes ago with 1500 seconds planned, which is one minute over. The task id matches
  // nothing in the list, and the 26 minutes still have to count.
  await reopen({ taskId: 'gone', plannedSec: 1500, startTs: now - 26 * 60_000 });
  await press(page, 'Finish session');
  await until('its minutes count', async () => (await kept(page)).memory.focusMin === 26);
});

// The first device starts while offline, and the other hears of it once the network is back.
// Signing out then has to end the session there as well.
journey(
  'a session begun without a network is told later, and signing out ends it everywhere',
  { as: 'reader', state: READING },
  async ({ page: first, another }) => {
    const other = await another({ as: 'reader' });
    for (const page of [first, other]) {
      await page.goto('/app');
      await page.getByRole('button', { name: 'Start', exact: true }).waitFor();
    }
    await first.context().setOffline(true);
    await press(first, 'Start');
    // The session must be running before the network returns, otherwise its start would be sent in
    // the ordinary way.
    await first.locator('#pausebtn').waitFor();
    await first.context().setOffline(false);
    const running = other.getByText('Read chapter four is running on your computer.');
    await running.waitFor();

    // The session fills the screen, so it is put away before Settings can be reached.
    await first.locator('#sessminbtn').click();
    await press(first, 'Settings');
    await first.getByRole('button', { name: /^Account/ }).click();
    await press(first, 'Sign out');
    // Signing out doesn't end a running session silently: it asks first.
    await first.getByRole('heading', { name: 'Your session is still running' }).waitFor();
    await press(first, 'End it and sign out');
    await first.getByRole('heading', { name: 'Welcome back' }).waitFor();
    await running.waitFor({ state: 'detached' });
  },
);

/**
 * Nine sittings, because the journey below finishes up to four of them on one task and needs a
 * Start button each time.
 */
const LONG_READ = { ...READING, tasks: [task('a', 'Read the whole book', { sessionsLeft: 9 })] };

journey(
  'one tap from a cold start; the screen is there at once',
  { as: 'reader', state: LONG_READ },
  async ({ page }) => {
    // Milliseconds of each try. The loop ends at the first below 100, or after four.
    const took: number[] = [];
    // A machine that is busy with other things gets another try.
    for (let i = 0; i < 4 && !took.some((ms) => ms < 100); i++) {
      // Loaded anew for each try, so that each tap meets a page that has just started.
      await page.goto('/app');
      await page.getByRole('button', { name: 'Start', exact: true }).waitFor();
      took.push(
        await page.evaluate(() => {
          const buttons = [...document.querySelectorAll('button')];
          // Measured inside the page, which leaves out the test's own way to the browser.
          // `click()` returns when the handlers have run, so the session has to be there by then.
          // If it isn't, the try counts as 1e9.
          const from = performance.now();
          buttons.find((b) => b.textContent?.trim() === 'Start')?.click();
          return document.getElementById('sessroot') ? performance.now() - from : 1e9;
        }),
      );
      // Ends the session right away, or the next round would find it running and no Start button.
      await press(page, 'Finish session');
      await press(page, 'Yes, it is done');
      await until('it is over', async () => (await kept(page)).activeSess === null);
    }
    // The fastest try decides, and the message lists them all.
    assert.ok(Math.min(...took) < 100, `${took} ms`);
  },
);

journey('put away, the session stays in reach; Finish asks when it is early', READER, async (ground) => {
  const { page, later } = ground;
  await page.goto('/app');
  await press(page, 'Start');
  await later(5);
  await page.goBack();
  const strip = page.getByRole('region', { name: 'Session running' });
  await strip.waitFor();
  // A session that is still fading out carries `data-closing` and doesn't count as open.
  assert.equal(await page.locator('#sessroot:not([data-closing])').count(), 0);
  await press(page, 'Tasks');
  // Five of 25 minutes are gone, so it shows 20, or 19 and some seconds if a little more has
  // passed.
  assert.match(await strip.innerText(), /Read chapter four\s+(20|19):\d\d/);
  await press(page, 'Finish session');
  await page.getByText('You are 5m into 25m.').waitFor();
  await press(page, 'Keep going');
  // 5 and 19.5 make 24.5 minutes. Finish no longer asks there, and the sitting is booked with its
  // full 25.
  await later(19.5);
  await press(page, 'Finish session');
  await until('the session is over', async () => (await kept(page)).activeSess === null);
  assert.equal((await kept(page)).log.at(-1)?.mins, 25);
});

/**
 * Three sittings of 50 minutes, 150 in all, from which the journey below works.
 */
const ESSAY = { ...READING, tasks: [task('a', 'Essay', { len: 50, sessionsLeft: 3 })], prefLen: 50 };

journey(
  'continuing later counts what was done and keeps the rest',
  { ...READER, state: ESSAY },
  async (ground) => {
    const { page, later } = ground;
    await page.goto('/app');
    await press(page, 'Start');
    await later(20);
    await page.evaluate(() => document.querySelector<HTMLElement>('#pausebtn')?.click());
    await hold(page, 15.1);
    await press(page, 'Continue later');
    await until('the session is over', async () => (await kept(page)).activeSess === null);
    const { tasks, log, memory } = await kept(page);
    // 150 minutes less the 20 that were done leave 130. That is more than two sittings of 50, so
    // three are still left and the task stays in the queue.
    assert.deepEqual([tasks[0]?.remainMin, tasks[0]?.sessionsLeft, tasks[0]?.status], [130, 3, 'queued']);
    assert.deepEqual([log[0]?.mins, memory.sessions], [20, 1]);
  },
);

// The first voyage is finished without a name, the second is named on the way. The task list tells
// the difference.
journey('a voyage needs no name, and leaves with its session unless it gets one', READER, async (ground) => {
  const { page, later } = ground;
  await page.goto('/app');
  await press(page, 'Sail now');
  await later(3);
  // There is no planned length, so the clock goes up from zero.
  await until('it counts up', async () => /^03:\d\d$/.test(await clock(page)));
  await press(page, 'Finish session');
  await until('it is over', async () => (await kept(page)).activeSess === null);
  const { tasks, feed } = await kept(page);
  // The one task is the chapter that was there before. The three minutes stand in the feed all the
  // same.
  assert.deepEqual([tasks.length, feed[0]?.mins], [1, 3]);

  await later(1);
  await press(page, 'Sail now');
  await press(page, 'Name this voyage');
  await page.getByLabel('Call it something').fill('Tidy the desk');
  await page.getByRole('radio', { name: 'Admin' }).click();
  await press(page, 'Save');
  await page.getByRole('heading', { name: 'Tidy the desk' }).waitFor();
  await later(2);
  await press(page, 'Finish session');
  // The chapter and the named voyage, which is kept as a task after its session has ended.
  await until('it stays in the list', async () => (await kept(page)).tasks.length === 2);
});

for (const theme of ['light', 'dark'] as const)
  journey(
    `nothing in a session stands in anybody's way, ${theme}`,
    { ...READER, window: { colorScheme: theme } },
    async ({ page }) => {
      await page.goto('/app');
      await press(page, 'Start');
      // The reward lies over the page for a while and has to be gone before anything is judged.
      await page.locator('.reward').waitFor({ state: 'detached' });
      const look = async (where: string) => {
        // Half a second of real time, so that what has just opened is looked at when it has
        // settled.
        await page.waitForTimeout(500);
        assert.deepEqual(await barriers(page), [], where);
      };
      await look('running');
      await page.locator('#pausebtn').click();
      await look('the question before a pause');
      await press(page, 'Keep going');
      await press(page, 'Finish session');
      await look('the question before an early end');
      await press(page, 'Keep going');
      await page.locator('#sessminbtn').click();
      await look('the strip');
    },
  );

// The end has to be made up for as the start is: the other device goes on showing the session
// until the first has a network again.
journey(
  'a session ended without a network ends on the other device as well',
  { as: 'reader', state: READING },
  async ({ page: first, another }) => {
    const other = await another({ as: 'reader' });
    const running = other.getByText('Read chapter four is running on your computer.');
    for (const page of [first, other]) {
      await page.goto('/app');
      await page.getByRole('button', { name: 'Start', exact: true }).waitFor();
    }
    await press(first, 'Start');
    await running.waitFor();
    await first.context().setOffline(true);
    await press(first, 'Finish session');
    await press(first, 'Yes, it is done');
    await until('it is over here', async () => (await kept(first)).activeSess === null);
    // It can't know yet. This also shows that the end really was kept back by the missing network.
    assert.equal(await running.count(), 1);
    await first.context().setOffline(false);
    await running.waitFor({ state: 'detached' });
    // Back online, the first device must not pick its own finished session up again from the
    // account.
    assert.equal((await kept(first)).activeSess, null);
  },
);

// Both run one session until the phone loses its network at minute 10. The laptop finishes at 25,
// the phone goes on to 45, and the answer given there takes the place of both numbers.
journey(
  'finished on one device, worked on at the other without a network: what somebody says of it counts once',
  READER,
  async (ground) => {
    const { page: phone, later } = ground;
    const laptop = await ground.another(READER);
    for (const page of [phone, laptop]) await page.goto('/app');
    await press(phone, 'Start');
    await press(laptop, 'Lock this device too');
    await later(10);
    await phone.context().setOffline(true);
    await later(15);
    await press(laptop, 'Finish session');
    // The laptop's 25 minutes have to be in the record before the phone comes back, for that is
    // what raises the question.
    await until('it is booked', async () => (await kept(laptop)).log.length === 1);
    await later(20);
    await phone.context().setOffline(false);
    const question = phone.getByRole('dialog', { name: 'How long did it take?' });
    await question.getByText(/^It ended on your other device after 2\d min and went on here\.$/).waitFor();
    assert.deepEqual(await barriers(phone, '#howlongscrim'), []);
    // It waits for an answer, also in a page that was loaded anew.
    await phone.reload();
    // 10, 15 and 20 make 45 minutes, with up to two more for a slow machine. That is the phone's
    // own count, offered as the answer.
    assert.match(await question.getByRole('spinbutton').inputValue(), /^4[5-7]$/);
    // Neither 25 nor 45, so the 40 found on both devices below can come from the answer alone.
    await question.getByRole('spinbutton').fill('40');
    await press(phone, 'Count it');
    for (const page of [phone, laptop]) {
      await until('both say the same', async () => (await kept(page)).memory.focusMin === 40);
      const { log, memory, tasks, activeSess } = await kept(page);
      assert.deepEqual([log.length, log[0]?.mins, memory.sessions, activeSess], [1, 40, 1, null]);
      // One sitting used up out of two, although two devices took part in it.
      assert.deepEqual([tasks[0]?.sessionsLeft, tasks[0]?.spentMin], [1, 40]);
    }
    assert.equal((await kept(phone)).earned, (await kept(laptop)).earned);
  },
);

/**
 * Two tasks, so that the devices can begin the same work or different work.
 */
const TWO = {
  ...READER,
  state: { ...READING, tasks: [task('a', 'Read chapter four'), task('b', 'Slides')] },
};

/** A session on the phone, which has no network, and five minutes later another one on the laptop. */
async function beginTwo({ page: phone, another, later }: Ground, work: string): Promise<Page> {
  // Opened on both while the phone is still online, so the two start from the same state. When
  // this returns, the phone's session is 15 minutes old and the laptop's 10, and the phone has
  // just got its network back.
  const laptop = await another(TWO);
  for (const page of [phone, laptop]) await page.goto('/app');
  await phone.context().setOffline(true);
  await press(phone, 'Start');
  await later(5);
  await press(laptop, 'Tasks');
  await press(laptop, work);
  await pressHere(laptop, 'Start', laptop.locator('#timer'));
  await later(10);
  await phone.context().setOffline(false);
  return laptop;
}

journey(
  'the same work, begun on two devices that couldn’t see each other, is one session',
  TWO,
  async (ground) => {
    const { page: phone, later } = ground;
    const laptop = await beginTwo(ground, 'Read chapter four');
    // 15 minutes after the phone began, 10 of 25 are left. By the laptop's own start it would
    // still show 15.
    await until('the laptop counts since the phone began', async () => /^(10|09):/.test(await clock(laptop)));
    await later(12);
    await press(laptop, 'Finish session');
    await phone.locator('#sessroot').waitFor({ state: 'detached' });
    for (const page of [phone, laptop])
      await until('it counts once', async () => {
        // 15 and 12 minutes since the phone's start make 27. Two entries, or the laptop's own 22
        // minutes, would fail.
        const { log, memory } = await kept(page);
        return log.length === 1 && near(log[0]?.mins, 27) && memory.sessions === 1;
      });
  },
);

// The phone works from minute 0 to 20, the laptop from 5 to 25. The quarter of an hour they share
// belongs to the phone's entry, which leaves the laptop 5.
journey('two sessions that were begun apart both run on, and no minute counts twice', TWO, async (ground) => {
  const { page: phone, later } = ground;
  const laptop = await beginTwo(ground, 'Slides');
  await later(5);
  const end = async (page: Page) => {
    // Coming together must not have put a question in front of either session.
    assert.equal(await page.locator('.sheet').count(), 0);
    await press(page, 'Finish session');
    await press(page, 'Yes, it is done');
    await page.locator('#sessroot').waitFor({ state: 'detached' });
  };
  await end(phone);
  // The laptop has to know the phone's entry before it ends its own session, or it couldn't tell
  // which minutes are already counted.
  await until('the laptop has heard of it', async () => (await kept(laptop)).log.length === 1);
  await later(5);
  await end(laptop);
  for (const page of [phone, laptop]) {
    await until('both are in the record', async () => (await kept(page)).log.length === 2);
    const { log, memory } = await kept(page);
    assert.ok(near(log[0]?.mins, 20) && near(log[1]?.mins, 5), `${log.map(({ mins }) => mins)}`);
    // Two pieces of work are two sessions, however few minutes the second one adds.
    assert.equal(memory.sessions, 2);
  }
  assert.equal((await kept(phone)).earned, (await kept(laptop)).earned);
});

// The number picks the order of the two steps below: 0 finishes on the phone first and then
// connects, 1 connects first and then finishes.
for (const [when, finishes] of [
  ['before it can see that', 0],
  ['after it has heard of that', 1],
] as const)
  journey(
    `the same work, finished on the laptop before the phone has a network, and on the phone ${when}, is one sitting`,
    TWO,
    async ({ page: phone, another, later }) => {
      const laptop = await another(TWO);
      for (const page of [phone, laptop]) await page.goto('/app');
      await phone.context().setOffline(true);
      await pressHere(laptop, 'Start', laptop.locator('#timer'));
      // The laptop works from minute 0 to 25, the phone from 3 to 30, so 22 minutes lie in both.
      await later(3);
      await press(phone, 'Start');
      await later(22);
      await press(laptop, 'Finish session');
      await until('it is booked', async () => (await kept(laptop)).log.length === 1);
      await later(5);
      const steps = [
        () => press(phone, 'Finish session'),
        async () => {
          await phone.context().setOffline(false);
          await until('the phone has heard of it', async () =>
            (await kept(phone)).log.some(({ mins }) => near(mins, 25)),
          );
        },
      ];
      // `reverse` turns the list round in place, which does no harm because it is made anew for
      // each journey.
      for (const step of finishes ? steps.reverse() : steps) await step();
      for (const page of [phone, laptop]) {
        // From 0 to 30 without a gap, so 30 minutes in all: the laptop's 25 and the 5 the phone
        // adds.
        await until('both say the same', async () => near((await kept(page)).memory.focusMin, 30));
        const { log, memory, tasks } = await kept(page);
        // Two entries in the log, but one session and one sitting taken off the task.
        assert.deepEqual([log.length, memory.sessions, tasks[0]?.sessionsLeft], [2, 1, 1]);
        assert.equal(tasks[0]?.spentMin, memory.focusMin);
      }
      assert.equal((await kept(phone)).earned, (await kept(laptop)).earned);
    },
  );

// Without a set clock: two devices of one person agree on the time.
journey(
  'one session on two devices: seen, joined, paused, left and paid once',
  { as: 'reader', state: READING },
  async ({ page: first, another, ask }) => {
    // Signed in to the same account in a window of its own, so the two meet through the server.
    const other = await another({ as: 'reader' });
    const running = 'Read chapter four is running on your computer.';
    for (const page of [first, other]) {
      await page.goto('/app');
      await page.getByRole('button', { name: 'Start', exact: true }).waitFor();
    }
    await press(first, 'Start');
    await other.getByText(running).waitFor();

    // Starting something else there says what runs, and starts nothing.
    await press(other, 'Tasks');
    await press(other, 'Read chapter four');
    await press(other, 'Start');
    await other.getByText('Something is already running').waitFor();
    // The refusal must leave nothing behind: no session of its own is stored on this device.
    assert.equal((await kept(other)).activeSess, null);

    await press(other, 'Lock this device too');
    await other.getByRole('dialog', { name: 'Read chapter four' }).waitFor();
    // Both clocks are read at the same time, so that the reading itself doesn't add to the
    // difference.
    const [a, b] = await Promise.all([seconds(first), seconds(other)]);
    assert.ok(Math.abs(a - b) <= 2, `${a} and ${b}`);
    // The first device is told as well: it can step out now that another one holds the session.
    await first.getByRole('button', { name: 'Unlock here' }).waitFor();

    // A pause on one is a pause on both, whichever of them is loaded anew.
    await other.reload();
    await other.locator('#pausebtn').click();
    await other.locator('#holdbtn').focus();
    // The key is held in real time, since no clock is set here, until the pause has come.
    await other.keyboard.down('Enter');
    await other.locator('#resumebtn').waitFor();
    await other.keyboard.up('Enter');
    await first.locator('#resumebtn').waitFor();
    await first.reload();
    // Resumed on the device that did not ask for the pause, and the other must follow.
    await press(first, 'Resume task');
    await other.locator('#pausebtn').waitFor();

    await press(other, 'Unlock here');
    await other.getByText(running).waitFor();
    await other.reload();
    await other.getByText(running).waitFor();
    // Stepping out on one device leaves the session running on the other.
    assert.equal(await first.locator('#pausebtn').count(), 1);

    // The first is closed while the other ends it: it must not count the session a second time.
    await press(other, 'Lock this device too');
    await other.locator('#pausebtn').waitFor();
    // Away from the app but still on its origin, so its storage can be read later and nothing
    // there hears of the end.
    await first.goto('/api/where');
    await other.locator('#finishbtn').click();
    await press(other, 'Yes, it is done');
    await until('it is over', async () => (await kept(other)).activeSess === null);
    await first.goto('/app');
    // Its storage still holds the running session, so it has to learn from the account that this
    // is over.
    await until('the first lets go of it', async () => (await kept(first)).activeSess === null, 20_000);
    const same = async () => {
      // One entry on each and the same pay: a first device that had booked its old copy would
      // differ here.
      const [x, y] = await Promise.all([kept(first), kept(other)]);
      return x.log.length === 1 && y.log.length === 1 && x.earned === y.earned && x.memory.sessions === 1;
    };
    await until('both have the same record', same, 20_000);
    // The server, too, must hold no session any more, or other devices would go on showing it.
    assert.equal((await ask<{ live: unknown }>('GET', '/api/session', undefined, 'reader')).live, null);
  },
);
