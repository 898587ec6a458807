// The time zone that days are kept in.
export default {
  auto: 'This device’s',
  autoNote: 'Tolvek keeps the time of this device: {zone}.',
  fixed: 'A fixed one',
  fixedNote: 'Tolvek keeps the time of {zone} wherever you are. This device is in {device}.',
  label: 'Time zone',
  pick: 'Which time zone',
  waits: 'The new time holds once your session has ended.',
} as const;
