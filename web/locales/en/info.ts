// Sittings left on a step.
import { counted } from '../counted.ts';

export default {
  sessionsRemaining: counted(
    '{count} sitting to go, {coins} coins when the step is done.',
    '{count} sittings to go, {coins} coins when the step is done.',
  ),
} as const;
