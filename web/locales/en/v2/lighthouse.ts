// The person's light: a lighthouse that grows with focused hours.
export default {
  aria: 'Your lighthouse: {built} of {total} pieces',
  focused: '{time} focused',
  grown: 'Fully grown',
  keeps: '{time} focused. It does not go back.',
  towards: 'Progress towards {next}',
  until: '{time} focused, {hours}h until {next}',
} as const;
