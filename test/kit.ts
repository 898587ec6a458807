// What a journey stands on: a server and browser windows of its own, people who are signed in, a clock that can be
// set, and an ear for everything the pages complain about.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { setTimeout as pause } from 'node:timers/promises';
import type { Browser, BrowserContext, BrowserContextOptions, Locator, Page } from 'playwright-core';

export interface Setting {
  /**
   * Who sits there, signed in: somebody unless said, and nobody when null. The same name in a second window is the same
   * person on another device.
   */
  as?: string | null;
  /** The account's e-mail address. Unless said it is settled, so that nothing asks for it. */
  address?: 'none' | 'unconfirmed';
  /** What the account already holds; `{}` is an account that has never been used, beyond its first run. */
  state?: Record<string, unknown>;
  /** An account, or a device of it, that nobody has set up yet: it asks its first questions. */
  fresh?: boolean;
  /** When the journey begins, on the person's own clock: "2026-07-06T09:00". Time goes on from there. */
  at?: string;
  /** Time zone of the device; Europe/Berlin unless said, or one where it is day while the journeys run at night. */
  zone?: string;
  window?: BrowserContextOptions;
}

interface Journey {
  name: string;
  setting: Setting;
  go(ground: Ground): Promise<void>;
}

export const journeys: Journey[] = [];

export function journey(name: string, go: Journey['go']): void;
export function journey(name: string, setting: Setting, go: Journey['go']): void;
export function journey(name: string, setting: Setting | Journey['go'], go?: Journey['go']): void {
  if (typeof setting === 'function') journeys.push({ name, setting: {}, go: setting });
  else journeys.push({ name, setting, go: go as Journey['go'] });
}

/** Somebody who has been through the first run: nothing asks them who they are. */
export const SET_UP = { onboarded: true, acctSetup: true, obqDone: true, setupDeferred: true };

interface Person {
  token: string;
  user: unknown;
  password: string;
}

const STEP = 5000;

export class Ground {
  /** The first window, not opened yet: `page.goto('/app')`. */
  page!: Page;
  /** Complaints of all windows so far. What is left here at the end fails the journey. */
  readonly complaints: string[] = [];
  readonly windows: BrowserContext[] = [];
  private readonly people = new Map<string, Person>();

  constructor(
    /** Where this journey's own server is. */
    readonly url: string,
    readonly browser: Browser,
    /** Where it takes mail for people's own addresses. */
    readonly mailPort = 0,
  ) {}

  /** Asks the server something, as JSON; throws on a refusal. A name in `as` asks for that person. */
  readonly ask = async <T = Record<string, unknown>>(
    method: string,
    path: string,
    body?: unknown,
    as?: string,
  ): Promise<T> => {
    const headers: Record<string, string> = { 'Content-Type': 'application/json' };
    if (as) headers['Authorization'] = `Bearer ${this.people.get(as)?.token}`;
    const sent = body === undefined ? null : JSON.stringify(body);
    const answer = await fetch(this.url + path, { method, headers, body: sent });
    const text = await answer.text();
    if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${text}`);
    return JSON.parse(text) as T;
  };

  private async signIn(name: string, { state, address, fresh }: Setting): Promise<Person> {
    const known = this.people.get(name);
    if (known) {
      const sent = { username: name, password: known.password, turnstile: '' };
      return { ...known, ...(await this.ask<Person>('POST', '/api/auth/login', sent)) };
    }
    const person = await this.ask<Person>('POST', '/test/account', {
      username: name,
      state: fresh ? state : { ...SET_UP, setupDeferred: false, ...state },
      ...(address !== 'none' && { email: `${name}@example.org` }),
      ...(!address && { confirmed: true, marketing: true }),
    });
    this.people.set(name, person);
    return person;
  }

  /** Another window, which shares nothing with the others: another person, or another device. */
  readonly another = async ({
    as = 'somebody',
    state,
    address,
    fresh = false,
    at,
    zone = at ? 'Europe/Berlin' : byDay(),
    window,
  }: Setting = {}): Promise<Page> => {
    const kept = as ? await this.signIn(as, { state, address, fresh }) : undefined;
    const signedIn = kept && {
      cookies: [],
      origins: [
        {
          origin: this.url,
          localStorage: [
            { name: 'tolvek.token', value: kept.token },
            { name: 'tolvek.user', value: JSON.stringify(kept.user) },
            ...(fresh ? [] : [{ name: 'tolvek.device.v1', value: '{"setupDone":true}' }]),
          ],
        },
      ],
    };
    const context = await this.browser.newContext({
      baseURL: this.url,
      timezoneId: zone,
      locale: 'en-GB',
      viewport: { width: 390, height: 844 },
      // It would answer in place of the routes that a journey lays. One that opens without a network allows it.
      serviceWorkers: 'block',
      ...(signedIn && { storageState: signedIn }),
      ...window,
    });
    this.windows.push(context);
    context.setDefaultTimeout(30_000);
    if (at) {
      const time = instantIn(zone, at);
      await context.clock.install({ time });
      await this.ask('POST', '/test/clock', { now: time.getTime() });
    }
    context.on('console', (message) => {
      // A refusal of the server is an answer, which the page may well expect.
      const answer =
        /^Failed to load resource/.test(message.text()) && /\/api\//.test(message.location().url);
      if (message.type() === 'error' && !answer) complaints.push(message.text());
    });
    const { complaints } = this;
    context.on('weberror', (error) => complaints.push(String(error.error().stack ?? error.error())));
    return whole(await context.newPage());
  };

  /**
   * Lets time pass for everybody; what falls due on the way happens. Windows need an `at` for it. Clocks go on in steps
   * of some seconds, each tick of a timer once: a page that draws every second of an hour takes minutes. The server's goes
   * with them, as an answer's date tells a page how far it is off.
   */
  readonly later = async (minutes: number): Promise<void> => {
    const steps = Math.ceil((minutes * 60_000) / STEP);
    const stride = Math.ceil(steps / 300);
    for (let i = 0, left = minutes * 60_000; i < steps; i++, left -= STEP) {
      if (i % stride === 0) await this.ask('POST', '/test/clock', { add: Math.min(left, stride * STEP) });
      const add = Math.min(left, STEP);
      await Promise.all(
        this.windows.map(({ clock }) => (i > steps - 3 ? clock.runFor(add) : clock.fastForward(add))),
      );
    }
  };
}

/**
 * A page counts as open once all of the application is there: what is pressed before happens a moment later, and a
 * journey would let time pass in between. One that looks at that moment says itself what it waits for.
 */
function whole(page: Page): Page {
  const rest = () => page.locator('script[data-rest]').waitFor({ state: 'detached' });
  const goto = page.goto.bind(page);
  const reload = page.reload.bind(page);
  page.goto = async (address, options) => {
    const answer = await goto(address, options);
    if (!options?.waitUntil) await rest();
    return answer;
  };
  page.reload = async (options) => {
    const answer = await reload(options);
    if (!options?.waitUntil) await rest();
    return answer;
  };
  return page;
}

/** Waits until something holds, or says what didn't. */
export async function until(what: string, holds: () => unknown, ms = 15_000): Promise<void> {
  for (const end = Date.now() + ms; ; await pause(25)) {
    if (await holds()) return;
    if (Date.now() > end) throw new Error(`Waited in vain: ${what}`);
  }
}

/** Keeps an answer on its way until what this gives is called. */
export async function holdBack(page: Page, address: string | RegExp): Promise<() => void> {
  let arrives = () => {};
  const held = new Promise<void>((done) => {
    arrives = done;
  });
  await page.route(address, async (route) => {
    await held;
    await route.fallback();
  });
  return arrives;
}

const axe = () => readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const press = (page: Page, name: string | RegExp) => button(page, name).click();

/** Presses it where another device may be in charge: this one takes over then, and the press is made again. */
export async function pressHere(page: Page, name: string | RegExp, leadsTo: Locator): Promise<void> {
  const here = page.locator('#locksheet').getByRole('button', { name: 'Work here instead' });
  await press(page, name);
  await leadsTo.or(here).first().waitFor();
  if (!(await here.count())) return;
  await here.click();
  await here.waitFor({ state: 'detached' });
  await press(page, name);
  await leadsTo.first().waitFor();
}

/** What the page says in notices from now on. A headless browser shows none of them, so the page's own words are noted. */
export async function noticesOf(page: Page): Promise<() => Promise<string[]>> {
  await page.context().grantPermissions(['notifications']);
  await page.addInitScript(() => {
    const said: string[] = [];
    const noted = new Proxy(Notification, {
      construct(real, [title, how]: [string, NotificationOptions]) {
        said.push(`${title}. ${how.body}`);
        return new real(title, how);
      },
    });
    Object.assign(globalThis, { Notification: noted, said });
  });
  return () => page.evaluate(() => (globalThis as unknown as { said: string[] }).said);
}

/** Opens the sheet for one task: among the things that can be added it is the first. */
export async function newTask(page: Page): Promise<void> {
  // While the last one still leaves, another isn't opened.
  await page.locator('#scrim').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Add something' }).click();
  await page.getByRole('button', { name: /^A task/ }).click();
}

/** Opens the sheet for telling, the last of what can be added. */
export async function openTell(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Add something' }).click();
  await page.getByRole('button', { name: 'Tell Tolvek what is coming' }).click();
  await page.locator('#planText').waitFor();
}

/** What stands in the way of people with a screen reader, a keyboard or weak eyes on this screen. */
export async function barriers(page: Page, within = 'body'): Promise<string[]> {
  await page.evaluate(axe());
  // Colours are measured once they are there: what is still fading in has others.
  await page.evaluate(() => {
    const short = document.getAnimations().filter((x) => x.effect?.getComputedTiming().endTime !== Infinity);
    const done = Promise.allSettled(short.map((x) => x.finished));
    return Promise.race([done, new Promise((go) => setTimeout(go, 2000))]).then(() => undefined);
  });
  return page.evaluate(async (root) => {
    type Found = { violations: { id: string; help: string; nodes: { target: string[] }[] }[] };
    const { axe } = globalThis as unknown as { axe: { run(root: string): Promise<Found> } };
    const { violations } = await axe.run(root);
    return violations.map((v) => `${v.id}: ${v.help} (${v.nodes.map((n) => n.target.join(' ')).join(', ')})`);
  }, within);
}

/** In the evening a day holds little more. A journey without an hour of its own begins where the same date has its daylight. */
export function byDay(now = new Date()): string {
  const isDay = (zone: string): boolean => {
    const [date, hour] = now.toLocaleString('sv-SE', { timeZone: zone }).split(/[ :]/);
    return date === now.toISOString().slice(0, 10) && Number(hour) >= 8 && Number(hour) < 17;
  };
  const zones = ['Europe/Berlin', 'America/New_York', 'America/Los_Angeles', 'Asia/Tokyo'];
  return zones.find(isDay) ?? 'Europe/Berlin';
}

/** The instant at which clocks of that zone show this day and time. */
function instantIn(zone: string, local: string): Date {
  const wanted = Date.parse(`${local.length === 16 ? `${local}:00` : local}Z`);
  const shown = (instant: number) =>
    Date.parse(`${new Date(instant).toLocaleString('sv-SE', { timeZone: zone }).replace(' ', 'T')}Z`);
  let instant = wanted;
  for (let i = 0; i < 2; i++) instant += wanted - shown(instant);
  return new Date(instant);
}

/** A task as the state keeps it: one sitting of fifty minutes, still to do. */
export const task = (id: string, name: string, more: object = {}) => ({
  id,
  name,
  status: 'queued',
  created: 1,
  len: 50,
  sessionsLeft: 1,
  ...more,
});
