/*
 * Checks how a day is laid, first on small days written as clock times and then on 500 random
 * ones. The written days go through placeDay or reflowDay, and the blocks that come back are
 * mostly turned into one line of text to compare. The random days have no expected layout, so they
 * are held to rules instead: distance between blocks, bounds of the day and a sum of minutes. Each
 * random result is then fed to reflowDay with something new in it, to see what stays and what
 * moves.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { clockMinute, clockText } from './days.ts';
import type { Placed } from './place.ts';
import * as place from './place.ts';
import type { Block, Span } from './types.ts';

/**
 * "10:00-13:00" becomes 600 to 780. Both halves must be readable clock times, since the assertions
 * hide a null from clockMinute.
 */
const span = (text: string): Span => {
  const [from, to] = text.split('-');
  return { from: clockMinute(from)!, to: clockMinute(to)! };
};
/**
 * The end may come before the start, which stands for a day without any room.
 */
const window = (text: string) => ({ start: span(text).from, end: span(text).to });
const task = (id: string, minutes: number, chunk = 50, travel = 0) => ({ id, minutes, chunk, travel });
/**
 * Leaves out the part number and the trips, so a test that is about those has to compare the
 * blocks themselves.
 */
const said = (blocks: Block[]): string =>
  blocks.map((b) => `${b.id} ${clockText(b.from)}-${clockText(b.to)}`).join(', ');

// Each row holds a name, the request, the blocks as text and the minutes left over. In the first,
// the lecture takes 09:55 to 13:05 with its 5 minutes on both sides. The first 50 minutes of "e"
// fit before it, the other 50 start at 13:05, and breaks of 10 and 15 minutes put "v" at 14:05 and
// "r" at 15:50.
test.each<[string, Record<string, unknown>, string, Placed['unplaced']]>([
  [
    'around a lecture',
    {
      window: window('08:00-22:00'),
      from: 540,
      busy: [span('10:00-13:00')],
      tasks: [task('e', 100), task('v', 90, 90), task('r', 15)],
    },
    'e 09:00-09:50, e 13:05-13:55, v 14:05-15:35, r 15:50-16:05',
    [],
  ],
  [
    'no crumbs',
    { window: window('08:00-22:00'), from: null, busy: [], tasks: [task('a', 60), task('b', 110)] },
    'a 08:00-09:00, b 09:10-10:00, b 10:10-11:10',
    [],
  ],
  [
    'a day that is full',
    { window: window('08:00-10:00'), from: null, busy: [], tasks: [task('a', 100), task('b', 50)] },
    'a 08:00-08:50, a 09:00-09:50',
    [{ id: 'b', minutes: 50 }],
  ],
  [
    'a break that was asked for',
    { window: window('08:00-22:00'), from: 605, busy: [], gap: 10, tasks: [task('a', 100), task('b', 25)] },
    'a 10:05-10:55, a 11:05-11:55, b 12:05-12:30',
    [],
  ],
  [
    'a short task finds room that a long one left',
    {
      window: window('08:00-12:00'),
      from: null,
      busy: [span('08:25-12:00')],
      tasks: [task('a', 90, 90), task('b', 20)],
    },
    'b 08:00-08:20',
    [{ id: 'a', minutes: 90 }],
  ],
  [
    'a shorter stretch is used when both parts are worth it',
    { window: window('08:00-12:00'), from: null, busy: [span('08:45-09:00')], tasks: [task('a', 60, 60)] },
    'a 08:00-08:40, a 09:05-09:25',
    [],
  ],
  [
    'what is meant for the evening comes then, or as late as there is room',
    {
      window: window('08:00-19:00'),
      from: null,
      busy: [span('17:30-19:00')],
      tasks: [
        { ...task('tonight', 15), earliest: 1200 },
        { ...task('after three', 50), earliest: 900 },
        task('a', 50),
      ],
    },
    'a 08:00-08:50, after three 15:00-15:50, tonight 17:00-17:15',
    [],
  ],
  [
    'what is due by an hour is done by then, also when something else would have stood there',
    {
      window: window('08:00-22:00'),
      from: null,
      busy: [],
      tasks: [
        task('a', 50),
        task('b', 50),
        { ...task('rent', 15), latest: 590 },
        { ...task('late', 30), latest: 480 },
      ],
    },
    'rent 08:00-08:15, a 08:20-09:10, b 09:20-10:10',
    [{ id: 'late', minutes: 30 }],
  ],
  [
    'what is left of a part may fit before it',
    {
      window: window('08:00-12:00'),
      from: null,
      busy: [span('08:45-09:30')],
      tasks: [{ ...task('a', 150, 150), earliest: 570 }],
    },
    'a 08:00-08:40, a 09:35-11:25',
    [],
  ],
  ['no day', { window: window('10:00-08:00'), tasks: [task('a', 50)] }, '', [{ id: 'a', minutes: 50 }]],
])('a day: %s', (_what, request, blocks, unplaced) => {
  const placed = place.placeDay(request);
  // For "rent", due by 09:50, a first pass in the given order leaves no room after "a" and "b", so
  // the tasks are laid again by their latest minute.
  expect(said(placed.blocks)).toBe(blocks);
  expect(placed.unplaced).toEqual(unplaced);
});

test('an errand keeps its way there and back', () => {
  const day = { window: window('08:00-22:00'), from: 540, busy: [span('10:00-11:00')] };
  // Leaving at 09:00 with 15 minutes of travel gives 09:15 to 09:35 and home by 09:50, before the
  // 09:55 limit. With 30 minutes it would be 10:00, so that errand waits for 11:05 and starts at
  // 11:20, undivided although its chunk is 15.
  expect(place.placeDay({ ...day, tasks: [task('shop', 20, 50, 15)] }).blocks).toEqual([
    { id: 'shop', part: 0, ...span('09:15-09:35'), pre: 15, post: 15 },
  ]);
  // Its trips are inside free time: 09:00 to 09:55 is too short for this one.
  expect(said(place.placeDay({ ...day, tasks: [task('shop', 30, 15, 15)] }).blocks)).toBe('shop 11:20-11:50');
});

test('a new meeting moves only what comes after it', () => {
  const block = (id: string, text: string) => ({ id, part: 0, ...span(text) });
  const request = {
    window: window('08:00-22:00'),
    busy: [span('14:00-15:00')],
    blocks: [
      block('a', '09:00-09:50'),
      block('b', '10:00-10:50'),
      block('c', '14:05-14:55'),
      block('d', '15:05-15:55'),
    ],
    locked: ['a'],
    cut: 840,
    from: 840,
    chunks: {},
    travels: {},
  };
  // "a" and "b" are over by the cut at 14:00 and stay. The meeting takes until 15:05 with its
  // change-over, so "c" starts then, and "d" follows after a 10 minute break.
  expect(said(place.reflowDay(request).blocks)).toBe(
    'a 09:00-09:50, b 10:00-10:50, c 15:05-15:55, d 16:05-16:55',
  );
  // A locked block stays even where the meeting overlaps it.
  expect(said(place.reflowDay({ ...request, locked: ['c'] }).blocks)).toContain('c 14:05-14:55');
});

const anySpan = fc
  .tuple(fc.integer({ min: 0, max: 1400 }), fc.integer({ min: 1, max: 300 }))
  .map(([from, length]) => ({ from, to: Math.min(1440, from + length) }));
const anyTask = fc.record({
  minutes: fc.integer({ min: 1, max: 400 }),
  chunk: fc.integer({ min: 10, max: 120 }),
  travel: fc.constantFrom(0, 0, 0, 10, 25),
});
/**
 * The gap is null or at least 5: with a gap of 0, sittings could touch, which the property
 * forbids.
 */
const anyDay = fc.record({
  start: fc.integer({ min: 0, max: 900 }),
  length: fc.integer({ min: 0, max: 1000 }),
  from: fc.option(fc.integer({ min: 0, max: 1439 })),
  gap: fc.option(fc.integer({ min: 5, max: 30 })),
  busy: fc.array(anySpan, { maxLength: 6 }),
  tasks: fc.array(anyTask, { maxLength: 10 }),
});

const whole = (b: Block): Span => ({ from: b.from - (b.pre ?? 0), to: b.to + (b.post ?? 0) });
/**
 * Strict on both sides, so spans that merely touch don't count as apart.
 */
const apart = (a: Span, b: Span): boolean => a.to < b.from || b.to < a.from;

test('random days: nothing overlaps or touches, and the minutes add up', () => {
  fc.assert(
    fc.property(anyDay, (made) => {
      const day = {
        window: { start: made.start, end: Math.min(1440, made.start + made.length) },
        busy: made.busy,
        from: made.from,
        gap: made.gap,
        tasks: made.tasks.map((t, i) => ({ id: `t${i}`, ...t })),
      };
      const { blocks, unplaced } = place.placeDay(day);
      blocks.forEach((block, i) => {
        const taken = whole(block);
        // Only starts fall on five minutes; an end depends on the task's length.
        expect(block.from % 5).toBe(0);
        expect(taken.from).toBeGreaterThanOrEqual(Math.max(day.window.start, day.from ?? 0));
        expect(taken.to).toBeLessThanOrEqual(day.window.end);
        for (const busy of day.busy) expect(apart(taken, busy)).toBe(true);
        for (const other of blocks.slice(i + 1)) expect(apart(taken, whole(other))).toBe(true);
      });
      for (const t of day.tasks) {
        const placed = blocks.filter((b) => b.id === t.id).reduce((sum, b) => sum + b.to - b.from, 0);
        const left = unplaced.find((u) => u.id === t.id)?.minutes ?? 0;
        // Holds exactly because the minutes made here are whole numbers, which reading a task
        // leaves as they are. Trips aren't counted.
        expect(placed + left).toBe(t.minutes);
      }
      expect(place.renumber(blocks)).toEqual(blocks);

      // Something new lands: what is locked or over stays, the rest goes around it.
      const locked = ['t0', 't3'];
      const landed = { from: made.start + 60, to: made.start + 100 };
      const cut = landed.from;
      const again = place.reflowDay({ ...day, busy: [...day.busy, landed], blocks, locked, cut, from: cut });
      // The same rule as in reflowDay: the way back must be over by the cut too.
      const stays = (b: Block) => locked.includes(b.id) || whole(b).to <= cut;
      for (const block of blocks.filter(stays)) {
        // Parts are counted anew, so any number will do.
        expect(again.blocks).toContainEqual({ ...block, part: expect.any(Number) });
      }
      const moved = again.blocks.filter((b) => !stays(b));
      for (const block of moved) {
        // Asked only of what moved, as a locked block may lie under the new span.
        expect(apart(whole(block), landed)).toBe(true);
        for (const other of again.blocks) {
          if (other !== block) expect(apart(whole(block), whole(other))).toBe(true);
        }
      }
    }),
    { numRuns: 500, seed: 1 },
  );
});
