// Signing out while some work is on this device alone, or a session runs.
export default {
  body: 'Your latest changes could not be sent, so they are on this device alone. Signing out now would lose them.',
  endFirst: 'End it and sign out',
  lose: 'Sign out and lose them',
  resetLoses:
    'Your latest changes could not be sent, so they are on this device alone. Clearing it loses them. Everything else stays in your account, and signing in again brings it back.',
  running: 'Your session is still running',
  runningBody: 'Its minutes are counted first, and it ends on your other devices too.',
  title: 'Some work is not saved online yet',
} as const;
