// A day of many focused hours: said once, and left to the person.
export default {
  long: 'That is a full day of focus. What is left will keep until tomorrow.',
  title: '{time} today',
  veryLong: 'That is more than most people can do well in a day. Rest counts as part of the work.',
} as const;
