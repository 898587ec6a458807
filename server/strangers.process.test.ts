// Requests that no page would send, to every route there is, in any order: wrong, huge, cut off, with other people's ids.
// The server answers each of them, tells nobody what is somebody else's, and changes nothing for whoever didn't ask.
// What a route wants it says itself, by how it reads a body and what it looks for in vain. SEED runs that world again,
// WORLDS sets how many follow it; what was learned in one helps in the next.
import { readdirSync, readFileSync } from 'node:fs';
import { type RequestOptions, request, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { performance } from 'node:perf_hooks';
import { createAdaptorServer } from '@hono/node-server';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Random, random } from '../web/app/core/testing/random.ts';
import { type Fields, isRecord } from './base/fields.ts';
import { Unasked } from './base/outside.ts';
import { makeToken } from './base/tokens.ts';
import { FEED, feedOf, MARK, ODD, pub, type Spoiled, spoil, USUAL } from './strangers.fixture.ts';
import { type Person, Trial } from './testing.ts';

// Nothing here may leave this machine.
vi.mock('node:dns', () => ({
  lookup: (_host: string, _how: unknown, done: (fault: Error) => void) => done(new Error('No network')),
}));

/** By which function a field of that name was read last, and within which limits. */
const readers = vi.hoisted(() => new Map<string, [how: string, min?: number, max?: number]>());
vi.mock('./base/fields.ts', async (original) => {
  const real = await original<Record<string, (...given: unknown[]) => unknown>>();
  const noted = Object.entries(real).map(([how, read]) => [
    how,
    (...given: unknown[]) => {
      const [, name, min, max] = given;
      if (typeof name === 'string') readers.set(name, [how, min as number, max as number]);
      return read(...given);
    },
  ]);
  return Object.fromEntries(noted);
});

const { parse } = JSON;
const HOUR = 3_600_000;
const OURS = 'ofverena';
const THEIRS = 'ofanthony';
/** So long an answer may take, and so long one request may keep all others waiting. */
const PATIENCE_MS = 60_000;
const HELD_UP_MS = 4000;

const sources = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.ts$/.test(file) && !/test|fixture|^engine|crisis/.test(file))
  .map((file) => readFileSync(join(import.meta.dirname, file), 'utf8'));
const QUERIES = [...new Set(sources.join().match(/(?<=query\(')\w+(?=')/g))];

interface Route {
  name: string;
  method: string;
  path: string;
  /** Those that its file holds: the names of what can be chosen are among them. */
  words: string[];
}
const familyOf = (path: string): string => `of ${path.split('/')[2]}`;

interface Tried {
  body: Fields;
  /** What was looked for in vain. */
  missing: string[];
  /** What was read last: in a body that was refused, it is what was wrong. */
  last: string;
}
interface Answer {
  status: number;
  text: string;
  /** Where it sends the browser. */
  to?: string | undefined;
}

class Strangers {
  readonly asked: string[] = [];
  readonly welcome = new Set<string>();
  private readonly tried = new Map<string, Tried[]>();
  private readonly seen = new Set<string>();
  /** Routes that a sign-in doesn't open, but a key may. */
  private readonly keyed = new Set<string>();
  private trial!: Trial;
  private routes: Route[] = [];
  private port = 0;
  private r!: Random;
  private mark = OURS;
  private people: Person[] = [];
  /** Values by the name under which the server gave them out. */
  private known = new Map<string, unknown[]>();
  private sent = '';
  private missing = new Set<string>();
  private last = '';

  constructor() {
    // A spy would keep all that was ever parsed.
    vi.stubGlobal('JSON', {
      stringify: JSON.stringify,
      parse: (text: string, reviver?: (key: string, value: unknown) => unknown) => {
        const value: unknown = parse(text, reviver);
        if (text === this.sent) this.watch(value, '');
        return value;
      },
    });
  }

  /** Notes what is read of a body. What isn't there is asked of the prototype, of which no copy knows. */
  private watch(value: unknown, path: string): void {
    if (typeof value !== 'object' || value === null || path.split('.').length > 5) return;
    const inside = Object.entries(value).slice(0, 30);
    for (const [name, inner] of inside) this.watch(inner, `${path}${name}.`);
    if (!isRecord(value)) return;
    for (const [name, inner] of inside) {
      const get = () => {
        this.last = path + name;
        return inner;
      };
      Object.defineProperty(value, name, { get });
    }
    const get = (target: object, name: string | symbol) => {
      if (typeof name === 'string' && !(name in Object.prototype) && !/^(toJSON|then)$/.test(name)) {
        this.missing.add(path + name);
        this.last = path + name;
      }
      return Reflect.get(target, name);
    };
    Object.setPrototypeOf(value, new Proxy({}, { get }));
  }

  private value(name: string, { words, path }: Route): unknown {
    const { r } = this;
    // Of plans there are other ids than of chats.
    const ids = name === 'id' && this.known.get(familyOf(path));
    if (ids && r.chance(0.7)) return r.pick(ids);
    const known = this.known.get(name);
    if (known && r.chance(0.4)) return r.pick(known);
    if (r.chance(0.15)) return r.pick(ODD);
    const at = this.trial.services.clock.now() + r.pick([-30, -1, 0, 0.02, 1, 2, 24, 300]) * HOUR;
    const [how = '', min = 0, max = 50] = readers.get(name) ?? [];
    const number = r.pick([min, min + 1, 15, 25, 60, Math.round(at), max]);
    const fitting: Record<string, () => unknown> = {
      text: () =>
        r.chance(0.5) ? r.pick(words) : `${MARK} ${'o'.repeat(Math.max(0, Math.min(min, 99)))}`.slice(0, max),
      number: () => Math.min(max, Math.max(min, number)),
      id: () => 1 + r.below(12),
      ids: () => [1 + r.below(12)],
      listIn: () => [{}],
      instant: () => new Date(at).toISOString(),
      day: () => new Date(at).toISOString().slice(0, 10),
      flag: () => r.chance(0.5),
      record: () => ({}),
    };
    return (r.chance(0.7) && fitting[how] ? fitting[how] : r.pick(Object.values(fitting)))();
  }

  private put(into: Fields, path: string, route: Route): void {
    const steps = path.split('.');
    const name = steps.pop()!;
    let at: unknown = into;
    for (const step of steps) at = (at as Fields | undefined)?.[step];
    const value = structuredClone(this.value(name, route));
    if (typeof at === 'object' && at !== null)
      Object.defineProperty(at, name, { value, enumerable: true, configurable: true, writable: true });
  }

  private body(route: Route): Fields {
    const { r } = this;
    const usual = USUAL[route.name];
    if (usual && r.chance(0.2)) return usual;
    const tried = this.tried.get(route.name) ?? [{ body: usual ?? {}, missing: [], last: '' }];
    const { body: before, missing, last } = r.pick(r.chance(0.5) ? tried.slice(-5) : tried);
    const body = structuredClone(before);
    if (last && r.chance(0.7)) this.put(body, last, route);
    if (last && r.chance(0.5)) return body;
    for (const path of missing) if (r.chance(0.6)) this.put(body, path, route);
    const names = Object.keys(body);
    if (names.length && r.chance(0.3)) this.put(body, r.pick(names), route);
    if (names.length && r.chance(0.1)) delete body[r.pick(names)];
    return body;
  }

  private address(route: Route): string {
    const { r } = this;
    const text = (name: string) => {
      const value = this.value(name, route);
      const said = typeof value === 'object' ? JSON.stringify(value) : String(value);
      return encodeURIComponent(Buffer.from(said.slice(0, 2000)).toString()) || '0';
    };
    const path = route.path.replace(/:(\w+)(\{.*\})?/g, (_, name) =>
      name === 'id' && r.chance(0.3) ? `${1 + r.below(9)}` : text(name),
    );
    const query = QUERIES.filter(() => r.chance(3 / QUERIES.length)).map((name) => `${name}=${text(name)}`);
    return query.length ? `${path}?${query.join('&')}` : path;
  }

  private send(how: RequestOptions, { bytes, cut }: Spoiled): Promise<Answer> {
    return new Promise((done, failed) => {
      const late = setTimeout(() => failed(new Error('It was never answered')), PATIENCE_MS);
      const over = (answer: Answer) => {
        clearTimeout(late);
        done(answer);
      };
      const asked = request({ ...how, host: '127.0.0.1', port: this.port }, (answer) => {
        const parts: Buffer[] = [];
        const { statusCode: status = 0, headers } = answer;
        const end = () => over({ status, text: Buffer.concat(parts).toString(), to: headers.location });
        answer.on('data', (part: Buffer) => parts.push(part)).on('end', end);
        // A stream goes on for as long as somebody listens.
        if (headers['content-type'] === 'text/event-stream') asked.destroy();
      });
      // What is too much is refused before all of it was sent.
      asked.on('error', () => over({ status: 0, text: '' }));
      asked.on('close', () => over({ status: 0, text: '' }));
      if (cut) asked.write(bytes, () => setTimeout(() => asked.destroy(), 2));
      else asked.end(bytes);
    });
  }

  private learn(name: string, value: unknown): void {
    if (Array.isArray(value)) for (const one of value.slice(0, 5)) this.learn(name, one);
    else if (isRecord(value))
      for (const inner of Object.keys(value).slice(0, 50)) this.learn(inner, value[inner]);
    else if (value !== null && value !== undefined) {
      const values = this.known.get(name) ?? [];
      this.known.set(name, values);
      const neutral = typeof value === 'string' ? value.replaceAll(this.mark, MARK) : value;
      if (!values.includes(neutral)) values.push(neutral);
      if (values.length > 12) values.shift();
      for (const link of String(value).match(/https?:\/\/localhost[^\s"]+/g) ?? []) {
        const { pathname, searchParams } = new URL(link);
        this.learn('key', pathname.split('/').pop());
        for (const [inner, one] of searchParams) this.learn(inner, one);
      }
    }
  }

  /** Two people who know each other. */
  private async arrive(): Promise<void> {
    const n = this.r.below(1e9);
    const dob = this.r.pick(['1990-05-05', '1990-05-05', '2012-05-05']);
    const password = `${this.mark} harbour`;
    const email = `${this.mark}${n}@example.org`;
    const one = await this.trial.person({ username: `a${n}`, password, dob, email, confirmed: true });
    const other = await this.trial.person({ username: `b${n}`, password, buddies: [one.username] });
    this.people = [one, other];
    for (const { username, recoveryCode, id } of this.people)
      this.learn('', { username, password, recoveryCode, code: recoveryCode, id, email });
    for (const name of this.known.keys()) if (name.startsWith('of ')) this.known.delete(name);
    await this.trial.ask('POST', '/test/notice', { to: one.username, title: this.mark, body: this.mark });
    await this.trial.ask('POST', '/test/access', {
      username: one.username,
      admin_email: email,
      reason: this.mark,
    });
    for (const who of this.people) {
      await this.connect(who);
      for (const route of this.routes) if (USUAL[route.name]) await this.ask(route, who, USUAL[route.name]);
    }
  }

  /** Somebody's calendars, with their yes on the provider's page. */
  private async connect(who: Person): Promise<void> {
    const { body } = await who.ask('POST', '/api/calendar/google/start', { write: true });
    const form = { 'Content-Type': 'application/x-www-form-urlencoded' };
    const { headers } = await this.trial.ask('POST', new URL(String(body['url'])).pathname, 'say=yes', form);
    const code = new URL(headers.get('location') ?? '').searchParams.get('calendar');
    await who.ask('POST', '/api/calendar/complete', { code });
  }

  /** Somebody's sign-in has ended, or the account has. */
  private async signIn(who: Person): Promise<void> {
    const { services } = this.trial;
    const isThere = services.store.one('select 1 from account where id = ? and closed is null', who.id);
    if (isThere) who.token = services.store.writeNow(() => makeToken(services, who.id));
    else await this.arrive();
  }

  private async guess(): Promise<void> {
    const { r } = this;
    let route = r.pick(this.routes);
    // What takes a body has more to be tried, and what was never answered well most of all.
    for (let i = 0; i < 3 && (route.method === 'GET' || this.welcome.has(route.name)); i++)
      route = r.pick(this.routes);
    // Whoever has left or blocked the other has nothing more to do with them.
    if (r.chance(0.005)) await this.arrive();
    await this.ask(route, r.chance(0.9) ? r.pick(this.people) : undefined);
  }

  private async ask(route: Route, who: Person | undefined, usual?: Fields): Promise<void> {
    const { r, trial, people } = this;
    const body = usual ?? this.body(route);
    const now = trial.services.clock.now();
    const other = people.find((one) => one !== who);
    // Nothing else that is parsed begins with a new line.
    const text = `\n${JSON.stringify(body)
      .replaceAll(MARK, this.mark)
      .replaceAll('"holder":"@other"', `"holder":"${other?.id}"`)
      .replaceAll('"@me"', `"${who?.id}"`)
      .replaceAll('"@other"', `${other?.id}`)
      .replaceAll('"@now"', `${now}`)
      .replaceAll('"@soon"', `"${new Date(now + HOUR).toISOString()}"`)}`;
    const keys = this.known.get('key');
    const key = keys && (this.keyed.has(route.name) || r.chance(0.05)) ? r.pick(keys) : who?.token;
    const isForm = /practice|mail\/stop/.test(route.path);
    const how: RequestOptions = {
      method: route.method,
      path: this.address(route).replaceAll(MARK, this.mark),
      headers: {
        'Content-Type': isForm ? 'application/x-www-form-urlencoded' : 'application/json',
        ...(key ? { Authorization: `Bearer ${key}` } : {}),
      },
    };
    const isBare = how.method === 'GET' || how.method === 'DELETE';
    const spoiled = !usual && r.chance(0.1) ? spoil(r, text, how) : undefined;
    this.asked.push(
      `${who?.username ?? 'nobody'} ${how.method} ${how.path} ${spoiled ? '(spoiled) ' : ''}${text.trim()}`,
    );
    this.sent = text;
    this.missing = new Set();
    this.last = '';
    const before = performance.eventLoopUtilization();
    const spent = process.cpuUsage();
    // Some are in a hurry, and press three times.
    const times = Array.from({ length: !usual && r.chance(0.1) ? 3 : 1 });
    const send = () => this.send(how, spoiled ?? { bytes: isBare ? '' : text });
    const answers = await Promise.all(times.map(send));
    const answer = answers[0]!;
    // A busy machine is no fault, nor is a thread at work: only what was spent here, and on the processor.
    const { active } = performance.eventLoopUtilization(before);
    const busy = Math.min(active, process.cpuUsage(spent).user / 1000);
    if (busy > HELD_UP_MS) throw new Error(`It kept everybody waiting for ${Math.round(busy)} ms`);
    if (answers.some(({ status }) => status === 500)) throw new Error('It failed');
    const told = this.mark === THEIRS && answers.find((each) => each.text.includes(OURS));
    if (told) throw new Error(`It told of others: ${told.text}`);
    if (answer.status === 401 && who && !spoiled) {
      if (!this.keyed.delete(route.name)) this.keyed.add(route.name);
      await this.signIn(who);
    }
    if (answer.status !== 401 && !spoiled) this.hear(route, body, answer);
  }

  /** An answer that is like none before shows the way to others. */
  private hear(route: Route, body: Fields, { status, text, to }: Answer): void {
    let said: unknown;
    try {
      said = JSON.parse(text);
    } catch {
      // A page, or nothing.
    }
    this.learn('to', to);
    if (status === 200) {
      this.welcome.add(route.name);
      this.learn('', said);
      this.learn(familyOf(route.path), (text.match(/(?<="(?:i|chatI)d":)\d+/g) ?? []).map(Number));
    }
    const missing = [...this.missing].sort().slice(0, 40);
    const last = status < 300 ? '' : this.last;
    const sign = [route.name, status, isRecord(said) && said['code'], last, ...missing].join(' ');
    if (status === 431 || this.seen.has(sign)) return;
    this.seen.add(sign);
    const tried = this.tried.get(route.name) ?? [];
    this.tried.set(route.name, tried);
    tried.push({ body: structuredClone(body), missing, last });
    if (tried.length > 60) tried.shift();
  }

  private readMails(): void {
    for (const { to, text } of this.trial.services.mails.sent.splice(0))
      if (to.includes(this.mark)) this.learn('mail', text);
  }

  /** All rows that are about these accounts, and whether they are about somebody else, too. */
  private rows(ids: number[]): Map<string, boolean> {
    const { store } = this.trial.services;
    const found = new Map<string, boolean>();
    for (const { name } of store.all<{ name: string }>(
      "select name from sqlite_schema where type = 'table'",
    )) {
      const whose = store
        .all<{ from: string; table: string }>(`pragma foreign_key_list(${name})`)
        .flatMap(({ from, table }) => (table === 'account' ? [from] : []));
      if (name === 'account') whose.push('id');
      // In one of them the server notes what it has said by itself.
      if (!whose.length || name === 'nudge') continue;
      const isTheirs = whose.map((column) => `${column} in (${ids})`).join(' or ');
      for (const row of store.all(`select * from ${name} where ${isTheirs}`))
        found.set(
          `${name} ${JSON.stringify(row)}`,
          whose.some((column) => row[column] !== null && !ids.includes(Number(row[column]))),
        );
    }
    return found;
  }

  /** Two friends live in it. Then two others come, who know their names and guess their ids. */
  async world(seed: number, requests: number): Promise<void> {
    this.r = random(seed);
    this.asked.length = 0;
    const trial = new Trial({ limits: false, boards: true, mailInDomain: 'in.example.org', escrow: pub });
    this.trial = trial;
    const { services, app } = trial;
    services.clock.set(Date.UTC(2026, 6, 6, 8), false);
    services.instead.feeds = Object.fromEntries([OURS, THEIRS].map((whose) => [feedOf(whose), FEED]));
    await trial.ask('POST', '/test/model', {});
    this.routes = app.routes
      .filter(({ method, path }) => method !== 'ALL' && !path.startsWith('/test'))
      .map(({ method, path }) => {
        const text = sources.filter((source) => source.includes(`'${path}'`)).join() || sources.join();
        return {
          name: `${method} ${path}`,
          method,
          path,
          words: text.match(/(?<=')[a-z][\w-]{1,24}(?=')/gi) ?? [],
        };
      });
    const server = createAdaptorServer({ fetch: app.fetch }) as Server;
    await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
    this.port = (server.address() as AddressInfo).port;
    try {
      this.mark = OURS;
      this.known.clear();
      await this.arrive();
      for (let i = 0; i < requests; i++) {
        await this.guess();
        if (i % 50 === 0) this.readMails();
        if (this.r.chance(0.02)) trial.pass(this.r.pick([0.1, 1, 9, 30]) * HOUR);
      }
      // What nobody waits for is written by then.
      await services.store.write(() => undefined);
      const ids = services.store.all<{ id: number }>('select id from account').map(({ id }) => id);
      const before = this.rows(ids);

      const names = this.known.get('username');
      this.mark = THEIRS;
      this.known.clear();
      this.learn('username', names);
      await this.arrive();
      for (let i = 1; i <= requests; i++) {
        await this.guess();
        if (i % 50) continue;
        this.readMails();
        const after = this.rows(ids);
        const gone = [...before.keys()].filter((row) => !after.has(row)).map((row) => `- ${row}`);
        const added = [...after].flatMap(([row, isShared]) =>
          before.has(row) || isShared ? [] : `+ ${row}`,
        );
        if (gone.length + added.length)
          throw new Error(`One of the last 50 changed what is others':\n${[...gone, ...added].join('\n')}`);
      }
      trial.pass(9 * 24 * HOUR);
    } finally {
      server.closeAllConnections();
      server.close();
      services.live.stop();
    }
  }
}

const faults: unknown[] = [];
beforeEach(() => {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('fetch failed')));
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation((...said) => {
    // That nobody outside can be reached is no fault.
    faults.push(...said.filter((one) => one instanceof Error && !(one instanceof Unasked)));
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('whatever strangers send, the server answers, and keeps to itself what is not theirs', async () => {
  const strangers = new Strangers();
  const { SEED, WORLDS } = process.env;
  const first = Number(SEED ?? 1);
  for (let seed = first; seed < first + Number(WORLDS ?? 1); seed++) {
    try {
      await strangers.world(seed, SEED ? 1500 : 300);
      expect(faults).toEqual([]);
    } catch (e) {
      const why = [e, ...faults].map((fault) => (fault as Error).stack).join('\n');
      const asked = strangers.asked.slice(-50).map((line) => line.slice(0, 1000));
      throw new Error(`In the world of SEED=${seed}: ${why}\nafter\n${asked.join('\n')}`);
    }
  }
  // Who is refused everywhere has tried little.
  expect(strangers.welcome.size).toBeGreaterThan(80);
}, 3_600_000);
