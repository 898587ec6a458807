// Signing out while some work is on this device alone.
export default {
  body: 'Your latest changes could not be sent, so they are on this device alone. Signing out now would lose them.',
  lose: 'Sign out and lose them',
  title: 'Some work is not saved online yet',
} as const;
