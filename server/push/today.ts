// What somebody's day still holds, as their devices last told: for what is said when no page is there to say it.
import { asText } from '../../web/app/base/records.ts';
import { type Fields, listIn } from '../base/fields.ts';
import { shownBy } from '../base/local.ts';
import type { Words } from '../base/words.ts';
import { clockMinute, dayNumber } from '../engine/days.ts';
import { readItems, readMoment } from '../engine/rank/measures.ts';
import { queue } from '../engine/rank/queue.ts';
import type { Hearer } from './push.ts';

/**
 * The sentence names two due tasks at most, while `due` holds them all.
 */
const NAMES = 2;

export type Today = { open: Fields[]; minutes: number; due: string[]; next: string };

/**
 * Zero, negatives, NaN and whatever isn't a number become 0, so that `||` passes on to the next
 * fallback.
 */
const positive = (value: unknown): number => (typeof value === 'number' && value > 0 ? value : 0);

export function todayOf({ account, data }: Hearer, now: number): Today {
  const { day, minute } = shownBy(account, now);
  const usual = positive(data['prefLen']) || 50;
  // A missing status counts as queued and a missing bucket as now. A task snoozed until today is
  // open again, and so is one whose snooze gives no day.
  const open = listIn(data, 'tasks').filter(
    (task) =>
      (task['status'] ?? 'queued') === 'queued' &&
      !task['voyage'] &&
      (task['bucket'] ?? 'now') === 'now' &&
      (dayNumber(task['snoozeUntil']) ?? day) <= day,
  );
  // A task with a clock time counts one sitting, whatever else remains. Otherwise `remainMin`
  // wins, then the sessions left, at least one: `len` 25 with 3 sessions gives 75 minutes.
  const length = (task: Fields) => {
    const sitting = positive(task['len']) || usual;
    return task['at']
      ? sitting
      : positive(task['remainMin']) || Math.max(1, positive(task['sessionsLeft'])) * sitting;
  };
  const items = open.map((task) => {
    const at = clockMinute(task['at']);
    // Compared with null, since minute 0 is a time of day too.
    const timed = { timed: at !== null, timedAt: at, dueNow: at !== null && at <= minute };
    return { ...task, ...timed, size: length(task) };
  });
  const { ids, fits } = queue(
    readItems(items),
    readMoment({ nowMs: now, prefLen: usual }, account.zone ?? 'UTC'),
  );
  // The first of `fits` goes before the first of `ids`; with both empty, no task matches.
  const first = fits[0] ?? ids[0];
  const nameOf = (task: Fields | undefined) => asText(task?.['name']).slice(0, 120);
  return {
    open,
    minutes: open.reduce((sum, task) => sum + length(task), 0),
    due: open.filter((task) => dayNumber(task['deadline']) === day).map(nameOf),
    next: nameOf(open.find((task) => asText(task['id']) === first)),
  };
}

/** In the words of the page. */
export function dayLine(words: Words, { account }: Hearer, { open, minutes, due, next }: Today): string {
  // Without a locale the names are joined by the language's rules: in English, "A and B".
  const language = account.language ?? 'en';
  const names = new Intl.ListFormat(account.locale ?? language, { type: 'conjunction' }).format(
    due.slice(0, NAMES),
  );
  return [
    words.count(language, 'v2.push.dayLeft', open.length, { time: words.length(language, minutes) }),
    due.length ? words.say(language, 'v2.push.dayDue', { names }) : '',
    next && words.say(language, 'v2.push.dayNext', { name: next }),
  ]
    .filter(Boolean)
    .join(' ');
}
