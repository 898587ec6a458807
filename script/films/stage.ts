// Where films are made: the application in a real Chromium window on a screen of its own, a hand that moves slowly enough
// to be followed, and a camera.
import { execFile, execFileSync, spawn } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import { type BrowserContext, chromium, type Locator, type Page } from 'playwright-core';
import { openDisplay } from '../display.ts';

const run = promisify(execFile);

/** The picture is wide enough for a large screen. Its foot stays free for what is said. */
const WIDE = 1920;
const HIGH = 960;
const FRAME = 1080;
const FOOT = '0x13283a';
const RATE = 24;
/** Letters have to be read in a small window, too. */
const SCALE = 1.5;

/** What somebody does with their hands. */
export interface Hand {
  page: Page;
  context: BrowserContext;
  /** Points at something. */
  to(what: Locator): Promise<void>;
  press(what: Locator): Promise<void>;
  /** A place on the screen, for what belongs to the browser: from its right edge and its top. */
  pressAt(fromRight: number, top: number): Promise<void>;
  /** The page got a window of its own: it comes to the front, and what was left behind goes. */
  moved(): Promise<void>;
  write(field: Locator, text: string): Promise<void>;
  /** Brings something to the middle of the window. */
  show(what: Locator): Promise<void>;
  rest(ms?: number): Promise<void>;
  /** Lets minutes go by, so that one sees them go. */
  passes(minutes: number): Promise<void>;
  button(name: string | RegExp): Locator;
}

/** What is done while each line of a step is read. */
export type Steps = Readonly<Record<string, readonly ((hand: Hand) => Promise<void>)[]>>;

export interface Camera {
  /** Seconds into the film. */
  now(): number;
  stop(): Promise<void>;
}

export interface Stage {
  hand: Hand;
  /** Where ffmpeg is. */
  camera: string;
  film(file: string): Promise<Camera>;
  end(): Promise<void>;
}

interface Setting {
  browser: string;
  url: string;
  at: Date;
  /** Without the browser's own frame. */
  alone: boolean;
  kept: Readonly<Record<string, string>>;
}

/** Makes a window as large as the screen. */
async function fill(page: Page): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  while ((await page.evaluate(() => outerWidth)) * SCALE < WIDE - 20) {
    const { windowId } = await browser.send('Browser.getWindowForTarget');
    await browser.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'maximized' } });
    await pause(200);
  }
  await browser.detach();
}

export async function openStage({ browser, url, at, alone, kept }: Setting): Promise<Stage> {
  const camera = execFileSync(resolve(import.meta.dirname, '../camera'), { encoding: 'utf8' }).trim();
  const screen = await openDisplay(`${WIDE}x${HIGH}`);
  const env = { ...process.env, DISPLAY: screen.display, XCURSOR_THEME: 'Adwaita', XCURSOR_SIZE: '48' };
  const profile = mkdtempSync(join(tmpdir(), 'tolvek-film-'));
  mkdirSync(join(profile, 'Default'));
  writeFileSync(
    join(profile, 'Default/Preferences'),
    // The browser's own questions belong to no step.
    JSON.stringify({ credentials_enable_service: false, profile: { password_manager_enabled: false } }),
  );
  const root = process.getuid?.() === 0;
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: browser,
    headless: false,
    viewport: null,
    chromiumSandbox: !root,
    locale: 'en-GB',
    timezoneId: 'Europe/Berlin',
    env,
    args: [
      // Chromium's own walls don't stand for the system's first user. It says so on every window, unless told not to.
      ...(root ? ['--no-sandbox'] : []),
      '--test-type',
      '--hide-scrollbars',
      '--no-first-run',
      ...(alone ? ['--kiosk'] : []),
      `--force-device-scale-factor=${SCALE}`,
    ],
    ignoreDefaultArgs: ['--enable-automation', '--disable-extensions'],
  });
  await context.clock.install({ time: at });
  const page = context.pages()[0] ?? (await context.newPage());
  if (!alone) await fill(page);
  if (Object.keys(kept).length) {
    await page.goto(`${url}/manifest.json`);
    await page.evaluate((items) => {
      for (const [name, value] of Object.entries(items)) localStorage.setItem(name, value);
    }, kept);
  }

  let place = { x: WIDE * 0.6, y: HIGH * 0.7 };
  /** Slow at both ends, as a hand is. */
  async function glide(x: number, y: number): Promise<void> {
    const far = Math.hypot(x - place.x, y - place.y);
    const steps = Math.max(1, Math.round((300 + far * 0.5) / 16));
    const moves = Array.from({ length: steps }, (_, i) => {
      const part = (i + 1) / steps;
      const eased = part < 0.5 ? 2 * part ** 2 : 1 - 2 * (1 - part) ** 2;
      const at = [place.x + (x - place.x) * eased, place.y + (y - place.y) * eased];
      return ['mousemove', ...at.map((value) => String(Math.round(value))), 'sleep', '0.012'];
    });
    place = { x, y };
    await run('xdotool', moves.flat(), { env });
  }
  /** Where the page begins on the screen: below the browser's own bars. */
  const corners = new Map<Page, [number, number]>();
  async function corner(): Promise<[number, number]> {
    const { page } = hand;
    let found = corners.get(page);
    if (!found) {
      const felt = page.evaluate(
        () =>
          new Promise<[number, number]>((done) => {
            addEventListener('mousemove', (e) => done([e.clientX, e.clientY]), { once: true });
          }),
      );
      await glide(place.x, place.y + 3);
      const [x, y] = await felt;
      found = [place.x / SCALE - x, place.y / SCALE - y];
      corners.set(page, found);
    }
    return found;
  }
  const hand: Hand = {
    page,
    context,
    async to(what) {
      await what.waitFor();
      const hidden = await what.evaluate((element) => {
        const { top, bottom } = element.getBoundingClientRect();
        return top < 0 || bottom > innerHeight;
      });
      if (hidden) await hand.show(what);
      // A sheet that is still on its way isn't pointed at.
      let box = await what.boundingBox();
      for (let before = ''; before !== JSON.stringify(box); box = await what.boundingBox()) {
        before = JSON.stringify(box);
        await pause(80);
      }
      if (!box) throw new Error(`Nothing to point at: ${what}`);
      const [left, top] = await corner();
      await glide(
        (left + box.x + Math.min(box.width / 2, 200)) * SCALE,
        (top + box.y + box.height / 2) * SCALE,
      );
    },
    async press(what) {
      await hand.to(what);
      await pause(250);
      await what.click();
      await pause(500);
    },
    async pressAt(fromRight, top) {
      await glide(WIDE - fromRight, top);
      await pause(250);
      await run('xdotool', ['click', '1'], { env });
      await pause(700);
    },
    async moved() {
      while (!(await page.evaluate(() => matchMedia('(display-mode: standalone)').matches))) await pause(100);
      await pause(300);
      await page.bringToFront();
      for (const other of context.pages()) if (other !== page) await other.close();
      await page.evaluate(() => (document.activeElement as HTMLElement | null)?.blur());
      await fill(page);
      corners.delete(page);
    },
    async write(field, text) {
      await hand.to(field);
      await field.click();
      await field.pressSequentially(text, { delay: 55 });
      await pause(400);
    },
    async show(what) {
      await what.evaluate((element) => element.scrollIntoView({ behavior: 'smooth', block: 'center' }));
      await pause(900);
    },
    rest: (ms = 1200) => pause(ms),
    async passes(minutes) {
      for (let i = 0; i < minutes; i++) {
        await context.clock.fastForward(60_000);
        await pause(60);
      }
    },
    button: (name) => hand.page.getByRole('button', { name, exact: true }).first(),
  };

  async function film(file: string): Promise<Camera> {
    const size = ['-framerate', String(RATE), '-video_size', `${WIDE}x${HIGH}`];
    const picture = ['-vf', `pad=${WIDE}:${FRAME}:0:0:${FOOT},format=yuv420p`];
    const code = ['-c:v', 'libx264', '-preset', 'veryfast', '-crf', '25', '-g', String(2 * RATE)];
    const filming = spawn(
      camera,
      [
        ...['-y', '-hide_banner', '-nostats', '-f', 'x11grab', ...size, '-i', screen.display],
        ...[...picture, ...code, '-movflags', '+faststart', file],
      ],
      { stdio: ['pipe', 'ignore', 'pipe'] },
    );
    let said = '';
    const ended = new Promise<void>((done, failed) => {
      filming.on('error', failed);
      filming.on('close', (code) => (code ? failed(new Error(`The camera ended: ${said}`)) : done()));
    });
    ended.catch(() => undefined);
    // It says at which moment its first picture was taken.
    const began = await new Promise<number>((done, failed) => {
      ended.then(() => failed(new Error(`The camera ended at once: ${said}`)), failed);
      filming.stderr.on('data', (data) => {
        said = (said + data).slice(-4000);
        const [, at] = /\bstart: (\d+\.\d+)/.exec(said) ?? [];
        if (at) done(Number(at) * 1000);
      });
    });
    return {
      now: () => Math.max(0, (Date.now() - began) / 1000),
      stop() {
        filming.stdin.write('q');
        return ended;
      },
    };
  }

  return {
    hand,
    camera,
    film,
    async end() {
      await context.close().catch(() => undefined);
      screen.end();
      rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
