// The program in the system's Chromium, for computers where Electron can't be fetched, and for journeys. Every window is
// a real one. What Chromium has no word for (tray, notifications, shortcut, starting with the computer) is kept on
// record, to be read and pressed from outside.
import { type ChildProcess, execFile, spawn } from 'node:child_process';
import { lstatSync, mkdirSync, readFileSync, readlinkSync, rmSync, writeFileSync } from 'node:fs';
import type { Server } from 'node:net';
import { homedir, release, tmpdir, uptime } from 'node:os';
import { dirname, join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import { type BrowserContext, type CDPSession, chromium, type Page } from 'playwright-core';
import { brand } from '../web/lib/brand.ts';
import type {
  Answerer,
  Area,
  Host,
  HostEvents,
  HostWindow,
  MenuItem,
  Notice,
  Sender,
  WindowEvents,
  WindowOptions,
} from './host.ts';
import { HOST, UPDATE_PUB } from './lib/release.ts';
import { lockIn } from './lock.ts';
import { processes } from './processes.ts';

const LOOK_MS = 400;
/** Chromium's own walls don't stand for the system's first user. It says so on every window, unless told not to. */
const AS_ROOT = process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : [];
const PERMISSIONS = {
  notifications: ['notifications'],
  media: ['camera', 'microphone'],
  'clipboard-read': ['clipboard-read'],
  'clipboard-sanitized-write': ['clipboard-write'],
  geolocation: ['geolocation'],
} as const;

/** The web engine's numbers for what a failed load says. */
function codeOf(fault: string): number {
  if (/ABORTED/.test(fault)) return -3;
  if (/ERR_TIMED_OUT/.test(fault)) return -7;
  if (/NETWORK_CHANGED/.test(fault)) return -21;
  if (/CERT|SSL/.test(fault)) return -200;
  return /CONNECTION|INTERNET|NAME_NOT|ADDRESS|TUNNEL|PROXY/.test(fault) ? -106 : -2;
}

export interface OnRecord {
  tooltip: string;
  menu: MenuItem[];
  trayPressed(): void;
  notices: (Notice & { open: boolean; press(): void })[];
  /** Addresses that were handed to the system. */
  outside: string[];
  shortcuts: Map<string, () => void>;
  atLogin: boolean;
  /** What the dialog for opening files will answer. */
  files: string[];
  onTop: Set<number>;
  flashed: number[];
}

export interface ChromiumHost extends Host {
  readonly record: OnRecord;
  /** The open windows' pages, by the title that the window was opened with. */
  pageOf(title: string): Page | undefined;
  /** Of every window, in the order in which they were opened. */
  pages(): Page[];
  /** The computer sleeps so long, and wakes. */
  sleep(ms: number): void;
  /** Resolves when the program has ended. */
  readonly ended: Promise<void>;
  /** Ends at once, as when it is killed. */
  kill(): Promise<void>;
}

export interface ChromiumOptions {
  chromium: string;
  data: string;
  /** What script/desktop.ts has built. */
  built: string;
  /** The carried copy of the site. */
  web: string;
  version: string;
  args?: readonly string[];
  env?: Readonly<Record<string, string | undefined>>;
  openOutside?(address: string): void;
  said?(line: string): void;
  /** How far the program's clock is ahead of the computer's, for trying things. */
  ahead?: number;
}

const run = promisify(execFile);

export function chromiumHost(options: ChromiumOptions): ChromiumHost {
  const { data, built, web, version, args = [], env = process.env } = options;
  const profile = join(data, 'profile');
  const served = new Map<string, (from: Sender, ...given: unknown[]) => unknown>();
  const windows = new Map<number, ChromiumWindow>();
  let events: HostEvents | undefined;
  let answerer: Answerer | null = null;
  let may: (permission: string, address: string) => boolean = () => false;
  let lock: Server | null = null;
  let launched: Promise<BrowserContext> | undefined;
  let finish = () => {};
  let over = false;
  let screens: Area[] = [];
  let opened = 0;
  let { ahead = 0 } = options;
  const ended = new Promise<void>((done) => {
    finish = done;
  });
  const record: OnRecord = {
    tooltip: '',
    menu: [],
    trayPressed: () => undefined,
    notices: [],
    outside: [],
    shortcuts: new Map(),
    atLogin: false,
    files: [],
    onTop: new Set(),
    flashed: [],
  };

  const given = [
    `--tolvek-app=${env['TOLVEK_URL'] ?? ''}`,
    `--tolvek-home=${brand.get().domain}`,
    `--tolvek-version=${version}`,
  ];

  const around = { ...process.env, ...env } as NodeJS.ProcessEnv;
  /** The X tool that hides and raises windows. Without it a hidden window is a minimised one. */
  const xdotool = async (...args: string[]): Promise<string> => {
    try {
      return (await run('xdotool', args, { timeout: 3000, env: around })).stdout.trim();
    } catch {
      return '';
    }
  };

  const there = (path: string) => {
    try {
      return !!lstatSync(path);
    } catch {
      return false;
    }
  };

  /** With nobody there to ask, one that asks for a window becomes a browser of its own on the same profile. */
  const asking = new Set<ChildProcess>();
  /** Asks the running Chromium for one more window. Its title says which one it is. */
  const askFor = (title: string, { width, height }: WindowOptions) =>
    new Promise<void>((done) => {
      if (over) return done();
      const child = spawn(
        options.chromium,
        [
          `--user-data-dir=${profile}`,
          ...AS_ROOT,
          `--app=data:text/html,<title>${title}</title>`,
          `--window-size=${width},${height}`,
        ],
        { stdio: 'ignore', env: around },
      );
      asking.add(child);
      for (const end of ['exit', 'error'])
        child.on(end, () => {
          asking.delete(child);
          done();
        });
    });

  /** Started without a window. The first one has to come before the launch counts as done. */
  async function launch(title: string, first: WindowOptions): Promise<BrowserContext> {
    // Left by one that was killed, it would keep this one from being asked.
    for (const name of ['SingletonLock', 'SingletonSocket', 'SingletonCookie'])
      rmSync(join(profile, name), { force: true });
    // A browser would offer to keep the password and to translate, over the application's pages.
    const choices = join(profile, 'Default/Preferences');
    if (!there(choices)) {
      mkdirSync(dirname(choices), { recursive: true });
      writeFileSync(
        choices,
        JSON.stringify({ credentials_enable_service: false, translate: { enabled: false } }),
      );
    }
    const starting = chromium.launchPersistentContext(profile, {
      executablePath: options.chromium,
      headless: false,
      viewport: null,
      chromiumSandbox: !AS_ROOT.length,
      serviceWorkers: 'block',
      args: [
        ...AS_ROOT,
        '--no-startup-window',
        '--no-first-run',
        '--autoplay-policy=no-user-gesture-required',
      ],
      ignoreDefaultArgs: ['--enable-automation', 'about:blank'],
      env: around as Record<string, string>,
    });
    const failed = starting.then(
      () => false,
      () => true,
    );
    while (!there(join(profile, 'SingletonSocket'))) if (await Promise.race([failed, pause(25)])) break;
    await askFor(title, first);
    const context = await starting;
    await context.exposeBinding('tolvekAsk', async ({ page, frame }, channel: string, ...rest: unknown[]) => {
      const window = [...windows.values()].find((one) => one.page === page);
      try {
        const answer = served.get(channel);
        if (!answer || !window) throw new Error('not allowed');
        // What is known of a frame here may be a moment old, and its own address can't be forged.
        const address = (await frame.evaluate('location.href')) as string;
        return { answer: await answer({ address, window: window.id }, ...rest) };
      } catch (fault) {
        return { fault: (fault as Error).message };
      }
    });
    const bridge = readFileSync(join(built, 'chromium.js'), 'utf8');
    const known = `const TOLVEK_ARGS=${JSON.stringify(given)},TOLVEK_PLATFORM=${JSON.stringify(process.platform)};`;
    if (ahead) await context.clock.install({ time: Date.now() + ahead });
    await context.addInitScript(`(()=>{${known}${bridge}\n})()`);
    let asked = '';
    context.on('request', (request) => {
      if (!request.isNavigationRequest()) return;
      try {
        request.frame();
      } catch {
        // Its window doesn't stand yet.
        asked = request.url();
      }
    });
    context.on('page', (page) => {
      if (page.url().startsWith('data:')) return;
      const address = asked || page.url();
      asked = '';
      void page.close().catch(() => undefined);
      for (const window of windows.values())
        if (window.options.bridge === 'app') window.events.opens?.(address);
    });
    const [page] = context.pages();
    const area = 'JSON.stringify([screen.availLeft, screen.availTop, screen.availWidth, screen.availHeight])';
    const [x = 0, y = 0, width = 0, height = 0] = JSON.parse(String(await page?.evaluate(area))) as number[];
    screens = [{ x, y, width, height }];
    context.on('close', () => {
      if (!over) host.quit();
    });
    return context;
  }

  class ChromiumWindow implements HostWindow {
    page: Page | undefined;
    private session: CDPSession | undefined;
    /** The X system's own number for it. */
    private x = '';
    private shown = false;
    private minimised = false;
    private closing = false;
    private place: Area;
    private watch: NodeJS.Timeout | undefined;
    private address = '';
    /** One thing after the other, in the order in which they were asked for. */
    private work: Promise<unknown>;

    constructor(
      readonly id: number,
      readonly options: WindowOptions,
      readonly events: WindowEvents,
    ) {
      this.place = { x: 0, y: 0, ...options } as Area;
      this.work = this.appear(options.bridge === 'app' && args.includes('--hidden')).then(() =>
        events.ready?.(),
      );
    }

    private next(go: () => unknown): void {
      this.work = this.work.then(go).catch(() => undefined);
    }

    private async appear(hidden = true): Promise<void> {
      const title = `tolvek-${process.pid}-${this.id}-${Date.now() % 100_000}`;
      const first = !launched;
      launched ??= launch(title, this.options);
      const context = await launched;
      if (!first) await askFor(title, this.options);
      const mine = () => context.pages().find((page) => page.url().includes(title));
      for (let i = 0; i < 200 && !mine(); i++) await pause(25);
      const page = mine();
      if (!page) throw new Error('Chromium gave no window');
      this.page = page;
      this.x = '';
      if (process.platform === 'linux')
        for (let i = 0; i < 40 && !this.x; i++)
          this.x = (await xdotool('search', '--name', `^${title}`)) || '';
      if (hidden) await this.vanish();
      await this.follow(page, context);
      await this.fit();
      await this.stand();
    }

    /** Where nothing was said it stands in the middle, and one that comes again where it was. */
    private async stand(): Promise<void> {
      const { place, options } = this;
      const [screen] = screens;
      if (screen && !this.stood && (options.x === undefined || options.y === undefined)) {
        place.x = Math.round(screen.x + (screen.width - place.width) / 2);
        place.y = Math.round(screen.y + (screen.height - place.height) / 2);
      }
      this.stood = true;
      await this.bounds({ left: place.x, top: place.y }).catch(() => undefined);
    }
    private stood = false;

    private async bounds(bounds: {
      left?: number;
      top?: number;
      windowState?: 'minimized' | 'normal';
    }): Promise<void> {
      const found = await this.session?.send('Browser.getWindowForTarget');
      if (found) await this.session?.send('Browser.setWindowBounds', { windowId: found.windowId, bounds });
    }

    private async follow(page: Page, context: BrowserContext): Promise<void> {
      const { events } = this;
      const session = await context.newCDPSession(page);
      this.session = session;
      const { targetInfo } = await session.send('Target.getTargetInfo');
      session.on('Fetch.requestPaused', ({ requestId, request, resourceType, frameId }) => {
        const { url, method } = request;
        const top = resourceType === 'Document' && frameId === targetInfo.targetId;
        // An answer without content leaves the page where it is.
        const stays = top && url !== this.address && events.leads?.(url) === false;
        const answer = stays ? null : answerer?.answer({ method, address: url });
        const reply = stays
          ? session.send('Fetch.fulfillRequest', { requestId, responseCode: 204 })
          : answer
            ? session.send('Fetch.fulfillRequest', {
                requestId,
                responseCode: 200,
                responseHeaders: Object.entries(answer.headers).map(([name, value]) => ({ name, value })),
                body: Buffer.from(answer.body).toString('base64'),
              })
            : session.send('Fetch.continueRequest', { requestId });
        reply.catch(() => undefined);
      });
      await this.intercept();
      page.on('response', (answer) => {
        if (!answer.headers()['x-tolvek-bundled']) answerer?.heard(answer.url(), answer.status());
      });
      page.on('requestfailed', (request) => {
        if (!request.isNavigationRequest() || request.frame() !== page.mainFrame()) return;
        events.failed?.(codeOf(request.failure()?.errorText ?? ''), request.url());
      });
      page.on('download', (file) => {
        if (events.saves?.(file.url()) === false) void file.cancel().catch(() => undefined);
      });
      page.on('crash', () => {
        void this.again(page);
        events.died?.();
      });
      page.on('close', () => this.gone(page));
      this.watch = setInterval(() => void this.look(), LOOK_MS);
    }

    /** Pages are looked at always, for where they lead; everything else while a copy answers. */
    async intercept(): Promise<void> {
      const patterns = answerer
        ? [{ urlPattern: '*' }]
        : [{ urlPattern: '*', resourceType: 'Document' as const }];
      await this.session?.send('Fetch.enable', { patterns }).catch(() => undefined);
    }

    /** A dead page can't be loaded again: another takes its place. */
    private async again(dead: Page): Promise<void> {
      clearInterval(this.watch);
      this.page = undefined;
      this.next(() => this.appear(!this.shown));
      await dead.close().catch(() => undefined);
    }

    private gone(page: Page): void {
      if (page !== this.page || over) return;
      clearInterval(this.watch);
      this.page = undefined;
      if (!this.closing && this.events.closing?.() === false) {
        // Chromium can't be kept from closing a window, so the page goes on in another one that isn't seen.
        const { address } = this;
        this.shown = false;
        this.next(() => this.appear());
        this.load(address);
        this.events.away?.();
        return;
      }
      windows.delete(this.id);
      this.events.closed?.();
    }

    /** What the person did to the window. */
    private async look(): Promise<void> {
      const found = await this.session?.send('Browser.getWindowForTarget').catch(() => undefined);
      // On its way back it is still minimised, which nobody did.
      if (!found || this.showing) return;
      const { windowState, left = 0, top = 0 } = found.bounds;
      if (windowState !== 'minimized' && (left !== this.place.x || top !== this.place.y)) {
        const first = !this.watched;
        this.watched = true;
        Object.assign(this.place, { x: left, y: top });
        if (!first && this.shown) this.events.moved?.({ x: left, y: top });
      }
      const minimised = windowState === 'minimized';
      if (minimised === this.minimised) return;
      this.minimised = minimised;
      if (!this.shown) return;
      if (minimised) this.events.away?.();
      else this.events.back?.();
    }
    private watched = false;
    private showing = 0;

    private async vanish(): Promise<void> {
      if (this.x) await xdotool('windowunmap', this.x);
      else await this.bounds({ windowState: 'minimized' }).catch(() => undefined);
    }

    /** The inner size is what was asked for, whatever frame is around it. */
    private async fit(): Promise<void> {
      const { page, session, place } = this;
      if (!page || !session) return;
      const inner = (await page.evaluate('[innerWidth, innerHeight]').catch(() => null)) as
        | [number, number]
        | null;
      const { windowId, bounds } = await session.send('Browser.getWindowForTarget');
      if (!inner || !bounds.width || !bounds.height) return;
      const width = bounds.width + place.width - inner[0];
      const height = bounds.height + place.height - inner[1];
      if (width !== bounds.width || height !== bounds.height)
        await session.send('Browser.setWindowBounds', { windowId, bounds: { width, height } });
    }

    load(address: string): void {
      this.address = address;
      this.next(async () => {
        if (!launched || !this.page || this.address !== address) return;
        const context = await launched;
        const { origin, protocol } = new URL(address);
        const wanted = Object.entries(PERMISSIONS).filter(([name]) => may(name, address));
        if (protocol !== 'file:')
          await context.grantPermissions(
            wanted.flatMap(([, names]) => [...names]),
            { origin },
          );
        // A load that fails is heard of by itself.
        await this.page.goto(address, { waitUntil: 'commit' }).catch(() => undefined);
      });
    }

    async run(script: string): Promise<unknown> {
      await this.work;
      return this.page?.evaluate(script);
    }

    send(channel: string, data?: unknown): void {
      const call = `globalThis.tolvekHear?.(${JSON.stringify(channel)}, ${JSON.stringify(data) ?? 'undefined'})`;
      this.next(() => void this.page?.evaluate(call).catch(() => undefined));
    }

    show(how?: { quietly: boolean }): void {
      const back = !this.visible();
      this.shown = true;
      this.minimised = false;
      this.showing++;
      this.next(async () => {
        if (this.x) await xdotool('windowmap', this.x);
        await this.bounds({ windowState: 'normal' }).catch(() => undefined);
        this.showing--;
        if (how?.quietly) return;
        await this.page?.bringToFront();
        if (this.x) await xdotool('windowactivate', this.x);
      });
      if (back) this.events.back?.();
    }

    flash(): void {
      record.flashed.push(this.id);
    }
    close(): void {
      this.closing = true;
      this.next(() => this.page?.close());
    }
    visible = (): boolean => this.shown && !this.minimised;
    area = (): Area => this.place;
    resize(width: number, height: number): void {
      Object.assign(this.place, { width, height });
      this.next(() => this.fit());
    }
    move(x: number, y: number): void {
      Object.assign(this.place, { x, y });
      this.next(() => this.bounds({ left: x, top: y }));
    }
    keepOnTop(on: boolean): void {
      if (on) record.onTop.add(this.id);
      else record.onTop.delete(this.id);
    }
  }

  async function end(): Promise<void> {
    if (over) return;
    over = true;
    for (const child of asking) child.kill();
    const context = await launched?.catch(() => undefined);
    await context?.close().catch(() => undefined);
    lock?.close();
    finish();
  }

  // What was killed does nothing any more, also where the process goes on.
  const alive = (go: () => void) => () => {
    if (!over) go();
  };
  const timers = {
    after(ms: number, go: () => void) {
      const timer = setTimeout(alive(go), ms);
      return () => clearTimeout(timer);
    },
    every(ms: number, go: () => void) {
      const timer = setInterval(alive(go), ms);
      return () => clearInterval(timer);
    },
  };

  /** The lock in Chromium's profile names its computer and its process. */
  const browserPid = (): number => {
    try {
      return Number(readlinkSync(join(profile, 'SingletonLock')).split('-').at(-1)) || -1;
    } catch {
      return -1;
    }
  };

  const host: ChromiumHost = {
    record,
    ended,
    kill: end,
    pageOf: (title) => [...windows.values()].find((one) => one.options.title === title)?.page,
    pages: () => [...windows.values()].flatMap(({ page }) => page ?? []),
    sleep(ms) {
      ahead += ms;
      events?.woke();
    },
    platform: process.platform,
    systemVersion: release(),
    version,
    installed: false,
    args,
    env,
    executable: process.execPath,
    pid: process.pid,
    release: { host: HOST, key: UPDATE_PUB },
    words: JSON.parse(readFileSync(join(built, 'strings.json'), 'utf8')),
    folders: { data, config: join(homedir(), '.config'), temp: tmpdir(), pages: join(built, 'pages'), web },
    now: () => Date.now() + ahead,
    ...timers,
    uptime,
    idle: () => 0,
    async alone() {
      lock = await lockIn(data, args, (others) => events?.started(others));
      // Chromium tells with its first window. By then a widget may have asked where it can stand.
      const [width = 0, height = 0] = (await xdotool('getdisplaygeometry')).split(' ').map(Number);
      if (width && height) screens = [{ x: 0, y: 0, width, height }];
      return !!lock;
    },
    listen(heard) {
      events = heard;
    },
    quit() {
      if (over) return;
      events?.leaving(false);
      events?.gone();
      void end();
    },
    permit(allowed) {
      may = allowed;
    },
    serve: (channel, answer) => void served.set(channel, answer),
    open(wanted, heard) {
      const window = new ChromiumWindow(++opened, wanted, heard);
      windows.set(window.id, window);
      if (wanted.onTop) record.onTop.add(window.id);
      return window;
    },
    tray(pressed) {
      record.trayPressed = pressed;
      return { draw: (tooltip, menu) => void Object.assign(record, { tooltip, menu }) };
    },
    macMenu: () => undefined,
    shortcut: (keys, pressed) => !!record.shortcuts.set(keys, pressed),
    canNotify: () => true,
    notify(notice, press) {
      const shown = { ...notice, open: true, press };
      record.notices.push(shown);
      options.said?.(`${notice.title}: ${notice.body}`);
      return () => {
        shown.open = false;
      };
    },
    screens: () => screens,
    openOutside(address) {
      record.outside.push(address);
      options.openOutside?.(address);
    },
    login: {
      set(on) {
        record.atLogin = on;
      },
      state: () => ({ on: record.atLogin, blocked: false, byItself: false }),
    },
    online: () => true,
    fetch: (address, how) =>
      fetch(address, { ...how, headers: { 'cache-control': 'no-cache', ...how?.headers } }),
    intercept(by) {
      answerer = by;
      for (const window of windows.values()) void window.intercept();
      return true;
    },
    async forgetWorkers(origin) {
      const context = await launched;
      const [page] = context?.pages() ?? [];
      if (!context || !page) return;
      const session = await context.newCDPSession(page);
      const storageTypes = 'service_workers,cache_storage';
      await session.send('Storage.clearDataForOrigin', { origin, storageTypes });
      await session.detach();
    },
    ...processes(around),
    ours: (pid) => pid === process.pid || pid === process.ppid || pid === browserPid(),
    chooseFiles: async () => record.files,
  };
  return host;
}
