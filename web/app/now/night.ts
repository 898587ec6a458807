// In the small hours nothing is on offer: whoever looks at Tolvek then can't sleep, or is on the way to bed. For those who
// have worked through the night, that is the morning.
import { MORNING_MIN, nowMin, zhm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { wb } from '../core/wellbeing.ts';
import { isAwake, windowFor } from '../day/day-window.ts';
import { render } from '../frame/render.ts';
import { sleepsUntil, turnedIn } from '../tasks/after-night.ts';
import { isTimed } from '../tasks/measures.ts';
import { nextTask } from '../tasks/queue.ts';

/** The night in which somebody wanted to see their day all the same. For the page only. */
let upOn: Day | undefined;

/** Not for those whose hours reach into the night or are never the same, nor before what has its hour. */
export const isNight = oncePerPaint((): boolean => {
  const now = nowMin();
  // Who has just come has everything before them.
  if (demoOn() || upOn === todayStr() || !S.tasks.length) return false;
  if (sleepsUntil() !== null || turnedIn()) return true;
  if (now >= MORNING_MIN || wb().irregular) return false;
  if (S.window === 'free' || (S.window === 'awake' && isAwake())) return false;
  const { start, end } = windowFor(todayStr());
  const next = nextTask();
  return (!end || (now < start && start < end)) && !(next && isTimed(next));
});

const said = (): string => {
  const until = sleepsUntil();
  if (until !== null) return t('v2.now.afterNight', { time: zhm(until) });
  return t(turnedIn() ? 'messages.turnedInForToday' : 'v2.now.night');
};

export const nightHTML = (): Markup =>
  html`<section class="nowsug stack" data-alone><p>${esc(said())}</p><button type="button" class="btn btn--tertiary btn--full" ${press('showNight')}>${esc(t('v2.comeback.rest'))}</button></section>`;

export function showNight(): void {
  upOn = todayStr();
  render();
}
