// What the page holds itself rather than asking for.

export const CHECKPOINT_STATES = ['pending', 'delivered', 'delayed', 'cancelled', 'not_needed'] as const;
export type CheckpointState = (typeof CHECKPOINT_STATES)[number];

/** How many days ahead a commitment is laid out, today included. */
export const HORIZON_DAYS = 14;

/** Always read as the operation `replan`. */
export const REPLAN_TEXT = 'Plan the hours left';
