// The session on the phone's lock screen, and the offer to bring it back there.
export default {
  btn: 'Stop the other app and play here',
  line: 'Another app took over the sound, so your session has left the lock screen.',
  session: 'Focus session',
} as const;
