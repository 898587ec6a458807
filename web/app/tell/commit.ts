// What the engine planned for one reading, written into the account, and what there is to say about it.
import type { FollowRule, Intent, Plan, Relation, TaskOut } from '../../../server/engine/types.ts';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { plural, type TextKey, t, uiLocale } from '../base/words.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import type { GoalRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { isBucket, type TaskRecord } from '../core/task.ts';
import { intentCtx } from '../tasks/planning.ts';

/** Coins that an hour of a goal's work is worth. */
const GOAL_RATE = 14;
const LEAST_POT = 20;

/** The coins that wait in a goal of so many minutes. */
export const potFor = (minutes: number): number =>
  Math.max(LEAST_POT, Math.round((minutes / 60) * GOAL_RATE));

const minutesOf = (task: TaskOut): number => task.blockMin || (task.sessionsTotal || 1) * (task.len || 50);

/** A reminder to leave for something, or for the way back. */
export function travelName(task: Pick<TaskRecord, 'travelTo' | 'travelOf' | 'back' | 'arriveOnly'>): string {
  const place = (task.travelTo || task.travelOf || '').trim();
  const key = task.back ? 'back' : task.arriveOnly ? 'beThere' : 'leaveFor';
  return t(`v2.travel.${key}`, { place });
}

const isSame = (x: TimetableEntry, entry: TimetableEntry): boolean =>
  x.name === entry.name &&
  x.start === entry.start &&
  (entry.date ? x.date === entry.date : !x.date && x.day === entry.day);

/** Reminders to leave and entries of the week. What stands there already is not added twice. */
export function commitCalendar(planned: Plan): void {
  for (const task of planned.tasks) {
    if (task.kind !== 'travel' || S.tasks.some((x) => x.id === task.id)) continue;
    const record = { ...task, bucket: 'now' } as unknown as TaskRecord;
    S.tasks.push({ ...record, name: record.name || travelName(record) });
  }
  for (const entry of planned.timetable as unknown as TimetableEntry[])
    if (!S.timetable.some((x) => isSame(x, entry))) S.timetable.push(entry);
}

/** Parts that nobody named say how many there are. */
function nameParts({ name, milestones }: GoalRecord): void {
  const total = milestones.length;
  milestones.forEach((step, i) => {
    if (new RegExp(`^\\p{L}+ ${i + 1}$`, 'u').test(step.name ?? ''))
      step.name = total > 1 ? t('v2.goals.part', { n: i + 1, total }) : name;
  });
}

const ask = async <T>(question: string, ...args: unknown[]): Promise<T | null> =>
  ((await globalThis.TOLVEK_ENGINE?.value(`planner.${question}`, args)) ?? null) as T | null;

/** So far ahead the work around each occurrence is laid. */
const FOLLOW_AHEAD = 21;

/** A plan that was kept, with the number of follow-ups that hang off it. */
type Kept = Plan & { hung?: number };

/**
 * "Read the paper, the day before each one": hangs such work off each occurrence of what was planned, and lays what the
 * coming weeks ask for. Gives the number of tasks, at least 1 once it hangs; 0 when there is nothing to hang it off.
 */
export async function commitFollow(planned: Kept | null, rel: Relation, it: Intent): Promise<number> {
  if (!planned) return 0;
  const rule = await ask<FollowRule>('followRule', rel, it, planned.hung ?? 0);
  if (!rule) return 0;
  const today = todayStr();
  const stretch = [today, addDayStr(today, FOLLOW_AHEAD), intentCtx()];
  const withRule = <T extends { follow?: unknown[] }>(x: T): T => ({
    ...x,
    follow: [...(x.follow ?? []), rule],
  });
  const entries = () =>
    S.timetable.filter((x) =>
      (planned.timetable as unknown as TimetableEntry[]).some(
        (entry) => x.id === entry.id || isSame(x, entry),
      ),
    );
  const goal = () => S.goals.find(({ id }) => id === planned.goal?.id);
  const week = entries();
  const runs = planned.intent.recurrence && goal();
  const events = planned.tasks.filter(({ kind }) => kind === 'event');
  if (!week.length && !runs && !events.length) return 0;
  const made = week.length
    ? await ask<TaskOut[]>('followFor', week.map(withRule), ...stretch)
    : runs
      ? await ask<TaskOut[]>('followGoal', withRule(runs), ...stretch)
      : await Promise.all(
          events.map(({ id, day, at }) =>
            ask<TaskOut>('followTask', id, day ?? today, at, null, rule, intentCtx()),
          ),
        );
  // Asked anew: the engine took its time.
  for (const hung of week.length ? entries() : runs ? [goal()] : [])
    if (hung) Object.assign(hung, withRule(hung));
  planned.hung = (planned.hung ?? 0) + 1;
  const fresh = (made ?? []).filter(
    (task) => !!task && !S.tasks.some(({ id }) => id === task.id),
  ) as TaskOut[];
  S.tasks.push(...(fresh as unknown as TaskRecord[]));
  planned.tasks.push(...fresh);
  save();
  return Math.max(1, fresh.length);
}

/** Plans a reading and keeps what comes of it; null when nothing does. */
export async function commitIntent(
  { follow = [], ...it }: Intent,
  { bucket }: { bucket?: string } = {},
): Promise<Plan | null> {
  const planned = await ask<Plan>('planned', it, intentCtx());
  if (!planned) return null;
  if (planned.goal) {
    const goal = planned.goal as unknown as GoalRecord;
    goal.origPlanned = planned.tasks.reduce((sum, task) => sum + minutesOf(task), 0);
    // Without an end there is nothing to reach: its sittings pay for themselves.
    const ends = goal.targetDate || goal.endDate;
    goal.pot = ends ? potFor(goal.origPlanned) : 0;
    if (bucket) goal.bucket = bucket;
    if (!it.steps) nameParts(goal);
    S.goals.push(goal);
  }
  for (const task of planned.tasks) {
    if (task.kind === 'travel') continue;
    const record = { ...task, ...(isBucket(bucket) && { bucket }) } as unknown as TaskRecord;
    S.tasks.push(record);
  }
  commitCalendar(planned);
  save();
  for (const { rel, intent } of follow) await commitFollow(planned, rel, intent);
  return planned;
}

/** Never a refusal, and nothing is planned smaller for it. */
export function capacityNote(cap: Plan['capacity'] | undefined): string {
  if (!cap) return '';
  if (cap.unknown) return t('v2.commit.unknownCost');
  if (!cap.conflict) return '';
  const total = fmtHm(cap.wouldBeMin ?? cap.requiredPerWeekMin);
  const have = fmtHm(cap.sustainablePerWeekMin);
  return `${t('v2.commit.conflict2', { total, have })} ${t('v2.commit.conflictAsk2')}`;
}

/** The planner's notes that are worth a person's time. */
const PLAN_NOTES: Readonly<Record<string, TextKey>> = {
  moreThanTheDaysHold: 'v2.commit.moreThanDays',
  cappedAtMaxOccurrences: 'v2.commit.tooManyPieces',
  eventAndPrepAreSeparate: 'v2.commit.eventAndPrep',
};

export function planNotes({ notes, conflicts }: Plan): string {
  const said = notes.flatMap(({ code }) => {
    const key = Object.hasOwn(PLAN_NOTES, code) ? PLAN_NOTES[code] : undefined;
    return key ? [t(key as 'v2.commit.moreThanDays')] : [];
  });
  const days = conflicts.filter(({ code }) => code === 'dayOverloaded').length;
  if (days) said.push(days > 1 ? t('v2.commit.daysOver', { days }) : t('v2.commit.dayOver'));
  return said.join(' ');
}

const shortDate = (day: string): string =>
  dayAt(day, 12).toLocaleDateString(uiLocale(), { day: 'numeric', month: 'short', year: 'numeric' });

function weekNote(entries: Plan['timetable']): string {
  if (!entries.length) return '';
  const dates = entries.flatMap((entry) => (entry.date ? [entry.date] : [])).sort();
  const last = dates.at(-1);
  if (entries.every((entry) => entry.kind === 'protected'))
    return last ? plural('v2.calAdd.free', dates.length) : t('v2.calAdd.freeWeekly');
  if (last) return plural('v2.calAdd.dated', dates.length, { date: shortDate(last) });
  return t('v2.calAdd.weekly');
}

export function calendarNote({ tasks, timetable, intent }: Plan): string {
  const events = tasks.filter((task) => task.kind === 'event').length;
  const leaves = tasks.some((task) => task.kind === 'travel' && !task.back);
  const { travel } = intent;
  return [
    events > 1 && plural('v2.calAdd.events', events),
    weekNote(timetable),
    leaves && travel && t('v2.calAdd.travel', { time: fmtHm(travel.minutes + travel.buffer) }),
  ]
    .filter(Boolean)
    .join(' ');
}
