// What a task that keeps sliding is asked.
import { counted } from '../../counted.ts';

export default {
  body: counted(
    '{name} has moved {count} time. That usually means it is too big or too vague to start, not that you lack discipline. What would help?',
    '{name} has moved {count} times. That usually means it is too big or too vague to start, not that you lack discipline. What would help?',
  ),
} as const;
