// The one place where work is written into the account's history, whether a session timed it or somebody told of it.
import { dayStr, todayStr } from '../base/days.ts';
import { own } from '../base/records.ts';
import type { Instant } from '../core/plain.ts';
import { TOLD } from '../core/records/counted.ts';
import { FEED_MAX, LOG_MAX, type LogEntry } from '../core/records/history.ts';
import { S } from '../core/state.ts';

/** The most minutes one unbroken sitting is credited with: past anybody's, and short of a night. */
export const MAX_SESSION_MIN = 480;

export interface Work {
  /** Without one it isn't in the feed. */
  name?: string | undefined;
  cat?: string | undefined;
  mins: number;
  /** When it ended. */
  at?: number;
  /** When it began. */
  start?: number;
  /** Left before its end. */
  partial?: boolean;
  /** Stepped out of: the minutes count, but no sitting was finished. */
  unfinished?: boolean;
  /** Told afterwards. */
  late?: boolean;
  /** Minutes that the device slept. */
  away?: number;
  /** How far the server's clock is ahead of this one. */
  off?: number;
}

/** Enters work in the feed and the log, and counts it. Gives the moment by which the entry is known; the caller pays, saves and draws. */
export function bookWork(work: Work): Instant {
  const { name, cat = 'Other', mins, start, partial, unfinished, late, away, off } = work;
  let { at = Date.now() } = work;
  // Copies of the account know an entry by its moment: two told in one breath are still two, and none is taken for one
  // that was taken back.
  while (S.log.some((entry) => entry.at === at) || S.pays?.some(({ id }) => id === `${TOLD} ${at}`)) at += 1;
  const marks = {
    ...(start && { start }),
    ...(late && { late }),
    ...(away && { away }),
    ...(off && { off }),
  };
  if (name !== undefined && mins) {
    const entry = { nm: name, cat, mins, at, ...(partial && { partial }), ...marks };
    S.feed = [entry, ...S.feed].slice(0, FEED_MAX);
  }
  S.log = [...S.log, { at, mins, cat, ...marks, ...(unfinished && { unfinished }) }].slice(-LOG_MAX);
  const { memory } = S;
  memory.focusMin += mins;
  if (!unfinished) {
    memory.sessions += 1;
    memory.byCat[cat] = (own(memory.byCat, cat) ?? 0) + mins;
  }
  return at;
}

/** Takes a finished sitting out of the history again. */
export function unbookWork({ at, mins, cat = 'Other' }: LogEntry): void {
  S.log = S.log.filter((entry) => entry.at !== at);
  S.feed = S.feed.filter((entry) => entry.at !== at);
  const { memory } = S;
  memory.focusMin = Math.max(0, memory.focusMin - mins);
  memory.sessions = Math.max(0, memory.sessions - 1);
  memory.byCat[cat] = Math.max(0, (own(memory.byCat, cat) ?? 0) - mins);
}

/** The session that began then as it stands in the record, from whichever device. */
export const bookedAs = (began: number | null | undefined): LogEntry | undefined =>
  began ? S.log.find(({ start }) => start === began) : undefined;

export const isBooked = (began: number | null | undefined): boolean => !!bookedAs(began);

/** A session that is in the record was worked on until `at`, and came to so many minutes. The caller pays and saves. */
export function bookOn(entry: LogEntry, mins: number, at: number): void {
  const more = mins - entry.mins;
  const longer = <T extends LogEntry>(one: T): T => {
    if (one.start !== entry.start) return one;
    const { away, ...rest } = one;
    return { ...(rest as T), mins, at };
  };
  S.log = S.log.map(longer);
  S.feed = S.feed.map(longer);
  const { memory } = S;
  memory.focusMin += more;
  const { cat = 'Other' } = entry;
  if (!entry.unfinished) memory.byCat[cat] = (own(memory.byCat, cat) ?? 0) + more;
}

/** Focused minutes of today. */
export function todayFocusMin(): number {
  const today = todayStr();
  return S.log.reduce((sum, e) => sum + (dayStr(e.at) === today ? e.mins : 0), 0);
}
