// What somebody's own work comes to in a challenge. It is worked out here from the record of their work; the server only
// hears the number.

import { dayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { plural, t } from '../base/words.ts';
import type { LogEntry } from '../core/records/history.ts';
import { S } from '../core/state.ts';
import { type ChallengeRecord, isCounter } from './records.ts';

/** All work within its time, whatever it was on. */
const worked = ({ startsAt, endsAt }: ChallengeRecord): LogEntry[] =>
  S.log.filter(({ at }) => at >= (startsAt?.at ?? 0) && at <= (endsAt?.at ?? Number.POSITIVE_INFINITY));

const minutesOf = (entries: readonly LogEntry[]): number =>
  Math.round(entries.reduce((sum, { mins }) => sum + mins, 0));

export function scoreOf(challenge: ChallengeRecord): number {
  const { id, metric } = challenge;
  if (isCounter(challenge)) {
    const entries = worked(challenge);
    if (metric === 'sessions') return entries.length;
    if (metric === 'days_started') return new Set(entries.map(({ at }) => dayStr(at))).size;
    return minutesOf(entries);
  }
  const tasks = S.tasks.filter(({ chId }) => chId === id);
  if (metric === 'sessions') return tasks.reduce((sum, task) => sum + (task.sessionsDone ?? 0), 0);
  if (metric === 'days_started') return new Set(tasks.flatMap((task) => task.startedOn ?? [])).size;
  return Math.round(tasks.reduce((sum, task) => sum + (task.spentMin ?? 0), 0));
}

/** Null where somebody isn't in it. */
export const myScoreFor = (challenge: ChallengeRecord | undefined): number | null =>
  challenge?.joined ? scoreOf(challenge) : null;

export interface Progress {
  got: number;
  need: number;
  text: string;
}

/** How far a challenge has come that counts work by itself. */
export function counterProgress(challenge: ChallengeRecord): Progress | null {
  if (!isCounter(challenge)) return null;
  const { pace, quota: need } = challenge;
  const entries = worked(challenge);
  if (pace === 'target') {
    const got = minutesOf(entries);
    const text = need ? t('v2.progress.ofWhich', { done: fmtHm(got), total: fmtHm(need) }) : fmtHm(got);
    return { got, need, text };
  }
  const got = entries.length;
  const text = need
    ? t('v2.ch.sessionsOf', { done: got, total: need })
    : plural('v2.insights.sessionsN', got);
  return { got, need, text };
}
