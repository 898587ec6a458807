/*
 * Checks pay, ranks, seasons, start days and shop rotation against exact results. What is tested
 * reads the clock and often the shared state `S`, so a test sets these first and then compares.
 * Each test begins on a stopped clock with a copy of the defaults, and may write into `S`
 * directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addDayStr, todayStr } from '../base/days.ts';
import { SHOP, type ShopItem } from '../core/records/shop.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { earn } from './earn.ts';
import { finishPay, noteSessionToday, startPay } from './pay.ts';
import { rankFor } from './ranks.ts';
import { seasonMul, seasonNow } from './season.ts';
import { daysSinceStart, rhythmRate, sessionsToday } from './start-days.ts';
import { rotationEndsIn, shopState } from './stock.ts';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 3, 6, 9) });
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

test('ranks follow focused hours', () => {
  const at = (min: unknown) => {
    const { id, pct, top } = rankFor(min);
    return [id, pct, top];
  };
  // 599 minutes are 9.98 of 10 hours: rounded to 100 percent, yet still the first rank. Negative
  // and unreadable input counts as 0.
  expect([0, 599, 600, 18_000, -5, 'x'].map(at)).toEqual([
    ['r1', 0, false],
    ['r1', 100, false],
    ['r2', 0, false],
    ['r6', 100, true],
    ['r1', 0, false],
    ['r1', 0, false],
  ]);
  expect(rankFor(600).toNext).toBe(20);
});

test('the season turns every fortnight, everywhere at once', () => {
  const on = (iso: string) => {
    vi.setSystemTime(new Date(iso));
    return seasonNow().id;
  };
  // Just before the first fortnight the index is -1, which wraps round to `launch`; 2 March is 56
  // days in, index 4, and `steady` again.
  expect(
    [
      '2026-01-04T23:59Z',
      '2026-01-05T00:00Z',
      '2026-01-18T23:59Z',
      '2026-01-19T00:00Z',
      '2026-02-16T00:00Z',
      '2026-03-02T00:00Z',
    ].map(on),
  ).toEqual(['launch', 'steady', 'steady', 'depth', 'launch', 'steady']);
  vi.setSystemTime(new Date('2026-01-20T00:00Z'));
  // `id` is a key of a season but no kind of reward, so it gives 1.
  expect([seasonMul('deep'), seasonMul('id'), seasonMul(undefined)]).toEqual([1.6, 1, 1]);
});

test('a season pays what it says: for starts, for long sittings, for coming back', () => {
  const paid = (day: string) => {
    vi.setSystemTime(new Date(`${day}T09:00`));
    const start = startPay(25, null, false).coins;
    return [start, startPay(25, null, true).coins, finishPay(50).coins, finishPay(49).coins];
  };
  // In `depth` a start makes 5 × 0.9 = 4.5, rounded back to 5. 49 minutes are no long sitting, so
  // no season changes their 40.
  expect(['2026-03-03', '2026-01-20', '2026-02-03', '2026-02-17'].map(paid)).toEqual([
    [5, 8, 40, 40],
    [5, 8, 64, 40],
    [5, 16, 40, 40],
    [8, 10, 36, 40],
  ]);
});

test('start days count by the calendar, across a change of clocks', () => {
  expect([daysSinceStart(), rhythmRate(), sessionsToday()]).toEqual([null, 0, 0]);
  // The window opens on 24 March, so the 23rd falls out.
  S.startDays = ['2026-04-04', '2026-03-24', '2026-03-23'];
  S.dayCount = { date: '2026-04-05', n: 4 };
  expect([daysSinceStart(), rhythmRate(), sessionsToday()]).toEqual([2, 2, 0]);
});

test('an evening on which a device in another zone begins its next day is still this day’s', () => {
  const sit = (day: string) => {
    earn({ coins: 5 }, { day });
    const n = S.dayCount?.date === day ? S.dayCount.n + 1 : 1;
    S.dayCount = { date: day, n };
  };
  sit(todayStr());
  sit(addDayStr(todayStr(), 1));
  S.startDays = [addDayStr(todayStr(), 1), todayStr()];
  // The stored count is dated tomorrow and is passed over; both pays were made today, hence 2.
  expect([sessionsToday(), rhythmRate(), daysSinceStart()]).toEqual([2, 1, 0]);
  earn({ coins: 5 }, { day: todayStr() });
  noteSessionToday();
  // Two pays are dated today, so the count restarts at 2, and the one dated tomorrow but made
  // today adds the third.
  expect(sessionsToday()).toBe(3);
  // By a clock on which all of it was yesterday evening.
  vi.setSystemTime(Date.now() + 86_400_000);
  S.startDays = [todayStr()];
  S.pays = S.pays!.map((pay) => ({ ...pay, day: todayStr() }));
  expect([sessionsToday(), rhythmRate(), daysSinceStart()]).toEqual([0, 1, 1]);
});

test('the shop has part of its stock on sale, and another part each fortnight', () => {
  const onSale = (list: readonly ShopItem[]) =>
    list
      .filter((item) => {
        const { owned, stocked, locked } = shopState(item, list);
        return stocked && !locked && !owned && !item.always;
      })
      .map(({ id }) => id.slice(3))
      .join();
  const weeks = (list: readonly ShopItem[]) =>
    [5, 19, 33].map((day) => {
      // Day 33 runs over into 2 February, one more fortnight on.
      vi.setSystemTime(new Date(2026, 0, day, 12));
      return onSale(list);
    });
  expect(weeks(SHOP.themes)).toEqual(['violet,lime', 'violet,rose', 'lime,rose']);
  expect(weeks(SHOP.titles)).toEqual(['early,owl', 'early,owl', 'early,owl']);
  S.memory.focusMin = 30 * 60;
  expect(weeks(SHOP.titles)).toEqual(['early,return', 'early,return', 'owl,return']);
  // What is bought makes room.
  S.owned = ['th_rose'];
  // The clock still stands at 2 February, when lime and rose were on sale; an owned rose leaves
  // the pool and violet moves up.
  expect(onSale(SHOP.themes)).toBe('violet,lime');
  const ends = [5, 18, 19].map((day) => {
    vi.setSystemTime(new Date(2026, 0, day, 23));
    return rotationEndsIn();
  });
  expect(ends).toEqual([14, 1, 14]);
});
