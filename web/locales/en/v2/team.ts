// Setting up a goal with others, and what they deliver.
export default {
  askAgain: 'Noted. Tolvek asks again in {days}.',
  giveOne: 'Say at least one thing that somebody delivers.',
  giveYourself: 'Add your own part too: that is what gets planned.',
  hoursAbove: 'Say how many hours "{what}" takes you.',
  needDate: 'Each of them needs a date.',
  partIn: "{name}'s part is in.",
  sayWho: 'Say who delivers "{what}".',
  setUpMany: 'Set up. Your part is in the plan, and Tolvek asks about the other {commitments} on their days.',
  setUpOne: 'Set up. Your part is in the plan, and Tolvek asks about the other one on its day.',
} as const;
