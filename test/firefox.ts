// Firefox, driven over Marionette: it registers with a push service of our own, which no other browser can be told to.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { Driver, NOON } from './driver.ts';

/**
 * With port 0 the system picks a free port, so several browsers can run side by side. listen()
 * reads the chosen one from the profile.
 */
const SETTINGS = {
  'app.update.enabled': false,
  'alerts.useSystemBackend': false,
  'browser.shell.checkDefaultBrowser': false,
  'browser.startup.homepage_override.mstone': 'ignore',
  'datareporting.policy.dataSubmissionEnabled': false,
  'dom.push.testing.allowInsecureServerURL': true,
  'marionette.port': 0,
  'permissions.default.desktop-notification': 1,
  'remote.prefs.recommended': false,
  'toolkit.telemetry.reportingpolicy.firstRun': false,
};

const find = () =>
  execFileSync(resolve(import.meta.dirname, '../script/browser'), ['firefox'], { encoding: 'utf8' }).trim();

export class Firefox extends Driver {
  /**
   * The commands still without an answer, by their number. tell() puts them in, heard() takes them
   * out.
   */
  private readonly waiting = new Map<
    number,
    [done: (value: unknown) => void, failed: (fault: Error) => void]
  >();
  private asked = 0;
  private line!: Socket;

  private constructor(
    private readonly program: ChildProcess,
    private readonly profile: string,
  ) {
    super();
  }

  /** `push` is the address of its push service. */
  static async open(push = ''): Promise<Firefox> {
    const profile = mkdtempSync(join(tmpdir(), 'firefox-'));
    const all = { ...SETTINGS, ...(push && { 'dom.push.serverURL': push.replace('http', 'ws') }) };
    const lines = Object.entries(all).map(
      ([name, value]) => `user_pref(${JSON.stringify(name)}, ${JSON.stringify(value)});`,
    );
    writeFileSync(join(profile, 'user.js'), lines.join('\n'));
    const program = spawn(find(), ['-headless', '-no-remote', '-marionette', '-profile', profile], {
      stdio: 'ignore',
      env: { ...process.env, HOME: profile, TZ: NOON },
    });
    const firefox = new Firefox(program, profile);
    await firefox.listen();
    await firefox.tell('WebDriver:NewSession', {
      capabilities: { alwaysMatch: { pageLoadStrategy: 'normal' } },
    });
    await firefox.ready();
    return firefox;
  }

  private async listen(): Promise<void> {
    let port = 0;
    // Up to 600 tries, 100 ms apart, so about a minute. A file that is still empty reads as 0,
    // which counts as no port yet.
    for (let n = 0; !port && n < 600; n++) {
      await pause(100);
      try {
        port = Number(readFileSync(join(this.profile, 'MarionetteActivePort'), 'utf8'));
      } catch {
        // It is still starting.
      }
    }
    this.line = connect(port, '127.0.0.1');
    // What has arrived but isn't used up. A message can come in pieces, and several can come at
    // once, hence the loop below.
    let left = Buffer.alloc(0);
    await new Promise<void>((ready, failed) => {
      this.line.on('error', failed);
      this.line.on('data', (part) => {
        left = Buffer.concat([left, part]);
        for (;;) {
          // Each message comes with its length and a colon before it.
          const colon = left.indexOf(':');
          // The length counts bytes, so the cutting is done on the buffer and not on text. For
          // 5:[1,2] the colon is at 1 and the end at 7.
          const end = colon + 1 + Number(left.subarray(0, colon));
          if (colon < 0 || left.length < end) return;
          const said = JSON.parse(left.subarray(colon + 1, end).toString());
          left = left.subarray(end);
          // Answers are arrays. The greeting is an object, and listen() returns only when it has
          // come.
          if (Array.isArray(said)) this.heard(said as [number, number, { message: string } | null, unknown]);
          else ready();
        }
      });
    });
  }

  private heard([, id, fault, value]: [number, number, { message: string } | null, unknown]): void {
    const [done, failed] = this.waiting.get(id) ?? [];
    this.waiting.delete(id);
    if (fault) failed?.(new Error(fault.message));
    else done?.(value);
  }

  protected tell(command: string, given: object): Promise<unknown> {
    const id = ++this.asked;
    // The leading 0 marks a command. The number comes back with the answer, so answers may arrive
    // in another order.
    const text = JSON.stringify([0, id, command, given]);
    this.line.write(`${Buffer.byteLength(text)}:${text}`);
    return new Promise((done, failed) => this.waiting.set(id, [done, failed]));
  }

  async close(): Promise<void> {
    this.line?.destroy();
    // Listened for before the kill, so that the exit can't be missed. The profile goes after it,
    // because a running Firefox still writes there; 5 seconds is the longest wait.
    const over = new Promise((done) => this.program.once('exit', done));
    this.program.kill();
    await Promise.race([over, pause(5000)]);
    rmSync(this.profile, { recursive: true, force: true, maxRetries: 5 });
  }
}
