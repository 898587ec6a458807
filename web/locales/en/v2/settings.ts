// Later Settings panes and rows.
export default {
  cues: 'Sound effects',
  cuesHelp: 'A short sound marks the end of a session.',
  logOut: 'Log out',
  missingAudio: 'Not available here: {names}.',
  panes: {
    accountSub: 'Who is signed in, sync, username, password, email and signing out',
    anywhereSub: 'The iPhone and iPad shortcut, a key on a computer, sharing on Android, and email',
    blocking: 'App blocking',
    blockingSub: 'Apps and sites held shut while a session runs',
    devicesSub: 'Installing Tolvek, the browser extension and downloads',
    devicesSub2: 'Tolvek as an app, and what else fits this device',
    sessionsSub: 'Session length, focus, sound and your weekly target',
  },
  redoQuestions: 'Answer the setup questions again',
  signedInAs: 'Signed in as {username}',
} as const;
