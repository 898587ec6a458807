// Who sleeps, as far as this page can tell: nothing that can wait wakes them.
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { goodNightEnd, restEnd, UP_MS } from '../tasks/after-night.ts';
import { inView } from './show.ts';

let seenAt: Instant = 0;

export function lookedIn(now: Instant): void {
  if (inView()) seenAt = now;
}

/** A clock that was set back has seen nobody yet. */
const isUp = (): boolean => seenAt <= Date.now() && seenAt - (S.day?.sleptAt ?? 0) >= UP_MS;

/** Until when what can wait does for somebody who has said good night and isn't up; null when it doesn't. */
export const goodNightTill = (at: Instant): Instant | null => (isUp() ? null : goodNightEnd(at));

/** The same, also of who has worked through the night. */
export const sleepsTill = (at: Instant): Instant | null => restEnd(at) ?? goodNightTill(at);
