// Holding on for a moment before a pause.
export default {
  title: 'Before you pause',
  body: 'The urge to stop often passes while you hold. Let go, and nothing changes.',
  waits: 'The session pauses in {time}. Press again to keep going.',
  otherHint: 'Hungry, noisy here, stuck',
} as const;
