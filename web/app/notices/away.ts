// The page put away and back again, and the pushes that come while it is open: page and server have one voice.
import { isRecord } from '../base/records.ts';
import type { Instant } from '../core/plain.ts';
import { isOver, layNow, sayReminders } from './lay.ts';
import { answerLine, linesAway, linesBack } from './pings.ts';
import { pushPlanLeave } from './push-plan.ts';
import { noteSaid, saidOf } from './said.ts';
import { inView } from './show.ts';

/** The worker has shown its own words by then. */
const ANSWERED_MS = 1000;
/** What was shown so lately may not have come up yet. */
const JUST_MS = 10_000;
const LATELY_MS = 10 * 60_000;

/** Ahead of the work itself: a phone suspends the page moments after it leaves the screen. */
export function noticesAway(): void {
  layNow();
  linesAway();
  pushPlanLeave();
}

export const noticesBack = linesBack;

/** A push as the worker tells of it. */
export interface Pushed {
  title: string;
  body: string;
  tag: string;
  with?: string[];
}
/** It was said already, in these words. `just`: its notice may still be on its way. */
export interface Answer {
  title: string;
  body: string;
  tag: string;
  just: boolean;
}

/** `asleep`: the page doesn't know yet what was done elsewhere. Nothing: the push speaks for itself. */
export function answerPush(pushed: Pushed, at: Instant, asleep: boolean): Answer | null {
  const now = Date.now();
  const { title, body, tag } = pushed;
  const line = answerLine(tag, at);
  if (line) return line === 'speaks' ? null : { title, body, tag, just: line === 'just' };
  const late = asleep || now - at > ANSWERED_MS;
  if (!late) sayReminders(now);
  const known = saidOf(tag);
  if (!late && known && now - known.at < LATELY_MS) return { ...known, just: now - known.at < JUST_MS };
  noteSaid([tag, ...(pushed.with ?? [])], { at, title, body, tag });
  // Who looks at Tolvek sees what the day holds. What was done a moment ago needs no word.
  return !late && ((tag === 'tolvek-day' && inView()) || isOver(tag))
    ? { title, body, tag, just: false }
    : null;
}

export function answerWorker(asleep: () => boolean): void {
  navigator.serviceWorker?.addEventListener('message', ({ data, ports }: MessageEvent<unknown>) => {
    if (!isRecord(data) || !isRecord(data.push)) return;
    ports[0]?.postMessage(answerPush(data.push as unknown as Pushed, Number(data.at), asleep()));
  });
}
