// The screen stays on while a session runs, also through a break in the middle of it.
import { S } from '../core/state.ts';

let wakeLock: WakeLockSentinel | null = null;

/** Asked again whenever the page is shown: hosts let go of it in the background. */
export async function acquireWake(): Promise<void> {
  if (!S.activeSess) return;
  if (wakeLock && !wakeLock.released) return;
  try {
    const lock = await navigator.wakeLock?.request('screen');
    // It may have ended while the host was asked.
    if (lock && !S.activeSess) await lock.release();
    else wakeLock = lock ?? null;
  } catch {
    // Refused, as on a low battery.
  }
}

export function releaseWake(): void {
  wakeLock?.release().catch(() => undefined);
  wakeLock = null;
}
