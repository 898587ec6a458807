// Sittings left on a step.
export default {
  sessionsRemaining: '{count} sittings to go, {coins} coins when the step is done.',
} as const;
