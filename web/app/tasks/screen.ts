// The Tasks tab: everything open, grouped by where it waits, and the whole record of finished work.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { plural, t } from '../base/words.ts';
import { navFourOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { BUCKETS, type Bucket, bucketLabel, bucketOf, bucketSub, type TaskRecord } from '../core/task.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { mainSlot } from '../frame/slot.ts';
import { byPriority, classicTasksHTML } from './classic-screen.ts';
import { forgetGrown, growing } from './grow.ts';
import { orderList } from './order.ts';
import { aheadLine, allOpen } from './queue.ts';
import { planRowHTML } from './row.ts';

/** Finished rows shown before the fold. */
const HISTORY_SHOWN = 8;

export const planCount = (n: number): string => plural('v2.plan.taskCount', n);

/**
 * Anything but a record in the flag counts as no choice made, and then only Now stands open.
 */
const shutGroups = (): Record<string, boolean> =>
  isRecord(S.flags.tasksShut) ? (S.flags.tasksShut as Record<string, boolean>) : {};

/** A parking place that opened itself each time would be no parking place. */
const taskGroupShut = (b: Bucket): boolean => shutGroups()[b] ?? b !== 'now';

/**
 * The name arrives as plain text from the markup, so bucketOf turns it into a known bucket first.
 * A group without a stored choice flips its default: the first press on a parked group stores
 * false and opens it.
 */
export function tasksToggleGroup(b: string): void {
  const bucket = bucketOf({ bucket: b });
  S.flags.tasksShut = { ...shutGroups(), [bucket]: !taskGroupShut(bucket) };
  save();
  render();
}

function groupHTML(bucket: Bucket, all: readonly TaskRecord[]): Markup {
  // filter makes a new array, so sorting it leaves the caller's list alone.
  let tasks = all.filter((x) => bucketOf(x) === bucket).sort(byPriority);
  if (!tasks.length) return NONE;
  const now = bucket === 'now';
  if (now) {
    // Places are looked up by the record itself, not by its id, so orderList has to hand out the
    // same objects. A task it doesn't list goes to the end, and the stable sort keeps those in
    // their order of priority.
    const places = new Map(orderList().map((x, i) => [x, i]));
    const place = (x: TaskRecord) => places.get(x) ?? Number.MAX_SAFE_INTEGER;
    tasks = tasks.sort((a, b) => place(a) - place(b));
  }
  const shut = taskGroupShut(bucket);
  // A single row has nothing to change places with, so it gets neither handle nor hint.
  const own = now && tasks.length > 1;
  const hint = own && t(matchMedia('(pointer: coarse)').matches ? 'v2.order.dragTouch' : 'v2.order.dragHint');
  // A function, so that a shut group doesn't build its rows. The heading counts all tasks, also
  // those that growing holds back.
  const rows = () =>
    html`<p class="fnote">${esc(bucketSub(bucket))}</p>${hint && html`<p class="fnote">${esc(hint)}</p>`}${growing(bucket, tasks, (x) => planRowHTML(x, press('taskTap', x.id), own))}`;
  return part(
    bucket,
    html`<section class="pgroup"><h2><button type="button" class="fold-h" aria-expanded="${esc(String(!shut))}" ${press('tasksToggleGroup', bucket)}><span class="section-h">${esc(bucketLabel(bucket))}</span><span class="region-aside">${esc(planCount(tasks.length))}</span>${icon('caret-down', { size: 18 })}</button></h2>${!shut && rows()}</section>`,
  );
}

/** Whether the older half of the history is unfolded. For the page only. */
let historyOpen = false;

export function toggleHistory(): void {
  historyOpen = !historyOpen;
  render();
}

/** Finished work, the newest first. */
function finished(): TaskRecord[] {
  // With || a doneAt of 0 counts as missing and the next stamp is tried. `at` is used only when it
  // is a number, since a clock time such as '18:00' says nothing about the day.
  const stamp = (x: TaskRecord) => x.doneAt || (typeof x.at === 'number' ? x.at : 0) || x.created || 0;
  return S.tasks.filter((x) => x.status === 'done').sort((a, b) => stamp(b) - stamp(a));
}

function taskHistoryHTML(): Markup {
  const done = finished();
  if (!done.length) return NONE;
  // With eight or fewer this is empty and no fold is drawn. The count beside the heading covers
  // both halves.
  const older = done.slice(HISTORY_SHOWN);
  const row = (x: TaskRecord) => planRowHTML(x);
  const fold =
    older.length > 0 &&
    html`<button type="button" class="fold-h" aria-expanded="${esc(String(historyOpen))}" ${press('toggleHistory')}><span class="region-aside">${esc(t('tasks.moreInHistory', { count: older.length }))}</span>${icon('caret-down', { size: 18 })}</button>${historyOpen && growing('history', older, row)}`;
  return region(t('tasks.history'), html`<div>${done.slice(0, HISTORY_SHOWN).map(row)}</div>${fold}`, {
    aside: planCount(done.length),
  });
}

const taskGroupsHTML = (): Markup => {
  const open = allOpen();
  return html`${BUCKETS.map((b) => groupHTML(b, open))}`;
};

const bodyHTML = (): { head: Markup; main: Markup; side: Markup } => {
  // Groups without tasks give NONE, and if all do, the joined markup is empty and the line for an
  // empty page shows. The history is added either way.
  const groups = taskGroupsHTML();
  return {
    head: screenHead(t('nav.tasks')),
    side: NONE,
    main: html`${groups || html`<p class="empty">${esc(aheadLine() || t('tasks.nothingHereYet'))}</p>`}${part('history', taskHistoryHTML())}`,
  };
};

export function renderTasks(): void {
  // This looks at the page that is about to be replaced, so it must run before innerHTML is set.
  // If no row stands there, lists that were grown start short again; a redraw over rows keeps
  // their length.
  if (!document.querySelector('#main > .page .row')) forgetGrown();
  const { head, main, side } = navFourOn() ? bodyHTML() : classicTasksHTML(finished());
  // The banners and the routines are reached through the board, and one that isn't registered adds
  // nothing.
  mainSlot().innerHTML = html`${modeBanner()}${head}${board.offlineBanner?.()}${board.twinBanner?.()}${board.liveBanner?.()}${page(main, html`${side}${board.routinesRegionHTML?.()}`)}`;
}
