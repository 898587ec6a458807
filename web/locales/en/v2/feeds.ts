// Calendar subscription links.
export default {
  add: 'Add the link',
  added: '{name} is in your week now, and is checked once a day.',
  appleSteps:
    'On an iPhone, open Calendar, tap Calendars, tap the i beside the calendar, turn on Public Calendar, then tap Share Link and paste it above. Anyone with that link can see the calendar, so give it to Tolvek and nobody else.',
  appleTitle: 'From an iCloud calendar',
  badLink: 'That does not look like a calendar link. It should start with https:// or webcal://.',
  checked: 'Checked {date}',
  failing: 'This link has stopped answering. If the calendar moved, remove it and add the new link.',
  label: 'Subscription link',
  limit: 'Five calendar links is the most one account can have.',
  needsAccount: 'Calendar links need an account, because the server checks them for you.',
  note: 'Paste a subscription link from Google Calendar, Outlook, iCloud or your university timetable, and Tolvek checks it once a day. A link like this opens your whole calendar, so it is kept sealed on the server, never shown again, and left out of your download.',
  off: 'Calendar links are not available right now.',
  title: 'Calendar links',
  unreachable: 'Tolvek could not reach that link. Check that it opens in a browser, then try again.',
  unnamed: 'Calendar link',
} as const;
