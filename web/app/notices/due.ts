// What is said of everything that has fallen due since the last look: as little as will do.
import { grouped } from '../base/records.ts';
import { nameList } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import type { ReminderItem } from './items.ts';

export interface Moment {
  /** What it is about: of one thing only the latest moment is said. */
  key: string;
  /** When it is to be said. */
  at: Instant;
  /** Behind a sleep or a session it is worth a word until then. */
  until: Instant;
  title: string;
  /** What holds at the moment of speaking: "in 15 minutes" is true only once. */
  body(now: Instant): string;
  tag: string;
  /** Whether there is still something to say. */
  due(): boolean;
  /** Until then the words that it has in time are true; else until it isn't worth any. */
  holds?: Instant;
  /** What rings, of one that does. */
  rings?: ReminderItem;
  /** Said by itself, at any hour, in a session and in a calm period, too. */
  anyway?: boolean;
}

export interface Notice {
  title: string;
  body: string;
  tag: string;
  /** The tags of everything it tells of. */
  tags: string[];
  rings?: ReminderItem;
}

/** A browser lets a page in the background look at the clock once a minute. */
export const ON_TIME_MS = 2 * 60_000;

/** What says the same of several things says it once: "Tablets, Stretching and Water. Time for it." */
function joined(moments: readonly Moment[], now: Instant): Notice[] {
  const byBody = grouped(moments, (m) => m.body(now));
  return [...byBody].map(([body, same]) => {
    const rings = same.find((m) => m.rings)?.rings;
    return {
      title: nameList(same.map((m) => m.title)),
      body,
      tag: (same[0] as Moment).tag,
      tags: same.map((m) => m.tag),
      ...(rings && { rings }),
    };
  });
}

/**
 * What falls due now is said as it was meant. What was missed, because the computer slept or somebody worked, is not
 * made up for: of all of it one notice comes, about what can wait least, and only when nothing else speaks. What is
 * said anyway is each said by itself, however late.
 */
export function toSay(due: readonly Moment[], now: Instant): Notice[] {
  const last = new Map<string, Moment>();
  for (const m of [...due].sort((a, b) => a.at - b.at)) last.set(m.key, m);
  const alone = [...last.values()].filter((m) => m.anyway && m.until > now);
  const things = [...last.values()].filter((m) => !m.anyway);
  const onTime = things.filter((m) => now - m.at <= ON_TIME_MS);
  const missed = things.filter((m) => m.until > now).sort((a, b) => a.until - b.until);
  const others = onTime.length ? joined(onTime, now) : joined(missed, now).slice(0, 1);
  return [...alone.flatMap((m) => joined([m], now)), ...others];
}
