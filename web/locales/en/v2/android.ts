// On a phone: the apps it holds shut, and ending a sitting that does not finish its task.
import { counted } from '../../counted.ts';

export default {
  appsBlocked: counted('{count} app is held shut.', '{count} apps are held shut.'),
  chooseApps: 'Choose the apps',
  endSession: 'Finish session',
  nothingChosen: 'No app is chosen yet.',
} as const;
