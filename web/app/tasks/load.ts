// How much today asks the head to carry: the work against what the day can hold, how many areas it is spread
// across, and how close the nearest deadlines are.
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { plural, t } from '../base/words.ts';
import { dailyCapacity, workDay } from '../day/day-window.ts';
import { planOfToday } from './day-plan.ts';
import { minutesOn } from './days.ts';
import { isTimed } from './measures.ts';
import { workOn } from './queue.ts';
import { fmtDue } from './when.ts';

export type LoadBand = 'light' | 'steady' | 'full' | 'over';

export interface LoadReading {
  /** 0 to 100. */
  load: number;
  band: LoadBand;
  /** Minutes owed today, and what the day can hold. */
  mins: number;
  cap: number;
  contexts: number;
  tasks: number;
}

/** From this load on. */
const BANDS: readonly [from: number, band: LoadBand][] = [
  [85, 'over'],
  [60, 'full'],
  [25, 'steady'],
];

/** A day off has no load. */
export const cognitiveLoad = oncePerPaint((): LoadReading => {
  const work = workDay(todayStr()) ? workOn() : [];
  const mins = work.reduce((sum, task) => sum + minutesOn(task), 0);
  const cap = dailyCapacity() || 1;
  const contexts = new Set(work.map(({ cat }) => cat)).size;
  const soon = work.filter(({ deadline }) => fmtDue(deadline)?.near).length;
  const switching = Math.min(18, Math.max(0, contexts - 1) * 6);
  const sum = Math.round((mins / cap) * 70) + switching + Math.min(12, soon * 6);
  const load = Math.min(100, Math.max(0, sum));
  const band = BANDS.find(([from]) => load >= from)?.[1] ?? 'light';
  return { load, band, mins, cap, contexts, tasks: work.length };
});

/** Whether the plan that was laid for today has no hour ahead for some of its work. */
function leavesOver(): boolean {
  const placed = new Map<string, number>();
  const { blocks } = planOfToday() ?? {};
  for (const { id, from, to, is } of blocks ?? [])
    if (is !== 'done' && to > nowMin()) placed.set(id, (placed.get(id) ?? 0) + to - from);
  return (
    !!blocks &&
    workOn().some((task) => !isTimed(task) && minutesOn(task) > (placed.get(String(task.id)) ?? 0))
  );
}

export function loadHTML(): Markup {
  const { load, band, mins, contexts, tasks } = cognitiveLoad();
  if (!tasks) return NONE;
  const across = plural('v2.load.across', tasks, { time: fmtHm(mins) });
  const line = contexts > 1 ? `${across}, ${plural('v2.load.areas', contexts)}` : across;
  const note = band === 'over' && !leavesOver() ? 'full' : band;
  return html`<div class="load ${band as Markup}"><span class="bar" role="img" aria-label="${esc(t('v2.load.of', { load }))}"><span style="inline-size: ${load}%"></span></span><p>${esc(t(`v2.load.${note}`))}</p><p class="fnote">${esc(line)}</p></div>`;
}
