/*
 * Runs the desktop program beside a browser page of the same account and checks its windows,
 * alarms, widgets and what it does without a network. atDesk hands each journey the browser page,
 * the means to start the program, and the line between program and server, which can be cut and
 * mended. A started program is signed in with the help of the browser page; after a kill the next
 * start needs no new sign-in, because what was stored is still there. Results are read from the
 * pages, from the program's own fields and from the host's record.
 */
import { strict as assert } from 'node:assert';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { button, journey, openTell, press, task, until } from './kit.ts';
import { atDesk, signIn } from './program.ts';

/** The program keeps the computer's own time. */
const { timeZone: zone } = Intl.DateTimeFormat().resolvedOptions();

journey(
  'the desktop program’s window closes, the program runs on, and a second start brings it back',
  atDesk(async (ground, desk, line) => {
    const one = await desk.start();
    await signIn(one.page(), ground.page, line.url);
    await until('the window', async () => (await one.seen()).length === 1);
    const { host } = one;
    const first = one.page();
    one.keys('alt+F4');
    // Closing puts another page in place of the old one, so three things are asked: the page is
    // not the first, there is one, and no window is seen.
    await until(
      'the window to be gone',
      async () => one.page() !== first && one.page() && !(await one.seen()).length,
      15_000,
    );
    assert.deepEqual(
      host.record.notices.map(({ title }) => title),
      ['Tolvek is still running'],
    );
    // The second start is refused, yet its --add reaches the running program, whose window comes
    // back with the sheet open.
    await assert.rejects(desk.start(['--add']), /One runs already/);
    await until('the window to be back', async () => (await one.seen()).length === 1, 15_000);
    await one.page().locator('#sheet').waitFor();
    desk.picture('add');
  }),
);

journey(
  'an alarm that was added on the phone rings at the computer, and again after a snooze and a new start',
  { at: '2027-01-04T14:50', zone, state: { remind: { timed: { leads: [0], style: 'alarm' } } } },
  atDesk(async (ground, desk, line) => {
    const { page: phone } = ground;
    // Shifts the program's clock so that it starts at 14:50 like the phone's. Months count from 0,
    // so 0 is January. The constructor takes local time, which is why the journey is given the
    // computer's zone.
    const ahead = new Date(2027, 0, 4, 14, 50).getTime() - Date.now();
    await phone.goto('/app');
    const one = await desk.start([], { ahead });
    await signIn(one.page(), phone, line.url);
    // Notes the state of the audio context at the moment a sound starts, then really starts it. A
    // suspended context plays nothing, so "running" tells an audible alarm from a silent one.
    await one
      .page()
      .context()
      .addInitScript(`{
      const start = OscillatorNode.prototype.start;
      OscillatorNode.prototype.start = function (at) {
        globalThis.sounds = this.context.state;
        start.call(this, at);
      };
    }`);
    one.keys('alt+F4');
    await until('the window to be gone', async () => !(await one.seen()).length, 15_000);

    await openTell(phone);
    await phone.locator('#planText').fill('dentist today 15:00');
    await press(phone, 'Build my plan');
    const { program, host } = one;
    await until('the alarm to be laid', () => program.alarms.length, 30_000);
    assert.deepEqual(
      program.alarms.map(({ at, message }) => [new Date(at).toTimeString().slice(0, 5), message]),
      [['15:00', 'Dentist']],
    );
    // Sleeps until one second before the alarm: from 14:52 that is 480,000 - 1,000 = 479,000 ms.
    // The program itself then has to ring at 15:00.
    host.sleep((program.alarms[0]?.at ?? 0) - host.now() - 1000);
    await until('the alarm in front', async () => (await one.front()) === 'Alarm', 15_000);
    const alarm = host.pageOf('Alarm');
    assert.ok(alarm);
    await alarm.getByText('15:00').waitFor();
    await until('the sound', async () => (await alarm.evaluate('globalThis.sounds')) === 'running');
    desk.picture('alarm');
    await press(alarm, 'In 5 minutes');
    await until('it to be answered', () => program.alarms.length);
    const later = program.alarms[0]?.at ?? 0;
    await host.kill();

    // The clock starts 8 seconds before the snoozed time, which was read before the kill. The
    // alarm must ring from what outlived the kill, with no main window beside it.
    const two = await desk.start(['--hidden'], { ahead: later - Date.now() - 8000 });
    await until('the alarm once more', async () => (await two.front()) === 'Alarm', 20_000);
    assert.ok(two.host.now() >= later);
    assert.deepEqual(await two.seen(), ['Alarm']);
  }),
);

journey(
  'the program opens without a network, and nothing that is being written is lost when it comes back',
  { state: { tasks: [task('a', 'Water the plants')] } },
  atDesk(async (ground, desk, line) => {
    const { page: other } = ground;
    await other.goto('/app');
    const one = await desk.start();
    await signIn(one.page(), other, line.url);
    await one.page().getByText('Water the plants').first().waitFor();
    // The program is killed before the line is cut, so the next start has only what lies on the
    // computer to show.
    await one.host.kill();
    await line.cut();

    const two = await desk.start();
    const page = two.page();
    await page.getByText('Water the plants').first().waitFor();
    desk.picture('offline');
    two.choose('Add a task');
    const name = page.locator('#sheet #tname');
    await name.fill('Call grandma');
    await press(page, 'Add to queue');
    await page.locator('#sheet').waitFor({ state: 'detached' });
    two.choose('Add a task');
    await name.fill('Post the par');
    await line.mend();
    // Now shows one task alone, and which one depends on the hour.
    await press(other, 'Tasks');
    await other.getByText('Call grandma').first().waitFor({ timeout: 60_000 });
    // Typed key by key and not filled in: "Post the par" becomes "Post the parcel" only if the
    // sheet, the focus and the place of the cursor outlived the return of the network.
    await page.keyboard.type('cel');
    assert.equal(await name.inputValue(), 'Post the parcel');
  }),
);

journey(
  'a small widget counts while the window is away, and a chosen one lists the day',
  { state: { tasks: [task('a', 'Write the letter', { len: 25 })] } },
  atDesk(async (ground, desk, line) => {
    const one = await desk.start();
    const { host } = one;
    await signIn(one.page(), ground.page, line.url);
    await press(one.page(), 'Start');
    await until(
      'the session to be known',
      () => one.program.widget.session?.name === 'Write the letter',
      15_000,
    );
    one.minimise();
    await until('the widget', () => host.pages().length === 2, 15_000);
    const [main, small] = host.pages();
    // A session of 25 minutes shows 24:59 down to 24:00 in its first minute, so a match also
    // proves that time is running.
    await small?.getByText(/^24:\d\d$/).waitFor();
    desk.picture('small');
    one.program.showMain();
    await until('it to be gone', () => host.pages().length === 1, 15_000);
    assert.equal(host.pages()[0], main);

    one.program.stopFocus();
    const plan = {
      day: new Date().toLocaleDateString('sv'),
      items: Array.from({ length: 9 }, (_, i) => ({
        from: 1380 + i,
        to: 1440,
        name: `Thing ${i + 1}`,
        kind: 'planned',
        done: false,
      })),
    };
    one.choose('Medium');
    await until('the chosen widget', () => host.pages().length === 2, 15_000);
    const medium = host.pages()[1];
    const rows = medium?.locator('#day li:visible');
    const more = medium?.locator('#more');
    await until('nine things to be shown or counted', async () => {
      // The application may just have told of its own day.
      Object.assign(one.program.widget, { plan });
      one.program.paintWidget();
      // With 5 rows visible and a text that starts with 4, 5 + 4 makes 9. An empty text gives NaN,
      // which fails the comparison, and the next try paints again.
      const left = Number.parseInt((await more?.textContent()) ?? '', 10);
      return left > 0 && Number(await rows?.count()) + left === 9;
    });
    desk.picture('medium');

    // With the program it comes back, and to where it can be seen.
    await host.kill();
    const { host: next } = await desk.start();
    await until('the widget of the next start', () => next.pages().length === 2, 15_000);
    // The gap between the widget's right side and the screen's, for example 1920 - 1580 - 320 =
    // 20. NaN is never below 40, so a page that is not ready just means another try.
    const edge = () =>
      next
        .pages()[1]
        ?.evaluate(() => screen.availWidth - screenX - outerWidth)
        // Its page may still be on its way.
        .catch(() => Number.NaN);
    await until('it to stand at the edge', async () => Number(await edge()) < 40, 15_000);
  }),
);

journey(
  'the widget sets sail also where another device was in charge',
  atDesk(async ({ page: phone }, desk, line) => {
    await phone.goto('/app');
    const one = await desk.start();
    await signIn(one.page(), phone, line.url);
    one.choose('Small');
    await until('the widget', () => one.host.pages().length === 2, 15_000);
    // Looks the widget up afresh at each press. The first press brings up the lock sheet, as the
    // phone was there before; the second has to start the session.
    const sail = async () => one.host.pages()[1]?.getByText('Sail now').click();
    await sail();
    await press(one.page(), 'Work here instead');
    await one.page().locator('#locksheet').waitFor({ state: 'detached' });
    await sail();
    await until('the voyage', () => one.program.widget.session, 15_000);
  }),
);

journey(
  'what leads away from the application opens in the browser',
  atDesk(async (ground, desk, line) => {
    // Sends a request for localhost on to /there at 127.0.0.1. The port is read when a request
    // comes, since listen(0) picks it later. The browser is expected to be given the address the
    // redirect leads to.
    const away = createServer((_, answer) =>
      answer
        .writeHead(302, { location: `http://127.0.0.1:${(away.address() as AddressInfo).port}/there` })
        .end(),
    );
    await new Promise<void>((done) => away.listen(0, 'localhost', done));
    const one = await desk.start();
    const page = one.page();
    await signIn(page, ground.page, line.url);
    const { port } = away.address() as AddressInfo;
    await page.evaluate((address) => void (location.href = address), `http://localhost:${port}/here`);
    await until('the browser to be asked', () => one.host.record.outside.length, 15_000);
    assert.deepEqual(one.host.record.outside, [`http://127.0.0.1:${port}/there`]);
    await page.evaluate(() => {
      const link = document.createElement('a');
      Object.assign(link, { href: 'https://news.example/x', target: '_blank', textContent: 'News' });
      document.querySelector('main')?.prepend(link);
    });
    await page.getByRole('link', { name: 'News' }).click();
    await until(
      'the browser once more',
      () => one.host.record.outside[1] === 'https://news.example/x',
      15_000,
    );
    // A file is fetched by the browser, which says where it came from.
    await page.evaluate(() => {
      const link = document.createElement('a');
      Object.assign(link, { href: '/webbundle.json', download: '', textContent: 'File' });
      document.querySelector('main')?.prepend(link);
    });
    await page.getByRole('link', { name: 'File' }).click();
    await until('the browser for the file', () => one.host.record.outside[2], 15_000);
    assert.match(one.host.record.outside[2] ?? '', /^http:.*\/webbundle\.json$/);
    // After three departures the application must still be standing in its own window.
    await button(page, 'Sail now').waitFor();
    away.close();
  }),
);
