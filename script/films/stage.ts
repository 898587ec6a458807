// Where films are made: the application in a real Chromium window on a screen of its own, a hand that moves slowly enough
// to be followed, and a camera.
import { execFile, execFileSync, spawn } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import { chromium, type Locator, type Page } from 'playwright-core';
import { openDisplay } from '../display.ts';
import type { Hand } from './hand.ts';

const run = promisify(execFile);
const program = (name: string) =>
  execFileSync(resolve(import.meta.dirname, '..', name), { encoding: 'utf8' }).trim();

/** The picture is wide enough for a large screen. Its foot stays free for what is said. */
const WIDE = 1920;
const HIGH = 960;
const FRAME = 1080;
const FOOT = '0x13283a';
const RATE = 15;
/** Letters have to be read in a small window, too. */
const SCALE = 1.5;

/** A hand that also reaches what belongs to the browser. */
export interface FilmedHand extends Hand {
  /** Presses a place on the screen: from its right edge and its top. */
  pressAt(fromRight: number, top: number): Promise<void>;
  /** The page got a window of its own: it comes to the front, and what was left behind goes. */
  moved(): Promise<void>;
}

export interface Stage {
  hand: FilmedHand;
  /** Begins to film, and answers with what tells the second and with what ends it, leaving film and poster. */
  film(): Promise<{ now(): number; end(file: string): Promise<void> }>;
  close(): Promise<void>;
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

/** `alone` is a window without the browser's own frame. */
export async function openStage(time: Date, alone: boolean): Promise<Stage> {
  const [browser, camera] = [program('browser'), program('camera')];
  const screen = await openDisplay(`${WIDE}x${HIGH}`);
  const env = { ...process.env, DISPLAY: screen.display, XCURSOR_THEME: 'Adwaita', XCURSOR_SIZE: '48' };
  const folder = mkdtempSync(join(tmpdir(), 'tolvek-film-'));
  mkdirSync(join(folder, 'Default'));
  writeFileSync(
    join(folder, 'Default/Preferences'),
    // The browser's own questions belong to no step.
    JSON.stringify({ credentials_enable_service: false, profile: { password_manager_enabled: false } }),
  );
  const root = process.getuid?.() === 0;
  const context = await chromium.launchPersistentContext(folder, {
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
  await context.clock.install({ time });
  const page = context.pages()[0] ?? (await context.newPage());
  if (!alone) await fill(page);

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
  /** Where it stands. A sheet that is still on its way isn't pointed at. */
  async function settled(what: Locator) {
    let box = await what.boundingBox();
    for (let before = ''; before !== JSON.stringify(box); box = await what.boundingBox()) {
      before = JSON.stringify(box);
      await pause(80);
    }
    if (!box) throw new Error(`Nothing to point at: ${what}`);
    return box;
  }
  const hand: FilmedHand = {
    page,
    async to(what) {
      await what.waitFor();
      let box = await settled(what);
      if (box.y < 0 || box.y + box.height > (await page.evaluate(() => innerHeight))) {
        await hand.show(what);
        box = await settled(what);
      }
      // Below the browser's own bars.
      const [left, top] = await page.evaluate(() => [
        screenX + (outerWidth - innerWidth) / 2,
        screenY + outerHeight - innerHeight,
      ]);
      await glide(
        ((left ?? 0) + box.x + Math.min(box.width / 2, 200)) * SCALE,
        ((top ?? 0) + box.y + box.height / 2) * SCALE,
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
  };

  return {
    hand,
    async film() {
      const taken = join(folder, 'taken.mkv');
      const size = ['-framerate', String(RATE), '-video_size', `${WIDE}x${HIGH}`];
      const fast = ['-c:v', 'libx264', '-preset', 'ultrafast', '-crf', '12'];
      const filming = spawn(
        camera,
        ['-y', '-hide_banner', '-nostats', '-f', 'x11grab', ...size, '-i', screen.display, ...fast, taken],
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
        async end(file) {
          filming.stdin.write('q');
          await ended;
          const make = (...how: string[]) => run(camera, ['-y', '-loglevel', 'error', ...how]);
          const picture = ['-vf', `pad=${WIDE}:${FRAME}:0:0:${FOOT},format=yuv420p`];
          // Small, and every word can still be read.
          const small = ['-c:v', 'libx264', '-preset', 'slow', '-crf', '33', '-g', String(4 * RATE)];
          await make('-i', taken, ...picture, ...small, '-movflags', '+faststart', `${file}.mp4`);
          // What stands there until somebody presses play.
          const first = ['-frames:v', '1', '-vf', 'scale=1280:-2', '-quality', '70'];
          await make('-ss', '1', '-i', `${file}.mp4`, ...first, `${file}.webp`);
        },
      };
    },
    async close() {
      await context.close().catch(() => undefined);
      screen.end();
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
