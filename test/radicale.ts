// A real calendar server on this machine, for tests of connected calendars: what stands in it can be looked at and changed
// as its owner would, past Tolvek.
import { execFileSync, spawn } from 'node:child_process';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

const program = (): string => {
  try {
    const there = process.env['RADICALE'] || 'radicale';
    return execFileSync('sh', ['-c', 'command -v "$1"', 'sh', there], { encoding: 'utf8' }).trim();
  } catch {
    return '';
  }
};
/** Where there is none, the tests that need it are left out. */
export const hasRadicale = program() !== '';

const freePort = () =>
  new Promise<number>((done) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as { port: number };
      server.close(() => done(port));
    });
  });

export const LOGIN = { appleId: 'ana@example.org', password: 'abcd-efgh-ijkl-mnop' };
const KEY = `Basic ${Buffer.from(`${LOGIN.appleId}:${LOGIN.password}`).toString('base64')}`;

export class Radicale {
  private constructor(
    readonly url: string,
    /** Ends it, and everything it keeps. */
    readonly stop: () => void,
  ) {}

  static async start(): Promise<Radicale> {
    const folder = mkdtempSync(join(tmpdir(), 'tolvek-radicale-'));
    const port = await freePort();
    writeFileSync(join(folder, 'people'), `${LOGIN.appleId}:${LOGIN.password}\n`);
    writeFileSync(
      join(folder, 'config'),
      `[server]\nhosts = 127.0.0.1:${port}\n[auth]\ntype = htpasswd\nhtpasswd_filename = ${folder}/people\nhtpasswd_encryption = plain\ndelay = 0\n[rights]\ntype = owner_only\n[storage]\nfilesystem_folder = ${folder}/kept\n[logging]\nlevel = error\n`,
    );
    // It ends with whoever started it, however that ends: the line between them closes then.
    const child = spawn(
      'sh',
      [
        '-c',
        '"$1" --config "$2" & cat > /dev/null; kill -9 $!; rm -rf "$3"',
        'sh',
        program(),
        join(folder, 'config'),
        folder,
      ],
      { stdio: ['pipe', 'ignore', 'ignore'] },
    );
    const stop = () => void child.stdin.end();
    const url = `http://127.0.0.1:${port}`;
    for (let tries = 0; tries < 400; tries++) {
      if (await fetch(url, { redirect: 'manual' }).catch(() => null)) return new Radicale(url, stop);
      await pause(50);
    }
    stop();
    throw new Error('Radicale did not start');
  }

  async ask(method: string, path: string, body?: string, headers: Record<string, string> = {}) {
    const answer = await fetch(`${this.url}/${LOGIN.appleId}/${path}`, {
      method,
      headers: { Authorization: KEY, ...headers },
      ...(body !== undefined && { body }),
    });
    const text = await answer.text();
    if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${text}`);
    return text;
  }

  /** A calendar of the account, with events in the form of calendar files. */
  async calendar(ref: string, name: string, events: Record<string, string> = {}): Promise<void> {
    await this.ask(
      'MKCALENDAR',
      `${ref}/`,
      `<c:mkcalendar xmlns:d="DAV:" xmlns:c="urn:ietf:params:xml:ns:caldav"><d:set><d:prop><d:displayname>${name}</d:displayname></d:prop></d:set></c:mkcalendar>`,
    );
    for (const [each, lines] of Object.entries(events)) await this.put(ref, each, lines);
  }

  /** Without the frame of a file: one or several events. */
  async put(calendar: string, name: string, events: string): Promise<void> {
    const text = `BEGIN:VCALENDAR\r\nVERSION:2.0\r\nPRODID:-//test//EN\r\n${events.trim().replace(/\r?\n\s*/g, '\r\n')}\r\nEND:VCALENDAR\r\n`;
    await this.ask('PUT', `${calendar}/${name}.ics`, text, { 'Content-Type': 'text/calendar' });
  }

  /** The calendar that Tolvek keeps there, and what stands in it: each event's file by what it is called. */
  async tolvek(): Promise<{ ref: string; events: Map<string, { path: string; text: string }> }> {
    const listed = await this.ask('PROPFIND', '', undefined, { Depth: '1' });
    const ref = /\/(tolvek-[\w-]+)\//.exec(listed)?.[1] ?? '';
    const events = new Map<string, { path: string; text: string }>();
    if (!ref) return { ref, events };
    const names = await this.ask('PROPFIND', `${ref}/`, undefined, { Depth: '1' });
    for (const [, name] of names.matchAll(/<href>[^<]*\/([^/<]+\.ics)<\/href>/g)) {
      const path = `${ref}/${name}`;
      const text = await this.ask('GET', path);
      events.set(/^SUMMARY:(.*?)\r?$/m.exec(text)?.[1] ?? '', { path, text });
    }
    return { ref, events };
  }

  /** As their owner changes one of them. */
  async edit(title: string, change: (text: string) => string): Promise<void> {
    const { path, text } = (await this.tolvek()).events.get(title)!;
    await this.ask('PUT', path, change(text), { 'Content-Type': 'text/calendar' });
  }
}
