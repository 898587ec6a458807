/*
 * Checks two readings of a sentence against one small plan: which wishes its pieces carry, and
 * which entries of the plan it is about. Both start from `tokens` and share `known` and the moment
 * `m`. The first goes on through `namesIn`, `wordsHeard` and `piecesOf`, the second through
 * `clauseAt` and `whichOf`.
 */
import { expect, test } from 'vitest';
import { momentOf } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { tokens } from '../intent/tokens.ts';
import { clauseAt } from '../message/clause.ts';
import { namesIn } from '../message/known-names.ts';
import { whichOf } from '../message/which.ts';
import type { Known } from '../types.ts';
import { piecesOf, wordsHeard } from './heard.ts';

const known: Known[] = [
  { key: 'choir', name: 'Choir practice', sort: 'week', day: '2026-10-15', at: '19:30' },
  { key: 'invoice', name: 'Invoice for the Hendersons', sort: 'task', day: '2026-10-14', items: [] },
  { key: 'hoover', name: 'Hoover the flat', sort: 'task', day: '2026-10-14', items: [] },
  { key: 'vet', name: 'Vet for Biscuit', sort: 'event', day: '2026-10-16', at: '09:10' },
  { key: 'shop', name: 'Big shop', sort: 'task', items: ['milk', 'eggs'] },
];
const m = momentOf({ today: '2026-10-14', nowHhmm: '10:15', dateOrder: 'dmy' });

/** None of these sentences was learned from. */
test.each([
  ['invoice went out this morning. what else is on today', 'done ask'],
  ['vet rang, biscuit can come thursday at 4 instead. need to get cash for the bus', 'put new'],
  ['throat like sandpaper so no choir for me', 'gone'],
  ['sat in the bath and cried a bit', 'talk'],
])('%s', (said, wishes) => {
  const t = tokens(said);
  const words = wordsHeard(new Line(t), namesIn(t, known), known, m);
  // `words` has marks in place of names, days and hours, so `piecesOf` needs the bare words too,
  // at the same indexes.
  const plain = t.map(({ w }) => w);
  expect(piecesOf(words, plain).map(({ wish }) => wish)).toEqual(wishes.split(' '));
});

test.each([
  ['sent the hendersons theirs', 'invoice'],
  ['hoovering done', 'hoover'],
  ['hendersons wait til the vet is over', 'invoice'],
  ['choir and the vet are both off', 'choir vet'],
  ['the bus was late', ''],
])('%s is about %s', (said, keys) => {
  const t = tokens(said);
  const { when } = clauseAt(new Line(t), 0, t.length, [], m);
  // Each group found holds indexes into `known`. Keys within a group are joined by a comma and
  // groups by a blank, so "choir vet" means two groups of one.
  const found = whichOf(t, known, when).map((of) => of.map((i) => known[i]!.key).join());
  expect(found.join(' ')).toBe(keys);
});
