// One day in the order of time.
import { counted } from '../../counted.ts';

export default {
  add: 'Add something',
  at: '{name} at {time}',
  empty: 'Nothing on this day.',
  more: counted('{count} more', '{count} more'),
  next: 'Next fixed thing',
  rest: 'No room left on this day for {names}.',
} as const;
