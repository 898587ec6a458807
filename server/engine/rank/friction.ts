// What makes a task hard to begin, from what can be seen of it: 0 to 100.

import { phraseIn } from '../intent/phrases.ts';
import { VAGUE } from '../intent/vocabulary.en.ts';
import { type Item, lengthOf, type ReadMoment } from './measures.ts';

const DAY_MS = 86_400_000;

export function friction(item: Item, moment: ReadMoment): number {
  if (!item.open) return 0;
  const since = Math.max(item.created, item.deferAt ?? 0);
  // With neither time known, since is 0, and no days are counted instead of the time from 1970 on.
  const days = since > 0 ? Math.floor((moment.nowMs - since) / DAY_MS) : 0;
  // Only full tens count: 200 minutes are 150 beyond and add 15, while a size of 50 or less adds
  // nothing.
  const beyond = (item.size ?? lengthOf(item, moment)) - 50;
  const words = item.name.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
  return (
    Math.min(48, 12 * Math.floor(item.deferrals)) +
    Math.min(20, 2 * Math.max(0, days - 2)) +
    Math.min(20, Math.max(0, Math.floor(beyond / 10))) +
    (phraseIn(VAGUE, words) ? 12 : words.length === 1 ? 6 : 0)
  );
}
