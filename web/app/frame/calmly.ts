// Questions that nobody asked for wait for a moment in which they take nothing out of anybody's hands.
import { demoOn } from '../core/demo.ts';
import { S } from '../core/state.ts';
import { quiet } from './busy.ts';
import { quietly } from './quietly.ts';

const LOOK_MS = 500;
/** A finger that was just there may be on its way to the next thing. */
const STILL_MS = 1200;

interface Question {
  ask: () => void;
  /** Given up by then. */
  until: number;
  /** What else has to hold. */
  may: () => boolean;
  /** Of the first run: until it is over nothing else is asked. */
  first: boolean;
}

const waiting = new Map<string, Question>();
let looking: ReturnType<typeof setInterval> | undefined;
let touchedAt = 0;

function look(): void {
  const now = Date.now();
  for (const [name, { until }] of waiting) if (until < now) waiting.delete(name);
  if (!waiting.size) {
    clearInterval(looking);
    looking = undefined;
    return;
  }
  if (document.hidden || now - touchedAt < STILL_MS || !quiet()) return;
  // A screen that says one thing alone, such as the welcome back, is left to say it. What isn't urgent comes another day.
  if (document.querySelector('[data-alone]')) {
    for (const [name, { until }] of waiting) if (Number.isFinite(until)) waiting.delete(name);
    return;
  }
  const begun = S.onboarded || S.memory.starts > 0;
  for (const [name, { ask, may, first }] of waiting) {
    if (!may() || !(begun || first)) continue;
    waiting.delete(name);
    quietly(ask);
    // The next one waits until this is answered.
    return;
  }
}

function watchHands(): void {
  for (const touch of ['pointerdown', 'keydown', 'scroll'])
    document.addEventListener(
      touch,
      () => {
        touchedAt = Date.now();
      },
      { capture: true, passive: true },
    );
}
let watched = false;

/**
 * Asks once nothing else is open, nobody is writing and no session runs. The same `name` waits once. Whoever only looks
 * at a demonstration is asked nothing.
 */
export function askCalmly(
  name: string,
  ask: () => void,
  {
    forMs = Number.POSITIVE_INFINITY,
    may = () => true,
    first = false,
  }: { forMs?: number; may?: () => boolean; first?: boolean } = {},
): void {
  if (demoOn()) return;
  if (!watched) watchHands();
  watched = true;
  waiting.set(name, { ask, may, first, until: Date.now() + forMs });
  looking ??= setInterval(look, LOOK_MS);
}
