// Team goals.
import { counted } from '../../counted.ts';

/**
 * Both ready texts carry bold tags around {what}, so they have to be rendered as markup; as plain
 * text the tags would show. The readyBy form adds the date, and ready reads complete without one.
 * Today and tomorrow have fixed texts, while inDays takes a count: "in 3 days".
 */
export default {
  addCommitment: 'Add a commitment',
  ask: 'Ask',
  askAbout: 'Ask {name} about {what}',
  checkWhether: 'Check whether {who} has finished {what}',
  by: 'By',
  custom: 'Custom',
  delivered: 'delivered',
  dueTomorrow: 'due tomorrow',
  dueToday: 'due today',
  eightMax: 'Eight is as many as one objective can carry.',
  hours: '{hours}h',
  howLong: 'How many hours it takes you',
  hoursForYou: '{hours}h a week for you',
  me: 'Me',
  noDate: 'no date',
  notYetAsked: 'not yet, asked {date}',
  others: counted('{count} other', '{count} others'),
  ready: '{name} was going to have <b>{what}</b> ready.',
  readyBy: '{name} was going to have <b>{what}</b> ready by {date}.',
  removeAndWork: 'Remove {name} and its work',
  sayWhatFirst: 'Say what the team is trying to do first.',
  stopTracking: 'Stop tracking {name}',
  yours: 'Yours',
  inDays: counted('in {count} day', 'in {count} days'),
} as const;
