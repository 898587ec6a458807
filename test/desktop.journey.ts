import { strict as assert } from 'node:assert';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { chromiumPath } from '../script/desktop.ts';
import { button, type Ground, journey, press, task, until } from './kit.ts';
import { type Desk, desk, type Line, lineTo, signIn } from './program.ts';

/** A journey at a computer that has the program. */
const atDesk = (go: (ground: Ground, desk: Desk, line: Line) => Promise<void>) => async (ground: Ground) => {
  const line = await lineTo(ground.url);
  const there = await desk(ground, line.url);
  try {
    await go(ground, there, line);
  } catch (fault) {
    there.picture(`desk-${process.pid}-${Date.now() % 100_000}`);
    throw fault;
  } finally {
    await there.end();
    await line.cut();
  }
};

/** The program keeps the computer's own time. */
const { timeZone: zone } = Intl.DateTimeFormat().resolvedOptions();

journey(
  'the desktop program’s window closes, the program runs on, and a second start brings it back',
  atDesk(async (ground, desk, line) => {
    const one = await desk.start();
    await signIn(one.page(), ground.page, line.url);
    await until('the window', () => one.seen().length === 1);
    const { host } = one;
    const first = one.page();
    one.keys('alt+F4');
    await until(
      'the window to be gone',
      () => one.page() !== first && one.page() && !one.seen().length,
      15_000,
    );
    assert.deepEqual(
      host.record.notices.map(({ title }) => title),
      ['Tolvek is still running'],
    );
    await assert.rejects(desk.start(['--add']), /One runs already/);
    await until('the window to be back', () => one.seen().length === 1, 15_000);
    await one.page().locator('#sheet').waitFor();
    desk.picture('add');
  }),
);

journey(
  'an alarm that was added on the phone rings at the computer, and again after a snooze and a new start',
  { at: '2027-01-04T14:50', zone, state: { remind: { timed: { leads: [0], style: 'alarm' } } } },
  atDesk(async (ground, desk, line) => {
    const { page: phone } = ground;
    const ahead = new Date(2027, 0, 4, 14, 50).getTime() - Date.now();
    await phone.goto('/app');
    const one = await desk.start([], { ahead });
    await signIn(one.page(), phone, line.url);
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
    await until('the window to be gone', () => !one.seen().length, 15_000);

    await press(phone, 'Tell Tolvek');
    await phone.locator('#planText').fill('dentist today 15:00');
    await press(phone, 'Build my plan');
    const { program, host } = one;
    await until('the alarm to be laid', () => program.alarms.length, 30_000);
    assert.deepEqual(
      program.alarms.map(({ at, message }) => [new Date(at).toTimeString().slice(0, 5), message]),
      [['15:00', 'Dentist']],
    );
    host.sleep((program.alarms[0]?.at ?? 0) - host.now() - 1000);
    await until('the alarm in front', () => one.front() === 'Alarm', 15_000);
    const alarm = host.pageOf('Alarm');
    assert.ok(alarm);
    await alarm.getByText('15:00').waitFor();
    await until('the sound', async () => (await alarm.evaluate('globalThis.sounds')) === 'running');
    desk.picture('alarm');
    await press(alarm, 'In 5 minutes');
    await until('it to be answered', () => program.alarms.length);
    const later = program.alarms[0]?.at ?? 0;
    await host.kill();

    const two = await desk.start(['--hidden'], { ahead: later - Date.now() - 8000 });
    await until('the alarm once more', () => two.front() === 'Alarm', 20_000);
    assert.ok(two.host.now() >= later);
    assert.deepEqual(two.seen(), ['Alarm']);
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
    await one.host.kill();
    await line.cut();

    const two = await desk.start();
    const page = two.page();
    await page.getByText('Water the plants').first().waitFor();
    desk.picture('offline');
    two.choose('Add a task');
    const name = page.locator('#sheet #tname');
    await name.fill('Call the bank');
    await press(page, 'Add to queue');
    await page.locator('#sheet').waitFor({ state: 'detached' });
    two.choose('Add a task');
    await name.fill('Post the par');
    await line.mend();
    await other.getByText('Call the bank').first().waitFor({ timeout: 60_000 });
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
    await small?.getByText(/^24:\d\d$/).waitFor();
    desk.picture('small');
    one.program.showMain();
    await until('it to be gone', () => host.pages().length === 1, 15_000);
    assert.equal(host.pages()[0], main);

    one.program.stopFocus();
    one.program.widget.plan = {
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
    await medium?.getByText(/^\+\d more$/).waitFor();
    const rows = medium?.locator('#day li:visible');
    const more = await medium?.locator('#more').textContent();
    assert.equal(Number(await rows?.count()) + Number.parseInt(more ?? '', 10), 9);
    desk.picture('medium');
  }),
);

journey(
  'what leads away from the application opens in the browser',
  atDesk(async (ground, desk, line) => {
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
    await button(page, 'Sail now').waitFor();
    away.close();
  }),
);

const running = ({ exitCode, signalCode }: { exitCode: number | null; signalCode: string | null }) =>
  exitCode === null && signalCode === null;

journey(
  'chosen programs close while a session runs, and stay open after it',
  { state: { tasks: [task('a', 'Write the letter', { len: 25 })] } },
  atDesk(async (ground, desk, line) => {
    const one = await desk.start();
    const { host, program } = one;
    await signIn(one.page(), ground.page, line.url);
    const calc = desk.run('xcalc');
    await until('the calculator', () => one.front() === 'Calculator', 15_000);

    one.choose('Programs to block');
    await until('the picker', () => host.pageOf('Programs to block')?.url().includes('picker.html'), 15_000);
    const picker = host.pageOf('Programs to block');
    assert.ok(picker);
    await picker.getByPlaceholder('Search programs').fill('calc');
    await picker.getByRole('checkbox', { name: /calc/i }).first().check();
    desk.picture('picker');
    await picker.getByPlaceholder(/^Program name/).fill('XTerm');
    await picker.keyboard.press('Enter');
    await press(picker, 'Save');
    await until('it to be kept', () => program.settings.apps.length === 2);
    assert.deepEqual([...program.settings.apps].sort(), ['xcalc', 'xterm']);

    await press(one.page(), 'Start');
    await until('the hold', () => program.widget.session, 15_000);
    desk.raise('Calculator');
    await until('the calculator to be closed', () => !running(calc), 10_000);
    const terminal = desk.run('xterm', '-T', 'Terminal');
    await until(
      'the other one, too',
      () => {
        desk.raise('Terminal');
        return !running(terminal);
      },
      15_000,
    );
    const said = host.record.notices.filter(({ title }) => title === 'In a session').map(({ body }) => body);
    assert.deepEqual(said, [
      'xcalc stays closed until your session ends.',
      'xterm stays closed until your session ends.',
    ]);

    program.stopFocus();
    const again = desk.run('xcalc');
    await until('the calculator once more', () => one.front() === 'Calculator', 15_000);
    await new Promise((done) => setTimeout(done, 3000));
    assert.ok(running(again));
  }),
);

journey(
  'an editor that a session closes asks about its text first',
  atDesk(async (_, desk) => {
    const one = await desk.start();
    const { program } = one;
    const editor = desk.run('mousepad', '--disable-server');
    await until('the editor', () => /Mousepad/.test(one.front()), 20_000);
    one.type('Dear Anna');
    await until('its text', () => /^\*/.test(one.front()));
    program.settings.apps = ['mousepad'];
    program.startFocus({ minutes: 25 });
    const asked = () => {
      desk.raise('Save Changes');
      return one.front() === 'Save Changes';
    };
    await until('its question', asked, 15_000);
    await new Promise((done) => setTimeout(done, 5000));
    assert.ok(running(editor), 'ended with its text');
    // Thought better of it: the text is in front again, and is asked about again.
    one.keys('Escape');
    desk.raise('Untitled');
    await new Promise((done) => setTimeout(done, 1000));
    await until('its question once more', asked, 15_000);
    assert.ok(running(editor), 'ended with its text');
    program.stopFocus();
  }),
);

journey(
  'of a blocked site only the tab closes',
  atDesk(async (_, desk) => {
    const one = await desk.start();
    const tab = (title: string) => `data:text/html,<title>${title}</title>`;
    const profile = `--user-data-dir=${desk.data}/browser`;
    const browser = desk.run(
      chromiumPath(),
      profile,
      '--no-sandbox',
      '--test-type',
      '--no-first-run',
      tab('Tea'),
      tab('Notes'),
    );
    await until('the browser', () => one.seen().some((title) => /^(Tea|Notes)/.test(title)), 20_000);
    desk.run(chromiumPath(), profile, '--no-sandbox', '--test-type', tab('Example - Home'));
    await until(
      'the site in front',
      () => {
        desk.raise('Example - Home');
        return one.front().startsWith('Example - Home');
      },
      20_000,
    );
    one.program.startFocus({ minutes: 25, sites: ['example.com'] });
    await until('another tab in its place', () => /^(Tea|Notes)/.test(one.front()), 15_000);
    await new Promise((done) => setTimeout(done, 3000));
    assert.match(one.front(), /^(Tea|Notes)/);
    assert.ok(running(browser));
    assert.deepEqual(
      one.host.record.notices.at(-1)?.body,
      'example.com stays closed until your session ends.',
    );
  }),
);
