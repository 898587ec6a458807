// Rolling commitments: how often, how much, conflicts.
export default {
  ceiling: 'at most {amount} a {period}',
  conflict2: 'With this, your plans need {total} a week, and you have been managing about {have}.',
  conflictAsk2: 'Nothing was cut. You can make it smaller, give it longer, or keep it as it is.',
  dayOver: 'One day is carrying more than it usually holds.',
  daysOver: '{days} days are carrying more than they usually hold.',
  each: '{amount} each time',
  eventAndPrep: 'The date and the preparation for it are two separate things here.',
  everyDay: 'every day',
  everyNamed: 'every {days}',
  everyWeekday: 'every weekday',
  forDays: 'for {days} days',
  moreThanDays:
    'That is more work than the days before the date can hold. All of it is in the plan, some of it past the date.',
  oncePer: 'once a {period}',
  set: 'It is in your plan.',
  timesPer: '{count} times a {period}',
  tooManyPieces: 'That is more than Tolvek lays out at once. The rest arrives as the days come.',
  total: '{amount} in total',
  unknownCost: 'Tolvek cannot work out the hours until you say how long one takes.',
  unitsPer: '{amount} a {period}',
  until: 'until {date}',
} as const;
