// The buddy list's states.
export default {
  askedNotAnswered: 'Asked, not answered',
  linkWithSomeone: 'Link with someone',
  requestTitle: 'Buddy request',
  waitingOnYou: 'Waiting on you',
} as const;
