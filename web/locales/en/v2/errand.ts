// The way to an errand and back.
export default {
  getBack: 'The way back',
  getThere: 'The way there',
} as const;
