// The Tasks tab beside five others: a few rows of what matters now, and folds for the rest. Each row carries what can be
// done to its task.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import {
  BUCKETS,
  bucketLabel,
  bucketOf,
  bucketSub,
  catLabel,
  moveLabel,
  type TaskRecord,
} from '../core/task.ts';
import { isMealRoutine } from '../day/meals.ts';
import { region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { tasksSub } from '../frame/subtitles.ts';
import { frictionLabel, frictionScore, prioOf } from './friction.ts';
import { growing } from './grow.ts';
import { allOpen, queued } from './queue.ts';
import { blockedNote, fmtWindow, whenWord } from './when.ts';

/**
 * How many rows stand in the open before the rest goes into a fold: with five queued tasks, three
 * are shown and the fold holds two.
 */
const SHOWN = { now: 3, history: 8 };
/**
 * A row tells how often its task was moved only from this count on, so two moves still go unsaid.
 */
const MOVED_SAID = 3;

/** Highest first, then the oldest: what "Not now" moved goes behind the others of its priority. */
export const byPriority = (a: TaskRecord, b: TaskRecord): number =>
  (b.priority || 2) - (a.priority || 2) || (a.created ?? 0) - (b.created ?? 0);

/**
 * Priorities run from 1 to 3 while the words start at index 0, hence the minus one; a value
 * outside that range is read out as normal. At priority 2, two of the three marks are on. The
 * marks carry no text, so the label on the wrapper is what a screen reader gets.
 */
const marks = (task: TaskRecord): Markup =>
  html`<span class="prios" role="img" aria-label="${esc(t(`priority.${(['low', 'normal', 'high'] as const)[prioOf(task) - 1] ?? 'normal'}`))}">${[1, 2, 3].map((n) => html`<i${n <= prioOf(task) && (' class="on"' as Markup)}></i>`)}</span>`;

function rowHTML(task: TaskRecord): Markup {
  const from = bucketOf(task);
  const left = task.sessionsLeft ?? 1;
  const moved = task.deferrals ?? 0;
  const friction = frictionLabel(frictionScore(task));
  // Parts that are missing come out falsy and are filtered away before the join, so no separator
  // stands alone. The joined text is escaped once, as a whole, so the parts have to stay plain
  // text here.
  const said = [
    catLabel(task.cat),
    blockedNote(task),
    fmtWindow(task)?.txt,
    whenWord(task)?.txt,
    left > 1 && plural('v2.insights.sessionsN', left),
    moved >= MOVED_SAID && plural('v2.tasks.moved', moved),
  ].filter(Boolean);
  // Without a friction label there is no button: the falsy value goes into the row in its place.
  const ease =
    friction &&
    html`<button type="button" class="btn btn--tertiary btn--small" title="${esc(t('help.cutToFifteenTitle'))}" ${press('easeTask', task.id)}>${esc(`${friction} · ${t('v2.misc.easeIt')}`)}</button>`;
  // The bucket the task is in now is left out, so no button moves it to where it already is.
  const moves = BUCKETS.filter((b) => b !== from).map(
    (b) =>
      html`<button type="button" class="btn btn--tertiary btn--small" title="${esc(moveLabel(b))}" aria-label="${esc(moveLabel(b))}" ${press('setBucket', task.id, b)}>${esc(bucketLabel(b))}</button>`,
  );
  // The buttons below name only their target, so the group's label says which task they move and
  // from where.
  const group = t('forms.moveTaskFrom', { name: task.name, bucket: bucketLabel(from) });
  return part(
    `t${task.id}`,
    html`<div class="row">${marks(task)}<span class="row-main"><span class="row-name">${esc(task.name)}</span><span class="row-meta">${esc(said.join(' · '))}</span>${ease}</span><span role="group" aria-label="${esc(group)}">${moves}</span><button type="button" class="btn-icon" aria-label="${esc(t('v2.redesign.ob.remove', { name: task.name }))}" ${press('delTask', task.id)}>${icon('x', { size: 18 })}</button></div>`,
  );
}

const doneRow = (task: TaskRecord): Markup =>
  html`<div class="row is-done">${marks(task)}<span class="row-main"><span class="row-name">${esc(task.name)}</span><span class="row-meta">${esc(catLabel(task.cat))}</span></span></div>`;

/**
 * An empty list gives no fold at all, so callers needn't check first. The summary goes in as
 * markup: whoever builds it has to escape its text.
 */
const fold = (id: string, summary: Markup, list: readonly TaskRecord[], row = rowHTML): Markup =>
  list.length
    ? html`<details><summary class="fold-h"><span>${summary}</span>${icon('caret-down', { size: 18 })}</summary>${growing(id, list, row)}</details>`
    : NONE;

const addBtn = (): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--small" ${press('openSheet')}>${esc(t('buttons.addTask'))}</button>`;

/** Telling comes before the routines beside the list. */
const tellHTML = (): Markup =>
  html`<section class="region"><button type="button" class="btn btn--primary btn--full" ${press('openPlanner')}>${icon('sparkle')}${esc(t('v2.plan.plusTell'))}</button><p class="fnote">${esc(t('help.plannerDescribeNote'))}</p></section>`;

/** `done`: finished work, newest first. */
export function classicTasksHTML(done: readonly TaskRecord[]): { head: Markup; main: Markup; side: Markup } {
  // Copied first, because sort works in place and would reorder the list that queued() handed
  // over.
  const now = [...queued()].sort(byPriority);
  const open = allOpen();
  // What is open but not queued: seven open and four queued make 3. The region shows the number
  // only above zero.
  const aside = open.length - now.length;
  const routines = S.routines.filter((r) => !isMealRoutine(r));
  // The first bucket gets no fold here. Since filter makes a new array, sorting it leaves the
  // shared list of open tasks as it was.
  const parked = BUCKETS.slice(1).map((bucket) => {
    const list = open.filter((task) => bucketOf(task) === bucket).sort(byPriority);
    const summary = html`${esc(`${bucketLabel(bucket)} · ${list.length}`)} <em class="fnote">${esc(bucketSub(bucket))}</em>`;
    return fold(bucket, summary, list);
  });
  // With three queued tasks or fewer the count comes to zero or below, but it is never seen: the
  // slice is then empty and fold gives nothing.
  const first = now.length
    ? html`${now.slice(0, SHOWN.now).map(rowHTML)}${fold('now', esc(t('tasks.moreInNow', { count: now.length - SHOWN.now })), now.slice(SHOWN.now))}`
    : NONE;
  const none =
    !open.length &&
    html`<div class="empty"><h2 class="section-h">${esc(t('tasks.nothingHereYet'))}</h2><p>${esc(t('tasks.nothingHereBody'))}</p>${addBtn()}</div>`;
  // Nothing is sorted here, so the newest stay in view only because the caller hands them over
  // first. Of twenty done, eight are shown and twelve folded.
  const older = done.slice(SHOWN.history);
  const history = html`${done.slice(0, SHOWN.history).map(doneRow)}${fold('history', esc(t('tasks.moreInHistory', { count: older.length })), older, doneRow)}`;
  return {
    head: screenHead(t('nav.tasks'), tasksSub(now.length, open.length, routines.length)),
    side: tellHTML(),
    main: html`${region(t('buckets.now'), first, { open: true, aside: String(now.length), act: addBtn() })}${none}${region(
      t('tasks.putAside'),
      html`${parked}`,
      { aside: aside > 0 ? String(aside) : '', ...(!now.length && { act: addBtn() }) },
    )}${region(t('tasks.history'), history, { aside: String(done.length) })}`,
  };
}
