// The desktop program in a journey: real windows on a screen of its own, its tray and notices to be read and pressed.
import { type ChildProcess, execFile, spawn, spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { type AddressInfo, connect, createServer, type Server, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { Page } from 'playwright-core';
import { type ChromiumHost, type ChromiumOptions, chromiumHost } from '../desktop/chromium.ts';
import type { Host, MenuItem } from '../desktop/host.ts';
import type { Program } from '../desktop/main/program.ts';
import { start } from '../desktop/main/start.ts';
import { BUILT, buildDesktop, chromiumPath } from '../script/desktop.ts';
import { openDisplay } from '../script/display.ts';
import { type Ground, until } from './kit.ts';

const top = resolve(import.meta.dirname, '..');
let built: Promise<void> | undefined;

export interface Started {
  host: ChromiumHost;
  program: Program;
  /** The page in the main window. */
  page(): Page;
  /** The person's hand on the window in front: "alt+F4" closes it. */
  keys(keys: string): void;
  type(text: string): void;
  /** Minimises the window in front. */
  minimise(): void;
  /** The title of the window in front. */
  front(): Promise<string>;
  /** The titles of the program's windows that can be seen. */
  seen(): Promise<string[]>;
  choose(label: string): void;
}

/** A way to the server that can be cut. */
export interface Line {
  url: string;
  cut(): Promise<void>;
  mend(): Promise<void>;
}

export async function lineTo(address: string): Promise<Line> {
  const { port } = new URL(address);
  const open = new Set<Socket>();
  let line: Server;
  const lay = (at: number) =>
    new Promise<number>((done) => {
      line = createServer((from) => {
        const to = connect(Number(port), 'localhost');
        for (const [one, other] of [
          [from, to],
          [to, from],
        ] as const) {
          open.add(one);
          one.on('error', () => undefined);
          one.on('close', () => {
            open.delete(one);
            other.destroy();
          });
          one.pipe(other);
        }
      }).listen(at, 'localhost', () => done((line.address() as AddressInfo).port));
    });
  const own = await lay(0);
  return {
    url: `http://localhost:${own}`,
    async cut() {
      line.close();
      for (const socket of open) socket.destroy();
    },
    mend: async () => void (await lay(own)),
  };
}

export interface Desk {
  data: string;
  start(args?: string[], more?: Partial<ChromiumOptions>, change?: Partial<Host>): Promise<Started>;
  /** Starts another program on this screen. */
  run(command: string, ...args: string[]): ChildProcess;
  /** Opens pages with these titles in the person's own browser. */
  browse(...titles: string[]): ChildProcess;
  /** Puts a window in front, by its title. */
  raise(title: string): void;
  /** A picture of the whole screen in test-results/, where there is a tool for it. */
  picture(name: string): void;
  end(): Promise<void>;
}

/** A computer with the program on it. What it keeps outlives each start. */
export async function desk(ground: Pick<Ground, 'url'>, url = ground.url): Promise<Desk> {
  built ??= buildDesktop();
  await built;
  // Other systems have their own.
  const there = process.platform === 'linux' ? await openDisplay('1600x1000') : undefined;
  const data = mkdtempSync(join(tmpdir(), 'tolvek-desk-'));
  const env = { ...process.env, TOLVEK_URL: `${url}/app`, ...(there && { DISPLAY: there.display }) };
  const started: ChromiumHost[] = [];
  const others: ChildProcess[] = [];
  const act = (...args: string[]) => void spawnSync('xdotool', args, { env, stdio: 'ignore' });
  // Looked at again and again, while others want to get on.
  const look = (...args: string[]) =>
    new Promise<string>((done) => execFile('xdotool', args, { env }, (_, said) => done(said.trim())));
  const run = (command: string, ...args: string[]) => {
    const child = spawn(command, args, { env, stdio: 'ignore' });
    others.push(child);
    return child;
  };
  return {
    data,
    async start(args = [], more = {}, change = {}) {
      const host = Object.assign(
        chromiumHost({
          chromium: chromiumPath(),
          data,
          built: BUILT,
          web: join(top, 'build'),
          version: '1.0.6',
          args,
          env,
          ...more,
        }),
        change,
      );
      const program = await start(host);
      if (!program) throw new Error('One runs already.');
      started.push(host);
      await until('the window', () => host.pageOf('Tolvek')?.url().startsWith('http'), 30_000);
      // It is also in front by then, and takes no other window's place later.
      await program.main?.run('1').catch(() => undefined);
      const find = (items: MenuItem[], label: string): MenuItem | undefined =>
        items.find((item) => item.label === label) ??
        items.map((item) => find(item.items ?? [], label)).find((item) => item);
      return {
        host,
        program,
        page: () => host.pageOf('Tolvek') as Page,
        keys: (keys) => act('key', keys),
        type: (text) => act('type', '--delay', '30', text),
        minimise: () => act('getactivewindow', 'windowminimize'),
        front: () => look('getactivewindow', 'getwindowname'),
        async seen() {
          const all = await look('search', '--onlyvisible', '--class', 'chromium', 'getwindowname', '%@');
          return all.split('\n').filter(Boolean);
        },
        choose: (label) => find(host.record.menu, label)?.choose?.(),
      };
    },
    run,
    browse: (...titles) =>
      run(
        chromiumPath(),
        `--user-data-dir=${data}/browser`,
        ...['--no-sandbox', '--test-type', '--no-first-run'],
        ...titles.map((title) => `data:text/html,<title>${title}</title>`),
      ),
    // Not by xdotool: of several it takes the first, which may be one that nobody sees.
    raise: (title) => void spawnSync('wmctrl', ['-a', title], { env, stdio: 'ignore' }),
    picture(name) {
      const file = join(top, 'test-results', `${name}.png`);
      spawnSync('import', ['-window', 'root', file], { env });
    },
    async end() {
      for (const other of others) other.kill('SIGKILL');
      for (const host of started) await host.kill();
      there?.end();
      rmSync(data, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

/** A journey at a computer that has the program. */
export const atDesk =
  (go: (ground: Ground, desk: Desk, line: Line) => Promise<void>) => async (ground: Ground) => {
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

/** Nobody is signed in: on its way to the sign-in the page ends whatever is held shut, and would do so later. */
export const signedOut = (page: Page): Promise<void> => page.waitForURL(/login/);

/** Signs the program's window in as the person of another window. */
export async function signIn(page: Page, from: Page, url: string): Promise<void> {
  const { origins } = await from.context().storageState();
  const kept = origins.flatMap(({ localStorage }) => localStorage);
  const own = kept.filter(({ name }) => name === 'tolvek.token' || name === 'tolvek.user');
  await signedOut(page);
  await page.goto(`${url}/manifest.json`);
  await page.evaluate((items) => {
    for (const { name, value } of items) localStorage.setItem(name, value);
    // Its setup has a journey of its own.
    localStorage.setItem('tolvek.device.v1', JSON.stringify({ setupDone: true }));
  }, own);
  await page.goto(`${url}/app`);
  await page.locator('script[data-rest]').waitFor({ state: 'detached' });
}
