// Lists that hang on an errand.
import { counted } from '../../counted.ts';

/**
 * {name} changes its meaning here: in addedTo, show and hide it is what the list belongs to, in
 * remove it is the entry being taken off.
 */
export default {
  addedTo: counted('One more on the list of {name}.', '{count} more on the list of {name}.'),
  alreadyOn: 'Already on the list: {names}.',
  heading: 'List',
  hide: 'Fold the list of {name}',
  notTicked: 'Left for next time: {names}.',
  progress: '{done} of {total}',
  remove: 'Take {name} off the list',
  show: 'Show the list of {name}',
  tripsHeading: 'Shopping done',
  tellMore: 'Tell Tolvek what else to get',
} as const;
