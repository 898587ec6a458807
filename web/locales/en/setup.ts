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
      t: 'Let Tolvek hold the apps shut',
    },
    count: 'Setting up this device &middot; {n} of {total}',
    detected: 'Detected: {place}',
    extension: {
      t: 'Add the browser extension',
    },
    install: {
      tApp: 'Install the Tolvek app',
      tHome: 'Add Tolvek to your home screen',
    },
    installedYes: 'Done. You are in the installed app.',
    iosBlock: {
      t: 'What iPhone cannot do yet',
    },
    name: {
      b: 'Just a first name. It shows on your story and nowhere else.',
      t: 'What should Tolvek call you?',
    },
    notifOn: 'On.',
    place: {
      t: 'Where are you?',
    },
    savedBoth: 'You already saved these. One tap each installs them here.',
    savedOne: 'You already saved this one. One tap installs it here.',
    shortcuts: {
      b: 'One switches a Focus on when a session starts, the other switches it off when the session pauses or ends.',
      t: 'Add the two Tolvek shortcuts',
    },
    sound: {
      t: 'Sound while you work?',
    },
  },
  minLeft: 'about {n} min left',
  nothingBlocked: 'Nothing blocked.',
  nothingChanged: 'Nothing needed changing, so the defaults are in place.',
  ready: 'Ready',
  recipe: {
    focus1: 'Shortcuts, tap plus, rename it exactly <b>Tolvek Focus</b>',
    focus2: 'Add action, search <b>Set Focus</b>, pick the Focus you made, set <b>On</b>',
    unfocus1: 'New shortcut, rename it exactly <b>Tolvek Unfocus</b>',
    unfocus2: 'Add action, search <b>Set Focus</b>, pick the same Focus, set <b>Off</b>',
  },
  rows: {
    envMode: {
      label: 'Sound',
      opts: {
        auto: 'Choose for me',
        manual: "I'll pick",
        off: 'Silence',
      },
    },
    envVol: {
      label: 'Volume',
    },
    window: {
      show: {
        hours: '{from} to {to}',
      },
    },
  },
  someChoices: 'A few starting choices, based on what you told me. Tap any of them to change it now.',
  stepOf: '{n} of {total}',
} as const;
