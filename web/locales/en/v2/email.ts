// The account's e-mail address in Settings.
export default {
  acctNone: 'With an address you can reset your password by email. Your recovery code proves that it is you.',
  acctUnconfirmed: 'Open the link that was sent there. Until then the address cannot reset your password.',
  acctVerified: 'It can reset your password. An empty field removes it.',
  changeBtn: 'Change the address',
  example: 'name@example.org',
  written:
    'This Tolvek sends no mails. What would have been sent lies in its data folder, under “mail”, for whoever runs it.',
  yourAddress: 'your address',
} as const;
