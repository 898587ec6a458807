// Finding something in the plan.
import { counted } from '../../counted.ts';

/**
 * Both forms of count are the same because "found" does not change: "1 found", "4 found".
 */
export default {
  clear: 'Clear the search',
  count: counted('{count} found', '{count} found'),
  kindDone: 'done',
  kindFixed: 'fixed',
  kindTask: 'task',
  label: 'Search the plan',
  noDate: 'No date',
  none: 'Nothing found for “{q}”.',
  placeholder: 'Search',
} as const;
