// Priorities that Tolvek chose.
export default {
  byTolvek: 'Chosen by Tolvek. Tap another to change it.',
  tellHead: 'How much do these matter?',
} as const;
