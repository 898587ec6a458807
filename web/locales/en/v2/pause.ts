// Pausing and resuming goals and books.
import { counted } from '../../counted.ts';

export default {
  bookPaused: counted(
    '{name} is paused. {count} reading session leaves the plan.',
    '{name} is paused. {count} reading sessions leave the plan.',
  ),
} as const;
