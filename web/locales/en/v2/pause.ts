// Pausing and resuming goals and books.
import { counted } from '../../counted.ts';

export default {
  bookPaused: counted(
    '{name} is paused. {count} reading session leaves the plan.',
    '{name} is paused. {count} reading sessions leave the plan.',
  ),
  bookResumed: '{name} is going again, planned from today.',
  pause: 'Pause',
  pausedLabel: 'Paused',
  resume: 'Resume',
} as const;
