// Pausing and resuming goals and books.
import { counted } from '../../counted.ts';

/**
 * The verb changes along with the noun, "1 task leaves" but "4 tasks leave", so the whole sentence
 * stands in each form. goalTight takes the place of goalResumed when the goal's day is close, and
 * suggests a later day or more hours.
 */
export default {
  bookPaused: counted(
    '{name} is paused. {count} reading session leaves the plan.',
    '{name} is paused. {count} reading sessions leave the plan.',
  ),
  bookResumed: '{name} is going again, planned from today.',
  goalPaused: counted(
    '{name} is paused. {count} task leaves the plan.',
    '{name} is paused. {count} tasks leave the plan.',
  ),
  goalResumed: '{name} is going again, planned from today.',
  goalTight: '{name} is going again. Its day is close: a later one or more hours a week would help.',
  pause: 'Pause',
  pausedLabel: 'Paused',
  resume: 'Resume',
} as const;
