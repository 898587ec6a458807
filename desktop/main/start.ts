// Starts the program: the order of what is put together, and what it does by itself from then on.
import { join } from 'node:path';
import type { Host } from '../host.ts';
import { isRecord } from '../lib/plain.ts';
import { alarmsIn, notesIn } from '../lib/schedule.ts';
import { makeUpdater } from '../lib/selfupdate.ts';
import { wordsOf } from '../lib/strings.ts';
import { allowedHost, appUrl } from '../lib/urls.ts';
import { watchLinux } from '../watch/linux.ts';
import { watchMac } from '../watch/mac.ts';
import { watchWindows } from '../watch/windows.ts';
import { siteCopy } from './copy.ts';
import { focus } from './focus.ts';
import { login } from './login.ts';
import { pages } from './pages.ts';
import { picker } from './picker.ts';
import { plugins } from './plugins.ts';
import type { Program } from './program.ts';
import { reminders } from './reminders.ts';
import { settingsIn, store } from './store.ts';
import { ADD_KEYS, tray } from './tray.ts';
import { desktopWidget } from './widget.ts';
import { mainWindow } from './window.ts';
import { words } from './words.ts';

/**
 * Puts the program together around one shared object, `p`, and then keeps it running. The parts in
 * the list below are functions that take `p` and return methods, which are merged into it, so they
 * reach each other through `p` when they are called. The saved files are read before that, and the
 * host's events, the window, the tray and the widget come after it. From then on timers refresh
 * the copy, prepare updates and apply a prepared one while nobody is using the program.
 */
const MINUTE = 60_000;
const UPKEEP_MS = 30 * MINUTE;
const FIRST_UPKEEP_MS = 30_000;
/** So that the list of programs is never old when somebody opens it. */
const PROGRAMS_MS = 45_000;
const DAY_MS = 24 * 60 * MINUTE;
const AWAY_LOOK_MS = 5 * MINUTE;
/** Somebody who hasn't touched the computer for so long isn't using it, in seconds. */
const IDLE_S = 900;
/** A Mac doesn't always say that it opened the program as it started. */
const LOGIN_START_S = 300;

/**
 * A permission that isn't listed here is refused even to the application's own pages.
 */
const PERMISSIONS = [
  'notifications',
  'media',
  'clipboard-sanitized-write',
  'clipboard-read',
  'fullscreen',
  'geolocation',
  'speaker-selection',
];

/** Null when one runs already: it has been told. */
export async function start(host: Host): Promise<Program | null> {
  // Asked before anything else, so that a second start neither touches the data folder nor opens a
  // window.
  if (!(await host.alone())) return null;
  const app = appUrl(host.env['TOLVEK_URL']);
  const updater = makeUpdater({
    platform: host.platform,
    version: host.version,
    pid: host.pid,
    executable: host.executable,
    appImage: host.env['APPIMAGE'],
    temp: host.folders.temp,
    release: host.release,
    now: host.now,
    after: host.after,
    fetch: (address, signal) =>
      host.fetch(address, { redirect: 'manual', signal, headers: { 'cache-control': 'no-cache' } }),
    detach: host.detach,
  });
  const p = {
    host,
    app,
    updater,
    watching: (host.platform === 'darwin' ? watchMac : host.platform === 'linux' ? watchLinux : watchWindows)(
      host,
    ),
    hidden: host.args.includes('--hidden'),
    quitting: false,
    main: null,
    widget: { lights: 0, minutes: 0, day: '', next: null, session: null, plan: null },
    // Works on `p` and not on `this`, because it is also handed on as a bare function. The flag
    // has to be set first: without it the main window answers a close by hiding.
    quit() {
      p.quitting = true;
      host.quit();
    },
  } as unknown as Program;

  updater.clean();
  updater.setBase(join(host.folders.data, 'updates'));
  updater.clean();
  // The store comes before the other parts because the next three lines need `readJson`. A missing
  // or broken file gives undefined there, and settings then start from their defaults.
  Object.assign(p, store(p));
  p.settings = settingsIn(p.readJson('settings.json'), wordsOf(host.words).pick);
  p.notes = notesIn(p.readJson('notes.json'));
  p.alarms = alarmsIn(p.readJson('alarms.json'));
  for (const part of [
    words,
    pages,
    login,
    tray,
    reminders,
    desktopWidget,
    focus,
    picker,
    siteCopy,
    mainWindow,
  ])
    Object.assign(p, part(p));
  plugins(p);

  /** Whether somebody sits there with the window in front of them. */
  const inUse = () => !!p.main?.visible() && host.idle() < IDLE_S;

  // `displays` takes the method itself, so the parts must have been merged by now.
  host.listen({
    started: (args) => p.showMain(args.includes('--add')),
    activated: () => p.showMain(),
    woke: () => {
      p.endDueFocus();
      p.tick();
    },
    displays: p.widgetOnScreen,
    leaving: (system) => {
      p.quitting = true;
      // A system that ends would cut the installation short.
      if (!system) updater.applyPrepared(null, { reopen: false });
    },
    gone: () => void p.stopFocus(),
  });

  if (host.platform === 'darwin') {
    // Has to be settled before `makeWindow`, whose `ready` handler reads it. With an uptime of 120
    // seconds the window stays hidden, even if a person opened the program.
    p.hidden ||= host.login.state().byItself || host.uptime() < LOGIN_START_S;
    host.macMenu();
  }
  host.permit((permission, address) => {
    const from = URL.canParse(address) ? new URL(address).hostname : '';
    return PERMISSIONS.includes(permission) && allowedHost(from, app);
  });
  p.makeWindow();
  p.makeTray();
  // Without a size, `openWidget` would only try to close a window.
  if (p.widgetSize()) p.openWidget();
  p.firstLogin();
  p.widgetAtLogin();
  host.shortcut(ADD_KEYS, () => p.showMain(true));
  p.tick();

  // One after the other, so the update waits until the copy is done.
  const keepCurrent = async () => {
    await p.refreshCopy();
    if (host.online()) await updater.prepare();
  };
  host.after(FIRST_UPKEEP_MS, () => void keepCurrent());
  host.after(PROGRAMS_MS, () => {
    const kept = p.readJson('programs.json');
    const age = host.now() - (isRecord(kept) ? Number(kept['at']) : Number.NaN);
    // Written as a negation because a missing file or time gives NaN, which fails both comparisons
    // and so leads to a new search. A time in the future does too. A list 23 hours old is kept,
    // one of exactly 24 hours is not.
    if (!(age >= 0 && age < DAY_MS)) void p.lookForPrograms();
  });
  host.every(UPKEEP_MS, () => void keepCurrent());
  host.every(AWAY_LOOK_MS, () => {
    // A hidden window counts as not in use, even if somebody is busy in another program. A running
    // session holds the update back in either case.
    if (!updater.isPrepared() || p.widget.session || inUse()) return;
    updater.applyPrepared(p.quit, { reopen: true, hidden: !p.main?.visible() });
  });
  return p;
}
