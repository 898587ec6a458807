// The names that a stored intent may use.

import { CHECKPOINT_STATES, KINDS } from '../../../../server/engine/constants.ts';
import { isHhmm } from '../../base/clock.ts';
import { validDay } from '../../base/days.ts';
import type { RequirementShape } from './task.ts';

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

export { CHECKPOINT_STATES, KINDS as KIND_LIST };

export const SHAPES: readonly RequirementShape[] = ['sessions', 'time', 'frequency', 'quantity', 'limit'];

export const shapeRules = () => ({ KIND_LIST: KINDS, CHECKPOINT_STATES, SHAPES, isDay: validDay, isHhmm });

export const among = <T extends string>(words: readonly T[], v: unknown): v is T =>
  (words as readonly unknown[]).includes(v);
