// The semester sheet.
export default {
  aBreak: 'A break, if you have one',
  breakBackwards: 'The break ends before it starts.',
  cleared: 'The semester is cleared.',
  examPeriod: 'Exam period',
  examsBackwards: 'The exam period ends before it starts.',
  from: 'From',
  term: 'Term',
  title: 'This semester',
  until: 'Until',
} as const;
