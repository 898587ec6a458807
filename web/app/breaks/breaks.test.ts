// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import type { BreakRecord } from '../core/records/break.ts';
import { breakIdeaSet, breakIdeasHTML } from './ideas.ts';
import { breakClock } from './screen.ts';

it.each([
  [5, 2],
  [15, 3],
  [16, 4],
])('a break of %i minutes has room for %i kinds of ideas', (mins, groups) => {
  expect(breakIdeaSet(mins)).toHaveLength(groups);
});

it('changes an idea every 45 seconds, and never two of a kind to the same line', () => {
  const b = { mins: 5, startTs: 0 } as BreakRecord;
  const at = (sec: number) =>
    [...breakIdeasHTML(b, sec * 1000).matchAll(/breaks\.(\w+)<\/li>/g)].map((m) => m[1]);
  expect(at(0)).toEqual(['water', 'lookFar']);
  expect(at(44.9)).toEqual(at(0));
  expect(at(45)).toEqual(['standUp', 'screenOff']);
  expect(at(4 * 45)).toEqual(at(0));
});

it.each([
  [125, '02:05'],
  [240 * 60, '240:00'],
  [-9, '00:00'],
])('%i seconds before its end a break shows %s', (sec, shown) => {
  vi.setSystemTime(1e12);
  expect(breakClock({ endTs: 1e12 + sec * 1000 })).toBe(shown);
});
