// What makes a task hard to begin, from what can be seen of it: 0 to 100.

import { type Item, lengthOf, type ReadMoment } from './measures.ts';

const DAY_MS = 86_400_000;

const VAGUE = [
  'stuff',
  'thing',
  'sort out',
  'deal with',
  'figure out',
  'think about',
  'work on',
  'look into',
  'catch up',
  'organise',
  'organize',
  'plan',
  'everything',
  'project',
  'admin',
];
const vague = new RegExp(`\\b(?:${VAGUE.join('|')})s?\\b`, 'i');

export function friction(item: Item, moment: ReadMoment): number {
  if (!item.open) return 0;
  const since = Math.max(item.created, item.deferAt ?? 0);
  const days = since > 0 ? Math.floor((moment.nowMs - since) / DAY_MS) : 0;
  const beyond = (item.size ?? lengthOf(item, moment)) - 50;
  const name = item.name.trim();
  return (
    Math.min(48, 12 * Math.floor(item.deferrals)) +
    Math.min(20, 2 * Math.max(0, days - 2)) +
    Math.min(20, Math.max(0, Math.floor(beyond / 10))) +
    (vague.test(name) ? 12 : name !== '' && !/\s/.test(name) ? 6 : 0)
  );
}
