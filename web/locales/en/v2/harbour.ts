import { counted } from '../../counted.ts';

export default {
  nextLine: counted(
    'The next house stands after {count} more day with a session.',
    'The next house stands after {count} more days with a session.',
  ),
} as const;
