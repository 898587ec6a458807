// What the engine, the server and the page agree on without asking.

export const CHECKPOINT_STATES = ['pending', 'delivered', 'delayed', 'cancelled', 'not_needed'] as const;
export type CheckpointState = (typeof CHECKPOINT_STATES)[number];

/** How many days ahead a commitment is laid out, today included. */
export const HORIZON_DAYS = 14;

/** Always read as the operation `replan`. */
export const REPLAN_TEXT = 'Plan the hours left';

/** Every kind that an intent, a goal, a step or a task may carry. */
export const KINDS = [
  'event',
  'task',
  'project',
  'recurring_time',
  'recurring_frequency',
  'total_quantity',
  'habit',
  'limit',
  'outcome',
  'learning',
  'event_prep',
  'checkpoint',
  'waiting',
  'backlog',
] as const;

/** Stored and sent as these English words; only their labels are translated. */
export const CATS = ['Study', 'Work', 'Startup', 'Fitness', 'Reading', 'Admin', 'Other'] as const;

/** The parts of a day, in their order. */
export const CUES = ['breakfast', 'morning', 'midday', 'afternoon', 'dinner', 'evening'] as const;
export const PERIODS = ['day', 'week', 'month', 'year'] as const;
export const SHAPES = ['sessions', 'time', 'frequency', 'quantity', 'limit'] as const;
export const RHYTHMS = ['daily', 'weekdays', 'weekly', 'monthly', 'yearly', 'interval'] as const;
