// The routine list's add controls and step count.
import { counted } from '../counted.ts';

export default {
  addRoutine: 'Add routine',
  orStartFromThese: 'Or start from these',
  remindMe: 'Remind me',
  stepsCount: counted('{count} step', '{count} steps'),
  writeYourOwn: 'Write your own',
} as const;
