// Team goals.
import { counted } from '../../counted.ts';

export default {
  addCommitment: 'Add a commitment',
  ask: 'Ask',
  askAbout: 'Ask {name} about {what}',
  checkWhether: 'Check whether {who} has finished {what}',
  custom: 'Custom',
  delivered: 'delivered',
  dueToday: 'due today',
  eightMax: 'Eight is as many as one objective can carry.',
  hoursForYou: '{hours}h a week for you',
  me: 'Me',
  noDate: 'no date',
  notYetAsked: 'not yet, asked {date}',
  ready: '{name} was going to have {what} ready.',
  readyBy: '{name} was going to have {what} ready by {date}.',
  sayWhatFirst: 'Say what the team is trying to do first.',
  yours: 'Yours',
  inDays: counted('in {count} day', 'in {count} days'),
} as const;
