// What the planner's plain rules answer, on the server and in the demonstration.
export default {
  planAdded: 'Added as written. Open it to say more.',
  planExams: 'Tell me each exam with its day, one on a line. For example: Statistics exam on 15 December.',
  planNoAnswer: "I can't answer that. Your words are still in the box.",
  planNothing: 'Nothing is waiting for you right now.',
  planRevision: 'Your plan holds the revision for {names}.',
  planSame: 'Nothing else can wait, so your plan stays as it is.',
  planSpread: 'What matters most is on the next working days, two things a day at most.',
  planSpreadNone: 'Nothing is waiting for a day. What has a date is already in your plan.',
  planStart: 'Start with {name}, for {minutes} minutes.',
  planStays: 'This stays: {names}.',
  planStaysNone: 'Nothing has to happen now.',
  planUnread:
    'I left this as it is, because I was not sure what to change: "{words}". Its row in Tasks can do it.',
  planWaits: 'This can wait until {day}: {names}.',
} as const;
