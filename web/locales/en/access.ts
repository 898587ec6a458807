// A staff member's request to see the account, and its 24-hour grant.
export default {
  requestBody: 'Someone at Tolvek is asking to see your account',
  requestNote:
    'If you say yes they get 24 hours, and you can take it back at any point from Settings. If you say no, nothing happens and they are told plainly.',
  requestTitle: 'A request',
  theirReason: 'Their reason',
} as const;
