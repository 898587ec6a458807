// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { owedBreak, recommendBreak, tierBreakMin } from './owed.ts';

beforeEach(() => {
  setState({});
});

it.each([
  [0, 5],
  [24, 5],
  [49, 5],
  [50, 10],
  [74, 10],
  [75, 15],
  [120, 20],
  [500, 30],
])('%i minutes of focus earn a break of %i', (focus, mins) => {
  expect(tierBreakMin(focus)).toBe(mins);
});

it('reads a table of the account’s own in any order, without the rows that give nothing', () => {
  S.breakCfg.tiers = [
    { upTo: null, mins: 40 },
    { upTo: 60, mins: 0 },
    { upTo: 30, mins: 7.4 },
  ];
  expect([10, 30, 600].map(tierBreakMin)).toEqual([7, 40, 40]);
  S.breakCfg.tiers = [{ upTo: 30, mins: 0 }];
  expect(tierBreakMin(10)).toBe(10);
});

it('gives a chain of sittings at least its rhythm, and the long break once that is due', () => {
  const share = { blockMin: 300 } as never;
  S.block = { taskId: 'a', sinceLong: 100 };
  expect(recommendBreak(100, share)).toEqual({ mins: 15, long: false, earned: 5 });
  S.block = { taskId: 'a', sinceLong: 150 };
  expect(recommendBreak(50, share)).toEqual({ mins: 30, long: true, earned: 0 });
  expect(recommendBreak(200, undefined)).toEqual({ mins: 30, long: true, earned: 0 });
});

it('never shrinks what is owed, and counts one offer', () => {
  const owe = (focus: number) =>
    owedBreak(recommendBreak(focus, undefined), 'during_active_task', 'a', focus);
  expect([owe(60), owe(10), owe(100)].map((b) => b.mins)).toEqual([10, 10, 15]);
  expect(S.learn.breaks).toMatchObject({ offered: 1, recMin: 10 });
});
