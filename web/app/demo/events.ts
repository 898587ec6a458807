// What is counted of a visit to the demonstration: how many, how long, which tab. Never a word that somebody typed.
import type { DemoEvent } from '../../lib/usage-events.ts';
import { trackContext } from '../account/visit.ts';
import { demoOn, walkOn } from '../core/demo.ts';
import { API } from '../core/sync/api.ts';
import { quietly } from '../frame/quietly.ts';

let demoTabs = 0;
let demoSessions = 0;
const demoSeenTabs = new Set<string>();

/** Each by itself, and so that it outlives the page. One that fails is lost. */
function demoTrack(name: DemoEvent, props: Record<string, unknown> = {}): void {
  if (!demoOn() || walkOn()) return;
  quietly(() => {
    const now = new Date();
    const events = [{ name, props, h: now.getHours(), d: now.getDay() }];
    void fetch(`${API()}/api/demo/events`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ events, ctx: trackContext() }),
      credentials: 'omit',
      keepalive: true,
    }).catch(() => undefined);
  });
}

/** `seeded`: a first look, not a return to a week that is under way. */
export const demoOpened = (seeded: boolean): void => demoTrack('demo_opened', { seeded });

/** Going to and fro between two tabs is looking at two. */
export function demoTabViewed(tab: string): void {
  const name = String(tab ?? '');
  if (!demoOn() || !name || demoSeenTabs.has(name)) return;
  demoSeenTabs.add(name);
  demoTabs++;
  demoTrack('demo_tab_viewed', { tab: name });
}

export function demoSessionStarted(minutes: number): void {
  if (!demoOn()) return;
  demoSessions++;
  demoTrack('demo_session_started', { minutes: Math.round(Number(minutes)) || 0 });
}

export const demoToSignup = (): void =>
  demoTrack('demo_to_signup', { tabs: demoTabs, sessions: demoSessions });
