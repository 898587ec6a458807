/*
 * Checks that oneTime ends a text at a natural break, and that calling it again on what is left
 * gives back the whole text.
 */
import { expect, test } from 'vitest';
import { oneTime } from './one-time.ts';

const many = (n: number, join: string) => Array.from({ length: n }, (_, i) => `thing ${i + 1}`).join(join);

test.each([
  ['a short text whole', 'email Anna, buy milk', ['email Anna, buy milk']],
  ['a long list line by line', many(70, '\n'), [many(50, '\n'), 20]],
  ['a run-on at a comma', many(70, ', '), [`${many(50, ', ')},`, 20]],
  ['one endless word', 'x'.repeat(5000), ['x'.repeat(3800), 1]],
])('%s', (_, text, [first, left]) => {
  const now = oneTime(text);
  expect(now).toBe(first);
  const rest = text.slice(now.length).trim();
  expect(rest ? rest.split(/\n|, /).length : undefined).toBe(left);
});

test('a long story is parted between two sentences, and none of it is lost', () => {
  // Each sentence takes 51 characters with its space, so the limit of 50 things is met after 2,549
  // of them, well before 3,800 letters: four parts of 50 sentences.
  const story = 'I went to the shop and thought of the thing again. '.repeat(200).trim();
  let left = story;
  const parts: string[] = [];
  while (left) {
    const now = oneTime(left);
    parts.push(now);
    left = left.slice(now.length).trim();
  }
  expect(parts.join(' ')).toBe(story);
  expect(parts.every((part) => part.endsWith('again.'))).toBe(true);
});
