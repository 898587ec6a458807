// The period words day, week, month, year.
export default {
  day: 'day',
  week: 'week',
  month: 'month',
  year: 'year',
} as const;
