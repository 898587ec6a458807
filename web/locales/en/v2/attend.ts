// The question after a class.
export default {
  catchUp: '{name}: catch up',
  wasDown: 'It was down for {time}. Were you there?',
} as const;
