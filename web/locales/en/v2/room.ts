// The focus room's next piece, one text per tier.
export default {
  label: 'Your focus room, {tier} of 5 filled in',
  next: {
    '0': 'A desk and your first plant appear at 30 minutes focused.',
    '1': 'A lamp and a bookshelf at 2 hours.',
    '2': 'A window to the sea at 5 hours.',
    '3': 'A cat joins you at 10 hours.',
    '4': 'The room fills out at 20 hours.',
    '5': 'Your room is full. It keeps every hour you put in.',
  },
} as const;
