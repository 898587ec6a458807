// What the harbour's next house needs: over its plot, and as a sentence.
import { counted } from '../../counted.ts';

export default {
  ghostNeed: counted('{count} more day', '{count} more days'),
  nextLine: counted(
    'The next house stands after {count} more day with a session.',
    'The next house stands after {count} more days with a session.',
  ),
} as const;
