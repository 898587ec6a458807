// The two ways to set Tolvek up.
export default {
  full: 'Go through it all',
  note: 'Either way, you can change anything later.',
  recSub: 'Chosen from what you said. You see all of it before it counts.',
  usualSub: 'The usual ones. You see all of it before it counts.',
} as const;
