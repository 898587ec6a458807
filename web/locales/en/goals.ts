// What goals ask for, and what weeks hold.
export default {
  closeToLimit: 'That is close to what your weeks have been holding.',
  overCommitted: 'Your goals ask for more than your weeks have been holding. One of them can wait.',
  whatDoYouWantToBeTrue: 'What do you want to be true?',
  willNotFit: 'This will not fit before its day.',
} as const;
