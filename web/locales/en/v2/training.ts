// Keeping what the language model was sent, where a server does that.
export default {
  label: 'Keep my words to improve reading',
  optout:
    'What the language model is sent of your messages is kept, with no account, device or time on it. Nothing that came by mail is. Turned off, no more is kept. What was kept before names nobody, so it cannot be found again.',
  onAnon: 'Your messages may be kept, with nothing on them that leads to you.',
  offAnon: 'None of your words are kept from now on.',
} as const;
