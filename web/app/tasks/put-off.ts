// "Not now": the offered task steps back for a while. One that keeps sliding is asked about, never scolded.

import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, press } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { modelThere } from '../core/ai.ts';
import { learnRoll } from '../core/learned.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isVoyage, type TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, oneTapOnly, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { freeDayPlan } from './day-plan.ts';
import { blockProgress, findTask } from './measures.ts';
import { nextTask, queued, rankItem, rankNow } from './queue.ts';
import { removeTasks, removeWithUndo } from './remove.ts';
import { resizeSitting } from './resize.ts';

/** Put off this often, a task is too big, too vague or the wrong shape. */
const STUCK_AT = 4;
const SETTLE_MS = 500;
const SHRUNK_MIN = 15;

/** Minutes a task stays away. 0: it has no slack left, and stays. */
function deferMinutes(task: TaskRecord): number {
  const item = { ...rankItem(task), blockLeft: blockProgress(task)?.left ?? null };
  const moment = { today: todayStr(), nowMs: rankNow(), prefLen: S.prefLen || 50 };
  const byPriority = task.priority === 3 ? 25 : task.priority === 1 ? 240 : 120;
  const answer = globalThis.TOLVEK_RANK ? globalThis.TOLVEK_RANK.defer(item, moment) : byPriority;
  return Number.isFinite(answer) ? Math.max(0, Math.round(answer)) : 0;
}

/** The clock time that many minutes from now; nothing where the platform can't write it. */
function backTime(minutes: number): string {
  try {
    const at = new Date(Date.now() + minutes * 60_000);
    return at.toLocaleTimeString(uiLocale(), { hour: 'numeric', minute: '2-digit' });
  } catch {
    return '';
  }
}

/** Where the task went, and what is next. */
function movedLine(task: TaskRecord, away: number): string {
  const next = nextTask();
  if (!next || next === task) return t('success.movedComesLater');
  const time = backTime(away);
  return time ? t('v2.now.backAt', { time, name: next.name }) : t('success.movedNextUp', { name: next.name });
}

/** What is next is the engine's to say, and then the screen's: both name the same. */
async function sayMoved(task: TaskRecord, away: number): Promise<void> {
  await globalThis.TOLVEK_ENGINE?.settled?.();
  toast(movedLine(task, away));
}

/** Puts the task that Now offers out of the way for a while. Nothing counts against the person. */
export function moveIt(): void {
  oneTapOnly();
  if (!guard()) return;
  const task = nextTask();
  if (!task) return;
  if (isVoyage(task)) {
    removeTasks((x) => x === task);
    save();
    render();
    toast(t('success.cleared'));
    return;
  }
  // Stepping away still earns the return.
  S.flags.lapsePending = true;
  if (!queued().some((other) => other !== task)) {
    save();
    toast(t('success.onlyThingInPlan'));
    return;
  }
  const away = deferMinutes(task);
  if (!away) {
    save();
    toast(t('v2.now.mustStart', { name: task.name }));
    return;
  }
  const now = Date.now();
  task.deferAt = now;
  task.deferMin = away;
  task.deferrals = (task.deferrals ?? 0) + 1;
  task.created = now;
  learnRoll(task.anchor);
  // The rest of the day comes forward, and this stands where it is back.
  freeDayPlan();
  save();
  render();
  if (task.deferrals >= STUCK_AT) setTimeout(() => stuckTask(task.id), SETTLE_MS);
  else void sayMoved(task, away);
  setTimeout(() => board.coachDefer?.(), SETTLE_MS);
}

let stuckShownAt = 0;
let stuckAnswered = false;

export function stuckTask(id: string): void {
  const task = findTask(id);
  if (!task || openPanel('stuck')) return;
  stuckShownAt = Date.now();
  stuckAnswered = false;
  mountSheet(
    'stuck',
    () => html`<section class="sheet" id="stucksheet" aria-labelledby="stuckt"><span class="grab"></span>
    <h2 id="stuckt">${esc(t('stuck.keepsSliding'))}</h2><p>${esc(plural('v2.stuck.body', task.deferrals ?? 0, { name: task.name }))}</p>
    <div class="stack"><button type="button" class="btn btn--secondary btn--full" ${press('splitStuck', id)}>${esc(t('buttons.breakIntoSmallerPieces'))}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('shrinkStuck', id)}>${esc(t('buttons.justDoFifteen'))}</button>
    <button type="button" class="btn btn--secondary btn--full" ${press('dropStuck', id)}>${esc(t('buttons.dropIt'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('closeStuck')}>${esc(t('buttons.leaveItForNow'))}</button></div></section>`,
    { unanswered: closeStuck },
  );
}

const seconds = () => Math.round((Date.now() - stuckShownAt) / 1000);

export function closeStuck(): void {
  if (openPanel('stuck') && !stuckAnswered) board.noteFlow?.('breakdown', false, 0, seconds());
  closeOverlay('stuck');
}

/** What was chosen is how Tolvek learns whether work should be broken up by itself or by hand. */
function answeredStuck(mode: 'auto' | 'manual' | 'none', parts: number): void {
  stuckAnswered = true;
  board.noteFlow?.('breakdown', true, 0, seconds());
  board.noteBreakdown?.(mode, parts, mode !== 'none', 0);
  closeStuck();
}

/** What only a model can think of is asked of one. Else the first step is the person's to say, and one press away. */
export function splitStuck(id: string): void {
  answeredStuck('auto', 0);
  if (!modelThere()) {
    board.stepsFromNow?.(id);
    return;
  }
  const task = findTask(id);
  if (task) board.openPlanner?.(t('v2.plan.breakInto', { name: task.name }));
}

/** One short sitting, at the front. Whoever is helped by that is offered short ones from then on. */
export function shrinkStuck(id: string): void {
  answeredStuck('manual', 1);
  const task = findTask(id);
  if (!task) return;
  task.sessionsLeft = 1;
  resizeSitting(task, SHRUNK_MIN);
  task.deferrals = 0;
  task.priority = 3;
  task.created = 0;
  S.prefLen = SHRUNK_MIN;
  freeDayPlan();
  save();
  render();
  toast(t('messages.cutToFifteenMoved'));
}

export function dropStuck(id: string): void {
  answeredStuck('none', 0);
  if (guard()) removeWithUndo(id, (name) => t('v2.tasks.dropped', { name }));
}
