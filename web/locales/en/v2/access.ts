// Somebody who helps asks to see the account.
export default {
  no: 'No',
  wants: '{who} wants to look at your tasks, goals and settings so they can work out what went wrong.',
} as const;
