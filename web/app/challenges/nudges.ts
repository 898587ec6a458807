// A word two hours before a challenge's day or week ends, while its task is still open.
import { board } from '../base/board.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { isOpen } from '../tasks/measures.ts';
import { dueAt } from './windows.ts';

const BEFORE_MS = 2 * 3_600_000;

export function scheduleChallengeNudges(): void {
  const list = S.tasks.flatMap((task) => {
    const due = task.chId && isOpen(task) ? dueAt(task) : null;
    if (due === null) return [];
    const title = task.chTitle;
    return {
      at: due - BEFORE_MS,
      title: task.name,
      body: title ? t('v2.notify.challengeDueFor', { title }) : t('v2.notify.challengeDue'),
      tag: `tolvek-ch-${task.id}`,
    };
  });
  board.remindDeliver?.('challenge', list);
}
