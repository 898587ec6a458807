// A dose that falls due while a session or a break covers everything else is asked about on its screen.
import { board } from '../base/board.ts';
import { html, type Markup } from '../base/markup.ts';
import { part } from '../frame/paint.ts';
import { sayAloud } from '../frame/toast.ts';

export const doseHTML = (): Markup => part('dose', html`${board.doseHereHTML?.()}`);

const LOOK_MS = 10_000;
let looked = 0;

/** One has come since the screen was drawn, or nobody is asked about it any more. Asked at every beat, looked up now and then. */
export function doseCame(root: 'sessroot' | 'brkroot'): boolean {
  const screen = document.getElementById(root);
  if (!screen || Math.abs(Date.now() - looked) < LOOK_MS) return false;
  looked = Date.now();
  const shown = screen.querySelector<HTMLElement>('[data-wb]')?.dataset['wb'] ?? '';
  const due = board.doseHere?.() ?? '';
  if (shown === due) return false;
  // Once it has been drawn.
  if (due) queueMicrotask(() => sayAloud(screen.querySelector('[data-wb]')?.ariaLabel ?? ''));
  return true;
}
