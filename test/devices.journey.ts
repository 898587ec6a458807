// The application at home on a phone, an iPhone and a computer: test/host.ts stands in for them.
import { strict as assert } from 'node:assert';
import type { Page } from 'playwright-core';
import type { Held } from '../server/host.ts';
import { barriers, type Ground, journey, press, task, until } from './kit.ts';

/** A pause takes a held button. */
async function pause(page: Page): Promise<void> {
  // The clock runs only while Space is down, so all 16 seconds count as holding; with the key let
  // go first, the button would not have been held for them.
  await page.locator('#pausebtn').click();
  // The keyboard sends Space to whatever has the focus, so the button must have it before the key
  // goes down.
  await page.locator('#holdbtn').focus();
  await page.keyboard.down('Space');
  await page.clock.runFor(16_000);
  await page.keyboard.up('Space');
  await page.locator('#resumebtn').waitFor();
}

/** What the device holds. */
const held = ({ ask }: Ground, host = 'android') => ask<Held>('GET', `/test/host?host=${host}`);

journey('a phone shows its own picture until the first screen stands', async (ground) => {
  await ground.page.goto('/app?host=android');
  // The test host keeps a list of what plugins were told, and it is asked again and again until a
  // hide for the splash screen is in it.
  await until('the picture to go', async () =>
    (await held(ground)).told.some(({ plugin, verb }) => plugin === 'SplashScreen' && verb === 'hide'),
  );
  const root = ground.page.locator('html');
  assert.equal(await root.getAttribute('data-native'), '1');
  // The locator is looked up anew in each page, so the same `root` serves here. With no host
  // named, the attribute has to be absent altogether, which getAttribute reports as null.
  await ground.page.goto('/app?host=');
  assert.equal(await root.getAttribute('data-native'), null);
});

const at = '2026-07-06T08:00';
/**
 * Ten hours after `at`. The notices expected further down are in UTC, where this start of 18:00 is
 * 16:00: local time is two hours ahead in these journeys.
 */
const lecture = { id: 'l', name: 'Lecture', date: '2026-07-06', day: 1, start: '18:00', end: '19:00' };

journey(
  'the phone’s clock rings, and what it refuses comes as a notice, also with the page closed',
  { at, state: { timetable: [lecture], remind: { timed: { leads: [15, 0], style: 'alarm' } } } },
  async (ground) => {
    const { page, ask, later } = ground;
    await page.goto('/app?host=android');
    // Two leads give two alarms: 15 minutes before 18:00 is 17:45, and a lead of 0 is 18:00
    // itself. No notice may stand beside them, or the same lecture would be announced twice.
    await until(
      'two alarms and no notice',
      async () => {
        const { alarms, notices } = await held(ground);
        return alarms.length === 2 && !notices.length;
      },
      20_000,
    );
    const { alarms } = await held(ground);
    // Hour and minutes arrive as numbers and are joined without padding, hence 18:0 for six
    // o'clock.
    assert.deepEqual(
      alarms.map(({ hour, minutes, message }) => `${hour}:${minutes} ${message}`),
      ['17:45 Lecture', '18:0 Lecture'],
    );
    // A fresh page works out the same reminders again. The minute that passes gives it time to lay
    // them a second time, and the count must still be two.
    await page.reload();
    await later(1);
    assert.equal((await held(ground)).alarms.length, 2, 'laid again, a third rings');

    // Another phone, whose clock refuses a second later.
    await ask('POST', '/test/host', { host: 'android', alarms: [], but: { 'TolvekFocus.setAlarm': 'late' } });
    // What the page keeps about the device goes as well, so that the reload does not start from
    // what it had noted with the first phone, whose alarms are gone from the host.
    await page.evaluate(() => localStorage.removeItem('tolvek.device.v1'));
    await page.reload();
    await until('two notices', async () => (await held(ground)).notices.length === 2, 20_000);
    await later(1);
    // The page is closed before the notices are read, so what counts here is what the phone itself
    // holds and not something a running page would still do.
    await page.close();
    assert.deepEqual(
      (await held(ground)).notices.map(({ title, at }) => `${at} ${title}`),
      ['2026-07-06T15:45:00.000Z Lecture', '2026-07-06T16:00:00.000Z Lecture'],
    );
  },
);

// The task is there so that the day has something to thin out besides the lecture. Only notices
// with the lecture's title are compared, since others may come and go with the calm period.
journey(
  'a calm period takes no appointment off the phone',
  { at, state: { timetable: [lecture], tasks: [task('a', 'Write the letter')] } },
  async (ground) => {
    const { page, later } = ground;
    const reminder = async () =>
      (await held(ground)).notices.filter(({ title }) => title === 'Lecture').map(({ at }) => at);
    await page.goto('/app?host=android');
    // The length serves as the condition: 0 is falsy and keeps the wait going until the first
    // reminder is laid.
    await until('it is laid', async () => (await reminder()).length, 20_000);
    await press(page, 'Too much right now');
    await later(2);
    await page.close();
    // No leads are set in this state, and the single reminder expected is a quarter of an hour
    // before the start: 17:45 here, 15:45 in UTC.
    assert.deepEqual(await reminder(), ['2026-07-06T15:45:00.000Z']);
  },
);

// An error and an answer that doesn't come can each hold up a page in their own way, so each
// manner gets a journey.
for (const manner of ['throw', 'hang'] as const)
  journey(
    `a phone on which everything would ${manner} holds nothing up, and the page reminds`,
    { at, state: { timetable: [{ ...lecture, start: '08:05' }], remind: { timed: { leads: [0] } } } },
    async ({ page, ask, later }) => {
      // Gives every listed plugin the same manner, as in { LocalNotifications: 'hang',
      // TolvekFocus: 'hang' } and so on. Here whole plugins are named, where an earlier journey
      // names a single method.
      const but = Object.fromEntries(
        ['LocalNotifications', 'TolvekFocus', 'Haptics', 'StatusBar', 'SplashScreen'].map((x) => [x, manner]),
      );
      await ask('POST', '/test/host', { host: 'android', but });
      // An init script runs before the page's own scripts, so the page finds this class in place
      // of the browser's. Permission is already granted, and each title lands in `said`, where the
      // test can read it.
      await page.addInitScript(`globalThis.said = [];
        globalThis.Notification = class { static permission = 'granted'; constructor(title) { said.push(title); } };`);
      await page.goto('/app?host=android');
      await page.getByText('Lecture').first().waitFor({ timeout: 10_000 });
      await later(6);
      await until('the page to say it', () => page.evaluate('said.includes("Lecture")'));
    },
  );

journey(
  'the phone holds shut what was chosen while somebody works, and lets go at a pause',
  {
    at,
    state: {
      tasks: [task('a', 'Write the letter', { len: 25 })],
      blockSites: ['news.example'],
    },
  },
  async (ground) => {
    const { page, later } = ground;
    await page.goto('/app?host=android');
    await press(page, 'Start');
    await later(0.1);
    // `shut` stays falsy until the blocker has been told, so the wait ends with the first report.
    // Its content is compared separately, which shows the difference if a field is wrong.
    await until('the blocker to hear of it', async () => (await held(ground)).shut, 20_000);
    // The minutes come from the task's `len` and the sites from `blockSites`: what is handed over
    // is the state of this account, together with the task's name.
    assert.deepEqual((await held(ground)).shut, {
      minutes: 25,
      openEnded: false,
      sites: ['news.example'],
      name: 'Write the letter',
    });
    await pause(page);
    await until('it to let go', async () => !(await held(ground)).shut, 20_000);
    // A list without notices passes too, since `every` is true of an empty one. Only the notice
    // for the day's plan may remain; one about the session would ring during the pause.
    await until(
      'no line of the session to come',
      async () => (await held(ground)).notices.every(({ title }) => title === 'Your plan for the day'),
      20_000,
    );
  },
);

journey(
  'an iPhone’s lock screen has the same clock as the session, also after a pause',
  { at, state: { tasks: [task('a', 'Write the letter', { len: 25 })] } },
  async (ground) => {
    const { page, later } = ground;
    const session = async () => (await held(ground, 'iphone')).session as Record<string, unknown> | null;
    /** The seconds by which the lock screen and the session's own clock are apart. */
    const apart = async () => {
      // Without a session `endsAt` is undefined, the difference becomes NaN, and NaN <= 2 is
      // false: a missing session fails the check instead of passing it.
      const { endsAt } = (await session()) ?? {};
      // The timer's text and the time are read in one go inside the page, so no time passes
      // between two calls to it. The text 24:58 becomes 24 * 60 + 58 = 1498 seconds.
      const [left, now] = await page.evaluate(() => {
        const [, minutes, seconds] =
          /(\d+):(\d\d)/.exec(document.querySelector('#timer')?.textContent ?? '') ?? [];
        return [Number(minutes) * 60 + Number(seconds), Date.now()] as const;
      });
      // `endsAt` and `now` are in milliseconds, `left` in seconds. An end 1,499,000 ms away beside
      // a timer at 24:58 gives |1499 - 1498| = 1.
      return Math.abs((Number(endsAt) - now) / 1000 - left);
    };
    await page.goto('/app?host=iphone');
    await press(page, 'Start');
    await later(0.1);
    await until('the lock screen to know', async () => (await session())?.['on'], 20_000);
    assert.ok((await apart()) <= 2);
    await later(5);
    await pause(page);
    await until('the pause', async () => (await session())?.['paused'], 20_000);
    // Ten minutes pass in the pause. If the end were not moved on resuming, the two clocks would
    // be about 600 seconds apart, far beyond the two allowed below.
    await later(10);
    await press(page, 'Resume task');
    await until('it to go on', async () => !(await session())?.['paused'], 20_000);
    assert.ok((await apart()) <= 2);
  },
);

const shift = { id: 's', name: 'Shift', date: '2026-07-06', day: 1, start: '09:00', end: '17:00' };
/**
 * Day and date come from the shift, so the call lies wholly inside it, from 10:00 to 10:30 within
 * 09:00 to 17:00.
 */
const call = {
  ...shift,
  id: 'c',
  name: 'Call',
  start: '10:00',
  end: '10:30',
  link: 'https://meet.example/abc',
};

journey(
  'a call in the middle of a shift is the next thing, on Now and outside the page',
  { at: '2026-07-06T09:55', state: { timetable: [shift, call] } },
  async (ground) => {
    const { page, later } = ground;
    const next = async () => (await held(ground)).next?.['name'];
    await page.goto('/app?host=android');
    await page.getByRole('link', { name: 'Join' }).waitFor();
    await until('the widget to name the call', async () => (await next()) === 'Call', 20_000);
    // From 09:55 this leads to 10:31, a minute after the call has ended, while the shift still has
    // hours to go and must be named again.
    await later(36);
    await until('the shift', async () => (await next()) === 'Shift', 20_000);
    await page.getByRole('region', { name: 'Shift is on now' }).waitFor();
  },
);

journey(
  'the widget is empty once the day’s last task is done',
  { at, state: { tasks: [task('a', 'Write the letter')] } },
  async (ground) => {
    const { page } = ground;
    const next = async () => (await held(ground)).next?.['name'];
    await page.goto('/app?host=android');
    // The widget has to name the task first; otherwise an empty one at the end could mean that it
    // had never been filled.
    await until('the widget to name it', async () => (await next()) === 'Write the letter', 20_000);
    await press(page, 'Mark Write the letter done');
    await press(page, 'Yes, it is done');
    await until('the widget to be empty', async () => (await next()) === '', 20_000);
  },
);

journey(
  'who signs out leaves nothing on the phone',
  { at, state: { timetable: [lecture] } },
  async (ground) => {
    const { page } = ground;
    await page.goto('/app?host=android');
    await until(
      'a notice and a name',
      async () => {
        const { notices, next } = await held(ground);
        return notices.length === 1 && next?.['name'] === 'Lecture';
      },
      20_000,
    );
    await press(page, 'Settings');
    await page.locator('[data-pane="security"]').click();
    await press(page, 'Sign out');
    await page.waitForURL(/login/);
    // Read once, without waiting: by the time the login page stands, the phone must already be
    // cleared, for no page of the account is left that could do it later.
    const { notices, next } = await held(ground);
    assert.deepEqual([notices, next?.['name']], [[], '']);
  },
);

journey(
  'a program that grew old is told of once for each opening, and one that no longer works stays told of',
  { at },
  async (ground) => {
    const { page, ask, later } = ground;
    // The program is given version 0.3.0 below: older than the latest, yet above the minimum, so
    // this release is an offer that can be put off. The tags in the notes are there to be shown as
    // they are.
    const release = { latest: '0.4.0', minimum: '0.2.0', notes: 'Alarms <b>ring</b> on time.' };
    // Each call loads the page anew and lets twelve seconds pass, so that the question about the
    // version can be asked and answered. A check for no sheet means something only after that
    // time.
    const open = async () => {
      await page.goto('/app?host=desktop');
      // The program's file is there.
      await page.evaluate(() => Object.assign(globalThis, { TOLVEK_EXE: true }));
      await later(0.2);
    };
    const sheet = page.locator('#updsheet');
    await ask('POST', '/test/host', { host: 'desktop', version: '0.3.0' });
    await ask('POST', '/test/versions', { desktop: { ...release, latest: '1.x' } });
    await open();
    assert.equal(await sheet.count(), 0, 'a version that is none');

    await ask('POST', '/test/versions', { desktop: release });
    const door = '**/api/app-version';
    // The answer arrives as a success but is HTML, as when some page stands between the program
    // and its server. It must be taken for no answer, and not use up the offer that is expected
    // next.
    await page.route(door, (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Hello</h1>' }));
    await open();
    assert.equal(await sheet.count(), 0, 'a page in place of an answer');
    await page.unroute(door);
    await open();
    // Found by its literal tags: had the notes been put in as markup, the text would read without
    // them and this would not match.
    await sheet.getByText('Alarms <b>ring</b> on time.').waitFor();
    await press(page, 'Not now');
    await open();
    assert.equal(await sheet.count(), 0, 'offered twice in one opening');

    // Now 0.3.0 lies below the minimum of 0.3.1. The sheet comes although the offer was declined
    // before, and neither Escape nor a click beside it may take it away.
    await ask('POST', '/test/versions', { desktop: { ...release, minimum: '0.3.1' } });
    await open();
    await sheet.waitFor();
    await page.keyboard.press('Escape');
    await page.mouse.click(5, 5);
    await later(0.1);
    assert.equal(await sheet.count(), 1);
    // Even when the program can't be used any further, the way to help has to open from the sheet
    // that blocks it.
    await sheet.getByRole('button', { name: 'Need help now?' }).click();
    await page.locator('#sossheet').waitFor();
  },
);

journey('a browser installs Tolvek by its own offer, where it has one', async ({ page }) => {
  // The page must be loaded first, since the offer is an event and reaches only listeners that are
  // already there.
  await page.goto('/app');
  // As text: what prepares functions for this side would not be there.
  await page.evaluate(`{
    const offer = new Event('beforeinstallprompt', { cancelable: true });
    offer.prompt = async () => { document.title = 'asked'; };
    offer.userChoice = Promise.resolve();
    dispatchEvent(offer);
  }`);
  await press(page, 'Settings');
  await page.locator('[data-pane="devices"]').click();
  await press(page, 'Install');
  // The title is changed only by the offer's own `prompt`, so it proves that the button used the
  // browser's offer.
  await until('the browser to ask', async () => (await page.title()) === 'asked');
  await press(page, 'Show me how');
  await page.getByRole('dialog', { name: 'Add Tolvek to your home screen' }).waitFor();
});

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Mobile/15E148 Safari/604.1';

journey('an iPhone’s browser shows the two steps', { window: { userAgent: IPHONE } }, async ({ page }) => {
  await page.goto('/app');
  await press(page, 'Settings');
  await page.locator('[data-pane="devices"]').click();
  await press(page, 'Show me how');
  const steps = page.locator('#instsheet .installsteps > li');
  await until('two steps', async () => (await steps.count()) === 2);
  assert.deepEqual(await barriers(page, '#instsheet'), []);
});

journey('what another app shares in stays text, and a stranger’s message links nothing', async (ground) => {
  const { page, ask } = ground;
  await ask('POST', '/test/host', {
    host: 'android',
    shared: { subject: '', text: '<img src=x onerror=alert(1)> Tea' },
  });
  await page.goto('/app?host=android');
  // The shared text has to arrive letter for letter as the value of a field, where markup is not
  // carried out.
  const name = page.locator('#sheet input').first();
  await name.waitFor();
  assert.equal(await name.inputValue(), '<img src=x onerror=alert(1)> Tea');

  const other = await ground.another({ as: 'other', window: { viewport: { width: 1200, height: 800 } } });
  await other.goto('/app');
  // Listeners run within dispatchEvent, so the storage can be read directly after it. A falsy
  // `from` stands for the page's own origin.
  const linked = (origin: string) =>
    other.evaluate((from) => {
      const data = { type: 'tolvek.ext.here', version: '1.0.0', line: 1 };
      dispatchEvent(new MessageEvent('message', { data, origin: from || location.origin }));
      return JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '{}').extLinked;
    }, origin);
  // The stranger has to come first: the link is kept in storage, and after an accepted message
  // this check could no longer tell who had made it.
  assert.equal(await linked('https://stranger.example'), undefined);
  assert.equal(await linked(''), true);
});
