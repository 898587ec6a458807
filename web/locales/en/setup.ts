// The setup flow: setup.rows, setup.device, setup.acct, setup.piece, setup.recipe, and 9 single texts.
export default {
  acct: {
    count: 'Your account &middot; {n} of {total}',
    name: {
      b: 'Only used to say hello. Anything you like.',
      t: 'What should Tolvek call you?',
    },
  },
  commonOnes: 'Common ones, if they are yours:',
  device: {
    androidBlock: {
      b: 'Your phone asks for two permissions. With them, the apps you choose stay shut while a session runs.',
      t: 'Let Tolvek hold the apps shut',
    },
    count: 'Setting up this device &middot; {n} of {total}',
    detected: 'Detected: {place}',
    extension: {
      b: 'It holds your distracting sites shut while a session runs.',
      t: 'Add the browser extension',
    },
    install: {
      bApp: 'It holds the apps you choose shut while a session runs, which no browser can.',
      bHome: 'It opens like any other app, and your history is safer there.',
      tApp: 'Install the Tolvek app',
      tHome: 'Add Tolvek to your home screen',
    },
    installedYes: 'Done. You are in the installed app.',
    iosBlock: {
      b: 'Hold single websites shut while you work, as a computer can. The Focus still keeps other apps’ notifications away.',
      t: 'What iPhone cannot do yet',
    },
    name: {
      b: 'Just a first name. It shows on your story and nowhere else.',
      t: 'What should Tolvek call you?',
    },
    notifOn: 'On.',
    place: {
      b: 'Your city sets the sunrise over the harbour and the numbers to call in need.',
      t: 'Where are you?',
    },
    savedBoth: 'You already saved these. One tap each installs them here.',
    savedOne: 'You already saved this one. One tap installs it here.',
    shortcuts: {
      b: 'One switches a Focus on when a session starts, the other switches it off when the session pauses or ends.',
      t: 'Add the two Tolvek shortcuts',
    },
    sound: {
      b: 'Something steady while a session runs, such as rain or a low hum.',
      t: 'Sound while you work?',
    },
  },
  minLeft: 'about {n} min left',
  nothingBlocked: 'Nothing blocked.',
  nothingChanged: 'Nothing needed changing, so the defaults are in place.',
  piece: {
    apk: {
      b: 'Everything works here in the browser. The app adds the part a browser cannot do: it holds your chosen apps shut while a session runs and switches Do Not Disturb on, then puts it back. Same account, nothing to move across.',
      btn: 'Download the app',
      fine: 'Android will ask you to allow installing from your browser once.',
      t: 'Get the Android app',
    },
    ext: {
      b: 'Sessions already run here. The extension is what holds your distracting sites shut while one is running. It has no settings and no login of its own: it reads this account and the list you keep in Settings.',
      btn: 'Set up the extension',
      fine: 'About a minute. Nothing here stops working without it.',
      t: 'One thing left on this computer',
    },
  },
  ready: 'Ready',
  recipe: {
    focus1: 'Shortcuts, tap plus, rename it exactly <b>Tolvek Focus</b>',
    focus2: 'Add action, search <b>Set Focus</b>, pick the Focus you made, set <b>On</b>',
    unfocus1: 'New shortcut, rename it exactly <b>Tolvek Unfocus</b>',
    unfocus2: 'Add action, search <b>Set Focus</b>, pick the same Focus, set <b>Off</b>',
  },
  rows: {
    block: {
      b: 'The browser extension blocks these while a session runs. Nothing is blocked without you adding it.',
      b2: 'Tolvek holds these shut while a session runs. Nothing is blocked without you adding it.',
      label: 'Blocked sites',
      show: {
        none: 'nothing',
      },
      t: 'Anything to hold shut?',
    },
    buddy: {
      action: 'Link someone',
      b: 'They see when you are busy, never what you are doing. They have to accept first.',
      show: {
        none: 'nobody',
        some: '{n} linked',
      },
      t: 'Anyone keeping you honest?',
    },
    cap: {
      b: 'Worked out reads your window and your classes. Fixed holds the same number every day.',
      label: 'How much a day',
      num: 'Hours a day',
      show: {
        auto: 'worked out from your window and classes',
        fixed: '{n}h a day',
      },
      t: 'How much in a day?',
    },
    envMode: {
      b: 'Some people focus better with noise and some are wrecked by it.',
      label: 'Sound',
      opts: {
        auto: 'Choose for me',
        manual: "I'll pick",
        off: 'Silence',
      },
      show: {
        auto: 'chosen for you, and it learns',
        manual: 'you pick each time',
        off: 'silence',
      },
      t: 'Sound during a session?',
    },
    envVol: {
      b: 'You can change this mid-session too.',
      label: 'Volume',
      show: '{n}%',
      t: 'How loud?',
    },
    focusAuto: {
      b: 'Runs your Shortcuts when a session starts, pauses or ends.',
      label: 'Focus automation',
      show: {
        off: 'off',
        on: 'on',
      },
      t: 'Run your Focus automation?',
    },
    len: {
      b: 'You can change this per task later.',
      label: 'Sessions',
      show: '{n} minutes',
      t: 'How long is a session?',
    },
    lockCard: {
      b: 'What you are working on, above your notifications, with a progress bar.',
      label: 'Lock screen',
      show: {
        always: 'always',
        auto: 'while sound is playing',
        never: 'off',
      },
      t: 'On your lock screen?',
    },
    nudgeEvery: {
      b: 'A quiet line on the lock screen, not an alarm.',
      label: 'Reminders in a session',
      show: {
        end: 'only at the end',
        every: 'every {n} minutes',
        marks: 'Start, middle, end',
        none: 'off',
      },
      t: 'Reminders during a session?',
    },
    semester: {
      action: 'Add semester dates',
      b: 'So a reading week does not read as a week of avoidance.',
      show: {
        none: 'none',
        some: '{from} to {to}',
      },
      t: 'Term dates?',
    },
    timetable: {
      action: 'Add a timetable',
      b: 'Tolvek plans around them and stops expecting a full day of study from a day that is mostly lectures.',
      show: {
        none: 'none',
        some: '{n} a week',
      },
      t: 'Classes or shifts?',
    },
    week: {
      b: 'This is what Goals plans against.',
      label: 'How much a week',
      num: 'Hours a week',
      show: {
        dynamic: 'read from what you actually manage',
        manual: '{n}h a week',
      },
      t: 'How much in a week?',
    },
    window: {
      b: 'Tolvek will not schedule anything outside this.',
      label: 'Work can happen',
      show: {
        awake: 'while you are awake',
        free: 'any time',
        hours: '{from} to {to}',
      },
      t: 'When can work happen?',
    },
  },
  someChoices: 'A few starting choices, based on what you told me. Tap any of them to change it now.',
  stepOf: '{n} of {total}',
} as const;
