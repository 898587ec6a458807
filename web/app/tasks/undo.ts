// Nothing asks "are you sure?". What is removed is gone at once, and offered back for a few seconds on one bar.

import { board } from '../base/board.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { focusHome } from '../frame/focus.ts';
import { paint } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { sayAloud } from '../frame/toast.ts';

/** How long an offer stands. */
export const UNDO_MS = 6000;

let action: (() => void) | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Where somebody with a keyboard was when they went to the bar. */
let from: HTMLElement | null = null;

const onBar = (): boolean => !!document.activeElement?.closest('#undobar');

/** The focus never stays on a bar that has gone. */
function leaveBar(): void {
  if (!onBar()) return;
  if (from?.isConnected) from.focus({ preventScroll: true });
  if (onBar()) focusHome();
}

/** It stands for seconds: the next Tab leads to it from wherever somebody is, and another one back. */
function tabToBar(event: KeyboardEvent): void {
  if (event.key !== 'Tab' || !action) return;
  event.preventDefault();
  if (onBar()) {
    leaveBar();
    window.removeEventListener('keydown', tabToBar, true);
    return;
  }
  from = document.activeElement as HTMLElement | null;
  document.querySelector<HTMLElement>('#undobar button')?.focus();
}

/** One bar for the life of the page, above screens and sheets. */
function bar(): HTMLElement {
  let el = document.getElementById('undobar');
  if (!el) {
    el = document.createElement('div');
    el.id = 'undobar';
    el.className = 'undobar';
    el.role = 'status';
    document.body.append(el);
  }
  return el;
}

/** Takes the offer away: what it would bring back, or names, must not stand any more. */
export function dropUndo(): void {
  clearTimeout(timer);
  action = null;
  window.removeEventListener('keydown', tabToBar, true);
  leaveBar();
  const el = document.getElementById('undobar');
  el?.classList.remove('show');
  if (el) el.inert = true;
}

/** Offers something back. An earlier offer can no longer be taken. */
export function offerUndo(message: string, restore: () => void): void {
  dropUndo();
  action = restore;
  const el = bar();
  el.inert = false;
  paint(
    el,
    html`<span class="undobar-text">${esc(message)}</span><button type="button" class="btn btn--tertiary btn--small" ${press('runUndo')}>${esc(t('v2.plan.undo'))}</button>`,
  );
  el.classList.add('show');
  // A long sentence takes several lines, and what is said meanwhile keeps clear of them.
  document.body.style.setProperty('--offer', `${el.offsetHeight}px`);
  // Before the layer on top, which would keep Tab to itself.
  window.addEventListener('keydown', tabToBar, true);
  timer = setTimeout(runOut, UNDO_MS);
}

/** Whoever stands on it is about to press it. */
function runOut(): void {
  if (onBar()) timer = setTimeout(runOut, UNDO_MS);
  else dropUndo();
}

/**
 * What an undo brought back must also win over its removal on other devices: the marks of whatever stands here again
 * are lifted, and the records say when they came back.
 */
function liftMarks(before: ReadonlySet<unknown>): void {
  const now = Date.now();
  const back = <R extends { id: string; backAt?: number }>(records: readonly R[]): Set<string> => {
    for (const r of records) if (!before.has(r)) r.backAt = Math.max(now, (r.backAt ?? 0) + 1);
    return new Set(records.map((r) => String(r.id)));
  };
  const tasks = back(S.tasks);
  const goals = back(S.goals);
  const steps = back(S.goals.flatMap((g) => g.milestones));
  const books = back(S.books);
  S.booksGone = S.booksGone.filter((g) => !books.has(String(g.id)));
  S.tasksGone = S.tasksGone.filter((g) => !tasks.has(String(g.id)));
  S.goalsGone = S.goalsGone.filter((g) => !goals.has(String(g.id)));
  S.milesGone = S.milesGone.filter((g) => !steps.has(String(g.id)));
}

export function runUndo(): void {
  const restore = action;
  if (!restore) return;
  dropUndo();
  const before = new Set<unknown>([
    ...S.tasks,
    ...S.books,
    ...S.goals,
    ...S.goals.flatMap((g) => g.milestones),
  ]);
  try {
    restore();
  } catch (error) {
    console.error('[tolvek] undo', error);
  }
  liftMarks(before);
  quietly(() => board.syncMilestones?.());
  save();
  render();
  sayAloud(t('v2.message.undone'));
  board.haptic?.(12);
}
