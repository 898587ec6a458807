// The evening question, and the words after an answer.
export default {
  about: '{time} of focus today. One line, or skip it. This is not a journal and nothing is scored.',
  noted: 'Noted.',
  worth: 'A day looked back on is worth something too.',
} as const;
