// A list of thousands is drawn as far as somebody looks: the rest follows when its end comes near, or at a press.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { part } from '../frame/paint.ts';
import { requestRender } from '../frame/render.ts';

/** More than a screenful on any screen, and few enough that a repaint is never felt. */
const FIRST = 40;
const STEP = 100;

/** How far each list is drawn. Forgotten when its screen is left. */
const reached = new Map<string, number>();

let watcher: IntersectionObserver | undefined;

/** Looks out for the ends that were just drawn. */
function watch(): void {
  if (!globalThis.IntersectionObserver) return;
  watcher ??= new IntersectionObserver(
    (ends) => {
      for (const end of ends) if (end.isIntersecting) grow((end.target as HTMLElement).dataset['grow'] ?? '');
    },
    { rootMargin: '1500px' },
  );
  watcher.disconnect();
  for (const end of document.querySelectorAll('[data-grow]')) watcher.observe(end);
}

/** The rows of a list as far as it is drawn, and the way to the rest. */
export function growing<T>(id: string, list: readonly T[], row: (item: T) => Markup): Markup {
  const end = reached.get(id) ?? FIRST;
  const left = list.length - end;
  if (left > 0) queueMicrotask(watch);
  const more =
    left > 0 &&
    html`<button type="button" class="fold-h" data-grow="${esc(id)}" ${press('grow', id)}><span class="region-aside">${esc(t('tasks.moreInHistory', { count: left }))}</span>${icon('caret-down', { size: 18 })}</button>`;
  return html`<div>${list.slice(0, end).map(row)}</div>${part(`${id}-more`, html`${more}`)}`;
}

export function grow(id: string): void {
  reached.set(id, (reached.get(id) ?? FIRST) + STEP);
  requestRender();
  board.orderSheetRepaint?.();
}

export const forgetGrown = (): void => reached.clear();
