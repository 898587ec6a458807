// The sheet where a person tells Tolvek what is going on.
export default {
  whatTolvekRemembers: 'What Tolvek remembers about you',
} as const;
