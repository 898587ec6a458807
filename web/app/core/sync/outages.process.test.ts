// Three devices and a server in a process of its own that has bad days: it is killed while it answers, its disk is full,
// its connection breaks in the middle of an answer, its clock and theirs jump by a day. What it answered as saved is there
// when it comes back, what wasn't stays on the device and the person is told, and in the end all copies agree. SEED runs
// those days again, WORLDS sets how many follow them.
import type { ChildProcess } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { request } from 'node:http';
import { type AddressInfo, connect, createServer, type Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { kill, spawnServer } from '../../../../server/testing.ts';
import type { TaskRecord } from '../records/task.ts';
import { type Around, type Core, Device, freshCore } from '../testing/devices.fixture.ts';
import { type Random, random } from '../testing/random.ts';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/** More than any page of the database has free. */
const LONG = 'x'.repeat(60_000);

const later = globalThis.setTimeout;

/** The platform's own way would run on the timers of the device that asks. */
const reach = (address: string, { method = 'GET', headers, body }: RequestInit = {}): Promise<Response> =>
  new Promise((done, failed) => {
    const given = { method, headers: headers as Record<string, string>, agent: false };
    const asked = request(address, given, (answer) => {
      const parts: Buffer[] = [];
      answer.on('data', (part: Buffer) => parts.push(part)).on('error', failed);
      answer.on('end', () => done(new Response(Buffer.concat(parts), { status: answer.statusCode ?? 0 })));
    });
    asked.on('error', failed).end(body);
  });

/** The line to the server. It can break once so many bytes of an answer have passed. */
class Line {
  private readonly server: Server;
  to = 0;
  left = Number.POSITIVE_INFINITY;

  constructor() {
    this.server = createServer((page) => {
      const server = connect(this.to, '127.0.0.1');
      const cut = () => {
        page.destroy();
        server.destroy();
      };
      for (const end of [page, server]) end.on('error', cut).on('close', cut);
      page.pipe(server);
      server.on('data', (bytes) => {
        const passing = bytes.subarray(0, this.left);
        this.left -= passing.length;
        if (passing.length) page.write(passing);
        if (this.left <= 0) page.end(cut);
      });
    });
  }

  async open(): Promise<string> {
    await new Promise<void>((done) => this.server.listen(0, '127.0.0.1', done));
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  close(): void {
    this.server.close();
  }
}

class Days implements Around {
  now = Date.UTC(2026, 6, 6, 8);
  person = { id: 0, token: '' };
  devices: Device[] = [];
  /** How far the server's clock is ahead. */
  private ahead = 0;
  private readonly folder = mkdtempSync(join(tmpdir(), 'tolvek-outages-'));
  private readonly line = new Line();
  private way = '';
  private url = '';
  private child: ChildProcess | undefined;
  /** The server's copy is one of these: what it answered as saved, nothing at first, or what was sent after that. */
  private held: string[] = ['{}'];
  private killed: Promise<void> | undefined;
  isBad = true;

  constructor(private readonly r: Random) {}

  private async tell(path: string, body: object): Promise<Record<string, unknown>> {
    const answer = await reach(`${this.url}/test/${path}`, { method: 'POST', body: JSON.stringify(body) });
    return (await answer.json()) as Record<string, unknown>;
  }
  setClock = () => this.tell('clock', { now: this.now + this.ahead });
  jump(by: number): void {
    this.ahead = by;
  }
  fill = (full: boolean) => this.tell('disk', { full });

  async start(): Promise<void> {
    const { url, child } = await spawnServer(this.folder);
    this.url = url;
    this.child = child;
    this.line.to = Number(new URL(url).port);
    this.way ||= await this.line.open();
    await this.setClock();
    if (this.person.token) return;
    const { user, token } = await this.tell('account', {});
    this.person = { ...(user as { id: number }), token: token as string };
  }

  /** A killed server comes back with what it had answered. */
  async mend(): Promise<void> {
    this.line.left = Number.POSITIVE_INFINITY;
    await this.killed;
    if (this.killed) await this.start();
    this.killed = undefined;
    const answer = await reach(`${this.url}/api/state`, {
      headers: { Authorization: `Bearer ${this.person.token}` },
    });
    const { data } = (await answer.json()) as { data: object };
    expect(this.held, 'what was answered is gone').toContain(JSON.stringify(data));
  }

  ask = async (_device: Device, path: string, init: RequestInit): Promise<Response> => {
    const { r, isBad } = this;
    const saved = init.method === 'PUT' ? JSON.stringify(JSON.parse(String(init.body)).data) : '';
    if (saved) this.held.push(saved);
    if (isBad && r.chance(0.07))
      this.killed = new Promise((done) => later(done, r() * 12)).then(() => kill(this.child!));
    if (isBad && r.chance(0.1)) this.line.left = r.below(1500);
    const answer = await reach(this.way + path, init);
    const text = await answer.text();
    if (saved && answer.ok) this.held = [saved];
    const headers = { Date: new Date(this.now + this.ahead).toUTCString() };
    return new Response(text, { status: answer.status, headers });
  };

  async end(): Promise<void> {
    await this.killed;
    if (this.child) await kill(this.child);
    this.line.close();
    rmSync(this.folder, { recursive: true, force: true });
  }
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** The name that each thing was given last, on the device that it belongs to. */
type Names = Map<string, string>;

/** Something is written on a device, and sent. */
async function work(device: Device, names: Names, n: number, more = ''): Promise<void> {
  const { S } = device;
  const own = S.tasks.find(({ id }) => id.startsWith(device.name) && names.has(id));
  const name = `${device.name} ${n}${more}`;
  await device.as(({ store, exchange }) => {
    if (own && n % 2) own.name = name;
    else
      S.tasks.push({ id: `${device.name}${n}`, name, status: 'queued', created: Date.now() } as TaskRecord);
    names.set(own && n % 2 ? own.id : `${device.name}${n}`, name);
    store.save();
    return exchange.pushCloud();
  });
}

async function live(seed: number, cores: Core[]): Promise<void> {
  const r = random(seed);
  const days = new Days(r);
  const names: Names = new Map();
  try {
    await days.start();
    days.devices = cores.map((core, i) => new Device(['phone', 'laptop', 'tablet'][i]!, core, 0, days));
    for (const device of days.devices) await device.open();
    for (let n = 1; n <= 30; n++) {
      days.now += r.pick([1000, 5 * MINUTE, 90 * MINUTE]);
      const device = r.pick(days.devices);
      if (r.chance(0.1)) days.jump(r.pick([0, DAY, -DAY]));
      if (r.chance(0.1)) device.skew = r.pick([0, DAY, -DAY]);
      await days.setClock();
      if (r.chance(0.3)) await device.as(({ exchange }) => exchange.syncNow());
      else await work(device, names, n);
      await days.mend();
    }

    // For some minutes there is no room. Whoever works on hears that it stays with them.
    days.isBad = false;
    const [phone] = days.devices as [Device, ...Device[]];
    await phone.as(({ exchange }) => exchange.syncNow());
    await days.fill(true);
    for (let n = 100; n < 122; n++) await work(phone, names, n, LONG);
    expect([phone.core.known.unsent(), phone.core.network.heldBack]).toEqual([true, 'refused']);
    await days.mend();
    await days.fill(false);

    let all: string[] = [];
    for (let i = 0; i < 6 && (i === 0 || new Set(all).size > 1); i++) {
      for (const device of days.devices) await device.as(({ exchange }) => exchange.syncNow());
      all = [];
      for (const device of days.devices) all.push(await device.content());
    }
    expect(new Set(all).size, 'copies that differ').toBe(1);
    expect([phone.core.known.unsent(), phone.core.network.heldBack]).toEqual([false, null]);
    const found = new Map(phone.S.tasks.map(({ id, name }) => [id, name]));
    for (const [id, name] of names) expect(found.get(id)?.slice(0, 40), id).toBe(name.slice(0, 40));
  } finally {
    await days.end();
  }
}

test('bad days of a server lose nothing that it answered, and no device is left behind', async () => {
  const cores = [await freshCore(), await freshCore(), await freshCore()];
  const { SEED, WORLDS } = process.env;
  const first = Number(SEED ?? 1);
  for (let seed = first; seed < first + Number(WORLDS ?? 1); seed++) {
    try {
      await live(seed, cores);
    } catch (e) {
      throw new Error(`In the days of SEED=${seed}: ${e instanceof Error ? e.message : e}`, { cause: e });
    }
  }
}, 3_600_000);
