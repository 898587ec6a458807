// Back and the keys that work everywhere: both begin with whatever lies on top.
import { board } from '../base/board.ts';
import { showFocus, trapTab, watchDisabled, watchLayers } from './focus.ts';
import { holdPanel, landed, layers, startHistory } from './history.ts';
import { quietly } from './quietly.ts';
import { tabBack } from './render.ts';
import { closeTop } from './sheets.ts';
import { TAB } from './tab.ts';

function stepBack(top: HTMLElement): void {
  // A running session and a break are put away, never closed.
  if (top.id === 'sessroot') board.minimiseSession?.();
  else if (top.id === 'brkroot') board.minimiseBreak?.();
  else if (!closeTop()) holdPanel(top);
}

/** The one handler of steps through the page's history. */
export function wireBack(): void {
  startHistory();
  window.addEventListener('popstate', (event) => {
    const { tab, within, overPanel } = landed(event.state);
    const top = layers().at(-1);
    if (top) return stepBack(top);
    // The entry of a layer that was closed otherwise: nothing changed yet, so the step goes on.
    if (tab === TAB && overPanel) return history.back();
    quietly(() => board.showWithin?.(tab, within));
    quietly(() => tabBack(tab));
  });
  // A jump within the page would be a step in its history.
  document.querySelector('.skiplink')?.addEventListener('click', (event) => {
    event.preventDefault();
    document.getElementById('main')?.focus();
  });
}

function escKey(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing || event.repeat) return;
  if (layers().length && closeTop()) event.preventDefault();
}

/** Enter is a new line in a longer text: with Ctrl or Cmd it does what the button below the text does. */
function sendKey(event: KeyboardEvent): void {
  const { key, target, ctrlKey, metaKey } = event;
  if (key !== 'Enter' || !(ctrlKey || metaKey) || !(target instanceof HTMLTextAreaElement)) return;
  if (event.defaultPrevented || event.isComposing || event.repeat) return;
  event.preventDefault();
  const sheet = target.closest('.sheet, .onboard');
  if (target.form) target.form.requestSubmit();
  else
    [...(sheet?.querySelectorAll<HTMLElement>('.btn--primary') ?? [])]
      .find((button) => button.checkVisibility())
      ?.click();
}

export function wireSheetFocus(): void {
  const host = document.getElementById('overlays');
  if (!host) return;
  document.addEventListener(
    'keydown',
    (event) => {
      trapTab(event);
      // Whoever takes a key keeps it from those behind them.
      for (const take of [escKey, sendKey, board.cmdkKey, board.quickKey]) quietly(() => take?.(event));
    },
    true,
  );
  document.addEventListener('focusin', showFocus);
  watchLayers(host);
  watchDisabled();
}
