// What a task's sheet says about it.
import { counted } from '../../counted.ts';

export default {
  been: 'Over, and not ticked off yet',
  dropped: 'Dropped {name}',
  friction: {
    hard: 'hard to start',
    sticky: 'a little sticky',
  },
  historyAll: 'In all {count}. Voyages without a name count there, too, and what has left the list.',
  laterDays: '{tasks} on later days',
  moved: counted('moved {count} time', 'moved {count} times'),
  nameless: 'task',
  note: 'Note',
  removed: 'Removed {name}',
  sessionsLeft: counted('{count} session left', '{count} sessions left'),
} as const;
