// Asking before finishing early.
export default {
  body: 'You are {done} into {planned}. There is {left} left on the clock.',
  nudge: 'If it is done, it is done. If it only feels long, the next few minutes are usually the easy ones.',
  sure: 'Yes, it is done',
  title: 'Is it really done?',
} as const;
