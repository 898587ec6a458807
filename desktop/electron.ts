// The program in Electron: fills the record of the platform with it, and starts.
import { existsSync, readFileSync } from 'node:fs';
import { release, uptime } from 'node:os';
import { join } from 'node:path';
import {
  app,
  BrowserWindow,
  dialog,
  globalShortcut,
  ipcMain,
  Menu,
  type MenuItemConstructorOptions,
  Notification,
  nativeImage,
  nativeTheme,
  net,
  powerMonitor,
  protocol,
  screen,
  session,
  shell,
  Tray,
} from 'electron';
import { brand } from '../web/lib/brand.ts';
import type {
  Answerer,
  Host,
  HostEvents,
  HostWindow,
  MenuItem,
  WindowEvents,
  WindowOptions,
} from './host.ts';
import { plainAgent } from './lib/agent.ts';
import { HOST, UPDATE_PUB } from './lib/release.ts';
import { appUrl } from './lib/urls.ts';
import { start } from './main/start.ts';
import { processes } from './processes.ts';

const APP_ID = 'app.tolvek.desktop';
const here = import.meta.dirname;
const mac = process.platform === 'darwin';
const asset = (name: string) => join(here, 'assets', name);
const icon = asset('icon.png');
/**
 * Both setting and reading the login item use this one record. Windows finds the entry by its
 * arguments too, so reading with others would say it is off.
 */
const login = { args: mac ? [] : ['--hidden'] };
const args = process.argv.slice(1);
const address = appUrl(process.env['TOLVEK_URL']);

// From a checkout its data lie apart from those of an installed Tolvek.
if (!app.isPackaged && process.env['TOLVEK_DESKTOP_DATA'])
  app.setPath('userData', process.env['TOLVEK_DESKTOP_DATA']);

/** So long after its last step a window that was moved stands. */
const MOVED_MS = 300;

/** The program is ending, because somebody or the computer wants it. */
let leaving = false;
/**
 * Has to be true before quitting begins, because before-quit hands it on once, to tell the
 * computer's wish from a person's.
 */
let system = false;

/**
 * Only a bare window gets a look of its own. The two glass kinds need a clear background, or the
 * colour would cover the effect; without glass it is an opaque colour, picked once from the theme
 * at opening.
 */
function widgetGlass({ glass, bare }: WindowOptions): Electron.BrowserWindowConstructorOptions {
  if (!bare) return {};
  const clear = { backgroundColor: '#00000000', roundedCorners: true };
  if (glass === 'vibrancy')
    return { ...clear, transparent: true, vibrancy: 'popover', visualEffectState: 'active' };
  if (glass === 'acrylic') return { ...clear, backgroundMaterial: 'acrylic' };
  return { backgroundColor: nativeTheme.shouldUseDarkColors ? '#0d1424' : '#f8fafc' };
}

function open(options: WindowOptions, events: WindowEvents): HostWindow {
  const { title, width, height, x, y, least, fixed, bare, owner, onTop, bridge, awake } = options;
  // An owner is known by the number of its webContents, which is what open returns as id, and not
  // by the window's own number. If none matches, the window opens without a parent.
  const parent = owner && BrowserWindow.getAllWindows().find(({ webContents: { id } }) => id === owner.id);
  const window = new BrowserWindow({
    title,
    width,
    height,
    useContentSize: bridge === 'page',
    ...(x !== undefined && y !== undefined && { x, y }),
    ...(least && { minWidth: least.width, minHeight: least.height }),
    ...(fixed && { resizable: false, minimizable: false, maximizable: false, fullscreenable: false }),
    ...(bare && { frame: false, skipTaskbar: true, hasShadow: true }),
    ...widgetGlass(options),
    ...(parent && { parent }),
    show: false,
    autoHideMenuBar: true,
    icon,
    webPreferences: {
      preload: join(here, 'bridge.cjs'),
      contextIsolation: true,
      sandbox: true,
      nodeIntegration: false,
      spellcheck: bridge === 'app',
      backgroundThrottling: !awake,
      additionalArguments: [
        `--tolvek-app=${address}`,
        `--tolvek-home=${brand.get().domain}`,
        `--tolvek-version=${app.getVersion()}`,
      ],
    },
  });
  if (!mac) window.removeMenu();
  if (onTop) window.setAlwaysOnTop(true, onTop === 'all' ? 'screen-saver' : 'floating');
  const { webContents } = window;
  // Read once while the window lives, so that the number can still be had after it is destroyed.
  // Calls from the page carry the same number in serve.
  const { id } = webContents;

  window.once('ready-to-show', () => events.ready?.());
  // Only a plain false from closing keeps the window, which is then hidden and keeps its page.
  // While the program is leaving nobody is asked, since a prevented close would also stop the
  // quitting.
  window.on('close', (event) => {
    if (leaving || events.closing?.() !== false) return;
    event.preventDefault();
    window.hide();
  });
  window.on('closed', () => events.closed?.());
  // A close that turns into hiding comes through here as well, so away follows without a call of
  // its own.
  for (const name of ['minimize', 'hide'] as const) window.on(name as 'hide', () => events.away?.());
  for (const name of ['restore', 'show'] as const) window.on(name as 'show', () => events.back?.());
  let settling: NodeJS.Timeout | undefined;
  // Linux tells of every step on the way, and not of the end.
  window.on((process.platform === 'linux' ? 'move' : 'moved') as 'move', () => {
    // Each step starts the wait anew. With steps at 0, 100 and 200 ms, moved is told once, at
    // about 500 ms, with the place where the window then stands.
    clearTimeout(settling);
    settling = setTimeout(() => {
      // The window may be destroyed during the wait, and asking it for its position would then
      // throw.
      if (window.isDestroyed()) return;
      const [left = 0, top = 0] = window.getPosition();
      events.moved?.({ x: left, y: top });
    }, MOVED_MS);
  });
  // Windows ends a session without asking the program to quit.
  window.on('session-end', () => {
    system = true;
  });

  // Frames inside the page go where they like; only the main frame is asked about. Redirects come
  // here too, so an allowed address can't lead on to a refused one unasked.
  const keep = (event: { preventDefault(): void; url: string; isMainFrame: boolean }) => {
    if (event.isMainFrame && events.leads?.(event.url) === false) event.preventDefault();
  };
  webContents.on('will-navigate', keep);
  webContents.on('will-redirect', keep);
  // Windows share a browsing session, so each listener hears of the downloads of all of them.
  // Comparing the sender keeps one window from deciding for another.
  const save = (event: Electron.Event, item: Electron.DownloadItem, from: Electron.WebContents) => {
    if (from === webContents && events.saves?.(item.getURL()) === false) event.preventDefault();
  };
  const { session: browsing } = webContents;
  browsing.on('will-download', save);
  // The session outlives the window. Left in place, the listener would stay with every window ever
  // opened and hold its events.
  window.on('closed', () => browsing.off('will-download', save));
  // The page never gets a second window: the address is handed on, and what becomes of it is
  // decided there.
  webContents.setWindowOpenHandler(({ url }) => {
    events.opens?.(url);
    return { action: 'deny' };
  });
  webContents.on('did-fail-load', (_, code, __, url, main) => {
    if (main) events.failed?.(code, url);
  });
  // A clean exit is an ordinary end of the page's process; every other reason, such as a crash or
  // a kill, counts as died.
  webContents.on('render-process-gone', (_, { reason }) => {
    if (reason !== 'clean-exit') events.died?.();
  });

  // Timers and answers can come after the window has gone, and Electron throws when a destroyed
  // window is used. Such calls do nothing instead.
  const alive = (go: () => void) => {
    if (!window.isDestroyed()) go();
  };
  return {
    id,
    // The rejection is dropped because did-fail-load already tells of a failed load, with its
    // code.
    load: (url) => alive(() => void window.loadURL(url).catch(() => undefined)),
    run: async (script) => (window.isDestroyed() ? undefined : webContents.executeJavaScript(script)),
    send: (channel, data) => alive(() => webContents.send(channel, data)),
    show: (how) =>
      alive(() => {
        if (how?.quietly) {
          window.showInactive();
          return;
        }
        // A minimised window has to be restored first, as showing alone doesn't bring it back on
        // every system.
        if (window.isMinimized()) window.restore();
        window.show();
        window.focus();
      }),
    flash: () =>
      alive(() => {
        window.flashFrame(true);
        app.dock?.bounce('critical');
      }),
    // Destroying skips the close event, so closing isn't asked and can't turn this into hiding.
    // The closed event still comes and clears up.
    close: () => alive(() => window.destroy()),
    visible: () => !window.isDestroyed() && window.isVisible() && !window.isMinimized(),
    area: () => window.getBounds(),
    resize: (w, h) => alive(() => window.setContentSize(w, h)),
    move: (left, top) => alive(() => window.setPosition(left, top)),
    keepOnTop: (on) => alive(() => window.setAlwaysOnTop(on)),
  };
}

/**
 * Calls itself for nested items. An item with items of its own gets a submenu and no type; a check
 * with on set to true becomes a ticked checkbox; one without a kind is normal.
 */
const menuOf = (items: MenuItem[]): MenuItemConstructorOptions[] =>
  items.map(({ label, kind, on, disabled, shortcut, choose, items: more }) =>
    kind === 'line'
      ? { type: 'separator' }
      : {
          label: label ?? '',
          ...(more
            ? { submenu: menuOf(more) }
            : { type: kind === 'check' ? 'checkbox' : (kind ?? 'normal') }),
          ...(on !== undefined && { checked: on }),
          enabled: !disabled,
          ...(shortcut && { accelerator: shortcut }),
          click: () => choose?.(),
        },
  );

/**
 * Gives null where the tray can't be made, so the caller has to manage without one.
 */
function tray(pressed: () => void) {
  try {
    const size = mac ? 18 : 16;
    const drawn = nativeImage.createFromPath(existsSync(asset('tray.png')) ? asset('tray.png') : icon);
    const shown = new Tray(drawn.resize({ width: size, height: size }));
    shown.on('click', pressed);
    return {
      draw(tooltip: string, menu: MenuItem[]) {
        shown.setToolTip(tooltip);
        shown.setContextMenu(Menu.buildFromTemplate(menuOf(menu)));
      },
    };
  } catch {
    return null;
  }
}

/** The platform forgets one that nothing holds, and with it what a click on it does. */
const notices = new Set<Notification>();

let answerer: Answerer | null = null;
/**
 * Electron wants the scheme without its colon: "https:" becomes "https".
 */
const scheme = new URL(address).protocol.slice(0, -1);

/**
 * The carried copy is asked first, and the network only when it has no answer. The bypass is
 * needed because the request would otherwise come back to this handler without end. The network's
 * status is reported to the answerer; a request that fails outright rejects before that.
 */
async function answered(request: Request): Promise<Response> {
  const { method, url } = request;
  const answer = answerer?.answer({ method, address: url });
  if (answer) return new Response(answer.body as Uint8Array<ArrayBuffer>, { headers: answer.headers });
  const reply = await net.fetch(request, { bypassCustomProtocolHandlers: true });
  answerer?.heard(url, reply.status);
  return reply;
}

const host: Host = {
  platform: process.platform,
  systemVersion: release(),
  version: app.getVersion(),
  installed: app.isPackaged,
  args,
  env: process.env,
  executable: process.execPath,
  pid: process.pid,
  release: { host: HOST, key: UPDATE_PUB },
  words: JSON.parse(readFileSync(join(here, 'strings.json'), 'utf8')),
  folders: {
    data: app.getPath('userData'),
    config: app.getPath('appData'),
    temp: app.getPath('temp'),
    pages: join(here, 'pages'),
    web: process.env['TOLVEK_WEB'] && !app.isPackaged ? process.env['TOLVEK_WEB'] : join(here, 'web'),
  },
  now: Date.now,
  after(ms, go) {
    const timer = setTimeout(go, ms);
    return () => clearTimeout(timer);
  },
  every(ms, go) {
    const timer = setInterval(go, ms);
    return () => clearInterval(timer);
  },
  uptime,
  idle: () => powerMonitor.getSystemIdleTime(),
  // The lock comes first, so a second start ends before it opens anything. Screens, power events
  // and the default session can be used only once this has resolved with true, as Electron must be
  // ready for them.
  async alone() {
    if (!app.requestSingleInstanceLock()) {
      app.quit();
      return false;
    }
    app.setAppUserModelId(APP_ID);
    app.userAgentFallback = plainAgent(app.userAgentFallback, 'Electron');
    await app.whenReady();
    return true;
  },
  listen(events: HostEvents) {
    app.on('second-instance', (_, given) => events.started(given));
    app.on('activate', events.activated);
    // Every window closed is the program in the tray.
    app.on('window-all-closed', () => undefined);
    // One sleep may call woke twice, on waking and again on unlocking, so it must bear being
    // repeated.
    for (const name of ['resume', 'unlock-screen'] as const) powerMonitor.on(name as 'resume', events.woke);
    powerMonitor.on('shutdown', () => {
      system = true;
      app.quit();
    });
    screen.on('display-removed', events.displays);
    screen.on('display-metrics-changed', events.displays);
    // Quitting can be asked for more than once, but leaving is told only the first time. The flag
    // is set before the call, so windows closed from then on really close.
    app.on('before-quit', () => {
      if (leaving) return;
      leaving = true;
      events.leaving(system);
    });
    app.on('will-quit', () => {
      globalShortcut.unregisterAll();
      events.gone();
    });
  },
  quit: () => app.quit(),
  permit(may) {
    // Some requests name no address of their own; then the page's address is judged instead.
    session.defaultSession.setPermissionRequestHandler((contents, permission, answer, details) =>
      answer(may(permission, details.requestingUrl || contents.getURL())),
    );
  },
  serve(channel, answer) {
    // The address comes from Electron's record of the calling frame, not from what the page sent.
    // A frame that is already gone gives an empty address.
    ipcMain.handle(channel, (event, ...given) =>
      answer({ address: event.senderFrame?.url ?? '', window: event.sender.id }, ...given),
    );
  },
  open,
  tray,
  macMenu() {
    Menu.setApplicationMenu(
      Menu.buildFromTemplate([{ role: 'appMenu' }, { role: 'editMenu' }, { role: 'windowMenu' }]),
    );
  },
  shortcut(keys, pressed) {
    // A combination held by another program gives false, and one that Electron can't read throws.
    // Both end as false for the caller.
    try {
      return globalShortcut.register(keys, pressed);
    } catch {
      return false;
    }
  },
  canNotify: () => Notification.isSupported(),
  notify({ title, body, silent, stays, toast }, pressed) {
    const shown = new Notification({
      title,
      body,
      icon,
      ...(silent && { silent }),
      ...(stays && { timeoutType: 'never' as const }),
      ...(toast && { toastXml: toast }),
    });
    notices.add(shown);
    shown.on('click', pressed);
    shown.on('close', () => notices.delete(shown));
    shown.show();
    return () => shown.close();
  },
  screens() {
    const main = screen.getPrimaryDisplay();
    // The main screen always comes first, whatever order the system lists them in. Work areas
    // leave out the taskbar or dock.
    return [main, ...screen.getAllDisplays().filter(({ id }) => id !== main.id)].map(
      ({ workArea }) => workArea,
    );
  },
  openOutside: (url) => void shell.openExternal(url).catch(() => undefined),
  login: {
    set: (on) => app.setLoginItemSettings({ openAtLogin: on, ...login }),
    state() {
      const { openAtLogin, wasOpenedAtLogin, status, executableWillLaunchAtLogin } =
        app.getLoginItemSettings(login);
      return {
        on: openAtLogin,
        blocked: mac ? status === 'requires-approval' : openAtLogin && !executableWillLaunchAtLogin,
        byItself: wasOpenedAtLogin === true,
      };
    },
  },
  online: () => net.isOnline(),
  // The system's own way to the network follows every redirect.
  fetch: (url, how) =>
    how?.redirect === 'manual'
      ? fetch(url, how)
      : net.fetch(url, {
          ...(how as Parameters<typeof net.fetch>[1]),
          headers: { 'cache-control': 'no-cache' },
          bypassCustomProtocolHandlers: true,
        }),
  intercept(by) {
    // A scheme can be handled only once at a time, so the handler is added or removed only on a
    // change between none and some. Exchanging one answerer for another just replaces the variable
    // that answered reads.
    const on = !!answerer;
    answerer = by;
    try {
      if (by && !on) protocol.handle(scheme, answered);
      if (!by && on) protocol.unhandle(scheme);
      return true;
    } catch {
      // Without a handler nothing would be answered from the copy, so the state goes back to none
      // and false tells the caller.
      answerer = null;
      return false;
    }
  },
  // This clears workers and their caches for the whole default session, not for a single origin.
  forgetWorkers: () =>
    session.defaultSession.clearStorageData({ storages: ['serviceworkers', 'cachestorage'] }),
  ...processes(process.env),
  ours: (pid) => pid === process.ppid || app.getAppMetrics().some((one) => one.pid === pid),
  async chooseFiles({ id }, { title, from, only }) {
    // The dialog belongs to the window that asked; if that has gone, it opens on its own.
    // Cancelling gives an empty list, never null.
    const asks = BrowserWindow.getAllWindows().find((window) => window.webContents.id === id);
    const how: Electron.OpenDialogOptions = {
      title,
      properties: ['openFile', 'multiSelections'],
      ...(from && { defaultPath: from }),
      ...(only && { filters: [{ name: only.name, extensions: [only.ending] }] }),
    };
    const { canceled, filePaths } = await (asks
      ? dialog.showOpenDialog(asks, how)
      : dialog.showOpenDialog(how));
    return canceled ? [] : filePaths;
  },
};

void start(host);
