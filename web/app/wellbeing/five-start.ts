// A session that begins with five minutes, and says when they are over.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { persistSess, sess } from '../core/running.ts';
import { renderSession } from '../session/screen.ts';
import { beginNow } from '../session/start.ts';
import { nextTask } from '../tasks/queue.ts';
import { stepsTurnOn } from '../tasks/steps.ts';
import { openTaskActions } from '../tasks/task-sheet.ts';

const FIVE_MS = 5 * 60_000;

let fiveTimer: ReturnType<typeof setTimeout> | undefined;

/** An ordinary session. After five minutes its screen offers to stop there. */
export function startFive(): void {
  const task = nextTask();
  const before = sess;
  if (!task) return;
  beginNow();
  const begun = sess;
  if (!begun || begun === before || begun.taskId !== task.id) return;
  begun.five = Date.now() + FIVE_MS;
  persistSess();
  board.track?.('five_minute_start');
  clearTimeout(fiveTimer);
  fiveTimer = setTimeout(() => {
    if (sess === begun && !sess.min) renderSession();
  }, FIVE_MS + 500);
}

/** The task's sheet, with the first step to be written. */
export function stepsFromNow(id: string): void {
  openTaskActions(id);
  stepsTurnOn(id);
}

export const fiveNoteHTML = (): Markup =>
  sess?.five && sess.five <= Date.now() && !sess.paused
    ? html`<div class="five"><p class="fnote" role="status">${esc(t('v2.wb.fiveDone'))}</p><button type="button" class="btn btn--secondary btn--small" ${press('continueLater')}>${esc(t('v2.wb.fiveStop'))}</button></div>`
    : NONE;
