// The sign-in page, to somebody whose account is closed.
export default {
  back: 'Back to Tolvek',
  body: 'You cannot sign in for now. Everything in it is kept.',
  closedOn: 'Closed on {date}.',
  closedTitle: 'This account has been closed',
  deletedBody: 'Everything in it is deleted too.',
  deletedTitle: 'Your account is deleted',
  getInTouch: 'Get in touch',
  goingBody:
    'It was asked to be deleted, so nobody can sign in any more. If that was not you, tell us before it is gone.',
  goingTitle: 'This account is due to be deleted',
  goingWhen: 'It will be deleted on {date}.',
  mistake: 'If you think this is a mistake, write to us and say which username it was. A person reads it.',
  title: 'This account is paused',
  until: 'It opens again on {date}.',
} as const;
