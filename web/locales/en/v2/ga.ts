// The question whether Google Analytics may count this account.
export default {
  label: 'Google Analytics',
  askTitle: 'May Google Analytics count how Tolvek is used?',
  note2:
    'Google then learns which screens you open and what you start and finish, and keeps a cookie here for 13 months. Never anything you write. You can change this under Privacy.',
  onToast: 'Thank you. You can change this under Privacy.',
  offToast: 'Off. Nothing more is sent.',
  declined: 'All right. Nothing is sent.',
} as const;
