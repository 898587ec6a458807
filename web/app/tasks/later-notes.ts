// The notice that work put aside is back: laid on the device, or in this page, and handed to the server for when none is
// open.
import { board } from '../base/board.ts';
import { dayAt } from '../base/days.ts';
import { t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { noteId } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { laterOpen, remindDayOf } from './later.ts';

const HOUR_MS = 3_600_000;
const AHEAD_MS = 48 * HOUR_MS;
const LATE_MS = 30_000;

interface Notice {
  id: number;
  title: string;
  body: string;
}

interface NoticePlugin {
  schedule(what: {
    notifications: (Notice & { schedule: { at: Date; allowWhileIdle: true } })[];
  }): Promise<unknown>;
  cancel(what: { notifications: { id: number }[] }): Promise<unknown>;
}

const notices = (): (Notice & { at: number; taskId: string })[] => {
  const until = Date.now() + AHEAD_MS;
  return laterOpen()
    .map((task) => {
      const day = remindDayOf(task);
      return {
        taskId: task.id,
        id: noteId(`later|${task.id}|${day}`),
        at: dayAt(day, S.nudge?.hour ?? 9).getTime(),
        title: task.name,
        body: t('v2.remindLater.noteBody'),
      };
    })
    .filter(({ at }) => at <= until);
};

/** A refusal that comes at once throws; one that comes later changes nothing any more. */
const ask = (call: () => Promise<unknown>): boolean =>
  quietly(() => {
    Promise.resolve(call()).catch((error) => console.debug(error));
    return true;
  }) ?? false;

/** Lays the whole group anew: what was laid before is taken back first. */
export function scheduleRemindLater(): void {
  const plugin = board.plug?.('LocalNotifications') as NoticePlugin | null | undefined;
  const laid = dev().laterIds ?? [];
  if (plugin && laid.length) ask(() => plugin.cancel({ notifications: laid.map((id) => ({ id })) }));
  if (board.notifState?.() !== 'on') {
    if (laid.length) setDev({ laterIds: [] });
    board.remindDeliver?.('later', []);
    board.pushPlanSet?.('later', []);
    return;
  }
  const all = notices();
  const ahead = all.filter(({ at }) => at >= Date.now() - LATE_MS);
  if (plugin) {
    const notifications = ahead.map(({ id, title, body, at }) => ({
      id,
      title,
      body,
      schedule: { at: new Date(at), allowWhileIdle: true as const },
    }));
    if (!ahead.length || ask(() => plugin.schedule({ notifications }))) {
      setDev({ laterIds: ahead.map((x) => x.id) });
    }
    return;
  }
  const tagged = (list: typeof all) => list.map(({ id, ...notice }) => ({ ...notice, tag: `later|${id}` }));
  // The page knows what it has said, and may owe what fell due during a session.
  board.remindDeliver?.('later', tagged(all));
  board.pushPlanSet?.(
    'later',
    tagged(ahead).map(({ at, title, body, tag }) => ({ at, title, body, tag })),
  );
}
