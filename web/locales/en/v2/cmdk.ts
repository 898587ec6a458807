// The command bar of a computer.
export default {
  add: 'Add “{text}”',
  hint: 'Arrow keys to choose, Enter to do it.',
  none: 'Nothing fits that.',
  open: '{name}, {day}',
  placeholder: 'Add, start, find or go to',
  start: 'Start {name}',
  tell: 'Tell Tolvek: {text}',
  title: 'What now?',
} as const;
