// Reporting a person, which also blocks them.
export default {
  action: 'Report',
  alsoEnds: 'This also calls off for everyone: {plans}. You can suggest it again without them.',
  done: '{name} was reported and is blocked.',
  lead: 'One press reports this person and blocks them. They are not told.',
  moreLabel: 'Anything else we should know',
  morePlaceholder: 'What happened, if you want to say',
  note2: 'Blocking ends your link and your plans with them. You can lift it in Settings.',
  reason: {
    sexual: 'Something sexual',
    harassment: 'Harassment or threats',
    spam: 'Spam or a scam',
    other: 'Something else',
  },
  send: 'Report and block',
  shotFailed: 'That picture could not be used. The report can go without one.',
  shotLabel: 'A picture',
  shotReady: 'The picture is ready to go along.',
  shotRemove: 'Leave it out',
  title: 'Report {name}',
} as const;
