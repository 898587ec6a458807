// A session or a break covers everything else: its screen is drawn again when a dose falls due, or nobody is asked about
// it any more.
import { paintBreak } from '../breaks/screen.ts';
import { sayAloud } from '../frame/toast.ts';
import { renderSession } from '../session/screen.ts';
import { medDue } from './doses.ts';

const LOOK_MS = 10_000;
let looked = 0;

/** Called at every beat of either, looked up now and then. */
export function lookForDose(): void {
  const screen = document.querySelector(':is(#sessroot, #brkroot):not([data-closing])');
  if (!screen || Math.abs(Date.now() - looked) < LOOK_MS) return;
  looked = Date.now();
  const card = () => screen.querySelector<HTMLElement>('[data-wb]');
  const due = !!medDue();
  if (due === !!card()) return;
  if (screen.id === 'sessroot') renderSession();
  else paintBreak();
  if (due) sayAloud(card()?.ariaLabel ?? '');
}
