// The semester sheet.
export default {
  aBreak: 'A break, if you have one',
  examPeriod: 'Exam period',
  title: 'This semester',
} as const;
