// When tablets run low.
import { counted } from '../../counted.ts';

/**
 * The low text names the medication and left gives only the days; counted takes the singular
 * first.
 */
export default {
  low: counted('{name} has {count} day left', '{name} has {count} days left'),
  lowNote: 'A medication is running low',
  left: counted('{count} day left', '{count} days left'),
  newCount: 'How many now?',
  refilled: 'There are new ones',
} as const;
