export default {
  plusTitle: 'Add something',
} as const;
