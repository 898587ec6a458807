// Asking before finishing early.
export default {
  body: 'You are {done} into {planned}. There is {left} left on the clock.',
  sure: 'Yes, it is done',
  title: 'Is it really done?',
} as const;
