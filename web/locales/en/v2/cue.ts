// The parts of the day that work and routines are tied to.
import { counted } from '../../counted.ts';

export default {
  all: 'All',
  anytime: 'Any time',
  breakfast: 'Breakfast',
  morning: 'Morning',
  midday: 'Midday',
  afternoon: 'Afternoon',
  dinner: 'Dinner',
  evening: 'Evening',
  /** The same as a moment that can open a sentence. */
  at: {
    breakfast: 'After breakfast',
    morning: 'In the morning',
    midday: 'Around midday',
    afternoon: 'In the afternoon',
    dinner: 'After dinner',
    evening: 'In the evening',
  },
  block: '{cue} is its time',
  logged: counted('done {count} time', 'done {count} times'),
  remindAt: 'Remind me at {time}',
  remindOn: 'Remind me: {cue}',
  reminding: 'Reminder on',
  timeFor: 'Time for {name}',
} as const;
