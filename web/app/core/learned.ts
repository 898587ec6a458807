// What the learning record says: sums and counts of how this person's work goes, never a history.
import { fmtHm } from '../base/lengths.ts';
import { own } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { Estimated, LearnProfile } from './records/learn.ts';
import { S } from './state.ts';
import { catLabel } from './task.ts';

/** The record, with the section that is added on first use. */
export function learn(): LearnProfile & { reading: NonNullable<LearnProfile['reading']> } {
  S.learn.reading ??= { n: 0, pages: 0, min: 0 };
  return S.learn as ReturnType<typeof learn>;
}

/** Fewer finished pieces of work than this say nothing. */
const ENOUGH = 3;

const ratio = (e: Estimated | undefined) => (e && e.n >= ENOUGH && e.est > 0 ? e.act / e.est : null);

/** How long work really takes against what was said: by category, else over everything, as for the empty one. */
export function estimateBias(
  cat: string | null | undefined,
): { ratio: number; n: number; basis: 'cat' | 'all' } | null {
  const { all, byCat } = S.learn.est;
  const one = own(byCat, cat ?? 'Other');
  const byOne = ratio(one);
  if (byOne !== null) return { ratio: byOne, n: (one as Estimated).n, basis: 'cat' };
  const byAll = ratio(all);
  return byAll === null ? null : { ratio: byAll, n: all.n, basis: 'all' };
}

export interface Learned {
  minutes: number;
  longer: boolean;
  pct: number;
  n: number;
  cat: string;
}

/** What to plan for work of this kind. The number that was typed is never changed. */
export function learnedEstimate(cat: string | null | undefined, typed: number): Learned | null {
  const name = cat || 'Other';
  const record = own(S.learn.est.byCat, name);
  if (!record) return null;
  return globalThis.TOLVEK_RANK?.learned(record, Math.round(typed), name) ?? null;
}

export const learnedLine = (l: Learned): string =>
  t(l.longer ? 'v2.learned.longer' : 'v2.learned.shorter', {
    time: fmtHm(l.minutes),
    cat: catLabel(l.cat),
    pct: l.pct,
    n: l.n,
  });

/** Counts one task moved to later against the part of the day it was tied to. */
export function learnRoll(cue: string | null | undefined): void {
  if (!cue) return;
  const entry = own(S.learn.byCue, cue) ?? {};
  S.learn.byCue[cue] = { ...entry, rolled: (entry.rolled ?? 0) + 1 };
  S.learn.at = Date.now();
}

interface EstimateHint {
  text: string;
  likely: number;
  /** Finished tasks that it is learned from: of this kind, or of all. */
  n: number;
  basis: 'cat' | 'all';
}

/** What history says of a typed estimate, when it is worth saying. */
export function estimateHint(cat: string, typed: number): EstimateHint | null {
  const bias = estimateBias(cat);
  if (!bias || !typed || (bias.ratio > 0.9 && bias.ratio < 1.1)) return null;
  const likely = Math.round(typed * bias.ratio);
  if (Math.abs(likely - typed) < 10) return null;
  const { n, basis } = bias;
  const time = fmtHm(likely);
  const text =
    basis === 'cat'
      ? t('v2.estimate.usuallyCat', { cat: catLabel(cat), time, n })
      : t('v2.estimate.usuallyAll', { time, n });
  return { text, likely, n, basis };
}

/** Faster than this nobody reads: the page number was mistyped. */
const PAGES_A_MINUTE = 10;
const READING_MIN = 5;

/** Counts one reading sitting towards the person's pace. */
export function learnReading(pages: number, minutes: number): void {
  const [read, min] = [Math.round(pages) || 0, Math.round(minutes) || 0];
  if (read <= 0 || min < READING_MIN || read > min * PAGES_A_MINUTE) return;
  const { reading } = learn();
  reading.n += 1;
  reading.pages += read;
  reading.min += min;
  S.learn.at = Date.now();
}

/** Pages an hour, once there are sittings enough to tell. */
export function learnedReadingPace(): { pace: number; n: number } | null {
  const { n, pages, min } = learn().reading;
  if (n < ENOUGH || min <= 0) return null;
  return { pace: Math.min(500, Math.max(1, Math.round((pages / min) * 60))), n };
}
