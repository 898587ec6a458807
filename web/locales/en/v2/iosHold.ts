// An iPhone has held an app shut.
export default {
  held: '{app} stays closed until your session ends.',
  heldAny: 'That app stays closed until your session ends.',
  intro:
    'An iPhone or iPad can close an app whenever you open it during a session. You set it up once, in Shortcuts:',
  stAllow: 'Allow Screen Time',
  stDenied: 'Tolvek may not use Screen Time yet.',
  stNote: 'The apps you choose stay closed while a session runs.',
  stTitle: 'Apps held shut',
  step1: 'Open Shortcuts, choose Automation and add a new one.',
  step2: 'Choose App, pick the apps that pull you away, and leave it at “Is Opened”.',
  step3: 'Choose “Run Immediately”.',
  step4: 'Add Tolvek’s own action, and save.',
  title: 'Close apps as they open',
} as const;
