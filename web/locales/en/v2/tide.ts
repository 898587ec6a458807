// The tide reward.
import { counted } from '../../counted.ts';

/**
 * The whole sentence is given twice, since "1 hour" becomes "3 hours".
 */
export default {
  msg: 'The tide came in',
  sub: counted(
    '{count} hour on the momentum you already had.',
    '{count} hours on the momentum you already had.',
  ),
} as const;
