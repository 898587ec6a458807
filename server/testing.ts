// Servers for tests: one in this process, with its own accounts and its own clock, that keeps nothing; and one that can be
// killed.
import { type ChildProcess, spawn } from 'node:child_process';
import { resolve } from 'node:path';
import type { Hono } from 'hono';
import { createApp } from './app.ts';
import type { Fields } from './base/fields.ts';
import { openServices, type Services } from './base/services.ts';
import { readSettings, type Settings } from './base/settings.ts';
import { controls } from './controls.ts';

export type Reply = { status: number; body: Fields; headers: Headers };
export type Person = {
  id: number;
  username: string;
  password: string;
  token: string;
  recoveryCode: string;
  ask: (method: string, path: string, body?: unknown, headers?: Record<string, string>) => Promise<Reply>;
};

/**
 * Requests go straight into the app by app.request, so no port is opened and many trials can live
 * side by side in one process.
 */
export class Trial {
  readonly services: Services;
  readonly app: Hono;

  constructor(settings: Partial<Settings> = {}) {
    // The given settings are spread last and so win over the defaults here: a test that passes
    // weather: true gets it, and the other values stay.
    this.services = openServices(
      { ...readSettings([], {}), data: ':memory:', test: true, weather: false, ...settings },
      'b0000001',
      'http://localhost:8080',
    );
    this.app = createApp(this.services, '/nowhere', controls(this.services));
  }

  async ask(
    method: string,
    path: string,
    body?: unknown,
    headers: Record<string, string> = {},
  ): Promise<Reply> {
    // A string body goes out as it stands, so a test can send broken JSON; anything else is
    // stringified. Either is marked as JSON unless the caller's headers say otherwise. With
    // undefined there is neither body nor content type.
    const response = await this.app.request(path, {
      method,
      headers: { ...(body !== undefined && { 'Content-Type': 'application/json' }), ...headers },
      ...(body !== undefined && { body: typeof body === 'string' ? body : JSON.stringify(body) }),
    });
    const text = await response.text();
    const isJson = response.headers.get('content-type')?.startsWith('application/json');
    // A reply that is not JSON is wrapped as { text }, so a page or plain text can be read through
    // body too.
    return {
      status: response.status,
      headers: response.headers,
      body: isJson ? JSON.parse(text) : { text },
    };
  }

  /** An account made in one step, and how it asks. */
  async person(given: Fields = {}): Promise<Person> {
    const { status, body } = await this.ask('POST', '/test/account', given);
    if (status !== 200) throw new Error(`No account was made: ${JSON.stringify(body)}`);
    const { token, user, password, recoveryCode } = body as {
      token: string;
      user: { id: number; username: string };
      password: string;
      recoveryCode: string;
    };
    return { ...user, token, password, recoveryCode, ask: this.as(token) };
  }

  as(token: string): Person['ask'] {
    // The caller's headers come after the token, so a test can replace Authorization for one
    // request.
    return (method, path, body, headers) =>
      this.ask(method, path, body, { Authorization: `Bearer ${token}`, ...headers });
  }

  /** Time passes, and what is due on the way happens. */
  pass(ms: number): void {
    this.services.clock.set(this.services.clock.now() + ms, false);
  }

  /** What an open page hears, as "event data" lines. */
  async listen(token: string): Promise<{ heard: string[]; isOpen: () => boolean; close: () => void }> {
    // The stream is opened with a ticket in its address, not with the token, so the ticket has to
    // be fetched first.
    const { body } = await this.as(token)('POST', '/api/live/ticket', {});
    const response = await this.app.request(`/api/live/stream?t=${body['ticket']}`);
    const reader = response.body!.pipeThrough(new TextDecoderStream()).getReader();
    const heard: string[] = [];
    let open = true;
    // Not awaited: the loop runs on behind the returned object and pushes into the same array that
    // the test holds.
    (async () => {
      // "event: note\ndata: {}\n\n" is heard as "note {}".
      for (let next = await reader.read(); !next.done; next = await reader.read())
        for (const [, name, data] of next.value.matchAll(/event: (.*)\ndata: (.*)\n\n/g))
          heard.push(`${name} ${data}`);
    })()
      .catch(() => {})
      .finally(() => {
        open = false;
      });
    // isOpen is a function because a plain value would be fixed at the moment of return.
    // Cancelling ends the pending read, and open turns false shortly after close returns, not
    // within it.
    return { heard, isOpen: () => open, close: () => void reader.cancel() };
  }
}

/** A server in a process of its own that keeps what it holds in `folder`. */
export async function spawnServer(
  folder: string,
  ...more: string[]
): Promise<{ url: string; child: ChildProcess }> {
  const main = resolve(import.meta.dirname, 'main.ts');
  // Port 0 lets the system pick a free one, so servers running at once do not collide; the real
  // number is read from the output below.
  const child = spawn(
    process.execPath,
    ['--import', 'tsx', main, '--port', '0', '--data', folder, '--test', ...more],
    { stdio: ['ignore', 'pipe', 'pipe'] },
  );
  let faults = '';
  child.stderr.on('data', (said) => (faults += said));
  const port = await new Promise<string>((done, failed) => {
    child.once('exit', (code) => failed(new Error(`The server ended with ${code}\n${faults}`)));
    child.stdout.on('data', (said) => {
      const found = /:(\d+)\/app/.exec(String(said))?.[1];
      if (found) done(found);
    });
  });
  return { url: `http://127.0.0.1:${port}`, child };
}

/** As a power cut ends it. */
export async function kill(child: ChildProcess): Promise<void> {
  // A child that has already ended may have sent its close event, and waiting for another would
  // never finish.
  if (child.exitCode !== null || child.signalCode) return;
  const dead = new Promise((done) => child.once('close', done));
  // SIGKILL cannot be caught, so the server gets no chance to save or tidy up.
  child.kill('SIGKILL');
  await dead;
}

/** Lets streams deliver what was said on them. */
export const settle = () => new Promise((done) => setTimeout(done, 5));
