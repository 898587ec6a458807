// Progress lines of commitments.
export default {
  ofWhich: '{done} of {total}',
  todayTime: '{done} of {total} today',
  periodTime: '{done} of {total} this {period}',
  unitsPer: '{done} of {total} {unit} this {period}',
  occurrences: '{done} of {total} this {period}',
  doneToday: 'done today',
  notDoneToday: 'not done yet today',
  run: '{done} of {total} days',
  streak: '{days} in a row',
  quantity: '{done} of {total}',
  perDayNeeded: 'about {amount} a day from here',
  perDayUnits: '{n} {unit} a day',
  everyDays: 'one every {days} days',
  nextBy: 'next by {day}',
  limitUnder: '{used} of {max} used',
  limitOver: '{used}, past the {max} you set',
} as const;
