// The notice that work put aside is back.
import { board } from '../base/board.ts';
import { dayAt } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { laterOpen, remindDayOf } from './later-card.ts';

const HOUR_MS = 3_600_000;
const AHEAD_MS = 48 * HOUR_MS;

/** Lays the whole group anew. */
export function scheduleRemindLater(): void {
  const on = board.notifState?.() === 'on';
  const until = Date.now() + AHEAD_MS;
  const all = (on ? laterOpen() : [])
    .map((task) => {
      const day = remindDayOf(task);
      return {
        taskId: task.id,
        tag: `later|${task.id}|${day}`,
        at: dayAt(day, S.nudge?.hour ?? 9).getTime(),
        title: task.name,
        body: t('v2.remindLater.noteBody'),
      };
    })
    .filter(({ at }) => at <= until);
  // The page knows what it has said, and may owe what fell due during a session.
  board.remindDeliver?.('later', all);
}
