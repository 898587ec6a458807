import '../../../lib/ics.ts';
import { expect, test, vi } from 'vitest';
import { type DayPlanRecord, pickDayPlan } from './dayplan.ts';

test('of two plans the later day holds, unless it hasn’t begun where it was laid', () => {
  vi.useFakeTimers({ now: Date.UTC(2026, 10, 17, 20) });
  const plan = (date: string, zone = '', more: Partial<DayPlanRecord> = {}): DayPlanRecord => ({
    date,
    ...(zone && { zone }),
    from: 540,
    ...more,
  });
  const berlin = plan('2026-11-17', 'Europe/Berlin');
  const others = [
    plan('2026-11-18', 'Asia/Tokyo'),
    plan('2026-11-18'),
    plan('2026-11-17', 'Europe/Berlin', { from: 500 }),
    // Laid by clocks that were wrong.
    plan('2026-11-18', 'Europe/London'),
    plan('2026-11-19'),
    plan('2027-04-02', 'Europe/Berlin'),
    plan('2026-11-16', 'Europe/Berlin', { blocks: [] }),
  ];
  expect(others.map((other) => pickDayPlan(berlin, other) === other)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
  // Whichever of them is this device's.
  for (const other of others) expect(pickDayPlan(other, berlin)).toBe(pickDayPlan(berlin, other));
  vi.useRealTimers();
});
