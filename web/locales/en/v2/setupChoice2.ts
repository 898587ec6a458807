// The two ways to set Tolvek up.
export default {
  full: 'Go through it all',
  note: 'Either way, you can change anything later.',
  recSub: 'Set now. The next screen shows them all, each open to change.',
} as const;
