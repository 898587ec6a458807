// Another device of the account is in charge, and what a locked phone shows.
export default {
  at: 'At {time}',
  onNow: 'On now',
  other: 'other device',
  setting: 'Next thing on the lock screen',
  settingNote: 'A quiet line on your phone while it is locked. Others can read it, too.',
  strip: 'Tolvek is also open on your {device}. Changes here still save.',
  title: 'Tolvek is open on your {device}',
} as const;
