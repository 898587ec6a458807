// What the server answers when it cannot do what was asked, and the mails it writes. Read by the server alone,
// so that no page carries it.
export default {
  badInput: 'Something in that did not arrive as it should. Try again.',
  signedOut: 'You are signed out. Sign in to go on.',
  notFound: 'That is not here any more.',
  tooBig: 'That is too big to send.',
  notJson: 'That did not arrive in a form we can read.',
  rateLimited: 'That was a lot of tries in a short time. Wait a moment, then try again.',
  failed: 'Something went wrong on our side. Nothing of yours is lost. Try again in a moment.',
  wrongHost: 'Tolvek does not answer at this address.',
  off: 'This is not available just now. Everything else works.',
  planAdded: 'Added as written. Open it to say more.',
  planUnread:
    'I left this as it is, because I was not sure what to change: "{words}". Its row in Tasks can do it.',
  modelOff: 'Tolvek cannot reach its language model just now. Everything else works.',

  wrongSignIn: 'That username and password do not match.',
  wrongRecovery: 'That username and recovery code do not match.',
  wrongPassword: 'That is not your password.',
  wrongProof: 'That code is not right, or it has run out.',
  botCheck: 'We could not make sure that you are a person. Try the check again.',
  notAllowed: 'That username cannot be used. Pick another one.',
  taken: 'That username is taken.',
  nameForm: 'A username has 3 to 20 letters, numbers or underscores.',
  password: 'A password has at least 8 characters, and at most 200.',
  email: 'That email address does not look right.',
  terms: 'You need to accept the terms to create an account.',
  tooYoung: 'You need to be a little older to have an account.',
  closed: 'This account is closed.',
  expired: 'That link has expired. Ask for a new one.',
  unconfirmed: 'Your email address is not confirmed yet. Use your recovery code instead.',
  noEmail: 'There is no email address on your account yet.',

  heldElsewhere: 'Another device of yours is working on this.',
  newerCopy: 'Another device of yours has saved something newer.',
  wouldEmpty: 'That would empty your account, so nothing was changed.',
  newerCode: 'A newer Tolvek has saved this account. Reload to go on.',
  ticket: 'That connection has expired. It comes back by itself.',
  noSession: 'That session has ended.',

  buddyName: 'Check the username.',
  noSuchName: 'No account with that username.',
  cannotAsk: 'You cannot send a link request to this account. Ask them to send one to you instead.',
  youBlocked: 'You blocked this account. Unblock it in Settings to send a request.',
  blockedByThem: 'This account does not take requests from you.',
  notLinked: 'You are not linked with everyone on this any more.',
  planLate: 'That plan has moved on, so an answer no longer counts.',

  mail: {
    foot: 'You get this mail because somebody gave this address to Tolvek. If that was not you, you can leave it unread.',
    confirmT: 'Confirm your email address',
    confirmB:
      'Hello {name},\n\nopen this link to confirm your email address for Tolvek. It lasts seven days.\n\n{link}',
    updatesB:
      'Hello {name},\n\nopen this link to confirm your email address and to get updates from Tolvek now and then. It lasts seven days.\n\n{link}',
    resetT: 'Set a new password',
    resetB:
      'Hello {name},\n\nopen this link to set a new password for Tolvek. It works once and lasts an hour. If you did not ask for it, nothing changes.\n\n{link}',
    codeT: 'Your code is {code}',
    codeB:
      'Hello {name},\n\nyour code is {code}. It lasts ten minutes. Nobody from Tolvek will ever ask you for it.',
  },
  page: {
    confirmedT: 'Your email address is confirmed',
    confirmedB: 'Thank you. You can close this page.',
    expiredT: 'This link has expired',
    expiredB: 'Settings, under Account, can send you a new one.',
    open: 'Open Tolvek',
  },
} as const;
