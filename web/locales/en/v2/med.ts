export default {
  reminder: 'Medication reminder',
} as const;
