// Short captions of figures and controls.
import { counted } from '../counted.ts';

/**
 * The two counted entries pass the singular wording first and the plural second, so keep that
 * order when editing. Unlike sessionsRemaining in info.ts, their texts have no {count} slot, so
 * the wording itself carries no number.
 */
export default {
  doneToday: 'done today',
  earnedByFinishing: 'earned by finishing sessions',
  lightRange: 'Light range',
  minSession: 'min session',
  notStudied: 'not studied',
  studied: 'studied',
  oneMessage: 'one message',
  open: 'Open',
  optional: 'optional',
  outOf100: 'out of 100',
  sessionsFinished: counted('session finished', 'sessions finished'),
  soundVolume: 'Sound volume',
  tasksCompleted: 'tasks completed',
  timesCameBack: counted(
    'time you came back after stopping, the number that matters most',
    'times you came back after stopping, the number that matters most',
  ),
  todaysLoad: "Today's load",
  yourLight: 'Your light',
} as const;
