// What is on now.
export default {
  cancelled: 'It is off today',
  eyebrow: 'On now',
  went: 'I went',
} as const;
