// Device setup, the permission screen, the setup pieces, the days-a-week question.
export default {
  acctNotify: {
    b: 'Three settings. All of them can be changed later.',
    t: 'When should Tolvek say something?',
  },
  days: {
    t: 'How many days a week do you want to work on something?',
  },
  device: {
    addFocus: 'Add the Tolvek Focus shortcut',
    addUnfocus: 'Add the Tolvek Unfocus shortcut',
    deskApps: {
      t: 'Programs and games to block',
    },
    deskLogin: {
      btn: 'Start Tolvek with Windows',
      b: 'Then reminders and alarms arrive without a window open.',
      on: 'Tolvek starts with Windows. The tray menu has the switch.',
      t: 'Start with Windows',
    },
    focusAdded: 'Tolvek Focus shortcut added',
    linkOf: 'Link to {name}',
    otherLinks: 'Use other links',
    readyBoth: 'Both shortcuts are ready. One tap each adds them here.',
    readyOne: 'The shortcut is ready. One tap adds it here.',
    unfocusAdded: 'Tolvek Unfocus shortcut added',
    windows: {
      t: 'Get Tolvek for Windows',
    },
  },
  perms: {
    b: 'Two permissions, asked for once. Tolvek works without either, with less of it.',
    both: 'Both can be changed later, in Settings.',
    micOn: 'The microphone is allowed.',
    notifyB: 'For what you asked to be reminded of, and for the end of a session.',
    notifyDesk: 'For what you asked to be reminded of, also while you look at something else.',
    notifyT: 'Notifications',
    t: 'What Tolvek may use',
    voiceB: 'To say things to Tolvek instead of typing them.',
    voiceDesk: 'To say things to Tolvek instead of typing them.',
    voiceT: 'The microphone',
  },
  piece: {
    exe: {
      alt: 'Add the browser extension instead',
      b: 'Everything works here in the browser. Tolvek for Windows adds what a browser cannot do: during a session it closes the programs and games you choose and the tab of any blocked site in every browser, and your reminders and alarms arrive with no browser open. Same account, nothing to move across.',
      btn: 'Download for Windows',
      fine2:
        'Recommended on Windows. Windows may say the publisher is unknown: choose More info, then Run anyway. If there is no Run anyway, keep using Tolvek here in the browser until the signed setup is out.',
      t: 'Get Tolvek for Windows',
    },
  },
} as const;
