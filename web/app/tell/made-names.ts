// What a message made, as its reply names it: with the day and time that were understood, so that a misreading shows at once.
import type { Intent, Plan } from '../../../server/engine/types.ts';
import { hhmmToMin } from '../base/clock.ts';
import { fmtHm } from '../base/lengths.ts';
import { nameList, t, weekdayName } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { wholeName } from '../tasks/piece-names.ts';
import { dayWord } from '../tasks/when.ts';
import { clockWords } from './when-words.ts';

function whenOf(task: TaskRecord, pieces: number): string {
  const min = hhmmToMin(task.at);
  const once = pieces === 1 || task.kind === 'event';
  const day = task.day && once ? dayWord(task.day) : '';
  if (min !== null && once) return `${day} ${clockWords(min)}`.trim();
  // "Some time in January" has a first day too, and its last is the one that counts.
  if (day && !(task.deadline && task.deadline !== task.day)) return day;
  if (!task.deadline) return '';
  const by = hhmmToMin(task.dueAt?.split('T')[1]);
  const hour = by === null ? '' : ` ${clockWords(by)}`;
  return t('v2.message.due', { day: `${dayWord(task.deadline)}${hour}` });
}

/** What stands in the week, once for all its days: "Work (Mon, Tue and Fri 09:00)". */
export function fixedNames(entries: Plan['timetable']): string[] {
  const things = new Map<string, Map<string, Set<string>>>();
  for (const { name, kind, start, date, day } of entries) {
    const times = things.get(name) ?? new Map<string, Set<string>>();
    things.set(name, times);
    if (kind === 'protected') continue;
    const own = entries.filter((entry) => entry.name === name);
    // A run of dates is told by how many there are, and by its weekday where that is always the same.
    const on =
      date && own.length === 1
        ? dayWord(date)
        : own.every((entry) => !date || entry.day === day) && weekdayName(day, 'short');
    const days = times.get(start) ?? new Set<string>();
    times.set(start, on ? days.add(on) : days);
  }
  return [...things].map(([name, times]) => {
    const when = [...times].map(([start, days]) =>
      `${nameList([...days])} ${clockWords(hhmmToMin(start) ?? 0)}`.trim(),
    );
    return when.length ? `${name} (${when.join(', ')})` : name;
  });
}

const ITEMS_SHOWN = 6;

/** What is on a list, unless its name says so: "Buy milk" needs no more words, "Shopping" does. */
function itemsOf({ name, items = [] }: TaskRecord): string {
  const said = name.toLowerCase();
  const unsaid = items.map((item) => item.name).filter((item) => !said.includes(item.toLowerCase()));
  const more = unsaid.length - ITEMS_SHOWN;
  const shown = unsaid.slice(0, ITEMS_SHOWN);
  return nameList(more > 0 ? [...shown, t('v2.message.andMore', { count: more })] : shown);
}

/** "Shopping (Friday: milk and eggs)". */
export function withWhat(name: string, task: TaskRecord | undefined, when = ''): string {
  const what = [when, task ? itemsOf(task) : ''].filter(Boolean).join(': ');
  return what ? `${name} (${what})` : name;
}

/** "every day 8:00", "every Sunday", "3 times a week"; nothing for a rhythm that has no such short words. */
export function oftenOf({ recurrence, requirement, at }: Intent): string {
  const { freq, interval = 1, days = [], nth, monthDay, except } = recurrence ?? {};
  if (interval > 1 || nth || monthDay || except?.length) return '';
  const { period: of = 'day', occurrencesPerPeriod: count = 1, unit, maxPerPeriod: most } = requirement ?? {};
  const period = t(`v2.period.${of}`);
  if (most) return t('v2.commit.ceiling', { amount: unit === 'minutes' ? fmtHm(most) : most, period });
  const time = hhmmToMin(at);
  const often = () => {
    if (days.length)
      return t('v2.commit.everyNamed', { days: nameList(days.map((d) => weekdayName(d, 'long'))) });
    // Twenty pages a day are read in one go.
    if (count > 1 && (!unit || unit === 'occurrences')) return t('v2.commit.timesPer', { count, period });
    if (freq === 'weekdays') return t('v2.commit.everyWeekday');
    return freq === 'daily' ? t('v2.commit.everyDay') : '';
  };
  return [often(), time !== null && clockWords(time)].filter(Boolean).join(' ');
}

/** One thing may be several tasks: "Essay (1 of 4)", or "Exam: core concepts" and what else prepares for it. */
function thingOf({ name, goalId }: TaskRecord): string {
  const exam = goalId ? S.goals.find((goal) => goal.id === goalId && goal.kind === 'event_prep') : undefined;
  return exam?.name ?? wholeName(name);
}

/** Each thing once, however many sittings it is. */
export function madeNames(tasks: readonly TaskRecord[], intent: Intent): string[] {
  const things = new Map<string, TaskRecord[]>();
  for (const task of tasks) {
    const name = thingOf(task);
    things.set(name, [...(things.get(name) ?? []), task]);
  }
  return [...things].map(([name, [first, ...more]]) => {
    // What is done before or after each class has no hours of its own to say.
    const when =
      !first || first.followOf ? '' : intent.recurrence ? oftenOf(intent) : whenOf(first, more.length + 1);
    return withWhat(name, first, when);
  });
}
