import { counted } from '../../counted.ts';

export default {
  sessionsN: counted('{count} session', '{count} sessions'),
} as const;
