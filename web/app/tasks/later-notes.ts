// The notice that work put aside is back: laid on the device, or handed to the server for when no page is open.
import { board } from '../base/board.ts';
import { dayAt } from '../base/days.ts';
import { t } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import { noteId } from '../core/ids.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { laterOpen, remindDayOf } from './later.ts';

const HOUR_MS = 3_600_000;
const AHEAD_MS = 48 * HOUR_MS;
/** In a page. What is further away is the server's, or a later page's. */
const TIMER_MS = 36 * HOUR_MS;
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

const notices = (): (Notice & { at: number })[] => {
  const now = Date.now();
  return laterOpen()
    .map((task) => {
      const day = remindDayOf(task);
      return {
        id: noteId(`later|${task.id}|${day}`),
        at: dayAt(day, S.nudge?.hour ?? 9).getTime(),
        title: task.name,
        body: t('v2.remindLater.noteBody'),
      };
    })
    .filter(({ at }) => at >= now - LATE_MS && at <= now + AHEAD_MS);
};

/** A refusal that comes at once throws; one that comes later changes nothing any more. */
const ask = (call: () => Promise<unknown>): boolean =>
  quietly(() => {
    Promise.resolve(call()).catch((error) => console.debug(error));
    return true;
  }) ?? false;

let laterTimers: ReturnType<typeof setTimeout>[] = [];

/** Lays the whole group anew: what was laid before is taken back first. */
export function scheduleRemindLater(): void {
  laterTimers.forEach(clearTimeout);
  laterTimers = [];
  const plugin = board.plug?.('LocalNotifications') as NoticePlugin | null | undefined;
  const laid = dev().laterIds ?? [];
  if (plugin && laid.length) ask(() => plugin.cancel({ notifications: laid.map((id) => ({ id })) }));
  if (board.notifState?.() !== 'on') {
    if (laid.length) setDev({ laterIds: [] });
    board.pushPlanSet?.('later', []);
    return;
  }
  const list = notices();
  if (plugin) {
    const notifications = list.map(({ at, ...notice }) => ({
      ...notice,
      schedule: { at: new Date(at), allowWhileIdle: true as const },
    }));
    if (!list.length || ask(() => plugin.schedule({ notifications }))) {
      setDev({ laterIds: list.map((x) => x.id) });
    }
    return;
  }
  const plan = list.map(({ id, ...notice }) => ({ ...notice, tag: `later|${id}` }));
  board.pushPlanSet?.('later', plan);
  for (const { at, title, body, tag } of plan) {
    const wait = at - Date.now();
    if (wait >= TIMER_MS) continue;
    const show = () => {
      board.note?.(title, body, tag, { tab: 'now' });
      render();
    };
    laterTimers.push(setTimeout(show, Math.max(0, wait)));
  }
}
