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
  reply: {
    struggle: {
      many: 'Then Tolvek will only ever show you one thing at a time.',
      begin: 'Tolvek will pick the first one, so you never face a blank list.',
      big: 'It will offer to cut things down before you start, not after.',
      pulled: 'Sessions keep counting when you leave, so being pulled away costs nothing.',
      forget: 'It will bring things back to you rather than waiting to be checked.',
      flat: 'Short sessions will be offered first on the days you have nothing.',
      perfect: 'Starting badly still counts here. Nothing is graded.',
    },
    peak: {
      early: 'Noted. The harder things will be put early.',
      morning: 'Noted. Mid morning gets the heavier work.',
      afternoon: 'Noted. Afternoons get the heavier work.',
      evening: 'Noted. Evenings get the heavier work.',
      late: 'Noted. Nothing will nudge you at eight in the morning.',
    },
    domain: {
      study: 'Study is in.',
      work: 'Work is in.',
      admin: 'Admin is in.',
      make: 'Making is in.',
      body: 'Training is in.',
      people: 'Replies are in.',
    },
    want: {
      decide: 'Tolvek will pick what is next without asking.',
      smaller: 'It will offer to break things down when you stall.',
      remind: 'Reminders on, at the hours you gave it.',
      quiet: 'It will hold your chosen apps and sites shut during a session.',
      company: 'You will be asked about a buddy once you are set up.',
      proof: 'Your hours and what they add up to stay on the Story tab.',
    },
    span: {
      '15': 'Sessions will start at 15 minutes.',
      '25': 'Sessions will start at 25 minutes.',
      '50': 'Sessions will start at 50 minutes.',
      '90': 'Sessions will start at 90 minutes.',
      varies: 'Sessions will start at 25 and move with what actually happens.',
    },
  },
  pain: {
    start: {
      fix: 'The reward lands when you press Start, before any work happens.',
      before: 'Open the list. Read it. Feel it. Close it.',
      after: 'One task, one button, coins the second you press it.',
    },
    quit: {
      fix: 'Nothing decays, and coming back pays more than a normal start.',
    },
    choose: {
      fix: 'One task on screen, chosen for you, with the reason shown.',
    },
    plan: {
      fix: 'Say what is coming in plain words. It writes the days.',
    },
    distract: {
      fix: 'Starting a session shuts the apps and sites you named.',
    },
  },
  startingDesc: 'I know what to do. I sit there and do not begin.',
  oneBadDayDesc: 'I do well for a week, miss a day, and never come back.',
  tooMuchChoiceDesc: 'The list is long and I cannot pick, so I pick nothing.',
  cannotPlanDesc: 'I know what is due. I cannot turn that into days.',
  startThenDriftDesc: 'I begin, and twenty minutes later I am somewhere else.',
  tour: {
    one: {
      t: 'One thing, chosen for you',
    },
    start: {
      t: 'The reward lands on Start',
    },
    block: {
      t: 'It shuts the distractions',
    },
    plan: {
      t: 'Say it in plain words',
    },
    miss: {
      t: 'Miss a day and it moves',
    },
    grow: {
      t: 'Nothing ever goes down',
    },
    know: {
      t: 'Written from the record',
    },
    help: {
      t: 'Forgotten how something works?',
    },
  },
  opt: {
    decideForMe: 'Decide for me what is next',
    smallerPieces: 'Break things into smaller pieces',
    remindMe: 'Remind me at the right moment',
    holdShut: 'Hold my distractions shut',
    alongside: 'Somebody working alongside me',
    progress: 'Show me I am getting somewhere',
    fifteen: 'About 15 minutes',
    twentyFive: 'About 25',
    fifty: 'Around 50',
    ninety: 'An hour and a half',
    training: 'Training or health',
    replies: 'People I owe replies to',
  },
} as const;
