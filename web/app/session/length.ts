// How long a sitting runs: what Start would give a task now, and the length the person prefers.
import { board } from '../base/board.ts';
import { minutesText } from '../base/lengths.ts';
import { type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { choiceField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { blockProgress, howLong, sittingMin, typedMinutes } from '../tasks/measures.ts';
import { fitMinutes, nextTask } from '../tasks/queue.ts';

/** The lengths to choose from, each with the short break that goes with it. */
const SHORT_BREAK: Record<number, number> = { 25: 5, 50: 10, 90: 20 };

/** A day's share of a longer piece of work is never cut into less than this. */
const SHARE_MIN = 10;

/** The minutes that Start runs for a task now: one sitting, or less where the engine knows what cuts it. */
export function sessionMinutes(task: TaskRecord): number {
  const share = blockProgress(task);
  const base = share
    ? Math.min(S.blockCfg.len || 50, Math.max(SHARE_MIN, share.left))
    : howLong(task).sitting;
  try {
    return Math.min(base, fitMinutes(task, base));
  } catch {
    return base;
  }
}

const prefer = (len: number): void => {
  S.prefLen = len;
  S.blockCfg = { ...S.blockCfg, len, shortBreak: SHORT_BREAK[len] as number };
};

/** The length that a session has when nothing else is said. */
export const lengthSettingsHTML = (): Markup =>
  choiceField(
    t('forms.defaultLength'),
    Object.keys(SHORT_BREAK).map((len) => [Number(len), minutesText(Number(len))] as const),
    S.prefLen,
    (len) => press('setDefaultLen', len),
    t('help.defaultLengthNote'),
  );

export function setDefaultLen(minutes: number): void {
  if (!guard()) return;
  const len = Object.hasOwn(SHORT_BREAK, minutes) ? minutes : 50;
  prefer(len);
  save();
  // What comes next takes it on, with as much work as before.
  setLen(len);
  render();
  board.reopenSettings?.();
}

/** Sets the length of the sitting that Start would begin, and the preferred one with it. */
export function setLen(minutes: number): void {
  const len = Number(minutes);
  if (!guard() || !Object.hasOwn(SHORT_BREAK, len)) return;
  const task = nextTask();
  if (!task) return;
  if (!task.blockMin) {
    const old = sittingMin(task);
    const before = task.sessionsLeft || 1;
    // The work is seeded once and never counted back from its sittings: 90, 50 and 90 again must not make it grow.
    task.remainMin ??= Math.max(old, typedMinutes(task));
    const left = Math.max(1, Math.ceil(task.remainMin / len));
    task.sessionsLeft = left;
    if (task.sessionsTotal) task.sessionsTotal = Math.max(left, task.sessionsTotal + left - before);
  }
  task.len = len;
  prefer(len);
  save();
  render();
}
