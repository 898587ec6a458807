import { expect, test } from 'vitest';
import type { Item } from './engine.ts';
import { rowsOf } from './plan.ts';

test('long work leaves room for all else that was said', () => {
  const item = (name: string, pieces: number) =>
    ({ entries: [], tasks: Array.from({ length: pieces }, () => ({ name })) }) as unknown as Item;
  const names = rowsOf([item('Exam', 14), item('Essay', 4), item('Flight', 1)]).map(({ name }) => name);
  expect(names).toEqual([...Array(7).fill('Exam'), ...Array(4).fill('Essay'), 'Flight']);
});
