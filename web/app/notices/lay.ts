// Reminders: their moments are worked out, the one rule is asked, and what passes is handed to the device, or to the page's
// own clock and to the server, which speaks for a browser whose pages are closed.
import { tabOfNotice } from '../../lib/notice-tab.ts';
import { DOWN_MS, type Hearing, isTold, ON_TIME_MS, type Reminder, tagText } from '../../lib/told.ts';
import { board } from '../base/board.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { scheduleChallengeNudges } from '../challenges/nudges.ts';
import { desktopApp } from '../core/host.ts';
import type { Instant } from '../core/plain.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { leaveReminders } from '../places/leave.ts';
import { ensureNear } from '../places/near.ts';
import { scheduleRemindLater } from '../tasks/later-notes.ts';
import { scheduleCare, scheduleMeds } from '../wellbeing/care-notes.ts';
import { wbLogSnap } from '../wellbeing/log.ts';
import { dayMoments, scheduleGoalNudge } from './day.ts';
import { deviceSpeaks, nativeAlarm, nativeSchedule, onDevice } from './device.ts';
import { fixedItems, type ReminderItem, routineItems, stillDue, taskItems } from './items.ts';
import { type RemindKind, remindPrefs } from './prefs.ts';
import { planItem, pushPlanSet } from './push-plan.ts';
import { ringAlarm } from './ring.ts';
import { canNotify, inOneLine, note, noteTold, notifKnown, quietAt, wasTold } from './show.ts';

export interface Moment extends Reminder {
  title: string;
  body: string;
  /** What rings, of one that does. */
  rings?: ReminderItem;
}

const MIN = 60_000;
const HOUR = 60 * MIN;
/** What is told with the page closed is there also when nobody opens Tolvek tomorrow. */
const AHEAD_MS = 48 * HOUR;
const LAY_AGAIN_MS = HOUR;
/** A moment that has just passed when the page opens still counts. */
const JUST_MS = 30_000;
/** A burst of changes lays once. */
const SOON_MS = 600;

/** What a reminder says, so many minutes before the start. */
function remindBody({ kind, time, agreed }: ReminderItem, lead: number): string {
  if (kind === 'routine')
    return lead > 0 ? t('v2.remind.routineIn', { wait: fmtHm(lead) }) : t('v2.notify.routine');
  if (kind === 'due' && lead === 15) return t(agreed ? 'v2.buddy.inFifteenAgreed' : 'v2.buddy.inFifteen');
  return lead > 0 ? t('v2.remind.in', { time, wait: fmtHm(lead) }) : t('v2.remind.now', { time });
}

const momentOf = (item: ReminderItem, lead: number): Moment => ({
  at: item.at - lead * MIN,
  title: item.name,
  body: remindBody(item, lead),
  tag: `${item.key}|${lead}`,
  ...(item.style !== 'note' && { rings: item }),
});

const laid = new Map<string, Moment[]>();
let laidAt: Instant = 0;
/** Up to when the page has looked at its clock. */
let looked: Instant = 0;

const hearing = (): Hearing => ({ on: canNotify(), quietAt, stillDue });

/** Replaces all that a group had laid. Doses have days of their own. */
export function remindDeliver(group: string, moments: readonly Moment[]): void {
  const now = Date.now();
  const who = hearing();
  const list = moments
    .filter((m) => group === 'med' || m.at <= now + AHEAD_MS)
    .map((m) => ({ ...m, tag: tagText(m.tag) }))
    .filter((m) => isTold(m, now, ON_TIME_MS, who));
  laid.set(group, list);
  if (deviceSpeaks()) {
    // What it refuses, be it later, the page says.
    nativeSchedule(group, list, (since) => {
      looked = Math.min(looked, since);
    });
    nativeAlarm(list, remindAll);
  } else if (group !== 'day')
    pushPlanSet(
      group,
      list.map((m) => planItem(group, m)),
    );
}

function scheduleGroup(kind: RemindKind, items: readonly ReminderItem[]): void {
  const { leads } = remindPrefs(kind);
  remindDeliver(
    kind,
    items.flatMap((item) => leads.map((lead) => momentOf(item, lead))),
  );
}

const scheduleTimedReminders = (): void => scheduleGroup('timed', [...fixedItems(), ...taskItems()]);
/** When reminded routines come round, whether or not a reminder comes before them. */
let routineTimes: Instant[] = [];
function scheduleRoutineReminders(): void {
  const items = routineItems();
  routineTimes = items.map(({ at }) => at);
  scheduleGroup('routine', items);
}
const scheduleLeave = (): void => remindDeliver('leave', leaveReminders());
const scheduleDay = (): void => remindDeliver('day', dayMoments());

export function layReminders(): void {
  // New work may lead to places that nobody asked about yet.
  quietly(() => void ensureNear());
  // What was laid on the device stays there until it has said whether it may speak.
  if (!notifKnown()) return;
  laidAt = Date.now();
  for (const schedule of [
    scheduleTimedReminders,
    scheduleRoutineReminders,
    scheduleMeds,
    scheduleRemindLater,
    scheduleCare,
    scheduleLeave,
    scheduleDay,
    scheduleChallengeNudges,
    () => board.sendNextUp?.(),
  ])
    quietly(schedule);
}

let soon: ReturnType<typeof setTimeout> | undefined;

/** Lays what was asked for a moment ago: a page that is put away may not get to it. */
export function layNow(): void {
  if (soon === undefined) return;
  clearTimeout(soon);
  soon = undefined;
  layReminders();
  // Every change comes by here, and whoever leaves: by tomorrow nobody could tell what today held.
  quietly(wbLogSnap);
}

/** After every change of the account, and when the page is shown again. */
export function remindAll(): void {
  clearTimeout(soon);
  soon = setTimeout(layNow, SOON_MS);
}

/** Where nothing else can show it. */
const READ_MS = 8000;

function say({ title, body, tag, rings }: Moment): void {
  noteTold(tag);
  if (rings) quietly(() => ringAlarm(rings, title, body));
  if (!note(title, body, tag, { tab: tabOfNotice(tag) }, { stays: !!rings }))
    toast(inOneLine(title, body), READ_MS);
}

/** Everything before `since` counts as said. */
export function startReminders(since: Instant): void {
  looked = since - JUST_MS;
  remindAll();
}

/** Whether the device tells of it. The desktop program passes over what it was down or asleep for much longer than. */
function deviceTells(group: string, m: Moment, woke: Instant): boolean {
  if (!onDevice(group, m) || (desktopApp() && woke - m.at > DOWN_MS)) return false;
  // It may be started anew, and must not say it again.
  if (desktopApp()) noteTold(m.tag);
  return true;
}

/** `woke`: when the computer last did. */
export function sayReminders(now: Instant, woke: Instant = 0): void {
  if (now - laidAt >= LAY_AGAIN_MS || now < laidAt) layReminders();
  const since = Math.min(looked, now);
  looked = now;
  const who = hearing();
  const due = [...laid].flatMap(([group, moments]) =>
    moments.filter((m) => {
      if (m.at <= since || m.at > now) return false;
      return !wasTold(m.tag, m.at) && !deviceTells(group, m, woke) && isTold(m, now, ON_TIME_MS, who);
    }),
  );
  if (routineTimes.some((at) => at > since && at <= now)) scheduleGoalNudge(now);
  for (const moment of due) say(moment);
  // Work that has come back stands on Now.
  if (due.length) requestRender();
}
