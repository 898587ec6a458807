// What goals ask for, and what weeks hold.
export default {
  closeToLimit: 'That is close to what a week holds.',
  overCommitted: 'Your goals ask for more than a week holds. One of them can wait.',
  whatDoYouWantToBeTrue: 'What do you want to be true?',
  willNotFit: 'This will not fit before its day.',
} as const;
