// Effort estimates.
import { counted } from '../../counted.ts';

/**
 * In hoursOf, {count} is the number of sittings and {len} the minutes of each: 4 and 25 read
 * “about 4 sittings of 25 min”.
 */
export default {
  hoursOf: counted(
    '{time} of work, about {count} sitting of {len} min.',
    '{time} of work, about {count} sittings of {len} min.',
  ),
  sessionsOf: 'About {time} of work at {len} min a sitting.',
  totalEffort: 'Total effort, not the length of one sitting.',
  usuallyAll: 'Work like this usually takes you around {time}, on your last {n}.',
  usuallyCat: '{cat} usually takes you around {time}, on your last {n}.',
} as const;
