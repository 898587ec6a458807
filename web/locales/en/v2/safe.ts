// Extra protection: for everybody under 18, and for whoever wants it.
export default {
  title: 'Extra protection',
  turnOn: 'Turn it on',
  turnOff: 'Turn it off',
  offNote: 'No updates by email, no record of how you use Tolvek, no analytics, and quiet nights.',
  onNote2:
    'No updates by email, no record of how you use Tolvek, no analytics, and quiet nights. You can turn it off at any time.',
  alwaysOn: 'It is on for everybody under 18.',
  liftOn: 'It ends by itself on {date}.',
  dobAsk: 'With your date of birth it ends by itself when you turn 18.',
  dobLabel: 'Date of birth',
  dobSaved: 'Saved. It ends by itself on that birthday.',
  dobNoMatch: 'That date does not fit what your phone says about your age.',
  nowOn: 'Extra protection is on.',
  nowOff: 'Extra protection is off.',
  adultNow: 'You are 18 now, so extra protection has ended. You can turn it on again under Privacy.',
  trackingOff: 'Nothing is recorded while extra protection is on.',
} as const;
