// Reminders: laid from the account as it is, on the device where one speaks for the page, and else said by the page when
// their moment comes. A page can't speak once it is closed, and it may sleep with the computer.
import { tabOfNotice } from '../../lib/notice-tab.ts';
import { board } from '../base/board.ts';
import { dayAt, dayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { scheduleChallengeNudges } from '../challenges/nudges.ts';
import { dev, setDev } from '../core/device.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { sessionElsewhere } from '../frame/busy.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { leaveReminders } from '../places/leave.ts';
import { ensureNear } from '../places/near.ts';
import { minutesLeft } from '../session/clock.ts';
import { backReminder } from '../session/edge.ts';
import { asRunning, live } from '../session/shared.ts';
import { scheduleRemindLater } from '../tasks/later-notes.ts';
import { calmOn } from '../wellbeing/calm.ts';
import { wbLogSnap } from '../wellbeing/log.ts';
import { scheduleMeds } from '../wellbeing/med-notes.ts';
import { scheduleCare } from '../wellbeing/move.ts';
import { goodNightTill, lookedIn, sleepsTill } from './asleep.ts';
import { dayMoments } from './day.ts';
import { type DeviceLine, deviceSpeaks, layOnDevice, onDevice, setAlarms } from './device.ts';
import { type Moment, type Notice, ON_TIME_MS, toSay } from './due.ts';
import { fixedItems, type ReminderItem, routineItems, stillDue, taskItems } from './items.ts';
import { warnedOf } from './pings.ts';
import { type RemindKind, remindLeads } from './prefs.ts';
import { cannotWait, planItem, pushPlanSet } from './push-plan.ts';
import { ringAlarm } from './ring.ts';
import { noteSaid, nothingSaid, wasSaid } from './said.ts';
import { canNotify, inOneLine, note, notifKnown, quietAt } from './show.ts';
import { pushPlanOn } from './subscribe.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
/** A page that stays open lays again every hour, so what lies further ahead can wait. */
const AHEAD_MS = 20 * HOUR;
/** What is told with the page closed is there also when nobody opens Tolvek tomorrow. */
const CLOSED_AHEAD_MS = 48 * HOUR;
/** A session without an end is taken to last so long. */
const OPEN_MS = 4 * HOUR;
const LAY_AGAIN_MS = HOUR;
/** A moment that has just passed when the page opens still counts. */
const JUST_MS = 30_000;
/** A burst of changes lays once. */
const SOON_MS = 600;
/** What has begun is worth a late word for this long. A routine can be done at any time of its morning. */
const WORTH_MS: Record<ReminderItem['kind'], number> = {
  fixed: 10 * MIN,
  task: 15 * MIN,
  due: 15 * MIN,
  routine: 2 * HOUR,
};

/** What a reminder says, so many minutes before the start. */
function remindBody({ kind, time, agreed }: ReminderItem, lead: number): string {
  if (kind === 'routine')
    return lead > 0 ? t('v2.remind.routineIn', { wait: fmtHm(lead) }) : t('v2.notify.routine');
  if (kind === 'due' && lead === 15) return t(agreed ? 'v2.buddy.inFifteenAgreed' : 'v2.buddy.inFifteen');
  return lead > 0 ? t('v2.remind.in', { time, wait: fmtHm(lead) }) : t('v2.remind.now', { time });
}

function momentOf(item: ReminderItem, lead: number): Moment {
  const at = item.at - lead * MIN;
  return {
    key: item.key,
    at,
    until: item.at + WORTH_MS[item.kind],
    title: item.name,
    body: (now) => remindBody(item, Math.max(0, Math.round((item.at - now) / MIN))),
    tag: `${item.key}|${lead}`,
    ...(lead > 0 && { holds: item.at }),
    // What a session has warned of needs no late word after it.
    due: () => stillDue(item) && !(Date.now() - at > ON_TIME_MS && warnedOf(item.at)),
    ...(item.style !== 'note' && { rings: item }),
  };
}

const laid = new Map<string, Moment[]>();
let laidAt = 0;

/**
 * Up to when everything was said. What waits for the end of a session stays behind it; an alarm that somebody set rings
 * in a session, too.
 */
const heard = { notes: 0, rings: 0 };
type Voice = keyof typeof heard;

/** When the session on another device ends. That one may have no power left to say so. */
function liveUntil(): Instant {
  if (!live || live.paused || !sessionElsewhere()) return 0;
  const { startTs, clockMs = 0, pausedMs, openEnded, plannedSec } = asRunning(live);
  return startTs - clockMs + pausedMs + (openEnded ? OPEN_MS : plannedSec * 1000);
}

/** Until when somebody rests, or has said that it is too much. */
function restsUntil(): Instant {
  const { activeBreak: rest } = S;
  return Math.max(rest && !rest.ended ? rest.endTs : 0, calmOn() ? (dev().calm?.until ?? 0) : 0);
}

/** Until when the page holds notices back: the device then says none either. */
const heldUntil = (now: Instant): Instant =>
  Math.max(
    restsUntil(),
    sess && !sess.paused ? now + (sess.openEnded ? OPEN_MS : minutesLeft() * MIN) : 0,
    liveUntil(),
  );

/** What the device was to say and didn't. The page has passed over it. */
const sayInstead = (group: string, since: Instant): void => {
  const now = Date.now();
  const passed = (laid.get(group) ?? []).filter(
    (m) => m.at > since && m.at <= heard[m.rings || m.anyway ? 'rings' : 'notes'] && m.due(),
  );
  for (const notice of toSay(passed, now)) say(notice);
};

/** The server knows of sessions itself. What a day holds it tells by itself. */
function planOnServer(group: string, moments: readonly Moment[]): void {
  if (group === 'day') return;
  const until = restsUntil();
  pushPlanSet(
    group,
    moments.filter((m) => m.at > until || cannotWait(group, m)).map((m) => planItem(group, m)),
  );
}

function layOutside(group: string, moments: readonly Moment[]): void {
  const until = heldUntil(Date.now());
  const lines = moments
    .filter((m) => m.rings || m.anyway || m.at > until)
    .map((m): DeviceLine => ({ ...m, body: m.body(m.at) }));
  layOnDevice(group, lines, (since) => sayInstead(group, since));
  setAlarms(lines, remindAll);
}

/** What waits for somebody who sleeps. What has its hour doesn't, nor when to leave for it. */
const CAN_WAIT = ['day', 'routine', 'care', 'later', 'challenge'];

/** A dose has its hour. For whom hours change it belongs to their morning, whenever that is. */
const upBefore = (group: string, at: Instant): Instant | null =>
  CAN_WAIT.includes(group) ? sleepsTill(at) : group === 'med' ? goodNightTill(at) : null;

/** What would wake somebody is said once they are up, if it is still worth a word then. */
function asleepLater(group: string, m: Moment): Moment[] {
  const up = upBefore(group, m.at);
  if (up === null) return [m];
  const { holds: _, ...late } = m;
  return up < m.until ? [{ ...late, at: up }] : [];
}

/** Replaces all that a group had laid. With notices off nothing is laid. */
function layGroup(group: string, moments: readonly Moment[]): void {
  const horizon = Date.now() + (deviceSpeaks() || pushPlanOn() ? CLOSED_AHEAD_MS : AHEAD_MS);
  const wanted = (m: Moment) => m.at > heard.notes && m.at <= horizon && (m.anyway || !quietAt(m.at));
  const list = canNotify() ? moments.flatMap((m) => asleepLater(group, m)).filter(wanted) : [];
  laid.set(group, list);
  if (deviceSpeaks()) layOutside(group, list);
  else planOnServer(group, list);
}

function layKind(kind: RemindKind, items: () => ReminderItem[]): void {
  const leads = canNotify() ? remindLeads(kind) : [];
  layGroup(kind, leads.length ? items().flatMap((item) => leads.map((lead) => momentOf(item, lead))) : []);
}

interface OwnReminder {
  at: Instant;
  title: string;
  body: string;
  tag: string;
  /** The task it is about: once that is done, nothing is said. */
  taskId?: string;
  /** How long it is worth a late word; to the end of its day unless said. */
  until?: Instant;
  /** What it is about, where several say the same; its tag unless said. */
  key?: string;
  /** Said at any hour, in a session and in a calm period, too: what the body needs waits for nothing. */
  anyway?: boolean;
}

/** Lays a group whose moments another room has worked out. They are good for their day. */
export function remindDeliver(group: string, list: readonly OwnReminder[]): void {
  layGroup(
    group,
    list.map(({ at, title, body, tag, key = tag, taskId, until, anyway = false }) => ({
      key,
      at,
      until: until ?? dayAt(dayStr(at), 24).getTime(),
      anyway,
      title,
      body: () => body,
      tag,
      due: () => !taskId || stillDue({ kind: 'task', id: taskId }),
    })),
  );
}

/** When to leave, and when to come back, is told whatever the leads of other reminders are. */
const scheduleTimedNudges = (): void => remindDeliver('leave', [...leaveReminders(), ...backReminder()]);

export function layReminders(): void {
  // New work may lead to places that nobody asked about yet.
  quietly(() => void ensureNear());
  // What was laid on the device stays there until it has said whether it may speak.
  if (!notifKnown()) return;
  laidAt = Date.now();
  lookedIn(laidAt);
  quietly(() => layKind('timed', () => [...fixedItems(), ...taskItems()]));
  quietly(() => layKind('routine', routineItems));
  quietly(() => layGroup('day', dayMoments()));
  quietly(scheduleTimedNudges);
  quietly(scheduleRemindLater);
  quietly(scheduleMeds);
  quietly(scheduleCare);
  quietly(scheduleChallengeNudges);
  quietly(() => board.sendNextUp?.());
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

/** Somebody works, rests or has said that it is too much: only what belongs to that speaks. */
export const heldBack = (): boolean =>
  (!!sess && !sess.paused) ||
  (!!S.activeBreak && !S.activeBreak.ended) ||
  liveUntil() > Date.now() ||
  calmOn();

/** What has fallen due for a voice, once: another page of this browser may have said it already. */
function take(voice: Voice, now: Instant): Notice[] {
  const passed = (m: Moment, since: Instant) =>
    m.at > since &&
    m.at <= now &&
    !!(m.rings || m.anyway) === (voice === 'rings') &&
    (m.anyway || !quietAt(now));
  const since = Math.min(heard[voice], now);
  heard[voice] = now;
  const due = [...laid].flatMap(([group, moments]) =>
    moments.filter((m) => passed(m, since) && !wasSaid(m.tag, m.at) && !onDevice(group, { ...m, body: '' })),
  );
  if (!due.length) return [];
  const told = dev().noticesHeard ?? {};
  const elsewhere = told[voice] ?? 0;
  setDev({ noticesHeard: { ...told, [voice]: now } });
  // A clock that was set back must not silence the page.
  const left = elsewhere <= now ? due.filter((m) => m.at > elsewhere) : due;
  return toSay(
    left.filter((m) => m.due()),
    now,
  );
}

/** Where nothing else can show it. */
const READ_MS = 8000;

function say({ title, body, tag, tags, rings }: Notice): void {
  noteSaid(tags, { at: Date.now(), title, body, tag });
  if (rings) quietly(() => ringAlarm(rings, title, body));
  if (!note(title, body, tag, { tab: tabOfNotice(tag) }, { stays: !!rings }))
    toast(inOneLine(title, body), READ_MS);
}

/** Whether there is nothing to say any more of what a tag stands for here. */
export const isOver = (tag: string): boolean =>
  [...laid.values()].some((moments) => moments.some((m) => m.tag === tag && !m.due()));

/** Everything before this moment counts as said. */
export function startReminders(now: Instant): void {
  heard.notes = heard.rings = now - JUST_MS;
  nothingSaid();
  remindAll();
}

export function sayReminders(now: Instant): void {
  if (now - laidAt >= LAY_AGAIN_MS || now < laidAt) layReminders();
  if (!canNotify()) {
    heard.notes = heard.rings = now;
    return;
  }
  // What falls into the quiet hours is not said after them either.
  if (quietAt(now)) heard.notes = now;
  const said = [...take('rings', now), ...(heldBack() ? [] : take('notes', now))];
  for (const notice of said) say(notice);
  // Work that has come back stands on Now.
  if (said.length) requestRender();
}
