// Milestone names.
export default {
  s1: 'First session done',
  s10: '10 sessions in',
  s25: '25 sessions',
  s50: '50 sessions',
  f60: '1 hour focused',
  f300: '5 hours focused',
  f600: '10 hours focused',
  r1: 'Came back after a lapse',
  r5: 'Came back 5 times',
} as const;
