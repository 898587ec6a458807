// Press and hold: a button that acts only after it was held for some seconds. Letting go early changes nothing.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';

interface Hold {
  id: string;
  from: number;
  ms: number;
  timer: ReturnType<typeof setTimeout>;
  frame: number;
}

let hold: Hold | null = null;

/** How far a thumb may drift from the button. */
const SLACK = 24;

/** Looked up anew each time: the button may have been painted again under the finger. */
const held = () => (hold ? document.getElementById(hold.id) : null);

function show(share: number, left: number): void {
  const button = held();
  button?.style.setProperty('--held', `${(share * 100).toFixed(1)}%`);
  const label = button?.querySelector('.hold-left');
  const text = left > 0 ? t('v2.length.s', { n: left }) : '';
  if (label && label.textContent !== text) label.textContent = text;
}

function fill(): void {
  if (!hold) return;
  const share = Math.min(1, (performance.now() - hold.from) / hold.ms);
  show(share, Math.ceil(((1 - share) * hold.ms) / 1000));
  if (share < 1) hold.frame = requestAnimationFrame(fill);
}

export function cancelHold(): void {
  if (!hold) return;
  clearTimeout(hold.timer);
  cancelAnimationFrame(hold.frame);
  show(0, 0);
  held()?.classList.remove('is-held');
  hold = null;
  for (const name of ENDS) window.removeEventListener(name, cancelHold, true);
  window.removeEventListener('pointermove', strayed, true);
}

/** Whatever ends a press, wherever on the page it is told. */
const ENDS = ['pointerup', 'pointercancel', 'keyup', 'blur', 'pagehide'] as const;

function strayed(event: PointerEvent): void {
  const box = held()?.getBoundingClientRect();
  if (
    !box ||
    event.clientX < box.left - SLACK ||
    event.clientX > box.right + SLACK ||
    event.clientY < box.top - SLACK ||
    event.clientY > box.bottom + SLACK
  )
    cancelHold();
}

export const holding = (): boolean => hold !== null;

/**
 * Starts the one hold of the page on the button with that id. `alone`: nobody's finger is on it, and it lasts until it is
 * over or taken back.
 */
export function startHold(id: string, seconds: number, act: () => void, alone = false): void {
  cancelHold();
  const ms = seconds * 1000;
  const timer = setTimeout(() => {
    cancelHold();
    board.haptic?.([18, 60, 18]);
    act();
  }, ms);
  hold = { id, from: performance.now(), ms, timer, frame: 0 };
  held()?.classList.add('is-held');
  fill();
  if (alone) return;
  for (const name of ENDS) window.addEventListener(name, cancelHold, true);
  window.addEventListener('pointermove', strayed, true);
}
