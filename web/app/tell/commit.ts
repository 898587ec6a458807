// What the engine planned for one reading, written into the account, and what there is to say about it.
import type { Intent, Plan, TaskOut } from '../../../server/engine/types.ts';
import { dayAt } from '../base/days.ts';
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

/** Reminders to leave and entries of the week. What stands there already is not added twice. */
export function commitCalendar(planned: Plan): void {
  for (const task of planned.tasks) {
    if (task.kind !== 'travel' || S.tasks.some((x) => x.id === task.id)) continue;
    const record = { ...task, bucket: 'now' } as unknown as TaskRecord;
    S.tasks.push({ ...record, name: record.name || travelName(record) });
  }
  for (const entry of planned.timetable as unknown as TimetableEntry[]) {
    const same = (x: TimetableEntry) =>
      x.name === entry.name &&
      x.start === entry.start &&
      (entry.date ? x.date === entry.date : !x.date && x.day === entry.day);
    if (S.timetable.some(same)) continue;
    S.timetable.push(entry);
  }
}

/** Parts that nobody named say how many there are. */
function nameParts({ name, milestones }: GoalRecord): void {
  const total = milestones.length;
  milestones.forEach((step, i) => {
    if (new RegExp(`^\\p{L}+ ${i + 1}$`, 'u').test(step.name ?? ''))
      step.name = total > 1 ? t('v2.goals.part', { n: i + 1, total }) : name;
  });
}

/** Plans a reading and keeps what comes of it; null when nothing does. */
export async function commitIntent(it: Intent, { bucket }: { bucket?: string } = {}): Promise<Plan | null> {
  const planned = (await globalThis.TOLVEK_ENGINE?.value('planner.planned', [
    it,
    intentCtx(),
  ])) as Plan | null;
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

function weekNote(entries: Plan['timetable'], alone: boolean): string {
  if (!entries.length) return '';
  const dates = entries.flatMap((entry) => (entry.date ? [entry.date] : [])).sort();
  const last = dates.at(-1);
  if (entries.every((entry) => entry.kind === 'protected'))
    return last ? plural('v2.calAdd.free', dates.length) : t('v2.calAdd.freeWeekly');
  if (last) return plural('v2.calAdd.dated', dates.length, { date: shortDate(last) });
  return alone ? t('v2.calAdd.weekly') : '';
}

/** `alone`: nothing else was told, so that "it" can mean only this. */
export function calendarNote({ tasks, timetable, intent }: Plan, alone: boolean): string {
  const events = tasks.filter((task) => task.kind === 'event').length;
  const leaves = tasks.some((task) => task.kind === 'travel' && !task.back);
  const { travel } = intent;
  return [
    events > 1 && plural('v2.calAdd.events', events),
    weekNote(timetable, alone),
    leaves && travel && t('v2.calAdd.travel', { time: fmtHm(travel.minutes + travel.buffer) }),
  ]
    .filter(Boolean)
    .join(' ');
}
