// The Plan screen and the ways to add to it.
import { counted } from '../../counted.ts';

export default {
  breakInto: 'Break {name} into smaller pieces',
  plusTitle: 'Add something',
  taskCount: counted('{count} task', '{count} tasks'),
  undo: 'Undo',
} as const;
