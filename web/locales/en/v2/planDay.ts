// One day in the order of time.
import { counted } from '../../counted.ts';

export default {
  add: 'Add something',
  at: '{name} at {time}',
  empty: 'Nothing on this day.',
  emptyToday: 'Nothing is planned for today.',
  in: 'in {time}',
  more: counted('{count} more', '{count} more'),
  next: 'Next fixed thing',
  replan: 'Plan the hours left',
  replanned: 'The hours left are planned anew',
  rest: 'No room left on this day for {names}.',
  restOver: 'The day is done. This can wait for tomorrow: {names}.',
  restToday: 'Today is full. This can wait for tomorrow: {names}.',
} as const;
