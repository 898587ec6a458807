// Planning with sleep and meals: agreed to first, answered in one press, and taken back as easily.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, journey, press, pressHere, task, until } from './kit.ts';

// Follows health data from the consent to its withdrawal, in five journeys that each start from a
// state and a moment of their own. The first agrees, answers for one night and deletes it again;
// the next three let the clock reach doses and answer them by press, by key or from the history.
// The last has two browsers on one account, one of them offline while the other withdraws. `pane`
// opens a part of the settings, and `stores` gives a browser's whole storage as one string to
// search for leftovers.
journey(
  'sleep is asked about once it was agreed to, and everything of it can be deleted again',
  { as: 'yara', at: '2026-07-06T07:40', state: {} },
  async ({ page, ask }) => {
    await page.goto('/app');
    await page.locator('.nowline').waitFor();
    // Asks the server's export and not the page, so it tells whether a consent or its withdrawal
    // has arrived there. That takes a moment after the press, hence the `until` around it.
    const agreed = async () =>
      (await ask<{ account: { health: boolean } }>('GET', '/api/auth/export', undefined, 'yara')).account
        .health;
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.locator('[data-pane="wellbeing"]').click();
    await page.getByRole('button', { name: 'Balance' }).click();
    await page.locator('#healthsheet.show').waitFor();
    assert.deepEqual(await barriers(page, '#healthsheet'), []);
    await page.getByRole('button', { name: 'I agree' }).click();
    await page.getByLabel('Wake-up').fill('07:00');
    // Eight hours back from 07:00 is 23:00.
    await page.getByText('Bed at 23:00, for 8 hours of sleep until 07:00.').waitFor();
    assert.deepEqual(await barriers(page, '#setsheet'), []);
    await until('the server knows', agreed);
    await page.keyboard.press('Escape');

    // Only the falling asleep is filled in. The 6h come from 01:00 to the wake-up at 07:00 that
    // was set before.
    await page.getByLabel('Asleep at').fill('01:00');
    await page.getByText('6h of sleep').waitFor();
    assert.deepEqual(await barriers(page, '#main'), []);
    await page.getByRole('button', { name: 'Save' }).click();
    await page.getByText('Shorter work comes first for now.').waitFor();

    await page.getByRole('button', { name: 'Settings' }).click();
    await page.locator('[data-pane="privacy"]').click();
    await page.getByRole('button', { name: 'Take it back' }).click();
    await page.getByRole('button', { name: 'Delete it' }).click();
    await page.getByText('None is kept.').waitFor();
    await until('the server knows that too', async () => !(await agreed()));
    const kept = await page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.v1') ?? ''));
    // The nights and what was asked about them are gone and the mode is back to standard, but the
    // wake-up stays as a plain setting. The comparison is strict: one more key in `wellbeing`
    // would fail it.
    assert.deepEqual([kept.days, kept.wbAsk, kept.wellbeing], [[], {}, { mode: 'standard', wake: '07:00' }]);
  },
);

// Three doses share 08:00, so that the next one takes the place of the one just answered. A
// repeated press then has something wrong to hit.
journey(
  'a press answers one dose, however often it is repeated, and two a day are asked about before they are kept',
  {
    as: 'yara',
    at: '2026-07-06T07:55',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      wellbeing: { mode: 'priority', meals: false, bedtime: '23:00', wake: '07:00' },
      meds: ['Quietol', 'Restol', 'Calmol'].map((name) => ({
        id: name,
        name,
        times: ['08:00'],
        freq: 'daily',
        from: '2026-07-06',
      })),
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    const due = (name: string) => page.getByText(`${name} is due`).waitFor();
    // A dose holds the screen also while everything is too much.
    await press(page, 'Too much right now');
    // 07:55 becomes 08:10, and all three doses are due.
    await later(15);
    await due('Quietol');
    await press(page, 'Show everything again');
    // Lets 600 ms pass on the page's clock, so that the next press stands apart from the one
    // before. Within a double press no such time passes.
    await page.clock.runFor(600);
    // If the second click counted too, it would answer Restol, and the wait for it below would run
    // out.
    await button(page, 'Taken').dblclick();
    await due('Restol');
    await page.clock.runFor(600);
    await button(page, 'Taken').focus();
    // The same with the keyboard: the second Enter goes to whatever has the focus once Restol is
    // answered, and must leave Calmol open.
    await page.keyboard.press('Enter');
    await page.keyboard.press('Enter');
    await due('Calmol');
    // What isn't timed waits, and doesn't push a dose off a phone.
    const slept = page.getByRole('region', { name: 'When did you sleep?' });
    // `count()` doesn't wait, so this means something only because Calmol is known to be on the
    // screen by now.
    assert.equal(await slept.count(), 0);
    await page.clock.runFor(600);
    await press(page, 'Taken');
    await slept.waitFor();
    await press(page, 'Skip');

    await press(page, 'Settings');
    await page.locator('[data-pane="wellbeing"]').click();
    await press(page, 'Add medication');
    await page.getByLabel('Name', { exact: true }).fill('Twicol');
    await page.getByLabel('How many a day').fill('2');
    await press(page, 'Each at its own time');
    await press(page, 'Save');
    // The times weren't typed: two a day, each at its own time, gives 08:00 and 20:00.
    await page.getByText('08:00, 20:00 · every day').waitFor();
  },
);

journey(
  'the press after one whose button went away counts as well',
  {
    as: 'yara',
    at: '2026-07-06T08:10',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      wellbeing: { mode: 'priority', meals: false, bedtime: '23:00', wake: '07:00' },
      tasks: [task('letters', 'Tax letters')],
      meds: [{ id: 'q', name: 'Quietol', times: ['08:00', '08:12'], freq: 'daily', from: '2026-07-06' }],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    const due = page.getByText('Quietol is due');
    await press(page, 'Taken');
    // Both doses show the same words. Without this wait the next one could be met by the first
    // dose, still on its way out.
    await due.waitFor({ state: 'detached' });
    // 08:10 becomes 08:13, just past the second dose at 08:12.
    await later(3);
    await due.waitFor();
    await press(page, 'Taken');
    await due.waitFor({ state: 'detached' });
  },
);

journey(
  'a dose is asked about for two hours, also in a session, and noted from the history after that',
  {
    at: '2026-07-06T07:50',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      tasks: [task('letters', 'Tax letters', { len: 50 })],
      meds: [
        { id: 'q', name: 'Quietol', times: ['08:00'], from: '2026-07-01', created: '2026-07-01', count: 30 },
      ],
    },
  },
  async ({ page, later }) => {
    await page.goto('/app');
    const due = page.getByText('Quietol is due');
    await press(page, 'Start');
    await page.locator('#sessroot').waitFor();
    assert.equal(await due.count(), 0);
    // 08:02 by now: the dose has come due while the session runs, and the question must stand
    // inside it.
    await later(12);
    await page.locator('#sessroot').getByText('Quietol is due').waitFor();
    // 10:07, seven minutes after the two hours that began at 08:00.
    await later(125);
    await until('nobody is asked any more', async () => (await due.count()) === 0);
    await page.locator('#sessminbtn').click();

    await pane(page, 'wellbeing');
    // The stock is still 30, although the plan runs since 1 July: days without an answer take
    // nothing from it. The answer below makes it 29.
    await page.getByText('08:00 · every day · 30 days left').waitFor();
    await page.getByText('Mon 6, 08:00 · no answer').waitFor();
    await press(page, 'Taken: Quietol, Mon 6, 08:00');
    await page.getByText('Mon 6, 08:00 · taken').waitFor();
    await page.getByText('08:00 · every day · 29 days left').waitFor();
  },
);

/** Everything that a browser keeps for the application. */
const stores = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    // Opened without a version, so the database comes as the page left it and no upgrade is asked
    // for.
    const db = await new Promise<IDBDatabase>((done, failed) => {
      const asked = indexedDB.open('tolvek');
      asked.onsuccess = () => done(asked.result);
      asked.onerror = failed;
    });
    const all = await Promise.all(
      [...db.objectStoreNames].map(
        (name) =>
          new Promise<unknown>((done) => {
            const asked = db.transaction(name).objectStore(name).getAll();
            asked.onsuccess = () => done(asked.result);
          }),
      ),
    );
    // A connection left open would block the page if it wanted to upgrade or delete the database.
    db.close();
    // The values in `localStorage` are text already, so their quotes are escaped here. An
    // expression such as `"m1` still finds them, because the backslash stands before the quote.
    return JSON.stringify([{ ...localStorage }, { ...sessionStorage }, all]);
  });

/**
 * The journey above uses this too. By the time its first `await` is over the module has run to its
 * end, and the constant is set.
 */
const pane = async (page: Page, name: string) => {
  await press(page, 'Settings');
  await page.locator(`[data-pane="${name}"]`).click();
};

// The odd times, 22:22, 06:06 and 21:12, can be told apart in a long text. What is to vanish can
// be found by a name, a time, an id, a date or a stamp.
journey(
  'what was withdrawn stays gone, whatever a device without a network still holds',
  {
    as: 'yara',
    at: '2026-07-06T09:40',
    state: {
      healthConsent: { granted: true, v: '2026-11-02', at: 1, sent: true },
      wellbeing: { mode: 'balanced', bedtime: '22:22', wake: '06:06', askWake: false },
      meds: [{ id: 'm1', name: 'Quietol', times: ['21:12'], freq: 'daily', from: '2026-07-01' }],
      medLog: { 'm1|2026-07-05|21:12': { s: 'taken', at: 1_783_279_920_000 } },
      moveDone: { '2026-07-05': true },
      energy: { at: 1_783_279_920_000, level: 'low' },
    },
  },
  async ({ page: phone, another, ask }) => {
    const laptop = await another({ as: 'yara', at: '2026-07-06T09:40' });
    await Promise.all([phone, laptop].map((page) => page.goto('/app')));
    await Promise.all([phone, laptop].map((page) => page.locator('.nowline').waitFor()));
    await pane(laptop, 'wellbeing');
    await laptop.getByLabel('Wake-up', { exact: true }).fill('05:55');
    // Shows that the two browsers reach each other before one is cut off. The 05:55 is also what
    // both must still hold after the withdrawal.
    await until('the phone hears that the laptop writes', async () => /05:55/.test(await stores(phone)));
    await laptop.context().setOffline(true);
    // A change that can't be sent: the laptop now holds something newer of its own together with
    // the old records. The check after its return looks for the bedtime 22:22.
    await laptop.getByLabel('Bedtime', { exact: true }).fill('23:33');

    await pane(phone, 'privacy');
    await press(phone, 'Take it back');
    await press(phone, 'Delete it');
    await phone.getByText('None is kept.').waitFor();
    // The bars separate five alternatives, any of which is a leftover. The last is the stamp that
    // the dose and the energy level share, written as JSON writes it.
    const before = /Quietol|21:12|"m1|2026-07-05|1783279920000/;
    type Kept = { data: { healthConsent?: { granted: boolean } } };
    const onServer = () => ask<Kept>('GET', '/test/state/yara');
    // The server must have the withdrawal before the laptop returns, or the laptop would meet the
    // old state there and prove nothing.
    await until('the server knows', async () => !before.test(JSON.stringify(await onServer())));

    await laptop.context().setOffline(false);
    await until('the laptop knows', async () => !before.test(await stores(laptop)), 20_000);
    // The times that were set say nothing of anybody's health.
    for (const page of [phone, laptop]) assert.match(await stores(page), /22:22.*05:55/);
    await phone.keyboard.press('Escape');
    await pane(phone, 'wellbeing');
    const agree = button(phone, 'I agree');
    await pressHere(phone, 'Balance', agree);
    await agree.click();
    await phone.getByText('Meals', { exact: true }).first().waitFor();
    await until('it is agreed to again', async () => (await onServer()).data.healthConsent?.granted);

    // Read after the second consent, which must not bring the old records back. Comparing the
    // first match with `undefined` makes a failure show what was left, and `where` says in which
    // place.
    for (const [where, kept] of Object.entries({
      'the first browser': await stores(phone),
      'the second browser': await stores(laptop),
      'the server': JSON.stringify(await onServer()),
      'the export': JSON.stringify(await ask('GET', '/api/auth/export', undefined, 'yara')),
    }))
      assert.equal(kept.match(before)?.[0], undefined, where);
  },
);
