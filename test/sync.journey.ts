// One account on several devices: what is done on each ends up on all, and nobody waits for it.
import assert from 'node:assert/strict';
import type { Page, Route } from 'playwright-core';
import { type Ground, holdBack, journey, newTask, press, SET_UP, task, until } from './kit.ts';

/**
 * The app names the other device in its messages. With this user agent the journeys can expect
 * "your iPhone" on one side and "your computer" on the other.
 */
const IPHONE = {
  userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 Safari/604.1',
};

const nameField = (page: Page) => page.getByRole('textbox', { name: 'Task name' });
/**
 * The search stays inside the main part, so a name in a sheet does not count. It takes the first
 * match because a locator that finds several elements would fail on a click or a wait.
 */
const shown = (page: Page, name: string) => page.locator('#main').getByText(name, { exact: true }).first();

/**
 * Opening the sheet and filling it are separate steps, because takeOver has to open it twice but
 * fills it once.
 */
async function add(page: Page, name: string): Promise<void> {
  await newTask(page);
  await fill(page, name);
}

async function fill(page: Page, name: string): Promise<void> {
  await nameField(page).fill(name);
  await page.keyboard.press('Enter');
  // The field has to be gone before Tasks is pressed, or the press could come while the sheet is
  // still open.
  await nameField(page).waitFor({ state: 'detached' });
  await press(page, 'Tasks');
}

async function tasks(page: Page): Promise<void> {
  await page.goto('/app');
  await press(page, 'Tasks');
}

/** Another device was used a moment ago: this one says which, takes over by one press, and goes on with the task. */
async function takeOver(page: Page, name: string): Promise<void> {
  // This first press does not lead to the name field but to the lock sheet. Only after the
  // takeover does the second press open the form that fill expects.
  await newTask(page);
  await page.getByRole('heading', { name: 'Tolvek is open on your computer' }).waitFor();
  await page.locator('#locksheet').getByRole('button', { name: 'Work here instead' }).click();
  await page.getByText('Taken over').waitFor();
  await page.locator('#locksheet').waitFor({ state: 'detached' });
  await newTask(page);
  await fill(page, name);
}

/** The device in charge lets go a minute after its last edit. */
const free = (ask: Ground['ask']) => ask('POST', '/test/clock', { add: 61_000 });

/**
 * It reads ada's account only, whoever is signed in on the page. An account without tasks gives
 * undefined, which counts as not there.
 */
const onServer = async (ask: Ground['ask'], name: string) =>
  (await ask<{ data: { tasks?: { name: string }[] } }>('GET', `/test/state/ada`)).data.tasks?.some(
    (task) => task.name === name,
  );

journey(
  'a new device says nothing of an account that is still on its way',
  { as: 'ada' },
  async ({ page, another }) => {
    await tasks(page);
    await add(page, 'Water the plants');
    // The dot is waited for as attached, since it need not be visible. The phone comes only when
    // the first device no longer says that it is syncing.
    await page.locator('#syncdot:not([data-state="syncing"])').waitFor({ state: 'attached' });
    const phone = await another({ as: 'ada', window: IPHONE });
    // The phone's request for the state hangs until arrives is called, which keeps the loading
    // screen still long enough to be read.
    const arrives = await holdBack(phone, '**/api/state');
    await phone.goto('/app');
    await phone.locator('script[data-rest]').waitFor({ state: 'detached' });
    // The half second gives a hasty message, such as one about an empty list, time to appear
    // before the screen is read.
    await phone.waitForTimeout(500);
    // The whole text is compared, so one word too many fails, not just a missing one.
    assert.equal(await phone.locator('#main').innerText(), 'Now\n\nLoading\n\nNeed help now?');
    assert.ok(!(await phone.locator('#hdrcoins').isVisible()));
    arrives();
    await shown(phone, 'Water the plants').waitFor();
    assert.ok(await phone.locator('#hdrcoins').isVisible());
  },
);

journey(
  'work done offline on two devices is on both a moment later',
  { as: 'ada' },
  async ({ page, another, ask }) => {
    const phone = await another({ as: 'ada', window: IPHONE });
    await tasks(page);
    await tasks(phone);
    // Both devices are cut off before either adds anything. Otherwise the first task could reach
    // the other device early, and there would be no two separate changes to bring together.
    for (const each of [page, phone]) {
      await each.context().setOffline(true);
      await each.getByText('Offline. Everything still works and saves.').waitFor();
    }
    await add(page, 'Water the plants');
    await add(phone, 'Call grandma');
    // A page that was closed meanwhile has kept it.
    for (const each of [page, phone]) await each.context().setOffline(false);
    for (const each of [page, phone]) {
      // Each device must show both names. If the later save simply replaced the earlier one, one
      // of the tasks would be missing here.
      for (const name of ['Water the plants', 'Call grandma']) await shown(each, name).waitFor();
      assert.equal(await each.getByText('Offline.').count(), 0);
    }
    assert.ok(await onServer(ask, 'Call grandma'));
  },
);

journey(
  'what was decided on the phone at nine holds on the laptop at ten, and a return is paid once',
  {
    as: 'ada',
    at: '2026-07-05T20:00',
    state: {
      tasks: [
        task('a', 'Essay', { day: '2026-07-05' }),
        task('b', 'Call grandma', { deadline: '2026-07-09' }),
      ],
      memory: { starts: 3 },
      envMode: 'off',
    },
  },
  async ({ page: laptop, another }) => {
    await tasks(laptop);
    await shown(laptop, 'Essay').waitFor();
    // The laptop leaves the app for a bare address of the same server, so the app does not run
    // there while the phone decides. Its stored copy remains that of the evening before.
    await laptop.goto('/api/where');

    const phone = await another({ as: 'ada', at: '2026-07-06T09:00', window: IPHONE });
    await tasks(phone);
    await shown(phone, 'Essay').click();
    await press(phone, /^Remind me later/);
    // One day after 6 July gives the 2026-07-07 that is expected as remindOn below.
    await press(phone, /^In 1 day/);
    await press(phone, 'Save');
    await phone.locator('#rlatersheet').waitFor({ state: 'detached' });
    await phone.keyboard.press('Escape');
    await press(phone, 'Now');
    // Essay has just been put off, so the work that Start begins is the other task. Finishing it
    // gives the journey earnings that both devices must agree on.
    await press(phone, 'Start');
    await phone.locator('#pausebtn').waitFor();
    await press(phone, 'Finish task');
    await press(phone, 'Yes, it is done');
    // These five values are the decisions that must not differ between devices: where the essay
    // is, when it returns, what was earned, and two marks about the day. If the essay were gone,
    // reading its bucket would throw.
    const kept = (page: Page) =>
      page.evaluate(() => {
        const { tasks, earned, flags } = JSON.parse(localStorage.getItem('tolvek.v1') ?? '{}');
        const [essay] = tasks.filter((each: { id: string }) => each.id === 'a');
        return [essay.bucket, essay.remindOn, earned, flags.lapsePending, flags.lastOpenDay];
      });
    // Ten seconds on the page's clock let delayed work finish before the phone's state becomes the
    // measure for both devices.
    await phone.clock.runFor(10_000);
    const decided = await kept(phone);
    // Only three values are known beforehand. The earnings and the last open day are not fixed
    // here but compared between the devices further down.
    assert.deepEqual([decided[0], decided[1], decided[3]], ['later', '2026-07-07', false]);

    // Eight in the morning UTC is ten o'clock where clocks are two hours ahead, which is the hour
    // the title speaks of.
    await laptop.clock.setSystemTime(new Date('2026-07-06T08:00:00Z'));
    await tasks(laptop);
    // Two arrays are never equal by themselves in JavaScript, so their JSON texts are compared.
    const same = async (page: Page) => JSON.stringify(await kept(page)) === JSON.stringify(decided);
    await until('the laptop says the same', () => same(laptop));
    // Agreement once is not enough. Both clocks run on for twenty seconds, and a return paid a
    // second time by either device would then show as a different earned value.
    await laptop.clock.runFor(20_000);
    await phone.clock.runFor(20_000);
    assert.deepEqual([await kept(laptop), await kept(phone)], [decided, decided]);
  },
);

journey(
  'while a server refuses every save, the screen says that work stays here, and no longer once one got in',
  { as: 'ada', at: '2026-07-06T09:00' },
  async ({ page, ask, later }) => {
    await tasks(page);
    // The refusals are limited to forty, so the trouble ends by itself after enough tries and the
    // journey never has to switch it off.
    await ask('POST', '/test/fail', { method: 'PUT', path: '/api/state', status: 500, times: 40 });
    await add(page, 'Call grandma');
    const said = page.getByText('What you add stays safe on this device, and Tolvek keeps trying.');
    // The clock moves on by one minute at a time, at most twelve times, and stops as soon as the
    // condition holds. The last call after the loop is needed so that the twelfth minute counts as
    // well.
    const passes = async (holds: () => Promise<boolean>) => {
      for (let minutes = 0; minutes < 12 && !(await holds()); minutes++) await later(1);
      return holds();
    };
    assert.ok(await passes(async () => (await said.count()) > 0));
    // The message has to be true: while it stands on the screen, the server must not have the
    // task.
    assert.ok(!(await onServer(ask, 'Call grandma')));
    assert.ok(await passes(async () => (await said.count()) === 0));
    assert.ok(await onServer(ask, 'Call grandma'));
  },
);

journey('another device costs nobody who is writing a letter', { as: 'ada' }, async ({ page, another }) => {
  await tasks(page);
  await newTask(page);
  const text = 'Write the whole letter to the landlord, slowly';
  // The typing is not awaited here, so it goes on while the phone opens and takes over. Its 46
  // characters, 60 ms apart, take nearly three seconds.
  const writing = nameField(page).pressSequentially(text, { delay: 60 });
  const phone = await another({ as: 'ada', window: IPHONE });
  await tasks(phone);
  await takeOver(phone, 'Call grandma');
  // The text can only be compared once the last key has been pressed, however long the takeover
  // took.
  await writing;
  assert.equal(await nameField(page).inputValue(), text);
  await shown(page, 'Call grandma').waitFor();
  // The same check comes again after the phone's task has arrived, because drawing the list anew
  // could empty the field or replace it.
  assert.equal(await nameField(page).inputValue(), text);
});

journey(
  'what is removed and brought back is there on both',
  { as: 'ada' },
  async ({ page, another, ask }) => {
    const phone = await another({ as: 'ada', window: IPHONE });
    await tasks(page);
    await add(page, 'Call grandma');
    await tasks(phone);
    await shown(phone, 'Call grandma').waitFor();
    await shown(page, 'Call grandma').click();
    await press(page, 'Remove');
    // The removal must have reached the phone before it is undone. Otherwise the undo might be
    // over before the phone ever saw a change.
    await shown(phone, 'Call grandma').waitFor({ state: 'detached' });
    await page.waitForTimeout(3000);
    await press(page, 'Undo');
    await shown(phone, 'Call grandma').waitFor();
    // The first device made the last edit and is still in charge. Moving the server's clock past
    // the minute frees the account before the phone loads again.
    await free(ask);
    await phone.reload();
    // After the reload the task comes from what was stored and synced, not from what happened to
    // be on the screen.
    await shown(phone, 'Call grandma').waitFor();
    await shown(page, 'Call grandma').waitFor();
  },
);

journey(
  'one device is in charge, and the other takes over by one press',
  { as: 'ada' },
  async ({ page, another, ask }) => {
    const phone = await another({ as: 'ada', window: IPHONE });
    await tasks(page);
    await add(page, 'Call grandma');
    await tasks(phone);
    await phone.getByText('Tolvek is also open on your computer. Changes here still save.').waitFor();
    await takeOver(phone, 'Water the plants');
    // The roles have changed: the computer now reads that the phone is open, and it receives the
    // phone's task without a reload.
    await page.getByText('Tolvek is also open on your iPhone.').waitFor();
    await shown(page, 'Water the plants').waitFor();
    await free(ask);
    // The notice has to go by itself when the other device lets go, with no press on this one.
    await page.getByText('Tolvek is also open on your iPhone.').waitFor({ state: 'detached' });
  },
);

journey(
  'after another person signs in here, not a word of the first is left',
  { as: 'ada' },
  async ({ page, ask, complaints }) => {
    await tasks(page);
    await add(page, 'Ask Dr Petrescu about the dose');
    await ask('POST', '/test/account', { username: 'bob', state: SET_UP });
    // A second tab in the same context shares the storage and the sign-in. Signing out in the
    // first must bring this one to the sign-in page too, or it would go on showing the old
    // account.
    const other = await page.context().newPage();
    await other.goto('/app');
    await press(page, 'Settings');
    await page.getByRole('button', { name: /^Account/ }).click();
    await press(page, 'Sign out');
    for (const each of [page, other]) await each.getByRole('heading', { name: 'Welcome back' }).waitFor();
    // Leaving nothing behind must not mean losing it: the task is on the server although this
    // device forgets it.
    assert.ok(await onServer(ask, 'Ask Dr Petrescu about the dose'));

    // It gathers what the page can read of its own traces into one text: both storages, the
    // addresses and bodies in each cache, the rows of each database, and the document as it
    // stands. One pattern can then search them all.
    const left = () =>
      page.evaluate(async () => {
        const texts = [localStorage, sessionStorage].map((store) => JSON.stringify({ ...store }));
        for (const name of await caches.keys()) {
          const cache = await caches.open(name);
          texts.push(...(await cache.keys()).map(({ url }) => url));
          for (const kept of await cache.matchAll()) texts.push(await kept.text());
        }
        for (const { name = '' } of await indexedDB.databases()) {
          // IndexedDB answers through events, so the opening and each reading are wrapped in a
          // promise that can be awaited.
          const db = await new Promise<IDBDatabase>((done) => {
            const asked = indexedDB.open(name);
            asked.onsuccess = () => done(asked.result);
          });
          for (const store of db.objectStoreNames)
            await new Promise((done) => {
              const asked = db.transaction(store).objectStore(store).getAll();
              asked.onsuccess = () => done(texts.push(name, JSON.stringify(asked.result)));
            });
          // A connection left open would hold up the app if it wants to delete or upgrade this
          // database later.
          db.close();
        }
        texts.push(document.documentElement.outerHTML);
        return texts.join('\n');
      });
    // The word boundaries keep the short name from matching inside longer words, so only the name
    // by itself counts as a trace.
    assert.doesNotMatch(await left(), /Petrescu|\bada\b/);
    await page.getByLabel('Username').fill('bob');
    await page.getByLabel('Password', { exact: true }).fill('calm harbour');
    await press(page, 'Sign in');
    await press(page, 'Tasks');
    await page.getByText('Nothing here yet').waitFor();
    // The search is repeated after bob has signed in, since filling the new account could bring
    // something old back into the storage.
    assert.doesNotMatch(await left(), /Petrescu|\bada\b/);
    // The way back through the browser's history shows nothing either.
    await page.goBack();
    await page.goBack();
    await page.waitForTimeout(500);
    assert.doesNotMatch(await page.content(), /Petrescu/);
    // The list is emptied in place because it belongs to the ground that the journey was given. A
    // new array would leave that one full.
    complaints.length = 0;
  },
);

journey(
  'a sign-in that the server ended leaves nothing for the next person',
  { as: 'ada' },
  async ({ page, ask }) => {
    await tasks(page);
    await add(page, 'Ask Dr Petrescu about the dose');
    // The task has to be on the server before the sign-in ends, or there would be nothing of ada's
    // account for the next person to come upon.
    await until('it is saved', () => onServer(ask, 'Ask Dr Petrescu about the dose'));
    await ask('POST', '/test/account', { username: 'bob', state: SET_UP });
    await ask('POST', '/test/account/ada', { endTokens: true });
    // The tokens were ended on the server alone, and the reload makes the page meet that.
    await page.reload();
    await page.getByRole('heading', { name: 'Welcome back' }).waitFor();
    await page.getByLabel('Username').fill('bob');
    await page.getByLabel('Password', { exact: true }).fill('calm harbour');
    await press(page, 'Sign in');
    await press(page, 'Tasks');
    await page.getByText('Nothing here yet').waitFor();
    assert.doesNotMatch(await page.evaluate(() => JSON.stringify({ ...localStorage })), /Petrescu/);
    const { data } = await ask<{ data: object }>('GET', '/test/state/bob');
    // A clean screen is not enough. What was left on the device could also have been sent into
    // bob's account, so his state on the server is searched as well.
    assert.doesNotMatch(JSON.stringify(data), /Petrescu/);
  },
);

journey('work that could not be sent is never lost by signing out', { as: 'ada' }, async ({ page, ask }) => {
  await tasks(page);
  await page.context().setOffline(true);
  await add(page, 'Call grandma');
  // This is used once, while offline, when it has to end in a question. The second time the
  // settings are still open, so only the last press is repeated.
  const out = async () => {
    await press(page, 'Settings');
    await page.getByRole('button', { name: /^Account/ }).click();
    await press(page, 'Sign out');
  };
  await out();
  await page.getByRole('heading', { name: 'Some work is not saved online yet' }).waitFor();
  await press(page, 'Stay signed in');
  await page.context().setOffline(false);
  // Signing out again makes sense only after the work has arrived; before that the same question
  // could come back.
  await until('it is saved', () => onServer(ask, 'Call grandma'));
  await page.locator('#setsheet').waitFor();
  await press(page, 'Sign out');
  await page.getByRole('heading', { name: 'Welcome back' }).waitFor();
});

journey('what another device changed meanwhile comes first', { as: 'ada' }, async ({ page, another }) => {
  await tasks(page);
  // The page leaves the app but its context keeps the stored copy, so on its return it holds an
  // older state than the server.
  await page.goto('about:blank');
  const phone = await another({ as: 'ada', window: IPHONE });
  await tasks(phone);
  await add(phone, 'Call grandma');
  await phone.waitForTimeout(1500);
  // The route has to stand before the app is opened, or the first request would already have gone
  // through and the dialog might not be seen.
  const arrive = await holdBack(page, '**/api/state');
  await page.goto('/app');
  await page.getByRole('dialog', { name: 'Bringing you up to date' }).waitFor();
  arrive();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await shown(page, 'Call grandma').waitFor();
});

journey(
  'what was done behind a hotel’s sign-in page is not taken for sent',
  { as: 'ada' },
  async ({ page, another, ask }) => {
    await tasks(page);
    // A live stream that is answered with a page is a complaint of the browser's own.
    const hotel = (route: Route) =>
      route.request().resourceType() === 'eventsource'
        ? route.abort()
        : route.fulfill({ contentType: 'text/html', body: '<h1>Welcome</h1>' });
    // Each other request to the API now gets a web page with status 200. A client that looked only
    // at the status would take its save for done and forget to send it again.
    await page.route('**/api/**', hotel);
    await add(page, 'Water the plants');
    await page.waitForTimeout(1500);
    // The first device edited last. A minute on the server's clock lets the phone add its task
    // without having to take over.
    await free(ask);
    const phone = await another({ as: 'ada', window: IPHONE });
    await tasks(phone);
    await add(phone, 'Call grandma');
    await until('it is saved', () => onServer(ask, 'Call grandma'));
    // The same function must be given as before, because only that handler is taken off the
    // address.
    await page.unroute('**/api/**', hotel);
    await page.reload();
    await press(page, 'Tasks');
    // The task from behind the sign-in page must be sent now, and it must join the phone's newer
    // one without replacing it.
    for (const name of ['Call grandma', 'Water the plants']) await shown(page, name).waitFor();
    await shown(phone, 'Water the plants').waitFor();
  },
);
