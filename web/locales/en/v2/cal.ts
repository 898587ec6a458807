// Clock spans and places of fixed things, and taking them out.
export default {
  keep: 'Keep it',
  removeTitle: 'Remove {name}?',
  span: '{from} to {to}',
  withPlace: '{name}, {place}',
} as const;
