/*
 * Runs the whole program on a fake host and checks what a person would notice: windows, notices,
 * menu entries and files. begun() lays down the data files, starts the program and hands back its
 * first window with short ways to call a verb and read a file. The tests then act as the page or
 * the person, through host.ask and window events. Time moves in two ways: host.pass lets timers
 * run, while replacing host.now moves the clock and leaves them standing, as sleep does. The fake
 * clock starts at 14:00, on which the expected times rest.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { desktopStrings } from '../../script/desktop.ts';
import type { Host } from '../host.ts';
import { processes } from '../processes.ts';
import { type FakeHost, fakeHost } from '../testing.ts';
import { SCRIPTS } from '../watch/windows.ts';
import { start } from './start.ts';

const MINUTE = 60_000;
const words = desktopStrings();

/**
 * The files must be there before start() reads them. A string is written as it is, so a test can
 * lay down broken JSON; anything else is turned into JSON first.
 */
async function begun(change: Partial<Host> = {}, files: Record<string, unknown> = {}, carry = false) {
  const host = fakeHost({ words, ...change });
  const { data, web } = host.folders;
  mkdirSync(data, { recursive: true });
  for (const [name, content] of Object.entries(files))
    writeFileSync(join(data, name), typeof content === 'string' ? content : JSON.stringify(content));
  // Gives the program a copy of the site to fall back on. The inline script is there for the test
  // that looks at the content policy.
  if (carry) {
    mkdirSync(web, { recursive: true });
    writeFileSync(join(web, 'app.html'), '<script>1</script>');
  }
  const program = await start(host);
  if (!program) throw new Error('One runs already');
  await host.pass(0);
  const [window] = host.windows;
  // The empty sender leaves the host's defaults in place, which pass for the application's own
  // page.
  const plugin = (name: string, given?: unknown) => host.ask('plugin', {}, name, given);
  const kept = (name: string) => JSON.parse(readFileSync(join(data, name), 'utf8'));
  return { host, program, window: window!, plugin, kept };
}
const said = (host: FakeHost) => host.notices.map(({ title }) => title);
/**
 * Built in the same way as pagesAt does it, so the address counts as the program's own. The window
 * must be the id of one that openPage has filled.
 */
const ownPage = (host: FakeHost, name: string, window: number) => ({
  address: `${pathToFileURL(host.folders.pages).href}/${name}.html`,
  window,
});

test('closed, the window is hidden, and that is said once', async () => {
  const { host, window, kept } = await begun();
  window.events.ready?.();
  expect(window.shown).toBe(true);
  window.pressClose();
  // Still open but out of sight: the program lives on behind its tray.
  expect([window.open, window.shown]).toEqual([true, false]);
  // This stands for a second launch with an argument. It brings the window back and has the page
  // run a script.
  host.events.started(['tolvek', '--add']);
  await host.pass(0);
  expect(window.shown).toBe(true);
  expect(host.scripts.at(-1)).toContain('"openSheet"');
  window.pressClose();
  // Two closings, one notice. The mark in settings.json is what holds the second one back.
  expect(said(host)).toEqual(['Tolvek is still running']);
  expect(kept('settings.json').toldTray).toBe(true);
  host.choose('Quit Tolvek');
  expect(host.ended).toBe(true);
});

// Without a tray there would be no way back to a hidden window.
test('without a tray closing the window ends the program', async () => {
  const { host, window } = await begun({ tray: () => null });
  window.pressClose();
  expect([host.ended, window.open]).toEqual([true, false]);
});

test('whatever the files hold, the program starts, and the records that fit are kept', async () => {
  // The note has to lie ahead of the fake clock, as a tick removes from program.notes whatever is
  // due.
  const at = new Date(2026, 6, 6, 15).getTime();
  const note = { id: 4, title: 'Tea', body: '', at };
  const names = ['settings.json', 'notes.json', 'alarms.json'];
  // In turn: an object of the wrong shape, JSON that breaks off, a bare string, and a list whose
  // records don't fit. All three files get the same content.
  for (const content of ['{"0":null}', '[null, 3', '"x"', '[[],{"at":"x"}]']) {
    const { program } = await begun({}, Object.fromEntries(names.map((name) => [name, content])));
    expect([program.notes, program.alarms, program.settings.apps]).toEqual([[], [], []]);
  }
  const { program, kept, plugin } = await begun(
    {},
    { 'notes.json': [note, null, { id: 'x', at }], 'settings.json': { lang: 'xx', apps: ['a', 2], new: 1 } },
  );
  expect(program.notes).toEqual([note]);
  // Any change that saves the settings would do. The file then shows what became of them: 'xx'
  // fell back to 'en', the 2 is gone from the apps, and the unknown `new` is still there.
  await plugin('TolvekFocus.setWidget', { top: true });
  expect(kept('settings.json')).toMatchObject({ lang: 'en', apps: ['a'], new: 1, widget: { top: true } });
});

test('an alarm rings at its time, and five minutes later also after a new start', async () => {
  const { host, plugin, kept } = await begun();
  // Hours end at 23, so this one is refused and leaves no alarm behind.
  expect(await plugin('TolvekFocus.setAlarm', { hour: 24, minutes: 0 })).toEqual({ set: false, at: null });
  const { at } = (await plugin('TolvekFocus.setAlarm', { hour: 15, minutes: 0, message: 'Dentist' })) as {
    at: number;
  };
  // From 14:00 to 15:00. A minute before the end there is still only the main window.
  expect(at - host.now()).toBe(60 * MINUTE);
  await host.pass(59 * MINUTE);
  expect(host.windows).toHaveLength(1);
  await host.pass(MINUTE);
  const alarm = host.windows[1]!;
  const page = ownPage(host, 'alarm', alarm.id);
  expect(alarm.address).toBe(page.address);
  expect(await host.ask('page:data', page)).toMatchObject({ time: '15:00', message: 'Dentist', lang: 'en' });
  // Snoozing writes the new alarm to alarms.json, and the second host below has nothing else to
  // know it from.
  await host.ask('page:act', page, 'snooze');
  expect(alarm.open).toBe(false);

  // A new start on the same folders at the same time. With --hidden its main window stays away
  // when it is ready, yet the alarm opens its own.
  const later = fakeHost({ words, folders: host.folders, args: ['--hidden'] }, host.now());
  await start(later);
  later.windows[0]!.events.ready?.();
  expect(later.windows[0]!.shown).toBe(false);
  await later.pass(5 * MINUTE);
  expect(later.windows[1]!.address).toContain('alarm.html');
  // The alarm left the file as it rang, so a third start would stay quiet.
  expect(kept('alarms.json')).toEqual([]);
});

test('an alarm joins another that still waits, and one answer is for both', async () => {
  const { host, plugin, program } = await begun();
  await plugin('TolvekFocus.setAlarm', { hour: 14, minutes: 1, message: 'Tea' });
  await plugin('TolvekFocus.setAlarm', { hour: 14, minutes: 2, message: 'Bus' });
  await host.pass(2 * MINUTE);
  expect(host.windows).toHaveLength(2);
  // The main window is 1 and the alarm window 2. The second alarm has opened no third.
  const page = ownPage(host, 'alarm', 2);
  expect(await host.ask('page:data', page)).toMatchObject({
    time: '14:02',
    others: [{ time: '14:01', message: 'Tea' }],
  });
  await host.ask('page:act', page, 'snooze');
  // One press snoozes everything in the window, in the order in which it rang.
  expect(program.alarms.map(({ message }) => message)).toEqual(['Tea', 'Bus']);
});

test('what fell due while the computer slept is said on waking, unless it is long past', async () => {
  const { host, plugin } = await begun();
  const lay = (id: number, title: string, minutes: number) => ({
    id,
    title,
    body: '',
    schedule: { at: new Date(host.now() + minutes * MINUTE) },
  });
  // At waking, 20 minutes on, Old is 19 minutes late and is dropped, Fresh is 8 minutes late and
  // is said, and Ahead has 40 minutes to go.
  const notifications = [lay(1, 'Old', 1), lay(2, 'Fresh', 12), lay(3, 'Ahead', 60)];
  await plugin('LocalNotifications.schedule', { notifications });
  // Timers stood still.
  const woken = host.now() + 20 * MINUTE;
  // Replaced rather than passed, so no timer fires and only the waking event can make the program
  // look at the clock.
  host.now = () => woken;
  host.events.woke();
  expect(said(host)).toEqual(['Fresh']);
});

test('only the application may call a verb, and only one that there is', async () => {
  const { host, plugin } = await begun();
  const stranger = { address: 'https://evil.example/app' };
  await expect(host.ask('plugin', stranger, 'TolvekFocus.status')).rejects.toThrow('not allowed');
  // The first two exist on every JavaScript object without being verbs, the third names no verb,
  // and the last has a part too many.
  for (const name of [
    'constructor',
    'TolvekFocus.constructor',
    'TolvekFocus',

    'a.b.c',
  ])
    await expect(plugin(name)).rejects.toThrow('not implemented');
  // The application's address isn't one of the program's own pages. It gets an empty answer here,
  // not an error.
  expect(await host.ask('page:data', {})).toBe(null);
  expect(await host.ask('page:act', {}, 'retry')).toBe(false);
});

test('a session pops the widget out while the window is away, and gives way to the person’s own', async () => {
  const { host, window, plugin } = await begun();
  window.show();
  // Without a session, putting the window away brings up no widget.
  window.minimise();
  expect(host.windows).toHaveLength(1);
  window.restore();
  // `sites` isn't a list here, so it counts as none and the session starts all the same.
  const status = await plugin('TolvekFocus.start', { minutes: 25, sites: 'x', name: 'Essay' });
  expect(status).toMatchObject({ running: true, blocks: false, widget: '' });
  expect(host.notices.at(-1)).toMatchObject({
    title: 'Focusing on Essay',
    body: 'Ends at 14:25',
    open: true,
  });
  window.minimise();
  const [, widget] = host.windows;
  expect(widget!.options).toMatchObject({ width: 240, onTop: true });
  // Once the main window is back, the widget that popped out by itself closes.
  window.restore();
  expect(widget!.open).toBe(false);
  window.minimise();
  await host.pass(25 * MINUTE);
  // The main window, then the two widgets that popped out in turn. The end of the session has
  // closed the second and taken down the card.
  expect(host.windows.map(({ open }) => open)).toEqual([true, false, false]);
  expect(host.notices.at(-1)!.open).toBe(false);

  // One that begins on a phone.
  await plugin('TolvekFocus.start', { minutes: 25, name: 'Essay', hush: true });
  // `hush` keeps the name off the card, which others could read.
  expect(host.notices.at(-1)!.title).toBe('Focusing');
  // The main window is still minimised from before, so the widget comes at once, with no new
  // press.
  expect(host.windows.at(-1)!.open).toBe(true);
  // Well past the 25 minutes while the timer stood still. On waking the hold is measured against
  // its end and stopped.
  const asleep = host.now() + 60 * MINUTE;
  host.now = () => asleep;
  host.events.woke();
  expect(host.windows.at(-1)!.open).toBe(false);
});

test('a session judges what another process says is in front, and takes no harm from it', async () => {
  // Only the last line may lead to anything. The others have too few fields, no number at the
  // front, the program's own process 4242, names that aren't held though they are chosen, or a
  // program that wasn't chosen, with a very long title. 'Game.exe' has to match the chosen 'game'.
  const lines = [
    'game',
    '1\t2\tgame',
    'abc\t5\tgame\t\t',
    '5\t4242\tgame\tIts own\t',
    '6\t1\texplorer\t\t',
    '7\t0\tTolvek.exe\t\t',
    `8\t9\tword\t${'long\t'.repeat(2000)}\t`,
    '16\t9\tGame.exe\tÜbung\t',
  ];
  const written: string[] = [];
  // It speaks as the watcher of Windows does, which can't run here.
  const { helper } = processes(process.env);
  // The child prints all lines at once and then idles, so the real helper has to split the stream
  // by itself. JSON.stringify makes the text a valid literal inside the script.
  const speaks = `process.stdout.write(${JSON.stringify(lines.join('\r\n'))} + '\\r\\n'); setInterval(() => {}, 1000)`;
  const { host, plugin } = await begun(
    {
      platform: 'win32',
      ours: (pid) => pid === 4242,
      // Both helpers are PowerShell calls whose last argument is the script, as base64 of its
      // UTF-16LE bytes. Comparing that argument tells the watcher from the one that carries out
      // commands.
      helper: (_, args, heard) =>
        // The first says what is in front, the second is told what to do.
        args.at(-1) === Buffer.from(SCRIPTS.WATCH, 'utf16le').toString('base64')
          ? helper(process.execPath, ['-e', speaks], heard)
          : { write: (line) => void written.push(line), stop: () => undefined },
    },
    { 'settings.json': { apps: ['explorer', 'tolvek', 'game'] } },
  );
  await plugin('TolvekFocus.start', { minutes: 25 });
  // Polled, because the child is a real process that the fake clock doesn't move. Window 16 is
  // first minimised, then closed.
  await expect.poll(() => written).toEqual(['min 16', 'close 16']);
  expect(host.notices.at(-1)!.body).toBe('game stays closed until your session ends.');
  // Stops the watcher, and with it the child, which would otherwise idle on after the test.
  await plugin('TolvekFocus.stop');
});

test('a Mac says once why it will ask about the browsers, and speaks of apps', async () => {
  // With an uptime this short the window stays hidden when it is ready, though no --hidden was
  // given.
  const { host, plugin } = await begun({ platform: 'darwin', uptime: () => 100 });
  host.windows[0]!.events.ready?.();
  expect(host.windows[0]!.shown).toBe(false);
  expect(host.menu.map(({ label }) => label)).toContain('Apps to block');
  await plugin('TolvekFocus.start', { minutes: 25 });
  // No sites, so there are no tabs to close and nothing to explain yet.
  expect(said(host)).not.toContain('Let Tolvek close blocked tabs');
  // Two sessions with sites, one explanation: the first has set toldBrowsers.
  for (let i = 0; i < 2; i++) await plugin('TolvekFocus.start', { minutes: 25, sites: ['example.com'] });
  expect(said(host).filter((title) => title === 'Let Tolvek close blocked tabs')).toHaveLength(1);
});

test('a widget keeps the program starting with the computer', async () => {
  const { host, plugin } = await begun();
  const file = join(host.folders.config, 'autostart/tolvek.desktop');
  // The first start of an installed program has already switched this on, without being asked.
  expect(readFileSync(file, 'utf8')).toContain('Exec="/opt/Tolvek/tolvek" --hidden\n');
  expect(await plugin('TolvekFocus.setLogin', { on: false })).toEqual({ atLogin: false });
  expect(existsSync(file)).toBe(false);
  // Choosing a widget size writes the file again, although it was switched off a moment ago.
  host.choose('Medium');
  expect(existsSync(file)).toBe(true);
  // Refused while the widget is there, and the answer says so. The menu's own switch can't be
  // chosen either.
  expect(await plugin('TolvekFocus.setLogin', { on: false })).toEqual({ atLogin: true });
  expect(() => host.choose('Start when the computer starts')).toThrow();
  host.choose('Off');
  host.choose('Start when the computer starts');
  // With the widget off the switch works again. It was on, so choosing it removes the file.
  expect(existsSync(file)).toBe(false);
});

test('the window keeps to the application', async () => {
  const { host, window } = await begun();
  expect(window.address).toBe('http://localhost:4180/app');
  const leads = (address: string) => window.events.leads?.(address);
  // True lets the window go there itself. That holds for the site's pages and for signing in with
  // Google.
  expect(leads('http://localhost:4180/login')).toBe(true);
  expect(leads('https://accounts.google.com/o')).toBe(true);
  // Another site, a download by its ending in whatever case, and a local file that merely has
  // 'pages' in its path.
  for (const address of [
    'https://news.example/',
    'http://localhost:4180/files/Tolvek.DMG',
    'file:///etc/pages/passwd',
  ])
    expect(leads(address)).toBe(false);
  window.events.opens?.('https://accounts.google.com/o');
  window.events.opens?.('mailto:a@example.org');
  window.events.opens?.('tel:112');
  window.events.opens?.('ms-settings:privacy');
  const saves = (address: string) => window.events.saves?.(address);
  expect(saves('http://localhost:4180/tolvek.apk')).toBe(false);
  // A blob is made by the page itself, so the window saves it; the download from the site goes to
  // the browser.
  expect(saves('blob:http://localhost:4180/1b2c')).toBe(true);
  // The full list in order. The file: and ms-settings: addresses are absent: they were dropped,
  // not handed on.
  expect(host.outside).toEqual([
    'https://news.example/',
    'http://localhost:4180/files/Tolvek.DMG',
    'https://accounts.google.com/o',
    'mailto:a@example.org',
    'tel:112',
    'http://localhost:4180/tolvek.apk',
  ]);
});

test('without the site its copy answers, until the site does', async () => {
  let there = false;
  // Throws while the site is away, as fetch does without a connection. The flag lets the test
  // bring the site back midway.
  const fetch = async () => {
    if (!there) throw new Error('down');
    return new Response('');
  };
  const { host, window } = await begun({ fetch }, {}, true);
  const asked = (address: string) =>
    host.answerer?.answer({ method: 'GET', address: `http://localhost:4180${address}` });
  expect(window.address).toBe('http://localhost:4180/app');
  // The hash permits the inline script of app.html, which 'self' alone would forbid. The query
  // after /app doesn't matter.
  expect(asked('/app?x')?.headers['content-security-policy']).toMatch(/script-src 'self' 'sha256-/);
  // Left unanswered: the interface of the site, a path that climbs out of the folder in encoded
  // form, and a file that the copy doesn't hold.
  expect([asked('/api/state'), asked('/..%2f..%2fdata/settings.json'), asked('/none.js')]).toEqual([
    null,
    null,
    null,
  ]);
  there = true;
  await host.pass(25_000);
  // The site was found again, so the copy steps aside and the page is told to reload when it
  // suits.
  expect(host.answerer).toBe(null);
  expect(host.scripts.at(-1)).toContain('reloadWhenQuiet');
});

test('with neither site nor copy the window says so, and opens by itself later', async () => {
  let there = false;
  // An answer of 503 counts as no site, just as a failed connection does.
  const fetch = async () => new Response('', { status: there ? 200 : 503 });
  const { host, window } = await begun({ fetch });
  // Failure -3 leaves the window as it is, while -106 brings up the offline page.
  window.events.failed?.(-3, window.address);
  expect(window.address).not.toContain('offline.html');
  window.events.failed?.(-106, window.address);
  const page = ownPage(host, 'offline', window.id);
  expect(window.address).toBe(page.address);
  await host.ask('page:act', page, 'retry');
  expect(window.address).toBe('http://localhost:4180/app');
  // The record is still there, and the application has no way to it.
  expect(await host.ask('page:data', { window: window.id })).toBe(null);

  window.events.failed?.(-106, window.address);
  // The site is still down after half a minute, so the offline page stays. Within 20 seconds of
  // its return the application opens without a press.
  await host.pass(30_000);
  expect(window.address).toBe(page.address);
  there = true;
  await host.pass(20_000);
  expect(window.address).toBe('http://localhost:4180/app');
  // Emptied so that a further load would show. None comes within a minute: the retrying ended when
  // the application opened.
  window.address = '';
  await host.pass(MINUTE);
  expect(window.address).toBe('');
});

test('a dead page is loaded again, at most once a minute', async () => {
  const { host, window } = await begun();
  // die() empties the address, so a filled one means that the page was loaded again.
  const loaded = async (ms: number) => {
    await host.pass(ms);
    return window.address !== '';
  };
  const die = () => {
    window.address = '';
    window.events.died?.();
  };
  die();
  expect(await loaded(1000)).toBe(true);
  die();
  // The second death follows the first reload too closely. Nothing has happened after 50 seconds,
  // and ten more complete the minute.
  expect([await loaded(50_000), await loaded(10_000)]).toEqual([false, true]);
});
