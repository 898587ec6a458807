// The date of birth, asked once when an account is made.
export default {
  enterDob: 'Enter your date of birth.',
  label: 'Date of birth',
  fourDigits: 'Write the year with all four digits, such as 1990.',
  notYet: 'You need to be a little older to have an account.',
} as const;
