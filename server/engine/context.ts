// The context of a call, made whole: what a caller left out gets its usual value, and `now` is read in the zone of
// the request, here and nowhere else.

import { clockMinute, clockText, dayNumber, dayText, localNow } from './days.ts';
import type { Context, Known } from './types.ts';
import {
  finite,
  type Loose,
  list,
  max,
  min,
  oneOf,
  positive,
  record,
  records,
  round,
  text,
} from './values.ts';

export interface Host {
  zone: string; // the zone of the request
  uid(): string; // ids unique within the account
}

export interface Ready extends Context {
  locale: string;
  dateOrder: 'dmy' | 'mdy';
  place: string;
  sessionLen: number;
  weeklyCapacityMin: number;
  committedMin: number;
  unitTable: Record<string, number>;
  dailyCapacityMin(day: string): number | null;
  timezone: string;
  uid(): string;
}

const USUAL_CAPACITY = 240;
const MOST_KNOWN = 400;
const SORTS = ['task', 'event', 'week', 'routine', 'goal'] as const;

const knownOf = (given: unknown[]): Known[] =>
  records(given, MOST_KNOWN).map((one) => ({
    key: text(one.key, 200),
    name: text(one.name, 120),
    sort: oneOf(one.sort, SORTS) ?? 'task',
    ...(one.lately === true && { lately: true as const }),
    ...(dayNumber(one.day) !== null && { day: text(one.day) }),
    ...(clockMinute(one.at) !== null && { at: text(one.at) }),
    ...(dayNumber(one.due) !== null && { due: text(one.due) }),
    items: list(one.items, 60).map((item) => text(item, 80)),
  }));

/** `today` and `nowHhmm` are the day and the minute of `now` in the zone; without `now` there is no `nowHhmm`. */
export const readyContext = (given: unknown, host: Host): Ready => {
  const c: Loose = record(given) ?? {};
  const now = finite(c.now);
  const local = now === null ? null : localNow(now, host.zone);
  const today = dayNumber(c.today) ?? local?.day ?? 0;
  const capacity = typeof c.dailyCapacityMin === 'function' ? c.dailyCapacityMin : null;
  const busy = typeof c.busyMinutesOn === 'function' ? c.busyMinutesOn : null;
  const carryDay = dayNumber(c.carryDay);
  const units = record(c.unitTable) ?? {};
  return {
    today: dayText(today),
    ...(local && now !== null && { now, nowHhmm: clockText(local.minute) }),
    locale: text(c.locale, 20) || 'en',
    dateOrder: oneOf(c.dateOrder, ['dmy', 'mdy']) ?? 'dmy',
    place: text(c.place, 200),
    sessionLen: min(600, round(positive(c.sessionLen) ?? 0) || 50),
    weeklyCapacityMin: finite(c.weeklyCapacityMin) ?? 1200,
    committedMin: max(0, finite(c.committedMin) ?? 0),
    unitTable: Object.fromEntries(
      Object.entries(units)
        .slice(0, 1000)
        .flatMap(([unit, minutes]) => (positive(minutes) === null ? [] : [[unit, minutes as number]])),
    ),
    dailyCapacityMin: (day) => (capacity ? finite(capacity(day)) : null) ?? USUAL_CAPACITY,
    ...(busy && { busyMinutesOn: (day: string) => finite(busy(day)) }),
    ...(carryDay !== null && { carryDay: dayText(carryDay) }),
    ...(typeof c.model === 'string' && { model: text(c.model, 200) }),
    ...(Array.isArray(c.known) && { known: knownOf(c.known) }),
    ...(Array.isArray(c.gone) && { gone: list(c.gone, MOST_KNOWN).map((name) => text(name, 120)) }),
    timezone: host.zone,
    uid: host.uid,
  };
};
