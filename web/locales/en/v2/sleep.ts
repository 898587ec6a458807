// The card at night.
export default {
  nightAsk: 'Going to sleep?',
  yesNow: 'Yes, now',
  earlier: 'It was earlier',
  upAlready: 'I am up again',
  saved: 'Asleep at {time}. Good night.',
} as const;
