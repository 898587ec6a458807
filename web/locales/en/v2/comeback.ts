// Welcoming somebody back after days away.
import { counted } from '../../counted.ts';

export default {
  away: counted('It has been {count} day. Good to see you.', 'It has been {count} days. Good to see you.'),
  rest: 'Show me everything',
  ten: 'Ten easy minutes',
} as const;
