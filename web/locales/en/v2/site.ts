/**
 * Texts for creating an account, confirming its email address and keeping the recovery code. The
 * code has two explanations: recSub says it is the only way back in without an email on the
 * account, and recSubEmail treats it as a second way beside the inbox. Using the wrong one would
 * mislead people about what they can lose. The space ending regSwap separates it from whatever
 * follows, so trimming it would join the words.
 */
export default {
  login: {
    errEmail: 'That email address does not look right.',
    errTerms: 'You need to accept the terms to create an account.',
    errUpdates: 'Add an email address, or untick the updates box.',
    mailNotSent:
      'The link to confirm {email} could not be sent just now. Settings, under Account, can send it again.',
    mailSent: 'We have sent a link to {email}. Open it within seven days to confirm your address.',
    readAll: 'Read all of it',
    readLess: 'Show less',
    recCopied: 'Copied',
    recCopy: 'Copy it',
    recGo: 'I have saved it, open Tolvek',
    recSelected: 'Selected, copy it from the menu',
    recSub:
      'Tolvek has no email on your account, so this is the only way back in if you forget your password. It will not be shown again.',
    recSubEmail:
      'Keep this as well as your email. If you forget your password and cannot reach that inbox, this code is the way back in. It will not be shown again.',
    recT: 'Save this code',
    regGo: 'Create account',
    regSub: 'One account across every device. Your plan, your room and your history follow you.',
    regSwap: 'Already have one? ',
    regTitle: 'Create your account',
    yourUser:
      'Your username is {username}. You sign in with it, and you can change it in Settings, under Account.',
  },
} as const;
