// What an iPhone shows of a session on its lock screen, and the apps that it holds shut itself.
import type { HoldStatus, PhoneSession } from '../../lib/plugins.d.ts';
import { t } from '../base/words.ts';
import { ask, inTime, plug } from '../core/host.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { unnamed } from '../session/naming.ts';
import { findTask } from '../tasks/measures.ts';

/**
 * The times are reckoned from the seconds worked, not from when the session began. With 1500
 * planned and 300 elapsed, startedAt lies 300,000 ms back and endsAt 1,200,000 ms ahead. Past the
 * plan, left stays 0 and endsAt is now; an open end sends 0.
 */
function record(): PhoneSession {
  if (!sess) return { on: false };
  const now = Date.now();
  const elapsed = elapsedSec();
  const task = findTask(sess.taskId);
  const name = (!task || unnamed(task) ? t('buttons.sailNow') : task.name).slice(0, 80);
  const left = Math.max(0, sess.plannedSec - elapsed);
  return {
    on: true,
    paused: !!sess.paused,
    name,
    openEnded: !!sess.openEnded,
    elapsed,
    startedAt: now - elapsed * 1000,
    endsAt: sess.openEnded ? 0 : now + left * 1000,
  };
}

export const iosSession = (): void => void ask('TolvekIOS', 'setSession', record());

let iosSessionTimer: ReturnType<typeof setTimeout> | undefined;

/**
 * Each call starts the 400 ms anew, so several in a row send once. The record is made when the
 * timer fires, and so tells what is true by then.
 */
export function iosSessionSoon(): void {
  if (!plug('TolvekIOS')) return;
  clearTimeout(iosSessionTimer);
  iosSessionTimer = setTimeout(iosSession, 400);
}

let iosHold: HoldStatus | null = null;

/** Null: not known yet. */
export const iosHoldState = (): HoldStatus | null => iosHold;

export async function refreshIosHold(): Promise<void> {
  // No answer in time keeps the last one known, rather than going back to unknown.
  iosHold = (await inTime(ask('TolvekIOS', 'holdStatus'))) ?? iosHold;
}

async function change(verb: 'holdAuthorize' | 'holdPick'): Promise<void> {
  iosHold = (await ask('TolvekIOS', verb)) ?? iosHold;
  refreshSettings();
}
export const iosHoldAuthorize = (): Promise<void> => change('holdAuthorize');
export const iosHoldPick = (): Promise<void> => change('holdPick');

let iosHeldListening = false;

/** The phone has held an app shut, and says which. */
function iosHeldLine(event: unknown): void {
  // Object() turns null or undefined into an empty object, so an event without a name ends in the
  // general wording.
  const app = String(Object(event).app ?? '')
    .trim()
    .slice(0, 60);
  toast(app ? t('v2.iosHold.held', { app }) : t('v2.iosHold.heldAny'));
}

export function listenIosHeld(): void {
  if (iosHeldListening || !plug('TolvekIOS')?.addListener) return;
  // Set only once the plugin is found, so an earlier call can be repeated; a second listener would
  // show each message twice.
  iosHeldListening = true;
  void ask('TolvekIOS', 'addListener', 'held', iosHeldLine);
}
