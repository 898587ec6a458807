// The switch for the language model, and what is said while it is off.
export default {
  offHere: 'This needs the language model, which is switched off in Settings.',
  label: 'Language model',
  note: 'It reads sentences that rules alone cannot, and suggests steps. Turned off, nothing you write goes to one. Everything else works.',
  offNothing:
    'Nothing was added. This one needs the language model, which is switched off in Settings. In shorter pieces it works without.',
  offRest: 'The rest needs the language model, which is switched off in Settings.',
  offToast: 'No language model reads what you write now.',
  onToast: 'A language model may help again.',
} as const;
