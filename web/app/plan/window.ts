// Which fourteen days the fortnight shows. Looking at other days changes nothing but this tab's view.
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';

export const PLAN_DAYS = 14;
const PLAN_FROM_KEY = 'tolvek.planFrom';

export function planFrom(): Day {
  const kept = quietly(() => sessionStorage.getItem(PLAN_FROM_KEY));
  return validDay(kept) ? kept : todayStr();
}

/** Today is kept as nothing, so that it is still today after midnight. */
function planWindowSet(day: Day | null): void {
  quietly(() =>
    day && validDay(day) && day !== todayStr()
      ? sessionStorage.setItem(PLAN_FROM_KEY, day)
      : sessionStorage.removeItem(PLAN_FROM_KEY),
  );
}

const focus = (selector: string) => document.querySelector<HTMLElement>(`.window ${selector}`)?.focus();

export function planWindowStep(n: number): void {
  const by = n < 0 ? -PLAN_DAYS : PLAN_DAYS;
  planWindowSet(addDayStr(planFrom(), by));
  render();
  focus(`[data-step="${n < 0 ? -1 : 1}"]`);
}

/** Fields of dates tell of every key that makes a day, "year 2" on the way to 2027 as well. */
const TYPED_MS = 700;
let typing: ReturnType<typeof setTimeout> | undefined;

export function planWindowTyped(day: string): void {
  clearTimeout(typing);
  if (!day || (validDay(day) && day >= '1970')) typing = setTimeout(() => planWindowGo(day), TYPED_MS);
}

/** Without a day: back to today. */
export function planWindowGo(day?: string): void {
  if (day && !validDay(day)) return;
  planWindowSet(day || null);
  render();
  focus(day ? 'input' : '[data-step]');
}
