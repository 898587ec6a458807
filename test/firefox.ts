// Firefox, driven over Marionette: it registers with a push service of our own, which no other browser can be told to.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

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

/** Where it is about noon: what is set for in an hour is then set for today. Signs are turned round in these names. */
const ahead = 12 - new Date().getUTCHours();
const NOON = `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`;

export class Firefox {
  private readonly waiting = new Map<
    number,
    [done: (value: unknown) => void, failed: (fault: Error) => void]
  >();
  private asked = 0;
  private line!: Socket;

  private constructor(
    private readonly program: ChildProcess,
    private readonly profile: string,
  ) {}

  /** `push` is the address of its push service. */
  static async open(push: string): Promise<Firefox> {
    const profile = mkdtempSync(join(tmpdir(), 'firefox-'));
    const all = { ...SETTINGS, 'dom.push.serverURL': push.replace('http', 'ws') };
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
    await firefox.tell('WebDriver:SetTimeouts', { implicit: 10_000, script: 60_000, pageLoad: 60_000 });
    return firefox;
  }

  private async listen(): Promise<void> {
    let port = 0;
    for (let n = 0; !port && n < 600; n++) {
      await pause(100);
      try {
        port = Number(readFileSync(join(this.profile, 'MarionetteActivePort'), 'utf8'));
      } catch {
        // It is still starting.
      }
    }
    this.line = connect(port, '127.0.0.1');
    let left = Buffer.alloc(0);
    await new Promise<void>((ready, failed) => {
      this.line.on('error', failed);
      this.line.on('data', (part) => {
        left = Buffer.concat([left, part]);
        for (;;) {
          // Each message comes with its length and a colon before it.
          const colon = left.indexOf(':');
          const end = colon + 1 + Number(left.subarray(0, colon));
          if (colon < 0 || left.length < end) return;
          const said = JSON.parse(left.subarray(colon + 1, end).toString());
          left = left.subarray(end);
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

  private tell(command: string, given: object): Promise<unknown> {
    const id = ++this.asked;
    const text = JSON.stringify([0, id, command, given]);
    this.line.write(`${Buffer.byteLength(text)}:${text}`);
    return new Promise((done, failed) => this.waiting.set(id, [done, failed]));
  }

  async goto(url: string): Promise<void> {
    await this.tell('WebDriver:Navigate', { url });
  }

  private async find(using: 'css selector' | 'xpath', value: string): Promise<string | undefined> {
    const found = (await this.tell('WebDriver:FindElement', { using, value })) as {
      value: Record<string, string>;
    };
    return Object.values(found.value)[0];
  }

  async type(where: string, text: string): Promise<void> {
    await this.tell('WebDriver:ElementSendKeys', { id: await this.find('css selector', where), text });
  }

  /** A button, by its words. */
  async press(words: string): Promise<void> {
    const id = await this.find(
      'xpath',
      `//button[contains(normalize-space(), "${words}") or @aria-label="${words}"]`,
    );
    await this.tell('WebDriver:ElementClick', { id });
  }

  /** Runs the body of an asynchronous function in the page. */
  async run<T>(body: string, ...args: unknown[]): Promise<T> {
    const script = `const done = arguments[arguments.length - 1]; (async (...args) => { ${body} })(...arguments).then((value) => done({ value }), (fault) => done({ fault: String(fault) }));`;
    const answer = (await this.tell('WebDriver:ExecuteAsyncScript', { script, args, newSandbox: false })) as {
      value: { value: T; fault?: string };
    };
    if (answer.value.fault) throw new Error(answer.value.fault);
    return answer.value.value;
  }

  async close(): Promise<void> {
    this.line?.destroy();
    const over = new Promise((done) => this.program.once('exit', done));
    this.program.kill();
    await Promise.race([over, pause(5000)]);
    rmSync(this.profile, { recursive: true, force: true, maxRetries: 5 });
  }
}
