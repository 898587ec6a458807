// The weekly rhythm: days with a session against the target one chose.
import { counted } from '../../counted.ts';

export default {
  label: 'This week',
  met: 'Your week is met.',
  of: counted('of {count} day', 'of {count} days'),
} as const;
