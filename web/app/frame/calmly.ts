// What comes up by itself waits for a moment in which it takes nothing out of anybody's hands. Whether this is one is
// said here alone, for every question, offer and piece of news.

import { board } from '../base/board.ts';
import { calmOn } from '../core/calm.ts';
import { demoOn } from '../core/demo.ts';
import { sailWaits } from '../core/plans.ts';
import { S } from '../core/state.ts';
import { handsFree, quiet } from './busy.ts';
import { momentsAhead } from './moments.ts';
import { quietly } from './quietly.ts';

const LOOK_MS = 500;
/** A finger that was just there may be on its way to the next thing. */
const STILL_MS = 1200;
/** The end of a sitting has its own moments, and the offer of a break. */
const AFTER_SITTING_MS = 30_000;
/** Whoever has answered one gets to what they came for before the next. */
const BETWEEN_MS = 20_000;

interface Question {
  ask: () => void;
  /** Given up by then. */
  until: number;
  /** What else has to hold. */
  may: () => boolean;
  /** Of the first run: until it is over nothing else is asked. */
  first: boolean;
  /** Friends don't wait for the end of a session: it comes once that is put away. */
  working: boolean;
}

const waiting = new Map<string, Question>();
let looking: ReturnType<typeof setInterval> | undefined;
let touchedAt = 0;
/** The last one was open at this time. */
let askedAt = 0;
let asked = false;

/** A clock that was set back must not keep everything waiting. */
const within = (ms: number, since: number): boolean => {
  const passed = Date.now() - since;
  return passed >= 0 && passed < ms;
};

/**
 * Nothing lies over the screen, nobody writes, works or rests, on any device, nothing that is due for the body waits
 * for an answer, nobody has said that it is too much, and no session may begin at any moment because others say yes.
 */
export const goodMoment = (working = false): boolean =>
  !document.hidden &&
  (working ? handsFree() : quiet()) &&
  !S.activeBreak &&
  !momentsAhead() &&
  !within(STILL_MS, touchedAt) &&
  !within(AFTER_SITTING_MS, S.lastSessionEnd) &&
  !calmOn() &&
  !board.wbDue?.() &&
  !sailWaits();

function look(): void {
  const now = Date.now();
  for (const [name, { until }] of waiting) if (until < now) waiting.delete(name);
  if (!waiting.size && !asked) {
    clearInterval(looking);
    looking = undefined;
    return;
  }
  if (!goodMoment(true)) {
    if (asked || board.wbDue?.()) askedAt = now;
    return;
  }
  // A screen that says one thing alone, such as the welcome back, is left to say it. What isn't urgent comes another day.
  if (document.querySelector('[data-alone]')) {
    for (const [name, { until }] of waiting) if (Number.isFinite(until)) waiting.delete(name);
    return;
  }
  asked = false;
  if (within(BETWEEN_MS, askedAt)) return;
  const begun = S.onboarded || S.memory.starts > 0;
  const free = quiet();
  for (const [name, { ask, may, first, working }] of waiting) {
    if (!(free || working) || !may() || !(begun || first)) continue;
    waiting.delete(name);
    asked = true;
    askedAt = now;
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
 * Asks at the next good moment, one thing at a time. The same `name` waits once. Whoever only looks at a demonstration is
 * asked nothing.
 */
export function askCalmly(
  name: string,
  ask: () => void,
  {
    forMs = Number.POSITIVE_INFINITY,
    may = () => true,
    first = false,
    working = false,
  }: { forMs?: number; may?: () => boolean; first?: boolean; working?: boolean } = {},
): void {
  if (demoOn()) return;
  if (!watched) watchHands();
  watched = true;
  waiting.set(name, { ask, may, first, working, until: Date.now() + forMs });
  looking ??= setInterval(look, LOOK_MS);
  // Whoever is new has nothing else to look at.
  if (first) look();
}
