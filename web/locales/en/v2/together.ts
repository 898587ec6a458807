// What a challenge's people did together: plural sets by metric (sessions, focus, days started).
export default {
  privacy: 'Nobody here sees your name or your number, only what everyone has done together.',
  standing: 'You keep the coins, and the routine still counts. Only the clean run has gone.',
} as const;
