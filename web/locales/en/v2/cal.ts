// Clock spans and places of fixed things.
export default {
  span: '{from} to {to}',
  withPlace: '{name}, {place}',
} as const;
