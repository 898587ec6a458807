// How full the harbour's sail stands.
import { counted } from '../../counted.ts';

/**
 * zero has its own sentence, without {count} or {span}. The spread comes after it, so a key of the
 * same name from counted would replace it.
 */
export default {
  line: {
    zero: 'The sail rises with every day that has a start.',
    ...counted(
      'Momentum: {count} day with a start in the last {span}.',
      'Momentum: {count} days with a start in the last {span}.',
    ),
  },
} as const;
