// How much today asks the head to carry: the work against what the day can hold, how many areas it is spread
// across, and how close the nearest deadlines are.
import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { oncePerPaint } from '../base/once.ts';
import { plural, t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { dailyCapacity, dailyCapacityFor, nextWorkDay, roomToday, windowFor } from '../day/day-window.ts';
import { doesEnough } from '../day/energy.ts';
import { minutesOn } from './days.ts';
import { clashToday, commitmentsOn } from './edges.ts';
import { isTimed } from './measures.ts';
import { overfull } from './overfull.ts';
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

/** With less than this left over, the day has no room to spare. */
const SPARE_MIN = 50;

/** With so much of it open, something unexpected does fit in. */
const OPEN_MIN = 120;

const OVER = 85;
/** From this load on. */
const BANDS: readonly [from: number, band: LoadBand][] = [
  [OVER, 'over'],
  [60, 'full'],
  [25, 'steady'],
];

/** Minutes planned for the rest of today: the plan knows them, with what has hours of its own. */
export const plannedToday = (): number =>
  board.aheadToday?.() ?? workOn().reduce((sum, task) => sum + minutesOn(task), 0);

/** Classes and what was agreed with others: they are no tasks, and take their time all the same. */
const othersAhead = (): number =>
  commitmentsOn().filter((c) => c.kind === 'commitment' && !c.taskId && !c.over && c.to > nowMin()).length;

/** What stands for today. Of more than it holds that is what has a place in it: nothing of a backlog has to happen. */
const todaysWork = (): readonly TaskRecord[] => {
  const placed = board.leavesOver?.() === true && board.piecesOfToday?.();
  if (!placed) return workOn();
  const now = nowMin();
  const ids = new Set(placed.flatMap((b) => (b.to > now ? [b.id] : [])));
  return workOn().filter((task) => isTimed(task) || ids.has(String(task.id)));
};

export const cognitiveLoad = oncePerPaint((): LoadReading => {
  const tasks = todaysWork();
  const mins = tasks.reduce((sum, x) => sum + minutesOn(x), 0);
  // A day off is measured by one with work: a single errand makes it no heavy one.
  const cap = dailyCapacity() || dailyCapacityFor(nextWorkDay(todayStr())) || 1;
  const contexts = new Set(tasks.map((x) => x.cat)).size;
  const soon = tasks.filter((x) => fmtDue(x.deadline)?.near).length;
  const switching = Math.min(18, Math.max(0, contexts - 1) * 6);
  const pressure = Math.min(12, soon * 6);
  const sum = Math.min(100, Math.max(0, Math.round((mins / cap) * 70) + switching + pressure));
  // Late in the day little is too much already. The card that says so and the load are of one mind.
  const load = overfull() ? Math.max(OVER, sum) : sum;
  const band = BANDS.find(([from]) => load >= from)?.[1] ?? 'light';
  // Something doesn't happen only when the plan finds no place for what is meant for today.
  const held = band === 'over' && board.leavesOver?.() !== undefined && !overfull();
  return { load, band: held ? 'full' : band, mins, cap, contexts, tasks: tasks.length };
});

/** `said`: how the day is stands beside it already. */
export function loadHTML(said = false): Markup {
  const { load, band, mins, contexts, tasks } = cognitiveLoad();
  const planned = plannedToday();
  if (!tasks || !planned) return NONE;
  const across = plural('v2.load.across', tasks + othersAhead(), { time: fmtHm(planned) });
  const line = contexts > 1 ? `${across}, ${plural('v2.load.areas', contexts)}` : across;
  // A sum over the whole day can't know that the day is nearly over, nor that its evening is free.
  const { start, end } = windowFor(todayStr());
  const open = end - Math.max(start, nowMin()) - planned;
  const spare =
    band === 'light'
      ? !doesEnough() && (!dailyCapacity() || roomToday() - mins >= SPARE_MIN)
      : band !== 'full' || open < OPEN_MIN;
  const standing = !said && spare && !clashToday() && html`<p>${esc(t(`v2.load.${band}`))}</p>`;
  return html`<div class="load ${band as Markup}"><span class="bar" role="img" aria-label="${esc(t('v2.load.of', { load }))}"><span style="inline-size: ${load}%"></span></span>${standing}<p class="fnote">${esc(line)}</p></div>`;
}
