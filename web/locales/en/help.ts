// Help notes beside screens and settings.
export default {
  accessGrantsNote: 'Temporary access for support. They can see your account for 24 hours.',
  addConfirmSubscribeWorth: 'Add it, confirm it and subscribe to updates and it is worth',
  addToHomeFirstStep: 'Add Tolvek to your home screen first, in the step above.',
  androidFocusNote:
    'Tolvek holds your chosen apps shut and switches Do Not Disturb on while a session runs, then puts it back exactly as it found it. Set it up once from the button above. Needs the installed app rather than a browser tab.',
  appleShortcutNote:
    'Apple blocks websites from installing shortcuts and there is no way to paste one in as text. But this is only two taps, and you do it once ever.',
  askedNotTold: 'They will be asked, not told. It only goes in both calendars once everyone says yes.',
  autoCapacityNote: 'Worked out from your week: about {capacity} a day.',
  awakeNote: 'Say when you get up and when you turn in. The button also stands on Now.',
  behindGoalChoice:
    'Neither is the wrong answer. Doing less per week for longer and doing more per week for less time are the same amount of work, and only one of them is one you will actually keep to.',
  buddyAcceptNote:
    'They have to accept before anything is shared. Either of you can end it later, on your own, without asking.',
  buddyLinkNote:
    'When you are both linked, Tolvek can see when each of you is busy and find hours you actually share. It never sees what the other is doing, only that they are not free.',
  buddyPlannerNote: 'Ask the planner for something you both have time for and it will use these.',
  buddyRequestNote:
    'Once you accept, Tolvek can find times you are both free. It never sees what either of you is doing.',
  categoryOptional: 'Only so the hours land somewhere useful afterwards. You can leave it.',
  challengesInPlanner:
    'These are in your planner too, on the days they belong to. Open Challenges to see the whole thing and where everyone is.',
  commitmentChecked:
    'Tolvek will check this against what you have actually been managing and say so if it does not fit.',
  confirmedSubscribeWorth: 'Your address is confirmed. Subscribing to updates is worth',
  countItNote: 'It goes into your hours and your stats. No task is made: it is already done.',
  cutToFifteenTitle: 'Cut it to fifteen minutes',
  defaultLengthNote: 'How long a session runs if you do not say',
  downloadDataNote: 'Everything you have added. Opens as JSON.',
  downloadsNote: 'Apps and shortcuts for this device',
  dynamicCapacityNote: 'Worked out from your timetable: about {capacity} a week.',
  emailResetNote: 'It also means you can reset your password by email if you ever need to.',
  envMode: {
    auto: 'Tolvek picks, learns from what you keep on and what you skip, and gets better at it. Skipping is one tap during a session and is the most useful thing you can tell it.',
    manual:
      'Your choice, every time. Skipping during a session still works and still teaches it, so switching back to choose for me later will not start from nothing.',
    off: 'Nothing plays. Everything else works exactly the same.',
  },
  extensionDownload:
    '<a href="/extension.html" target="_blank" rel="noopener">How to add the extension</a>. It holds sites shut; programs need more than a browser can do.',
  extensionHoldsSitesShut: 'Sessions run here. Add the extension and your sites are held shut too.',
  extensionInstall: 'Install extension',
  fixedCapacityNote: 'A fixed {hours}h a day, whatever the week looks like.',
  goalOutcomeExplainer:
    'An outcome, not a task. Tolvek works out the milestones, how many hours a week it needs, and whether that actually fits alongside everything else.',
  goalOutcomeNote:
    "Name an outcome rather than a task. Tolvek turns it into milestones, a weekly commitment, and eventually today's session.",
  iCloudLinkNote:
    'Then long press it, Share, Copy iCloud Link, paste below. Every future device installs it in one tap.',
  installInstructions: 'Add to home screen instructions',
  installRecommendedNote:
    'Running from your home screen keeps your history safer and is required for notifications.',
  iosFocusQuiet:
    'The Focus that Tolvek’s shortcut switches on also silences Tolvek. To let it through, open <b>Settings</b>, <b>Focus</b>, the Focus you chose, <b>Apps</b>, and add <b>Tolvek</b>.',
  keptInNotices: 'Kept in Notices, so you can read it again.',
  languageNote: 'Changes the app language. More coming.',
  leftInSettings: 'Anything you leave is in Settings later.',
  locationPurpose: 'For sunrise, sunset and your local SOS number',
  lockCardAlways: 'A silent track keeps the card up, at a little battery.',
  lockCardAuto: 'It needs sound playing. Choose Always to keep it up during silent sessions too.',
  lockCardNote: 'The task, a bar for its time and the sound’s buttons, above your notifications.',
  manualCapacityNote: 'Set by you: {capacity} a week.',
  momentumScoreNote:
    'Tolvek AI can read your actual numbers and score your momentum, then name the two or three things that would move it most.',
  notYetIsAnAnswer:
    'Not yet is an answer rather than a verdict. Tolvek keeps the date they gave you and asks again in a couple of days.',
  morningNotificationNote:
    'One notification at that time, telling you what today actually holds: what is due, what is left, and the one thing worth starting with. Written from your own list rather than from a template.',
  notificationBlockedNote:
    'If pressing that does nothing, the browser is answering from memory rather than asking, and only it can change its mind. {path}',
  notificationToggleNote:
    'Off means that Tolvek sends nothing at all, on any of your devices. You can turn it on again at any time.',
  offlineNote:
    'Offline. Everything still works and saves. Planning with the AI and anything across devices waits until you are back.',
  passwordChangeNote: 'Signs out all other devices',
  plannerDescribeNote:
    'Describe a deadline, a week or a subject and Tolvek breaks it into sittings and places them.',
  roughMinutesFine: 'Minutes. A rough number is fine.',
  routineDescription: 'Daily things you tick off',
  routineTemplateNote: 'Common routines to get started',
  routineWriteNote: 'Write your own routine',
  runSetupAgainNote: 'You can run this again any time from Settings.',
  sailNowFifteenMinutes: 'They have fifteen minutes to say yes. It starts when everyone has.',
  sailNowStartsStraightAway: 'Starts straight away and counts up. Name it later, or not at all.',
  semesterNote:
    'Days in the exam period are planned fuller, days in a break much lighter. Fill in what you know.',
  sessionKeepsRunning: 'Keeps running if you leave. Music and video stay on.',
  sessionRemindersOn:
    'One line comes when you press Start and one when the time is up. How often you hear one in between is yours to choose.',
  sessionRemindersOff: 'These need notifications, which are switched off above.',
  setUpLaterInSettings: 'Set this up in Settings when you are ready.',
  soundChangeableNote: 'Either way you can change it in Settings, and skipping during a session is one tap.',
  soundEvidenceNote:
    'White and pink noise have a small measured benefit on attention for people with ADHD, and a small negative one for people without it. Brown is the most popular and the least studied. Everything else here is preference, which is a fine reason.',
  staysInSettings: 'This stays in Settings, under Account, for whenever you want it.',
  stoppingKeepsIt: 'Stopping keeps what you have done. It picks up here next time you open it today.',
  subscribeAlsoWorth: 'Subscribe to updates as well and you get',
  suggestRatherThanCancel:
    'If you only want a different time, close this and suggest one instead. That leaves the plan where it is.',
  tab: {
    now: 'One thing to do, and the reason for it. Press Start, or Sail now to begin without choosing.',
    tasks:
      'All that is open now, with what matters at the moment first. What has a later day stands in the plan.',
    plan: 'Your next two weeks, with your work laid around what has a time. Tap a day to see what is in it.',
    story: 'What you have done, as a harbour, a room and a few figures. None of it goes down.',
    insights:
      'What can be seen in your work, from how long it takes to when it goes best. It begins after a handful of sessions.',
  },
  tabDemo: {
    now: {
      1: 'Read the name under "Next for you".',
      2: 'Press Start, or "Not now" to see another one.',
      3: 'Finish, and a window lights up in your harbour.',
    },
    tasks: {
      1: 'Press the plus button to add something.',
      2: 'Tap a task to change it or to break it into steps.',
      3: 'Drag it up to do it sooner.',
    },
    plan: {
      1: 'Tap a day in the row at the top.',
      2: 'Press "By the hour" to see it on a clock.',
      3: 'Drag your own work to where it suits you.',
    },
    story: {
      1: 'Each house stands for days with a session.',
      2: 'Your room and the lighthouse grow with your hours.',
      3: 'Coins buy things for both, if you like.',
    },
    insights: {
      1: 'Finish a few sessions.',
      2: 'See at what time of day you focus best.',
      3: 'Keep that time for what is hard.',
    },
  },
  tellTolvekNote:
    'Say what is happening in plain words. It can add work, and it can move, shrink or drop what is already there. Telling it you are overwhelmed is a real instruction.',
  themeNote: 'Light, dark or follow your system',
  timeIsOptional: 'A time is optional. Without one, Tolvek finds a slot you are all free.',
  timetableWeekNote: 'What has its own time, every week. Tolvek plans around it.',
  timetableNote:
    'Classes and shifts. Once they are in, Tolvek stops expecting a full day of study from a day that is mostly lectures.',
  trackingNote: 'Helps improve Tolvek. No personal data.',
  twoDevicesNote:
    'Tolvek is tracking changes on both, and everything you do here is kept either way. Take over and this device becomes the one in charge.',
  updatesFrequency:
    'We only send occasional updates, at most one a month. No spam, and one link at the bottom of any of them stops them for good.',
  updatesFrequencyShort:
    'We only send occasional updates, at most one a month. No spam, and the link at the bottom of any of them stops them.',
  usernameChangeNote: 'Changes your username everywhere',
  weeklyCapacityPurpose: 'Hours per week you can commit',
  yourWeekPurpose: 'Classes and shifts go here',
  teamDatesNote:
    'The dates are what people told you. On the day, Tolvek asks you whether it has arrived, and nobody else.',
  teamGoalNote:
    'Your own part becomes planned work. For everybody else Tolvek asks you on the day whether it has arrived. Nothing is sent to them.',
} as const;
