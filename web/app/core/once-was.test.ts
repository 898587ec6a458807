/*
 * Runs takeOut twice over one nested record, expecting true with the record changed in place, then
 * false once nothing is left to remove.
 */
import { expect, test } from 'vitest';
import { takeOut } from './once-was.ts';

test('what once was is taken out wherever it lies, and nothing beside it', () => {
  const copy = {
    old: [1],
    plan: { asked: true, day: '2027-01-04' },
    timetable: [{ id: 'a', cat: 'Work' }, null, { id: 'b' }],
    days: { monday: { odd: 1, even: 2 } },
    text: 'asked',
  };
  // The last two paths must match nothing: a string holds no members to remove, and a missing step
  // ends the walk.
  const paths = ['old', 'plan.asked', 'timetable.*.cat', 'days.*.odd', 'text.length', 'none.at.all'];
  expect(takeOut(copy, paths)).toBe(true);
  expect(copy).toEqual({
    plan: { day: '2027-01-04' },
    timetable: [{ id: 'a' }, null, { id: 'b' }],
    days: { monday: { even: 2 } },
    text: 'asked',
  });
  expect(takeOut(copy, paths)).toBe(false);
  expect(takeOut(null, paths)).toBe(false);
});
