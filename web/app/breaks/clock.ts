// The running break's clock. Reckoned from instants, so a page that slept shows the right time when it wakes. At zero
// it says so and waits: only the person ends a break.
import { board } from '../base/board.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { paint } from '../frame/paint.ts';
import { breakIdeasHTML } from './ideas.ts';
import { breakClock, paintBreak } from './screen.ts';

const BEAT_MS = 500;

let brk: ReturnType<typeof setInterval> | null = null;

export function stopBreakTimer(): void {
  if (brk) clearInterval(brk);
  brk = null;
}

function beat(): void {
  const b = S.activeBreak;
  if (!b) return;
  const time = breakClock(b);
  for (const id of ['brktimer', 'brkminitime']) {
    const el = document.getElementById(id);
    if (el && el.textContent !== time) el.textContent = time;
  }
  board.lookForDose?.();
  if (b.ended) return;
  const ideas = document.getElementById('brkideas');
  if (ideas) paint(ideas, breakIdeasHTML(b));
  if (Date.now() < b.endTs) return;
  b.ended = true;
  save();
  paintBreak();
  board.haptic?.([14, 60, 14]);
}

/** A break is on here. */
export const breakRuns = (): boolean => brk !== null;

export function armBreak(): void {
  stopBreakTimer();
  brk = setInterval(beat, BEAT_MS);
}
