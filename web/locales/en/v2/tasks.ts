// What a task's sheet says about it.
import { counted } from '../../counted.ts';

/**
 * The nameless text is lower case so that it reads well inside a sentence, as in "Dropped task"
 * where {name} stands.
 */
export default {
  dropped: 'Dropped {name}',
  friction: {
    hard: 'hard to start',
    sticky: 'a little sticky',
  },
  moved: counted('moved {count} time', 'moved {count} times'),
  nameless: 'task',
  note: 'Note',
  removed: 'Removed {name}',
  sessionsLeft: counted('{count} session left', '{count} sessions left'),
} as const;
