// The switch for the language model, and what is said while it is off.
export default {
  offHere: 'This needs the language model, which is switched off in Settings.',
  offNothing:
    'Nothing was added. This one needs the language model, which is switched off in Settings. In shorter pieces it works without.',
  offRest: 'The rest needs the language model, which is switched off in Settings.',
} as const;
