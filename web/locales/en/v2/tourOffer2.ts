// The offer to be shown around, once setup is over.
export default {
  title: 'Shall Tolvek show itself?',
  body: 'It plays by itself on an invented week, a sentence at a time. You can close it whenever you like.',
  now: 'Watch the walkthrough',
  later: 'Later',
} as const;
