import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { setBuddyFree, sharedFree } from './free.ts';

beforeEach(() => {
  // A Monday.
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 9) });
  replaceState(clone(DEFAULTS));
  Object.assign(S, { window: 'free', timetable: [], hours: { ...S.hours, start: '08:00', end: '22:00' } });
});
afterEach(() => vi.useRealTimers());

const here = (hour: number, minute = 0, day = 6) => new Date(2026, 6, day, hour, minute).toISOString();
const lecture = (start: string, end: string) => ({
  id: start,
  name: 'Lecture',
  day: 1,
  start,
  end,
  kind: 'class',
});
const tzMin = -new Date(2026, 6, 6).getTimezoneOffset();

test.each<[string, () => void, [number, number][]]>([
  ['nobody else', () => {}, [[0, 1440]]],
  [
    'an own class in set hours',
    () => Object.assign(S, { window: 'hours', timetable: [lecture('10:00', '11:00')] }),
    [
      [480, 600],
      [660, 1320],
    ],
  ],
  [
    'gaps of 44 and of 45 minutes',
    () =>
      setBuddyFree([
        {
          spans: [
            [here(0), here(10)],
            [here(10, 44), here(12)],
            [here(12, 45), here(24)],
          ],
        },
      ]),
    [[720, 765]],
  ],
  [
    'what began the evening before, and what is on another day',
    () =>
      setBuddyFree([
        {
          spans: [
            [here(22, 0, 5), here(1)],
            [here(5, 0, 8), here(9, 0, 8)],
            ['soon', 'later'],
          ],
        },
      ]),
    [[60, 1440]],
  ],
  [
    'their hours, an hour to the east',
    () => setBuddyFree([{ spans: [], window: { start: 540, end: 1020 }, tzMin: tzMin + 60 }]),
    [[480, 960]],
  ],
  [
    'their week, where that is all that is known',
    () =>
      setBuddyFree([
        {
          busy: [
            { day: 1, start: '00:00', end: '20:00' },
            { day: 1, start: 'x', end: '21:00' },
          ],
        },
      ]),
    [[1200, 1440]],
  ],
  [
    'hours that end before they begin',
    () => Object.assign(S, { window: 'hours', hours: { start: '22:00', end: '06:00' } }),
    [],
  ],
])('what is free for all: %s', (_, arrange, free) => {
  setBuddyFree([]);
  arrange();
  expect(sharedFree(1)).toEqual(free);
});
