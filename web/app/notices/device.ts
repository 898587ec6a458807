// What the device says itself, also with the page closed: notices laid on a phone or with the desktop program, and
// alarms in its clock. What it says, the page doesn't; what it refuses, be it later, the page says.
import type { DeviceNotice } from '../../lib/plugins.d.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { ask, can, desktopApp, inTime, plug } from '../core/host.ts';
import { noteId } from '../core/ids.ts';
import type { Instant } from '../core/plain.ts';
import type { ReminderItem } from './items.ts';

const HOUR = 3_600_000;
/** A clock's alarm has no day: it rings within the next one. */
const ALARM_AHEAD_MS = 23 * HOUR;

export interface DeviceLine {
  at: Instant;
  title: string;
  body: string;
  tag: string;
  rings?: ReminderItem;
}

/** The demonstration leaves alone what the person's own days have laid there. */
export const deviceSpeaks = (): boolean => !demoOn() && !!plug('LocalNotifications');

const idOf = (tag: string): number => noteId(`remind|${tag}`);
const idsOf = (group: string): number[] => dev().remindIds?.[group] ?? [];
const keepIds = (group: string, ids: number[]): void =>
  setDev({ remindIds: { ...dev().remindIds, [group]: ids } });

const alarmTag = ({ key }: ReminderItem, at: Instant): string => `${key}|${at}`;
const alarmSet = ({ rings, at }: DeviceLine): boolean =>
  !!rings && dev().alarmsSet?.[alarmTag(rings, at)] !== undefined;

/** Whether the device tells of it, or has told. */
export const onDevice = (group: string, line: DeviceLine): boolean =>
  alarmSet(line) || (deviceSpeaks() && idsOf(group).includes(idOf(line.tag)));

/** Reminders have a channel of their own on a phone, which the person can change there. Made once. */
let channel: Promise<string | undefined> | undefined;

async function remindChannel(): Promise<string | undefined> {
  const id = 'tolvek.remind';
  if (desktopApp() || !can('LocalNotifications', 'createChannel')) return undefined;
  const made = await inTime(
    ask('LocalNotifications', 'createChannel', {
      id,
      name: t('v2.remind.channel'),
      description: t('v2.remind.channelDesc'),
      importance: 4,
      visibility: 1,
      vibration: true,
      lights: true,
    }),
  );
  if (made !== null) return id;
  channel = undefined;
  return undefined;
}

/** What each group was laid as by this page. */
const laid = new Map<string, string>();

/**
 * Lays a group and takes back what was laid before. `refused` hears from when on the device has not spoken for it.
 */
export function nativeSchedule(
  group: string,
  lines: readonly DeviceLine[],
  refused?: (since: Instant) => void,
): void {
  if (!deviceSpeaks()) return;
  const now = Date.now();
  const before = idsOf(group);
  // An alarm that is set stands for its notice, unless both are wanted.
  const wanted = lines.filter((line) => line.rings?.style !== 'alarm' || !alarmSet(line));
  const ahead = wanted.filter(({ at }) => at > now);
  const told = JSON.stringify(ahead.map(({ at, title, body, tag }) => [at, title, body, tag]));
  const ids = ahead.map(({ tag }) => idOf(tag));
  // Another page of this device, or who left, may have taken back what this one laid.
  const stands = laid.get(group) === told && ids.every((id) => before.includes(id));
  if (stands || (!before.length && !ahead.length)) return;
  laid.set(group, told);
  const said = wanted
    .filter(({ at }) => at <= now)
    .map(({ tag }) => idOf(tag))
    .filter((id) => before.includes(id));
  keepIds(group, [...said, ...ids]);
  const gone = before.filter((id) => !ids.includes(id) && !said.includes(id));
  if (gone.length) void ask('LocalNotifications', 'cancel', { notifications: gone.map((id) => ({ id })) });
  if (ahead.length) void hand(group, ahead, told, now, refused);
}

async function hand(
  group: string,
  lines: readonly DeviceLine[],
  told: string,
  since: Instant,
  refused?: (since: Instant) => void,
): Promise<void> {
  channel ??= remindChannel();
  const channelId = await channel;
  if (laid.get(group) !== told) return;
  const notifications = lines.map(
    ({ at, title, body, tag }): DeviceNotice => ({
      id: idOf(tag),
      title,
      body,
      schedule: { at: new Date(at), allowWhileIdle: true },
      ...(channelId && { channelId }),
    }),
  );
  const answer = await inTime(ask('LocalNotifications', 'schedule', { notifications }));
  if (answer !== null || laid.get(group) !== told) return;
  // The next time it is tried again.
  laid.delete(group);
  keepIds(group, []);
  refused?.(since);
}

/** Alarms that this page has asked for. A clock that refused one is not asked again. */
const asked = new Set<string>();

/**
 * Sets the alarms that the device's clock takes by now. Each once: nobody can take one back. Until one is set its notice
 * is laid, so nothing is lost with a clock that refuses late. `set` hears of each that is.
 */
export function nativeAlarm(lines: readonly DeviceLine[], set: () => void): void {
  if (!can('TolvekFocus', 'setAlarm')) return;
  const now = Date.now();
  for (const line of lines) {
    const { rings, at } = line;
    if (!rings || at <= now || at - now > ALARM_AHEAD_MS || alarmSet(line)) continue;
    const tag = alarmTag(rings, at);
    if (asked.has(tag)) continue;
    asked.add(tag);
    const { hour, minute } = globalThis.TOLVEK_CLOCK.deviceTime(at);
    const alarm = { hour, minutes: minute, message: rings.name.slice(0, 80) };
    void ask('TolvekFocus', 'setAlarm', alarm).then((answer) => {
      if (answer === null) return;
      const known = Object.entries(dev().alarmsSet ?? {}).filter(([, when]) => when > Date.now() - HOUR);
      setDev({ alarmsSet: { ...Object.fromEntries(known), [tag]: at } });
      set();
    });
  }
}
