// Titles and bodies of the local notifications, and the notification settings' notes.
export default {
  androidApp: 'Open the Settings app, then Apps, Tolvek, Notifications, and allow them.',
  androidWeb:
    "Open your browser's site settings for this page and allow notifications. In Chrome that is the icon at the left of the address bar.",
  challengeDue: 'Due in about two hours.',
  challengeDueFor: 'Due in about two hours, for {title}.',
  closedFailed:
    'The test could not be sent. Turn notifications off and on again in Settings, then try once more.',
  closedNoPush:
    'This device cannot receive notifications with Tolvek closed yet. Turn notifications on first.',
  closedSoon: 'A test arrives in about ten seconds. Close Tolvek now to see it arrive.',
  closedTest: 'Test with Tolvek closed',
  ios: 'Open the Settings app, scroll down to Tolvek, tap Notifications, and allow them.',
  other:
    "Open your browser's settings for this site and allow notifications. In most browsers that is the icon at the left of the address bar. On Windows, check Focus Assist is not holding them back as well.",
  pushOff: 'Push is not configured on the server',
  routine: 'Time for it.',
  testBody: 'If you can see this, notifications are working.',
} as const;
