// The guide: guide.qa and guide.demo, and 8 single texts.
export default {
  intro: 'Tolvek behaves differently from a normal to-do app on purpose. This explains where and why.',
  comingBackHardest: 'Coming back is the hardest of them.',
  lowNumberHeadroom: 'A low number is headroom, never a verdict.',
  nothingHappened: 'nothing happened',
  onEveryPage: 'There, on every page. Nothing to remember from this walkthrough.',
  paidOnStarting: 'Paid on starting. Nothing is taken back if you stop.',
  spreadNotPiled: 'Spread, not piled onto today. Nothing turns red.',
  untilSessionEnds: 'Until the session ends, then back exactly as they were.',
  qa: {
    withNoConnection: {
      q: 'With no connection',
      a: 'Tolvek opens and works without a network once it has been open on this device. What you do is kept here and saved online when the network is back. Telling Tolvek in sentences waits until then.',
    },
    theHomeScreenWidget: { q: 'The home screen widget' },
    changingYourUsernamePassword: {
      q: 'Username, password and email',
      a: 'All three can be changed in Settings, under Account. A new password signs out your other devices. An email address is optional, and helps if you forget the password.',
    },
    blockingOnAComputer: {
      q: 'Programs and sites held shut',
      a: 'While a session runs, the programs and sites you chose stay shut. When it pauses or ends you can open them again. You choose them in Settings, under App blocking.',
    },
    whereYouLive: {
      q: 'Where you live',
      a: 'Your city sets the sunrise over the harbour and the numbers to call in need. It stands in Settings, under You, and may stay empty.',
    },
    movingSomethingYouCannot: {
      q: 'Moving something with a set time',
      a: 'What has a set time stays there until you move it yourself. Open it from Plan to change its day or time. If it repeats, you say whether every one of them moves.',
    },
    settingAGoal: {
      q: 'Setting a goal',
      a: 'Press the plus button, choose a goal and name an outcome, with a day if there is one. Tolvek turns it into steps and hours a week. It also says whether that fits with the rest.',
    },
    addingYourTimetableAnd: {
      q: 'Classes and shifts',
      a: 'On Plan, open "More" and choose "Classes and shifts" for what has fixed hours. Work is planned around it. A calendar file from your university or your work does the same in one go.',
    },
    theOneThingTo: {
      q: 'The one thing to do',
      a: 'Now shows one thing from your plan, with the reason under it. It looks at what has a time, what is due and how long you are free. "Not now" shows another one.',
    },
    talkingInsteadOfTyping: { q: 'Talking instead of typing' },
    startingPointsInsteadOf: {
      q: 'Starting points instead of an empty page',
      a: "Routines come with common ones to pick from, and Tell Tolvek with example sentences. Tap one and change what doesn't fit.",
    },
    beingLeftAloneWhen: {
      q: 'Being left alone',
      a: 'Notifications come only if you turn them on, and Settings, under Reach, turns them off again. "Too much right now" on Now leaves one thing on a plain ground for a while.',
    },
    seasons: {
      q: 'Seasons',
      a: "In some fortnights one thing pays a little more: starting, long sessions or coming back. Your harbour on Progress says which. Nothing is lost if it isn't yours.",
    },
    theAppChangingWith: {
      q: 'A screen that follows your week',
      a: "When a deadline is close and much is left to do, Now says so, and your routines and today's load step back. They return by themselves.",
    },
    whenWorkCanHappen: {
      q: 'When work can happen',
      a: 'Settings, under You, let you choose set hours, any time, or the time you are awake. Work is planned inside it, and you can start something at any hour. The days on which you work are chosen there, too.',
    },
    sayingWhenYouGot: {
      q: 'Saying when you got up',
      a: 'With "While awake", your day begins when you say that you are up. It ends when you say that you are going to bed. If you have been up for a while, say when instead.',
    },
    howMuchADay: {
      q: 'How much fits into a day',
      a: 'Tolvek works it out from your week and from what you have managed lately. If you would rather set the hours yourself, do so in Settings, under You.',
    },
    todaySLoadAnd: {
      q: "Today's load",
      a: 'At the foot of Now stands how full today is. It counts how long the work takes and how many different things it is.',
    },
    thingsThatAreHard: {
      q: 'Things that are hard to begin',
      a: 'Break the task into steps that are small enough to start. Open it and add them. In a session the next one stands on the screen.',
    },
    theEveningQuestion: {
      q: 'The evening question',
      a: 'After eight in the evening, on a day with a session, Tolvek asks what moved forward. One line is enough, and you can skip it. Nothing is scored.',
    },
    yourWeekWithoutAsking: {
      q: 'Your week in figures',
      a: 'Progress, under Insights, shows your last seven days. They are counted from what you did, so there is nothing to fill in.',
    },
    yourWeekAndWhy: {
      q: 'Whether a deadline fits',
      a: "For the nearest deadline, Plan says how much work is left and whether the days before it can hold it. If they can't, it says by how much. What gives way is up to you.",
    },
    theSemester: {
      q: 'The term',
      a: 'Enter the days of your term, a break and the exam period. Days in the exam period are planned fuller, days in a break much lighter.',
    },
    beingAskedWhetherYou: {
      q: 'Being asked about a class',
      a: "After a class or a shift Tolvek asks whether you were there. If you weren't, time to catch up goes into your plan.",
    },
    goalsNameTheOutcome: {
      q: 'Goals name the outcome',
      a: 'A goal says what is true at the end, such as "Pass the statistics exam". The tasks follow from it. Its progress is the work you do, so nothing is ticked twice.',
    },
    tellTolvekInsteadOf: {
      q: 'Telling instead of filling in',
      a: 'Write what is coming in your own words, several things at once if you like. Tolvek shows what it changed, and you can undo it. If a sentence can be read in two ways, it asks.',
    },
    timeSensitiveErrandsAnd: {
      q: 'Things at a set time',
      a: 'Write the time with it, such as "Physio on Thursday at 9", and it stays there. Your other work goes around it.',
    },
    turningTheAiOn: {
      q: 'The language model',
      a: "What the rules can't read may go to a language model, if you leave that on. You can turn it off in Settings, under Privacy. The rest works as before.",
    },
    nowHowTheNext: {
      q: 'How the next thing is chosen',
      a: 'Rules put your work in order: what has a time, what is due, and what you said matters. An order of your own comes first. "Change the order" on Now opens it.',
    },
    startingASession: {
      q: 'Starting a session',
      a: 'Press Start beside the next thing, or Sail now to begin without choosing. Sail now counts up. You can name it while it runs, or never.',
    },
    whyDoesItJump: {
      q: 'Why the next thing changes',
      a: 'It changes when something with a set time comes near, or when a task is finished. What is too long for the time you have steps back until there is room.',
    },
    oneSessionEveryDevice: {
      q: 'One session, every device',
      a: 'A session runs on one device, and the others show that it does. When it ends, it has ended everywhere.',
    },
    whyStoppingTakesA: {
      q: 'Why pausing takes a moment',
      a: "Before a pause you hold a button for a while, so that a passing thought doesn't end your session. If you let go early, it goes on. Settings, under Sessions, say how long you hold.",
    },
    pauseAndTheQuestion: {
      q: 'The question at a pause',
      a: 'When you pause, Tolvek asks what came up. One tap answers it. What you did so far is counted either way.',
    },
    ifYouLeaveMid: {
      q: 'If you leave in the middle',
      a: 'The session goes on when you leave the page or lock the phone. When you come back, the clock shows how long it has been.',
    },
    notNowMoveIt: {
      q: 'Not now',
      a: 'It shows you another thing and puts this one further back in your plan. Its deadline stays as it was. After several times Tolvek asks what would help.',
    },
    longDaysHourBlocks: {
      q: 'Long sittings',
      a: 'If you like long stretches, choose 90 minutes as your usual length in Settings, under Sessions. A break is offered after each of them.',
    },
    runningOverAndWhat: {
      q: 'Running over',
      a: 'When the time is up the clock goes on, and all of it counts. Press Finish when you stop.',
    },
    pauseFinishAndStopping: {
      q: 'Pause, Finish and Continue later',
      a: 'Pause stops the clock, and Finish ends the session. In a pause, Continue later ends it, too, and puts the rest of the work back into your plan.',
    },
    focusModeTheFloating: {
      q: 'The clock above other windows',
      a: '"Keep on top" shows the session in a small window above others. It stands on the session where your browser can do it.',
    },
    ifYouForgetYour: {
      q: 'A forgotten password',
      a: 'On the sign-in page press "Forgotten your password?". You need your recovery code, or an address that you have confirmed.',
    },
    notifications: {
      q: 'Notifications',
      a: 'Turn them on in Settings, under Reach, and your browser asks once. For what must not be missed, keep an alarm as well.',
    },
    whenSomethingKeepsSliding: {
      q: 'When something keeps sliding',
      a: 'After a task has moved several times, Tolvek asks what would help. Fifteen minutes of it, smaller pieces, or letting it go are all fine answers.',
    },
    veryLongDays: {
      q: 'Very long days',
      a: 'After many hours of focus, Tolvek says once that the rest will keep. It stops nobody, and every minute counts.',
    },
    yourAccountAndOther: {
      q: 'Several devices',
      a: 'Sign in with the same account, and what you change on one device is on the others a moment later. If two of them were offline, both sets of changes are joined.',
    },
    pausingAndStoppingNever: {
      q: 'Stopping takes nothing away',
      a: 'The coins and minutes you have earned stay yours, whenever you stop. Coming back after a gap is worth something, too.',
    },
    tasksTab: {
      q: 'Now and "Remind me later"',
      a: 'Now holds what matters at the moment. What can wait goes under "Remind me later": out of sight until its day, and then Tolvek asks you about it.',
    },
    storyYourRoomAnd: {
      q: 'Your harbour and your room',
      a: 'Days with a session build houses, and each session lights a window. Your room and the lighthouse grow with all the hours you have focused.',
    },
    insightsWhereThisIs: {
      q: 'Insights',
      a: 'After a handful of sessions, Insights says how long your work really takes and when it goes best. Before that it shows your week.',
    },
    coinsAndTheShop: {
      q: 'Coins and the shop',
      a: 'Coins are paid for starting and for the minutes you focus. They buy things for your harbour and your room. Money buys nothing here.',
    },
    focusModeAndThe: {
      q: 'The browser extension',
      a: 'The extension holds the sites you chose shut while a session runs. It has no settings of its own: the list is in Settings, under App blocking.',
    },
    focusWithAFriend: {
      q: 'Working with somebody',
      a: '"Sail now with someone" asks them to start together with you. They have fifteen minutes to say yes. Then the session begins for all of you.',
    },
    yourDataBackupsAnd: {
      q: 'Your data',
      a: 'Everything you have added can be downloaded as one file, in Settings, under Privacy. Your account can be deleted there, too.',
    },
    installItProperlyAnd: {
      q: 'Tolvek on your home screen',
      a: 'Tolvek can be installed from the browser and then has an icon of its own. Settings, under Devices, have the steps for the one in your hand.',
    },
  },
  demo: {
    withNoConnection: {
      s1: 'Switch the network off.',
      s2: 'Finish a session or tick a task.',
      s3: 'Switch it on again. Your other devices have it a moment later.',
    },
    theOneThingTo: {
      s1: 'Open Now and read the line under the name.',
      s2: 'Press Start, or "Not now" for another one.',
      s3: '"Change the order" puts something else first.',
    },
    goalsNameTheOutcome: {
      s1: 'Press the plus button and choose a goal.',
      s2: 'Write "Pass the statistics exam" and its day.',
      s3: "Look at the steps and hours, and change what doesn't suit you.",
    },
    notNowMoveIt: {
      s1: 'Press "Not now".',
      s2: 'The next thing takes its place.',
      s3: 'The first one waits further back, with the same deadline.',
    },
    runningOverAndWhat: {
      s1: 'Stay with your work when the time is up.',
      s2: 'The clock shows the minutes beyond it.',
      s3: 'Press Finish. All of them are counted.',
    },
    pausingAndStoppingNever: {
      s1: 'Start a session.',
      s2: 'Finish it after ten minutes.',
      s3: 'The minutes and the coins are yours.',
    },
    mealsAndRoutinesWith: {
      s2: 'Give it a moment, such as after breakfast.',
      s3: 'Tick it on Now when it is done.',
    },
  },
} as const;
