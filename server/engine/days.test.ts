/*
 * Checks the day arithmetic, in which a day is a whole number counted from 1970-01-01, against
 * JavaScript's `Date` and against fixed examples. Text, parts, weeks, months, clock minutes and
 * zones are tried, along with input that has to give null. The tests share no state and can run in
 * any order.
 */
import { expect, test } from 'vitest';
import {
  addMonths,
  clockMinute,
  clockText,
  dayNumber,
  dayOf,
  dayParts,
  dayText,
  localNow,
  mondayOf,
  weekday,
} from './days.ts';

test('days agree with the calendar over six centuries', () => {
  for (let day = -100_000; day < 120_000; day += 1) {
    const date = new Date(day * 86_400_000);
    const text = date.toISOString().slice(0, 10);
    if (dayText(day) !== text || dayNumber(text) !== day || weekday(day) !== date.getUTCDay()) {
      expect.fail(`${text} reads as ${dayText(day)}, ${dayNumber(text)}, ${weekday(day)}`);
    }
  }
});

test('what is not a real day is none', () => {
  for (const text of [
    '2026-02-29',
    '2026-13-01',
    '2026-00-10',
    '2026-1-1',
    '2026-01-01T00:00',
    '',
    null,
    5,
  ]) {
    expect(dayNumber(text)).toBeNull();
  }
  expect(dayNumber('2028-02-29')).not.toBeNull();
  // A day too large for a four-digit year stops at the last one that has it.
  expect(dayText(1e12)).toBe('9999-12-31');
});

test('weeks begin on Monday, months keep their length', () => {
  const tuesday = dayOf(2026, 11, 17)!;
  expect(dayText(mondayOf(tuesday))).toBe('2026-11-16');
  expect(dayText(mondayOf(dayOf(2026, 11, 22)!))).toBe('2026-11-16');
  expect(dayText(addMonths(dayOf(2026, 1, 31)!, 1))).toBe('2026-02-28');
  expect(dayText(addMonths(dayOf(2026, 11, 30)!, 3))).toBe('2027-02-28');
  expect(dayParts(addMonths(tuesday, -11))).toEqual({ year: 2025, month: 12, date: 17 });
});

test('clock times', () => {
  // `24:00` is allowed as the end of a day, 24 × 60 = 1440, but nothing after it. Written back,
  // 1440 wraps round to `00:00`.
  expect(['00:00', '23:59', '24:00', '24:01', '7:30', '12:60', ''].map(clockMinute)).toEqual([
    0,
    1439,
    1440,
    null,
    null,
    null,
    null,
  ]);
  expect([0, 605, 1440, -30].map(clockText)).toEqual(['00:00', '10:05', '00:00', '23:30']);
});

test('a moment is read in its zone, also where the clocks change', () => {
  const at = (text: string, zone: string) => {
    const now = localNow(Date.parse(text), zone)!;
    return `${dayText(now.day)} ${clockText(now.minute)}`;
  };
  expect(at('2026-11-17T07:30:00Z', 'Europe/Berlin')).toBe('2026-11-17 08:30');
  expect(at('2026-11-17T23:30:00Z', 'Asia/Kolkata')).toBe('2026-11-18 05:00');
  // At 01:00 UTC Berlin goes from 02:00 to 03:00, so one minute of real time takes the local clock
  // from 01:59 to 03:00.
  expect(at('2026-03-29T00:59:00Z', 'Europe/Berlin')).toBe('2026-03-29 01:59');
  expect(at('2026-03-29T01:00:00Z', 'Europe/Berlin')).toBe('2026-03-29 03:00');
  expect(at('2026-11-17T00:00:00Z', 'Nowhere/Land')).toBe('2026-11-17 00:00');
  expect(localNow(Number.NaN, 'UTC')).toBeNull();
});
