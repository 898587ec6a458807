// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { setTaskLink } from './meet.ts';

test('only a web address becomes a task’s link, and an empty field takes it off', () => {
  replaceState(clone(DEFAULTS));
  S.tasks = [{ id: 'a', name: 'Call', status: 'queued', created: 1 }];
  // The values go to the same task one after another, so each result also shows what the earlier
  // ones left behind.
  const kept = [' https://zoom.us/j/1 ', 'zoom.us/j/2', 'javascript:alert(1)', 'https://a b', ''].map(
    (value) => {
      setTaskLink('a', value);
      return S.tasks[0]?.link;
    },
  );
  // The first is stored trimmed, the next three are refused and leave it alone, and the empty one
  // removes the property.
  expect(kept).toEqual([...Array(4).fill('https://zoom.us/j/1'), undefined]);
});
