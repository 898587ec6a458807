// Lines that a person may have in wording of their own.
export default {
  emptyNow: 'Nothing is waiting. That is allowed.',
  returnLine: 'Everything is where you left it. Start as small as you like.',
  startNudge: 'Five minutes are enough to begin.',
  welcome: 'Good to have you here.',
} as const;
