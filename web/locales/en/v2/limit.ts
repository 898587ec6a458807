// Logging an amount against a limit.
export default {
  amount: 'Amount',
  howMuch: 'How much so far today?',
  log: 'Log what you used',
  minutes: 'Minutes',
  saved: 'Logged.',
} as const;
