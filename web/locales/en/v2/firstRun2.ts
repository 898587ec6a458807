// The first question after the name: what usually stops somebody.
export default {
  optFlat: 'I have no energy for it',
  optPerfect: 'It has to be done properly',
  struggleT: 'What usually gets in the way of starting?',
} as const;
