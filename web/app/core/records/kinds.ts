// The names that a stored intent may use.

import { CHECKPOINT_STATES, KINDS, SHAPES } from '../../../../server/engine/constants.ts';

/** Kinds that the intent pipeline plans itself. */
export const INTENT_OWNED = [
  'recurring_time',
  'recurring_frequency',
  'habit',
  'total_quantity',
  'limit',
  'event',
  'waiting',
  'backlog',
] as const;

/** Kinds that make work day by day instead of as a fixed list. */
export const INTENT_ROLLING = ['recurring_time', 'recurring_frequency', 'habit', 'total_quantity'] as const;

export { CHECKPOINT_STATES, KINDS as KIND_LIST, SHAPES };

export const among = <T extends string>(words: readonly T[], v: unknown): v is T =>
  (words as readonly unknown[]).includes(v);
