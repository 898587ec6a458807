// What a journey stands on: a server and a browser window of its own, a clock that can be set, and an eye on
// everything the page complains about.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { setTimeout as pause } from 'node:timers/promises';
import type { Browser, BrowserContext, BrowserContextOptions, Page } from 'playwright-core';

export interface Setting {
  /** When the journey begins, on the person's own clock: "2026-07-06T09:00". Time goes on from there. */
  at?: string;
  /** Time zone of the device; Europe/Berlin unless said. */
  zone?: string;
  window?: BrowserContextOptions;
}

export interface Server {
  url: string;
  /** Asks the server something, as JSON; throws on a refusal. */
  ask<T = unknown>(method: string, path: string, body?: unknown, token?: string): Promise<T>;
}

export interface Ground {
  server: Server;
  browser: Browser;
  /** The first person's page, not opened yet: `page.goto('/app')`. */
  page: Page;
  /** Another person, or another device: a window that shares nothing with the first. */
  another(setting?: Setting): Promise<Page>;
  /** Complaints of all pages so far. What is left here at the end fails the journey. */
  complaints: string[];
}

export interface Journey {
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

/** Waits until something holds, or says what didn't. */
export async function until(what: string, holds: () => unknown, ms = 5000): Promise<void> {
  for (const end = Date.now() + ms; ; await pause(25)) {
    if (await holds()) return;
    if (Date.now() > end) throw new Error(`Waited in vain: ${what}`);
  }
}

const axe = () => readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** What stands in the way of people with a screen reader, a keyboard or weak eyes on this screen. */
export async function barriers(page: Page, within = 'body'): Promise<string[]> {
  await page.evaluate(axe());
  return page.evaluate(async (root) => {
    type Found = { violations: { id: string; help: string; nodes: { target: string[] }[] }[] };
    const { axe } = globalThis as unknown as { axe: { run(root: string): Promise<Found> } };
    const { violations } = await axe.run(root);
    return violations.map((v) => `${v.id}: ${v.help} (${v.nodes.map((n) => n.target.join(' ')).join(', ')})`);
  }, within);
}

/** A window of its own, listened to. */
export async function openWindow(
  browser: Browser,
  url: string,
  { at, zone = 'Europe/Berlin', window }: Setting,
  complaints: string[],
): Promise<{ context: BrowserContext; page: Page }> {
  const context = await browser.newContext({
    baseURL: url,
    timezoneId: zone,
    locale: 'en-GB',
    viewport: { width: 390, height: 844 },
    ...window,
  });
  context.setDefaultTimeout(10_000);
  if (at) await context.clock.install({ time: instantIn(zone, at) });
  context.on('console', (message) => {
    // A refusal of the server is an answer, which the page may well expect.
    const answer =
      message.text().startsWith('Failed to load resource') && /\/api\//.test(message.location().url);
    if (message.type() === 'error' && !answer) complaints.push(message.text());
  });
  context.on('weberror', (error) => complaints.push(String(error.error().stack ?? error.error())));
  return { context, page: await context.newPage() };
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
