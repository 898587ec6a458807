// The context of a call, made whole: what a caller left out gets its usual value, and `now` is read in the zone of
// the request, here and nowhere else.

import { clockMinute, clockText, dayNumber, dayText, localNow } from './days.ts';
import type { Context, Known } from './types.ts';
import {
  fieldsOf,
  finite,
  list,
  max,
  min,
  oneOf,
  positive,
  type Readers,
  record,
  round,
  rowsOf,
  tableOf,
  text,
} from './values.ts';

export interface Host {
  zone: string; // the zone of the request
  uid(): string; // ids unique within the account
}

/** What the caller says, and what follows from it. */
interface Said {
  locale: string;
  dateOrder: 'dmy' | 'mdy';
  sessionLen: number;
  weeklyCapacityMin: number;
  committedMin: number;
  /** Minutes for one of each thing that was counted, as finished work has shown. */
  unitTable: Map<string, unknown>;
  dailyCapacityMin(day: string): number;
  carryDay?: string;
  known?: Known[];
  gone?: string[];
}
export interface Ready extends Said, Pick<Context, 'today' | 'now' | 'nowHhmm'> {
  timezone: string;
  uid(): string;
}

const USUAL_CAPACITY = 240;
const MOST_KNOWN = 400;

const day = (value: unknown): string | null => (dayNumber(value) === null ? null : text(value));

const KNOWN: Readers<Known> = {
  key: (key) => text(key, 200),
  name: (name) => text(name, 120),
  sort: (sort) => oneOf(sort, ['task', 'event', 'week', 'routine', 'goal']) ?? 'task',
  lately: (lately) => lately === true || null,
  day,
  at: (at) => (clockMinute(at) === null ? null : text(at)),
  due: day,
  items: (items) => list(items, 60).map((item) => text(item, 80)),
};

const SAID: Readers<Said> = {
  locale: (locale) => text(locale, 20) || 'en',
  dateOrder: (order) => oneOf(order, ['dmy', 'mdy']) ?? 'dmy',
  sessionLen: (minutes) => min(600, round(positive(minutes) ?? 0) || 50),
  weeklyCapacityMin: (minutes) => finite(minutes) ?? 1200,
  committedMin: (minutes) => max(0, finite(minutes) ?? 0),
  unitTable: tableOf,
  dailyCapacityMin: (holds) => (day) =>
    (typeof holds === 'function' ? finite(holds(day)) : null) ?? USUAL_CAPACITY,
  carryDay: day,
  known: (known) => (Array.isArray(known) ? rowsOf(known, KNOWN, MOST_KNOWN) : null),
  gone: (gone) => (Array.isArray(gone) ? list(gone, MOST_KNOWN).map((name) => text(name, 120)) : null),
};

/** `today` and `nowHhmm` are the day and the minute of `now` in the zone; without `now` there is no `nowHhmm`. */
export const readyContext = (given: unknown, { zone, uid }: Host): Ready => {
  const { now, today } = record(given) ?? {};
  const local = localNow(now, zone);
  return {
    today: dayText(dayNumber(today) ?? local?.day ?? 0),
    ...(local && { now: now as number, nowHhmm: clockText(local.minute) }),
    ...fieldsOf(record(given) ?? {}, SAID)!,
    timezone: zone,
    uid,
  };
};
