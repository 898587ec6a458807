// Another device of the account is in charge.
export default {
  other: 'other device',
  strip: 'Tolvek is also open on your {device}. Changes here still save.',
  title: 'Tolvek is open on your {device}',
} as const;
