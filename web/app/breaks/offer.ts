// A break on offer when a sitting has ended: take it, go on and keep it, or stop. Nothing is chosen for the person.
import { board } from '../base/board.ts';
import { fmtHm, minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { go, render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { type EstimateComparison, learnBreak } from '../progress/learn.ts';
import { forgetOldBreak } from '../session/owed.ts';
import { beginNow } from '../session/start.ts';
import { blockProgress, findTask } from '../tasks/measures.ts';
import { nextBlockChunk } from './chain.ts';
import { startBreakMode, takeOwedBreak } from './run.ts';
import { nextAfter } from './screen.ts';

/** What a break is offered with. */
interface BreakOffer {
  /**
   * In minutes. A missing, negative or unreadable value becomes 0 through `whole`, and the parts
   * of the sheet that depend on it are then left out.
   */
  focusMin: number;
  earned: number;
  /**
   * Null when there is nothing to compare with; the focus row is then labelled as time focused,
   * not as the actual time.
   */
  est: EstimateComparison | null;
  /**
   * Used in place of a lookup by id when it is given.
   */
  task: TaskRecord | undefined;
  /** Another stretch of the same work follows. */
  chain: boolean;
}

const whole = (n: number | undefined) => Math.max(0, Math.round(Number(n) || 0));

/**
 * Label and value pairs in the order they are shown. An estimate in minutes goes before one in
 * sessions, and the recommended break is there even when nothing else is known.
 */
function figures(mins: number, focusMin: number, est: BreakOffer['est']): [string, string][] {
  const out: [string, string][] = [];
  if (est?.estMin) out.push([t('v2.brk.estimated'), fmtHm(est.estMin)]);
  else if (est?.estSessions)
    out.push([t('v2.brk.estimated'), plural('v2.insights.sessionsN', est.estSessions)]);
  if (focusMin) out.push([t(est ? 'v2.brk.actual' : 'v2.brk.youFocused'), fmtHm(est?.actualMin || focusMin)]);
  out.push([t('v2.brk.recommended'), minutesWord(mins)]);
  return out;
}

interface Asked {
  /** The break that is offered, by when it was earned. */
  at: number | undefined;
  /**
   * Closes over the arguments of askBreak but reads tasks and block progress afresh, so a repaint
   * can name a different next task.
   */
  draw: () => Markup;
}
/**
 * It stays set after the sheet has closed, so it doesn't prove that an offer is open; followOffer
 * looks for the panel as well.
 */
let asked: Asked | null = null;

export function askBreak(
  mins: number,
  taskId: string | null,
  long: boolean,
  offer: Partial<BreakOffer> = {},
): void {
  const draw = () => offerHTML(mins, taskId, long, offer);
  // Whoever calls this with a break owed must have set S.pendingBreak already, or the first
  // followOffer would find another `at` and close the sheet.
  asked = { at: S.pendingBreak?.at, draw };
  mountSheet(
    'brkask',
    () => html`<section class="sheet ashore ask" id="brkask" aria-labelledby="brkaskt">${draw()}</section>`,
    // Only its own buttons answer it.
    { onDismiss: () => undefined },
  );
}

/** Another device may have answered it, or done what it would go on with; or a night has gone by. */
export function followOffer(): void {
  if (!asked || !openPanel('brkask')) return;
  // This comes before the comparison, so that a break dropped for its age also takes its offer
  // away.
  forgetOldBreak();
  if (S.activeBreak || S.pendingBreak?.at !== asked.at) closeOverlay('brkask');
  else repaintSheet('brkask', asked.draw);
}

function offerHTML(mins: number, taskId: string | null, long: boolean, offer: Partial<BreakOffer>): Markup {
  const task = offer.task ?? findTask(taskId);
  const block = blockProgress(task);
  const focusMin = whole(offer.focusMin);
  const earned = whole(offer.earned);
  const est = offer.est ?? null;
  // Parts that come out as 0 or null are filtered away, and the rest are joined into one
  // paragraph.
  const said = [
    focusMin && t('v2.brk.focusedFor', { time: fmtHm(focusMin) }),
    block && t('v2.brk.bankedToGo', { banked: fmtHm(block.done), left: fmtHm(block.left) }),
    t('v2.brk.takeNow', { mins }),
    earned && t('v2.brk.ranOver', { earned }),
  ].filter(Boolean);
  // The direction is told by `over` or `under`, so the difference is shown without its sign: -10
  // and 10 both read as ten minutes.
  const off = est?.ratio != null && (est.over || est.under) && { time: fmtHm(Math.abs(est.diffMin)) };
  // Null in a chain, where the same work follows, and also when the task just worked on is first
  // in the queue. The second button then says to keep going without a name.
  const next = offer.chain ? null : nextAfter(task?.id ?? taskId);
  const choice = (id: Markup, label: string, act: Markup) =>
    html`<button type="button" class="btn btn--secondary btn--full" id="${id}" ${act}>${esc(label)}</button>`;
  // The buttons name their handlers as text, so these names have to agree with the functions that
  // the breaks room exports.
  return html`<span class="grab"></span><h2 id="brkaskt">${esc(t('messages.goodWork'))}</h2>
    <dl class="brkfigs">${figures(mins, focusMin, est).map(
      ([label, value]) => html`<div><dt>${esc(label)}</dt><dd class="num">${esc(value)}</dd></div>`,
    )}</dl>
    <p>${esc(said.join(' '))}</p>
    ${off && html`<p class="fnote">${esc(est?.over ? t('v2.brk.estLonger', off) : t('v2.brk.estShorter', off))}</p>`}
    <div class="stack">${choice('brktake' as Markup, t('buttons.takeBreak', { minutes: mins }), press('takeBreakNow', mins, taskId, long))}
    ${choice('brkcont' as Markup, next ? t('v2.brk.continueWith', { name: next.name }) : t('buttons.keepGoing'), press('keepGoingOwed', mins, taskId, long, true))}
    ${choice('brkstop' as Markup, t('buttons.stopForNow'), press('stopAfterFinish'))}</div>`;
}

export function takeBreakNow(mins: number, taskId: string | null, long: boolean): void {
  closeOverlay('brkask');
  // Begun in another tab, while this one still asked.
  if (sess) takeOwedBreak();
  else startBreakMode(mins, 'after_task_completion', taskId, long);
}

/**
 * Callers change S.pendingBreak first: the save at the end is what keeps that change.
 */
function skipped(recMin: number): void {
  learnBreak('skipped');
  quietly(() => board.trackProduct?.('break_skipped', { recMin, origin: 'after_task_completion' }));
  save();
}

/** Goes on. The break stays owed for the whole next stretch. */
export function keepGoingOwed(mins: number, taskId: string | null, long: boolean, startNext = false): void {
  closeOverlay('brkask');
  // Read before the record is replaced, so the minutes earned and focused carry over to the new
  // one.
  const { earned = 0, focusMin = 0 } = S.pendingBreak ?? {};
  // A new record with a new `at`: its age counts from this moment, and its origin says that it now
  // belongs to the work about to begin.
  S.pendingBreak = {
    mins,
    origin: 'during_active_task',
    taskId: taskId || null,
    long: long === true,
    earned,
    focusMin,
    at: Date.now(),
  };
  skipped(mins);
  board.haptic?.(12);
  // In a chain nextBlockChunk decides what follows, a sitting or the end of the block. Returning
  // here keeps beginNow from starting something as well.
  if (S.block && findTask(taskId)?.blockMin) {
    nextBlockChunk(taskId);
    return;
  }
  render();
  go('now');
  if (startNext) quietly(beginNow);
}

/**
 * Unlike going on, this leaves no break owed. The 0 passed to `skipped` stands where keepGoingOwed
 * passes the minutes of the break.
 */
export function stopAfterFinish(): void {
  closeOverlay('brkask');
  S.pendingBreak = null;
  skipped(0);
  board.haptic?.(10);
  render();
  go('now');
}
