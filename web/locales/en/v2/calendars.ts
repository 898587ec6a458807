// Connected calendars (Google, Microsoft, Apple).
export default {
  appleAnother: 'Another iCloud account',
  appleConnect: 'Connect iCloud',
  appleId: 'Apple ID',
  applePassword: 'App-specific password',
  appleTitle: 'iCloud calendar',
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
  failing: 'Stopped answering. Disconnect and connect again.',
  include: 'Count this calendar',
  needsAccount: 'Connecting a calendar needs an account, because the server keeps your week in step with it.',
  note2:
    'Connect a Google or Microsoft calendar and your week follows it as it changes, each event under its own name. Turn names off for a calendar and Tolvek keeps only when you are busy there.',
  title: 'Connected calendars',
  titles: 'Show event names',
  titlesNote2:
    'Event names are on for every calendar unless you turn them off. Google asks for them once when you connect, because its permission covers every calendar on the account.',
} as const;
