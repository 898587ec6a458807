// Repetitions by the days of a month: "the first Monday", "every 15th", "the last working day". A file that is imported says
// which of them it leaves out; a connected calendar is expected to be followed whole.
import { utc } from '../../web/lib/zone-clock.ts';

const DAY = 86_400_000;
const WEEKDAYS = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const MOST_PERIODS = 1200;
const MOST_STARTS = 500;
const FOLLOWED = /^(?:FREQ|INTERVAL|COUNT|UNTIL|WKST|BYMONTH|BYMONTHDAY|BYDAY|BYSETPOS)$/;

const numbers = (text: string | undefined): number[] => (text ? text.split(',').map(Number) : []);

type Days = { monthDays: number[]; weekdays: { nth: number; day: number }[] };

/** The days of one month that fit, from 1 on. */
function daysOf(year: number, month: number, { monthDays, weekdays }: Days, usual: number): number[] {
  const length = new Date(utc(year, month + 1, 0, 0, 0, 0)).getUTCDate();
  const first = new Date(utc(year, month, 1, 0, 0, 0)).getUTCDay();
  const fits = (date: number) => {
    if (monthDays.length && !monthDays.includes(date) && !monthDays.includes(date - length - 1)) return false;
    if (!weekdays.length) return monthDays.length > 0 || date === usual;
    return weekdays.some(
      ({ nth, day }) =>
        (first + date - 1) % 7 === day &&
        (!nth || Math.ceil(date / 7) === nth || -Math.ceil((length - date + 1) / 7) === nth),
    );
  };
  return Array.from({ length }, (_, i) => i + 1).filter(fits);
}

/** The starts of a series as wall readings, from about `from` on; null for a rule that isn't followed here either. */
export function rareStarts(
  value: string,
  start: number,
  { from, last, instant }: { from: number; last: number; instant: (wall: number) => number },
): number[] | null {
  const rule = new Map(
    value.split(';').map((piece) => piece.trim().toUpperCase().split('=') as [string, string]),
  );
  const isYearly = rule.get('FREQ') === 'YEARLY';
  if (!isYearly && rule.get('FREQ') !== 'MONTHLY') return null;
  if (![...rule.keys()].every((name) => !name || FOLLOWED.test(name))) return null;
  const days: Days = { monthDays: numbers(rule.get('BYMONTHDAY')), weekdays: [] };
  for (const each of rule.get('BYDAY')?.split(',') ?? []) {
    const [, nth = '', name = ''] = /^([+-]?\d{1,2})?([A-Z]{2})$/.exec(each) ?? [];
    if (!WEEKDAYS.includes(name)) return null;
    days.weekdays.push({ nth: Number(nth), day: WEEKDAYS.indexOf(name) });
  }
  const first = new Date(start);
  const months = numbers(rule.get('BYMONTH')).map((month) => month - 1);
  // Of a whole year the third Monday is another one.
  if (isYearly && days.weekdays.length && !months.length) return null;
  if (isYearly && !months.length) months.push(first.getUTCMonth());
  months.sort((a, b) => a - b);
  const places = numbers(rule.get('BYSETPOS'));
  const interval = Math.max(1, Number(rule.get('INTERVAL')) || 1);
  const most = Number(rule.get('COUNT')) || Number.POSITIVE_INFINITY;
  const clock = start - utc(first.getUTCFullYear(), first.getUTCMonth(), first.getUTCDate(), 0, 0, 0);

  const starts: number[] = [];
  let count = 0;
  for (let i = 0; i < MOST_PERIODS; i++) {
    const year = first.getUTCFullYear() + (isYearly ? i * interval : 0);
    const month = first.getUTCMonth() + i * interval;
    const at = new Date(utc(year, isYearly ? 0 : month, 1, 0, 0, 0));
    const these = isYearly
      ? months
      : months.length && !months.includes(at.getUTCMonth())
        ? []
        : [at.getUTCMonth()];
    const all = these.flatMap((each) =>
      daysOf(at.getUTCFullYear(), each, days, first.getUTCDate()).map(
        (date) => utc(at.getUTCFullYear(), each, date, 0, 0, 0) + clock,
      ),
    );
    const chosen = places.length
      ? all.filter((_, n) => places.includes(n + 1) || places.includes(n - all.length))
      : all;
    for (const wall of chosen) {
      if (wall < start) continue;
      if (++count > most || instant(wall) > last || starts.length >= MOST_STARTS) return starts;
      if (wall >= from - 2 * DAY) starts.push(wall);
    }
    if (instant(at.getTime()) > last) break;
  }
  return starts;
}
