// What the application noticed about how this person works. Every number in it is divided by, so none may be off.

import { isRecord, type Plain } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { held, over } from './hold.ts';

/**
 * One tally of estimates against what was needed: a count beside two sums. After coerceLearn each
 * of the three is a finite number from 0 to 1e9.
 */
export interface Estimated {
  n: number;
  est: number;
  act: number;
}

/**
 * The stored shape. `reading` is optional, so a profile without it is whole; the other members are
 * expected in the default that coerceLearn gets, which fills in whatever a stored copy lacks.
 */
export interface LearnProfile {
  v: 1;
  est: { all: Estimated; byCat: Record<string, Estimated> };
  focus: {
    n: number;
    target: number;
    actual: number;
    over: number;
    byLen: Record<string, { n: number; actual: number; over: number }>;
  };
  breaks: { offered: number; taken: number; skipped: number; recMin: number; tookMin: number; back: number };
  byHour: Record<string, { n: number; min: number; done: number }>;
  byCue: Record<string, { started?: number; rolled?: number }>;
  rolls: Record<string, number>;
  firstHour: Record<string, number>;
  firstDay: Day | '';
  feats: Record<string, Instant>;
  reading?: { n: number; pages: number; min: number };
  at: Instant;
}

/**
 * Reads just the named keys, so other members of `v` are dropped. A missing or unreadable number
 * becomes 0, a negative one is raised to 0, and a number kept as text still counts: { n: '12',
 * est: -3 } read for n, est and act gives 12, 0 and 0.
 */
const counts = <K extends string>(v: unknown, ...keys: K[]): Record<K, number> => {
  const from: Plain = isRecord(v) ? v : {};
  return Object.fromEntries(keys.map((k) => [k, held(from[k], 0, 1e9)])) as Record<K, number>;
};

/** The entries of a record whose keys pass and whose values are records, each made anew. */
function entries<T>(
  v: unknown,
  fits: (key: string) => boolean,
  make: (value: Plain) => T,
): Record<string, T> {
  const out: Record<string, T> = {};
  // An entry whose key or value doesn't fit is left out alone; the others stay. An hour "24" goes,
  // for example, while "23" beside it is kept.
  if (isRecord(v)) for (const [k, x] of Object.entries(v)) if (fits(k) && isRecord(x)) out[k] = make(x);
  return out;
}

export function coerceLearn(value: unknown, standard: LearnProfile): LearnProfile {
  // This checks the top level only: `learn.est` is surely a record if the default's is, but
  // `learn.est.all` may still be missing or of another type. That is why the nested tallies below
  // are built again through counts and entries, which both accept undefined.
  const learn = over(value, standard);
  const estimated = (v: unknown) => counts(v, 'n', 'est', 'act');
  return {
    ...learn,
    v: 1,
    est: {
      all: estimated(learn.est.all),
      byCat: entries(learn.est.byCat, (k) => k.length <= 40, estimated),
    },
    focus: {
      ...counts(learn.focus, 'n', 'target', 'actual', 'over'),
      byLen: entries(
        learn.focus.byLen,
        (k) => /^\d{1,3}$/.test(k),
        (v) => counts(v, 'n', 'actual', 'over'),
      ),
    },
    breaks: counts(learn.breaks, 'offered', 'taken', 'skipped', 'recMin', 'tookMin', 'back'),
    byHour: entries(
      learn.byHour,
      (k) => /^(\d|1\d|2[0-3])$/.test(k),
      (v) => counts(v, 'n', 'min', 'done'),
    ),
    at: held(learn.at, 0, 1e15),
  };
}
