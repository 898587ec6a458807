// WebKit, the engine of every browser on an iPhone, on a screen of its own.
import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { type AddressInfo, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { type Display, openDisplay } from '../script/display.ts';
import { Driver, NOON } from './driver.ts';
import { until } from './kit.ts';

const find = () =>
  execFileSync(resolve(import.meta.dirname, '../script/browser'), ['webkit'], { encoding: 'utf8' }).trim();

/**
 * Asks for port 0, which lets the system choose a free one. The number is read while the server
 * listens and handed on only after it has closed, because the driver has to listen on that port
 * itself.
 */
const freePort = () =>
  new Promise<number>((done) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => done(port));
    });
  });

/** Where each command goes, and what of it the address says. */
const ROUTES: Record<string, (given: { id?: string }) => string> = {
  'WebDriver:SetTimeouts': () => '/timeouts',
  'WebDriver:SetWindowRect': () => '/window/rect',
  'WebDriver:Navigate': () => '/url',
  'WebDriver:FindElement': () => '/element',
  'WebDriver:ElementSendKeys': ({ id }) => `/element/${id}/value`,
  'WebDriver:ElementClick': ({ id }) => `/element/${id}/click`,
  'WebDriver:ExecuteAsyncScript': () => '/execute/async',
};

export class WebKit extends Driver {
  /**
   * Empty until open() has a session, then the start of the path for each command. The requests
   * for the status and for the session do without it.
   */
  private session = '';

  private constructor(
    private readonly url: string,
    private readonly program: ChildProcess,
    private readonly screen: Display,
    private readonly home: string,
  ) {
    super();
  }

  /**
   * Screen, home and port come before the driver, because it gets all three when it starts. The
   * session comes before ready(), since tell() puts the session's path in front of what it sends.
   */
  static async open(): Promise<WebKit> {
    const program = find();
    const screen = await openDisplay('800x1000');
    const home = mkdtempSync(join(tmpdir(), 'webkit-'));
    const port = await freePort();
    const env = { ...process.env, DISPLAY: screen.display, HOME: home, TZ: NOON };
    const driver = spawn(program, [`--port=${port}`], { env, stdio: 'ignore' });
    const webkit = new WebKit(`http://127.0.0.1:${port}`, driver, screen, home);
    // While nothing listens on the port yet, the request fails. That is turned into false, so the
    // wait goes on and does not end in an error.
    await until('the driver', () => webkit.send('GET', '/status').catch(() => false));
    const { value } = await webkit.send<{ value: { sessionId: string } }>('POST', '/session', {
      capabilities: {},
    });
    webkit.session = `/session/${value.sessionId}`;
    await webkit.ready();
    return webkit;
  }

  private async send<T>(method: string, path: string, body?: object): Promise<T> {
    const answer = await fetch(this.url + path, { method, ...(body && { body: JSON.stringify(body) }) });
    const said = (await answer.json()) as T & { value?: { message?: string; error?: string } };
    // The body is read before the status is looked at, because a WebDriver error explains itself
    // there. An empty message falls through to the error's name, and then to the status number.
    if (!answer.ok) throw new Error(said.value?.message || said.value?.error || `${answer.status}`);
    return said;
  }

  /**
   * The id goes into the address and the whole of what was given goes into the body. A click on
   * element 7 is posted to /element/7/click under the session. A command without a route is
   * rejected with its own name, and no request is made.
   */
  protected tell(command: string, given: object): Promise<unknown> {
    const path = ROUTES[command]?.(given);
    return path ? this.send('POST', this.session + path, given) : Promise.reject(new Error(command));
  }

  async close(): Promise<void> {
    // The session is ended while the driver can still answer. If that fails, the rest is cleared
    // away all the same.
    await this.send('DELETE', this.session).catch(() => undefined);
    this.program.kill();
    this.screen.end();
    // Killing only sends a signal, so the browser may still be writing here. The retries give it
    // time to end.
    rmSync(this.home, { recursive: true, force: true, maxRetries: 5 });
  }
}
