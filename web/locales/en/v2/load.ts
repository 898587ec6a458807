// The day's load band.
export default {
  full: 'A full day. It fits, but nothing unexpected does.',
  light: 'Room to spare. A good day to start something you have been avoiding.',
  over: 'More than today can hold. Something here is not happening, and choosing which beats finding out at midnight.',
  steady: 'A reasonable day.',
} as const;
