// The agreement to keep health information. A new wording of it needs a new version, here and on the server.
export default {
  title: 'Before Tolvek keeps this',
  consentText:
    'What you say about your sleep, meals, energy, medication or cycle is health information. Tolvek keeps it in your account, so that all your devices can plan with it. Buddies never see it, and it is used for nothing else. You can take this back at any time in Settings; it is then deleted.',
  agree: 'I agree',
  alreadyLead: 'Some of this is kept in your account already. Please read what happens with it.',
  askTitle: 'Your health information',
  read: 'Read it',
  turnOff: 'Turn it off and delete it',
  label: 'Health information',
  agreedOn: 'You agreed on {date} that it is kept.',
  notGiven: 'None is kept. You are asked before that changes.',
  onlyWaking:
    'When you wake up and fall asleep is kept, because your day follows your waking hours. Nothing else is, and you are asked before that changes.',
  withdraw: 'Take it back',
  withdrawTitle: 'Delete your health information?',
  withdrawBody:
    'Sleep, meals, movement, energy, medication and cycle are deleted on all your devices, and what plans with them is turned off. Your private diary goes from this device. One on another device stays there until you delete it. The times you set stay.',
  withdrawDo: 'Delete it',
  withdrawn: 'Deleted. Nothing of it is kept any more.',
} as const;
