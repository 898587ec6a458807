// The reading list and reading pace.
import { counted } from '../../counted.ts';

export default {
  plannedOver: counted('Planned for today.', 'Planned over {count} days, starting today.'),
  taskName: '{name}: pages {from} to {to}',
} as const;
