// What stands over a whole day in a calendar, such as a holiday or a release. It takes no hour, so no plan goes around it:
// it is a line above the day. What comes of an imported file is the account's. Of connected calendars and calendar links
// every answer of the server brings it anew; the near days are kept for a start without a network.
import { addDayStr, todayStr, validDay } from '../base/days.ts';
import { oncePerPaint } from '../base/once.ts';
import { dev, setDev } from '../core/device.ts';
import type { Day } from '../core/plain.ts';
import { WHOLE_TITLE_MAX } from '../core/records/calendar.ts';
import { cut, records } from '../core/records/hold.ts';
import { canonJSON } from '../core/stamps.ts';
import { S } from '../core/state.ts';

type Names = Record<Day, string[]>;
/** Connected accounts and calendar links are asked about by themselves. */
type Source = 'calendar' | 'feed';

export interface WholeDays {
  day: Day;
  days: number;
  title: string;
}

/** Nothing is longer, and a device keeps no more of them. */
const MOST_DAYS = 60;
const KEPT_DAYS = 14;

const known: Partial<Record<Source, Names>> = {};

/** As the server tells them. */
export const wholeDaysIn = (value: unknown): WholeDays[] =>
  records(value).flatMap(({ day, days, title }) => {
    const name = typeof title === 'string' ? cut(title.trim(), WHOLE_TITLE_MAX).trimEnd() : '';
    return validDay(day) && name ? [{ day, days: Math.max(1, Number(days) || 1), title: name }] : [];
  });

/** Takes over all that a source has. True when it says something new of the near days. */
export function keepWholeDays(source: Source, all: readonly WholeDays[]): boolean {
  const names: Names = {};
  for (const { day, days, title } of all)
    for (let by = 0; by < Math.min(days, MOST_DAYS); by++) {
      const on = addDayStr(day, by);
      names[on] ??= [];
      // One that stands in two calendars is one.
      if (!names[on].includes(title)) names[on].push(title);
    }
  known[source] = names;
  const until = addDayStr(todayStr(), KEPT_DAYS);
  const near = Object.fromEntries(Object.entries(names).filter(([day]) => day >= todayStr() && day < until));
  const kept = dev().wholeDays;
  if (canonJSON(kept?.[source] ?? {}) === canonJSON(near)) return false;
  setDev({ wholeDays: { ...kept, [source]: near } });
  return true;
}

/** Of all calendars together. One that stands in two of them is one. */
const allDays = oncePerPaint((): Names => {
  const kept = { ...dev().wholeDays, ...known };
  const names: Names = {};
  const add = (day: Day, title: string) => {
    names[day] ??= [];
    if (!names[day].includes(title)) names[day].push(title);
  };
  for (const source of ['calendar', 'feed'] as const)
    for (const [day, titles] of Object.entries(kept[source] ?? {}))
      for (const title of titles) add(day, title);
  for (const { day, days, title } of S.wholeDays ?? [])
    for (let by = 0; by < Math.min(days, MOST_DAYS); by++) add(by ? addDayStr(day, by) : day, title);
  return names;
});

export const wholeDaysOn = (day: Day): string[] => allDays()[day] ?? [];

/** What stands over several days in a row and begins, or goes on, within so many days from today. The first comes first. */
export function lastingDays(ahead: number): { title: string; from: Day; last: Day }[] {
  const out: { title: string; from: Day; last: Day }[] = [];
  const names = allDays();
  const stands = (title: string, day: Day) => !!names[day]?.includes(title);
  const today = todayStr();
  for (let by = 0; by < ahead; by++) {
    const day = addDayStr(today, by);
    for (const title of names[day] ?? []) {
      if (by && stands(title, addDayStr(day, -1))) continue;
      let last = day;
      for (let n = 1; n < MOST_DAYS && stands(title, addDayStr(day, n)); n++) last = addDayStr(day, n);
      if (last > day) out.push({ title, from: day, last });
    }
  }
  return out;
}
