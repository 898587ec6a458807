// Lines that a person may have in wording of their own.
export default {
  returnLine: 'Everything is where you left it. Start as small as you like.',
} as const;
