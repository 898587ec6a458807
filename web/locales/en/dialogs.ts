// Title and body of the delete-account, reset and sign-out-everywhere confirmations.
export default {
  deleteAccount: {
    body: 'This deletes everything. No going back.',
    title: 'Delete account',
  },
  reset: {
    body: 'This clears everything on this device only. Your account on the server is untouched, so signing in again brings it all back. To remove the account itself, use Delete my account.',
    title: 'Reset',
  },
  signOutAll: {
    body: 'This ends every session on every device, including this one, and retires the tokens behind them. Anything signed in on a laptop you no longer have stops working straight away.',
    note: 'Your work is pushed up first, so nothing is left only on a device you are signing out of. You will need to sign in again here.',
    title: 'Sign out everywhere?',
  },
} as const;
