// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { mayTakeBack, takeBack } from './take-back.ts';

test('"undo" goes back step by step, and never forth again', () => {
  const back: string[] = [];
  for (const step of ['dentist', 'essay']) mayTakeBack(() => void back.push(step));
  expect([takeBack(), takeBack(), takeBack()]).toEqual([true, true, false]);
  expect(back).toEqual(['essay', 'dentist']);
  mayTakeBack(() => void back.push('paid'));
  mayTakeBack(null);
  expect(takeBack()).toBe(false);
});
