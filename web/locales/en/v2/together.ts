// What a challenge's people did together: plural sets by metric (sessions, focus, days started).
import { counted } from '../../counted.ts';

export default {
  privacy: 'Nobody here sees your name or your number, only what everyone has done together.',
  standing: 'You keep the coins, and the routine still counts. Only the clean run has gone.',
  focus: counted(
    '{count} person, {amount} of focus between you.',
    '{count} people, {amount} of focus between you.',
  ),
  sessions: counted(
    '{count} person, {amount} sessions between you.',
    '{count} people, {amount} sessions between you.',
  ),
  days: counted(
    '{count} person, {amount} days started between you.',
    '{count} people, {amount} days started between you.',
  ),
} as const;
