// A deadline is close and the plan no longer adds up: one tap lays the hours left anew. The two seeds are recognised word
// for word when they are sent.
export default {
  dueOn: '{name} is due on {day}.',
  dueToday: '{name} is due today.',
  dueTomorrow: '{name} is due tomorrow.',
  left: 'In all {amount} of work by then, and it fits.',
  line: 'If a day runs away from you, Tolvek can lay the hours that are left.',
  open: 'Plan the hours left',
  seed: 'Plan the hours I have left today.',
  seedDue: 'Plan the hours I have left, with {name} first.',
  short: 'The time before it is {amount} short.',
  subject: 'Planning the hours left',
  title: 'When time runs short',
} as const;
