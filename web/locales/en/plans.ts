// How a shared plan ended.
export default {
  calledOff: 'Called off',
  didNotHappen: 'Did not happen',
  timeWentPast: 'The time went past',
} as const;
