// The notice that work put aside is back.
import { board } from '../base/board.ts';
import { dayAt } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { laterOpen, remindDayOf } from './later-card.ts';

/** Lays the whole group anew. */
export function scheduleRemindLater(): void {
  const all = laterOpen().map((task) => {
    const day = remindDayOf(task);
    return {
      tag: `later|${task.id}|${day}`,
      at: dayAt(day, S.nudge?.hour ?? 9).getTime(),
      title: task.name,
      body: t('v2.remindLater.noteBody'),
    };
  });
  board.remindDeliver?.('later', all);
}
