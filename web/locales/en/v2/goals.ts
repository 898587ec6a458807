// Goals on the Plan screen: their steps and their pace.
import { counted } from '../../counted.ts';

/**
 * {days}, {week}, {need} and {agreed} stand here without a unit, so the text that fills them has
 * to bring its own, as in “left for 3 days”. daysLeft makes such a phrase: 1 gives “1 day”, 3
 * gives “3 days”.
 */
export default {
  capCan: 'room for {hours}',
  capUsed: '{hours} a week in goals',
  day: 'New day',
  daysLeft: counted('{count} day', '{count} days'),
  finished: 'Goal finished',
  lateWhy: '{work} of work is left for {days}. At {week} a week that is more than fits.',
  part: 'Part {n} of {total}',
  pastLeft: 'Its day has passed, and {time} of work is left.',
  piece: '{name} ({n} of {total})',
  ratePace: 'It needs {need} a week from here, and {agreed} was the plan.',
  removeStep: 'Remove {name} and its tasks',
  removedWith: counted('Removed {name} and {count} task', 'Removed {name} and {count} tasks'),
  setAGoal: 'Set a goal',
  settingAGoal: 'Setting a goal',
  step: 'step',
  stepDone: 'Milestone done',
} as const;
