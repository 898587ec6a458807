// The first run: questions, their options, the reply to each answer, the hardest-part cards, the tour cards, the wake-up and turn-in choices.
export default {
  aboutAMinute: 'about a minute',
  aboutFiveMinutes: 'about five minutes',
  cannotPlan: 'I cannot plan a week',
  fullSetupNote: 'Thirteen short screens. Skip any of them, and it remembers where you stopped.',
  hardestPart: 'What is the hardest part?',
  hardestPartNote:
    'Pick everything that sounds like you. You can choose more than one. Tolvek uses these to decide what to show you first, and you can change them later.',
  howMuchToSetUp: 'How much do you want to set up?',
  notSuggestedNote:
    'Tolvek did not think you needed these from what you told it. That is a default, not a decision. Add any of them now or later.',
  notSuggestedStillYours: 'Not suggested, still yours',
  noted: 'Noted.',
  notedInYourWords: 'Noted, in your words.',
  oneBadDay: 'One bad day and I stop',
  onePartOfIt: 'That is one part of it. The rest takes about a minute.',
  q: {
    domain: {
      b: 'Just so the categories match your life instead of a template.',
      t: 'What is on your plate?',
    },
    peak: {
      b: 'Tolvek will put the harder things here and leave the rest alone.',
      t: 'When does your head actually work?',
    },
    span: {
      b: 'A guess is fine. Tolvek adjusts to what actually happens.',
      t: 'How long can you usually hold focus?',
    },
    struggle: {
      b: 'Pick anything that sounds familiar. This shapes what Tolvek says when you are stuck.',
    },
    want: {
      b: 'This decides how much Tolvek does for you and how much it stays out of the way.',
      t: 'What would actually help?',
    },
  },
  setUpTolvek: 'Set up Tolvek',
  startThenDrift: 'I start and then drift',
  startingHard: 'Starting is the hard part',
  tolvekIsSetUp: 'Tolvek is set up',
  tooMuchChoice: 'Too much to choose from',
  turningIn: 'Turning in',
  turningInDesc: 'Nothing else gets scheduled today. If you actually stopped earlier, say when.',
  withTolvek: 'With Tolvek',
  youAreUp: 'You are up',
  youAreUpDesc: 'Tolvek plans from now until you turn in. If you have been up a while, say when instead.',
} as const;
