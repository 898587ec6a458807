// A break after a sitting and in the middle of one, on the person's own clock.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, press, until } from './kit.ts';

/**
 * Whatever is in more comes last and wins: { len: 25 } replaces the 50 minutes, and { blockMin:
 * 120 } adds a field.
 */
const task = (id: string, name: string, more = {}) => ({
  id,
  name,
  cat: 'Study',
  status: 'queued',
  bucket: 'now',
  len: 50,
  sessionsLeft: 1,
  sessionsTotal: 1,
  ...more,
});

/** Opens the application on an account that holds this. */
async function openWith(page: Page, state: object): Promise<void> {
  // Storage can be written only from a page of the same origin, and the state has to lie there
  // before the application loads. This address gives such a page without starting the application.
  await page.goto('/api/where');
  await page.evaluate((kept) => localStorage.setItem('tolvek.v1', kept), JSON.stringify(state));
  await page.goto('/app');
}

const text = (page: Page, id: string) => page.locator(`#${id}`).innerText();
/** What a clock shows, in seconds. */
const clock = async (page: Page, id: string): Promise<number> => {
  // "09:59" gives 9 * 60 + 59 = 599. A part that is missing counts as 0, one that is no number
  // makes the result NaN, and near then fails.
  const [min, sec] = (await text(page, id)).split(':').map(Number);
  return (min ?? 0) * 60 + (sec ?? 0);
};

/** Real time goes by, too: much of it on a busy machine. */
function near(is: number, wanted: number): void {
  // For 600 seconds wanted, 501 to 699 pass. So the times that a journey tells apart have to lie
  // well over 100 seconds from each other.
  assert.ok(Math.abs(is - wanted) < 100, `${is} seconds instead of ${wanted}`);
}

// The break is earned by the first sitting, put off, taken in the second, carried over a reload
// and left after its end. The second sitting's clock must come out of it unchanged.
journey(
  'a break that was earned waits, is taken in the middle of the next sitting, and leads back to it',
  { at: '2026-07-06T09:00' },
  async ({ page, later }) => {
    await openWith(page, { tasks: [task('a', 'Essay'), task('b', 'Maths')] });
    await press(page, 'Start');
    // Which of the two tasks comes first is read from the page, so the journey holds for either
    // order.
    const first = await text(page, 'sessname');
    const second = first === 'Essay' ? 'Maths' : 'Essay';
    await later(60);
    await press(page, 'Finish task');
    // The timers of the ten seconds after the end are run through on the page's clock, and the
    // offer of the break is looked at after them.
    await page.clock.runFor(10_000);
    const offer = page.locator('#brkask');
    assert.match(await offer.innerText(), /You focused\s+1h\s+Your break\s+10 min/);
    assert.deepEqual(await barriers(page, '#brkask'), []);
    await press(page, `Go on with ${second}`);

    await until('the next sitting runs', async () => (await text(page, 'sessname')) === second);
    await later(20);
    // Kept from before the break, to be compared after it: the break must not eat into the
    // sitting.
    const left = await clock(page, 'timer');
    await press(page, /^Take your .*break/);
    assert.equal(await text(page, 'brkname'), second);
    near(await clock(page, 'brktimer'), 600);
    assert.deepEqual(await barriers(page, '#brkroot'), []);
    await later(3);
    await page.reload();
    // The break was set at 600 seconds and three minutes have passed, so 600 - 180 = 420 are left.
    // A break that began anew with the reload would show 600 and fail.
    near(await clock(page, 'brktimer'), 420);
    // While the break has the screen, the sitting under it is not in the page at all.
    assert.equal(await page.locator('#sessroot').count(), 0);

    // At its end nothing begins by itself, and one press leads back.
    await later(30);
    assert.equal(await text(page, 'brkname'), 'What now?');
    await press(page, `Back to ${second}`);
    assert.equal(await text(page, 'sessname'), second);
    near(await clock(page, 'timer'), left);
    // The sitting comes back paused, and its clock waits for the person to resume it.
    await page.getByRole('button', { name: 'Resume' }).waitFor();
    // The one break that was owed has been used, so it isn't offered a second time.
    assert.equal(await page.getByRole('button', { name: /^Take your .*break/ }).count(), 0);
  },
);

/**
 * Reads the state as the application last stored it, not what the screen shows. The type names
 * just the fields used here, and nothing checks them when the page runs; without a stored state
 * they are undefined.
 */
const kept = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}')) as Promise<{
    coins: number;
    block: unknown;
    activeBreak: unknown;
    pendingBreak: { mins: number; origin: string } | null;
    tasks: { todayMin: number; status: string }[];
  }>;

journey(
  'a day’s share of work goes on in sittings with breaks between them',
  { at: '2026-07-06T09:00' },
  async ({ page, later }) => {
    await openWith(page, { tasks: [task('a', 'Thesis', { blockMin: 120 })] });
    await press(page, 'Start');
    // The share is 120 minutes and the sitting 50. Stopping after 40 leaves 80, which the break's
    // screen must show as 1h 20m.
    await later(40);
    await page.locator('#finishbtn').click();
    await page.locator('#finishsure').click();
    await page.clock.runFor(10_000);
    await press(page, 'Take 10 min break');
    assert.match(await page.locator('#brkroot').innerText(), /40m banked today\s+1h 20m to go/);
    // Put away, it is a strip, and its end doesn't bring the screen back.
    await press(page, /^Minimise/);
    // One minute more than the break's ten, so it has ended while it was put away.
    await later(11);
    assert.equal(await page.locator('#brkroot').count(), 0);
    await press(page, /^Open the break/);
    await press(page, 'Start Thesis');
    assert.equal(await text(page, 'sessname'), 'Thesis');
    // A new sitting has its full 50 minutes, not the 10 that were left of the first.
    near(await clock(page, 'timer'), 50 * 60);
  },
);

journey(
  'after a long day’s sitting one thing shows at a time, and the break comes last',
  { at: '2026-07-06T19:00' },
  async ({ page, later }) => {
    // The sitting of 50 minutes brings this day's 470 to 520, and the 590 in memory to 640, so
    // that several things have reason to show at its end.
    const log = [{ at: Date.parse('2026-07-06T16:00:00Z'), mins: 470, cat: 'Study' }];
    const memory = { focusMin: 590, sessions: 0 };
    await openWith(page, { tasks: [task('a', 'Essay')], log, memory, rankSeen: 'r1', loggedCounted: true });
    await press(page, 'Start');
    await later(50);
    await press(page, 'Finish task');
    const seen: string[] = [];
    // At most 150 steps of 100 milliseconds, 15 seconds on the page's clock. It ends sooner once
    // the break's offer is there by itself.
    for (let i = 0; i < 150 && seen.at(-1) !== 'brkask'; i++) {
      await page.clock.runFor(100);
      // What is marked as closing, or lies inside something that is, doesn't count, so one thing
      // may fade out while the next comes in.
      const there = await page.evaluate(() =>
        ['#juice', '.reward', '.lm-body', '.toast.show', '#restsheet', '#brkask']
          .filter((one) => document.querySelector(`${one}:not([data-closing], [data-closing] *)`))
          .map((one) => one.replace(/^[#.]/, '')),
      );
      // Only a change is written down. Two at once become one entry such as "reward and
      // toast.show", which the list below doesn't hold, so an overlap fails the journey.
      if (there.length && there.join(' and ') !== seen.at(-1)) seen.push(there.join(' and '));
      // This sheet is answered with a press, and the loop then goes on to what follows it.
      if (there[0] === 'restsheet') await press(page, 'I hear you');
      // It is read out as a message, not entered as a dialog.
      assert.equal(await page.locator('[role=status][aria-modal]').count(), 0);
    }
    assert.deepEqual(seen, ['juice', 'reward', 'lm-body', 'toast.show', 'restsheet', 'brkask']);
  },
);

journey('a stored break that makes no sense is let go of', async ({ page }) => {
  // The first break is whole in itself, since 900 minutes are 54,000,000 milliseconds, but far too
  // long. The second has no start or end, and its pending break is a word instead of an object.
  const now = Date.now();
  for (const broken of [
    { activeBreak: { mins: 900, startTs: now, endTs: now + 54_000_000 }, pendingBreak: { mins: 900 } },
    { activeBreak: { mins: 10 }, pendingBreak: 'soon' },
  ]) {
    await openWith(page, { tasks: [task('a', 'Essay')], ...broken });
    await page.getByRole('button', { name: 'Start' }).waitFor();
    assert.equal(await page.locator('#brkroot, #brkmini').count(), 0);
    await press(page, 'Start');
    assert.equal(await page.locator('#owedbtn').count(), 0);
    // It must be gone from the stored state as well; left there, it would be met again at the next
    // load.
    assert.equal((await kept(page)).activeBreak, null);
  }
});

for (const [how, window, more] of [
  ['stillness', { reducedMotion: 'reduce' }, {}],
  ['hidden rewards', {}, { rewardsHidden: true }],
] as const)
  journey(
    `with ${how} nothing moves at a session’s end, and it is paid once`,
    { at: '2026-07-06T09:00', window },
    async ({ page, later }) => {
      await openWith(page, { tasks: [task('a', 'Essay')], ...more });
      await press(page, 'Start');
      await later(50);
      // Read before the end of the sitting, so that the difference is what this one sitting paid.
      const before = (await kept(page)).coins;
      // The picture of the end, as it comes into the page, and what of it moves.
      await page.evaluate(() => {
        // The watcher has to be in place before the press, because the picture may come and go
        // while the clock runs. It notes the first sight only, and leaves it on the global object
        // for the later look.
        const seen: string[] = [];
        Object.assign(globalThis, { seen });
        new MutationObserver(() => {
          const juice = document.getElementById('juice');
          if (juice && !seen.length)
            seen.push(`${juice.className}, ${juice.getAnimations({ subtree: true }).length} moving`);
        }).observe(document.body, { childList: true, subtree: true });
      });
      await press(page, 'Finish task');
      await page.clock.runFor(10_000);
      const paid = (await kept(page)).coins - before;
      // A long sitting, in the fortnight that pays more for them.
      assert.ok([64, 88, 96, 104, 112].includes(paid), `${paid} coins`);
      // With less motion the picture appears but stands still. With rewards hidden it doesn't come
      // into the page, and the list stays empty. It is read before the reload, which would take
      // the list away.
      assert.deepEqual(
        await page.evaluate(() => (globalThis as unknown as { seen: string[] }).seen),
        how === 'stillness' ? ['still, 0 moving'] : [],
      );
      await page.reload();
      // Loading the page anew with the session already over must not pay for it again.
      assert.equal((await kept(page)).coins - before, paid);
    },
  );

journey(
  'a break taken after the planned end stays with a second tab open, and ends the sitting with it',
  { at: '2026-07-06T09:00' },
  async ({ page, later }) => {
    await openWith(page, { tasks: [task('a', 'Essay', { len: 25 })], prefLen: 25, envMode: 'off' });
    await press(page, 'Start');
    // One minute past the planned 25, with the sitting still open: the break is taken from there.
    await later(26);
    // A page of the same context shares its storage, which makes it a second tab and not a second
    // device.
    const other = await page.context().newPage();
    await other.goto('/app');
    await other.locator('#timer').waitFor();
    await press(page, /^Take your .*break/);
    await other.locator('#brkroot').waitFor();
    await later(2);
    for (const tab of [page, other]) {
      // The tabs are reloaded in turn, so each has to find the break again while the other is
      // open. A break that is being taken may no longer stand as pending.
      await tab.reload();
      await tab.locator('#brkroot').waitFor();
      assert.equal((await kept(tab)).pendingBreak, null);
    }
    const { coins } = await kept(page);
    await press(page, 'Stop for now');
    await until('it is finished', async () => (await kept(page)).tasks[0]?.status === 'done');
    // The coins were read during the break, so at least 40 of them have to come from stopping
    // here.
    await until('it is paid', async () => (await kept(page)).coins >= coins + 40);
    await until('it is over there, too', async () => !(await other.locator('#brkroot, #sessroot').count()));
    await later(1);
    // The sitting's break was already taken, so its end must not offer one more.
    assert.equal(await page.locator('#brkask').count(), 0);
  },
);

// The break is owed from the start through the stored state, so no sitting has to be finished
// first. It is taken in the second tab and skipped in the first, and each has to follow the other
// without a reload.
journey('a break taken in one tab is on in the other, and ends there, too', async ({ page }) => {
  await openWith(page, { tasks: [task('a', 'Essay')], pendingBreak: { mins: 10, long: false } });
  await press(page, 'Start');
  const other = await page.context().newPage();
  await other.goto('/app');
  await press(other, /^Take your .*break/);
  await page.locator('#brkroot').waitFor();
  await press(page, 'Skip break');
  // With the break over, the sitting is there again in the second tab, still paused.
  await other.locator('#resumebtn').waitFor();
  assert.equal(await other.locator('#brkroot:not([data-closing])').count(), 0);
});
