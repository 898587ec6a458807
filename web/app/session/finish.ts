// Out of a session.
import { keepSess, sess, setSess } from '../core/running.ts';
import { render } from '../frame/render.ts';
import { closeTakeover } from '../frame/sheets.ts';
import { stopTimer } from './clock.ts';

export function finishConfirm(): void {
  if (!sess) return;
  stopTimer();
  setSess(null);
  keepSess();
  closeTakeover('sessroot', render);
}
