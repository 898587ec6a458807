// The semester sheet.
export default {
  aBreak: 'A break, if you have one',
  cleared: 'The semester is cleared.',
  examPeriod: 'Exam period',
  from: 'From',
  term: 'Term',
  title: 'This semester',
  until: 'Until',
} as const;
