// What the three ways of looking after somebody mean, and meals that come first.
export default {
  offNote: 'Days are planned by your hours alone.',
  balanceNote: 'Now asks about sleep and meals, and says when bedtime is near. The plan stays yours.',
  priorityNote: 'Work is planned around sleep and meals, and a meal that is due comes before the next task.',
  mealNudge: 'It is time for {meal}',
  mealNudgeBody: 'Something small is fine. The work waits.',
  medHold: 'The next task waits until you have answered.',
  bedSoon: 'Bedtime is in half an hour',
  bedSoonBody: 'What is open can wait.',
  notifyLabel: 'Reminders for all of this',
  notifyNote: 'They come while Tolvek is open in a tab.',
  mealNow: '{meal}, {from} to {to}',
  mealNowBody: 'The next task waits until you have eaten.',
  hadIt: 'I have eaten',
  in15: 'In 15 minutes',
  skipToday: 'Not today',
} as const;
