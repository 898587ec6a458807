// The private diary: the last days as a table, and one thing they say together.
import { counted } from '../../counted.ts';

/**
 * Words of a diary kept on the device: its offer, headings, findings and end. In meals the form
 * follows {count} and not {all}, so 3 days with 1 full one read "Of 3 days, 1 had every meal."
 */
export default {
  title: 'A diary for you alone',
  offer:
    'When you woke, ate, focused and how much energy there was. It stays on this device and nobody else can read it.',
  turnOn: 'Keep one',
  woke: 'Awake',
  meals2: 'Meals',
  energy: 'Energy',
  doses: 'Doses',
  focus: 'Focus',
  breakfast: 'With breakfast there were {with} of focus on a day, without it {without}.',
  meals: counted('Of {count} day, {all} had every meal.', 'Of {count} days, {all} had every meal.'),
  more: 'After a few days it can say something.',
  private: 'It stays on this device.',
  delete: 'Delete it and stop',
  stopped: 'Nothing new is written here. What stands stays on this device until you delete it.',
  deleteKept: 'Delete it',
} as const;
