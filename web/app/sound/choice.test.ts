// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { envContext, envScore, envSuggest } from './choice.ts';

const stat = (kept: number, n: number, skips = 0) => ({ kept, picks: 0, skips, n });

beforeEach(() => {
  setState({});
  // Months count from 0, so this is a July morning; half past nine falls in 'am', which the keys
  // below rely on.
  vi.setSystemTime(new Date(2026, 6, 6, 9, 30));
  // 0.5 lies above EXPLORE (0.22), so the best score wins and nothing is left to chance.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
});

// With 2 starts here the weight is 2/4: 50 × 0.5 from here plus 80 × 0.5 × 0.5 from everywhere
// makes 45. From 4 starts on, other contexts no longer count, hence 50 despite the 900.
it.each([
  ['half known here, half elsewhere', { 'brown@Study|am': stat(50, 2), 'brown@Work|pm': stat(30, 1) }, 45],
  ['at home here', { 'brown@Study|am': stat(50, 4), 'brown@Work|pm': stat(900, 9) }, 50],
  ['skipped once at its first try', { 'brown@Study|am': stat(0, 1, 1) }, -15.625],
  ['never heard', {}, 0],
])('a sound %s', (_, stats, score) => {
  S.envStats = stats;
  expect(envScore('brown', 'Study|am')).toBeCloseTo(score);
});

it('suggests what was kept on, never what is to be replaced, and now and then something untried', () => {
  const task = { cat: 'Study' } as never;
  expect(envContext(task)).toBe('Study|am');
  expect(envSuggest(task)).toBe('pink');
  expect(envSuggest(task, 'pink')).toBe('white');
  S.envStats = { 'rain@Study|am': stat(50, 4), 'pink@Study|am': stat(0, 1, 1) };
  expect(envSuggest(task)).toBe('rain');
  // Just below 0.22, so an untried sound is drawn. Rain and pink have starts here and are out of
  // that draw.
  vi.mocked(Math.random).mockReturnValue(0.21);
  expect(envSuggest(task)).toBe('brown');
});
