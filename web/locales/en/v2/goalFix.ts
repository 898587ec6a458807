// A goal that won't land: a later day, or more hours a week.
import { counted } from '../../counted.ts';

export default {
  committed: 'It is {perWeek} now.',
  leftDays: counted('{work} is left, and {count} day.', '{work} is left, and {count} days.'),
  leftNeeds: counted('{work} in {count} day needs {perWeek}.', '{work} in {count} days needs {perWeek}.'),
  needDays: counted('At {hours} a week it takes {count} day.', 'At {hours} a week it takes {count} days.'),
  perWeek: '{hours} a week',
} as const;
