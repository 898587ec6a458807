// What to do now. The functions take what came in as it is and read it here.

import type { Queue, Spread } from '../types.ts';
import { finite, record, text } from '../values.ts';
import { defer, type Learned, learned, type Reason, reason, sessionMinutes } from './fit.ts';
import { friction } from './friction.ts';
import { readItem, readItems, readMoment } from './measures.ts';
import { fits, queue } from './queue.ts';
import { spread } from './spread.ts';

const answer = (items: unknown, moment: unknown, zone: string): Queue =>
  queue(readItems(items), readMoment(moment, zone));

export const rank = {
  queue: answer,
  order: (items: unknown, moment: unknown, zone: string): string[] => answer(items, moment, zone).ids,
  blocking: (items: unknown, moment: unknown, zone: string): Queue['blocking'] =>
    answer(items, moment, zone).blocking,
  fits(item: unknown, moment: unknown, zone: string): boolean {
    const read = readItem(item);
    return read !== null && fits(read, readMoment(moment, zone));
  },
  fit(item: unknown, moment: unknown, zone: string): number {
    const read = readItem(item);
    const now = readMoment(moment, zone);
    return read ? sessionMinutes(read, now) : now.prefLen;
  },
  reason(item: unknown, moment: unknown, zone: string): Reason | null {
    const read = readItem(item);
    return read && reason(read, readMoment(moment, zone));
  },
  friction(item: unknown, moment: unknown, zone: string): number {
    const read = readItem(item);
    return read ? friction(read, readMoment(moment, zone)) : 0;
  },
  defer(item: unknown, moment: unknown, zone: string): number {
    const read = readItem(item);
    return read ? defer(read, readMoment(moment, zone)) : 0;
  },
  learned(totals: unknown, typed: unknown, cat: unknown): Learned | null {
    const t = record(totals) ?? {};
    return learned(finite(t.n) ?? 0, finite(t.est) ?? 0, finite(t.act) ?? 0, finite(typed) ?? 0, text(cat));
  },
  spread: (request: unknown): Spread | null => spread(record(request) ?? {}),
};
