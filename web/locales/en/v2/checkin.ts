// The daily check-in with one buddy.
export default {
  by: 'By when',
  label: 'Daily check-in',
  mine: '{name} hears when you begin, or by {time} that you have not yet',
  notLinked: 'You are not linked with them any more.',
  note: 'They hear that your first session of the day has begun, never on what. With none by that time, you both get one notice.',
  release: 'Stop taking part',
  set: 'Set',
  setToast: 'Set. {name} hears when your day begins.',
  stop: 'Stop',
  stopToast: 'That check-in has ended.',
  who: 'With whom',
  withMe: '{name} lets you know when they begin, by {time}',
} as const;
