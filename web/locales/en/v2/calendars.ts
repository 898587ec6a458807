// Connected calendars (Google, Microsoft, Apple).
export default {
  appleAfter:
    'Next, choose which of your iCloud calendars count. You can take the password back on your Apple account page whenever you like.',
  appleAnother: 'Another iCloud account',
  appleConnect: 'Connect iCloud',
  appleId: 'Apple ID',
  appleNote:
    'Apple lets a server read calendars in one way alone: with an app-specific password. That password would also open your iCloud mail and contacts. Tolvek speaks to the calendar server and nothing else, keeps the password sealed, and never shows it again. You can take it back on your Apple account page at any time.',
  appleOff: 'iCloud calendars are not available right now.',
  appleOpen: 'Open your Apple account page',
  applePassword: 'App-specific password',
  appleStepHere:
    'Come back here, type your Apple ID email and paste the password below, then press Connect iCloud.',
  appleTitle: 'iCloud calendar',
  appleWrong: 'Apple did not accept that. Check the Apple ID and make a new app-specific password.',
  busy: 'Busy',
  busyOn: 'Busy: {calendar}',
  connectAnotherGoogle: 'Connect another Google account',
  connectAnotherMicrosoft: 'Connect another Outlook account',
  connectGoogle: 'Connect Google Calendar',
  connectMicrosoft: 'Connect Outlook',
  connected: 'Calendar connected. Choose which of its calendars count.',
  couldNot: 'That calendar could not be connected. Try again.',
  disconnect: 'Disconnect',
  disconnected: 'Calendar disconnected.',
  disconnectedLeft:
    'Calendar disconnected. The calendar called Tolvek could not be taken out of it. You can delete it in your calendar app.',
  failing: 'Stopped answering. Disconnect and connect again.',
  include: 'Count this calendar',
  needsAccount: 'Connecting a calendar needs an account, because the server keeps your week in step with it.',
  note2:
    'Connect a Google or Microsoft calendar and your week follows it as it changes, each event under its own name. Turn names off for a calendar and Tolvek keeps only when you are busy there.',
  noteApple:
    'Connect an iCloud calendar and your week follows it as it changes, each event under its own name. Turn names off for a calendar and Tolvek keeps only when you are busy there.',
  title: 'Connected calendars',
  titles: 'Show event names',
  titlesNote2:
    'Event names are on for every calendar unless you turn them off. Google asks for them once when you connect, because its permission covers every calendar on the account.',
  google: 'Google Calendar',
  apple: 'iCloud',
  microsoft: 'Outlook',
} as const;
