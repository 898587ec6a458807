/*
 * Words for a medication reminder and for a length in minutes.
 */
import { counted } from '../../counted.ts';

/**
 * Both forms match because the abbreviation has no plural: 1 min, 5 min.
 */
export default {
  minutes: counted('{count} min', '{count} min'),
  reminder: 'Medication reminder',
} as const;
