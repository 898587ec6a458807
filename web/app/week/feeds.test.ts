// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { applyFeeds } from './feeds.ts';

// Checks that applyFeeds sets link entries beside the user's own, reports whether the week
// changed, and takes them out again once the links are gone. The state is reset to a copy of the
// defaults beforehand.
beforeEach(() => replaceState(clone(DEFAULTS)));

const entry = {
  id: 'fd1-x',
  name: 'Lecture',
  day: 2,
  start: '10:00',
  end: '11:00',
  source: 'feed',
  feed: '1',
};
/**
 * The same fields in reverse order: a different order of keys must not count as a change.
 */
const turned = Object.fromEntries(Object.entries(entry).reverse());
/**
 * The link's id is a number while the entry says '1'; they match because linkOf turns the id into
 * text.
 */
const list = (...entries: unknown[]) => [{ id: 1, name: 'Term', checkedAt: 1, failing: false, entries }];

test('the week follows the links, and nothing is written when nothing changed', () => {
  const own = { id: 'own', name: 'Mine', day: 1, start: '09:00', end: '10:00' };
  S.timetable = [own];
  const names = () => S.timetable.map((e) => e.name);
  expect([applyFeeds(list(entry)), names()]).toEqual([true, ['Mine', 'Lecture']]);
  expect(applyFeeds(list(turned))).toBe(false);
  // What doesn't say that it is the link's own stays outside: it could never be taken out again.
  expect(applyFeeds(list(entry, { ...entry, id: 'own', source: undefined }, 'x'))).toBe(false);
  expect([applyFeeds([]), S.timetable]).toEqual([true, [own]]);
});
