// What the engine read in a sentence, as it is kept on goals, steps and tasks.

import { isRecord, type Plain } from '../../base/records.ts';
import { number } from './hold.ts';
import { among, SHAPES } from './kinds.ts';

/** Five hundred hours. */
const MOST_MINUTES = 30_000;
const MOST_THINGS = 10_000_000;

function banked(x: Plain, key: 'doneMinutes' | 'doneQuantity', max: number): void {
  if (x[key] === undefined) return;
  const n = number(x[key]);
  if (n >= 0) x[key] = Math.min(max, Math.round(n * 100) / 100);
  else delete x[key];
}

export function holdIntent(x: Plain): void {
  if (x.intent !== undefined && x.intent !== null && !isRecord(x.intent)) x.intent = null;
}

/** The facts that a goal and a step may both carry. */
export function holdCommitment(x: Plain): void {
  holdIntent(x);
  const asked = x.requirement;
  if (isRecord(asked)) {
    if (!among(SHAPES, asked.shape)) x.requirement = { ...asked, shape: 'sessions' };
  } else if (asked !== undefined && asked !== null) x.requirement = null;
  banked(x, 'doneMinutes', MOST_MINUTES);
  banked(x, 'doneQuantity', MOST_THINGS);
}
