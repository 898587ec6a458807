// What a task's sheet says about it.
import { counted } from '../../counted.ts';

export default {
  friction: {
    hard: 'hard to start',
    sticky: 'a little sticky',
  },
  moved: counted('moved {count} time', 'moved {count} times'),
  sessionsLeft: counted('{count} sitting left', '{count} sittings left'),
} as const;
